// A deposit whose rate, cost or day has changed while it waited: the approver sees it as it would be now, and decides on that.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { multitranselect } from '../activity/pre-confirmation';
import { widgetOf, type ActivityRecord } from '../activity/records';
import { processHandler } from '../activity/requests';
import { confirmed, save } from '../shell/ask';
import { get } from '../shell/fields';
import { defineButtons, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { codesOf, say, valuesFor, type DepositWindow } from './windows';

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
      ACTIONS: Object.entries({ AUTHORIZE: 'LBL_APPROVE', REJECT: 'LBL_REJECT', LEAVE: 'LBL_CANCEL' }).map(([ACTION_ID, label], index) => ({
        ACTION_ID,
        LABEL: say(label),
        CONTAINER_ID: FORM,
        POSITION: String(index + 1),
        ACTION_TYPE: index ? ('NEGATIVE' as const) : ('POSITIVE' as const),
      })),
    },
  });

/** First the bank notes what was agreed to; the approval is for just that version. */
const approve: Step = async (fm) => {
  const { record }: { record: ActivityRecord } = opened(fm) as never;
  const { TXN_REF_NUM: INPUT_REFERENCE_NO } = record.data;
  const codes = codesOf(fm, booking);
  const { INPUT_VER_NO } = await save<Row>(codes, 'UPDATE_TXN', {
    ...valuesFor(fm, codes, booking),
    INPUT_REFERENCE_NO,
    INPUT_VER_NO: get(fm, 'INPUT_VER_NO'),
    BOOKING_TYPE: get(fm, 'BOOKING_TYPE'),
  });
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
