/*
 * Connects the upload forms with the menu, with the modules that define them and with the lists of
 * saved files. Tables of openings hold each form's container and codes; the menu, the loader
 * registry and the handlers at the end are filled from them, so a new entry in a table reaches
 * several places at once. The form modules are loaded through import(), as some of them read these
 * tables while they load. Saved files are found again by product, sub-product and function code,
 * which therefore have to match the codes that the form sends.
 */
import { TRB } from '../../framework/core/bundles';
import { VFLR } from '../../framework/core/registries';
import { text, type Codes } from '../shell/ask';
import { openForm, workspaceMenu, type Opening } from '../shell/open';
import { EARH, openingSaved, signedWhenApproved, transactionForm, VARH } from '../shell/transactions';
import './lists';
import type { Row } from '../shell/form';

/**
 * Nothing is loaded until one of these functions is called. Several forms share a module, so they
 * also share its loader.
 */
const files = () => import('./payment-file');
const review = () => import('./review');
const imported = () => import('./imported');
const lines = () => import('./lines');
VFLR.registerFiles({
  FORM_FILE_UPLOAD: lines,
  FORM_SYNP_FUPLOAD: lines,
  FORM_FILE_TEMPLATE: lines,
  FORM_PAYMNT_FILE_UPLOAD: files,
  FRM_PAYROLL_SARIETEMP: files,
  FRM_PAYROLL_SWIFTTEMP: files,
  FORM_DOMESTIC_TEMPLATE: files,
  FORM_SWIFT_TEMPLATE: files,
  FORM_FILE_VER: review,
  FORM_FILE_VER_PAYROLL: review,
  FORM_FILE_VER_WPS: review,
  FORM_PAYROLL_DTL: review,
  FORM_REJREASON_FILEUPLOAD: review,
  FILEIMP_PENDSUB_PRECON: imported,
  FILEIMP_CONFIRM_FORM: imported,
});

/** Forms that send files need to know from which menu they were opened. */
const fromMenu: Opening['extra'] = (_row, call) => ({ configObject: call, MODE: 'init' });

const paymentFile = (kind: string, title: string): Opening & { form: string } => ({
  form: 'FORM_PAYMNT_FILE_UPLOAD',
  container: 'PAYMNT_UPLOAD_CONTAINER',
  exit: 'CANCEL',
  // A function, so that the text is looked up when the title is needed and not while this module
  // loads.
  title: () => text(title, TRB.CASH),
  set: { ...(kind && { SUBPRODUCT_CODE: kind }), FUNCTION_CODE: 'BULKUP' },
  extra: fromMenu,
});

export const kinds: Record<string, Opening & { form: string }> = {
  BULK_PAYMENT: paymentFile('BULKPAY', 'LBL_BULK_UPLOAD'),
  SAL_UPLOAD: paymentFile('SALPAY', 'LBL_FORM_PAYROLL_SARIE'),
  WPS_FILE_UPLOAD: paymentFile('WPSUP', 'LBL_WPS_UPLOAD'),
  CHEQUE_UPLOAD: paymentFile('CHQUPL', 'LBL_CHEQUE_UPLOAD'),
};
// The general form is added for the menu alone. It stays out of `kinds` because the handlers below
// need a sub-product from every entry there, and this one sets none.
workspaceMenu({ ...kinds, FILE_UPLOAD: paymentFile('', 'LBL_FILE_UPLOAD') });

interface FileForm extends Opening {
  form: string;
  /** The container of its summary. */
  confirmation: string;
  /**
   * Narrower than in a plain opening: both codes are required, since other code reads them without
   * a check.
   */
  set: { SUBPRODUCT_CODE: string; FUNCTION_CODE: string; TXN_TYPE?: string };
}
/**
 * Derives the summary's container from the form's: DOMESTIC_UPLOAD gives DOMESTIC_UPLOAD_CONF. The
 * type of transaction is set as a value and also handed over as `MENU`.
 */
