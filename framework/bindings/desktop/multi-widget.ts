/*
 * Fills a container's frame with its child widgets, either one at a time behind tabs or all
 * together. The constructor reads the layout from the container's record and leaves the rest to
 * one of two functions, which hand each child to `showWidget` with an element of its own. The
 * instance keeps nothing afterwards.
 */
import { render } from 'lit';
import type { FrameConfig, WidgetFrame } from '../../binding';
import { PLCR } from '../../core/component-registry';
import { nothingHere } from '../../elements/states';
import { showWidget } from '../../elements/widgets/show-widget';
import { readMultiWidget } from '../../views/multi-widget';
import { makeColumns } from './columns';
import { Tabs, type Place } from './tabs';

type Config = FrameConfig & { appendTo: HTMLElement; parentPortlet: WidgetFrame };

/** These show one child at a time; the others show all. */
const places: Record<string, Place> = { TAB: 'top', CARD: 'top', SWITCH: 'top', INDEXED: 'start' };

function showOne({ appendTo, widgetMD, workspaceID, viewConf }: Config): void {
  const { layout, title, children } = readMultiWidget(widgetMD);
  const tabs = children.map(({ WIDGET_ID: id, WIDGET_DISPLAY_NM: label = '' }) => ({ id, label }));
  const show = ({ id }: { id: string }, panel: HTMLElement) => showWidget(panel, { WIDGET_ID: id }, { workspaceID });
  // A child is built only when the strip calls `show` for it. It gets no header flag, since its
  // tab already bears its name.
  const strip = new Tabs({ label: title, place: places[layout], tabs, show });
  appendTo.append(strip.element);
  // The caller may name the child that is shown first.
  strip.select(tabs[Number(viewConf.extraParams.selectedIndex ?? 0)]?.id);
}

function showAll({ appendTo, widgetMD, workspaceID }: Config): void {
  const { layout, children } = readMultiWidget(widgetMD);
  // An empty container still needs one child in its record, whose name is the text that is shown.
  if (layout === 'EMPTY') return void render(nothingHere(children[0].WIDGET_DISPLAY_NM), appendTo);
  // The explorer's four regions follow from the order of its children.
  appendTo.dataset.layout = layout;
  const columns = layout === 'TWO-COLUMN' ? makeColumns(appendTo) : [appendTo];
  children.forEach(({ WIDGET_ID }, index) => {
    const place = document.createElement('div');
    // The children take turns: with two columns the first, third and fifth go into one, the second
    // and fourth into the other. With a single column the remainder is 0 each time, which keeps
    // their order.
    columns[index % columns.length].append(place);
    showWidget(place, { WIDGET_ID, WGT_HEADER_IND: 'Y' }, { workspaceID });
  });
}

/** Several widgets in one frame, arranged as the container's layout says. */
class multiWidget {
  constructor(config: Config) {
    const { layout, isCollapsed } = readMultiWidget(config.widgetMD);
    // A layout that `places` doesn't name shows all its children.
    (layout in places ? showOne : showAll)(config);
    if (isCollapsed) config.parentPortlet.setCollapsedState(true);
  }
}

// The keys of `places` are registered along with the rest, so a new layout with tabs needs an
// entry only there.
for (const LAYOUT of ['STACK', 'TWO-COLUMN', 'EXPLORER', ...Object.keys(places)])
  PLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, multiWidget as never);
