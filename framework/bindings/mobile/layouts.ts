import { html, render } from 'lit';
import { Component } from '../../core/component';
import { PLCR } from '../../core/component-registry';
import { layoutTitle, workspaceMetadata, type LayoutRecord } from '../../core/workspaces';
import { tabKeys } from '../../elements/keys';
import { leaveForms } from '../../elements/leaving';
import { noWidget } from '../../elements/states';
import { layer } from '../../elements/widgets/layer';
import { stackWidgets } from '../../elements/widgets/widget-stack';

/** Where widgets go that no layout names. */
const additional: LayoutRecord = { LAYOUT_ID: 'ADDITIONAL_DISPLAY', LAYOUT_DISPLAY_NM: '', CHILD_WIDGETS: [] };

interface TabItem {
  /** The layout's ID. */
  itemId: string;
  itemLabel: string;
}

export interface LayoutConfig {
  layoutId: string;
  workspaceID: string;
  layoutType?: string;
  portal?: stackPortal;
}

/** Puts a layout's widgets one under the other, whatever arrangement the layout names: a phone is too narrow for columns. */
export class stackPortal extends Component {
  declare parent: LayoutConfig;
  declare proportion?: string;

  override initialize(): void {
    this.addItem(new layer({ eleType: 'div', id: 'stack-container', class: 'stack' }));
  }

  override getItem(index: number): layer {
    return this.items[index] as layer;
  }
}

/** A workspace's layouts as tabs. Showing a tab builds its widgets anew. */
export class layoutContainer extends Component {
  declare workspaceID: string;
  declare appArray: Map<string, { container: HTMLElement; metadata: layoutContainer }>;
  declare portal?: stackPortal;
  declare shownContainer?: stackWidgets;

  readonly layoutManager = {
    getWidgetContainer: ({ layoutId, workspaceID, portal }: LayoutConfig): stackWidgets => {
      const stack = portal!.getItem(0).getLayer();
      const container = new stackWidgets(() => stack, workspaceID);
      const widgets = this.widgetsOf(layoutId);
      container.start(widgets);
      // A workspace that the bank doesn't list is filled later: it isn't empty for good.
      if (!widgets.length && workspaceMetadata.getWorkSpaceById(workspaceID)) render(noWidget(), stack);
      return container;
    },
  };

  override initialize(): void {
    const container = new layer({ eleType: 'div', class: 'layouts' });
    container.addLayer(new layer({ eleType: 'div', class: 'tabLayoutWrapper' }));
    this.addItem(container);
  }

  private get layouts(): LayoutRecord[] {
    const layouts = workspaceMetadata.getLayoutsForWS(this.workspaceID);
    return layouts.length ? layouts : [additional];
  }

  private widgetsOf(layoutId: string) {
    return workspaceMetadata.getAppsByLayoutId(this.workspaceID, layoutId).filter(({ CLOSED_IND }) => CLOSED_IND !== 'Y');
  }

  getLayoutContainer(): HTMLElement {
    return (this.items[0] as layer).getLayer();
  }

  /** The element must be in the page: the widgets of the layout that shows first start at once. */
  showTabs(first?: string): void {
    const workspace = workspaceMetadata.getWorkSpaceById(this.workspaceID);
    const tabs = this.layouts.map((layout) => ({ itemId: layout.LAYOUT_ID, itemLabel: layoutTitle(layout, workspace) }));
    this.initiateTabControls(this.getLayoutContainer(), tabs, first);
  }

  initiateTabControls(parentContainer: HTMLElement, tabs: TabItem[], first = tabs[0]?.itemId): void {
    const strip = parentContainer.querySelector<HTMLElement>('.tabLayoutWrapper')!;
    strip.hidden = tabs.length < 2;
    render(
      html`<div id="responsiveTabsHeader" class="resp-tabs-list mobileHeader" role="tablist" @keydown=${tabKeys}>
        ${tabs.map(
          ({ itemId, itemLabel }, index) =>
            html` <button
              type="button"
              role="tab"
              id="${itemId}_CHILD_LIST"
              aria-controls="${itemId}_CHILD_CONTAINER"
              class="vq-childList ${itemId}_CHILD_LIST layoutTab ${index ? '' : 'vq-initActivate'}"
              @click=${() => leaveForms(parentContainer, () => this.showLayout(itemId))}
            >
              ${itemLabel}
            </button>`,
        )}
      </div>`,
      strip,
    );
    const holder = new layer({ eleType: 'div', id: 'TAB_PARENT', class: 'TAB_PARENT resp-tabs-container vq-parent-app' });
    this.appArray = new Map(
      tabs.map(({ itemId }) => {
        const id = `${itemId}_CHILD_CONTAINER`;
        const content = new layer({
          eleType: 'div',
          id,
          class: `${id} vq-child-app`,
          role: 'tabpanel',
          'aria-labelledby': `${itemId}_CHILD_LIST`,
        });
        holder.addLayer(content);
        return [itemId, { container: content.getLayer(), metadata: this }];
      }),
    );
    parentContainer.append(holder.getLayer());
    if (first) this.showLayout(first);
  }

  private showLayout(layoutId: string): void {
    for (const tab of this.getLayoutContainer().querySelectorAll<HTMLElement>('.layoutTab')) {
      const isShown = tab.id === `${layoutId}_CHILD_LIST`;
      tab.setAttribute('aria-selected', String(isShown));
      tab.tabIndex = isShown ? 0 : -1;
      if (isShown) tab.scrollIntoView({ block: 'nearest', inline: 'center', behavior: 'smooth' });
    }
    for (const [id, { container }] of this.appArray) {
      container.hidden = id !== layoutId;
      // Widgets out of sight would go on working, and their IDs would stand in the page twice.
      container.replaceChildren();
    }
    scrollTo(0, 0);
    this.activationhandler(layoutId);
  }

  activationhandler(layoutId: string): void {
    workspaceMetadata.setCurrentLayoutId(layoutId);
    const record = workspaceMetadata.getUpdatedLayoutDef(layoutId, this.workspaceID) ?? additional;
    const layoutConf: LayoutConfig = { layoutId, workspaceID: this.workspaceID, layoutType: record.LAYOUT_LAYOUT };
    this.portal?.destroy();
    const Portal = PLCR.getCmp({ COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' })!;
    this.portal = new Portal({ parent: layoutConf, proportion: record.LAYOUT_PROPORTION }) as stackPortal;
    this.appArray.get(layoutId)!.container.replaceChildren(this.portal.getItem(0).getLayer());
    this.shownContainer = this.layoutManager.getWidgetContainer({ ...layoutConf, portal: this.portal });
    if (layoutId === additional.LAYOUT_ID) document.getElementById(`${layoutId}_CHILD_LIST`)!.hidden = true;
  }

  override destroy(): void {
    this.portal?.destroy();
    super.destroy();
  }
}
