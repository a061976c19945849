/*
 * Reads an uploaded file of beneficiaries line by line, keeps it as a transaction with a verdict
 * on each line, and later turns the good lines into beneficiaries. register parses the stored
 * file, judges its lines against one growing set of known accounts and names, submits through kept
 * and hangs the lines on the new transaction. The BENEUP CRBENUP effect takes up those same lines
 * and checks them again before it registers anybody. Lists of bills go another way: bills borrows
 * the answers for payment files and puts them under a page code of its own. The rest declares the
 * forms, containers, lists and texts that show all this.
 */
import { waitsFor } from '../approvals';
import { confirmButtons, container, fileButtons, form, list, needed, workspaceMenu, type Codes, type Item } from '../build';
import { unspaced } from '../data/accounts';
import { isAccount, thisBank } from '../data/banks';
import { bankFields } from '../data/beneficiaries';
import { people } from '../data/companies';
import { decimalPlaces } from '../money';
import { effects } from '../effects';
import { keepBeneficiary } from '../payments/library';
import { hidden } from '../payments/sections';
import type { Ledger } from '../ledger';
import type { Params } from '../portal-env';
import { refuse } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import { findTransaction, statusNames, visibleTo, type Fields, type FileLine, type Status, type Transaction } from '../transactions';
import { unconfirmed } from '../unconfirmed';
import { words, Words, type Pair } from '../words';
import { paymentFiles, uploadLimits } from './files';
import { about, beginUpload, counted } from './payment-file';
import { isAccountNumber, recordsIn } from './read';

// Files that fill the list of beneficiaries, or pay a list of bills.

const codes: Codes = ['PAYMNT', 'BENEUP', 'CRBENUP', 'BENE_UPLD'];
/**
 * Serves twice: spread into words() it names the transaction, and as a plain pair it is the text
 * TXT_MSG_CRBENUP.
 */
const name: Pair = ['File of beneficiaries', 'ملف مستفيدين'];

/**
 * faultIn returns one of these or undefined, so a line carries at most one reason. The Words
 * object itself is stored as FAULT and shown in the Problem column of the line list.
 */
const faults: Record<string, Words> = {
  name: words('The name is missing or too long', 'الاسم غير موجود أو طويل جداً'),
  account: words('There is no such account number', 'رقم الحساب غير صحيح'),
  bank: words('The bank knows no such code', 'لا يعرف البنك هذا الرمز'),
  currency: words('There is no such currency', 'العملة غير صحيحة'),
  known: words('You have registered them already', 'سبق تسجيل هذا المستفيد'),
  sameName: words('Somebody with another account has this name already', 'هذا الاسم مسجل لمستفيد آخر بحساب مختلف'),
};
/** The file as its form shows it when the request is taken up again. */
const asSent = ({ FILE_NAME, ACTUAL_NAME, ATTACH_FILE_REFNO, FILE_SIZE }: Params): Fields => ({
  FILEUPLOAD_NAME: [
    { state: 'done', filename: ACTUAL_NAME, enryptedFileName: FILE_NAME, attachmentRefNumber: ATTACH_FILE_REFNO, filesize: FILE_SIZE },
  ],
});

/** No two have one name, or somebody pays the wrong one. */
const called = (name: unknown): string => `name ${String(name).toLowerCase()}`;

/** A British account isn't at a German bank. Here some have the short number. */
const isAccountAt = ({ BENE_IDEN_CODE, COUNTRY_CODE }: Fields, account: string): boolean =>
  (BENE_IDEN_CODE === thisBank && isAccountNumber(account)) || isAccount(String(COUNTRY_CODE), account);

/** Why the bank doesn't take somebody into the list. */
function faultIn({ NAME, ACCOUNT, CURRENCY }: Fields, bank: Fields, known: Set<unknown>): Words | undefined {
  // The order of the checks matters: the first one that fails gives the reason, and the later ones
  // lean on the earlier. Fields may be of any type, hence the conversion to strings.
  const [name, account] = [String(NAME), String(ACCOUNT)];
  // A name of 35 characters passes, one of 36 doesn't. A line with no cells has an empty name and
  // stops here.
  if (!name || name.length > 35) return faults.name;
  // Has to come before the account check, which needs the bank's code and country to tell what a
  // valid number looks like.
  if (!bank.BENE_IDEN_CODE) return faults.bank;
  if (!isAccountAt(bank, account)) return faults.account;
  // hasOwn looks at the table's own keys only. With a plain lookup or "in", a cell that says
  // "toString" would be found on the prototype and pass for a currency.
  if (!Object.hasOwn(decimalPlaces, String(CURRENCY))) return faults.currency;
  // The set holds account numbers as unspaced returns them, so the number must go through it here
  // too, or one typed with other spacing could slip by.
  if (known.has(unspaced(account))) return faults.known;
  // Reached only when the account is new, so a name that is found belongs to another account. Case
  // doesn't count: "Acme" and "ACME" both give the key "name acme". The prefix keeps names apart
  // from account numbers in the same set.
  return known.has(called(name)) ? faults.sameName : undefined;
}

