// The schedule of a standing instruction on the newer payment forms.
import { text } from '../../shell/ask';
import { change } from '../../shell/form';
import { clearFormFields, errMsg } from './common-checks';
import { get } from './fields';
import { calcMaturityDate, countPayments, dayOf, paymentDay } from './schedule';
import { frequencyOf, missingInSchedule } from './schedule-rules';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * These are emptied, shown and hidden together. In common-form, names that end in DATE are left
 * out of the change rules, so another date added here must also be listed there under
 * vyrafterselect.
 */
export const fieldsName: readonly string[] = ['SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE', 'SI_NO_PAY', 'EXEC_FREQ', 'FREQ_UNIT'];
/**
 * siLastPayDtChange relies on this order: first date, then last.
 */
const dates = ['SI_FIRST_PAY_DATE', 'SI_LAST_PAY_DATE'];
/**
 * Two ways to say where the schedule ends. A change of one leads to working out the other, in
 * siNumPayChange and siLastPayDtChange.
 */
const end = ['SI_LAST_PAY_DATE', 'SI_NO_PAY'];

/** Turns a single payment into a standing instruction. */
export function handleSIFields(fm: FormManager): void {
  change(fm, { reset: ['CONTRACT_APPLICABLE'], hide: ['CONTRACT_APPLICABLE'] });
  // Old values go before the first date is set below; afterwards this would wipe it.
  change(fm, { empty: fieldsName, show: fieldsName, hide: ['DAILY_PAYMNT_LIMIT', 'FORM_LIMIT_CUTOFF'] });
  const next = get(fm, 'NEXT_BUSINESS_DATE');
  if (next) {
    // The next business date becomes the first payment date and the earliest day for both dates,
    // and the single payment's value date is locked.
    change(fm, {
      set: { SI_FIRST_PAY_DATE: next },
      least: { SI_FIRST_PAY_DATE: next, SI_LAST_PAY_DATE: next },
      enable: dates,
      disable: ['INPUT_VALUE_DATE'],
      unmark: ['INPUT_VALUE_DATE'],
    });
  } else {
    // Without an account the first date stays locked; debitAccAfterSelect enables it once one is
    // chosen.
    const isWaiting = !get(fm, 'INPUT_DEBIT_ORG_ACC_NO');
    change(fm, { set: { SI_FIRST_PAY_DATE: get(fm, 'INPUT_VALUE_DATE') }, disable: isWaiting ? ['SI_FIRST_PAY_DATE'] : [] });
  }
  // Set here as well because this function is exported and may be called without a change of
  // SI_OPTION.
  change(fm, { enable: ['SI_NO_PAY'], set: { SI_OPTION: 'Y' } });
}

/** A payment that has its schedule or its account already shows when it leaves: to be read, signed or changed. */
export const showSchedule = (fm: FormManager): void =>
  change(
    fm,
    get(fm, 'SI_OPTION') === 'Y'
      ? { show: fieldsName, enable: fieldsName, disable: ['INPUT_VALUE_DATE'] }
      : { enable: get(fm, 'INPUT_DEBIT_ORG_ACC_NO') ? ['INPUT_VALUE_DATE'] : [] },
  );

export function siOptionChange(fm: FormManager): void {
  if (get(fm, 'SI_OPTION') === 'Y') return handleSIFields(fm);
  // Also removes the marks, so that no error stays on a field that is about to be hidden.
  clearFormFields(fm, fieldsName);
  change(fm, { hide: fieldsName, show: ['DAILY_PAYMNT_LIMIT', 'FORM_LIMIT_CUTOFF'], enable: ['INPUT_VALUE_DATE'] });
}

const refuseFirst = (fm: FormManager): void => {
  change(fm, { empty: ['SI_FIRST_PAY_DATE'] });
  errMsg(text('LBL_MESSAGE'), text('SI_PAYMNT_ERROR_2'));
};

export function siFirstPayDtChange(fm: FormManager): void {
  const first = paymentDay(get(fm, 'SI_FIRST_PAY_DATE'), frequencyOf(fm));
  change(fm, { set: { SI_FIRST_PAY_DATE: first } });
  // Both days are read before the restart below empties the last date, so the comparison at the
  // end still uses the date that stood in the form.
  const [firstDay, lastDay] = [dayOf(first), dayOf(get(fm, 'SI_LAST_PAY_DATE'))];
  change(fm, { least: { SI_LAST_PAY_DATE: first }, enable: end });
  // A schedule that was complete begins anew.
  if (['SI_FIRST_PAY_DATE', 'EXEC_FREQ', ...end].every((field) => get(fm, field))) {
    // FREQ_UNIT is enabled again because a month-end frequency may have locked it.
    change(fm, { empty: [...end, 'FREQ_UNIT'], set: { EXEC_FREQ: 'Select' }, enable: ['FREQ_UNIT'], unmark: ['SI_LAST_PAY_DATE'] });
  }
  // With a last date of 5 May, a first date of 10 May is refused, while 5 May itself passes. If
  // either day is missing, nothing is compared.
  if (firstDay && lastDay && lastDay < firstDay) refuseFirst(fm);
}

