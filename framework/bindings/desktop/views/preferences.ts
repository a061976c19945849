import { html, render, type TemplateResult } from 'lit';
import type { Params } from '../../../binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { systemPreferences } from '../../../core/preferences';
import { openWindow, type OpenWindow } from '../../../elements/windows/window';
import { askUser, tell } from '../../../forms/dialogs';
import { toColumns } from '../../../views/columns';
import { conditionsOf, toFilter, type Filter } from '../../../views/filters';
import { TMM, type ColumnRecord, type ViewMetadata } from '../../../views/model';
import { accountGroup, askAccountGroups, sendPreferences, sortKeyOf, ViewPreferences, type PreferenceAction, type PreferenceColumn, type PreferenceReply } from '../../../views/preferences';
import { loadView, viewTitle } from '../../../views/view-choice';
import { conditionInputs, readInputs } from './filter-inputs';

const section = (title: string, content: unknown, isShown = true) => (isShown ? html`<fieldset><legend>${frameworkText(title)}</legend>${content}</fieldset>` : '');
/** A sign says it to the eye, the name to a screen reader. */
const sign = (text: string, name: string, run: () => void, isOff = false) => html`<button type="button" ?disabled=${isOff} aria-label=${name} title=${name} @click=${run}>${text}</button>`;
const choice = (name: string, label: string, values: readonly (readonly [value: string, label: string])[], chosen = '', choose?: (value: string) => void) => html`
  <select name=${name} aria-label=${frameworkText(label)} @change=${({ target }: Event) => choose?.((target as HTMLSelectElement).value)}>
    ${values.map(([value, text]) => html`<option value=${value} ?selected=${value === chosen}>${text}</option>`)}
  </select>`;
const yesOrNo = [['Y', 'LBL_Y'], ['N', 'LBL_N']] as const;
const translated = (values: readonly (readonly [string, string])[]) => values.map(([value, key]) => [value, frameworkText(key)] as const);

/** The rules that the view begins with: by which columns, and how. */
function filterRows(view: ViewPreferences, draw: () => void): TemplateResult[] {
  const columns = toColumns(view.md.FLD_COLUMN_LIST ?? [], view.md.FLD_BUNDLE_KEY).filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y');
  return [0, 1].map((index) => {
    const filter: Filter | undefined = view.filters[index];
    const column = columns.find(({ COL_ID }) => COL_ID === filter?.FLD_COLUMN_ID);
    const take = (id: string) => {
      view.filters.splice(index, 1, ...(id ? [{ FLD_COLUMN_ID: id, FLD_FILTER_TYPE: '', FLD_FILTER_VALUES: [] }] : []));
      draw();
    };
    const offered = [['', frameworkText('LBL_NONE')] as const, ...columns.map(({ COL_ID, LIST_DATA }) => [COL_ID, LIST_DATA] as const)];
    return html`<div class="preset-filter" data-index=${index}>
      ${choice(`FILTER${index + 1}`, 'LBL_FILTER', offered, column?.COL_ID, take)}
      ${column ? conditionsOf(column).map((condition) => conditionInputs(column, condition, filter?.FLD_FILTER_TYPE === condition.type ? filter : undefined)) : ''}
    </div>`;
  });
}

/** What was typed for them: one condition a column holds. False when some of it can't be read. */
function readFilters(view: ViewPreferences, form: HTMLFormElement): boolean {
  const columns = toColumns(view.md.FLD_COLUMN_LIST ?? [], view.md.FLD_BUNDLE_KEY);
  const read: Filter[] = [];
  for (const [index, { FLD_COLUMN_ID }] of view.filters.entries()) {
    const row = form.querySelector<HTMLFormElement>(`[data-index="${index}"]`)!;
    const column = columns.find(({ COL_ID }) => COL_ID === FLD_COLUMN_ID);
    for (const condition of column ? conditionsOf(column) : []) {
      const entered = readInputs(row, condition);
      if (!entered) return false;
      const filter = toFilter(FLD_COLUMN_ID, condition, entered);
      if (filter) read.push(filter);
    }
  }
  view.filters.splice(0, Infinity, ...read);
  return true;
}

