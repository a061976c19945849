import { html, render } from 'lit';
import type { FrameConfig, WidgetContainer, WidgetFrame } from '../../binding';
import { PLCR } from '../../core/component-registry';
import { nothingHere, offerRetry, waiting } from '../../elements/states';
import type { portlet } from '../../elements/widgets/frame';
import { showCollapsed } from '../../elements/widgets/frame-tools';
import type { ChildWidget, ViewMetadata } from '../../views/metadata';
import { registerShown } from '../../views/shown-widgets';
import { readMultiWidget } from '../../views/multi-widget';
import { Apps } from '../../views/widget-loader';

export interface ContainerConfig extends FrameConfig {
  appendTo: HTMLElement;
  parentPortlet: portlet;
}

/** These show one child at a time, under a row of headings. The others show all children, one under the other. */
const oneAtATime = ['TAB', 'CARD', 'SWITCH', 'INDEXED'];

/** Several widgets in one frame. A heading stands before each and opens or closes it. */
export class fluidContainerWidget implements WidgetContainer {
  readonly appendTo: HTMLElement;
  readonly parentPortlet: portlet;
  private readonly workspaceID: string;
  private readonly children: ChildWidget[];
  private readonly showsOne: boolean;
  private readonly started = new Set<string>();
  private readonly tools = new Map<string, HTMLElement | undefined>();

  constructor({ appendTo, parentPortlet, workspaceID, widgetMD }: ContainerConfig) {
    const { layout, children, isCollapsed } = readMultiWidget(widgetMD);
    this.appendTo = appendTo;
    this.parentPortlet = parentPortlet;
    this.workspaceID = workspaceID;
    this.children = children;
    this.showsOne = oneAtATime.includes(layout);
    if (layout === 'EMPTY') {
      render(nothingHere(children[0].WIDGET_DISPLAY_NM), appendTo);
      return;
    }
    this.draw();
    if (isCollapsed) return;
    for (const { WIDGET_ID } of this.showsOne ? children.slice(0, 1) : children) this.open(WIDGET_ID);
  }

  private draw(): void {
    render(
      html`<div class="children ${this.showsOne ? 'one-at-a-time' : 'all'}">
        ${this.children.map(
          ({ WIDGET_ID: id, WIDGET_DISPLAY_NM: name }) =>
            html` <button
                type="button"
                class="child-heading"
                aria-expanded="false"
                aria-controls="${id}_CHILD_CONTAINER"
                @click=${() => this.toggle(id)}
              >
                ${name}
              </button>
              <div id="${id}_CHILD_CONTAINER" class="child-widget" hidden></div>`,
        )}
      </div>`,
      this.appendTo,
    );
  }

  private placeOf(widgetId: string): HTMLElement | null {
    return this.appendTo.querySelector(`#${CSS.escape(`${widgetId}_CHILD_CONTAINER`)}`);
  }

  private toggle(widgetId: string): void {
    if (this.placeOf(widgetId)!.hidden) this.open(widgetId);
    else this.show(widgetId, false);
  }

  private show(widgetId: string, isShown: boolean): void {
    const place = this.placeOf(widgetId)!;
    place.hidden = !isShown;
    place.previousElementSibling!.setAttribute('aria-expanded', String(isShown));
    const tools = this.tools.get(widgetId);
    if (tools) showCollapsed(tools, !isShown);
  }

  /** A child's data is first asked for when it is first seen. */
  private open(widgetId: string): void {
    if (this.showsOne) for (const { WIDGET_ID } of this.children) this.show(WIDGET_ID, false);
    this.show(widgetId, true);
    if (this.started.has(widgetId)) return this.updateParentPortlet(this.tools.get(widgetId));
    this.started.add(widgetId);
    render(waiting(), this.placeOf(widgetId)!);
    const widgetConfig = { WIDGET_ID: widgetId, WGT_HEADER_IND: 'N', BLOCK_POSITION: 'CENTER' };
    new Apps({ widgetConfig, widgetContainer: this, workspaceID: this.workspaceID });
  }

  appendChild({ PORTLET, scope }: { PORTLET?: WidgetFrame; scope?: Apps }): void {
    const place = PORTLET && this.placeOf(PORTLET.windowid);
    // The user may have gone on to another workspace meanwhile.
    if (!PORTLET || !place?.isConnected || !scope) return;
    place.replaceChildren(PORTLET.getItem(0).getLayer());
    registerShown(PORTLET.windowid, scope);
    PORTLET.initiateWidget(scope);
    const names = ((PORTLET as WidgetFrame & { viewMD?: ViewMetadata }).viewMD?.FLD_TOOLS_LIST ?? '').split(',').filter(Boolean);
    this.tools.set(PORTLET.windowid, names.length ? PORTLET.generateTools(names) : undefined);
    this.updateParentPortlet(this.tools.get(PORTLET.windowid));
  }

  /** The frame's header shows the tools of the child that was opened last. */
  updateParentPortlet(tools?: HTMLElement): void {
    if (this.parentPortlet.widgetConfig.WGT_HEADER_IND !== 'Y') return;
    const title = this.parentPortlet.getItem(1).getLayer().querySelector('.app-header-text')!;
    title.querySelector('.widget-tools')?.remove();
    if (tools) title.append(tools);
  }

  showFailure(widgetId: string, retry: () => void): void {
    offerRetry(this.placeOf(widgetId)!, retry);
  }
}

for (const LAYOUT of ['STACK', 'TAB', 'INDEXED', 'CARD', 'EXPLORER', 'SWITCH', 'TWO-COLUMN'])
  PLCR.registerCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT }, fluidContainerWidget as never);
