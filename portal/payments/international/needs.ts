import { refuse, text } from '../../shell/ask';
import { change, type Rule, type Rules } from '../../shell/form';
import { firstOf, get, isZero } from '../../shell/fields';

const typed: Rule = (fm, amount = '') => {
  if (isZero(amount)) return;
  if (!get(fm, 'INPUT_DEBIT_ORG_ACC_NO') || !firstOf(fm, 'BENE_ACC_NO', 'BENE_AC_NO'))
    return void refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
  if (!get(fm, 'PAYMENT_CURRENCY')) change(fm, { mark: { PAYMENT_CURRENCY: text('Please select Payment Currency') } });
};

/** An amount has a meaning only when both accounts and the currency are known: until then the form says what is missing. */
export const amountNeeds: Rules = {
  vyrchange: { INPUT_DEBIT_AMOUNT: typed, INPUT_CREDIT_AMOUNT: typed, PAYMENT_CURRENCY: { unmark: ['PAYMENT_CURRENCY'] } },
};
