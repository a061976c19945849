/*
 * Runs the window in which a view's preferences are edited, saved as new or deleted.
 * `openPreferences` fetches the account groups first and then makes the window, which holds the
 * working `ViewPreferences` and has `preferenceForm` draw it. Every redraw goes through `content`,
 * which also renews the buttons in the separate bar. Saving reads the form into the view, makes a
 * record of it and sends it; only a confirmed reply closes the window, drops the stored grid
 * layout and reports to `done`. While another view is loading, `wanted` holds its ID and the
 * buttons except Cancel are off.
 */
import { html, render } from 'lit';
import type { Params } from '../../../binding';
import { binding } from '../../../core/binding';
import { frameworkText, PRB } from '../../../core/bundles';
import { systemPreferences } from '../../../core/preferences';
import { openWindow, type OpenWindow } from '../../../elements/windows/window';
import { askUser, tell } from '../../../forms/dialogs';
import type { Column } from '../../../views/columns';
import { TMM, type AccountGroup, type ViewMetadata } from '../../../views/model';
import {
  askAccountGroups,
  sendPreferences,
  ViewPreferences,
  type PreferenceAction,
  type PreferenceReply,
} from '../../../views/preferences';
import { loadView, viewTitle } from '../../../views/view-choice';
import { forgetLayout } from './grid-layout';
import { preferenceForm, readPresetFilters } from './preference-form';
import './shaping.css';

const refuse = (key: string): void => tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText(key) });

/** Asks what a new view is called. No two views of a widget have the same name. */
function askName(taken: readonly string[], named: (name: string) => void): void {
  // An empty string means no problem, which is also what `setCustomValidity` takes as valid. Names
  // are compared without regard to case, so "Daily" is taken if "daily" exists.
  const problemOf = (name: string): string => {
    // The label is given as a function because `replace` would interpret a `$` pattern in a plain
    // string.
    if (!name) return frameworkText('ERR_MANDATORY').replace('{0}', () => frameworkText('LBL_VIEW_NAME'));
    return taken.some((each) => each.toLowerCase() === name.toLowerCase()) ? frameworkText('LBL_NAME_TAKEN') : '';
  };
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    const input = (event.target as HTMLFormElement).elements.namedItem('VIEW_NAME') as HTMLInputElement;
    // Trimmed before the check, so a name of spaces alone counts as missing.
    const name = input.value.trim();
    // The form is `novalidate`, so submit arrives even with an invalid field, and this handler has
    // to check. The message must be set before `reportValidity`, which shows it; typing clears it
    // again.
    input.setCustomValidity(problemOf(name));
    if (!input.reportValidity()) return;
    window.close();
    named(name);
  };
  // Hides the global `window` within this function. `submit` may refer to it above, since it runs
  // only after the window is open.
  const window = openWindow({
    title: frameworkText('LBL_VW_NM_TITLE'),
    width: 360,
    content: html` <form class="view-name" novalidate @submit=${submit}>
      <label
        >${frameworkText('LBL_VIEW_NAME')}
        <input
          name="VIEW_NAME"
          maxlength="35"
          autofocus
          autocomplete="off"
          @input=${({ target }: Event) => (target as HTMLInputElement).setCustomValidity('')}
      /></label>
      <p>
        <button type="button" @click=${() => window.close()}>${frameworkText('LBL_CANCEL')}</button
        ><button>${frameworkText('LBL_OK_BTN', frameworkText('LBL_OK'))}</button>
      </p>
    </form>`,
  });
}

/** The window in which the user shapes a view: its columns and their order, groups, filters, sorting. */
class PreferenceWindow {
  /**
   * Replaced as a whole when another view is loaded; otherwise edited in place by the form.
   */
  private view: ViewPreferences;
  /**
   * Set by redraws after a choice and by any change event in the form. Nothing sets it back, so
   * from then on `leave` asks first.
   */
  private isChanged = false;
  /** The view that is on its way. */
  private wanted = '';
  /**
   * Must exist before `content` first runs, as that draws the buttons into it. Field initialisers
   * run ahead of the constructor's body.
   */
  private readonly bar = document.createElement('footer');
  private readonly window: OpenWindow;

