/*
 * Lets a user collect payments of several kinds in one form and send them together. One table of
 * kinds drives the inputs, the rows of added payments, the limits and the sending, so a new kind
 * starts there. The first reply tells the form its limits and the business day; further replies
 * offer booked rates and check amounts for India. On sending, the signature is checked first, then
 * each row is translated into the field names of its own kind's form and handed to sendEach.
 */
import { container, form, inCurrency, list, needed, type Codes, type Item } from '../build';
import { cards, spentOn } from '../cards/ledger';
import { masked } from '../data/accounts';
import { amountText, unitsOf } from '../money';
import type { Answer, Call, Share } from '../share';
import { refuseSignature } from '../signature';
import { rowsOf, type Fields } from '../transactions';
import { sendEach } from '../uploads/each';
import { words, type Pair, type Words } from '../words';
import { openDeals } from './conversion';
import { businessDay } from './days';
import { received } from './rates';
import { hidden, panel } from './sections';
import { accountLookup } from './shared';
import { lookup } from './to-others';

// Many payments of several kinds from one form. Each becomes a payment like any other.

const codes: Codes = ['PAYMNT', 'ONLBLK', 'BLKTXN', 'ONLINE_BULK'];

/**
 * What sets one kind of payment apart from the others. The key under which it stands in the table
 * is the TXN_TYPE of its rows when they are sent.
 */
interface Kind {
  /**
   * Goes before the id of each input of the kind. All kinds share one form, so no two may have the
   * same prefix; one of them can do with an empty one.
   */
  prefix: string;
  /**
   * Serves as the choice in the form, as the heading of the added rows and as the name of the
   * payment that is sent.
   */
  name: Pair;
  /** The codes of its payments, and the form in which they are corrected. */
  as: { subProduct: string; functionCode: string; formId: string };
  /**
   * The lookup settings for the payee: registered payees, the company's own accounts or its cards.
   */
  payee: Fields;
  /**
   * Inputs besides the common ones. They are written without the prefix, which is added together
   * with the others, and come last.
   */
  more?: Item[];
  /** How many a form may hold. */
  most: number;
}
/**
 * Shared by the four kinds that pay others: abroad, at this bank, domestic and in India.
 */
const payees = lookup('WGT_PAYEES', 'ACCO_NAME');
/**
 * Has no choices here. Several kinds share this item, which works because inputs makes a new item
 * for each and leaves this one as it is.
 */
const charges: Item = ['COMBO', 'CHARGE_ACC_NO', ['Account for charges', 'حساب الرسوم'], { choices: {} }];
/**
 * The cast keeps each choice a pair of texts, where TypeScript would otherwise infer plain arrays
 * of strings.
 */
const purposes = {
  includeSelectInd: 'Y',
  choices: { GDDS: ['Goods', 'بضائع'], SCVE: ['Services', 'خدمات'], SALA: ['Salaries', 'رواتب'] } as Record<string, Pair>,
};
/**
 * Used by the payments abroad and to India. When sending, the choice also goes under PURPOSE.
 */
const purpose: Item = ['COMBO', 'PURPOSE_CODE', ['Purpose', 'الغرض'], purposes];
/**
 * The keys equal the sub-product, except for CBFT, whose payments go out as UKCBFT. The limit in
 * the first reply has to allow for that as well. The formId also decides in kept.ts whether
 * AMOUNT_TYPE is given back: FORM_PAYMNT_CRIFT keeps it, while FORM_CROSS_PAYMENT drops it once
 * PYMNT_AMT_RADIO is set.
 */
