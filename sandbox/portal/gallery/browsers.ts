/*
 * Collects sample pages and lists for the browser portals: lists drawn from template files, a help
 * page, counts of transactions, and a list with a form above it. Most entries are plain
 * descriptions passed to the builders; only the `rows` functions run for each call and read the
 * user's data. Workspaces refer to lists by widget id, so an id changed in one place must be
 * changed in the other. Two workspaces are altered after they are built, as the builder calls here
 * don't carry those settings.
 */
import { ownAccounts } from '../accounts/balances';
import { atDesk, barButton, currencyFrom, form, list, workspace } from '../build';
import { accountRow, current } from '../data/accounts';
import type { Rows, Share } from '../share';
import { visibleTo, type Transaction } from '../transactions';
import { words, type Words } from '../words';
import { accountColumns, accountRows } from './accounts';

// Views that only the portals for browsers have.

const helpPage = (language: string) => `/vyr/help_files/${language}/Account_Details_Help.htm`;
/**
 * The tab names no widget, because the page itself comes from the handler set below.
 */
const help = atDesk(workspace('GALLERY_PAGE', ['Help page', 'صفحة المساعدة'], [[['Help', 'المساعدة']]]), 'TAB', 0);
// Gives each language its own page. The key must be the id passed to `workspace` above, or there
// is nothing to assign to.
Object.assign(help.workspaces!.GALLERY_PAGE, { WORKSPACE_ACTIVATE_HANDLER: words(helpPage('en_US'), helpPage('ar_SA')) });

/**
 * {FRAMEWORK} has no dollar sign, so it stays in the text as a placeholder. The backslashes of the
 * path are written as HTML entities.
 */
const ownFile = (id: string, name: string) => ({ TEMPLATE_ID: id, TEMPLATE_CONFIG: `templates&bsol;{FRAMEWORK}&bsol;${name}.vqtpl` });

const cash: Share[] = [
  list({
    widget: 'WGT_GALLERY_CASH',
    title: ['Cash to hand in', 'نقد للإيداع'],
    columns: [
      ['NOTE', ['Note', 'الفئة'], 'number'],
      ['PIECES', ['Pieces', 'العدد'], 'number'],
      ['WORTH', ['Worth', 'القيمة'], 'amount', currencyFrom('CCY')],
    ],
    tools: { GALLERY_ADD_NOTE: ['Add a row', 'إضافة صف'] },
    // Builds the same three rows for each call, with no pieces counted yet, so nothing a user
    // enters is kept here.
    rows: () => ['100', '50', '20'].map((NOTE) => ({ NOTE, PIECES: '0', WORTH: '0', CCY: 'EUR' })),
    more: {
      ...ownFile('ROW', 'gallery-cash'),
      FLD_SELECTION_TYPE: 'MULTIPLE',
      FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [], NEGATIVE_BUTTONS: [barButton('TAKE_OUT')] },
    },
  }),
  { texts: { WGT_GALLERY_CASH: { TAKE_OUT: ['Take out', 'إزالة'] } } },
];

const visit: Share[] = [
  list({
    widget: 'WGT_GALLERY_VISIT',
    title: ['Visit a branch', 'زيارة فرع'],
    kind: 'FORMVIEW',
    columns: [],
    // This list brings neither rows nor columns: its template draws a form, and the wording for it
    // is in the texts below.
    rows: () => [],
    more: ownFile('FORM', 'gallery-visit'),
  }),
  {
    scriptSets: { FORMVIEW_VIEW: ['template.js'], TILE_VIEW: ['template.js'] },
    texts: {
      WGT_GALLERY_VISIT: {
        LBL_BRANCH: ['Branch', 'الفرع'],
        LBL_WHOM: ['Whom you want to see', 'من تريد مقابلته'],
        LBL_CALL_ME: ['Call me before', 'الاتصال بي قبل الموعد'],
        LBL_SEND: ['Ask for it', 'طلب الموعد'],
        LBL_CAIRO: ['Cairo', 'القاهرة'],
        LBL_ABU_DHABI: ['Abu Dhabi', 'أبوظبي'],
        LBL_NOTED: ['You would see {0} in {1}.', 'ستزور {1} لمقابلة {0}.'],
      },
    },
  },
];

