// The forms of cards: how each opens, what it is for, and where its rules are.
import { isEmpty } from '../../framework/core/vyr';
import { ModeBasedPaymentForm } from '../payments/core/forms';
import { rowMenu } from '../shell/open';
import { transactionForm } from '../shell/transactions';
import type { Row } from '../shell/form';

// Stands before the payment of the company's own card, which has the same codes: without the name or a field of this form, a transaction is of that kind.
export const otherCard = transactionForm({
  form: 'FORM_TP_CARD_PAYMENT',
  container: 'CONTAINER_TP_CARD',
  exit: 'CANCEL',
  // The row is ignored and only the values of the call go to the form. MODE stands last, so 'INIT'
  // replaces a MODE that the call brings.
  extra: (_row: Row, call: Row): Row => ({ ...call, MODE: 'INIT' }),
  codes: { product: 'PAYMNT', subProduct: 'CARDPAY', function: 'CRDPI', page: 'PMNT_TRNFR' },
  knownBy: 'CARD_PAY_TYPE',
  // Must stay a lazy import: other-card.ts reads otherCard at its top level, which would fail if
  // that module ran before this constant has its value.
  rules: () => import('./other-card'),
});

const payment = () => import('./payment');
export const cardPayment = transactionForm({
  form: 'FORM_CARDPYMNT_INIT',
  container: 'CONTAINER_CRDPI',
  deletes: 'CONTAINER_CRDPI_DEL',
  set: { DEB_AMT_RADIO: 'DEBAMT' },
  codes: { product: 'PAYMNT', subProduct: 'CARDPAY', function: 'CRDPI', page: 'CRD_INT' },
  sets: ['IMPL_ACCSERV_PAYMNT_FORM_FT', 'IMPL_CARD_PAY'],
  kinds: {
    'vyr.form.listener.CardPay.js': async () => (await payment()).payFromAccount(),
    'vyr.form.listener.FORM_CARDPYMNT_INIT.js': async () => (await payment()).payOntoCard(),
  },
});

/**
 * The settings are fixed here, but the module is loaded only when the returned function runs.
 */
const topUp = (settings: Parameters<typeof import('./top-up').topUp>[0]) => async () => (await import('./top-up')).topUp(settings);
const chooseCard = 'Please select prepaidcard number';
export const cardTopUp = transactionForm({
  form: 'FORM_EDCARDPYMNT_INIT',
  container: 'CONTAINER_ECRDPI',
  exit: 'CANCEL',
  sets: ['IMPL_EDCARD_PAY'],
  codes: { product: 'PAYMNT', subProduct: 'EDIRCARD', function: 'ECRDPI', page: 'EDCRD_INT' },
  kinds: {
    '19082020_vyr.form.listener.EDCardPay.js': topUp({ noCard: 'COVERED_CARD_ACC_ERROR' }),
    '110920_vyr.form.listener.EDCardPay.js': topUp({ noCard: chooseCard }),
    '150920_vyr.form.listener.EDCardPay.js': topUp({ noCard: chooseCard }),
    'vyr.form.listener.EDCardPay.js': topUp({ noCard: chooseCard, asksForAmount: true }),
  },
});
// A copy, so that cardTopUp itself stays without extra. From the menu, the values of the card's
// row go to the form unchanged.
rowMenu({ CONTEXT_CARD_TOPUP: { ...cardTopUp, extra: (row) => row } });

rowMenu({
  // json is preferred, and data is used only where json is null or undefined: an empty json object
  // still counts.
  VIEW_CREDIT_CARD_STATEMENT: async ({ record }) =>
    (await import('./statement-cycles')).getCallStatementCycWindow({ ...(record!.json ?? record!.data) }),
});

/** On an account's row: this account pays. */
rowMenu({
  CONTEXT_MAKE_CARD_PAYMENT({ record: { data } }) {
    if (isEmpty(data)) return;
    // The row comes first, so the names that the form reads replace equal ones of the row.
    // 'ACCOUNT_CARDPAY' is the value that openedFrom in payment.ts compares before it asks for
    // first values with the account's number.
    ModeBasedPaymentForm.callPaymentForm(
      {
        ...data,
        DEBIT_AVAL_BAL: data.AVAIL_BALANCE_AMT,
        INPUT_DEBIT_CURRENCY: data.OD_CCY_CODE,
        RES_STATUS: data.STATUS_AS_OF,
        INPUT_DEBIT_COUNTRY: data.TXT_NAMCOUNTRY,
        clearFlag: 'Y',
      },
      cardPayment.form,
      'ADD',
      'ACCOUNT_CARDPAY',
    );
  },
});
