import { describeTransactions } from '../about';
import { accountName } from '../account-label';
import { waitsFor } from '../approvals';
import { findAccount } from '../booking';
import { chosenRows } from '../chosen-rows';
import { checkForm } from '../form-check';
import type { Ledger } from '../ledger';
import { outcomeOf } from '../outcome';
import { keptOf } from '../payments/kept';
import { nameIn } from '../product-names';
import { refuse, type RefusalCode } from '../refusals';
import { abouts, asksApprover, checks, findButton, findSubmission, formIn, forms, madeWith, outcomes, recordFor } from '../registry';
import { functionOf, type ActionRecord, type Answer, type Call } from '../share';
import { refuseSignature, unsignedText } from '../signature';
import {
  findTransaction,
  header,
  moveOutcome,
  moveTransaction,
  needsSignature,
  saveTransaction,
  statusNames,
  transactionRow,
  type Fields,
  type Transaction,
} from '../transactions';
import { words, type Language } from '../words';
import { asListed } from './as-listed';

const isSigned = (button?: ActionRecord): boolean => button?.EVENT_PREPROCESSORS.REAUTH === 'Y';
const checkSignature = (call: Call, button?: ActionRecord): object | undefined =>
  isSigned(button) ? refuseSignature(call, button!.PRODUCT_CODE) : undefined;

const signature = ['PARAM1', 'PARAM2', 'AUTH_TYPE'];
const withoutSignature = (data: Fields): Fields => Object.fromEntries(Object.entries(data).filter(([name]) => !signature.includes(name)));

/** Older windows send their values as single parameters, beside these, which say what the request is for. */
const besides = [
  'PAGE_CODE_TYPE',
  'INPUT_ACTION',
  'REQUEST_ID',
  'PRODUCT_NAME',
  'INPUT_PRODUCT',
  'INPUT_SUB_PRODUCT',
  'INPUT_FUNCTION_CODE',
  'INPUT_LANGUAGE_ID',
  // Anti-forgery tokens must not be saved: other users read the transaction.
  'csrf',
  'csrfRequest',
];
const valuesIn = ({ params, data }: Call): Fields =>
  params.JSON_TO_HASH_MAP_SUPPORT_FLAG ? data : Object.fromEntries(Object.entries(params).filter(([name]) => !besides.includes(name)));

const save: Answer = (sent) => {
  const call = { ...sent, data: valuesIn(sent) };
  const { params, data, ledger, user } = call;
  const codes = functionOf(params);
  // The older windows save a payment first, and confirm the bank's copy of it.
  const isConfirmedLater = params.INPUT_MODE === 'CONFORM_SUBMIT' || params.INPUT_TXN_STATUS === 'DR';
  const action = isConfirmedLater ? 'DRAFT_TXN' : params.INPUT_ACTION;
  const submission = findSubmission(madeWith(codes, data), action, params.EVENT_ID);
  if (!submission) return refuse('UNKNOWN_ACTION');
  const formId = formIn(submission.container, data);
  const form = recordFor(forms, formId, user.gcif);
  // A draft or a template may still lack something. A window of the app's own has other fields than the form.
  const complaints =
    form && ['SAVE_TXN', 'UPDATE_TXN'].includes(action)
      ? [...(params.INPUT_TXN_STATUS ? [] : checkForm(form, data)), ...(checks.get(codes.FUNCTION)?.(call) ?? [])]
      : [];
  if (complaints.length) return refuse('INVALID_DATA', { ERR_MESS: complaints });
  const refusal = checkSignature(call, submission.action);
  if (refusal) return refusal;
  const name = abouts.get(formId)?.name?.(data) ?? form?.formTitle ?? words(codes.FUNCTION, codes.FUNCTION);
  const known = form ? asListed(form, withoutSignature(data), call) : withoutSignature(data);
  const kind = { product: codes.PRODUCT, subProduct: codes.SUBPROD, functionCode: codes.FUNCTION, name, formId };
  const saved = saveTransaction(ledger, user, action, kind, known);
  describeTransactions(ledger);
  if (typeof saved === 'string') return refuse(saved);
  return { success: 'true', ...(outcomes.get(codes.SUBPROD)?.(saved) ?? { SUBMIT_SUCCESS: 'Y', ...outcomeOf(saved) }) };
};

