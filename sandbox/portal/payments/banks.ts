/*
 * Describes the bank searches as data and answers questions about banks and accounts. One
 * description goes through search, which gives a result list, a form and a container for each
 * place that opens the form; bankSearches strings these together and adds the texts. The answers
 * in bankAnswers work apart from the forms: each takes its parameters from the call and reads the
 * same table of banks, and the account check also looks into the ledger. Nothing here changes the
 * ledger or the banks.
 */
import { findAtBank } from '../booking';
import { container, form, list, type Codes, type Column } from '../build';
import { bankRow, banks, countries, isAccount, isEuroZone, type Country } from '../data/banks';
import type { Answer, Share } from '../share';
import type { Pair } from '../words';

// Where payment forms and beneficiaries find a bank: by its code, by its name, or by where it is.

const codes: Codes = ['PAYMNT', 'BENE', 'CRBENE', 'BENE_FORM'];

/**
 * What differs from one search to the next; search fills in the rest.
 */
interface Search {
  id: string;
  /**
   * Several containers may share one form, as the two for the BIC do.
   */
  containers: string[];
  title: Pair;
  /**
   * The field is the input's name in the form, the column is the key in the rows of the list. They
   * can differ: BIC_SWIFT_CODE is typed, but SWIFT_CODE is shown. The label serves both.
   */
  code: [field: string, label: Pair, column: string];
  names?: [bank: string, branch: string];
  widget: string;
  /** The list's name in the form, where it isn't that of its widget. */
  item?: string;
  /** The button that begins the search. */
  button?: string;
  /** All countries, unless it says which. */
  country?: Country;
}

/**
 * The default of item reads widget, so widget has to stand before it in the pattern. A search with
 * one container gives three shares, the one by BIC gives four.
 */
const search = ({
  id,
  containers,
  title,
  code: [field, label, column],
  names = ['BANK_NAME', 'BRANCH_NAME'],
  widget,
  item = widget,
  button = 'SEARCH_BUTTON',
  country,
}: Search): Share[] => {
  const columns: Column[] = [
    ['BENE_BANK_NAME', ['Bank', 'البنك']],
    [column, label],
    ['BRANCH_NAME', ['Branch', 'الفرع']],
    ['BENE_BANK_CITY', ['City', 'المدينة'], 'string', { place: 'details' }],
  ];
  // Worked out once, when search runs, and handed out again at each request for rows. What a user
  // types plays no part here; only the country narrows the list.
  const found = banks.filter((bank) => !country || bank.country === country).map(bankRow);
  return [
    list({ widget, title: ['Banks found', 'البنوك الموجودة'], columns, rows: () => found }),
    form({
      id,
      title,
      items: [
        ['TEXT', field, label, { maxLength: 11 }],
        ['TEXT', names[0], ['Or the name of the bank', 'أو اسم البنك'], { maxLength: 35 }],
        ['TEXT', names[1], ['and of its branch', 'واسم الفرع'], { maxLength: 35 }],
        ['BUTTON', button, ['Search', 'بحث']],
        ['BUTTON', 'CLEAR_BUTTON', ['Clear', 'مسح']],
        ['WIDGETPANEL', item, undefined, { widgetId: widget }],
      ],
    }),
    ...containers.map((containerId) =>
      container({
        id: containerId,
        form: id,
        codes,
        exit: 'CUSTOM',
        buttons: { CANCEL: { label: ['Leave without a bank', 'المغادرة دون اختيار بنك'], negative: true } },
      }),
    ),
  ];
};

/**
 * Distinct names in sorted order, each as its own key. An empty state means the whole country.
 * Banks without the wanted fact count as an empty name, which the set keeps just once.
 */
const places = (kind: 'city' | 'state', country: string, state = '') => {
  const found = banks.filter((bank) => bank.country === country && (!state || bank.state === state)).map((bank) => bank[kind] ?? '');
  return [...new Set(found)].sort().map((name) => ({ KEY: name, VALUE: name }));
};

/** What the library of beneficiaries answers about banks and accounts, by mode. */
export const bankAnswers: Record<string, Answer> = {
  // The country is first brought to its code, so that "DE" and the country's English or Arabic
  // name take the same path. An unknown country becomes an empty code, which rules out the lookup
  // among own customers.
  VALIDATE_ACCNO_THIRD({ params: { BENE_CNTY, INPUT_REFERENCE_NO }, ledger }) {
    // Forms send the country's code or its name.
    const code = Object.entries(countries).find(([known, name]) => [known, name.english, name.arabic].includes(BENE_CNTY))?.[0] ?? '';
    // The bank's own customers pay each other by the short number.
    const own = code === 'DE' ? findAtBank(ledger, INPUT_REFERENCE_NO) : undefined;
    // An account found in the ledger succeeds without isAccount being asked, and only then does
    // the answer carry Flag with the account's currency. Otherwise own is undefined, and spreading
    // it adds nothing.
    return {
      HOST_RESP: own || isAccount(code, INPUT_REFERENCE_NO) ? 'SUCCESS' : 'FAILURE',
      ...(own && { Flag: { Flag: 'true', CURRENCY: own.currency } }),
    };
  },
  FETCH_STATE_DETAILS: ({ params: { COUNTRY_NAME } }) => ({ STATE_DETAILS: places('state', COUNTRY_NAME) }),
  // A request without STATE_NAME falls back to the empty default in places, and so gets the cities
  // of the whole country.
  FETCH_CITY_DETAILS: ({ params: { COUNTRY_NAME, STATE_NAME } }) => ({ CITY_DETAILS: places('city', COUNTRY_NAME, STATE_NAME) }),
  BENE_VALIDATE_REGION_CHECK: ({ params: { COUNTRY_CODE } }) => ({
    CHILD_VALUES: [{ REGION: isEuroZone(COUNTRY_CODE) ? 'EUROZN' : 'OTHER' }],
  }),
  // An unknown code, or one of a bank outside India, gives an empty list and no refusal. The
  // address goes out under two names, BANK_ADDRESS and ADDRESS.
  IFSC_RTGS_ACTION: ({ params: { IFSC_CODE } }) => ({
    IFSC_CODE_DETAILS_MAP: banks
      .filter(({ code, country }) => country === 'IN' && code === IFSC_CODE)
      .map((bank) => ({ ...bankRow(bank), ADDRESS: bankRow(bank).BANK_ADDRESS })),
  }),
};

