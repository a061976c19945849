/*
 * Shows a user's contact details and lets them be changed, in one step or in two. The one-step
 * reply checks the entered fields and writes them into `user.contact` at once. The two-step reply
 * parks them in `waiting` under a new version number, and writes them when a second request brings
 * back that number with the one-time password. The list, the form and the texts take the labels of
 * these details from the same table.
 */
import { container, form, labels, list, type Item } from '../build';
import { demoSecrets } from '../data/companies';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import type { Pair } from '../words';
import { words } from '../words';

/**
 * The keys are the form's item ids and also the parameters that `take` lets through, so a field
 * added here shows up in the form and becomes writable. Their order is the order of the form.
 */
const fields: Record<string, Pair> = {
  ADDR1: ['Address', 'العنوان'],
  ADDR2: ['Address, second line', 'العنوان، السطر الثاني'],
  RESAREA: ['Area', 'المنطقة'],
  CITY: ['City', 'المدينة'],
  PROVINCE: ['Province', 'المقاطعة'],
  COUNTRY: ['Country', 'البلد'],
  ZIPCODE: ['Postal code', 'الرمز البريدي'],
  EMAILID: ['E-mail', 'البريد الإلكتروني'],
  MOBILE: ['Mobile', 'الجوال'],
  OFFPH: ['Office telephone', 'هاتف المكتب'],
  RESPH: ['Home telephone', 'هاتف المنزل'],
  FAX: ['Fax', 'الفاكس'],
};

/**
 * Drops parameters that aren't contact details, such as MODE or PARAM2. A field that wasn't sent
 * stays absent instead of becoming the text "undefined".
 */
const take = (from: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.keys(fields)
      .filter((field) => field in from)
      .map((field) => [field, String(from[field])]),
  );
/**
 * A missing field is wrong too, because `test` then sees the text "undefined". The mobile number
 * needs seven or more digits or spaces after an optional plus: "+12 34567" passes, "12345"
 * doesn't.
 */
const isWrong = ({ EMAILID, MOBILE }: Record<string, string>): boolean => !/^\S+@\S+\.\S+$/.test(EMAILID) || !/^\+?[\d ]{7,}$/.test(MOBILE);
const problem = () =>
  refuse('INVALID_DATA', {
    ERR_MESS: [words('We need an e-mail address and a mobile number that work.', 'نحتاج بريداً إلكترونياً ورقم جوال صحيحين.')],
  });

/**
 * Answers a confirmation whose version number isn't the one that waits, or for which nothing waits
 * at all.
 */
const replaced = () =>
  refuse('INVALID_DATA', {
    ERR_MESS: [
      words(
        'You have sent other details from another window since. Nothing was changed here: go back, and continue again.',
        'أرسلت بعد ذلك بيانات أخرى من نافذة ثانية. لم يتغير شيء هنا: ارجع ثم تابع من جديد.',
      ),
    ],
  });

/** Changes that still have to be signed, by user. */
const waiting = new WeakMap<object, { version: string; entered: Record<string, string> }>();

const change: Answer = ({ params, user }) => {
  const entered = take(params);
  if (isWrong(entered)) return problem();
  // Merges, so details that weren't sent keep their old values.
  Object.assign(user.contact, entered);
  // The time is in UTC and cut after the minutes: "2027-12-31T09:05:30.000Z" becomes "2027-12-31
  // 09:05".
  return {
    success: 'true',
    HEADER_VALUE: { TXN_PROCESS_DATE_TIME: new Date().toISOString().slice(0, 16).replace('T', ' ') },
    RESULT: words('Done', 'تم'),
  };
};

const changeSigned: Answer = ({ params, user }) => {
  // Whatever isn't a confirmation counts as the first step, which changes nothing in
  // `user.contact`.
  if (params.MODE !== 'CONFIRM_SUBMIT') {
    const entered = take(params);
    if (isWrong(entered)) return problem();
    const version = crypto.randomUUID();
    // There is one entry for each user. Details sent from a second window replace the first
    // window's, whose number then no longer matches.
    waiting.set(user, { version, entered });
    return { success: 'true', AUTH_TYPE: 'O', INPUT_VER_NO: version };
  }
  const asked = waiting.get(user);
  if (!asked || asked.version !== params.INPUT_VER_NO) return replaced();
  // Without `success`, the answer isn't kept: the next attempt must be checked anew.
  if (params.PARAM2 !== demoSecrets.oneTimePassword) return { RESULT: 'invalid token' };
  // Writes what was checked in the first step, not what the confirming request carries.
  Object.assign(user.contact, asked.entered);
  // A number works once: confirming with it again ends in `replaced`.
  waiting.delete(user);
  return { success: 'true', RESULT: 'Success' };
};

/**
 * Spreading `false` adds nothing, so only EMAILID gets a `vType`.
 */
const items = Object.entries(fields).map(([id, label]): Item => [
  'TEXT',
  id,
  label,
  { maxLength: 60, ...(id === 'EMAILID' && { vType: 'email' }) },
]);
/**
 * The last code is also the second word of the reply keys below, so the two must change together.
 */
const codes = ['CUSER', 'CUSER', 'VSBLTY', 'CONT_D1'] as const;

export const contact: Share[] = [
  list({
    widget: 'WGT_MY_CONTACT',
    title: ['How the bank reaches me', 'كيف يصل إليّ البنك'],
    rows: ({ user }) => [user.contact],
    columns: [
      ['EMAILID', fields.EMAILID],
      ['MOBILE', fields.MOBILE],
      ['CITY', fields.CITY],
      ['ADDR1', fields.ADDR1, 'string', { place: 'details' }],
    ],
    menu: { CNTX_CHANGE_CONTACT: { label: ['Change', 'تعديل'], container: 'CONTAINER_EDIT_CONTACTS' } },
  }),
  form({
    id: 'VIEW_CONTACT_DETAILS',
    title: ['Contact details', 'بيانات الاتصال'],
    items: [
      ...items,
      ['PASSWORD', 'PARAM2', ['One-time password', 'كلمة المرور لمرة واحدة'], { mode: 'edit', visibleInd: 'N', maxLength: 10 }],
    ],
  }),
  container({
    id: 'CONTAINER_EDIT_CONTACTS',
    form: 'VIEW_CONTACT_DETAILS',
    codes: [...codes],
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] } },
  }),
  {
    replies: {
      'INIT_ACTION CONT_D1': ({ user }) => ({ success: 'true', ALL_RECORDS: [user.contact] }),
      'ACTION_SAVE CONT_D1': change,
      'SAVE_CONTACT CONT_D1': changeSigned,
    },
    texts: {
      CONTAINER_CONFIRM_CONTACTS: { LBL_CONFIRM: ['Confirm', 'تأكيد'], LBL_BACK: ['Change', 'تعديل'] },
      COMMON: { LBL_INVALID_RESPONSE: ['Enter the one-time password.', 'أدخل كلمة المرور لمرة واحدة.'] },
      CUSER: {
        ...labels(fields),
        LBL_CUST_REF: ['Customer reference', 'مرجع العميل'],
        LBL_UPDATE_CONTACT_MSG: ['Your contact information has been updated successfully.', 'تم تحديث بيانات الاتصال بنجاح.'],
        LBL_INVALID_TOKEN_MSG: [
          'This one-time password is not right. Please try again.',
          'كلمة المرور لمرة واحدة غير صحيحة. حاول مرة أخرى.',
        ],
      },
    },
  },
];
