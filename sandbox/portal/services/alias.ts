/*
 * Lets a company give its accounts names of its own, change them and delete them. The name lives
 * on the account object itself: give sets it, take clears it, and the list shows the accounts that
 * have one. This relies on ownAccounts handing out the same objects at each call, both for the
 * name to last and for the comparison by identity in give. Both changes look for the account among
 * the caller's own, and are registered through byMakers, so the right is checked before either
 * runs.
 */
import { clear, container, form, list, needed, rowMenu, type Codes, type Item } from '../build';
import { accountRow } from '../data/accounts';
import { accountLookup } from '../payments/shared';
import { refuse } from '../refusals';
import type { Answer, Rows, Share } from '../share';
import { ownAccounts } from '../accounts/balances';

const codes: Codes = ['CUSER', 'CUSER', 'VSBLTY', 'ACC_ALIAS'];

/**
 * An undefined or empty alias drops the account from the list, so a name disappears from it once
 * take has cleared it.
 */
const named: Rows = (call) =>
  ownAccounts(call)
    .filter(({ alias }) => alias)
    .map((account) => {
      const row = accountRow(account);
      // Some values appear twice, under accountRow's own keys and under the field names of
      // FORM_ACC_ALIAS, such as INPUT_DEBIT_CURRENCY. REFERENCE_NO carries the value that take
      // later compares to find the account.
      return {
        ...row,
        REFERENCE_NO: row.ALIAS_REF_NO,
        OD_ALIAS_ACC_NO: row.OD_ACC_NO,
        INPUT_DEBIT_CURRENCY: row.OD_CCY_CODE,
        INPUT_DEBIT_ACC_NAME: row.OD_ACC_NAME,
        INPUT_DEBIT_ACC_TYPE: row.OD_ACC_TYPE_2,
        BRANCH: row.BRANCH_NAME,
      };
    });

/** Two accounts of a company can't have the same name, not even one that the bank gave: somebody would pay from the wrong one. */
const give: Answer = (call) => {
  const { INPUT_PORTAL_ACC_NO, INPUT_ALIAS_NAME } = call.data;
  // A missing name becomes empty text, and a name of blanks is trimmed to the same, so one check
  // below refuses both.
  const name = String(INPUT_ALIAS_NAME ?? '').trim();
  const account = ownAccounts(call).find(({ number }) => number === INPUT_PORTAL_ACC_NO);
  // The length counts after trimming and matches the form's maxLength: 30 characters pass, 31 are
  // refused.
  if (!account || !name || name.length > 30) return refuse('INVALID_DATA');
  // The account itself is left out, so it can keep its name or change just the case of it. For the
  // others case is ignored: "Rent" is taken if another account is called "rent".
  const isTaken = ownAccounts(call)
    .filter((other) => other !== account)
    .some(({ alias, name: { english, arabic } }) => [alias, english, arabic].some((each) => each?.toLowerCase() === name.toLowerCase()));
  if (isTaken) return { success: 'true', error: ['ERR_CREATE_ALIAS_NAME'] };
  account.alias = name;
  // OD_REF_NO is the same reference by which take finds the account when the name is deleted.
  return { ...call.data, success: 'true', OD_REF_NO: accountRow(account).ALIAS_REF_NO };
};
const take: Answer = (call) => {
  const account = ownAccounts(call).find((each) => accountRow(each).ALIAS_REF_NO === call.params.REFERENCE_NO);
  // An account without a name is refused as well, so deleting the same name twice fails the second
  // time.
  if (!account?.alias) return refuse('UNKNOWN_TXN');
  account.alias = undefined;
  return { success: 'true' };
};

/** Only makers may change these names, as the whole company reads them when it pays. */
const byMakers =
  (change: Answer): Answer =>
  (call) =>
    call.user.rights.includes('make') ? change(call) : refuse('NOT_ENTITLED');

/**
 * Both containers show these fields. The hidden INPUT_PORTAL_ACC_NO is what give uses to find the
 * account, not the number that the user sees in the lookup.
 */
