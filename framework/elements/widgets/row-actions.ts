import { html, render, type TemplateResult } from 'lit';
import type { Row } from '../../binding';
import { frameworkText, PRB } from '../../core/bundles';
import { systemPreferences } from '../../core/preferences';
import { systemButtons } from '../../core/registries';
import { fitsNone } from '../../views/context-menu';
import { AppMetadata, type AppEvents, type ButtonRecord, type ViewMetadata } from '../../views/model';
import { VWEC } from '../../views/multi-view';
import { hide } from '../keep-place';
import './row-actions.css';

/** Some banks mark these buttons with channels, others with devices, as their columns. At a desk, the two have different codes. */
const buttonsOf = (md: ViewMetadata) =>
  new AppMetadata({ VIEW_MD: md }).getBBarButtons(systemPreferences.getChannel(), systemPreferences.getDevice());

/** What the bank offers below a view, for what is chosen in it. */
function barButtons(md: ViewMetadata, appEvents: AppEvents, chosen: readonly Row[] = []): TemplateResult {
  const { NEGATIVE_BUTTONS = [], POSITIVE_BUTTONS = [] } = buttonsOf(md);
  const press = ({ FLD_BBAR_BTN_ID: id = '', FLD_SYSTEM_BTN_IND: isSystem }: ButtonRecord, { target }: Event) => {
    // The window around the view ends as by its own "close".
    if (id === 'CLOSE') return void (target as Element).closest('dialog')?.dispatchEvent(new Event('cancel'));
    if (isSystem !== 'Y') return void appEvents.getMVObj().raiseEvent(VWEC.BBUT_CLICK, id, chosen);
    // What the bank offers below any list is done alike for all of them.
    const Handler = systemButtons.getHandler(id) as (new (widget: AppEvents, rows: readonly Row[]) => unknown) | undefined;
    if (Handler) new Handler(appEvents, chosen);
  };
  const labelOf = (key = '') =>
    PRB.getBundleValue(md.FLD_BUNDLE_KEY ?? '', key) ?? PRB.getBundleValue(PRB.COMMON, key) ?? frameworkText(key);
  // A button that goes by the name of an item of the rows' menu does the same to all of them.
  const isIdle = ({ FLD_BTN_DISPLAY_NM: key = '' }: ButtonRecord) => chosen.length > 0 && fitsNone(appEvents.viewId, key, chosen);
  // A bank's own scripts find a button by its marks.
  const button = (className: string) => (record: ButtonRecord) =>
    html`<button
      type="button"
      class=${className}
      data-item-id=${record.FLD_BBAR_BTN_ID ?? ''}
      data-widget-id=${appEvents.itemId}
      system_btn_ind=${record.FLD_SYSTEM_BTN_IND === 'Y' ? 'Y' : 'N'}
      ?disabled=${isIdle(record)}
      @click=${(event: Event) => press(record, event)}
    >
      ${labelOf(record.FLD_BTN_DISPLAY_NM)}
    </button>`;
  return html`${NEGATIVE_BUTTONS.map(button('negative'))}${POSITIVE_BUTTONS.map(button('positive'))}`;
}

const hasButtons = (md: ViewMetadata): boolean => Object.values(buttonsOf(md)).some((side) => side.length);

/** Whether the user marks rows, one or several. */
export const choosesRows = ({ FLD_SELECTION_TYPE: type = '' }: ViewMetadata): boolean => ['SINGLE', 'MULTIPLE'].includes(type);

/** The buttons that act on all chosen rows of a list. They stand below it while anything is chosen. */
export class RowActions {
  readonly element = Object.assign(document.createElement('div'), { className: 'vq-selected', hidden: true });

  private constructor(
    private readonly md: ViewMetadata,
    private readonly appEvents: AppEvents,
  ) {}

  /** Nothing for a view whose rows are acted on one by one. A form may follow which rows are chosen, and have the buttons itself. */
  static of(md: ViewMetadata, appEvents: AppEvents): RowActions | undefined {
    const isUsed = hasButtons(md) || (md.FLD_SELECTION_TYPE === 'MULTIPLE' && appEvents.getMVObj().isHeard(VWEC.ROW_CLICK));
    return choosesRows(md) && isUsed ? new RowActions(md, appEvents) : undefined;
  }

  show(rows: readonly Row[]): void {
    if (rows.length) this.element.hidden = false;
    else hide(this.element);
    render(
      html` <p role="status">${frameworkText('LBL_ROWS_CHOSEN').replace('{0}', String(rows.length))}</p>
        ${barButtons(this.md, this.appEvents, rows)}`,
      this.element,
    );
  }
}

/** Buttons that are always there: below a form, and below a view whose rows aren't chosen. */
export function lastingActions(md: ViewMetadata, appEvents: AppEvents): HTMLElement | undefined {
  if (!hasButtons(md)) return undefined;
  const element = Object.assign(document.createElement('div'), { className: 'vq-selected form-actions' });
  render(barButtons(md, appEvents), element);
  return element;
}

/** Shows them below any other view at a desk. A list whose rows are chosen has its own, and below an empty place they would do nothing. */
export function showLastingActions(frame: HTMLElement, md: ViewMetadata, appEvents: AppEvents): void {
  frame.querySelector(':scope > .form-actions')?.remove();
  const hasOwn = ['FORM', 'EMPTY'].includes(md.FLD_VIEW_TYPE ?? '') || (appEvents.viewObj as { choice?: object } | undefined)?.choice;
  const bar = hasOwn ? undefined : lastingActions(md, appEvents);
  if (bar) frame.append(bar);
}
