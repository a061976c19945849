// Calendars: days for sweeps that the company chooses, with a name by which instructions refer to them.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { dayNumber, toDateText } from '../../framework/forms/formats';
import { findWidget } from '../../framework/views/shown-widgets';
import { ask, Refused, told, Unanswered, type Codes } from '../shell/ask';
import { isComplete, pick, same, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { close, mayLeave } from '../shell/steps';
import { barOf } from '../shell/bars';
import { defineWindow, drawnOnce } from '../shell/window';
import { asJson, changeAtBank, say, settle, tellProblem } from './codes';
import { changesBetween } from './instruction-detail';
import { askReason } from './reason';
import { listed } from './schedule';
import type { FormManager } from '../../framework/forms/manager';

const WINDOW = 'sweep_ManageCalendarWin';
const codes: Codes = { product: 'LQDY', subProduct: 'SWPS', function: 'LQCLVW', page: 'SWPCAL_DETAIL_VIEW', isUnlisted: true };
const lists = ['WGT_SWPCAL_MANAGE', 'WGT_SWPCAL_PENDING', 'WGT_SWPCAL_REJECTED'];
const reload = (): void => lists.forEach((list) => findWidget(list)?.refresh());

interface Picked {
  /** Day/month/year texts. Picking a day again removes it. */
  days: Set<string>;
  /** The days that hold until the change is approved. */
  before: readonly string[];
  init: Row;
  /** DETAIL is for deciding on the calendar. */
  mode: 'ADD' | 'EDIT' | 'DETAIL';
  row: Row;
  /** The code of a new calendar for which no answer came: the bank may have it. */
  unanswered?: string;
}
const picked = (fm: FormManager): Picked => fm.additionalConfig;

/** Shows the approver which days are added or removed, and whether the description changes. */
function drawChange({ days, before, row: { CAL_DESC, CAL_DESC_BEFORE = CAL_DESC } }: Picked): HTMLElement {
  const isChange = before.length > 0;
  const parts = {
    LBL_DAYS_ADDED: [...days].filter((day) => isChange && !before.includes(day)),
    LBL_DAYS_GONE: before.filter((day) => !days.has(day)),
    LBL_DAYS_ALL: [...days],
  };
  const lines = [
    ...changesBetween({ CAL_DESC: CAL_DESC_BEFORE }, { CAL_DESC }),
    ...Object.entries(parts).flatMap(([label, some]) => (some.length ? [`${say(label)}: ${listed(some)}`] : [])),
  ];
  const element = document.createElement('div');
  element.append(...lines.map((textContent) => Object.assign(document.createElement('p'), { textContent })));
  return element;
}

function drawDays(fm: FormManager): HTMLElement {
  const {
    days,
    init: { HOLIDAY_DAYS_LIST: holidays = [], CURRENT_BUSINESS_DATE: today },
  } = picked(fm);
  const element = document.createElement('div');
  const list = document.createElement('p');
  const tell = (): void => void (list.textContent = listed([...days]) || say('LBL_NO_DAYS'));
  const isOpen = (day: string): boolean => !holidays.includes(day) && dayNumber(day) >= dayNumber(today);
  const month = binding().makeMonth?.({
    label: say('LBL_SWP_DT'),
    isChosen: (day) => days.has(toDateText(day)),
    markOf: (day) => (holidays.includes(toDateText(day)) ? { kind: 'holiday', text: say('LBL_CLOSED') } : undefined),
    choose(day) {
      const text = toDateText(day);
      if (!days.delete(text) && isOpen(text)) days.add(text);
      fm.model.isTouched = true;
      tell();
    },
  });
  tell();
  element.append(...(month ? [month.element] : []), list);
  return element;
}

/** Sends the calendar with the version that the user has read: if somebody has changed it since, the bank refuses. */
async function submit(fm: FormManager): Promise<Row> {
  const what = picked(fm);
  const named = pick(fm.getModelData(), same('CAL_CODE', 'CAL_DESC'));
  const send = (mode: Picked['mode'], { CHANGES_READ }: Row): Promise<Row> =>
    settle(codes, 'LIB_SAVE', { MODE: mode, ...asJson({ ...named, CHANGES_READ, DATES: [...what.days].map((SWP_DT) => ({ SWP_DT })) }) });
  try {
    const reply = await send(what.mode, what.row);
    // The code exists because the request without an answer has arrived. So this is a change to that calendar.
    const isOwn = reply.error === 'ERR_CAL_CODE_EXISTS_CHK' && what.unanswered === named.CAL_CODE;
    return isOwn ? await send('EDIT', { CHANGES_READ: '0' }) : reply;
  } catch (error) {
    if (error instanceof Unanswered) what.unanswered = named.CAL_CODE;
    throw error;
  }
}

const save: Step = async (fm) => {
  const { error, INVALID_DATE: day = '' } = await submit(fm);
  const words = say(error);
  // One message begins with the day, another ends with it.
  const message =
    error === 'ERR_MAXFORWARD_DATE_CHK' ? `${day}  ${words}` : error === 'ERR_CALCODE_SAME_SWPDT_CHK' ? `${words} ${day}` : words;
  void told({
    title: say(error === 'SUCCESS' ? 'LBL_CONFIRM' : error === 'ERR_CAL_CODE_EXISTS_CHK' ? 'ERR_ERROR_CODE' : 'LBL_STATUS'),
    message,
  });
  if (error !== 'SUCCESS') return;
  VYRFORMCONTAINER.closeForm(fm);
  reload();
};

/** The request for a decision, with the days that the approver has read: the maker may have sent others since. */
const decision = ({ CAL_CODE, CAL_DESC, CAL_STATUS, DATES }: Row): Row => {
  const status = CAL_STATUS === 'New' ? 'U' : 'M';
  return { CAL_CODE, CAL_DESC, CAL_STATUS: status, STATUS: status, MODE: 'AUTH', TYPE: 'AUTH', DATES: asList(DATES).join(',') };
};
/** The bank may say why it has refused in the same way as for a calendar that is saved. */
async function decide(action: string, row: Row, more: Row): Promise<void> {
  const { error } = await changeAtBank(codes, action, { ...decision(row), ...more });
  if (error && error !== 'SUCCESS') throw new Refused({ success: 'false', ERR_MESS: [say(error)] });
}
const approve: Step = async (fm) => {
  try {
    await decide('LIB_AUTH', picked(fm).row, { VERSION_NO: '1' });
  } finally {
    reload();
  }
};
export const rejectCalendar = (row: Row, done?: () => void): Promise<void> =>
  askReason({
    async send(reason) {
      await decide('LIB_REJECT', row, { REJ_REASON: reason, VERSION_NO: row.CAL_STATUS === 'New' ? '1' : '2' });
      reload();
      done?.();
    },
  });

defineWindow({
  formId: WINDOW,
  title: say('SWP_CAL_ADD'),
  bundleKey: TRB.LQDY,
  width: 420,
  items: [
    { itemId: 'CAL_CODE', itemType: 'TEXT', requiredInd: 'Y', maxLength: 12, vType: 'ALPHANUMERIC' },
    { itemId: 'CAL_DESC', itemType: 'TEXT', requiredInd: 'Y', maxLength: 60, allowSpaces: true },
    { itemId: 'SWP_DT', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  bar: { SAVE: say('LBL_SUBMIT'), CANCEL: say('LBL_CANCEL') },
  on: {
    vyrpreinitialize: { form: (fm) => (picked(fm).mode === 'EDIT' ? { CAL_CODE: { mode: 'view' } } : {}) },
    vyrexternalplugin: { SWP_DT: drawnOnce((fm) => (picked(fm).mode === 'DETAIL' ? drawChange(picked(fm)) : drawDays(fm))) },
  },
  buttons: {
    [WINDOW]: {
      SAVE: [(fm) => isComplete(fm), save],
      AUTHORIZE: [approve, close],
      REJECT: [(fm) => rejectCalendar(picked(fm).row, () => VYRFORMCONTAINER.closeForm(fm))],
      CANCEL: [mayLeave, close],
    },
  },
});

/** Opens a calendar; without a row, a new one. */
export async function openCalendar(row: Row = {}, mode: Picked['mode'] = row.CAL_CODE ? 'EDIT' : 'ADD'): Promise<void> {
  const isRead = mode === 'DETAIL';
  // The user changes what the bank has: the list may be older than the last change.
  const about = mode === 'EDIT' && { CAL_CODE: row.CAL_CODE, TYPE: row.REJ_REASON ? 'REJ' : '' };
  const init = await ask<Row>(codes, 'VIEW_INIT_ACTION', { ...about });
  if (init.error) return tellProblem(say(init.error));
  const now: Row = { ...row, ...init.CALENDAR };
  const { CAL_CODE = '', CAL_DESC = '', DATES, DATES_BEFORE } = now;
  await openForm({
    form: WINDOW,
    container: WINDOW,
    exit: 'CUSTOM',
    title: say(`SWP_CAL_${mode}`),
    mode: isRead ? 'view' : undefined,
    set: { CAL_CODE, CAL_DESC },
    extra: { days: new Set(asList<string>(DATES)), before: isRead ? asList(DATES_BEFORE) : [], init, mode, row: now } satisfies Picked,
    frame: isRead
      ? { ACTIONS: barOf(WINDOW, { AUTHORIZE: say('LBL_AUTHORIZE'), REJECT: say('LBL_REJECT'), CANCEL: say('LBL_CANCEL') }) }
      : undefined,
  });
}
