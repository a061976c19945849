// Pays a provider at a desk where the bank describes no form for it: by the same rules, from an account, in either currency.
import { text } from '../shell/ask';
import { get } from '../shell/fields';
import { change, join, type Row, type Rule } from '../shell/form';
import { defineWindow, listed } from '../shell/window';
import { RateConversionUtil } from '../payments/core/amounts/rate';
import { onlyChosenAmount } from '../payments/core/amounts/two-amounts';
import { AMOUNTS } from '../payments/core/fields';
import { item, needed, panel, readOnly } from '../payments/windows/items';
import { sends } from '../payments/windows/road';
import { steps, toProvider } from './utility';
import { utilityWindow } from '../payments/windows/others';

const { id, codes, forms } = utilityWindow;
const [{ form }] = forms;
const say = (key: string): string => text(`LBL_${key}`, form);

const beside = (linkedCurrComp: string) => ({ linkedCurrComp, appendCurrencyMode: 'SUFFIX' });

/** The day and the limit come with the window's first question. */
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

defineWindow({
  formId: id,
  title: say(id),
  bundleKey: form,
  width: 760,
  bar: { SUBMIT: say('SUBMIT'), CLEAR: say('CLEAR') },
  items: [
    listed('DEBIT_ACC_NUM_CONFIRM', 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes),
    ...readOnly('DEBIT_AVAL_BAL'),
    item('COMBO', 'UTILITY_SERVICE_PROVIDER_NAME', { ...needed, includeSelectInd: 'Y' }),
    item('TEXT', 'UTILITY_ACC_NUMBER', { ...needed, maxLength: 32 }),
    item('STATIC_AMOUNT', 'UTILITY_AMOUNTDUE', beside('UTILITY_AMOUNTCCY')),
    item('RADIO_GROUP', 'AMOUNT_TYPE', { rawKeys: ['CREDIT_AMOUNT', 'DEBIT_AMOUNT'], rawValues: ['C', 'D'] }),
    item('AMOUNT', 'INPUT_CREDIT_AMOUNT', { ...needed, ...beside('CURRENCY') }),
    item('AMOUNT', 'INPUT_DEBIT_AMOUNT', { ...needed, ...beside('INPUT_DEBIT_CURRENCY') }),
    ...readOnly('RATE_CONV_11'),
    item('DATE', 'INPUT_VALUE_DATE', needed),
    panel('DLY_PYMNT_LIMITS', ...readOnly('USED_PAY_LMT_UTIL', 'AVAIL_PAY_LMT_UTIL')),
    item('TEXT', 'payRef', { maxLength: 35 }),
  ],
  ...toProvider,
  enabled: { ...toProvider.enabled, ...onlyChosenAmount },
  shown: { ...toProvider.shown, RATE_CONV_11: (fm) => get(fm, 'RATE_CONV_11') },
  on: join(toProvider.on ?? {}, {
    vyrpreinitialize: { form: (fm) => void (fm.model.md.AMOUNT_TYPE ||= 'C') },
    vyrpostmodelload: { form: showLimits },
    vyrchange: { AMOUNT_TYPE: { reset: AMOUNTS }, INPUT_DEBIT_AMOUNT: (fm) => RateConversionUtil(fm, 'INPUT_DEBIT_AMOUNT') },
  }),
  buttons: { [id]: { SUBMIT: [sends(utilityWindow, 'RA'), ...steps.SUBMIT], CLEAR: steps.CLEAR } },
});
