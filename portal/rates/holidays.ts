// The holidays of the bank, of a branch, or of the banks for a currency.
import { TRB } from '../../framework/core/bundles';
import { entriesOf } from '../../framework/core/lists';
import { askRows } from '../shell/ask';
import { fillList } from '../shell/choices';
import { firstOf, get } from '../shell/fields';
import { change, type Row, type Rule } from '../shell/form';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { fill, refresh, say, tableIn } from './table';
import { published } from '.';
import type { FormManager } from '../../framework/forms/manager';

const formId = 'holidaydataWindowId';
/**
 * Only the codes are needed here: the days are asked for with GRID_ACTION, not with the action
 * that loads the window's data.
 */
const [codes] = published[formId];
const DAYS = 'holiDayGridId';
/** The lists of calendars, and their names in the bank's answer. */
const lists = { selectCountryName: 'COUNTRY_LIST', selectBranchName: 'BRANCH_LIST', selectCurrencyName: 'CURRENCY_LIST' };
const fields = Object.keys(lists);

/**
 * Shows the days of the calendar chosen in one of the three lists. With none chosen it asks
 * nothing, and empties the table and the date. The choice is read again after the wait, so that a
 * slow answer can't replace the days of a calendar chosen later.
 */
async function showDays(fm: FormManager): Promise<void> {
  const chosen = firstOf(fm, ...fields);
  // The value in the list is made of two codes, and the bank gets the first: "AB$X" is sent as
  // "AB".
  const rows = chosen ? await askRows(codes, 'GRID_ACTION', { CAL_CODE: chosen.split('$')[0] }) : [];
  // The user has chosen another calendar meanwhile.
  if (firstOf(fm, ...fields) !== chosen) return;
  fill(fm, rows);
  // The date is taken from the first row, so a calendar without days shows none.
  change(fm, { set: { LAST_UPDATED: rows[0]?.LAST_UPDATE ?? '' } });
}

/** Choosing a calendar empties the other two lists. */
const only =
  (field: string): Rule =>
  (fm) => {
    // A list that has itself been emptied must leave the others alone, or it would clear the
    // choice made there.
    if (get(fm, field)) change(fm, { empty: fields.filter((other) => other !== field) });
    return showDays(fm);
  };

function offerCalendars(fm: FormManager): Promise<void> {
  for (const [field, list] of Object.entries(lists)) {
    const calendars = entriesOf<Row>(opened(fm)[list]);
    // Two codes are joined with "$" into one value, which showDays takes apart again.
    fillList(
      fm,
      field,
      calendars.map(({ CALENDAR_CODE, FIELD_CODE }) => `${CALENDAR_CODE}$${FIELD_CODE}`),
      calendars.map(({ DESCRIPTION }) => DESCRIPTION),
    );
  }
  return showDays(fm);
}

// The refresh gets showDays, not offerCalendars, so it doesn't fill the lists again.
defineWindow({
  formId,
  title: say('LBL_HOLIDAY_VIEW_REF_DATA'),
  bundleKey: TRB.CUSER,
  bar: { CLOSE: say('LBL_CLOSE') },
  items: [
    ...fields.map((itemId) => ({ itemId, itemType: 'COMBO', includeSelectInd: 'Y' as const })),
    { itemId: DAYS, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LAST_UPDATED', itemType: 'STATIC_DATE' },
  ],
  tools: { refresh: refresh(formId, showDays) },
  on: {
    vyrafterinitialized: { form: offerCalendars },
    vyrexternalplugin: {
      [DAYS]: (fm) =>
        tableIn(fm, DAYS, [
          { id: 'HOLIDAY_DATE', label: say('LBL_DATE'), isDate: true },
          { id: 'HOLIDAY_DESC', label: say('LBL_HOLIDAY') },
        ]),
    },
    vyrchange: Object.fromEntries(fields.map((field) => [field, only(field)])),
  },
  buttons: { [formId]: { CLOSE: [close] } },
});
