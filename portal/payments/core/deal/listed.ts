// The lookup of the company's deals for the payment's account and currencies.
import { text, type Codes } from '../../../shell/ask';
import { change, type Row, type Rules } from '../../../shell/form';
import { ofDeal, validateDealReferenceNoAtHostSystem } from './deal';
import { firstOf, get, valuesOf } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

/** The codes are those under which the bank has the deals. */
export const listedDeals = ({ product, subProduct, function: functionCode }: Codes): Rules => ({
  vyrbeforeload: {
    // Gives the values that the lookup sends along. The codes were fixed when the rules were
    // built, while account and currencies are read from the form at each call, so a change of
    // account counts in the next lookup.
    DEAL_REF_NO(fm: FormManager) {
      // Without a paying account there is no row to return: the account field gets the mark, not
      // the deal field that the user was in.
      if (!get(fm, 'INPUT_DEBIT_ORG_ACC_NO')) return change(fm, { mark: { INPUT_DEBIT_ORG_ACC_NO: text('ERR_EMPTY_DEBT_ACC', 'CUSER') } });
      // The product code goes out twice, as INPUT_PRODUCT and as PRODUCT_NAME.
      return {
        INPUT_PRODUCT: product,
        PRODUCT_NAME: product,
        INPUT_SUB_PRODUCT: subProduct,
        INPUT_FUNCTION_CODE: functionCode,
        DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
        ...valuesOf(fm, ['CIF_NO', 'UNIT_ID']),
        DEBIT_CCY: firstOf(fm, 'INPUT_DEBIT_AMOUNT_CURR', 'INPUT_DEBIT_CURRENCY'),
        CREDIT_CCY: firstOf(fm, 'BENE_CURRENCY', 'EXT_CREDIT_CURRENCY'),
      };
    },
  },
  vyrafterselect: {
    DEAL_REF_NO: [(fm, { DEAL_REF_NO }: Row) => change(fm, { set: { DEAL_REF_NO } }), validateDealReferenceNoAtHostSystem],
  },
  vyrclearlookup: { DEAL_REF_NO: [{ empty: ['DEAL_REF_NO', ...ofDeal] }, validateDealReferenceNoAtHostSystem] },
});
