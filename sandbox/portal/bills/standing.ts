/*
 * Builds the forms, containers, list and texts with which a customer reads standing instructions
 * and asks to change, stop or skip them. The function who lays out payer, payee and amount for all
 * the forms, and takes the fields that differ between requests and details as arguments. For each
 * kind of request, change makes a form together with its container, and changeInstruction is set
 * as the effect of all three kinds. The list takes its rows from the ledger through
 * instructionsOf.
 */
import { clear, container, currencyFrom, form, inCurrency, list, needed, type Codes, type Item } from '../build';
import { frequencies, panel, section } from '../payments/sections';
import { effects } from '../effects';
import { accountLookup } from '../payments/shared';
import type { Share } from '../share';
import type { Pair } from '../words';
import { changeInstruction, instructionsOf, unchangedDays } from './instructions';

/**
 * Only the third code varies: the requests put their own function code there, and the container
 * for details puts 'RECUR'.
 */
const codes = (functionCode: string): Codes => ['PAYMNT', 'RECPAY', functionCode, 'SO_TRNFR'];
const told = (id: string, label: Pair): Item => ['STATIC', id, label];

/**
 * The names are matched to the labels by position, so a label added or moved here must move in
 * both places.
 */
const [paysFrom, paysTo, firstPayment]: Pair[] = [
  ['Pays from', 'الدفع من'],
  ['Pays to', 'الدفع إلى'],
  ['First payment', 'الدفعة الأولى'],
];
/** Details have the columns of the list. In the forms for requests, these facts have the names that payments have. */
const who = (from: Item, to: Item, currency: string): Item[] => [
  told('SI_REF_NO', ['Instruction', 'التعليمات']),
  from,
  to,
  told('BENE_ACC_NO', ['Account', 'الحساب']),
  panel('FORM_SOBENE_INFO_TXN', told('BENE_IDN_CODE', ['Code of the bank', 'رمز البنك']), told('BENE_BANK_VIEW', ['Bank', 'البنك'])),
  panel('FORM_SOBENE_INFO_INST', told('BENE_BANK_INST', ['Drawn on', 'مسحوب على'])),
  // What these pay stands above.
  panel('FORM_SOBENE_INFO_LOAN', ['LABEL', 'PAYS_LOAN', ['This pays back a loan.', 'يسدد هذا قرضاً.']]),
  panel('FORM_SOBENE_INFO_CARD', ['LABEL', 'PAYS_CARD', ['This pays a card.', 'يسدد هذا بطاقة.']]),
  panel('FORM_SOBENE_INFO_IFT', ['LABEL', 'PAYS_ACCOUNT', ['This pays one of your own accounts.', 'يحوّل هذا إلى أحد حساباتك.']]),
  ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Each payment', 'كل دفعة'], inCurrency(currency)],
];
/**
 * Only the form for a change offers these as fields to fill in. They share their ids with
 * daysTold, which lets one list under about.also serve both variants. Both counters start at 1, so
 * neither a distance of zero periods nor an instruction without payments can be chosen.
 */
const days: Item[] = [
  ['DATE', 'SI_FIRST_PAY_DATE', firstPayment],
  ['COMBO', 'EXEC_FREQ', ['Repeat', 'التكرار كل'], needed({ choices: frequencies, includeSelectInd: 'Y' })],
  ['SPINNER', 'FREQ_UNIT', ['Every how many periods', 'عدد الفترات بين دفعتين'], needed({ minValue: 1, maxValue: 99 })],
  ['SPINNER', 'SI_NO_PAY', ['Number of payments', 'عدد الدفعات'], needed({ minValue: 1, maxValue: 999 })],
  ['DATE', 'SI_LAST_PAY_DATE', ['Last payment', 'الدفعة الأخيرة'], needed()],
];
/**
 * The same facts to be read only, for stopping, skipping and the details. EXEC_FREQ stays a COMBO
 * with readOnlyInd, because its choices hold the labels for the frequency codes. SKIPPED has no
 * counterpart in days.
 */
const daysTold: Item[] = [
  ['STATIC_DATE', 'SI_FIRST_PAY_DATE', firstPayment],
  ['COMBO', 'EXEC_FREQ', ['Repeat', 'التكرار كل'], { choices: frequencies, readOnlyInd: 'Y' }],
  told('FREQ_UNIT', ['Every how many periods', 'عدد الفترات بين دفعتين']),
  told('SI_NO_PAY', ['Number of payments', 'عدد الدفعات']),
  ['STATIC_DATE', 'SI_LAST_PAY_DATE', ['Last payment', 'الدفعة الأخيرة']],
  told('SKIPPED', ['Left out', 'الدفعة المتخطاة']),
];
/**
 * The field from which the amount takes its currency in the requests. The details pass
 * 'SI_CURRENCY' instead.
 */
