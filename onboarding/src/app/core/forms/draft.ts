import { DOCUMENT, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, type FormGroup } from '@angular/forms';
import {
  auditTime,
  concat,
  defer,
  exhaustMap,
  filter,
  finalize,
  fromEvent,
  lastValueFrom,
  merge,
  type Observable,
  startWith,
  Subscription,
  takeLast,
  tap,
} from 'rxjs';
import { isServerThere } from '../in-time';
import { ChangedForms, formOf } from '../services/changed-forms';
import { MessageService } from '../services/message-service';
import type { Failure } from '../services/network-service';
import { OtherTabs } from '../services/other-tabs';
import { SessionStorageService } from '../services/session-storage-service';
import { SpinnerService } from '../services/spinner-service';
import { UnsentAnswers, type UnsentPlace } from '../services/unsent-answers';
import type { Fields, Values } from './fields';
import { answersOf, isAsked, putBack } from './fill';
import { OptionLists } from './option-lists';
import { preferred, settle, type Waiting, type WaitingAnswers } from './waiting';
import { textOf } from './wire';

export interface DraftPart {
  form: FormGroup;
  fields: Fields;
  /** The text keys of its questions begin with it. */
  family: string;
}
/** What was entered, by the name of the part. */
export type DraftValues = Readonly<Record<string, Values | undefined>>;

/** An answer from this device that gave way to a newer one from another. */
export interface Outdated extends Waiting {
  part: string;
  question: string;
  /** The newer answer. */
  now: unknown;
}

/** What the device holds of a form. */
interface Held {
  about?: Values;
  answers?: WaitingAnswers;
}

/** Milliseconds after a change until the device has it, and until it goes to the bank. */
const pause = { device: 50, bank: 1000 };
/** An answer that takes longer than this to arrive is called late. */
const patience = 4000;
const retries = { first: 5000, longest: 60_000 };

/**
 * Keeps a form with the bank while it is being filled in, complete or not, and on the device what the bank has not got yet. `open` it,
 * `restore` what the bank kept, then `watch`; `<onb-draft-note>` tells the applicant. Make it in a component's field or constructor.
 */
export class Draft {
  /** Late answers go out again by themselves; those of a session that ended wait on the device for the next code. */
  readonly state = signal<'kept' | 'late' | 'signedOut'>('kept');
  /** Older answers that wait until the applicant has chosen: `takeBack` or `forget`. */
  readonly outdated = signal<readonly Outdated[]>([]);
  /**
   * The person whom the answers are about, if the next visit may be about another. After `open`, the one of the answers that waited here.
   */
  about?: Values;
  private readonly lists = inject(OptionLists);
  private readonly document = inject(DOCUMENT);
  private readonly messages = inject(MessageService);
  private readonly device = inject(UnsentAnswers);
  private readonly changedForms = inject(ChangedForms);
  private readonly tabs = inject(OtherTabs);
  private readonly spinner = inject(SpinnerService);
  private readonly changed = new Set<string>();
  private readonly session = inject(SessionStorageService);
  private application?: string | null;
  private place?: UnsentPlace;
  /** The answers that the bank did not get last time. */
  private unsent: WaitingAnswers = {};
  /** What the bank has, by part and field. */
  private taken: Record<string, Values> = {};
  /** What the bank may have, by part: the last that is certain, and each save since that got no answer. */
  private possible: Record<string, readonly Values[]> = {};
  private last: Promise<void> = Promise.resolve();
  private watching = false;
  /** The bank knows that answers have changed since the form was sent. */
  private marked = false;
  /** Another tab of this browser has newer answers, here or in a form that this one follows. */
  private isReplaced = false;
  private retry?: ReturnType<typeof setTimeout>;
  private wait = retries.first;

