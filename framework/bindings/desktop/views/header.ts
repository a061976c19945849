/*
 * Draws the tools next to a frame's title and carries out what the user picks there. drawHeader is
 * the root: it reads the metadata and the view object of the frame, renders the choices and the
 * menu button into one span, and is called again to bring them up to date. Picking another view
 * leads through switchView, which loads the record, puts it on the frame and has the frame show
 * it. Grouping and currency go straight to the view object, and a tool appears only if that object
 * has the member it needs.
 */
import { html, render, type TemplateResult } from 'lit';
import { live } from 'lit/directives/live.js';
import type { MenuEntry } from '../../../binding';
import { frameworkText, getTextFromBundle } from '../../../core/bundles';
import { icon } from '../../../elements/icons';
import type { ChartView } from '../../../elements/charts/chart';
import type { portlet } from '../../../elements/widgets/frame';
import { tell } from '../../../forms/dialogs';
import { currencyChoices } from '../../../views/currency';
import { customTools } from '../../../views/custom-tools';
import { TMM, type ColumnRecord, type ViewsListEntry } from '../../../views/model';
import { loadView, rememberView, viewTitle } from '../../../views/view-choice';
import { openMenu } from '../menu';
import type { GridView } from './grid';
import './header.css';

// What stands beside a widget's title for the view that it shows: how its rows are grouped, the currency, the choice among its views.

const entryOf = ({ windowid, widgetMD }: portlet): ViewsListEntry | undefined =>
  TMM.getViewsList(windowid).find(({ VIEW_ID }) => VIEW_ID === widgetMD.VIEW_ID);

/**
 * The view last asked for, by frame. If the user picks A and then B, and A's record arrives last,
 * switchView finds B here and drops A.
 */
const chosen = new WeakMap<portlet, string>();

/** The last view stays on show until the next one is there. */
async function switchView(frame: portlet, viewId: string): Promise<void> {
  const { windowid: widgetId, viewConf } = frame;
  chosen.set(frame, viewId);
  const record = await loadView(widgetId, viewId);
  if (chosen.get(frame) !== viewId) return;
  // Nothing on the frame has changed yet, so drawing the header again sets the choice back to the
  // view still on show.
  if (!record?.VIEW_MD) {
    drawHeader(frame);
    return tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') });
  }
  // From here on the new view counts as the present one: entryOf and the choice of views both read
  // VIEW_ID from widgetMD.
  frame.widgetMD = record.VIEW_MD;
  viewConf.viewId = record.VIEW_MD.VIEW_ID!;
  if (!TMM.isSearchMode(widgetId)) rememberView(widgetId, viewConf.viewId);
  viewConf.raiseEvent('viewchange', record.VIEW_MD.SYSTEM_VIEW_ID, record);
  frame.showView(viewConf.extraParams);
}

/**
 * Opens the preferences, whose module is loaded only on demand, and acts on the result. Saving or
 * deleting the view on show goes through switchView, so it is loaded anew.
 */
async function shape(frame: portlet): Promise<void> {
  const { openPreferences } = await import('./preferences');
  const { windowid: widgetId, viewConf } = frame;
  const { columns = [] } = (viewConf.viewObj ?? {}) as Partial<GridView>;
  void openPreferences(widgetId, frame.widgetMD, columns, (result) => {
    viewConf.raiseEvent('preferencechange', result);
    const isGone = result.PREF_ACTION === 'PREF_DELETE_ACTION';
    // The view on show isn't touched, so only the header is drawn again, with the list of views as
    // it is now.
    if (result.VIEW_ID !== frame.widgetMD.VIEW_ID) drawHeader(frame);
    else void switchView(frame, isGone ? (TMM.getDefaultView(widgetId) ?? '') : result.VIEW_ID!);
  });
}

/** What can be done about the view as a whole. */
function menuEntries(frame: portlet, at: HTMLElement): MenuEntry[] {
  const { viewConf, widgetMD: md } = frame;
  // The view may be a grid, a chart or not there yet, so each entry depends on its method being
  // present.
  const view = (viewConf.viewObj ?? {}) as Partial<Pick<GridView, 'clearFilters'> & Pick<ChartView, 'switchView' | 'isList'>>;
  return [
    ...(view.switchView ? [{ label: frameworkText(view.isList ? 'LBL_SHOW_CHART' : 'LBL_SHOW_ROWS'), run: () => view.switchView!() }] : []),
    ...(entryOf(frame)?.CUSTOMIZE_IND === 'Y' ? [{ label: frameworkText('LBL_PREF'), run: () => void shape(frame) }] : []),
    ...(view.clearFilters ? [{ label: frameworkText('LBL_CLEAR_FILTERS'), run: () => view.clearFilters!() }] : []),
    ...customTools(viewConf, md, at),
  ];
}

/**
 * The entries are made at the press and not when the header is drawn, so a label that depends on
 * isList fits what is on show at that moment.
 */
