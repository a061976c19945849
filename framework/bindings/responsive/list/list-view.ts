import { html, render } from 'lit';
import type { MenuEntry, Params, Row, ViewConfig } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { DelayedTask } from '../../../core/delayed-task';
import { LOGGER } from '../../../core/logger';
import { workspaceMetadata } from '../../../core/workspaces';
import { failed, waiting } from '../../../elements/states';
import { cellText, takeLabels, type Column, type Sort } from '../../../views/columns';
import { GridRows, isGroup, type Grouping } from '../../../views/grid-rows';
import { listFields, NoRows, refusalIn } from '../../../views/list-data';
import type { ViewMetadata } from '../../../views/model';
import { templateName } from '../../../views/templates';
import { idOf, nameRow } from '../../../views/row-ids';
import { ArrangedList } from '../../desktop/views/arranged-list';
import { writeValues, type Change } from '../cell-values';
import { footOf, pageCount, pagingHelper, rowsPerPage } from '../foot';
import { loadTemplates, tmplLayer } from '../templates';
import { contextMarkup, contextType, lineMarkup } from './context';
import { dragColumns } from './drag-columns';
import { cell, filterTags, groupTitle, heading } from './drawn';
import { groupRows, type Group } from './groups';
import { NumberedPages, type NumberedPage } from './numbered-pages';
import { OpenRows, type Line } from './open-rows';
import { listenTo } from './row-events';

function fields(md: ViewMetadata, widgetId: string): Params {
  const place = { VIEW_ID: md.VIEW_ID, WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId() };
  const named = { ...listFields(md, widgetId), ...place, forceCallbacks: 'true' } as Params;
  delete named.INPUT_PRODUCT;
  return named;
}

/** Names for kinds of choice that only these portals know. */
const selections: Record<string, string> = { ROWSINGLE: 'SINGLE', ROWMULTI: 'MULTIPLE' };
function withSelection(config: ViewConfig): ViewConfig {
  const { md } = config;
  const FLD_SELECTION_TYPE = selections[md.FLD_SELECTION_TYPE ?? ''];
  return FLD_SELECTION_TYPE ? { ...config, md: { ...md, FLD_SELECTION_TYPE } } : config;
}

/** Rows as the list's template draws them, one page at a time. A row may hold others, which the user opens. */
export class listView extends ArrangedList {
  private top: readonly Row[] = [];
  /** The rows on show, with those inside the open ones. */
  private visible: Line[] = [];
  readonly open: OpenRows;
  /** The rows as the template draws them, with the headings of the groups that the page makes. */
  private grouped: (Group<{ index: number }> | { index: number })[] = [];
  /** The groups that the user has opened or closed. */
  private readonly turned = new Set<string>();
  private readonly reader: GridRows;
  private readonly numbered: NumberedPages;
  /** Of an even number of pages, one more is offered before this page than behind it. */
  protected readonly leansBack: boolean = false;
  private page = 1;
  /** The page whose rows are on show. */
  private shownPage = 1;
  /** How many rows of the pages before stand on this one, too. */
  private moved = 0;
  /** How the rows on show are arranged, for the headings. What the user has chosen since counts only when its rows have come. */
  shown: { sort: Readonly<Sort>; currency: string } = { sort: {}, currency: '' };
  private total = 0;
  private question = 0;
  private isWaiting = true;
  /** Rows that the user has typed in, by their IDs, and further ones. They outlast another order or page, until the list is reloaded. */
  private readonly typed = new Map<string, Row>();
  private added: readonly Row[] = [];
  private lastAdded = 0;
  /** Other rows were asked for than those on show, not just another page. */
  private isAnew = false;
  /** The rows on show were asked for again, and the user hasn't turned the page since. */
  private isAgain = false;
  protected readonly place = document.createElement('div');
  private readonly notice = document.createElement('div');
  private layer: tmplLayer;
  /** A file of the bank's that draws the cells of a row, perhaps with boxes to type in. */
  private ownRow?: string;
  private ownRowIsHere?: Promise<void>;
  private readonly fitting = new DelayedTask(() => this.fit());
  private readonly resizing = new ResizeObserver(() => this.fitting.delay(150));

  /** Without `grouping` the page makes the groups, of the rows on show. */
  constructor(
    config: ViewConfig,
    private readonly grouping?: Exclude<Grouping, 'here'>,
  ) {
    super(withSelection(config), { perPage: rowsPerPage(config.md), fields, countsDates: true });
    // A list is the same in every layout.
    delete this.source.extraParams.LAYOUT_ID;
    this.reader = new GridRows(this.source, grouping);
    // In the bank's groups nobody decides on payments, so rows that move up needn't be noticed.
    this.source.looksBack = !grouping;
    this.numbered = new NumberedPages(this.reader, this.source);
    this.open = new OpenRows({
      reader: this.reader,
      asks: () => render('', this.notice),
      changed: () => this.draw(),
      failed: (again, error) => this.say(again, error),
    });
    this.layer = this.makeLayer();
    if (config.md.TEMPLATE_ID === 'ROW') this.ownRowIsHere = this.loadRow(templateName(config.md));
    this.place.className = 'vq-list';
    render(html`${this.dateForm}${this.place}${this.notice}${this.actions?.element}`, config.appendTO);
    render(waiting(), this.place);
    this.listen();
    this.resizing.observe(this.place);
    this.restart();
  }

