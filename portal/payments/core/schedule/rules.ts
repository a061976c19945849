// How the fields of a standing instruction depend on each other. Where transfer forms differ, the difference is an argument.
import { refuse, text } from '../../../shell/ask';
import { change, type Patch, type Rules, type Step } from '../../../shell/form';
import { clear } from '../../../shell/steps';
import { standingInstruction } from '../codes';
import { get, isOn } from '../../../shell/fields';
import { limitFields } from '../amounts/limits';
import { calcMaturityDate, countPayments, getNextDate, isReversed, firstDay } from './days';
import type { States } from '../../../shell/shown';
import type { FormManager } from '../../../../framework/forms/manager';

export const SI_FIELDS = ['SI_FIRST_PAY_DATE', 'EXEC_FREQ', 'SI_LAST_PAY_DATE', 'SI_NO_PAY'];

/** "Select" stands for no choice. */
const frequencyOf = (fm: FormManager): string => get(fm, 'EXEC_FREQ').replace(/^Select$/, '');

/** Marks the first field that is missing for working out the days, and returns its name. */
export function missingInSchedule(fm: FormManager): string | undefined {
  const frequency = frequencyOf(fm);
  const lacks: [field: string, message: string, isMissing: boolean][] = [
    ['SI_FIRST_PAY_DATE', 'FIRST_PAY_DATE_MAND_ERROR', !get(fm, 'SI_FIRST_PAY_DATE')],
    ['EXEC_FREQ', 'EXEC_FREQ_MAND_ERROR', !frequency],
    ['FREQ_UNIT', 'SI_FREQ_UNIT_ERROR', !get(fm, 'FREQ_UNIT') && frequency !== 'E'],
  ];
  const [field, message] = lacks.find(([, , isMissing]) => isMissing) ?? [];
  if (field && message) change(fm, { mark: { [field]: text(message) }, focus: field });
  return field;
}

/** Whether a standing instruction is complete. Missing fields are marked. */
export function SIFieldValidation(fm: FormManager): boolean {
  const mode = get(fm, 'PAYMENT_MODE');
  const needsUnit = mode && !['WISIBT', 'WISIFT'].includes(mode) && get(fm, 'EXEC_FREQ') !== 'E';
  const needed: Record<string, string> = {
    SI_FIRST_PAY_DATE: 'FIRST_PAY_DATE_MAND_ERROR',
    ...(needsUnit && { FREQ_UNIT: 'VALUE_OF_EXEC_MAND_ERROR' }),
    EXEC_FREQ: 'EXEC_FREQ_MAND_ERROR',
    SI_LAST_PAY_DATE: 'LAST_PAY_DATE_MAND_ERROR',
  };
  const missing = Object.entries(needed).filter(([field]) => !get(fm, field) || (field === 'EXEC_FREQ' && !frequencyOf(fm)));
  change(fm, { mark: Object.fromEntries(missing.map(([field, message]) => [field, text(message)])) });
  return !missing.length;
}

/** Standing instructions are sent with codes of their own, and with the first payment's day as the value date. */
export const schedule: Step = (fm, button) => {
  if (!isOn(fm, 'SI_OPTION')) return;
  fm.model.setValue('INPUT_VALUE_DATE', get(fm, 'SI_FIRST_PAY_DATE'));
  if (!SIFieldValidation(fm)) return false;
  Object.assign(button, standingInstruction);
};

/** As `schedule`, for drafts, which needn't be complete. */
export const asSchedule: Step = (fm, button) => void (isOn(fm, 'SI_OPTION') && Object.assign(button, standingInstruction));

/** Refuses a schedule for templates and for payments that wait in a batch. */
export const noSchedule =
  (message: string): Step =>
  (fm) =>
    isOn(fm, 'SI_OPTION') ? refuse(message, 'LBL_MESSAGE') : undefined;

const newEnd: Patch = { empty: ['SI_LAST_PAY_DATE', 'SI_NO_PAY'], unmark: ['SI_LAST_PAY_DATE', 'SI_NO_PAY'] };

/** The value for a single payment in the bank's form: the same form may have "No" at one bank, and "N" at another. */
const onceIn = (fm: FormManager): string | undefined =>
  fm.findField('SI_OPTION')?.config?.rawValues?.find((value: unknown) => /^no?$/i.test(String(value)));
/** `clear` for a payment, which then leaves once, on the bank's next day. */
export const clearPayment =
  (...how: Parameters<typeof clear>): Step =>
  async (fm, button) => {
    if ((await clear(...how)(fm, button)) === false) return false;
    const once = onceIn(fm);
    change(fm, { set: { INPUT_VALUE_DATE: get(fm, 'CURRENT_BUSINESS_DATE'), ...(once && { SI_OPTION: once }) } });
  };

