import type { Params } from '../../binding';
import { preferences, systemPreferences } from '../../core/preferences';
import type { WidgetRecord } from '../../core/workspaces';
import { portlet } from '../../elements/widgets/frame';
import { toolElement } from '../../elements/widgets/frame-tools';
import { widgetListener, type ToolCall } from '../../elements/widgets/widget-listener';
import type { MultiView } from '../../views/multi-view';
import { firstView, loadView } from '../../views/view-choice';

/** The bank may say how high a widget is, in pixels or in rows. Without a word from it the content decides. */
function heightOf({ WIDGET_PXL_HT: pixels, NO_OF_ROWS: rows }: WidgetRecord): string {
  const { getDefaultWidgetMinHeight: least, getDefaultWidgetMaxHeight: most } = systemPreferences;
  if (Number(pixels)) return `clamp(${least()}px, ${Number(pixels)}px, ${most()}px)`;
  return Number(rows) ? `${Number(rows) * preferences.getGridCellHeight() + preferences.getGridHeaderHeight()}px` : '';
}

/** A widget's frame on the desktop: it can be dragged by its header, fill the window, and be closed. */
export class desktopFrame extends portlet {
  override initialize(): void {
    super.initialize();
    const header = this.getItem(1).getLayer();
    header.draggable = !header.hidden && preferences.getAppDrag();
    const content = header.nextElementSibling as HTMLElement;
    content.style.height = heightOf(this.widgetConfig);
    if (this.widgetConfig.RESIZE_IND === 'N') content.style.resize = 'none';
  }

  protected override get toolNames(): string[] {
    return [...super.toolNames, 'maximise', 'close'];
  }

  /** What belongs to the view stands beside its title, and comes with it. */
  override showView(extraParams: Params): void {
    super.showView(extraParams);
    const element = this.getItem(0).getLayer();
    // The widget may have left the page by then.
    void import('./views/header').then(({ drawHeader }) => element.isConnected && drawHeader(this));
  }

  /** The view that the user saw last comes first. */
  override initiateWidget(scope: MultiView): void {
    const start = () => super.initiateWidget(scope);
    const viewId = this.widgetMD.MULTI_WIDGET_MD ? undefined : firstView(scope);
    if (!viewId || viewId === this.widgetMD.VIEW_ID) return start();
    void loadView(this.windowid, viewId).then((record) => {
      if (record?.VIEW_MD) [this.widgetMD, scope.viewId] = [record.VIEW_MD, viewId];
      start();
    });
  }

  override generateTools(names: string[]): HTMLElement {
    return toolElement(this, names, 5);
  }
}

const elementOf = ({ widgetID }: ToolCall): HTMLElement => document.getElementById(widgetID)!;
const isMaximised = (element: HTMLElement): boolean => element.matches(':popover-open');

/** The widget itself moves to the top of the page, so it keeps its rows, its filter and what was typed. */
function maximise(call: ToolCall): void {
  const element = elementOf(call);
  if (isMaximised(element)) return element.hidePopover();
  element.popover = 'manual';
  element.ontoggle = ({ target, newState }) => {
    if (target === element && newState === 'closed') element.popover = null;
  };
  element.onkeydown = ({ key }) => void (key === 'Escape' && isMaximised(element) && element.hidePopover());
  element.showPopover();
}

widgetListener.registerListener('maximise', maximise);
widgetListener.registerListener('close', (call: ToolCall) => {
  const element = elementOf(call);
  // Closing the large widget means: back to the others.
  if (isMaximised(element)) return element.hidePopover();
  element.dispatchEvent(new CustomEvent('closewidget', { bubbles: true }));
});
