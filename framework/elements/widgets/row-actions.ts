import { html, render } from 'lit';
import type { Row } from '../../binding';
import { frameworkText, PRB } from '../../core/bundles';
import { systemButtons } from '../../core/registries';
import { AppMetadata, type AppEvents, type BarButtons, type ButtonRecord, type ViewMetadata } from '../../views/model';
import { VWEC } from '../../views/multi-view';
import './row-actions.css';

/** The buttons that act on all chosen rows of a list. They stand below it while anything is chosen. */
export class RowActions {
  readonly element = Object.assign(document.createElement('div'), { className: 'vq-selected', hidden: true });

  private constructor(private readonly md: ViewMetadata, private readonly appEvents: AppEvents, private readonly buttons: BarButtons) {}

  /** Nothing for a view whose rows are only acted on one by one. A form may want to know which rows are chosen, and have the buttons itself. */
  static of(md: ViewMetadata, appEvents: AppEvents): RowActions | undefined {
    const buttons = new AppMetadata({ VIEW_MD: md }).getBBarButtons();
    const isUsed = Object.values(buttons).some((side) => side.length) || appEvents.getMVObj().isHeard(VWEC.ROW_CLICK);
    const isWanted = md.FLD_SELECTION_TYPE === 'MULTIPLE' && isUsed;
    return isWanted ? new RowActions(md, appEvents, buttons) : undefined;
  }

  show(rows: readonly Row[]): void {
    const { NEGATIVE_BUTTONS = [], POSITIVE_BUTTONS = [] } = this.buttons;
    const press = ({ FLD_BBAR_BTN_ID: id = '', FLD_SYSTEM_BTN_IND: isSystem }: ButtonRecord) => {
      if (isSystem !== 'Y') return void this.appEvents.getMVObj().raiseEvent(VWEC.BBUT_CLICK, id, rows);
      // What the bank offers below any list is done alike for all of them.
      const Handler = systemButtons.getHandler(id) as (new (widget: AppEvents, rows: readonly Row[]) => unknown) | undefined;
      if (Handler) new Handler(this.appEvents, rows);
    };
    const labelOf = (key = '') => PRB.getBundleValue(this.md.FLD_BUNDLE_KEY ?? '', key) ?? frameworkText(key);
    const button = (className: string) => (record: ButtonRecord) =>
      html`<button type="button" class=${className} @click=${() => press(record)}>${labelOf(record.FLD_BTN_DISPLAY_NM)}</button>`;
    this.element.hidden = !rows.length;
    render(html`
      <p role="status">${frameworkText('LBL_ROWS_CHOSEN').replace('{0}', String(rows.length))}</p>
      ${NEGATIVE_BUTTONS.map(button('negative'))}${POSITIVE_BUTTONS.map(button('positive'))}`,
    this.element);
  }
}
