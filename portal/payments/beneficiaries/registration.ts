// Registers a beneficiary in two steps: the bank saves it provisionally, then the user confirms it in a summary, or goes back to change it.
import { asList } from '../../../framework/core/lists';
import { Refused } from '../../shell/ask';
import { sendingRead, usualSummary } from '../../shell/bars';
import { change, isComplete, type Buttons, type Row, type Steps, type Step } from '../../shell/form';
import { asSent, reopen } from '../../shell/open';
import { clear, send } from '../../shell/steps';
import { formIn } from '../../shell/transactions';
import { beneficiaries } from '../core/codes';
import { get } from '../../shell/fields';
import { awaitsApproval, createRecord, deleteRecord, isAccepted, modifyRecord } from '../core/payee/register';
import { details, isChange } from './fields';

/** Sends the beneficiary. If something is missing or the bank refuses, the form says so, and keeps all that was typed. */
const keepProvisionally =
  (container: string): Step =>
  async (fm) => {
    if (!(await isComplete(fm))) return false;
    change(fm, { set: { SUB_PRODUCT: get(fm, 'PAYMENT_VALUE') } });
    const sent = await asSent(fm, (isChange(fm) ? modifyRecord : createRecord)(beneficiaries, fm, awaitsApproval));
    const { reply } = sent;
    if (!isAccepted(reply)) throw new Refused(reply);
    // The bank may answer the whole record, as it does where one is asked for.
    const made: Row = { ...asList<Row>((reply as Row).PARENT_VALUES)[0], ...reply };
    const set = { OD_REF_NO: made.OD_REF_NO ?? get(fm, 'OD_REF_NO') };
    return reopen(fm, { container, mode: 'view', exit: 'CUSTOM', set }, sent);
  };

/** The way back from the summary: deletes the provisional record, and opens the form again. */
const takeBack =
  (container: string): Step =>
  async (fm) => {
    await deleteRecord(beneficiaries, get(fm, 'OD_REF_NO'), fm.getModelData(), {
      INPUT_MODE: 'BACK_DELETE',
      INPUT_CUST_TYPE: 'C',
      INPUT_TXN_STATUS: 'PR',
      STATUS: 'PR',
    });
    return reopen(fm, { container, mode: undefined, exit: 'CANCEL', set: isChange(fm) ? {} : { OD_REF_NO: '' } });
  };

/** "Clear" for a registered beneficiary only empties what can be changed. A new one keeps its kind. */
const empty =
  (defaults: Row): Step =>
  (fm, button) =>
    isChange(fm) ? change(fm, { reset: details }) : clear({ set: defaults, kept: ['BENE_COMBO', 'PAYMENT_VALUE'] })(fm, button);

/** `before` prepares and checks what is sent. `defaults` is what an empty form begins with. */
export function registrationButtons(container: string, before: Steps, defaults: Row = {}): Buttons {
  const reading = `${container}_PRECONFIRM`;
  usualSummary(reading, formIn(container)!.form, { BACK: {}, CONFIRM: sendingRead(reading, beneficiaries) });
  return {
    [container]: { SUBMIT: [...before, keepProvisionally(reading)], CLEAR: [empty(defaults)] },
    [reading]: { CONFIRM: [send], BACK: [takeBack(container)] },
  };
}
