/*
 * Offers two links that lead away from the current screen, one to the scan of a card's front side
 * and one to the page of other documents. It keeps no state that changes and calls no service.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenId } from '../../core/models';

/** For applicants who have another document at hand. */
@Component({
  selector: 'onb-other-ways',
  imports: [MatButton, RouterLink, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <a matButton routerLink="/emirates-id/scan-front-side">{{ 'Capture.CARD_INSTEAD' | translate }}</a>
    <a matButton [routerLink]="documents">{{ 'Capture.OTHER_DOCUMENTS' | translate }}</a>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
    }
    @media (min-width: 768px) {
      :host {
        justify-content: start;
      }
    }
  `,
})
export class OtherWaysComponent {
  /**
   * The leading slash makes the route absolute, so the link works the same from whatever page
   * shows it.
   */
  protected readonly documents = `/${ScreenId.OTHER_DOCS}`;
}
