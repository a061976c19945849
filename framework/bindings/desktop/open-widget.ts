import type { OpenWidget } from '../../binding';
import { showWidget } from '../../elements/widgets/show-widget';
import { openWindow } from '../../elements/windows/window';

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
  const { setTitle } = openWindow({ title: '', content, width, height });
  showWidget(content, widget, { extraParams, titled: setTitle });
}
