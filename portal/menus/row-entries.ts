// What opens from the rows of lists where no product has an entry of its own. It loads with the first press on one of them.
import { binding } from '../../framework/core/binding';
import { VYRDOWNLOADMGR } from '../../framework/core/script-sets';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import { payBeneficiary } from '../payments/beneficiaries';
import { contextTemplateForm } from '../payments/from-existing';
import { stopCheque } from '../cheques';
import { overdraft } from '../services';
import { fromAccountRow } from '../shell/account-row';
import type { Row } from '../shell/form';
import { asItem, getFormContainerArray, type Opener, type Opening, type Run } from '../shell/open';
import { accountOfOverdraft } from '../services/overdraft-account';
import type { FormManager } from '../../framework/forms/manager';
import type { RowItem } from './rows';

/**
 * Gives a function instead of an Opening, because callPaymentForm opens the form itself. It gets
 * the row's data, not the whole record.
 */
const pay =
  (formId: string, mode: string, kind: string): Run =>
  ({ record }) =>
    ModeBasedPaymentForm.callPaymentForm(record.data, formId, mode, kind);
/**
 * The base of most openings below. What is in more comes last, so a form or container given there
 * would replace the first two arguments.
 */
const form = (id: string, container: string, more: Partial<Opening> = {}): Opening => ({ form: id, container, ...more });

/** Some forms need values outside of their fields, or begin with the whole row. */
function hand(fm: FormManager, members: Row, values: Row = {}): void {
  // Members land on the form manager itself, where the form's code can read them, while values go
  // into the model's data. Both are changed in place, and a value replaces one of the same name
  // that is already there.
  Object.assign(fm, members);
  Object.assign(fm.model.md, values);
}

/**
 * The module is imported at the press and not with this table, so a list that opens no template
 * doesn't load it.
 */
const showTemplate: Run = async ({ record }) => (await import('../activity/template-buttons')).showTemplate(record.data);

/** The issuer of a letter of credit whose row names no bank. */
const issuer = { bank: 'HAXO', address: 'Germany' };

/**
 * Here fill goes from the form's field to the row's column. For CNTXT_INVOICE_UPLOAD, the field
 * INVOICE_TEMP begins with the row's TEMPLATE_KEY. Only the name of that field, the form and the
 * container differ between the uploads.
 */
const upload = (formId: string, container: string, template: string): Opening =>
  form(formId, container, {
    mode: 'edit',
    fill: { [template]: 'TEMPLATE_KEY' },
    // The template's name comes from the row, and the whole call goes along as configObject.
    extra: ({ TEMPLATE_NAME: templateName }, call) => ({ isTemplateView: 'Y', configObject: call, templateName }),
  });
/** These forms have no rules that would tell the bank which row they change: it finds the row's own names among the values. */
const prepare: Opening['prepare'] = (fm, row) => hand(fm, {}, row);
/**
 * Deleting and editing share one form and differ in the type, the container and what is in more.
 * As prepare comes after more, an entry can't replace it by accident: without it, DEBTSUMM_ID
 * would be missing from the values sent unless the form had such a field.
 */
const debtor = (type: string, container: string, more: Partial<Opening>): Opening =>
  form('FORM_DEBTOR_DMS', container, {
    ...more,
    prepare,
    // The form gets the debtor's two IDs under its own names, beside the copy of the row that
    // prepare puts among the values.
    extra: ({ DEBTSUMM_ID: refNo, DEBTSUMM_CUST_ID: cif }) => ({ refNo, cif, type }),
  });
/** Opens the details of a row. The form's fields have the names of the row's columns. */
const rowDetails = (formId: string, container: string, exit: Opening['exit'] = 'CLOSE'): Opening =>
  form(formId, container, { sets: ['IMPL_ACC_ALIAS'], exit, prepare: (fm, row) => hand(fm, { config: row }, { ...row, grid_data: row }) });

/**
 * Loads the module at the first use and makes a new handler for each call, so that nothing is
 * carried over from one row to the next in the handler.
 */
const process = async () => new (await import('../activity/requests')).processHandler();

/** Opens the list of waiting files whose count was tapped. Some banks only name the product there; the name is in the user's language. */
const showFiles: Run = ({ PRODUCT_CODE, OD_PRODUCT_CODE, COLUMN_ID }) => {
  // Either column is enough. A row with only OD_PRODUCT_CODE 'Payments' passes, and so does one
  // with PRODUCT_CODE 'PAYMNT' and an Arabic name. A row with only 'Collections' fails both
  // comparisons and opens nothing, without a message.
  if (PRODUCT_CODE !== 'PAYMNT' && OD_PRODUCT_CODE !== 'Payments') return;
  // Any other column, or none at all, leads to the files that wait for authorization.
  const widgetId = COLUMN_ID === 'READY_FOR_RELEASE' ? 'WGT_ACTSUM_FP_READYREL' : 'WGT_FILE_UPLOAD_AUTH';
  // The widget is opened in the callback and not after this call, so that it doesn't run ahead of
  // the scripts requested here.
  VYRDOWNLOADMGR.requestScripts(getFormContainerArray(), () =>
    binding().openWidget({ renderTo: 'INLINE', widgetId, extraParams: { ACT_SUM_PRODUCT_CODE: 'PAYMNT' } }),
  );
};

