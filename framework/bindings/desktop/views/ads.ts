/*
 * Shows advertisement pages in a sandboxed frame and moves on to the next by a timer. The
 * constructor does all the work: it picks the addresses, draws the first page and starts the timer
 * only for two or more. The owner must call destroy, or the timer goes on drawing.
 */
import { html, render } from 'lit';
import type { View, ViewConfig } from '../../../binding';
import { PLCR } from '../../../core/component-registry';
import { PAVR } from '../../../core/registries';
import { getTextFromBundle } from '../../../core/bundles';
import { nothingHere } from '../../../elements/states';
import { webAddress } from '../../../elements/widgets/iframe-view';

const usualInterval = 5000;

/** Pages of advertisements, one after the other. They run apart from the portal. */
class AdsView implements View {
  private readonly timer: number;

  constructor({ appendTO, md, widgetId }: ViewConfig) {
    const { adsUrlList = [], adsInterval } = PAVR.getCustomAdsConfig(widgetId);
    const { FLD_DATA_SRC_ID: usual = '', FLD_BUNDLE_KEY = '', VIEW_DISPLAY_NM = '' } = md;
    // The view's own address counts only where the list is empty, not where all its entries turn
    // out unusable.
    const pages = (adsUrlList.length ? adsUrlList : [usual]).map(webAddress).filter((page) => page !== undefined);
    const title = getTextFromBundle(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM);
    const show = (page: string) =>
      render(html`<iframe class="ads" title=${title} src=${page} sandbox="allow-scripts allow-popups"></iframe>`, appendTO);
    if (pages.length) show(pages[0]);
    else render(nothingHere(), appendTO);
    // Moves on only when a page is really changed: three pages show as 0, 1, 2, 0.
    let at = 0;
    this.timer =
      pages.length < 2
        ? 0
        : window.setInterval(() => {
            // The page stays while the user looks into it.
            if (!appendTO.matches(':hover, :focus-within')) show(pages[++at % pages.length]);
          }, adsInterval || usualInterval);
  }

  reloadData(): void {}
  isDataAvailable = (): boolean => false;

  destroy(): void {
    clearInterval(this.timer);
  }
}

PLCR.registerCmp({ COMP_TYPE: 'ADS' }, AdsView);
