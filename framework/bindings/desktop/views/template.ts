/*
 * Shows a view's rows through the template registered under the view's template name, or as cards
 * if there is none. `firstRows` gets all rows, `draw` renders them between two events and sets one
 * click and one change handler on the container, and `recordOf` leads from a clicked element back
 * to its row. Each row may get a menu button, made by `menuOf` and placed by the template.
 * Importing the module registers the class for the TEMPLATE component type.
 */
import { html, render, type TemplateResult } from 'lit';
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { isArray } from '../../../core/vyr';
import { icon } from '../../../elements/icons';
import { cards } from '../../../elements/widgets/cards';
import { DataView } from '../../../elements/widgets/data-view';
import { reportClick, reportInput } from '../../../elements/widgets/template-events';
import { cellText, formatCell, placesOf } from '../../../views/columns';
import { hasRowMenu } from '../../../views/context-menu';
import type { ListPage } from '../../../views/list-data';
import { VWEC } from '../../../views/multi-view';
import { templateName, viewTemplates } from '../../../views/templates';
import { openRowMenu } from '../row-menu';

/** Rows as the template draws them that the view names; as cards when the desktop has no such template. */
export class TemplateView extends DataView {
  get widgetId(): string {
    return this.config.widgetId;
  }

  /** All rows at once: a user who decides about them must not miss one. A single record may hold them all. */
  protected override async firstRows(): Promise<ListPage> {
    const page = await this.source.all();
    // One row whose SUB_REC holds five records is shown as those five. With an empty or missing
    // SUB_REC the row itself is shown.
    const held = page.rows.length === 1 && page.rows[0].SUB_REC;
    return isArray(held) && held.length ? { ...page, rows: held as Row[] } : page;
  }

  protected draw({ rows }: ListPage): void {
    if (!rows.length) return this.showEmpty();
    const { md, columns, element: elem, appEvents } = this;
    const template = viewTemplates.get(templateName(md));
    const drawn = (template ?? cards)({ md, columns, rows, first: 0, menuOf: (row) => this.menuOf(row) });
    // The template's output has been built by now but isn't in the page yet, so listeners still
    // find the container's former content.
    appEvents.getMVObj().raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, { elem });
    render(template ? drawn : html`<div class="vq-template"><div>${drawn}</div></div>`, elem);
    // Assigned as properties, not added as listeners: each draw replaces the handlers instead of
    // adding to them.
    elem.onclick = ({ target }) => reportClick(this, target as Element);
    elem.onchange = ({ target }) => reportInput(this, target as HTMLInputElement);
    appEvents.getMVObj().raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem });
  }

  /**
   * Draws all rows again, not just one; Lit touches only what differs.
   */
  redrawRow(): void {
    void this.draw({ rows: this.rows, total: this.rows.length, additionalData: {} });
  }

  /**
   * An element inside `data-row-index="2"` gives `rows[2]`. Outside any row the index becomes NaN,
   * and the empty record is returned instead of undefined.
   */
  recordOf = (element: Element): Row => this.rows[Number(element.closest<HTMLElement>('[data-row-index]')?.dataset.rowIndex)] ?? {};

  told = (row: Row) => ({ data: row, json: row });

  private menuOf(row: Row): TemplateResult | '' {
    if (!hasRowMenu(this.appEvents, row)) return '';
    // The first shown column's text goes into the button's label, so that a screen reader can tell
    // the menus of different rows apart.
    const [first] = placesOf(this.columns).shown;
    const name = first ? cellText(formatCell(first, row)) : '';
    return html` <button
      type="button"
      class="card-menu"
      aria-haspopup="menu"
      aria-label="${frameworkText('LBL_ROW_MENU')} ${name}"
      @click=${(event: Event) =>
        this.appEvents.ownMenu
          ? this.appEvents.getMVObj().raiseEvent(VWEC.CONTEXT_CLICK, '', '', '', this.told(row), event)
          : openRowMenu(this.appEvents, row, event.currentTarget as HTMLElement)}
    >
      ${icon('more')}
    </button>`;
  }
}

PLCR.registerCmp({ COMP_TYPE: 'TEMPLATE' }, TemplateView);
