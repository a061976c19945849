// The balances of all the company's accounts, today and later, in their own currencies and in one that the user chooses.
import { html, nothing, render, type TemplateResult } from 'lit';
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { asList, entriesOf } from '../../framework/core/lists';
import { systemPreferences } from '../../framework/core/preferences';
import { keepOrder } from '../../framework/core/reading-order';
import { isObject } from '../../framework/core/vyr';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { formatNumberIn, keepTogether } from '../../framework/forms/formats';
import { getLocaleTimeFromFormattedString } from '../../framework/forms/time-zones';
import { openAccount } from '../accounts/detail-view';
import { ask, showFailure, text, told } from '../shell/ask';
import { defineForm, type Row } from '../shell/form';
import { drawn } from '../shell/items';
import { drawnOnce, usualWindow } from '../shell/window';
import { balance, equivalent, isZero, total, views, type View } from './totals';
import './positions.css';

const say = (key: string): string => text(key, TRB.CUSER);
/** The currency that the user has chosen in each view, until the page is closed. */
const chosen = new Map<string, string>();
const currencyOf = (view: string): string => chosen.get(view) ?? 'USD';

/** The rows that the bank could read. Without any it may answer a blank text. */
const rowsIn = (list: unknown): Row[] => entriesOf(list as Row[]).filter(isObject);
/** The next level: an entity has currencies, a period has entities, and both of these have accounts. */
const inner = (row: Row): Row[] => rowsIn(row.currencies ?? row.entities);

const totals = (view: View, row: Row, at: 2 | 3): TemplateResult[] =>
  view.columns.map((column) => html`<td><bdi>${total(view, row, column, at)}</bdi></td>`);
/** Within a period the accounts have different currencies, so each balance names its own. */
const amount = (row: Row, field: string): TemplateResult =>
  html`<bdi
    >${formatNumberIn(String(row[field] ?? ''))}${field === balance[1] && row.ccyCode ? html` <small>${row.ccyCode}</small>` : nothing}</bdi
  >`;
const showAccount = (row: Row): Promise<void> =>
  openAccount({ accountId: row.Account, drillDownKey: row.ACC_CACHE_MAP_KEY, viewId: 'CASHPOS_LIST_VIEW' }).catch(showFailure);
const accountRow = ({ columns }: View, row: Row): TemplateResult =>
  html` <tr>
    <th scope="row">
      ${row.AccountName ? html`${keepTogether(row.AccountName)}<br />` : nothing}<small
        ><bdi>${row.Account}</bdi> · ${row.BankName}, ${row.BranchName}</small
      >
    </th>
    ${columns.map(
      ([, field]) =>
        html`<td>
          ${
            field === equivalent[1] || isZero(row[field])
              ? amount(row, field)
              : html` <button type="button" @click=${() => showAccount(row)}>${amount(row, field)}</button>`
          }
        </td>`,
    )}
  </tr>`;
const part = (view: View, row: Row): TemplateResult =>
  html` <tbody>
    <tr class="part">
      <th scope="rowgroup">${row.ccyCode ?? row.entityName}</th>
      ${totals(view, row, 2)}
    </tr>
    ${rowsIn(row.accounts).map((account) => accountRow(view, account))}
  </tbody>`;
/** The table of an entity or a period. `currency` is that of the equivalents. */
const tableOf = (view: View, row: Row, currency: string): TemplateResult =>
  html` <table>
    <thead>
      <tr>
        <td></td>
        ${view.columns.map(([label]) => html`<th scope="col">${say(`LBL_${label}`)}${label === equivalent[0] ? ` ${currency}` : ''}</th>`)}
      </tr>
    </thead>
    ${inner(row).map((each) => part(view, each))}
    <tfoot>
      <tr>
        <th scope="row">${say('LBL_TOTALS')}</th>
        ${totals(view, row, 3)}
      </tr>
    </tfoot>
  </table>`;

