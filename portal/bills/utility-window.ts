// At a desk, pays a provider where the bank describes no form for that. It has the form's rules; the user may fix either amount.
import { AMOUNTS, get } from '../shell/fields';
import { change, join, type Row, type Rule } from '../shell/form';
import { inCurrency, item, listed, needed, panel, readDays, readOnly } from '../shell/items';
import { ownedBy } from '../shell/owned';
import { RateConversionUtil } from '../payments/core/amounts/rate';
import { onlyChosenAmount } from '../payments/core/amounts/two-amounts';
import { utilityWindow } from '../payments/windows';
import { describeWindow } from '../payments/windows/describe';
import { frequency } from '../payments/windows/items';
import { sends } from '../payments/windows/road';
import { steps, toProvider } from './utility';
import { ifGiven } from '../shell/shown';

/** The day and the limits come with the answer to the window's first request. */
const showLimits: Rule = (fm, { VALUE_DATE, USED_PAY_LIMIT, AVAIL_PAY_LIMIT, BASE_CURRENCY = '' }: Row = {}) => {
  if (!VALUE_DATE) return;
  change(fm, {
    set: {
      INPUT_VALUE_DATE: VALUE_DATE.INPUT_VALUE_DATE,
      USED_PAY_LMT_UTIL: `${USED_PAY_LIMIT}${BASE_CURRENCY}`,
      AVAIL_PAY_LMT_UTIL: `${AVAIL_PAY_LIMIT}${BASE_CURRENCY}`,
    },
  });
};

/** On a phone, a card can pay. Here only an account can: once one is chosen, the card must not be debited. */
const cards = ['CARDACCTNO', 'DEBITCARDACCTNO'];
const accountPays: Rule = (fm) =>
  cards.some((field) => get(fm, field))
    ? change(fm, { empty: cards.flatMap((field) => [field, ...ownedBy(fm, field)]), set: { PAYMNT_TYPE: 'DebitAccount' } })
    : undefined;

describeWindow(utilityWindow, {
  items: [
    listed('DEBIT_ACC_NUM_CONFIRM', 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', utilityWindow.codes),
    ...readOnly('DEBIT_AVAL_BAL', ...cards),
    item('COMBO', 'UTILITY_SERVICE_PROVIDER_NAME', { ...needed, includeSelectInd: 'Y' }),
    item('TEXT', 'UTILITY_ACC_NUMBER', { ...needed, maxLength: 32 }),
    item('STATIC_AMOUNT', 'UTILITY_AMOUNTDUE', inCurrency('UTILITY_AMOUNTCCY')),
    item('RADIO_GROUP', 'AMOUNT_TYPE', { rawKeys: ['CREDIT_AMOUNT', 'DEBIT_AMOUNT'], rawValues: ['C', 'D'] }),
    item('AMOUNT', 'INPUT_CREDIT_AMOUNT', { ...needed, ...inCurrency('CURRENCY') }),
    item('AMOUNT', 'INPUT_DEBIT_AMOUNT', { ...needed, ...inCurrency('INPUT_DEBIT_CURRENCY') }),
    ...readOnly('RATE_CONV_11'),
    item('DATE', 'INPUT_VALUE_DATE', needed),
    // Only a payment from a phone can be a regular one. Whoever approves it here has to know.
    ...readDays('SI_FIRST_PAY_DATE'),
    frequency,
    ...readOnly('FREQ_UNIT', 'SI_NO_PAY'),
    ...readDays('SI_LAST_PAY_DATE'),
    ...readOnly('AMT_CAP'),
    panel('DLY_PYMNT_LIMITS', ...readOnly('USED_PAY_LMT_UTIL', 'AVAIL_PAY_LMT_UTIL')),
    item('TEXT', 'payRef', { maxLength: 35 }),
  ],
  ...toProvider,
  enabled: { ...toProvider.enabled, ...onlyChosenAmount },
  shown: { ...toProvider.shown, ...ifGiven('RATE_CONV_11', ...cards) },
  on: join({ vyrafterselect: { DEBIT_ACC_NUM_CONFIRM: accountPays } }, toProvider.on ?? {}, {
    vyrpreinitialize: { form: (fm) => void (fm.model.md.AMOUNT_TYPE ||= 'C') },
    vyrpostmodelload: { form: showLimits },
    vyrchange: { AMOUNT_TYPE: { reset: AMOUNTS }, INPUT_DEBIT_AMOUNT: (fm) => RateConversionUtil(fm, 'INPUT_DEBIT_AMOUNT') },
  }),
  steps: { SUBMIT: [sends(utilityWindow, 'RA'), ...steps.SUBMIT], CLEAR: steps.CLEAR },
});
