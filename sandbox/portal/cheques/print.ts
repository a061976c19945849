/*
 * Handles cheques that a company has printed at a distance: it lists them, takes orders to print
 * and reports on the outcome, and shows the cheque books behind them. The lists inside the form go
 * through ofAccount, which first settles that the account belongs to the user's company and then
 * runs the search. Orders and reports take different paths: an order is checked and saved by
 * print, while a report is examined by the check registered under UPDATE. Both test the chosen
 * rows against the series module again, because the rows come from the browser and may be out of
 * date.
 */
import { container, currencyFrom, form, list, needed, type Codes, type Column } from '../build';
import { accountName } from '../account-label';
import { effects } from '../effects';
import { amountText, unitsOf } from '../money';
import { hidden, section } from '../payments/sections';
import { codeName } from '../product-names';
import { refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import { findTransaction, rowsOf, saveTransaction, statusNames, type Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { chequesIn, fileNames, leftIn, printedCheques, seriesOf, unprinted } from './series';

/**
 * The third code, PRINT, is also the key under which an effect is set below, and print saves its
 * transaction under the first three.
 */
const printCodes: Codes = ['PAYMNT', 'CHQPRT', 'PRINT', 'PYMNT_SERV'];
/**
 * The third code has to match the key UPDATE under which checkReport is registered, or reports
 * would not reach that check.
 */
const updateCodes: Codes = ['PAYMNT', 'CQUPDT', 'UPDATE', 'PYMNT_SERV'];

/**
 * Offered through the reply of details, not as fixed choices: the combo for the location starts
 * empty.
 */
const locations: Record<string, Pair> = { HQ: ['Our head office', 'مقرنا الرئيسي'], BANK: ['At the bank', 'لدى البنك'] };
// Runs when the module loads, so that the stored codes HQ and BANK have names wherever codes are
// shown.
for (const [code, name] of Object.entries(locations)) codeName(code, ...name);
/**
 * The choices for a report, and the names for the status of printed cheques. toReport spreads the
 * pair it finds, so a status without an entry here would throw.
 */
const outcomes: Record<string, Pair> = { PRINTED: ['Printed', 'مطبوع'], SPOILT: ['Spoilt', 'تالف'], LOST: ['Lost', 'مفقود'] };
const stationery: Record<string, Pair> = { A4: ['A4, one cheque a page', 'A4، شيك في كل صفحة'], ROLL: ['Endless paper', 'ورق متصل'] };

/**
 * The check of ownership on which the rest relies. An account of another company gives undefined,
 * just like an unknown number. The comparison is strict, so the number must have the same type as
 * in the ledger.
 */
const own = ({ ledger, user }: Call, number: unknown) =>
  ledger.accounts.find((account) => account.gcif === user.gcif && account.number === number);
/** The cheques that a list inside the form is asked for: only the company's own. */
const ofAccount =
  (find: (call: Call, account: string) => Fields[]): Rows =>
  (call) => {
    // The caller may name the account in either parameter; INPUT_ACCOUNT wins if both are filled.
    const account = own(call, call.params.INPUT_ACCOUNT || call.params.INPUT_DEBIT_ACCOUNT);
    // A foreign or unknown account gives an empty list, not an error. CURRENCY stands before the
    // spread, so it is a default that a row may replace with its own.
    return account ? find(call, account.number).map((row) => ({ CURRENCY: account.currency, ...row })) : [];
  };

/** The printed cheques between two numbers, of one file or of all. */
const printedAsked = ({ params, ledger }: Call, account: string): Fields[] => {
  // An empty or unreadable bound opens that side: '100' and '' mean from 100 upwards, and two
  // empty fields mean every number. A last number of 0 counts as empty too.
  const [first, last] = [Number(params.SERIES_FROM) || 0, Number(params.SERIES_TO) || Infinity];
  // Both bounds are included. The numbers are compared as numbers, since as texts '99' would come
  // after '100'. Without a file name the cheques of all files pass.
  return printedCheques(ledger, account).filter(
    ({ CHEQUE_NO, FILE_NAME }) =>
      Number(CHEQUE_NO) >= first && Number(CHEQUE_NO) <= last && (!params.FILE_NAME || FILE_NAME === params.FILE_NAME),
  );
};
/**
 * The rows for an order, whether cheques are printed for the first time or again.
 */
const toPrint = ofAccount((call, account) => {
  const { PRINT_ACTION, FILE_NAME, REF_NO } = call.params;
  // Anything but RP, an absent action included, means a first printing. Just the file narrows that
  // search; the range of numbers isn't used.
  if (PRINT_ACTION !== 'RP') return unprinted(call.ledger, account, FILE_NAME);
  // Printing again starts from cheques that have numbers, so the range applies. A given REF_NO
  // narrows it further to the cheques of that one order.
  return printedAsked(call, account).filter(({ ORDER }) => !REF_NO || ORDER === REF_NO);
});
/**
 * Same search as for printing again, with the status code replaced by its name: SPOILT is shown as
 * 'Spoilt'. PRINT_STATUS follows the spread, or the bare code would win.
 */
const toReport = ofAccount((call, account) =>
  printedAsked(call, account).map((cheque) => ({ ...cheque, PRINT_STATUS: words(...outcomes[String(cheque.PRINT_STATUS)]) })),
);
/** The cheques that an order or a report is about. */
const reported: Rows = ({ params, ledger, user }) => {
  // If the transaction isn't found, the empty object keeps the destructuring from throwing.
  const { WGT_REC, WGT_REC_TO_UPDATE } = findTransaction(ledger, user, params.ORG_REF_NO)?.data ?? {};
  // An order keeps its cheques in WGT_REC and a report in WGT_REC_TO_UPDATE. Joining the two
  // serves both without asking which it is.
  return [...rowsOf(WGT_REC), ...rowsOf(WGT_REC_TO_UPDATE)];
};
/**
 * The limit for orders and reports alike. The number 50 is also written out in three messages, in
 * both languages, which must change with it.
 */
const most = 50;

/** Why these cheques can't be printed. They must be the company's own, each named only once, with enough numbers left for all. */
function checkOrder(call: Call): Words[] {
  // An empty array means that the order may go ahead. The checks run from the account to the
  // cheques to the series and stop at the first complaint.
  const { data, ledger } = call;
  const account = own(call, data.INPUT_DEBIT_ACCOUNT);
  const chosen = rowsOf(data.WGT_REC);
  // This must come first: everything below reads account.number. It also rules out an empty
  // choice, which the test with every would let through.
  if (!account || !chosen.length || chosen.length > most)
    return [words('Choose 1 to 50 cheques of one of your accounts.', 'اختر من 1 إلى 50 شيكاً من أحد حساباتك.')];
  // The action decides both which cheques qualify and whether new numbers are needed.
  const isAgain = data.PRINT_ACTION === 'RP';
  // Built anew from the ledger, not taken from the rows that were sent. Printing again draws on
  // printed cheques, a first printing on those not printed yet.
  const known = new Set(
    (isAgain ? printedCheques(ledger, account.number) : unprinted(ledger, account.number, '')).map(({ CHEQUE_REF }) => CHEQUE_REF),
  );
  // One unknown reference stops the whole order; the rest isn't printed in part.
  if (!chosen.every(({ CHEQUE_REF }) => known.has(CHEQUE_REF)))
    return [
      words(
        'Printing some of these cheques has been ordered already. Please search again.',
        'طُلبت طباعة بعض هذه الشيكات بالفعل. يرجى البحث من جديد.',
      ),
    ];
  // Cheques that are printed again already have their numbers, so no series has to be chosen or
  // counted.
  if (isAgain) return [];
  // The form identifies a series by its first number, the SERIES_FROM that details sends as text,
  // hence the comparison of strings.
  const series = seriesOf(account.number).find(({ first }) => String(first) === String(data.INSTRUMENT_SERIES));
  // An unknown series gives the same complaint as one that is too short. For three cheques, a
  // series with three left is enough and one with two isn't.
  return series && leftIn(ledger, series) >= chosen.length
    ? []
    : [words('This series has too few cheques left. Choose another.', 'الشيكات المتبقية في هذه السلسلة غير كافية. اختر سلسلة أخرى.')];
}
/**
 * Replaces the general saving for this sub-product, because the total has to be worked out before
 * the transaction is stored.
 */
const print: Answer = (call) => {
  // Has to stay ahead of the rest: it proves that the account exists, which the later non-null
  // assertion takes for granted.
  const complaints = checkOrder(call);
  if (complaints.length) return refuse('INVALID_DATA', { ERR_MESS: complaints });
  const [product, subProduct, functionCode] = printCodes;
  const name = words('Cheques to print', 'شيكات للطباعة');
  // The approver answers for the total of these cheques. Those that are printed again add nothing to it.
  const { currency } = own(call, call.data.INPUT_DEBIT_ACCOUNT)!;
  // Amounts are texts, so they are converted before adding, and amountText turns the sum back into
  // text. The currency is that of the account, not one named in the rows.
  const units = rowsOf(call.data.WGT_REC).reduce((sum, { AMOUNT }) => sum + unitsOf(String(AMOUNT), currency), 0);
  const total = { INPUT_DEBIT_AMOUNT: amountText(units, currency), INPUT_DEBIT_CURRENCY: currency };
  // The total comes after the sent data, so for a first printing it overrides an amount that the
  // browser supplied. For RP the condition yields false, and spreading false adds nothing.
  const saved = saveTransaction(
    call.ledger,
    call.user,
    'SAVE_TXN',
    { product, subProduct, functionCode, name, formId: 'FORM_REMOTE_CHEQUE' },
    { ...call.data, ...(call.data.PRINT_ACTION !== 'RP' && total) },
  );
  // saveTransaction reports a refusal as a string and success as the transaction. The status is
  // sent along with the reference.
  return typeof saved === 'string' ? refuse(saved) : { success: 'true', INPUT_REFERENCE_NO: saved.reference, PRINT_STATUS: saved.status };
};
/**
 * Registered as the check for UPDATE. Like checkOrder it returns complaints, and an empty array
 * lets the report pass.
 */
const checkReport = (call: Call): Words[] => {
  const account = own(call, call.data.INPUT_DEBIT_ACCOUNT);
  // Without an account of the company's own the set gets undefined and stays empty. No cheque is
  // known then, so the report is turned down without a separate test.
  const known = new Set(account && printedCheques(call.ledger, account.number).map(({ CHEQUE_NO }) => CHEQUE_NO));
  const chosen = rowsOf(call.data.WGT_REC_TO_UPDATE);
  // The lower bound is needed because every is true for an empty array. A choice of 50 passes and
  // 51 doesn't. The number is turned into text before it is looked up in the set.
  const isRight = chosen.length > 0 && chosen.length <= most && chosen.every(({ CHEQUE_NO }) => known.has(String(CHEQUE_NO)));
  return isRight ? [] : [words('Choose 1 to 50 printed cheques of one of your accounts.', 'اختر من 1 إلى 50 شيكاً مطبوعاً من أحد حساباتك.')];
};

/**
 * Offers just the company's accounts that have a series of cheques; a length of 0 counts as false
 * and drops the account.
 */
const accountsAtBank: Answer = ({ ledger, user }) => ({
  success: 'true',
  ACCOUNT_LIST: ledger.accounts
    .filter(({ gcif, number }) => gcif === user.gcif && seriesOf(number).length)
    .map((account) => ({ ACCOUNT_NO: account.number, ACCOUNT_NAME: accountName(account) })),
});
/**
 * Sends what the form needs once an account is chosen: currency, places to print and series.
 */
const details: Answer = (call) => {
  const account = own(call, call.params.INPUT_ACCOUNT);
  // Unlike the lists, which stay empty, this reply refuses an account that isn't the company's.
  if (!account) return refuse('UNKNOWN_TXN');
  // AVAIL_COUNT is worked out at the time of the call, so it can be lower when the order is sent;
  // checkOrder counts again for that reason.
  return {
    success: 'true',
    CURRENCY: account.currency,
    LOCATION_LIST: Object.entries(locations).map(([LOCATION_CODE, name]) => ({ LOCATION_CODE, LOCATION_NAME: words(...name) })),
    SERIES_DETAILS: seriesOf(account.number).map((each) => ({
      SERIES_FROM: String(each.first),
      SERIES_NAME: `${each.first} – ${each.last}`,
      AVAIL_COUNT: leftIn(call.ledger, each),
    })),
  };
};

/**
 * The stored data is spread first, so the reference, version and status of the transaction win
 * over fields of the same name in it. Some facts appear under two names. FILES lists a file once
 * however many of its cheques were ordered: a.csv, a.csv and b.csv give 'a.csv, b.csv'.
 */
const orders: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => each.subProduct === 'CHQPRT' && each.gcif === user.gcif)
    .toReversed()
    .map((each) => ({
      ...each.data,
      REFERENCE_NO: each.reference,
      TXN_REF_NUM: each.reference,
      INPUT_VER_NO: String(each.version),
      STATUS: each.status,
      STATUS_DESC: statusNames[each.status],
      PORTAL_ACC_NO: each.data.INPUT_DEBIT_ACCOUNT,
      PRINT_LOC_CODE: each.data.PRINT_LOCATION,
      MADE_ON: each.madeOn,
      FILES: [...new Set(rowsOf(each.data.WGT_REC).map(({ FILE_NAME }) => FILE_NAME))].join(', '),
    }));
/**
 * One row for each series, not for each account: an account with two books gives two rows, and one
 * without a book gives none. SERIES_REF_NO is what the list of a book's cheques later uses to find
 * the series.
 */
const books: Rows = ({ ledger, user }) =>
  ledger.accounts
    .filter(({ gcif }) => gcif === user.gcif)
    .flatMap((account) =>
      seriesOf(account.number).map((each) => ({
        SERIES_REF_NO: each.reference,
        PORTAL_ACC_NO: account.number,
        ACCOUNT: accountName(account),
        SERIES: `${each.first} – ${each.last}`,
        AVAIL_COUNT: String(leftIn(ledger, each)),
      })),
    );

/**
 * Settings for the two lists in which cheques are ticked. It returns columns and more together, so
 * a list that spreads it shouldn't define either again in front of it.
 */
const inForm = (columns: Column[]) => ({
  columns,
  more: { FLD_TOOLS_LIST: '', FLD_SELECTION_TYPE: 'MULTIPLE', FLD_RECORDS_PER_PAGE: '100' },
});
const payee: Column = ['PAYEE', ['Written to', 'اسم المستفيد']];
/**
 * Takes its currency from the field CURRENCY of the row, which ofAccount fills in for the lists
 * that go through it.
 */
const amount: Column = ['AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('CURRENCY')];
/**
 * Two lists want the number among the details instead, so they build their own column and borrow
 * just the label, number[1].
 */
const number: Column = ['CHEQUE_NO', ['Number', 'الرقم']];
const file: Column = ['FILE_NAME', ['File', 'الملف'], 'string', { place: 'details' }];

// Runs at load and gives PRINT and UPDATE an effect that does nothing. The codes are taken by
// position, so reordering either tuple would set it for the wrong code.
for (const functionCode of [printCodes[2], updateCodes[2]]) effects.set(functionCode, () => undefined);

/** Cheques that the company has printed at a distance, and what it knows of them. */
export const chequePrint: Share[] = [
  form({
    id: 'FORM_REMOTE_CHEQUE',
    title: ['Print cheques', 'طباعة الشيكات'],
    about: {
      to: ['WGT_REC', 'WGT_REC_TO_UPDATE', 'INPUT_DEBIT_ACCOUNT'],
      from: ['INPUT_DEBIT_ACCOUNT', 'PORTAL_ACC_NO'],
      also: ['FILE_NAME', 'PRINT_ACTION', 'TOTAL_RECORDS', 'PRINT_LOCATION', 'PRINT_STATUS', 'CHQ_UPDATE_TOTALREC'],
    },
    items: [
      section(
        'PRINT_FIND',
        ['Which cheques', 'الشيكات المطلوبة'],
        ['COMBO', 'INPUT_DEBIT_BANK', ['Bank', 'البنك'], needed({ choices: { CORVEXA: ['Corvexa', 'كورفكسا'] }, includeSelectInd: 'Y' })],
        ['COMBO', 'INPUT_DEBIT_ACCOUNT', ['Drawn on', 'مسحوبة على'], needed({ choices: {}, includeSelectInd: 'Y' })],
        [
          'COMPOSITE',
          'FILE_OF_CHEQUES',
          ['File', 'الملف'],
          {
            items: [
              ['TEXT', 'FILE_NAME', undefined, { readOnlyInd: 'Y' }],
              ['BUTTON', 'FILE_SEARCH_BTN', ['Find a file', 'البحث عن ملف']],
            ],
          },
        ],
        [
          'COMBO',
          'PRINT_ACTION',
          ['What to do', 'الإجراء'],
          { choices: { P: ['Print', 'طباعة'], RP: ['Print again', 'إعادة الطباعة'] }, includeSelectInd: 'Y' },
        ],
        ['TEXT', 'SERIES_FROM', ['From number', 'من الرقم'], { maxLength: 10, vType: 'NUMERIC' }],
        ['TEXT', 'SERIES_TO', ['To number', 'إلى الرقم'], { maxLength: 10, vType: 'NUMERIC' }],
        ['COMBO', 'PRINT_LOCATION', ['Where', 'مكان الطباعة'], { choices: {}, includeSelectInd: 'Y' }],
        ['COMBO', 'PRINT_STATUS', ['What became of them', 'ما آلت إليه'], { choices: outcomes, includeSelectInd: 'Y' }],
        ['STATIC', 'CURRENCY', ['Currency', 'العملة']],
        ['BUTTON', 'SEARCH_BTN', ['Search', 'بحث']],
        ['BUTTON', 'RESET_BTN', ['Start again', 'البدء من جديد']],
      ),
      ['WIDGETPANEL', 'WGT_PRINT_DETAILS', undefined, { ...hidden, widgetId: 'WGT_PRINT_DETAILS' }],
      ['WIDGETPANEL', 'WGT_CHQUPDATE_DETAILS', undefined, { ...hidden, widgetId: 'WGT_CHQUPDATE_DETAILS' }],
      ['WIDGETPANEL', 'WGT_CHQUPDATE_DETAILS_VM', undefined, { ...hidden, widgetId: 'WGT_CHQUPDATE_DETAILS_VM' }],
      [
        'FIELD-SET',
        'PRINT_INSTRUCTIONS',
        ['How to print', 'تعليمات الطباعة'],
        {
          ...hidden,
          items: [
            ['STATIC', 'TOTAL_RECORDS', ['Cheques', 'عدد الشيكات']],
            ['COMBO', 'STATIONARY_TYPE', ['Paper', 'الورق'], needed({ choices: stationery, includeSelectInd: 'Y' })],
            ['BUTTON', 'VW_TEMPLATE', ['Show a sample', 'عرض نموذج'], hidden],
            ['COMBO', 'INSTRUMENT_SERIES', ['Numbers', 'الأرقام'], needed({ choices: {}, includeSelectInd: 'Y' })],
            ['STATIC', 'AVAIL_SERIES_COUNT', ['Left in this series', 'المتبقي في هذه السلسلة']],
          ],
        },
      ],
    ],
  }),
  container({
    id: 'CONTAINER_CHEQUE_PRINT',
    form: 'FORM_REMOTE_CHEQUE',
    codes: printCodes,
    buttons: { SUBMIT: { label: ['Print', 'طباعة'], action: 'SAVE_TXN' } },
  }),
  container({
    id: 'CONTAINER_CHEQUE_UPDATE',
    form: 'FORM_REMOTE_CHEQUE',
    codes: updateCodes,
    bundle: 'CONTAINER_CHEQUE_UPDATE',
    buttons: { SUBMIT: { label: ['Report', 'إبلاغ'], action: 'SAVE_TXN' } },
  }),
  form({
    id: 'FORM_FILE_SEARCH_LKUP',
    title: ['Files with cheques', 'ملفات الشيكات'],
    items: [['WIDGETPANEL', 'WGT_CHEQUE_FILES', undefined, { widgetId: 'WGT_CHEQUE_FILES' }]],
  }),
  container({ id: 'CONTAINER_CHQ_FILE_SEARCH', form: 'FORM_FILE_SEARCH_LKUP', codes: printCodes, buttons: {} }),
  form({
    id: 'FORM_INSTRUMENT_DETAILS',
    title: ['Cheques of a book', 'شيكات الدفتر'],
    items: [
      ['STATIC', 'ACCOUNT', ['Account', 'الحساب']],
      ['STATIC', 'SERIES', ['Numbers', 'الأرقام']],
      ['WIDGETPANEL', 'WGT_INSTRUMENT_DETAILS', undefined, { widgetId: 'WGT_INSTRUMENT_DETAILS' }],
    ],
  }),
  container({ id: 'CONTAINER_INSTR_DETAILS', form: 'FORM_INSTRUMENT_DETAILS', codes: printCodes, exit: 'CLOSE', buttons: {} }),
  list({
    widget: 'WGT_PRINT_DETAILS',
    title: ['Cheques to print', 'شيكات للطباعة'],
    rows: toPrint,
    ...inForm([payee, amount, ['CHEQUE_NO', number[1], 'string', { place: 'details' }], file]),
  }),
  list({
    widget: 'WGT_CHQUPDATE_DETAILS',
    title: ['Printed cheques', 'شيكات مطبوعة'],
    rows: toReport,
    ...inForm([number, payee, amount, ['PRINT_STATUS', ['Status', 'الحالة']], file]),
  }),
  list({
    widget: 'WGT_CHQUPDATE_DETAILS_VM',
    title: ['Chosen cheques', 'الشيكات المختارة'],
    rows: reported,
    columns: [payee, amount, ['CHEQUE_NO', number[1], 'string', { place: 'details' }]],
    more: { FLD_TOOLS_LIST: '' },
  }),
  list({
    widget: 'WGT_CHEQUE_FILES',
    title: ['Files', 'الملفات'],
    columns: [
      ['FILE_NAME', ['File', 'الملف']],
      ['LEFT', ['Not printed yet', 'لم تُطبع بعد']],
    ],
    more: { FLD_TOOLS_LIST: '' },
    rows: ofAccount(({ ledger }, account) =>
      fileNames(account).map((FILE_NAME) => ({ FILE_NAME, LEFT: String(unprinted(ledger, account, FILE_NAME).length) })),
    ),
  }),
  list({
    widget: 'WGT_INSTRUMENT_DETAILS',
    title: ['Cheques', 'الشيكات'],
    columns: [number, ['STATUS', ['Status', 'الحالة']]],
    more: { FLD_TOOLS_LIST: '' },
    rows: ofAccount(({ params, ledger }, account) =>
      seriesOf(account).some(({ reference }) => reference === params.SERIES_REF_NO) ? chequesIn(ledger, params.SERIES_REF_NO) : [],
    ),
  }),
  list({
    widget: 'WGT_CHQ_INSTRUTIL_INQ',
    title: ['Cheque books', 'دفاتر الشيكات'],
    rows: books,
    columns: [
      ['ACCOUNT', ['Account', 'الحساب']],
      ['SERIES', ['Numbers', 'الأرقام']],
      ['AVAIL_COUNT', ['Left', 'المتبقي']],
    ],
    menu: { WGT_CHQ_INSTRUTIL_INQ: ['Its cheques', 'شيكات الدفتر'] },
  }),
  list({
    widget: 'WGT_CHQPRINT_INQ',
    title: ['Orders to print', 'طلبات الطباعة'],
    view: 'CHQPRINT_INQ_VIEW',
    rows: orders,
    columns: [
      ['FILES', ['Files', 'الملفات']],
      ['TOTAL_RECORDS', ['Cheques', 'عدد الشيكات']],
      ['STATUS_DESC', ['Status', 'الحالة']],
      ['MADE_ON', ['Made on', 'تاريخ الإنشاء'], 'date', { place: 'details' }],
    ],
    menu: {
      CNTX_VIEW_HISTORY: ['History', 'السجل'],
      CNTX_VIEW_WORKFLOW_DETAILS: ['Approvers', 'المعتمدون'],
      CNTX_REPRINT_CHQ: ['Print again', 'إعادة الطباعة'],
    },
  }),
  {
    checks: { UPDATE: checkReport },
    functions: { CQUTLINQ: { PRODUCT: 'PAYMNT', SUBPROD: 'CQUTLINQ', FUNCTION: 'VSBLTY' } },
    replies: {
      'SAVE_TXN CHQPRT': print,
      'GET_TEMPLATE CHQPRT': () => ({ success: 'true' }),
      ...Object.fromEntries(
        ['CHQPRT', 'CQUPDT'].flatMap((kind) => [
          [`GET_BANK_ACCOUNTS ${kind}`, accountsAtBank],
          [`GET_PRINT_DETAILS ${kind}`, details],
        ]),
      ),
    },
    texts: {
      CASH: {
        ERR_SELECT_BANK: ['Choose the bank.', 'اختر البنك.'],
        ERR_SELECT_ACCNO: ['Choose the account first.', 'اختر الحساب أولاً.'],
        ERR_SELECT_ACTION: ['Choose what to do.', 'اختر الإجراء.'],
        ERR_SELECT_LOCATION: ['Choose where to print.', 'اختر مكان الطباعة.'],
        ERR_SELECT_PRINTSTATUS: ['Choose what became of them.', 'اختر ما آلت إليه.'],
        ERR_ON_MAXSELECT_RECORD: ['Choose at most 50 cheques at a time.', 'اختر 50 شيكاً على الأكثر في المرة الواحدة.'],
        ERR_ON_SELECT_RECORD: ['Choose the cheques first.', 'اختر الشيكات أولاً.'],
        'Please select different series': ['Please select different series', 'يرجى اختيار سلسلة أخرى'],
        LBL_CHEQUE_UPDATE: ['Report printed cheques', 'تحديث الشيكات المطبوعة'],
        CHEQUE_SAMPLE: ['images/cheque.svg', 'images/cheque.svg'],
      },
      CUSER: {
        TXN_CONF_PRINT_RA: [
          'Sent for approval. The cheques are printed once somebody else has approved it.',
          'أُرسل الطلب للاعتماد. تُطبع الشيكات بعد اعتماد شخص آخر.',
        ],
      },
    },
  },
];
