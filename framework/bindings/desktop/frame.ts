import type { Params } from '../../binding';
import { preferences, systemPreferences } from '../../core/preferences';
import { ajax } from '../../core/request';
import { emptyFn } from '../../core/vyr';
import type { WidgetRecord } from '../../core/workspaces';
import { frameOf, portlet } from '../../elements/widgets/frame';
import { toolElement } from '../../elements/widgets/frame-tools';
import { showLastingActions } from '../../elements/widgets/row-actions';
import { widgetListener, type ToolCall } from '../../elements/widgets/widget-listener';
import type { MultiView } from '../../views/multi-view';
import { firstView, loadView } from '../../views/view-choice';
import type { Apps } from '../../views/widget-loader';
import { backToPlace, maximise } from './maximise';
import { formTool } from './toolbar';
import { drawHeader } from './views/header';

/** As the style sheet draws them: a list's rows, and what stands above and below these. */
const [row, headAndFoot] = [32, 66];

/** The bank may say how high a widget is, in pixels or in rows. Without a word from it the content decides. */
function heightOf({ WIDGET_PXL_HT: pixels, NO_OF_ROWS: rows }: WidgetRecord): string {
  const { getDefaultWidgetMinHeight: least, getDefaultWidgetMaxHeight: most } = systemPreferences;
  if (Number(pixels)) return `clamp(${least()}px, ${Number(pixels)}px, ${most()}px)`;
  return Number(rows) ? `${Number(rows) * row + headAndFoot}px` : '';
}

/** A widget's frame on the desktop. It can fill the window; in a layout it can also be moved and closed. */
export class desktopFrame extends portlet {
  override initialize(): void {
    super.initialize();
    const header = this.getItem(1).getLayer();
    header.draggable = this.isArrangeable && !header.hidden && preferences.getAppDrag();
    const content = header.nextElementSibling as HTMLElement;
    content.style.height = heightOf(this.widgetConfig);
    if (this.widgetConfig.RESIZE_IND === 'N') content.style.resize = 'none';
  }

  /** Once it has left the page it has lost its members. */
  private get isInUse(): boolean {
    return Boolean(this.widgetConfig);
  }

  private get isArrangeable(): boolean {
    return Boolean((this.viewConf as Apps).widgetContainer.isArrangeable);
  }

  /** Apps come with the login, and are never asked for again. */
  private get canRefresh(): boolean {
    return this.widgetMD.FLD_VIEW_TYPE !== 'APP';
  }

  protected override get toolNames(): string[] {
    const ofLayout = this.isArrangeable ? [...(preferences.getAppDrag() ? ['move'] : []), 'maximise', 'close'] : ['maximise'];
    // A container's own record names no tools.
    const own = this.widgetMD.MULTI_WIDGET_MD ? ['collapse'] : super.toolNames.filter((tool) => tool !== 'refresh' || this.canRefresh);
    return [...own, ...formTool(this.widgetMD), ...ofLayout];
  }

  /** What belongs to the view stands beside its title, and comes with it. */
  override showView(extraParams: Params): void {
    Object.assign(extraParams, this.viewPlace);
    super.showView(extraParams);
    const element = this.getItem(0).getLayer();
    showLastingActions(element, this.widgetMD, this.viewConf);
    drawHeader(this);
  }

  /** The view that the user saw last comes first. */
  override initiateWidget(scope: MultiView): void {
    const start = () => super.initiateWidget(scope);
    const viewId = this.widgetMD.MULTI_WIDGET_MD ? undefined : firstView(scope);
    if (!viewId || viewId === this.widgetMD.VIEW_ID) return start();
    void loadView(this.windowid, viewId).then((record) => {
      if (!this.isInUse) return;
      if (record?.VIEW_MD) [this.widgetMD, scope.viewId] = [record.VIEW_MD, record.VIEW_MD.VIEW_ID!];
      start();
    });
  }

  override generateTools(names: string[]): HTMLElement {
    return toolElement(this, names, systemPreferences.getToolsAsLinearFlag() === 'Y' ? Infinity : 5);
  }

  override setCollapsedState(collapsed: boolean): void {
    super.setCollapsedState(collapsed);
    this.tellLayout('collapsewidget');
  }

  /** A list keeps its place and how the user arranged it. */
  override refresh(extraParams: Params): void {
    const { viewObj } = this.viewConf;
    if (viewObj) viewObj.reloadData({ REFRESH_DATA: 'Y' });
    else super.refresh(extraParams);
  }

  /** Has the bank drop the rows that it may have kept for this widget alone. */
  override leave(): void {
    const { FLD_IS_DATA_CACHED, FLD_DATA_CACHE_SCOPE, PRODUCT_CODE, SUB_PRODUCT_CODE, FUNCTION_CODE, VIEW_ID } = this.widgetMD;
    const isKept = FLD_IS_DATA_CACHED === 'Y' && FLD_DATA_CACHE_SCOPE === 'INSTANCE';
    if (isKept)
      ajax({
        params: {
          INPUT_ACTION: 'CLEAR_EHCACHE_DATA_ACTION',
          PRODUCT_NAME: PRODUCT_CODE,
          INPUT_SUB_PRODUCT: SUB_PRODUCT_CODE,
          INPUT_FUNCTION_CODE: FUNCTION_CODE,
          WIDGET_ID: this.windowid,
          VIEW_ID,
          PAGE_CODE_TYPE: 'VDF_CODE',
          __LISTVIEW_REQUEST: 'Y',
        },
        // Without an answer the bank keeps the rows too long, which harms nobody.
        failure: emptyFn,
      });
    super.leave();
  }

  tellLayout(event: 'movewidget' | 'closewidget' | 'collapsewidget'): void {
    this.getItem(0)
      .getLayer()
      .dispatchEvent(new CustomEvent(event, { bubbles: true }));
  }
}

const elementOf = ({ frame, widgetID }: ToolCall): HTMLElement => frame?.getItem(0).getLayer() ?? document.getElementById(widgetID)!;

widgetListener.registerListener('maximise', (call: ToolCall) => {
  const element = elementOf(call);
  const frame = frameOf(element);
  // Of a collapsed one there would be nothing to see.
  if (frame?.isCollapsed) frame.setCollapsedState(false);
  maximise(element);
});
widgetListener.registerListener('move', (call: ToolCall) => (frameOf(elementOf(call)) as desktopFrame).tellLayout('movewidget'));
widgetListener.registerListener('close', (call: ToolCall) => {
  const element = elementOf(call);
  // Closing the large widget means: back to the others.
  if (!backToPlace(element)) (frameOf(element) as desktopFrame).tellLayout('closewidget');
});
