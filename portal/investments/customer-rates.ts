// The rates that the bank gives this company.
import { TRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { print } from '../rates/table';
import { ask, request, showFailure, told } from '../shell/ask';
import { change, join, type Row, type Rule } from '../shell/form';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { chosenValues, levelsWith, rateCard, selection, showRates } from './offer';
import { say } from './windows';
import { depositCodes } from '.';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'productRateCardWinId';
const codes = { ...depositCodes('BOKING'), page: 'INVST_CUST_PROD_RATE', name: TRB.INVST };
/**
 * The one list feeds the combo boxes, the values sent to the bank and the change handlers, so a
 * field added here reaches them all.
 */
const levels = levelsWith('CCY_CD');
const { on, begin, chosen, shown } = selection(levels);

/**
 * Notes the chosen values as text before asking, to recognise a late answer afterwards. While no
 * offer fits the choice, the bank isn't asked, and the empty reply clears the table and
 * LAST_UPDATE.
 */
const askRates = async (fm: FormManager): Promise<void> => {
  const offer = chosen(fm);
  const asked = JSON.stringify(chosenValues(fm, levels));
  const reply = offer ? await ask<Row>(codes, 'GET_RATE_CARD', { ...chosenValues(fm, levels), PU_CODE: offer.PU_CD }) : {};
  // If a value changed during the wait, this answer belongs to an older choice. Without this line
  // a slow reply could overwrite the rates of the newer one.
  if (JSON.stringify(chosenValues(fm, levels)) !== asked) return;
  showRates(fm, reply.RATE_DATA);
  change(fm, { set: { LAST_UPDATE: reply.LAST_UPDATE ?? '' } });
};
/**
 * Runs once the first request has answered. Without a list of countries there is nothing to choose
 * from, so the form closes and an error is told.
 */
const start: Rule = async (fm, reply: Row = {}) => {
  if (reply.ENTL_COUNTRY_LIST) return begin(fm, reply.ENTL_COUNTRY_LIST);
  VYRFORMCONTAINER.closeForm(fm);
  await told({ dialogType: 'ERROR', title: say('LBL_ERROR'), message: say('NO_DATA_MSG') });
};

// The handlers come in three parts: loading, those of the shared selection, and a new request for
// rates whenever a level changes.
defineWindow({
  formId,
  title: say('CUSTOMER_RATE'),
  bundleKey: TRB.INVST,
  width: 810,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    ...levels.map(([itemId]) => ({ itemId, itemType: 'COMBO', includeSelectInd: 'Y' as const })),
    { itemId: 'RATECARD_ID', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LAST_UPDATE', itemType: 'STATIC_DATE' },
  ],
  shown,
  tools: { refresh: (fm: FormManager) => void askRates(fm).catch(showFailure), print: print('RATECARD_ID') },
  help: 'Customer_Rates_Help.htm',
  on: join(
    {
      vyrpremodelload: {
        form: () => request(codes, 'INIT_REF_RATE_ACTION', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), RATE_CARD_DETAILS: 'Y' }),
      },
      vyrpostmodelload: { form: start },
      vyrexternalplugin: { RATECARD_ID: (fm) => Object.assign(rateCard(fm), { id: 'RATECARD_ID' }) },
    },
    on,
    { vyrchange: Object.fromEntries(levels.map(([field]) => [field, askRates])) },
  ),
  buttons: { [formId]: { CLOSE: [close] } },
});
