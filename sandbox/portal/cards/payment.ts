import { clear, container, form, goOn, inCurrency, list, needed, rowMenu, type Codes } from '../build';
import { masked } from '../data/accounts';
import { amountText } from '../money';
import { references, section, when } from '../payments/sections';
import { accountLookup } from '../payments/shared';
import type { Call, Share } from '../share';
import type { Fields } from '../transactions';
import { words } from '../words';
import { cards, spentOn } from './ledger';

const codes: Codes = ['PAYMNT', 'CARDPAY', 'CRDPI', 'CRD_INT', 'TCARD'];

const cardsOf = ({ ledger, user }: Call): Fields[] =>
  cards
    .filter(({ gcif }) => gcif === user.gcif)
    .map((card) => {
      const { number, name, holder, currency, limit } = card;
      const spent = spentOn(ledger, card);
      return {
        CARDACCTNO: `${number}-${name.english}`,
        CARD: words(`${name.english} ${masked(number)}`, `${name.arabic} ${masked(number)}`),
        CARD_HOLDER_NAME: holder,
        CURRENCY: currency,
        PAY_DUE_AMT: amountText(spent, currency),
        CARD_TYPE: words('Credit card', 'بطاقة ائتمان'),
        CREDIT_LIMIT: `${amountText(limit, currency)} ${currency}`,
        AVL_CREDIT_LMT: `${amountText(limit - spent, currency)} ${currency}`,
      };
    });

const widget = 'WGT_CARDS_TO_PAY';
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
  form({
    id: 'FORM_CARDPYMNT_INIT',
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
            dsKeyColumnId: 'CARDACCTNO',
            columnType: 'string',
          }),
        ],
        [
          'PANEL',
          'CREDIT_FIELD_SET',
          undefined,
          {
            visibleInd: 'N',
            items: [
              ['STATIC', 'CARD_HOLDER_NAME', ['Holder', 'حامل البطاقة']],
              ['STATIC_AMOUNT', 'PAY_DUE_AMT', ['Due', 'المستحق'], inCurrency('CREDIT_CCY')],
            ],
          },
        ],
      ),
      section(
        'CARD_AMOUNT',
        ['Amount', 'المبلغ'],
        ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('INPUT_DEBIT_CURRENCY'))],
        [
          'PANEL',
          'CARD_RATE_CONV',
          undefined,
          {
            visibleInd: 'N',
            items: [
              ['STATIC_AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Reaches the card', 'ما يصل إلى البطاقة'], inCurrency('CREDIT_CCY')],
              ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']],
            ],
          },
        ],
      ),
      when('N', 'Y'),
      references,
    ],
  }),
  container({
    id: 'CONTAINER_CRDPI',
    form: 'FORM_CARDPYMNT_INIT',
    codes,
    buttons: { SUBMIT: goOn, SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' }, CLEAR: clear },
  }),
  container({
    id: 'CONTAINER_CRDPI_DEL',
    form: 'FORM_CARDPYMNT_INIT',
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
    scriptSets: { IMPL_ACCSERV_PAYMNT_FORM_FT: [], IMPL_CARD_PAY: ['vyr.form.listener.CardPay.js'] },
  },
];
