import { productNames, waitsFor } from '../approvals';
import { dayToApprove } from '../booking';
import { list, type Column } from '../build';
import type { User } from '../ledger';
import type { Call, Rows, Share } from '../share';
import { isAllowed, isOpen, transactionRow, visibleTo, type Fields, type Status, type Transaction } from '../transactions';
import type { Pair } from '../words';
import { about, arrivingAndMore, dayAndPurpose, from, madeOn, main, maker, payeesAccount, reference, what } from './told';

const waiting: Status[] = ['RA', 'IO'];

/** Some lists are for one product. What waits for approval in liquidity stands in no other. */
const ofProduct: Record<string, string> = { WGT_ACT_AUTH_LQDY: 'LQDY', WGT_ACT_AUTH_INVST: 'INVST', WGT_ACT_REJ_INVST: 'INVST' };
const isListed = (product: string, widget: string): boolean =>
  ofProduct[widget] ? product === ofProduct[widget] : widget !== 'WGT_ACTSUM_PENDAUTH' || product !== 'LQDY';

/** Not sent for approval, or sent back: its maker may still change it. */
const isMine = (user: User, transaction: Transaction): boolean =>
  transaction.maker === user.id && transaction.status !== 'TMP' && isOpen(transaction);

/** Transactions of all products, unless the request names one: then the user came here from that product's count of waiting ones. */
const visibleWith = ({ ledger, user, params: { ACT_SUM_PRODUCT_CODE, WIDGET_ID } }: Call, statuses: Status[]): Transaction[] => {
  const product = ACT_SUM_PRODUCT_CODE === 'SERVICES' ? 'CORESVS' : ACT_SUM_PRODUCT_CODE;
  return ledger.transactions.filter(
    (transaction) =>
      statuses.includes(transaction.status) &&
      isListed(transaction.product, WIDGET_ID) &&
      (transaction.status !== 'RB' || isMine(user, transaction)) &&
      (product ? transaction.product === product && waitsFor(user, transaction) : visibleTo(user, transaction)),
  );
};

interface MenuItem {
  label: Pair;
  /** The action that the user must have the right to. */
  needs?: string;
  /** Only for transactions that a form has sent: others can't be opened in one. */
  opensForm?: true;
  /** Only for what its maker may still change or delete. */
  mends?: true;
  /** The statuses in which the item is offered, in a list that shows several. */
  at?: Status[];
  /** For transactions of one sub-product alone. */
  of?: string;
}
type Menu = Record<string, MenuItem>;

const offered = (menu: Menu, user: User, transaction: Transaction): string[] => {
  const isMadeWithForm = Boolean(transaction.deeds ?? transaction.data.PAYMENT_MODE);
  return Object.keys(menu).filter((id) => {
    const { needs = '', opensForm, mends, at = [transaction.status], of = transaction.subProduct } = menu[id];
    return (
      of === transaction.subProduct &&
      at.includes(transaction.status) &&
      isAllowed(user, needs) &&
      (needs !== 'AUTH_TXN' || waitsFor(user, transaction)) &&
      (needs !== 'REJECT_TXN' || transaction.maker !== user.id) &&
      (!opensForm || isMadeWithForm) &&
      (!mends || isOpen(transaction))
    );
  });
};

const onlyInForms: Fields = {
  INPUT_PRODUCT: undefined,
  INPUT_SUB_PRODUCT: undefined,
  INPUT_FUNCTION_CODE: undefined,
  INPUT_REFERENCE_NO: undefined,
};
/** What a row says of its transaction: the facts of its columns, and the names by which an action finds it. What its form holds comes with its details. */
const listRow = (transaction: Transaction): Fields => {
  const { PAYMENT_MODE = transaction.subProduct, INPUT_MODE } = transaction.data;
  const row = transactionRow({ ...transaction, data: { PAYMENT_MODE, INPUT_MODE } });
  // A draft may have no payee yet, which lists show first.
  return { ...row, ...onlyInForms, TXN_TO: row.TXN_TO || transaction.name };
};

const rowsWith =
  (statuses: Status[], menu: Menu): Rows =>
  (call) =>
    visibleWith(call, statuses)
      .map((transaction) => ({
        ...listRow(transaction),
        MENUS_AVAILABLE: offered(menu, call.user, transaction),
        AUTH_ENTL_FLAG: waitsFor(call.user, transaction) ? 'Y' : 'N',
      }))
      .toReversed();

