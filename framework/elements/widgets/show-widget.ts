import { render } from 'lit';
import type { WidgetRecord } from '../../core/workspaces';
import { registerShown } from '../../views/shown-widgets';
import { Apps, type AppsConfig } from '../../views/widget-loader';
import { offerRetry, waiting } from '../states';
import { frameOf } from './frame';

interface Options extends Pick<AppsConfig, 'extraParams' | 'extraParamsHandler' | 'workspaceID'> {
  /** Told the widget's title as soon as it is known. */
  titled?(title: string): void;
}

/** One widget in an element that nobody else fills: a window, a tab, a part of a form. Without its header, unless the record wants it. */
export function showWidget(place: HTMLElement, widget: WidgetRecord, { titled, ...options }: Options = {}): Apps {
  render(waiting(), place);
  const wasInPage = place.isConnected;
  return new Apps({
    ...options,
    widgetConfig: { WGT_HEADER_IND: 'N', BLOCK_POSITION: 'CENTER', ...widget },
    widgetContainer: {
      appendChild({ PORTLET, scope }) {
        if (!PORTLET || !scope) return place.replaceChildren();
        // The user is elsewhere by now.
        if (wasInPage && !place.isConnected) return PORTLET.leave?.();
        const frame = PORTLET.getItem(0).getLayer();
        place.replaceChildren(frame);
        titled?.(frameOf(frame)!.title);
        // Only a part of a workspace is registered: a window may show a widget that stands in the workspace as well.
        if (options.workspaceID) registerShown(PORTLET.windowid, scope);
        PORTLET.initiateWidget(scope);
      },
      showFailure: (_, retry) => offerRetry(place, retry),
    },
  });
}