/** What the approver has to answer or to sign first. If only this transaction is chosen, they are asked; among several, it is left out. */
function openPoint(call: Call, { TXN_REF_NUM }: Fields): { ask: object; code: RefusalCode } | undefined {
  const found = call.params.INPUT_ACTION === 'AUTH_TXN' ? findTransaction(call.ledger, call.user, TXN_REF_NUM) : undefined;
  if (!found || !waitsFor(call.user, found)) return undefined;
  const question = asksApprover.get(found.functionCode)?.(found);
  if (question) return { ask: { success: 'false', REPLY_TYPE: 'WARN', MESSAGES: [question] }, code: 'ASKS_APPROVER' };
  const text = unsignedText(call, found);
  return text && { ask: { success: 'true', DSA_DATA_STRING: text }, code: 'UNSIGNED' };
}

/** Acts on each chosen transaction by itself: one that is refused holds up no other. */
const move: Answer = (call) => {
  const { params, data, ledger, user } = call;
  // The form of some files names the file alone, and only learns whether it was approved.
  const isFile = params.PAGE_CODE_TYPE === 'SCF_ACTY';
  const chosen = isFile
    ? [{ TXN_REF_NUM: params.SELECTED_RECORDS, INPUT_VER_NO: params.INPUT_VER_NO }]
    : chosenRows(params.SELECTED_RECORDS);
  if (!chosen.length) return refuse('FORMAT');
  const button = findButton(params.INPUT_ACTION, params.EVENT_ID) ?? findSubmission(functionOf(params), params.INPUT_ACTION)?.action;
  const refusal = checkSignature(call, button);
  if (refusal) return refusal;
  const asked = chosen.length === 1 && openPoint(call, chosen[0]);
  if (asked) return asked.ask;
  const reason = String(params.OD_REJECT_REASON ?? params.REJECT_REASON ?? data.OD_REJECT_REASON ?? '');
  const moved = (row: Fields): Transaction | RefusalCode => {
    const isUnsigned = params.INPUT_ACTION === 'AUTH_TXN' && !isSigned(button);
    if (isUnsigned && needsSignature(findTransaction(ledger, user, row.TXN_REF_NUM))) return 'UNSIGNED';
    return openPoint(call, row)?.code ?? moveTransaction(ledger, user, params.INPUT_ACTION, row, reason);
  };
  const act = (row: Fields) => {
    const outcome = moved(row);
    if (typeof outcome === 'string') return moveOutcome(ledger, user, row.TXN_REF_NUM, outcome);
    return isFile ? { SUCCESS: 'YES', AUTH_SUCCESS: 'Y' } : outcomeOf(outcome);
  };
  const records = chosen.map(act);
  return { success: 'true', RECORDS: isFile ? records[0] : records };
};

/** Forms keep accounts and products by their names. Each reader gets these names in their own language. */
const inOwnWords = (ledger: Ledger, gcif: string, data: Fields): Fields =>
  Object.fromEntries(
    Object.entries(data).map(([name, value]) => {
      const account = String(value).includes(' •••• ') && findAccount(ledger, gcif, value);
      return [name, account ? accountName(account) : (nameIn(name, value) ?? value)];
    }),
  );

/** The charges have the labels that the maker has read. */
const chargesIn = (language: Language, { TXN_CHARGES: held }: Fields): Fields => {
  const charges = (held as Fields | undefined)?.TXN_CHARGES;
  if (!charges) return {};
  const named = Object.entries(charges).map(([name, amount]) => [nameIn('TXN_CHARGES', name)?.in(language) ?? name, amount]);
  return { TXN_CHARGES: { ...(held as Fields), TXN_CHARGES: Object.fromEntries(named) } };
};

const details: Answer = ({ params, data, ledger, user }) => {
  const transaction = findTransaction(ledger, user, params.INPUT_REFERENCE_NO ?? data.INPUT_REFERENCE_NO);
  return transaction
    ? {
        success: 'true',
        DETAIL: {
          ...inOwnWords(ledger, user.gcif, transactionRow(transaction)),
          ...keptOf(transaction),
          ...chargesIn(user.language, transaction.data),
        },
        ...header(transaction, statusNames[transaction.status]),
      }
    : refuse('UNKNOWN_TXN');
};

export const transactionAnswers: Record<string, Answer> = {
  GET_TXN: details,
  SAVE_TXN: save,
  UPDATE_TXN: save,
  DRAFT_TXN: save,
  SAVE_TEMP: save,
  VERIFY: move,
  AUTH_TXN: move,
  REJECT_TXN: move,
  DEL_TXN: move,
  TXN_SEND: move,
  // The user gave up signing: the next submission has all its attempts again.
  CANCEL_TXN: ({ ledger, user }) => {
    ledger.wrongSignatures.delete(user.id);
    return { success: 'true' };
  },
};
