/*
 * Empties a transaction's form once the user has agreed in a dialog. `clearTransactionForm` finds
 * a function by the form's ID and hands it the button's configuration; that function asks through
 * `askUser` and passes the clearing step as the callback. `question` and `warning` build these
 * functions and differ in the kind of dialog and in where its texts come from. Some clearing steps
 * reset the form as a whole. Others empty named fields and may then set defaults or enable fields
 * again, in that order, as emptying would undo a default.
 */
import { TRB } from '../core/bundles';
import { askUser } from './dialogs';
import type { ActionButtonConfig } from './action-button';
import type { FormManager } from './manager';

type Names = readonly string[];
type Clear = (formObj: FormManager) => void;
type ClearWindow = (config: ActionButtonConfig) => void;

/**
 * `message` is a key of the bundle, not a text: with TRB.CASH and 'ERR_MSG_CLEAR' the user reads
 * what that bundle holds under ERR_MSG_CLEAR.
 */
const question =
  (bundle: string, message: string, clear: Clear): ClearWindow =>
  ({ formObj }) => {
    // Looked up at the press: the table of windows is built when the module loads, and a lookup
    // there would fix the texts at that moment.
    const texts = TRB.getBundle(bundle);
    const wording = { title: texts.LBL_MESSAGE, message: texts[message] };
    askUser({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', ...wording }, () => clear(formObj));
  };

/**
 * Takes no bundle or key, since the forms that use it share these two texts.
 */
const warning =
  (clear: Clear): ClearWindow =>
  ({ formObj }) => {
    const { LBL_WIN_CLEAR_DIALOG: title, LBL_WIN_CLEAR_WARNING: message } = TRB.getBundle(TRB.TRADE);
    askUser({ dialogType: 'WARNING', title, message }, () => clear(formObj));
  };

/** Came back from its confirmation: its boxes keep their state. */
const isReopened = ({ additionalConfig }: FormManager): boolean => additionalConfig?.BACK_CONFIRM === 'Y';

const clearMarks = (formObj: FormManager, names: Names): void => names.forEach((name) => formObj.clearInvalid(name));

/** Empties fields, their boxes too unless the form was reopened. */
function emptyFields(formObj: FormManager, names: Names): void {
  // Two passes, as the second argument of `clearValues` decides whether boxes are meant. A
  // reopened form gets the first pass only, yet loses its marks and uploads all the same.
  formObj.clearValues(names, false);
  if (!isReopened(formObj)) formObj.clearValues(names, true);
  clearMarks(formObj, names);
  formObj.resetUploadPanel();
}

/** What the user can type. The form also shows what the bank already has, and must send it along. */
function emptyForm(formObj: FormManager): void {
  formObj.reset();
  formObj.resetUploadPanel();
}

/**
 * TI_DISC and TENOR aren't in this list, so `clearDeposit` treats them by name.
 */
const deposit = [
  'PPL_ACC_NUM',
  'SERVICE_CATEGORY',
  'MIN_TENOR',
  'MATURITY',
  'CHECK_SAME_FUND_ACC',
  'TIDE_RADIO',
  'INPUT_DEBIT_ORG_ACC_NO',
  'YEARS',
  'MATURITY_DATE',
  'INPUT_DEBIT_CURRENCY',
  'MAX_TENOR',
  'ACC_NAME',
  'PPL_ACC_NAME',
  'PPL_ALIAS_NAME',
  'MONTHS',
  'ACC_ALIAS_NAME',
  'MIN_AMT',
  'INPUT_DEBIT_AMOUNT',
  'RATE',
  'DEP_INS_CHECK',
  'MAX_AMT',
  'SERVICE_CCY',
  'DAYS',
  'BOOKING_DATE',
  'INT_ACC_NUM',
  'INT_ACC_NAME',
  'ACC_TYPE',
  'BRANCH',
  'INT_ALIAS_NAME',
  'AVAIL_BALANCE',
  'STATUS_OF',
  'AUTO_RENEW',
  'REMARKS',
  'AVAILABLE_CREDIT',
];
const guaranteeAmendment = [
  'NARRATION',
  'ABG_DEBIT_ACC_NO',
  'ATTACH_GOODS_PO',
  'ATTACH_OTHER',
  'ATTACH_DETAILS',
  'ATTACH_TENDER_BIDDING',
  'AMEND_ATTACH_SALES',
  'INCRESE_AMT',
  'DECRESE_AMT',
  'NEW_AMEND_AMT',
  'AMEND_NEW_EXP_DATE',
  'AMD_DELV_INS',
];
/**
 * Goes to `emptyFields` as a whole: a name added here loses its value and its error mark, and its
 * box where the form wasn't reopened.
 */
const shippingGuarantee = [
  'SHIP_TYPES_RULES_1',
  'NAME_ADD_SHIP',
  'LC_COLL_REF',
  'INV_REF',
  'INV_VALUE',
  'GOODS_DESCTN',
  'BILL_LAD_NO',
  'CONT_NO',
  'VESS_NAME',
  'VOG_NO',
  'PORT_LOAD',
  'PORT_DISCH',
  'SHIP_MARKING_NO',
  'SG_DEBIT_ACC_NO',
  'DISCL_TEXT',
  'ATTCH_DET',
  'ATTACHE_REF_NO',
  'MODE_SHIP_SEA',
  'MODE_SHIP_AIR',
  'AGREE_CONDITION',
  'RIM_SHIPPING_GUA',
];
const creditAmendment = [
  'BG_DEBIT_ACC_NO',
  'INCRSE_LC_AMT',
  'DECRSE_LC_AMT',
  'NEW_LC_AMT',
  'NEW_TOLERANCE_CMP_M',
  'NEW_TOLERANCE_CMP_P',
  'NEW_ADD_AMT_COVRD',
  'ALC_NEW_EXP_DATE',
  'NEW_LTST_DATE_SHIP',
  'NEW_PORT_OF_LOAD',
  'NEW_PORT_OF_DISCHRG',
  'NEW_AMD_SHIP_PERIOD',
  'ALC_ATTACHMENT_DLS',
  'ALC_NARTION',
  'NEW_PLACE_DESTINATION',
  'NEW_PLACE_OF_FINAL_DEST',
  'LC_BENF_CONSENT_REQ',
  'ALC_AGREE_TERMS',
];

/**
 * Brings the form back to set defaults, not to nothing. Unlike `emptyFields` it doesn't ask
 * whether the form was reopened, so the DEP_INS_CHECK box is emptied in either case.
 */
function clearDeposit(formObj: FormManager): void {
  formObj.clearValues(deposit, false);
  formObj.clearValues(['DEP_INS_CHECK'], true);
  // Must follow the emptying: CHECK_SAME_FUND_ACC is in the list and would lose this value again.
  formObj.model.setValue('CHECK_SAME_FUND_ACC', 'CHECK_SFA');
  formObj.model.setValue('TI_DISC', 'DISC');
  formObj.setVisibleFields(['FORM_CHECK_SAME_FUND'], false);
  // The two go together: the maturity date is locked while the tenor is open for input.
  formObj.setEnabledFields(['MATURITY_DATE'], false);
  formObj.setEnabledFields(['TENOR'], true);
  clearMarks(formObj, ['BOOKING_DATE', 'INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_ORG_ACC_NO', 'SERVICE_CATEGORY']);
}

function clearGuaranteeAmendment(formObj: FormManager): void {
  formObj.resetUploadPanel();
  formObj.clearValues(guaranteeAmendment, false);
  // Outside the list because it needs the pass for boxes. It is emptied even in a reopened form.
  formObj.clearValues(['AMEND_AGREE_ACK'], true);
  formObj.setEnabledFields(['INCRESE_AMT', 'DECRESE_AMT'], true);
  clearMarks(formObj, ['ABG_DEBIT_ACC_NO', 'RIM']);
}

function clearCreditAmendment(formObj: FormManager): void {
  emptyFields(formObj, creditAmendment);
  // Both amounts are opened again, whichever of them was locked before.
  formObj.setEnabledFields(['DECRSE_LC_AMT', 'INCRSE_LC_AMT'], true);
}

/**
 * Which boxes the user may tick afterwards depends on the type of the bill, which this function
 * reads but doesn't empty.
 */
function clearCollectionBill(formObj: FormManager): void {
  formObj.resetUploadPanel();
  formObj.clearValues(['CHRG_ACCOUNT', 'ATTACH_DETAILS', 'RIM_SETTLE_LC_COL_BILL'], false);
  formObj.model.setValue('STL_BILL_INC', '');
  // One pass, not two as in `emptyFields`: a reopened form passes false here, any other form true.
  formObj.clearValues(['PAY_BILL', 'ACCPT_BILL', 'REJCT_BILL'], !isReopened(formObj));
  formObj.clearValues(['SLB_ACK_AGREE'], true);
  clearMarks(formObj, ['STL_BILL_INC', 'CHRG_ACCOUNT', 'RIM_SETTLE_LC_COL_BILL']);
  // Two spellings count as payment. 'Doc. against PaymentDP' opens PAY_BILL and REJCT_BILL and
  // locks ACCPT_BILL; any other type, or none, opens ACCPT_BILL and REJCT_BILL and locks PAY_BILL.
  const isPaid = ['Doc. against Payment', 'Doc. against PaymentDP'].includes(formObj.model.getValue('SCB_BILL_TYPE') ?? '');
  formObj.setEnabledFields([isPaid ? 'PAY_BILL' : 'ACCPT_BILL', 'REJCT_BILL'], true);
  formObj.setEnabledFields([isPaid ? 'ACCPT_BILL' : 'PAY_BILL'], false);
}

function clearExportAssignment(formObj: FormManager): void {
  formObj.clearValues(['ACC_NUM', 'RIM_CONFIRMLC'], false);
  clearMarks(formObj, ['ACC_NUM', 'RIM_CONFIRMLC']);
  // The boxes follow the same rule as those of a collection bill: the flag is false once the form
  // came back from its confirmation.
  formObj.clearValues(['ADD_COFI', 'AGREE'], !isReopened(formObj));
}

/** Each asks first; a "no" changes nothing. */
const clearWindows = {
  scfAmendClearWindow: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
  clearPayInvWindow: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
  recpayAmendInvClearWindow: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
  clearFundRedemptionForm: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
  clearFundSubscriptionForm: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
  depositClearWindow: question(TRB.CASH, 'ERR_MSG_CLEAR', clearDeposit),
  clearBGAForm: question(TRB.TRADE, 'CLEAR_MESSAGE', clearGuaranteeAmendment),
  clearImportLCForm: warning(emptyForm),
  clearShippingGauranteeForm: warning((formObj) => emptyFields(formObj, shippingGuarantee)),
  clearAmendLCForm: warning(clearCreditAmendment),
  clearBGForm: warning(emptyForm),
  clearSettleLCForm: warning(emptyForm),
  clearSettleLCCollectionForm: question(TRB.TRADE, 'LBL_ERR_MSG_CLEAR', clearCollectionBill),
  clearConfirmLCForm: warning(clearExportAssignment),
  clearPayform: question(TRB.CASH, 'ERR_MSG_CLEAR', emptyForm),
};

/**
 * Forms may share a window, as FORM_SCF_PO_AMD and FORM_RNP_PO_AMD do. An ID that is missing here
 * gets `clearPayform`, which resets the whole form, so a form needs an entry only where that isn't
 * enough.
 */
const windowsByForm = new Map<string, ClearWindow>(
  Object.entries({
    FORM_SCF_PO_AMD: clearWindows.scfAmendClearWindow,
    FORM_RNP_PO_AMD: clearWindows.scfAmendClearWindow,
    FORM_EIPP_PAYINV: clearWindows.clearPayInvWindow,
    FORM_RP_AMEND_INV: clearWindows.recpayAmendInvClearWindow,
    FUND_REDEMPTION: clearWindows.clearFundRedemptionForm,
    FUND_SUBSCRIPTION: clearWindows.clearFundSubscriptionForm,
    FORM_INVEST_DEPOSIT_BOOK: clearWindows.depositClearWindow,
    FORM_BANK_GUARANTEE_AMM: clearWindows.clearBGAForm,
    FORM_IMPORT_LC: clearWindows.clearImportLCForm,
    FORM_SHIPPING_GUARANTEE: clearWindows.clearShippingGauranteeForm,
    FORM_IMPORT_LC_AMEND: clearWindows.clearAmendLCForm,
    FORM_BANK_GUARANTEE: clearWindows.clearBGForm,
    FORM_SETTLE_LC_BILL: clearWindows.clearSettleLCForm,
    FORM_SETTLE_COLLCTN_BILL: clearWindows.clearSettleLCCollectionForm,
    FORM_EXPORT_ASSIGNMENT: clearWindows.clearConfirmLCForm,
  }),
);

/** Empties a transaction's form, in the way that the form needs. */
export const clearTransactionForm: ClearWindow = (config) =>
  (windowsByForm.get(config.formObj.formId) ?? clearWindows.clearPayform)(config);
