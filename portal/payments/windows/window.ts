// Makes a payment window from a short table of what differs.
import { amountsOfAccount } from '../../shell/account';
import { codeParams } from '../../shell/ask';
import { get, isOn, isViewMode } from '../../shell/fields';
import { join, lookup, merge, type Form, type Row, type Step } from '../../shell/form';
import { renewed } from '../../shell/renewed';
import { opened } from '../../shell/saved';
import { needs, send } from '../../shell/steps';
import { ACCOUNT, debitAccount } from '../core/account';
import { forBatch, otherAccount } from '../core/checks';
import { needsRate } from '../core/amounts/conversion';
import { typedSide } from '../core/amounts/two-amounts';
import { askSchedule } from '../core/schedule/asked';
import { calcMaturityDate } from '../core/schedule/days';
import { asSchedule, clearPayment, noSchedule, schedule, scheduleRules, SI_FIELDS } from '../core/schedule/rules';
import { allOfPayee } from '../core/payee/beneficiary';
import { openDays } from '../core/schedule/value-date';
import { templateForm } from '../core/templates/form';
import { amountRules } from './amounts';
import { firstPaymentValues, type First, type Sides } from './first-values';
import { fromForms, skipsPeriods } from './from-forms';
import { describeWindow } from './describe';
import { BUNDLE, fieldsOf, type Shown } from './items';
import { PAYEE } from './payees';
import { sends, type Status } from './road';
import { ifGiven, whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';
import type { OwnWindow } from './stand-in';

interface PaymentWindow extends Partial<Sides>, Shown, Pick<Form, 'on' | 'shown' | 'sent' | 'masked'> {
  fill: Sides['fill'];
  /** This payment can't be repeated, kept as a draft or a template, or put into a batch. */
  isSingle?: true;
  /** Translates the bank's first values, or a saved payment, if this window's requests have other names for them. */
  reads?(reply: Row): First;
  /** Checks before the payment is sent. */
  checks?: readonly Step[];
}

const repetition = scheduleRules({ off: 'No', limitBox: 'PAY_LIMIT', isEveryPeriod: true });

const isRepeated = (fm: FormManager): boolean => isOn(fm, 'SI_OPTION');

export function paymentWindow(window: OwnWindow, table: PaymentWindow): void {
  const asked = { account: ACCOUNT, ofAccount: debitAccount, payee: PAYEE, ...table };
  const { account, ofAccount, payee, fill, facts, isSingle, checks = [], reads = (reply) => reply, on = {}, shown, sent, masked } = asked;
  const { codes } = window;
  const amounts = amountRules(asked, window, asked.eitherAmount, isSingle);
  const params = () => ({ ...codeParams(codes), BALANCE_REQUIRED: true });
  const { INPUT_AVAILABLE_BAL } = ofAccount;
  const renewBalance = renewed(account, (fm, row) => row.INPUT_DEBIT_ACC_NO === get(fm, 'INPUT_DEBIT_ACC_NO'), { INPUT_AVAILABLE_BAL });

  const as = (status: Status): Step => sends(window, status);
  const right: Step[] = [otherAccount, amounts.isPaid, ...checks];

  describeWindow(window, {
    bundleKey: BUNDLE,
    items: fieldsOf(codes, asked),
    masked,
    enabled: repetition.enabled,
    shown: {
      ...amounts.shown,
      ...whileSo(isRepeated, ...SI_FIELDS),
      ...ifGiven(...facts, 'INPUT_AVAILABLE_BAL'),
      CUT_OFF_TIME: (fm) => get(fm, 'CUT_OFF_TIME') && !isRepeated(fm),
      SI_OPTION: () => !isSingle,
      CONVERTED: (fm) => needsRate(get(fm, 'INPUT_DEBIT_CURRENCY'), get(fm, 'BENE_CURRENCY')) && !isOn(fm, 'DEAL_FLAG'),
      ...fromForms.shown,
      INPUT_REFERENCE_NO: (fm) => get(fm, 'INPUT_REFERENCE_NO') && !isViewMode(fm),
      ...shown,
    },
    carried: fromForms.carried,
    sent: { ...amounts.sent, ...fromForms.sent, SI: (_, { SI_OPTION }) => SI_OPTION || 'No', ...sent },
    on: merge(
      join(
        firstPaymentValues(window, asked, reads),
        typedSide,
        openDays,
        repetition.on,
        amounts.on,
        amountsOfAccount(account, ['INPUT_DEBIT_AMOUNT']),
        lookup(account, { params, fill: ofAccount }),
        lookup(payee, {
          params: (fm) => ({ ...params(), INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO') }),
          fill,
          // The payment may come from a form, with more of its payee than shows here: the bank would pay that one, or through their bank.
          owns: ['INPUT_CREDIT_AMOUNT', allOfPayee],
        }),
        // After the choice has filled in its currency.
        fromForms.on(account, payee),
        {
          vyrpreinitialize: {
            form: (fm) =>
              void Object.assign(fm.model.md, codeParams(codes), { PAGE_CODE_TYPE: codes.page, PAYMENT_MODE: codes.subProduct }),
          },
          // If the window was opened from an account's row, its balance has just been loaded.
          vyrafterinitialized: { form: [repetition.show, (fm) => (opened(fm).OD_PORTAL_ACC_NO ? undefined : renewBalance(fm))] },
        },
        on,
      ),
      // The bank works out the day of the last payment, but not for "every second month": it isn't told how many periods lie between two payments.
      { vyrchange: { SI_NO_PAY: (fm) => (skipsPeriods(fm) ? calcMaturityDate(fm) : askSchedule(codes, 'last')(fm)) } },
    ),
    steps: {
      SUBMIT: [as('RA'), schedule, ...right, send],
      ...(!isSingle && {
        READY_BATCH: [as('RB'), forBatch, noSchedule('LBL_BATCH_NOT_POSSIBLE'), ...right, send],
        SAVE_AS_DRAFT: [as('DR'), asSchedule, needs('DEBIT_ACC_DRAFT_ERROR', account), otherAccount, send],
        SAVE_TEMP: [as('TMP'), needs('DEBIT_ACC_TEMP_ERROR', account), noSchedule('LBL_TEMP_NOT_POSSIBLE'), templateForm],
      }),
      CLEAR: [clearPayment({ set: { SI_OPTION: 'No', EXEC_FREQ: 'Select', AMOUNT_TYPE: 'D' } })],
    },
  });
}
