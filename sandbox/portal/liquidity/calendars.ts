/*
 * Keeps each company's calendars of sweep days and lets a change hold only after a second person
 * has approved it. A calendar carries the days that hold and, beside them, at most one proposed
 * change. The window starts from what begin returns, save writes the proposal, and decide lets it
 * be moved into the calendar or marked with a reason. The three lists sort calendars by that
 * state. A counter goes out with each row and comes back with a save, which is how a stale window
 * is noticed.
 */
import { list, multiWidget, rowMenu, workspaceMenu, type Column } from '../build';
import { dateOrder, dateText, daysFromNow } from '../dates';
import { businessDay, holidays, movedToOpenDay } from '../payments/days';
import { refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { replan } from './sweeps';

/** Days on which sweeps run, under a name. What somebody has changed holds once somebody else agrees. */
export interface SweepCalendar {
  gcif: string;
  code: string;
  description: string;
  /**
   * Empty until the first approval, which is how the lists and the status tell a new calendar from
   * a changed one.
   */
  days: string[];
  /** How often other days were sent or approved. */
  changes: number;
  /**
   * The proposal that waits or, once it has a reason, the one that was rejected. A rejected one
   * stays until somebody sends other days.
   */
  change?: { description: string; days: string[]; maker: string; reason?: string };
}

export const seededCalendars = (): SweepCalendar[] => {
  const now = new Date();
  // Begins with next month, and Date.UTC carries months past December into the next year: in
  // November, the first index is 11 for 1 December, and the second is 12 for 1 January.
  const days = Array.from({ length: 12 }, (_, month) =>
    movedToOpenDay(dateText(new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + month + 1, 1)))),
  );
  // Both calendars share one array of days. The code here replaces days as a whole; changing the
  // array in place would reach the other company too.
  return ['CEDAR', 'HARBOUR'].map((gcif) => ({
    gcif,
    code: 'MONTHSTART',
    description: 'First working day of each month',
    days,
    changes: 1,
  }));
};

const own = ({ ledger, user }: Pick<Call, 'ledger' | 'user'>) => ledger.liquidity.calendars.filter(({ gcif }) => gcif === user.gcif);
const find = (call: Call, code: unknown) => own(call).find((each) => each.code === code);
/** The app knows these two words, whatever the user reads. */
const statusOf = ({ days }: SweepCalendar): string => (days.length ? 'Modified' : 'New');
/**
 * Description and days come apart from the calendar, so a row can show what holds or what is
 * proposed. Code, counter and status still come from the calendar itself.
 */
const row = (calendar: SweepCalendar, { description, days }: Pick<SweepCalendar, 'description' | 'days'>, more: Fields = {}): Fields => ({
  CAL_CODE: calendar.code,
  CAL_DESC: description,
  DATES: days,
  COUNT: days.length,
  CHANGES_READ: String(calendar.changes),
  CAL_STATUS: statusOf(calendar),
  STATUS_DESC: statusOf(calendar) === 'New' ? words('New', 'جديد') : words('Changed', 'معدّل'),
  ...more,
});

const rowsWhere: Record<string, Rows> = {
  WGT_SWPCAL_MANAGE: (call) =>
    own(call)
      .filter(({ days }) => days.length)
      .map((each) => row(each, each, { STATUS_DESC: words('In use', 'مستخدم') })),
  // A rejected change no longer waits, so it is left out. The earlier description is added only if
  // days were approved before; for a new calendar, the length 0 spreads to nothing.
  WGT_SWPCAL_PENDING: (call) =>
    own(call).flatMap((each): Fields[] =>
      each.change && !each.change.reason
        ? [row(each, each.change, { DATES_BEFORE: each.days, ...(each.days.length && { CAL_DESC_BEFORE: each.description }) })]
        : [],
    ),
  WGT_SWPCAL_REJECTED: (call) =>
    own(call).flatMap((each): Fields[] => (each.change?.reason ? [row(each, each.change, { REJ_REASON: each.change.reason })] : [])),
};

const waits = { success: 'true', error: 'ERR_CAL_WAITS' };
/** Somebody else's change of it isn't approved yet. */
const isTaken = ({ user }: Call, change?: SweepCalendar['change']): boolean =>
  change !== undefined && !change.reason && change.maker !== user.id;

