/*
 * Answers the portal's requests about three trade libraries whose entries wait for approval, and
 * describes the lists, forms and containers for them. One table, libraries, drives everything:
 * shareOf turns each row into its shares, and trade joins them with a workspace that names the
 * three lists. A request to view an entry looks it up among those still waiting; a decision adds
 * its reference to a set kept for that ledger. The entries themselves don't change: one counts as
 * waiting as long as its reference isn't in that set.
 */
import { container, form, list, workspace, type Codes, type Column, type Item } from '../build';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';

interface Library {
  name: Pair;
  /**
   * Used by position: the second names the list's widget, the third is the function code in the
   * reply keys and in OD_FUNCTION_ID. Both must differ between libraries, or their widgets and
   * reply keys would coincide.
   */
  codes: Codes;
  /**
   * The field that holds an entry's reference. Its values must be unique across all libraries,
   * since the decisions of one ledger share a single set.
   */
  id: string;
  form: string;
  containers: readonly [approve: string, reject: string];
  menu: readonly [approve: string, reject: string];
  /**
   * The order counts: the first two become columns of the list, so clauses show CLAUSE_NAME and
   * SHORT_DESC. The id stays out, because the form carries it as a hidden item.
   */
  fields: Record<string, Pair>;
  entries: Fields[];
}

const kind: Pair = ['What for', 'نوع الطلب'];
const libraries: Library[] = [
  {
    name: ['Clauses', 'البنود'],
    codes: ['TRADE', 'CLAUSELIB', 'CLAUSEAD', 'TCLIB'],
    id: 'CLAUSE_ID',
    form: 'FORM_CLAUSE',
    containers: ['CONTAINER_LIBRARY_AUTH', 'CONTAINER_LIBRARY_REJ'],
    menu: ['authorizeLibrary', 'rejectLibrary'],
    fields: {
      CLAUSE_NAME: ['Clause', 'البند'],
      SHORT_DESC: ['Description', 'الوصف'],
      CLAUSE_CAT: ['Category', 'الفئة'],
      CLAUSE_TEXT: ['Text', 'النص'],
      MAINTNCE_TYPE: kind,
    },
    entries: [
      {
        CLAUSE_ID: 'CL01',
        CLAUSE_NAME: 'Partial shipment',
        SHORT_DESC: 'Allows several shipments',
        CLAUSE_CAT: 'Shipment',
        CLAUSE_TEXT: 'Partial shipments are allowed.',
        MAINTNCE_TYPE: words('New', 'جديد'),
      },
    ],
  },
  {
    name: ['Banks', 'البنوك'],
    codes: ['TRADE', 'BANKLIB', 'BANKAD', 'BANK_FORM'],
    id: 'BANK_ID',
    form: 'FRM_BANK_LIB',
    containers: ['CONTAINER_BANK_AUTH', 'CONTAINER_BANK_REJ'],
    menu: ['authorizeBank', 'rejectBank'],
    fields: {
      BANK_NAME: ['Bank', 'البنك'],
      SWIFT_CODE: ['BIC', 'رمز BIC'],
      BRANCH: ['Branch', 'الفرع'],
      BANK_ADDRESS: ['Address', 'العنوان'],
      CITY: ['City', 'المدينة'],
      BANK_COUNTRY: ['Country', 'البلد'],
      MAINTNCE_TYPE: kind,
    },
    entries: [
      {
        BANK_ID: 'BK01',
        BANK_NAME: 'Tyne Union',
        SWIFT_CODE: 'TYUNGB2LXXX',
        BRANCH: 'Quayside',
        BANK_ADDRESS: 'Quayside 3',
        CITY: 'Newcastle',
        BANK_COUNTRY: 'GB',
        MAINTNCE_TYPE: words('New', 'جديد'),
      },
    ],
  },
  {
    name: ['Beneficiaries', 'المستفيدون'],
    codes: ['TRADE', 'BENELIB', 'BENEAD', 'TCBENE'],
    id: 'BENE_ID',
    form: 'FORM_TRADE_BENEFICIARY',
    containers: ['CONTAINER_BENEF_AUTH', 'CONTAINER_BENE_REJ'],
    menu: ['authorizeBene', 'rejectBene'],
    fields: {
      BENE_NAME: ['Beneficiary', 'المستفيد'],
      BENE_SHORT_NAME: ['Short name', 'الاسم المختصر'],
      BENE_ADDRESS: ['Address', 'العنوان'],
      BENE_ADDRESS_CITY: ['City', 'المدينة'],
      BENE_COUNTRY: ['Country', 'البلد'],
      MAINTNCE_TYPE: kind,
      CHANGES: ['What changes', 'ما يتغير'],
    },
    entries: [
      {
        BENE_ID: 'BN01',
        BENE_NAME: 'Anatolia Parts',
        BENE_SHORT_NAME: 'ANATOLIA',
        BENE_ADDRESS: 'Liman 5',
        BENE_ADDRESS_CITY: 'Izmir',
        BENE_COUNTRY: 'TR',
        MAINTNCE_TYPE: words('Change', 'تعديل'),
        CHANGES: words('Address: Liman 5 (before: Rihtim 12)', 'العنوان: \u2068Liman 5\u2069 (سابقاً: \u2068Rihtim 12\u2069)'),
      },
    ],
  },
];

