import { PRB, getTextFromBundle } from '../core/bundles';
import { savedState } from '../core/saved-state';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import { TMM, type ViewRecord, type ViewsListEntry } from './model';
import type { MultiView } from './multi-view';

// A widget may have several views. The user chooses one, and finds it again at the next visit.

interface HeaderState {
  _mvhOpt?: { sel_vw?: string };
}
const stateOf = (widgetId: string): string => `${widgetId}_MVH`;

/** The bank's own views are named by a key, the user's by what the user called them. */
export function viewTitle(view: ViewsListEntry, bundle: string): string {
  const { VIEW_ID, VIEW_DISPLAY_NM: name = VIEW_ID } = view;
  return TMM.isSystemView(view) ? (PRB.getBundleValue(bundle, name) ?? getTextFromBundle(PRB.getFWBundleKey(), name)) : name;
}

const isOffered = (widgetId: string, viewId?: string): boolean => TMM.getViewsList(widgetId).some(({ VIEW_ID }) => VIEW_ID === viewId);

/** What the user saw last, else what the widget was opened for, else its usual view. */
export function firstView(widget: MultiView): string | undefined {
  const { widgetId, defaultLaunchViewId: launched } = widget;
  widget.defaultLaunchViewId = undefined;
  const last = savedState.get<HeaderState>(stateOf(widgetId))?._mvhOpt?.sel_vw;
  return isOffered(widgetId, last) ? last : (launched ?? TMM.getDefaultView(widgetId));
}

export const rememberView = (widgetId: string, viewId: string): void =>
  savedState.set(stateOf(widgetId), { _mvhOpt: { sel_vw: viewId } } satisfies HeaderState);

function askForView(widgetId: string, viewId: string): Promise<ViewRecord | undefined> {
  const { INQUIRY_SUPPORT_CLASS } = TMM.getViewsList(widgetId).find(({ VIEW_ID }) => VIEW_ID === viewId) ?? {};
  const inquiry = TMM.isSearchMode(widgetId) ? { PAGE_CODE_TYPE: 'WGT_INQUIRY', INQUIRY_SUPPORT_CLASS } : {};
  return new Promise((resolve) =>
    TMM.initAjaxReq({
      params: { WIDGET_ID: widgetId, VIEW_ID: viewId, INPUT_ACTION: 'INIT_VIEW', ...inquiry },
      // The bank may answer with another view than the one that was wanted.
      successhandler: (_, reply) => resolve(reply.response?.value),
      failurehandler: () => resolve(undefined),
      missinghandler: () => resolve(undefined),
    }),
  );
}

/** A view's metadata, with the scripts of its kind; nothing when the bank doesn't give it. */
export async function loadView(widgetId: string, viewId: string): Promise<ViewRecord | undefined> {
  const record = TMM.getView(viewId) ?? (await askForView(widgetId, viewId));
  const kind = record?.VIEW_MD?.FLD_VIEW_TYPE;
  if (kind)
    await new Promise<void>((resolve) => VYRDOWNLOADMGR.requestScripts(downloadProvider.getConstant(`${kind}_VIEW`), () => resolve()));
  return record;
}
