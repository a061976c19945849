// What forms with two accounts and two dates share.
import { dayNumber } from '../../framework/forms/formats';
import { get } from '../shell/fields';
import { change, type Rule, type Steps } from '../shell/form';
import { send } from '../shell/steps';
import { say, stopHolding } from './codes';
import type { FormManager } from '../../framework/forms/manager';

const oneDay = 24 * 60 * 60 * 1000;
const timeOf = (date: string): number => {
  const [day, month, year] = date.split('/').map(Number);
  return Date.UTC(year, month - 1, day);
};
export const daysBetween = (start: string, end: string): number => (timeOf(end) - timeOf(start)) / oneDay;

/** Field, the date with which it is compared, whether it must follow or precede that, and the message. */
type DateRule = [field: string, other: string, must: 'follow' | 'precede', message: string];

/** For each field the first rule that fails counts. */
export const datesFit =
  (rules: readonly DateRule[]) =>
  (fm: FormManager): void => {
    const found: Record<string, string> = {};
    for (const [field, other, must, message] of rules) {
      const [date, against] = [field, other].map((id) => dayNumber(get(fm, id)));
      if (date && against && (must === 'follow' ? date < against : date > against)) found[field] ??= say(message);
    }
    change(fm, { unmark: rules.map(([field]) => field).filter((field) => !found[field]), mark: found });
  };

/** Marks the field if both accounts are the same. Another account on either side removes the mark. */
export const unlessSame =
  (field: string, other: string, message: string): Rule =>
  (fm) =>
    change(fm, get(fm, field) && get(fm, field) === get(fm, other) ? { mark: { [field]: say(message) } } : { unmark: [field, other] });

const beside = { PRODUCT_CODE: 'lqdy', odTxnType: 'T', INPUT_CHANNEL_ID: '3', INPUT_CUST_TYPE: 'C', INPUT_CONFIRMATION: 'C' };
const saved = (INPUT_TXN_STATUS: 'RA' | 'DR'): Steps => [
  (_fm, button) => void Object.assign(button, { PRODUCT_NAME: 'lqdy', values: { ...beside, INPUT_TXN_STATUS } }),
  send,
];
/** The buttons of forms for loans, whose records need these values. */
export const saves: Record<string, Steps> = { SUBMIT: saved('RA'), DRAFT: saved('DR') };

/** Lets go of the record that the bank holds while it is being changed. A change that was never sent is held under the agreement's ID. */
export const letGo =
  (functionCode: 'BILOAN' | 'INLOAN') =>
  async (fm: FormManager): Promise<void> => {
    const { INPUT_VER_NO = '', INPUT_REFERENCE_NO, AGRMNT_ID } = fm.getModelData();
    const reference = INPUT_VER_NO ? INPUT_REFERENCE_NO : AGRMNT_ID;
    if (reference) await stopHolding(functionCode, { INPUT_REFERENCE_NO: reference, INPUT_VER_NO });
  };
