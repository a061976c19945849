import { frameworkText } from '../../../core/bundles';
import { isDate } from '../../../core/vyr';
import { vyrDateField as DateField } from '../../../elements/fields/date';
import type { DateValue } from '../../../forms/date-rules';
import { tell } from '../../../forms/dialogs';
import { convertStringToDateObject } from '../../../forms/formats';

/** A holiday that a form's rules or its data put into the field is refused in a dialog, once. */
export class vyrDateField extends DateField {
  /** Set while the field is still being made, so it must not begin with a value of its own. */
  declare private refused?: DateValue;

  override setValue(value: DateValue, asUser = false): void {
    super.setValue(value, asUser);
    const date = convertStringToDateObject(value);
    if (!isDate(date) || !this.limits.isDisabled(date) || value === this.refused) return;
    this.refused = value;
    const message = `${frameworkText('LBL_SELECTED')} ${this.label} ${frameworkText('LBL_DATE_IS_HOLIDAY')}`;
    tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message }, () => {
      this.refused = undefined;
      this.setValue('');
      // The form must not send a day that nobody sees.
      this.syncModelData();
    });
  }
}