/** What a change begins with, whatever the list still says: the days that hold, the user's own that wait, or those that were rejected. */
const begin: Answer = (call) => {
  const { CAL_CODE, TYPE } = call.params;
  const known = find(call, CAL_CODE);
  // The user goes on with a change that waits. A rejected one is taken up only if TYPE is REJ;
  // otherwise the days that hold are shown.
  const isMended = known?.change && (TYPE === 'REJ' || !known.change.reason);
  return {
    success: 'true',
    CURRENT_BUSINESS_DATE: businessDay(),
    HOLIDAY_DAYS_LIST: holidays,
    ...(known && (isTaken(call, known.change) ? waits : { CALENDAR: row(known, isMended ? known.change! : known) })),
  };
};

const save: Answer = (call) => {
  const { params, data, ledger, user } = call;
  const days = ((data.DATES ?? []) as Fields[]).map(({ SWP_DT }) => String(SWP_DT));
  const known = find(call, data.CAL_CODE);
  if (!user.rights.includes('make')) return refuse('NOT_ENTITLED');
  if (!days.length) return { success: 'true', error: 'ERR_NO_DAYS' };
  // This also finds calendars that were never approved, so a code is taken as soon as it has been
  // sent once.
  if (params.MODE === 'ADD' && known) return { success: 'true', error: 'ERR_CAL_CODE_EXISTS_CHK' };
  if (isTaken(call, known?.change)) return waits;
  // Approving, and saving over a known calendar, both raise the counter. If two windows opened at
  // 1 and the first one saves, the counter is 2, and the 1 from the second is refused instead of
  // overwriting the first.
  if (known && data.CHANGES_READ && data.CHANGES_READ !== String(known.changes)) return { success: 'true', error: 'ERR_CAL_CHANGED' };
  const tooFar = days.find((day) => dateOrder(day) > dateOrder(daysFromNow(730)));
  if (tooFar) return { success: 'true', error: 'ERR_MAXFORWARD_DATE_CHK', INVALID_DATE: tooFar };
  // It has no reason, so sending again puts a rejected change back among those that wait.
  const change = { description: String(data.CAL_DESC), days, maker: user.id };
  // Their own other window may still show the days before that.
  if (known) Object.assign(known, { change, changes: known.changes + 1 });
  else {
    const { description } = change;
    ledger.liquidity.calendars.push({ gcif: user.gcif, code: String(data.CAL_CODE), description, days: [], changes: 0, change });
  }
  return { success: 'true', error: 'SUCCESS' };
};

/**
 * Holds what approval and rejection share. The change passed to apply still waits, comes from
 * somebody else and is the one that the decider saw, so apply can rely on calendar.change.
 */
const decide =
  (apply: (calendar: SweepCalendar, reason: string, ledger: Call['ledger']) => void): Answer =>
  (call) => {
    const calendar = find(call, call.params.CAL_CODE);
    if (!call.user.rights.includes('approve')) return refuse('NOT_ENTITLED');
    if (!calendar?.change || calendar.change.reason) return refuse('OTHER_STATUS');
    if (calendar.change.maker === call.user.id) return refuse('OWN_TRANSACTION');
    const { description, days } = calendar.change;
    const { DATES, CAL_DESC = description } = call.params;
    // The maker may have sent other days while this person was reading. If the window showed two
    // days and the change now has three, the joined texts differ and nothing is decided. The order
    // of the days counts too.
    if (DATES !== days.join(',') || CAL_DESC !== description) return refuse('ERR_CONCR_ACCESS');
    apply(calendar, call.params.REJ_REASON, call.ledger);
    return { success: 'true' };
  };

const columns: Column[] = [
  ['CAL_CODE', ['Calendar', 'التقويم']],
  ['CAL_DESC', ['Description', 'الوصف']],
  ['STATUS_DESC', ['Status', 'الحالة']],
  ['COUNT', ['Days', 'الأيام'], 'number'],
];
/**
 * The keys must match those of rowsWhere, since each list looks up its rows by the same name.
 */
const tabs: Record<string, Pair> = {
  WGT_SWPCAL_MANAGE: ['Calendars', 'التقاويم'],
  WGT_SWPCAL_PENDING: ['To approve', 'للاعتماد'],
  WGT_SWPCAL_REJECTED: ['Rejected', 'مرفوضة'],
};
const edit = { SWPCAL_EDIT: { label: ['Change', 'تعديل'] as const, needs: 'SAVE_TXN' } };