/** A computer has room in the row for what a phone shows in the details. */
const wide = { FLD_CHANNEL_ID: '1' };
const narrow = { FLD_CHANNEL_ID: '5', place: 'details' } as const;

/** Without the account's number: it would take the room from what differs in each row. */
const aboutInRow: Column[] = [['TXN_FROM_NAME', from], ...dayAndPurpose];
const kind: Column[] = [what, maker];
const rest: Column[] = [...arrivingAndMore, madeOn, reference];
const more: Column[] = [...payeesAccount, ...rest];
const placed = (columns: Column[], settings: NonNullable<Column[3]>): Column[] =>
  columns.map(([id, title, type, own]) => [id, title, type, { ...own, ...settings }]);
/** A list with columns of its own shows the user's own transactions: their maker and paying account then stand in the details. */
const columnsWith = (own: Column[]): Column[] => [
  ...main,
  ...own,
  ...placed(own.length ? dayAndPurpose : aboutInRow, wide),
  ...(own.length ? kind.slice(0, 1) : kind),
  ...placed(about, narrow),
  ...placed(more, { place: 'details' }),
];

/** Where a list is drawn as cards, the first four columns stand on the card, and the others behind it. */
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
const activityList = ({ widget, view, title, statuses, menu, own = [], more }: ActivityList): Share =>
  list({
    widget,
    view,
    title,
    more,
    rows: rowsWith(statuses, menu),
    columns: ranked(columnsWith(own)),
    menu: Object.fromEntries(Object.entries(menu).map(([id, { label }]) => [id, label])),
  });

/** All that waits for this user: the transactions to decide on, and their own to correct. This list has another name for the sub-product. */
const allThatWaits =
  (menu: Menu): Rows =>
  ({ ledger, user, params: { ACT_SUM_PRODUCT_CODE: wanted } }) => {
    return ledger.transactions
      .filter((each) => (waitsFor(user, each) || isMine(user, each)) && each.product === (wanted || each.product))
      .toReversed()
      .map((each) => {
        const { SUB_PRODUCT: SUB_PROD, ENABLE_MULTI_SELECT, ...row } = listRow(each);
        // For some companies it doesn't say which transactions can be decided together, either.
        const together = user.gcif === 'HARBOUR' ? {} : { ENABLE_MULTI_SELECT };
        return {
          ...row,
          ...together,
          SUB_PROD,
          PRODUCT_DESC: productNames[each.product] ?? each.product,
          MENUS_AVAILABLE: offered(menu, user, each),
          AUTH_ENTL_FLAG: waitsFor(user, each) ? 'Y' : 'N',
        };
      });
  };

const template = (name: string): Fields => ({ TEMPLATE_ID: name, TEMPLATE_CONFIG: `templates&bsol;{FRAMEWORK}&bsol;${name}.vqtpl` });

const details: Pair = ['Details', 'التفاصيل'];
const approvers: Pair = ['Approvers', 'المعتمدون'];
const history: Pair = ['History', 'السجل'];
const change = { label: ['Change', 'تعديل'] as Pair, opensForm: true as const, mends: true as const };
const remove = { label: ['Delete', 'حذف'] as Pair, mends: true as const };
const reject = { label: ['Reject', 'رفض'] as Pair, needs: 'REJECT_TXN' };

/** The bar below a list. A button goes by the name of the menu item that does the same to one row. */
const button = (id: string, menuId: string, action: string): Fields => ({
  FLD_BBAR_BTN_ID: id,
  FLD_BTN_DISPLAY_NM: menuId,
  FLD_CHANNEL_ID: '1,5',
  ACTION_CODE: action,
});
const several = (positive: Fields | Fields[], negative: Fields | Fields[]): Fields => ({
  FLD_SELECTION_TYPE: 'MULTIPLE',
  FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [positive].flat(), NEGATIVE_BUTTONS: [negative].flat() },
});

