// What the desktop's workspace menus open: forms that only the bank describes, and what belongs to no product. Entries for which the bank's menu
// names a container aren't here.
import { frameworkText, PRB } from '../../framework/core/bundles';
import { tellMetadataFailure } from '../../framework/forms/dialogs';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import { ask, text } from '../shell/ask';
import { openDocument, openFile } from '../shell/download';
import { inWindow, type Opener, type Opening, type Run } from '../shell/open';
import { opens, waitingWorkspaceMenu } from './waiting';
import type { Row } from '../shell/form';

/**
 * An entry made here has no `form`, so its container id alone identifies what to open; `isBuilt`
 * likewise falls back to `formIn(container)` for such entries. `sets` is an empty list unless
 * given: BANK_LIB gets `[]`, DEPOSIT_BOOKING its two names.
 */
const container = (id: string, sets: string[] = []): Opening => ({ container: id, exit: 'CANCEL', sets });
/**
 * `more` is spread last, so whatever it holds replaces the defaults, and whole: nested objects
 * aren't merged. CHQ_BOOK_STOP keeps `exit: 'CANCEL'` and gains `sets` and `extra`. Unlike
 * `fresh`, this sets no `mode` and no `extra` of its own, so an entry that needs a start mode must
 * pass it in `extra`, in the spelling that its form expects ('INIT' or 'init', `MODE` or `mode`).
 */
const form = (id: string, containerId: string, more: Partial<Opening> = {}): Opening => ({
  form: id,
  container: containerId,
  exit: 'CANCEL',
  ...more,
});
/** Opens a new form. Unless `more` has an `exit`, it closes as the bank describes it. */
const fresh = (id: string, containerId: string, more: Partial<Opening> = {}): Opening => ({
  form: id,
  container: containerId,
  mode: 'edit',
  extra: { mode: 'init' },
  ...more,
});

/** Opens a document whose name is in the bank's texts. */
const bankDocument =
  (key: string): Run =>
  () => {
    // The name is looked up at the click, not while the menu is registered, so the bank's texts
    // needn't be loaded when this module runs.
    const name = PRB.getBundleValue(PRB.CUSER, key);
    // A missing or empty name counts as a failure of the bank's data: the user is told, and no
    // document is requested.
    return name ? openDocument(name) : tellMetadataFailure();
  };

/** Opens the bank's printable forms for ordering payments on paper. */
const paperTemplates: Run = () =>
  openFile(
    {
      PAGE_CODE_TYPE: 'STATIC_TEMPLATE',
      PRODUCT_NAME: 'CUSER',
      INPUT_SUB_PRODUCT: 'CUSER',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: 'STATIC_TEMPLATE',
      EXPORT_FORMAT: 'STATIC_TEMPLATE_PDF',
    },
    'ExportServiceServlet',
  );

/** Counts transactions, and shows the number in the menu entry itself. */
const count =
  (what: Row, key: string, otherwise: string): Run =>
  async ({ setLabel }) => {
    // Set before the request, so the entry shows progress while the answer is awaited. `setLabel`
    // is optional: without it the request is still sent, but its result shows nowhere.
    setLabel?.(frameworkText('LOADING_MSG', 'Loading...'));
    // The counting entries share these codes, and only `what` tells them apart: PENDING filters by
    // one value, LQDY_REJECTED by two.
    const codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'ACTIVITY_LIST_VIEW' };
    // A failed request becomes `undefined` instead of a rejection, so the next line still runs.
    // Without this catch, the entry would keep its loading text.
    const reply = await ask<Row>(codes, 'ACTIVITY_COUNT_ITEM', what).catch(() => undefined);
    // The filter drops a part that is missing, so no stray space or "undefined" shows. With a
    // TOTAL_COUNT of '7' the label becomes "7 Pending"; after a failure it is just "Pending".
    setLabel?.([reply?.response?.value?.TOTAL_COUNT, frameworkText(key, otherwise)].filter(Boolean).join(' '));
  };

