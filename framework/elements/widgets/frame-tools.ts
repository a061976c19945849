import { html, nothing, render } from 'lit';
import { binding } from '../../core/binding';
import { frameworkText } from '../../core/bundles';
import { icon, type IconName } from '../../elements/icons';
import type { portlet } from './frame';
import { widgetListener, type ToolCall } from './widget-listener';

const icons: Record<string, IconName> = {
  refresh: 'refresh',
  collapse: 'down',
  expand: 'down',
  help: 'help',
  print: 'print',
  move: 'move',
  maximise: 'maximise',
  close: 'close',
  pdf: 'download',
  excel: 'download',
  csv: 'download',
  rtf: 'download',
  jpgexport: 'download',
  switchchart: 'chart',
  edit: 'search',
};
/** These stay in sight when there are more tools than places. */
const first = ['collapse', 'expand', 'edit', 'maximise', 'close'];

/** What a tool is called and looks like. */
export const nameOf = (tool: string): string => frameworkText(`LBL_TOOL_${tool.toUpperCase()}`);
export const iconOf = (tool: string): IconName => icons[tool.toLowerCase()] ?? 'more';
export const isToggle = (tool: string): boolean => ['collapse', 'expand'].includes(tool.toLowerCase());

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

/** Shows on the tool whether the widget is closed, also when something else closed it. */
export function showCollapsed(header: HTMLElement, collapsed: boolean): void {
  const button = header.querySelector('.widget-header-div[aria-expanded]');
  if (button) turnIcon(button, collapsed);
}

/** The icon turns with each tap, then the bus hears of it. */
function toggle(frame: portlet, tool: string, button: HTMLElement): void {
  turnIcon(button, !button.firstElementChild!.classList.contains('mobi-expand'));
  run(frame, tool);
}

export const pressTool = (frame: portlet, tool: string, button: HTMLElement): void =>
  void (isToggle(tool) ? toggle(frame, tool, button) : run(frame, tool));

/** The picture alone has no name, so a screen reader hears the tool's and the widget's. */
const button = (frame: portlet, tool: string) =>
  html` <button
    type="button"
    class="widget-header-div"
    aria-label="${nameOf(tool)}: ${frame.title}"
    aria-expanded=${isToggle(tool) ? 'true' : nothing}
    @click=${({ currentTarget }: Event) => pressTool(frame, tool, currentTarget as HTMLElement)}
  >
    <i class="toolsIcon header-toolbar-icons ${isToggle(tool) ? 'mobi-collapse' : ''}">${icon(iconOf(tool))}</i>
  </button>`;

export function openTools(frame: portlet, tools: readonly string[], at: HTMLElement): void {
  const entries = tools.map((tool) => ({ label: nameOf(tool), icon: icons[tool.toLowerCase()], run: () => run(frame, tool) }));
  binding().openMenu?.(frame.title, entries, at);
}

const rest = (frame: portlet, tools: string[]) =>
  html` <button
    type="button"
    class="widget-header-div"
    aria-label="${frameworkText('LBL_TOOL_MORE')}: ${frame.title}"
    aria-haspopup="dialog"
    @click=${({ currentTarget }: Event) => openTools(frame, tools, currentTarget as HTMLElement)}
  >
    <i class="toolsIcon">${icon('more')}</i>
  </button>`;

/** More tools than `mostShown` go into a menu: a small phone must still show the title. */
export function placeTools(names: readonly string[], mostShown: number): { shown: string[]; others: string[] } {
  const tools = names.map((name) => name.trim()).filter(Boolean);
  const important = tools.toSorted((one, other) => Number(first.includes(other.toLowerCase())) - Number(first.includes(one.toLowerCase())));
  const others = tools.length > mostShown ? important.slice(mostShown - 1) : [];
  return { shown: tools.filter((tool) => !others.includes(tool)), others };
}

export function toolElement(frame: portlet, names: string[], mostShown = 3): HTMLElement {
  const { shown, others } = placeTools(names, mostShown);
  const element = document.createElement('span');
  element.className = 'widget-tools';
  // The way out is always the last.
  const buttons = (isLast: boolean) => shown.filter((tool) => (tool === 'close') === isLast).map((tool) => button(frame, tool));
  render(html`${buttons(false)}${others.length ? rest(frame, others) : ''}${buttons(true)}`, element);
  return element;
}
