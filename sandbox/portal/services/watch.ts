/*
 * Offers a form for the watch PIN inside a widget and a workspace of its own, and answers when the
 * PIN is sent. `save` opens the encrypted PIN with the session's salt and checks its form;
 * `onPhones` narrows the workspace to the phone channel.
 */
import { form, list, workspace } from '../build';
import { refuse } from '../refusals';
import { openSecret } from '../secrets';
import type { Answer, Share } from '../share';

/**
 * A secret that can't be opened becomes an empty string, so it fails the pattern and gets the same
 * refusal as a PIN of three digits.
 */
const save: Answer = ({ params, salt = '' }) =>
  /^\d{4,8}$/.test(openSecret(params.PASSWORD, salt) ?? '') ? { success: 'true' } : refuse('INVALID_DATA');

const digits = { minLength: 4, maxLength: 8 };

/** For phones only: a watch is paired with a phone. */
function onPhones(share: Share): Share {
  // Expects a share with exactly one workspace: the result holds only the first.
  const [[id, record]] = Object.entries(share.workspaces!);
  const { CHILD_LAYOUTS } = record as { CHILD_LAYOUTS: object[] };
  return {
    ...share,
    workspaces: { [id]: { ...record, CHILD_LAYOUTS: CHILD_LAYOUTS.map((layout) => ({ ...layout, LD_CHANNEL_ID: '5' })) } },
  };
}

/** The number that opens the bank on a watch. */
export const watch: Share[] = [
  form({
    id: 'WATCHBANKING_FORM',
    title: ['Watch', 'الساعة'],
    items: [
      ['PASSWORD', 'PASSWORD', ['PIN for your watch', 'الرقم السري للساعة'], digits],
      ['PASSWORD', 'CONFIRM_PASSWORD', ['The same PIN again', 'الرقم السري مرة أخرى'], digits],
      ['BUTTON', 'FORM_SUBMIT', ['Save', 'حفظ']],
      ['BUTTON', 'FORM_RESET', ['Clear', 'مسح']],
    ],
  }),
  list({
    widget: 'WGT_WATCHBANKING',
    title: ['Watch', 'الساعة'],
    kind: 'FORM',
    // No rows or columns, because the widget only frames the form named in FLD_DATA_SRC_ID.
    rows: () => [],
    columns: [],
    more: { FLD_DATA_SRC_ID: 'WATCHBANKING_FORM', FLD_TOOLS_LIST: '' },
  }),
  {
    functions: { WATCHPIN: { PRODUCT: 'CUSER', SUBPROD: 'CUSER', FUNCTION: 'WATCHPIN' } },
    replies: { 'SET_WATCH_PIN WATCHPIN': save },
    texts: {
      CASH: {
        ERR_WATCH_PINS: ['The two numbers differ.', 'الرقمان مختلفان.'],
        MSG_WATCH_PIN: ['Your watch now opens with the new PIN.', 'تُفتح ساعتك الآن بالرقم السري الجديد.'],
      },
    },
  },
  onPhones(workspace('WATCHBANKING_WORKSPACE', ['Watch', 'الساعة'], [[['PIN', 'الرقم السري'], 'WGT_WATCHBANKING']])),
];
