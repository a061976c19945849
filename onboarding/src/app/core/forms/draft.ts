import { DOCUMENT, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { auditTime, finalize, fromEvent, lastValueFrom, merge, type Observable, type Subscription, tap } from 'rxjs';
import type { Fields, Values } from './fields';
import { fill, fillRows } from './fill';
import { OptionLists } from './option-lists';
import { Rows } from './rows';

export interface DraftPart {
  form: FormGroup;
  fields: Fields;
}
/** What was entered, by the name of the part. */
export type DraftValues = Readonly<Record<string, Values | undefined>>;

/** No more than this is lost when the browser closes while somebody types. */
const pause = 1000;

/**
 * Keeps a form with the bank while it is being filled in, complete or not. `restore` what the bank kept, then `watch`;
 * `<onb-draft-note>` tells the applicant. Make it in a component's field or constructor.
 */
export class Draft {
  /** Something entered has not reached the bank yet. It goes out again with the next answer, or once the phone is online. */
  readonly failed = signal(false);
  private readonly lists = inject(OptionLists);
  private readonly document = inject(DOCUMENT);
  private readonly changed = new Set<string>();
  private last: Promise<void> = Promise.resolve();

  constructor(
    private readonly parts: Readonly<Record<string, DraftPart>>,
    private readonly send: (changed: DraftValues) => Observable<unknown>,
  ) {}

  /** Fields that are locked already, by what the bank knows better, keep their value. */
  restore(saved: DraftValues): void {
    for (const [name, values] of Object.entries(saved)) {
      const part = this.parts[name];
      if (!part || !values) continue;
      const { controls } = part.form;
      fill(part.form, part.fields, Object.fromEntries(Object.entries(values).filter(([field]) => controls[field]?.enabled)), this.lists);
      for (const [field, rows] of Object.entries(controls)) {
        if (rows instanceof Rows) fillRows(rows, (values[field] ?? []) as readonly Values[], this.lists);
      }
      part.form.markAsDirty(); // whether its section was ever saved as complete, nobody knows
    }
  }

  /** Until unsubscribed; what is left goes out then. */
  watch(): Subscription {
    const changes = Object.entries(this.parts).map(([name, { form }]) => form.valueChanges.pipe(tap(() => this.changed.add(name))));
    const { defaultView: window } = this.document;
    return merge(merge(...changes).pipe(auditTime(pause)), fromEvent(this.document, 'visibilitychange'), fromEvent(window!, 'online'))
      .pipe(finalize(() => this.keepQuietly()))
      .subscribe(() => this.keepQuietly());
  }

  /** Sends what is left. One request follows the other, so that an old answer never replaces a new one. */
  keep(): Promise<void> {
    this.last = this.last.catch(() => undefined).then(() => this.sendChanged());
    return this.last;
  }

  private keepQuietly = () => void this.keep().catch(() => undefined);

  private async sendChanged(): Promise<void> {
    const names = [...this.changed];
    if (!names.length) return;
    this.changed.clear();
    try {
      const values = Object.fromEntries(names.map((name) => [name, this.parts[name].form.getRawValue() as Values]));
      await lastValueFrom(this.send(values), { defaultValue: null });
      this.failed.set(false);
    } catch (failure) {
      names.forEach((name) => this.changed.add(name));
      this.failed.set(true);
      throw failure;
    }
  }
}
