import { html } from 'lit';
import type { Row } from '../../binding';
import { PRB } from '../../core/bundles';
import { LOGGER } from '../../core/logger';
import { PLCR } from '../../core/component-registry';
import { cellText, formatCell } from '../../views/columns';
import type { ListPage } from '../../views/list-data';
import { VWEC } from '../../views/multi-view';
import { templateName, usesTemplate, viewTemplates, type ViewTemplate } from '../../views/templates';
import { TemplateView } from '../desktop/views/template';
import { writeValues, type Change } from './cell-values';
import { loadTemplates, tmplLayer } from './templates';

/** A template file of the bank's that draws one record. It knows the record's fields, as people read them, and the texts of the view. */
const drawnBy =
  (layer: tmplLayer): ViewTemplate =>
  ({ md, columns, rows, first }) =>
    html`${rows.map((row, index) => {
      const shown = Object.fromEntries(columns.map((column) => [column.COL_ID, cellText(formatCell(column, row))]));
      layer.tmplOpts = { ...row, ...shown, RECORD_CURR: first + index, texts: PRB.getBundle(md.FLD_BUNDLE_KEY ?? '') };
      const record = layer.make();
      // By this attribute a press finds its record.
      for (const element of record.children) element.setAttribute('data-row-index', String(first + index));
      return record;
    })}`;

/** Records as a product draws them, else by the bank's own file of that name, else as cards. */
export class RecordsView extends TemplateView {
  protected override async firstRows(): Promise<ListPage> {
    const name = templateName(this.md);
    const rows = this.readRows();
    if (usesTemplate(this.md) && !viewTemplates.has(name)) {
      await loadTemplates([name]).then(
        () => viewTemplates.set(name, drawnBy(new tmplLayer(name))),
        (error) => LOGGER.info('Cards in its place', error),
      );
    }
    return rows;
  }

  protected readRows(): Promise<ListPage> {
    return super.firstRows();
  }

  protected override draw(page: ListPage): void {
    super.draw(page);
    const { element } = this;
    const { onchange: report } = element;
    element.onchange = (event) => {
      report?.call(element, event);
      this.takeInput(event.target as HTMLInputElement);
    };
  }

  /** The record holds what was typed, and its widget may answer with other values of it. */
  private takeInput(input: HTMLInputElement): void {
    const columnId = input.getAttribute('column_id');
    if (!columnId || input.dataset.input !== 'true') return;
    const record = this.recordOf(input);
    record[columnId] = input.type === 'checkbox' ? String(input.checked) : input.value.trim();
    const setData = (changes: Change | readonly Change[]) => this.setColumnData(record, changes);
    this.appEvents.getMVObj().raiseEvent(VWEC.CELL_DATA_CHANGE, { record, columnId, setData });
  }

  /** What shows this value of the record. */
  private elementsOf(record: Row, columnId = ''): NodeListOf<Element> {
    return this.element.querySelectorAll(`[data-row-index="${this.rows.indexOf(record)}"] [column_id="${CSS.escape(columnId)}"]`);
  }

  setColumnData(record: Row, changes: Change | readonly Change[]): void {
    const columnOf = (id: string) => this.columns.find(({ COL_ID }) => COL_ID === id);
    writeValues(
      record,
      changes,
      (id) => this.elementsOf(record, id),
      (id) => (columnOf(id) ? cellText(formatCell(columnOf(id)!, record)) : String(record[id])),
    );
  }

  // For a value that is to stand out.
  addClass = (record: Row, { columnId }: Change, name: string): void =>
    this.elementsOf(record, columnId).forEach(({ classList }) => classList.add(name));
  removeClass = (record: Row, { columnId }: Change, name: string): void =>
    this.elementsOf(record, columnId).forEach(({ classList }) => classList.remove(name));
}

PLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, RecordsView);
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEMPLATE' }, RecordsView);
