// What happens in the fields of one kind. A rule first changes the form, then asks the bank.
import { text } from '../../shell/ask';
import { fillList } from '../../shell/choices';
import { AMOUNTS, codesOf, get } from '../../shell/fields';
import { change, join, lookup, type Row, type Rule, type Rules } from '../../shell/form';
import { plainAmount } from '../core/amounts/texts';
import { remove } from './added';
import { accountFill, payeeFill } from './payment';
import { questionsOf } from './questions';
import type { Kind } from './kinds';
import type { FormManager } from '../../../framework/forms/manager';

/** Says in the lists of accounts and payees what they are for. */
function listedFor(fm: FormManager): Row {
  const { product, subProduct, function: functionCode } = codesOf(fm);
  return { INPUT_PRODUCT: product, PRODUCT_NAME: product, INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE: functionCode };
}
const accountsFor = (fm: FormManager): Row => {
  const country = get(fm, 'INPUT_BENE_COUNTRY_COD');
  return { ...listedFor(fm), BALANCE_REQUIRED: true, ...(country && { INPUT_BENE_COUNTRY: country }) };
};
const payeesFor = (fm: FormManager): Row => {
  const country = get(fm, 'INPUT_DEBIT_COUNTRY_COD');
  return { ...listedFor(fm), DRCURRENCY: get(fm, 'INPUT_DEBIT_CURRENCY'), ...(country && { INPUT_DEBIT_COUNTRY: country }) };
};

export function rulesOf(kind: Kind): Rules {
  const own = (field: string) => kind.prefix + field;
  const [account, payee, currency, amount] = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'PAYMENT_CURRENCY', 'PAYMENT_AMOUNT'].map(own);
  const [deal, day, charges] = ['CONTRACTS', 'INPUT_VALUE_DATE', 'CHARGE_ACC_NO'].map(own);
  const { askDays, offerDeals, convert, showCutOff, checkLimit } = questionsOf(kind);
  /** What goes when the account, the payee or the currency changes: the amounts, and the deal at which they were converted. */
  const amounts = [amount, deal, ...AMOUNTS];

  /** The only possible currency is chosen. */
  const offerCurrencies: Rule = (fm) => {
    const possible = [get(fm, 'LOCAL_CCY'), kind.isCard ? '' : get(fm, 'INPUT_DEBIT_CURRENCY')];
    const known = [...new Set(possible.filter(Boolean))];
    const chosen = get(fm, currency);
    fillList(fm, currency, known);
    const isClear = known.length === 1 && get(fm, account) && get(fm, payee);
    const next = isClear ? known[0] : known.includes(chosen) ? chosen : '';
    change(fm, { unmark: [currency, amount], ...(next === chosen ? { set: { [currency]: next } } : { choose: { [currency]: next } }) });
  };

  const accountChanged: Rule = (fm) => {
    const chosen = get(fm, account);
    // The account that pays also bears the charges.
    if (kind.more?.includes('CHARGE_ACC_NO')) {
      fillList(fm, charges, chosen ? [chosen] : []);
      change(fm, { set: { [charges]: chosen } });
    }
    // The payment leaves on the bank's next day, until the user chooses another.
    if (!get(fm, day)) change(fm, { set: { [day]: get(fm, 'CURRENT_BUSINESS_DATE') } });
    // The least amount of an own card is the same from any account.
    if (kind.isCard && !['', 'SELF'].includes(get(fm, 'BENE_SUBPROD'))) change(fm, { empty: amounts });
  };

  const currencyChosen: Rule = (fm, chosen = '') => {
    change(fm, {
      empty: amounts,
      unmark: [currency, amount],
      set: { BENE_CURRENCY: chosen, INPUT_CREDIT_CCY: chosen, [own('INPUT_CREDIT_CCY')]: chosen },
    });
    const least = kind.isCard && chosen && get(fm, 'BENE_SUBPROD') === 'SELF' && get(fm, 'MINIMUM_AMOUNT');
    if (least) change(fm, { choose: { [amount]: plainAmount(least, chosen) } });
  };
  const needsCurrency: Rule = (fm, typed) => {
    if (get(fm, currency)) return;
    if (typed) change(fm, { empty: [amount], mark: { [currency]: text('ERR_BLK_VLD_SELECT') } });
    return false;
  };

  // Within the bank and for cards, another payee means that the currency is decided anew.
  const decidesCurrency = kind.isWithinBank ? [currency] : [];
  return join(
    lookup(account, {
      params: accountsFor,
      fill: { ...accountFill, [account]: 'INPUT_ORG_ACC_NO' },
      owns: kind.isCard ? [] : [amounts, decidesCurrency],
      clear: [accountChanged, offerCurrencies, offerDeals],
    }),
    lookup(payee, {
      params: payeesFor,
      fill: { ...payeeFill, [payee]: 'ACCO_NAME' },
      owns: [amounts, kind.isCard ? currency : decidesCurrency],
      clear: [offerCurrencies, offerDeals],
    }),
    {
      vyrafterselect: {
        [account]: [accountChanged, offerCurrencies, askDays, offerDeals, convert],
        [payee]: [offerCurrencies, offerDeals],
      },
      vyrchange: {
        [currency]: [currencyChosen, showCutOff, offerDeals],
        [amount]: [needsCurrency, convert],
        [deal]: convert,
        // A booked rate may have ended by then.
        [day]: [offerDeals, convert],
      },
      vyrclick: { [`REMOVE_${kind.type}`]: remove(kind) },
    },
    kind.type === 'INDPAY' ? systemsOfIndia(checkLimit) : {},
  );
}

/** Which systems need to know what a payment is for. */
function systemsOfIndia(checkLimit: Rule): Rules {
  const purpose = 'NRI_PURPOSE_CODE';
  const schemeChosen: Rule = (fm, scheme) => {
    change(fm, { empty: scheme === 'IMPS' ? [purpose] : [], unmark: [purpose] });
    fm.setAllowBlank(purpose, ['', 'NEFT', 'IMPS'].includes(scheme));
    if (scheme !== 'IMPS') fm.setLabel(purpose, text('LBL_TRAN_REASON'));
  };
  return { vyrchange: { NRI_PAYMENT_AMOUNT: checkLimit, NRI_PAYMENT_TYPE: [schemeChosen, checkLimit] } };
}
