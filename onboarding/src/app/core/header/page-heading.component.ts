import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import { Layout } from '../layout';
import { GoBack } from './go-back';

/** A screen's title in a wide window. On a phone the header shows the route's title instead, and this shows nothing. */
@Component({
  selector: 'page-heading',
  imports: [IconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // Else the browser shows the text key as a tip.
  host: { '[attr.title]': 'null' },
  template: `
    @if (!layout.phone()) {
      <div class="row">
        @if (isBackPressVisible()) {
          <button type="button" class="plain" [attr.aria-label]="'Shell.BACK' | translate" (click)="way.backPressed()">
            <onb-icon name="back" />
          </button>
        }
        <h1>{{ title() | translate }}</h1>
      </div>
      @if (subTitle()) {
        <p class="muted">{{ subTitle() | translate }}</p>
      }
    }
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
      gap: var(--space-s);
      margin-inline-start: -10px;
    }
    .row h1:first-child {
      margin-inline-start: 10px;
    }
    h1 {
      margin: 0;
    }
    p {
      margin: var(--space-s) 0 var(--space-m);
    }
  `,
})
export class PageHeadingComponent {
  protected readonly layout = inject(Layout);
  protected readonly way = inject(GoBack);
  readonly title = input('');
  readonly subTitle = input('');
  readonly isBackPressVisible = input(true);
}
