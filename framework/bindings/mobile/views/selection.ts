import { html, render } from 'lit';
import type { Row } from '../../../binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { AppMetadata, type AppEvents, type BarButtons, type ButtonRecord, type ViewMetadata } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import type { RowElement } from './row-menu';
import './selection.css';

export interface SelectionConfig {
  md: ViewMetadata;
  appEvents: AppEvents;
  /** Holds the rows' elements. */
  element: HTMLElement;
  rows: readonly Row[];
}

/** Several rows, chosen by their boxes, and the buttons that act on all of them. */
export class RowSelection {
  /** Stands below the list while anything is chosen. */
  readonly bar = document.createElement('div');
  /** In the order of their choice. */
  private chosen: RowElement[] = [];

  private constructor(private readonly config: SelectionConfig, private readonly buttons: BarButtons) {
    this.bar.className = 'vq-selected';
    config.element.classList.add('vq-choosing');
    config.element.addEventListener('change', ({ target }) => this.choose(target as HTMLInputElement));
    this.drawBar();
  }

  /** Nothing for a view whose rows are only acted on one by one. */
  static of(config: SelectionConfig): RowSelection | undefined {
    const buttons = new AppMetadata({ VIEW_MD: config.md }).getBBarButtons();
    const isWanted = config.md.FLD_SELECTION_TYPE === 'MULTIPLE' && Object.values(buttons).some((side) => side.length);
    return isWanted ? new RowSelection(config, buttons) : undefined;
  }

  /** Gives the rows of a page their boxes. */
  offer(page: HTMLElement): void {
    for (const row of page.querySelectorAll<RowElement>('.vq-row')) {
      const box = document.createElement('label');
      box.className = 'vq-box';
      const name = row.querySelector('h3, [role=cell]')?.textContent?.trim();
      render(html`<input type="checkbox" aria-label="${frameworkText('LBL_SELECT')}: ${name}">`, box);
      // A tap on the box isn't one on the row.
      box.addEventListener('click', (event) => event.stopPropagation());
      row.prepend(box);
    }
  }

  /** The rows have left. */
  clear(): void {
    this.chosen = [];
    this.drawBar();
  }

  getSelectedData(): Row[] {
    return this.chosen.map(({ initIndex }) => this.config.rows[initIndex]);
  }

  deselect(row: Row): void {
    const element = this.chosen.find(({ initIndex }) => this.config.rows[initIndex] === row);
    const box = element?.querySelector<HTMLInputElement>('.vq-box input');
    if (!box) return;
    box.checked = false;
    this.chosen = this.chosen.filter((each) => each !== element);
    this.drawBar();
  }

  private choose(box: HTMLInputElement): void {
    const row = box.closest<RowElement>('.vq-row');
    if (!row || !box.closest('.vq-box')) return;
    this.chosen = this.chosen.filter((each) => each !== row);
    if (box.checked) this.chosen.push(row);
    this.drawBar();
    this.config.appEvents.getMVObj().raiseEvent(VWEC.ROW_CLICK, this.getSelectedData(), this);
  }

  private drawBar(): void {
    const { md: { FLD_BUNDLE_KEY = '' }, appEvents } = this.config;
    const { NEGATIVE_BUTTONS = [], POSITIVE_BUTTONS = [] } = this.buttons;
    const press = (id = '') => appEvents.getMVObj().raiseEvent(VWEC.BBUT_CLICK, id, this.getSelectedData());
    const labelOf = (key = '') => PRB.getBundleValue(FLD_BUNDLE_KEY, key) ?? frameworkText(key);
    const button = (className: string) => ({ FLD_BBAR_BTN_ID: id, FLD_BTN_DISPLAY_NM: label }: ButtonRecord) =>
      html`<button type="button" class=${className} @click=${() => press(id)}>${labelOf(label)}</button>`;
    this.bar.hidden = !this.chosen.length;
    render(html`
      <p role="status">${frameworkText('LBL_ROWS_CHOSEN').replace('{0}', String(this.chosen.length))}</p>
      ${NEGATIVE_BUTTONS.map(button('negative'))}${POSITIVE_BUTTONS.map(button('positive'))}`,
    this.bar);
  }
}