const openViewMenu =
  (frame: portlet) =>
  ({ currentTarget }: Event) => {
    // Read while the event is being handled, because the browser clears currentTarget afterwards.
    const at = currentTarget as HTMLElement;
    openMenu(frameworkText('LBL_VIEW'), menuEntries(frame, at), at);
  };

/** A choice that comes to nothing gives way to what is still on show. */
export const choiceOnShow = (
  label: string,
  entries: readonly (readonly [value: string, text: string])[],
  chosen: string,
  choose: (value: string) => void,
): TemplateResult =>
  html` <select aria-label=${label} .value=${live(chosen)} @change=${({ target }: Event) => choose((target as HTMLSelectElement).value)}>
    ${entries.map(([value, text]) => html`<option value=${value} ?selected=${value === chosen}>${text}</option>`)}
  </select>`;

/** A choice for each level of the groups, in their order. */
function groupings(frame: portlet, view: Partial<GridView>): TemplateResult[] {
  const { FLD_GROUP_MODIFY_IND: canChange, FLD_COLUMN_LIST = [], FLD_BUNDLE_KEY = '' } = frame.widgetMD;
  if (canChange !== 'Y' || !view.levels) return [];
  // An empty key counts as none: with key '' and id 'CITY' the text is looked up as LBL_CITY.
  const titleOf = ({ FLD_COLUMN_DISPLAY_NAME_KEY: key, FLD_COLUMN_ID: id = '' }: ColumnRecord) =>
    getTextFromBundle(FLD_BUNDLE_KEY, `LBL_${key || id}`);
  const columns = FLD_COLUMN_LIST.filter(({ FLD_GROUPABLE_IND }) => FLD_GROUPABLE_IND === 'Y').map(
    (column) => [column.FLD_COLUMN_ID!, titleOf(column)] as const,
  );
  const levels = view.levels;
  return levels.map((chosen, level) =>
    choiceOnShow(`${frameworkText('LBL_GROUP_BY')} ${level + 1}`, columns, chosen, (column) => {
      // The copy made by with() leaves the view's own levels alone if groupBy refuses. With levels
      // A, B, choosing C at the second level asks for A, C.
      const refusal = view.groupBy!(levels.with(level, column));
      if (refusal) tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_WARN'), message: refusal });
      // After a refusal the choice shows the present grouping again.
      drawHeader(frame);
    }),
  );
}

function views(frame: portlet): TemplateResult | '' {
  const {
    windowid: widgetId,
    widgetMD: { VIEW_ID = '', FLD_BUNDLE_KEY = '' },
  } = frame;
  const entries = TMM.getViewsList(widgetId).map((each) => [each.VIEW_ID, viewTitle(each, FLD_BUNDLE_KEY)] as const);
  // A single view leaves nothing to choose, so no select is drawn.
  return entries.length > 1 ? choiceOnShow(frameworkText('LBL_SELECT_VIEW'), entries, VIEW_ID, (id) => void switchView(frame, id)) : '';
}

function currencies(frame: portlet, view: Partial<GridView>): TemplateResult | '' {
  const entries = currencyChoices(frame.widgetMD).map(({ code, label }) => [code, label] as const);
  if (!entries.length || !view.setCurrency) return '';
  // A currency that isn't on offer is passed as '', so the select doesn't claim another one as the
  // present currency.
  const chosen = entries.some(([code]) => code === view.currency) ? view.currency! : '';
  return choiceOnShow(frameworkText('SELECT_CURRENCY'), entries, chosen, (code) => view.setCurrency!(code));
}

/** Called again whenever another view shows. */
export function drawHeader(frame: portlet): void {
  const title = frame.getItem(1).getLayer().querySelector('.app-header-text')!;
  // The span from an earlier call is used again, so lit updates the tools in place and doesn't add
  // a second set.
  const place =
    title.querySelector<HTMLElement>(':scope > .view-tools') ?? Object.assign(document.createElement('span'), { className: 'view-tools' });
  if (!place.isConnected) title.querySelector('h2')!.after(place);
  const entry = entryOf(frame);
  // A view that isn't a system view puts its own name in the heading; otherwise the frame's title
  // stands there.
  const isOwn = entry && !TMM.isSystemView(entry);
  title.querySelector('h2')!.textContent = isOwn ? viewTitle(entry, '') : frame.title;
  // Without a view object, groupings and currencies draw nothing, while the choice of views still
  // works.
  const view = (frame.viewConf.viewObj ?? {}) as Partial<GridView>;
  render(
    html` ${views(frame)}${groupings(frame, view)}${currencies(frame, view)}
    ${
      menuEntries(frame, place).length
        ? html` <button
            type="button"
            class="view-menu"
            aria-haspopup="menu"
            title=${frameworkText('LBL_VIEW')}
            aria-label="${frameworkText('LBL_VIEW')}: ${frame.title}"
            @click=${openViewMenu(frame)}
          >
            ${icon('down')}
          </button>`
        : ''
    }`,
    place,
  );
}
