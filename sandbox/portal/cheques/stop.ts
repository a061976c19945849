/*
 * Defines the request to stop cheques: its form, the pages for entry and confirmation, a row menu
 * entry, the checks and the replies. One builder makes the items of both versions of the form,
 * which share an id and differ in how the account is chosen. The same check runs for STCQINIT and
 * is handed to the replies for unconfirmed requests, so both apply the same rules. For a run of
 * numbers it relies on whyNotStopped, which looks at the books and at earlier stops in the ledger.
 */
import { findAccount } from '../booking';
import { clear, container, form, formFor, inCurrency, needed, rowMenu, type Codes, type Item } from '../build';
import { accounts } from '../data/accounts';
import { hidden, panel, section } from '../payments/sections';
import { accountLookup, payingAccount } from '../payments/shared';
import { refuse } from '../refusals';
import type { Call, Share } from '../share';
import type { Fields } from '../transactions';
import { unconfirmed } from '../unconfirmed';
import { words, type Pair, type Words } from '../words';
import { whyNotStopped } from './series';

/**
 * Both containers and the unconfirmed replies share these. STPCHQ is also what isStopped searches
 * the ledger for and part of a reply's key below, and STCQINIT is the key of the check, so a
 * change here must be made there too.
 */
const codes: Codes = ['CORESVS', 'STPCHQ', 'STCQINIT', 'STOP_CHEQUE'];

/** The year in full: no cheque would be found by two digits. */
const isDay = (year: number, month: number, day: number): boolean =>
  year > 1999 && new Date(Date.UTC(year, month - 1, day)).getUTCDate() === day && month >= 1 && month <= 12;

/**
 * Gives at most one message, for the first thing that fails, and an empty list when the request
 * may go on. The account comes first because the numbers are later looked up in its books.
 */
function check({ data, ledger, user }: Call): Words[] {
  if (!findAccount(ledger, user.gcif, data.ACCOUNT_NO)) return [words('Choose one of your accounts.', 'اختر أحد حساباتك.')];
  if (!data.REASON_CODE) return [words('Choose a reason.', 'اختر السبب.')];
  // A missing field turns into NaN, which fails every comparison. It therefore ends in a refusal
  // in whyNotStopped or isDay and needs no test of its own here.
  const [first, last, year, month, day] = ['FROM', 'TO', 'YEAR', 'MONTH', 'DATE'].map((field) => Number(data[field]));
  // whyNotStopped gives undefined when nothing is in the way. That becomes an inner empty list,
  // which flat removes, while a message stays as the only entry. The fields that describe a single
  // cheque are not looked at on this path.
  if (data.CHEQUE_TYPE === 'Sequence') return [whyNotStopped(ledger, String(data.ACCOUNT_NO), first, last) ?? []].flat();
  // Any type other than Sequence is treated as one described cheque. Its amount and name must be
  // filled in, but they are not compared with the cheque books.
  if (!data.CHEQ_AMT || !data.CHEQUE_NAME) return [words('Say what is written on the cheque.', 'أدخل بيانات الشيك.')];
  // Date.UTC rolls impossible days over: 31 April becomes 1 May, so the day read back is 1, not
  // 31, and the date is refused. Month 13 would keep its day and land in the next year, which is
  // why isDay also limits the month.
  return isDay(year, month, day)
    ? []
    : [words('There is no such day. Check the date on the cheque.', 'هذا التاريخ غير صحيح. تحقق من تاريخ الشيك.')];
}

/** Lists have one column for the stopped cheques, so it holds both ends of a run. Its numbers keep their order among Arabic words. */
const named = ({ data: { FROM, TO } }: Call): Fields => ({ CHEQUES: FROM && TO && FROM !== TO ? `\u2066${FROM} – ${TO}\u2069` : FROM });

const reasons: Record<string, Pair> = {
  LOST: ['Lost', 'مفقود'],
  STOLEN: ['Stolen', 'مسروق'],
  WRONG: ['Written wrongly', 'خطأ في الكتابة'],
  DISPUTE: ['We dispute it', 'نزاع'],
};
/**
 * For number fields that must be filled in. The last number writes out the same options itself,
 * since it goes without needed.
 */
const digits = (maxLength: number) => needed({ maxLength, vType: 'NUMERIC' });

/**
 * Shared by the lookup and the short list, so that the account field reads the same in both
 * versions of the form.
 */
const drawnOn: Pair = ['Drawn on', 'مسحوبة على'];
/**
 * Takes the account field as its argument because only that differs between the two versions. The
 * names given here are the ones that check, named and the form's about section read, and the
 * choice Sequence is compared literally in check, so renaming one means changing it in those
 * places too.
 */