const forOnly = (form: string, container: string, SUBPRODUCT_CODE: string, TXN_TYPE: string): FileForm => ({
  form,
  container,
  confirmation: `${container}_CONF`,
  exit: 'CANCEL',
  set: { SUBPRODUCT_CODE, FUNCTION_CODE: 'BULKUP', TXN_TYPE },
  extra: (_row, call) => ({ configObject: call, MODE: 'init', MENU: TXN_TYPE }),
});
/** Forms for a single way to pay, so that the user doesn't have to choose it. */
export const byCountry: Record<string, FileForm> = {
  DOMESTIC_UPLOAD: forOnly('FORM_DOMESTIC_UPLOAD', 'DOMESTIC_UPLOAD', 'BULKPAY', 'DOM'),
  INTERNATIONAL_UPLOAD: forOnly('FORM_INTERNATIONAL_UPLOAD', 'INTERNATIONAL_UPLOAD', 'BULKPAY', 'INT'),
  PAYROLL_SARIE_UPLOAD: forOnly('FORM_PAYROLL_SARIE', 'PAYROLL_SARIE_UPLOAD', 'SALPAY', 'DOM'),
  PAYROLL_SWIFT_UPLOAD: forOnly('FORM_PAYROLL_SWIFT', 'PAYROLL_SWIFT_UPLOAD', 'SALPAY', 'INT'),
};
/** Imports a file whose payments are sent one by one later. */
export const fileImport: FileForm = {
  form: 'FORM_FILE_IMPORT',
  container: 'CONT_FILE_IMPORT',
  confirmation: 'CONT_FILE_IMPORT_CONF',
  exit: 'CANCEL',
  set: { SUBPRODUCT_CODE: 'FILEIMP', FUNCTION_CODE: 'INIT' },
  extra: fromMenu,
};
// Takes the form names from the tables, so that an entry added to `byCountry` gets its loader
// without another change.
VFLR.registerFiles(Object.fromEntries([...Object.values(byCountry), fileImport].map(({ form }) => [form, files])));
workspaceMenu({ ...byCountry, FILE_IMPORT: fileImport });

export interface LibraryForm extends Opening {
  form: string;
  codes: Codes;
  /** Key of the question before the form is emptied. */
  question: string;
  /** This file adds to the list of beneficiaries; the others pay bills. */
  isGeneric?: boolean;
}
/**
 * The codes come in a fixed order: sub-product, function, page. The product is PAYMNT for all of
 * them.
 */
const forLibrary = (
  form: string,
  container: string,
  codes: readonly [subProduct: string, functionCode: string, page: string],
  question = 'LBL_CONFIRM_CLEAR',
): LibraryForm => ({
  form,
  container,
  codes: { product: 'PAYMNT', subProduct: codes[0], function: codes[1], page: codes[2] },
  question,
  exit: 'CANCEL',
  extra: fromMenu,
});
/**
 * `library.ts` defines one form for each entry. The handlers below compare with the `GEN_UPLOAD`
 * object itself, so pass that object on and not a copy.
 */
export const libraries: Record<string, LibraryForm> = {
  GEN_UPLOAD: { ...forLibrary('FORM_GEN_UPLOAD', 'CONTAINER_GEN_UPLOAD', ['BENEUP', 'CRBENUP', 'BENE_UPLD']), isGeneric: true },
  SADAD_UPLOAD: forLibrary('FORM_SADAD_UPLOAD', 'CONTAINER_SADAD_UPLOAD', ['BULKPAY', 'SDUP', 'SAD_UPLD']),
  SADADMOI_UPLOAD: forLibrary('FORM_SADADMOI_UPLOAD', 'CONTAINER_SADADMOI_UPLOAD', ['BULKPAY', 'MOIUP', 'MOI_UPLD'], 'CLEAR_MSG'),
};
const library = () => import('./library');
// The three names written out belong to forms without a menu entry: the details of a beneficiary
// file, the reason for its rejection, and the template.
VFLR.registerFiles(
  Object.fromEntries(
    ['FORM_BENEUPLOAD_DET', 'FORM_REJECT_REASON_BENE', 'FORM_LIBUP_TEMPLATE', ...Object.values(libraries).map(({ form }) => form)].map(
      (form) => [form, library],
    ),
  ),
);
workspaceMenu(libraries);

export const virtualAccounts = transactionForm({
  form: 'FORM_VA_UPLOAD',
  container: 'CONTAINER_VA_UPLOAD',
  codes: { product: 'CORESVS', subProduct: 'VASUPL', function: 'VAUPL', page: 'VIR_UPLD' },
  exit: 'CANCEL',
  mode: 'edit',
  rules: () => import('./by-entity'),
});
/**
 * The two invoice forms differ in form, container and sub-product. The sub-product is needed
 * twice, in the codes and among the values that are set.
 */
