import { html, render } from 'lit';
import type { Params, WidgetFrame } from '../../binding';
import { PRB, getTextFromBundle } from '../../core/bundles';
import { Component } from '../../core/component';
import { PLCR } from '../../core/component-registry';
import { LOGGER } from '../../core/logger';
import { VYRDOWNLOADMGR, downloadProvider } from '../../core/script-sets';
import { workspaceMetadata, type WidgetRecord } from '../../core/workspaces';
import { failed } from '../states';
import { TMM, type ViewMetadata } from '../../views/model';
import { MultiView, VWEC } from '../../views/multi-view';
import { readMultiWidget } from '../../views/multi-widget';
import { noteBelow } from '../../views/templates';
import { showCollapsed, toolElement } from './frame-tools';
import { layer } from './layer';
import { buildView } from './view-builder';

/** Tells its frame when it has left the page, by whatever way. */
class WidgetElement extends HTMLElement {
  frame?: portlet;

  disconnectedCallback(): void {
    // A widget that only moves is back by then.
    queueMicrotask(() => !this.isConnected && this.frame?.leave());
  }
}
customElements.define('vyr-widget', WidgetElement);

/** The widget's title, as the workspace has it. */
export const widgetTitle = ({ WGT_TITLE = '', WIDGET_BUNDLE_KEY }: WidgetRecord): string =>
  getTextFromBundle(WIDGET_BUNDLE_KEY ?? PRB.getFWBundleKey(), WGT_TITLE);

/** The frame around a widget or one of its parts. */
export const frameOf = (element: Element | null | undefined): portlet | undefined => element?.closest<WidgetElement>('vyr-widget')?.frame;

/** A widget's frame: its title, its tools, perhaps a form that filters it, and its view. */
export class portlet extends Component implements WidgetFrame {
  declare widgetConfig: WidgetRecord;
  declare viewConf: MultiView;
  declare workspaceID: string;
  declare widgetMD: ViewMetadata;

  get windowid(): string {
    return this.widgetConfig.WIDGET_ID;
  }

  get viewMD(): ViewMetadata {
    return this.widgetMD;
  }

  /** What the view raises its events on. */
  get mvConf(): MultiView {
    return this.viewConf;
  }

  /** At a desk the bank hears which of the views asks for its rows, and where it stands. */
  protected get viewPlace(): Params {
    return {
      VIEW_ID: this.widgetMD.VIEW_ID,
      LAYOUT_ID: workspaceMetadata.getCurrentLayoutId(),
      WORKSPACE_ID: workspaceMetadata.getCurrentWorkspaceId(),
      forceCallbacks: 'true',
    };
  }

  private get content(): HTMLElement {
    return this.getItem(0).getLayer().querySelector<HTMLElement>(':scope > .widget-content')!;
  }

  override initialize(): void {
    const frame = new layer({ eleType: 'vyr-widget', id: this.windowid, class: 'widget', role: 'region', 'aria-label': this.title });
    this.addItem(frame);
    this.draw(frame.getLayer() as WidgetElement);
  }

  private draw(element: WidgetElement): void {
    element.frame = this;
    render(
      html` <header class="widget-header" ?hidden=${this.widgetConfig.WGT_HEADER_IND === 'N'}>
          <div class="app-header-text"><h2>${this.title}</h2></div>
        </header>
        <div class="widget-content"></div>`,
      element,
    );
    const header = element.querySelector('header')!;
    this.addItem({ getLayer: () => header });
    const tools = this.toolNames;
    if (tools.length) header.firstElementChild!.append(this.generateTools(tools));
  }

  /** The view's own tools; a binding may add to them. */
  protected get toolNames(): string[] {
    return (this.widgetMD.FLD_TOOLS_LIST ?? '').split(',').filter(Boolean);
  }

  get title(): string {
    const { MULTI_WIDGET_MD, VIEW_DISPLAY_NM = '', FLD_BUNDLE_KEY } = this.widgetMD;
    if (this.widgetConfig.WGT_TITLE) return widgetTitle(this.widgetConfig);
    return MULTI_WIDGET_MD ? readMultiWidget(this.widgetMD).title : getTextFromBundle(FLD_BUNDLE_KEY ?? '', VIEW_DISPLAY_NM);
  }

  setTitle(text: string): void {
    this.getItem(0).getLayer().querySelector('h2')!.textContent = text;
  }

