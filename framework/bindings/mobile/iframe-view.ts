import type { View, ViewConfig } from '../../binding';
import { workspaceMetadata } from '../../core/workspaces';
import { layer } from '../../elements/widgets/layer';

/** A page of someone else's inside a widget. It runs apart from the portal, and only pages of the web are shown. */
export class iframeAndAds implements View {
  constructor(config: ViewConfig) {
    config.appendTO.append(this.constructIframeComponent(config));
  }

  constructIframeComponent({ md, widgetId }: ViewConfig): HTMLElement {
    const { VIEW_ID: id = '', FLD_DATA_SRC_ID: src = '' } = md;
    const holder = new layer({ eleType: 'div', class: 'vq-jqm-iframeContainer' });
    if (!/^https?:\/\//i.test(src)) return holder.getLayer();
    const height = `${Number(workspaceMetadata.getWidgetHtInPixels(widgetId)) || 400}px`;
    const sandbox = 'allow-scripts allow-forms allow-popups';
    holder.addLayer(new layer({ eleType: 'iframe', class: 'vq-jqm-iframe', id, src, sandbox, title: id, style: { height } }));
    return holder.getLayer();
  }

  reloadData(): void {}
  isDataAvailable = (): boolean => true;
  destroy(): void {}
}