  constructor(
    private readonly widgetId: string,
    md: ViewMetadata,
    private readonly groups: readonly AccountGroup[],
    private readonly onShow: readonly Column[],
    private readonly done: (result: PreferenceReply) => void,
  ) {
    this.view = new ViewPreferences(md, groups, onShow);
    const title = PRB.getFWBundleValue(`LBL_${widgetId}_PREF`) ?? frameworkText('LBL_PREF');
    const help = () => binding().openHelp?.(`Preferences_${this.view.md.SYSTEM_VIEW_ID}_Help.htm`);
    // `content()` is evaluated before `this.window` is assigned, so drawing must not touch the
    // window directly; the handlers it makes may, as they run later.
    this.window = openWindow({ title, content: this.content(), bar: this.bar, width: 900, tools: { help }, leave: () => this.leave() });
  }

  private get views() {
    return TMM.getViewsList(this.widgetId);
  }

  /**
   * Undefined when the list doesn't have the view. `drawButtons` then offers neither Delete nor
   * Save.
   */
  private get entry() {
    return this.views.find(({ VIEW_ID }) => VIEW_ID === this.view.md.VIEW_ID);
  }

  private get isDefault(): boolean {
    return TMM.getDefaultView(this.widgetId) === this.view.md.VIEW_ID;
  }

  private content() {
    const { view, groups, views, isDefault } = this;
    // Only views marked as customizable can be picked, though all of them count as taken names in
    // `saveNew`.
    const shapeable = views
      .filter(({ CUSTOMIZE_IND }) => CUSTOMIZE_IND === 'Y')
      .map((each) => [each.VIEW_ID, viewTitle(each, view.md.FLD_BUNDLE_KEY ?? '')] as const);
    const redraw = () => {
      this.isChanged = true;
      this.window.update(this.content());
    };
    // Drawn along with the form because the buttons depend on which view it shows.
    this.drawButtons();
    return html` <form
      class="view-preferences"
      novalidate
      @submit=${(event: Event) => event.preventDefault()}
      @change=${() => (this.isChanged = true)}
    >
      ${preferenceForm({ view, groups, views: shapeable, isDefault, redraw, turnTo: (id) => void this.turnTo(id) })}
    </form>`;
  }

  /** Only a view of one's own can be changed or deleted; each can become a new one. None of this while another view is on its way. */
  private drawButtons(): void {
    // `isOff` defaults to the state at the time of drawing, so whoever changes `wanted` has to
    // draw the buttons again. Cancel passes false and stays usable during a load.
    const button = (key: string, run: () => void, isOff = Boolean(this.wanted)) =>
      html`<button type="button" ?disabled=${isOff} @click=${run}>${frameworkText(key)}</button>`;
    const isOwn = this.entry && !TMM.isSystemView(this.entry);
    render(
      html` ${button('LBL_CANCEL', () => this.leave(), false)}
      ${isOwn ? html`${button('LBL_DELETE', () => this.remove())}${button('LBL_SAVE', () => void this.send('PREF_SAVE_ACTION'))}` : ''}
      ${button('LBL_SAVE_NEW', () => this.saveNew())}`,
      this.bar,
    );
  }

  private async turnTo(viewId: string): Promise<void> {
    this.wanted = viewId;
    this.drawButtons();
    const record = await loadView(this.widgetId, viewId);
    // Only the latest choice counts: if the user picks A and then B, A's answer finds `wanted` at
    // B and is dropped, and B's answer ends the wait.
    if (this.wanted !== viewId) return;
    // Cleared before `content` runs below, so that the buttons are drawn enabled.
    this.wanted = '';
    if (record?.VIEW_MD) this.view = new ViewPreferences(record.VIEW_MD, this.groups, this.onShow);
    else refuse('SYSERROR');
    // Also after a failed load: the former view stays, and its buttons work again.
    this.window.update(this.content());
  }

