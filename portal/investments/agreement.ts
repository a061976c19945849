// A deposit whose rate, cost or day has changed while it waited: the approver sees it as it would be now, and decides on that.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { multitranselect } from '../activity/pre-confirmation';
import { widgetOf, type ActivityRecord } from '../activity/records';
import { processHandler } from '../activity/requests';
import { agreed, ask, confirmed, Refused, save, type Codes } from '../shell/ask';
import { get, withoutCommas } from '../shell/fields';
import { defineButtons, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { barOf } from '../shell/window';
import { showOffer } from './offer';
import { codesOf, say, valuesFor, type DepositWindow } from './windows';
import type { FormManager } from '../../framework/forms/manager';

const FORM = 'InvestmentFormPanelId';
const booking: DepositWindow = { code: 'BOKING', onCall: 'CBKING', request: 'BOOKING' };

export const showChanged = (record: ActivityRecord, messages: Row[]): Promise<void> =>
  openForm({
    form: FORM,
    container: FORM,
    mode: 'view',
    set: { Mode_Obj: 'view' },
    extra: { ...record.data, record, messages },
    title: say('WINDOW_TITLE_INITIATEINVESTMENT'),
    frame: {
      EXIT_ACTION: 'CUSTOM',
      ACTIONS: barOf(FORM, { AUTHORIZE: say('LBL_APPROVE'), REJECT: say('LBL_REJECT'), LEAVE: say('LBL_CANCEL') }),
    },
  });

/** It is too late for today: the approver sees what holds for the next day, and presses again. */
async function offerNextDay(fm: FormManager, codes: Codes, message: string): Promise<void> {
  if (!(await agreed({ title: say('LBL_WARN'), message }))) return;
  const asked = { INPUT_REFERENCE_NO: opened(fm).TXN_REF_NUM, DEPOSIT_AMOUNT: withoutCommas(get(fm, 'INPUT_DEBIT_AMOUNT')) };
  showOffer(fm, await ask<Row>(codes, 'GET_NEXT_DAY_RATE_ACTION', asked));
}

/** First the bank notes what was agreed to; the approval is for just that version. */
const approve: Step = async (fm) => {
  const { record }: { record: ActivityRecord } = opened(fm) as never;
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
const reject: Step = (fm) => {
  const { record }: { record: ActivityRecord } = opened(fm) as never;
  multitranselect.getPreConfirmationWindow(widgetOf(record), 'BTN_PENDAUTH_REJECT', [record], fm);
};

defineButtons({
  [FORM]: { AUTHORIZE: [approve], REJECT: [reject], LEAVE: [() => confirmed('CANCEL_CONFIRMATION', 'LBL_CONFIRMATION', 'INVST'), close] },
});
