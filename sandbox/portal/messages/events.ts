import { approversOf, awaitsApproval, stillToApprove, type Deed } from '../approvals';
import { dateOrder } from '../dates';
import { effectOf } from '../effects';
import type { Ledger } from '../ledger';
import { amountWithCurrency } from '../money';
import { mayApprove, paymentsIn, totalOf, type Batch, type BatchStatus } from '../payments/batch';
import { euroText } from '../payments/rates';
import { refusals, type RefusalCode } from '../refusals';
import { isPayment, transactionRow, type Status, type Transaction } from '../transactions';
import { choices, type UserDeed } from '../user/administration';
import { inBoth, Words, words, type Pair } from '../words';
import { nextId, type Alert, type Channel, type EventId, type Messages } from './store';

export const events: Record<EventId, { name: Pair; isUrgent?: true; isNotification?: true }> = {
  TO_APPROVE: { name: ['Something waits for my approval', 'معاملة بانتظار اعتمادي'] },
  DECIDED: { name: ['What I made is approved or released', 'اعتماد أو صرف ما أنشأته'] },
  STOPPED: { name: ['What I made is rejected or can’t be paid', 'رفض ما أنشأته أو تعذر دفعه'], isUrgent: true },
  FILE: { name: ['Lines of my file can’t be paid', 'أسطر في ملفي لا يمكن دفعها'] },
  MAIL: { name: ['The bank has written to me', 'رسالة جديدة من البنك'], isNotification: true },
  REPORT: { name: ['A report is written', 'تقرير جاهز'], isNotification: true },
};

const channels: Channel[] = ['PORTAL', 'PUSH', 'EMAIL'];
/** "event channel"; at first all that there is in the portal, and on the phone what waits for somebody. */
export const wantedBy = ({ subscriptions }: Messages, user: string): ReadonlySet<string> =>
  subscriptions.get(user) ?? new Set([...Object.keys(events).map((event) => `${event} PORTAL`), 'TO_APPROVE PUSH']);

export function tell({ messages }: Ledger, to: string, event: EventId, title: Words, about?: string, on = new Date()): void {
  const wanted = wantedBy(messages, to);
  const ways = channels.filter((channel) => wanted.has(`${event} ${channel}`));
  if (ways.length) messages.alerts.push({ id: nextId(messages.alerts, 'A'), to, event, title, about, on, channels: ways });
}

/** What it is, as one reads it on a locked phone. */
function subjectOf(transaction: Transaction): Pair {
  const { name } = transaction;
  const {
    BENE_ACC_NAME: to,
    INPUT_DEBIT_AMOUNT: amount,
    INPUT_DEBIT_CURRENCY: currency,
    TXN_TO,
    TXN_AMOUNT,
    TXN_CCY,
  } = transactionRow(transaction);
  // Who stops a regular payment, or leaves one out, must not read that it was paid.
  if (!amount || !to || !isPayment(transaction)) {
    const sum = TXN_AMOUNT && TXN_CCY ? amountWithCurrency(String(TXN_AMOUNT), String(TXN_CCY)) : '';
    // A file is known by what it pays: its name would leave no room for what became of it.
    const about = [transaction.lines && sum ? '' : TXN_TO, sum].filter(Boolean).map(inBoth);
    if (!about.length) return inBoth(name);
    return [
      `${name.english} (${about.map(([english]) => english).join(', ')})`,
      `${name.arabic} (${about.map(([, arabic]) => `\u2068${arabic}\u2069`).join('، ')})`,
    ];
  }
  const payee = TXN_TO || to;
  const [english, arabic] = inBoth(payee);
  const sum = amountWithCurrency(String(amount), String(currency));
  return [`${sum} to ${english}`, `مبلغ \u2068${sum}\u2069 إلى \u2068${arabic}\u2069`];
}

const titled = (transaction: Transaction, english: string, arabic: string): Words => {
  const [inEnglish, inArabic] = subjectOf(transaction);
  return words(`${inEnglish} ${english}`, `${inArabic} ${arabic}`);
};

const made: Partial<Record<Status, [event: EventId, english: string, arabic: string]>> = {
  AO: ['DECIDED', 'is approved', 'معتمد'],
  AH: ['DECIDED', 'is released', 'تم صرفه'],
  RO: ['STOPPED', 'was rejected', 'مرفوض'],
};

/** The others are paid: whoever sent the file has to see to these. */
function tellRefusedLines(ledger: Ledger, { lines = [], data, maker, reference }: Transaction, on: Date): void {
  const refused = lines.filter(({ FAULT }) => FAULT).length;
  if (!refused) return;
  const [file, count] = [String(data.FILE_NAME), `${refused} / ${lines.length}`];
  const title = words(
    `${refused} of ${lines.length} lines of ${file} can’t be paid`,
    `أسطر لا يمكن دفعها في \u2068${file}\u2069: \u2068${count}\u2069`,
  );
  tell(ledger, maker, 'FILE', title, reference, on);
}

/** What was to be done about it is done. Whoever is still asked hears of it anew. */
function settle({ messages }: Ledger, reference: string): void {
  for (const alert of messages.alerts)
    if (['TO_APPROVE', 'STOPPED'].includes(alert.event) && alert.about === reference) alert.isRead = true;
}

