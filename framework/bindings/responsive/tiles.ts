/*
 * Shows records as tiles with a paging foot below them, and registers this view for tiles and
 * carousels. A press in the foot goes through goTo, which notes the wanted page and loads it;
 * readRows fetches that page and draw shows it. The wanted page and the shown page are kept apart,
 * since a load may fail or be overtaken by another.
 */
import { render } from 'lit';
import type { ViewConfig } from '../../binding';
import { PRB } from '../../core/bundles';
import { PLCR } from '../../core/component-registry';
import { empty } from '../../elements/widgets/data-view';
import type { ListPage } from '../../views/list-data';
import { VWEC } from '../../views/multi-view';
import { footOf, pageCount, pagingHelper } from './foot';
import { RecordsView } from './records';
import { tmplLayer } from './templates';

/** Each answer's page number: when a page doesn't come, another stays on show, perhaps from before a refresh. */
const numbers = new WeakMap<ListPage, number>();

/** Records as tiles, one page at a time. */
export class TileView extends RecordsView {
  private page = 1;
  private shownPage = 1;
  private total = 0;
  private readonly foot = Object.assign(document.createElement('div'), {
    className: 'vq-list',
    // A press beside the page controls gives NaN, which goTo ignores.
    onclick: ({ target }: MouseEvent) => this.goTo(Number((target as Element).closest<HTMLElement>('[data-page]')?.dataset.page)),
  });
  /**
   * The helper gets a function because the page count changes with each drawn total.
   */
  private readonly layer = new tmplLayer('listFoot', { 'pelmor-paging': pagingHelper(() => this.pages) });

  constructor(config: ViewConfig) {
    const tiles = Object.assign(document.createElement('div'), { className: 'vq-tiles' });
    super(config, tiles);
    // The foot exists only once super has returned, as fields are set up after it.
    config.appendTO.append(tiles, this.foot);
  }

  private get pages(): number {
    return pageCount(this.total, this.source.perPage);
  }

  private goTo(page: number): void {
    // Page 1 stays reachable when the total is 0. If page 3 was asked for but page 2 is still
    // shown, pressing 3 again loads it once more.
    if (!page || page > Math.max(1, this.pages) || (page === this.page && page === this.shownPage)) return;
    this.page = page;
    this.load();
  }

  protected override async readRows(): Promise<ListPage> {
    // Taken before the wait, as another press may change the field meanwhile. Page 3 with 10
    // records per page starts at offset 20.
    const { page } = this;
    const found = await this.source.page((page - 1) * this.source.perPage);
    numbers.set(found, page);
    return found;
  }

  protected override draw(page: ListPage): void {
    this.total = page.total;
    this.shownPage = numbers.get(page)!;
    // What stood on the last page may be gone.
    if (!page.rows.length && this.shownPage > 1) return this.goTo(Math.max(1, this.pages));
    super.draw(page);
    const tiles = this.element.querySelectorAll('[data-row-index]');
    tiles.forEach((tile, index) => {
      tile.classList.add('catalog-item-wrapper', `catalog-item-wrapper_${this.widgetId}`);
      // Counted from 0, so the second and fourth tiles get the other background.
      tile.classList.toggle('alternative-bg', index % 2 === 1);
      tile.classList.toggle('last-row', index === tiles.length - 1);
    });
    this.layer.tmplOpts = footOf(this.md, { page: this.shownPage, total: this.total, perPage: this.source.perPage, leansBack: true });
    this.layer.draw(this.foot);
  }

  protected override showEmpty(): void {
    const own = PRB.getBundleValue(this.md.FLD_BUNDLE_KEY ?? '', `NO_DATA_MSG_${this.widgetId}`);
    if (own) render(empty(own), this.element);
    else super.showEmpty();
    // Raised whichever of the two empty texts was shown.
    this.appEvents.getMVObj().raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem: this.element });
  }
}

for (const kind of ['TILE', 'CAROUSEL']) {
  PLCR.registerCmp({ COMP_TYPE: kind }, TileView);
  PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: kind }, TileView);
}
