import { html, render, type TemplateResult } from 'lit';
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { icon } from '../../../elements/icons';
import { DataView } from '../../../elements/widgets/data-view';
import { offeredTree } from '../../../views/context-menu';
import type { ListPage } from '../../../views/list-data';
import { VWEC } from '../../../views/multi-view';
import { templateName, viewTemplates } from '../../../views/templates';
import { openRowMenu } from '../row-menu';

/** Rows as the template draws them that the view names. */
class TemplateView extends DataView {
  /** All at once: whoever decides about these rows must not miss one. */
  protected override firstRows(): Promise<ListPage> {
    return this.source.all();
  }

  protected draw({ rows }: ListPage): void {
    const { md, columns } = this;
    const template = viewTemplates.get(templateName(md));
    if (!template || !rows.length) return this.showEmpty();
    render(template({ md, columns, rows, first: 0, menuOf: (row) => this.menuOf(row) }), this.element);
    this.element.onclick = ({ target }) => this.tap(target as Element);
  }

  redrawRow(): void {
    void this.draw({ rows: this.rows, total: this.rows.length, additionalData: {} });
  }

  private tap(target: Element): void {
    const { dataset: { columnId = '' } = {} } = target.closest<HTMLElement>('[data-action="true"]') ?? {};
    const data = this.rows[Number(target.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex)];
    if (columnId && data) this.appEvents.getMVObj().raiseEvent(VWEC.CELL_CLICK, columnId, data[columnId], { data, json: data });
  }

  private menuOf(row: Row): TemplateResult | '' {
    if (!offeredTree(this.appEvents.viewId, row).length) return '';
    return html`
      <button type="button" aria-label=${frameworkText('LBL_ROW_MENU')} @click=${({ currentTarget }: Event) =>
        openRowMenu(this.appEvents, row, currentTarget as HTMLElement)}>${icon('more')}</button>`;
  }
}

PLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, TemplateView);
