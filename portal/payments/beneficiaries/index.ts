// The company's registered beneficiaries: the forms for them, and the entries in their lists. The rules load with the forms.
import { asList } from '../../../framework/core/lists';
import { VFLR, VMHR } from '../../../framework/core/registries';
import { askLibrary } from '../core/payee/library';
import { beneficiaries } from '../core/codes';
import { ModeBasedPaymentForm } from '../core/forms';
import { text } from '../../shell/ask';
import { asItem, openForm, rowMenu, workspaceMenu, type Opener, type Opening, type Run } from '../../shell/open';
import { defineList, defineView } from '../../shell/list';
import { entitled } from '../../shell/menus/entitled';
import { EARH, openingSaved, transactionForm, VARH, type TransactionForm } from '../../shell/transactions';
import type { Row } from '../../shell/form';

const registration = { codes: beneficiaries, exit: 'CANCEL' as const };
export const newBeneficiary = transactionForm({
  ...registration,
  form: 'FORM_PAYMNT_BENE_CREATION',
  container: 'CONT_PAYMNT_BENE_CREATION',
  rules: () => import('./create'),
});
export const beneficiaryAbroad = transactionForm({
  ...registration,
  form: 'FORM_PAYMNT_BENE_TELTRF',
  container: 'CONT_PAYMNT_BENE_TELTRF',
  rules: () => import('./abroad'),
});
export const cardBeneficiary = transactionForm({
  ...registration,
  form: 'FORM_PAYMNT_BENE_TCRDPAY',
  container: 'CONT_PAYMNT_BENE_TCRDPAY',
  rules: () => import('./card'),
});
export const beneficiaryAcrossBorder = transactionForm({
  ...registration,
  form: 'FORM_PAYMNT_BENE_UKCBFT',
  container: 'CONT_PAYMNT_BENE_UKCBFT',
  rules: () => import('./across-border'),
});

/** All beneficiaries have the same function code. Which form one has depends on the kind of payment. */
const ownForms: Record<string, TransactionForm> = {
  TELTRF: beneficiaryAbroad,
  UKCBFT: beneficiaryAcrossBorder,
  TCRDPAY: cardBeneficiary,
  ECRDPAY: cardBeneficiary,
};
/** These forms are for every kind of payment, with other names for their fields. */
const ofEveryKind: Record<string, Opening> = {
  FORM_PAYMNT_BENE: { form: 'FORM_PAYMNT_BENE', container: 'CONTAINER_PAYMNT_BENE', exit: 'CANCEL' },
  BENE_INITIATE: { form: 'BENE_INITIATE', container: 'BENE_INITIATE', exit: 'CANCEL' },
};
/** A bank that describes no forms doesn't name the form in its records. Those of the window have BENE_NME, which others lack. */
const formOf = ({ FORM_ID, BENE_NME, PAYMENT_VALUE, SUB_PRODUCT, SUBPRODUCT_CODE }: Row): Opening =>
  ofEveryKind[FORM_ID || (BENE_NME && 'BENE_INITIATE')] ?? ownForms[PAYMENT_VALUE || SUBPRODUCT_CODE || SUB_PRODUCT] ?? newBeneficiary;

/** The form's own title speaks of a new beneficiary. */
const titled = (row: Row): Opening => ({ ...formOf(row), ...(row.INPUT_MODE === 'AUTH_EDIT' && { title: () => text('LBL_BENE_EDIT') }) });

const maintain = () => import('./maintain');
VFLR.registerFiles({ FORM_PAYMNT_BENE: maintain, BENE_INITIATE: maintain });

/** A list's row may not say for which kind of payment the beneficiary is. Its details do: in another form, the approver wouldn't read the bank abroad. */
const withKind = async (row: Row): Promise<Row> =>
  row.PAYMENT_VALUE || row.BENE_NME ? row : { ...(await (await import('../../shell/made-with')).detailsOf(row)), ...row };

const { product, subProduct, function: functionCode } = beneficiaries;
EARH.registerHandler(product, subProduct, functionCode, async (row: Row) =>
  openForm(openingSaved(titled(await withKind(row)), 'edit'), row),
);
/** Records of beneficiaries that are to be deleted have other names for kind and country than the form. */
const ofRecord = ({ PAYMENT_VALUE: BENE_COMBO, COUNTRY_CODE: COUNTRY_NAME }: Row): Row => ({ BENE_COMBO, COUNTRY_NAME });
VARH.registerHandler(product, subProduct, functionCode, async (row: Row) => {
  const known = await withKind(row);
  return openingSaved({ ...titled(known), set: ofRecord(known) }, 'view');
});

const newOnes: Record<string, Opening> = {
  BENEFICIARY_REGISTRATION: newBeneficiary,
  BENIFICIARY_CRTTT: { ...beneficiaryAbroad, extra: { MODE: 'INIT' } },
  BENIFICIARY_UKTTT: { ...beneficiaryAcrossBorder, extra: { MODE: 'INIT' } },
  BENIFICIARY_TCRDINT: { ...cardBeneficiary, extra: { MODE: 'INIT' } },
};
workspaceMenu(newOnes);
defineList('WGT_NEW_PAYEE', { click: newOnes });

interface Asked {
  record?: { data: Row; json?: Row };
}

/** In some lists only `json`, the row as the bank has sent it, has the reference. */
const referenceOf = ({ record: { data = {}, json = {} } = { data: {} } }: Asked): string =>
  data.OD_REF_NO || json.OD_REF_NO || data.BENE_ID;

