import type { View, ViewConfig } from '../../binding';
import { VYRFORMCONTAINER } from '../../forms/containers';
import type { FormManager } from '../../forms/manager';

/** A widget whose content is a form. */
export class formView implements View {
  private readonly formObj: FormManager;

  constructor({ formId = '', extraParams }: ViewConfig) {
    this.formObj = VYRFORMCONTAINER.getFormObj(formId);
    this.formObj.extraParams = extraParams;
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
