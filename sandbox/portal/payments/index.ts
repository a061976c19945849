/*
 * Joins the shares of the payment screens into one flat list and adds the PAYMENTS workspace,
 * whose tabs place the widgets. The screens come ready-made from the sibling modules. The
 * workspace knows widgets only by id, so a widget renamed in its own module must be renamed in the
 * tabs too.
 */
import { forPhones, workspace } from '../build';
import type { Share } from '../share';
import { bankSearches } from './banks';
import { batches } from './batches';
import { beneficiaries } from './beneficiaries';
import { branchPayment } from './branch-payment';
import { directDebit } from './direct-debit';
import { domesticTransfer } from './domestic';
import { paymentsAbroad } from './international';
import { oneAmount } from './one-amount';
import { onlineBulk } from './online-bulk';
import { ownAccountTransfer } from './own-account';
import { sentPayments } from './sent';
import { severalAtOnce } from './several';
import { paymentBasics } from './shared';
import { shortTransfer } from './short';
import { transfersToOthers } from './to-others';
import { wires } from './wires';

/**
 * Arrays are spread, while oneAmount and the result of forPhones are single shares and go in as
 * they are. WGT_NEW_PAYEE and WGT_NEW_BATCH stand both in the tabs and after the workspace.
 */
export const payments: Share[] = [
  ...paymentBasics,
  ...bankSearches,
  ...ownAccountTransfer,
  ...domesticTransfer,
  ...transfersToOthers,
  ...wires,
  ...paymentsAbroad,
  ...severalAtOnce,
  ...directDebit,
  ...shortTransfer,
  oneAmount,
  ...beneficiaries,
  ...branchPayment,
  ...batches,
  ...sentPayments,
  ...onlineBulk,
  forPhones(
    workspace(
      'PAYMENTS',
      ['Payments', 'المدفوعات'],
      [
        [['Pay', 'الدفع'], 'WGT_OWN_ACCOUNTS'],
        [['Beneficiaries', 'المستفيدون'], 'WGT_BENEFICIARIES', 'WGT_BENE_WAITING', 'WGT_BENE_REJECTED', 'WGT_NEW_PAYEE'],
        [['Templates', 'النماذج'], 'WGT_TEMPLATE'],
        [['Sent', 'المرسلة'], 'WGT_TRANS_HIST'],
        [['Batches', 'الحزم'], 'WGT_BATCH_SUMMARY', 'WGT_NEW_BATCH'],
      ],
    ),
    'WGT_NEW_PAYEE',
    'WGT_NEW_BATCH',
  ),
];
