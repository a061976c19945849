/*
 * Lists a company's prepaid and debit cards and describes the form that tops up a prepaid one. A
 * top-up is a transaction with the code ECRDPI; once it has a booking, the card ledger adds it to
 * what was loaded, and the next call for the list shows the higher balance. Two widgets show the
 * same prepaid rows and offer the top-up in their row menu. Debit cards hold nothing themselves:
 * their limit is read from the account they draw on, so that account must be in the ledger for the
 * list to be built.
 */
import { clear, container, currencyFrom, form, goOn, inCurrency, list, needed, type Codes } from '../build';
import { accountRow, masked } from '../data/accounts';
import { daysFromNow } from '../dates';
import { amountText } from '../money';
import { references, section, when } from '../payments/sections';
import { accountLookup, beginDated } from '../payments/shared';
import type { Rows, Share } from '../share';
import { words } from '../words';
import { debitCards, loadedOn, prepaidCards } from './ledger';

/**
 * For the top-up's container. The third code is the one by which loadedOn finds top-ups, and the
 * fourth is repeated in the key of the INIT_ACTION reply below, which has to follow any change
 * here.
 */
const codes: Codes = ['PAYMNT', 'EDIRCARD', 'ECRDPI', 'EDCRD_INT', 'EDCRDHAN'];
/**
 * For the two lists of prepaid cards, which stand under other codes than the form but end in the
 * same ECRDPI. With `as const` the type stays a tuple of exactly these three codes; without it
 * TypeScript would widen it to an array of strings of any length.
 */
const cardCodes = ['CORESVS', 'ECRDSVS', 'ECRDPI'] as const;

/**
 * Rows for the user's own company. PREPAID_CARD_NO is the bare number, which the card ledger can
 * match as it stands, while CARD is the masked text for people to read. The balance is the opening
 * load plus booked top-ups: P2201 starts with 850_00, so a top-up of 200_00 brings it to 1_050_00.
 * The total limit, the country and the unit are the same for every card, and the expiry date moves
 * along with today.
 */
const prepaid: Rows = ({ ledger, user }) =>
  prepaidCards
    .filter(({ gcif }) => gcif === user.gcif)
    .map((card) => ({
      PREPAID_CARD_NO: card.number,
      CARD: words(`${card.name.english} ${masked(card.number)}`, `${card.name.arabic} ${masked(card.number)}`),
      PREPAID_CARD_NAME: card.name,
      AVAILABLE_BALANCE: amountText(loadedOn(ledger, card), card.currency),
      CCY: card.currency,
      PREPAID_CARD_TYPE: words('Prepaid card', 'بطاقة مسبقة الدفع'),
      CIF_NO: card.gcif,
      TOTAL_CARD_LIMIT: '10000.00',
      COUNTRY: 'AE',
      EXPIRY_DATE: daysFromNow(700),
      REQ_COUNTRY_CODE: 'AE',
      UNIT_ID: '001',
      od_portal_acc_id: card.id,
      PREPAID_CARD_ALIAS: '',
      PRIMARY_CARDID: '',
      PRIMARY: 'Y',
      PREPAID_CARD_STATUS: words('Active', 'نشطة'),
    }));

/** The company's debit cards. Each may draw as much as its account holds. */
const debit: Rows = ({ ledger, user }) =>
  debitCards
    .filter(({ gcif }) => gcif === user.gcif)
    .map(({ number, name, holder, currency, account }) => ({
      DEBIT_CARD_NUMBER: `${name.english} ${masked(number)}`,
      OD_CARD_NO: number,
      ACCOUNT_NUMBER: account,
      CURRENCY: currency,
      CARD_HOLDER_NAME: holder,
      COUNTRY_CODE: 'DE',
      CIF_NO: user.gcif,
      UNIT_ID: '001',
      AVAILABLE_WITHDRAWL_LIMIT: `${String(accountRow(ledger.accounts.find((each) => each.number === account)!).AVAIL_BALANCE_AMT)} ${currency}`,
    }));

/** Cards that hold what was loaded onto them. */
export const prepaidCardShares: Share[] = [
  ...['WGT_ED_CARD_SUMMARY', 'WGT_E_CARD_SUMMARY'].map((widget) =>
    list({
      widget,
      title: ['Prepaid cards', 'البطاقات مسبقة الدفع'],
      codes: cardCodes,
      rows: prepaid,
      columns: [
        ['CARD', ['Card', 'البطاقة']],
        ['AVAILABLE_BALANCE', ['Holds', 'الرصيد'], 'amount', currencyFrom('CCY')],
        ['EXPIRY_DATE', ['Valid until', 'صالحة حتى'], 'date', { place: 'details' }],
      ],
      menu: { CONTEXT_CARD_TOPUP: { label: ['Top up', 'تعبئة الرصيد'], needs: 'SAVE_TXN' } },
    }),
  ),
  list({
    widget: 'WGT_DEBIT_CARDS',
    title: ['Debit cards', 'بطاقات الخصم'],
    codes: ['PAYMNT', 'CARDPAY', 'CRDPI'],
    rows: debit,
    columns: [['DEBIT_CARD_NUMBER', ['Card', 'البطاقة']]],
  }),
  form({
    id: 'FORM_EDCARDPYMNT_INIT',
    title: ['Card top-up', 'تعبئة بطاقة'],
    about: { to: ['CARD_ACC_NAME', 'CARDACCTNO'], account: 'CARDACCTNO' },
    items: [
      section(
        'TOPUP_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'DEBIT_ACC_NUM', ['Pay from', 'الدفع من'], needed(accountLookup)],
        ['STATIC', 'DEBIT_AVAL_BAL', ['Available', 'المتاح']],
      ),
      section(
        'TOPUP_TO',
        ['Card', 'البطاقة'],
        ['COMBO', 'CARDACCTNO', ['Card to top up', 'البطاقة المراد تعبئتها'], needed({ includeSelectInd: 'Y' })],
        [
          'PANEL',
          'CREDIT_FIELD_SET',
          undefined,
          { visibleInd: 'N', items: [['STATIC_AMOUNT', 'AVL_CREDIT_LMT', ['Holds now', 'الرصيد الحالي'], inCurrency('CURRENCY')]] },
        ],
      ),
      section(
        'TOPUP_AMOUNT',
        ['Amount', 'المبلغ'],
        ['AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Reaches the card', 'ما يصل إلى البطاقة'], needed(inCurrency('CURRENCY'))],
        [
          'PANEL',
          'CARD_RATE_CONV',
          undefined,
          {
            visibleInd: 'N',
            items: [
              ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Leaves the account', 'المبلغ المخصوم'], inCurrency('INPUT_DEBIT_CURRENCY')],
              ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']],
            ],
          },
        ],
      ),
      when('No', 'Yes'),
      references,
    ],
  }),
  container({ id: 'CONTAINER_ECRDPI', form: 'FORM_EDCARDPYMNT_INIT', codes, buttons: { SAVE_TXN: goOn, CLEAR: clear } }),
  {
    texts: {
      CASH: {
        'Please select prepaidcard number': ['Choose the card to top up.', 'اختر البطاقة المراد تعبئتها.'],
        'Please enter the valid topup amount': ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
      },
    },
    replies: { 'INIT_ACTION EDCRD_INT': beginDated },
    scriptSets: { IMPL_EDCARD_PAY: ['110920_vyr.form.listener.EDCardPay.js'] },
  },
];