const ofPayment = 'INPUT_DEBIT_CURRENCY';
/**
 * For stopping and skipping, where payer and payee are plain text. The variant for a change
 * differs only in the kind of these two items; their ids are the same.
 */
const payment = who(told('INPUT_DEBIT_ORG_ACC_NO', paysFrom), told('BENE_ACC_NAME', paysTo), ofPayment);
/** Here the app shows them only to be read, though they are fields to fill in. */
const paymentToChange = who(
  ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', paysFrom, accountLookup],
  ['TEXT', 'BENE_ACC_NAME', paysTo],
  ofPayment,
);
/**
 * One object shared by the three request forms, so an edit here shows in each of them.
 */
const footer: Item = ['PANEL', 'FORM_PAYMENT_FOOTER', undefined, { items: [['LABEL', 'TI_DISC_TWO', undefined]] }];

/**
 * Returns the form and its container together, so callers spread the result into the list of
 * shares. The container finds its form by the same id. The function code also names the sections,
 * such as 'SKIPSI_WHO' and 'SKIPSI_DAYS', which keeps their ids distinct between the three
 * requests. Only 'AMNDSI' gets the payer and payee as fields, and only there does unchangedDays
 * supply the earlier values; for the others the spread of false adds nothing.
 */
const change = (
  id: string,
  containerId: string,
  functionCode: string,
  title: Pair,
  items: Item[],
  buttons: Parameters<typeof container>[0]['buttons'],
): Share[] => [
  form({
    id,
    title,
    items: [
      section(
        `${functionCode}_WHO`,
        ['Standing instruction', 'التعليمات الدائمة'],
        ...(functionCode === 'AMNDSI' ? paymentToChange : payment),
      ),
      section(`${functionCode}_DAYS`, ['Days', 'المواعيد'], ...items),
      footer,
    ],
    about: {
      to: 'BENE_ACC_NAME',
      // The first payment's day isn't the day of this change.
      on: 'SKIP_DATE',
      also: ['SI_FIRST_PAY_DATE', 'EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_LAST_PAY_DATE'],
      ...(functionCode === 'AMNDSI' && { before: unchangedDays }),
    },
  }),
  container({ id: containerId, form: id, codes: codes(functionCode), buttons }),
];
/**
 * All three requests go out through this, so each is confirmed beforehand and signed, whatever key
 * its button has in the container.
 */
const submit = (label: Pair) => ({ label, action: 'SAVE_TXN', preconfirm: true, sign: true });

/**
 * Called for two form ids with equal content. The account and the currency come from DEBIT_ACCOUNT
 * and SI_CURRENCY here, the same fields that the list's columns use, and not from the INPUT_
 * fields of the requests.
 */
const details = (id: string): Share =>
  form({
    id,
    title: ['Standing instruction', 'التعليمات الدائمة'],
    items: [
      section(
        'SI_WHO',
        ['Standing instruction', 'التعليمات الدائمة'],
        ...who(told('DEBIT_ACCOUNT', paysFrom), told('BENE_ACC_NAME', paysTo), 'SI_CURRENCY'),
      ),
      section('SI_DAYS', ['Days', 'المواعيد'], ...daysTold),
    ],
  });

// Runs once when the module loads. These strings must equal the function codes passed to change
// below, or a request would be sent under a code that has no effect here.
for (const functionCode of ['AMNDSI', 'CNCLSI', 'SKIPSI']) effects.set(functionCode, changeInstruction);

/**
 * Only the change receives days; the other two receive daysTold. The form for skipping copies
 * daysTold into a new array before it adds SKIP_DATE, so the field doesn't turn up in the other
 * forms that share that array.
 */