const kinds: Record<string, Kind> = {
  CBFT: {
    prefix: '',
    name: ['Abroad', 'إلى الخارج'],
    as: { subProduct: 'UKCBFT', functionCode: 'UKTTT', formId: 'FORM_CROSS_PAYMENT' },
    payee: payees,
    most: 20,
    more: [
      charges,
      purpose,
      [
        'COMBO',
        'CHARGES_TO',
        ['Charges', 'الرسوم'],
        { choices: { OUR: ['We pay', 'علينا'], SHA: ['Each pays their own', 'كل طرف يدفع رسومه'] } },
      ],
    ],
  },
  BKSIBT: {
    prefix: 'INTRA_',
    name: ['To others at this bank', 'لآخرين في هذا البنك'],
    as: { subProduct: 'BKSIBT', functionCode: 'CRIBT', formId: 'FORM_PAYMNT_CRIBT_T' },
    payee: payees,
    most: 20,
  },
  BKSIFT: {
    prefix: 'BOOK_',
    name: ['Between our accounts', 'بين حساباتنا'],
    as: { subProduct: 'BKSIFT', functionCode: 'CRIFT', formId: 'FORM_PAYMNT_CRIFT' },
    payee: accountLookup,
    most: 20,
  },
  MESRNT: {
    prefix: 'UAEFTS_',
    name: ['Domestic', 'محلي'],
    as: { subProduct: 'MESRNT', functionCode: 'CMERNT', formId: 'FORM_PAYMNT_MESRNT' },
    payee: payees,
    more: [charges],
    most: 20,
  },
  INDPAY: {
    prefix: 'NRI_',
    name: ['In India', 'في الهند'],
    as: { subProduct: 'INDPAY', functionCode: 'INDTXN', formId: 'FORM_PAYMNT_NEFTRTGS' },
    payee: payees,
    most: 20,
    more: [
      charges,
      [
        'COMBO',
        'PAYMENT_TYPE',
        ['System', 'نظام الدفع'],
        needed({
          includeSelectInd: 'Y',
          choices: {
            NEFT: ['Within hours (NEFT)', 'خلال ساعات (NEFT)'],
            RTGS: ['Large amounts (RTGS)', 'مبالغ كبيرة (RTGS)'],
            IMPS: ['At once (IMPS)', 'فوري (IMPS)'],
          },
        }),
      ],
      purpose,
    ],
  },
  CARDPAY: {
    prefix: 'CRDPY_',
    name: ['To our cards', 'إلى بطاقاتنا'],
    as: { subProduct: 'CARDPAY', functionCode: 'CRDPI', formId: 'FORM_CARDPYMNT_INIT' },
    payee: lookup('WGT_BULK_CARDS', 'ACCO_NAME', codes),
    more: [charges],
    most: 10,
  },
};
/**
 * Holds for all kinds together and is stricter than their own limits, which add up to 110: five
 * times 20, and 10 for cards. Two kinds filled with 20 each leave room for 10 more payments.
 */
const mostOfAll = 50;

/**
 * Makes the inputs of one kind, with the prefix before each id: for BKSIBT, PAYMENT_AMOUNT becomes
 * INTRA_PAYMENT_AMOUNT. The final step changes only the ids of the items, not ids inside their
 * settings, so the amount must name its currency field with the prefix already in place. The
 * hidden settings are spread last and thus win over an item's own: nothing shows until its kind is
 * chosen.
 */
const inputs = ({ prefix, payee, more = [] }: Kind): Item[] =>
  [
    ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
    ['EDITABLE_LOOKUP', 'BENE_ACC_NAME', ['Pay to', 'الدفع إلى'], needed(payee)],
    ['COMBO', 'PAYMENT_CURRENCY', ['Currency', 'العملة'], needed({ includeSelectInd: 'Y', choices: {} })],
    ['AMOUNT', 'PAYMENT_AMOUNT', ['Amount', 'المبلغ'], needed({ ...inCurrency(`${prefix}PAYMENT_CURRENCY`), integrallength: 13 })],
    ['COMBO', 'CONTRACTS', ['Booked rate', 'سعر محجوز'], { includeSelectInd: 'Y', choices: {} }],
    ['DATE', 'INPUT_VALUE_DATE', ['Pay on', 'تاريخ الدفع'], {}],
    ['TEXT', 'USER_REF', ['Your reference', 'مرجعك'], { maxLength: 16 }],
    ...more,
  ].map(([type, id, label, settings]) => [type, prefix + id, label, { ...(settings as object), ...hidden }] as Item);