/** Name, account, code of the bank, currency. */
function readLine(
  { line, cells: [NAME = '', ACCOUNT = '', bank = '', CURRENCY = ''] }: { line: number; cells: string[] },
  known: Set<unknown>,
): FileLine {
  // The cell holds just the bank's code. faultIn recognises an unknown bank by the lack of
  // BENE_IDEN_CODE in what comes back.
  const found = bankFields(bank);
  const FAULT = faultIn({ NAME, ACCOUNT, CURRENCY }, found, known);
  if (!FAULT) known.add(unspaced(ACCOUNT)).add(called(NAME));
  // BANK is for people to read and falls back to the typed code when the bank has no name.
  // BANK_CODE keeps the code as typed, because the effect looks the bank up by it again. AMOUNT is
  // blank since nobody is paid.
  return { LINE_NO: String(line), NAME, ACCOUNT, AMOUNT: '', CURRENCY, FAULT, BANK: found.BANK_NAME ?? bank, BANK_CODE: bank };
}

/**
 * One set holds two kinds of keys, accounts and names, for one company's beneficiaries only.
 * Anything with a gcif will do for the company: register passes the user, the effect passes the
 * transaction. Each call builds a new set, so readLine may add to it without touching the ledger.
 */
const registered = ({ beneficiaries }: Ledger, company: { gcif: string }): Set<unknown> =>
  new Set(
    beneficiaries.filter(({ gcif }) => gcif === company.gcif).flatMap(({ data }) => [unspaced(data.ACCOUNT_NO), called(data.ALIAS_NAME)]),
  );

/**
 * The answers for this form, by action and sub-product. register wraps the one for SUBMIT BENEUP,
 * and the whole set is also spread into the replies at the end of library.
 */
