import { html } from 'lit';
import { LOGGER } from '../../core/logger';
import { PLCR } from '../../core/component-registry';
import { cellText, formatCell } from '../../views/columns';
import type { ListPage } from '../../views/list-data';
import { templateName, usesTemplate, viewTemplates, type ViewTemplate } from '../../views/templates';
import { TemplateView } from '../desktop/views/template';
import { loadTemplates, tmplLayer } from './templates';

/** A template file of the bank's that draws one record. It knows the record's fields, as people read them. */
const drawnBy =
  (layer: tmplLayer): ViewTemplate =>
  ({ columns, rows, first }) =>
    html`${rows.map((row, index) => {
      const texts = Object.fromEntries(columns.map((column) => [column.COL_ID, cellText(formatCell(column, row))]));
      layer.tmplOpts = { ...row, ...texts, RECORD_CURR: first + index };
      const record = layer.make();
      // What is pressed in it is found by this.
      for (const element of record.children) element.setAttribute('data-row-index', String(first + index));
      return record;
    })}`;

/** Records as a product draws them, else by the bank's own file of that name, else as cards. */
export class RecordsView extends TemplateView {
  protected override async firstRows(): Promise<ListPage> {
    const name = templateName(this.md);
    const rows = super.firstRows();
    if (usesTemplate(this.md) && !viewTemplates.has(name)) {
      await loadTemplates([name]).then(
        () => viewTemplates.set(name, drawnBy(new tmplLayer(name))),
        (error) => LOGGER.info('Cards in its place', error),
      );
    }
    return rows;
  }
}

PLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, RecordsView);
PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TEMPLATE' }, RecordsView);
