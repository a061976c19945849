// Pages about an invoice, an order or a credit note, with their lists. They are only read.
import { entriesOf } from '../../framework/core/lists';
import { html, render } from 'lit';
import { safeHtml } from '../../framework/core/safe-html';
import { formatBankText, keepTogether, toUsersDate } from '../../framework/forms/formats';
import { ask, askRows, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, pick, same, type Fill, type Row } from '../shell/form';
import { openForm, type Opening } from '../shell/open';
import { opened } from '../shell/saved';
import { defineWindow } from '../shell/window';
import { drawPapers } from './papers';
import { say } from './say';
import type { FormManager } from '../../framework/forms/manager';
import './invoices.css';

// ---- what the lists of a page are loaded with: values of the row that it was opened for

const keys =
  (fill: Fill) =>
  (fm: FormManager): Row =>
    pick(opened(fm), fill);
/** The programme's ID is the last part: "North - East - R1" is R1. A name alone holds none: sent as one, it would find no payments. */
const programmeId = ({ PROGRAM_ID }: Row): string | undefined => PROGRAM_ID?.split(' - ').slice(1).at(-1);
/**
 * Both payer-side histories use this entry. The list is asked for the seller under SELLER_CODE,
 * though the row calls it SUPPLIER_CODE, and RELATIONSHIP_ID is cut out of the programme's text by
 * `programmeId`. FORM_RINVOICE_HIST_EIPP below differs: its row's PROGRAM_ID is sent whole.
 */
const payments = {
  PAYMENT_DETAILS: keys({ ...same('INVOICE_NUMBER', 'BUYER_CODE'), SELLER_CODE: 'SUPPLIER_CODE', RELATIONSHIP_ID: programmeId }),
};

/** Only the bank knows what it calls the list of items in these forms. */
const items = { form: keys({ INVOICE_NUMBER: 'INVOICE_REF_NUMBER' }) };

/**
 * The outer key is the form and the inner key is the list in it, or `form` where the list's name
 * isn't known. Each function runs before that list loads and returns the values to ask with. In
 * `keys`, the left side is the name the bank expects and the right side is the name in the row, so
 * swapping them sends the wrong values.
 */
const lists: Record<string, Record<string, (fm: FormManager) => Row>> = {
  FORM_EIPPRP_INVOICE_DET: items,
  FORM_REC_INVOICE: items,
  FORM_PINVOICE_HIST_EIPP: payments,
  PAY_INV_PYMNT_HIST_FORM: payments,
  FORM_RINVOICE_HIST_EIPP: {
    PAYMENT_DETAILS: keys({
      ...same('INVOICE_NUMBER', 'BUYER_CODE', 'SELLER_CODE', 'BUYER_CIF', 'SELLER_CIF', 'BUYER_INTERNAL_CIF'),
      RELATIONSHIP_ID: 'PROGRAM_ID',
      SELLER_INT_CIF: 'SUPPLIER_INTERNAL_CIF',
    }),
  },
  FORM_EIP_INVOICE_ITEM: { WGT_EIP_INV_ITEM_DTL: (fm) => ({ INVOICE_NUMBER: get(fm, 'INVOICE_NUMBER') || opened(fm).INVOICE_NUMBER }) },
  EIP_PAYMENT_DTL: { EIP_INV_PAYMENT_WIDGET: (fm) => ({ INVOICE_NUMBER: opened(fm).RECORD_DATA?.INVOICE_NUMBER }) },
  EIP_FORM_VIEW_INV_DETAIL: { EIP_INV_DETAIL_WGT: keys(same('SELLER_ID', 'HOST_REF_NUM', 'CNR_REF_NO', 'BUYER_ID')) },
  EIP_REC_DTL: { EIP_RECON_DTLS: keys(same('INVOICE_REF_NO', 'KEYFIELD')) },
  FORM_INVPO_SELLER_VIEW: { INV_PO_SELLER_WGT: keys({ INVOICE_NUMBER: 'INVOICE_REF_NUMBER' }) },
  FORM_P_RNP_PURC_ORD: {
    PURC_ORD_BREAKUP_DET: keys({
      SUPPLIER_ID: 'SELLER_CIF',
      ...same('RELATIONSHIP_ID', 'BUYER_CODE', 'PO_NUMBER', 'SUPPLIER_INTERNAL_CIF', 'BUYER_CIF', 'BUYER_INTERNAL_CIF'),
      CNR_PO_NO: 'PO_REF_NO',
      SUPPLIER_CODE: 'SUPPLIER_ID',
      SUPPLIER_CIF: 'SELLER_CIF',
    }),
  },
  FORM_R_RNP_PURC_ORD: {
    R_PO_DETAIL: keys({
      BUYER_CODE: 'BUYER_CIF',
      SUPPLIER_ID: 'SELLER_CIF',
      RELATIONSHIP_ID: 'PROGRAM_ID',
      PO_REF_NO: 'PURODR_REF_NUMBER',
      PO_NUMBER: 'PURCHASE_ORD_NO',
      BUYER_INTERNAL_CIF: 'BUYER_INTERNAL_CIF',
    }),
  },
  FORM_PO_SELL_ORDER: { PO_DET_WIDGET: keys(same('PROGRAM_ID', 'PO_NO', 'BUYER_ID', 'SUPPLIER_CODE')) },
  FORM_VIEWINVO_SELLER: { EIP_INVOICE_DTL: keys({ PURCHASE_ORDER_NUMBER: 'PO_NO' }) },
};

