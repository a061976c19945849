/*
 * Declares one form for three requests about a card: another limit, a card in the place of an old
 * one, or a card for one more person. The sections for these start hidden, and CRD_REQ_TYPE holds
 * the choice between them. The replies supply what the form offers: begin gives the company's
 * cards and the reasons, the others give countries. Customer numbers are put together by
 * customerRows and taken apart by the GET_COUNTRY_FORCIF reply, so the two must agree on their
 * shape. Loading the module also registers the country names and the effect of CRDINIT.
 */
import { clear, container, form, goOn, inCurrency, list, needed, rowMenu, workspaceMenu, type Codes, type Item } from '../build';
import { companies } from '../data/companies';
import { cardRows } from '../data/holdings';
import { effects, seenTo } from '../effects';
import { codeName } from '../product-names';
import type { Answer, Rows, Share } from '../share';
import { words, type Pair } from '../words';

/**
 * The order matters, because the lookup, the list of customer numbers and the extra functions pick
 * codes by position. The second code is also the request type for a replacement card; the
 * functions at the end add the other two types, AOCLMT and AOCCARD, which differ from each other
 * just in SUBPROD.
 */
const codes: Codes = ['CORESVS', 'AOCSCR', 'CRDINIT', 'CRDREQ'];
const later = { visibleInd: 'N' };

/**
 * Each pair is English first, then Arabic, the order in which words and codeName receive them. The
 * entries for DE and AE are also read by customers, and DE by a reply, so they can't be removed
 * alone.
 */
const countries: Record<string, Pair> = {
  DE: ['Germany', 'ألمانيا'],
  AE: ['United Arab Emirates', 'الإمارات'],
  EG: ['Egypt', 'مصر'],
  GB: ['United Kingdom', 'المملكة المتحدة'],
  LB: ['Lebanon', 'لبنان'],
};
// Runs once, when the module loads, and hands each code to codeName with its two texts as separate
// arguments.
for (const [code, name] of Object.entries(countries)) codeName(code, ...name);
/**
 * Used both for the choices of CRD_REASON and for the list that begin returns, so the two offer
 * the same codes.
 */
const reasons: Record<string, Pair> = { LOST: ['Lost', 'مفقودة'], STOLEN: ['Stolen', 'مسروقة'], DAMAGED: ['Damaged', 'تالفة'] };
/**
 * Turns a record into a list of rows whose two keys the caller names, since the replies differ in
 * them. With reasons, 'KEY' and 'VALUE' the first row has KEY 'LOST' and VALUE the words for
 * "Lost"; the countries go out under COUNTRY_CODE and COUNTRY_NAME instead.
 */
const options = (choices: Record<string, Pair>, key: string, value: string) =>
  Object.entries(choices).map(([code, text]) => ({ [key]: code, [value]: words(...text) }));

/**
 * Both lists of cards come from the same rows of the user's company and share OD_PORTAL_ACC_ID.
 * One gives the text to choose by, the number followed by the embossed name, and the other gives
 * the product name for the same id.
 */
const begin: Answer = ({ user, ledger }) => ({
  success: 'true',
  REPORT_CARD_TYPE: options(reasons, 'KEY', 'VALUE'),
  CARD_NUM_LIST: cardRows(ledger, user.gcif).map(({ OD_PORTAL_ACC_ID, CARD_NO, EMB_NAME }) => ({
    OD_PORTAL_ACC_ID,
    OD_ORG_CRD_NO: `${String(CARD_NO)} ${String(EMB_NAME)}`,
  })),
  CARD_PRODUCT_MAP: { CARD_PROD_LIST: cardRows(ledger, user.gcif).map((row) => ({ KEY: row.OD_PORTAL_ACC_ID, VALUE: row.CARD_NAME })) },
});

/** The company is a separate customer of the bank in each of these countries, with its own number. */
const customers: Record<string, Pair> = { DE: countries.DE, AE: countries.AE };
/**
 * Makes one row for each country in customers: a gcif of "X" gives "X-DE" and "X-AE". The country
 * is later read as the part after the first hyphen, so a gcif must not contain one itself.
 */
const customerRows: Rows = ({ user: { gcif } }) =>
  Object.entries(customers).map(([code, [english, arabic]]) => ({
    CIF_NO: `${gcif}-${code}`,
    CUSTOMER: words(`${companies[gcif].english}, ${english}`, `${companies[gcif].arabic}، ${arabic}`),
  }));

/**
 * Returns two items, which the caller spreads into its section: a required choice and a text field
 * whose id ends in _KEY, for example CRD_HLDR_NATIONALITY_KEY. No choices are set here; the
 * GET_COUNTRY_INFO reply has the list of countries.
 */
