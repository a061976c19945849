import type { Answer, Share } from '../share';
import { bankAnswers } from './banks';
import { findBeneficiary } from './library';

const checks: Record<string, Answer> = {
  ...bankAnswers,
  // An answer means that another beneficiary has it.
  VALIDATE_BENEID: ({ params, ledger, user }) => {
    const isTaken = ledger.beneficiaries.some(({ gcif, data }) => gcif === user.gcif && data.BENE_ID === params.INPUT_REFERENCE_NO.toUpperCase());
    return { success: 'true', ...(isTaken && { HOST_RESP: 'AVAILABLE' }) };
  },
};

/** Whom a company has registered to pay. */
export const beneficiaries: Share[] = [
  {
    functions: { CRBENE: { PRODUCT: 'PAYMNT', SUBPROD: 'BENE', FUNCTION: 'CRBENE' } },
    replies: {
      'VIEW_INIT_ACTION CRBENE': (call) => {
        const { params, ledger, user } = call;
        const check = checks[params.INPUT_MODE];
        if (check) return check(call);
        const found = [findBeneficiary(ledger, user.gcif, params.INPUT_REFERENCE_NO)].filter(Boolean);
        return { success: 'true', PARENT_VALUES: found, CHILD_VALUES: found };
      },
    },
    texts: { CASH: { ERR_MSG_BENEID_INVALID: ['Another payee has this short name.', 'هذا الاسم المختصر مستخدم لمستفيد آخر.'] } },
  },
];
