import { rowMenu, workspaceMenu } from '../../build';
import type { Share } from '../../share';
import type { Pair } from '../../words';
import { telegraphicTransfer } from './telegraphic';

const offered = (entries: Record<string, Pair>) => Object.fromEntries(Object.entries(entries).map(([key, label]) => [key, { label, needs: 'SAVE_TXN' }]));

export const paymentsAbroad: Share[] = [
  ...telegraphicTransfer,
  workspaceMenu('PAYMENTS', { NEW_PAYMENT: { label: ['New', 'جديد'], entries: offered({
    PAYMNT_TELTRF: ['Telegraphic transfer', 'حوالة خارجية'],
  }) } }),
  rowMenu('WGT_OWN_ACCOUNTS', offered({ CNTX_TELTRF_TRANSFER: ['Telegraphic transfer', 'حوالة خارجية'] })),
  rowMenu('WGT_BENEFICIARIES', offered({ CNTX_INIT_TELTRF_FT: ['Pay by telegraphic transfer', 'الدفع بحوالة خارجية'] })),
];