const invoiceFile = (form: string, container: string, subProduct: string) =>
  transactionForm({
    form,
    container,
    codes: { product: 'EIPPRP', subProduct, function: 'INPYUL', page: 'EIPINFUP' },
    exit: 'CANCEL',
    mode: 'edit',
    rules: () => import('./by-entity'),
    set: {
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_PRODUCT: 'EIPPRP',
      INPUT_SUB_PRODUCT: subProduct,
      PAGE_CODE_TYPE: 'INV_DET',
      PRODUCT_NAME: 'EIPPRP',
    },
  });
export const invoicesToCollect = invoiceFile('FORM_EIPP_UPLOAD', 'CONTAINER_EIPP_UPLOAD', 'EPFUPL');
export const invoicesToPay = invoiceFile('FORM_EIPP_PAY_UPLOAD', 'CONTAINER_EIPP_PAY_UPLOAD', 'PYFUPL');
/**
 * Both calls use the same form and container and differ in the function code alone. The result of
 * the first isn't kept, so that call counts for what `transactionForm` does when it runs.
 */
const forMarket = (functionCode: string) =>
  transactionForm({
    form: 'FORM_EIP_UPLOAD',
    container: 'CONTAINER_EIP_UPLOAD',
    codes: { product: 'EIP', subProduct: 'EIPFILUP', function: functionCode, page: 'EIP_INFUP' },
    exit: 'CANCEL',
    mode: 'edit',
    rules: () => import('./market'),
  });
/** Sends decisions on invoices. The approver sees which are accepted and which are not. */
forMarket('ACCINVUP');
export const marketFile = forMarket('PURCUP');
const byEntity = { VIRTUAL_ACCT_UPLOAD: virtualAccounts, EIPP_FILEUPLOAD: invoicesToCollect, EIPP_PAY_FILEUPLOAD: invoicesToPay };
// The menu gets copies with an `extra` of their own, which leaves the exported openings as they
// were. Unlike `fromMenu`, it passes no `MODE`.
workspaceMenu(
  Object.fromEntries(
    Object.entries(byEntity).map(([key, opening]) => [
      key,
      { ...opening, extra: (_row, call) => ({ configObject: call }) } satisfies Opening,
    ]),
  ),
);

// Approvers see a file's lines. A rejected file is corrected in its form, or replaced by another.
const look = async (row: Row): Promise<void> => {
  // Both modules are fetched side by side, and not before somebody looks at a file.
  const [{ fileDetails }, { showDetails }] = await Promise.all([review(), import('../activity/details')]);
  await showDetails(fileDetails(row), row);
};
/**
 * `fill` has the form's field on the left and the row's column on the right. These rows call the
 * reference `TXN_REF_NUM`, while the lists of beneficiary files call it `BENE_REFERENCE_NO`.
 */
const beneficiariesRead: Opening = {
  form: 'FORM_BENEUPLOAD_DET',
  container: '',
  mode: 'view',
  fill: { REF_NO: 'TXN_REF_NUM', UPLOAD_BY: 'MAKER_NAME', UPLOAD_DATE: 'OD_MAKER_DATE', NO_OF_REJECT_TXN: 'NO_OF_FAILD_TXN' },
};
/**
 * Brings both kinds of table into one shape: BULK_PAYMENT gives BULKPAY and BULKUP, GEN_UPLOAD
 * gives BENEUP and CRBENUP. The forms in `byCountry` are left out because they send the same pairs
 * as BULK_PAYMENT and SAL_UPLOAD, so their saved files open in the general form.
 */
const sentWith: [subProduct: string, functionCode: string, opening: Opening][] = [
  ...[...Object.values(kinds), fileImport].map((opening): [string, string, Opening] => [
    opening.set!.SUBPRODUCT_CODE,
    opening.set!.FUNCTION_CODE,
    opening,
  ]),
  ...Object.values(libraries).map((opening): [string, string, Opening] => [opening.codes.subProduct, opening.codes.function, opening]),
];
// For each pair, one handler opens the saved file for editing and the other shows it.
for (const [subProduct, functionCode, opening] of sentWith) {
  EARH.registerHandler('PAYMNT', subProduct, functionCode, (row: Row) => openForm(openingSaved(opening, 'edit'), row));
  // For beneficiaries the handler returns an opening for its caller to use; `look` shows the
  // details itself and returns nothing.
  VARH.registerHandler('PAYMNT', subProduct, functionCode, opening === libraries.GEN_UPLOAD ? () => beneficiariesRead : look);
  // The key joins the three codes, as in PAYMNT_SALPAY_BULKUP. Files of beneficiaries are not
  // added.
  if (opening !== libraries.GEN_UPLOAD) signedWhenApproved.add(`PAYMNT_${subProduct}_${functionCode}`);
}
