import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import { PageHeadingComponent } from '../header/page-heading.component';
import { AppRefNoRequest } from '../models';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { openStartPage } from '../start-page';

/** The end of the road: the company's account number, and the way to the phone app's start page. */
@Component({
  selector: 'onb-rim-account-number',
  imports: [IconComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="RimAccountNumber.TITLE" [isBackPressVisible]="false" />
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
            <dd><bdi>{{ login.CORPORATEID }}</bdi></dd>
          </div>
          <div>
            <dt>{{ 'RimAccountNumber.LOGIN_ID' | translate }}</dt>
            <dd><bdi>{{ login.USERID }}</bdi></dd>
          </div>
        </dl>
        <p class="intro">{{ 'RimAccountNumber.NEXT' | translate: { email: login.EMAILADDRESS } }}</p>
      } @else {
        <p class="intro">{{ 'RimAccountNumber.KEEP' | translate }}</p>
      }
    } @else if (isAnswered()) {
      <p class="intro" role="status">{{ 'RimAccountNumber.PENDING' | translate }}</p>
    }
    <div class="answers">
      <button matButton="filled" type="button" (click)="submit()">{{ 'RimAccountNumber.START_PAGE' | translate }}</button>
    </div>
  `,
  styleUrls: ['../entry.scss', '../number.scss'],
  styles: `
    dl { display: grid; gap: 14px; margin: 0; padding: 20px; border-radius: 16px; background: var(--color-surface) }
    dt { color: var(--color-muted); font-size: 14px }
    dd { margin: 0; font-size: 17px; font-weight: 600; overflow-wrap: anywhere; user-select: all }
  `,
})
export class RimAccountNumberComponent {
  private readonly common = inject(CommonService);
  private readonly requests = inject(Requests);
  protected readonly rimAccountNumber = signal('');
  protected readonly isAnswered = signal(false);
  /** What the phone app asks for at the first login, beside the password; there once somebody was registered for online banking. */
  protected readonly login = signal<Readonly<Record<string, string>> | undefined>(undefined);

  constructor() {
    const request = new AppRefNoRequest();
    request.appRefNo = inject(AboutYouService).getAppRefNumber();
    if (!request.appRefNo) return;
    this.getAccountNUmber(request);
    this.common.getRegistration(request).subscribe({
      next: ({ corpcustibbasic }) => corpcustibbasic?.['USERID'] && this.login.set(corpcustibbasic),
      error: () => undefined, // the account number is what counts here
    });
  }

  getAccountNUmber(request: AppRefNoRequest): void {
    this.requests.send(this.common.getRIMNumberDetrails(request), (reply) => {
      this.rimAccountNumber.set(reply?.corpCustCif?.accountNumber ?? '');
      this.isAnswered.set(true);
    });
  }

  submit(): void {
    this.common.signOut();
    openStartPage();
  }
}
