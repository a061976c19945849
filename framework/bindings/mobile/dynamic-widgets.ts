import type { OpenWidget, Params, WidgetContainer, WidgetFrame } from '../../binding';
import { PRB, getTextFromBundle } from '../../core/bundles';
import { Component } from '../../core/component';
import { workspaceMetadata } from '../../core/workspaces';
import { frameOf } from '../../elements/widgets/frame';
import type { WidgetRegistry } from '../../elements/widgets/widget-stack';
import type { MultiView } from '../../views/multi-view';
import { Apps, type AppsConfig } from '../../views/widget-loader';
import { openPanel } from './dialog';
import { workspacehandler, type workspaceContainer } from './workspaces';

// Widgets that no layout names. Making a renderer shows its widget; the renderers differ in where they show it.

interface RendererConfig extends Pick<AppsConfig, 'extraParams' | 'extraParamsHandler' | 'scope'> {
  /** The widget's ID. */
  itemId: string;
  label?: string;
  bundleKey?: string;
  widgetHeaderInd?: boolean;
  /** "Y" for a container of several widgets. */
  isContainer?: string;
  /** Where the widget goes, for the renderers that are told: an element, or the ID of one in the asking form. */
  renderEle?: HTMLElement;
  containerId?: string;
}

type Item = { PORTLET?: WidgetFrame; scope?: MultiView };

abstract class WidgetRenderer extends Component {
  declare itemId: string;
  declare label?: string;
  declare widgetHeaderInd?: boolean;
  declare isContainer?: string;

  constructor(config: RendererConfig) {
    super(config);
  }

  protected load(widgetContainer: WidgetContainer, title = this.label ?? '', own: Partial<AppsConfig> = {}): void {
    const widgetConfig = {
      WIDGET_ID: this.itemId,
      WGT_HEADER_IND: this.widgetHeaderInd === true && title ? 'Y' : 'N',
      WGT_TITLE: title,
      BLOCK_POSITION: 'CENTER',
      CONTAINER_FLAG: this.isContainer,
    };
    new Apps({ widgetConfig, widgetContainer, ...own });
  }
}

/** Shows its widget in a workspace of its own. Going back later steps over that workspace. */
class reservedWorkspaceRenderer extends WidgetRenderer {
  declare extraParams?: Params;
  declare extraParamsHandler?: AppsConfig['extraParamsHandler'];

  override initialize(): void {
    const { extraParams, extraParamsHandler } = this;
    const load = (workspace: workspaceContainer) => {
      const stack = workspace.getWidgetContainer()!;
      const appendChild = (item: Item) => {
        stack.appendChild(item);
        if (item.PORTLET) workspacehandler.nameWorkspace(frameOf(item.PORTLET.getItem(0).getLayer())!.title);
      };
      const showFailure = (widgetId: string, retry: () => void) => stack.showFailure(widgetId, retry);
      this.load({ appendChild, showFailure }, this.label, { extraParams, extraParamsHandler });
    };
    workspacehandler.activateWorkspace('ADDITIONAL_REQUEST', null, load, this, false);
  }
}

/** Is itself the widget's container, and a part of the workspace on show. */
abstract class ContainerRenderer extends WidgetRenderer implements WidgetContainer {
  declare commManager?: unknown;
  declare appMVRegistry?: WidgetRegistry;

  override initialize(): void {
    const container = (workspaceMetadata.getCurrentWorkspace() as workspaceContainer | undefined)?.getWidgetContainer();
    this.commManager = container?.commManager;
    this.appMVRegistry = container?.appMVRegistry;
  }

  protected abstract place(frame: HTMLElement, title: string): void;

  appendChild({ PORTLET, scope }: Item): void {
    if (!PORTLET || !scope) return;
    this.appMVRegistry?.registerWidget(PORTLET.windowid, scope);
    const frame = PORTLET.getItem(0).getLayer();
    this.place(frame, frameOf(frame)!.title);
    PORTLET.initiateWidget(scope);
  }
}

/** Shows its widget in an element that is there already. */
class inPlaceRenderer extends ContainerRenderer {
  declare renderEle: HTMLElement;
  declare bundleKey?: string;
  declare extraParams?: Params;
  declare extraParamsHandler?: AppsConfig['extraParamsHandler'];

  override initialize(): void {
    super.initialize();
    const { extraParams, extraParamsHandler, label, bundleKey } = this;
    const title = label ? getTextFromBundle(bundleKey || PRB.getFWBundleKey(), label) : '';
    this.load(this, title, { extraParams, extraParamsHandler });
  }

  protected place(frame: HTMLElement): void {
    this.renderEle.replaceChildren(frame);
  }
}

/** Shows its widget on a sheet above the workspace. */
class popupRenderer extends ContainerRenderer {
  override initialize(): void {
    super.initialize();
    this.load(this, this.label && getTextFromBundle(PRB.getFWBundleKey(), this.label));
  }

  protected place(frame: HTMLElement, title: string): void {
    openPanel({ id: 'widget_container_panel', label: title, content: frame, onClosed: () => this.destroy() });
  }
}

/** Shows its widget in a container that its maker prepared. */
export class windowRenderer extends popupRenderer {
  declare renderEle: HTMLElement;

  protected override place(frame: HTMLElement): void {
    this.renderEle.replaceChildren(frame);
  }
}

/** Shows its widget in a part of the form that asks for it; a form without that part shows nothing. */
export class formRenderer extends WidgetRenderer {
  declare containerId: string;
  declare scope: { fm: { getFormView(): HTMLElement } };
  declare extraParamsHandler?: AppsConfig['extraParamsHandler'];

  override initialize(): void {
    const { scope, extraParamsHandler } = this;
    const element = scope.fm.getFormView().querySelector<HTMLElement>(`#${CSS.escape(this.containerId)}`);
    if (!element) return;
    const appendChild = ({ PORTLET, scope: loader }: Item) => {
      if (!PORTLET || !loader) return;
      element.replaceChildren(PORTLET.getItem(0).getLayer());
      PORTLET.initiateWidget(loader);
    };
    this.load({ appendChild }, this.label, { scope, extraParamsHandler });
  }
}

const renderers = { INLINE: reservedWorkspaceRenderer, INLINE_DIV: inPlaceRenderer };

/** Opens a widget by its ID, wherever the user is. */
export function dynamicWidgetManager({ renderTo, widgetId, ...more }: OpenWidget): void {
  new renderers[renderTo]({ itemId: widgetId, ...more });
}
