/*
 * Takes in a file of payments through the shared handlers for such files, but on confirmation
 * turns its good lines into separate drafts instead of passing the file on as one. The steps
 * depend on each other through the ledger: SUBMIT_FILE stores the file with its lines,
 * CONFIRM_SUBMIT makes the drafts and deletes the file's transaction, and SUBMIT_IMPORT sends the
 * drafts that the user has chosen. IMPORTED_WITH in a draft's data ties it to its file and brings
 * it into the list of imported payments.
 */
import { accountLabel } from '../account-label';
import { findAccount } from '../booking';
import { container, currencyFrom, form, list, type Codes } from '../build';
import { chosenRows } from '../chosen-rows';
import { timeText } from '../dates';
import { refuse } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import { refuseSignature } from '../signature';
import {
  findTransaction,
  moveTransaction,
  saveTransaction,
  transactionRow,
  visibleTo,
  type Fields,
  type Transaction,
} from '../transactions';
import { isAsRead } from '../unconfirmed';
import { words, type Pair } from '../words';
import { sendEach } from './each';
import { paymentFiles, uploadLimits } from './files';
import { beginUpload, itemsWith, templateDetails, templateAnswers, uploadForm } from './payment-file';

// A file whose payments become drafts of their own, to be sent together or one by one.

const codes: Codes = ['PAYMNT', 'FILEIMP', 'INIT', 'BLK_UPLOAD'];
const name: Pair = ['Import of payments', 'استيراد مدفوعات'];
/**
 * Counts good lines only, and the limit itself is still allowed: 500 pass, 501 are refused. A file
 * of 600 lines with 120 faulty ones leaves 480 and passes.
 */
const mostPayments = 500;
/**
 * The kind that drafts are saved under and later sent with. Both steps share it, so that a draft
 * keeps its codes when it leaves.
 */
const transfer = {
  product: 'PAYMNT',
  subProduct: 'BKSRNT',
  functionCode: 'CRRNTS',
  name: words('Domestic transfer', 'تحويل محلي'),
  formId: 'FORM_PAYMNT_CRRNTS',
};

/**
 * The sub-product becomes part of the reply keys, such as "SUBMIT_FILE FILEIMP", so it must match
 * the keys used in the share below. The function code is given because paymentFiles would
 * otherwise take BULKUP.
 */
const kept = paymentFiles({
  formId: 'FORM_FILE_IMPORT',
  subProduct: codes[1],
  functionCode: codes[2],
  name,
  isWhole: templateDetails.isWhole,
});

/** Says where the payments are: a user who read only that the file is gone would import it again, and pay everybody twice. */
const result = words(
  'Its payments stand under “Files”, “Imported” until you send them.',
  'تبقى مدفوعاته في «الملفات»، «المستوردة» حتى ترسلها.',
);

/**
 * Takes the place of the shared confirmation, which checks a signature first. None is checked
 * here, as the payments only become drafts; sendChosen checks it before they go out. All refusals
 * come before the first draft is saved, so a refused import leaves no part of its payments behind.
 */
