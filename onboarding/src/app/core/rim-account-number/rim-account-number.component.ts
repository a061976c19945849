/*
 * Loads the account details and the online banking registration side by side and shows them once
 * both have come. The handler of `opening` fills two signals for the template: without an account
 * number the screen says that it is pending, and without a login it leaves out the login data and
 * closes with another text. The constructor starts the load only when the session has an
 * application. Leaving signs out first and then opens the start page.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { IconComponent } from '../controls/icon.component';
import { PageHeadingComponent } from '../header/page-heading.component';
import { injectLoading } from '../loading';
import { AppRefNoRequest } from '../models';
import { NotLoadedComponent } from '../not-loaded.component';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { openStartPage } from '../start-page';

/** The end of the road: the company's account number, and the way to the phone app's start page. */
@Component({
  selector: 'onb-rim-account-number',
  imports: [IconComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="RimAccountNumber.TITLE" [isBackPressVisible]="false" />
    <onb-not-loaded [opening]="opening" />
    @if (rimAccountNumber(); as number) {
      <section>
        <onb-icon name="check" />
        <h2>{{ 'RimAccountNumber.OPENED' | translate }}</h2>
        <span>{{ 'RimAccountNumber.NUMBER' | translate }}</span>
        <strong dir="ltr">{{ number }}</strong>
      </section>
      @if (login(); as login) {
        <dl>
          <div>
            <dt>{{ 'RimAccountNumber.CORPORATE_ID' | translate }}</dt>
            <dd>
              <bdi>{{ login.CORPORATEID }}</bdi>
            </dd>
          </div>
          <div>
            <dt>{{ 'RimAccountNumber.LOGIN_ID' | translate }}</dt>
            <dd>
              <bdi>{{ login.USERID }}</bdi>
            </dd>
          </div>
        </dl>
        <p class="intro">{{ 'RimAccountNumber.NEXT' | translate: { email: login.EMAILADDRESS } }}</p>
      } @else {
        <p class="intro">{{ 'RimAccountNumber.KEEP' | translate }}</p>
      }
    } @else if (opening.state() === 'open') {
      <p class="intro" role="status">{{ 'RimAccountNumber.PENDING' | translate }}</p>
    }
    <div class="answers">
      <button matButton="filled" type="button" (click)="submit()">{{ 'RimAccountNumber.START_PAGE' | translate }}</button>
    </div>
  `,
  styleUrls: ['../entry.scss', '../number.scss'],
  styles: `
    dl {
      display: grid;
      gap: 14px;
      margin: 0;
      padding: 20px;
      border-radius: 16px;
      background: var(--color-surface);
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
      user-select: all;
    }
  `,
})
export class RimAccountNumberComponent {
  private readonly common = inject(CommonService);
  /**
   * The same object goes into both requests, so the constructor has to put the number in before it
   * calls `load()`.
   */
  private readonly request = new AppRefNoRequest();
  protected readonly rimAccountNumber = signal('');
  /** What the phone app asks for at the first login, beside the password; there once somebody was registered for online banking. */
  protected readonly login = signal<Readonly<Record<string, string>> | undefined>(undefined);
  /**
   * `forkJoin` emits once, after both requests have completed, and fails as soon as one of them
   * fails. A failed registration request therefore keeps the account number off the screen as
   * well.
   */
  protected readonly opening = injectLoading(
    () => forkJoin([this.common.getRIMNumberDetrails(this.request), this.common.getRegistration(this.request)]),
    ([{ corpCustCif }, { corpcustibbasic }]) => {
      this.rimAccountNumber.set(corpCustCif?.accountNumber ?? '');
      // A registration without a `USERID` is treated as none, so the login list is not drawn with
      // its main entry blank.
      if (corpcustibbasic?.['USERID']) this.login.set(corpcustibbasic);
    },
    'later',
  );

  constructor() {
    this.request.appRefNo = inject(AboutYouService).getAppRefNumber();
    // `getAppRefNumber()` gives an empty text while no application is open, and a request with
    // that would name no application. Nothing is loaded then.
    if (this.request.appRefNo) this.opening.load();
  }

  submit(): void {
    this.common.signOut();
    openStartPage();
  }
}
