/*
 * Builds the company's audit trail out of two sources: the deeds of its transactions and the
 * decisions about its users. Both are filtered by company and by period, turned into entries with
 * a time and a row, and then merged into one order. The rows are worked out anew from the ledger
 * for each request. Names of deeds come from the same table as in the history of a single
 * transaction, so both screens use the same words.
 */
import { list, workspaceMenu, type Column } from '../build';
import { people } from '../data/companies';
import type { Deed } from '../approvals';
import { dateOrder, dateText } from '../dates';
import { amountWithCurrency } from '../money';
import { forReaders } from '../reader';
import type { Rows, Share } from '../share';
import { statusNames, type Fields, type Transaction } from '../transactions';
import { choices } from '../user/administration';
import { inBoth, words, type Pair, type Words } from '../words';
import { deedNames } from './answers';

/**
 * In milliseconds, like the times it is subtracted from.
 */
const day = 24 * 60 * 60 * 1000;
/**
 * Thirteen months are counted as 365 + 31 = 396 days. A period that isn't a key here means the
 * current session.
 */
const days: Record<string, number> = { AUDIT_DATA_7D: 7, AUDIT_DATA_30D: 30, AUDIT_DATA_13M: 396 };

/**
 * The value may be in one or two languages: inBoth makes a pair of it, so each label meets its own
 * language.
 */
function line(label: Pair, value: unknown): Words {
  const [english, arabic] = inBoth(value);
  return words(`${label[0]}: ${english}`, `${label[1]}: ${arabic}`);
}

/**
 * Gives no line for a missing receiver or amount. The default covers a transaction about which
 * nothing is recorded.
 */
function aboutLines({ TXN_TO: to, TXN_AMOUNT: amount, TXN_CCY: currency }: Fields = {}): Words[] {
  return [
    ...(to ? [line(['To', 'إلى'], to)] : []),
    ...(amount ? [line(['Amount', 'المبلغ'], forReaders(amountWithCurrency(String(amount), String(currency))))] : []),
  ];
}

/** The sandbox's first transactions were there before anyone did anything. */
const madeBefore = ({ deeds, maker, madeOn }: Transaction): Deed[] =>
  /^(SAVE|DRAFT)/.test(deeds?.[0]?.action ?? '') ? [] : [{ action: 'SAVE_TXN', by: maker, on: new Date(dateOrder(madeOn)), status: 'RA' }];

/**
 * Keeps the exact moment beside the row, which has date and time only as separate texts and can't
 * be sorted by them. It is dropped once the order is settled.
 */
interface Entry {
  on: Date;
  row: Fields;
}
const nameOf = (user: string): Words => people.find(({ id }) => id === user)?.name ?? words(user, user);
/**
 * The fields that both sources have in common. Characters 11 to 18 of the ISO text are hours,
 * minutes and seconds, so the time is in UTC.
 */
const shared = ({ on, by, action }: Pick<Deed, 'on' | 'by' | 'action'>): Fields => ({
  AUDIT_DATE: dateText(on),
  AUDIT_TIME: on.toISOString().slice(11, 19),
  USER_NM: nameOf(by),
  ACTION_DESC: deedNames[action],
});

