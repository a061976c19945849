// Pays a registered biller's bill: from the menu, or from the row of the account that pays.
import { emptyOtherCurrency } from '../shell/account';
import { refuse, text } from '../shell/ask';
import { AMOUNTS, get, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { change, defineForm, join, type Patch, type Rule, type Step } from '../shell/form';
import { firstValues, opened } from '../shell/saved';
import { whileSo } from '../shell/shown';
import { required, send } from '../shell/steps';
import { clearPayment } from '../payments/core/schedule/rules';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { indicativeRate } from '../payments/core/amounts/rate';
import { withinLimits } from './limits';
import { billOfPayee, payee, payeeGone, payeeLookup } from './payee-lookup';
import { asBill, nextBill, payingAccount, takeAmount, takeDue } from './payer';
import { accountBill, nicknamePayment } from '.';
import './print';
import type { FormManager } from '../../framework/forms/manager';

const AMOUNT = 'PAYMENT_AMOUNT';
const nothingPaid: Patch = { ...payeeGone, empty: [...payeeGone.empty!, AMOUNT, 'PAYMENT_AMOUNT_CCY'] };

/** Whether the biller only accepts the whole bill. */
const isFixed = (fm: FormManager): boolean => get(fm, 'BILL_PRESENT') === 'Y' && get(fm, 'AMOUNT_INPUT') === 'N';

/** Fills in the whole bill, unless the user has typed another amount before the bank has answered. */
async function offerBill(fm: FormManager): Promise<void> {
  const currency = get(fm, 'CURRENCY');
  emptyOtherCurrency(fm, [AMOUNT], 'PAYMENT_AMOUNT_CCY', currency);
  const isOffered = isFixed(fm) || isZero(get(fm, AMOUNT));
  change(fm, { set: { PAYMENT_AMOUNT_CCY: currency, ...(isOffered && { [AMOUNT]: get(fm, 'BILL_AMOUNT') }) } });
  await takeAmount(fm, AMOUNT, get(fm, AMOUNT));
}
const getAmountDue = async (fm: FormManager): Promise<void> => void ((await takeDue(fm)) && (await offerBill(fm)));
const payeeChosen: Rule = [{ empty: [...billOfPayee, AMOUNT], unmark: [AMOUNT] }, getAmountDue];

/** The amount in the form is what the biller gets. The bank works out what leaves the account. */
const paid: Step = (fm, button) => {
  if (isFixed(fm)) change(fm, { set: { [AMOUNT]: get(fm, 'BILL_AMOUNT') } });
  // Some banks' forms show this copy as a field, which must not lack its value.
  change(fm, { set: { CURRENCY: get(fm, 'PAYMENT_AMOUNT_CCY'), INPUT_CREDIT_AMOUNT: withoutCommas(get(fm, AMOUNT)) } });
  return asBill(fm, button);
};
const chosen: Step = required({
  DEBIT_ACC_NUM_CONFIRM: 'DEBIT_ACC_ERROR',
  UTILITY_NICKNAME: 'Please select a valid Utility Payee/Service Provider',
});
/** A field with text that can't be read says so itself. */
const readable: Step = (fm) => fm.isDraftValid();
const isNothing = (fm: FormManager): boolean => isZero(get(fm, AMOUNT)) || get(fm, AMOUNT).startsWith('-');

/** Some banks hide these until a biller is chosen: nobody could type an amount. */
const amountShows = whileSo(() => true, 'UTILITY_AMOUNT_COMP', 'INPUT_VALUE_DATE');

// ---- from the menu

defineForm({
  formId: nicknamePayment.form,
  enabled: { [AMOUNT]: (fm) => !isFixed(fm) },
  shown: { ...amountShows, UTIL_RATE_CONV: leavesConverted('CURRENCY') },
  on: join(
    firstValues(nicknamePayment.codes, () => ({ INPUT_MODE: 'UTIL_INITIATE' })),
    payingAccount(AMOUNT),
    payeeLookup('UTILITY_NICKNAME', payee, nothingPaid),
    {
      vyrpreinitialize: {
        form: (fm) => ({
          DEFAULT_RATE_CONV: { hidden: true },
          BILL_AMOUNT_COMP: { hidden: true },
          CONV_AMOUNT: { disabled: true },
          ...indicativeRate(),
          INPUT_DEBIT_AMOUNT: { integrallength: 29, disabled: true },
          INPUT_CREDIT_AMOUNT: { integrallength: 29 },
          OD_REJECT_REASON: { hidden: !opened(fm).OD_REJECT_REASON },
          ...(isViewMode(fm) && { TI_DISC: { hidden: true }, NOTE: { hidden: true } }),
        }),
      },
      vyrpostmodelload: { form: nextBill([AMOUNT, ...AMOUNTS], getAmountDue) },
      vyrafterselect: { UTILITY_NICKNAME: payeeChosen },
      vyrchange: { [AMOUNT]: (fm, amount) => takeAmount(fm, AMOUNT, amount) },
      vyrprevalidate: { form: withinLimits({ amount: AMOUNT, provider: 'UTILITY_NICKNAME', online: ['Y'] }) },
    },
  ),
  buttons: {
    [nicknamePayment.container]: {
      SUBMIT: [
        chosen,
        readable,
        (fm) => (isNothing(fm) ? refuse('ERR_EMPTY_GREATER_AMOUNT', 'MESSAGE') : undefined),
        required({ TI_DISC: 'ERR_TI_DISC' }),
        paid,
        send,
      ],
      CLEAR: [clearPayment({ set: { UTILITY_AMOUNTDUE: '--' } }, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION')],
    },
  },
});

// ---- from an account's row: each kind of bill has a part of its own

const kinds = [
  'FORM_BP_INTERNET',
  'FORM_BP_CREDITCARD_NONJOP',
  'FORM_BP_CREDIT_CARD',
  'FORM_BP_TAX',
  'FORM_BP_PAM',
  'FORM_BP_PLN',
  'FORM_BP_TELEPHONE',
  'FORM_BP_HAND_PHONE',
];
const amounts = [
  'ADMIN_FEE_TAX',
  'ADMIN_FEE_TELE',
  'CHARGES',
  'CHARGES_PLN',
  'CHARGES_PAM',
  'CHARGES_INTERNET',
  'CHARGES_PHONE',
  'CHARGES_TELE',
  'CHARGES_CCNJ',
  'BALANCE1',
  'BALANCE2',
  'BALANCE3',
  'BALANCE_AMT',
  'MIN_PAYMNT',
  'BILL_AMOUNT',
  AMOUNT,
];
const noAmounts = Object.fromEntries(amounts.map((field) => [field, '0.00']));
const noBill: Patch = {
  ...nothingPaid,
  empty: [...nothingPaid.empty!, 'BILL_SECTION', 'TAX_PERIOD'],
  unmark: ['UTILITY_NICKNAME', AMOUNT],
  set: { ...nothingPaid.set, ...noAmounts },
};

/** Loads the bill, for taxes that of the chosen period, with what this kind of bill says besides its amount. */
async function utilPayInquiryAPI(fm: FormManager): Promise<void> {
  const bill = await takeDue(fm, ['TAX_PERIOD']);
  if (!bill) return;
  const known = amounts.filter((field) => bill[field]).map((field) => [field, bill[field]]);
  change(fm, { set: { BILL_SECTION: bill.BILL_SECTION ?? '', ...Object.fromEntries(known) } });
  await offerBill(fm);
}

defineForm({
  formId: accountBill.form,
  enabled: {
    // The account comes first, then the biller.
    UTILITY_NICKNAME: (fm) => get(fm, 'DEBIT_ACC_NUM_CONFIRM'),
    [AMOUNT]: (fm) => !isFixed(fm) && (get(fm, 'BILL_SECTION') !== 'FORM_BP_TAX' || get(fm, 'TAX_PERIOD')),
    INPUT_DEBIT_AMOUNT: () => false,
  },
  shown: {
    ...amountShows,
    BILL_AMOUNT_COMP: () => true,
    UTIL_RATE_CONV: leavesConverted('CURRENCY'),
    ...Object.fromEntries(kinds.map((kind): [string, (fm: FormManager) => boolean] => [kind, (fm) => get(fm, 'BILL_SECTION') === kind])),
  },
  on: join(
    firstValues(accountBill.codes, (fm) => ({
      INPUT_MODE: 'UTIL_INITIATE',
      ...(get(fm, 'exdata') === 'UTIL_PREDEBIT' && {
        PREDATA_MODE: 'UTIL_PREDEBIT',
        INPUT_DEBIT_ACC_NO: opened(fm).OD_PORTAL_ACC_NO,
        INPUT_LANGUAGE_ID: undefined,
      }),
    })),
    payingAccount(AMOUNT, noBill),
    payeeLookup('UTILITY_NICKNAME', payee, noBill),
    {
      vyrpostmodelload: { form: nextBill([AMOUNT, ...AMOUNTS], utilPayInquiryAPI) },
      vyrafterselect: { UTILITY_NICKNAME: [{ empty: [...billOfPayee, 'TAX_PERIOD'], set: noAmounts }, utilPayInquiryAPI] },
      vyrchange: { [AMOUNT]: (fm, amount) => takeAmount(fm, AMOUNT, amount), TAX_PERIOD: [{ set: noAmounts }, utilPayInquiryAPI] },
      vyrprevalidate: { form: withinLimits({ amount: AMOUNT, provider: 'UTILITY_NICKNAME', online: ['Y'] }) },
    },
  ),
  buttons: {
    [accountBill.container]: {
      SUBMIT: [
        chosen,
        readable,
        (fm) => {
          if (!isNothing(fm)) return undefined;
          change(fm, { mark: { [AMOUNT]: text('Payment Amount should be greater than zero') }, focus: AMOUNT });
          return refuse('ERR_EMPTY_GREATER_AMOUNT', 'MESSAGE');
        },
        paid,
        send,
      ],
      CLEAR: [clearPayment(noBill, 'ERR_CLEAR_WARN_MSG', 'LBL_CONFIRMATION')],
    },
  },
});
