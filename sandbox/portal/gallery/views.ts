/*
 * Gives one widget to each kind of view, such as tree, calendar, map and organisation chart.
 * Calendar and map deliver their data as ordinary rows. The tree has empty rows and is filled by
 * the reply for BRANCHES, and the chart sends its data through additionalData. The workspace
 * places them all by id and is wrapped in atDesk.
 */
import { ownAccounts } from '../accounts/balances';
import { atDesk, list, workspace, type Column } from '../build';
import { holidays, weekend } from '../payments/days';
import { dateText } from '../dates';
import { pageOf } from '../lists';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';
import { words } from '../words';

// One widget for each kind of view that is no list.

const nothing = () => [];

/** Companies' accounts by their kind. */
const branches: Answer = (call) => {
  // A call without a node asks for the top of the tree.
  const {
    params: { node = 'root' },
    user: { language },
  } = call;
  const accounts = ownAccounts(call);
  // The Set keeps the kinds in order of first appearance. This list is built anew on each call, so
  // an id such as KIND_1 finds its kind again only while that order stays the same.
  const kinds = [...new Set(accounts.map(({ type }) => type))];
  // The root yields one node per kind; opening KIND_1 splits off the 1, takes kinds[1] and yields
  // the accounts of that type as leaves.
  const rows: Fields[] =
    node === 'root'
      ? kinds.map((type, index) => ({ id: `KIND_${index}`, text: type, STRUCTURE_GROUP_ID: 'KINDS' }))
      : accounts
          .filter(({ type }) => type === kinds[Number(node.split('_')[1])])
          .map(({ number, name }) => ({ id: number, text: name, leaf: true }));
  return { response: { value: pageOf(rows, params(call.params), language) } };
};
/**
 * Hands pageOf nothing but the position and size of the page, so `node` stays out; without them it
 * is the first ten rows.
 */
const params = ({ start = '0', limit = '10' }: Record<string, string>) => ({ start, limit });

const dayColumns: Column[] = [
  ['DAY', ['Day', 'اليوم'], 'date'],
  ['TEXT', ['What for', 'المناسبة']],
];
const oneDay = 24 * 60 * 60 * 1000;
const closedDays = (): Fields[] => {
  // Index 0 is 200 days ago, index 200 is now and index 399 is 199 days ahead.
  const days = Array.from({ length: 400 }, (_, index) => new Date(Date.now() + (index - 200) * oneDay));
  // The weekday is taken in UTC, so the server's own time zone doesn't shift the weekends.
  const weekends = days.filter((day) => weekend.includes(day.getUTCDay())).map((day) => ({ DAY: dateText(day), TEXT: 'Weekend Day' }));
  // Holidays are added whole, whether or not they fall within the 400 days.
  return [...weekends, ...holidays.map((DAY) => ({ DAY, TEXT: words('Bank holiday', 'عطلة مصرفية') }))];
};

const offices: Fields[] = [
  { ADDRESS: words('12 Corniche Road, Abu Dhabi', '12 طريق الكورنيش، أبوظبي'), LATITUDE: '24.4764', LONGITUDE: '54.3406' },
  { ADDRESS: words('3 Talaat Harb Square, Cairo', '3 ميدان طلعت حرب، القاهرة'), LATITUDE: '30.0478', LONGITUDE: '31.2386' },
  { ADDRESS: words('Mobile branch', 'الفرع المتنقل'), LATITUDE: '', LONGITUDE: '' },
];

export const views: Share[] = [
  list({
    widget: 'WGT_VIEW_TREE',
    title: ['Accounts', 'الحسابات'],
    kind: 'TREE',
    columns: [],
    rows: nothing,
    codes: ['GALLERY', 'GALLERY', 'BRANCHES'],
  }),
  { replies: { 'INIT_DATA_ACTION BRANCHES': branches } },
  list({
    widget: 'WGT_VIEW_CALENDAR',
    title: ['Days without payments', 'أيام بلا مدفوعات'],
    kind: 'CALENDAR',
    columns: dayColumns,
    rows: closedDays,
  }),
  list({
    widget: 'WGT_VIEW_MAP',
    title: ['Branches', 'الفروع'],
    kind: 'MAP',
    rows: () => offices,
    columns: [
      ['ADDRESS', ['Address', 'العنوان']],
      ['LATITUDE', ['Latitude', 'خط العرض']],
      ['LONGITUDE', ['Longitude', 'خط الطول']],
    ],
  }),
  list({
    widget: 'WGT_ADS',
    title: ['From your bank', 'من مصرفك'],
    kind: 'ADS',
    columns: [],
    rows: nothing,
    more: { FLD_TOOLS_LIST: '', FLD_DATA_SRC_ID: '/vyr/images/card-2.svg' },
  }),
  list({ widget: 'WGT_VIEW_EMPTY', title: ['Free place', 'مكان فارغ'], kind: 'EMPTY', columns: [], rows: nothing }),
  list({
    widget: 'WGT_VIEW_ORG',
    title: ['Company accounts', 'حسابات الشركة'],
    kind: 'ORG',
    columns: [],
    rows: nothing,
    more: { FLD_TOOLS_LIST: 'refresh,collapse,print' },
    additionalData: (call) => {
      // The first account becomes the top of the chart. The field `city` carries the currency, and
      // the blank instDetail remains on the top alone, since those below get a flow instead.
      const [top, ...others] = ownAccounts(call).map(({ name, number, currency }) => ({
        text: { name, accountno: number, city: currency },
        instDetail: ' ',
        children: [] as Fields[],
      }));
      const flow = (SWP_TYPE_DESC: unknown) => ({ SWP_TYPE_DESC, STR_ID: 'S1', STR_GROUP_ID: 'G1' });
      // Four accounts at most go below the top, so a sixth account and later ones are not drawn.
      const fed = others.slice(0, 4).map((each) => ({ ...each, instDetail: flow(words('Everything goes up', 'يُرحّل كل الرصيد')) }));
      // splice cuts off everything from the third on and returns it. With a, b, c and d, the top
      // keeps a and b, and c and d hang below a.
      fed[0].children = fed.splice(2);
      return { ORGVIEW_CHART_LIST: top ? [{ ...top, children: fed }] : [] };
    },
  }),
  {
    texts: {
      WGT_VIEW_ORG: {
        LBL_TAKE_OUT: ['Take out', 'فصل'],
        LBL_PUT_BELOW: ['Put below this one what was taken out', 'وضع ما فُصل تحت هذا'],
        LBL_DELETE_NODE: ['Delete', 'حذف'],
        LBL_NOT_POSSIBLE: ['Not possible', 'غير ممكن'],
      },
    },
  },
  atDesk(
    workspace(
      'GALLERY_VIEWS',
      ['Views', 'طرق العرض'],
      [
        [['Tree', 'شجرة'], 'WGT_VIEW_TREE', 'WGT_VIEW_EMPTY'],
        [['Calendar', 'التقويم'], 'WGT_VIEW_CALENDAR', 'WGT_ADS'],
        [['Map', 'خريطة'], 'WGT_VIEW_MAP'],
        [['Structure', 'الهيكل'], 'WGT_VIEW_ORG'],
      ],
    ),
    'TAB',
    0,
  ),
];
