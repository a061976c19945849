// Smaller questions and rules that the transfer forms share. With the deal and the limits they are the transaction utility.
import { preferences } from '../../../framework/core/preferences';
import { answerTo } from '../../shell/answers';
import { ask, text, told, type Codes } from '../../shell/ask';
import { offer } from '../../shell/choices';
import { change, type Patch } from '../../shell/form';
import { getEquivalentCurrency } from '../../shell/preferences';
import { AMOUNTS, codesOf, get, valuesOf } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

export {
  checkDealData,
  checkValueDateExceedsExpiryDate,
  clearDealRateFields,
  handleDealFlagChange,
  handleSIFlagChange,
  initializeDealFields,
  validateDealRate,
  validateDealReferenceNoAtHostSystem,
} from './deal';
export { generateCutoffTimeMessages, getDailyPaymentsLimits, getPostLoadsDefaultParam, setPaymentLimits } from './limits';

/** The same for every unit and country. */
export const getBaseCurrency = (): string => getEquivalentCurrency();

export const clearInvalidAll = (fm: FormManager, fields: readonly string[]): void => change(fm, { unmark: fields });

/** Whose payment a template makes. */
export async function getCIFNumber(fm: FormManager): Promise<void> {
  const more = { INPUT_LANGUAGE_ID: 'en_US', TEMPLATE_ID: get(fm, 'TEMP_NAME') };
  const reply = await ask<Record<string, string>>(codesOf(fm), 'GET_CIFNO', more);
  const known = ['UNIT_ID', 'CIF_NO', 'REQ_COUNTRY_CODE'].filter((field) => reply[field]);
  change(fm, { set: Object.fromEntries(known.map((field) => [field, reply[field]])) });
}

/** The purposes that a transfer from this account may have. */
export async function getPurposeOfTransfer(fm: FormManager): Promise<void> {
  if (!fm.findField('PURPOSE') || !get(fm, 'INPUT_DEBIT_ACC_NO')) return fm.updateComboRawStore('PURPOSE', [], []);
  const { PURPOSE_LIST = [] } = await ask<{ PURPOSE_LIST?: { CODE: string; DESCRIPTION: string }[] }>(codesOf(fm), 'GET_PURPOSE_LIST', {
    INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACC_NO'),
  });
  const chosen = get(fm, 'PURPOSE');
  offer(fm, 'PURPOSE', PURPOSE_LIST, 'CODE', 'DESCRIPTION');
  if (PURPOSE_LIST.some(({ CODE }) => CODE === chosen)) fm.model.setValue('PURPOSE', chosen);
}

const debitFields = [
  'INPUT_DEBIT_ORG_ACC_NO',
  'DEBIT_COUNTRY_DESC',
  'INPUT_DEBIT_CURRENCY',
  'INPUT_DEBIT_ACC_NAME',
  'ACC_TYPE_DESC',
  'deb_alias_name',
  'INPUT_DEBIT_BANK',
  'INPUT_DEBIT_BRANCH',
  'INPUT_AVAILABLE_BAL',
  'INPUT_FROZEN_AMT',
  'INPUT_OVERDRAFT_LIMIT',
  'INPUT_DEBIT_ACC_TYPE',
  'INPUT_DEBIT_ACC_NO',
  'INPUT_DEBIT_AMOUNT_CURR',
  ...AMOUNTS,
  'REQ_COUNTRY_CODE',
  'CIF_NO',
  'UNIT_ID',
  'PURPOSE',
  'PAYMNT_TYPE',
];

/** Takes the debit account out, with all that came from it. */
export function clearDebitLookUp(fm: FormManager): void {
  change(fm, { empty: debitFields, unmark: debitFields, hide: ['CUT_OFF_TIME'] });
  void getPurposeOfTransfer(fm);
}

/** What a user sees who may only pay registered beneficiaries, by the form's function code. */
const registeredOnly: Record<string, Patch> = {
  CRTTT: {
    enable: ['BENE_ACC_NO', 'BENE_CURRENCY', 'BENE_ACC_NAME', 'BENE_BANK', 'BENE_BANK_COUNTRY', 'BENE_BRANCH_CITY', 'BENE_BRANCH'],
    disable: ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_BANK_NAME', 'COUNTRY_NAME', 'CITY_NAME', 'BRANCH_NAME'],
  },
  CRRNTS: {
    show: ['BENE_ACC_NO', 'BENE_CURRENCY', 'BENE_ACC_NAME', 'alias_name', 'BENE_BANK', 'BENE_BANK_BIC', 'BENE_BRANCH_DOM'],
    enable: ['BENE_ACC_NO', 'BENE_CURRENCY', 'BENE_ACC_NAME', 'BENE_BANK'],
    disable: ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_BANK_NAME'],
  },
  CRIBT: {
    show: ['BENE_INFO_REGISTERED1', 'BENE_ACC_NO', 'BENE_CURRENCY', 'BENE_ACC_NAME'],
    hide: ['BENE_INFO_ADHOC_P', 'BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME'],
    enable: ['BENE_ACC_NO', 'BENE_CURRENCY', 'BENE_ACC_NAME'],
    disable: ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME'],
  },
};
export const typedBeneficiary = ['BENE_AC_NO', 'BENE_CCY', 'BENE_AC_NAME', 'BENE_BANK_NAME', 'COUNTRY_NAME', 'CITY_NAME', 'BRANCH_NAME'];

