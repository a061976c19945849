import { html, nothing, render } from 'lit';
import { binding } from '../../core/binding';
import { frameworkText } from '../../core/bundles';
import { icon, type IconName } from '../../elements/icons';
import type { portlet } from './frame';
import { widgetListener, type ToolCall } from './widget-listener';

const icons: Record<string, IconName> = {
  refresh: 'refresh', collapse: 'down', expand: 'down', help: 'help', print: 'print',
  move: 'move', maximise: 'maximise', close: 'close',
  pdf: 'download', excel: 'download', csv: 'download', rtf: 'download', jpgexport: 'download', switchchart: 'chart',
};
/** These stay in sight when there are more tools than places. */
const first = ['collapse', 'expand', 'maximise', 'close'];

const nameOf = (tool: string): string => frameworkText(`LBL_TOOL_${tool.toUpperCase()}`);
const isToggle = (tool: string): boolean => ['collapse', 'expand'].includes(tool.toLowerCase());

/** What the tool's handler is told. */
export function attachAdditionalAttributes(frame: portlet, tool: string): ToolCall | portlet {
  const { widgetMD: md, windowid: widgetID, workspaceID, viewConf: appEvents } = frame;
  if (tool.toLowerCase() === 'help') return frame;
  const layoutID = frame.getItem(0).getLayer().closest('#stack-container')?.parentElement?.id;
  return { md, widgetID, frame, workspaceID, layoutID, appEvents };
}

const run = (frame: portlet, tool: string) => widgetListener.raiseEvent(tool.toLowerCase(), attachAdditionalAttributes(frame, tool));

function turnIcon(button: Element, collapsed: boolean): void {
  const mark = button.firstElementChild!.classList;
  mark.toggle('mobi-expand', collapsed);
  mark.toggle('mobi-collapse', !collapsed);
  button.setAttribute('aria-expanded', String(!collapsed));
}

/** The tool shows what was done to the widget, whoever did it. */
export function showCollapsed(header: HTMLElement, collapsed: boolean): void {
  const button = header.querySelector('.widget-header-div[aria-expanded]');
  if (button) turnIcon(button, collapsed);
}

/** The icon turns with each tap, then the bus hears of it. */
function toggle(frame: portlet, tool: string, button: HTMLElement): void {
  turnIcon(button, !button.firstElementChild!.classList.contains('mobi-expand'));
  run(frame, tool);
}

const tap = (frame: portlet, tool: string) => ({ currentTarget }: Event) =>
  isToggle(tool) ? toggle(frame, tool, currentTarget as HTMLElement) : run(frame, tool);

/** The picture alone has no name, so a screen reader hears the tool's and the widget's. */
const button = (frame: portlet, tool: string) => html`
  <button
    type="button"
    class="widget-header-div"
    aria-label="${nameOf(tool)}: ${frame.title}"
    aria-expanded=${isToggle(tool) ? 'true' : nothing}
    @click=${tap(frame, tool)}
  ><i class="toolsIcon header-toolbar-icons ${isToggle(tool) ? 'mobi-collapse' : ''}">${icon(icons[tool.toLowerCase()] ?? 'more')}</i></button>`;

const rest = (frame: portlet, tools: string[]) => html`
  <button
    type="button"
    class="widget-header-div"
    aria-label="${frameworkText('LBL_TOOL_MORE')}: ${frame.title}"
    aria-haspopup="dialog"
    @click=${({ currentTarget }: Event) => {
      const entries = tools.map((tool) => ({ label: nameOf(tool), icon: icons[tool.toLowerCase()], run: () => run(frame, tool) }));
      binding().openMenu?.(frame.title, entries, currentTarget as HTMLElement);
    }}
  ><i class="toolsIcon">${icon('more')}</i></button>`;

/** More tools than `mostShown` go into a menu: a small phone must still show the title. */
export function toolElement(frame: portlet, names: string[], mostShown = 3): HTMLElement {
  const tools = names.map((name) => name.trim()).filter(Boolean);
  const important = tools.toSorted((one, other) => Number(first.includes(other.toLowerCase())) - Number(first.includes(one.toLowerCase())));
  const others = tools.length > mostShown ? important.slice(mostShown - 1) : [];
  const shown = tools.filter((tool) => !others.includes(tool));
  const element = document.createElement('span');
  element.className = 'widget-tools';
  render(html`${shown.map((tool) => button(frame, tool))}${others.length ? rest(frame, others) : ''}`, element);
  return element;
}
