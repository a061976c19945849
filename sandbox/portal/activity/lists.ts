import { approvedBy } from '../approvals';
import { list, type Column } from '../build';
import { people } from '../data/companies';
import type { User } from '../ledger';
import type { Call, Rows, Share } from '../share';
import { isAllowed, listedRow, visibleTo, type Fields, type Status, type Transaction } from '../transactions';
import type { Pair } from '../words';

const waiting: Status[] = ['RA', 'IO'];

const nameOf = (id: string) => people.find((person) => person.id === id)?.name;

/** Of all products, unless the app names one. */
const visibleWith = ({ ledger, user, params }: Call, statuses: Status[]): Transaction[] =>
  ledger.transactions.filter((transaction) => transaction.product === (params.ACT_SUM_PRODUCT_CODE ?? transaction.product) &&
    statuses.includes(transaction.status) && visibleTo(user, transaction));

interface MenuItem {
  label: Pair;
  /** The action that the user must have the right to. */
  needs?: string;
  /** Only what a form has sent can go back into one. */
  opensForm?: true;
}
type Menu = Record<string, MenuItem>;

const offered = (menu: Menu, user: User, transaction: Transaction): string[] => {
  // Nobody approves what they have made, nor anything twice.
  const mayDecide = transaction.maker !== user.id && !approvedBy(transaction).some(({ by }) => by === user.id);
  const isMadeWithForm = Boolean(transaction.deeds ?? transaction.data.PAYMENT_MODE);
  return Object.keys(menu).filter((id) => {
    const { needs = '', opensForm } = menu[id];
    return isAllowed(user, needs) && (needs !== 'AUTH_TXN' || mayDecide) && (!opensForm || isMadeWithForm);
  });
};

const rowsWith = (statuses: Status[], menu: Menu): Rows => (call) =>
  visibleWith(call, statuses).map((transaction) => ({
    ...listedRow(transaction), MAKER_NAME: nameOf(transaction.maker), MENUS_AVAILABLE: offered(menu, call.user, transaction),
  })).toReversed();

const amount = { LINKED_SOURCE_CCY: 'INPUT_DEBIT_CURRENCY', FLD_APPEND_CURRENCY_MODE: 'SUFFIX' };
const columns: Column[] = [
  ['BENE_ACC_NAME', ['To', 'إلى']],
  ['INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], 'amount', amount],
  ['ACTION_DISPVAL', ['Kind', 'النوع']],
  ['MAKER_NAME', ['Made by', 'أنشأها']],
  ['OD_MAKER_DATE', ['Made on', 'تاريخ الإنشاء'], 'date', { place: 'details' }],
  ['TXN_REF_NUM', ['Reference', 'المرجع'], 'string', { place: 'details' }],
];

/** Where a list shows cards, these stand on them and the rest is behind. */
const ranked = (all: Column[]): Column[] =>
  all.map(([id, title, type, more], index) => [id, title, type, { ...more, FLD_PRIORITY: index < 4 ? String(index + 1) : '' }]);

interface ActivityList {
  widget: string;
  view: string;
  title: Pair;
  statuses: Status[];
  menu: Menu;
  own?: Column[];
  more?: Fields;
}
const activityList = ({ widget, view, title, statuses, menu, own = [], more }: ActivityList): Share => list({
  widget, view, title, more, rows: rowsWith(statuses, menu),
  columns: ranked([...columns.slice(0, 2), ...own, ...columns.slice(2)]),
  menu: Object.fromEntries(Object.entries(menu).map(([id, { label }]) => [id, label])),
});

const template = (name: string): Fields =>
  ({ TEMPLATE_ID: name, TEMPLATE_CONFIG: `templates&bsol;{FRAMEWORK}&bsol;${name}.vqtpl` });

const details: Pair = ['Details', 'التفاصيل'];
const approvers: Pair = ['Approvers', 'المعتمدون'];
const history: Pair = ['History', 'السجل'];
const change = { label: ['Change', 'تعديل'] as Pair, opensForm: true as const };
const reject = { label: ['Reject', 'رفض'] as Pair, needs: 'REJECT_TXN' };

/** The bar below a list. A button goes by the name of the menu item that does the same to one row. */
const button = (id: string, menuId: string, action: string): Fields =>
  ({ FLD_BBAR_BTN_ID: id, FLD_BTN_DISPLAY_NM: menuId, FLD_CHANNEL_ID: 'A', ACTION_CODE: action });
const several = (positive: Fields, negative: Fields): Fields => ({
  FLD_SELECTION_TYPE: 'MULTIPLE', FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [positive], NEGATIVE_BUTTONS: [negative] },
});

