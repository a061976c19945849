import { html, render } from 'lit';
import type { ViewConfig } from '../../../binding';
import { PRB } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { systemPreferences } from '../../../core/preferences';
import { id } from '../../../core/vyr';
import { icon } from '../../../elements/icons';
import { DataView } from '../../../elements/widgets/data-view';
import { cellText, formatCell } from '../../../views/columns';
import { groupRows, inPages, type Group } from '../../../views/groups';
import type { ListPage } from '../../../views/list-data';
import { VWEC } from '../../../views/multi-view';
import { IconView, type IconConfig } from './icons';
import { moreLabel } from './list-view';
import { ofView, RowTable } from './row-table';
import { RowSelection } from './selection';
import './views.css';

/** A section leaves its rows less room than a list has: a second column fits beside short texts only. */
const hideAt = ['', 'phone'];
const mostBeside = 9;

/** Rows in sections that open and close, some sections at a time; or icons, when the bank sends those. */
class GroupView extends DataView {
  private readonly id = id();
  private pages: Group[][] = [];

  constructor(config: ViewConfig) {
    super(config, document.createElement('div'));
    this.element.className = 'vq-groups';
    if (config.md.FLD_VIEW_TYPE === 'GROUP') config.appendTO.append(this.element);
  }

  getGroupViewComponent = (): HTMLElement => this.element;

  /** A group is only right when it holds all of its rows. */
  protected override firstRows(): Promise<ListPage> {
    return this.source.all();
  }

  protected draw({ rows, additionalData }: ListPage): void {
    if (additionalData.ICON_CONFIG) return this.drawIcons(additionalData.ICON_CONFIG);
    if (!rows.length) return this.showEmpty(PRB.getFWBundleKey());
    this.pages = inPages(groupRows(rows, this.md), Math.max(1, systemPreferences.getDefaultPagesizeForMobile()));
    const list = document.createElement('div');
    render(list, this.element);
    if (this.pages.length) return void this.drawPage(0, list);
    const table = new RowTable({ ...ofView(this), id: this.id, hideAt });
    table.append(rows);
    list.append(table.element);
  }

  private drawIcons(icondata: IconConfig): void {
    const iconlistener = (tapped: { ICON_ID: string; LABEL?: string }) =>
      void this.appEvents.getMVObj().raiseEvent(VWEC.CELL_CLICK, tapped.ICON_ID, tapped.LABEL, tapped);
    render('', this.element);
    new IconView({ icondata, parentElem: this.element, iconlistener });
  }

  private drawPage(index: number, list: HTMLElement): HTMLElement {
    const page = document.createElement('div');
    page.dataset.arrpos = String(index);
    page.append(...this.pages[index].map((group, place) => this.section(group, index + place === 0)));
    list.append(page);
    if (index + 1 === this.pages.length) return page;
    const more = Object.assign(document.createElement('div'), { className: 'vq-end' });
    const goOn = () => {
      more.remove();
      this.drawPage(index + 1, list)
        .querySelector('summary')
        ?.focus({ preventScroll: true });
    };
    render(html`<button type="button" class="paginate" @click=${goOn}>${moreLabel(this.md.VIEW_ID)}</button>`, more);
    list.append(more);
    return page;
  }

  /** Its table is drawn when it first opens. */
  private section({ gData, column: columnId, data }: Group, isOpen: boolean): HTMLElement {
    const column = this.columns.find(({ COL_ID }) => COL_ID === columnId);
    const heading = this.appEvents.getMVObj().describe(VWEC.GROUP_TITLE, data);
    const title = heading || (column ? cellText(formatCell(column, data[0])) : String(gData ?? '')) || '–';
    const section = Object.assign(document.createElement('details'), { className: 'groupSubContainer' });
    render(
      html`<summary><span>${title}</span>${heading ? '' : html`<small><bdi>${data.length}</bdi></small>`}${icon('down')}</summary>`,
      section,
    );
    const fill = () => {
      const [first] = this.columns;
      const isShort = Boolean(first) && data.every((row) => cellText(formatCell(first, row)).length <= mostBeside);
      const table = new RowTable({ ...ofView(this), title, id: id(), hideAt: isShort ? undefined : hideAt });
      const page = table.append(data);
      section.append(table.element);
      // What is done to several rows at once is done within their group.
      const selection = RowSelection.of({ md: this.md, appEvents: this.appEvents, element: table.element, rows: table.rows });
      selection?.offer(page);
      if (selection) section.append(selection.bar);
    };
    section.addEventListener('toggle', fill, { once: true });
    section.open = isOpen;
    return section;
  }
}

for (const COMP_TYPE of ['APP', 'GROUP']) PLCR.registerCmp({ COMP_TYPE }, GroupView);