  /** `name` tells the forms of one application apart. */
  constructor(
    private readonly name: string,
    readonly parts: Readonly<Record<string, DraftPart>>,
    private readonly send: (changed: DraftValues) => Observable<unknown>,
  ) {
    // From the start: what is typed elsewhere while this form opens may be missing in what it reads.
    this.tabs
      .toldOf(formOf(name))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.giveWay());
  }

  /** Call it before the bank is asked for its answers: what another tab sends meanwhile is then found here or there. */
  async open(): Promise<void> {
    this.application = this.session.getItem('app_ref_num');
    this.place = await this.device.open(this.name);
    const { about, answers = {} } = ((await this.place.read()) ?? {}) as Held;
    this.about = about;
    this.unsent = answers;
  }

  /** Call it before `restore` if the form is about another person than last time. */
  forgetUnsent(): void {
    this.unsent = {};
  }

  /**
   * Fields that are locked already, by what the bank knows better, keep their value. An answer that waited here comes back, unless a
   * newer one was given on another device.
   */
  restore(saved: DraftValues): void {
    for (const [part, { form, fields }] of Object.entries(this.parts)) {
      const answers: Record<string, unknown> = { ...saved[part] };
      this.possible[part] = [{ ...answers }];
      for (const [question, waiting] of Object.entries(this.unsent[part] ?? {})) {
        const settled = settle(waiting, answers[question]);
        if (settled) answers[question] = settled.answer;
        else if (form.controls[question]?.enabled) {
          this.outdated.update((all) => [...all, { ...waiting, part, question, now: answers[question] }]);
        }
      }
      putBack(form, fields, answers, this.lists);
    }
  }

  /** Keeps the form until unsubscribed. What is left to send goes out then. */
  watch(): Subscription {
    this.taken = this.answers(Object.keys(this.parts));
    for (const [part, answers] of Object.entries(this.taken)) this.mayHave(part, { ...answers });
    for (const [part, waiting] of Object.entries(this.unsent)) {
      const isOutdated = (question: string) => this.outdated().some((one) => one.part === part && one.question === question);
      const left = Object.keys(waiting).filter((question) => !isOutdated(question));
      if (!this.parts[part] || !left.length) continue;
      this.changed.add(part);
      for (const question of left) delete (this.taken[part] as Record<string, unknown>)[question];
    }
    this.watching = true;
    if (this.changed.size) this.keepQuietly();

    const changes = merge(
      ...Object.entries(this.parts).map(([name, { form }]) => form.valueChanges.pipe(tap(() => this.changed.add(name)))),
    );
    const { defaultView: window } = this.document;
    const watching = new Subscription(() => this.stop());
    watching.add(changes.subscribe(() => this.tellTabs()));
    watching.add(changes.pipe(auditTime(pause.device)).subscribe(() => this.holdUnsent()));
    watching.add(
      merge(changes.pipe(auditTime(pause.bank)), fromEvent(this.document, 'visibilitychange'), fromEvent(window!, 'online'))
        .pipe(finalize(() => this.keepQuietly()))
        .subscribe(() => this.keepQuietly()),
    );
    return watching;
  }

  /** Sends what is left. One request follows the other, so that an old answer never replaces a new one. */
  keep(): Promise<void> {
    this.last = this.last.catch(() => undefined).then(() => this.sendChanged());
    return this.last;
  }

  /** Sends the form: `last` is the record that ends it, so everything entered must have arrived before. */
  end(last: Observable<unknown>): Observable<unknown> {
    const unmark = defer(() => {
      this.marked = false;
      return this.changedForms.remove(this.name);
    });
    return concat(
      defer(() => this.keep()),
      last,
      unmark,
    ).pipe(takeLast(1));
  }

  /** Puts the older answer back, and with it the answers to those questions that only it brings up. */
  takeBack(outdated: Outdated): void {
    const { form, fields } = this.parts[outdated.part];
    const values = form.getRawValue() as Values;
    const back = Object.entries(this.unsent[outdated.part])
      .filter(([question]) => fields[question] && !isAsked(fields[question], values))
      .map(([question, { answer }]) => [question, answer]);
    const own = preferred(outdated, answersOf(fields, form)[outdated.question]);
    putBack(form, fields, { ...Object.fromEntries(back), [outdated.question]: own }, this.lists);
    this.forget(outdated);
  }

  forget(outdated: Outdated): void {
    this.outdated.update((all) => all.filter((one) => one !== outdated));
    this.holdUnsent();
  }

  /**
   * An applicant who has typed a third answer wants neither of the two. Of a list only some rows may have changed, so there the choice
   * stays.
   */
  private isAnsweredAnew({ part, question }: Outdated): boolean {
    const control = this.parts[part].form.controls[question];
    return control instanceof FormControl && control.dirty;
  }

  /**
   * Sent at once: an applicant who turns to another tab must not go on with its old answers. Only the tab in use tells, as fields also
   * change by themselves.
   */
  private tellTabs(): void {
    if (this.document.hasFocus() && !this.isReplaced) this.tabs.tell(formOf(this.name));
  }

  /**
   * Another tab has newer answers. A section goes out whole, and would replace them. So this tab is read anew before anybody goes on in it.
   */
  private giveWay(): void {
    if (this.isReplaced) return;
    this.isReplaced = true;
    this.document.body.inert = true; // on a slow line the old page stays for seconds, and nothing typed there would be kept
    // Not every phone tells a page that it has the focus again, but each one that it is in sight.
    const inSight = fromEvent(this.document, 'visibilitychange').pipe(filter(() => !this.document.hidden));
    const isHere = merge(fromEvent(this.document.defaultView!, 'focus'), inSight);
    (this.document.hasFocus() ? isHere.pipe(startWith(null)) : isHere).pipe(exhaustMap(() => this.readAnew())).subscribe();
  }

  /**
   * Loads the page anew, if the server is there. Otherwise the browser would show an error page of its own, from which nothing leads back.
   */
  private async readAnew(): Promise<void> {
    this.spinner.show();
    if (await isServerThere()) return this.document.location.reload();
    this.spinner.hide();
    this.messages.offerAgain(() => void this.readAnew());
  }

  private stop(): void {
    this.watching = false;
    clearTimeout(this.retry);
  }

  private keepQuietly = () => void this.keep().catch(() => undefined);

  private async sendChanged(): Promise<void> {
    if (this.isReplaced) throw new Error('Another tab has newer answers.');
    const names = [...this.changed];
    if (!names.length) return;
    // This may have waited for a lost answer while another application was opened: these answers are not about that one.
    if (this.application !== this.session.getItem('app_ref_num')) return this.holdUnsent();
    this.changed.clear();
    const answers = this.answers(names);
    names.forEach((name) => this.mayHave(name, answers[name]));
    this.holdUnsent(); // the page may be about to close
    clearTimeout(this.retry);
    const late = setTimeout(() => this.state.set('late'), patience);
    try {
      const mark = !this.marked && names.some((name) => this.lacking(name, answers[name]).length > 0);
      // Side by side: a page that closes has no time for one after the other.
      const requests = [this.send(answers), ...(mark ? [this.changedForms.add(this.name)] : [])];
      await Promise.all(requests.map((request) => lastValueFrom(request, { defaultValue: null })));
      this.marked ||= mark;
      Object.assign(this.taken, answers);
      names.forEach((name) => (this.possible[name] = [answers[name]]));
      this.wait = retries.first;
      this.state.set('kept');
      this.outdated.update((all) => all.filter((one) => !this.isAnsweredAnew(one)));
      this.holdUnsent();
    } catch (failure) {
      names.forEach((name) => this.changed.add(name));
      this.explain(failure);
      throw failure;
    } finally {
      clearTimeout(late);
    }
  }

  private explain(failure: unknown): void {
    const isSignedOut = (failure as Partial<Failure> | null)?.status === 401;
    if (isSignedOut && this.watching && this.state() !== 'signedOut') this.messages.showWarning(failure);
    this.state.set(isSignedOut ? 'signedOut' : 'late');
    if (isSignedOut || !this.watching) return;
    this.retry = setTimeout(this.keepQuietly, this.wait);
    this.wait = Math.min(this.wait * 2, retries.longest);
  }

  private answers = (names: readonly string[]): Record<string, Values> =>
    Object.fromEntries(names.map((name) => [name, answersOf(this.parts[name].fields, this.parts[name].form) as Values]));

  /** One by one: an answer that was emptied counts, and a record reads the same without it. */
  private lacking = (part: string, answers: Values): [question: string, answer: unknown][] =>
    Object.entries(answers).filter(([question, answer]) => textOf(answer) !== textOf(this.taken[part]?.[question]));

  private mayHave(part: string, answers: Values): void {
    const known = this.possible[part] ?? [];
    if (textOf(known.at(-1)) !== textOf(answers)) this.possible[part] = [...known, answers];
  }

  /** Only the fields that the bank lacks: on another device the others may have gone on. */
  private holdUnsent(): void {
    if (this.isReplaced) return;
    const held: Record<string, Record<string, Waiting>> = {};
    for (const { part, question, answer, had } of this.outdated()) (held[part] ??= {})[question] = { answer, had };
    for (const [part, values] of Object.entries(this.answers(Object.keys(this.parts)))) {
      for (const [question, answer] of this.lacking(part, values)) {
        const had = new Map(this.possible[part].map((answers) => [textOf(answers[question]), answers[question]]));
        (held[part] ??= {})[question] = { answer, had: [...had.values()] };
      }
    }
    void this.place?.write(Object.keys(held).length ? ({ about: this.about, answers: held } satisfies Held) : undefined);
  }
}
