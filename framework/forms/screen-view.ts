import { isEmpty } from '../core/vyr';
import { DIR_BOTTOM, DIR_TOP } from './constants';
import type { SubForm } from './items';

/** What one item shows, as the export of the form writes it. */
interface ItemRecord {
  itemType: string;
  screenViewData: unknown;
}
interface FormRecord {
  childItem: string[];
}
interface WidgetExport {
  widgetID: string;
  exportParams?: unknown;
}
interface ScreenViewData {
  /** Forms in the order in which they are shown. */
  formIds: string[];
  /** Items by form and item ID, forms by their ID. */
  SVC: Record<string, ItemRecord | FormRecord>;
  widgetIds: WidgetExport[];
  title?: string;
}

const itemKey = (formId: string, itemId: string): string => `${formId}|||${itemId}`;

/** Records what each item of the form shows, for export. Fields enter their own record when they are drawn. */
export class FormScreenView {
  private data: ScreenViewData;

  constructor(formId: string) {
    this.data = { formIds: [formId], SVC: { [formId]: { childItem: [] } }, widgetIds: [] };
  }

  getFormScreenView(): ScreenViewData {
    return this.data;
  }

  /** Items without a record are left alone. */
  updateScreenViewData(formId: string, itemId: string, value: unknown): void {
    if (isEmpty(itemId)) return;
    const item = this.data.SVC[itemKey(formId, itemId)] as ItemRecord | undefined;
    if (!item) return;
    if (isEmpty(value) || item.itemType !== 'vyr-widgetpanel') item.screenViewData = value;
    else this.updateExport(value as WidgetExport);
  }

  updateParentForm({ formId, direction }: SubForm, parentFormId: string): void {
    const { formIds, SVC } = this.data;
    const { childItem } = (SVC[parentFormId] ??= { childItem: [] }) as FormRecord;
    if (direction === DIR_BOTTOM) {
      formIds.push(formId);
      childItem.push(formId);
    } else if (direction === DIR_TOP) {
      formIds.splice(1, 0, formId);
      childItem.unshift(formId);
    }
  }

  updateWindowTitle(title: string): void {
    this.data.title = title;
  }

  destroy(): void {
    this.data = { formIds: [], SVC: {}, widgetIds: [] };
  }

  private updateExport({ widgetID, exportParams }: WidgetExport): void {
    for (const widget of this.data.widgetIds) if (widget.widgetID === widgetID) widget.exportParams = exportParams;
  }
}
