// What opens the details of deposits, loans and cards.
import { defineList, defineView } from '../shell/list';
import { late, rowMenu, type Run } from '../shell/open';

/**
 * The import in the type vanishes when compiled, so only the call inside the callback loads the
 * details. A kind that is no key of `details` fails the type check.
 */
const details = (kind: keyof (typeof import('./holding-details'))['details']): Run =>
  late(async () => (await import('./holding-details')).details[kind]);
rowMenu({ DEPOSIT_DETAILS: details('deposit'), LOAN_DETAILS: details('loan'), LOAN_DETAILS_M: details('listedLoan') });
defineView('DEPOSIT_SUMMARY_VIEW', details('deposit'));
defineView('LOAN_ACC_SUMMARY_VIEW', details('loan'));
defineView('CARD_SUMMARY_VIEW', details('card'));
// These two lists are tied by widget, and a click on a row opens them.
defineList('WGT_ISL_DEPOSIT_SUMMARY', { click: { row: details('islamicDeposit') } });
defineList('WGT_ISLAM_LOAN_SUMMARY', { click: { row: details('listedLoan') } });