/** What a page shows before its lists are loaded. */
const begins: Record<string, (fm: FormManager, row: Row) => void> = {
  FORM_P_RNP_PURC_ORD: (fm) => change(fm, { hide: ['PO_VALIDITY_DATE'] }),
  // The same field shows either a virtual account or a programme, and its label must match what
  // the `creditNote` opening below puts in it. With PROGRAM_ID and VA_NUMBER both "77", the label
  // is that of the account. The check for an empty VA_NUMBER keeps a row that has neither from
  // being labelled as an account.
  EIP_FORM_CRDITNOT_DETAILS: (fm, row) =>
    fm.setLabel('PROGRAM_ID', say(row.VA_NUMBER && row.PROGRAM_ID === row.VA_NUMBER ? 'Virtual Account Number' : 'Program Name')),
};
/**
 * PROGRAM_NAME falls back to the ID only when the row lacks the name altogether. A name that is
 * there but empty stays empty.
 */
const history = (
  fm: FormManager,
  { PROGRAM_ID, PROGRAM_NAME = PROGRAM_ID, STATUS_DESC, STATUS, OUT_STANDING_AMT, INVOICE_DATE, INVOICE_TYPE }: Row,
): void => {
  // The bank's wording of the status is preferred; the bare code shows only if STATUS_DESC is null
  // or undefined.
  change(fm, { set: { PROGRAM_NAME, INV_STATUS: STATUS_DESC ?? STATUS, AMT_DUE: OUT_STANDING_AMT, INVOICE_DATE } });
  if (INVOICE_TYPE === 'Debit Note') fm.setLabel('INVOICE_NUMBER', say('LBL_INV_DEBIT_NOTE_NO'));
};
// These three forms are in `lists` as well, which gives them their payments; here they only get
// what is shown before that.
for (const form of ['FORM_PINVOICE_HIST_EIPP', 'FORM_RINVOICE_HIST_EIPP', 'PAY_INV_PYMNT_HIST_FORM']) begins[form] = history;

/** The files that came from the other company. */
const documentsOf = (fm: FormManager): Row[] => entriesOf(opened(fm).DOCUMENTS);
// A form may be in both maps, as FORM_P_RNP_PURC_ORD is. The set makes sure that it is defined
// once, with its lists and its beginning together. A new page needs an entry in at least one of
// the maps to be defined here.
for (const formId of new Set([...Object.keys(lists), ...Object.keys(begins)])) {
  // Forms without an entry in `begins` skip that step, and the credit note, which has no entry in
  // `lists`, gets no loader. The panels depend on the row that the page was opened with: no
  // documents gives a count of 0, which hides the panel.
  defineForm({
    formId,
    shown: { DOCUMENTS_PANEL: (fm) => documentsOf(fm).length, REFUSAL_PANEL: (fm) => opened(fm).REJECT_REASON },
    on: {
      vyrpreinitialize: { form: (fm) => begins[formId]?.(fm, opened(fm)) },
      vyrexternalplugin: { DOCUMENTS: (fm) => drawPapers(documentsOf(fm)) },
      vyrbeforeload: lists[formId],
    },
  });
}

// ---- earlier changes, the newest first. The bank's page may have fields for the last change, or a place for all.

