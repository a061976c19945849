import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  input,
  output,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { SpinnerService } from '../services/spinner-service';
import { FieldsComponent } from './fields.component';
import { headingLevel } from './heading-level';
import { injectReveal } from './reveal';
import type { TabbedForm } from './tabbed-form';

/**
 * The page around a `TabbedForm`: where the applicant is, the tab's fields, back and next. What stands between its tags comes below
 * the fields; a tab that has a view of its own goes there, under `@switch (form.selected())`.
 */
@Component({
  selector: 'onb-tabbed-form',
  imports: [FieldsComponent, MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: headingLevel, useValue: 3 }],
  template: `
    <nav [attr.aria-label]="'Fields.SECTIONS' | translate">
      @for (one of form().tabs; track one; let index = $index) {
        <button
          type="button"
          [class.on]="index === form().selected()"
          [class.done]="index < form().reached()"
          [disabled]="index > form().reached() || form().busy()"
          [attr.aria-label]="index + 1 + ' ' + (one.title | translate)"
          [attr.aria-current]="index === form().selected() ? 'step' : null"
          (click)="select(index)"
        >
          <span class="number">{{ index + 1 }}</span>
          <span class="title">{{ one.title | translate }}</span>
        </button>
      }
    </nav>
    <form (submit)="$event.preventDefault(); go()" novalidate>
      <div>
        <p class="place">{{ 'Fields.SECTION' | translate: { number: form().selected() + 1, count: form().tabs.length } }}</p>
        <h2 #heading tabindex="-1">{{ tab().title | translate }}</h2>
      </div>
      @if (tab().fields; as fields) {
        <onb-fields [family]="tab().family ?? ''" [fields]="fields" [group]="tab().form" />
      }
      <ng-content />
      <div class="actions">
        @if (form().selected() > 0) {
          <button matButton="outlined" type="button" [disabled]="form().busy()" (click)="select(form().selected() - 1)">
            {{ 'Fields.BACK' | translate }}
          </button>
        }
        <button matButton="filled" [disabled]="form().busy() || !ready()">{{ (isLast() ? finish() : 'Fields.NEXT') | translate }}</button>
      </div>
    </form>
  `,
  styleUrls: ['./form-page.scss', './tabbed-form.component.scss'],
})
export class TabbedFormComponent {
  readonly form = input.required<TabbedForm>();
  /** Text key of the last tab's button. */
  readonly finish = input('Fields.FINISH');
  /** False while the button must wait for something outside the fields. */
  readonly ready = input(true);
  /** The service has taken all tabs. */
  readonly finished = output<void>();

  protected readonly tab = computed(() => this.form().tabs[this.form().selected()]);
  protected readonly isLast = computed(() => this.form().selected() === this.form().tabs.length - 1);
  private readonly spinner = inject(SpinnerService);
  private readonly reveal = injectReveal();
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');
  private readonly injector = inject(Injector);

  protected async go(): Promise<void> {
    if (!this.isLast()) return this.show(await this.underSpinner(this.form().next()));
    if (await this.underSpinner(this.form().submit())) return this.finished.emit();
    this.reveal();
  }

  protected async select(index: number): Promise<void> {
    this.show(await this.underSpinner(this.form().select(index)));
  }

  /** Shows the spinner for a form that waits for the service. Others save without being noticed. */
  private underSpinner(step: Promise<boolean>): Promise<boolean> {
    if (!this.form().busy()) return step;
    this.spinner.show();
    return step.finally(() => this.spinner.hide());
  }

  /** A new tab is read from its top, also by keys and screen readers; one that stays leads to what is missing. */
  private show(moved: boolean): void {
    if (!moved) return this.reveal();
    window.scrollTo({ top: 0 });
    afterNextRender(() => this.heading().nativeElement.focus({ preventScroll: true }), { injector: this.injector });
  }
}
