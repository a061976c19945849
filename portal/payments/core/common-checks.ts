// Field rules and checks that the newer payment forms share.
import { preferences } from '../../../framework/core/preferences';
import { isEmpty } from '../../../framework/core/vyr';
import { vTypeRegistry } from '../../../framework/forms/field-sync';
import { fillPlaceholders } from '../../../framework/forms/fill-placeholders';
import { run } from '../../shell/answers';
import { ask, text, told, type Codes } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { shareChange } from './charges';
import { mandatoryLabel } from './codes';
import { codesOf, get, withoutCommas } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

/** OK closes the message; then `afterOk` runs. */
export function errMsg(title: string, message: string, afterOk?: () => void): void {
  void told({ dialogType: 'ERROR', title, message }).then(afterOk);
}

/** Fields that the form lacks are passed over. */
export const clearFormFields = (fm: FormManager, fields: readonly string[]): void => change(fm, { empty: fields, unmark: fields });

export function registerCustomVtype(): void {
  const [plain, numeric] = [/[^<>;!=&]/, /[0-9,]/];
  vTypeRegistry.setVtype('custPortalSupported', plain, plain, 'Please enter valid characters', plain);
  vTypeRegistry.setVtype('commaNumeric', numeric, numeric, 'Numeric comma Only Allowed', numeric);
}

/** The bank has a limit for each kind of domestic payment. */
export async function validateDomesticPayLimit(fm: FormManager, amountField: string, typeField = 'PAY_TYPE'): Promise<void> {
  const amount = withoutCommas(get(fm, amountField));
  if (!amount || !get(fm, typeField)) return;
  const { ERR_MSG } = await ask(codesOf(fm, 'PMNT_TRNFR'), 'VALIDATE_PAY_LIMIT', {
    INPUT_CREDIT_AMOUNT: amount,
    PAY_TYPE: get(fm, typeField),
  });
  change(fm, ERR_MSG ? { mark: { [amountField]: ERR_MSG } } : { unmark: [amountField] });
}

export function paymentTypeChange(fm: FormManager, type: string): Promise<void> {
  const purpose = ['FORM_PURPOSE_CD', 'PURPOSE_CODE'];
  change(fm, ['NEFT', 'RTGS'].includes(type) ? { show: purpose, enable: purpose } : { disable: purpose });
  const label = text('LBL_TRAN_REASON');
  fm.setLabel('PURPOSE_CODE', type === 'NEFT' ? label : mandatoryLabel(label));
  return validateDomesticPayLimit(fm, get(fm, 'DEB_AMT_RADIO') === 'DEBAMT' ? 'INPUT_DEBIT_AMOUNT' : 'INPUT_CREDIT_AMOUNT');
}

/** The rules of the payment type and of the charge shares, for forms that have them. */
export function registerCommonListeners(fm: FormManager): void {
  const rules = { PAY_TYPE: paymentTypeChange, SENDER_SHARE: shareChange('SENDER_SHARE'), BENE_SHARE: shareChange('BENE_SHARE') };
  for (const [field, rule] of Object.entries(rules)) {
    fm.registerHandler('vyrchange', field, (form, _event, _field, value) => void run(form, field, [], () => rule(form, value), rule));
  }
}

const longestReason = 140;
/** By function code: what a missing reason says, and how the reason is called. */
const reasons: Record<string, [missing: string, label: string]> = {
  RCTXN: ['ERR_RECALL_REASON', 'LBL_RECALL_REASON'],
  CNTXN: ['ERR_REANSON_CANCEL', 'LBL_CANCEL_REASON'],
  TINVINIT: ['ERR_SERVINV_REASON', 'LBL_SERVINV_REASON'],
};

/** Recalls, cancellations and investigations need a reason, of some length at most. */
export function remarksMaxLengthEmptyValidation(fm: FormManager): boolean {
  const reason = get(fm, 'CNRC_REASON');
  if (reason && reason.length <= longestReason) return true;
  const [missing, label] = reasons[get(fm, 'FUNCTION_CODE')] ?? [];
  const message = !missing || !label ? '' : reason ? `${text(label)} ${text('ERR_REMARKS_MAXLENGTH')}` : text(missing);
  change(fm, { mark: { CNRC_REASON: message }, focus: 'CNRC_REASON' });
  return false;
}

const captions: Record<string, string> = {
  SI_OPTION_LABEL: 'LBL_SI_OPTION',
  PYMNT_AMT_RADIO: 'LBL_PYTAMT',
  DEB_AMT_RADIO: 'LBL_DEBAMT',
  BENE_COMP_LABEL: 'LBL_BENE_TYPE',
  ADD_TO_REG_LABEL: 'LBL_BENE_INFO_REGISTERED1',
  CARD_PAY_TYPE_LABEL: 'LBL_CARD_TYPE_LABEL',
};
/** Model entries that hold captions instead of values. */
export const labels: readonly string[] = Object.keys(captions);

export const setViewModeLabels = (fm: FormManager): void =>
  change(fm, { set: Object.fromEntries(Object.entries(captions).map(([field, key]) => [field, text(key)])) });

