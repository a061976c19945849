import { workspace } from '../build';
import type { Share } from '../share';
import { bankSearches } from './banks';
import { beneficiaries } from './beneficiaries';
import { branchPayment } from './branch-payment';
import { domesticTransfer } from './domestic';
import { paymentsAbroad } from './international';
import { ownAccountTransfer } from './own-account';
import { paymentBasics } from './shared';
import { transfersToOthers } from './to-others';
import { wires } from './wires';

export const payments: Share[] = [
  ...paymentBasics, ...bankSearches, ...beneficiaries, ...ownAccountTransfer, ...domesticTransfer, ...transfersToOthers, ...wires, ...paymentsAbroad, ...branchPayment,
  workspace('PAYMENTS', ['Payments', 'المدفوعات'], [
    [['Pay', 'الدفع'], 'WGT_OWN_ACCOUNTS'],
    [['Beneficiaries', 'المستفيدون'], 'WGT_BENEFICIARIES', 'WGT_BENE_WAITING', 'WGT_NEW_PAYEE'],
    [['Templates', 'النماذج'], 'WGT_TEMPLATE'],
  ]),
];
