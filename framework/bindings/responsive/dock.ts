/*
 * Keeps, for each layout, the widgets closed in it, and shows them as a list of links that reopen
 * them. A layout hands over its closed widgets through offer, which redraws the list, the catalog
 * cache and the count; a workspace switch redraws them too. Clicks on the element are handled in
 * one place, which opens the dock, closes it, or closes it and reopens the chosen widget.
 */
import { html, render } from 'lit';
import { CommManager } from '../../core/message-bus';
import { workspaceMetadata } from '../../core/workspaces';
import type { Dock } from '../desktop/board';
import { tmplLayer } from './templates';

type Closed = Parameters<Dock['offer']>[1][number];

/** What each part takes on while the dock is open. */
const openMarks: [part: string, mark: string][] = [
  ['.vq-app-dock__container', 'vq-app-dock__open'],
  ['.vq-app-dock__content', 'vq-app-dock__content-open'],
  ['.vq-app-dock__overlay', 'vq-app-dock__overlay-show'],
];

/** Holds the widgets that the user has closed, until they want them back. */
export class AppDock implements Dock {
  readonly element = Object.assign(document.createElement('div'), { id: 'vq-dock' });
  /**
   * Keyed by layout, so a new offer replaces that layout's earlier list, and an empty list takes
   * its entries away.
   */
  private readonly closed = new Map<HTMLElement, readonly Closed[]>();

  /**
   * The template comes first: the count and the other parts are looked up inside what it draws,
   * and part() expects to find them.
   */
  constructor() {
    new tmplLayer('appDock').draw(this.element);
    this.element.addEventListener('click', (event) => this.click(event));
    this.element.addEventListener('keydown', ({ key }) => key === 'Escape' && this.turn(false));
    this.refreshNotification();
    CommManager.registerHandler('onWorkspaceSwitch', 'vq-dock', undefined, () => this.draw());
  }

  offer(layout: HTMLElement, closed: readonly Closed[]): void {
    this.closed.set(layout, closed);
    this.draw();
  }

  /**
   * Only closes, whatever the state was; opening goes through the clicker in click().
   */
  toggleDock(event?: Event): void {
    event?.stopPropagation();
    this.turn(false);
  }

  refreshNotification(): void {
    this.element.hidden = !this.entries.length;
    this.part('.vq-app-dock__count').textContent = String(this.entries.length);
  }

  /** Layouts that have left the page take their widgets with them. */
  private draw(): void {
    for (const each of this.closed.keys()) if (!each.isConnected) this.closed.delete(each);
    const entries = this.entries;
    // Refills the cached array in place instead of replacing it, so whoever holds that array sees
    // the new entries.
    workspaceMetadata
      .getCatalogCache()
      .splice(0, Infinity, ...entries.map(({ ITEM_ID }) => ({ WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId() ?? '', ITEM_ID })));
    render(
      entries.map(
        ({ ITEM_ID, ITEM_TITLE }) => html`<li><a href="#" data-item-type="miniapp" data-item-id=${ITEM_ID}>${ITEM_TITLE}</a></li>`,
      ),
      this.part('.vq-app-dock__content'),
    );
    this.refreshNotification();
  }

  private get entries(): Closed[] {
    return [...this.closed.values()].flat();
  }

  private part(selector: string): HTMLElement {
    return this.element.querySelector<HTMLElement>(selector)!;
  }

  private turn(isOpen: boolean): void {
    for (const [part, mark] of openMarks) this.part(part).classList.toggle(mark, isOpen);
    document.body.classList.toggle('vq-app-dock__dock-open', isOpen);
    this.part('[data-item-id="clicker"]').ariaExpanded = String(isOpen);
  }

  /**
   * The clicker is tested first. A press elsewhere counts only on an entry, the overlay or the
   * cancel button; the latter two close the dock without opening a widget.
   */
  private click(event: Event): void {
    const target = event.target as Element;
    const entry = target.closest<HTMLElement>('[data-item-type="miniapp"]');
    if (target.closest('[data-item-id="clicker"]')) return this.turn(true);
    if (!entry && !target.closest('.vq-app-dock__overlay, .vq-app-dock__cancel')) return;
    // The entries are links to "#", which would otherwise change the address and scroll the page.
    event.preventDefault();
    this.toggleDock(event);
    this.entries.find(({ ITEM_ID }) => ITEM_ID === entry?.dataset.itemId)?.open();
  }
}
