import { signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { isObservable, lastValueFrom, type Observable } from 'rxjs';
import type { Fields } from './fields';
import { showInvalidRow } from './rows';

export interface Tab {
  /** Text key. */
  title: string;
  form: FormGroup;
  /** A tab that is one table of fields needs no view of its own. */
  fields?: Fields;
  family?: string;
  /** Builds the body from the present values at once; the request goes out when subscribed. Nothing to send gives nothing. */
  save?: () => Observable<unknown> | undefined;
  /** Rules that count only on leaving: a total, a class chosen, a declaration ticked. False stays. */
  mayLeave?: () => boolean;
}

export interface TabbedFormOptions {
  /** Show the next tab only once the service has taken this one. Otherwise saves run behind the applicant's back. */
  waits: boolean;
  /** Told of each save that failed. What was entered stays, and is sent again with the next step. */
  failed: (failure: unknown) => void;
}

/** What all tabbed forms share: checking, saving in order, moving on, and the first invalid tab shown at the end. */
export class TabbedForm {
  readonly selected = signal(0);
  /** The furthest tab seen; the applicant may jump to any before it. */
  readonly reached = signal(0);
  readonly busy = signal(false);
  private readonly unsaved = new Set<Tab>();
  private last: Promise<unknown> = Promise.resolve();

  constructor(
    readonly tabs: readonly Tab[],
    private readonly options: TabbedFormOptions,
  ) {}

  /** Checks and saves the tab on show, then shows the next. False: it stays. */
  next(): Promise<boolean> {
    return this.leaveFor(Math.min(this.selected() + 1, this.tabs.length - 1));
  }

  /** Back at once, whatever is still missing; ahead, as far as the applicant has been, only past a valid tab. */
  async select(index: number): Promise<boolean> {
    if (index > this.reached()) return false;
    if (index > this.selected()) return this.leaveFor(index);
    this.selected.set(index);
    return true;
  }

  /** For a form whose saved answers are back in place: opens the first tab that lacks something. */
  resume(): void {
    const open = this.tabs.findIndex(({ form }) => form.invalid);
    this.selected.set(open < 0 ? this.tabs.length - 1 : open);
    this.reached.set(this.selected());
  }

  /** Shows the first invalid tab, or sends everything still unsaved and the last tab. True once the service has it all. */
  async submit(): Promise<boolean> {
    if (this.busy() || !this.tabs.every((_, index) => this.accepts(index)) || !this.mayLeave()) return false;
    return this.whileBusy(async () => {
      await this.last;
      const open = this.tabs.filter((tab) => this.unsaved.has(tab) || tab.form.dirty || tab === this.tabs.at(-1));
      for (const tab of open) if (!(await this.save(tab))) return false;
      return true;
    });
  }

  private async leaveFor(index: number): Promise<boolean> {
    if (this.busy() || !this.accepts(this.selected()) || !this.mayLeave()) return false;
    const saved = this.save(this.tabs[this.selected()]);
    if (this.options.waits && !(await this.whileBusy(() => saved))) return false;
    this.selected.set(index);
    this.reached.update((reached) => Math.max(reached, index));
    return true;
  }

  private mayLeave = () => this.tabs[this.selected()].mayLeave?.() !== false;

  private accepts(index: number): boolean {
    const { form } = this.tabs[index];
    if (!form.invalid) return true; // a form whose fields are all locked counts as well
    this.selected.set(index);
    form.markAllAsTouched();
    showInvalidRow(form);
    return false;
  }

  /** Requests go out one after another, so that an old save never overtakes a new one. */
  private save(tab: Tab): Promise<boolean> {
    const request = tab.save?.();
    tab.form.markAsPristine();
    this.unsaved.add(tab);
    const sent = this.last.then(async () => {
      try {
        if (isObservable(request)) await lastValueFrom(request, { defaultValue: null });
        this.unsaved.delete(tab);
        return true;
      } catch (failure) {
        this.unsaved.add(tab); // an earlier save of the same tab may have taken it off the list
        this.options.failed(failure);
        return false;
      }
    });
    this.last = sent;
    return sent;
  }

  private async whileBusy(work: () => Promise<boolean>): Promise<boolean> {
    this.busy.set(true);
    return work().finally(() => this.busy.set(false));
  }
}