const itemsWith = (account: Item): Item[] => [
  section(
    'STOP_ACCOUNT',
    ['Account', 'الحساب'],
    ['LABEL', 'REQ_DET', ['The cheques are drawn on the account that you came from.', 'الشيكات مسحوبة على الحساب الذي فتحته.'], hidden],
    account,
    ['STATIC', 'ACC_NAM', ['Name', 'الاسم']],
  ),
  section(
    'STOP_CHEQUES',
    ['Cheques', 'الشيكات'],
    [
      'RADIO_GROUP',
      'CHEQUE_TYPE',
      undefined,
      { choices: { Sequence: ['I know their numbers', 'أعرف أرقامها'], Single: ['I know what one says', 'أعرف بيانات شيك واحد'] } },
    ],
    panel(
      'CHEQUE_NO',
      ['TEXT', 'FROM', ['First number', 'الرقم الأول'], digits(10)],
      ['TEXT', 'TO', ['Last number', 'الرقم الأخير'], { maxLength: 10, vType: 'NUMERIC' }],
      ['STATIC', 'NO_OF_CHQ', ['Cheques to stop', 'عدد الشيكات']],
    ),
    panel('CHEQUE_AMOUNT', ['AMOUNT', 'CHEQ_AMT', ['Amount', 'المبلغ'], needed({ ...inCurrency('CC'), integrallength: 13 })]),
    [
      'COMPOSITE',
      'DATE_ON_CHEQUE',
      ['Date on it: day, month, year', 'تاريخه: اليوم والشهر والسنة'],
      {
        ...hidden,
        items: [
          ['TEXT', 'DATE', ['Day', 'اليوم'], digits(2)],
          ['TEXT', 'MONTH', ['Month', 'الشهر'], digits(2)],
          ['TEXT', 'YEAR', ['Year', 'السنة'], digits(4)],
        ],
      },
    ],
    panel('PAYEE_NAME', ['TEXT', 'CHEQUE_NAME', ['Written to', 'اسم المستفيد'], needed({ maxLength: 35 })]),
  ),
  section(
    'STOP_REASON',
    ['Reason', 'السبب'],
    ['COMBO', 'REASON_CODE', ['Why', 'السبب'], needed({ choices: reasons, includeSelectInd: 'Y' })],
  ),
];
/** One company chooses its account from a short list. */
const fromShortList = form({
  id: 'FORM_STOP_CHQUE',
  title: ['Stop a cheque', 'إيقاف شيك'],
  items: itemsWith([
    'COMBO',
    'DEBIT_ACCOUNT_NO_M',
    drawnOn,
    needed({
      includeSelectInd: 'Y',
      choices: Object.fromEntries(
        accounts.filter(({ gcif }) => gcif === 'HARBOUR').map(({ number, name }) => [number, [name.english, name.arabic] as Pair]),
      ),
    }),
  ]),
});

/** Cheques that are not to be paid. */
export const stopCheque: Share[] = [
  form({
    id: 'FORM_STOP_CHQUE',
    title: ['Stop a cheque', 'إيقاف شيك'],
    about: {
      // To whom it was written, or which it is.
      to: ['CHEQUE_NAME', 'CHEQUES'],
      account: [],
      from: ['ACCOUNT_NO', 'DEBIT_ACCOUNT_NO'],
      amount: 'CHEQ_AMT',
      purpose: 'REASON_CODE',
      also: ['FROM', 'TO', 'NO_OF_CHQ', 'CHEQUE_NAME', 'DATE', 'MONTH', 'YEAR'],
    },
    items: itemsWith(['EDITABLE_LOOKUP', 'DEBIT_ACCOUNT_NO', drawnOn, needed(accountLookup)]),
  }),
  container({
    id: 'CONT_STOP_CHEQUE',
    form: 'FORM_STOP_CHQUE',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'], action: 'SUBMIT' }, CLEAR: clear },
  }),
  container({
    id: 'CONT_STOP_CHEQUE_CONF',
    form: 'FORM_STOP_CHQUE',
    codes,
    exit: 'CUSTOM',
    bundle: 'CONT_STOP_CHEQUE_CONF',
    buttons: {
      CONFIRM: { label: ['Stop', 'إيقاف'], action: 'SAVE_TXN' },
      BACK: { label: ['Change', 'تعديل'], negative: true },
      CANCEL: { label: ['Drop', 'إلغاء'], negative: true },
    },
  }),
  formFor('HARBOUR', fromShortList),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_STOP_CHEQUE_BOOK: { label: ['Stop a cheque', 'إيقاف شيك'], needs: 'SAVE_TXN' } }),
  {
    checks: { STCQINIT: check },
    replies: {
      ...unconfirmed({ formId: 'FORM_STOP_CHQUE', codes, name: words('Stop a cheque', 'إيقاف شيك'), check, more: named }),
      'GET_DEBIT_ACC_INFO_M STPCHQ': ({ params, ledger, user }) => {
        // The account is looked up with the user's own gcif, as in check, so details are given for
        // the same accounts that a request may name.
        const found = findAccount(ledger, user.gcif, params.ACCOUNT_NUMBER);
        // Success is the text 'true', not a boolean. The account's fields are spread after it, so
        // one with the same name would replace it.
        return found ? { success: 'true', ...payingAccount(found) } : refuse('INVALID_DATA');
      },
    },
    texts: {
      CASH: {
        FROM_CHQ_VAL: ['The first number must be above zero.', 'يجب أن يكون الرقم الأول أكبر من الصفر.'],
        CHQ_VAL: ['The last number can’t come before the first.', 'لا يمكن أن يسبق الرقم الأخير الرقم الأول.'],
        TXT_MSG_STPCHQ: ['Stop a cheque', 'إيقاف شيك'],
        TXN_EDIT_MSG_STPCHQ: [
          'Sent for approval. The bank stops the cheques once somebody else has approved it.',
          'أُرسل الطلب للاعتماد. يوقف البنك الشيكات بعد اعتماد شخص آخر.',
        ],
      },
    },
  },
];