/**
 * A repeated form within the form that starts with no rows and takes one for each payment added.
 * Its id is made from the key of the kind and not from the prefix, as in
 * BLK_TXN_CBFT_ADDED_MULTIFORM. The link to remove a row carries the key too, while the three
 * texts have the same ids in every kind.
 */
const addedRows = ([type, { name }]: [string, Kind]): Item => [
  'FORM',
  `BLK_TXN_${type}_ADDED_MULTIFORM`,
  name,
  {
    formInd: 'Y',
    multiInd: true,
    initialMultiplicity: '0',
    ...hidden,
    items: [
      ['STATIC', 'ADDED_TO', ['To', 'إلى']],
      ['STATIC', 'ADDED_AMOUNT', ['Amount', 'المبلغ']],
      ['STATIC', 'ADDED_FROM', ['From', 'من']],
      ['HYPERLINK', `REMOVE_${type}`, ['Take it out', 'إزالة']],
    ],
  },
];

/**
 * Offers only the cards of the user's own company. The name shows a masked number, but BENE_ACC_NO
 * holds the full one, followed by a hyphen and the English name; send passes that on as
 * CARDACCTNO. The minimum is a twentieth of what was spent, rounded to a whole unit: 123456 units
 * give 6172.8, thus 6173.
 */
const cardRows = ({ ledger, user }: Call): Fields[] =>
  cards
    .filter(({ gcif }) => gcif === user.gcif)
    .map((card) => ({
      ACCO_NAME: words(`${card.name.english} ${masked(card.number)}`, `${card.name.arabic} ${masked(card.number)}`),
      BENE_ACC_NO: `${card.number}-${card.name.english}`,
      INPUT_DEBIT_CURRENCY: card.currency,
      BENE_SUBPROD: 'SELF',
      MINIMUM_AMOUNT: amountText(Math.round(spentOn(ledger, card) / 20), card.currency),
    }));

/**
 * Built once, so that all payments of a kind share one name. It has the same keys as the table,
 * which is why send may rely on finding an entry.
 */
const names = new Map<string, Words>(Object.entries(kinds).map(([type, { name }]) => [type, words(...name)]));
/**
 * Nothing is sent unless refuseSignature returns null or undefined; any other result is itself the
 * answer. The currency that was typed decides the kind of amount. An account in EUR that sends EUR
 * to an account in USD gets type D, an empty credit amount and USD as the credit currency. If USD
 * was typed instead, it is type C, with USD as the currency of the payment.
 */
const send: Answer = (call) => {
  // The form says in which currency it was typed; an account at this bank has its own.
  const currencyOf = ({ BENE_ACC_NO, BENE_CURRENCY }: Fields) =>
    call.ledger.accounts.find(({ number }) => number === BENE_ACC_NO)?.currency ?? BENE_CURRENCY;
  // Rows of an unknown kind are left out before anything is looked up for them. Object.hasOwn
  // matters here: a plain lookup would also find inherited names such as "constructor", which have
  // no codes, and the step below would fail on them.
  const payments = rowsOf(call.data.PAYMENTS).filter(({ TXN_TYPE }) => Object.hasOwn(kinds, String(TXN_TYPE)));
  return (
    refuseSignature(call, 'PAYMNT') ??
    sendEach(
      call,
      payments.map(({ TXN_TYPE, CONTRACTS, USER_REF, CHARGE_ACC_NO, REQUEST_ID: id, ...data }) => {
        // The fields taken out by name above don't reach the payment under those names: CONTRACTS
        // returns as DEAL_REF_NO and USER_REF as payRef, while REQUEST_ID becomes the id.
        // PAYMENT_TYPE and PURPOSE_CODE stay in the data and are copied under a second name. What
        // is set after the spread replaces a field of the same name that was sent.
        const { subProduct, functionCode, formId } = kinds[String(TXN_TYPE)].as;
        return {
          id,
          kind: { product: codes[0], subProduct, functionCode, formId, name: names.get(String(TXN_TYPE))! },
          data: {
            ...data,
            PAYMENT_MODE: subProduct,
            DEAL_REF_NO: CONTRACTS,
            payRef: USER_REF,
            // Under the name that the form for reading and correcting the payment has.
            // Without the mark, the form would remove the booked rate.
            DEAL_FLAG: CONTRACTS ? 'Y' : 'N',
            SEL_PAYMENT_TYPE: data.PAYMENT_TYPE,
            // The form for cards doesn't ask for it: another account that pays would leave the charges with the first.
            ...(subProduct !== 'CARDPAY' && { CHARGE_ACC_NUMBER: CHARGE_ACC_NO }),
            PURPOSE: data.PURPOSE_CODE,
            // The amount that leaves was typed: an account in another currency gets it at the bank's rate.
            ...(data.PAYMENT_CURRENCY === data.INPUT_DEBIT_CURRENCY
              ? { AMOUNT_TYPE: 'D', INPUT_CREDIT_AMOUNT: '', INPUT_CREDIT_AMOUNT_CURR: currencyOf(data) }
              : { AMOUNT_TYPE: 'C', DEB_AMT_RADIO: '', PYMNT_AMT_RADIO: 'PYTAMT', INPUT_CREDIT_AMOUNT_CURR: data.PAYMENT_CURRENCY }),
            ...(subProduct === 'CARDPAY' && { CARDACCTNO: data.BENE_ACC_NO }),
          },
        };
      }),
    )
  );
};

