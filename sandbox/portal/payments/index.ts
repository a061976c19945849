import { workspace } from '../build';
import type { Share } from '../share';
import { ownAccountTransfer } from './own-account';
import { paymentBasics } from './shared';

export const payments: Share[] = [
  ...paymentBasics, ...ownAccountTransfer,
  workspace('PAYMENTS', ['Payments', 'المدفوعات'], [
    [['Pay', 'الدفع'], 'WGT_OWN_ACCOUNTS'],
    [['Templates', 'النماذج'], 'WGT_TEMPLATE'],
  ]),
];
