/*
 * Joins what the neighbouring modules give with a few texts of its own into one flat list of
 * shares. Modules that give a list are spread into it, while the accounts workspace and the texts
 * are single shares and stand in it as they are. A list added without the spread would put an
 * array where a Share belongs.
 */
import type { Share } from '../share';
import { aggregation } from './aggregation';
import { approvals } from './approvals';
import { accountsWorkspace, balances } from './balances';
import { accountDetail } from './detail';
import { detailView } from './detail-view';
import { groups } from './groups';
import { holdingForms } from './holding-forms';
import { portfolio } from './portfolio';
import { transactions } from './transactions';

/**
 * In each pair the English text comes first and the Arabic second.
 */
const portalTexts: Share = {
  texts: {
    COMMON: {
      LBL_MORE_BUTTON: ['More in this group', 'المزيد في هذه المجموعة'],
      LBL_TERMS_AND_CONDITIONS: ['Terms and conditions', 'الشروط والأحكام'],
    },
    CASH: {
      CONTEXT_DRAFT: ['Draft in a foreign currency', 'شيك مصرفي بعملة أجنبية'],
      CONTEXT_BRANCH_PAYMENT: ['Payment at a branch', 'دفع لدى الفرع'],
      CONTEXT_STOP_CHEQUE_BOOK: ['Stop a cheque', 'إيقاف شيك'],
      CONTEXT_REQUEST_CHEQUE_BOOK: ['Order a cheque book', 'طلب دفتر شيكات'],
      CONTEXT_SWEEP: ['Start a sweep', 'بدء تسوية الأرصدة'],
      CONTEXT_LOAN_PAYMENT: ['Pay a loan', 'سداد قرض'],
    },
  },
};

export const accounts: Share[] = [
  accountsWorkspace,
  ...portfolio,
  ...holdingForms,
  ...aggregation,
  ...groups,
  ...detailView,
  ...balances,
  ...accountDetail,
  ...transactions,
  ...approvals,
  portalTexts,
];
