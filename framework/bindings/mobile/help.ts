import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { openPanel } from './dialog';

widgetListener.registerListener('help', () => {
  const frame = html`<iframe class="vq-help" src="UnderConstruction.html" title=${frameworkText('LBL_TOOL_HELP')}></iframe>`;
  openPanel({ id: 'HELP_POPUP', label: frameworkText('LBL_TOOL_HELP'), content: frame });
});
