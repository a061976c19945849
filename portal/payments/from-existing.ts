// Payments made from what exists: from a template, or again from an earlier payment. It loads when somebody wants one.
import { isObject } from '../../framework/core/vyr';
import { storedCardPayment } from '../cards/stored';
import { ask, Refused } from '../shell/ask';
import { AMOUNTS } from '../shell/fields';
import { findForm, formOfFunction } from '../shell/transactions';
import { ModeBasedPaymentForm } from './core/forms';
import type { Opening } from '../shell/open';
import type { Row } from '../shell/form';

const codesOf = (record: Row) => ({
  product: record.OD_PRODUCT_CODE || record.INPUT_PRODUCT,
  subProduct: record.OD_SUBPROD_CODE || record.INPUT_SUB_PRODUCT,
  function: record.OD_FUNCTION_CODE || record.INPUT_FUNCTION_CODE,
  page: 'TEMPLATE',
});

/** The first of these records that says anything. Without one there is nothing to open: an empty form would be saved in the old one's place. */
function firstKnown(...records: unknown[]): Row {
  const known = records.find((record) => isObject(record) && Object.keys(record).length > 0);
  if (!known) throw new Refused();
  return known;
}

/** Loads a template. Rows and forms have its reference under different names; what was stored may have none yet. */
async function askForTemplate(record: Row, action: string, mode: string, ...members: string[]): Promise<Row> {
  const reference = record.TEMPLATE_REF_NO || record.INPUT_REFERENCE_NO;
  const reply = await ask<Row>(codesOf(record), action, {
    PARAM_MODE: mode,
    TEMPLATE_REF_NO: reference,
    INPUT_REFERENCE_NO: reference,
    INPUT_CUST_TYPE: 'C',
    IGNORE_MASKING: true,
  });
  const stored = firstKnown(...members.map((member) => reply[member]));
  return { ...stored, INPUT_REFERENCE_NO: stored.INPUT_REFERENCE_NO || reference };
}

/** Opens a new payment with a template's values, or the template itself to be read or deleted. */
export async function openTemplateForm(
  record: Row,
  formId: string,
  mode: string,
  kind: string,
  formMode?: string,
  shownIn?: Partial<Opening>,
): Promise<void> {
  const action = codesOf(record).subProduct === 'UTILPAY' ? 'VIEW_TEMP' : 'GET_TEMPLATE_DTLS';
  const template = await askForTemplate(record, action, mode, 'TEMPLATE_MAP', 'DETAIL');
  ModeBasedPaymentForm.callPaymentForm(template, formId, mode, kind, formMode, shownIn);
}

/** Opens a template to be changed. */
export async function contextTemplateForm(record: Row, formId: string, mode: string, kind: string, formMode?: string): Promise<void> {
  const template = await askForTemplate(record, 'VIEW_TEMP', mode, 'DETAIL', 'TEMPLATE_MAP');
  ModeBasedPaymentForm.callPaymentForm(template, formId, mode, kind, formMode);
}

/** A payee who was registered with the old payment isn't registered again. Cards and billers have flags of their own for that. */
const isKept = { pay_reg_flag: '', CARD_ADD_FLAG: '', ADD_TO_REG_FLAG: 'N', ADD_TO_REG_FLAG_ECRDPAY: 'N' };
const notAgain = (known: Row = {}): Row => Object.fromEntries(Object.entries(isKept).filter(([flag]) => known[flag]));

/** What a copy doesn't take over: the earlier payment's identity, its days and its amounts. */
const ofEarlier = [
  ...['INPUT_REFERENCE_NO', 'INPUT_VER_NO', 'INPUT_TXN_STATUS'],
  ...['INPUT_VALUE_DATE', 'CURRENT_BUSINESS_DATE', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE', 'SI_NO_PAY'],
  ...[...AMOUNTS, 'PAYMENT_AMOUNT'],
];
const anew: Row = Object.fromEntries(ofEarlier.map((field) => [field, '']));

/** Opens a new payment with the values of an old one, except its reference, amounts and day. */
export async function cloneTransactionForm(record: Row, formId: string, _mode?: string, kind = 'init', formMode?: string): Promise<void> {
  const { FUNCTION_CODE, SUBPROD_CODE, REFERENCE_NO, OD_VERSION_NO } = record;
  const [isCard, isBill] = [FUNCTION_CODE === 'CRDPI', SUBPROD_CODE === 'UTILPAY'];
  const codes = {
    product: 'PAYMNT',
    subProduct: isCard ? 'CARDPAY' : SUBPROD_CODE,
    function: FUNCTION_CODE,
    page: isCard ? 'CRD_INT' : 'PMNT_TRNFR',
  };
  const reply = await ask<Row>(codes, isBill ? 'INIT_ACTION' : 'GET_TXN', {
    INPUT_REFERENCE_NO: REFERENCE_NO,
    INPUT_VER_NO: OD_VERSION_NO,
    PARAM_MODE: 'INIT',
    IGNORE_MASKING: true,
    INPUT_MODE: isCard ? 'CARD_MODIFY' : isBill ? 'UTIL_CLONE' : undefined,
  });
  // Of a card payment, the account and the card come under older names.
  const selected = isCard && reply.CARD_INTERFACE ? storedCardPayment(reply) : reply.SELECTED_DETAILS;
  const known = firstKnown(reply.DETAIL, selected);
  const data = { ...known, ...notAgain(known), ...anew, CLONE_PAY: 'YES' };
  ModeBasedPaymentForm.callPaymentForm(data, formId, 'INIT', kind, formMode);
}

/** The form of a payment or template. */
export const formFor = (record: Row): string => (findForm(record.FORM_ID) ?? formOfFunction(codesOf(record).function))?.form ?? '';

/** What is done with a template, from its row or from its page. */
export const onTemplate = {
  CNTX_INIT_TRANSACTIO: (template: Row, formId = formFor(template)) => openTemplateForm(template, formId, 'INIT', 'TEMPLATE'),
  CNTX_TEMP_EDIT: (template: Row, formId = formFor(template)) => contextTemplateForm(template, formId, 'EDIT_TEMP', 'TEMPLATE'),
  CNTX_TEMP_DELETE: (template: Row, formId = formFor(template)) => openTemplateForm(template, formId, 'view', 'TEMPLATE', 'view'),
};
