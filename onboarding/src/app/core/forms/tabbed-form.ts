import { signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { defer, EMPTY, lastValueFrom, type Observable } from 'rxjs';
import { type Failure, isRefusal } from '../services/network-service';
import type { Fields } from './fields';
import { showInvalidRow } from './rows';
import { textOf } from './wire';

/** What a tab sends: the record, and the request that takes it to the service. */
export interface Save {
  record: unknown;
  request: Observable<unknown>;
}
export function sends<Record>(record: Record, send: (record: Record) => Observable<unknown>): Save {
  const application = sessionStorage.getItem('app_ref_num');
  // The request may wait for a lost answer to the one before, and another application may be open by then.
  const isStillOpen = () => sessionStorage.getItem('app_ref_num') === application;
  return { record, request: defer(() => (isStillOpen() ? send(record) : EMPTY)) };
}

export interface Tab {
  /** Text key. */
  title: string;
  form: FormGroup;
  /** A tab that is one table of fields needs no view of its own. */
  fields?: Fields;
  family?: string;
  /** Builds the record from the present values at once; the request goes out later. Nothing to send gives nothing. */
  save?: () => Save | undefined;
  /** A rule beside those of the fields, such as a total. While it says false, nobody gets past this tab. */
  mayLeave?: () => boolean;
}

interface TabbedFormOptions {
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
  /** How often a tab's own rule held the applicant back. */
  readonly refusals = signal(0);
  /** The record that the service took last from each tab. */
  private readonly taken = new Map<Tab, string>();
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

  /**
   * For a form whose saved answers are back in place: opens the first tab that lacks something. `records` are those that the service
   * has, by tab: they only go out again if they change.
   */
  resume(records: readonly unknown[] = []): void {
    this.tabs.forEach((tab, index) => records[index] && this.taken.set(tab, textOf(records[index])));
    const open = this.tabs.findIndex((tab) => !isComplete(tab));
    this.selected.set(open < 0 ? this.tabs.length - 1 : open);
    this.reached.set(this.selected());
  }

  /** The service has every tab as it stands here. */
  isTaken = (): boolean => this.tabs.every((tab) => isComplete(tab) && this.hasTaken(tab, tab.save?.()));

  /**
   * Shows the first tab that lacks something, or sends each one whose record is no longer what the service has: an answer can change
   * what applies on other tabs. The last one ends the form, so it always goes. True once the service has it all.
   */
  async submit(): Promise<boolean> {
    if (this.busy() || !this.tabs.every((_, index) => this.accepts(index))) return false;
    return this.whileBusy(async () => {
      await this.last;
      for (const tab of this.tabs) {
        const save = tab.save?.();
        if (tab !== this.tabs.at(-1) && this.hasTaken(tab, save)) continue;
        if (!(await this.send(tab, save))) return false;
      }
      return true;
    });
  }

  private async leaveFor(index: number): Promise<boolean> {
    if (this.busy() || !this.accepts(this.selected())) return false;
    const tab = this.tabs[this.selected()];
    const saved = this.send(tab, tab.save?.());
    if (this.options.waits && !(await this.whileBusy(() => saved))) return false;
    this.selected.set(index);
    this.reached.update((reached) => Math.max(reached, index));
    return true;
  }

  private accepts(index: number): boolean {
    const tab = this.tabs[index];
    if (isComplete(tab)) return true;
    this.selected.set(index);
    tab.form.markAllAsTouched();
    showInvalidRow(tab.form);
    if (!tab.form.invalid) this.refusals.update((count) => count + 1);
    return false;
  }

  private hasTaken = (tab: Tab, save: Save | undefined) => !save || this.taken.get(tab) === textOf(save.record);

  /** Requests go out one after another, so that an old save never overtakes a new one. */
  private send(tab: Tab, save: Save | undefined): Promise<boolean> {
    const sent = this.last.then(async () => {
      if (!save) return true;
      try {
        this.taken.delete(tab); // without an answer nobody knows which record the service has
        await lastValueFrom(save.request, { defaultValue: null });
        this.taken.set(tab, textOf(save.record));
        return true;
      } catch (failure) {
        // Otherwise nobody would know which answers to check.
        if (isRefusal(failure as Failure)) this.selected.set(this.tabs.indexOf(tab));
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

/** A form whose fields are all locked is neither valid nor invalid, and counts as complete. */
const isComplete = ({ form, mayLeave }: Tab) => !form.invalid && mayLeave?.() !== false;
