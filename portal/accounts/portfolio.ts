// The company's portfolio: a total for each kind of account, with the list of its accounts when the user opens it.
import { html, type TemplateResult } from 'lit';
import { live } from 'lit/directives/live.js';
import { binding, isOnPhone } from '../../framework/core/binding';
import { CommManager } from '../../framework/core/message-bus';
import { preferences } from '../../framework/core/preferences';
import { stands } from '../../framework/forms/standing';
import { findWidget } from '../../framework/views/shown-widgets';
import { viewTemplates } from '../../framework/views/templates';
import { asList } from '../../framework/core/lists';
import { TRB } from '../../framework/core/bundles';
import { text } from '../shell/ask';
import { convertAmountToUserFormat } from './amounts';
import './portfolio.css';
import type { Row } from '../shell/form';

const DASHBOARD = 'WGT_PORTFOLIO_DASH';

let currency: string | undefined;
/** The second currency in which the portfolio shows all amounts. */
export const portfolioConst = {
  getPortfolioCcy: (): string => currency ?? preferences.getEquivalentCurrency(),
  setPortfolioCcy: (code: string): void => void (currency = code),
  /** Tells the bank that a form was opened from the portfolio. */
  getPortfolioRequest: () => 'Y',
};

/** The widget, the key of its label, and the name of its total. */
const sections = [
  ['WGT_LIQPOS_SEC_CA', 'CURRENT_ACCOUNT', 'TOTAL_BALANCE_CA'],
  ['WGT_LIQPOS_SEC_SA', 'SAVING_ACCOUNT', 'TOTAL_BALANCE_SA'],
  ['WGT_EXTERNAL_ACC_SUMMARY_D', 'EXTERNAL_ACCOUNT', 'TOTAL_BALANCE_EXT'],
  ['WGT_DEPOSIT_SUMMARY_D', 'DEPOSIT', 'TOTAL_BALANCE_DEP'],
  ['WGT_LOAN_ACC_SUMMARY_D', 'LOAN', 'TOTAL_BALANCE_LOAN'],
  ['WGT_CARD_SUMMARY_D', 'CARD', 'TOTAL_BALANCE_CRD'],
] as const;

const hostOf = (header: Element): HTMLElement => header.nextElementSibling as HTMLElement;
const load = (header: Element): void =>
  binding().openWidget({ renderTo: 'INLINE_DIV', widgetId: header.id.replace('cont_', ''), renderEle: hostOf(header) });

/** Opens or closes a section. Its widget is made the first time, and only hidden after that. */
function toggle({ currentTarget }: Event): void {
  const header = currentTarget as HTMLElement;
  const isOpen = header.classList.toggle('is-open');
  header.classList.toggle('is-close', !isOpen);
  header.ariaExpanded = String(isOpen);
  hostOf(header).hidden = !isOpen;
  if (!isOpen || header.classList.contains('app-rendered')) return;
  header.classList.add('app-rendered');
  load(header);
}

interface Reader {
  source: { page(start: number): Promise<{ rows: Row[] }> };
  redrawRow(row: Row): void;
}

/** Shows new totals. Open sections load again at once, closed ones when they are opened. */
async function refresh(row: Row, place: Element): Promise<void> {
  const params = { CURRENCY_CD: portfolioConst.getPortfolioCcy() };
  const isStillWanted = stands(portfolioConst.getPortfolioCcy);
  for (const message of ['refreshPortFolioChartAssets', 'refreshPortFolioChartLiabilities']) CommManager.raiseEvent(message, params);
  for (const header of place.querySelectorAll('.app-rendered')) {
    if (header.classList.contains('is-open')) load(header);
    else header.classList.remove('app-rendered');
  }
  const view = findWidget(DASHBOARD)?.viewObj as unknown as Reader;
  const {
    rows: [fresh],
  } = await view.source.page(0);
  if (isStillWanted()) view.redrawRow(Object.assign(row, fresh));
}

function reload(row: Row, { target }: Event): void {
  const place = (target as Element).closest('.portfolio')!;
  void refresh(row, place).catch(() => findWidget(DASHBOARD)?.refresh());
}
function choose(row: Row, event: Event): void {
  portfolioConst.setPortfolioCcy((event.target as HTMLSelectElement).value);
  reload(row, event);
}

const say = (key: string): string => text(key, TRB.CUSER);

function dashboard(row: Row): TemplateResult {
  // Some of the totals may stand beside the list.
  const totals: Row = { ...row, ...asList<Row>(row.ACC_BALANCE_LIST)[0] };
  const { BASE_CCY: base, CASH_POSITION_AMOUNT: cash, CCY_LIST: offered } = totals;
  const amount = (value: string) => html`<strong><bdi>${value ? `${convertAmountToUserFormat(base, value)} ${base}` : '--'}</bdi></strong>`;
  const isDesktop = !isOnPhone();
  // The bank may list only the other currencies.
  const currencies = [...new Set([base, ...asList<string>(offered)])];
  return html` <div class="portfolio">
    <div id="portfolioComp">
      <div>
        <p>${say('YOUR_PORTFOLIO')}</p>
        ${amount(cash)}
      </div>
      <label
        >${say('LBL_SHOWN_IN')}
        <select id=${isDesktop ? 'portfolio_pref_ccy' : 'prefccy_change'} @change=${(event: Event) => choose(row, event)}>
          ${currencies.map((code: string) => html`<option value=${code} .selected=${live(code === base)}>${code}</option>`)}
        </select>
      </label>
      ${isDesktop ? html`<button type="button" id="reload_portfolio" @click=${(event: Event) => reload(row, event)}>${say('REFRESH_PORTFOLIO')}</button>` : ''}
    </div>
    ${sections.map(
      ([widget, label, total]) =>
        html` <button
            type="button"
            id="cont_${widget}"
            class="pdashboard__each is-close"
            aria-expanded="false"
            aria-controls="APP_${widget}"
            @click=${toggle}
          >
            <span>${say(label)}</span>${amount(totals[total])}
          </button>
          <div id="APP_${widget}" hidden></div>`,
    )}
  </div>`;
}

viewTemplates.set('portfolioDashTemplate', ({ rows }) => html`${rows.map(dashboard)}`);
