/*
 * Draws a dead-end screen from fixed parts: it sends no request of its own, and the picture's
 * address and the phone number are taken from the environment when the component is built. The
 * heading hides its back button, which leaves two ways on: a `tel:` link that hands the number to
 * the device, and a button that goes to the landing page through `leave()`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '../environment';
import { PageHeadingComponent } from '../header/page-heading.component';
import { ScreenId } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';

/** For applicants whom the bank does not let go on by themselves: it says whom to call. */
@Component({
  selector: 'onb-restrict-access',
  imports: [MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="RestrictAccess.TITLE" [isBackPressVisible]="false" />
    <img [src]="picture" alt="" />
    <p>{{ 'RestrictAccess.MESSAGE' | translate }}</p>
    <a matButton="filled" [href]="'tel:' + phoneNumber">{{ 'Shell.CALL' | translate }}</a>
    <button type="button" matButton (click)="leave()">{{ 'Shell.HOME' | translate }}</button>
  `,
  styleUrl: '../entry.scss',
  styles: `
    :host {
      justify-items: center;
      text-align: center;
    }
    img {
      width: min(240px, 70%);
    }
    p {
      max-width: 44ch;
      margin: 0;
    }
    a,
    button {
      min-width: 240px;
      min-height: var(--touch);
    }
  `,
})
export class RestrictAccessComponent {
  private readonly utils = inject(CommonUtilsService);
  protected readonly picture = `${environment.imagePath}mob--access-restricted.svg`;
  /**
   * The template sets this right behind `tel:`, so it has to be written in a form that a dialler
   * accepts.
   */
  protected readonly phoneNumber = environment.phoneNumber;

  protected leave(): void {
    this.utils.navigateToPage(ScreenId.LANDING_PAGE);
  }
}