/** Asks what a new view is called. No two views of a widget have the same name. */
function askName(taken: readonly string[], named: (name: string) => void): void {
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    const input = (event.target as HTMLFormElement).elements.namedItem('VIEW_NAME') as HTMLInputElement;
    const name = input.value.trim();
    const problem = !name ? frameworkText('ERR_MANDATORY').replace('{0}', () => frameworkText('LBL_VIEW_NAME'))
      : taken.some((each) => each.toLowerCase() === name.toLowerCase()) ? frameworkText('LBL_NAME_TAKEN') : '';
    input.setCustomValidity(problem);
    if (!input.reportValidity()) return;
    window.close();
    named(name);
  };
  const window = openWindow({
    title: frameworkText('LBL_VW_NM_TITLE'), width: 360,
    content: html`
      <form class="view-name" novalidate @submit=${submit}>
        <label>${frameworkText('LBL_VIEW_NAME')} <input name="VIEW_NAME" maxlength="35" autofocus autocomplete="off"
          @input=${({ target }: Event) => (target as HTMLInputElement).setCustomValidity('')}></label>
        <p><button type="button" @click=${() => window.close()}>${frameworkText('LBL_CANCEL')}</button><button>${frameworkText('LBL_OK_BTN', frameworkText('LBL_OK'))}</button></p>
      </form>`,
  });
}