export function siExecFreqChange(fm: FormManager): void {
  const isMonthEnd = frequencyOf(fm) === 'E';
  // Read before the last date is set below. EXEC_FREQ already holds the new choice, so it is the
  // last date that tells an earlier schedule from a first choice of frequency.
  const hadSchedule = ['SI_FIRST_PAY_DATE', 'EXEC_FREQ', 'SI_LAST_PAY_DATE'].every((field) => get(fm, field));
  const day = paymentDay(get(fm, 'SI_FIRST_PAY_DATE'), frequencyOf(fm));
  // Each new frequency starts with one payment. For a month-end frequency the unit stays locked at
  // 1.
  change(fm, { set: { FREQ_UNIT: '1', SI_NO_PAY: '1' }, [isMonthEnd ? 'disable' : 'enable']: ['FREQ_UNIT'] });
  if (isMonthEnd && day) change(fm, { set: { SI_FIRST_PAY_DATE: day }, least: { SI_LAST_PAY_DATE: day } });
  // Month end may have moved the first date, so any other frequency starts again from the next
  // business date, or keeps the present date if that one isn't known.
  if (!isMonthEnd && hadSchedule) change(fm, { set: { SI_FIRST_PAY_DATE: get(fm, 'NEXT_BUSINESS_DATE') || get(fm, 'SI_FIRST_PAY_DATE') } });
  // One payment ends on the day it begins. The date is read from the form again because the two
  // lines above may have changed it.
  change(fm, { set: { SI_LAST_PAY_DATE: get(fm, 'SI_FIRST_PAY_DATE') }, unmark: ['SI_LAST_PAY_DATE'] });
}

export function siFreqUnitChange(fm: FormManager): void {
  if (!get(fm, 'FREQ_UNIT')) {
    const mark = { FREQ_UNIT: text('SI_FREQ_UNIT_ERROR') };
    change(fm, { reset: ['SI_LAST_PAY_DATE'], unmark: ['SI_LAST_PAY_DATE'], mark, focus: 'FREQ_UNIT' });
  }
  const missing = missingInSchedule(fm);
  // Without a first date or a frequency there is nothing to count from, so both end fields are
  // locked. Another missing field doesn't lock them.
  if (missing === 'SI_FIRST_PAY_DATE' || missing === 'EXEC_FREQ') change(fm, { disable: end });
  else {
    change(fm, { unmark: ['SI_LAST_PAY_DATE'], enable: end });
    calcMaturityDate(fm);
  }
}

export function siNumPayChange(fm: FormManager): void {
  // The old last date belonged to the old number of payments. It stays empty unless
  // calcMaturityDate is reached below.
  change(fm, { empty: ['SI_LAST_PAY_DATE'], unmark: ['SI_LAST_PAY_DATE'] });
  // While the schedule lacks something, the number goes back to 1 and no last date is worked out.
  if (missingInSchedule(fm)) return change(fm, { set: { SI_NO_PAY: '1' }, unmark: ['SI_NO_PAY'] });
  if (get(fm, 'SI_NO_PAY') && get(fm, 'FREQ_UNIT')) calcMaturityDate(fm);
}

export function siLastPayDtChange(fm: FormManager): void {
  const [first, last] = dates.map((field) => dayOf(get(fm, field)));
  if (!first || !last) return;
  // The same day is allowed and leads to a count as well. Here the number follows the date, the
  // reverse of siNumPayChange.
  if (last >= first) return countPayments(fm);
  clearFormFields(fm, ['SI_LAST_PAY_DATE']);
  errMsg(text('LBL_MESSAGE'), text('SI_PAYMNT_ERROR_1'));
}

/**
 * Keyed by field name; siFieldChange does nothing for a field that has no entry here.
 */
const rules: Record<string, (fm: FormManager) => void> = {
  SI_OPTION: siOptionChange,
  SI_FIRST_PAY_DATE: siFirstPayDtChange,
  EXEC_FREQ: siExecFreqChange,
  FREQ_UNIT: siFreqUnitChange,
  SI_NO_PAY: siNumPayChange,
  SI_LAST_PAY_DATE: siLastPayDtChange,
};
/** Runs the rule of the field that changed. */
export const siFieldChange = (fm: FormManager, field: string): void => rules[field]?.(fm);
