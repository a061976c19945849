/*
 * Asks whether the company can keep the minimum balance and leads on according to the answer. On
 * creation it requests the amount and, when there is a reference number, reports the check; a
 * failure of either leaves the question usable. The form's value is mirrored in the `answer`
 * signal, which switches the note and the button's text. A submit goes through `continue`, which
 * either reveals what is invalid or hands over to `submit`.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY } from 'rxjs';
import { readNumber } from '../../../../../platform/numbers';
import { choice, type Fields, groupOf } from '../forms/fields';
import { FieldsComponent } from '../forms/fields.component';
import { injectReveal } from '../forms/reveal';
import { PageHeadingComponent } from '../header/page-heading.component';
import { ScreenId } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { AccountBalanceCheckService } from './account-balance-check-service';

/**
 * Each value is also the last part of its text key: 'moreThan' is shown as
 * 'AccountBalanceCheck.moreThan'. The template and `submit` compare with these same words, so a
 * change here has to be made there too.
 */
const answers = ['moreThan', 'lessThan'].map((value) => ({ value, name: `AccountBalanceCheck.${value}` }));

/** The account is for companies that keep a minimum in it. Others are told before they sign anything. */
@Component({
  selector: 'onb-account-balance-check',
  imports: [FieldsComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="AccountBalanceCheck.TITLE" />
    <p class="intro">{{ 'AccountBalanceCheck.INTRO' | translate }}</p>
    @if (minimum(); as minimum) {
      <p class="amount">
        <span>{{ 'AccountBalanceCheck.MINIMUM' | translate }}</span>
        <strong dir="ltr">{{ minimum }}</strong>
      </p>
    }
    <form (submit)="$event.preventDefault(); continue()" novalidate>
      <onb-fields family="AccountBalanceCheck" [fields]="fields" [group]="frm_accountbalancecheck" />
      @if (answer().minimumBalance === 'lessThan') {
        <p class="intro" role="status">{{ 'AccountBalanceCheck.NOT_ENOUGH' | translate }}</p>
      }
      <button matButton="filled">
        {{ (answer().minimumBalance === 'lessThan' ? 'AccountBalanceCheck.LEAVE' : 'AccountBalanceCheck.CONTINUE') | translate }}
      </button>
    </form>
  `,
  styleUrl: '../entry.scss',
  styles: `
    .amount {
      display: grid;
      gap: 4px;
      margin: 0;
      padding: 20px;
      border-radius: 16px;
      background: var(--color-surface);
    }
    .amount span {
      color: var(--color-muted);
      font-size: 14px;
    }
    .amount strong {
      justify-self: start;
      font-size: 28px;
      line-height: 1.2;
    }
  `,
})
export class AccountBalanceCheckComponent {
  private readonly service = inject(AccountBalanceCheckService);
  private readonly application = inject(AboutYouService);
  private readonly utils = inject(CommonUtilsService);
  private readonly reveal = injectReveal();

  // The question can be answered without the amount, so nobody is told when it does not arrive.
  private readonly accountBalanceCheckData = toSignal(this.service.getAccountBalanceCheckData().pipe(catchError(() => EMPTY)));
  /**
   * Gives the formatted amount, or something falsy while there is none, in which case the template
   * leaves out the whole block. The empty object stands in until the answer arrives, and for good
   * if the request fails.
   */
  protected readonly minimum = computed(() => {
    const { amount: written, currency } = this.accountBalanceCheckData() ?? {};
    const amount = Number(readNumber(`${written}`) ?? 0); // it may come with thousands
    const style = { style: 'currency', currency, currencyDisplay: 'code', maximumFractionDigits: 0 } as const;
    // The amount is tested first because Intl.NumberFormat throws when the currency style comes
    // without a currency, as it does before the data is there. An amount of 50000 with currency
    // AED reads "AED 50,000", without decimals.
    return amount && new Intl.NumberFormat('en', style).format(amount);
  });
  protected readonly fields = { minimumBalance: choice('AccountBalanceCheck.ANSWER', answers) } satisfies Fields;
  /**
   * Field initialisers run from top to bottom, so `fields` has to stand above the group, and the
   * group above `answer`.
   */
  protected readonly frm_accountbalancecheck = groupOf(this.fields);
  /**
   * `valueChanges` emits nothing until the first change. Without the initial value the signal
   * would start undefined, and reading `minimumBalance` in the template would fail.
   */
  protected readonly answer = toSignal(this.frm_accountbalancecheck.valueChanges, { initialValue: this.frm_accountbalancecheck.value });

  constructor() {
    const appRefNo = this.application.getAppRefNumber();
    // Nothing waits for this request. The empty error handler keeps a failure from being reported
    // as an unhandled error.
    if (appRefNo) this.service.updateAccountBalanceCheck({ appRefNo, OTP: 'OTP1' }).subscribe({ error: () => undefined });
  }

  protected continue(): void {
    if (this.frm_accountbalancecheck.invalid) this.reveal(this.frm_accountbalancecheck);
    else this.submit();
  }

  submit(): void {
    // Validity is checked in `continue`, not here; a new caller has to do the same first.
    const isEnough = this.frm_accountbalancecheck.getRawValue().minimumBalance === 'moreThan';
    // Only 'moreThan' leads to the DTC screen. The other answer passes an empty page name.
    this.utils.navigateToPage(isEnough ? ScreenId.DTC : '');
  }
}
