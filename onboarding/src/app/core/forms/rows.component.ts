import { afterNextRender, ChangeDetectionStrategy, Component, type ElementRef, inject, Injector, input, viewChildren } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { startWith, switchMap } from 'rxjs';
import { IconComponent } from '../controls/icon.component';
import { Message } from '../models';
import { MessageService } from '../services/message-service';
import type { Values } from './fields';
import { FieldsComponent } from './fields.component';
import type { AnyRows } from './rows';
import { textOf } from './wire';

/** Repeated rows: a tab for each ("Shareholder 2"), the fields of the one on show, and the ways to add and remove. */
@Component({
  selector: 'onb-rows',
  imports: [FieldsComponent, IconComponent, MatButton, MatIconButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Else the browser shows the text key as a tip.
  host: { '[attr.title]': 'null' },
  template: `
    <div class="strip">
      @for (row of rows().controls; track row; let index = $index) {
        <div class="row" [class.on]="index === rows().selected()" [class.wrong]="row.invalid && row.touched">
          <button #name type="button" class="name" [attr.aria-current]="index === rows().selected()" (click)="rows().selected.set(index)">
            {{ title() | translate }} {{ index + 1 }}
          </button>
          @if (index > 0) {
            <button
              matIconButton
              type="button"
              [attr.aria-label]="('Fields.REMOVE' | translate) + ' ' + (title() | translate) + ' ' + (index + 1)"
              (click)="askToRemove(index)"
            >
              <onb-icon name="close" />
            </button>
          }
        </div>
      }
      @if (rows().length < rows().most) {
        <button matButton type="button" class="add" (click)="rows().add()">
          <span aria-hidden="true">+</span> {{ add() | translate }}
        </button>
      }
    </div>
    @if (rows().at(rows().selected()); as row) {
      <onb-fields [family]="family()" [fields]="rows().fields" [group]="row" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-m);
    }
    .strip {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-s);
      align-items: center;
    }
    .row {
      display: flex;
      align-items: center;
      min-height: 44px;
      border: 1px solid var(--color-line);
      border-radius: 22px;
      background: var(--color-surface);
    }
    .row.on {
      border-color: var(--color-brand);
      box-shadow: inset 0 0 0 1px var(--color-brand);
    }
    .row.wrong {
      border-color: var(--color-error);
    }
    .name {
      min-height: 44px;
      padding: 0 var(--space-m);
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 600;
    }
    .add {
      min-height: 44px;
    }
  `,
})
export class RowsComponent {
  readonly rows = input.required<AnyRows>();
  readonly family = input('');
  /** Text keys: what one row is called, and the button that adds one. */
  readonly title = input.required<string>();
  readonly add = input.required<string>();
  /** Rows come, go and turn invalid outside the template. */
  protected readonly change = toSignal(toObservable(this.rows).pipe(switchMap((rows) => rows.events.pipe(startWith({})))));
  private readonly names = viewChildren<ElementRef<HTMLElement>>('name');
  private readonly injector = inject(Injector);
  private readonly messages = inject(MessageService);

  /** A finger that meant the name beside it must not cost all that was entered there. */
  protected askToRemove(index: number): void {
    const { fields } = this.rows();
    const entered = Object.entries(this.rows().at(index).getRawValue() as Values);
    if (!entered.some(([name, value]) => fields[name] && textOf(value) !== textOf(fields[name].start))) return this.remove(index);
    const { button, ...question } = Message.removeEntry;
    this.messages.showMessage({ ...question, button: [{ ...button[0], press: () => this.remove(index) }, ...button.slice(1)] });
  }

  /** The button that removed the row goes with it; users of a keyboard continue at the row on show. */
  private remove(index: number): void {
    this.rows().remove(index);
    afterNextRender(() => this.names()[this.rows().selected()].nativeElement.focus(), { injector: this.injector });
  }
}
