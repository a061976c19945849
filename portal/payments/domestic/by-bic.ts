// A transfer to another bank in the country, which is found by its BIC.
import { refuse } from '../../shell/ask';
import { change, defineForm, join, type Rule } from '../../shell/form';
import { showCutOff } from '../core/amounts/currency';
import { get } from '../../shell/fields';
import { toOthers } from '../core/to-others';
import { checkAccount } from '../core/payee/beneficiary';
import { byBic } from '../forms';

const { codes } = byBic;
/**
 * The second entry of payees stands for a registered payee, so the condition on BENE_BANK_BIC
 * below has to compare with that same value, REGIS.
 */
const pattern = toOthers({
  form: byBic,
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  charged: ['OUR'],
  bank: {
    kind: 'BIC',
    code: 'SWIFT_CODE',
    fields: ['SWIFT_CODE', 'BENE_BANK_NAME', 'BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'],
  },
});

/** Each currency has its own cut-off time. */
const cutOff = showCutOff(codes);

/**
 * Runs when the typed account number changes. A number equal to either debit field is reset and
 * refused; an empty number passes, since an empty debit field could otherwise match it.
 */
const notOurs: Rule = (fm, account: string) => {
  if (!account || ![get(fm, 'INPUT_DEBIT_ORG_ACC_NO'), get(fm, 'INPUT_DEBIT_ACC_NO')].includes(account)) return undefined;
  change(fm, { reset: ['BENE_AC_NO'] });
  return refuse('DEBIT_BENE_SAME_ERROR');
};

// The later keys replace those spread from the pattern, so shown and on have to bring in the
// pattern's own entries again.
defineForm({
  ...pattern,
  formId: byBic.form,
  shown: { ...pattern.shown, BENE_BANK_BIC: (fm) => get(fm, 'payee_type') === 'REGIS' },
  on: join(
    pattern.on,
    { vyrafterselect: { BENE_ACC_NO: cutOff }, vyrchange: { BENE_AC_NO: notOurs, PAYMENT_CURRENCY: cutOff } },
    checkAccount('BENE_AC_NO', 'COUNTRY_CODE'),
  ),
});