const items: Item[] = [
  ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ACC_NO', ['Account', 'الحساب'], needed(accountLookup)],
  ['STATIC', 'INPUT_DEBIT_ACC_NAME', ['Name at the bank', 'الاسم لدى البنك']],
  ['STATIC', 'INPUT_DEBIT_ACC_TYPE', ['Type', 'النوع']],
  ['STATIC', 'INPUT_DEBIT_CURRENCY', ['Currency', 'العملة']],
  ['STATIC', 'INPUT_AVAILABLE_BAL', ['Available', 'المتاح']],
  ['STATIC', 'BANK', ['Bank', 'البنك']],
  ['STATIC', 'BRANCH', ['Branch', 'الفرع']],
  ['STATIC', 'TXT_NAMCOUNTRY', ['Country', 'البلد']],
  ['STATIC', 'ALIAS_NAME', ['Your name so far', 'الاسم الحالي']],
  ['TEXT', 'INPUT_ALIAS_NAME', ['Your name for it', 'الاسم الذي تختاره'], needed({ maxLength: 30, allowSpaces: true })],
  ['HIDDEN', 'INPUT_PORTAL_ACC_NO'],
  ['HIDDEN', 'OD_REF_NO'],
];

/** Names that a company gives its accounts. */
export const alias: Share[] = [
  form({
    id: 'FORM_ACC_ALIAS',
    title: ['Name of an account', 'اسم الحساب'],
    about: { to: 'INPUT_DEBIT_ACC_NO', also: ['INPUT_ALIAS_NAME'] },
    items,
  }),
  container({
    id: 'ACCOUNT_ALIAS_FORM_CONTAINER',
    form: 'FORM_ACC_ALIAS',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  container({
    id: 'ACC_ALIAS_DEL_FORM_CONTAINER',
    form: 'FORM_ACC_ALIAS',
    codes,
    bundle: 'ACC_ALIAS_DEL_FORM_CONTAINER',
    buttons: { DELETE: { label: ['Delete', 'حذف'] } },
  }),
  list({
    widget: 'WGT_ACC_ALIAS',
    title: ['Names of accounts', 'أسماء الحسابات'],
    view: 'ACC_ALIAS_VIEW',
    rows: named,
    columns: [
      ['ALIAS_NAME', ['Your name', 'الاسم المختار']],
      ['OD_ACC_NAME', ['At the bank', 'لدى البنك']],
      ['OD_ACC_NO', ['Number', 'الرقم']],
    ],
    menu: {
      CONTEXT_EDIT: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' },
      CONTEXT_DELETE: { label: ['Delete', 'حذف'], needs: 'SAVE_TXN' },
    },
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_ACCOUNT_ALIAS: { label: ['Name this account', 'تسمية الحساب'], needs: 'SAVE_TXN' } }),
  {
    replies: { 'LIB_CREATE ACC_ALIAS': byMakers(give), 'LIB_DELETE ACC_ALIAS': byMakers(take) },
    texts: {
      ACC_ALIAS_CONF_CONTAINER: { LBL_CONFIRM: ['Save', 'حفظ'], LBL_BACK: ['Change', 'تعديل'] },
      CASH: {
        VALIDATE_DEBIT_AC_NO: ['Choose an account.', 'اختر حساباً.'],
        VALIDATE_ALIASNAME_ACCALIAS: ['Enter a name.', 'أدخل اسماً.'],
        ACC_ERROR_MSG: ['Another account has this name already. Choose another.', 'يحمل حساب آخر هذا الاسم. اختر اسماً آخر.'],
        LBL_ALIAS_SAVED: ['The name is saved.', 'حُفظ الاسم.'],
        LBL_DEL_SUCC: ['The name is deleted.', 'حُذف الاسم.'],
        LBL_DELETE_CONFIRM_ALIAS: ['Delete this name? The account stays.', 'هل تريد حذف هذا الاسم؟ سيبقى الحساب.'],
      },
    },
  },
];
