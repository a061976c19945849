import { TRB } from '../../framework/core/bundles';
import { ConfirmMsgWin } from '../../framework/forms/confirmation';
import { text } from './ask';

interface Accepted {
  reference: string;
  status: string;
  functionCode: string;
  /** Without one, the bundle has a text for the function and the status. */
  message?: string;
  bundle?: string;
  reason?: string;
}

/** Tells that the bank has a request, where its reply has no header of a transaction. */
export function showAccepted({ reference, status, functionCode, bundle = TRB.CUSER, message, reason = '' }: Accepted): void {
  const header = {
    OD_REF_NO: reference, OD_STATUS: status, OD_FUNCTION_ID: functionCode, OD_REJECT_REASON: reason,
    MESSAGE: message ?? text(`TXN_CONF_${functionCode}_${status}`, bundle),
  };
  ConfirmMsgWin({ TXN_HEADER_DATA: { TXN_HEADER_DATA: header } });
}
