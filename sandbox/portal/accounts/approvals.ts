import { list, workspace } from '../build';
import { waitsFor } from '../approvals';
import type { Transaction } from '../transactions';
import type { Call, Rows, Share } from '../share';
import { words, type Words } from '../words';

const names: Record<string, Words> = {
  PAYMNT: words('Payments', 'المدفوعات'),
  CORESVS: words('Account services', 'خدمات الحسابات'),
};

const waiting = ({ ledger, user }: Call, product: string, ...statuses: Transaction['status'][]): number | undefined =>
  ledger.transactions.filter((each) => each.product === product && statuses.includes(each.status) && waitsFor(user, each)).length || undefined;

const productsOf = ({ ledger }: Call): string[] => [...new Set([...Object.keys(names), ...ledger.transactions.map(({ product }) => product)])];

const rows: Rows = (call) => productsOf(call).map((product) => ({
  PRODUCT_CODE: product, OD_PRODUCT_CODE: names[product] ?? product,
  TXN_PENDING_COUNT: waiting(call, product, 'RA', 'IO'), READY_FOR_RELEASE: waiting(call, product, 'AO'),
}));

export const approvals: Share[] = [
  list({
    widget: 'WGT_TRANS_PENDING', title: ['Waiting for you', 'بانتظارك'], rows,
    columns: [
      ['OD_PRODUCT_CODE', ['Product', 'المنتج']],
      ['TXN_PENDING_COUNT', ['To approve', 'للاعتماد'], 'number'],
      ['READY_FOR_RELEASE', ['To release', 'للصرف'], 'number'],
    ],
    more: { TEMPLATE_ID: 'SUMMARY', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/transactionSumTemplate.vqtpl' },
  }),
  workspace('PENDAUTH_WS_M', ['Approvals', 'الاعتمادات'], [[['Approvals', 'الاعتمادات'], 'WGT_TRANS_PENDING']]),
];