function shareOf({
  name,
  codes,
  id,
  form: formId,
  containers: [approve, reject],
  menu: [toApprove, toReject],
  fields,
  entries,
}: Library): Share[] {
  const widget = `WGT_${codes[1]}_PENDING`;
  // The first call for a ledger stores an empty set and returns that same one, so later additions
  // are kept. The map is declared further down, which works because shareOf is first called below
  // it, in trade.
  const decided = (ledger: object): Set<string> => decisions.get(ledger) ?? decisions.set(ledger, new Set()).get(ledger)!;
  const waiting: (ledger: object) => Fields[] = (ledger) => entries.filter((entry) => !decided(ledger).has(String(entry[id])));
  const find: Answer = ({ params, ledger }) => {
    const entry = waiting(ledger).find((each) => each[id] === params.REFERENCE_NO);
    return entry ? { success: 'true', PARENT_VALUES: [entry] } : refuse('UNKNOWN_TXN');
  };
  const decide =
    (status: string, message: Pair): Answer =>
    ({ data, ledger, user }) => {
      // Comes from the form's hidden item. If the field is missing, this becomes the text
      // 'undefined', which matches no entry, so an approver gets UNKNOWN_TXN.
      const reference = String(data[id]);
      if (!user.rights.includes('approve')) return refuse('NOT_ENTITLED');
      if (!waiting(ledger).some((entry) => entry[id] === reference)) return refuse('UNKNOWN_TXN');
      // Must follow the check above: once BK01 is in the set, waiting leaves it out, so a second
      // approval, or a rejection after it, gets UNKNOWN_TXN.
      decided(ledger).add(reference);
      return {
        success: 'true',
        TXN_HEADER_DATA: {
          TXN_HEADER_DATA: { OD_REF_NO: reference, OD_STATUS: status, OD_FUNCTION_ID: codes[2], MESSAGE: words(...message) },
        },
      };
    };
  const items = Object.entries(fields).map(([field, label]): Item => [field === 'CLAUSE_TEXT' ? 'TEXTAREA' : 'TEXT', field, label]);
  const columns = Object.entries(fields)
    .slice(0, 2)
    .map(([field, label]): Column => [field, label]);
  return [
    list({
      widget,
      title: name,
      codes: [codes[0], codes[1], codes[2]],
      columns: [...columns, ['MAINTNCE_TYPE', kind]],
      rows: ({ ledger }) => waiting(ledger),
      menu: {
        [toApprove]: { label: ['Approve', 'اعتماد'], needs: 'AUTH_TXN' },
        [toReject]: { label: ['Reject', 'رفض'], needs: 'AUTH_TXN' },
      },
    }),
    form({ id: formId, title: name, items: [...items, ['HIDDEN', id]] }),
    container({
      id: approve,
      form: formId,
      codes,
      bundle: approve,
      buttons: { APPROVE: { label: ['Approve', 'اعتماد'], action: 'LIB_AUTH' } },
    }),
    container({
      id: reject,
      form: formId,
      codes,
      bundle: reject,
      buttons: { DECLINE: { label: ['Reject', 'رفض'], action: 'LIB_REJECT' } },
    }),
    {
      replies: {
        [`VIEW_INIT_ACTION ${codes[2]}`]: find,
        [`LIB_AUTH ${codes[2]}`]: decide('AO', ['Approved.', 'اعتُمد.']),
        [`LIB_REJECT ${codes[2]}`]: decide('RO', ['Rejected.', 'رُفض.']),
      },
      texts: Object.fromEntries([approve, reject].map((each) => [each, { TRADE_LIB_PREC: ['Check the entry', 'مراجعة الإدخال'] }])),
    },
  ];
}

/** The decisions that were made, by bank: each test has its own. */
const decisions = new WeakMap<object, Set<string>>();

/**
 * Each library gives five shares, which makes sixteen with the workspace. The widget names must be
 * built just as in shareOf: BANKLIB gives WGT_BANKLIB_PENDING in both places.
 */
export const trade: Share[] = [
  ...libraries.flatMap(shareOf),
  workspace(
    'TRADE',
    ['Trade', 'التجارة'],
    libraries.map(({ name, codes }) => [name, `WGT_${codes[1]}_PENDING`]),
  ),
];
