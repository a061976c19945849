import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { helpPage } from '../../core/help-page';
import { getDomainUrl } from '../../core/hybrid-config';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { openPanel } from './dialog';

widgetListener.registerListener('help', async () => {
  const label = frameworkText('LBL_TOOL_HELP');
  // The pages may lie in the phone, the help lies at the bank.
  const { href } = new URL(await helpPage(), getDomainUrl());
  openPanel({ id: 'HELP_POPUP', label, content: html`<iframe class="vq-help" src=${href} title=${label} sandbox></iframe>` });
});
