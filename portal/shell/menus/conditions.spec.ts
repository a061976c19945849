/*
 * Checks which menu items a row offers, given its values and the user's rights. Importing the two
 * condition modules registers their conditions in VMHR, and each case looks one up by view. Whole
 * arrays are compared, so the order of the items counts too.
 */
import { beforeAll, expect, test } from 'vitest';
import { entitlement } from '../../../framework/core/client-metadata';
import { VMHR } from '../../../framework/core/registries';
import './activity-conditions';
import './conditions';

// The rights left out matter as much: without CNTX_CNCL_POPDMC_FT a CRMCQ row in status FH gets no
// cancel item, and without CNTX_INIT_BENEFI_DEL a row of BENEREJECT_LIST_VIEW offers only the
// edit.
beforeAll(() =>
  entitlement.setEntitlementMetadata({
    CUSER: { LV_ACTIVITY_CONTEXT_MENU: ['CNTX_VIEW_HISTORY'] },
    PAYMNT: { LV_ACTIVITY_CONTEXT_MENU: ['CNTX_CNCL_FRCYDD_FT', 'CNTX_INIT_BENEFI_EDIT'] },
  }),
);

/**
 * In CHEQUE_SUMMARY_VIEW both items hang on the single CUSER right.
 */
const history = ['CNTX_VIEW_HISTORY', 'CNTX_VIEW_WORKFLOW_DETAILS'];
const instrument = ['VIEW_DETAILS_PENDAUTH_VIEW', ...history];

test.each([
  ['ICL_ICLA_LIST_VIEW', {}, ['ICLA_NO_CONTEXT_MENUS']],
  ['ICL_ICLA_LIST_VIEW', { AGG_CODE: 'A', BIDIRECTIONAL_LIMITS: 'Y' }, ['ICLA_DETAIL']],
  ['BENEREJECT_LIST_VIEW', {}, ['CNTX_BENE_EDIT']],
  ['BATCH_SUMMARY_LIST_VIEW', { OD_BATCH_STATUS: 'RR', AUTH_FLAG: 'Y' }, ['BATCH_DETAILS', 'BATCH_RR_RELEASE']],
  ['BATCH_SUMMARY_LIST_VIEW', { OD_BATCH_STATUS: 'CL', AUTH_FLAG: 'Y' }, ['BATCH_DETAILS', 'BATCH_CL_IO_AUTHORIZE']],
  ['BATCH_SUMMARY_LIST_VIEW', { OD_BATCH_STATUS: 'CL', AUTH_FLAG: 'N' }, ['BATCH_DETAILS']],
  ['INSTRUMENT_LIST_VIEW', { FUNCTION_CODE: 'CRFCDD', OD_STATUS_CODE: 'FH' }, [...instrument, 'CNTX_CANCEL']],
  ['INSTRUMENT_LIST_VIEW', { FUNCTION_CODE: 'CRMCQ', OD_STATUS_CODE: 'FH' }, instrument],
  ['INSTRUMENT_LIST_VIEW', { OD_STATUS_CODE: 'AH', VIEW_ADVICE_FLAG: 'Y' }, [...instrument, 'CNTX_VIEW_ADVICE']],
  ['CHEQUE_SUMMARY_VIEW', { OD_STATUS: 'AH' }, ['CNTX_VIEW_HISTORY']],
  ['CHEQUE_SUMMARY_VIEW', { OD_STATUS: 'RA' }, history],
  ['REJTRAN_VIEW', { ACTION: 'CNTXN' }, ['DELETE_REJTRAN_VIEW', 'VIEW_HIS_REJTRAN_VIEW', 'VIEW_WF_REJTRAN_VIEW']],
])('%s offers for %o: %o', (view, data, items) => expect(VMHR.getCondition(view)!({ data })).toEqual(items));
