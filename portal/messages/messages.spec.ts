/*
 * Runs the portal's alerts, mail and subscriptions against a test bank, from the user's action to
 * what the bank then has. Some tests speak to the bank directly through a phone, with a second or
 * third user logged in beside the first, as one user's decision causes another's alert. Others
 * open a form or window and drive it through `screen`, waiting with shows and says for what
 * appears. Where a bank answers differently, answers replaces or changes the reply to one action,
 * and connection loses answers. Each test logs in first.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { VMHR, VWEH } from '../../framework/core/registries';
import { ListSource } from '../../framework/views/list-data';
import { MultiView, VWEC } from '../../framework/views/multi-view';
import { openForm } from '../shell/open';
import { answers, connection, logIn, says, shows } from '../test-bank';
import type { Phone } from '../../sandbox/portal/test-client';
import '../liquidity';
import '.';

const page = { PAGE_CODE_TYPE: 'ALERTSUMMARY_LIST_VIEW' };
const alertsOf = async (phone: Phone, WIDGET_ID = 'ALERT_LIST_VIEW') =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, limit: '50' })).response.value.ALL_RECORDS as Record<string, string>[];
/**
 * Acts on a payment as the user of the given phone. The version must be the one that the payment
 * has by then: 1 at first, and 2 for the deletion that follows a rejection below. The reason goes
 * along with every action, though just the title of the rejection repeats it.
 */
const move = (phone: Phone, INPUT_ACTION: string, TXN_REF_NUM: string, INPUT_VER_NO = '1') =>
  phone.ask(INPUT_ACTION, {
    PAGE_CODE_TYPE: 'ACTVY_LIST_VIEW',
    OD_REJECT_REASON: 'Not ours',
    SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO }] }),
    JSON_DATA: '{"PARAM2":"123456"}',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });

test.each([
  ['rejects it', 'REJECT_TXN', 'T000002', 'High', '8,740.60 EUR to Anatolia Packaging was rejected: Not ours'],
  ['approves it', 'AUTH_TXN', 'T000002', 'Medium', '8,740.60 EUR to Anatolia Packaging is approved'],
  ['releases it', 'TXN_SEND', 'T000005', 'Medium', '1,150.00 EUR to City Power is released'],
])(
  'the maker of a payment gets an alert when somebody %s; urgent alerts show until they are closed',
  async (_, action, reference, SEVERITY, MSG_TITLE) => {
    const amira = await logIn();
    const karim = amira.another();
    await karim.login('KARIM');
    await move(karim, action, reference);
    // The empty rest proves that there is exactly one alert, so the maker isn't told twice and has
    // no older alerts.
    const [news, ...others] = await alertsOf(amira);
    expect([news, others]).toMatchObject([{ SEVERITY, MSG_TITLE, READ_FLAG: 'false' }, []]);
    const urgent = async () => (await amira.ask('UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION', page)).response.value.ALL_RECORDS.length;
    // Of the three cases the rejection alone is of high severity, so it gives 1 and the others 0.
    expect(await urgent()).toBe(SEVERITY === 'High' ? 1 : 0);
    // This is what closing the alerts at the foot of the screen sends. With a single alert, the
    // joined ids are just its MSG_ID.
    await amira.ask('UPDATE_STATUS_ACTION', { ...page, MSG_IDS: news.MSG_ID });
    expect(await urgent()).toBe(0);
  },
);

test('the alert about a rejected payment stays urgent until its maker has dealt with it', async () => {
  const amira = await logIn();
  const karim = amira.another();
  await karim.login('KARIM');
  const urgent = async () => (await amira.ask('UNREAD_UNPOPPEDUP_HIGHALERT_FETCH_ACTION', page)).response.value.ALL_RECORDS.length;
  await move(karim, 'REJECT_TXN', 'T000002');
  expect(await urgent()).toBe(1);
  // Nobody has closed or read the alert here. That the count still falls to 0 shows that dealing
  // with the payment is enough.
  await move(amira, 'DEL_TXN', 'T000002', '2');
  expect(await urgent()).toBe(0);
});

test('an alert that asks for an approval disappears once others have approved', async () => {
  const amira = await logIn();
  const [karim, layla] = [amira.another(), amira.another()];
  await Promise.all([karim.login('KARIM'), layla.login('LAYLA')]);
  // Finds the alert by the amount in its title. It has to stay in the list and turn from unread to
  // read: if it were gone, this would give undefined and the last check would fail.
  const asked = async () => (await alertsOf(layla)).find(({ MSG_TITLE }) => MSG_TITLE.includes('8,740.60'))?.READ_FLAG;
  expect(await asked()).toBe('false');
  await move(karim, 'AUTH_TXN', 'T000002');
  expect(await asked()).toBe('true');
});

