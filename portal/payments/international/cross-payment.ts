// A payment across a border. The payee's bank is found by its BIC or, where nobody knows that, typed in.
import { ifAnswered } from '../../shell/answers';
import { change, defineForm, join, type Fill, type Rule } from '../../shell/form';
import { findBank } from '../banks';
import { getCcyCutOffTime } from '../core/common-lookups';
import { get, isViewMode } from '../core/fields';
import { toOthers } from '../core/to-others';
import { checkAccount } from '../core/transfer-beneficiary';
import { chargedAccount } from './charges';
import { amountNeeds } from './needs';
import { crossPayment } from '.';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, form: formId } = crossPayment;

/** Where a bank stands that was found, and where one is typed in. */
const typedBank: Fill = { BENE_BANK_NAME: 'BENE_BANK_NAME_E', BRANCH_NAME: 'BRANCH_NAME_E', CITY_NAME: 'CITY_NAME_E', COUNTRY_NAME: 'COUNTRY_NAME_E', COUNTRY_CODE: 'COUNTRY_NAME_E' };
const typedFields = [...new Set(Object.values(typedBank))] as string[];

const pattern = toOthers({
  form: crossPayment, off: 'N', limitBox: 'DAILY_PAYMNT_LIMIT', references: {}, allowsSameDay: true, payees: ['ADHOC', 'REGIS'], charged: ['OUR'],
  bank: { kind: 'BIC', code: 'SWIFT_CODE', atOnce: true, fields: ['SWIFT_CODE', 'BENE_BANK_NAME', 'BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'] },
});

/** What is typed in counts as the payee's bank wherever a found one would. */
const asBank = (field: string): Rule => (fm, value: string) => change(fm, {
  set: Object.fromEntries(Object.keys(typedBank).filter((known) => typedBank[known] === field).map((known) => [known, value])), unmark: ['SWIFT_CODE'],
});
/** An account belongs to its bank. */
const otherBank: Rule = { reset: [...typedFields, 'BENE_BIC_TYPE_ADHOC', 'BENE_AC_NO', 'BENE_AC_NAME'] };

const cutOff: Rule = (fm) => (get(fm, 'INPUT_VALUE_DATE') ? ifAnswered(getCcyCutOffTime(fm, codes.subProduct, codes.function)) : undefined);
const isFound = (fm: FormManager): boolean => get(fm, 'SWIFT_CODE') !== '';

defineForm({
  formId, buttons: pattern.buttons,
  shown: { ...pattern.shown, BANK_FOUND: isFound, CURR_LK_COMP: (fm) => !isFound(fm), INTER_SEARCH_BTN: (fm) => !isViewMode(fm) },
  on: join(pattern.on, chargedAccount(['OUR']), amountNeeds, {
    vyrclick: { INTER_SEARCH_BTN: (fm) => findBank('INTER_BIC', fm, { code: get(fm, 'INTER_SWIFT_CODE') }) },
    vyrchange: { SWIFT_CODE: otherBank, payee_type: otherBank, PAYMENT_CURRENCY: cutOff, ...Object.fromEntries(typedFields.map((field) => [field, asBank(field)])) },
  }, checkAccount('BENE_AC_NO', 'COUNTRY_CODE', { chosenBy: 'COUNTRY_NAME_E' })),
});
