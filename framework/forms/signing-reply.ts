// What the bank says about a signature.
import { isArray, saysAnything } from '../core/vyr';
import type { ControllerReply } from '../core/request';

interface SigningDetails {
  SIGN_ATTEMPTS_LEFT?: number | string;
  REAUTH_STATUS?: string;
}

interface SignedRecord {
  ERR_CODE?: string;
  REAUTH_TXN_DETAILS?: SigningDetails;
  TXN_HEADER_DATA?: { TXN_HEADER_DATA?: { OD_REF_NO?: string } };
}

const recordsIn = ({ RECORDS }: ControllerReply): (SignedRecord | null)[] => (isArray(RECORDS) ? (RECORDS as SignedRecord[]) : []);

export const signingDetails = (reply: ControllerReply): SigningDetails | undefined => recordsIn(reply)[0]?.REAUTH_TXN_DETAILS;

/** With a refusal, the bank may name a transaction that it has not carried out. */
const isMade = (record: SignedRecord | null): boolean => Boolean(record?.TXN_HEADER_DATA?.TXN_HEADER_DATA?.OD_REF_NO && !record.ERR_CODE);
/** Whether the bank has made a transaction of the request, or at least one of several. */
export const hasMade = (reply: ControllerReply): boolean => saysAnything(reply['TXN_HEADER_DATA']) || recordsIn(reply).some(isMade);

/**
 * The bank may count the attempts after any signature, and name a status only where it refuses one. A transaction that it has made then shows
 * that it took the signature: told as refused, it would be signed and sent again.
 */
export function isSignatureRefused(reply: ControllerReply): boolean {
  const details = signingDetails(reply);
  if (!details) return false;
  // After the last attempt, a refused transaction is named, too.
  const saysNo = String(reply.success) === 'false' || String(details.SIGN_ATTEMPTS_LEFT) === '0';
  const isDone = reply.SUBMIT_SUCCESS === 'Y' || (!saysNo && hasMade(reply));
  return (details.REAUTH_STATUS ?? (isDone ? '' : 'FAILURE')) === 'FAILURE';
}
