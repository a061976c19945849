import { container, form, needed, rowMenu, type Codes } from '../build';
import { effects } from '../effects';
import { unitsOf } from '../money';
import { accountLookup } from '../payments/shared';
import { refuse } from '../refusals';
import type { Share } from '../share';

const codes: Codes = ['CORESVS', 'ODREQ', 'ODINIT', 'OD_REQ'];
const inCurrency = { linkedCurrComp: 'CC', appendCurrencyMode: 'SUFFIX' };

/** This bank grants what the company has agreed on. */
effects.set('ODINIT', ({ accounts }, { gcif, data }) => {
  const account = accounts.find((each) => each.gcif === gcif && each.number === data.ACCOUNT_NO);
  const limit = account && unitsOf(String(data.NEW_OD_LMT), account.currency);
  if (!account || limit === undefined || limit < 0) return 'INVALID_DATA';
  // Two requests may wait at the same time: whoever approves the second has read the limit from before the first.
  if (unitsOf(String(data.CUR_OD_LMT), account.currency) !== account.overdraft) return 'LIMIT_CHANGED';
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
      ['STATIC_AMOUNT', 'AVAIL_BALNCE', ['Available', 'المتاح'], inCurrency],
      ['STATIC_AMOUNT', 'CUR_OD_LMT', ['Limit now', 'الحد الحالي'], inCurrency],
      ['AMOUNT', 'NEW_OD_LMT', ['New limit', 'الحد الجديد'], needed(inCurrency)],
      ['TEXTAREA', 'REMARK', ['Remark', 'ملاحظة'], { maxLength: 120 }],
      ['HIDDEN', 'ACCOUNT_NO'],
      ['HIDDEN', 'CC'],
    ],
  }),
  container({
    id: 'CONT_OD_REQ',
    form: 'FORM_OD_REQ',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: { label: ['Clear', 'مسح'], negative: true } },
  }),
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
  // "N": the signature isn't asked for later, so it belongs to the request that the user reads.
  {
    replies: {
      'OD_SAVE_TXN ODREQ': ({ params }) =>
        params.INPUT_MODE === 'REAUTH_ENABLED' ? { success: 'true', OD_VALUE1: 'N' } : refuse('UNKNOWN_ACTION'),
    },
  },
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_OD_REQUEST: { label: ['Request an overdraft', 'طلب سحب على المكشوف'], needs: 'SAVE_TXN' } }),
];
