// A calendar of the days on which a country's banks are closed.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { CommManager } from '../../framework/core/message-bus';
import { toDateText } from '../../framework/forms/formats';
import { published } from '../rates';
import { askRows, showFailure, text } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm } from '../shell/form';
import { getLoggedInUserCountryCode, getLoggedInUserCountryName, getWeekEndList } from '../shell/preferences';
import type { DayMark } from '../../framework/forms/date-rules';

const [codes] = published.holidaydataWindowId;
const NEWS = 'showHolidays';
const say = (key: string): string => text(key, TRB.CUSER);

/** The calendar. It shows the holidays of the country about which it is told. */
function drawCalendar(country: string): HTMLElement {
  // The keys are dates as the bank writes them. `markOf` finds a day only if `toDateText` gives
  // exactly the same text.
  const holidays = new Map<string, string>();
  let shown = '';
  // A holiday goes before a weekend: one on a Saturday is marked with its description. The weekend
  // list holds numbers as `getDay` counts them, from 0 for Sunday.
  const markOf = (day: Date): DayMark | undefined => {
    const holiday = holidays.get(toDateText(day));
    if (holiday) return { kind: 'holiday', text: holiday };
    return getWeekEndList().includes(day.getDay()) ? { kind: 'weekend', text: say('LBL_WEEK_END') } : undefined;
  };
  const month = binding().makeMonth?.({ label: say('LBL_HOLIDAY_VIEW_REF_DATA'), markOf });

  // The choice is a name and a code: "Malta||MT" gives MT. Without a code nothing happens. `shown`
  // is set before the request, so the same country isn't asked for twice and a late answer for
  // another one can be told apart.
  async function show(chosen: unknown): Promise<void> {
    const code = String(chosen).split('||')[1];
    if (!code || code === shown) return;
    shown = code;
    try {
      const rows = await askRows(codes, 'GRID_ACTION', { CAL_CODE: code });
      // The user has chosen another country meanwhile.
      if (shown !== code) return;
      // The map is refilled, not replaced, because `markOf` reads this one. The month is drawn
      // again after that.
      holidays.clear();
      for (const { HOLIDAY_DATE, HOLIDAY_DESC } of rows) holidays.set(HOLIDAY_DATE, HOLIDAY_DESC);
      month?.show();
    } catch (error) {
      // Forgets the country, so that choosing it again asks the bank again. If another was chosen
      // meanwhile, that one must stay.
      if (shown === code) shown = '';
      showFailure(error);
    }
  }
  // Later choices come as events, the first one as the argument. Should both name the same
  // country, `show` ignores the second.
  CommManager.registerHandler(NEWS, 'HolidayCalender', undefined, (chosen) => void show(chosen));
  void show(country);
  return month?.element ?? document.createElement('div');
}

defineForm({
  formId: 'HOLIDAY_CALENDER_FORM',
  on: {
    vyrpreinitialize: {
      form: (fm) => change(fm, { set: { COUNTRY: `${getLoggedInUserCountryName()}||${getLoggedInUserCountryCode()}` } }),
    },
    vyrchange: { COUNTRY: (_fm, country) => CommManager.raiseEvent(NEWS, country) },
    vyrexternalplugin: { CALENDAR: (fm) => drawCalendar(get(fm, 'COUNTRY')) },
  },
});
