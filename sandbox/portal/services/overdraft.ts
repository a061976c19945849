import { findAccount } from '../booking';
import { clear, container, form, inCurrency, needed, rowMenu, type Codes } from '../build';
import type { Account } from '../data/accounts';
import { effects } from '../effects';
import { unitsOf } from '../money';
import { accountLookup } from '../payments/shared';
import { refusals, refuse } from '../refusals';
import type { Share } from '../share';
import type { Fields } from '../transactions';

const codes: Codes = ['CORESVS', 'ODREQ', 'ODINIT', 'OD_REQ'];

const isOutdated = ({ overdraft, currency }: Account, { CUR_OD_LMT }: Fields): boolean =>
  unitsOf(String(CUR_OD_LMT), currency) !== overdraft;

/** This bank grants every limit that the company's approvers agree to. */
effects.set('ODINIT', (ledger, { gcif, data }) => {
  const account = findAccount(ledger, gcif, data.ACCOUNT_NO);
  const limit = account && unitsOf(String(data.NEW_OD_LMT), account.currency);
  if (!account || limit === undefined || limit < 0) return 'INVALID_DATA';
  // Two requests may wait at the same time: the approver of the second has read the limit from before the first.
  if (isOutdated(account, data)) return 'LIMIT_CHANGED';
  if (account.balance < -limit) return 'OVERDRAWN';
  account.overdraft = limit;
  return undefined;
});

/** Asks for another overdraft limit. */
export const overdraft: Share[] = [
  form({
    id: 'FORM_OD_REQ',
    title: ['Overdraft limit', 'حد السحب على المكشوف'],
    about: { to: 'DEBIT_ACCOUNT_NO', amount: 'NEW_OD_LMT', purpose: 'REMARK', also: ['CUR_OD_LMT'] },
    items: [
      ['EDITABLE_LOOKUP', 'DEBIT_ACCOUNT_NO', ['Account', 'الحساب'], needed(accountLookup)],
      ['STATIC', 'ACC_NAM', ['Name', 'الاسم']],
      ['STATIC', 'ALIAS_NAM', ['Your name for it', 'الاسم الذي اخترته']],
      ['STATIC', 'ACC_TYP', ['Type', 'النوع']],
      ['STATIC', 'DEBIT_BRANCH', ['Branch', 'الفرع']],
      ['STATIC', 'COUNTRY_NAME', ['Country', 'البلد']],
      ['STATIC_AMOUNT', 'AVAIL_BALNCE', ['Available', 'المتاح'], inCurrency('CC')],
      ['STATIC_AMOUNT', 'CUR_OD_LMT', ['Limit now', 'الحد الحالي'], inCurrency('CC')],
      ['AMOUNT', 'NEW_OD_LMT', ['New limit', 'الحد الجديد'], needed(inCurrency('CC'))],
      ['TEXTAREA', 'REMARK', ['Remark', 'ملاحظة'], { maxLength: 120 }],
      ['HIDDEN', 'ACCOUNT_NO'],
      ['HIDDEN', 'CC'],
    ],
  }),
  container({ id: 'CONT_OD_REQ', form: 'FORM_OD_REQ', codes, buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear } }),
  container({
    id: 'CONT_OD_REQ_PRE',
    form: 'FORM_OD_REQ',
    codes,
    bundle: 'CONT_OD_REQ_PRE',
    buttons: {
      CONFIRM: { label: ['Send', 'إرسال'], action: 'SAVE_TXN', sign: true },
      BACK: { label: ['Change', 'تعديل'], negative: true },
    },
  }),
  // The form may hold an old limit, from a list that was out of date or a request that was rejected: nobody is then asked to approve it.
  {
    checks: {
      ODINIT({ ledger, user, data }) {
        const account = findAccount(ledger, user.gcif, data.ACCOUNT_NO);
        return account && isOutdated(account, data) ? [refusals.LIMIT_CHANGED] : [];
      },
    },
  },
  // "N": no signature is asked for later, so it has to come with the request that the user reads.
  {
    replies: {
      'OD_SAVE_TXN ODREQ': ({ params }) =>
        params.INPUT_MODE === 'REAUTH_ENABLED' ? { success: 'true', OD_VALUE1: 'N' } : refuse('UNKNOWN_ACTION'),
    },
  },
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_OD_REQUEST: { label: ['Request an overdraft', 'طلب سحب على المكشوف'], needs: 'SAVE_TXN' } }),
];
