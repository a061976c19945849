import { addEncryptionLayerToExt, decryptResponseText } from '../framework/core/encryption';
import { getDomainUrl } from '../framework/core/hybrid-config';
import { LOGGER } from '../framework/core/logger';
import { toQueryString } from '../framework/core/query-string';
import { readRefusal, reasonsOf } from '../framework/core/refusal';
import { ajax, type ControllerReply } from '../framework/core/request';
import { longestSilence } from '../framework/core/time-limit';
import { readReply, saysAnything } from '../framework/core/vyr';
import { intentionTo } from '../framework/forms/intention';
import { spelledOut } from '../framework/forms/submission';
import { NativeDialog, soon, Watch, type WatchRequest } from '../platform';
import { forgetPassword, readSavedLogin } from '../platform/saved-login';
import { say } from './texts';

type Texts = Record<string, string>;
interface Operation {
  queue: string;
  /** The part of the reply that the watch gets; without one it gets all of it. */
  part?: string;
  query(asked: Texts, user: Texts): Texts;
}

const two = (number: number) => String(number).padStart(2, '0');
const sevenDays = 7;

/** The statement's server expects the first day without leading zeros and the last one with them. */
export function statementDates(today: Date): Texts {
  const from = new Date(today.getFullYear(), today.getMonth(), today.getDate() - sevenDays);
  return {
    FILTER_DATE_VALUE_DATE: `${from.getDate()}/${from.getMonth() + 1}/${from.getFullYear()}`,
    FILTER_DATE_VALUE_DATE2: `${two(today.getDate())}/${two(today.getMonth() + 1)}/${today.getFullYear()}`,
  };
}

const view = (VIEW_ID: string, WIDGET_ID: string) => (_: Texts, user: Texts) => ({ VIEW_ID, WIDGET_ID, ...user });
const decodeBase64 = (text: string) => new TextDecoder().decode(Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0)));

/** What the watch may ask for, by the name in its request. */
const operations = new Map<string, Operation>(
  Object.entries({
    get_account_summary: { queue: 'accountsummary', part: 'ALL_RECORDS', query: view('ACCT_LIST_VIEW', 'WGT_LIQPOS_SEC') },
    get_account_details: {
      queue: 'accountdetails',
      part: 'ALL_RECORDS',
      query: ({ ACCOUNT_NUMBER, UNMASKING_ACCNO }, user) => ({
        VIEW_ID: 'STMT_DETAIL_VIEW',
        WIDGET_ID: 'WGT_STMT_DETAIL',
        ...user,
        ACCOUNT_NUMBER,
        UNMASKING_ACC_NO: UNMASKING_ACCNO,
        ...statementDates(new Date()),
        FILTER_DATE_VALUE_TXT: '',
        FILTER_DATE_VALUE_TIME: '',
        FILTER_DATE_FIELD: 'TRANSACTION_DATE',
        FILTER_DATE_CONSTRAINT: 'range',
        FILTER_DATE_VALUE_TIME2: 'Select',
        IS_DATE_FILTER_FORM: 'true',
      }),
    },
    getAlerts: { queue: 'alerts', part: 'ALL_RECORDS', query: view('ALERT_VIEW', 'WGT_ALERT') },
    getPendingTransactions: {
      queue: 'pendingtransactions',
      part: 'PendAuthMetaData',
      query: (_, user) => ({ VIEW_ID: 'PENDAUTH_VIEW', ...user }),
    },
    getPaymentTemplates: { queue: 'paymenttemplates', part: 'ALL_RECORDS', query: view('TEMPLATE_VIEW', 'WGT_TEMPLATE') },
    getTransactionByMsgID: {
      queue: 'transactiondetails',
      part: 'PendAuthForNotificationMetaData',
      query: ({ msgid }, user) => ({ VIEW_ID: 'PENDAUTH_VIEW_FOR_NOTIFICATION', ...user, MESSAGE_ID: decodeBase64(msgid) }),
    },
    initiateTransaction: {
      queue: 'initiatetransaction',
      query: (asked, user) => ({
        ...user,
        TEMPLATE_REF_NO: asked.TEMPLATE_REF_NO,
        DEBIT_AMOUNT: asked.PAYMENT_AMOUNT,
        SUB_PRODUCT: asked.OD_SUBPROD_CODE,
        OD_PRODUCT_CODE: asked.OD_PRODUCT_CODE,
        OD_FUNCTION_ID: asked.OD_FUNCTION_CODE,
        AMOUNT: asked.PAYMENT_AMOUNT,
        OD_TXN_CY: asked.DEBIT_CURRENCY,
        REQUEST_TYPE: 'INITIATE',
      }),
    },
    submit_transaction: {
      queue: 'transactionStatusResponseListener',
      query: (asked, user) => ({
        REQUEST_TYPE: 'VALIDATE',
        ...user,
        REFERENCE: asked.TXN_REF_NUM,
        INPUT_ACTION: asked.INPUT_ACTION,
        STATUS: 'IO',
        // What is decided is what the watch has shown: it may have been mended since, and must then be decided anew.
        INPUT_VER_NO: asked.INPUT_VER_NO,
        ...(asked.OD_REJECT_REASON && { OD_REJECT_REASON: asked.OD_REJECT_REASON }),
      }),
    },
  } satisfies Record<string, Operation>),
);

