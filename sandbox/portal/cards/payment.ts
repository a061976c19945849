/*
 * Lets a company pay its own credit cards from one of its accounts. The list of cards is also what
 * the form's card field searches, so a chosen row's CARD_NO ends up in the transaction as
 * CARDACCTNO, and from there the card ledger finds the card again. One builder makes two variants
 * of the form under a single id: in one the user types what leaves the account, in HARBOUR's what
 * reaches the card. The containers name only that id, so they serve both.
 */
import { clear, container, form, formFor, goOn, inCurrency, list, needed, rowMenu, type Codes, type Item } from '../build';
import { masked } from '../data/accounts';
import { amountText } from '../money';
import { panel, references, section, when } from '../payments/sections';
import { accountLookup } from '../payments/shared';
import type { Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { cards, spentOn } from './ledger';

/**
 * The first three also tell the form's card lookup which list to search, so they must equal the
 * codes of that list. The third, CRDPI, is the function code by which the card ledger recognises a
 * payment to a credit card.
 */
const codes: Codes = ['PAYMNT', 'CARDPAY', 'CRDPI', 'CRD_INT', 'TCARD'];

/**
 * Rows for the user's own company only. The amounts are worked out on each call, so a payment
 * shows as soon as it has a booking.
 */
const cardsOf = ({ ledger, user }: Call): Fields[] =>
  cards
    .filter(({ gcif }) => gcif === user.gcif)
    .map((card) => {
      const { id, number, name, holder, currency, limit } = card;
      // Taken once, so that the billed and the available amount in a row always add up to the
      // limit: 450_00 spent of 5_000_00 leaves 4_550_00.
      const spent = spentOn(ledger, card);
      // CARD_NO must begin with the bare number and a dash, because the card ledger cuts at the
      // first dash to match payments to cards. A dash within the name does no harm.
      return {
        CARD_NO: `${number}-${name.english}`,
        OD_PORTAL_CARD: id,
        CARD: words(`${name.english} ${masked(number)}`, `${name.arabic} ${masked(number)}`),
        CARD_HOLDER_NAME: holder,
        CURRENCY: currency,
        LAST_BILLED_AMOUNT: amountText(spent, currency),
        CARD_TYPE: words('Credit card', 'بطاقة ائتمان'),
        CR_LIMIT: amountText(limit, currency),
        AVL_LIMIT: amountText(limit - spent, currency),
      };
    });

const widget = 'WGT_CARDS_TO_PAY';
/**
 * Shared by both variants and both containers. HARBOUR's variant sets itself apart by a bundle
 * that begins with this id.
 */
const id = 'FORM_CARDPYMNT_INIT';
const [reaches, leaves]: Pair[] = [
  ['Reaches the card', 'ما يصل إلى البطاقة'],
  ['Leaves the account', 'المبلغ المخصوم'],
];

/**
 * What differs between the two variants of the form. The amount that is typed in one is the
 * converted one in the other, so `typed` and `converted` have to be swapped together.
 */
interface Kind {
  /**
   * Left out for the general form.
   */
  bundle?: string;
  /** The field for the card's currency. */
  currency: string;
  typed: Item;
  /**
   * Sits in a panel with the exchange rate, apart from the amount that the user enters.
   */
  converted: Item;
  /**
   * Comes from `when`, with the pair of values for no and yes that the variant uses: N and Y, or
   * No and Yes.
   */
  repeats: Item;
}
/**
 * Everything that the variants share, in the order in which it appears: account, card, amount,
 * repetition, references. A field added here reaches both.
 */
const cardForm = ({ bundle, currency, typed, converted, repeats }: Kind): Share =>
  form({
    id,
    bundle,
    title: ['Card payment', 'سداد بطاقة'],
    about: { to: 'CARDACCTNO' },
    items: [
      section(
        'CARD_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'DEBIT_ACC_NUM', ['Pay from', 'الدفع من'], needed(accountLookup)],
        ['STATIC', 'DEBIT_AVAL_BAL', ['Available', 'المتاح']],
      ),
      section(
        'CARD_TO',
        ['Card', 'البطاقة'],
        [
          'EDITABLE_LOOKUP',
          'CARDACCTNO',
          ['Card to pay', 'البطاقة المراد سدادها'],
          needed({
            widgetId: widget,
            widgetProductCode: codes[0],
            widgetSubProductCode: codes[1],
            widgetFunctionCode: codes[2],
            dsKeyColumnId: 'CARD_NO',
            columnType: 'string',
          }),
        ],
        panel(
          'CREDIT_FIELD_SET',
          ['STATIC', 'CARD_HOLDER_NAME', ['Holder', 'حامل البطاقة']],
          ['STATIC_AMOUNT', 'PAY_DUE_AMT', ['Due', 'المستحق'], inCurrency(currency)],
        ),
      ),
      section(
        'CARD_AMOUNT',
        ['Amount', 'المبلغ'],
        typed,
        panel('CARD_RATE_CONV', converted, ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']]),
      ),
      repeats,
      references,
    ],
  });
/**
 * The typed amount is in the account's currency, and the converted one in the card's. CREDIT_CCY
 * names the card's currency both for the amount due and for the converted amount; HARBOUR's form
 * has CURRENCY in the same two places.
 */
const fromAccount = cardForm({
  currency: 'CREDIT_CCY',
  typed: ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
  converted: ['STATIC_AMOUNT', 'INPUT_CREDIT_AMOUNT', reaches, inCurrency('CREDIT_CCY')],
  repeats: when('N', 'Y'),
});
/** Another company says what reaches its card. */
const ontoCard = cardForm({
  bundle: `${id} HARBOUR`,
  currency: 'CURRENCY',
  typed: ['AMOUNT', 'INPUT_CREDIT_AMOUNT', reaches, needed(inCurrency('CURRENCY'))],
  converted: ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', leaves, inCurrency('INPUT_DEBIT_CURRENCY')],
  repeats: when('No', 'Yes'),
});

/** Pays one of the company's cards. */
export const cardPayment: Share[] = [
  list({
    widget,
    title: ['Cards', 'البطاقات'],
    codes: ['PAYMNT', 'CARDPAY', 'CRDPI'],
    columns: [['CARD', ['Card', 'البطاقة']]],
    rows: cardsOf,
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_MAKE_CARD_PAYMENT: { label: ['Pay a card', 'سداد بطاقة'], needs: 'SAVE_TXN' } }),
  formFor('HARBOUR', ontoCard),
  fromAccount,
  container({
    id: 'CONTAINER_CRDPI',
    form: id,
    codes,
    buttons: { SUBMIT: goOn, SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' }, CLEAR: clear },
  }),
  container({
    id: 'CONTAINER_CRDPI_DEL',
    form: id,
    codes,
    exit: 'CLOSE',
    bundle: 'CONTAINER_CRDPI_DEL',
    buttons: { DELETE: { label: ['Delete', 'حذف'] } },
  }),
  {
    texts: {
      CASH: {
        DEBIT_ACC_ERROR: ['Choose the account to pay from.', 'اختر الحساب الذي ستدفع منه.'],
        COVERED_CARD_ACC_ERROR: ['Choose the card to pay.', 'اختر البطاقة المراد سدادها.'],
        'Please select one of Debit/Credit number': ['Choose the account and the card first.', 'اختر الحساب والبطاقة أولاً.'],
      },
    },
    scriptSets: {
      IMPL_ACCSERV_PAYMNT_FORM_FT: [],
      IMPL_CARD_PAY: ['vyr.form.listener.CardPay.js'],
      'IMPL_CARD_PAY HARBOUR': ['vyr.form.listener.FORM_CARDPYMNT_INIT.js'],
    },
  },
];
