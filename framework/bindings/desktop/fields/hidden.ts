import { vyrHiddenField as HiddenField } from '../../../elements/fields/hidden';

/** Whatever sets the value, the form's rules hear of it as of a change by the user. */
export class vyrHiddenField extends HiddenField {
  /** Not yet while the field is being made: what it then shows comes from the form. */
  private readonly isMade = true;

  override setValue(value: unknown): void {
    super.setValue(value);
    if (this.isMade) this.syncModelData();
  }
}
