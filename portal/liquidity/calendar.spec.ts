/*
 * Checks that nobody approves or overwrites calendar days that they haven't seen, and how the
 * window takes unusual replies. One user works the window through `screen`, while requests sent to
 * the bank directly change the calendar between opening the window and pressing a button. Rows are
 * read afresh from the bank's widgets or kept on purpose, since the row given to openCalendar
 * affects what is later sent.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { answers, logIn, says, shows } from '../test-bank';
import { openCalendar } from './calendar';

const codes = { PRODUCT_NAME: 'LQDY', INPUT_SUB_PRODUCT: 'SWPS', INPUT_FUNCTION_CODE: 'LQCLVW', PAGE_CODE_TYPE: 'SWPCAL_DETAIL_VIEW' };

test('only the days that an approver has read are approved, whatever their maker has sent since', async () => {
  const phone = await logIn('KARIM');
  const maker = phone.another();
  await maker.login('AMIRA');
  const save = (...days: string[]) =>
    maker.ask('LIB_SAVE', {
      ...codes,
      JSON_DATA: JSON.stringify({ CAL_CODE: 'MONTHSTART', CAL_DESC: 'Pay days', DATES: days.map((SWP_DT) => ({ SWP_DT })) }),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    });
  const waiting = async () => (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_SWPCAL_PENDING' })).response.value.ALL_RECORDS;

  await save('15/01/2028');
  await openCalendar((await waiting())[0], 'DETAIL');
  await shows('sweep_ManageCalendarWin');
  // The window still holds only the 15th, which is what the approval names, while the bank now has
  // the 15th and the 16th.
  await save('15/01/2028', '16/01/2028');
  screen.press('AUTHORIZE');
  await says('changed this transaction meanwhile');
  expect(await waiting()).toHaveLength(1);

  screen.container?.close();
  await openCalendar((await waiting())[0], 'DETAIL');
  await shows('sweep_ManageCalendarWin');
  screen.press('AUTHORIZE');
  await vi.waitFor(async () => expect(await waiting()).toEqual([]));
});

test('a calendar opens as the bank has it, not as in an older list, and can’t undo somebody else’s change', async () => {
  const phone = await logIn('AMIRA');
  const rows = async () => (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_SWPCAL_MANAGE' })).response.value.ALL_RECORDS;
  const [old] = await rows();
  const addDay = async (day: string) => {
    // Opens from the oldest row each time. What the bank has replaces its fields, otherwise the
    // second save would drop the 15th.
    await openCalendar(old);
    await shows('sweep_ManageCalendarWin');
    screen.form.additionalConfig.days.add(day);
  };
  const other = phone.another();
  await other.login('KARIM');
  const approveIt = () =>
    vi.waitFor(async () => {
      // As long as the saved change hasn't arrived, the list is empty and unpacking its first row
      // throws, so waitFor tries again.
      const [{ CAL_CODE, DATES }] = (await other.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_SWPCAL_PENDING' })).response.value.ALL_RECORDS;
      await other.ask('LIB_AUTH', { ...codes, CAL_CODE, DATES: DATES.join(',') });
    });

  for (const day of ['15/01/2028', '16/01/2028']) {
    await addDay(day);
    screen.press('SAVE');
    await approveIt();
  }
  const [{ DATES, ...now }] = await rows();
  expect(DATES).toEqual([...old.DATES, '15/01/2028', '16/01/2028']);

  await addDay('18/01/2028');
  const second = phone.another();
  await second.login('LAYLA');
  const JSON_DATA = JSON.stringify({ ...now, DATES: [{ SWP_DT: '17/01/2028' }] });
  await second.ask('LIB_SAVE', { ...codes, JSON_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  screen.press('SAVE');
  await says('waits for approval');
});

test('days that were sent from another window aren’t lost when this one sends its own', async () => {
  const phone = await logIn('AMIRA');
  const [calendar] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_SWPCAL_MANAGE' })).response.value.ALL_RECORDS;
  await openCalendar(calendar);
  await shows('sweep_ManageCalendarWin');
  const JSON_DATA = JSON.stringify({ ...calendar, DATES: [{ SWP_DT: '15/01/2028' }] });
  // The same user sends this, but the version that the open window has read is now old, so its
  // save is refused instead of replacing the 15th.
  await phone.ask('LIB_SAVE', { ...codes, JSON_DATA, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  screen.press('SAVE');
  await says('changed since you opened it');
});

test('an approver whose approval of a calendar isn’t taken reads why, where the bank says it as after a change', async () => {
  await logIn('KARIM');
  answers('LIB_AUTH', () => ({ error: 'ERR_MAXFORWARD_DATE_CHK' }));
  await openCalendar({ CAL_CODE: 'MONTHSTART', CAL_STATUS: 'New' }, 'DETAIL');
  await shows('sweep_ManageCalendarWin');
  screen.press('AUTHORIZE');
  await says('too far ahead');
  // approve throws, so the close step after it doesn't run and the window stays.
  await shows('sweep_ManageCalendarWin');
});

test('a calendar’s only day may come without a list around it', async () => {
  await logIn();
  // The reply has no CALENDAR, so the days come from the row.
  answers('VIEW_INIT_ACTION', ({ CURRENT_BUSINESS_DATE }) => ({ CURRENT_BUSINESS_DATE }));
  // Without asList, the Set would take this text apart into single characters such as '1' and '/'.
  await openCalendar({ CAL_CODE: 'PAYDAY', DATES: '15/01/2028' });
  await shows('sweep_ManageCalendarWin');
  expect([...screen.form.additionalConfig.days]).toEqual(['15/01/2028']);
});
