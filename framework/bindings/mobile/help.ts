import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { helpPage } from '../../core/help-page';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { openPanel } from './dialog';

widgetListener.registerListener('help', async () => {
  const label = frameworkText('LBL_TOOL_HELP');
  const address = await helpPage();
  openPanel({ id: 'HELP_POPUP', label, content: html`<iframe class="vq-help" src=${address} title=${label} sandbox></iframe>` });
});
