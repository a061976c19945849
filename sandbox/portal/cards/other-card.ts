/*
 * Describes the form for paying a card that belongs to somebody else, together with the container,
 * start list and menu entry that lead to it, and the replies and texts it uses. Two choices decide
 * which fields matter: whether the card is of this bank or another, and whether it is registered
 * or new. The fields for all four combinations are in the form from the start, but hidden. Their
 * ids tell them apart: _ADH marks most of those for a new card, and _ECRDPAY most of those for
 * another bank.
 */
import {
  clear,
  container,
  form,
  formMenu,
  goOn,
  inCurrency,
  labels,
  needed,
  startList,
  workspaceMenu,
  type Codes,
  type Item,
} from '../build';
import { countries, countryNames } from '../data/banks';
import { atFirstHidden, from, panel, references, section, when } from '../payments/sections';
import type { Share } from '../share';
import type { Pair } from '../words';

/**
 * The container takes all five codes, and the start list repeats the first three. CRDPI is also
 * the second word in the keys of the replies below, so a change here has to be made there as well.
 * The payment of the company's own cards shares the first three codes and differs in the fourth.
 */
const codes: Codes = ['PAYMNT', 'CARDPAY', 'CRDPI', 'PMNT_TRNFR', 'TCARD'];
/**
 * Labels that several fields share, taken apart by position, so the names and the pairs must stay
 * in the same order.
 */
const [card, holder, bank]: Pair[] = [
  ['Card number', 'رقم البطاقة'],
  ['Holder', 'حامل البطاقة'],
  ['Bank', 'البنك'],
];

/**
 * Tells a lookup which list to search, by widget and codes, and which column of it holds the
 * value: a chosen row puts its BENE_ACC_NO into the field. Both fields for registered cards use
 * it, whichever bank the card is of.
 */
const listed = {
  widgetId: 'WGT_CARD_PAYEES',
  widgetProductCode: 'PAYMNT',
  widgetSubProductCode: 'BKSRNT',
  widgetFunctionCode: 'CRRNTS',
  dsKeyColumnId: 'BENE_ACC_NO',
  columnType: 'string',
};
/**
 * The keys are used in three ways: as the values of CARD_PAY_TYPE, as the texts LBL_TCRDPAY and
 * LBL_ECRDPAY that `labels` makes of them, and, for ECRDPAY, in the CARDTYPE_VALIDATION reply,
 * which answers N to HARBOUR for it. Renaming a key in this record alone would break that last
 * comparison without any error.
 */
const cards: Record<string, Pair> = {
  TCRDPAY: ['A card of this bank', 'بطاقة من هذا البنك'],
  ECRDPAY: ['A card of another bank', 'بطاقة من بنك آخر'],
};
// The card's fields show for one kind of card only, registered or new.
const told = (id: string, label: Pair): Item => ['STATIC', id, label];
/**
 * For a new card the holder's name is typed in, where a registered card only shows it.
 */
const typed = (id: string, label: Pair): Item => ['TEXT', id, label, needed({ maxLength: 35 })];
/**
 * A text field limited to digits rather than an amount, so that the card number stays a string.
 */
const number = (id: string): Item => ['TEXT', id, card, needed({ maxLength: 19, vType: 'NUMERIC' })];
const registered = (id: string): Item => ['EDITABLE_LOOKUP', id, card, needed(listed)];
/**
 * Called once for each kind of bank, because each has its own radio group. The two groups share
 * the values REGIS and ADHOC and differ only in their id.
 */
const kinds = (id: string): Item => [
  'RADIO_GROUP',
  id,
  undefined,
  { choices: { REGIS: ['Registered card', 'بطاقة مسجلة'], ADHOC: ['New card', 'بطاقة جديدة'] } },
];
/**
 * The fields for keeping a new card for later. They are in the form twice, so `end` keeps the ids
 * apart: an empty one gives ADD_TO_REG_FLAG, and _ECRDPAY gives ADD_TO_REG_FLAG_ECRDPAY. Of the
 * text fields only the alias goes through `needed`; the holder's number, phone and e-mail may stay
 * empty.
 */