const everything: Menu = {
  AUTHORIZE_PENDAUTH_VIEW: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN', at: waiting },
  VERIFY_ACTIVITY_LIST: { label: ['Verify', 'تحقق'], needs: 'VERIFY', at: ['RV'] },
  SEND_REL_READYREL_VIEW: { label: ['Release', 'صرف'], needs: 'TXN_SEND', at: ['AO'] },
  REJECT_PENDAUTH_VIEW: { ...reject, at: [...waiting, 'AO'] },
  EDIT_REJTRAN_VIEW: { ...change, at: ['DR', 'RO', 'RB'] },
  DELETE_ACTIVITY_LIST: { ...remove, needs: 'DEL_TXN', at: ['DR', 'RO', 'RB'] },
  VIEW_DETAILS_PENDAUTH_VIEW: { label: details },
  VIEW_WF_REJTRAN_VIEW: { label: approvers },
  VIEW_HIS_REJTRAN_VIEW: { label: history },
  PRINT_ACTIVITY_LIST: { label: ['Print the agreement', 'طباعة الاتفاقية'], of: 'ETLOAN' },
};
const product: Column = ['PRODUCT_DESC', ['Product', 'المنتج']];
const status: Column = ['STATUS_DESC', ['Status', 'الحالة']];
/** For a desk: one list for all products, with a group for each. A narrow screen has no room for its makers beside the whole kinds. */
const desktopList = list({
  widget: 'WGT_ACTIVITY_LIST',
  view: 'ACTIVITY_LIST_VIEW',
  title: ['All that waits', 'كل ما ينتظر'],
  kind: 'GROUP',
  rows: allThatWaits(everything),
  columns: [...main, ...aboutInRow, ['STATUS', status[1]], what, ...placed([maker, product, ...more], { place: 'details' })],
  menu: Object.fromEntries(Object.entries(everything).map(([id, { label }]) => [id, label])),
  more: {
    FLD_GROUPING_COLUMNS: ['PRODUCT_DESC'],
    FLD_TOOLS_LIST: 'refresh,print,excel,help',
    ...several(
      [
        button('BTN_ACTIVITY_VERIFY', 'VERIFY_ACTIVITY_LIST', 'VERIFY'),
        button('BTN_READYREL_RELEASE', 'SEND_REL_READYREL_VIEW', 'TXN_SEND'),
        button('BTN_PENDAUTH_AUTHORIZE', 'AUTHORIZE_PENDAUTH_VIEW', 'AUTH_TXN'),
      ],
      [
        button('BTN_ACTIVITY_DELETE', 'DELETE_ACTIVITY_LIST', 'DEL_TXN'),
        button('BTN_PENDAUTH_REJECT', 'REJECT_PENDAUTH_VIEW', 'REJECT_TXN'),
      ],
    ),
  },
});

/** The transactions that a window is about to act on, or has acted on, as they are now. */
const chosen: Rows = ({ data, ledger, user }) => {
  const references = Array.isArray(data.REFNOS) ? data.REFNOS : [];
  return references.flatMap((reference) => {
    const found = ledger.transactions.find((each) => each.reference === reference && each.gcif === user.gcif);
    return found ? [{ ...transactionRow(found), ...dayToApprove(found) }] : [];
  });
};
const chosenList = (widget: string, menu = {}): Share =>
  list({
    widget,
    title: ['Transactions', 'المعاملات'],
    kind: 'TEMPLATE',
    rows: chosen,
    menu,
    columns: [...main, ...payeesAccount, ...about, ...arrivingAndMore, ...kind, madeOn],
    more: { FLD_TOOLS_LIST: '', FLD_RECORDS_PER_PAGE: '200', ...template('chosenTransactions') },
  });

const toApprove = (widget: string): Share =>
  activityList({
    widget,
    view: 'PENDAUTH_VIEW',
    title: ['To approve', 'للاعتماد'],
    statuses: waiting,
    menu: {
      AUTHORIZE_PENDAUTH_VIEW: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN' },
      REJECT_PENDAUTH_VIEW: reject,
      VIEW_DETAILS_PENDAUTH_VIEW: { label: details },
      // The other item of this kind shows the details at a desk.
      VIEW_WF_REJTRAN_VIEW: { label: approvers },
    },
    more: {
      ...template('paymentsAuthTemplate'),
      ...several(
        button('BTN_PENDAUTH_AUTHORIZE', 'AUTHORIZE_PENDAUTH_VIEW', 'AUTH_TXN'),
        button('BTN_PENDAUTH_REJECT', 'REJECT_PENDAUTH_VIEW', 'REJECT_TXN'),
      ),
    },
  });

