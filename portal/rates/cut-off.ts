// Shows until when payments in a currency leave on the same day.
import { TRB } from '../../framework/core/bundles';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { fill, refresh, say, tableIn } from './table';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'cutoffStoreId';
const TIMES = 'CUTOFF_TIMES';
/**
 * Serves both the first display and the refresh, so it reads the rows from opened(fm) on each call
 * instead of keeping them.
 */
const show = (fm: FormManager): void => fill(fm, opened(fm).CUTOFF_RATES);

defineWindow({
  formId,
  title: say('LBL_CUT-OFF_TIME'),
  bundleKey: TRB.CUSER,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [{ itemId: TIMES, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }],
  tools: { refresh: refresh(formId, show) },
  on: {
    vyrafterinitialized: { form: show },
    vyrexternalplugin: {
      // The key of this handler, the item in the window and the name given to tableIn have to be
      // the same id, which is why all three use TIMES.
      [TIMES]: (fm) =>
        tableIn(fm, TIMES, [
          { id: 'COD_CCY', label: say('LBL_CURRENCY') },
          { id: 'COD_CLRGCTRY', label: say('LBL_COUNTRY') },
          { id: 'TIM_VALCUTOFF', label: say('LBL_CUT-OFF_TIME') },
          { id: 'COD_TIMEZONE', label: say('LBL_TIME_ZONE') },
        ]),
    },
  },
  buttons: { [formId]: { CLOSE: [close] } },
});