/** What says nothing in a form that is only read. */
export function viewModeHiddenField(fm: FormManager): void {
  const hidden: [isHidden: boolean, ...fields: string[]][] = [
    [get(fm, 'SI_OPTION') === 'N', 'SI_OPTION', 'SI_OPTION_LABEL'],
    [get(fm, 'ADD_TO_REG_FLAG') === 'N', 'ADD_TO_REG_FLAG', 'ADD_TO_REG_LABEL'],
    [get(fm, 'SEND_ADV_FLAG') !== 'SEND_ADV', 'SEND_ADV_LBL', 'SEND_ADV_FLAG', 'SEND_ADV'],
    [!get(fm, 'INTER_SWIFT_CODE'), 'INTER_BANK_DETAILS'],
    [true, 'ATTACHMENT_LABEL', 'NOTE_EMAIL_PHNO'],
    [get(fm, 'INPUT_SUB_PRODUCT') === 'INDPAY' && get(fm, 'PAY_TYPE') === 'IMPS', 'FORM_PURPOSE_CD', 'PURPOSE_CODE'],
  ];
  change(fm, { hide: hidden.flatMap(([isHidden, ...fields]) => (isHidden ? fields : [])) });
}

export const addToRegFields: readonly string[] = [
  'ADD_TO_REG_ALIAS_NAME',
  'ADD_TO_REG_ID_TYPE',
  'ADD_TO_REG_ID',
  'ADD_TO_REG_TAX_ID',
  'ADD_TO_REG_MOBILE_NO',
  'ADD_TO_REG_EMAIL',
];

/** Offers to register a beneficiary that was typed in. */
export function addToRegBene(fm: FormManager): void {
  clearFormFields(fm, addToRegFields);
  const fields = ['FORM_BENE_ADD_TO_REG', ...addToRegFields];
  if (get(fm, 'ADD_TO_REG_FLAG') !== 'Y') return change(fm, { hide: fields, disable: addToRegFields });
  change(fm, { show: fields, hide: get(fm, 'INPUT_SUB_PRODUCT') === 'BKSIBT' ? ['ADD_TO_REG_TAX_ID'] : [], enable: addToRegFields });
}

/** Each kind of ID has its own length. */
export function validateBeneficaryIDValueLength(fm: FormManager, idType: string, field: string): void {
  const key = `${idType}_MAXLENGTH`;
  const longest = text(key, 'PAYMNT');
  const id = get(fm, field);
  const problem = !id
    ? fillPlaceholders(text('BILLER_REG_MAND_TEXT'), text('LBL_PROOF_DESC'))
    : longest !== key && id.length > Number(longest)
      ? fillPlaceholders(text('BENE_ID_TYPE_ERROR', 'PAYMNT'), longest)
      : undefined;
  change(fm, problem ? { mark: { [field]: problem }, focus: field } : { unmark: [field] });
}

const knownContacts = { ADDL_MOBILENO: ['MOBILE_NO_VIEW', 'MOBILE_NO'], ADDL_EMAIL: ['EMAIL_ADDR_VIEW', 'EMAIL_ADDR'] } as const;

/** True when the beneficiary doesn't have this contact yet. */
export function contactExistsinBene(fm: FormManager, field: keyof typeof knownContacts): boolean {
  const typed = get(fm, field);
  const contacts = knownContacts[field].map((id) => get(fm, id)).find(Boolean) ?? '';
  const isKnown = typed !== '' && contacts.split(',').some((contact) => contact.trim().includes(typed));
  if (!isKnown) return true;
  errMsg('MESSAGE', text(`ERR_SAME_AS_BENE_${field}`));
  change(fm, { reset: [field] });
  return false;
}

export function validateEmail(fm: FormManager, field: string): boolean {
  if (/^[^\s@,;]+@[^\s@,;.]+(\.[^\s@,;.]+)+$/.test(get(fm, field).trim())) return true;
  change(fm, { mark: { [field]: text('ERR_INVALID_EMAIL') } });
  return false;
}

const beneficiaries: Codes = { product: 'PAYMNT', subProduct: 'BENE', function: 'CRBENE', page: 'BENE_FORM' };
const check = async (INPUT_MODE: string, more: Row): Promise<unknown> => {
  const reply = await ask(beneficiaries, 'VIEW_INIT_ACTION', { INPUT_MODE, INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more });
  return reply.HOST_RESP;
};

export async function validateTaxId(fm: FormManager): Promise<void> {
  const answer = await check('VALIDATE_TAXID', { INPUT_REFERENCE_NO: get(fm, 'TAX_ID') });
  const first = Array.isArray(answer) ? answer[0] : answer;
  if (!isEmpty(answer) && String(first).toLowerCase() !== 'success') errMsg(text('LBL_ERROR_TITLE'), text('ERR_MSG_TAXID_INVALID'));
}

/** "AVAILABLE" means that the register has this name already. */
export async function validateAliasName(fm: FormManager): Promise<void> {
  const answer = await check('VALIDATE_ALIAS_NAME', { ALIAS_NAME: get(fm, 'ADD_TO_REG_ALIAS_NAME') });
  if (String(answer) !== 'AVAILABLE') return;
  errMsg(text('LBL_ERROR_TITLE'), text('ERR_MSG_ALIASNAME_INVALID'));
  clearFormFields(fm, ['ADD_TO_REG_ALIAS_NAME']);
}