const amendments = (fm: FormManager): HTMLElement => {
  const place = document.createElement('div');
  // The rows were fetched before the page opened and are handed over as `record_data` by the
  // functions in `tell`. Another name there would leave this place empty, without an error.
  const rows = (opened(fm).record_data ?? []) as Row[];
  // Nothing is sorted here: the numbers follow the order in which the bank sent the rows, so the
  // first row is <1>.
  for (const [index, row] of rows.entries()) {
    const entry = document.createElement('fieldset');
    const legend = Object.assign(document.createElement('legend'), { textContent: `${say('LBL_AMENDMENT_NUMBER')} <${index + 1}>` });
    const facts = [
      ['LBL_AMEND_DATE', toUsersDate(row.AMEND_DATE || row.DATE_OF_AMENDMENT || '')],
      ['LBL_AMEND_INFO', row.AMEND_INFO || row.AMENDMEN_INFORMATION],
      ['LBL_FROM', formatBankText(row.FROM_VALUE ?? '')],
      ['LBL_TO_VALUE', formatBankText(row.TO_VALUE ?? '')],
      ['LBL_AMEND_REMARKS', row.AMEND_REMARKS || row.AMENDMENT_REMARKS],
    ];
    // A fact that has no value shows "--", so each entry keeps the same five lines. The text is
    // set as textContent, so a "<" in a remark shows as a character and isn't read as markup.
    entry.append(
      legend,
      ...facts.map(([label, value]) =>
        Object.assign(document.createElement('p'), { textContent: keepTogether(`${say(label)}: ${value || '--'}`) }),
      ),
    );
    place.append(entry);
  }
  return place;
};
// None of these IDs is a key of `lists` or `begins`, so the loop above doesn't define them a
// second time.
for (const formId of ['FORM_TRAN_AMENDHISTORY', 'FORM_TRAN_AMENDHIST', 'FORM_EIP_AMEND_HIS', 'FORM_EIP_PUR_VIEW_AMEND'])
  defineForm({ formId, on: { vyrexternalplugin: { AMENDMENTS: amendments } } });

// ---- the invoice as the seller's own document, in a window of its own: a phone's dialog would run the cells of its table together

const PAPER = 'INVOICE_PAPER_WINDOW';
defineWindow({
  formId: PAPER,
  title: '',
  bar: {},
  items: [{ itemId: 'PAPER', itemType: 'EXTERNAL_PLUGIN' }],
  on: {
    vyrexternalplugin: {
      PAPER(fm) {
        const element = Object.assign(document.createElement('div'), { className: 'invoice-paper' });
        // The markup is what `tell.paper` passed when it opened the window. It goes through
        // safeHtml before lit draws it, and lit draws at once, so the element already has its
        // content when it is returned.
        render(html`${safeHtml(opened(fm).markup)}`, element);
        return element;
      },
    },
  },
});

// ---- pages that load what they show

const of = (functionCode: string, page: string, product = 'EIP', subProduct = 'EIPP'): Codes => ({
  product,
  subProduct,
  function: functionCode,
  page,
});
/**
 * `extra` is what the page later reads with `opened`, and `set` fills its single fields.
 */
const show = (form: string, container: string, extra: Row, set: Row = {}): Promise<void> =>
  openForm({ form, container, mode: 'view', exit: 'CLOSE', extra: () => extra, set });
/**
 * The prefix picks the fields of the page: "EIP" fills EIP_REJ_DATE, "EIPPO" fills EIPPO_REJ_DATE.
 * If the bank has no entry, the row is undefined and the defaults stand in for it, so that the
 * page still opens.
 */
const refusal = (prefix: string, { REJECT_DATE = '', REJECT_REASON = '', REJECTION_REMARKS = '' }: Row = {}): Row => ({
  [`${prefix}_REJ_DATE`]: toUsersDate(REJECT_DATE),
  [`${prefix}_REASN_REJ`]: REJECT_REASON,
  [`${prefix}_RMKS_REJ`]: REJECTION_REMARKS,
});

