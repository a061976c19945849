import { accountName } from '../account-label';
import { waitsFor } from '../approvals';
import { dailyLimits, dayToApprove } from '../booking';
import { people } from '../data/companies';
import { amountText, amountWithCurrency } from '../money';
import { businessDay, isPaymentDay } from '../payments/days';
import { euroText } from '../payments/rates';
import { refuse } from '../refusals';
import type { Answer, Call, Rows } from '../share';
import { refuseSignature } from '../signature';
import {
  findTransaction,
  isPayment,
  rowsOf,
  transactionRow,
  visibleTo,
  type Fields,
  type FileLine,
  type Status,
  type Transaction,
} from '../transactions';
import { unconfirmed } from '../unconfirmed';
import { words, Words, type Pair } from '../words';
import { chargesFor, sumOf } from './charges';
import { readPayments } from './read';

// What the bank does with a file of payments from when it arrives until somebody approves it.

interface Kind {
  formId: string;
  subProduct: string;
  functionCode?: string;
  name: Pair;
  /** Whether the file itself names the account to pay from and the day. */
  isWhole(data: Fields): boolean;
}

const sentFile = ({ data, ledger, user }: Call) => {
  const [file] = rowsOf(data.FILEUPLOAD_NAME);
  const stored = ledger.files.get(String(file?.enryptedFileName));
  return stored?.gcif === user.gcif ? stored : undefined;
};

/** Answers by action and sub-product. */
export function paymentFiles({ formId, subProduct, functionCode = 'BULKUP', name, isWhole }: Kind): Record<string, Answer> {
  const kept = unconfirmed({ formId, codes: ['PAYMNT', subProduct, functionCode, 'BLK_UPLOAD'], name: words(...name), isPayment: true });
  const register: Answer = (call) => {
    const { data, ledger, user } = call;
    const sent = sentFile(call);
    if (!sent) return refuse('FILE');
    const read = readPayments(call, sent.file.name, sent.content, data.DEBIT_ACC_NO, isWhole(data));
    if (read instanceof Words) return refuse('INVALID_DATA', { ERR_MESS: [read] });
    const { lines, good, sum, debit, day = String(data.PAY_ROLL_DATE || businessDay()) } = read;
    // The file names account and day, not the user: they must be read before the file is signed.
    const named = isWhole(data) && { DEBIT_ACC_NO: accountName(debit), PAY_ROLL_DATE: day };
    const [bad] = lines.filter(({ FAULT }) => FAULT);
    if (!good) {
      return refuse('INVALID_DATA', {
        ERR_MESS: [
          words(
            `None of the file’s lines can be paid. Line ${bad.LINE_NO}: ${bad.FAULT!.english}.`,
            `لا يمكن دفع أي سطر في الملف. السطر ${bad.LINE_NO}: ${bad.FAULT!.arabic}.`,
          ),
        ],
      });
    }
    if (!isPaymentDay(day)) return refuse('PAYMENT_DATE');
    const charges = chargesFor(good);
    const counts = {
      NO_OF_TXN: String(lines.length),
      NO_OF_SUCCESS_TXN: String(good),
      NO_OF_FAILD_TXN: String(lines.length - good),
      FILE_NAME: sent.file.name,
      FILE_PAYMENTS: String(good),
      FILE_LEFT_OUT: bad ? String(lines.length - good) : '',
      FILE_CHARGES: amountWithCurrency(euroText(sumOf(charges)), 'EUR'),
      INPUT_DEBIT_AMOUNT: amountText(sum, debit.currency),
      INPUT_DEBIT_CURRENCY: debit.currency,
    };
    const money = { INPUT_DEBIT_ACC_NO: debit.number, INPUT_VALUE_DATE: day };
    const reply = kept[`SUBMIT ${subProduct}`]({ ...call, data: { ...data, ...counts, ...money } }) as Fields;
    const file = findTransaction(ledger, user, reply.INPUT_REFERENCE_NO);
    if (!file) return reply;
    file.lines = lines;
    return {
      ...reply,
      DETAIL: {
        ...counts,
        ...named,
        AMOUNT: amountWithCurrency(counts.INPUT_DEBIT_AMOUNT, debit.currency),
        TXN_CHARGES: Object.fromEntries(charges.map(([charge, cents]) => [charge.in(user.language), euroText(cents)])),
        CHARGE_CCY: 'EUR',
      },
    };
  };
  return {
    ...kept,
    [`SUBMIT_FILE ${subProduct}`]: register,
    [`CONFIRM_SUBMIT ${subProduct}`]: (call) => refuseSignature(call, 'PAYMNT') ?? kept[`CONFIRM_SUBMIT ${subProduct}`](call),
  };
}