export const sweepCalendars: Share[] = [
  ...Object.entries(tabs).map(([widget, title]) =>
    list({
      widget,
      // On a phone it stands alone, below other things to approve.
      title: widget === 'WGT_SWPCAL_PENDING' ? ['Sweep calendars', 'تقاويم الترحيل'] : title,
      rows: rowsWhere[widget],
      codes: ['LQDY', 'SWPS', 'LQCLVW'],
      columns: widget.endsWith('REJECTED') ? [...columns, ['REJ_REASON', ['Reason', 'السبب']]] : columns,
    }),
  ),
  rowMenu('WGT_SWPCAL_MANAGE', edit),
  rowMenu('WGT_SWPCAL_REJECTED', edit),
  rowMenu('WGT_SWPCAL_PENDING', {
    SWPCAL_AUTH: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN' },
    SWPCAL_REJECT: { label: ['Reject', 'رفض'], needs: 'REJECT_TXN' },
  }),
  multiWidget('WGT_SWEEP_CALENDAR', ['Sweep calendars', 'تقاويم الترحيل'], 'TAB', tabs),
  workspaceMenu('LIQUIDITY', {
    CALENDARS: {
      label: ['Calendars', 'التقاويم'],
      entries: { SWEEPCAL_INIT: ['All', 'الكل'], SWEEPCAL_ADD: { label: ['New', 'جديد'], needs: 'SAVE_TXN' } },
    },
  }),
  {
    functions: { LQCLVW: { PRODUCT: 'LQDY', SUBPROD: 'SWPS', FUNCTION: 'LQCLVW' } },
    replies: {
      'VIEW_INIT_ACTION SWPCAL_DETAIL_VIEW': begin,
      'LIB_SAVE SWPCAL_DETAIL_VIEW': save,
      'LIB_AUTH SWPCAL_DETAIL_VIEW': decide((calendar, _, ledger) => {
        const { description, days } = calendar.change!;
        // Clearing the change frees the calendar for the next one, and the higher counter makes
        // windows opened before the approval stale.
        Object.assign(calendar, { description, days, change: undefined, changes: calendar.changes + 1 });
        // Comes after the assignment, so that replan receives the calendar with its new days.
        replan(ledger, calendar);
      }),
      'LIB_REJECT SWPCAL_DETAIL_VIEW': decide((calendar, reason) => void (calendar.change!.reason = reason)),
    },
    texts: {
      LQDY: {
        SWP_CAL_ADD: ['New calendar', 'تقويم جديد'],
        SWP_CAL_EDIT: ['Change calendar', 'تعديل التقويم'],
        SWP_CAL_DETAIL: ['Approve these days?', 'اعتماد هذه الأيام؟'],
        LBL_DAYS_ADDED: ['New', 'جديدة'],
        LBL_DAYS_GONE: ['No longer', 'أُلغيت'],
        LBL_DAYS_ALL: ['All days', 'كل الأيام'],
        LBL_CAL_CODE: ['Code', 'الرمز'],
        LBL_CAL_DESC: ['Description', 'الوصف'],
        LBL_SWP_DT: ['Days', 'الأيام'],
        LBL_NO_DAYS: ['No days yet.', 'لا أيام بعد.'],
        LBL_CLOSED: ['The bank is closed', 'البنك مغلق'],
        LBL_CONFIRM: ['Sent', 'أُرسل'],
        LBL_STATUS: ['Status', 'الحالة'],
        SUCCESS: ['Someone else in your company has to approve it.', 'يجب أن يعتمده شخص آخر في شركتك.'],
        ERR_NO_DAYS: ['Choose at least one day.', 'اختر يوماً واحداً على الأقل.'],
        ERR_CAL_CODE_EXISTS_CHK: ['There is a calendar with this code.', 'يوجد تقويم بهذا الرمز.'],
        ERR_CAL_WAITS: [
          'Somebody else’s change of this calendar waits for approval.',
          'هناك تعديل من شخص آخر لهذا التقويم بانتظار الاعتماد.',
        ],
        ERR_CAL_CHANGED: [
          'This calendar has changed since you opened it. Please open it again.',
          'تغير هذا التقويم منذ أن فتحته. يرجى فتحه من جديد.',
        ],
        ERR_MAXFORWARD_DATE_CHK: ['is too far ahead.', 'بعيد جداً.'],
        ERR_CALCODE_SAME_SWPDT_CHK: ['This day is there already:', 'هذا اليوم موجود بالفعل:'],
      },
    },
  },
];
