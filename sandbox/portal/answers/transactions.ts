import { asListed, describeTransactions } from '../about';
import { accountLabel } from '../account-label';
import { findAccount } from '../booking';
import { chosenRows } from '../chosen-rows';
import { demoSecrets } from '../data/companies';
import { checkForm } from '../form-check';
import type { Ledger } from '../ledger';
import { outcomeOf } from '../outcome';
import { refusals, refuse } from '../refusals';
import { abouts, checks, findSubmission, formIn, madeWith, type Submission } from '../registry';
import { functionOf, type Answer, type Call } from '../share';
import {
  findTransaction, header, moveOutcome, moveTransaction, saveTransaction, statusNames, transactionRow, type Fields,
} from '../transactions';
import { words } from '../words';

const mostSignatures = 3;

/** Refuses a wrong one-time password, and tells how often the user may still try. */
function checkSignature({ user, ledger, data }: Call, { action }: Submission): object | undefined {
  if (action.EVENT_PREPROCESSORS.REAUTH !== 'Y') return undefined;
  const wrong = data.PARAM2 === demoSecrets.oneTimePassword ? 0 : (ledger.wrongSignatures.get(user.id) ?? 0) + 1;
  const left = mostSignatures - wrong;
  ledger.wrongSignatures.set(user.id, left ? wrong : 0);
  if (!wrong) return undefined;
  const REAUTH_TXN_DETAILS = { REAUTH_STATUS: 'FAILURE', SIGN_ATTEMPTS_LEFT: left };
  const refusal = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_PRODUCT_CODE: action.PRODUCT_CODE, MESSAGE: refusals.SIGNATURE } } };
  return { RECORDS: [{ REAUTH_TXN_DETAILS, ...(left === 0 && refusal) }] };
}

const signature = ['PARAM1', 'PARAM2', 'AUTH_TYPE'];
const withoutSignature = (data: Fields): Fields =>
  Object.fromEntries(Object.entries(data).filter(([name]) => !signature.includes(name)));

const save: Answer = (call) => {
  const { params, data, ledger, user } = call;
  const codes = functionOf(params);
  // The older windows save a payment first, and confirm the bank's copy of it.
  const isConfirmedLater = params.INPUT_MODE === 'CONFORM_SUBMIT';
  const action = isConfirmedLater ? 'DRAFT_TXN' : params.INPUT_ACTION;
  const submission = findSubmission(madeWith(codes, data), action, params.EVENT_ID, data);
  if (!submission) return refuse('UNKNOWN_ACTION');
  const { form, container } = submission;
  // A draft or a template may still lack something.
  const complaints = form && action === 'SAVE_TXN' ? [...checkForm(form, data), ...(checks.get(codes.FUNCTION)?.(call) ?? [])] : [];
  if (complaints.length) return refuse('INVALID_DATA', { ERR_MESS: complaints });
  const refusal = checkSignature(call, submission);
  if (refusal) return refusal;
  const formId = formIn(container, data);
  const name = abouts.get(formId)?.name?.(data) ?? form?.formTitle ?? words(codes.FUNCTION, codes.FUNCTION);
  const known = form ? asListed(form, withoutSignature(data), call) : withoutSignature(data);
  const kind = { product: codes.PRODUCT, subProduct: codes.SUBPROD, functionCode: codes.FUNCTION, name, formId };
  const saved = saveTransaction(ledger, user, action, kind, known);
  describeTransactions(ledger);
  return typeof saved === 'string' ? refuse(saved) : { success: 'true', SUBMIT_SUCCESS: 'Y', ...outcomeOf(saved) };
};

/** Acts on each chosen transaction by itself: one that is refused holds up no other. */
const move: Answer = (call) => {
  const { params, data, ledger, user } = call;
  const chosen = chosenRows(params.SELECTED_RECORDS);
  if (!chosen.length) return refuse('FORMAT');
  const submission = findSubmission(functionOf(params), params.INPUT_ACTION);
  const refusal = submission && checkSignature(call, submission);
  if (refusal) return refusal;
  const reason = String(params.OD_REJECT_REASON ?? params.REJECT_REASON ?? data.OD_REJECT_REASON ?? '');
  const act = (row: Fields) => {
    const moved = moveTransaction(ledger, user, params.INPUT_ACTION, row, reason);
    return typeof moved === 'string' ? moveOutcome(ledger, user, row.TXN_REF_NUM, moved) : outcomeOf(moved);
  };
  return { success: 'true', RECORDS: chosen.map(act) };
};

/** Forms keep an account by its name: each reads it in their own language, whoever chose it. */
const accountsNamed = (ledger: Ledger, gcif: string, data: Fields): Fields => Object.fromEntries(Object.entries(data).map(([name, value]) => {
  const account = String(value).includes(' •••• ') && findAccount(ledger, gcif, value);
  return [name, account ? words(accountLabel(account), accountLabel(account, 'arabic')) : value];
}));

const details: Answer = ({ params, data, ledger, user }) => {
  const transaction = findTransaction(ledger, user, params.INPUT_REFERENCE_NO ?? data.INPUT_REFERENCE_NO);
  return transaction ? { success: 'true', DETAIL: accountsNamed(ledger, user.gcif, transactionRow(transaction)), ...header(transaction, statusNames[transaction.status]) } : refuse('UNKNOWN_TXN');
};

export const transactionAnswers: Record<string, Answer> = {
  GET_TXN: details,
  SAVE_TXN: save,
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