const makeDrafts: Answer = (call) => {
  const { params, ledger, user } = call;
  const file = findTransaction(ledger, user, params.INPUT_REFERENCE_NO);
  // One refusal covers three cases: no transaction found, as undefined isn't "DR" either, one that
  // is no longer a draft, and a draft without lines, which didn't come from a file.
  if (file?.status !== 'DR' || !file.lines) return refuse('UNKNOWN_TXN');
  if (!isAsRead(call, file)) return refuse('ERR_CONCR_ACCESS');
  const good = file.lines.filter(({ FAULT }) => !FAULT);
  if (good.length > mostPayments) {
    return refuse('INVALID_DATA', {
      ERR_MESS: [
        words(
          `An import can hold at most ${mostPayments} payments. Send larger files as one.`,
          `يمكن استيراد ${mostPayments} دفعة كحد أقصى. أرسل الملفات الأكبر دفعة واحدة.`,
        ),
      ],
    });
  }
  // The number was stored from the account found when the file was read, hence the assertion. If
  // the account were gone, the next line would throw before any draft exists.
  const debit = findAccount(ledger, user.gcif, file.data.INPUT_DEBIT_ACC_NO)!;
  const { currency } = debit;
  for (const { ACCOUNT, NAME, AMOUNT } of good) {
    // Both amounts and both currencies are the same, since nothing is converted: a line of 250.00
    // from a euro account gives 250.00 EUR on each side. Account, day and narration come from the
    // file, so its drafts share them; payee and amount come from the line.
    saveTransaction(ledger, user, 'DRAFT_TXN', transfer, {
      IMPORTED_WITH: file.reference,
      PAYMENT_MODE: transfer.subProduct,
      payee_type: 'New',
      BENE_AC_NAME: NAME,
      BENE_AC_NO: ACCOUNT,
      SI_OPTION: 'No',
      AMOUNT_TYPE: 'D',
      INPUT_DEBIT_ORG_ACC_NO: accountLabel(debit),
      INPUT_DEBIT_ACC_NO: debit.number,
      INPUT_DEBIT_CURRENCY: currency,
      INPUT_DEBIT_AMOUNT: AMOUNT,
      INPUT_CREDIT_AMOUNT_CURR: currency,
      INPUT_CREDIT_AMOUNT: AMOUNT,
      INPUT_VALUE_DATE: file.data.INPUT_VALUE_DATE,
      payRef: file.data.PAY_NARRATION ?? '',
    });
  }
  // Comes after the loop, which still needs the file's data. Without this step the file would
  // stand beside its own drafts, for the same payments.
  moveTransaction(ledger, user, 'DEL_TXN', { TXN_REF_NUM: file.reference, INPUT_VER_NO: file.version });
  file.result = result;
  // The status "DR" is that of the new drafts, not of the file, which has just been deleted.
  return {
    success: 'true',
    INPUT_REFERENCE_NO: file.reference,
    INPUT_TXN_STATUS: 'DR',
    HEADER_VALUE: { TXN_PROCESS_DATE_TIME: timeText(new Date()) },
  };
};

const isImported = ({ status, data }: Transaction): boolean => status === 'DR' && Boolean(data.IMPORTED_WITH);
/**
 * Even somebody who may see the draft doesn't get it listed here unless they made it. The new
 * STATUS follows the spread to replace the row's own, and changes the answer only: the ledger
 * keeps "DR", which isImported relies on.
 */
const waiting: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => isImported(each) && each.maker === user.id && visibleTo(user, each))
    // "RR": the payment can be sent once the user has signed it.
    .map((each) => ({ ...transactionRow(each), STATUS: 'RR', INPUT_DEBIT_COUNTRY_COD: 'DE' }));

/**
 * References that aren't found drop out without a message, and the others still go. INPUT_VER_NO
 * is the version the window sent, not the draft's present one, and replaces any in the stored
 * data.
 */
const sendChosen: Answer = (call) => {
  const chosen = chosenRows(call.params.SELECTED_RECORDS).flatMap(({ TXN_REF_NUM, INPUT_VER_NO }) => {
    const draft = findTransaction(call.ledger, call.user, TXN_REF_NUM);
    return draft
      ? [{ kind: { ...transfer, name: draft.name }, data: { ...draft.data, INPUT_REFERENCE_NO: TXN_REF_NUM, INPUT_VER_NO } }]
      : [];
  });
  // The signature is checked once for the whole choice and before anything is sent. After that
  // each payment stands alone: if one of three is refused, the other two still go, and RECORDS has
  // three entries.
  return refuseSignature(call, 'PAYMNT') ?? (chosen.length ? sendEach(call, chosen) : refuse('UNKNOWN_TXN'));
};

/**
 * In the replies, the order matters: the shared handlers are spread first, so that the entries for
 * SUBMIT_FILE and CONFIRM_SUBMIT after them win. Moved below, the spread would bring back the
 * confirmation of the file as a whole.
 */
