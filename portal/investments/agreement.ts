// The approver's window for an order whose rate, cost or day has changed while
// it was waiting. They see it as it is at the moment, and decide on that.
import { TRB } from '../../framework/core/bundles';
import { showErrorWin } from '../../framework/core/dialog';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { questionsIn } from '../activity/agreements';
import { multitranselect } from '../activity/pre-confirmation';
import { reload, widgetOf, type ActivityRecord } from '../activity/records';
import { processHandler } from '../activity/requests';
import { withSignature } from '../activity/signing';
import { agreed, ask, confirmed, Refused, save, text, type Codes } from '../shell/ask';
import { get, valuesOf, withoutCommas } from '../shell/fields';
import { defineButtons, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { formOfFunction } from '../shell/transactions';
import { barOf } from '../shell/bars';
import { showOffer } from './offer';
import { answerMessages, asAnswer, codesOf, say, valuesFor, type DepositWindow } from './windows';
import type { FormManager } from '../../framework/forms/manager';

const recordOf = (fm: FormManager): ActivityRecord => opened(fm).record;

export async function showChanged(record: ActivityRecord, messages: Row[]): Promise<void> {
  const { form = '' } = formOfFunction(record.data.ACTION) ?? {};
  await openForm({
    form,
    container: form,
    mode: 'view',
    set: { Mode_Obj: 'view' },
    extra: { ...record.data, record, messages },
    frame: {
      EXIT_ACTION: 'CUSTOM',
      ACTIONS: barOf(form, { AUTHORIZE: say('LBL_APPROVE'), REJECT: say('LBL_REJECT'), LEAVE: say('LBL_CANCEL') }),
    },
  });
}

// ---- a new deposit

const booking: DepositWindow = { code: 'BOKING', onCall: 'CBKING', request: 'BOOKING' };

/** If it is too late for today, shows the terms for the next day. The approver then presses again. */
async function offerNextDay(fm: FormManager, codes: Codes, message: string): Promise<void> {
  if (!(await agreed({ title: say('LBL_WARN'), message }))) return;
  const asked = { INPUT_REFERENCE_NO: opened(fm).TXN_REF_NUM, DEPOSIT_AMOUNT: withoutCommas(get(fm, 'INPUT_DEBIT_AMOUNT')) };
  const offer = await ask<Row>(codes, 'GET_NEXT_DAY_RATE_ACTION', asked);
  // Without a rate for that day, the present terms stay: nobody approves a deposit without one.
  if (offer.REPLY_TYPE === 'ERROR') throw new Refused(offer);
  showOffer(fm, offer);
}

/** First sends the terms to which the approver has agreed, then approves exactly that version. */
const approveBooking: Step = async (fm) => {
  const record = recordOf(fm);
  const { TXN_REF_NUM: INPUT_REFERENCE_NO } = record.data;
  const codes = codesOf(fm, booking);
  const noted = save<Row>(codes, 'UPDATE_TXN', {
    ...valuesFor(fm, codes, booking),
    INPUT_REFERENCE_NO,
    INPUT_VER_NO: get(fm, 'INPUT_VER_NO'),
    BOOKING_TYPE: get(fm, 'BOOKING_TYPE'),
  });
  const { INPUT_VER_NO, ERR_CODE, ERR_MESS } = await noted.catch((error) => {
    if (error instanceof Refused && error.reply?.ERR_CODE === 'ERR_CUT_OFF_TIME_ELAPSED') return error.reply as Row;
    throw error;
  });
  if (ERR_CODE) return offerNextDay(fm, codes, String(ERR_MESS)).then(() => false);
  VYRFORMCONTAINER.closeForm(fm);
  await new processHandler().authTranAjaxRequest(widgetOf(record), { data: { ...record.data, INPUT_VER_NO } });
};

// ---- changes to a deposit: one request sends the terms that were agreed to, and approves them

interface Change extends DepositWindow {
  action: string;
  day: string;
}
const changes: Record<string, Change> = {
  AmendSSIFormPanelId: { code: 'AMSTIR', onCall: 'AMCDSI', request: 'AMENDSSI', action: 'AMSTIR_UPDATE_AUTH', day: 'BUSINESS_DATE' },
  CallonCallFormPanelId: { code: 'DECALL', request: 'CALL', action: 'CALL_UPDATE_AUTH', day: 'CALL_DATE', more: { WARN_PASS: 'N' } },
  RedeemFormPanelId: { code: 'WHDRWL', request: 'REDEEM', action: 'REDEEM_UPDATE_AUTH', day: 'WITHDRAW_DATE' },
};

/** Tells the outcome, if the bank has one, or at least that it has the approval. Others may still have to approve it. */
function tell(reply: Row, { TXN_REF_NUM: reference, ACTION: functionCode }: Row): void {
  const [{ STATUS = '' } = {}] = asList<Row>(reply.AUTH_RESPONSE);
  if (!reply.TXN_HEADER_DATA && STATUS !== 'success') return showErrorWin();
  const kind = text(`LBL_${functionCode}`, TRB.PRODFUN);
  const [message, status] = [`${kind} ${text('LBL_AUTH_SUCESS_MSG', TRB.CUSER)}`, reply.LAST_AUTH === 'N' ? 'IO' : ''];
  showAccepted({ reference, functionCode, status, kind, message }, reply);
}

const approveChange =
  (window: Change): Step =>
  async (fm) => {
    const { data, ...list } = recordOf(fm);
    const codes = codesOf(fm, window);
    const values = {
      ...valuesFor(fm, codes, window),
      TRANSACTION_REFERENCE_NO: data.TXN_REF_NUM,
      INPUT_REFERENCE_NO: data.TXN_REF_NUM,
      INPUT_VER_NO: get(fm, 'INPUT_VER_NO'),
      BUSINESS_DATE: get(fm, window.day),
    };
    const about = `${values.INPUT_REFERENCE_NO} ${values.INPUT_VER_NO}`;
    const send = (signature: Row) => save<Row>(codes, window.action, { ...values, ...signature }, { about });
    const reply = await withSignature(data, codes, send).catch(asAnswer);
    if (!reply) return false;
    const questions = questionsIn(reply);
    if (questions) return answerMessages(fm, questions, window).then(() => false);
    VYRFORMCONTAINER.closeForm(fm);
    tell(reply, data);
    reload(widgetOf({ data, ...list }));
  };

// ---- the buttons of all these windows

const reject: Step = (fm) => {
  const record = recordOf(fm);
  multitranselect.getPreConfirmationWindow(widgetOf(record), 'BTN_PENDAUTH_REJECT', [record], fm);
};

/** Lets go of the order, which the bank holds for the user who decides on it. */
const release =
  (window: DepositWindow): Step =>
  async (fm) => {
    const order = { PRODUCT_CODE: 'INVST', ...valuesOf(fm, ['INPUT_REFERENCE_NO', 'INPUT_VER_NO']) };
    // Any answer but a refusal says that the bank has let go of it.
    await save(codesOf(fm, window), 'CANCEL_TXN', order, { tells: () => true });
  };

const buttons = (window: DepositWindow, approve: Step): Record<string, Step[]> => ({
  AUTHORIZE: [approve],
  REJECT: [reject],
  LEAVE: [() => confirmed('CANCEL_CONFIRMATION', 'LBL_CONFIRMATION', TRB.INVST), release(window), close],
});
defineButtons({
  InvestmentFormPanelId: buttons(booking, approveBooking),
  ...Object.fromEntries(Object.entries(changes).map(([form, window]) => [form, buttons(window, approveChange(window))])),
});