function announce(ledger: Ledger, transaction: Transaction, { status, by, on, reason }: Omit<Deed, 'action'>): void {
  const { reference, maker } = transaction;
  settle(ledger, reference);
  if (awaitsApproval(status)) {
    for (const { id } of stillToApprove(transaction, ledger.users))
      tell(ledger, id, 'TO_APPROVE', titled(transaction, 'waits for approval', 'بانتظار الاعتماد'), reference, on);
  }
  if (status === 'RV') {
    for (const { id } of approversOf(transaction, ledger.users))
      tell(ledger, id, 'TO_APPROVE', titled(transaction, 'waits to be checked', 'بانتظار التحقق'), reference, on);
    tellRefusedLines(ledger, transaction, on);
  }
  // What is done once it is approved isn't released. A payment that was called back must not seem paid.
  const known = made[status === 'AH' && effectOf(transaction) ? 'AO' : status];
  if (!known || by === maker) return;
  const [event, english, arabic] = known;
  const why = status === 'RO' ? `: ${reason}` : '';
  tell(ledger, maker, event, titled(transaction, english + why, arabic + why), reference, on);
}

const madeOfBatch: Partial<Record<BatchStatus, (typeof made)['AO']>> = { RR: made.AO, RL: made.AH, RO: made.RO };

/** Its payments wait for nobody by themselves: no list but that of the batches has it. */
function announceBatch(ledger: Ledger, batch: Batch): void {
  const { reference, status, maker, reason, approvedBy } = batch;
  const sum = amountWithCurrency(euroText(totalOf(paymentsIn(ledger, batch))), 'EUR');
  const titleOf = (english: string, arabic: string) =>
    words(`Batch ${reference} (${sum}) ${english}`, `الحزمة \u2068${reference}\u2069 (\u2068${sum}\u2069) ${arabic}`);
  settle(ledger, reference);
  if (status === 'CL' || status === 'IO') {
    for (const user of ledger.users.filter((each) => mayApprove(ledger, each, batch)))
      tell(ledger, user.id, 'TO_APPROVE', titleOf('waits for approval', 'بانتظار الاعتماد'), reference);
  }
  const [event, english, arabic] = madeOfBatch[status] ?? [];
  const why = status === 'RO' ? `: ${reason}` : '';
  if (event && !approvedBy.includes(maker)) tell(ledger, maker, event, titleOf(english + why, arabic + why), reference);
}

/** Whom to shut out, or to let in again. Its list is another than that of transactions: who hears of nothing may not look there in time. */
function announceAboutUser(ledger: Ledger, { request, action, on }: UserDeed): void {
  const { id, gcif, user, maker, isDisabling } = request;
  const { name } = ledger.users.find((each) => each.id === user)!;
  const [inEnglish, inArabic] = choices[isDisabling ? 'DISABLE_USER' : 'ENABLE_USER'];
  const titleOf = (english: string, arabic: string) =>
    words(`${inEnglish} (${name.english}) ${english}`, `${inArabic} (${name.arabic}) ${arabic}`);
  settle(ledger, id);
  if (action === 'AUTH_TXN') return tell(ledger, maker, 'DECIDED', titleOf('is approved', 'معتمد'), id, on);
  if (action === 'REJECT_TXN') return tell(ledger, maker, 'STOPPED', titleOf('was rejected', 'مرفوض'), id, on);
  const deciding = ledger.users.filter(
    (each) => each.gcif === gcif && ![maker, user].includes(each.id) && each.rights.includes('approve') && !each.isDisabled,
  );
  for (const each of deciding) tell(ledger, each.id, 'TO_APPROVE', titleOf('waits for approval', 'بانتظار الاعتماد'), id, on);
}

/** An approved payment that could not leave: its maker has to do something. */
export function tellStopped(ledger: Ledger, transaction: Transaction, refusal: RefusalCode): void {
  const { english, arabic } = refusals[refusal];
  tell(
    ledger,
    transaction.maker,
    'STOPPED',
    titled(transaction, `can’t be paid. ${english}`, `تعذر دفعه. ${arabic}`),
    transaction.reference,
  );
}

/** How many deeds of a transaction were announced, and which reports and decisions about users. */
const announced = new WeakMap<object, number>();
const announcedStatus = new WeakMap<Batch, BatchStatus>();

/** All that was done since the last call becomes alerts for those whom it concerns: whoever does something need not think of them. */
export function announceAll(ledger: Ledger): void {
  for (const transaction of ledger.transactions) {
    const { deeds = [], status, maker, madeOn } = transaction;
    const before = announced.get(transaction);
    // The sandbox's first transactions were there before anyone did anything.
    if (before === undefined && !deeds.length && status === 'RA')
      announce(ledger, transaction, { status, by: maker, on: new Date(Math.min(dateOrder(madeOn) + 34_200_000, Date.now())) });
    for (const deed of deeds.slice(before)) announce(ledger, transaction, deed);
    announced.set(transaction, deeds.length);
  }
  for (const batch of ledger.batches) {
    if (announcedStatus.get(batch) === batch.status) continue;
    announcedStatus.set(batch, batch.status);
    announceBatch(ledger, batch);
  }
  for (const deed of ledger.userDeeds) {
    if (announced.has(deed)) continue;
    announced.set(deed, 1);
    announceAboutUser(ledger, deed);
  }
  for (const report of ledger.reports.written) {
    if (announced.has(report)) continue;
    announced.set(report, 1);
    tell(ledger, report.owner, 'REPORT', words(`The report ${report.name} is written`, `التقرير ${report.name} جاهز`), report.id);
  }
}

export const isUrgent = ({ event }: Alert): boolean => events[event].isUrgent ?? false;
export const isNotification = ({ event }: Alert): boolean => events[event].isNotification ?? false;