  private makeLayer(): tmplLayer {
    return new tmplLayer('listViewTmpl', {
      'pelmor-sorting': (column: string) => this.sortMark(column),
      'pelmor-paging': pagingHelper(() => this.pages),
      'pelmor-context-icon': (icon: string, type: string, name: string, index: number) =>
        contextMarkup(this.config.appEvents, this.lineAt(index)!, { type, icon, name }),
      contextMobile: lineMarkup,
    });
  }

  private async loadRow(name: string): Promise<void> {
    try {
      await loadTemplates([name]);
      this.layer = this.makeLayer();
      this.ownRow = name;
    } catch (error) {
      LOGGER.info('The usual cells in its place', error);
    }
  }

  protected listen(): void {
    listenTo(this, this.place);
    dragColumns(this, this.place);
  }

  protected restart(keepsPlace = false): void {
    if (!keepsPlace) this.page = 1;
    this.isAgain = this.page === this.shownPage;
    void this.ask();
  }

  /** Only the answer to the newest question counts. What stands there stays until then. */
  private async ask(): Promise<void> {
    const asked = ++this.question;
    const { page: wanted } = this;
    this.place.ariaBusy = 'true';
    render('', this.notice);
    try {
      const page = await this.numbered.read(wanted);
      await this.ownRowIsHere;
      if (asked === this.question) this.take(page);
    } catch (error) {
      if (asked !== this.question) return;
      if (this.isWaiting) this.place.replaceChildren();
      // The new page didn't come, so the user is still on the one before.
      this.page = this.shownPage;
      this.say(() => {
        this.page = wanted;
        void this.ask();
      }, error);
    } finally {
      if (asked === this.question) this.place.ariaBusy = null;
    }
  }

  private take({ rows, total, additionalData, moved }: NumberedPage): void {
    // The last page may be gone with its rows.
    const last = pageCount(total, this.source.perPage);
    if (!rows.length && last > 0 && last < this.page) {
      this.page = last;
      return void this.ask();
    }
    takeLabels(this.columns, rows, additionalData);
    const isOtherPage = this.page !== this.shownPage;
    const before = new Set(this.records.map(idOf));
    this.shown = { sort: this.source.sort, currency: this.currency };
    const top = [...rows.map((row) => this.typed.get(idOf(row)) ?? row), ...this.added];
    Object.assign(this, { top, total: total + this.added.length, moved, shownPage: this.page, isWaiting: false });
    this.numbered.show(this.page, rows);
    this.open.clear();
    this.draw();
    // The user may have chosen rows while these were on their way. Those that a filter has taken away must not be acted on.
    const chosen = this.getSelectedData();
    const isChecked = (this.isAnew || this.isAgain) && !(this.isResorted && total > rows.length);
    if (isChecked && chosen.length) this.choice!.restore(chosen, [...chosen.filter((row) => !before.has(idOf(row))), ...this.records]);
    this.isAnew = this.isAgain = this.isResorted = false;
    this.fit();
    // A user who turned the page below a long list reads on at its top.
    if (isOtherPage && this.place.getBoundingClientRect().top < 0) this.place.scrollIntoView({ block: 'start' });
  }

  private say(ask: () => void, error: unknown): void {
    const retry = () => {
      this.reader.askFresh();
      ask();
    };
    render(failed(retry, refusalIn(error)), this.notice);
    // The notice stands below the rows: a user who pressed something in them must see it.
    if (this.place.contains(document.activeElement)) this.notice.scrollIntoView({ block: 'nearest' });
    if (!(error instanceof NoRows)) throw error;
  }

  protected override beginAnew(keepsPlace?: boolean, isResorted?: boolean): void {
    this.numbered.forget();
    this.isAnew = true;
    super.beginAnew(keepsPlace, isResorted);
  }

  get pages(): number {
    return pageCount(this.total, this.source.perPage);
  }

  goTo(page: number): void {
    if (page < 1 || page === this.page || page > this.pages) return;
    this.page = page;
    this.isAgain = false;
    void this.ask();
  }

