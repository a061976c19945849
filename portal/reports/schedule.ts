// Sets when the bank writes a saved report by itself.
import { frameworkText, PRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed } from '../shell/ask';
import { get } from '../shell/fields';
import { change, isComplete, type Ids, type Rule, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { defineWindow } from '../shell/window';
import { perform } from './actions';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'RPT_SCHEDULE_FORM';
/**
 * The weekday belongs to the weekly frequency, the day of the month to the monthly one.
 */
const [WEEKDAY, DAY, NOTE] = ['RPT_SCH_RUNS_EVERY', 'RPT_SCH_FREQ_MONTHLY_DATE', 'NOTE_SCHEDULED'];

/** The frequencies by field: the code, and the day fields that aren't needed. */
const frequencies: Record<string, [code: string, unused: Ids]> = {
  RPT_SCH_FREQ_DAILY: ['DLY', [WEEKDAY, DAY]],
  RPT_SCH_FREQ_WEEKLY: ['WLY', [DAY]],
  RPT_SCH_FREQ_MONTHLY: ['MLY', [WEEKDAY]],
};
/**
 * The order of the keys counts: the radio buttons appear in it, and the first field gets the mark
 * and the focus if nothing is chosen.
 */
const fields = Object.keys(frequencies);

/** Choosing a frequency empties the others. */
const choose =
  (field: string): Rule =>
  (fm, value) =>
    value ? change(fm, { reset: frequencies[field][1], empty: fields.filter((other) => other !== field) }) : undefined;

/**
 * The flag comes from the report for which the window was opened, not from what is typed here.
 */
const isScheduled = (fm: FormManager): boolean => opened(fm).IS_SCHEDULED === 'Y';

/**
 * The bank doesn't say how often it already writes a report. So nothing is chosen for
 * such a report: otherwise just pressing the button would change it to every day.
 */
function start(fm: FormManager): void {
  // Also runs for the reset button. The daily frequency needs neither day field, so its list of
  // unused fields is the one that resets both.
  change(fm, {
    reset: frequencies.RPT_SCH_FREQ_DAILY[1],
    set: { RPT_SCH_FREQ_DAILY: isScheduled(fm) ? '' : 'DLY', RPT_SCH_FREQ_WEEKLY: '', RPT_SCH_FREQ_MONTHLY: '' },
  });
  const note = 'The bank writes this report already. What you choose here takes the place of that.';
  // Written for every report; `shown` below decides whether the user sees it.
  fm.updateField('', NOTE, frameworkText('MSG_REPORT_SCHEDULED', note));
}

/**
 * The checks run from the plainest to the widest, and each one that fails ends the step before
 * anything is sent.
 */
const schedule: Step = async (fm) => {
  // Happens with a report that is already scheduled, for which start chooses nothing.
  if (!fields.some((field) => get(fm, field)))
    return change(fm, { mark: { [fields[0]]: frameworkText('MSG_SCHEDULE_FREQUENCY', 'Please choose how often.') }, focus: fields[0] });
  const isMissing = (frequency: string, field: string) => get(fm, frequency) && !get(fm, field);
  // Gives the name of the first day field that is needed but empty. Weekly without a weekday gives
  // RPT_SCH_RUNS_EVERY; daily gives undefined, and the step goes on.
  const missing = [isMissing('RPT_SCH_FREQ_WEEKLY', WEEKDAY) && WEEKDAY, isMissing('RPT_SCH_FREQ_MONTHLY', DAY) && DAY].find(Boolean);
  if (missing) return change(fm, { mark: { [missing]: frameworkText('MSG_SCHEDULE_DAY') } });
  if (!(await isComplete(fm))) return undefined;
  // Read after the checks, so it holds what they have accepted. The same object is passed as the
  // row and as the only entry of reportDetails.
  const data = fm.getModelData();
  // If the schedule is refused, the form stays open to be corrected.
  if (await perform('schedule', data, { reportDetails: [data] })) VYRFORMCONTAINER.closeForm(fm);
  return undefined;
};

/**
 * Closes the form if the user agrees; otherwise everything typed stays.
 */
const leave: Step = async (fm) => {
  const question = {
    title: frameworkText('LBL_CONFIRM_CANCEL_SCHEDULE_REPORT_TITLE'),
    message: frameworkText('LBL_CONFIRM_CANCELE_SCHEDULE_REPORT'),
  };
  if (await agreed(question)) VYRFORMCONTAINER.closeForm(fm);
};

/**
 * Texts from '1' to '31', as the index starts at 0. They serve as both code and label.
 */
const days = Array.from({ length: 31 }, (_, index) => String(index + 1));

// The frequencies are three fields with one radio button each, and choose makes them act as a
// single group. It ignores an empty value, so emptying the other two doesn't set off another
// round. The day fields are enabled just while their own frequency is chosen, which matches what
// the schedule step demands.
defineWindow({
  formId,
  title: frameworkText('LBL_SCHEDULE_REPORT'),
  bundleKey: PRB.getFWBundleKey(),
  width: 460,
  items: [
    { itemId: NOTE, itemType: 'LABEL' },
    ...fields.map((itemId) => ({
      itemId,
      itemType: 'RADIO_GROUP',
      displayNmKey: '',
      rawKeys: [itemId],
      rawValues: [frequencies[itemId][0]],
    })),
    {
      itemId: WEEKDAY,
      itemType: 'COMBO',
      includeSelectInd: 'Y',
      addData: ['SUN', 'MON', 'TUE', 'WED', 'THU', 'FRI', 'SAT'].map((rawKey) => ({
        rawKey,
        rawValue: frameworkText(`LBL_DAY_${rawKey}`),
      })),
    },
    { itemId: DAY, itemType: 'COMBO', includeSelectInd: 'Y', addData: days.map((rawKey) => ({ rawKey, rawValue: rawKey })) },
  ],
  bar: { SCHEDULE: frameworkText('LBL_SCHEDULE'), RESET: frameworkText('LBL_RESET'), CANCEL: frameworkText('LBL_CANCEL') },
  shown: { [NOTE]: isScheduled },
  enabled: { [WEEKDAY]: (fm) => get(fm, 'RPT_SCH_FREQ_WEEKLY'), [DAY]: (fm) => get(fm, 'RPT_SCH_FREQ_MONTHLY') },
  on: { vyrafterinitialized: { form: start }, vyrchange: Object.fromEntries(fields.map((field) => [field, choose(field)])) },
  buttons: { [formId]: { SCHEDULE: [schedule], RESET: [start], CANCEL: [leave] } },
});
