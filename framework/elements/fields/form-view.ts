/*
 * Raises BEFORE_FORM before it asks the container for the form's manager, then passes that
 * manager's 'initialized' event on as FORM_READY. Everything else is delegated to the manager, so
 * destroying the view destroys the form it got from the container.
 */
import type { View, ViewConfig } from '../../binding';
import { VYRFORMCONTAINER } from '../../forms/containers';
import type { FormManager } from '../../forms/manager';
import { VWEC } from '../../views/multi-view';

/** A widget whose content is a form. */
export class formView implements View {
  private readonly formObj: FormManager;

  constructor({ formId = '', extraParams, appEvents }: ViewConfig) {
    appEvents.raiseEvent(VWEC.BEFORE_FORM);
    this.formObj = VYRFORMCONTAINER.getFormObj(formId);
    this.formObj.extraParams = extraParams;
    this.formObj.registerListener('initialized', () => appEvents.raiseEvent(VWEC.FORM_READY));
  }

  renderFormView(): FormManager {
    return this.formObj;
  }

  reloadData(): void {
    this.formObj.initiateModel();
  }

  isDataAvailable(): boolean {
    return this.formObj.initialized;
  }

  destroy(): void {
    this.formObj.destroy();
  }
}
