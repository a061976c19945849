import type { Params } from '../../binding';
import { frameOf } from './frame';
import { widgetListener, type ToolCall } from './widget-listener';

const contentOf = (widgetId: string): Element | null => document.getElementById(widgetId)?.querySelector('.widget-content') ?? null;

/** Opens or closes a widget. Part of a container, it is closed through its own heading there. */
export function widgetToggleCollapseHandler(call?: ToolCall): true {
  if (!call) return true;
  const heading = document.getElementById(`${call.widgetID}_CHILD_CONTAINER`)?.previousElementSibling as HTMLElement | null;
  heading?.click();
  const frame = call.frame ?? frameOf(contentOf(call.widgetID));
  if (frame && !heading) frame.setCollapsedState(!frame.isCollapsed);
  return true;
}

const isFilled = (params?: Params): params is Params => Object.keys(params ?? {}).length > 0;

/** The server reads the data again. A view that can take it in keeps its place, others are built anew. */
export function widgetRefreshHandler({ widgetID, frame = frameOf(contentOf(widgetID)), extraParams, appEvents }: ToolCall): void {
  const params = { ...[extraParams, appEvents?.extraParams].find(isFilled), REFRESH_DATA: 'Y' };
  const view = appEvents?.viewObj;
  if (view?.keepsPlace) return view.reloadData(params, true);
  // The widget keeps its own parameters, without `REFRESH_DATA`: later requests needn't read everything again.
  frame?.refresh(params);
}

for (const tool of ['collapse', 'expand']) widgetListener.registerListener(tool, widgetToggleCollapseHandler);
widgetListener.registerListener('refresh', widgetRefreshHandler);

// These leave the view as it is. What they need is loaded at the first tap.
const tools = ['pdf', 'excel', 'csv', 'rtf', 'jpgexport', 'print', 'switchchart'] as const;
export type Tool = (typeof tools)[number];

for (const tool of tools) {
  widgetListener.registerListener(tool, (call: ToolCall) => void import('./run-tool').then(({ runTool }) => runTool(tool, call)));
}