/** Sends a user back to the registered beneficiaries who chose to type one and may not. */
export async function handleIsBeneEntitled(fm: FormManager, isEntitled: boolean | string): Promise<void> {
  if (isEntitled === true || isEntitled === 'Y') return;
  await told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text('ERR_ADHOC_BENE_NOT_ENTITLED') });
  change(fm, { reset: typedBeneficiary, show: ['BENE_INFO_REGISTERED'], hide: ['BENE_INFO_ADHOC'] });
  change(fm, registeredOnly[get(fm, 'INPUT_FUNCTION_CODE')] ?? {});
  change(fm, { set: { pay_reg_flag: 'N' }, hide: ['beneId'] });
}

/** Where a cheque goes, as the forms of cheques and drafts store it. */
export const deliveryModes = { branch: 'At Branch', company: 'At Corporate Address', user: 'At Preferred Address' } as const;
const collector = ['AUTHPERSON_NAME', 'AUTHPERSON_ID'];

export async function getChequeBookDeleveryMode(fm: FormManager): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'FRCYDD', function: 'CRFCDD', page: 'PMNT_INIT' };
  const { corpRegAddress = '' } = await ask<{ corpRegAddress?: string }>(codes, 'CORPREGADDRESS_ACTION', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
  });
  fm.model.setValue('CORPADDRESS_FIELD', corpRegAddress);
}

export function renderDeliveryModeComponents(fm: FormManager, isInitial = false): void | Promise<void> {
  const chosen = get(fm, 'CHE_DEL');
  if (!chosen && !isInitial) return;
  if (!chosen) fm.model.setValue('CHE_DEL', deliveryModes.branch);
  if (!chosen || chosen === deliveryModes.branch) {
    return change(fm, { hide: ['CORPADDRESS_FIELD'], empty: ['CORPADDRESS_FIELD'], show: ['COL', ...collector, 'CHEQUE_NOTE'] });
  }
  if (chosen !== deliveryModes.company && chosen !== deliveryModes.user) return;
  change(fm, { reset: collector, hide: [...collector, 'CHEQUE_NOTE'], show: ['CORPADDRESS_FIELD'] });
  if (chosen === deliveryModes.user) return;
  change(fm, { disable: ['CORPADDRESS_FIELD'] });
  return getChequeBookDeleveryMode(fm);
}

const beneficiary = [
  'BENE_ACC_NO',
  'BENE_CURRENCY',
  'BENE_ACC_NAME',
  'BENE_ACC_TYPE_DESC',
  'BENE_BANK',
  'BENE_BRANCH',
  'BENE_BANK_BIC',
  'BENE_BANK_COUNTRY',
  'alias_name',
  'BENE_BRANCH_CITY',
  'BENE_UNIT_ID',
  'COUNTRY_LKP',
  'BENE_AC_NO',
  'BENE_CCY',
  'BENE_AC_NAME',
  'CITY_NAME',
  'BENE_BANK_NAME',
  'BRANCH_NAME',
  'SWIFT_CODE',
  'COUNTRY_NAME',
  'beneId',
  'Address1',
  'INPUT_CREDIT_AMOUNT_CURR',
];

/** The two accounts are kept by hosts that don't pay each other. */
export async function showErrorWindowForCrossHostCheck(fm: FormManager): Promise<void> {
  await told({ dialogType: 'ERROR', title: 'Message', message: text('ERR_CROSS_HOST_RESTRICTION_MSG') });
  change(fm, { reset: beneficiary, unmark: beneficiary });
}

/** A beneficiary ID must be new. */
export async function getBeneIdValidation(fm: FormManager): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'BENE', function: 'CRBENE', page: 'BENE_FORM' };
  const id = get(fm, 'beneId');
  change(fm, { set: { alias_name: id } });
  const reply = await answerTo(fm, ['beneId'], () =>
    ask(codes, 'VIEW_INIT_ACTION', { INPUT_MODE: 'VALIDATE_BENEID', INPUT_LANGUAGE_ID: 'en_US', INPUT_REFERENCE_NO: id.trim() }),
  );
  if (!reply) return;
  change(fm, { set: { beneId: id.trim() } });
  if (reply.HOST_RESP === undefined) return;
  void told({ dialogType: 'ERROR', cls: 'portal_neg_btn', title: 'Error', message: text('ERR_MSG_BENEID_INVALID') });
  change(fm, { empty: ['beneId'] });
}

/** The bank in between, where the beneficiary's bank needs one for this currency. */
export async function getInterBanDetails(fm: FormManager): Promise<void> {
  const fields = ['BANK_NAME', 'BENE_BANK_SWIFT_CODE', 'BENE_BNK_BRNH', 'BENE_COUNTRY'];
  const asked = ['BENE_BANK_BIC', 'INPUT_CREDIT_AMOUNT_CURR'];
  const reply = await answerTo(fm, asked, () => ask<Record<string, string>>(codesOf(fm), 'GET_INTER_BANK_DTLS', valuesOf(fm, asked)));
  if (reply) change(fm, { set: Object.fromEntries(fields.map((field) => [field, reply[field] ?? ''])) });
}
