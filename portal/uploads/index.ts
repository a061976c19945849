import { TRB } from '../../framework/core/bundles';
import { VFLR } from '../../framework/core/registries';
import { text } from '../shell/ask';
import { workspaceMenu, type Opening } from '../shell/open';
import type { Patch } from '../shell/form';

VFLR.registerFiles({ FORM_PAYMNT_FILE_UPLOAD: () => import('./payment-file') });

const paymentFile = (kind: string, title: string, first: Patch): Opening => ({
  form: 'FORM_PAYMNT_FILE_UPLOAD', container: 'PAYMNT_UPLOAD_CONTAINER', exit: 'CANCEL', title: () => text(title, TRB.CASH), first,
  set: kind ? { SUBPRODUCT_CODE: kind, FUNCTION_CODE: 'BULKUP' } : {}, extra: (_row, call) => ({ configObject: call, MODE: 'init' }),
});
const kind = ['FILE_UPLOAD_COMBO'];
const ofKind = ['FILE_UPLOAD_TYPE_BULK', 'PRL_UPL_DEBIT_INFO_BULK', 'PAYROLL_TXT_PYMNT_BULK', 'NOTES_MAND', 'NOTES_COND', 'TI_DISC'];

workspaceMenu({
  BULK_PAYMENT: paymentFile('BULKPAY', 'LBL_BULK_UPLOAD', { hide: kind }),
  SAL_UPLOAD: paymentFile('SALPAY', 'LBL_FORM_PAYROLL_SARIE', { hide: kind }),
  WPS_FILE_UPLOAD: paymentFile('WPSUP', 'LBL_WPS_UPLOAD', { hide: ['DEBIT_TYPE', ...kind], disable: ['DEBIT_TYPE', ...kind] }),
  CHEQUE_UPLOAD: paymentFile('CHQUPL', 'LBL_CHEQUE_UPLOAD', { hide: kind, disable: ['PAY_NARRATION'] }),
  FILE_UPLOAD: paymentFile('', 'LBL_FILE_UPLOAD', { hide: ofKind }),
});
