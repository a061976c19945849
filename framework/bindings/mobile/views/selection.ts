import { html, render } from 'lit';
import type { Row } from '../../../binding';
import { frameworkText } from '../../../core/bundles';
import { RowActions } from '../../../elements/widgets/row-actions';
import type { AppEvents, ViewMetadata } from '../../../views/model';
import { VWEC } from '../../../views/multi-view';
import type { RowElement } from './row-menu';
import './selection.css';

interface SelectionConfig {
  md: ViewMetadata;
  appEvents: AppEvents;
  /** Holds the rows' elements. */
  element: HTMLElement;
  rows: readonly Row[];
}

/** Several rows, chosen by their boxes, and the buttons that act on all of them. */
export class RowSelection {
  /** The chosen rows, in the order of their choice. */
  private chosen: RowElement[] = [];

  private constructor(
    private readonly config: SelectionConfig,
    private readonly actions: RowActions,
  ) {
    config.element.classList.add('vq-choosing');
    config.element.addEventListener('change', ({ target }) => this.choose(target as HTMLInputElement));
  }

  /** Nothing for a view whose rows are only acted on one by one. */
  static of(config: SelectionConfig): RowSelection | undefined {
    const actions = config.md.FLD_SELECTION_TYPE === 'MULTIPLE' ? RowActions.of(config.md, config.appEvents) : undefined;
    return actions && new RowSelection(config, actions);
  }

  get bar(): HTMLElement {
    return this.actions.element;
  }

  /** Gives the rows of a page their boxes. */
  offer(page: HTMLElement): void {
    for (const row of page.querySelectorAll<RowElement>('.vq-row')) {
      const box = document.createElement('label');
      box.className = 'vq-box';
      const name = row.querySelector('h3, [role=cell]')?.textContent?.trim();
      render(html`<input type="checkbox" aria-label="${frameworkText('LBL_SELECT')}: ${name}" />`, box);
      // A tap on the box isn't one on the row.
      box.addEventListener('click', (event) => event.stopPropagation());
      (row.querySelector('[role=cell]') ?? row).prepend(box);
    }
  }

  /** Called when the rows have left. */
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
    this.actions.show(this.getSelectedData());
  }
}
