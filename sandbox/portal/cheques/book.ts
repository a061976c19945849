/*
 * Takes orders for cheque books: the form, the containers to fill it in and to confirm it, a menu
 * entry on the accounts, and the check on what was sent. Both containers show the same form; the
 * first leads on, and the second places the order with a signature or goes back. Choosing an
 * account makes the app ask for its name, currency and branch, which the reply looks up among the
 * company's own accounts. The panels for branch and address start hidden, as only one of them
 * suits the chosen delivery.
 */
import { findAccount } from '../booking';
import { clear, container, form, needed, rowMenu, type Codes } from '../build';
import { accounts } from '../data/accounts';
import { effects, seenTo } from '../effects';
import { accountLookup } from '../payments/shared';
import { nameIn } from '../product-names';
import type { Share } from '../share';
import type { Fields } from '../transactions';
import { inBoth, words, type Pair } from '../words';

/**
 * The third code ties the parts together: the effect, the check and the reply are all registered
 * under CHQREQ.
 */
const codes: Codes = ['CORESVS', 'CHEQUES', 'CHQREQ', 'REQ_CHEQ'];
/**
 * Spread into the settings of a panel that is hidden at first.
 */
const later = { visibleInd: 'N' };

// Runs when the module is loaded, so the effect is in place only once something has imported it.
effects.set(codes[2], seenTo);

/**
 * Where the cheque books go. Those that come by mail have a branch, too, but nobody collects them there. The portal's own window asks for
 * the address in more fields than the form has.
 */
function whereTo({ CHE_DEL, COL, ...data }: Fields): Pair | undefined {
  // Anything but mail counts as collection, even a missing CHE_DEL. A branch code without a known
  // name is shown as it is, and no code at all gives no note.
  if (!/mail/i.test(String(CHE_DEL))) return COL ? inBoth(nameIn('COL', COL) ?? COL) : undefined;
  // Only the address fields that the form itself lacks; MAILINGADDRESS is already listed under
  // `also`. Empty ones are dropped before joining, so a missing STATE leaves no stray comma.
  const rest = ['ADD_1', 'ADD_2', 'PINCODE', 'STATE', 'COUNTRY_CODE'].map((field) => data[field]).filter(Boolean);
  return rest.length ? inBoth(rest.join(', ')) : undefined;
}

/** New cheque books for an account. */
export const chequeBook: Share[] = [
  form({
    id: 'FORM_CHEQUES_CHQREQ',
    title: ['Cheque book', 'دفتر شيكات'],
    about: { to: 'INPUT_DEBIT_VAL_M', also: ['NO_BK', 'NO_LEV', 'CHE_DEL', 'AUTH', 'AUTH_ID', 'MAILINGADDRESS'], note: whereTo },
    items: [
      ['EDITABLE_LOOKUP', 'INPUT_DEBIT_VAL_M', ['Account', 'الحساب'], needed(accountLookup)],
      ['STATIC', 'ACC_NAM', ['Name', 'الاسم']],
      ['SPINNER', 'NO_BK', ['Number of books', 'عدد الدفاتر'], needed({ minValue: '1', maxValue: '5' })],
      [
        'COMBO',
        'NO_LEV',
        ['Cheques in each', 'عدد الشيكات في كل دفتر'],
        needed({ choices: { 25: ['25', '25'], 50: ['50', '50'] }, includeSelectInd: 'Y' }),
      ],
      [
        'RADIO_GROUP',
        'CHE_DEL',
        ['Delivery', 'التسليم'],
        { choices: { 'At Branch': ['We collect them', 'نستلمها من الفرع'], 'By Mail': ['Send them to us', 'أرسلوها إلينا'] } },
      ],
      [
        'PANEL',
        'FORM_CHEQUES_CHQREQ_BRANCH',
        undefined,
        {
          ...later,
          items: [
            ['STATIC', 'COL', ['Branch', 'الفرع']],
            ['TEXT', 'AUTH', ['Who collects them', 'المستلم'], needed({ maxLength: 35 })],
            ['TEXT', 'AUTH_ID', ['Number of their ID', 'رقم هويته'], needed({ maxLength: 20 })],
          ],
        },
      ],
      [
        'PANEL',
        'FORM_CHEQUES_CHQREQ_ADD',
        undefined,
        { ...later, items: [['TEXTAREA', 'MAILINGADDRESS', ['Address', 'العنوان'], needed({ maxLength: 120 })]] },
      ],
    ],
  }),
  container({
    id: 'CONTAINER_CHQBUK',
    form: 'FORM_CHEQUES_CHQREQ',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  container({
    id: 'CONTAINER_CHQPCF',
    form: 'FORM_CHEQUES_CHQREQ',
    codes,
    bundle: 'CONTAINER_CHQPCF',
    buttons: { CONFIRM: { label: ['Order', 'طلب'], action: 'SAVE_TXN', sign: true }, BACK: { label: ['Change', 'تعديل'], negative: true } },
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_REQUEST_CHEQUE_BOOK: { label: ['Order a cheque book', 'طلب دفتر شيكات'], needs: 'SAVE_TXN' } }),
  {
    checks: {
      // Each failed test adds its message, so both can come back at once, and an empty list means
      // that the order may go ahead. The pattern allows exactly one digit from 1 to 5: 0, 6, 10
      // and 05 all fail. It repeats the spinner's range because the check looks at the data sent,
      // not at the field.
      CHQREQ: ({ data, ledger, user }) => [
        ...(/^[1-5]$/.test(String(data.NO_BK)) ? [] : [words('Order 1 to 5 cheque books.', 'اطلب من 1 إلى 5 دفاتر شيكات.')]),
        ...(findAccount(ledger, user.gcif, data.INPUT_DEBIT) ? [] : [words('Choose one of your accounts.', 'اختر أحد حساباتك.')]),
      ],
    },
    replies: {
      'GET_INPUT_DEBIT_VAL_M CHQREQ': ({ params, user }) => {
        // Only the last four digits are compared, so 001204821901 is found by any text that ends
        // in 1901. If two accounts of a company ended alike, the first in the list would be taken.
        const found = accounts.find(({ gcif, number }) => gcif === user.gcif && number.endsWith(params.ACCOUNT_NUMBER.slice(-4)));
        const record = found && {
          ACCO_NAME: found.name,
          INPUT_DEBIT_CURRENCY: found.currency,
          INPUT_DEBIT_BRANCH: words('Main branch', 'الفرع الرئيسي'),
        };
        // An account that isn't found still gives success, with ALL_RECORDS undefined.
        return { success: 'true', response: { value: { ALL_RECORDS: record } } };
      },
    },
  },
];