// `waitingWorkspaceMenu` checks once, as this module loads, which keys already have a click
// handler, and leaves those out. So a product's own entry has to be registered before this runs in
// order to be seen by that check. Values are either functions, run at the click, or plain
// descriptions of what to open.
waitingWorkspaceMenu({
  PENDING: count({ COMBO_SELECT_VALUE: 'ITM_APPROV' }, 'LBL_PENDING', 'Pending'),
  // TRANSACTON_TYPE is how the bank spells it.
  LQDY_REJECTED: count({ COMBO_SELECT_VALUE: 'REJECTED_ITM', TRANSACTON_TYPE: 'LQDY' }, 'LBL_REJECTED', 'Rejected'),
  VYR_HELP: bankDocument('IPAD_DOC_NAME'),
  CIRCULAR_CHARGE: bankDocument('DOC_NAME'),
  STATIC_TEMPLATE: paperTemplates,
  // Whoever asks the bank about a payment wants to look at it.
  CHATS: {
    form: 'CHAT_FORM_PARENT',
    container: 'CHAT_WINDOW_MAIN',
    exit: 'CUSTOM',
    frame: { WINWIDTH: 400, WINHEIGHT: 500, isBeside: true },
  },

  PAYMNT_DFT: opens('FORM_PAYMNT_CUKRNT', () => ModeBasedPaymentForm.callPaymentForm(undefined, 'FORM_PAYMNT_CUKRNT', '', 'init')),
  PAY_ORDER: form('FORM_PAYMNT_CRMCQ', 'CONTAINER_POPDMC', { extra: { exdata: 'init' } }),
  ONLINE_BULK_PAYMNT: form('ONLINE_BULK_PAYMENT_FORM', 'CONTAINER_BLKPYMT', {
    extra: { MODE: 'INIT' },
    frame: { WINWIDTH: 1350, WINHEIGHT: 650 },
  }),
  FORM_VA_FUND_TRANSFER: fresh('FORM_VA_FUND_TRANSFER', 'CONTAINER_VA_FUND_TRANSFER', { exit: 'CANCEL' }),

  BENIFICIARY_BKSIBT: container('CONT_PAYMNT_BENE_BKSIBT'),
  BENIFICIARY_BKSRNT: container('CONT_PAYMNT_BENE_UKSRNT'),
  BENIFICIARY_INDTXN: container('CONT_PAYMNT_BENE_INDPAY'),
  BENIFICIARY_SEPACT: container('CONT_PAYMNT_BENE_SEPACR'),
  BENIFICIARY_CRMCQ: container('CONT_PAYMNT_BENE_POPDMC'),
  BENIFICIARY_FRCYDD: container('CONT_PAYMNT_BENE_FRCYDD'),

  CHQ_BOOK_STOP: form('FORM_STOP_CHQUE', 'CONT_STOP_CHEQUE', { sets: ['IMPL_STOP_CHEQ'], extra: { mode: 'INIT' } }),
  CHEQUE_PRINT: form('FORM_REMOTE_CHEQUE', 'CONTAINER_CHEQUE_PRINT', {
    set: { SUBPRODUCT_CODE: 'CHQPRT', FUNCTION_CODE: 'PRINT' },
    extra: { FORM_ID: 'FORM_REMOTE_CHEQUE', MODE: 'INIT', ACTION: 'PRINT' },
  }),
  CHEQUE_UPDATE: form('FORM_REMOTE_CHEQUE', 'CONTAINER_CHEQUE_UPDATE', {
    set: { SUBPRODUCT_CODE: 'CQUPDT', FUNCTION_CODE: 'UPDATE' },
    extra: { FORM_ID: 'FORM_REMOTE_CHEQUE', MODE: 'INIT', ACTION: 'UPDATE' },
    // CHEQUE_PRINT opens the same form in another container, so this entry brings a title of its
    // own. As a function, it looks the text up when the title is asked for, not at registration.
    title: () => text('LBL_CHEQUE_UPDATE'),
  }),
  OD_REQ: form('FORM_OD_REQ', 'CONT_OD_REQ', { sets: ['IMPL_OD_REQ'], extra: { mode: 'INIT' } }),
  DEPOSIT_BOOKING: container('CONTAINER_DEPOSIT_BOOKING', ['WSPACE_VYR_FRAMEWORK_OVERRIDES', 'IMPL_DEPOSIT_BOOKING']),

  BENEFICIARY: container('CONTAINER_BENETRADE', ['WSPACE_ACTIVITY_SUMMARY']),
  CLAUSE: container('CONTAINER_CLAUSE'),
  BANK_LIB: container('CONTAINER_BANK'),
  BG_ISSUANCE: fresh('FORM_BANK_GUARANTEE', 'BG_ISSUANC_CONTAINER'),
  PSC_ISSUANCE: fresh('FORM_PRE_SHIPMENT_CREDIT', 'PRE_SHIPMENT_CREDIT_CONTAINER'),
  SG_ISSUANCE: fresh('FORM_SHIPPING_GUARANTEE', 'SG_ISSUANC_CONTAINER'),
  LC_ISSUANCE: fresh('FORM_IMPORT_LC', 'IMPORT_LC_CONTAINER'),
  TEL_WI_TRANS: fresh('FORM_TEL_WI_TRANS', 'TEL_WI_TRANS_CONTAINER'),

  DEBTOR_MAINT: fresh('FORM_DEBTOR_DMS', 'CONTAINER_DEB_DTLS'),
  DD_MANUAL_TRANS: fresh('FORM_COLREC_DDMT', 'CONTAINER_DDMT'),
  RP_COUNTERPARTY: fresh('FORM_DEBTOR_DMS_RECPAY', 'CONTAINER_DEB_DTLS_RECPAY', { exit: 'CANCEL' }),
  RP_COUNTERPARTY_P: fresh('FORM_DEBTOR_DMS_RECPAY', 'CONTAINER_DEB_DTLS_RECPAY', { exit: 'CANCEL' }),
  SCF_CREATE_PO: container('CONTINER_SCF_PO'),
  SCF_CREATE_INVOICE: container('CONT_SCF_INVOICE'),
  SCF_DYNAMIC_DISCOUNT: container('CONTINER_SCF_DYNAMIC_DISCOUNT'),
  SCF_RAISE_MEMO: { form: 'SCF_RAISE_MEMO', container: 'RAISE_MEMO_CONTAINER', set: { RAISE_MEMO_FOR: 'P', MEMO_TYPE: 'D' } },
  SCF_RAISE_MEMO_SP: { form: 'SCF_RAISE_MEMO_SP', container: 'RMEMO_CONTAINER_SP', set: { RAISE_MEMO_FOR: 'P', MEMO_TYPE: 'D' } },
  CNR_RAISE_MEMO: { form: 'CNR_FORM_RAISE_MEMO', container: 'RAISE_MEMO_CONTAINER_CNR' },
  CNR_CREATE_INV: { form: 'FORM_CNR_CREATE_INV', container: 'CNR_CR_INV_CONTAINER' },
  CNR_VIRTUAL_CREATEINV: { form: 'FORM_CNR_VIRTUAL_INVOICE', container: 'CNR_VIRTUAL_INVOICE' },
});

