// What the windows for deposits at a desk share: first values, the bank's warnings, and how they are saved.
import { readingTime } from '../../platform/reading-time';
import { binding } from '../../framework/core/binding';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { tellGap } from '../../framework/core/logger';
import { preferences } from '../../framework/core/preferences';
import { isTrial } from '../../framework/core/request';
import { sentData } from '../../framework/forms/actions';
import { ConfirmMsgWin } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER, type WindowTools } from '../../framework/forms/containers';
import { messagesIn, questionsIn } from '../activity/agreements';
import { agreed, Refused, request, saveNew, text, told } from '../shell/ask';
import { get, withoutCommas } from '../shell/fields';
import { change, isComplete, join, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { inOurNames } from '../shell/names';
import { showAccepted } from '../shell/outcome';
import { isRefused, opened, savedTransaction, takeReply } from '../shell/saved';
import { activityLists } from '../shell/transactions';
import { workedOutAt } from './conversion';
import { askOrder, detailNames } from './stored';
import { depositCodes, type DepositFunction } from '.';
import type { Codes } from '../shell/ask';
import type { FormManager } from '../../framework/forms/manager';

export const say = (key: string): string => text(key, TRB.INVST);

/** The tools in the window's header. */
export const toolsOf = (title: string): WindowTools => ({ print: (fm) => binding().printForm?.(fm, title) });

export interface DepositWindow {
  code: DepositFunction;
  /** The function code for deposits on call, if they have their own. */
  onCall?: DepositFunction;
  request: string;
  /** The field for the day of the change. The bank may offer a later day. */
  day?: string;
  /** Shows the bank's new values for another day. */
  reprice?(fm: FormManager, offer: Row): void;
  /** Further parameters of a new order. */
  more?: Row;
}

/** Deposits on call have codes of their own. */
export const codesOf = (fm: FormManager, { code, onCall = code }: DepositWindow): Codes =>
  depositCodes(get(fm, 'DEPOSIT_TYPE') === '8' ? onCall : code);

interface Message {
  ERR_CODE: string;
  MSG_TYPE: 'ERROR' | 'WARN';
  WINDOW_TYPE?: 'OK' | 'OK_CANCEL' | 'YES_NO';
  ERR_MESS?: string;
  DATA?: Row;
}

/** By agreeing to these warnings the user accepts a new value: the field, and the name of the value in the message. */
const offers: Record<string, [field: string, value: string]> = {
  TIMEDE_RATE_CHANGED: ['RATE', 'NEW_RATE'],
  INSURANCE_COST_CHANGED: ['INSURANCE_AMOUNT', 'NEW_INSURENCE_COST'],
  BSNS_DATE_CHANGED: ['', 'NEW_BUSINESS_DATE'],
  ...Object.fromEntries(
    ['WARN_CUTOFF_VALIDATION', 'WARN_CUTOFF_EARLIER_DAY', 'WAR_CURRENT_DAY'].map((code) => [code, ['', 'NEXT_BUSINESS_DATE']]),
  ),
  ...Object.fromEntries(
    ['ERR_CUTOFF_VALIDATION_ERROR_CD', 'ERR_CUTOFF_VALIDATION_ERROR_TD'].map((code) => [code, ['', 'NEXT_BUSINESS_DATE']]),
  ),
  ERR_CUTOFF_VALIDATION_ERROR_DECALL: ['', 'NEXT_BSNS_DATE'],
};
const isAboutNotice = (code: string): boolean => /^WARN_(CALL|PARTIAL|FULL)_.*NOTICEPEROID/.test(code);
/** The notice and amount for which such a warning was accepted in this window. Whoever corrects or approves the order later is warned again. */
const accepted = new WeakMap<FormManager, string>();
const noticeIn = (fm: FormManager): string => `${get(fm, 'CALLNOTICE_PERIOD')} ${Number(withoutCommas(get(fm, 'INPUT_DEBIT_AMOUNT')))}`;
/** Another notice or amount needs another warning. Fields also send this event when their value hasn't changed. */
const outdated: Rule = (fm) => {
  if (!accepted.has(fm) || accepted.get(fm) === noticeIn(fm)) return;
  accepted.delete(fm);
  change(fm, { set: { WARN_PASS: 'N' } });
};
export const warnedAnew: Rules = { vyrchange: { CALLNOTICE_PERIOD: outdated, INPUT_DEBIT_AMOUNT: outdated } };

/** Shows the bank's messages one after another. What the user agrees to is filled in. A "no" ends this, and keeps all that was typed. */
export async function answerMessages(
  fm: FormManager,
  messages: readonly Row[] = [],
  { day = '', reprice }: Pick<DepositWindow, 'day' | 'reprice'> = {},
): Promise<boolean> {
  for (const { ERR_CODE, MSG_TYPE, WINDOW_TYPE, ERR_MESS: message = ERR_CODE, DATA = {} } of messages as readonly Message[]) {
    if (MSG_TYPE === 'ERROR') await told({ dialogType: 'ERROR', title: say('LBL_ERROR'), message });
    else if (WINDOW_TYPE === 'OK') await told({ title: say('CONFIRMATION'), message });
    else if (!(await agreed({ dialogStyle: WINDOW_TYPE, title: say('WARNING'), message }))) return false;
    const [field, value] = offers[ERR_CODE] ?? [];
    if (value && DATA[value]) change(fm, { choose: { [field || day]: DATA[value] } });
    if (DATA.RATE_DATA) reprice?.(fm, DATA);
    if (!isAboutNotice(ERR_CODE)) continue;
    accepted.set(fm, noticeIn(fm));
    change(fm, { set: { WARN_PASS: 'Y' } });
  }
  return true;
}

/** A refusal with questions counts as an answer. */
export function asAnswer(error: unknown): Row {
  if (error instanceof Refused && questionsIn(error.reply)) return error.reply!;
  throw error;
}

/** Shows the approver what has changed while the order was waiting. */
const takeOver =
  (window: DepositWindow): Rule =>
  async (fm) => {
    const { messages } = opened(fm);
    if (messages && !(await answerMessages(fm, messages, window))) VYRFORMCONTAINER.closeForm(fm);
  };

/** A new order begins with the values of its deposit, a rejected one with its own. */
export const beginning = (window: DepositWindow): Rules =>
  join(
    { vyrpremodelload: savedTransaction.vyrpremodelload!, vyrafterinitialized: { form: takeOver(window) } },
    {
      vyrpremodelload: {
        form: (fm) => {
          const mode = get(fm, 'Mode_Obj').toLowerCase();
          if (mode === 'view') return undefined;
          const { TXN_REF_NUM, INPUT_VER_NO, ACTION } = mode === 'edit' ? fm.additionalConfig : ({} as Row);
          return mode === 'edit'
            ? request(depositCodes(ACTION === window.onCall ? ACTION : window.code), 'INIT_TXN_EDIT', {
                REQUEST_TYPE: window.request,
                TRANSACTION_REFERENCE_NO: TXN_REF_NUM,
                INPUT_REFERENCE_NO: TXN_REF_NUM,
                INPUT_VER_NO,
              })
            : request(codesOf(fm, window), 'INIT_ACTION', {
                REQUEST_TYPE: window.request,
                INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
                BOOKING_REFERENCE_NO: get(fm, 'BOOKING_REFERENCE_NO'),
                ...window.more,
              });
        },
      },
      vyrpostmodelload: {
        form: async (fm, answer: Row) => {
          const isUnknown = get(fm, 'Mode_Obj').toLowerCase() === 'view' && !answer.DETAIL;
          const reply = isUnknown ? await askOrder(opened(fm)).catch(() => answer) : answer;
          const messages = messagesIn(reply);
          // The bank's messages say more than the refusal alone.
          if (!messages.length && isRefused(fm, reply, reply.REPLY_TYPE === 'ERROR')) return;
          if (reply.DETAIL) return takeReply(fm, reply);
          if (reply.INVST_DETAILS) fm.model.applyModelData(inOurNames(reply.INVST_DETAILS, detailNames), true);
          await answerMessages(fm, messages, window);
          if (['SUCCESS', 'WARN'].includes(reply.REPLY_TYPE)) return;
          if (!messages.length) tellGap(`${fm.formId} closes again: the reply to INIT_ACTION has no REPLY_TYPE "SUCCESS" or "WARN".`);
          VYRFORMCONTAINER.closeForm(fm);
        },
      },
    },
  );

/** The parameters of a request: these windows send each value as one. Values must not replace the request's codes. */
export function valuesFor(fm: FormManager, codes: Codes, { request: kind, more = {} }: DepositWindow): Row {
  const own = request(codes, '');
  const values = Object.entries(sentData(fm)).filter(([name, value]) => !(name in own) && value !== null && value !== undefined);
  return {
    ...Object.fromEntries(values),
    INPUT_TXN_STATUS: get(fm, 'INPUT_TXN_STATUS') || 'RA',
    REQUEST_TYPE: kind,
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    ...(more.WARN_PASS && { WARN_PASS: accepted.has(fm) ? 'Y' : more.WARN_PASS }),
  };
}

const confirm = (reply: Row): void => {
  if (reply.TXN_HEADER_DATA) return ConfirmMsgWin(reply);
  const { TRANSACTION_REF_NO: reference, INPUT_FUNCTION_CODE: functionCode, PROCESS_DATE_TIME: at, SETUP_REQUIRED } = reply;
  const needsSetup = String(SETUP_REQUIRED) === 'true';
  const kind = text(`LBL_${functionCode}`, TRB.PRODFUN);
  const message = needsSetup ? say('SETUP_REQURIED') : `${kind}: ${say('TRANSACTION_SUBMIT')}`;
  // In simulation mode nothing is carried out, so the message says that first.
  const trial = `${say('SIMULATION_MODE')} ${kind} ${say('SIMULATION_SUBMIT')}`;
  showAccepted(
    { reference, functionCode, at, kind, status: needsSetup ? 'RN' : 'RA', message: isTrial(reply) ? `${trial} ${message}` : message },
    reply,
  );
};

/**
 * Whether the user can have read what the bank has worked out: if they submit right after typing the amount, they can't, and there is no summary.
 */
async function isRead(fm: FormManager): Promise<boolean> {
  if (performance.now() - (workedOutAt.get(fm) ?? -Infinity) >= readingTime.least) return true;
  const message = frameworkText(
    'MSG_READ_TERMS',
    'The bank has just worked out the rate. Please read it, then submit again. Nothing has been sent yet.',
  );
  await told({ title: say('CONFIRMATION'), message });
  return false;
}

/** Sends the order. The bank may first ask the user to accept another day or rate. Then the next press sends that. */
export const submit =
  (window: DepositWindow): Step =>
  async (fm) => {
    if (!(await isComplete(fm)) || !(await isRead(fm))) return false;
    const codes = codesOf(fm, window);
    const data = valuesFor(fm, codes, window);
    const isEdited = get(fm, 'Mode_Obj').toLowerCase() === 'edit';
    const [action, more] = isEdited
      ? ['UPDATE_TXN', { UPDATE_TYPE: 'TXN_DTLS', INPUT_CUST_TYPE: 'C', INPUT_CONFIRMATION: 'C' }]
      : ['SAVE_TXN', {}];
    const reply = await saveNew<Row>(fm, codes, action, { ...data, ...more }).catch(asAnswer);
    const questions = questionsIn(reply);
    if (questions) {
      await answerMessages(fm, questions, window);
      return false;
    }
    VYRFORMCONTAINER.closeForm(fm);
    confirm({ INPUT_FUNCTION_CODE: codes.function, ...reply });
    activityLists.reload();
  };