const kept = unconfirmed({ formId: 'FORM_GEN_UPLOAD', codes, name: words(...name) });
const register: Answer = (call) => {
  const { params, ledger, user } = call;
  const stored = ledger.files.get(params.FILE_NAME);
  // Covers two cases at once: a file of another company, and a name the ledger doesn't know, where
  // stored is undefined and so its gcif can't equal the user's.
  if (stored?.gcif !== user.gcif) return refuse('FILE');
  // Gives either the records or a Words that says why the file can't be read. The instanceof test
  // tells them apart, and the text goes to the user as it is.
  const records = recordsIn(stored.file.name, stored.content);
  if (records instanceof Words) return refuse('INVALID_DATA', { ERR_MESS: [records] });
  const known = registered(ledger, user);
  // Goes through the records in file order with one shared set, so of two equal lines the earlier
  // one wins.
  const lines = records.map((record) => readLine(record, known));
  const good = lines.filter(({ FAULT }) => !FAULT).length;
  // One good line is enough to go on. Lines with faults don't stop the file, they stay in it with
  // their reasons. Only a file without a single good line is refused, before any transaction is
  // made.
  if (!good)
    return refuse('INVALID_DATA', {
      ERR_MESS: [words('The file holds nobody who could be registered.', 'لا يحتوي الملف على أي مستفيد يمكن تسجيله.')],
    });
  // Five lines of which two have faults give "5", "3" and "2". The same object goes into the
  // transaction's data, where fileRow reads it, and back to the page as DETAIL. FILE_NAME is the
  // user's own name for the file here, not the key it is stored under.
  const counts = {
    FILE_NAME: params.ACTUAL_NAME,
    NO_OF_TXN: String(lines.length),
    NO_OF_SUCCESS_TXN: String(good),
    NO_OF_FAILD_TXN: String(lines.length - good),
  };
  // The data is built anew from the request's parameters and the counts, and replaces whatever
  // data the call carried. asSent shapes the file as the upload panel shows it.
  const reply = kept['SUBMIT BENEUP']({
    ...call,
    data: { ...asSent(params), ...counts, TEMPLATE: params.TEMPLATE, NARRATION: params.NARRATION },
  }) as Fields;
  // The lines can only be attached now, because the reference comes with the reply. Both the
  // effect and the list BENEUP_DET_WIDGET read them from the transaction, so without this step
  // neither would have anything to work on.
  const file = findTransaction(ledger, user, reply.INPUT_REFERENCE_NO);
  if (file) file.lines = lines;
  return { ...reply, DETAIL: counts };
};
// The key is made of the sub-product and the function code that stand in codes. A change there has
// to be made here as well.
effects.set('BENEUP CRBENUP', (ledger, transaction) => {
  // Another file may have brought them since.
  const known = registered(ledger, transaction);
  // A transaction without lines registers nobody. The set isn't added to inside the loop: readLine
  // has already given repeats within the file a FAULT, so only what was registered in the meantime
  // is left to find.
  for (const { NAME, ACCOUNT, CURRENCY, BANK_CODE, FAULT } of transaction.lines ?? []) {
    // Lines keep the bank's code alone, so its fields are looked up afresh.
    const bank = bankFields(BANK_CODE);
    const PAYMENT_VALUE = bank.BENE_IDEN_CODE === thisBank ? 'BKSIBT' : 'BKSRNT';
    // Lines that are known by now are passed over without a word, and the others still go through.
    // ALIAS_NAME and ACCOUNT_NO must be filled, as registered builds its keys from these two. The
    // bank's fields come last and win over any of the same name.
    if (!FAULT && !known.has(unspaced(ACCOUNT)) && !known.has(called(NAME)))
      keepBeneficiary(ledger, {
        ...transaction,
        data: { PAYMENT_VALUE, ACCOUNT_NAME: NAME, ALIAS_NAME: NAME, ACCOUNT_NO: ACCOUNT, LOOKUPCUR1: CURRENCY, ...bank },
      });
  }
});

/** A list of bills is a file of payments that names its account and its day itself. */
const bills = (formId: string, functionCode: string, page: string, title: Pair): Share => {
  // isWhole is true for every such file whatever its template, since the account and the day stand
  // in its first line and the form doesn't ask for them.
  const answers = paymentFiles({ formId, subProduct: 'BULKPAY', functionCode, name: title, isWhole: () => true });
  // Turns the library page's request into the data that SUBMIT_FILE takes. The note goes in under
  // both names, because this form calls it NARRATION and payment files call it PAY_NARRATION.
  const send: Answer = (call) => {
    const { NARRATION, TEMPLATE } = call.params;
    return answers['SUBMIT_FILE BULKPAY']({ ...call, data: { ...asSent(call.params), NARRATION, PAY_NARRATION: NARRATION, TEMPLATE } });
  };
  // The page tells them from other files of payments.
  const replies = Object.fromEntries(Object.entries(answers).map(([action, answer]) => [action.replace(/ .*/, ` ${page}`), answer]));
  // By now "SUBMIT_FILE BULKPAY" is called "SUBMIT_FILE SAD_UPLD", for instance: everything from
  // the first space on gives way to the page code. That lets two lists of bills stand side by side
  // without sharing a key. LIB_UPLOAD and LIB_CANCEL are added as the page's own actions, the
  // latter with the same answer as CANCEL_TXN.
  return {
    functions: {
      [functionCode]: { PRODUCT: 'PAYMNT', SUBPROD: 'BULKPAY', FUNCTION: functionCode },
      // Lists of everything verify a file so.
      [`${functionCode}_CHECK`]: { PRODUCT: 'COLREC', SUBPROD: 'BULKPAY', FUNCTION: functionCode },
    },
    replies: {
      ...replies,
      [`LIB_UPLOAD ${page}`]: send,
      [`LIB_CANCEL ${page}`]: replies[`CANCEL_TXN ${page}`],
      // The limits are spread last, so they win where both have a field of the same name.
      [`INIT_FILE ${page}`]: (call) => ({ ...beginUpload(), ...uploadLimits(call) }),
    },
  };
};