function drawPosition(name: string): HTMLElement {
  const element = document.createElement('div');
  // What the page shows, and what was asked for last: the old figures stay with their own labels until the new ones are here.
  let shown = name;
  let currency = currencyOf(name);
  let wanted = '';
  let reply: Row = {};
  let isOpen = true;

  const group = (row: Row): TemplateResult =>
    html` <details ?open=${isOpen} @toggle=${countOpen}>
      <summary>${row.entityName ?? row.periodName}</summary>
      <div class="scroll">${tableOf(views[shown], row, currency)}</div>
    </details>`;

  const menu = ({ currentTarget }: Event): void => {
    const codes = asList<string>(reply.CURRENCY_LIST);
    if (!codes.length) return void told({ title: say('LBL_ERROR'), message: say('ERR_SETUP_FX_RATES') });
    binding().openMenu?.(
      say('LBL_SHOWN_IN'),
      codes.map((code) => ({ label: code, run: () => void load(shown, code) })),
      currentTarget as HTMLElement,
    );
  };
  /** The button shows or hides all groups, whichever is left to do after single ones were opened. */
  const countOpen = (): void => {
    const groups = [...element.querySelectorAll('details')];
    const isNowOpen = groups.every(({ open }) => open) || (isOpen && groups.some(({ open }) => open));
    if (isNowOpen === isOpen) return;
    isOpen = isNowOpen;
    draw();
  };

  function draw(): void {
    const { title, groups, panel, other } = views[shown];
    // Phones can't open pages of the bank beside the app.
    const mayPrint = systemPreferences.isAtDesk();
    const button = (label: string, click: (event: Event) => void) => html`<button type="button" @click=${click}>${label}</button>`;
    render(
      html` <div class="positions" id=${panel}>
        ${other ? html`<h3>${say(title)}</h3>` : ''}
        <header>
          ${other ? button(say(views[other].title), () => void load(other)) : ''}${button(currency, menu)}
          ${button(say(isOpen ? 'LBL_CLP_ALL' : 'LBL_EXP_ALL'), () => {
            isOpen = !isOpen;
            for (const each of element.querySelectorAll('details')) each.open = isOpen;
            draw();
          })}
          ${button(say('LBL_REFRESH'), () => void load())}
          ${mayPrint ? button(say('LBL_PRINT'), () => binding().openNewWindow?.(`${workspaceMetadata.getContextRoot()}/telvori/jsps/cashPositionPrintWindow.html?widgetSelected=${shown}`, 'print', '')) : ''}
        </header>
        ${rowsIn(reply[groups]).map(group)}
        ${reply.LAST_UPDATED ? html`<p>${say('CASHPOS_LAST_UPDATED')} ${keepOrder(getLocaleTimeFromFormattedString(reply.LAST_UPDATED))}</p>` : ''}
      </div>`,
      element,
    );
  }

  async function load(view = shown, into = currencyOf(view)): Promise<void> {
    const question = (wanted = `${view} ${into}`);
    const { RATE_CARD = '', RATE_CARD_TYPE = '' } = reply;
    try {
      const next = await ask<Row>(
        { product: 'LQDY', name: 'lqdy', subProduct: 'CASHPOS', function: 'CASHPOS', page: 'CASHPOS_LIST_VIEW' },
        'GET_CASH_POSITION',
        {
          // Sent like a list's request: the rest of the page can be used meanwhile.
          __LISTVIEW_REQUEST: 'Y',
          VIEW: view,
          CURRENCY_CD: into,
          RATE_CARD,
          RATE_CARD_TYPE,
        },
      );
      if (question !== wanted) return;
      const { groups, noAccounts } = views[view];
      if (next.ERROR_MSG === 'NO_ENTL_ACCOUNTS')
        return void told({ dialogType: 'ERROR', title: say('LBL_ERROR_TITLE'), message: say(noAccounts) });
      if (!rowsIn(next[groups]).length) return void told({ title: say('LBL_MESSAGE_TITLE'), message: say('MSG_REC_FND') });
      // A reply without currencies keeps those of the one before.
      const { CURRENCY_LIST, RATE_CARD: card, RATE_CARD_TYPE: type } = next.CURRENCY_LIST?.length ? next : reply;
      reply = { ...next, CURRENCY_LIST, RATE_CARD: card, RATE_CARD_TYPE: type };
      [shown, currency] = [view, into];
      chosen.set(view, into);
      draw();
    } catch (error) {
      showFailure(error);
    }
  }
  draw();
  void load();
  return element;
}

for (const name of ['CURRENT_DAY', 'CROSS_ENTITY', 'PROJECTED_CURRENCY_VIEW']) {
  const formId = `FORM_${name}`;
  usualWindow({ formId, items: [drawn(name)], containers: {} });
  defineForm({ formId, on: { vyrexternalplugin: { [name]: drawnOnce(() => drawPosition(name)) } } });
}
