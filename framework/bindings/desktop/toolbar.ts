import { widgetListener, type ToolCall } from '../../elements/widgets/widget-listener';
import type { ViewMetadata } from '../../views/model';

/** The tool that opens and closes the form above a view, where there is one. */
export const formTool = ({ FLD_TBAR_BUTTONS }: ViewMetadata): string[] => (FLD_TBAR_BUTTONS?.TBAR_CONFIG?.[0]?.FORM_ID ? ['edit'] : []);

widgetListener.registerListener('edit', ({ frame }: ToolCall) => {
  const form = frame?.getItem(0).getLayer().querySelector<HTMLElement>(':scope > .widget-toolbar');
  if (!frame || !form) return;
  form.hidden = !form.hidden;
  if (form.hidden) return;
  if (frame.isCollapsed) frame.setCollapsedState(false);
  form.querySelector<HTMLElement>('input, select, button')?.focus();
});