test('an alert also tells what its list knows, where the bank only answers its text', async () => {
  const karim = await logIn('KARIM');
  const [data] = await alertsOf(karim);
  // The reply has the text and nothing else, so the product and the time that are checked below
  // can only come from the row of the list.
  answers('GET_ALERT_DETAIL_MESSAGE', () => ({ response: { value: { ALL_RECORDS: [{ DETAIL_MESSAGE: 'Please decide.' }] } } }));
  void VMHR.executeHandler('ALERT_VIEW_DETAIL', { record: { data } });
  await shows('CONT_ALERT_MESSAGE');
  expect(screen.form.getModelData()).toMatchObject({ PRODUCT: 'Payments', DATE_TIME: data.DATE_TIME });
  expect(screen.container!.config.items.map(({ text }) => text)).toEqual(['Delete this alert', 'Close']);
});

test('a structure can be approved from its alert, where the bank only answers what its form had sent, and the status above that', async () => {
  const karim = await logIn('KARIM');
  const [data] = await alertsOf(karim);
  const DETAIL = { INPUT_PRODUCT: 'LQDY', INPUT_SUB_PRODUCT: 'SWPS', INPUT_FUNCTION_CODE: 'CRSTRC', INPUT_VER_NO: '1' };
  // Keeps the bank's own reply and adds DETAIL beside it, whereas the next line replaces a reply
  // altogether. Both must be in place before the alert opens.
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL }));
  answers('VIEW_GET_TXN', () => ({ STRUC_DATA: { INSTR_LIST: [] } }));
  void VMHR.executeHandler('ALERT_VIEW_DETAIL', { record: { data } });
  await shows('CONT_ALERT_MESSAGE');
  screen.press('AUTHORIZE');
  await shows('MNG_STR_WIN');
  expect(screen.container!.config.items.map(({ text }) => text)).toEqual(['Approve', 'Reject', 'Close']);
});

const mailsOf = async (phone: Phone) =>
  (await phone.ask('SEND_MAIL', { PAGE_CODE_TYPE: 'MAIL_SENT', INPUT_FUNCTION_CODE: 'MB0003' })).READ_SAVED_MAILS as Record<
    string,
    string
  >[];

test('a bank that sends all mails at once isn’t asked for further pages, which would show each mail again', async () => {
  await logIn();
  const READ_NEW_MAILS = ['M1', 'M2', 'M3'].map((MAIL_ID) => ({ MAIL_ID }));
  answers('VIEW_MAIL', () => ({ success: 'true', READ_NEW_MAILS }));
  const md = { PRODUCT_CODE: 'CUSER', SUB_PRODUCT_CODE: 'CUSER', FUNCTION_CODE: 'MB0002' };
  // Pages of two rows, but the bank sends three mails and no TOTAL_COUNT. The list then takes them
  // for all there are: page 0 has the three rows and the total is 3, which leaves nothing to ask
  // for.
  const list = new ListSource({ md, widgetId: 'WGT_INBOX', appEvents: new MultiView({ widgetId: 'WGT_INBOX' }), perPage: 2 });
  expect(await list.page(0)).toMatchObject({ rows: READ_NEW_MAILS, total: 3 });
  // A single mail comes as an object instead of a list. It must still become one row.
  answers('VIEW_MAIL', () => ({ success: 'true', READ_NEW_MAILS: READ_NEW_MAILS[0] }));
  expect(await list.page(0)).toMatchObject({ rows: READ_NEW_MAILS.slice(0, 1), total: 1 });
});

test('a mail whose answer is lost stays in its form, and reaches the bank once', async () => {
  const phone = await logIn();
  await openForm({ form: 'COMPOSE_FORM', container: 'COMPOSE_FORM_CONTAINER' });
  await shows('COMPOSE_FORM_CONTAINER');
  // The text is just blanks. It counts as filled in, so the check in isWritten has to refuse it,
  // and nothing is sent yet.
  screen.type({ MAIL_SUBJECT: 'Limit', MAIL_SUB_PRODUCT: 'PAYMENTS', MAIL_CONTENT: ' \n ' });
  screen.press('SEND');
  await expect.poll(() => screen.field('MAIL_CONTENT')?.message).toBe('Please write a message.');
  screen.type({ MAIL_CONTENT: 'Could it be higher?' });
  // The bank gets the next request, but its answer doesn't come back.
  connection.lostAnswers = 1;
  screen.press('SEND');
  await says('it counts only once');
  expect(screen.form.getModelData()).toMatchObject({ MAIL_CONTENT: 'Could it be higher?' });
  screen.press('SEND');
  await says('The bank has your message.');
  // A list of one must match in length too, so this also fails if the second press made a second
  // mail.
  expect(await mailsOf(phone)).toMatchObject([{ MAIL_SUBJECT: 'Limit', MAIL_CONTENT: 'Could it be higher?' }]);
});

