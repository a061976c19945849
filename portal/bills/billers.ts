// Puts a biller's data into the forms that register or pay it, and asks the bank for its bills.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { reasonsOf } from '../../framework/core/refusal';
import { answerTo } from '../shell/answers';
import { ask, Refused, showFailure, text, told } from '../shell/ask';
import { fillList } from '../shell/choices';
import { firstOf, get, isZero, valuesOf } from '../shell/fields';
import { change, pick, type Ids, type Row } from '../shell/form';
import { getEquivalentCurrency } from '../shell/preferences';
import { billers } from '.';
import type { FormManager } from '../../framework/forms/manager';

/** Offers the billers of the chosen country. */
export async function getBillerDtls(fm: FormManager): Promise<void> {
  const { GET_BILLER_DTLS: known = [] } = await ask<{ GET_BILLER_DTLS?: { BILLER_NAME: string }[] }>(billers, 'GET_BILLER_DTLS', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    BILLER_COUNTRY: get(fm, 'BILLER_COUNTRY'),
  });
  const names = known.map(({ BILLER_NAME }) => BILLER_NAME);
  if (names.length) fm.updateComboRawStore('BILLER_NAME', names, names);
}

export const numbered = (name: string): string[] => [1, 2, 3, 4, 5].map((position) => name + position);

export const NETWORK = 'JOMPAY';
const networkFields: Ids = ['JPV_REF1', 'JPV_BILLER_CODE', 'JOMPAY_BILLER_CODE', 'JOMPAY_REF1'];

const billFields = {
  BILL_AMOUNT: 'UTIL_BILL_AMOUNT',
  UTILITY_BILL_NO: 'BILL_NO',
  PARTIAL_PAY_OPTION: 'PARTIAL_PAY_ALLOW',
  BILL_AMOUNT_CCY: 'BILL_CCY',
  INPUT_CREDIT_CCY: 'BILL_CCY',
  BILL_DUE_DATE: 'BILL_DUE_DATE',
  BILLPAY_TYPE_DESC: 'BILLPAY_TYPE_DESC',
};
type FieldMap = Record<string, string>;

/** Field of the payment <- field of a registered biller. */
export const aliasToBillerMap = (category: string): FieldMap => ({
  BILLER_ALIAS_NM: 'UTILITY_NICK_NAME',
  BILLER_COUNTRY_VW: 'BILL_COUNTRY_NAME',
  BILLPAY_TYPE_VW: 'BILL_PAY_CATEGORY',
  ...(category === NETWORK
    ? { JPV_BILLER_CODE: 'UTILITY_BILLER_ID', JPV_REF1: 'JOMPAY_REF1', JPV_REF2: 'JOMPAY_REF2', JPV_BILLER_NAME: 'JOMPAY_BILLER_NAME' }
    : { UPV_BILLER_NAME: 'UTILITY_PROVIDER_NAME', UPV_BILLER_TYPE: 'SERVICE_DESCRIPTION', UPV_BILLER_CODE: 'UTILITY_BILLER_ID' }),
  BILLPAY_COUNTRY: 'BILL_PAY_COUNTRY',
  ...billFields,
});

/** The fields that have another name in the list of payees. */
const inPayeeList: FieldMap = {
  UTILITY_NICK_NAME: 'PAYEE_NICKNAME',
  BILL_COUNTRY_NAME: 'PAYEE_COUNTRY_NAME',
  BILL_PAY_CATEGORY: 'PAYEE_CATEGORY',
  UTILITY_BILLER_ID: 'PAYEE_BILLER_ID',
  SERVICE_DESCRIPTION: 'UTILITY_TYPE',
  BILL_PAY_COUNTRY: 'PAYEE_COUNTRY',
};
export const quickpayToBillerMap = (category: string): FieldMap =>
  Object.fromEntries(Object.entries(aliasToBillerMap(category)).map(([to, from]) => [to, inPayeeList[from] ?? from]));

/** Shows a value under the label that comes with it. Without a label the biller doesn't use the field, and it is hidden. */
function showFact(fm: FormManager, field: string, label = '', value: unknown = ''): void {
  if (label) fm.setLabel(field, label);
  change(fm, { [label ? 'show' : 'hide']: [field], set: { [field]: label ? value : '' } });
}

