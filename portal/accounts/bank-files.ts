// Exports account data in the formats of other programs. The bank describes these tools above one of its lists.
import { binding } from '../../framework/core/binding';
import { VACTH } from '../../framework/core/registries';
import type { Params, View } from '../../framework/binding';
import type { ViewRecord } from '../../framework/views/metadata';

interface Pressed extends ViewRecord {
  isDataAvailable: boolean;
  baseParams?: Params;
}

for (const format of ['MT940', 'VARPT'] as const) {
  VACTH.registerHandler(format, async ({ isDataAvailable, baseParams = {}, VIEW_MD: md = {} }: Pressed) => {
    const { tellText } = await import('../../framework/forms/dialogs');
    if (!isDataAvailable) return tellText('NO_DATA_MSG');
    const view = { source: { params: () => baseParams } } as unknown as View;
    binding().requestFile?.({ format, widgetId: String(baseParams.WIDGET_ID ?? md.WIDGET_ID ?? ''), md, view });
  });
}
