/*
 * Builds the header that tells users what became of a transaction, with the beneficiary, the
 * amount and the next step added. `nextStepOf` tries the special cases first and then falls back
 * to the text for the status.
 */
import { header, isOpen, isPayment, transactionRow, type Status, type Transaction } from './transactions';
import { words, type Words } from './words';

/**
 * Statuses that aren't listed have no next step, and the field is then undefined.
 */
const nextStep: Partial<Record<Status, Words>> = {
  RB: words('It leaves with the batch that you add it to: Payments, Batches.', 'سيُنفذ مع الحزمة التي تضيفه إليها: المدفوعات، الحزم.'),
  RA: words(
    'Someone else in your company has to approve it. No money moves before that.',
    'يجب أن يعتمدها شخص آخر في شركتك. لن يتحرك أي مبلغ قبل ذلك.',
  ),
  AO: words(
    'The account is charged. The payment goes out once it is released: Activity, To release.',
    'خُصم المبلغ من الحساب، ويخرج الدفع بعد صرفه: النشاط، للصرف.',
  ),
  RO: words('Whoever made it can change it and send it again.', 'يمكن لمن أنشأها تعديلها وإرسالها مجدداً.'),
  DR: words('You can go on with it: Activity, Drafts.', 'يمكنك متابعتها: النشاط، المسودات.'),
  TMP: words('You can pay with it: Payments, Templates.', 'يمكنك الدفع بواسطته: المدفوعات، النماذج.'),
};

/** Where users find templates that aren't among those of payments, by function code. */
export const templatePlaces = new Map<string, Words>();
/** Users who stop or change a regular payment must know that it goes on until the approval. */
const unchangedUntil = words(
  'Someone else in your company has to approve it. Until then everything stays as it is.',
  'يجب أن يعتمدها شخص آخر في شركتك. وحتى ذلك الحين يبقى كل شيء كما هو.',
);
const madeAnew = words('Whoever made it can make a new one.', 'يمكن لمن أنشأها إعداد طلب جديد.');
const chargedLater = words(
  'It goes out on its day once it is released: Activity, To release. The account is charged then.',
  'يخرج الدفع في يومه بعد صرفه: النشاط، للصرف. ويُخصم المبلغ من الحساب حينها.',
);
/**
 * The order matters: the first three cases replace the general text of their status, which would
 * otherwise promise something that doesn't hold for this transaction.
 */
const nextStepOf = (transaction: Transaction): Words | undefined => {
  const { status, functionCode, booking } = transaction;
  if (status === 'RO' && !isOpen(transaction)) return madeAnew;
  if (status === 'RA' && !isPayment(transaction)) return unchangedUntil;
  // Without a booking, the general text would wrongly say that the account is charged.
  if (status === 'AO' && !booking) return chargedLater;
  // Only templates look for a place of their own by function code; if none is registered, they get
  // the general text, as other statuses do.
  return (status === 'TMP' && templatePlaces.get(functionCode)) || nextStep[status];
};

/** What became of a transaction: also whom it is for, how much it is, and what comes next. */
export function outcomeOf(transaction: Transaction) {
  const { TXN_TO, BENE_ACC_NAME, INPUT_DEBIT_AMOUNT: OD_AMOUNT, INPUT_DEBIT_CURRENCY: OD_CURRENCY } = transactionRow(transaction);
  // With a debit amount the name comes from `TXN_TO`, without one from `BENE_ACC_NAME`.
  const OD_BENE_NAME = OD_AMOUNT ? TXN_TO : BENE_ACC_NAME;
  const {
    TXN_HEADER_DATA: { TXN_HEADER_DATA: told },
  } = header(transaction);
  // The added fields come after the spread and so win over fields of the same name. The doubled
  // nesting is the shape in which `header` delivers its data, and it is kept for those who read
  // it.
  return { TXN_HEADER_DATA: { TXN_HEADER_DATA: { ...told, OD_BENE_NAME, OD_AMOUNT, OD_CURRENCY, OD_NEXT_STEP: nextStepOf(transaction) } } };
}