/**
 * Keys must stay exactly as they are, even those that are whole sentences, because texts are found
 * by them.
 */
const problems: Record<string, Pair> = {
  PLS_ENTER_SORT_CODE: ['Enter a sort code, or a bank and its branch.', 'أدخل رمز الفرز، أو اسم البنك وفرعه.'],
  PLS_ENTER_BANK_CODE: ['Enter a bank code, or a bank and its branch.', 'أدخل رمز البنك، أو اسم البنك وفرعه.'],
  PLS_ENTER_SEARCH_VALUE: ['Enter a code, or a bank and its branch.', 'أدخل الرمز، أو اسم البنك وفرعه.'],
  PLS_ENTER_SEARCH_VALUE_WITHBRNM: ['Enter both the bank and its branch.', 'أدخل اسم البنك واسم الفرع معاً.'],
  SWIFT_CODE_MATCH_ERRMSG: ['The bank in between can’t be the bank of the beneficiary.', 'لا يمكن أن يكون البنك الوسيط هو بنك المستفيد.'],
  LBL_CANCEL_CONFIRM: [
    'Leave without a bank? What the form says of one now is emptied.',
    'هل تريد المغادرة دون اختيار بنك؟ ستُمسح بيانات البنك من النموذج.',
  ],
  LBL_BENE_STATE: ['State of the bank', 'ولاية البنك'],
  LBL_BENE_CITY: ['City of the bank', 'مدينة البنك'],
  LBL_COMMON: ['Routing number', 'رقم التوجيه'],
  LBL_SORT_CODE: ['Sort code', 'رمز الفرز'],
  LBL_IFSC_CODE: ['IFSC code', 'رمز IFSC'],
  LBL_ROUTING_NUM: ['Routing number', 'رقم التوجيه'],
  LBL_BENE_ROUTING_NUM: ['Routing number', 'رقم التوجيه'],
  'Please check Country Name is available': ['Choose the country first.', 'اختر البلد أولاً.'],
};

const bic: Pair = ['BIC', 'رمز BIC'];
/**
 * Each search gives an array, so it is spread to keep the list flat. PAYERS_BANK_WGT is the one
 * widget whose item in the form has another name, BANK_REF_WGT.
 */
export const bankSearches: Share[] = [
  ...search({
    id: 'FORM_BANK_SORT_LKUP',
    containers: ['CONTAINER_SORT_LOOKUP'],
    title: ['Find a bank by its sort code', 'البحث عن بنك برمز الفرز'],
    code: ['SORT_CODE', ['Sort code', 'رمز الفرز'], 'SORT_CODE'],
    names: ['BANK_NAME_SORT', 'BRANCH_NAME_SORT'],
    widget: 'SORT_REF_WGT',
    country: 'GB',
  }),
  ...search({
    id: 'FORM_BANK_BIC_LKUP',
    containers: ['CONTAINER_BIC_CODE', 'CONTAINER_INTER_BIC_CODE'],
    title: ['Find a bank by its BIC', 'البحث عن بنك برمز BIC'],
    code: ['BIC_SWIFT_CODE', bic, 'SWIFT_CODE'],
    widget: 'BANK_REF_WGT',
  }),
  ...search({
    id: 'FORM_BANK_CODE_LKUP',
    containers: ['CONTAINER_BANKCODE_LOOKUP'],
    title: ['Find a bank by its bank code', 'البحث عن بنك برمز البنك'],
    code: ['BANK_CODE', ['Bank code', 'رمز البنك'], 'BANK_CODE'],
    names: ['BANK_NAME_SORT', 'BRANCH_NAME_SORT'],
    widget: 'BANKCODE_REF_WGT',
    country: 'DE',
  }),
  ...search({
    id: 'FORM_INDPAY_IFSC_LKUP',
    containers: ['CONT_INDPAY_IFSC'],
    title: ['Find a bank by its IFSC code', 'البحث عن بنك برمز IFSC'],
    code: ['IFSC_CODE', ['IFSC code', 'رمز IFSC'], 'IFSC_CODE'],
    widget: 'IFSC_REF_WGT',
    country: 'IN',
  }),
  ...search({
    id: 'FORM_BANK_IFSC_LKUP',
    containers: ['CONTAINER_IFSC_CODE'],
    title: ['Find the paying bank', 'البحث عن البنك الدافع'],
    code: ['BANK_REF_CODE', ['IFSC code', 'رمز IFSC'], 'DEBIT_BANK_REF_CODE'],
    widget: 'PAYERS_BANK_WGT',
    item: 'BANK_REF_WGT',
    button: 'SEARCH_BTN_REC',
    country: 'IN',
  }),
  ...search({
    id: 'FORM_BANK_IDENTIFIER_DETAIL',
    containers: ['CONT_BANK_IDENTIFIER_DETAIL'],
    title: ['Bank in between', 'البنك الوسيط'],
    code: ['SWIFT_CODE', bic, 'SWIFT_CODE'],
    widget: 'BANK_IDENTIFIER_WGT',
  }),
  { texts: { CASH: problems } },
];
