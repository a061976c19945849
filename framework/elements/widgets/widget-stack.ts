import { html, render } from 'lit';
import type { WidgetContainer } from '../../binding';
import { CommManager } from '../../core/message-bus';
import type { WidgetRecord } from '../../core/workspaces';
import { noWidget, offerRetry, waiting } from '../states';
import type { MultiView } from '../../views/multi-view';
import { Apps } from '../../views/widget-loader';
import { widgetTitle } from './frame';

/** The widgets on show, by ID. */
export class WidgetRegistry {
  private readonly widgets = new Map<string, MultiView>();

  registerWidget(widgetId: string, widget: MultiView): void {
    this.widgets.set(widgetId, widget);
  }

  /** At a desk, the points of a chart name the bank's view in place of the widget. */
  getWidget = (id: string): MultiView | undefined =>
    this.widgets.get(id) ??
    [...this.widgets.values()].find(({ viewId, vmd }) => viewId === id || (id && vmd?.VIEW_MD?.SYSTEM_VIEW_ID === id));
}

const contentOf = (place: HTMLElement): HTMLElement => place.querySelector<HTMLElement>('.widget-content')!;

type Item = Parameters<WidgetContainer['appendChild']>[0];

/**
 * Widgets one under the other, in the column that is named for each. Each has its place from the start, so that a late one never moves the
 * others about.
 */
export class stackWidgets implements WidgetContainer {
  readonly commManager = CommManager;
  readonly appMVRegistry = new WidgetRegistry();
  defaultWidget?: string;
  private readonly starting = new Map<string, Apps>();
  private readonly places = new Map<string, HTMLElement>();
  /** Widgets that have neither arrived nor failed. */
  private readonly awaited = new Set<string>();
  private wasInPage = false;
  private hasWidget = false;

  constructor(
    private readonly columnFor: (widget?: WidgetRecord) => HTMLElement,
    protected readonly workspaceID: string,
  ) {}

  start(widgets: WidgetRecord[]): void {
    this.defaultWidget ??= widgets.find(({ DEFAULT_WIDGET_IND }) => DEFAULT_WIDGET_IND === 'Y')?.WIDGET_ID;
    const inOrder = widgets.toSorted((one, other) => Number(one.POSITION ?? 0) - Number(other.POSITION ?? 0));
    for (const widget of inOrder) {
      this.awaited.add(widget.WIDGET_ID);
      this.addPlace(widget.WIDGET_ID, widget);
    }
    for (const widgetConfig of inOrder) {
      const app = new Apps({ widgetConfig, widgetContainer: this, workspaceID: this.workspaceID });
      this.starting.set(widgetConfig.WIDGET_ID, app);
    }
  }

  /** The title stands there before the widget does. */
  private addPlace(widgetId: string, widget?: WidgetRecord): HTMLElement {
    const title = widget && widget.WGT_HEADER_IND !== 'N' && widgetTitle(widget);
    const place = document.createElement('section');
    Object.assign(place, { id: widgetId, className: 'widget' });
    const header = title
      ? html`<header class="widget-header">
          <div class="app-header-text"><h2>${title}</h2></div>
        </header>`
      : '';
    render(
      html`${header}
        <div class="widget-content"></div>`,
      place,
    );
    render(waiting(), contentOf(place));
    this.places.set(widgetId, place);
    this.columnFor(widget).append(place);
    this.wasInPage ||= place.isConnected;
    return place;
  }

  appendChild({ PORTLET, scope }: Item): void {
    if (!PORTLET || !scope) return this.dropUnusable();
    const { windowid } = PORTLET;
    this.appMVRegistry.registerWidget(windowid, scope);
    this.hasWidget = true;
    const place = this.places.get(windowid) ?? this.addPlace(windowid);
    this.places.delete(windowid);
    // The user is elsewhere by now.
    if (this.wasInPage && !place.isConnected) return PORTLET.leave?.();
    place.replaceWith(PORTLET.getItem(0).getLayer());
    PORTLET.initiateWidget(scope);
    this.settle(windowid);
  }

  private settle(widgetId: string): void {
    if (this.awaited.delete(widgetId) && !this.awaited.size) CommManager.raiseEvent('workspaceready', this);
  }

  /** A widget whose kind the phone lacks has a frame, but takes no place. */
  private dropUnusable(): void {
    for (const [widgetId, place] of this.places) {
      if (!this.starting.get(widgetId)?.portlet) continue;
      const column = place.parentElement;
      place.remove();
      this.places.delete(widgetId);
      this.settle(widgetId);
      if (column && !this.places.size && !this.hasWidget) render(noWidget(), column);
    }
  }

  showFailure(widgetId: string, retry: () => void): void {
    const place = this.places.get(widgetId) ?? this.addPlace(widgetId);
    offerRetry(contentOf(place), retry);
    this.settle(widgetId);
  }
}