/** Shows what the biller has asked besides the amount, and what it says about the bill. */
export function setDynamicFldValues(fm: FormManager, biller: Row): void {
  const family = biller.BILLER_DTLS_TYPE === 'ADHOC' ? 'DATA_FLD' : 'UPV_DATA_FLD';
  for (const position of [1, 2, 3, 4, 5]) {
    const [name, value] = [biller[`DATA_FLD_CODE${position}`], biller[`DATA_FLD_VALUE${position}`]];
    if (name && biller.BILL_PAY_CATEGORY === NETWORK) biller[name] = value;
    else showFact(fm, family + position, name, value);
    showFact(fm, `BILL_PRESENT_FIELD${position}`, biller[`BILL_PRES_FLD${position}`], biller[`BILL_PRES_VAL${position}`]);
  }
}

/** "Y" if something is due. Not every list of billers says so beside the amount. */
export const isDue = ({ BILL_AVAILABLE, UTIL_BILL_AMOUNT }: Row): 'Y' | 'N' =>
  BILL_AVAILABLE || (isZero(String(UTIL_BILL_AMOUNT ?? '')) ? 'N' : 'Y');
const bounds = { BILL_AVAILABLE: isDue, BILL_MIN_AMOUNT: 'BILL_MIN_AMOUNT' };
/** Takes over the bill that is due. Without a bill, the bank may not say in which currency the biller is paid. */
export const updateBillDetails = (fm: FormManager, bill: Row = {}): void =>
  change(fm, { set: pick({ ...bill, BILL_CCY: bill.BILL_CCY || getEquivalentCurrency() }, { ...billFields, ...bounds }) });

/** A biller's row also says which registration it is, in which state. The payment would change that one in place of being made. */
const ofRegistration = /^(INPUT|OD|TXN)_|^(FORM_ID|REFERENCE_NO|PRODUCT_NAME|PAGE_CODE_TYPE|STATUS)$/;
export function billerAfterSelect(fm: FormManager, biller: Row, source: 'BILLER_ALIAS_NM' | 'QUICKPAY'): void {
  const category = biller.BILL_PAY_CATEGORY;
  const fill = source === 'QUICKPAY' ? quickpayToBillerMap(category) : aliasToBillerMap(category);
  const known: Row = Object.fromEntries(Object.entries(biller).filter(([name]) => !ofRegistration.test(name)));
  setDynamicFldValues(fm, known);
  change(fm, { set: { ...pick(known, fill), BILL_PAY_CATEGORY: category } });
  fm.model.applyModelData(Object.fromEntries(Object.entries(known).filter(([, value]) => (value ?? '') !== '')), true);
  updateBillDetails(fm, known);
}

/** Each of these fields depends on those before it. When one changes, those after it are emptied. */
const levels = ['BILLER_COUNTRY', 'BILLPAY_TYPE', 'BILLER_NAME', 'BILLER_TYPE'];
export function clearDynamicFields(fm: FormManager, changed: string): void {
  const known = ['JOMPAY_REF2', 'JOMPAY_BILLER_NAME', ...networkFields, 'BILLER_CODE', 'BILLER_ID'];
  const below = levels.includes(changed) ? levels.slice(levels.indexOf(changed) + 1) : [];
  const facts = numbered('DATA_FLD');
  change(fm, { reset: known, unmark: known });
  change(fm, {
    empty: [...below, ...facts, ...numbered('DATA_FLD_CODE'), ...numbered('DATA_FLD_VALUE')],
    unmark: [...below, ...facts],
    hide: facts,
  });
  if (get(fm, 'INPUT_SUB_PRODUCT') !== 'UTILPAY') return;
  const shown = numbered('BILL_PRESENT_FIELD');
  const ofBill = [...Object.keys(billFields), ...Object.keys(bounds)];
  change(fm, { empty: [...ofBill, 'INPUT_CREDIT_AMOUNT', 'INPUT_DEBIT_AMOUNT'], unmark: ['INPUT_CREDIT_AMOUNT'] });
  change(fm, { reset: shown, hide: shown });
}