interface Schedule {
  /** Value of SI_OPTION for a single payment. */
  off: string;
  /** The line with the daily limit, which only counts for single payments. */
  limitBox: string;
  /** The first and the last payment may be on the same day. */
  allowsSameDay?: boolean;
  /**
   * There is a payment in every period: the form offers no "every second month".
   * An instruction that was made elsewhere may have it, and then shows it.
   */
  isEveryPeriod?: boolean;
}

/** The rules of the schedule. `show` shows the fields that a payment needs. */
export function scheduleRules({ off, limitBox, allowsSameDay = false, isEveryPeriod = false }: Schedule): {
  enabled: States;
  on: Rules;
  show(fm: FormManager): void;
} {
  const all = [...SI_FIELDS, 'FREQ_UNIT'];
  const asked = (fm: FormManager) => (isEveryPeriod && !(Number(get(fm, 'FREQ_UNIT')) > 1) ? SI_FIELDS : all);
  const repeated: Patch = { hide: [limitBox, ...limitFields, 'CUT_OFF_TIME', 'INPUT_VALUE_DATE'] };
  const once: Patch = { hide: all, show: ['INPUT_VALUE_DATE'] };

  /** Changes no value: a payment that is about to be confirmed has all of them. */
  function show(fm: FormManager): void {
    const tomorrow = getNextDate();
    change(fm, { least: { SI_FIRST_PAY_DATE: tomorrow, SI_LAST_PAY_DATE: tomorrow } });
    change(fm, isOn(fm, 'SI_OPTION') ? { ...repeated, show: asked(fm) } : once);
    change(fm, { set: isOn(fm, 'SI_OPTION') ? { FREQ_UNIT: get(fm, 'FREQ_UNIT') || '1' } : { SI_OPTION: onceIn(fm) ?? off } });
  }
  function switched(fm: FormManager): void {
    show(fm);
    if (isOn(fm, 'SI_OPTION')) {
      const set = { FREQ_UNIT: '1', SI_FIRST_PAY_DATE: get(fm, 'NEXT_BUSINESS_DATE') };
      return change(fm, { empty: ['INPUT_VALUE_DATE'], set, unmark: ['INPUT_VALUE_DATE'] });
    }
    change(fm, { empty: all, unmark: all, set: { INPUT_VALUE_DATE: get(fm, 'CURRENT_BUSINESS_DATE') }, show: [limitBox] });
  }
  function firstDate(fm: FormManager): void {
    if (isReversed(fm, { sameDay: !allowsSameDay })) {
      change(fm, { empty: ['SI_FIRST_PAY_DATE'] });
      return void refuse('SI_PAYMNT_ERROR_2');
    }
    const first = get(fm, 'SI_FIRST_PAY_DATE');
    change(fm, { ...newEnd, set: { SI_FIRST_PAY_DATE: firstDay(first, frequencyOf(fm)) } });
  }
  function lastDate(fm: FormManager): void {
    if (!isReversed(fm, { sameDay: !allowsSameDay })) return countPayments(fm);
    // The number is emptied, too: only so does typing the same one again count as a change.
    change(fm, newEnd);
    refuse('SI_PAYMNT_ERROR_1');
  }
  function frequency(fm: FormManager, value: string): void {
    change(fm, { ...newEnd, set: { FREQ_UNIT: '1' } });
    const first = firstDay(get(fm, 'SI_FIRST_PAY_DATE'), value);
    if (value === 'E' && first) change(fm, { set: { SI_FIRST_PAY_DATE: first }, least: { SI_LAST_PAY_DATE: first } });
  }
  function unit(fm: FormManager, value: string): void {
    change(fm, newEnd);
    change(fm, Number(value) >= 1 ? { unmark: ['FREQ_UNIT'] } : { mark: { FREQ_UNIT: text('SI_FREQ_UNIT_ERROR') } });
  }
  function payments(fm: FormManager, value: string): void {
    change(fm, { empty: ['SI_LAST_PAY_DATE'], unmark: ['SI_LAST_PAY_DATE'] });
    if (missingInSchedule(fm)) change(fm, { empty: ['SI_NO_PAY'] });
    else if (value && get(fm, 'FREQ_UNIT') !== '0') calcMaturityDate(fm);
  }
  return {
    show,
    enabled: { FREQ_UNIT: (fm) => !['', 'E'].includes(frequencyOf(fm)) },
    on: {
      vyrafterselect: { SI_FIRST_PAY_DATE: firstDate, SI_LAST_PAY_DATE: lastDate },
      vyrchange: { SI_OPTION: switched, EXEC_FREQ: frequency, FREQ_UNIT: unit, SI_NO_PAY: payments },
    },
  };
}
