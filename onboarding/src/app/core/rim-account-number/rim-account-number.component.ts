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
      <p class="intro">{{ 'RimAccountNumber.NEXT' | translate }}</p>
    } @else if (isAnswered()) {
      <p class="intro" role="status">{{ 'RimAccountNumber.PENDING' | translate }}</p>
    }
    <div class="answers">
      <button matButton="filled" type="button" (click)="submit()">{{ 'RimAccountNumber.START_PAGE' | translate }}</button>
    </div>
  `,
  styleUrls: ['../entry.scss', '../number.scss'],
})
export class RimAccountNumberComponent {
  private readonly common = inject(CommonService);
  private readonly requests = inject(Requests);
  protected readonly rimAccountNumber = signal('');
  protected readonly isAnswered = signal(false);

  constructor() {
    const request = new AppRefNoRequest();
    request.appRefNo = inject(AboutYouService).getAppRefNumber();
    if (request.appRefNo) this.getAccountNUmber(request);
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