/** Lets the user shape a view: its columns and their order, groups, filters, sorting. `done` hears what the bank has done. */
export async function openPreferences(widgetId: string, md: ViewMetadata, done: (result: PreferenceReply) => void): Promise<void> {
  const groups = await askAccountGroups(widgetId);
  const views = TMM.getViewsList(widgetId);
  let view = new ViewPreferences(md, groups);
  let isChanged = false;

  const redraw = () => {
    isChanged = true;
    window.update(content());
  };
  const change = (run: () => void) => () => {
    run();
    redraw();
  };

  const column = (each: PreferenceColumn, index: number): TemplateResult => {
    const { columns } = view;
    const move = (step: number) => change(() => columns.splice(index + step, 0, ...columns.splice(index, 1)));
    const canMove = view.md.FLD_COL_ORDER_IND !== 'N' && each.canMove && each.isShown;
    return html`
      <li>
        <label><input type="checkbox" .checked=${each.isShown} ?disabled=${each.isLocked} @change=${change(() => (each.isShown = !each.isShown))}>${each.label}</label>
        ${canMove ? html`${sign('↑', `${frameworkText('LBL_UP')}: ${each.label}`, move(-1), !columns[index - 1]?.canMove)}${
          sign('↓', `${frameworkText('LBL_DOWN')}: ${each.label}`, move(1), !columns[index + 1]?.canMove)}` : ''}
      </li>`;
  };
  const level = (key: string) => html`
    <li><span>${view.labelOf(key)}</span> ${sign('↑', `${frameworkText('LBL_UP')}: ${view.labelOf(key)}`, change(() => view.moveGroup(key, -1)))}${
      sign('↓', `${frameworkText('LBL_DOWN')}: ${view.labelOf(key)}`, change(() => view.moveGroup(key, 1)))}${
      sign('×', `${frameworkText('LBL_REMOVE')}: ${view.labelOf(key)}`, change(() => view.ungroup(key)))}</li>`;
  const account = ({ ACC_GR_ID: id, ACC_GR_NAME: name }: { ACC_GR_ID: string; ACC_GR_NAME: string }) => {
    const isChosen = view.accounts.includes(id);
    const turn = change(() => (view.accounts = isChosen ? view.accounts.filter((each) => each !== id) : [...view.accounts, id]));
    return html`<label><input type="checkbox" .checked=${isChosen} @change=${turn}>${name}</label>`;
  };
  const sorting = ({ FLD_COLUMN_LIST = [] }: ViewMetadata) => {
    const sortable = FLD_COLUMN_LIST.filter((each) => each.FLD_SORTABLE_IND === 'Y' && each.FLD_HIDDEN_IND === 'N' && each.FLD_COLUMN_DISPLAY_NAME_KEY !== 'CONTEXT');
    const sorted = sortable.findLast(({ FLD_SORT_ORDER }) => FLD_SORT_ORDER);
    const entries = sortable.map((each: ColumnRecord) => [sortKeyOf(each), view.labelOf(sortKeyOf(each))] as const);
    return html`
      ${choice('SORT_FIELD', 'LBL_SORT_BY', [[' ', ''], ...entries], sorted && sortKeyOf(sorted))}
      ${choice('SORT_DIRECTION', 'LBL_SORT_BY', translated([['ASC', 'LBL_SORT_ASC'], ['DESC', 'LBL_SORT_DESC']]), String(sorted?.FLD_SORT_ORDER ?? ''))}`;
  };

  const entryOf = (id?: string) => views.find(({ VIEW_ID }) => VIEW_ID === id);
  const isOwn = () => {
    const entry = entryOf(view.md.VIEW_ID);
    return Boolean(entry && !TMM.isSystemView(entry));
  };
  const titleOf = (id: string) => viewTitle(entryOf(id)!, view.md.FLD_BUNDLE_KEY ?? '');
  const turnTo = async (viewId: string) => {
    const record = await loadView(widgetId, viewId);
    if (!record?.VIEW_MD) return tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') });
    view = new ViewPreferences(record.VIEW_MD, groups);
    window.update(content());
  };

  const leave = () => {
    if (!isChanged) return window.close();
    askUser({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_MSG') }, () => window.close());
  };
  const send = async (action: PreferenceAction, more: Params = {}) => {
    const form = window.element.querySelector('form')!;
    const isDeleted = action === 'PREF_DELETE_ACTION';
    if (!isDeleted && !readFilters(view, form)) return;
    if (!isDeleted && !view.columns.some(({ isShown }) => isShown)) return tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('LBL_ONE_COLUMN') });
    // The rest are inputs of the filters, which the record says in its own words.
    const fields = Object.fromEntries([...new FormData(form)].filter(([name]) => /^[A-Z_]+$/.test(name)));
    const { title, message, confirm } = await sendPreferences(action, widgetId, view.md, isDeleted ? undefined : view.toRecord({ ...fields, ...more }));
    tell({ dialogType: confirm ? 'MESSAGE' : 'ERROR', title, message }, () => {
      if (!confirm) return;
      window.close();
      done(confirm());
    });
  };
  const isDefault = () => entryOf(view.md.VIEW_ID)?.DEFAULT_VIEW_IND === 'Y' || TMM.getDefaultView(widgetId) === view.md.VIEW_ID;
  const remove = () => {
    if (systemPreferences.isSimulationModeOperation()) return tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_MESSAGE'), message: frameworkText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT') });
    if (!isDefault()) return void send('PREF_DELETE_ACTION');
    const message = ['LBL_DELETE_MSG_1', `LBL_${widgetId}_DEF`, 'LBL_DELETE_MSG_2'].map((key) => frameworkText(key, '')).filter(Boolean).join(' ');
    askUser({ dialogType: 'USERDEFINED', dialogStyle: 'OK_CANCEL', title: frameworkText('LBL_WARN'), message }, () => void send('PREF_DELETE_ACTION'));
  };
  const saveNew = () => askName(views.map(({ VIEW_ID }) => titleOf(VIEW_ID)), (VIEW_NAME) => void send('PREF_SAVE_NEW_ACTION', { VIEW_NAME }));

  const content = () => {
    const { md } = view;
    const customised = views.filter(({ CUSTOMIZE_IND }) => CUSTOMIZE_IND === 'Y').map(({ VIEW_ID }) => [VIEW_ID, titleOf(VIEW_ID)] as const);
    render(buttons(), bar);
    return html`
      <form class="view-preferences" novalidate @submit=${(event: Event) => event.preventDefault()} @change=${() => (isChanged = true)}>
        ${section('LBL_SELECT_VIEW', choice('SELECT_VIEW', 'LBL_SELECT_VIEW', customised, md.VIEW_ID, (id) => void turnTo(id)), customised.length > 1)}
        ${section('LBL_COLUMNS_INCLUDE', html`<ul>${view.columns.map(column)}</ul>`)}
        ${section('LBL_LAST_COL', choice('LAST_COL', 'LBL_LAST_COL', translated([['INCLUSIVE', 'LBL_INCLUSIVE'], ['EXCLUSIVE', 'LBL_EXCLUSIVE']]), view.lastColumn), view.lastColumn !== undefined)}
        ${section('LBL_GROUP_BY', html`
          <ul>${view.levels.map(level)}</ul>
          ${view.groupable.map((key) => sign(`+ ${view.labelOf(key)}`, `${frameworkText('LBL_ADD')}: ${view.labelOf(key)}`, change(() => view.group(key))))}`, md.FLD_GROUPED_IND !== 'N' && view.groupable.length + view.levels.length > 0)}
        ${section('LBL_ACCOUNT_GRP', groups.map(account), view.levels.includes(accountGroup))}
        ${section('LBL_FILTER', filterRows(view, redraw))}
        ${section('LBL_SORT_BY', sorting(md))}
        ${section('LBL_DEFAULT_VIEW', choice('IS_DEFAULT_VIEW', 'LBL_DEFAULT_VIEW', translated(yesOrNo), isDefault() ? 'Y' : 'N'))}
      </form>`;
  };
  const button = (key: string, run: () => void) => html`<button type="button" @click=${run}>${frameworkText(key)}</button>`;
  const buttons = () => html`
    ${button('LBL_CANCEL', leave)}
    ${isOwn() ? html`${button('LBL_DELETE', remove)}${button('LBL_SAVE', () => void send('PREF_SAVE_ACTION'))}` : ''}
    ${button('LBL_SAVE_NEW', saveNew)}`;
  const bar = document.createElement('footer');
  const title = PRB.getFWBundleValue(`LBL_${widgetId}_PREF`) ?? frameworkText('LBL_PREF');
  const window: OpenWindow = openWindow({ title, content: content(), bar, width: 900, leave });
}