/** Such files name them themselves: they are read before the file is signed. */
const named: Item[] = [
  ['STATIC', 'DEBIT_ACC_NO', ['Pay from', 'الدفع من'], hidden],
  ['STATIC_DATE', 'PAY_ROLL_DATE', ['Pay on', 'تاريخ الدفع'], hidden],
];
/**
 * Shared by the three upload forms of this page, which differ only in the choices for TEMPLATE.
 * The counts and the two named items are hidden, yet they must be on the form to have a label.
 */
const items = (templates: Record<string, Pair>): Item[] => [
  ['COMBO', 'TEMPLATE', ['What it holds', 'محتوى الملف'], needed({ includeSelectInd: 'Y', choices: templates })],
  [
    'UPLOADPANEL',
    'FILEUPLOAD_NAME',
    ['File (txt, csv, xml)', 'الملف (txt، csv، xml)'],
    needed({ fileTypes: 'txt,csv,xml', maxFileSize: 5242880 }),
  ],
  ['TEXT', 'NARRATION', ['Note', 'ملاحظة'], { maxLength: 35 }],
  ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
  ...counted,
  ...named,
];
/**
 * The keys are the ones register writes in its counts. upload uses them twice, as hidden items
 * with a label and as further fields in about, so a key added here reaches both.
 */
const registering: Record<string, Pair> = {
  NO_OF_SUCCESS_TXN: ['Will be registered', 'سيُسجل'],
  NO_OF_FAILD_TXN: ['Lines with problems', 'أسطر بها مشاكل'],
};
/**
 * Gives three shares that belong together: the form, its container, and the container that
 * confirms it, whose id is the first one's with "_CONF" behind it. purpose is replaced because the
 * note is NARRATION on this form, while the shared about points to PAY_NARRATION.
 */
const upload = (id: string, containerId: string, title: Pair, of: Codes, templates: Record<string, Pair>): Share[] => [
  form({
    id,
    title,
    about: { ...about, purpose: 'NARRATION', also: [...about.also, ...Object.keys(registering)] },
    items: [...items(templates), ...Object.entries(registering).map(([field, label]): Item => ['HIDDEN', field, label])],
  }),
  container({ id: containerId, form: id, codes: of, buttons: fileButtons }),
  container({ id: `${containerId}_CONF`, form: id, codes: of, exit: 'CUSTOM', bundle: `${containerId}_CONF`, buttons: confirmButtons }),
];
const sadad: Pair = ['Pay a list of bills', 'سداد قائمة فواتير'];
const moi: Pair = ['Pay a list of public charges', 'سداد قائمة رسوم حكومية'];
/**
 * Both lists of bills have a single layout, so there is one choice.
 */
const billFile: Record<string, Pair> = {
  BILLS: ['Account and day, then number; name; amount', 'الحساب والتاريخ، ثم الرقم؛ الاسم؛ المبلغ'],
};

// ---- what waits, and what was sent back

const fileRow = (file: Transaction, status: Status) => ({
  BENE_REFERENCE_NO: file.reference,
  BENE_UPLOAD_TYPE: file.name,
  BENE_FILE_NAME: file.data.FILE_NAME,
  BENE_FILE_STATUS: statusNames[status],
  BENE_FILE_UPLOAD_DATE: file.madeOn,
  BENE_NO_OF_TXN: file.data.NO_OF_TXN,
  NO_OF_SUCCESS_TXN: file.data.NO_OF_SUCCESS_TXN,
  NO_OF_FAIL_TXN: file.data.NO_OF_FAILD_TXN,
  BENE_REJ_REASON: file.reason ?? '',
  MAKER_NAME: people.find(({ id }) => id === file.maker)?.name,
  OD_MAKER_ID: file.maker,
  OD_REF_NO: file.reference,
  OD_PRODUCT_CODE: file.product,
  OD_SUBPROD_CODE: file.subProduct,
  OD_FUNCTION_ID: file.functionCode,
  INPUT_VER_NO: String(file.version),
  TXN_STATUS: status,
  TXN_TO: file.data.FILE_NAME,
  TXN_REF_NUM: file.reference,
});
/**
 * Returns a function for list, so the rows are worked out per call for the user who asks. They
 * come in the reverse of the ledger's order. AUTH_FLAG is "Y" on every file with status RO, and on
 * others only if they wait for this very user.
 */
