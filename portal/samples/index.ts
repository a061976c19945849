// The bank's samples, which only exist at a desk. Their code loads with their widgets.
import { html } from 'lit';
import { VFLR, VWEH } from '../../framework/core/registries';
import { VWEC } from '../../framework/views/multi-view';
import { viewTemplates } from '../../framework/views/templates';

const load = () => import('./handlers');

for (const widget of ['WGT_GALLERY_CASH', 'WGT_GALLERY_VISIT', 'WGT_VIEW_ORG']) VWEH.registerHandler(widget, VWEC.INIT_APP, load);
VFLR.registerFiles({ GALLERY_BAR: load });
viewTemplates.set('gallery-status', (data) => {
  const place = document.createElement('div');
  void load().then(({ drawStatus }) => drawStatus(place, data));
  return html`${place}`;
});
