import type { View, ViewConfig } from '../../binding';
import { getTextFromBundle } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { workspaceMetadata } from '../../core/workspaces';
import { layer } from './layer';

/** A page of the web, which may be one of the bank's own; nothing for any other address. */
export function webAddress(text = ''): string | undefined {
  const base = new URL(getDomainUrl(), document.baseURI);
  const address = text && URL.canParse(text, base) ? new URL(text, base) : undefined;
  return address && /^https?:$/.test(address.protocol) ? address.href : undefined;
}

/** A page of someone else's inside a widget. It runs apart from the portal. */
export class iframeAndAds implements View {
  private readonly holder: HTMLElement;

  constructor(config: ViewConfig) {
    this.holder = this.constructIframeComponent(config);
    config.appendTO.append(this.holder);
  }

  constructIframeComponent({ md, widgetId }: ViewConfig): HTMLElement {
    const { VIEW_ID: id = '', FLD_DATA_SRC_ID, FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = id } = md;
    const holder = new layer({ eleType: 'div', class: 'vq-jqm-iframeContainer' });
    const src = webAddress(FLD_DATA_SRC_ID);
    if (!src) return holder.getLayer();
    const title = getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
    const height = `${Number(workspaceMetadata.getWidgetHtInPixels(widgetId)) || 400}px`;
    const sandbox = 'allow-scripts allow-forms allow-popups';
    holder.addLayer(new layer({ eleType: 'iframe', class: 'vq-jqm-iframe', id, src, sandbox, title, style: { height } }));
    return holder.getLayer();
  }

  reloadData(): void {
    const page = this.holder.querySelector('iframe');
    if (page) page.src = page.getAttribute('src')!;
  }

  /** Nothing of it could be written into a file. */
  isDataAvailable = (): boolean => false;
  destroy(): void {}
}
