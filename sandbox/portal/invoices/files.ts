/*
 * Turns the lines of an uploaded file of invoices, orders or decisions into the requests that
 * single forms make. A `Reader` makes a request from a line's cells. `fileOfRequests` tries these
 * requests when the file is sent, keeps the bare cells with the transaction, and on approval
 * reads, tries and carries them out anew. `fileOf` adds the form, containers and replies for
 * invoices; the fish market has one form for two kinds of file. Building the replies while the
 * module loads also fills the shared `effects`, so two kinds must not have the same sub-product
 * and function code.
 */
import { choicesOf, confirmButtons, container, fileButtons, form, inCurrency, list, needed, type Button, type Codes } from '../build';
import { companies, people } from '../data/companies';
import { daysFromNow } from '../dates';
import { effects } from '../effects';
import { amountText, amountWithCurrency, unitsOf } from '../money';
import { unconfirmed } from '../unconfirmed';
import { entities, registerFile } from '../uploads/virtual-accounts';
import { recordsIn } from '../uploads/read';
import type { Ledger } from '../ledger';
import { forReaders } from '../reader';
import { refusals, type RefusalCode } from '../refusals';
import type { Answer, Share } from '../share';
import { findTransaction, statusNames, transactionRow, visibleTo, type Fields, type Status, type Transaction } from '../transactions';
import { inBoth, words, Words, type Pair } from '../words';
import { currenciesFor, findInvoice, itemsFor, nameOf, ownNumber, programmes, sumOf } from './book';
import type { Request } from './request';
import { requests } from './requests';
import { lineUnits } from './sums';

// Files of invoices, one a line, that a company sends to its customers or has from its suppliers.

const columns: Pair[] = [
  ['Invoice number', 'رقم الفاتورة'],
  ['Currency', 'العملة'],
  ['Issued on', 'تاريخ الإصدار'],
  ['Due on', 'تاريخ الاستحقاق'],
  ['Item', 'الصنف'],
  ['Quantity', 'الكمية'],
  ['Price, such as 12.50', 'السعر، مثل 12.50'],
];

/** The request that a line of a file makes, as a form would, and the amount that it is worth. Rejections are worth nothing. */
type Reader = (gcif: string, data: Fields, cells: string[]) => { number: string; request: Request; data: Fields; amount: string };

/** The sums of a file by currency, for its approver. If it has a single one, that is also the file's amount. */
function sumsOf(ledger: Ledger, gcif: string, lines: ReturnType<Reader>[]): Fields {
  // Currencies keep the order in which they first occur, also in FILE_SUMS. There must be at least
  // one line, or taking the first entry below throws.
  const sums = new Map<string, number>();
  for (const { number, data, amount } of lines) {
    // An invoice line holds INV_CURR and an order line EIP_SELECT_CURRENCY. A decision line holds
    // neither, so its currency comes from the invoice that it names.
    const currency = String(data.INV_CURR ?? data.EIP_SELECT_CURRENCY ?? findInvoice(ledger, gcif, number)?.currency);
    // A rejected line adds '0', so its currency is listed even if nothing in it was accepted.
    sums.set(currency, (sums.get(currency) ?? 0) + unitsOf(amount, currency));
  }
  const all = [...sums].map(([currency, units]) => forReaders(amountWithCurrency(amountText(units, currency), currency))).join(', ');
  const rejected = lines.filter(({ data }) => data.INV_ACTION === 'R').length;
  const [[CURRENCY, units]] = sums;
  // Lines of AED 100 and AED 50 give an INVCE_AMT worth 150 with CURRENCY AED. With AED 100 and
  // USD 50 both sums stand in FILE_SUMS and the two fields are left out, as no single amount would
  // be true.
  return {
    FILE_SUMS: words(
      `Lines: ${lines.length}, ${all}${rejected ? `, rejected: ${rejected}` : ''}`,
      `الأسطر: ${lines.length}، \u2068${all}\u2069${rejected ? `، المرفوضة: ${rejected}` : ''}`,
    ),
    ...(sums.size === 1 && { INVCE_AMT: amountText(units, CURRENCY), CURRENCY }),
  };
}