export const standing: Share[] = [
  ...change('FORM_RECPAY_AMNDSI', 'CONTAINER_AMEND', 'AMNDSI', ['Change a standing instruction', 'تعديل التعليمات الدائمة'], days, {
    SAVE_TXN: submit(['Continue', 'متابعة']),
    CLEAR: clear,
  }),
  ...change('FORM_RECPAY_CNCLSI', 'CONTAINER_SICANCEL', 'CNCLSI', ['Stop a standing instruction', 'إيقاف التعليمات الدائمة'], daysTold, {
    SUBMIT: submit(['Stop it', 'إيقاف']),
  }),
  ...change(
    'FORM_RECPAY_SKIPSI',
    'CONTAINER_SISKIP',
    'SKIPSI',
    ['Leave out a payment', 'تخطي دفعة'],
    [...daysTold, ['COMBO', 'SKIP_DATE', ['Payment to leave out', 'الدفعة المراد تخطيها'], needed({ includeSelectInd: 'Y' })]],
    { SUBMIT: submit(['Continue', 'متابعة']) },
  ),
  details('FORM_SI_DETAIL'),
  details('FORM_PAY_SO'),
  container({
    id: 'CNTNR_SI_DETAIL',
    form: 'FORM_SI_DETAIL',
    codes: codes('RECUR'),
    exit: 'CLOSE',
    buttons: {
      AMEND: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' },
      SKIP: { label: ['Leave out a payment', 'تخطي دفعة'], needs: 'SAVE_TXN' },
      STOP: { label: ['Stop', 'إيقاف'], negative: true, needs: 'SAVE_TXN' },
    },
  }),
  list({
    widget: 'WGT_STANDING_INS',
    view: 'STANDING_INS_VIEW',
    title: ['Standing instructions', 'التعليمات الدائمة'],
    codes: ['PAYMNT', 'RECPAY', 'RECUR'],
    // Limited to the instructions of the user's own gcif. Each row must carry SI_CURRENCY besides
    // the fields shown, because the amount column reads its currency from there.
    rows: ({ ledger, user }) => instructionsOf(ledger, user.gcif),
    columns: [
      ['BENE_ACC_NAME', ['Pays to', 'الدفع إلى']],
      ['INPUT_DEBIT_AMOUNT', ['Each payment', 'كل دفعة'], 'amount', currencyFrom('SI_CURRENCY')],
      ['SI_LAST_PAY_DATE', ['Until', 'حتى'], 'date', { place: 'details' }],
      ['DEBIT_ACCOUNT', ['Pays from', 'الدفع من'], 'string', { place: 'details' }],
    ],
    menu: {
      CNTX_INIT_STAND_AMEND: ['Details', 'التفاصيل'],
      CNTX_INIT_SKIP_PAYMENT: { label: ['Leave out a payment', 'تخطي دفعة'], needs: 'SAVE_TXN' },
      CNTX_INIT_STAND_CAN: { label: ['Stop', 'إيقاف'], needs: 'SAVE_TXN' },
    },
  }),
  {
    texts: {
      CASH: {
        // The form adds the kind of payment to these.
        LBL_TI_DISC_AMNDSI: [
          'Once somebody else has approved them, the new days count for this standing instruction',
          'بعد أن يعتمدها شخص آخر تسري المواعيد الجديدة على هذه التعليمات الدائمة',
        ],
        LBL_TI_DISC_CNCLSI: [
          'Once somebody else has approved it, the bank ends this standing instruction',
          'بعد أن يعتمد شخص آخر ذلك يوقف البنك هذه التعليمات الدائمة',
        ],
        LBL_TI_DISC_SKIPSI: [
          'Once somebody else has approved it, the bank leaves out this payment of the standing instruction',
          'بعد أن يعتمد شخص آخر ذلك يتخطى البنك هذه الدفعة من التعليمات الدائمة',
        ],
        SI_NO_OF_PAY_ERROR: ['Enter the number of payments.', 'أدخل عدد الدفعات.'],
        SI_LAST_PAY_DATE_ERROR: ['Choose the day of the last payment.', 'اختر يوم الدفعة الأخيرة.'],
        LBL_ACC_BANK_CODE: ['Bank code', 'رمز البنك'],
        LBL_IFSC_CODE: ['IFSC code', 'رمز IFSC'],
        LBL_SO_ACCOUNT: ['Account', 'الحساب'],
        LBL_SO_CARD: ['Card', 'البطاقة'],
        LBL_SO_LOAN: ['Loan account', 'حساب القرض'],
        LBL_SO_DRAFT: ['Payable to', 'المستفيد'],
      },
      PRODFUN: {
        LBL_BKSIFT: ['transfer between accounts', 'تحويل بين الحسابات'],
        LBL_BKSRNT: ['domestic transfer', 'تحويل محلي'],
        LBL_TELTRF: ['transfer abroad', 'تحويل خارجي'],
        LBL_UTILPAY: ['bill payment', 'سداد فواتير'],
        LBL_CARDPAY: ['card payment', 'سداد بطاقة'],
        LBL_TCRDPAY: ['card payment', 'سداد بطاقة'],
        LBL_LOANPYM: ['loan payment', 'سداد قرض'],
        LBL_ACHIBT: ['payment to several', 'دفع لعدة مستفيدين'],
        LBL_ACHIFT: ['payment to several', 'دفع لعدة مستفيدين'],
      },
    },
  },
];