const stored = (key: string) => localStorage.getItem(key) ?? '';

const complaint = (reply: ControllerReply = {}) => new Error([reasonsOf(reply) || say('The bank does not answer')].flat().join(' '));

/** Nothing when the bank doesn't answer, or somebody else does. */
async function ask(params: Texts): Promise<ControllerReply | undefined> {
  try {
    const sent = { params };
    await addEncryptionLayerToExt(sent);
    const address = `${getDomainUrl()}PushNotificationServlet?${toQueryString(sent.params)}`;
    const response = await fetch(address, { credentials: 'include', signal: AbortSignal.timeout(longestSilence) });
    const responseText = (await decryptResponseText(await response.text())) ?? 'null';
    if (!response.ok) return readRefusal({ status: response.status, responseText });
    return (readReply(responseText) as ControllerReply | null) ?? undefined;
  } catch {
    return undefined;
  }
}

const outOfReach = 'The watch cannot be reached.';

interface Outcome {
  reply?: ControllerReply;
  /** Called once the user knows the outcome. */
  told?(): void;
}

/** Pays or decides. Nobody can be asked on a watch whether a second tap means the same: until its user has read the answer, it does. */
async function change(params: Texts): Promise<Outcome> {
  // Rejected for another reason, it is the same decision.
  const intention = intentionTo(params, JSON.stringify({ ...params, OD_REJECT_REASON: undefined }));
  const end = intention.attempt();
  const given = await ask({ ...params, REQUEST_ID: intention.id });
  const reply = given && spelledOut(given);
  if (!reply || !saysAnything(reply))
    throw new Error(say('The bank has not answered, but may have done it. Ask again on the watch: it is carried out only once.'));
  return { reply, told: () => end(isRefusal(reply)) };
}

/** Whether the watch has taken it soon. `told` is called when it takes it, even later. */
function reachWatch(queue: string, payload: unknown, told?: () => void): Promise<boolean> {
  const send = async () => {
    await Watch.send({ queue, payload });
    told?.();
    return true;
  };
  return soon(send(), false);
}

const isRefusal = (reply?: ControllerReply): boolean => !reply || String(reply.success) === 'false';

async function answer({ queue, part, query }: Operation, asked: Texts): Promise<void> {
  // Without the query: it names the user, the account and the amount.
  LOGGER.info(`The watch asks for "${queue}"`);
  const params = query(asked, { LOGINID: stored('user'), GCIF: stored('customerid') });
  const { reply, told }: Outcome = params.REQUEST_TYPE ? await change(params) : { reply: await ask(params) };
  if (isRefusal(reply)) {
    told?.();
    // It is also read where it was tapped: the phone may be in a pocket.
    if (reply && !part) await reachWatch(queue, reply);
    throw complaint(reply);
  }
  if (await reachWatch(queue, part ? reply![part] : reply, told)) return;
  const done = 'The bank has carried it out, but the watch cannot be reached. If you ask again on the watch, it is not done twice.';
  throw new Error(say(told ? done : outOfReach));
}

async function doLogin(): Promise<void> {
  const login = await readSavedLogin();
  if (!login.pwd) throw new Error(say('Your saved password is no longer valid. Please enter the new one.'));
  const params = { customerID: stored('customerid'), userNo: stored('user'), rsapin: login.pwd, transactionCode: 'logn' };
  const reply = await new Promise<ControllerReply | undefined>((resolve) => {
    ajax({ url: `${getDomainUrl()}PortalLoginServlet`, params, success: resolve, failure: (failed) => resolve(readRefusal(failed)) });
  });
  if (reply?.ERR_CODE === 'INVALID_LOGIN') await soon(forgetPassword(login), undefined);
  if (String(reply?.success) !== 'true') throw complaint(reply);
  if (!(await reachWatch('loggedinsuccess', reply))) throw new Error(say(outOfReach));
}

export async function answerWatch({ operation, arguments: asked = {} }: WatchRequest): Promise<void> {
  const known = operations.get(operation);
  try {
    if (operation === 'doLogin') await doLogin();
    else if (known) await answer(known, asked);
    else LOGGER.error(`The watch asks for "${operation}", which this app does not know.`);
  } catch (error) {
    await NativeDialog.alert({ title: say('Watch'), message: say((error as Error).message) });
  }
}