/**
 * An entry is either an Opening, mostly built by form and the helpers above, or a function that
 * gets the call and does the opening itself. Where an existing opening is spread, as stopCheque or
 * overdraft, fill has to come after it: in the other order, a fill of the product's own would
 * replace the one for this row.
 */
export const entries: Record<RowItem, Opener> = {
  // accounts, their loans and cheques
  CONTEXT_DRAFT: pay('FORM_PAYMNT_FCYDD', 'ADD', 'DRAFT_PREDATA'),
  CONTEXT_LOAN_PAYMENT: pay('FORM_LOAN_ALI', 'INIT', 'LOAN'),
  CONTEXT_STOP_CHEQUE_BOOK: {
    ...stopCheque,
    fill: fromAccountRow({ shown: 'DEBIT_ACCOUNT_NO', number: 'ACCOUNT_NO', name: 'ACC_NAM', currency: 'CC' }),
  },
  CONTEXT_SWEEP: form('FORM_SWEEP_INITIATE', 'CONTAINER_SWEEP', {
    fill: fromAccountRow({ shown: 'CONTROL_ACCOUNT', number: 'INPUT_DEBIT_ACC_NO', currency: 'CONTROL_CURRENCY' }),
  }),
  CONTEXT_OD_REQUEST: { ...overdraft, fill: fromAccountRow({ ...accountOfOverdraft, overdraft: 'CUR_OD_LMT' }) },
  CNTX_REPRINT_CHQ: form('FORM_REMOTE_CHEQUE', 'CONTAINER_CHEQUE_PRINT', {
    exit: 'CANCEL',
    extra: { FORM_ID: 'FORM_REMOTE_CHEQUE', ACTION: 'PRINT', MODE: 'CNTX' },
    // The form knows the reference as REF_NO, the row as REFERENCE_NO. It is set after the spread,
    // so it wins over a REF_NO that the row may have.
    prepare: (fm, row) => hand(fm, {}, { ...row, REF_NO: row.REFERENCE_NO }),
  }),
  WGT_CHQ_INSTRUTIL_INQ: form('FORM_INSTRUMENT_DETAILS', 'CONTAINER_INSTR_DETAILS', {
    exit: 'CANCEL',
    set: { SUBPRODUCT_CODE: 'CQUTLINQ', FUNCTION_CODE: 'VSBLTY' },
    // RECORD is the whole record here, not just its data as in most other entries.
    extra: (_row, { record }) => ({ FORM_ID: 'FORM_INSTRUMENT_DETAILS', MODE: 'INIT', ACTION: 'DETAILS', RECORD: record }),
  }),

  // payments: beneficiaries, templates, batches
  CNTX_INIT_FERQ_FT_BENE: payBeneficiary('FORM_PAYMNT_CRIBT_T'),
  CNTX_INIT_UKDOMESTIC_FT: payBeneficiary('FORM_PAYMNT_CUKRNT'),
  CNTX_INIT_MEDOMESTIC_FT: payBeneficiary('FORM_PAYMNT_MESRNT'),
  CNTX_INIT_CBFT_FT: payBeneficiary('FORM_CROSS_PAYMENT'),
  CNTX_INIT_SEPA_FT: payBeneficiary('FORM_PAYMNT_CRSEPT'),
  CNTX_INIT_DOMESTIC_FT_BENE: payBeneficiary('FORM_CROSS_PAYMENT'),
  BENEFICIARY_CNTX_INIT_INDTXN_FT: payBeneficiary('FORM_PAYMNT_NEFTRTGS'),
  BENEFICIARY_CNTX_INIT_MANAGERS_FT: payBeneficiary('FORM_PAYMNT_CRMCQ'),
  CNTX_INIT_DRAFT_FT: payBeneficiary('FORM_PAYMNT_FCYDD'),
  // This entry itself fixes the form to open. The two cell clicks below pass on nothing but the
  // row's data.
  TEMPLATE_CNTX_INIT_INDTXN_FT: ({ record }) => contextTemplateForm(record.data, 'FORM_PAYMNT_NEFTRTGS', 'INIT', 'TEMPLATE'),
  TEMPLATE_CELLCLICK: showTemplate,
  CELLCLICK_PYMT_FRM: showTemplate,

  // trade, receivables, liquidity
  SG_AMMEND_CTXT: form('SHIPPING_GAURANTEE_AMM', 'SG_AMMEND_CONTAINER', {
    // The guarantee's number goes along as referenceNo, while prepare also copies the entire row
    // into the values.
    extra: ({ GUAR_NO: referenceNo }) => ({ referenceNo, txnMode: 'AMMEND' }),
    prepare,
  }),
  LC_CONFIRM: form('LC_CONF_FORM', 'CONTAINER_LC_CONF', {
    fill: {
      LC_TYPE: 'PROD_NAME',
      LC_NO: 'LC_REF_NO',
      LC_CURRENCY: 'CURRENCY',
      LC_AMT: 'LC_AMT',
      // An empty name counts as missing too: both '' and undefined give the issuer above, which ??
      // would do only for undefined or null.
      ISSUING_BANK: ({ ISS_BANK_NAME }) => ISS_BANK_NAME || issuer.bank,
    },
    set: { ISSUING_BANK_ADD: issuer.address },
  }),
  CNTXT_CHEQUE_COLL_UPLOAD: upload('FORM_CHEQUE_COLL_UPLOAD', 'CON_CHEQUE_UPLOAD', 'CHEQUE_TEMP'),
  CNTXT_INVOICE_UPLOAD: upload('INVOICE_UPLOAD', 'CON_INVOICE_UPLOAD', 'INVOICE_TEMP'),
  CNTXT_COLREC_DDIN_UPLOAD: upload('FORM_COLREC_DDIN_UPLOAD', 'CONT_DDIN_UPLOAD', 'DEBIT_TEMP'),
  CNTXT_CASH_COLL_UPLOAD: upload('FORM_CASH_COLL_UPLOAD', 'CON_CASH_UPLOAD', 'CASH_TEMP'),
  CNTXT_MANDATE_UPLOAD: upload('DD_MANDATE_UPLOAD', 'CON_DDM_UPLOAD', 'DD_UP_TEMP'),
  CONTXT_DELETE_FORM_DEBTOR_DMS: debtor('DELETE', 'CONTAINER_DEBTOR_DELETE', { mode: 'view', exit: 'CANCEL' }),
  CONTXT_FORM_DEBTOR_DMS: debtor('EDIT', 'CONTAINER_DEB_EDIT_DTLS', { mode: 'edit' }),

  PARTICIPANT_BAL: rowDetails('FORM_PARTICIPANT_BAL', 'CONTAINER_PARTICIPANT_BAL', 'CANCEL'),
  ICL_INTEREST: rowDetails('FORM_ICL_INTEREST', 'CONTAINER_ICL_INTEREST'),
  INTEREST_DETAILS: rowDetails('FORM_INTEREST_DETAILS', 'CONTAINER_INTEREST_DETAILS'),
  LOAN_POSITION: rowDetails('FORM_LOAN_POSITION', 'CONTAINER_LOAN_POSITION'),
  INT_DETAILS: rowDetails('FORM_LOAN_POS_INT_DTLS', 'CONTAINER_LOAN_INT_DTLS'),
  SETTLE_DETAILS: rowDetails('FORM_LOAN_SETTLEMENT_DTLS', 'CONTAINER_SETTLEMENT_DTLS'),
  PARTI_BAL_IEF: rowDetails('FORM_ACCOUNT_PARTI_INT', 'CONTAINER_ACCOUNT_PARTI_INT'),
  REL_INTEREST: rowDetails('FORM_RELATION_INTEREST', 'CONTAINER_RELATION_INTEREST'),
  LOAN_INTEREST_DTLS: rowDetails('FORM_RELATION_LOAN_INTEREST', 'CONTAINER_RELATION_LOAN_INTEREST'),
  LOAN_SETTLE_DTLS: rowDetails('FORM_RELATION_LOAN_SETTLE', 'CONTAINER_RELATION_LOAN_SETTLE'),
  LOAN_TRANSACTION_DTLS: rowDetails('FORM_RELATION_LOAN_TRANSACT', 'CONTAINER_RELATION_LOAN_TRANSACT'),
  POOL_STRU_VIEW_CONTEXT: form('FORM_POOL_STRUCTURE', 'CONTAINER_POOL_STRU_LIST', {
    sets: ['IMPL_FORM_POOL_STRUCTURE'],
    mode: 'view',
    exit: 'CLOSE',
    // The pool is named only by this extra: with neither fill nor prepare, this entry copies no
    // column into the fields.
    extra: ({ POOL_ID: poolId }) => ({ poolId }),
  }),

  // the history of a row, its approvers, and decisions on it
  // Service requests have a separate history.
  CNTX_VIEW_HISTORY: async ({ record, wsId }) =>
    (await process()).viewHistory({ ...record.data, ...(wsId === 'CHEQUE_SUMMARY_VIEW' && { IS_SERVICE_REQ: 'Y' }) }),
  // Takes the row as it is. The history above adds IS_SERVICE_REQ for rows of CHEQUE_SUMMARY_VIEW;
  // for others the condition is false, and spreading false adds nothing.
  CNTX_VIEW_WORKFLOW_DETAILS: async ({ record }) => (await process()).viewWorkflow(record.data),
  AUTHORIZE_SERAUTH_LIST_VIEW_MENU: asItem('AUTHORIZE_SERAUTH_LIST_VIEW'),
  REJECT_SERAUTH_LIST_VIEW_MENU: asItem('REJECT_SERAUTH_LIST_VIEW'),
  SINV_AUTH_CONTEXT: asItem('AUTHORIZE_SERAUTH_LIST_VIEW'),
  SINV_REJ_CONTEXT: asItem('REJECT_SERAUTH_LIST_VIEW'),
  WGT_FILEUPLOAD_COUNT: showFiles,
};
