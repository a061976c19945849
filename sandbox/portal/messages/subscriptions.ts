/*
 * Lets users choose which events reach them through which channels. A choice is kept as a set of
 * “event channel” texts for each user; `known` splits them into rows for the form, and `save`
 * applies the added and removed rows to that set. The form and the check in `save` both draw on
 * `events` and `channels`, so what can be ticked is also what is accepted.
 */
import { barButton, container, form, list } from '../build';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';
import type { Pair } from '../words';
import { events, wantedBy } from './events';

const channels: Record<string, Pair> = {
  PORTAL: ['In the portal', 'في البوابة'],
  PUSH: ['On my phone', 'على هاتفي'],
  EMAIL: ['By e-mail', 'بالبريد الإلكتروني'],
};

/**
 * Looks at own keys only, so inherited names such as “constructor” don't pass as an event or a
 * channel.
 */
const isOffered = (event: string, channel: string): boolean => Object.hasOwn(events, event) && Object.hasOwn(channels, channel);

const known: Answer = ({ ledger: { messages }, user }) => {
  // “FILE PUSH” becomes `EVENT_ID` “FILE” and `CHANNEL` “PUSH”. This works as long as neither name
  // contains a space.
  const rows = [...wantedBy(messages, user.id)].map((entry) => entry.split(' ')).map(([EVENT_ID, CHANNEL]) => ({ EVENT_ID, CHANNEL }));
  return { response: { value: { ALL_RECORDS: rows } } };
};

const save: Answer = ({ ledger: { messages }, user, data }) => {
  // The client sends only the differences; a missing list counts as empty.
  const { INSERT_RECORDS: added = [], DELETE_RECORDS: removed = [] } = (data.ALERT_SUBSCRIPTION ?? {}) as Record<string, Fields[]>;
  const entry = ({ EVENT_ID, CHANNEL }: Fields) => `${EVENT_ID} ${CHANNEL}`;
  // One unknown pair rejects the whole request before anything is stored. The failure stands in
  // `REQ_STATUS`, while `success` remains “true”.
  if (![...added, ...removed].every(({ EVENT_ID, CHANNEL }) => isOffered(String(EVENT_ID), String(CHANNEL))))
    return { success: 'true', REQ_STATUS: 'STATUS_FAILURE' };
  // Changes are made to a copy, so the set that `wantedBy` returned stays as it was.
  const chosen = new Set(wantedBy(messages, user.id));
  // Removals come first: a pair that is in both lists ends up chosen.
  for (const row of removed) chosen.delete(entry(row));
  for (const row of added) chosen.add(entry(row));
  // An empty set is stored as well, which differs from having no entry.
  messages.subscriptions.set(user.id, chosen);
  return { success: 'true', REQ_STATUS: 'STATUS_SUCCESS' };
};

const FORM = 'MANAGE_ALERTS_FORM';
const buttons = { SAVE: { label: ['Save', 'حفظ'] as const } };

/** The form in which users choose their alerts: one line for each event. */
export const subscriptions: Share[] = [
  form({
    id: FORM,
    title: ['What I hear of', 'ما أُبلَّغ به'],
    items: Object.entries(events).map(([event, { name }]) => ['CHECKBOX_GROUP', event, name, { choices: channels }]),
  }),
  container({
    id: 'MANAGE_ALERTS',
    form: FORM,
    codes: ['CUSER', 'CUSER', 'VSBLTY', 'MANAGE_ALERTS'],
    exit: 'CUSTOM',
    buttons: { CLOSE: { label: ['Close', 'إغلاق'], negative: true }, ...buttons },
  }),
  // Phones have no menu that leads here, so there is also a widget.
  list({
    widget: 'WGT_MANAGE_ALERTS',
    title: ['What I hear of', 'ما أُبلَّغ به'],
    kind: 'FORM',
    columns: [],
    rows: () => [],
    more: { FLD_DATA_SRC_ID: FORM, FLD_TOOLS_LIST: '', FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [barButton('SAVE', 'LBL_SAVE')] } },
  }),
  {
    replies: { 'INIT_ACTION MANAGE_ALERTS': known, 'SAVE_MNG_ALERTS MANAGE_ALERTS': save },
    texts: {
      WGT_MANAGE_ALERTS: { LBL_SAVE: buttons.SAVE.label },
      CUSER: {
        LBL_RECORD_SEL: ['You have changed nothing yet.', 'لم تغير شيئاً بعد.'],
        LBL_FORM_INVALID: ['Please check the marked details.', 'يرجى التحقق من البيانات المحددة.'],
        LBL_CANCEL_MESSSAGE: ['Save what you have changed?', 'هل تريد حفظ التغييرات؟'],
        LBL_ALERT_SAVE: ['From now on the bank tells you of what you have chosen.', 'سيبلغك البنك من الآن بما اخترته.'],
        LBL_ALERT_ERR: ['The bank could not save this. Your choice is still here.', 'تعذر على البنك الحفظ. اختياراتك ما زالت هنا.'],
      },
    },
  },
];
