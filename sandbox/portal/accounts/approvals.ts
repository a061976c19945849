/*
 * Counts, product by product, the transactions that wait for this user, and shows the counts as a
 * summary list. `productsOf` decides which rows there are, and `waiting` fills their two count
 * columns from the ledger at the moment of the call. Whether a transaction waits for the user is
 * decided by `waitsFor`; the statuses only choose the column.
 */
import { list, withOverview, workspace } from '../build';
import { productNames, waitsFor } from '../approvals';
import type { Transaction } from '../transactions';
import type { Call, Rows, Share } from '../share';

/**
 * A transaction counts if its status is one of those given. A count of zero becomes undefined, so
 * the row then carries no number instead of a 0.
 */
const waiting = ({ ledger, user }: Call, product: string, ...statuses: Transaction['status'][]): number | undefined =>
  ledger.transactions.filter((each) => each.product === product && statuses.includes(each.status) && waitsFor(user, each)).length ||
  undefined;

/**
 * The Set drops duplicates and keeps the order: first the products that have a name, even without
 * transactions, then those found only in the ledger.
 */
const productsOf = ({ ledger }: Call): string[] => [
  ...new Set([...Object.keys(productNames), ...ledger.transactions.map(({ product }) => product)]),
];

/** For some companies, requests about accounts are a product of their own, with another list. */
const codeOf = ({ user }: Call, product: string): string => (product === 'CORESVS' && user.gcif === 'HARBOUR' ? 'SERVICES' : product);

/**
 * Only PRODUCT_CODE goes through `codeOf`. The counts need the ledger's own code: for HARBOUR the
 * CORESVS row is sent as SERVICES, but still counts CORESVS transactions. A product without a name
 * shows its code.
 */
const rows: Rows = (call) =>
  productsOf(call).map((product) => ({
    PRODUCT_CODE: codeOf(call, product),
    OD_PRODUCT_CODE: productNames[product] ?? product,
    TXN_PENDING_COUNT: waiting(call, product, 'RA', 'IO'),
    READY_FOR_RELEASE: waiting(call, product, 'AO'),
  }));

export const approvals: Share[] = [
  list({
    widget: 'WGT_TRANS_PENDING',
    title: ['Waiting for you', 'بانتظارك'],
    rows,
    columns: [
      ['OD_PRODUCT_CODE', ['Product', 'المنتج']],
      ['TXN_PENDING_COUNT', ['To approve', 'للاعتماد'], 'number', { FLD_DD_REQ_IND: 'Y' }],
      ['READY_FOR_RELEASE', ['To release', 'للصرف'], 'number', { FLD_DD_REQ_IND: 'Y' }],
    ],
    more: { TEMPLATE_ID: 'SUMMARY', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/transactionSumTemplate.vqtpl' },
  }),
  withOverview(workspace('PENDAUTH_WS_M', ['Approvals', 'الاعتمادات'], [[['By product', 'حسب المنتج'], 'WGT_TRANS_PENDING']]), {
    title: ['All that waits', 'كل ما ينتظر'],
    left: ['WGT_ACTIVITY_LIST'],
    right: [],
    proportion: '100',
  }),
];