const view = (form: string, container: string, more: Partial<Opening> = {}): Opening => ({
  form,
  container,
  mode: 'view',
  exit: 'CLOSE',
  // The page gets a copy, so setting a value on it doesn't change the row in the list. Objects
  // inside the row are still shared.
  extra: (row) => ({ ...row }),
  // Values that the form already has win over the row's, and the row only adds the rest. With
  // STATUS "Open" in the form, a row with STATUS "P" and CURRENCY "EUR" leaves "Open" and adds
  // "EUR". Spreading them the other way round would overwrite what was set before.
  prepare: (fm, row) => void Object.assign(fm.model.md, { ...row, ...fm.model.md }),
  ...more,
});
/** Pages that show their row. */
export const seen = {
  payable: view('FORM_EIPPRP_INVOICE_DET', 'CONT_EIPPRP_INV_DTLS'),
  receivable: view('FORM_REC_INVOICE', 'CONT_REC_INV_DTLS'),
  paid: view('FORM_PINVOICE_HIST_EIPP', 'CONT_PINVOICE_HIST'),
  received: view('FORM_RINVOICE_HIST_EIPP', 'CONT_RINVOICE_HIST'),
  items: view('FORM_EIP_INVOICE_ITEM', 'CONTAINER_EIP_INV_PAY_DTL'),
  orders: view('FORM_INVPO_SELLER_VIEW', 'CONTAINER_INVPO_SELLER'),
  issued: view('FORM_P_RNP_PURC_ORD', 'CONTAINER_P_RNP_PO', {
    fill: { SUPPLIER_CODE: 'SUPPLIER_ID', SUPPLIER_CIF: 'SELLER_CIF', CNR_PO_NO: 'PO_REF_NO' },
  }),
  ordered: view('FORM_R_RNP_PURC_ORD', 'CONTAINER_R_RNP_PUR_PO', {
    fill: { CORPORATE_NAME_PO_REC: 'SUPPLIER_NAME', PURCH_ORD_VALUE: 'GRAND_TOT_AMT' },
  }),
  sold: view('FORM_PO_SELL_ORDER', 'CONTAINER_PO_SELLER_DETAIL', {
    fill: { RELATIONSHIP_ID: 'PROGRAM_NAME', CORP_NAME: 'CORPORATE_NAME', SELLER_NAME: 'SUPPLIER_NAME' },
  }),
  invoiced: view('FORM_VIEWINVO_SELLER', 'CONTAINER_EIP_VW_INV_DET'),
  creditNote: view('EIP_FORM_CRDITNOT_DETAILS', 'EIP_CONT_CREDINOT_DETAILS', {
    fill: {
      CREDIT_NOT_TYPE: 'MEMO_TYPE',
      CREDIT_NOT_DUEDATE: 'MEMO_DUE_DATE',
      ...same('SUPPLIER_NAME', 'SUPPLIER_CODE', 'VA_NUMBER', 'PROGRAM_NAME', 'CURRENCY', 'STATUS'),
      // If both numbers are the same, the field shows the account number, otherwise the
      // programme's name. A missing value counts as an empty one in this comparison.
      PROGRAM_ID: ({ PROGRAM_ID, VA_NUMBER, PROGRAM_NAME }) => ((PROGRAM_ID ?? '') === (VA_NUMBER ?? '') ? VA_NUMBER : PROGRAM_NAME),
      CREDITNOT_REFE_NO: 'CREDIT_NOTE_REF_NUMBER',
      CREDITNOT_DATE: 'CREDIT_NOTE_DATE',
      CREDITNOT_AMOUNT: 'CREDIT_NOTE_AMOUNT',
      AVAILABL_AMOUNT: 'AVAILABLE_AMOUNT',
    },
  }),
};

/**
 * Each of these waits for the bank's answer before it opens a page. If the request fails, no page
 * opens and the caller gets the error.
 */