const rejected = (widget: string): Share =>
  activityList({
    widget,
    view: 'REJTRAN_VIEW',
    title: ['Rejected', 'مرفوضة'],
    statuses: ['RO'],
    menu: {
      EDIT_REJTRAN_VIEW: change,
      DELETE_REJTRAN_VIEW: remove,
      VIEW_HIS_REJTRAN_VIEW: { label: history },
      VIEW_WF_REJTRAN_VIEW: { label: approvers },
    },
    own: [['OD_REJECT_REASON', ['Reason', 'السبب'], 'string', { FLD_WIDTH_SHARE: '3' }]],
    more: template('JQM_TYPE1'),
  });

/** The company's requests that are no payments, in a list with names of its own for the columns that say which request it is. */
const services: Menu = {
  AUTHORIZE_SERAUTH_LIST_VIEW_MENU: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN' },
  REJECT_SERAUTH_LIST_VIEW_MENU: reject,
  VIEW_DETAILS_SERAUTH_LIST_VIEW: { label: details },
};
const serviceRequests: Rows = (call) =>
  rowsWith(
    waiting,
    services,
  )(call).map(({ TXN_TO, ACTION_DISPVAL, MAKER_NAME, OD_MAKER_DATE, MENUS_AVAILABLE, ...row }) => ({
    ...{ TXN_TO, ACTION_DISPVAL, MAKER_NAME, OD_MAKER_DATE, MENUS_AVAILABLE },
    OD_REF_NO: row.TXN_REF_NUM,
    OD_PRODUCT_CODE: row.PRODUCT,
    OD_SUBPROD_CODE: row.SUB_PRODUCT,
    OD_FUNCTION_CODE: row.ACTION,
    OD_HOST_CODE: row.INPUT_HOST_CODE,
    OD_VER_NO: row.INPUT_VER_NO,
  }));

export const activityLists: Share[] = [
  list({
    widget: 'WGT_SERVICE_AUTH',
    view: 'SERAUTH_LIST_VIEW',
    title: ['To approve', 'للاعتماد'],
    rows: serviceRequests,
    columns: ranked([main[0], what, maker, madeOn, ['OD_REF_NO', reference[1]]]),
    menu: Object.fromEntries(Object.entries(services).map(([id, { label }]) => [id, label])),
  }),
  toApprove('WGT_ACTSUM_PENDAUTH'),
  toApprove('WGT_ACT_AUTH_LQDY'),
  toApprove('WGT_ACT_AUTH_INVST'),
  activityList({
    widget: 'WGT_ACTSUM_READYREL',
    view: 'READYREL_VIEW',
    title: ['Ready to release', 'جاهزة للصرف'],
    statuses: ['AO'],
    menu: {
      SEND_REL_READYREL_VIEW: { label: ['Release', 'صرف'], needs: 'TXN_SEND' },
      REJECT_READYREL_VIEW: reject,
      VIEW_DETAILS_READYREL_VIEW: { label: details },
    },
    more: several(
      button('BTN_READYREL_RELEASE', 'SEND_REL_READYREL_VIEW', 'TXN_SEND'),
      button('BTN_PENDAUTH_REJECT', 'REJECT_READYREL_VIEW', 'REJECT_TXN'),
    ),
  }),
  rejected('WGT_ACTSUM_REJTRAN'),
  rejected('WGT_ACT_REJ_INVST'),
  activityList({
    widget: 'WGT_ACTSUM_SAVEDRAFT',
    view: 'SAVEDRAFT_VIEW',
    title: ['Drafts', 'المسودات'],
    statuses: ['DR', 'RB'],
    menu: {
      EDIT_SAVEDRAFT_VIEW: change,
      VIEW_DETAILS_SAVEDRAFT_VIEW: { label: details },
      DELETE_ACTIVITY_LIST: everything.DELETE_ACTIVITY_LIST,
    },
    own: [status],
  }),
  desktopList,
  chosenList('WGT_ASW_MULTI_PRECON', { VIEW_DETAILS_MULTI_PRECON: details }),
  chosenList('WGT_ACTSUM_DELCONWIN'),
];