  protected draw(): void {
    if (this.isWaiting) return;
    const before = this.visible;
    this.visible = this.open.lines(this.top);
    this.layer.tmplOpts = this.content();
    // Rows may have come in above: the next key is meant for the same row.
    this.layer.draw(this.place, undefined, (key) => {
      const [column, index] = key.split('|');
      const row = before[Number(index)]?.row;
      return row ? `${column}|${this.visible.findIndex((each) => idOf(each.row) === idOf(row))}` : key;
    });
    this.switchOff();
  }

  /** Empties the cells in which the bank's own file offers a row's menu or its details, where the view has none. */
  private switchOff(): void {
    const { FLD_CONTEXT_ACTION_IND: hasMenu, FLD_DETAIL_ACTION_IND: hasDetails } = this.config.md;
    if (hasMenu === 'Y' && hasDetails === 'Y') return;
    for (const cell of this.place.querySelectorAll<HTMLElement>(hasMenu === 'Y' ? '.vq-detailaction-fld' : '.vq-contextaction-fld')) {
      cell.classList.add('vq-action-disabled');
      cell.inert = true;
    }
  }

  protected override showChoice(isWhole: boolean): void {
    super.showChoice(isWhole);
    this.draw();
  }

  /** What the template is filled with. */
  protected content(): Params {
    const {
      shownPage: page,
      total,
      moved,
      source: { perPage },
      records,
      config: { md },
    } = this;
    const levels = this.grouping ? [] : this.levels;
    const places = this.places.filter(({ id }) => !this.levels.includes(id));
    const first = places.find(({ isHidden }) => !isHidden);
    const columns = places.map((place) => ({ column: this.columnOf(place.id), isHidden: place.isHidden, isFirst: place === first }));
    const isChosen = (rows: readonly Row[]) => rows.length > 0 && rows.every((row) => this.choice?.has(row));
    const drawn = this.visible.map(({ row, level, more }, index) =>
      more
        ? { index, more }
        : {
            index,
            level,
            isChosen: isGroup(row) ? isChosen(this.open.rowsIn(row)) : this.choice?.has(row),
            cells: columns.map((place) => cell(this, place, row, index)),
            ...(this.ownRow && { record: row }),
            heading: isGroup(row) ? groupTitle(this, row) : undefined,
            toggle: row.HAS_ROWS ? (this.open.has(row) ? 'show' : 'hide') : undefined,
          },
    );
    this.grouped = groupRows(
      this.visible.map(({ row }) => row),
      drawn,
      levels,
      {
        textOf: (id, row) => cellText(this.cellOf(this.columnOf(id), row)) || '–',
        // Groups that hold others are closed at first.
        isOpen: (path, isInnermost) => this.turned.has(path) !== isInnermost,
      },
    );
    const colLen = columns.length + Number(Boolean(this.choice)) + Number(this.hasMenu);
    return {
      title: this.title,
      ROWSELECTION: this.choice && (this.choice.isSingle ? 'radio' : 'checkbox'),
      isAllChosen: isChosen(records),
      context: this.hasMenu && contextType(md.VIEW_ID),
      compactView: this.isNarrow,
      headerCols: columns.map((place, index) => heading(this, place, index)),
      colLen,
      ownRow: this.ownRow,
      mayGroup: !this.grouping && this.showsColumns,
      mayArrange: this.showsColumns,
      GROUPS: levels.map((id) => ({ ID: id, label: this.columnOf(id).LIST_DATA })),
      rows: drawn,
      ...(levels.length && {
        GROUPING_ENABLED: 'true',
        groupLen: colLen - Number(this.choice?.isSingle === false),
        groupedRows: this.grouped.map((each, index) => ('path' in each ? { ...each, isChosen: isChosen(this.membersOf(index)) } : each)),
      }),
      NODATA: this.visible.length ? undefined : this.whyEmpty,
      FILTERS: filterTags(this),
      ...footOf(md, { page, total, perPage, moved, leansBack: this.leansBack }),
    };
  }

  private sortMark(column: string): string {
    const { sort, dir } = this.shown.sort;
    return column !== sort ? 'none' : dir === 'DESC' ? 'descending' : 'ascending';
  }

  /** Rows that are wider than their place stand as lines of their values. */
  private fit(): void {
    const table = this.place.querySelector('.table-responsive');
    const isTooWide = Boolean(table && table.scrollWidth > table.clientWidth);
    const isNarrow = this.isTight && (this.isNarrow || isTooWide);
    if (isNarrow === this.isNarrow) return;
    this.isNarrow = isNarrow;
    this.draw();
  }

  /** The columns whose values the rows are grouped by, the outermost first. */
  get levels(): readonly string[] {
    return this.reader.levels;
  }

  /** Where the bank makes no groups, the rows that are here are enough. */
  groupBy(levels: readonly string[]): undefined {
    this.reader.levels = levels;
    if (this.grouping) this.beginAnew();
    else this.draw();
  }

