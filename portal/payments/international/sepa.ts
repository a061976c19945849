// A transfer in euros within the euro payments area. It needs only the payee's account number and their bank's BIC.
import { asList } from '../../../framework/core/lists';
import { answerTo, ifAnswered } from '../../shell/answers';
import { ask } from '../../shell/ask';
import { fillList } from '../../shell/choices';
import { change, defineForm, join, merge, pick, take, type Fill, type Patch, type Row, type Rule } from '../../shell/form';
import { dropDeal } from '../core/deal/booked-rate';
import { showCutOff } from '../core/amounts/currency';
import { convertAgain } from '../core/deal/deal';
import { isEntered, isViewMode } from '../../shell/fields';
import { toOthers } from '../core/to-others';
import { checkAccount } from '../core/payee/beneficiary';
import { chargedAccount } from './charges';
import { sepa } from '.';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, container, form: formId } = sepa;
const LIST = 'INPUT_DEBIT_ORG_ACC_NO_M_SEPA';

const pattern = toOthers({
  form: sepa,
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  charged: ['OUR'],
  bank: {
    kind: 'BIC',
    code: 'SWIFT_CODE',
    fields: ['SWIFT_CODE', 'BENE_BANK_NAME', 'BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME', 'BENE_ADHOC_BIC'],
  },
  fill: {
    BENE_CURRENCY: 'INPUT_BENE_CURRENCY',
    INPUT_CREDIT_AMOUNT_CURR: 'INPUT_BENE_CURRENCY',
    BENE_BRANCH: 'INPUT_BENE_BRANCH',
    BENE_BRANCH_CITY: 'INPUT_BENE_BANK_CITY',
    BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
    INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE',
    Address1: 'ADD_LINE1',
    Address2: 'ADD_LINE2',
    Address3: 'ADD_LINE3',
    taxId: 'TAX_ID',
    faxNo: 'FX_NO',
    phoneNo: 'PNE_NO',
    emailId: 'MAIL_ADD',
  },
});

/** For a bank that is chosen by its name: what was known of the one before goes. With its code, the money would go there. */
const bankNamed: Rule = (fm, { BANK_NAME: name }) =>
  change(fm, {
    reset: ['SWIFT_CODE', 'BENE_ADHOC_BIC', 'CITY_NAME', 'BRANCH_NAME'],
    set: { BENE_BANK_NAME: name },
    enable: ['CITY_NAME', 'BRANCH_NAME', 'COUNTRY_NAME'],
  });

/** This payment is always in euros. */
const inEuros: Patch = { choose: { PAYMENT_CURRENCY: 'EUR' } };

const cutOff = showCutOff(codes);

interface Accounts {
  SEPA_ACCOUNT_NO_MAP?: string | string[];
  SEPA_ACCOUNT_NO_CNTRY_MAP?: string | string[];
}
/** The accounts that the company pays in this area: a shorter list than that of all beneficiaries. */
async function offerAccounts(fm: FormManager): Promise<void> {
  if (isViewMode(fm) || !fm.findField(LIST)) return;
  const { SEPA_ACCOUNT_NO_MAP: accounts = [], SEPA_ACCOUNT_NO_CNTRY_MAP: texts = accounts } =
    (await ifAnswered(ask<Accounts>(codes, 'GET_SEPA_ACCOUNTS'))) ?? {};
  if (accounts.length) fillList(fm, LIST, asList(accounts), asList(texts));
}

const found: Fill = {
  BENE_ACC_NO: 'BENE_IBAN_NUMBER',
  BENE_ACC_NAME: 'ACCO_NAME',
  BENE_BANK: 'BANK_NAME',
  BENE_BANK_BIC: 'SWIFTCODE',
  BENE_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  INPUT_CREDIT_AMOUNT_CURR: 'INPUT_DEBIT_CURRENCY',
  BENE_BRANCH: 'INPUT_DEBIT_BRANCH',
  BENE_BRANCH_CITY: 'INPUT_DEBIT_BANK_CITY',
  BENE_BANK_COUNTRY: 'INPUT_BENE_COUNTRY',
  beneId: 'BENEID',
  alias_name: 'ALIAS_NAME',
};
const accountChosen: Rule = async (fm, account: string) => {
  if (!account || account === 'Select') return;
  // The payee before is removed first: they would be paid if the answer failed to come.
  take(fm, 'BENE_ACC_NO', { BENE_ACC_NO: '' });
  const row = await answerTo(fm, [LIST], () => ask<Row>(codes, 'GET_BENEDEAILS_SEPA', { ACCOUNT_NUMBER: account }));
  if (!row) return;
  take(fm, 'BENE_ACC_NO', pick(row, found));
  change(fm, { unmark: ['BENE_ACC_NO'] });
  dropDeal(fm);
  await Promise.all([convertAgain(fm), (cutOff as (fm: FormManager) => unknown)(fm)]);
};

defineForm({
  ...pattern,
  formId,
  shown: { ...pattern.shown, [LIST]: isEntered },
  on: join(
    pattern.on,
    chargedAccount(['OUR']),
    {
      vyrpostmodelload: { form: [inEuros, offerAccounts] },
      vyrafterselect: { INPUT_VALUE_DATE: cutOff, BENE_ACC_NO: [{ empty: [LIST] }, cutOff], BENE_BANK_NAME: bankNamed },
      vyrclearlookup: { BENE_ACC_NO: [{ empty: [LIST] }, inEuros] },
      vyrchange: { [LIST]: accountChosen, payee_type: [{ empty: [LIST] }, inEuros] },
    },
    checkAccount('BENE_AC_NO', 'COUNTRY_CODE'),
  ),
  buttons: merge(pattern.buttons, { [container]: { CLEAR: [...pattern.buttons[container].CLEAR, inEuros] } }),
});
