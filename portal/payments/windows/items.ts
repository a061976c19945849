// The fields of the payment windows, with their texts.
import { text } from '../../shell/ask';
import { combo, inCurrency, item, listed, needed, readOnly, section } from '../../shell/items';
import { AMOUNTS } from '../../shell/fields';
import type { ItemMetadata } from '../../../framework/forms/items';
import type { Codes } from '../../shell/ask';
import type { Sides } from './first-values';

const [DEBIT, CREDIT] = AMOUNTS;
export const BUNDLE = 'PAYMNT_WINDOWS';

/** A list of choices with a text for each code. */
export const coded = (itemId: string, codes: readonly string[], more?: Partial<ItemMetadata>): ItemMetadata =>
  combo(itemId, codes, (code) => text(`LBL_${itemId}_${code}`, BUNDLE), more);
export const frequency = coded('EXEC_FREQ', ['D', 'W', 'M', 'E', 'Q', 'H', 'Y'], needed);
export const purpose = item('TEXTAREA', 'PURPOSE', { maxLength: 140 });

const amount = (itemId: string, currency: string) => item('AMOUNT', itemId, { ...needed, ...inCurrency(currency), integrallength: 13 });
const oneOf = (itemId: string, labels: string[], values: string[]) =>
  item('RADIO_GROUP', itemId, { displayNmKey: '', rawKeys: labels, rawValues: values });

/** The fields in which these windows differ. */
export interface Shown {
  /** The list of payees, and the column with their names. */
  payees: readonly [widget: string, column: string];
  /** The facts that show about the payee. */
  facts: readonly string[];
  /** The user chooses whether to type the amount that leaves or the one that arrives. */
  eitherAmount?: true;
  sections?: ItemMetadata[];
  references?: ItemMetadata[];
}

export const fieldsOf = (
  codes: Codes,
  { account, payee, payees, facts, eitherAmount, sections = [], references = [] }: Pick<Sides, 'account' | 'payee'> & Shown,
): ItemMetadata[] => [
  ...readOnly('INPUT_REFERENCE_NO'),
  section('PAY_FROM', listed(account, 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes), ...readOnly('INPUT_AVAILABLE_BAL')),
  section('PAY_TO', listed(payee, ...payees, codes), ...readOnly(...facts)),
  section(
    'PAY_AMOUNT',
    ...(eitherAmount ? [oneOf('AMOUNT_TYPE', ['LEAVES', 'ARRIVES'], ['D', 'C'])] : []),
    amount(CREDIT, 'BENE_CURRENCY'),
    amount(DEBIT, 'INPUT_DEBIT_CURRENCY'),
    item('LABEL', 'CONVERTED'),
    ...readOnly('DEAL_REF_NO'),
  ),
  section(
    'PAY_WHEN',
    oneOf('SI_OPTION', ['ONCE', 'AGAIN'], ['No', 'Yes']),
    item('DATE', 'INPUT_VALUE_DATE', needed),
    item('DATE', 'SI_FIRST_PAY_DATE', needed),
    frequency,
    ...readOnly('FREQ_UNIT'),
    item('TEXT', 'SI_NO_PAY', { maxLength: 3, vType: 'NUMERIC' }),
    item('DATE', 'SI_LAST_PAY_DATE', needed),
    item('LABEL', 'CUT_OFF_TIME', { displayNmKey: '' }),
  ),
  ...sections,
  section('PAY_REFERENCES', item('TEXT', 'CUST_REF', { maxLength: 16 }), item('TEXTAREA', 'payRef', { maxLength: 140 }), ...references),
];
