import { accountName } from '../account-label';
import { findAccount } from '../booking';
import { dateOrder, dateText } from '../dates';
import type { Ledger } from '../ledger';
import { lastOf, movedToOpenDay } from '../payments/days';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';

// Standing instructions. Each began as a transaction, and a change of it is another transaction.

export const isInstructionChange = ({ subProduct, functionCode }: Pick<Transaction, 'subProduct' | 'functionCode'>): boolean =>
  subProduct === 'RECPAY' && functionCode !== 'RECUR';

/** An instruction that pays several people keeps its own codes, and has its days under names of its own. */
const paysSeveral = ({ SI, BENE_BATCH }: Fields): boolean => SI === 'Y' && Array.isArray(BENE_BATCH);
const namesForSeveral = { EXEC_FREQ: 'EXEC_FRQ', SI_NO_PAY: 'NO_PAY', SI_FIRST_PAY_DATE: 'INIT_DATE', SI_LAST_PAY_DATE: 'LAST_DATE' };
const termsOf = ({ data }: Transaction): Fields => ({
  ...data,
  FREQ_UNIT: data.FREQ_UNIT || '1',
  ...(paysSeveral(data) && Object.fromEntries(Object.entries(namesForSeveral).map(([name, own]) => [name, data[own]]))),
});

const isInstruction = ({ subProduct, functionCode, data }: Transaction): boolean =>
  (subProduct === 'RECPAY' && functionCode === 'RECUR') || paysSeveral(data);
const instructionsIn = ({ transactions }: Ledger): Transaction[] =>
  transactions.filter((each) => isInstruction(each) && ['AO', 'AH'].includes(each.status) && !each.data.ENDED);

/** The bank's own number for it. */
const numberOf = ({ reference }: Transaction): string => `SI${reference.slice(1)}`;
export const findInstruction = (ledger: Ledger, gcif: string, { SI_REF_NO }: Fields): Transaction | undefined =>
  instructionsIn(ledger).find((each) => each.gcif === gcif && numberOf(each) === SI_REF_NO);

/** An instruction's list names the kind of a card where other lists name the product. */
const modeOf = ({ PAYMENT_MODE, INPUT_SUB_PRODUCT = PAYMENT_MODE, CARD_PAY_TYPE }: Fields): unknown =>
  INPUT_SUB_PRODUCT === 'CARDPAY' ? CARD_PAY_TYPE || 'TCRDPAY' : INPUT_SUB_PRODUCT;

const taken = ['EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE', 'INPUT_DEBIT_AMOUNT', 'SKIPPED'];
const accountsIn = (payees: Fields[]): string => payees.map(({ ACCOUNT_NO }) => ACCOUNT_NO).join(', ');
/** An instruction as its list and forms read it. */
function instructionRow(ledger: Ledger, transaction: Transaction): Fields {
  const { about, reference, gcif, name } = transaction;
  const data = termsOf(transaction);
  const account = findAccount(ledger, gcif, data.INPUT_DEBIT_ACC_NO) ?? findAccount(ledger, gcif, data.INPUT_DEBIT_ORG_ACC_NO);
  // A card may pay, too.
  const label = account ? accountName(account) : (about?.TXN_FROM ?? '');
  return {
    ...Object.fromEntries(taken.map((field) => [field, data[field] ?? ''])),
    SI_REF_NO: numberOf(transaction),
    VYR_REFERENCE_NO: reference,
    DEBIT_ACCOUNT: label,
    SI_CURRENCY: data.INPUT_DEBIT_CURRENCY,
    PAYMENT_MODE: modeOf(data),
    PYMT_TYPE: name,
    BENE_ACC_NAME: about?.TXN_TO,
    BENE_ACC_NO: paysSeveral(data) ? accountsIn(data.BENE_BATCH as Fields[]) : about?.TXN_TO_ACC || about?.TXN_TO,
    BENE_BANK: about?.TXN_TO_BANK,
    BENE_IDN_CODE: data.BENE_BANK_BIC ?? '',
  };
}
export const instructionsOf = (ledger: Ledger, gcif: string): Fields[] =>
  instructionsIn(ledger)
    .filter((each) => each.gcif === gcif)
    .map((each) => instructionRow(ledger, each));