/** The transactions that a window is about to act on, or has acted on, as they are now. */
const chosen: Rows = ({ data, ledger, user }) => {
  const references = Array.isArray(data.REFNOS) ? data.REFNOS : [];
  return references.flatMap((reference) => {
    const found = ledger.transactions.find((each) => each.reference === reference && each.gcif === user.gcif);
    return found ? [{ ...listedRow(found), MAKER_NAME: nameOf(found.maker) }] : [];
  });
};
const chosenList = (widget: string, menu = {}): Share => list({
  widget, title: ['Transactions', 'المعاملات'], columns, rows: chosen, menu,
  more: { FLD_TOOLS_LIST: '', FLD_RECORDS_PER_PAGE: '50' },
});

export const activityLists: Share[] = [
  activityList({
    widget: 'WGT_ACTSUM_PENDAUTH', view: 'PENDAUTH_VIEW', title: ['To approve', 'للاعتماد'], statuses: waiting,
    menu: {
      AUTHORIZE_PENDAUTH_VIEW: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN' }, REJECT_PENDAUTH_VIEW: reject,
      VIEW_DETAILS_PENDAUTH_VIEW: { label: details }, VIEW_WF_PENDAUTH_VIEW: { label: approvers },
    },
    more: { ...template('paymentsAuthTemplate'), ...several(
      button('BTN_PENDAUTH_AUTHORIZE', 'AUTHORIZE_PENDAUTH_VIEW', 'AUTH_TXN'),
      button('BTN_PENDAUTH_REJECT', 'REJECT_PENDAUTH_VIEW', 'REJECT_TXN'),
    ) },
  }),
  activityList({
    widget: 'WGT_ACTSUM_READYREL', view: 'READYREL_VIEW', title: ['Ready to release', 'جاهزة للصرف'], statuses: ['AO'],
    menu: {
      SEND_REL_READYREL_VIEW: { label: ['Release', 'صرف'], needs: 'TXN_SEND' }, REJECT_READYREL_VIEW: reject,
      VIEW_DETAILS_READYREL_VIEW: { label: details },
    },
    more: several(
      button('BTN_READYREL_RELEASE', 'SEND_REL_READYREL_VIEW', 'TXN_SEND'),
      button('BTN_PENDAUTH_REJECT', 'REJECT_READYREL_VIEW', 'REJECT_TXN'),
    ),
  }),
  activityList({
    widget: 'WGT_ACTSUM_REJTRAN', view: 'REJTRAN_VIEW', title: ['Rejected', 'مرفوضة'], statuses: ['RO'],
    menu: {
      EDIT_REJTRAN_VIEW: change, DELETE_REJTRAN_VIEW: { label: ['Delete', 'حذف'] },
      VIEW_HIS_REJTRAN_VIEW: { label: history }, VIEW_WF_REJTRAN_VIEW: { label: approvers },
    },
    own: [['OD_REJECT_REASON', ['Reason', 'السبب']]],
    more: template('JQM_TYPE1'),
  }),
  activityList({
    widget: 'WGT_ACTSUM_SAVEDRAFT', view: 'SAVEDRAFT_VIEW', title: ['Drafts', 'المسودات'], statuses: ['DR'],
    menu: { EDIT_SAVEDRAFT_VIEW: change, VIEW_DETAILS_SAVEDRAFT_VIEW: { label: details } },
  }),
  chosenList('WGT_ASW_MULTI_PRECON', { VIEW_DETAILS_MULTI_PRECON: details }),
  chosenList('WGT_ACTSUM_DELCONWIN'),
];
