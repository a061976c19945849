/*
 * Makes widgets from their requests and keeps the page's icon bar in step with them.
 * initiateWidget builds the object through a registered factory, or as a MultiView, and then adds
 * an icon to the bar. The bar is looked up by ID at each use and may be absent, in which case
 * icons are skipped. The remaining functions return to the default view and rebuild the bar with
 * its master icon.
 */
import { PRB } from '../../core/bundles';
import { CompManager } from '../../core/component';
import { LOGGER } from '../../core/logger';
import { workspaceMetadata, type WidgetRecord } from '../../core/workspaces';
import { MultiView } from '../../views/multi-view';
import { appRegisterMap } from '../../views/widget-loader';
import type { workspaceContainer } from './workspaces';

/** The bar of icons that a page may show for its widgets. */
interface Catalogue {
  addItem(icon: object): void;
  removeAll(destroy?: boolean): void;
  doLayout?(): void;
}
const catalogue = () => CompManager.getCmp('WIDGET_CATALOGUE') as Catalogue | undefined;

/**
 * LABEL is written by initiateWidget when there is a bundle key; the icon takes its text from it.
 */
export type WidgetRequest = Pick<WidgetRecord, 'WIDGET_ID' | 'WIDGET_BUNDLE_KEY' | 'WGT_TITLE'> & {
  isClosed?: boolean;
  height?: number;
  LABEL?: string;
};
interface Widget {
  isContainer?: boolean;
  mv?: { mvh?: object; add?(header: object): void; doLayout?(): void };
  setParentHeight?(pixels: number): void;
}

/**
 * An open widget gets an icon as well, but a hidden one; it is visible only when isClosed is
 * exactly true.
 */
const addIconToCatalog = ({ WIDGET_ID, LABEL, isClosed }: WidgetRequest): void =>
  catalogue()?.addItem({ xtype: 'telvori-catalog-icon', itemId: WIDGET_ID, iconCls: WIDGET_ID, label: LABEL, hidden: isClosed !== true });

function makeWidget(config: WidgetRequest): Widget {
  // The MultiView stands in both when no factory is registered and when the factory returns
  // nothing.
  const widget = (appRegisterMap.get(config.WIDGET_ID)?.(config) ?? new MultiView({ widgetId: config.WIDGET_ID })) as Widget;
  if (config.height) widget.setParentHeight?.(config.height);
  // A container is left alone; for others, the header is added before the layout is done, so that
  // the layout includes it.
  if (!widget.isContainer && widget.mv?.mvh) {
    widget.mv.add?.(widget.mv.mvh);
    widget.mv.doLayout?.();
  }
  return widget;
}

/** Makes a widget's object; for a closed one only its icon. */
export function initiateWidget(config: WidgetRequest): Widget | undefined {
  try {
    // If this throws, the icon isn't added either, and the caller gets undefined, the same answer
    // as for a closed widget.
    const widget = config.isClosed === true ? undefined : makeWidget(config);
    const { WIDGET_BUNDLE_KEY: bundle, WGT_TITLE: title = '' } = config;
    // Changes the caller's object, and must come before the icon that reads the label.
    if (bundle) config.LABEL = PRB.getBundleValue(bundle, title);
    addIconToCatalog(config);
    return widget;
  } catch (error) {
    LOGGER.error('A widget cannot be made', error);
    return undefined;
  }
}

type Selectable = { evaluator?: { doSelect(view: object): boolean } };

/** Whether the workspace's default widget could show its default view again. */
export function loadDefaultApp(): boolean {
  const container = (workspaceMetadata.getCurrentWorkspace() as workspaceContainer | undefined)?.getWidgetContainer();
  const view = container?.defaultWidget && container.appMVRegistry.getWidget(container.defaultWidget)?.getViewObj();
  // A missing container, widget, view or evaluator ends up as false.
  return (view && (view as Selectable).evaluator?.doSelect(view)) || false;
}

export function reloadWidgetCatalog(): void {
  const bar = catalogue();
  if (!bar) return;
  // Comes before the layout check, so outside the CARD layout the bar is left empty.
  bar.removeAll(true);
  if (workspaceMetadata.getApplicationLayout() !== 'CARD') return;
  bar.addItem({
    xtype: 'telvori-catalog-icon',
    itemId: 'MASTER_ICON',
    iconCls: 'master',
    hidden: false,
    scale: 'large',
    label: PRB.getFWBundleValue('LBL_MASTER_LABEL'),
    // The manager is looked up at the tap, not when the icon is made.
    handler: () => (workspaceMetadata.getWorkspaceManager() as { activate?(id: string): void } | undefined)?.activate?.('MASTER_PANEL'),
  });
  bar.doLayout?.();
}
