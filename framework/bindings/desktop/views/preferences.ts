import { html, render, type TemplateResult } from 'lit';
import type { Params } from '../../../binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { openWindow } from '../../../elements/windows/window';
import { askUser, tell } from '../../../forms/dialogs';
import { TMM, type ViewMetadata } from '../../../views/model';
import { accountGroup, sendPreferences, ViewPreferences, type PreferenceColumn } from '../../../views/preferences';

const labelOf = (key: string): string => frameworkText(`LBL_${key}`);

/** Lets the user shape a view: its columns and their order, groups, account groups, sorting. `done` hears when the bank has it. */
export function openPreferences(widgetId: string, md: ViewMetadata, done: () => void): void {
  const view = new ViewPreferences(md, TMM.getAccGrpList());
  const views = TMM.getViewsList(widgetId);
  let isChanged = false;

  const change = (run: () => void) => () => {
    isChanged = true;
    run();
    window.update(content());
  };
  const button = (label: string, run: () => void, isOff = false) => html`<button type="button" ?disabled=${isOff} aria-label=${label} @click=${run}>${label}</button>`;
  const section = (title: string, content: unknown, isShown = true) => (isShown ? html`<fieldset><legend>${frameworkText(title)}</legend>${content}</fieldset>` : '');
  const choice = (name: string, values: readonly [value: string, label: string][], chosen = '') => html`
    <select name=${name} @change=${() => (isChanged = true)}>${values.map(([value, label]) => html`<option value=${value} ?selected=${value === chosen}>${label}</option>`)}</select>`;

  const column = (each: PreferenceColumn, index: number): TemplateResult => {
    const { columns } = view;
    const move = (step: number) => change(() => columns.splice(index + step, 0, ...columns.splice(index, 1)));
    const canMove = md.FLD_COL_ORDER_IND !== 'N' && each.canMove && each.isShown;
    return html`
      <li>
        <label><input type="checkbox" .checked=${each.isShown} ?disabled=${each.isLocked} @change=${change(() => (each.isShown = !each.isShown))}>${each.label}</label>
        ${canMove ? html`${button('↑', move(-1), !columns[index - 1]?.canMove)}${button('↓', move(1), !columns[index + 1]?.canMove)}` : ''}
      </li>`;
  };
  const level = (key: string) => html`
    <li><span>${labelOf(key)}</span> ${button('↑', change(() => view.moveGroup(key, -1)))}${button('↓', change(() => view.moveGroup(key, 1)))}${button('×', change(() => view.ungroup(key)))}</li>`;
  const account = ({ ACC_GR_ID: id, ACC_GR_NAME: name }: { ACC_GR_ID: string; ACC_GR_NAME: string }) => {
    const isChosen = view.accounts.includes(id);
    const turn = change(() => (view.accounts = isChosen ? view.accounts.filter((each) => each !== id) : [...view.accounts, id]));
    return html`<label><input type="checkbox" .checked=${isChosen} @change=${turn}>${name}</label>`;
  };
  const yesOrNo: [string, string][] = [['Y', frameworkText('LBL_Y')], ['N', frameworkText('LBL_N')]];
  const sortable = (md.FLD_COLUMN_LIST ?? []).filter(({ FLD_SORTABLE_IND, FLD_HIDDEN_IND }) => FLD_SORTABLE_IND === 'Y' && FLD_HIDDEN_IND === 'N');
  const sorted = sortable.findLast(({ FLD_SORT_ORDER }) => FLD_SORT_ORDER);

  const leave = () => {
    if (!isChanged) return window.close();
    const question = { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_MSG') } as const;
    askUser(question, () => window.close());
  };
  const send = async (action: Parameters<typeof sendPreferences>[0], more: Params = {}) => {
    const fields = Object.fromEntries(new FormData(window.element.querySelector('form')!));
    const { title, message, confirm } = await sendPreferences(action, widgetId, md, action === 'PREF_DELETE_ACTION' ? undefined : view.toRecord({ ...fields, ...more }));
    tell({ dialogType: confirm ? 'MESSAGE' : 'ERROR', title, message }, () => {
      if (!confirm) return;
      confirm();
      window.close();
      done();
    });
  };
  const isOwn = !TMM.isSystemView(views.find(({ VIEW_ID }) => VIEW_ID === md.VIEW_ID) ?? { VIEW_ID: '', OD_USER_NO: '-1', OD_GCIF: '-1' });

  const content = () => html`
    <form class="view-preferences" @submit=${(event: Event) => event.preventDefault()}>
      ${section('LBL_COLUMNS_INCLUDE', html`<ul>${view.columns.map(column)}</ul>`)}
      ${section('LBL_GROUP_BY', html`
        <ul>${view.levels.map(level)}</ul>
        ${view.groupable.map((key) => button(`+ ${labelOf(key)}`, change(() => view.group(key))))}`, md.FLD_GROUPED_IND !== 'N')}
      ${section('LBL_ACCOUNT_GRP', view.groups.map(account), view.levels.includes(accountGroup))}
      ${section('LBL_SORT_BY', html`
        ${choice('SORT_FIELD', [[' ', ''], ...sortable.map(({ FLD_COLUMN_DISPLAY_NAME_KEY: key = '' }): [string, string] => [key, labelOf(key)])], sorted?.FLD_COLUMN_DISPLAY_NAME_KEY)}
        ${choice('SORT_DIRECTION', [['ASC', frameworkText('LBL_SORT_ASC')], ['DESC', frameworkText('LBL_SORT_DESC')]], String(sorted?.FLD_SORT_ORDER ?? ''))}`)}
      ${section('LBL_DEFAULT_VIEW', choice('IS_DEFAULT_VIEW', yesOrNo, TMM.getDefaultView(widgetId) === md.VIEW_ID ? 'Y' : 'N'))}
      ${section('LBL_VIEW_NAME', html`<input name="VIEW_NAME" maxlength="35" .value=${md.VIEW_DISPLAY_NM ?? ''}>`)}
    </form>`;
  const bar = document.createElement('footer');
  render(html`
    ${button(frameworkText('LBL_CANCEL'), leave)}
    ${isOwn ? html`${button(frameworkText('LBL_DELETE'), () => void send('PREF_DELETE_ACTION'))}${button(frameworkText('LBL_SAVE'), () => void send('PREF_SAVE_ACTION'))}` : ''}
    ${button(frameworkText('LBL_SAVE_NEW'), () => void send('PREF_SAVE_NEW_ACTION'))}`, bar);
  const title = PRB.getFWBundleValue(`LBL_${widgetId}_PREF`) ?? frameworkText('LBL_PREF');
  const window = openWindow({ title, content: content(), bar, width: 900, leave });
}