const definitions = (fm: FormManager): Row[] => fm.model.getValue<Row[]>('BILLER_DTLS') ?? [];
export function sortBillerDynamicFields(fm: FormManager): void {
  const all = definitions(fm);
  const isPlace = ({ FIELD_ORDER: place }: Row) => Number.isInteger(Number(place)) && Number(place) >= 1 && Number(place) <= all.length;
  fm.model.md.BILLER_DTLS = all.filter(isPlace).sort((one, other) => Number(one.FIELD_ORDER) - Number(other.FIELD_ORDER));
}

/** Shows a field for each question that this service asks its customers. */
export function askForDetails(fm: FormManager, type: string): void {
  sortBillerDynamicFields(fm);
  const wanted = definitions(fm).filter(({ BILLER_TYPE_CODE }) => !BILLER_TYPE_CODE || BILLER_TYPE_CODE === type);
  change(fm, { set: { BILLER_CODE: wanted[0]?.BILLER_CODE ?? '', BILLER_ID: wanted[0]?.BILLER_CODE ?? '' } });
  for (const position of [1, 2, 3, 4, 5]) {
    const label = wanted[position - 1]?.FIELD_LABEL;
    showFact(fm, `DATA_FLD${position}`, label);
    change(fm, { set: { [`DATA_FLD_CODE${position}`]: label ?? '', [`DATA_FLD_VALUE${position}`]: '' } });
  }
}
/** Shows a registered biller's questions with their answers. What the network's members ask has fields of its own, which the questions name. */
export function showDynamicFields(fm: FormManager): void {
  for (const position of [1, 2, 3, 4, 5]) {
    const [name, answer] = [get(fm, `DATA_FLD_CODE${position}`), get(fm, `DATA_FLD_VALUE${position}`)];
    if (get(fm, 'BILLPAY_TYPE') !== NETWORK) showFact(fm, `DATA_FLD${position}`, name, answer || get(fm, `DATA_FLD${position}`));
    else if (name && !get(fm, name)) change(fm, { set: { [name]: answer } });
  }
}

// ---- questions to the bank

const askBillers = <Reply extends object>(action: string, more: Row): Promise<Reply> =>
  ask<Reply>(billers, action, { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more });

export async function offerServices(fm: FormManager, biller: string): Promise<void> {
  const asked = ['BILLER_COUNTRY', 'BILLPAY_TYPE', 'BILLER_NAME'];
  const reply = await answerTo(fm, asked, () =>
    askBillers<{ BILLER_TYPE_DTLS?: { BILLER_TYPE_CODE?: string | string[]; BILLER_TYPE?: string | string[]; BILLER_DTLS?: Row[] } }>(
      'BILLER_TYPE_DTLS',
      { ...valuesOf(fm, asked), BILLER_NAME: biller },
    ),
  );
  if (!reply) return;
  const { BILLER_TYPE_CODE, BILLER_TYPE, BILLER_DTLS = [] } = reply.BILLER_TYPE_DTLS ?? {};
  const [codes, names] = [asList(BILLER_TYPE_CODE), asList(BILLER_TYPE)];
  const once = codes.map((code, index) => [code, names[index]] as const).filter(([code], index) => codes.indexOf(code) === index);
  fillList(
    fm,
    'BILLER_TYPE',
    once.map(([code]) => code),
    once.map(([, name]) => name),
  );
  fm.model.md.BILLER_DTLS = BILLER_DTLS;
}

/** Loads the lists for a registered biller again: its values only show when they are in them. */
export async function offerChosen(fm: FormManager): Promise<void> {
  const { BILLER_NAME, BILLER_TYPE } = fm.getModelData();
  await getBillerDtls(fm);
  change(fm, { set: { BILLER_NAME } });
  await offerServices(fm, BILLER_NAME);
  change(fm, { set: { BILLER_TYPE } });
}

