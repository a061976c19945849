// The advertisements that the bank has chosen for the user, in the widget that is there for them.
import { preferences } from '../../../framework/core/preferences';
import { PAVR, VWEH } from '../../../framework/core/registries';
import { decode } from '../../../framework/core/vyr';

VWEH.registerHandler('WGT_ADS', 'viewchange', () => {
  const { ALL_ADS = [] } = decode<{ ALL_ADS?: string[] }>(String(preferences.getPreference('ENTITLED_ADS_LIST') || '{}')) ?? {};
  if (ALL_ADS.length) PAVR.registerCustomAdsConfig('WGT_ADS', ALL_ADS, 5000);
});