export const uploadLimits = ({ ledger, user }: Call): Fields => {
  const { limit, used } = dailyLimits(ledger, user, undefined, true);
  return { UNIT_CCY: 'EUR', DAILY_PAYMNT_LIMIT: euroText(limit), USED_PAY_LIMIT: euroText(used), AVAIL_PAY_LIMIT: euroText(limit - used) };
};

// ---- the lists that people decide in

/** The user has checked this file, so somebody else has to approve it: the list says so, because the button is missing. */
const isCheckedBy = ({ id }: Call['user'], { status, deeds = [] }: Transaction): boolean =>
  status === 'RA' && deeds.findLast(({ action }) => action === 'VERIFY')?.by === id;

const fileRow = (call: Call, file: Transaction): Fields => {
  const { data, status, madeOn, maker, reference } = file;
  const isWaiting = waitsFor(call.user, file);
  return {
    ...transactionRow(file),
    ...dayToApprove(file),
    OD_PRODUCT_CODE: file.product,
    OD_SUBPROD_CODE: file.subProduct,
    OD_FUNCTION_ID: file.functionCode,
    OD_D_REF_NO: reference,
    OD_REF_NO: reference,
    OD_TXN_CY: data.INPUT_DEBIT_CURRENCY,
    OD_FILE_NAME: data.FILE_NAME,
    OD_MAKER_DATE: madeOn,
    OD_FILE_AMOUNT: data.INPUT_DEBIT_AMOUNT,
    OD_NO_OF_TRANS: data.NO_OF_TXN,
    ACCEPT_TRANS: data.NO_OF_SUCCESS_TXN,
    REJECT_TRANS: data.NO_OF_FAILD_TXN,
    FILE_STATUS: isCheckedBy(call.user, file) && !isWaiting ? 'FILE_CHECKED' : `FILE_${status}`,
    TXN_STATUS: status,
    UPLOAD_TYPE: file.name,
    // The reason of the last rejection, which users look for first when they read the file again.
    REJECT_REASON: file.deeds?.findLast(({ action }) => action === 'REJECT_TXN')?.reason ?? '',
    MAKER_NAME: people.find(({ id }) => id === maker)?.name,
    AUTH_FLAG: isWaiting ? 'Y' : 'N',
  };
};
/** Files of payments that stand there, newest first. */
export const filesAt =
  (...statuses: Status[]): Rows =>
  (call) =>
    call.ledger.transactions
      .filter((each) => each.lines && isPayment(each) && statuses.includes(each.status) && visibleTo(call.user, each))
      .toReversed()
      .map((each) => fileRow(call, each));

const refusedLines = new WeakMap<FileLine[], FileLine[]>();
/** Always the same list for the same file: sorting it anew for each page would take long. */
const linesOf =
  (isWanted: (lines: FileLine[]) => FileLine[]): Rows =>
  ({ params, ledger, user }) =>
    isWanted(findTransaction(ledger, user, params.INPUT_REF_NO)?.lines ?? []);
export const allLines = linesOf((lines) => lines);
export const badLines = linesOf((lines) => {
  if (!refusedLines.has(lines))
    refusedLines.set(
      lines,
      lines.filter(({ FAULT }) => FAULT),
    );
  return refusedLines.get(lines)!;
});
