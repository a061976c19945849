// What the rows of the products' lists offer. The server's menu says in which order.
import { VMHR } from '../../../framework/core/registries';
import { own } from '../../../framework/core/vyr';
import { entitled, historyItem, workflowItem } from './entitled';
import type { Row } from '../form';

const cancelRights: Record<string, string> = { CRFCDD: 'CNTX_CNCL_FRCYDD_FT', CRMCQ: 'CNTX_CNCL_POPDMC_FT' };

function instrument({ FUNCTION_CODE, OD_STATUS_CODE: status, VIEW_ADVICE_FLAG }: Row): string[] {
  return [
    // A click on the row opens the same, but not on a phone.
    'VIEW_DETAILS_PENDAUTH_VIEW',
    'CNTX_VIEW_HISTORY',
    'CNTX_VIEW_WORKFLOW_DETAILS',
    ...(status === 'FH' ? entitled('PAYMNT', own(cancelRights, FUNCTION_CODE) ?? '', 'CNTX_CANCEL') : []),
    ...(status === 'AH' && VIEW_ADVICE_FLAG === 'Y' ? ['CNTX_VIEW_ADVICE'] : []),
  ];
}

const batchItems: Record<string, string[]> = {
  OP: ['BATCH_OP_CLOSE', 'BATCH_OP_REMOVE', 'BATCH_OP_DE'],
  RO: ['BATCH_RO_REMOVE', 'BATCH_RO_DE'],
  RR: ['BATCH_RR_RELEASE'],
};

function batch({ OD_BATCH_STATUS: status, AUTH_FLAG }: Row): string[] {
  const canAuthorize = AUTH_FLAG === 'Y' && ['CL', 'IO'].includes(status);
  return ['BATCH_DETAILS', ...(own(batchItems, status) ?? []), ...(canAuthorize ? ['BATCH_CL_IO_AUTHORIZE'] : [])];
}

function limit({ AGG_CODE, BIDIRECTIONAL_LIMITS }: Row): string[] {
  // An empty list would restrict nothing: an item that doesn't exist hides all others.
  if (!AGG_CODE) return ['ICLA_NO_CONTEXT_MENUS'];
  return BIDIRECTIONAL_LIMITS === 'Y' ? ['ICLA_DETAIL'] : ['ICLA_AMEND', 'ICLA_DETAIL'];
}

const conditions: Record<string, (row: Row) => string[]> = {
  ICL_ICLA_LIST_VIEW: limit,
  DEBTOR_LIST_VIEW: () => ['CONTXT_FORM_DEBTOR_DMS', 'CONTXT_DELETE_FORM_DEBTOR_DMS'],
  BENEREJECT_LIST_VIEW: () => [
    ...entitled('PAYMNT', 'CNTX_INIT_BENEFI_DEL', 'CNTX_BENE_DELETE'),
    ...entitled('PAYMNT', 'CNTX_INIT_BENEFI_EDIT', 'CNTX_BENE_EDIT'),
  ],
  PAYEE_VIEW: () => [
    'CELLCLICK_PAYEE',
    ...['CNTX_INIT_UTIL_PAY', 'CNTX_INIT_PAYEE_DEL', 'CNTX_INIT_PAYEE_EDIT'].flatMap((menuId) => entitled('PAYMNT', menuId)),
  ],
  INSTRUMENT_LIST_VIEW: instrument,
  BATCH_SUMMARY_LIST_VIEW: batch,
  CHQPRINT_INQ_VIEW: () => [...historyItem(), ...workflowItem(), ...entitled('PAYMNT', 'CNTX_INIT_CHQPRT_FT', 'CNTX_REPRINT_CHQ')],
  CHEQUE_SUMMARY_VIEW: ({ OD_STATUS }) => [...historyItem(), ...(['RA', 'IO', 'AO'].includes(OD_STATUS) ? workflowItem() : [])],
};
for (const [view, offers] of Object.entries(conditions)) VMHR.registerCondition(view, ({ data }) => offers(data));

/** Rows that open a screen where others open a menu: there is only one thing to do with them. */
const screens: Record<string, string> = { TEMPLATE_VIEW: 'TEMPLATE_CELLCLICK', STANDING_INS_VIEW: 'CNTX_INIT_STAND_AMEND' };
for (const [view, menuId] of Object.entries(screens)) {
  VMHR.registerCondition(
    view,
    Object.assign((record: { data: Row }) => void VMHR.executeHandler(menuId, { menuId, record }), { opensScreen: true as const }),
  );
}