/** All that was done to the company's transactions, and decided about its people, in a period, the newest first. Without one: by this user since they logged in. */
const trail: Rows = ({ ledger, user, params: { COMBO_SELECT_VALUE: period } }) => {
  // Seven days reach back 604,800,000 milliseconds from now. For the session it is the user's
  // since, and if that isn't set, 0, which leaves out nothing.
  const since = days[period] ? Date.now() - days[period] * day : (user.since?.getTime() ?? 0);
  // A chosen period shows everyone's deeds, the session only the user's own. The company isn't
  // tested here, so each source must be filtered by gcif as well.
  const isWanted = ({ on, by }: { on: Date; by: string }) => on.getTime() >= since && (days[period] !== undefined || by === user.id);
  const aboutPeople = ledger.userDeeds
    .filter(({ request }) => request.gcif === user.gcif)
    .filter(isWanted)
    .map((deed): Entry => {
      // A request about a person has no transaction, so its own id serves as the reference and its
      // direction decides which of the two names is shown as the kind.
      const { id, user: target, isDisabling, reason } = deed.request;
      return {
        on: deed.on,
        row: {
          ...shared(deed),
          AUDIT_ID: `${id}-${deed.action}`,
          TXN_REF_NUM: id,
          ACTION_DISPVAL: words(...choices[isDisabling ? 'DISABLE_USER' : 'ENABLE_USER']),
          AUDIT_DETAILS: [line(['User', 'المستخدم'], nameOf(target)), line(['Reason', 'السبب'], reason)],
        },
      };
    });
  // The index counts the steps that passed the filter. Two of them get ids that end in 1 and 2.
  const entries = ledger.transactions
    .filter(({ gcif }) => gcif === user.gcif)
    .flatMap((transaction) =>
      [...madeBefore(transaction), ...(transaction.deeds ?? [])].filter(isWanted).map((deed, index) => ({ transaction, deed, index })),
    );
  // What the deed itself recorded goes before what the transaction says now, so a step made before
  // a change can still show its own receiver and amount.
  const aboutTransactions = entries.map(({ transaction, deed, index }): Entry => ({
    on: deed.on,
    row: {
      ...shared(deed),
      AUDIT_ID: `${transaction.reference}-${index + 1}`,
      TXN_REF_NUM: transaction.reference,
      ACTION_DISPVAL: transaction.name,
      AUDIT_DETAILS: [
        line(['Status after it', 'الحالة بعدها'], statusNames[deed.status]),
        ...(deed.reason ? [line(['Reason', 'السبب'], deed.reason)] : []),
        ...aboutLines(deed.about ?? transaction.about),
      ],
    },
  }));
  // Sorted from old to new and only then reversed: so steps of the same moment keep their order, too.
  const entriesInOrder = [...aboutTransactions, ...aboutPeople].toSorted((one, other) => one.on.getTime() - other.on.getTime());
  // Of two steps at the same moment, A and then B, the sorting keeps A before B and the reversal
  // puts B on top. Sorting from new to old at once would leave A above B.
  return entriesInOrder.toReversed().map(({ row }) => row);
};

/**
 * AUDIT_ID and AUDIT_DETAILS are in the rows but have no column here. Only the reference carries
 * the extra setting.
 */
const columns: Column[] = [
  ['TXN_REF_NUM', ['Reference', 'المرجع'], 'string', { FLD_DD_REQ_IND: 'Y' }],
  ['AUDIT_DATE', ['Date', 'التاريخ'], 'date'],
  ['AUDIT_TIME', ['Time', 'الوقت']],
  ['USER_NM', ['By', 'بواسطة']],
  ['ACTION_DESC', ['What was done', 'الإجراء']],
  ['ACTION_DISPVAL', ['Kind', 'النوع']],
];

/** Who did what, for the company's records. */
export const audit: Share[] = [
  list({
    widget: 'AUDIT_LIST_VIEW',
    title: ['Audit trail', 'سجل التدقيق'],
    columns,
    rows: trail,
    more: { FLD_TOOLS_LIST: 'refresh,print,excel' },
  }),
  workspaceMenu('ACTIVITY', { AUDIT_TRAIL: ['Audit trail', 'سجل التدقيق'] }),
  {
    help: {
      'View_Audit_Help.htm': [
        ['Audit trail', 'سجل التدقيق'],
        [
          'Who did what, newest first: at first in this session. Choose a longer period above the list. A reference opens all that is known of a step.',
          'من فعل ماذا، الأحدث أولاً: في هذه الجلسة أولاً. اختر فترة أطول أعلى القائمة. يفتح المرجع كل ما يُعرف عن الخطوة.',
        ],
      ],
    },
    texts: {
      CUSER: {
        LBL_AUDIT_LIST: ['Audit trail', 'سجل التدقيق'],
        LBL_AUDIT_PERIOD: ['Period', 'الفترة'],
        LBL_CLOSE: ['Close', 'إغلاق'],
        LBL_AUDIT_USER_SESSION: ['This session', 'هذه الجلسة'],
        LBL_AUDIT_DATA_7D: ['Last 7 days', 'آخر 7 أيام'],
        LBL_AUDIT_DATA_30D: ['Last 30 days', 'آخر 30 يوماً'],
        LBL_AUDIT_DATA_13M: ['Last 13 months', 'آخر 13 شهراً'],
      },
    },
  },
];