/** Loads the record. Nothing if the bank has none. */
async function findRecord(call: Asked, mode: string): Promise<Row | undefined> {
  const reference = referenceOf(call);
  const { PARENT_VALUES, CHILD_VALUES } = await askLibrary<Row>(mode, {
    INPUT_CUST_TYPE: 'C',
    REFERENCE_NO: reference,
    INPUT_REFERENCE_NO: reference,
    INPUT_CHANNEL_ID: '3',
  });
  // A single record may come without a list around it.
  const [main, details] = [PARENT_VALUES, CHILD_VALUES].map((records): Row | undefined => asList(records)[0]);
  if (!main || !details) return undefined;
  const known: Row = { ...main, ...details };
  return {
    ...known,
    OD_REF_NO: known.OD_REF_NO || reference,
    PAYMENT_VALUE: known.PAYMENT_VALUE || known.SUB_PRODUCT,
    // Of payees abroad, some banks have it under the other name.
    BANK_NAME: known.BANK_NAME || known.BANKNAME,
  };
}

/** Opens a transfer to the beneficiary of the row. */
export const payBeneficiary =
  (formId: string): Run =>
  async (call) => {
    const known = await findRecord(call, 'AUTH');
    if (!known) return;
    ModeBasedPaymentForm.callPaymentForm({ PARENT_VALUES: [known], CHILD_VALUES: [known] }, formId, '', 'BENE_INIT');
  };

const change: Run = async (call) => {
  const record = await findRecord(call, 'AUTH_EDIT');
  if (!record) return;
  const known: Row = { ...record, INPUT_MODE: 'AUTH_EDIT', INPUT_REFERENCE_NO: '', INPUT_VER_NO: '' };
  await openForm({ ...titled(known), set: known });
};
/** Shows a beneficiary as the bank has it, with a button that deletes it in this way. */
const look =
  (DELETES: string): Run =>
  async (call) => {
    const known = await findRecord(call, 'AUTH_VIEW');
    if (known)
      await openForm({
        ...formOf(known),
        container: 'CONTAINER_PAYMNT_BENE_DEL',
        mode: 'view',
        exit: 'CLOSE',
        title: () => text('LBL_BENE_VIEW'),
        set: { ...known, INPUT_MODE: 'AUTH_VIEW' },
        extra: { DELETES },
      });
  };
/** For a rejected one. Where its row names the request, that is read and mended: in it, the account and the bank can be corrected, too. */
const ofRequest =
  (menuId: string, otherwise: Run): Run =>
  (call) =>
    (call.record?.data.TXN_REF_NUM ? asItem(menuId) : otherwise)(call);
const remove =
  (mode: string): Opener =>
  async ({ record }) =>
    (await import('./remove')).removeBeneficiary({ ...record?.json, ...record?.data }, mode);

/** Lists of beneficiaries may name the request that waits as they name a beneficiary. */
const decide =
  (menuId: string): Run =>
  (call) => {
    const { data = {} }: { data?: Row } = call.record ?? {};
    const named = { TXN_REF_NUM: referenceOf(call), INPUT_VER_NO: data.OD_VERSION_NO };
    const known = { PRODUCT: product, SUB_PRODUCT: subProduct, ACTION: functionCode, INPUT_HOST_CODE: functionCode, ...named, ...data };
    return asItem(menuId)({ ...call, record: { ...call.record, data: known, json: known } });
  };

rowMenu({
  CNTX_INIT_DOMESTIC_FT: payBeneficiary('FORM_PAYMNT_CRRNTS'),
  BENE_CELL_CLICK: look('AUTH_DELETE'),
  CNTX_INIT_BENEFI_EDIT: change,
  CNTX_BENE_EDIT: ofRequest('EDIT_REJTRAN_VIEW', change),
  CNTX_INIT_BENEFI_DEL: remove('AUTH_DELETE'),
  CNTX_BENE_DELETE: remove('REJECT_DELETE'),
  CNTX_BENE_AUTH: decide('AUTHORIZE_PENDAUTH_VIEW'),
  CNTX_BENE_REJECT: decide('REJECT_PENDAUTH_VIEW'),
});

/** Menu item -> the beneficiaries whom it pays. A draft or a cheque can be made out to anybody. */
const payments = {
  CNTX_INIT_DOMESTIC_FT: 'BKSRNT',
  CNTX_INIT_FERQ_FT_BENE: 'BKSIBT',
  CNTX_INIT_ABROAD_FT: 'TELTRF',
  BENEFICIARY_CNTX_INIT_INDTXN_FT: 'INDPAY',
  CNTX_INIT_DRAFT_FT: '',
  BENEFICIARY_CNTX_INIT_MANAGERS_FT: '',
};
/** The row's menu at a desk, where the bank has none for this list. Its rows may not say of which kind a beneficiary is. */
defineView('BENEFICIARY_LIST_VIEW', undefined, (record) => {
  const { PAYMENT_VALUE, SUBPRODUCT_CODE }: Row = { ...record.json, ...record.data };
  const kind = PAYMENT_VALUE || SUBPRODUCT_CODE;
  const isOffered = (paid: string): boolean => !paid || paid === kind || !Object.values(payments).includes(kind);
  const items = Object.entries(payments).flatMap(([menuId, paid]) => (isOffered(paid) ? [menuId] : []));
  return [...items, ...entitled('PAYMNT', 'CNTX_INIT_BENEFI_EDIT')].map((menuId) => ({
    label: text(menuId),
    run: () => void VMHR.executeHandler(menuId, { menuId, record }),
  }));
});
defineView('BENEREJECT_LIST_VIEW', ofRequest('VIEW_DETAILS_PENDAUTH_VIEW', look('REJECT_DELETE')));
