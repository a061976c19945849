// What the bank says about a payment before it goes on: whether the account may repeat it, and whether the company may pay such a card.
import { ask, text, told, type Codes } from '../../shell/ask';
import { get } from '../../shell/fields';
import { change, type Rule, type Step } from '../../shell/form';
import { validateCurrencyCutOff } from './common-actions';

const repeated: Codes = { product: 'PAYMNT', subProduct: 'RECPAY', function: 'RECUR', page: 'CONT_VALID' };
const cards: Codes = { product: 'PAYMNT', subProduct: 'CARDPAY', function: 'CRDPI', page: 'PMNT_TRNFR' };

/** Leaves "VALID" or "NOT_VALID" in the form. Without an answer the form isn't sent. */
export const mayRepeat: Rule = async (fm) => {
  const account = get(fm, 'INPUT_DEBIT_ACC_NO');
  const { STATUS } = await ask<{ STATUS?: string }>(repeated, 'SI_VAL', { ACC_NO: account });
  // Another account has been chosen meanwhile.
  if (get(fm, 'INPUT_DEBIT_ACC_NO') === account) change(fm, { set: { SI_ENTL_CHECK: STATUS === 'VALID' ? 'VALID' : 'NOT_VALID' } });
};

/** Sends a card payment, unless the company isn't entitled to that kind of card. One's own card needs no check. */
export const payEntitledCard: Step = async (fm, button) => {
  if (!['', 'SELF'].includes(get(fm, 'BENE_TYPE'))) {
    const type = get(fm, 'CARD_PAY_TYPE');
    const { ENTITLED_CARD_PAYMENT } = await ask<{ ENTITLED_CARD_PAYMENT?: string }>(cards, 'CARDTYPE_VALIDATION', { CARD_TYPE: type });
    if (ENTITLED_CARD_PAYMENT === 'N') {
      void told({ dialogType: 'ERROR', title: 'Error', message: `${text('ERR_CARD_PAY_ERROR')} ${text(`LBL_${type}`)}` });
      return false;
    }
  }
  return validateCurrencyCutOff(button);
};