  override getItem(index: number): { getLayer(): HTMLElement } {
    return this.items[index] as { getLayer(): HTMLElement };
  }

  generateTools(names: string[]): HTMLElement {
    return toolElement(this, names);
  }

  /** Makes the view. The widget's loader, `scope`, hears its events. */
  initiateWidget(scope: MultiView): void {
    if (this.widgetMD.MULTI_WIDGET_MD) this.startContainer();
    else {
      for (const { FORM_ID } of this.widgetMD.FLD_TBAR_BUTTONS?.TBAR_CONFIG ?? []) if (FORM_ID) this.addToolbar(FORM_ID);
      this.showView(scope.extraParams);
    }
    scope.raiseEvent(VWEC.INIT_APP, scope);
  }

  private startContainer(): void {
    const { widgetConfig, viewConf, workspaceID, widgetMD } = this;
    const Container = PLCR.getCmp({ COMP_TYPE: 'MULTI_APP', LAYOUT: widgetMD.MULTI_WIDGET_MD!.LAYOUT });
    if (!Container) return LOGGER.error('No container is registered for the layout', widgetMD.MULTI_WIDGET_MD!.LAYOUT);
    const inFrame = { appendTo: this.content, parentPortlet: this };
    new Container({ widgetConfig, viewConf, workspaceID, widgetMD, ...inFrame });
  }

  /** Builds the view anew. One that can't be built says so, and leaves the other widgets alone. */
  showView(extraParams: Params): void {
    const { widgetMD: md, windowid: widgetId, workspaceID: workspaceId, viewConf: appEvents, content: appendTO } = this;
    const before = appEvents.viewObj?.legacy;
    appEvents.viewObj?.destroy?.();
    appEvents.viewObj = undefined;
    // A view may have left lit's marks in its element, so each one gets a fresh one.
    const fresh = appendTO.cloneNode(false) as HTMLElement;
    appendTO.replaceWith(fresh);
    try {
      appEvents.viewObj = buildView({ appendTO: fresh, md, widgetId, workspaceId, appEvents, extraParams, before });
    } catch (error) {
      LOGGER.error(`The widget ${widgetId} can't be drawn`, error);
      render(
        failed(() => this.showView(extraParams)),
        fresh,
      );
    }
    this.showNote();
  }

  private showNote(): void {
    this.content.parentElement!.querySelector(':scope > .widget-note')?.remove();
    const textContent = noteBelow(this.widgetMD);
    if (textContent) this.content.after(Object.assign(document.createElement('p'), { className: 'widget-note', textContent }));
  }

  refresh(extraParams: Params): void {
    this.showView(extraParams);
  }

  private addToolbar(formId: string): void {
    const { windowid, widgetMD } = this;
    VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER', 'FORM_VIEW']), () => {
      // The user is elsewhere by now, and the frame has lost its members.
      if (!this.widgetConfig) return;
      try {
        this.content.before(this.tBarRenderer(windowid, formId, widgetMD));
      } catch (error) {
        LOGGER.error(`The form ${formId} above ${windowid} can't be drawn`, error);
      }
    });
  }

  /** The form above a view, with events of its own. */
  tBarRenderer(widgetId: string, formId: string, viewMD: ViewMetadata): HTMLElement {
    const { VIEW_ID: viewId } = TMM.getViewDefinition(widgetId).md.VIEW_MD ?? {};
    const FormView = PLCR.getCmp({ COMP_TYPE: 'FORM' })!;
    const appEvents = new MultiView({ widgetId, viewId });
    appEvents.viewObj = new FormView({ widgetId, formId, appEvents, additionalConfig: { VIEW_MD: viewMD } });
    this.viewConf.registerListener(VWEC.VQAPPONDESTROY, () => appEvents.viewObj?.destroy());
    const form = appEvents.viewObj!.renderFormView!().getFormView();
    form.classList.add('widget-toolbar');
    return form;
  }

  setCollapsedState(collapsed: boolean): void {
    this.getItem(0).getLayer().classList.toggle('collapsed', collapsed);
    showCollapsed(this.getItem(1).getLayer(), collapsed);
  }

  get isCollapsed(): boolean {
    return this.getItem(0).getLayer().classList.contains('collapsed');
  }

  /** The widget has left the page. */
  leave(): void {
    this.viewConf.raiseEvent(VWEC.VQAPPONDESTROY);
    this.viewConf.viewObj?.destroy?.();
    this.destroy();
  }
}
