import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { publishedPage } from '../../core/published';
import type { portlet } from '../../elements/widgets/frame';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { VWEC } from '../../views/multi-view';
import { openPanel } from './dialog';

widgetListener.registerListener('help', async ({ mvConf }: Partial<portlet>) => {
  const file = mvConf?.describe(VWEC.HELP);
  // What no page of the bank explains, the app's own one does.
  const page = file ? await publishedPage('help_files', file) : 'UnderConstruction.html';
  const frame = html`<iframe class="vq-help" src=${page} title=${frameworkText('LBL_TOOL_HELP')}></iframe>`;
  openPanel({ id: 'HELP_POPUP', label: frameworkText('LBL_TOOL_HELP'), content: frame });
});
