// What the bank says about a signature.
import { isArray } from '../core/vyr';
import type { ControllerReply } from '../core/request';

interface SigningDetails {
  SIGN_ATTEMPTS_LEFT?: number | string;
  REAUTH_STATUS?: string;
}

export function signingDetails({ RECORDS }: ControllerReply): SigningDetails | undefined {
  return isArray(RECORDS) ? (RECORDS[0] as { REAUTH_TXN_DETAILS?: SigningDetails } | undefined)?.REAUTH_TXN_DETAILS : undefined;
}

export function isSignatureRefused(reply: ControllerReply): boolean {
  const details = signingDetails(reply);
  return details !== undefined && (details.REAUTH_STATUS ?? 'FAILURE') === 'FAILURE';
}