  /** The rows of the group whose heading is drawn as this line. */
  membersOf(line: number): Row[] {
    const group = this.grouped[line];
    return 'members' in group ? group.members.map(({ index }) => this.visible[index].row) : [];
  }

  /** Opens a group that was made here, or closes it. */
  fold(line: number): void {
    const group = this.grouped[line];
    if (!('path' in group)) return;
    if (!this.turned.delete(group.path)) this.turned.add(group.path);
    this.draw();
  }

  override menuOf({ COL_ID }: Column): MenuEntry[] {
    if (this.grouping || this.ownRow) return [];
    const { levels } = this;
    return [
      ...(levels.includes(COL_ID) ? [] : [{ label: frameworkText('LBL_GROUP_COLUMN'), run: () => this.groupBy([...levels, COL_ID]) }]),
      ...(levels.length ? [{ label: frameworkText('LBL_UNGROUP'), run: () => this.groupBy([]) }] : []),
    ];
  }

  /** All rows of a group that the bank made, or none when all are chosen already. The group opens, so that the user sees which. */
  async chooseIn(group: Row): Promise<void> {
    const isWhole = await this.open.openWhole(group);
    // The user may have filtered the list meanwhile.
    if (this.visible.some(({ row }) => row === group)) this.choice?.turn(this.open.rowsIn(group), isWhole);
  }

  /** What the user can choose: no headings. */
  get records(): Row[] {
    return this.visible.filter(({ row, more }) => !more && !isGroup(row)).map(({ row }) => row);
  }

  /** What the cells of a line belong to: a record, or a heading. */
  lineAt = (index: number): Row | undefined => this.visible[index]?.row;

  rowAt(index: number): Row | null | undefined {
    const row = this.lineAt(index);
    return row && isGroup(row) ? null : row;
  }

  /** Groups that are made here stand in another order than their rows came in. */
  protected override placesBetween(from: number, to: number): number[] {
    const drawn = this.grouped.flatMap((each) => ('path' in each ? [] : [each.index]));
    const [first, last] = [from, to].map((place) => drawn.indexOf(place)).toSorted((one, other) => one - other);
    return first < 0 ? [to] : drawn.slice(first, last + 1);
  }

  /** Also rows that stand as cards show their values in the user's order. A file of the bank's has an order of its own. */
  override get showsColumns(): boolean {
    return !this.ownRow;
  }

  override get hasMenu(): boolean {
    const { FLD_CONTEXT_ACTION_IND: hasActions, FLD_VIEW_TYPE: kind } = this.config.md;
    return super.hasMenu && (hasActions !== 'N' || kind === 'PAGING');
  }

  // What the widget itself changes about the rows on show. The bank hears of it when the widget saves.

  get holdsInput(): boolean {
    return this.typed.size + this.added.length > 0;
  }

  /** Keeps what the user has typed into a row. Answers all rows with such values. */
  keep(row: Row, columnId: string, value: string): Row[] {
    this.typed.set(idOf(row), row);
    row[columnId] = value;
    return [...this.typed.values()];
  }

  override reloadData(extra?: Params, keepsChoice?: boolean): void {
    this.typed.clear();
    this.added = [];
    super.reloadData(extra, keepsChoice);
  }

  /** Writes other values into a row, without drawing the list anew: the user may be typing in it. */
  setColumnData(row: Row, changes: Change | readonly Change[]): void {
    const line = this.place.querySelector(`tbody [record_curr="${this.visible.findIndex((each) => each.row === row)}"]`);
    writeValues(
      row,
      changes,
      (columnId) => line?.querySelectorAll(`[column_id="${CSS.escape(columnId)}"]`) ?? [],
      (columnId) => cellText(this.cellOf(this.columnOf(columnId), row)),
    );
  }

  /** A further row below the others, where the user goes on. */
  appendRow(values: Row): void {
    const row = { ...values };
    // Two new rows may say the same.
    nameRow(row, `added/${++this.lastAdded}`);
    this.added = [...this.added, row];
    this.top = [...this.top, row];
    this.total++;
    this.draw();
    this.place.querySelector<HTMLElement>(`[record_curr="${this.visible.length - 1}"] td:not(.vq-rowselection) input`)?.focus();
  }

  /** Takes the chosen rows out of the list. */
  deleteAppendedRow(): void {
    const isLeft = (row: Row) => !this.choice?.has(row);
    const left = this.top.filter(isLeft);
    this.added = this.added.filter(isLeft);
    for (const [id, row] of this.typed) if (!isLeft(row)) this.typed.delete(id);
    this.total -= this.top.length - left.length;
    this.top = left;
    this.choice?.clear();
  }

  isDataAvailable = (): boolean => this.top.length > 0;

  override destroy(): void {
    super.destroy();
    this.question = -1;
    this.resizing.disconnect();
    this.fitting.cancel();
  }
}