const filesAt =
  (...statuses: Status[]): Rows =>
  ({ ledger, user }) =>
    ledger.transactions
      .filter((each) => each.subProduct === 'BENEUP' && statuses.includes(each.status) && visibleTo(user, each))
      .toReversed()
      .map((each) => ({ ...fileRow(each, each.status), AUTH_FLAG: each.status === 'RO' || waitsFor(user, each) ? 'Y' : 'N' }));
/**
 * Both lists of files use these, and each key has to be one that fileRow fills. satisfies checks
 * them against what list accepts while keeping their own narrower type.
 */
const columns = [
  ['BENE_FILE_NAME', ['File', 'الملف']],
  ['BENE_FILE_STATUS', ['Status', 'الحالة']],
  ['BENE_NO_OF_TXN', ['Lines', 'عدد الأسطر'], 'number'],
  ['BENE_FILE_UPLOAD_DATE', ['Sent on', 'تاريخ الإرسال'], 'date'],
] satisfies Parameters<typeof list>[0]['columns'];
const open: Pair = ['Open', 'فتح'];
/**
 * Without the cast the label would widen to an array of strings of any length and no longer fit
 * where a Pair is asked for.
 */
const close = { label: ['Close', 'إغلاق'] as Pair, negative: true };

/**
 * The codes given to bills must match those given to upload for the same form, such as SDUP and
 * SAD_UPLD: the form's container sends them and the replies are keyed by them.
 */