export const imports: Share[] = [
  ...uploadForm('FORM_FILE_IMPORT', 'CONT_FILE_IMPORT', 'CONT_FILE_IMPORT_CONF', ['Import a file', 'استيراد ملف'], itemsWith([], [])),
  form({
    id: 'FILEIMP_PENDSUB_PRECON',
    title: ['Send these payments', 'إرسال هذه المدفوعات'],
    items: [
      ['WIDGETPANEL', 'ACT_SUMRY_PRECON_WIDGET', undefined, { widgetId: 'WGT_ASW_MULTI_PRECON' }],
      ['HIDDEN', 'STATUS'],
    ],
  }),
  container({
    id: 'FILEIMP_PRECONF_ID',
    form: 'FILEIMP_PENDSUB_PRECON',
    codes,
    exit: 'CANCEL',
    buttons: { SUBMIT: { label: ['Send', 'إرسال'], needs: 'SAVE_TXN' } },
  }),
  container({ id: 'CONT_TRAN_SUM_DETAILS', form: 'FORM_PAYMNT_CRRNTS', codes, exit: 'CLOSE', buttons: {} }),
  list({
    widget: 'WGT_IMP_FILE_CARDPAY',
    title: ['Imported payments', 'مدفوعات مستوردة'],
    rows: waiting,
    columns: [
      ['TXN_TO', ['To', 'إلى']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['TXN_TO_ACC', ['Account', 'الحساب']],
      ['TXN_DATE', ['On', 'في'], 'date'],
    ],
    menu: { EDIT_SAVEDRAFT_VIEW: ['Change', 'تعديل'], DELETE_ACTIVITY_LIST: { label: ['Delete', 'حذف'], needs: 'DEL_TXN' } },
    more: {
      FLD_SELECTION_TYPE: 'MULTIPLE',
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: [
          { FLD_BBAR_BTN_ID: 'SUBMIT', FLD_BTN_DISPLAY_NM: 'SEND_IMPORTED', FLD_CHANNEL_ID: '1,5', ACTION_CODE: 'SAVE_TXN' },
        ],
        NEGATIVE_BUTTONS: [],
      },
    },
  }),
  {
    functions: {
      FILEIMP: { PRODUCT: 'PAYMNT', SUBPROD: 'FILEIMP', FUNCTION: 'INIT' },
      // All files of payments are confirmed under this code.
      FILEIMP_UP: { PRODUCT: 'PAYMNT', SUBPROD: 'FILEIMP', FUNCTION: 'BULKUP' },
      FILEIMP_FLAG: { PRODUCT: 'PAYMNT', SUBPROD: 'FILEIMP', FUNCTION: 'VSBLTY' },
    },
    replies: {
      ...kept,
      // Its payments leave one by one, as if they had been typed: the file itself costs nothing.
      'SUBMIT_FILE FILEIMP': (call) => {
        const reply = kept['SUBMIT_FILE FILEIMP'](call) as Fields;
        // An answer without DETAIL, such as a refusal, passes unchanged. Otherwise the list of
        // charges is emptied: for ten good lines the shared handler would list 500, 20 and 10
        // cents.
        return reply.DETAIL ? { ...reply, DETAIL: { ...(reply.DETAIL as Fields), TXN_CHARGES: {} } } : reply;
      },
      ...templateAnswers('FILEIMP'),
      'CONFIRM_SUBMIT FILEIMP': makeDrafts,
      'SUBMIT_IMPORT FILEIMP': sendChosen,
      'INIT_ACTION FILEIMP': () => ({ ...beginUpload(), FILE_LENGTH: '30' }),
      'INIT_FILE FILEIMP': (call) => ({ ...beginUpload(), ...uploadLimits(call) }),
      'GET_TXN_CHRG_DTLS TXN_CHRG': () => ({ success: 'true', TXN_CHARGES: {} }),
    },
    texts: {
      CASH: {
        TXT_MSG_FILEIMP: name,
        TXN_EDIT_MSG_FILEIMP: [
          'The payments of the file are drafts now. Send them from “Files”, “Imported”.',
          'أصبحت مدفوعات الملف مسودات. أرسلها من «الملفات»، «المستوردة».',
        ],
        ERR_MULTI_COUNTRY_SUBMIT: ['Choose payments from accounts in one country.', 'اختر مدفوعات من حسابات في بلد واحد.'],
      },
      COMMON: {
        ERR_PAYMNT_FILE_NAME_LENGTH: ['The file’s name may have at most {0} characters.', 'يمكن أن يتكون اسم الملف من {0} حرفاً كحد أقصى.'],
      },
      CUSER: {
        MSG_NO_RECORD_SELECTED: ['Choose at least one payment first.', 'اختر دفعة واحدة على الأقل.'],
        ERR_MULTI_COUNTRY_SUBMIT: ['Choose payments from accounts in one country.', 'اختر مدفوعات من حسابات في بلد واحد.'],
      },
      PELMOR: { SEND_IMPORTED: ['Send', 'إرسال'] },
    },
  },
];