const country = (id: string, label: Pair): Item[] => [
  ['COMBO', id, label, needed({ includeSelectInd: 'Y' })],
  ['TEXT', `${id}_KEY`, label],
];
/**
 * Every section made here starts hidden, one for each request type: the new limit, the reason for
 * a replacement, and the new holder.
 */
const section = (id: string, label: Pair, ...items: Item[]): Item => ['FIELD-SET', id, label, { ...later, items }];

// The bank's staff carry these requests out by hand.
effects.set('CRDINIT', seenTo);

/** Asks for another limit, a new card in the place of an old one, or a card for one more person. */
export const cardRequest: Share[] = [
  form({
    id: 'FORM_CARD_REQ',
    title: ['Card request', 'طلب بطاقة'],
    about: {
      to: 'CRD_CARD_NO_HIDDEN',
      also: [
        ...['CRD_REQ_TYPE', 'CIF_NO', 'CRD_TOT_CREDIT_LMT', 'CRD_NEW_LIMIT', 'CRD_REASON'],
        // The approver reads who will get the card.
        ...['CRD_HLDR_NM_ON_CRD', 'CRD_HLDR_DESIG', 'CRD_HLDR_ADDR1', 'CRD_HLDR_ADDR2', 'CRD_HLDR_CITY'],
        ...['CRD_HLDR_NATIONALITY', 'CRD_HLDR_RESDNC_CNTRY', 'CRD_ID_ISSUE_COUNTRY', 'CRD_HLDR_ID_EXP_DATE'],
      ],
      purpose: 'CRD_ATTACHMENTS_DETAILS',
    },
    items: [
      [
        'COMBO',
        'CRD_REQ_TYPE',
        ['What you need', 'ما تحتاج إليه'],
        needed({
          includeSelectInd: 'Y',
          choices: {
            AOCLMT: ['Another limit', 'حد آخر'],
            AOCSCR: ['A new card in its place', 'بطاقة بديلة'],
            AOCCARD: ['A card for one more person', 'بطاقة لشخص آخر'],
          },
        }),
      ],
      [
        'EDITABLE_LOOKUP',
        'CIF_NO',
        ['Customer number', 'رقم العميل'],
        {
          widgetId: 'WGT_CUSTOMER_NUMBERS',
          widgetProductCode: codes[0],
          widgetSubProductCode: codes[1],
          widgetFunctionCode: codes[2],
          dsKeyColumnId: 'CIF_NO',
          columnType: 'string',
        },
      ],
      ['COMBO', 'CRD_CARD_NO', ['Card', 'البطاقة'], needed({ includeSelectInd: 'Y' })],
      ['STATIC', 'CRD_HOLDER_NM', ['Holder', 'حامل البطاقة']],
      ['STATIC', 'CRD_STAT', ['Status', 'الحالة']],
      ['STATIC_AMOUNT', 'CRD_TOT_CREDIT_LMT', ['Limit', 'الحد'], inCurrency('CRD_CCY')],
      ['STATIC_AMOUNT', 'CRD_AVAL_CREDIT_LMT', ['Left to spend', 'المتبقي للإنفاق'], inCurrency('CRD_CCY')],
      ['STATIC_AMOUNT', 'CRD_OUTSTANDING_BAL', ['Spent', 'المصروف'], inCurrency('CRD_CCY')],
      ['STATIC', 'COUNTRY_NAME', ['Country of the request', 'بلد الطلب']],
      ['HIDDEN', 'CRD_CCY'],
      ['HIDDEN', 'CRD_CARD_NO_HIDDEN'],
      ['HIDDEN', 'CRD_CARD_PRODUCT'],
      ['HIDDEN', 'COUNTRY_CODE'],
      ['HIDDEN', 'INPUT_DEBIT_COUNTRY_COD'],
      section(
        'CRD_NEW_LIMIT_FS',
        ['New limit', 'الحد الجديد'],
        ['AMOUNT', 'CRD_NEW_LIMIT', ['New limit', 'الحد الجديد'], needed(inCurrency('CRD_CCY'))],
      ),
      section(
        'CRD_REPLACE_FS',
        ['New card', 'البطاقة البديلة'],
        ['COMBO', 'CRD_REASON', ['Why', 'السبب'], needed({ choices: reasons, includeSelectInd: 'Y' })],
      ),
      section(
        'CRD_HOLDER_FS',
        ['Who gets it', 'حامل البطاقة الجديدة'],
        ['TEXT', 'CRD_HLDR_NM_ON_CRD', ['Name on the card', 'الاسم على البطاقة'], needed({ maxLength: 26, allowSpaces: true })],
        ['TEXT', 'CRD_HLDR_DESIG', ['Position', 'المنصب'], { maxLength: 35, allowSpaces: true }],
        ['TEXT', 'CRD_HLDR_ADDR1', ['Address', 'العنوان'], needed({ maxLength: 60, allowSpaces: true })],
        ['TEXT', 'CRD_HLDR_ADDR2', ['Address, second line', 'العنوان، السطر الثاني'], { maxLength: 60, allowSpaces: true }],
        ['TEXT', 'CRD_HLDR_CITY', ['City', 'المدينة'], needed({ maxLength: 35, allowSpaces: true })],
        ...country('CRD_HLDR_NATIONALITY', ['Nationality', 'الجنسية']),
        ...country('CRD_HLDR_RESDNC_CNTRY', ['Lives in', 'بلد الإقامة']),
        ...country('CRD_ID_ISSUE_COUNTRY', ['Identity card from', 'بلد إصدار الهوية']),
        ['DATE', 'CRD_HLDR_ID_EXP_DATE', ['Identity card valid until', 'تاريخ انتهاء الهوية'], needed()],
      ),
      ['UPLOADPANEL', 'CRD_ATTACHMENTS', ['Documents, as a ZIP file', 'مستندات بصيغة ZIP'], { fileTypes: 'zip' }],
      ['HYPERLINK', 'CRD_FILE_HYPERLINK', ['Open the documents', 'فتح المستندات'], later],
      [
        'FORM',
        'FRM_MULTI_FILE_UPLOAD',
        ['Document', 'المستند'],
        { formInd: 'Y', multiInd: true, initialMultiplicity: '1', items: [['HYPERLINK', 'FILE_HYPERLINK']] },
      ],
      ['TEXT', 'CRD_ATTACHMENTS_DETAILS', ['What the file holds', 'محتوى الملف'], { maxLength: 60, allowSpaces: true }],
    ],
  }),
  container({ id: 'CONT_CRD_REQ', form: 'FORM_CARD_REQ', codes, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  list({
    widget: 'WGT_CUSTOMER_NUMBERS',
    title: ['Customer numbers', 'أرقام العميل'],
    codes: [codes[0], codes[1], codes[2]],
    rows: customerRows,
    columns: [
      ['CIF_NO', ['Number', 'الرقم']],
      ['CUSTOMER', ['Customer', 'العميل']],
    ],
  }),
  rowMenu('WGT_CARD_SUMMARY_D', { CONTEXT_CARD_REQUEST: { label: ['Request a change', 'طلب تعديل'], needs: 'SAVE_TXN' } }),
  workspaceMenu('ACCOUNTS', {
    ACCOUNT_SERVICES: {
      label: ['Services', 'الخدمات'],
      entries: { CARD_REQ: { label: ['Request about a card', 'طلب بشأن بطاقة'], needs: 'SAVE_TXN' } },
    },
  }),
  {
    functions: Object.fromEntries(
      ['AOCLMT', 'AOCCARD'].map((kind) => [`CARD_${kind}`, { PRODUCT: codes[0], SUBPROD: kind, FUNCTION: codes[2] }]),
    ),
    replies: {
      'REQ_TYPE CRDINIT': begin,
      'GET_COUNTRY_FORCIF CRDINIT': ({ params: { CIF_NO = '' } }) => {
        // "X-AE" gives "AE". An empty number or one without a hyphen gives undefined, which
        // matches no customer below.
        const code = CIF_NO.split('-')[1];
        // Own keys alone count, as a code such as "constructor" would otherwise find an inherited
        // member that can't be spread into words. A country where the company is no customer, such
        // as EG, gives an empty list and still succeeds.
        return {
          success: 'true',
          CNTRY_LIST: Object.hasOwn(customers, code) ? [{ COD_COUNTRY: code, COUNTRY_NAME: words(...customers[code]) }] : [],
        };
      },
      'GET_COUNTRY_INFO_FOR_ACCOUNT CRDINIT': () => ({
        success: 'true',
        CNTRY_LIST: [{ COD_COUNTRY: 'DE', COUNTRY_NAME: words(...countries.DE) }],
      }),
      'GET_COUNTRY_INFO CRDINIT': () => ({ success: 'true', CNTRY_LIST: options(countries, 'COUNTRY_CODE', 'COUNTRY_NAME') }),
    },
    texts: {
      CASH: {
        LBL_DOWNLOAD: ['Open a file', 'فتح ملف'],
        LBL_DOWNLOAD_CONFIRM: ['Save ', 'حفظ '],
        ERR_NO_FILE_DETAIL: ['Say what the file holds.', 'اذكر محتوى الملف.'],
      },
      COMMON: { LBL_FILET_TYPE_MSG: ['Only ZIP files can be sent.', 'يمكن إرسال ملفات ZIP فقط.'] },
    },
  },
];