/** Carries out what was approved: other days, no further payment at all, or the next one left out. Meanwhile it may have been stopped, or changed. */
export function changeInstruction(ledger: Ledger, { gcif, functionCode, data }: Transaction): RefusalCode | void {
  const refused = refuseNow(ledger, gcif, functionCode, data);
  if (refused) return refused;
  const transaction = findInstruction(ledger, gcif, data)!;
  const instruction = transaction.data;
  const changes: Record<string, Fields> = {
    AMNDSI: daysIn(data),
    CNCLSI: { ENDED: 'Y' },
    // Payments that were left out before stay left out.
    SKIPSI: { SKIPPED: [instruction.SKIPPED, data.SKIP_DATE].filter(Boolean).join(', ') },
  };
  Object.assign(instruction, changes[functionCode]);
  if (functionCode === 'AMNDSI' && paysSeveral(instruction))
    for (const [name, own] of Object.entries(namesForSeveral)) instruction[own] = instruction[name] ?? instruction[own];
  // Users who have yet to release the payment read its new values. If it was stopped before anything left, it leaves their lists.
  const isGone = functionCode === 'CNCLSI' && transaction.status === 'AO' && !transaction.booking;
  Object.assign(transaction, { about: undefined, version: transaction.version + 1, ...(isGone && { status: 'DE' }) });
}

const daysIn = ({ EXEC_FREQ, FREQ_UNIT, SI_NO_PAY, SI_LAST_PAY_DATE }: Fields): Fields => ({
  EXEC_FREQ,
  FREQ_UNIT: FREQ_UNIT || '1',
  SI_NO_PAY,
  SI_LAST_PAY_DATE,
});
/** The form for a change of days with the present days in it. */
export function unchangedDays(ledger: Ledger, data: Fields): Fields | undefined {
  const instruction = instructionsIn(ledger).find((each) => numberOf(each) === data.SI_REF_NO);
  return instruction && { ...data, ...daysIn(termsOf(instruction)) };
}

/** Only a day on which a payment leaves can be left out: one that falls on a closed day leaves on the next. The month's end stays its end. */
function isPaidOn(day: string, { SI_FIRST_PAY_DATE, EXEC_FREQ, FREQ_UNIT, SI_NO_PAY }: Fields): boolean {
  return Array.from({ length: Number(SI_NO_PAY) || 0 }, (_, index) =>
    lastOf(String(SI_FIRST_PAY_DATE), String(EXEC_FREQ), Number(FREQ_UNIT) || 1, index + 1),
  ).some((asked) => asked && day === (EXEC_FREQ === 'E' ? asked : movedToOpenDay(asked)));
}

/** Why a change can't be accepted. Each change holds all days, also those that stay the same: a later one would undo the earlier. */
export function refuseInstructionChange(ledger: Ledger, gcif: string, functionCode: string, data: Fields): RefusalCode | undefined {
  const isWaiting = ledger.transactions.some(
    (each) => each.gcif === gcif && each.functionCode === 'AMNDSI' && each.status === 'RA' && each.data.SI_REF_NO === data.SI_REF_NO,
  );
  return functionCode === 'AMNDSI' && isWaiting ? 'INSTRUCTION_WAITS' : refuseNow(ledger, gcif, functionCode, data);
}
function refuseNow(ledger: Ledger, gcif: string, functionCode: string, data: Fields): RefusalCode | undefined {
  const instruction = findInstruction(ledger, gcif, data);
  if (!instruction) return 'INSTRUCTION_ENDED';
  const terms = termsOf(instruction);
  const payments = Number(data.SI_NO_PAY);
  const isInOrder: Record<string, () => boolean> = {
    // To get no further payment, users stop the instruction.
    AMNDSI: () =>
      payments >= 1 &&
      payments <= 999 &&
      dateOrder(String(data.SI_LAST_PAY_DATE)) >= Math.max(dateOrder(String(terms.SI_FIRST_PAY_DATE)), dateOrder(dateText(new Date()))),
    SKIPSI: () => dateOrder(String(data.SKIP_DATE)) > Date.now() && isPaidOn(String(data.SKIP_DATE), terms),
    CNCLSI: () => true,
  };
  return isInOrder[functionCode]() ? undefined : 'SCHEDULE';
}
