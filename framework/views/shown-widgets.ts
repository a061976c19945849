// The widgets of the workspace that is on show, by their ID.
import { workspaceMetadata } from '../core/workspaces';
import type { MultiView } from './multi-view';

interface Shown {
  getWidget(id: string): MultiView | undefined;
  registerWidget(id: string, widget: MultiView): void;
}
type Container = { getWidgetContainer?(): { appMVRegistry: Shown } | undefined };

const widgetsOnShow = (): Shown | undefined =>
  (workspaceMetadata.getCurrentWorkspace() as Container | undefined)?.getWidgetContainer?.()?.appMVRegistry;

export const findWidget = (widgetId: string): MultiView | undefined => widgetsOnShow()?.getWidget(widgetId);

/** Makes a widget known that stands inside another: the workspace itself knows only its own. */
export const registerShown = (widgetId: string, widget: MultiView): void => widgetsOnShow()?.registerWidget(widgetId, widget);