/**
 * Two containers hold the same form, one for filling it in and one for confirming. The limits go
 * out as text, with UKCBFT_FORM_LIMIT for the key CBFT. The check for India converts the typed
 * amount to INR and compares it in hundredths, so 200_000_00 stands for 200,000.00: exactly that
 * much passes, and 199,999.99 gets the message. The reply still says success then, so the caller
 * has to look for ERR_MSG. Other payment types pass without a comparison.
 */
export const onlineBulk: Share[] = [
  form({
    id: 'ONLINE_BULK_PAYMENT_FORM',
    title: ['Several payments at once', 'مدفوعات متعددة'],
    totalColumns: '3',
    items: [
      [
        'COMBO',
        'ONLINE_BULK_TXN_TYPE',
        ['Kind of payment', 'نوع الدفع'],
        { includeSelectInd: 'Y', choices: Object.fromEntries(Object.entries(kinds).map(([type, { name }]) => [type, name])) },
      ],
      ...Object.values(kinds).flatMap(inputs),
      panel(
        'DEBIT_BENE_INFO',
        ['STATIC', 'AVAILABLE_BAL', ['Available', 'المتاح']],
        ['STATIC', 'BENE_ACC_NO', ['Account of the payee', 'حساب المستفيد']],
      ),
      panel('FORM_EXCHNG_RATE', ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']]),
      ['BUTTON', 'ADD_BLK_TXN', ['Add this payment', 'إضافة هذه الدفعة'], { ...hidden, startsRow: true }],
      ['BUTTON', 'FINISH', ['Another kind', 'نوع آخر'], hidden],
      ...Object.entries(kinds).map(addedRows),
      [
        'CHECKBOX_GROUP',
        'TERMS_COND_CHK',
        undefined,
        { ...hidden, startsRow: true, choices: { Y: ['I accept the terms', 'أوافق على الشروط'] } },
      ],
      ['HYPERLINK', 'TERMS_COND_HYP', ['Terms', 'الشروط'], hidden],
    ],
  }),
  container({
    id: 'CONTAINER_BLKPYMT',
    form: 'ONLINE_BULK_PAYMENT_FORM',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'], needs: 'SAVE_TXN' } },
  }),
  container({
    id: 'CONTAINER_BLKPYMT_PRECONFIRM',
    form: 'ONLINE_BULK_PAYMENT_FORM',
    codes,
    buttons: { CONFIRM: { label: ['Send', 'إرسال'], needs: 'SAVE_TXN' } },
  }),
  list({
    widget: 'WGT_BULK_CARDS',
    title: ['Cards', 'البطاقات'],
    codes: [codes[0], codes[1], codes[2]],
    columns: [['ACCO_NAME', ['Card', 'البطاقة']]],
    rows: cardRows,
  }),
  {
    functions: {
      BLKTXN: { PRODUCT: 'PAYMNT', SUBPROD: codes[1], FUNCTION: codes[2] },
      CNTRCT: { PRODUCT: 'PAYMNT', SUBPROD: 'CNTRCT', FUNCTION: 'VSBLTY' },
    },
    replies: {
      'INIT_ACTION ONLBLK': () => ({
        success: 'true',
        RESPONSE: {
          ...Object.fromEntries(
            Object.entries(kinds).map(([type, { most }]) => [`${type === 'CBFT' ? 'UKCBFT' : type}_FORM_LIMIT`, String(most)]),
          ),
          TOTAL_FORM_LIMIT: String(mostOfAll),
          CURRENT_BUSINESS_DATE: businessDay(),
        },
      }),
      'SUBMIT_BULK ONLBLK': send,
      'GET_CONTRACT_RATES CNTRCT': ({ params, user, ledger }) => ({
        success: 'true',
        CONTRACTS: [...openDeals(ledger, user.gcif, [params.DEBIT_CCY, params.PAYMENT_CCY], params)].map(([DEAL_REF, { rate }]) => ({
          DEAL_REF,
          DEAL_RATE: rate,
        })),
        CONTRACT_MULTIFORM_COUNT: '5',
      }),
      'VALIDATE_PAY_LIMIT INDPAY': ({ params: { PAY_TYPE, INPUT_CREDIT_AMOUNT, INPUT_CREDIT_CCY: typedIn } }) => ({
        success: 'true',
        ...(PAY_TYPE === 'RTGS' &&
          received(unitsOf(INPUT_CREDIT_AMOUNT, typedIn), typedIn, 'INR') < 200_000_00 && {
            ERR_MSG: words('RTGS takes amounts from 200,000.00 INR.', 'يقبل نظام RTGS المبالغ من 200,000.00 INR.'),
          }),
      }),
    },
    texts: {
      // Of the portal's own summary.
      PELMOR: {
        LBL_BULK_SUMMARY: ['Send these payments', 'إرسال هذه المدفوعات'],
        LBL_BULK_TO: ['To', 'إلى'],
        LBL_BULK_ACCOUNT: ['Account', 'الحساب'],
        LBL_BULK_AMOUNT: ['Amount', 'المبلغ'],
        LBL_BULK_FROM: ['From', 'من'],
        LBL_BULK_ON: ['On', 'في'],
      },
      CASH: {
        ERR_ERROR_CODE: ['Please confirm', 'يرجى التأكيد'],
        ERR_BLK_TXN_REMOVE: ['Take this payment out?', 'هل تريد إزالة هذه الدفعة؟'],
        ERR_BLK_TXN_TYPE_VLD: [
          'You have finished this kind. Take its payments out to begin it anew.',
          'أنهيت هذا النوع. أزل مدفوعاته للبدء من جديد.',
        ],
        ERR_BLK_VLD_SELECT: ['Choose the currency first.', 'اختر العملة أولاً.'],
        ERR_BLK_TXN_LIMIT: ['The form is full. Send these payments first.', 'النموذج ممتلئ. أرسل هذه المدفوعات أولاً.'],
        ERR_BLK_TXN_NONE: ['Add a payment first.', 'أضف دفعة أولاً.'],
        ERR_BLK_TXN_NOT_ADDED: [
          'You have typed a payment that is not added yet. Add it, or empty its amount.',
          'أدخلت دفعة لم تُضف بعد. أضفها أو امسح مبلغها.',
        ],
        ERR_BLK_TXN_UNANSWERED: [
          'The bank may have this payment already, and taking it out here doesn’t stop it. Send the list again to learn what became of it. Take it out all the same?',
          'ربما وصلت هذه الدفعة إلى البنك، وإزالتها هنا لا توقفها. أرسل القائمة مرة أخرى لمعرفة ما حدث لها. هل تريد إزالتها رغم ذلك؟',
        ],
        ERR_BLK_TXN_TERMS: ['Please accept the terms.', 'يرجى الموافقة على الشروط.'],
        LBL_TRAN_REASON: ['Purpose', 'الغرض'],
      },
    },
  },
];
