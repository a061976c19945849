/*
 * Answers a watch's requests with lists to read and two things to do: pay from a template, and
 * approve or reject a transaction. The servlet checks that the request names the session's user,
 * picks a function from one of two tables, and runs it through answerOnce with the request's ID.
 * Each function gets the ledger, the user and the parameters, and returns a plain object; problems
 * come back as refusals.
 */
import { awaitsApproval, waitsFor } from '../approvals';
import { bookingOf } from '../booking';
import { accountRow } from '../data/accounts';
import { statement } from '../data/statements';
import type { Ledger, User } from '../ledger';
import { pageOf } from '../lists';
import { alertRow, alertsOf, transactionOf } from '../messages/alerts';
import { amountText } from '../money';
import { answerOnce } from '../once';
import { reply, type Params, type Servlet } from '../portal-env';
import { refuse } from '../refusals';
import {
  findTransaction,
  header,
  isAllowed,
  moveTransaction,
  needsSignature,
  saveTransaction,
  transactionRow,
  visibleTo,
  type Fields,
  type Status,
  type Transaction,
} from '../transactions';

type WatchAnswer = (ledger: Ledger, user: User, params: Params) => object;

const rowsWith = ({ transactions }: Ledger, user: User, status: Status): Fields[] =>
  transactions.filter((transaction) => transaction.status === status && visibleTo(user, transaction)).map(transactionRow);

/**
 * Status alone isn't enough: the transaction must also wait for this very user.
 */
const waitingFor = ({ transactions }: Ledger, user: User): Transaction[] =>
  transactions.filter((each) => awaitsApproval(each.status) && waitsFor(user, each));

const statementOf: WatchAnswer = ({ accounts, transactions }, user, params) => {
  const account = accounts.find(({ gcif, number }) => gcif === user.gcif && number === params.UNMASKING_ACC_NO);
  if (!account) return refuse('NOT_ENTITLED');
  // The limit of 100 is a default: it stands before the parameters, so a limit that the watch
  // sends replaces it.
  return { ALL_RECORDS: pageOf(statement(account, transactions), { limit: '100', ...params }, user.language).ALL_RECORDS };
};

/** What the watch shows, by the view that it asks for. */
const views: Record<string, WatchAnswer> = {
  ACCT_LIST_VIEW: ({ accounts }, user) => ({ ALL_RECORDS: accounts.filter(({ gcif }) => gcif === user.gcif).map(accountRow) }),
  STMT_DETAIL_VIEW: statementOf,
  ALERT_VIEW: (ledger, user) => ({
    ALL_RECORDS: alertsOf(ledger, user).map((alert) => {
      const { MSG_ID: MESSAGE_ID, MSG_TITLE: SUBJECT, DATE_TIME: ALERT_DATE, SEVERITY } = alertRow(ledger, alert, user);
      const transaction = transactionOf(ledger, user, alert.id);
      // The alert's own fields come last, so they win over fields of the same name in the
      // transaction. An alert without a transaction has just these four.
      return { ...(transaction && transactionRow(transaction)), MESSAGE_ID, SUBJECT, ALERT_DATE, SEVERITY };
    }),
  }),
  PENDAUTH_VIEW: (ledger, user) => ({ PendAuthMetaData: waitingFor(ledger, user).map(transactionRow) }),
  // Compares objects, not IDs, so transactionOf has to return the ledger's own object. If the
  // alert's transaction no longer waits for this user, the list is empty.
  PENDAUTH_VIEW_FOR_NOTIFICATION: (ledger, user, { MESSAGE_ID }) => ({
    PendAuthForNotificationMetaData: waitingFor(ledger, user)
      .filter((each) => each === transactionOf(ledger, user, MESSAGE_ID))
      .map(transactionRow),
  }),
  TEMPLATE_VIEW: (ledger, user) => ({ ALL_RECORDS: rowsWith(ledger, user, 'TMP') }),
};

const isAmount = /^\d+(\.\d+)?$/;

/** A payment from a template, with another amount. */
const initiate: WatchAnswer = (ledger, user, params) => {
  const template = findTransaction(ledger, user, params.TEMPLATE_REF_NO);
  // Also refuses when nothing was found, as the status is then undefined.
  if (template?.status !== 'TMP') return refuse('UNKNOWN_TXN');
  if (!isAllowed(user, 'SAVE_TXN')) return refuse('NOT_ENTITLED');
  // The pattern takes "12" and "12.50", but not "-5", ".5", "1,000" or a missing amount. "0.00"
  // fits it, hence the second test.
  if (!isAmount.test(params.AMOUNT) || Number(params.AMOUNT) === 0) return refuse('INVALID_DATA');
  // A copy, so that the template keeps its own amount.
  const data = { ...template.data, AMOUNT_TYPE: 'D', INPUT_DEBIT_AMOUNT: params.AMOUNT };
  const booking = bookingOf(ledger, user.gcif, data);
  // The amount that arrives is worked out from the new one.
  const given = booking && { INPUT_CREDIT_AMOUNT: amountText(booking.given, booking.currency) };
  // A text as the result is the code of a refusal; anything else is the saved transaction.
  const saved = saveTransaction(ledger, user, 'SAVE_TXN', template, { ...data, ...given });
  return typeof saved === 'string' ? refuse(saved) : { success: 'true', ...header(saved) };
};

const decide: WatchAnswer = (ledger, user, { REFERENCE, INPUT_ACTION, INPUT_VER_NO, OD_REJECT_REASON }) => {
  // The action goes on to the rights check and to moveTransaction, so every other action is
  // stopped here first.
  if (INPUT_ACTION !== 'AUTH_TXN' && INPUT_ACTION !== 'REJECT_TXN') return refuse('UNKNOWN_ACTION');
  if (!isAllowed(user, INPUT_ACTION)) return refuse('NOT_ENTITLED');
  const found = findTransaction(ledger, user, REFERENCE);
  // Nobody can sign on a watch.
  if (INPUT_ACTION === 'AUTH_TXN' && needsSignature(found)) return refuse('UNSIGNED');
  const moved = moveTransaction(ledger, user, INPUT_ACTION, { TXN_REF_NUM: REFERENCE, INPUT_VER_NO }, OD_REJECT_REASON);
  return typeof moved === 'string' ? refuse(moved) : { success: 'true', ...header(moved) };
};

const requests: Record<string, WatchAnswer> = { INITIATE: initiate, VALIDATE: decide };

/** Answers what a paired watch asks through the phone. */
export const watchServlet =
  (ledger: Ledger): Servlet =>
  (c) => {
    const { params, session } = c.var;
    // A session has a full user or one who logged in from the watch; the full one goes first.
    const user = session.user ?? session.watchUser!;
    // The request names its user too. If that isn't the session's user, nothing is run.
    if (params.GCIF !== user.gcif || params.LOGINID !== user.id) return reply(c, refuse('NOT_ENTITLED'), user);
    // REQUEST_TYPE goes before VIEW_ID: a request with both is treated as something to do, not as
    // a view.
    const [table, name] = params.REQUEST_TYPE ? [requests, params.REQUEST_TYPE] : [views, params.VIEW_ID];
    // Looks at the table's own keys only, so a name like "toString" is refused as unknown, and so
    // is a missing one.
    const answer = Object.hasOwn(table, name ?? '') ? table[name] : () => refuse('UNKNOWN_ACTION');
    return reply(
      c,
      answerOnce({ ledger, user }, params.REQUEST_ID, () => answer(ledger, user, params)),
      user,
    );
  };