const keep = (end: string): Item[] => [
  [
    'RADIO_GROUP',
    `ADD_TO_REG_FLAG${end}`,
    ['Keep for the next payment', 'الاحتفاظ بها للدفعات القادمة'],
    { choices: { Y: ['Yes', 'نعم'], N: ['No', 'لا'] } },
  ],
  ['TEXT', `ADD_TO_REG_ALIAS_NAME${end}`, ['What we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
  ['TEXT', `ADD_TO_REG_BENE_ID${end}`, ['Your number for the holder', 'رقم حامل البطاقة لديك'], { maxLength: 16 }],
  ['TEXT', `MOBILE_NO${end}`, ['Phone', 'الهاتف'], { maxLength: 15, vType: 'NUMERIC' }],
  ['TEXT', `EMAIL_ADDR${end}`, ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
  ['LABEL', `NOTE_EMAIL_PHNO${end}`, ['The bank sends its advice there.', 'يرسل البنك إشعاره إلى هذا العنوان.']],
];

/**
 * The key is the id of the container below. The start list and the menu of the bills workspace are
 * both built from this record, so an entry added here appears in both, and needs a container of
 * the same id.
 */
const services: Record<string, Pair> = { CONTAINER_TP_CARD: ['Pay someone else’s card', 'سداد بطاقة شخص آخر'] };

/** Pays a card that isn't the company's own. */
export const otherCards: Share[] = [
  form({
    id: 'FORM_TP_CARD_PAYMENT',
    title: ['Payment to someone else’s card', 'سداد بطاقة شخص آخر'],
    about: {
      to: ['BENE_ACC_NAME', 'BENE_ACC_NAME_ADH', 'BENE_ACC_NO', 'BENE_ACC_NO_ADH'],
      account: ['BENE_ACC_NO', 'BENE_ACC_NO_ADH'],
      bank: ['BENE_BANK', 'BENE_BANK_ADH'],
      // A bank's code that was typed in says nothing without its country.
      note: ({ BENE_BANK_ADH, BENE_COUNTRY_ADH }) => (BENE_BANK_ADH ? undefined : countryNames[String(BENE_COUNTRY_ADH)]),
    },
    items: [
      from,
      section(
        'TPC_TO',
        ['Card', 'البطاقة'],
        ['RADIO_GROUP', 'CARD_PAY_TYPE', undefined, { choices: cards }],
        kinds('BENE_TYPE'),
        kinds('BENE_TYPE_ECRDPAY'),
        ...atFirstHidden(
          registered('BENE_ACC_NO'),
          told('BENE_ACC_NAME', holder),
          told('BENE_BANK', bank),
          number('BENE_ACC_NO_ADH'),
          typed('BENE_ACC_NAME_ADH', holder),
          ...keep(''),
          registered('BENE_ACC_NO_ECRDPAY'),
          told('BENE_ACC_NAME_ECRDPAY', holder),
          told('BENE_BANK_ECRDPAY', bank),
          told('BENE_IDEN_CODE_ECRDPAY', ['Code of the bank', 'رمز البنك']),
          number('BENE_ACC_NO_ADH_ECRDPAY'),
          typed('BENE_ACC_NAME_ADH_ECRDPAY', holder),
          ['COMBO', 'BENE_COUNTRY_ADH', ['Country of the bank', 'بلد البنك'], needed({ includeSelectInd: 'Y' })],
          [
            'COMPOSITE',
            'IDEN_CODE_CMP_ECRDPAY',
            ['Code of the bank', 'رمز البنك'],
            {
              items: [
                ['TEXT', 'BENE_IDEN_CODE', undefined, { maxLength: 11 }],
                ['BUTTON', 'IDEN_SEARCH_BTN', ['Find the bank', 'البحث عن البنك']],
              ],
            },
          ],
          told('BANK_NAME_ECRDPAY', bank),
          ...keep('_ECRDPAY'),
        ),
      ),
      section(
        'TPC_AMOUNT',
        ['Amount', 'المبلغ'],
        ['COMBO', 'PAYMENT_CURRENCY', ['Currency', 'العملة'], needed({ includeSelectInd: 'Y' })],
        ['AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Reaches the card', 'ما يصل إلى البطاقة'], needed(inCurrency('PAYMENT_CURRENCY'))],
        panel(
          'FORM_EXCHNG_RATE',
          ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'المبلغ المخصوم'], inCurrency('INPUT_DEBIT_CURRENCY')],
          ['STATIC', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']],
        ),
      ),
      when('N', 'Y'),
      [
        'CHECKBOX_GROUP',
        'SEND_ADV_FLAG',
        undefined,
        { choices: { SEND_ADV: ['Tell the card’s holder that the money is on its way', 'إبلاغ حامل البطاقة بأن المبلغ في طريقه'] } },
      ],
      [
        'TEXT',
        'ADDL_EMAIL',
        ['E-mail of somebody else whom we tell', 'البريد الإلكتروني لشخص آخر نبلغه'],
        { maxLength: 60, vType: 'email' },
      ],
      references,
    ],
  }),
  container({
    id: 'CONTAINER_TP_CARD',
    form: 'FORM_TP_CARD_PAYMENT',
    codes,
    buttons: { SUBMIT: goOn, SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' }, CLEAR: clear },
  }),
  startList({ widget: 'WGT_CARD_SERVICES', title: ['Pay a card', 'سداد بطاقة'], codes: ['PAYMNT', 'CARDPAY', 'CRDPI'], icons: services }),
  workspaceMenu('BILLS', { NEW_BILL: { label: ['New', 'جديد'], entries: formMenu(services) } }),
  {
    replies: {
      'GET_ADHOC_COUNTRY_LIST CRDPI': () => ({
        success: 'true',
        COUNTRY_LIST: Object.entries(countries).map(([CODE, DESCRIPTION]) => ({ CODE, DESCRIPTION })),
      }),
      // One of the two companies has agreed on cards of this bank only.
      'CARDTYPE_VALIDATION CRDPI': ({ user, params: { CARD_TYPE } }) => ({
        success: 'true',
        ENTITLED_CARD_PAYMENT: user.gcif === 'HARBOUR' && CARD_TYPE === 'ECRDPAY' ? 'N' : 'Y',
      }),
    },
    texts: {
      CASH: {
        ...labels(cards),
        ERR_SAME_AS_BENE_ADDL_EMAIL: [
          'The card’s holder has this address, and is told anyway.',
          'هذا عنوان حامل البطاقة، وسيتم إبلاغه على أي حال.',
        ],
        ERR_CARD_PAY_ERROR: ['Your company has not agreed with the bank on paying this:', 'لم تتفق شركتك مع البنك على سداد:'],
      },
    },
  },
];