export async function billerAliasNameCheck(fm: FormManager, alias: string, field: string): Promise<void> {
  if (!alias?.trim()) return;
  const { ALIAS_NAME_CHECK } = await askBillers<{ ALIAS_NAME_CHECK?: string }>('ALIAS_NAME_CHECK', {
    ALIAS_NM: alias,
    REFERENCE_NO: get(fm, 'REFERENCE_NO'),
  });
  if (ALIAS_NAME_CHECK === 'true' && get(fm, field) === alias) change(fm, { mark: { [field]: text('LBL_ALIAS_NM_ERR') } });
}

export const errMsg = (title: string, message: string): void => void told({ dialogType: 'ERROR', title, message });

/** Asks the network whether this biller knows the customer's reference, and what the biller is called. */
export async function checkJompayRef(fm: FormManager, reference: string, field: string): Promise<void> {
  if (!reference || !get(fm, 'JOMPAY_BILLER_CODE')) return;
  const reply = await answerTo(fm, [field, 'JOMPAY_BILLER_CODE'], () =>
    askBillers<Record<string, string>>('JOMPAY_REF_CHECK', { JOMPAY_REF1: reference, BILLER_CODE: get(fm, 'JOMPAY_BILLER_CODE') }),
  );
  if (!reply) return;
  const { JOMPAY_REF_CHECK, BILLER_NAME } = reply;
  if (JOMPAY_REF_CHECK !== 'dynamic') return change(fm, { unmark: [field], set: BILLER_NAME ? { JOMPAY_BILLER_NAME: BILLER_NAME } : {} });
  change(fm, { mark: { [field]: text('ERR_JOMPAY_REF') } });
  errMsg(text('LBL_ERROR_TITLE'), text('ERR_JOMPAY_REF'));
}
export async function checkJompayBillerName(fm: FormManager): Promise<void> {
  const code = get(fm, 'JOMPAY_BILLER_CODE');
  change(fm, { empty: ['JOMPAY_BILLER_NAME'] });
  if (!code) return;
  const reply = await answerTo(fm, ['JOMPAY_BILLER_CODE'], () =>
    askBillers<Record<string, string>>('GET_JOMPAY_BILLERNM', { JOMPAY_REF1: get(fm, 'JOMPAY_REF1'), BILLER_CODE: code }),
  );
  if (reply?.BILLER_NAME) change(fm, { set: { JOMPAY_BILLER_NAME: reply.BILLER_NAME } });
}

interface Bills {
  BILL_DTLS?: { res_bill_dtls?: Row | Row[] };
}
/** Banks also refuse to show a bill when there is none. The user reads why, and may pay all the same. */
const noBill = (error: unknown): Bills => {
  if (!(error instanceof Refused && error.reply)) throw error;
  if (reasonsOf(error.reply).length) showFailure(error);
  return {};
};
/** The customer's bill, and the amounts that the provider accepts. */
export async function askForBillOf(customer: Row): Promise<Row> {
  const { BILL_DTLS } = await ask<Bills>(
    { product: 'PAYMNT', subProduct: 'UTILPAY', function: 'CRUTIL', page: 'PMNT_TRNFR' },
    'GET_BILL_DTLS',
    { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), JSON_DATA: JSON.stringify(customer), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' },
  ).catch(noBill);
  return asList(BILL_DTLS?.res_bill_dtls)[0] ?? {};
}
const saidOfBiller = ['SERVICE_TYPE_CODE', 'BILLER_NAME', 'UTILITY_PROVIDER_NAME', 'BILL_PAY_CATEGORY', 'BILLER_TYPE'];
/** Loads the bill for a biller that is typed in. Returns false if the user has changed the biller or the number meanwhile. */
export async function getBillDtls(fm: FormManager): Promise<boolean> {
  const bill = await answerTo(fm, [...saidOfBiller, 'DATA_FLD1', 'JOMPAY_BILLER_CODE', 'JOMPAY_REF1'], () =>
    askForBillOf({
      ...valuesOf(fm, saidOfBiller),
      BILLER_NAME: firstOf(fm, 'BILLER_NAME', 'JOMPAY_BILLER_NAME'),
      BILL_REFERENCE: firstOf(fm, 'DATA_FLD1', 'JOMPAY_REF1'),
    }),
  );
  if (bill) updateBillDetails(fm, bill);
  return Boolean(bill);
}