test('an answer begins with the text of its mail, also after “Clear”', async () => {
  await logIn();
  // The subject already has its prefix, and `begun` below expects it unchanged, not with a second
  // one.
  const data = { MAIL_SUBJECT: 'Re: Limit', OD_MAIL_SUBPRODUCT: 'PAYMENTS', MAIL_RELNO: 'R000001', MAIL_CONTENT: 'Yes.' };
  VMHR.executeHandler('INBOX_REPLY', { menuId: 'INBOX_REPLY', record: { data } });
  await shows('REPLY_MAIL_FORM_CONTAINER');
  const begun = { MAIL_SUBJECT: 'Re: Limit', MAIL_SUB_PRODUCT: 'PAYMENTS', MAIL_RELNO: 'R000001' };
  await expect.poll(() => screen.form.getModelData()).toMatchObject(begun);
  screen.type({ MAIL_SUBJECT: 'Else', MAIL_CONTENT: 'Thanks' });
  screen.press('COMPOSE_CLEAR');
  await says('Empty the whole form?');
  screen.dialogs.at(-1)!.yesHandler!();
  // What the user typed is gone, but the values from the answered mail are back. A plain reset
  // would have left them empty.
  await expect.poll(() => screen.form.getModelData()).toMatchObject({ ...begun, MAIL_CONTENT: '' });
});

test.each([
  [0, 'Choose the message that you want to answer.'],
  [2, 'Choose a single message to answer.'],
])('of %i chosen mails none can be answered', async (count, message) => {
  await logIn();
  // Takes the handler of the list's buttons from the registry, so no list has to be drawn. The
  // rows can be empty objects, as their number decides which message comes.
  const press = VWEH.getHandler('WGT_INBOX', VWEC.BBUT_CLICK) as (id: string, rows: object[]) => void;
  press(
    'REPLY_MAIL',
    Array.from({ length: count }, () => ({})),
  );
  await says(message);
});

test('subscriptions are saved and take effect, and leaving with changes asks first', async () => {
  const amira = await logIn();
  await openForm({ form: 'MANAGE_ALERTS_FORM', container: 'MANAGE_ALERTS' });
  await shows('MANAGE_ALERTS');
  await expect.poll(() => screen.form.getModelData()).toMatchObject({ STOPPED: 'PORTAL' });
  screen.press('SAVE');
  await says('You have changed nothing yet.');
  // Takes away the one way for STOPPED and chooses two for MAIL, which the form holds as a text
  // with a comma.
  screen.type({ STOPPED: '', MAIL: 'PORTAL,EMAIL' });
  screen.press('CLOSE');
  await says('Save what you have changed?');
  screen.dialogs.at(-1)!.yesHandler!();
  await says('From now on');
  const karim = amira.another();
  await karim.login('KARIM');
  await move(karim, 'REJECT_TXN', 'T000002');
  // The same rejection gives an alert in the tests above. Here there is none, as the maker no
  // longer subscribes to that event.
  expect(await alertsOf(amira)).toEqual([]);
});

test('undoing a change after a lost answer also undoes it at the bank', async () => {
  const amira = await logIn();
  await openForm({ form: 'MANAGE_ALERTS_FORM', container: 'MANAGE_ALERTS' });
  await shows('MANAGE_ALERTS');
  await expect.poll(() => screen.form.getModelData()).toMatchObject({ STOPPED: 'PORTAL' });
  connection.lostAnswers = 1;
  screen.type({ STOPPED: '' });
  screen.press('SAVE');
  await says('No answer');
  screen.answer('okHandler');
  // The form now looks as it did at first, while the bank has already deleted the subscription.
  // Saving must therefore ask the bank anew, find PORTAL missing there and insert it. The alert at
  // the end proves that it did.
  screen.type({ STOPPED: 'PORTAL' });
  screen.press('SAVE');
  await says('From now on');
  const karim = amira.another();
  await karim.login('KARIM');
  await move(karim, 'REJECT_TXN', 'T000002');
  expect(await alertsOf(amira)).toHaveLength(1);
});
