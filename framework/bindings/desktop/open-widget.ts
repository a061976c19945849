import type { OpenWidget } from '../../binding';
import { VWEH } from '../../core/registries';
import { showWidget } from '../../elements/widgets/show-widget';
import { openWindow } from '../../elements/windows/window';
import { VWEC } from '../../views/multi-view';
import { openHelp } from './help';

/** Opens a widget that no layout holds: in the element it is given, or in a window. */
export function openWidget({
  widgetId: WIDGET_ID,
  isContainer: CONTAINER_FLAG,
  renderEle,
  extraParams,
  width = 720,
  height,
}: OpenWidget): void {
  const widget = { WIDGET_ID, CONTAINER_FLAG };
  if (renderEle) return void showWidget(renderEle, widget, { extraParams });
  const content = document.createElement('div');
  // The widget's own header, with its tools, gives way to the window's.
  const helpFile = VWEH.getHandler(WIDGET_ID, VWEC.HELP) as (() => string) | null;
  const tools = helpFile ? { help: () => void openHelp(helpFile()) } : undefined;
  const { setTitle } = openWindow({ title: '', content, width, height, tools });
  showWidget(content, widget, { extraParams, titled: setTitle });
}