// ---- files: these forms need to know from which menu they were opened

const fromMenu =
  (more: Row = {}) =>
  (_row: Row, call: Row): Row => ({ configObject: call, ...more });
/**
 * `extra` is a function here, not an object: the call isn't known until the entry is chosen. The
 * form then gets `{ configObject: call }`, from which it can tell its menu.
 */
const upload = (id: string, containerId: string): Opening => ({ form: id, container: containerId, mode: 'edit', extra: fromMenu() });
/**
 * The later `extra` replaces the one from `upload` entirely, which is why `fromMenu` is called
 * again rather than only adding the flag. The form gets `{ configObject: call, isTemplateView: 'N'
 * }`; leaving out `fromMenu` would lose the menu.
 */
const byTemplate = (id: string, containerId: string): Opening => ({ ...upload(id, containerId), extra: fromMenu({ isTemplateView: 'N' }) });

// Each key is checked by itself here too: if a product has its own DDI_UPLOAD, just that entry is
// left out and the rest are still added.
waitingWorkspaceMenu({
  INV_UPLOAD_COLREC: byTemplate('INVOICE_UPLOAD', 'CON_INVOICE_UPLOAD'),
  DEBTOR_FILE_UPLOAD: {
    ...byTemplate('DEBTOR_FILE_UPLOAD', 'CON_DEBTOR_UPLOAD'),
    // Adds a second form, only for viewing, below the upload form. The spread above supplies the
    // rest of the entry, including the `extra` with the menu's call.
    prepare: (fm) => fm.addForm({ formId: 'MANDATE_NOTE', mode: 'view', direction: 'BOTTOM' }),
  },
  CHEQUE_COLL_UPLOAD: byTemplate('FORM_CHEQUE_COLL_UPLOAD', 'CON_CHEQUE_UPLOAD'),
  CASH_COLL_UPLOAD: byTemplate('FORM_CASH_COLL_UPLOAD', 'CON_CASH_UPLOAD'),
  DDI_UPLOAD: byTemplate('FORM_COLREC_DDIN_UPLOAD', 'CONT_DDIN_UPLOAD'),
  DD_MANDATE_UPLOAD: byTemplate('DD_MANDATE_UPLOAD', 'CON_DDM_UPLOAD'),
  SCF_FILE_UPLOAD: upload('FORM_SCF_UPLOAD', 'CONTAINER_SCF_UPLOAD'),
  CP_FILEUPLOAD: upload('FORM_CP_UPLOAD', 'CONTAINER_CP_UPLOAD'),
});

