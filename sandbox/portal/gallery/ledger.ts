/*
 * Generates 100,000 bookings at load and shows them as a paged list, as groups by currency and
 * kind, and as a list of fees. For the groups, the reply grouped receives the path already opened
 * and returns the next level of totals, or the bookings below the last one. The details form gets
 * its values through detailForms, which is filled as a side effect of loading and finds a booking
 * by REF_NO. The views share one bookings array and one set of columns, so neither may be changed
 * in place.
 */
import { detailForms } from '../answers/detail-forms';
import { atDesk, container, form, list, workspace, type Column, type Item } from '../build';
import { dateText } from '../dates';
import type { Answer, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { pageOf } from '../lists';
import { words } from '../words';

const currencies = ['USD', 'EUR', 'AED', 'GBP', 'JPY'];
const kinds = ['Transfer', 'Salary', 'Card', 'Cheque', 'Fee', 'Interest'];
const partners = ['Gulf Freight', 'Nile Paper', 'شركة النور', 'Atlas Tools', 'Levant Foods', 'مصنع الأمل', 'Orient Glass', 'Baltic Steel'];
const day = 24 * 60 * 60 * 1000;

/** The same hundred thousand bookings for everybody: enough for a list that nobody reads to its end. */
const bookings: Fields[] = Array.from({ length: 100_000 }, (_, index) => {
  // Multiplying and taking the remainder scatters the amounts without chance, so each load gives
  // the same ones, within -2,500,000 to 7,499,998 cents. Index 0 yields an AMOUNT of -25000.00 and
  // a BALANCE of 425000.00; the balance stays positive throughout.
  const cents = ((index * 7919) % 9_999_999) - 2_500_000;
  // Each list's multiplier shares no factor with its length, so the entries come round evenly:
  // index 1 takes Baltic Steel, Salary and AED. Booking dates count back from the time of loading
  // and start again after 900 days. Indexes 7, 57, 107 and so on get DISABLED_CONTEXT_IND.
  return {
    REF_NO: `B${String(index + 1).padStart(7, '0')}`,
    PARTNER: partners[(index * 31) % partners.length],
    KIND: kinds[(index * 13) % kinds.length],
    CCY: currencies[(index * 17) % currencies.length],
    AMOUNT: (cents / 100).toFixed(2),
    BALANCE: ((cents * 3 + 50_000_000) / 100).toFixed(2),
    BOOKED_ON: dateText(new Date(Date.now() - (index % 900) * day)),
    VALUE_ON: dateText(new Date(Date.now() - (index % 900) * day + 2 * day)),
    BRANCH: String(100 + (index % 37)),
    NOTE: `Invoice ${(index * 37) % 100_000}`,
    ...(index % 50 === 7 && { DISABLED_CONTEXT_IND: 'Y' }),
  };
});

const columns: Column[] = [
  ['REF_NO', ['Reference', 'المرجع'], 'string', { FLD_DD_REQ_IND: 'Y', FLD_POSITION_FIXED_IND: 'Y', FLD_PRIORITY: '2' }],
  ['PARTNER', ['Partner', 'الشريك'], 'string', { FLD_PRIORITY: '1', FLD_GROUP_HEADER: 'PAYMENT' }],
  ['KIND', ['Kind', 'النوع'], 'string', { FLD_GROUP_HEADER: 'PAYMENT', FLD_FILTER_LIST: kinds, FLD_GROUPABLE_IND: 'Y' }],
  ['AMOUNT', ['Amount', 'المبلغ'], 'amount', { FLD_PRIORITY: '3', LINKED_SOURCE_CCY: 'CCY', FLD_GROUP_HEADER: 'MONEY' }],
  ['CCY', ['Currency', 'العملة'], 'string', { FLD_GROUP_HEADER: 'MONEY', FLD_FILTER_LIST: currencies, FLD_GROUPABLE_IND: 'Y' }],
  ['BALANCE', ['Balance', 'الرصيد'], 'amount', { LINKED_SOURCE_CCY: 'CCY', FLD_GROUP_HEADER: 'MONEY' }],
  ['BOOKED_ON', ['Booked on', 'تاريخ القيد'], 'date', { FLD_SORT_POSITION: '1', FLD_SORT_ORDER: 'DESC', FLD_GROUP_HEADER: 'DATES' }],
  ['VALUE_ON', ['Value on', 'تاريخ الحق'], 'date', { FLD_GROUP_HEADER: 'DATES' }],
  ['BRANCH', ['Branch', 'الفرع'], 'number', { FLD_GROUPABLE_IND: 'Y', FLD_REL_POS_IN_GROUP: 'LAST' }],
  ['NOTE', ['Note', 'ملاحظة'], 'string', { place: 'details' }],
];

/**
 * The position follows the order of the arguments, so CCY gets 1 and KIND gets 2. The columns are
 * copied, which leaves the plain list ungrouped.
 */
const groupedBy = (...ids: string[]): Column[] =>
  columns.map(([id, title, type, more]) => [
    id,
    title,
    type,
    { ...more, ...(ids.includes(id) && { FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: String(ids.indexOf(id) + 1) }) },
  ]);

/** Groups with their totals, level by level; below the last level the bookings themselves. */
const grouped: Answer = ({ params, user }) => {
  // VALUES is the path already opened: none asks for the top level, ['EUR'] for the kinds within
  // EUR. A missing or empty GROUPS means CCY, then KIND.
  const { COLUMN_IDS: levels, VALUES: opened = [] } = JSON.parse(params.GROUPS || '{"COLUMN_IDS":["CCY","KIND"]}') as {
    COLUMN_IDS: string[];
    VALUES?: string[];
  };
  // Asks for all matches as a single page, because totals made from one page would leave bookings
  // out; the caller's start and limit are applied at the end.
  const { ALL_RECORDS: matching } = pageOf(bookings, { ...params, GROUPS: '', start: '0', limit: String(bookings.length) }, user.language);
  const turned = params.dir === 'DESC' ? -1 : 1;
  const groupsIn = (values: string[]): Fields[] => {
    // The length of the path is the index of the next level. Past the last level there is no
    // column, and the bookings themselves are returned.
    const column = levels[values.length];
    const within = matching.filter((row) => values.every((value, level) => String(row[levels[level]]) === value));
    if (!column) return within;
    const sums = new Map<string, number>();
    for (const row of within) sums.set(String(row[column]), (sums.get(String(row[column])) ?? 0) + Number(row.AMOUNT));
    // The direction counts just when sorting is by AMOUNT or by this level's own column; with
    // another sort column the groups stay in ascending order of their names.
    const order = ([one, first]: [string, number], [other, second]: [string, number]) =>
      (params.sort === 'AMOUNT' ? first - second : one.localeCompare(other)) * (['AMOUNT', column].includes(params.sort) ? turned : 1);
    // toFixed(2) rounds off the residue of adding decimals. A header reads CCY::::EUR. CHILD is
    // made only while a deeper level exists, which ends the recursion.
    return [...sums].toSorted(order).map(([value, sum]) => ({
      GRP_HEADER: `${column}::::${value}`,
      AMOUNT: sum.toFixed(2),
      // Some groups come with those inside them; for the others, the bank is asked.
      ...(value === 'GBP' && levels[values.length + 1] && { CHILD: groupsIn([...values, value]) }),
    }));
  };
  const found = groupsIn(opened);
  // Start 100 with limit 50 cuts out entries 100 to 149, while TOTAL_COUNT is taken from the uncut
  // list.
  const [start, end] = [Number(params.start ?? 0), Number(params.start ?? 0) + Number(params.limit ?? 100)];
  return { response: { value: { ALL_RECORDS: found.slice(start, end), TOTAL_COUNT: found.length } } };
};

const rows: Rows = () => bookings;
const details = 'FORM_LEDGER_DETAILS';
const menu = {
  LEDGER_PAY: { label: ['Pay again', 'ادفع مرة أخرى'] as const, container: 'CONT_GALLERY_PLAIN' },
  LEDGER_DETAILS: { label: ['Details', 'التفاصيل'] as const, container: 'CONT_LEDGER_DETAILS', form: details },
};
const more = { FLD_SELECTION_TYPE: 'MULTIPLE', FLD_GROUP_HEADER_REQD: 'Y', FLD_TOOLS_LIST: 'refresh,collapse,excel,csv,print' };

/** The details say more than the list: who booked it. */
detailForms.set(details, ({ REF_NO }) => {
  const booking = bookings.find((each) => each.REF_NO === REF_NO);
  // An unknown reference gives undefined instead of a record with nothing but a channel.
  return booking && { ...booking, CHANNEL: words('Online banking', 'الخدمات المصرفية الإلكترونية') };
});

export const ledger: Share[] = [
  form({
    id: details,
    title: ['Booking', 'القيد'],
    items: [
      ...columns.map(([id, label, type]): Item =>
        type === 'amount' ? ['STATIC_AMOUNT', id, label, { linkedCurrComp: 'CCY' }] : ['STATIC', id, label],
      ),
      ['STATIC', 'CHANNEL', ['Booked through', 'قناة القيد']],
    ],
  }),
  container({ id: 'CONT_LEDGER_DETAILS', form: details, codes: ['CUSER', 'CUSER', 'VSBLTY', 'DETAIL'], exit: 'CLOSE', buttons: {} }),
  list({ widget: 'WGT_LEDGER', title: ['Ledger', 'دفتر القيود'], columns, rows, menu, kind: 'PAGING', more }),
  list({
    widget: 'WGT_LEDGER_GROUPS',
    title: ['Ledger by currency', 'القيود حسب العملة'],
    columns: groupedBy('CCY', 'KIND'),
    rows,
    menu,
    kind: 'ADVGROUP',
    codes: ['GALLERY', 'GALLERY', 'LEDGRP'],
    more: { FLD_SELECTION_TYPE: 'MULTIPLE', FLD_GROUP_MODIFY_IND: 'Y' },
  }),
  list({
    widget: 'WGT_LEDGER_FEES',
    title: ['Fees by currency', 'الرسوم حسب العملة'],
    columns,
    kind: 'GROUP',
    menu,
    // The limit comes after the filter, so this gives the first 400 fees, not the fees among the
    // first 400 bookings.
    rows: () => bookings.filter(({ KIND }) => KIND === 'Fee').slice(0, 400),
    more: { FLD_SELECTION_TYPE: 'MULTIPLE', FLD_GROUPING_COLUMNS: ['CCY'] },
  }),
  {
    replies: { 'INIT_DATA_ACTION LEDGRP': grouped },
    texts: {
      WGT_LEDGER: { LBL_PAYMENT: ['Payment', 'الدفعة'], LBL_MONEY: ['Money', 'المال'], LBL_DATES: ['Dates', 'التواريخ'] },
      PELMOR: Object.fromEntries(columns.map(([id, label]) => [`LBL_${id}_TITLE`, label])),
    },
  },
  // Groups that the bank makes are for the grid of a desk.
  atDesk(
    workspace(
      'GALLERY_LEDGER',
      ['Ledger', 'دفتر القيود'],
      [
        [['All', 'الكل'], 'WGT_LEDGER'],
        [['Fees', 'الرسوم'], 'WGT_LEDGER_FEES'],
        [['By currency', 'حسب العملة'], 'WGT_LEDGER_GROUPS'],
      ],
    ),
    'TAB',
    2,
  ),
];
