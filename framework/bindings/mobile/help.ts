/*
 * Answers the `help` event by finding the help page for the widget's configuration and showing it
 * in a panel.
 */
import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { publishedPage } from '../../core/published';
import type { portlet } from '../../elements/widgets/frame';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { VWEC } from '../../views/multi-view';
import { openPanel } from './dialog';

widgetListener.registerListener('help', async ({ mvConf }: Partial<portlet>) => {
  const label = frameworkText('LBL_TOOL_HELP');
  // The event may come without a widget, as an empty object. The description is then undefined,
  // and the lookup still runs.
  const page = await publishedPage('help_files', mvConf?.describe(VWEC.HELP));
  // An empty `sandbox` keeps the page from running scripts or submitting forms.
  const content = html`<iframe class="vq-help" src=${page} title=${label} sandbox></iframe>`;
  openPanel({ id: 'HELP_POPUP', label, content });
});