// ---- several lists in one window

const large = [555, 1200] as const;
/** Alerts, notifications and messages are lists in one widget. */
const messages = (position: number, height: number, width?: number): Opener =>
  inWindow('WGT_ALERT_NOT_MSG_MULTI', position, height, width, ['IMPL_ALERTS_NOTIFIC_MSGS']);

// `...large` fills two parameters, height 555 and width 1200; entries with a single number, such
// as 320, leave the width undefined. `large` is a constant tuple because TypeScript must know that
// it spreads to exactly two values. The position picks the list within a widget: ALERTS,
// NOTIFICATION and MESSAGES open the same widget at 0, 1 and 2, and their SCF counterparts use the
// same positions with smaller heights. If the order of lists in that widget changes, both groups
// must follow.
waitingWorkspaceMenu({
  ACTIVITY_SUMMARY_COLREC: inWindow('WGT_ACTI_SUMMARY_CNR_NEW', 0, ...large),
  ACTIVITY_SUMMARY_EIPPRP: inWindow('WGT_ACTI_SUMMARY_CNR_NEW', 0, 320),
  ACTIVITY_SUMMARY_RNP: inWindow('WGT_ACTI_SUMMARY_CNR_NEW', 0, 320),
  ACTIVITY_SUMMARY_WGT: inWindow('WGT_N_ACTI_SUMMARY', 0, ...large),
  TRADE_ACTIVITYSUMMARY_WGT: inWindow('WGT_TRADE_ACTI_SUMMARY', 0, ...large),
  ACTIVITY_SUMMARY_SCF: inWindow('WGT_SCF_ACTI_SUMARY', 0, 400),
  LQDY_ACTIVITYSUMMARY_WGT: inWindow('WGT_LQDY_ACTI_SUMMARY', 0, ...large, [
    'WSPACE_ACTIVITY_SUMMARY',
    'IMPL_FORM_SWEEP_STRUCTURE',
    'IMPL_FORM_LQDY_ICLA',
    'IMPL_FORM_LQDY_ICL',
    'IMPL_FORM_LQDY_SWPSIM',
    'IMPL_FORM_POOLSIM_LQDY',
  ]),
  ACTI_SUMMARY_ACC: inWindow('WGT_ACC_ACTI_SUMMARY', 0, ...large),
  INVST_ACTIVITYSUMMARY_WGT: inWindow('WGT_INVST_ACTI_SUMMARY', 0, ...large),
  ACTIVITY_SUMMARY_EIP: inWindow('WGT_EIP_ACTI_SUMMARY', 0, 320),
  DEBTOR_AUTHORIZATION: inWindow('WGT_MAIN_AUTHORIZATION', 0, 320),
  SWEEPCAL_INIT: inWindow('WGT_SWEEP_CALENDAR', 0, 400),
  ALERTS: messages(0, ...large),
  NOTIFICATION: messages(1, ...large),
  MESSAGES: messages(2, ...large),
  SCF_ALERTS: messages(0, 285),
  SCF_NOTIFICATION: messages(1, 320),
  SCF_MESSAGES: messages(2, 320),
});