  private leave(): void {
    if (!this.isChanged) return this.window.close();
    askUser(
      { dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: frameworkText('LBL_WARN'), message: frameworkText('LBL_CANCEL_MSG') },
      () => this.window.close(),
    );
  }

  private saveNew(): void {
    const taken = this.views.map((each) => viewTitle(each, this.view.md.FLD_BUNDLE_KEY ?? ''));
    askName(taken, (VIEW_NAME) => void this.send('PREF_SAVE_NEW_ACTION', { VIEW_NAME }));
  }

  /**
   * Simulation mode is refused before anything is asked or sent. Deleting the default view needs a
   * confirmation here; another view goes straight to `send`.
   */
  private remove(): void {
    if (systemPreferences.isSimulationModeOperation()) return refuse('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
    if (!this.isDefault) return void this.send('PREF_DELETE_ACTION');
    // Empty texts are filtered out before joining, so a widget without its own middle part leaves
    // no double space.
    const message = ['LBL_DELETE_MSG_1', `LBL_${this.widgetId}_DEF`, 'LBL_DELETE_MSG_2']
      .map((key) => frameworkText(key, ''))
      .filter(Boolean)
      .join(' ');
    askUser(
      { dialogType: 'USERDEFINED', dialogStyle: 'OK_CANCEL', title: frameworkText('LBL_WARN'), message },
      () => void this.send('PREF_DELETE_ACTION'),
    );
  }

  /** What the bank gets; nothing when the form isn't right yet. */
  private read(more: Params): Params | undefined {
    // The form is looked up at each read. It must show `this.view`, since the filters are matched
    // to its rows by index.
    const form = this.window.element.querySelector('form')!;
    if (!readPresetFilters(this.view, form)) return undefined;
    // `void` turns the refusal into `undefined`, which tells `send` to stop.
    if (!this.view.columns.some(({ isShown }) => isShown)) return void refuse('LBL_ONE_COLUMN');
    // The rest are inputs of the filters, which the record says in its own words.
    const fields = [...new FormData(form)].filter(([name]) => /^[A-Z_]+$/.test(name));
    // The pattern lets SORT_FIELD through but not FILTER1, because of the digit. `more` comes
    // last, so its values win over form fields of the same name.
    return this.view.toRecord({ ...Object.fromEntries(fields), ...more });
  }

  private async send(action: PreferenceAction, more: Params = {}): Promise<void> {
    // Deleting needs no record, so a form that isn't right yet can't hold it up.
    const record = action === 'PREF_DELETE_ACTION' ? undefined : this.read(more);
    if (action !== 'PREF_DELETE_ACTION' && !record) return;
    const { title, message, confirm } = await sendPreferences(action, this.widgetId, this.view.md, record);
    // A reply without `confirm` is a failure: the message is shown, and the window stays open with
    // everything the user has entered.
    tell({ dialogType: confirm ? 'MESSAGE' : 'ERROR', title, message }, () => {
      if (!confirm) return;
      this.window.close();
      // `confirm` has to run before the next two steps, since its result names the view whose
      // layout is forgotten and is what `done` receives.
      const result = confirm();
      forgetLayout(this.widgetId, result.VIEW_ID);
      this.done(result);
    });
  }
}

/** `onShow` are the columns of the view that the widget shows; `done` hears what the bank has done. */
export async function openPreferences(
  widgetId: string,
  md: ViewMetadata,
  onShow: readonly Column[],
  done: (result: PreferenceReply) => void,
): Promise<void> {
  // The groups are awaited first, so the window appears only once they are there.
  new PreferenceWindow(widgetId, md, await askAccountGroups(widgetId), onShow, done);
}
