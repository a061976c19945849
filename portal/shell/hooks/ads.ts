// The advertisements that the bank has chosen for the user, in the widget that is there for them.
import { entriesOf } from '../../../framework/core/lists';
import { PAVR, VWEH } from '../../../framework/core/registries';
import { getEntitledAdsList } from '../preferences';

VWEH.registerHandler('WGT_ADS', 'viewchange', () => {
  const ads = entriesOf(getEntitledAdsList().ALL_ADS);
  if (ads.length) PAVR.registerCustomAdsConfig('WGT_ADS', ads.map(String), 5000);
});