export const library: Share[] = [
  ...upload('FORM_GEN_UPLOAD', 'CONTAINER_GEN_UPLOAD', ['Upload beneficiaries', 'تحميل مستفيدين'], codes, {
    BENE: ['Name; account; code of the bank; currency', 'الاسم؛ الحساب؛ رمز البنك؛ العملة'],
  }),
  ...upload('FORM_SADAD_UPLOAD', 'CONTAINER_SADAD_UPLOAD', sadad, ['PAYMNT', 'BULKPAY', 'SDUP', 'SAD_UPLD'], billFile),
  ...upload('FORM_SADADMOI_UPLOAD', 'CONTAINER_SADADMOI_UPLOAD', moi, ['PAYMNT', 'BULKPAY', 'MOIUP', 'MOI_UPLD'], billFile),
  bills('FORM_SADAD_UPLOAD', 'SDUP', 'SAD_UPLD', sadad),
  bills('FORM_SADADMOI_UPLOAD', 'MOIUP', 'MOI_UPLD', moi),
  workspaceMenu('FILES', {
    UPLOADS: {
      label: ['Uploads', 'تحميل الملفات'],
      entries: {
        GEN_UPLOAD: { label: ['Beneficiaries', 'المستفيدون'], needs: 'SAVE_TXN' },
        SADAD_UPLOAD: { label: sadad, needs: 'SAVE_TXN' },
        SADADMOI_UPLOAD: { label: moi, needs: 'SAVE_TXN' },
      },
    },
  }),
  list({
    widget: 'WGT_BENEUPLOAD_PENDAUTH',
    view: 'LIBUP_VER_VIEW',
    title: ['Files of beneficiaries to approve', 'ملفات مستفيدين للاعتماد'],
    rows: filesAt('RA', 'IO'),
    columns,
    menu: { BENEUPLOAD_OPEN: open },
  }),
  list({
    widget: 'WGT_REJECTED_BENEUP',
    title: ['Rejected files of beneficiaries', 'ملفات مستفيدين مرفوضة'],
    rows: filesAt('RO'),
    columns,
    menu: { BENEUPLOAD_REJECTED_OPEN: open, BENEUPLOAD_DELETE: { label: ['Delete', 'حذف'], needs: 'DEL_TXN' } },
  }),
  form({
    id: 'FORM_BENEUPLOAD_DET',
    title: ['File of beneficiaries', 'ملف مستفيدين'],
    items: [
      ['STATIC', 'FILE_NAME', ['File', 'الملف']],
      ['STATIC', 'STATUS', ['Status', 'الحالة']],
      ['STATIC', 'ERROR_MESSAGE', ['Why it was rejected', 'سبب الرفض']],
      ['STATIC', 'NO_OF_SUCCESS_TXN', ['Will be registered', 'سيُسجل']],
      ['STATIC', 'NO_OF_REJECT_TXN', ['Lines with problems', 'أسطر بها مشاكل']],
      ['STATIC', 'UPLOAD_BY', ['Sent by', 'أرسلها']],
      ['STATIC_DATE', 'UPLOAD_DATE', ['Sent on', 'تاريخ الإرسال']],
      ['STATIC', 'REF_NO', ['Reference', 'المرجع']],
      ['WIDGETPANEL', 'BENEUP_DET_WIDGET', undefined, { widgetId: 'BENEUP_DET_WIDGET', maxNumLines: '10' }],
    ],
  }),
  list({
    widget: 'BENEUP_DET_WIDGET',
    title: ['Lines', 'الأسطر'],
    more: { FLD_TOOLS_LIST: '' },
    // Reads the lines that register stored and doesn't parse the file again, so approvers see the
    // verdicts as they were on upload. An unknown reference gives an empty list.
    rows: ({ params, ledger, user }) => findTransaction(ledger, user, params.REFERNCE_NUM)?.lines ?? [],
    columns: [
      ['NAME', ['Name', 'الاسم']],
      ['ACCOUNT', ['Account', 'الحساب']],
      ['BANK', ['Bank', 'البنك']],
      ['CURRENCY', ['Currency', 'العملة']],
      ['FAULT', ['Problem', 'المشكلة'], 'string', { FLD_WIDTH_SHARE: '2' }],
    ],
  }),
  container({
    id: 'CONTAINER_BENEUPLOAD_DET',
    form: 'FORM_BENEUPLOAD_DET',
    codes,
    exit: 'CUSTOM',
    bundle: 'CONTAINER_BENEUPLOAD_DET',
    buttons: {
      AUTHORIZE: { label: ['Approve', 'اعتماد'], action: 'AUTH_TXN' },
      REJECT: { label: ['Reject', 'رفض'], needs: 'REJECT_TXN', negative: true },
      CLOSE: close,
    },
  }),
  container({
    id: 'CONTAINER_BENEUPLOAD_DEL',
    form: 'FORM_BENEUPLOAD_DET',
    codes,
    exit: 'CUSTOM',
    bundle: 'CONTAINER_BENEUPLOAD_DEL',
    buttons: { DELETE: { label: ['Delete', 'حذف'], action: 'DEL_TXN' }, CLOSE: close },
  }),
  form({
    id: 'FORM_REJECT_REASON_BENE',
    title: ['Why do you reject it?', 'لماذا ترفضه؟'],
    items: [['TEXTAREA', 'OD_REJECT_REASON', ['Reason for the rejection', 'سبب الرفض'], needed({ maxLength: 200 })]],
  }),
  // The second is for a payee that was kept by hand.
  ...['CONTAINER_REJREASON_BENEUPLOAD', 'CONTAINER_PAY_REJ_REASON'].map((id) =>
    container({ id, form: 'FORM_REJECT_REASON_BENE', codes, buttons: { SUBMIT: { label: ['Reject', 'رفض'], action: 'REJECT_TXN' } } }),
  ),
  {
    functions: { BENEUP_FLAG: { PRODUCT: 'PAYMNT', SUBPROD: 'BENEUP', FUNCTION: 'VSBLTY' } },
    replies: { ...kept, 'LIB_UPLOAD BENEUP': register, 'LIB_CANCEL BENEUP': kept['CANCEL_TXN BENEUP'] },
    texts: {
      CASH: {
        TXT_MSG_CRBENUP: name,
        TXN_EDIT_MSG_CRBENUP: [
          'The bank has the file. Its beneficiaries are registered once somebody else has approved it.',
          'استلم البنك الملف. سيُسجل المستفيدون بعد أن يعتمده شخص آخر.',
        ],
        ...(Object.fromEntries(
          [
            ['SDUP', sadad],
            ['MOIUP', moi],
          ].flatMap(([code, title]) => [
            [`TXT_MSG_${code}`, title],
            [
              `TXN_EDIT_MSG_${code}`,
              [
                'The bank has the file. Someone else must check it, then it has to be approved.',
                'استلم البنك الملف. يجب أن يتحقق منه شخص آخر ثم يُعتمد.',
              ],
            ],
          ]),
        ) as Record<string, Pair>),
        'Please select the Template': ['Choose what the file holds.', 'اختر محتوى الملف.'],
      },
      CUSER: {
        LBL_ERROR: ['Please check', 'يرجى التحقق'],
        LBL_FILE_UPL_MAND: ['Choose a file.', 'اختر ملفاً.'],
        CLEAR_MSG: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
      },
    },
  },
];
