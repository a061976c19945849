// Pays a registered provider through the payment gateway.
import { refuse } from '../shell/ask';
import { AMOUNTS, get, isViewMode } from '../shell/fields';
import { defineForm, join, type Rule, type Step } from '../shell/form';
import { firstValues, opened } from '../shell/saved';
import { aboveZero, required, send } from '../shell/steps';
import { clearPayment } from '../payments/core/schedule/rules';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { indicativeRate } from '../payments/core/amounts/rate';
import { withinLimits } from './limits';
import { billOfPayee, payee, payeeLookup } from './payee-lookup';
import { asBill, nextBill, payingAccount, showDue, takeAmount } from './payer';
import { gatewayPayment } from '.';
import './print';

/**
 * Wires the handlers of one bill form together, with the form's fields as the state they share.
 * Choosing a provider fills the payee's fields, empties both amounts and calls showDue; a changed
 * amount goes through takeAmount. The provider's limits are checked on prevalidation, while SUBMIT
 * lists its own checks ahead of asBill and send.
 */
const { codes, container, form: formId } = gatewayPayment;
const PROVIDER = 'UTILITY_SERVICE_PROVIDER_NAME';
const AMOUNT = 'INPUT_CREDIT_AMOUNT';

/**
 * Keys written after indicativeRate win over the same keys in it, so keep that spread first. The
 * reject reason shows only if the opened data has one. Outside view mode the last spread adds
 * nothing.
 */
const settings: Rule = (fm) => ({
  ...indicativeRate(),
  INPUT_DEBIT_AMOUNT: { integrallength: 29, disabled: true },
  INPUT_CREDIT_AMOUNT: { integrallength: 29 },
  CONV_AMOUNT: { disabled: true },
  ...Object.fromEntries(['DEAL_REF_NO', 'DEAL_RATE', 'DEBIT_AVAL_BAL', 'JOP_CREDIT_BAL_AMT'].map((field) => [field, { hidden: true }])),
  OD_REJECT_REASON: { hidden: !opened(fm).OD_REJECT_REASON },
  ...(isViewMode(fm) && { NOTE: { hidden: true } }),
});

/** This provider's customer numbers have nine digits. */
const consumerNumber: Step = (fm) => {
  // An empty number passes, and so does any number of another provider. For DEWA the length
  // decides: 12345678 has eight characters and is refused.
  const number = get(fm, 'UTILITY_ACC_NUMBER');
  return get(fm, PROVIDER) === 'DEWA' && number && number.length !== 9
    ? refuse('Invalid Consumer Number/Identifier.', 'MESSAGE')
    : undefined;
};

/**
 * Clearing the field skips the message but still reaches takeAmount, with an empty text in place
 * of a missing value.
 */
const amount: Rule = (fm, value = '') => {
  if (value && !get(fm, 'DEBIT_ACC_NUM_CONFIRM') && !get(fm, PROVIDER)) {
    refuse('Please select one of Debit and UtilPayee/Service Provider should be displayed', 'MESSAGE');
  }
  return takeAmount(fm, AMOUNT, value);
};

// The patch given to payeeLookup replaces payeeGone instead of adding to it, so it has to repeat
// the keys of payee and billOfPayee. A changed account number leads to showDue only once
// PROVIDER_CODE is filled.
defineForm({
  formId,
  shown: { UTIL_RATE_CONV: leavesConverted('CURRENCY') },
  on: join(
    firstValues(codes, () => ({ INPUT_MODE: 'UTIL_INITIATE' })),
    payingAccount(AMOUNT),
    payeeLookup(
      PROVIDER,
      { ...payee, UTILITY_NICK_NAME: 'UTILITY_NICK_NAME' },
      {
        empty: [...Object.keys(payee), ...billOfPayee, 'UTILITY_NICK_NAME', 'TXT_CUST_REF', 'INPUT_DEBIT_COUNTRY'],
        set: { UTILITY_AMOUNTDUE: '--' },
        hide: ['UTIL_RATE_CONV'],
      },
    ),
    {
      vyrpreinitialize: { form: settings },
      vyrpostmodelload: { form: nextBill(AMOUNTS, showDue) },
      vyrafterselect: { [PROVIDER]: [{ empty: [AMOUNT, 'INPUT_DEBIT_AMOUNT'] }, (fm) => showDue(fm)] },
      vyrchange: { [AMOUNT]: amount, UTILITY_ACC_NUMBER: (fm) => (get(fm, 'PROVIDER_CODE') ? showDue(fm) : undefined) },
      // Only for providers that don't tell the bank what is due. The others check the amount themselves.
      vyrprevalidate: { form: withinLimits({ amount: AMOUNT, provider: PROVIDER, online: ['N'] }) },
    },
  ),
  buttons: {
    [container]: {
      SUBMIT: [
        required({ DEBIT_ACC_NUM_CONFIRM: 'DEBIT_ACC_ERROR' }),
        aboveZero({ [AMOUNT]: 'ERR_INVAL_CRDT_AMT' }),
        consumerNumber,
        asBill,
        send,
      ],
      CLEAR: [clearPayment({ set: { UTILITY_AMOUNTDUE: '--' }, hide: ['UTIL_RATE_CONV'] }, 'ERR_MSG_CLEAR', 'CONFIRMATION')],
    },
  },
});
