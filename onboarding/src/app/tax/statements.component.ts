import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { headingLevel } from '../core/forms/heading-level';

/** Text keys that end with their numbers: "Criteria.1", "Criteria.2"… */
export const numbered = (family: string, count: number): readonly string[] =>
  Array.from({ length: count }, (_, index) => `${family}${index + 1}`);

/** Points to read before an answer, under one heading. All are text keys. */
@Component({
  selector: 'onb-statements',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Else the browser shows the text key as a tip.
  host: { '[attr.title]': 'null' },
  template: `
    <section class="statement">
      @if (level === 2) {
        <h2>{{ title() | translate }}</h2>
      } @else {
        <h3>{{ title() | translate }}</h3>
      }
      <ul>
        @for (item of items(); track item) {
          <li>{{ item | translate }}</li>
        }
      </ul>
    </section>
  `,
  styleUrl: '../core/statement.scss',
  styles: ':is(h2, h3) { margin: 0; font-size: 16px; line-height: 1.35; }',
})
export class StatementsComponent {
  readonly title = input.required<string>();
  readonly items = input.required<readonly string[]>();
  protected readonly level = inject(headingLevel);
}