export const tell = {
  async changes(row: Row) {
    const { RESULT_VALUE } = await ask<{ RESULT_VALUE?: Row | Row[] }>(of('PAYINV', 'AMD_HIST', 'EIPPRP', 'EIPINQ'), 'HIST_VIEW', {
      SUPPLIER_CODE: row.SUPPLIER_CODE,
      BUYER_CODE: row.BUYER_CODE,
      RELATIONSHIP_ID: row.PROGRAM_ID,
      WCH_INVOICE_NUMBER: row.INVOICE_REF_NUMBER,
      INVOICE_NUMBER: row.INVOICE_NUMBER,
      INPUT_REFERENCE_NO: row.INVOICE_NUMBER,
    });
    // A single change may come as a bare row, so it is made into a list first.
    const record_data = entriesOf(RESULT_VALUE);
    // Without any changes no page opens at all, unlike the two functions below, which open theirs
    // with an empty list.
    if (record_data.length) await show('FORM_TRAN_AMENDHISTORY', 'CONT_TRAN_R_AMD', { record_data });
  },
  async presentedChanges({ INVOICE_NUMBER }: Row) {
    const record_data = await askRows(of('CNRINV', 'INFUP_AMHSEIP'), 'HISTEIP_VIEW', { INPUT_REFERENCE_NO: INVOICE_NUMBER });
    // The single fields show the first row, which is the latest change, while the whole list goes
    // along as `record_data`. With no rows, an empty object is picked from instead.
    const set = pick(record_data[0] ?? {}, same('DATE_OF_AMENDMENT', 'AMENDMEN_INFORMATION', 'AMENDMENT_REMARKS'));
    await show('FORM_EIP_AMEND_HIS', 'EIP_CONT_INVO_AMEND', { record_data }, set);
  },
  async orderChanges({ PURCHASE_ORDER_NUMBER }: Row) {
    const record_data = await askRows(of('CNRAMEND', 'PO_AMEND_EIP'), 'EIPHIST_VIEW', { INPUT_REFERENCE_NO: PURCHASE_ORDER_NUMBER });
    const set = pick(record_data[0] ?? {}, {
      // The default covers only a missing date; a null would be passed on as it is.
      EIP_AMD_DTE_FLD: ({ AMEND_DATE = '' }) => toUsersDate(AMEND_DATE),
      EIP_AMD_RMKS_FLD: 'AMEND_REMARKS',
      EIP_AMD_FRM_VAL: ({ FROM_VALUE = '' }) => formatBankText(FROM_VALUE),
      EIP_AMD_TO_VAL: ({ TO_VALUE = '' }) => formatBankText(TO_VALUE),
    });
    await show('FORM_EIP_PUR_VIEW_AMEND', 'CONTAINER_EIP_PO_AMEND', { record_data }, set);
  },
  async whyRejected({ SELLER_ID, PROGRAM_ID, INVOICE_REF_NUMBER }: Row) {
    // Only the first entry is used, even if the bank sends several.
    const [row] = await askRows(of('CNRBUYINV', 'EIP_REJ'), 'EIPHIST_VIEW', {
      SELLER_ID,
      RELATIONSHIP_ID: PROGRAM_ID,
      INPUT_REFERENCE_NO: INVOICE_REF_NUMBER,
    });
    await show('FORM_EIPINV_VIEW_REJECT', 'CONTAINER_EIP_VIEW_REJECT', {}, refusal('EIP', row));
  },
  async whyOrderRejected({ SUPPLIER_CODE, PROGRAM_ID, PO_NO }: Row) {
    // The bank wants the seller's code in BUYER_ID.
    const [row] = await askRows(of('CNRPUR', 'EIP_PO_REJ'), 'EIPHIST_VIEW', {
      BUYER_ID: SUPPLIER_CODE,
      RELATIONSHIP_ID: PROGRAM_ID,
      INPUT_REFERENCE_NO: PO_NO,
    });
    await show('FORM_EIPPO_VIEW_REJECT', 'CONTAINER_EIPPO_VIEW_REJ', {}, refusal('EIPPO', row));
  },
  /** Shows the last payment, and all payments below it. */
  async payments(row: Row) {
    const [last = {}] = await askRows(of('CNRINV', 'EPAY_DTLS'), 'GET_PAYMENT_DETAILS', { INVOICE_NUMBER: row.INVOICE_NUMBER });
    // The row is nested under RECORD_DATA because the loader of EIP_INV_PAYMENT_WIDGET above reads
    // the invoice number from there. Passed flat, the list of all payments would be asked for
    // without a number. If there is no last payment, the page opens all the same.
    await show(
      'EIP_PAYMENT_DTL',
      'EIP_PAYMENT_CONTAINER',
      { RECORD_DATA: { ...row } },
      {
        ...pick(last, {
          PAY_DATE: ({ PAYMENT_DATE = '' }) => toUsersDate(PAYMENT_DATE),
          PAY_MODE: 'PAYMENT_MODE',
          PAY_AMOUNT: 'PAYMENT_AMT',
          PAY_CURRENCY: 'PAYMENT_CCY',
          DYNAMIC_VIRTUAL_ACCOUNT: 'VIRTUAL_ACCOUNT',
          REMARKS: 'REMARKS',
        }),
      },
    );
  },
  async paper({ INVOICE_REF_NUMBER, INVOICE_NUMBER }: Row) {
    const { DETAIL = '' } = await ask<{ DETAIL?: string }>(of('EIPINVIR', 'CVIRINV', 'COLREC', 'CNREIPP'), 'INVOICE_DATA_TO_HOST', {
      INVOICE_REF_NUMBER,
    });
    // The invoice number takes the place of the window's blank title, and `markup` is the name
    // under which the window looks for the document.
    await openForm({ form: PAPER, container: PAPER, title: INVOICE_NUMBER, extra: { markup: DETAIL } });
  },
};
