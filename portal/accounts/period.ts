import { get } from '../shell/fields';
import type { FormManager } from '../../framework/forms/manager';
import type { Row } from '../shell/form';

/** What a list in a form is asked with for the period that the form's field names. Nothing while none is chosen. */
export function withinPeriod(fm: FormManager, field: string, column: string): Row {
  const period = get(fm, field);
  if (!period || period === 'Select') return {};
  return {
    IS_FILTER_FORM: 'true',
    COLUMN_COUNT: '1',
    FILTER1_FIELD: column,
    FILTER1_VALUE_TXT: '',
    FILTER1_VALUE_DATE: period,
    FILTER1_VALUE_DATE2: period,
    FILTER1_CONSTRAINT: period,
  };
}
