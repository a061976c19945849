/*
 * Tells the applicant which answers of a draft have been overtaken, and leaves the decision to the
 * draft through `forget` and `takeBack`. `shown` picks the entries that still count, and `textsOf`
 * words both versions of each for the template. A single question goes through `answerTold`; a
 * list of rows goes through `rowTold`, which words each field with `answerTold` and keeps what
 * differs.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { Draft, Outdated } from './draft';
import type { Field, Fields, Values } from './fields';
import { isAsked } from './fill';
import { OptionLists } from './option-lists';
import { Rows } from './rows';
import { preferred } from './waiting';
import { textOf } from './wire';

/** A date or a Latin name keeps its own order inside an Arabic sentence. */
const isolated = (answer: string) => `\u2068${answer}\u2069`;

/** Answers that somebody has changed on another device meanwhile: what stands now, what was entered here, and the choice. */
@Component({
  selector: 'onb-outdated-answers',
  imports: [MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (one of shown(); track one) {
      @let id = 'outdated-' + one.part + one.question;
      <div>
        <p role="alert" [id]="id">{{ 'Fields.OUTDATED' | translate: textsOf(one) }}</p>
        <button matButton="outlined" type="button" [attr.aria-describedby]="id" (click)="draft().forget(one)">
          {{ 'Fields.FORGET' | translate }}
        </button>
        <button matButton="outlined" type="button" [attr.aria-describedby]="id" (click)="draft().takeBack(one)">
          {{ 'Fields.TAKE_BACK' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    div {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-s);
      padding: var(--space-m);
      border: 1px solid var(--color-line);
      border-radius: var(--radius);
    }
    p {
      flex-basis: 100%;
      margin: 0;
      line-height: 1.4;
      overflow-wrap: anywhere;
    }
    button {
      min-height: var(--touch);
    }
  `,
})
export class OutdatedAnswersComponent {
  readonly draft = input.required<Draft>();
  private readonly texts = inject(TranslateService);
  private readonly lists = inject(OptionLists);

  protected readonly shown = computed(() =>
    this.draft()
      .outdated()
      .filter(({ part, question }) => {
        // A list of rows has no entry in `fields`, hence no condition to check, and is kept. The
        // raw value includes locked fields, on whose answers a condition may depend.
        const { form, fields } = this.draft().parts[part];
        return !fields[question] || isAsked(fields[question], form.getRawValue() as Values);
      }),
  );

  protected textsOf(outdated: Outdated) {
    const { part, question, now } = outdated;
    const { form, fields, family } = this.draft().parts[part];
    const own = preferred(outdated, now);
    // Each version is told against the other, so that rows can leave out what is equal. `||` also
    // catches the empty text that null or an empty list ends in.
    const told = (value: unknown, other: unknown) =>
      isolated(this.told(form, fields, question, value, other) || this.text('Fields.NO_ANSWER'));
    return { question: this.text(fields[question]?.label ?? `${family}.${question}`), kept: told(now, own), own: told(own, now) };
  }

  private told(form: FormGroup, fields: Fields, question: string, value: unknown, other?: unknown): string {
    const control = form.controls[question];
    if (control instanceof Rows) {
      const [rows, others] = [value, other].map((list) => (list as readonly Values[] | undefined) ?? []);
      // A row with an id is compared only with the row of that id, even if rows before it were
      // added or removed. Position serves only for rows that have no id yet.
      const counterpart = ({ id }: Values, index: number) => (id ? others.find((one) => one['id'] === id) : others[index]);
      return rows.map((row, index) => this.rowTold(control, row, counterpart(row, index))).join('; ');
    }
    return this.answerTold(fields[question], value, form.getRawValue() as Values);
  }

  private answerTold({ kind, list }: Field, value: unknown, answers: Values): string {
    if (kind === 'check') return this.text(value ? 'Fields.YES' : 'Fields.NO');
    // `of` returns a signal, and it is read while the template renders: codes give way to names
    // once a late list arrives.
    const options = typeof list === 'function' ? list(answers) : this.lists.of(list)();
    // A code that is in no list, or a typed text, is shown as it stands. `String` lets a saved 3
    // find the option "3".
    const nameOf = (code: unknown) => {
      const option = options.find(({ value }) => value === String(code));
      return option ? this.text(option.name) : String(code ?? '');
    };
    return [value].flat().map(nameOf).join(', ');
  }

  /** Whose row it is, and what is different: nobody finds that among all the answers about a person. */
  private rowTold({ fields }: Rows, row: Values, other?: Values): string {
    const answers = Object.entries<Field>(fields)
      .map(([name, field]) => ({
        text: this.answerTold(field, row[name], row),
        isName: field.kind === 'text',
        isSame: textOf(row[name]) === textOf(other?.[name]),
      }))
      .filter(({ text }) => text);
    // The first text field with an answer names the row; without one, the first answer of any kind
    // does. An empty row has neither and gives an empty text.
    const whose = answers.find(({ isName }) => isName) ?? answers[0];
    // The name stays even where it is equal. For Sara Omar, moved from Dubai to Sharjah, that
    // leaves "Sara Omar, Sharjah".
    return answers
      .filter((answer) => answer === whose || !answer.isSame)
      .map(({ text }) => text)
      .join(', ');
  }

  /** Names of the bank's own lists are no text keys, and stay as they are. */
  private text = (key: string): string => key && (this.texts.instant(key) as string);
}