/**
 * Used in place of the refusal's own text for INVALID_DATA, to point the sender to the template.
 */
const unlikeTemplate: Pair = ['This can’t be carried out. Please compare it with the template.', 'لا يمكن تنفيذه. يرجى مقارنته بالقالب.'];

interface FileOfRequests {
  /**
   * The second and third codes make the key of the effect, and the second that of the SUBMIT
   * reply.
   */
  codes: Codes;
  id: string;
  name: Pair;
  /**
   * Their number matters too: a filled cell beyond them makes the line invalid.
   */
  columns: readonly Pair[];
  /**
   * Runs on the same cells when the file is checked, kept and approved, so it must not change
   * anything.
   */
  read: Reader;
}
/** The bank's answers about a file whose lines are requests: all of them are carried out, or none. */
function fileOfRequests({ codes, id, name, columns, read }: FileOfRequests): Record<string, Answer> {
  const [, subProduct, functionCode] = codes;
  /** A comma in a price or a name also separates cells. More cells than columns show that, and the line is refused. */
  const readLine: Reader = (gcif, data, cells) => ({
    ...read(gcif, data, cells),
    ...(cells.slice(columns.length).some(Boolean) && { number: '' }),
  });
  /** The first line that can't be carried out, and why. */
  const wrongIn = (ledger: Ledger, gcif: string, lines: ReturnType<Reader>[]): { index: number; why: RefusalCode } | undefined => {
    for (const [index, { number, request, data }] of lines.entries()) {
      // A text is the code of a refusal. Otherwise this is a function that would do the work, and
      // it isn't called here, so no line sees what the lines before it would change.
      const found = request({ ledger, gcif, data });
      // For the numbers 7, 8, 7 the third line has index 2, but its number is first found at 0, so
      // it is a repeat. The first line compares 0 with 0 and isn't.
      const isRepeated = lines.findIndex((each) => each.number === number) < index;
      // The order decides which reason is told: a missing number, then the request's own refusal,
      // then the repeat. `readLine` empties the number of a line with too many cells, so that line
      // ends as INVALID_DATA.
      const why = !number ? 'INVALID_DATA' : typeof found === 'string' ? found : isRepeated ? 'NUMBER_TAKEN' : undefined;
      if (why) return { index, why };
    }
    return undefined;
  };
  const kept = unconfirmed({
    formId: id,
    codes,
    name: words(...name),
    // Adds what approval will need. The cells are kept rather than the requests, as those are
    // functions and have to be tried again on the later ledger.
    more: ({ data, ledger, user: { gcif } }) => {
      const [file] = data.UPLOAD_FILE as Fields[];
      // The key must be spelt as it is in the uploaded data. The file must still be in the ledger,
      // or reading its name throws.
      const stored = ledger.files.get(String(file.enryptedFileName))!;
      const records = recordsIn(stored.file.name, stored.content);
      const FILE_LINES = records instanceof Words ? [] : records.map(({ cells }) => cells);
      const lines = FILE_LINES.map((cells) => readLine(gcif, data, cells));
      return { FILE_NAME: file.filename, FILE_LINES, ...sumsOf(ledger, gcif, lines) };
    },
  });
  // Runs on approval. The ledger may have changed since the file was sent, so the whole file is
  // tried again before the first line is carried out; a refusal then leaves nothing half done.
  effects.set(`${subProduct} ${functionCode}`, (ledger, { gcif, data }) => {
    // The reader gets the transaction's data too, from which an invoice file takes INPUT_CIF to
    // find its programme again.
    const lines = (data.FILE_LINES as string[][]).map((cells) => readLine(gcif, data, cells));
    // Whatever the line's own reason was, the approver gets this one code.
    if (wrongIn(ledger, gcif, lines)) return 'PRICE_CHANGED';
    // Each request is made again just before it runs, so it starts from the ledger as the lines
    // above left it. The cast rests on the check before, which found no refusal code.
    for (const { request, data: asked } of lines) (request({ ledger, gcif, data: asked }) as (transaction?: unknown) => void)();
  });
  // The wrapped SUBMIT has to come after `kept`, or the plain one would replace it and the lines
  // would go unchecked.
  return {
    ...kept,
    [`SUBMIT ${subProduct}`]: registerFile(kept[`SUBMIT ${subProduct}`], ({ ledger, user: { gcif }, data }, records) => {
      const lines = records.map(({ cells }) => readLine(gcif, data, cells));
      // An empty file has no line to blame, so it is refused as INVALID_DATA with index 0. If
      // `wrongIn` finds nothing, `why` stays undefined and the file passes.
      const { index = 0, why } = lines.length ? (wrongIn(ledger, gcif, lines) ?? {}) : { why: 'INVALID_DATA' as const };
      if (!why) return undefined;
      const line = records[index]?.line ?? 1;
      const [english, arabic] = why === 'INVALID_DATA' ? unlikeTemplate : inBoth(refusals[why]);
      return words(`Line ${line}: ${english}`, `السطر ${line}: ${arabic}`);
    }),
  };
}
/**
 * Positions count from 1 in the order of the columns, so 'Currency' of an invoice file is at '2'.
 * Readers take their cells in that order as well: if a column moves, the reader's parameters must
 * move with it.
 */
