import { inject, Injectable, Injector, type Signal, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map, type Observable, take } from 'rxjs';
import { DropDownInformationService } from '../services/drop-down-information-service';
import { type Option, toOptions } from './options';

/** The bank's lists, by the names under which `DropDownInformationService` keeps them. */
export type OptionListName = {
  [K in keyof DropDownInformationService]: DropDownInformationService[K] extends Observable<unknown> ? K : never;
}[keyof DropDownInformationService];

/** The bank's lists as options. Ask `DropDownInformationService` to fetch them first. */
@Injectable({ providedIn: 'root' })
export class OptionLists {
  private readonly service = inject(DropDownInformationService);
  private readonly injector = inject(Injector);
  private readonly lists = new Map<OptionListName, Signal<readonly Option[]>>();

  of(list: OptionListName | readonly Option[] | undefined): Signal<readonly Option[]> {
    if (typeof list !== 'string') return signal(list ?? []);
    // Views ask while they compute what to show, where a first value may not be set.
    const known = this.lists.get(list) ?? untracked(() => toSignal(this.watch(list), { initialValue: [], injector: this.injector }));
    this.lists.set(list, known);
    return known;
  }

  /** Calls back once the list has options: at once, if it is here. */
  whenLoaded(list: OptionListName | readonly Option[] | undefined, use: (options: readonly Option[]) => void): void {
    if (typeof list !== 'string') return list && use(list);
    this.watch(list)
      .pipe(
        filter((options) => options.length > 0),
        take(1),
      )
      .subscribe(use);
  }

  private watch = (name: OptionListName): Observable<readonly Option[]> => this.service[name].pipe(map(toOptions));
}
