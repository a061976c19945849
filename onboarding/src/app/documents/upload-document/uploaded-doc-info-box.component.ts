/*
 * Shows the readings of a document as a list of labels and values, and swaps the list for a form
 * while isCorrecting is true. The correct button runs open(), which builds a fresh form from
 * docData through formOf. Then save() compares what was typed with the start values kept beside
 * the fields and emits just the rows that differ, keyed by label. After emitting, the form stays
 * open until the parent sets isCorrecting back to false; when nothing differs, the box closes
 * itself.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { date, type Field, groupOf, optional, text } from '../../core/forms/fields';
import { FieldsComponent } from '../../core/forms/fields.component';
import { emiratesId, passportNumber } from '../../core/forms/person.fields';
import { injectReveal } from '../../core/forms/reveal';
import { hasPassed, shownDate } from '../../core/forms/wire';
import type { DocumentRecord } from '../../core/models';

type Readings = NonNullable<DocumentRecord['ocrResp']>;
const missing = 'UploadDocumentInfoBox.ENTER_AS_PRINTED';

/** What the bank read from a document. Where it can be corrected, the rows turn into fields. */
@Component({
  selector: 'app-uploaded-doc-info-box',
  imports: [FieldsComponent, MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (isCorrecting()) {
      @let part = form();
      <form novalidate (submit)="$event.preventDefault(); save()">
        <onb-fields [fields]="part.fields" [group]="part.group" />
        <div class="buttons">
          <button matButton="filled">{{ 'UploadDocumentInfoBox.SAVE' | translate }}</button>
          <button matButton type="button" (click)="isCorrecting.set(false)">{{ 'ButtonText.CANCEL' | translate }}</button>
        </div>
      </form>
    } @else {
      <dl>
        @for (row of docData(); track row.text) {
          <div>
            <dt>{{ row.text | translate }}</dt>
            <dd>
              <bdi>{{ row.text === 'Entity type' ? (row.value | translate) : row.value }}</bdi>
              @if (row.text === 'Valid until' && isOver(row.value)) {
                <p>{{ 'UploadDocumentInfoBox.EXPIRED' | translate }}</p>
              }
            </dd>
          </div>
        }
      </dl>
      @if (canCorrect()) {
        <button matButton type="button" (click)="open()">{{ 'UploadDocumentInfoBox.CORRECT' | translate }}</button>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-m);
      border-radius: var(--radius);
      background: var(--color-surface);
    }
    dl {
      display: grid;
      gap: 14px;
      margin: 0;
    }
    dt {
      color: var(--color-muted);
      font-size: 14px;
    }
    dd {
      margin: 0;
      font-size: 17px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    dd p {
      margin: 0;
      color: var(--color-error);
      font-size: 14px;
    }
    dl + button {
      margin: var(--space-s) -12px -8px;
    }
    @media (min-width: 768px) {
      dl {
        grid-template-columns: 1fr 1fr;
      }
    }
  `,
})
export class UploadedDocInfoBoxComponent {
  readonly docData = input<Readings>([]);
  readonly canCorrect = input(false);
  /**
   * Decides alone whether the form is shown; canCorrect governs just the button. Setting this from
   * the parent doesn't build a form, so what appears is the one that open() built last.
   */
  readonly isCorrecting = model(false);
  /** The rows that were changed, by their names. */
  readonly corrected = output<Readonly<Record<string, string>>>();

  private readonly page: HTMLElement = inject(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly reveal = injectReveal();
  /**
   * Holds the field definitions and the form group together. It starts with no rows, so the
   * template has a group to bind even before open() has run.
   */
  protected readonly form = signal(formOf([]));
  protected readonly isOver = (day: string) => hasPassed(shownDate(day));

  protected open(): void {
    // The form is built before the switch, so each opening starts from the current readings and
    // drops what was typed before a cancel.
    this.form.set(formOf(this.docData()));
    this.isCorrecting.set(true);
    // The input doesn't exist until the form has been rendered. This runs in a click handler,
    // outside an injection context, hence the explicit injector.
    afterNextRender(() => this.page.querySelector('input')?.focus(), { injector: this.injector });
  }

  protected save(): void {
    const { fields, group } = this.form();
    if (group.invalid) return this.reveal(group);
    // The group and the fields share their keys, so each value finds its start and label again.
    // Trimming makes "Ana " equal to a start of "Ana", which then doesn't count as a change.
    const typed = Object.entries(group.getRawValue()).map(([name, value]) => ({ ...fields[name], value: String(value).trim() }));
    const changed = typed.filter(({ start, value }) => value !== start).map(({ label, value }) => [label!, value] as const);
    if (changed.length) this.corrected.emit(Object.fromEntries(changed));
    else this.isCorrecting.set(false);
  }
}

/** Later forms take these over as they are. */
const numbers: Readonly<Record<string, (error: string) => Field<string>>> = { 'ID number': emiratesId, 'Passport number': passportNumber };

/**
 * Rows are keyed by position, as labels contain spaces: the third reading becomes row2 in both the
 * fields and the group. Labels must still be unique, because save() emits by label.
 */
function formOf(readings: Readings) {
  const fields: Record<string, Field> = Object.fromEntries(
    readings.map(({ text: label, value }, row) => {
      // A value that gives a day gets a date field, whatever its label. Otherwise the label picks
      // a number field, as for "Passport number", or falls back to plain text. The start is the
      // converted day, so that save() compares like with like.
      const day = shownDate(value);
      const field = day ? date(missing) : (numbers[label] ?? text)(missing);
      // Where the bank read nothing, nothing may stand on the document: not everybody has a middle name.
      return [`row${row}`, { ...(value ? field : optional(field)), start: day || value || '', label }];
    }),
  );
  return { fields, group: groupOf(fields) };
}