const layout = (columns: readonly Pair[]) => ({
  success: 'true',
  TEMPLATE_DETAILS: columns.map((holds, index) => ({ POSITION: String(index + 1), CONTENT: words(...holds) })),
});

interface Kind {
  /**
   * Part of the keys of the replies, the functions and the effect, so two kinds must not share it.
   */
  subProduct: string;
  id: string;
  /**
   * Also the stem of two more ids, with _CONF for confirming and _AUTH for approving.
   */
  container: string;
  name: Pair;
  /** Whether the company sends the file as a seller or as a buyer. */
  as: 'seller' | 'buyer';
}
/**
 * Keyed by `ownNumber`, as the partners of GET_SELLER are, so that CIF_KEYVALUE can show a name
 * for such a number.
 */
const companyNames = Object.fromEntries(Object.entries(choicesOf(companies)).map(([gcif, each]) => [ownNumber(gcif), each]));
function fileOf({ subProduct, id, container: containerId, name, as }: Kind): Share[] {
  const codes: Codes = ['EIPPRP', subProduct, 'INPYUL', 'EIPINFUP'];
  // The roles are also fields of a programme, which lets one function serve both sides: for a
  // seller, `own` compares `each.seller` and the partner is `each.buyer`.
  const other = as === 'seller' ? 'buyer' : 'seller';
  const own = (gcif: string) => programmes.filter((each) => each.product === 'RP' && each[as] === gcif);
  // Takes the cells by position. A short line leaves the last names undefined, and without an
  // invoice number it is refused by `wrongIn`.
  const read: Reader = (
    gcif,
    { INPUT_CIF },
    [INVOICE_NUMBER, INV_CURR, INVOICE_DATE, INVOICE_DUE_DATE, ITEM_DESCRIPTION, QUANTITY, UNIT_PRICE],
  ) => {
    // The file has no columns for discount, tax or unit, so they are fixed here. The item takes
    // the invoice's currency, as a line holds one item.
    const item = { ITEM_DESCRIPTION, QUANTITY, UNIT_PRICE, CURRENCY_ITEM: INV_CURR, DISC_AMTT: '0', TAX_AMT: '0', UOM: '' };
    // Worked out here because the file has no column for a total, so none can disagree with
    // quantity and price.
    const total = amountText(lineUnits(item, INV_CURR), INV_CURR);
    // The partner comes from the form, so one file serves one partner. If several programmes join
    // the two companies, the first that allows the line's currency is taken; without one,
    // RELATIONSHIP_ID stays undefined.
    const programme = own(gcif).find((each) => ownNumber(each[other]) === INPUT_CIF && currenciesFor(each.id).includes(INV_CURR));
    // `total` goes to three places that must agree: the item, the invoice and the amount that
    // `sumsOf` adds up. Both sides use the CRINV request.
    return {
      number: INVOICE_NUMBER,
      request: requests.CRINV[0],
      amount: total,
      data: {
        RELATIONSHIP_ID: programme?.id,
        INVOICE_NUMBER,
        INV_CURR,
        INVOICE_DATE,
        INVOICE_DUE_DATE,
        GRID_AWPO: [{ ...item, TOTAL_AMOUNT: total }],
        INVOICE_AMOUNT: total,
      },
    };
  };
  const frame = (containerOf: string, shown: Record<string, Button>): Share =>
    container({ id: containerOf, form: id, codes, exit: 'CUSTOM', bundle: containerOf, buttons: shown });
  // Empty here, because the entities and partners depend on the user; the replies below list them.
  const choice = needed({ includeSelectInd: 'Y', choices: {} });
  // Names the side opposite to the sender: a seller picks a customer.
  const whom: Pair = as === 'seller' ? ['Customer', 'العميل'] : ['Supplier', 'المورد'];
  return [
    form({
      id,
      title: name,
      about: { to: 'FILE_NAME', from: [], amount: [], purpose: 'REMARKS', also: ['CIF_KEYVALUE', 'FILE_SUMS'] },
      items: [
        ['COMBO', 'ENTITY_CODE', ['Entity', 'الكيان'], choice],
        ['COMBO', 'CIF', whom, choice],
        ['COMBO', 'UPLOAD_TYPE', ['What the file does', 'غرض الملف'], choice],
        ['COMBO', 'TEMP_NAME', ['Template', 'القالب'], choice],
        ['BUTTON', 'TEMPLATE_BUTTON', ['How it must look', 'الشكل المطلوب']],
        ['UPLOADPANEL', 'UPLOAD_FILE', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
        ['TEXT', 'REMARKS', ['Note', 'ملاحظة'], { maxLength: 60 }],
        ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
        ['HIDDEN', 'FILE_NAME'],
        ['HIDDEN', 'FILE_SUMS'],
        ['HIDDEN', 'CIF_KEYVALUE', whom, { choices: companyNames }],
      ],
    }),
    container({ id: containerId, form: id, codes, buttons: fileButtons }),
    frame(`${containerId}_CONF`, confirmButtons),
    frame(`${containerId}_AUTH`, { AUTHORIZE: { label: ['Approve', 'اعتماد'], action: 'AUTH_TXN' } }),
    {
      functions: {
        [`${subProduct} INPYUL`]: { PRODUCT: codes[0], SUBPROD: subProduct, FUNCTION: codes[2] },
        [`${subProduct} FLAG`]: { PRODUCT: codes[0], SUBPROD: subProduct, FUNCTION: 'VSBLTY' },
      },
      replies: {
        ...fileOfRequests({ codes, id, name, columns, read }),
        [`INIT_ACTION ${subProduct}`]: ({ user }) => ({
          success: 'true',
          ENTITY_LIST: entities
            .filter(({ gcif }) => gcif === user.gcif)
            .map((each) => ({ ENTITY_CODE: each.code, ENTITY_NAME: each.name })),
          TEMP_ID: { TEMPNAME_DETAILS: ['INV1'], TEMPID_DETAILS: [words('One invoice a line', 'فاتورة في كل سطر')] },
        }),
        // The set lists a partner once even if several programmes join the two. INTERNAL_CIF must
        // be made by `ownNumber`, because `read` compares INPUT_CIF with that. BUYERNAME holds the
        // supplier's name when the sender is the buyer.
        [`GET_SELLER ${subProduct}`]: ({ user }) => ({
          success: 'true',
          CIF_DETAIL: {
            CIF_DET: [...new Set(own(user.gcif).map((each) => each[other]))].map((gcif) => ({
              INTERNAL_CIF: ownNumber(gcif),
              COUNTER_PARTY_CIF: gcif,
              BUYERNAME: nameOf(gcif),
            })),
          },
        }),
        [`GET_UPLOADTYPE ${subProduct}`]: () => ({
          success: 'true',
          ENTL_FUNC: { FUNC_CODE: ['INPYUL'], FUNC_DESC: [words('New invoices', 'فواتير جديدة')] },
        }),
        [`GET_FILE_TYPE ${subProduct}`]: () => ({
          success: 'true',
          FILE_TYPES_LIST: [
            { INTERFACE_TYPE: 'TXT', UPLOAD_TYPE: 'INPYUL' },
            { INTERFACE_TYPE: 'CSV', UPLOAD_TYPE: 'INPYUL' },
          ],
        }),
        [`TEMP_DETAILS ${subProduct}`]: () => layout(columns),
        [`FILE_ENCRYPTION_FLAG ${subProduct}`]: () => ({ success: 'true', FILE_ENCRYPTION: words('Yes', 'نعم') }),
      },
      texts: {
        RCANDPY: {
          TXN_CONF_INPYUL_RA: ['The bank has the file. Somebody else has to approve it.', 'استلم البنك الملف. يجب أن يعتمده شخص آخر.'],
        },
      },
    },
  ];
}
/**
 * Building the two also puts 'EPFUPL INPYUL' and 'PYFUPL INPYUL' into `effects`, ready for
 * approval.
 */
export const invoiceFiles: Share[] = [
  ...fileOf({
    subProduct: 'EPFUPL',
    id: 'FORM_EIPP_UPLOAD',
    container: 'CONTAINER_EIPP_UPLOAD',
    name: ['File of invoices to customers', 'ملف فواتير العملاء'],
    as: 'seller',
  }),
  ...fileOf({
    subProduct: 'PYFUPL',
    id: 'FORM_EIPP_PAY_UPLOAD',
    container: 'CONTAINER_EIPP_PAY_UPLOAD',
    name: ['File of invoices from suppliers', 'ملف فواتير الموردين'],
    as: 'buyer',
  }),
];

// ---- the fish market: orders, and decisions on what was presented

const market: Codes = ['EIP', 'EIPFILUP', 'PURCUP', 'EIP_INFUP'];
/**
 * Shared by both kinds of market file; UPLOAD_TYPE tells which one was chosen.
 */
const marketForm = 'FORM_EIP_UPLOAD';
interface MarketFile {
  name: Pair;
  /**
   * The key comes back from the page as TEMPLATE_ID, so it must differ between the files.
   */
  template: readonly [key: string, name: Pair];
  columns: readonly Pair[];
  read: Reader;
}
/**
 * The keys are function codes. They are the choices of UPLOAD_TYPE and the third code of a
 * transaction, and they stand in the keys of replies and effects. A new kind also needs its
 * TXN_CONF_ text below.
 */
const marketFiles: Record<string, MarketFile> = {
  PURCUP: {
    name: ['File of orders', 'ملف أوامر شراء'],
    template: ['PO1', ['One order a line', 'أمر شراء في كل سطر']],
    columns: [
      ['Order number', 'رقم أمر الشراء'],
      ['Currency', 'العملة'],
      ['Complete by', 'تاريخ الإنجاز'],
      ['Code of the item', 'رمز الصنف'],
      ['Quantity', 'الكمية'],
    ],
    read(gcif, _data, [number, currency, due, code, QUANTITY]) {
      // The file names no programme, so the first one for the fish market with this company as
      // buyer is used.
      const programme = programmes.find(({ product, buyer }) => product === 'EIP' && buyer === gcif);
      // An item stays if its code matches and its quantity is a whole number up to MAX_QTY. With a
      // MAX_QTY of 100, '100' stays, while '101', '2.5' and '-1' leave the list empty. What else
      // the order says of the item comes from `itemsFor` and not from the file.
      const items = itemsFor(programme?.id, currency)
        .filter(({ ITEM_CODE, MAX_QTY }) => ITEM_CODE === code && /^\d+$/.test(QUANTITY) && Number(QUANTITY) <= Number(MAX_QTY))
        .map((item) => ({ ...item, QUANTITY }));
      const amount = amountText(sumOf(items, currency), currency);
      // The file has no column for the order date, so it is set at each reading. Approval on a
      // later day thus gives the later date.
      return {
        number,
        request: requests.CNRPO[0],
        amount,
        data: {
          EIP_RELATIONSHIP_ID: programme?.id,
          EIP_SELECT_CURRENCY: currency,
          EIP_PO_NUMBER: number,
          EIP_PO_DATE: daysFromNow(0),
          EIP_PO_COMPLETION_DATE: due,
          ORDER_AMOUNT: amount,
          ITEM_RECORDS: items.map((item) => ({ ...item, TOTAL_AMOUNT: amountText(sumOf([item], currency), currency) })),
        },
      };
    },
  },
  ACCINVUP: {
    name: ['File of decisions on invoices', 'ملف قرارات الفواتير'],
    template: ['ACC1', ['One invoice a line', 'فاتورة في كل سطر']],
    columns: [
      ['Invoice number', 'رقم الفاتورة'],
      ['Amount', 'المبلغ'],
      ['A to accept, R to reject', 'A للقبول، R للرفض'],
      ['Why rejected', 'سبب الرفض'],
    ],
    // A rejected line is worth '0': accepting 250 and rejecting 100 shows 250 to the approver,
    // with one line counted as rejected. The data holds no currency, which makes `sumsOf` look it
    // up.
    read: (_gcif, _data, [number, INVOICE_AMOUNT, INV_ACTION, REJECT_REASON]) => ({
      number,
      request: requests.CNRACINV[0],
      amount: INV_ACTION === 'A' ? INVOICE_AMOUNT : '0',
      data: { INV_ACTION, REJECT_REASON, RECORD: [{ INVOICE_REF_NUMBER: number, INVOICE_AMOUNT }] },
    }),
  },
};
/**
 * Both kinds have the sub-product EIPFILUP, so their replies would overwrite each other. The
 * function code takes its place in the keys: 'SUBMIT EIPFILUP' becomes 'SUBMIT PURCUP' and 'SUBMIT
 * ACCINVUP'. The keys in `effects` stay as they are, since they hold both codes.
 */
const marketReplies = Object.entries(marketFiles).flatMap(([functionCode, { name, columns, read }]) =>
  Object.entries(fileOfRequests({ codes: [market[0], market[1], functionCode, market[3]], id: marketForm, name, columns, read })).map(
    ([key, answer]) => [key.replace(market[1], functionCode), answer] as const,
  ),
);

/**
 * The lists and GET_DETAIL both show a file through this, so their figures agree.
 */
const facts = ({ data, reference, status, name, madeOn, functionCode }: Transaction): Fields => {
  const lines = (data.FILE_LINES as unknown[] | undefined) ?? [];
  // The two counts are the same, as a file with one wrong line isn't taken. INVCE_AMT and CURRENCY
  // are undefined for a file in several currencies.
  return {
    UPLOAD_TYPE: name ?? functionCode,
    OD_F_REF_NO: reference,
    OD_FILE_NAME: data.FILE_NAME,
    OD_MAKER_DATE: madeOn,
    TOTTRANS: String(lines.length),
    ACCEPTRANS: String(lines.length),
    INVCE_AMT: data.INVCE_AMT,
    CURRENCY: data.CURRENCY,
    OD_STATUS: statusNames[status],
  };
};
const marketList = (widget: string, title: Pair, ...statuses: Status[]): Share =>
  list({
    widget,
    title,
    codes: [market[0], market[1], market[2]],
    // `facts` comes after `transactionRow`, so its fields win where names are the same.
    rows: ({ ledger, user }) =>
      ledger.transactions
        .filter((each) => each.subProduct === market[1] && statuses.includes(each.status) && visibleTo(user, each))
        .map((each) => ({ ...transactionRow(each), ...facts(each), ACTION: each.functionCode })),
    columns: [
      ['OD_FILE_NAME', ['File', 'الملف']],
      ['OD_MAKER_DATE', ['Sent on', 'تاريخ الإرسال'], 'date'],
      ['OD_STATUS', ['Status', 'الحالة']],
      ['OD_F_REF_NO', ['Reference', 'المرجع'], 'string', { place: 'details' }],
    ],
  });
/**
 * GET_TEMPLATE and TEMP_DETAILS look a kind up by its function code, GET_FILE_TYPE and the list of
 * columns by the template's key, such as 'PO1'. An unknown one gets an empty answer and not an
 * error.
 */
export const marketUploads: Share[] = [
  form({
    id: marketForm,
    title: ['File for the fish market', 'ملف لسوق السمك'],
    about: { to: 'FILE_NAME', from: [], amount: [], purpose: 'REMARKS', also: ['FILE_SUMS'] },
    items: [
      [
        'COMBO',
        'UPLOAD_TYPE',
        ['What the file does', 'غرض الملف'],
        needed({ includeSelectInd: 'Y', choices: Object.fromEntries(Object.entries(marketFiles).map(([key, { name }]) => [key, name])) }),
      ],
      ['COMBO', 'TEMP_NAME', ['Template', 'القالب'], needed({ includeSelectInd: 'Y', choices: {} })],
      ['BUTTON', 'TEMPLATE_BUTTON', ['How it must look', 'الشكل المطلوب']],
      ['UPLOADPANEL', 'UPLOAD_FILE', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
      ['TEXT', 'REMARKS', ['Note', 'ملاحظة']],
      ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
      ['HIDDEN', 'FILE_NAME'],
      ['HIDDEN', 'FILE_SUMS'],
    ],
  }),
  container({ id: 'CONTAINER_EIP_UPLOAD', form: marketForm, codes: market, buttons: fileButtons }),
  container({
    id: 'CONTAINER_EIP_UPLOAD_CONF',
    form: marketForm,
    codes: market,
    exit: 'CUSTOM',
    bundle: 'CONTAINER_EIP_UPLOAD_CONF',
    buttons: confirmButtons,
  }),
  form({
    id: 'FORM_EIP_FILE_DTL',
    title: ['File', 'الملف'],
    items: [
      ['STATIC', 'OD_FILE_NAME', ['File', 'الملف']],
      ['STATIC', 'UPLOAD_TYPE', ['Kind', 'النوع']],
      ['STATIC', 'OD_F_REF_NO', ['Reference', 'المرجع']],
      ['STATIC', 'OD_MAKER_NAME', ['Sent by', 'أرسلها']],
      ['STATIC', 'OD_MAKER_DATE', ['Sent on', 'تاريخ الإرسال']],
      ['STATIC', 'TOTTRANS', ['Lines', 'الأسطر']],
      ['STATIC', 'ACCEPTRANS', ['Lines that are right', 'الأسطر الصحيحة']],
      ['STATIC_AMOUNT', 'INVCE_AMT', ['Amount', 'المبلغ'], inCurrency('CURRENCY')],
      ['STATIC', 'OD_STATUS', ['Status', 'الحالة']],
    ],
  }),
  form({
    id: 'FORM_FILE_TEMPLATE',
    title: ['How the file must look', 'الشكل المطلوب للملف'],
    items: [['WIDGETPANEL', 'FILETEMP_DET_WIDGET', undefined, { widgetId: 'FILETEMP_DET_WIDGET' }]],
  }),
  container({ id: 'CONT_FILE_TEMPLATE', form: 'FORM_FILE_TEMPLATE', codes: market, exit: 'CLOSE', buttons: {} }),
  list({
    widget: 'FILETEMP_DET_WIDGET',
    title: ['Columns', 'الأعمدة'],
    codes: [market[0], market[1], market[2]],
    more: { FLD_TOOLS_LIST: '' },
    rows: ({ params }) =>
      layout(Object.values(marketFiles).find(({ template: [key] }) => key === params.TEMPLATE_ID)?.columns ?? []).TEMPLATE_DETAILS,
    columns: [
      ['POSITION', ['Column', 'العمود']],
      ['CONTENT', ['Holds', 'يحتوي']],
    ],
  }),
  container({ id: 'CONT_EIP_FILE_DTL', form: 'FORM_EIP_FILE_DTL', codes: market, exit: 'CLOSE', buttons: {} }),
  marketList('WGT_PENDAUTH_FUPLD_EIP', ['Files to approve', 'ملفات بانتظار الاعتماد'], 'RA', 'IO'),
  marketList('WGT_REJTRAN_FUPLD_EIP', ['Rejected files', 'ملفات مرفوضة'], 'RO'),
  marketList('WGT_PENDVER_FUPLD_EIP', ['Files to check', 'ملفات بانتظار التحقق'], 'RV'),
  {
    functions: Object.fromEntries(
      [...Object.keys(marketFiles), 'VSBLTY'].map((FUNCTION) => [
        `${market[1]} ${FUNCTION}`,
        { PRODUCT: market[0], SUBPROD: market[1], FUNCTION },
      ]),
    ),
    replies: {
      ...Object.fromEntries(marketReplies),
      'INIT_ACTION EIPFILUP': () => ({ success: 'true' }),
      'FILE_ENCRYPTION_FLAG EIPFILUP': () => ({ success: 'true', FILE_ENCRYPTION: words('Yes', 'نعم') }),
      'GET_TEMPLATE EIPFILUP': ({ params }) => {
        // The empty default leaves `key` and `name` undefined for an unknown UPLOAD_TYPE, where
        // taking a missing template apart would throw.
        const { template: [key, name] = [] } = marketFiles[params.UPLOAD_TYPE] ?? {};
        return { success: 'true', TEMP_ID: name ? { TEMPNAME_DETAILS: [key], TEMPID_DETAILS: [words(...name)] } : {} };
      },
      'GET_FILE_TYPE EIPFILUP': ({ params }) => ({
        success: 'true',
        TEMP_ID: {
          UPLOAD_TYPE: Object.keys(marketFiles).find((type) => marketFiles[type].template[0] === params.TEMPLATE_ID) ?? '',
          INTERFACE_TYPE: 'CSV',
        },
      }),
      'TEMP_DETAILS EIPFILUP': ({ params }) => layout(marketFiles[params.TEMPLATE_NAME]?.columns ?? []),
      'GET_DETAIL EIPFILUP': ({ params, ledger, user }) => {
        const found = findTransaction(ledger, user, params.REFERENCE_NO);
        // A reference that isn't found still succeeds, but without FILE_DETAIL. The maker's id is
        // turned into a name here, as `facts` has none.
        return {
          success: 'true',
          ...(found && { FILE_DETAIL: { ...facts(found), OD_MAKER_NAME: people.find(({ id }) => id === found.maker)?.name } }),
        };
      },
    },
    texts: {
      EIP: {
        LBL_ERR_UPLOAD_TRANS_TYPE: ['Choose first what the file does.', 'اختر أولاً غرض الملف.'],
        LBL_ERR_TEMP_NAME: ['Choose a template first.', 'اختر القالب أولاً.'],
        LBL_MAXLENGTH: ['At most 100 characters:', '100 حرف كحد أقصى:'],
        LBL_REMARKS: ['the note', 'الملاحظة'],
        LBL_FIELD: ['is', 'هي'],
        LBL_LESSTHAN: ['longer.', 'أطول.'],
      },
      RCANDPY: {
        TXN_CONF_PURCUP_RA: ['The bank has the file. Somebody else has to approve it.', 'استلم البنك الملف. يجب أن يعتمده شخص آخر.'],
        TXN_CONF_ACCINVUP_RA: ['The bank has the file. Somebody else has to approve it.', 'استلم البنك الملف. يجب أن يعتمده شخص آخر.'],
      },
    },
  },
];
