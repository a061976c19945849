// What the bank says about a signature.
import { isArray } from '../core/vyr';
import type { ControllerReply } from '../core/request';

interface SigningDetails {
  SIGN_ATTEMPTS_LEFT?: number | string;
  REAUTH_STATUS?: string;
}

interface SignedRecord {
  REAUTH_TXN_DETAILS?: SigningDetails;
  TXN_HEADER_DATA?: { TXN_HEADER_DATA?: { OD_REF_NO?: string } };
}

const firstRecord = ({ RECORDS }: ControllerReply): SignedRecord | undefined =>
  isArray(RECORDS) ? (RECORDS[0] as SignedRecord | undefined) : undefined;

export const signingDetails = (reply: ControllerReply): SigningDetails | undefined => firstRecord(reply)?.REAUTH_TXN_DETAILS;

/**
 * The bank may count the attempts after any signature, and name a status only where it refuses one. The transaction that it has made then shows
 * that it took the signature: told as refused, it would be signed and sent again.
 */
export function isSignatureRefused(reply: ControllerReply): boolean {
  const { REAUTH_TXN_DETAILS: details, TXN_HEADER_DATA: header } = firstRecord(reply) ?? {};
  if (!details) return false;
  const isDone = reply.SUBMIT_SUCCESS === 'Y' || Boolean(header?.TXN_HEADER_DATA?.OD_REF_NO);
  return (details.REAUTH_STATUS ?? (isDone ? '' : 'FAILURE')) === 'FAILURE';
}
