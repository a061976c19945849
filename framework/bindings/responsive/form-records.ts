import { PLCR } from '../../core/component-registry';
import type { ListPage } from '../../views/list-data';
import { RecordsView } from './records';
import { fillChoices, findField, readModel, writeField } from './form-fields';

/** Records in a form of the bank's own markup. The widget reads and writes its fields. */
class FormRecords extends RecordsView {
  /** Without a record the form stands there empty. */
  protected override draw(page: ListPage): void {
    super.draw(page.rows.length ? page : { ...page, rows: [{}] });
    // A moment later, so that listeners find the form on the page.
    setTimeout(() => this.appEvents.getMVObj().raiseEvent('FORM_LOADED'), 100);
  }

  findField = (itemId: string): HTMLElement[] => findField(this.element, itemId);
  getModel = (): Record<string, string> => readModel(this.element);
  setValue = (itemId: string, value: string): void => writeField(this.element, itemId, value);
  updateComboRawStore = (itemId: string, labels: readonly string[], values: readonly string[]): void =>
    fillChoices(this.element, itemId, labels, values);
}

PLCR.registerCmp({ COMP_TYPE: 'FORMVIEW' }, FormRecords);
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'FORMVIEW' }, FormRecords);