const byTemplates = atDesk(
  workspace(
    'GALLERY_FILES',
    ['Own files', 'ملفات البنك'],
    [
      [['Rows', 'صفوف'], 'WGT_GALLERY_CASH', 'WGT_GALLERY_VISIT'],
      [['Tiles', 'مربعات'], 'WGT_GALLERY_TILES'],
    ],
  ),
  'TAB',
  0,
);
// Only these portals draw from files.
Object.assign(byTemplates.workspaces!.GALLERY_FILES, { FRAMEWORKS: ['jqtbs', 'jqui'] });

/** How a company's transactions stand, and of which kinds they are. */
const standing: Rows = ({ ledger, user }) => {
  // The counts cover only what this user may see, so two users of one company can get different
  // numbers.
  const seen = ledger.transactions.filter((each) => visibleTo(user, each));
  // Makes one row of the result. The count is given as text, and 0 is shown too.
  const count = (KIND: string, NAME: Words, matches: (each: Transaction) => boolean) => ({
    KIND,
    NAME,
    COUNT: String(seen.filter(matches).length),
  });
  // Takes the statuses first and returns the test, so `isAny('AO', 'AH')` can be handed to `count`
  // as it is.
  const isAny =
    (...statuses: string[]) =>
    ({ status }: Transaction) =>
      statuses.includes(status);
  // Keyed by the English name, so that each kind appears once however many transactions it has.
  const kinds = new Map(seen.map(({ name }) => [name.english, name]));
  // Two approved transfers and one waiting payroll give 2, 1 and 0 for the statuses, then 2 and 1
  // for the kinds. A status in none of these lists counts only towards its kind, so the two groups
  // need not have the same sum.
  return [
    count('STATUS', words('Approved', 'معتمدة'), isAny('AO', 'AH')),
    count('STATUS', words('Waiting', 'بانتظار الاعتماد'), isAny('RV', 'RA', 'IO')),
    count('STATUS', words('Rejected', 'مرفوضة'), isAny('RO')),
    ...[...kinds.values()].map((name) => count('PRODUCT', name, (each) => each.name.english === name.english)),
  ];
};

/**
 * The lists that the workspaces above name by id are defined here or spread in, so taking one out
 * leaves a tab that points to nothing.
 */
export const browsers: Share[] = [
  ...cash,
  ...visit,
  byTemplates,
  list({
    widget: 'WGT_GALLERY_TILES',
    title: ['Accounts as tiles', 'الحسابات كمربعات'],
    kind: 'TILE',
    rows: accountRows,
    columns: accountColumns,
    more: { ...ownFile('TILES', 'gallery-cards'), FLD_RECORDS_PER_PAGE: '6' },
  }),
  list({
    widget: 'WGT_GALLERY_STATUS',
    title: ['How things stand', 'وضع المعاملات'],
    kind: 'TEMPLATE',
    // All counts travel inside a single row, under SUB_REC, so the template gets them together
    // instead of being drawn once for each.
    rows: (call) => [{ SUB_REC: standing(call) }],
    columns: [],
    more: ownFile('STATUS', 'gallery-status'),
  }),
  help,
  form({
    id: 'GALLERY_BAR',
    title: ['Find an account', 'البحث عن حساب'],
    items: [
      ['TEXT', 'BAR_NAME', ['Name', 'الاسم']],
      ['BUTTON', 'BAR_FIND', ['Find', 'بحث']],
    ],
  }),
  list({
    widget: 'WGT_GALLERY_BAR',
    title: ['Accounts with a form', 'الحسابات مع نموذج'],
    columns: accountColumns,
    // Rows of savings accounts offer no payment.
    rows: (call) =>
      ownAccounts(call).map((account) => ({
        ...accountRow(account),
        MENUS_AVAILABLE: account.type === current ? ['BAR_PAY', 'BAR_DETAILS'] : ['BAR_DETAILS'],
      })),
    menu: {
      BAR_PAY: { label: ['Pay', 'دفع'], container: 'CONT_GALLERY_PLAIN', isInRow: true },
      BAR_DETAILS: { label: ['Details', 'التفاصيل'], container: 'CONT_GALLERY', isInRow: true },
    },
    more: { FLD_TBAR_BUTTONS: { TBAR_CONFIG: [{ FORM_ID: 'GALLERY_BAR' }] } },
  }),
  atDesk(
    workspace(
      'GALLERY_BROWSERS',
      ['At a desk', 'على المكتب'],
      [[['Form above a list', 'نموذج فوق قائمة'], 'WGT_GALLERY_BAR', 'WGT_GALLERY_STATUS']],
    ),
    'TAB',
    0,
  ),
];
