import { demoSecrets } from './data/companies';
import { refusals } from './refusals';
import type { Ledger } from './ledger';
import type { Call } from './share';
import type { Transaction } from './transactions';
import type { Words } from './words';

const mostSignatures = 3;

/** Refuses a wrong one-time password, and tells how often the user may still try. */
export function refuseSignature({ user, ledger, data }: Call, product: string): object | undefined {
  const wrong = data.PARAM2 === demoSecrets.oneTimePassword ? 0 : (ledger.wrongSignatures.get(user.id) ?? 0) + 1;
  const left = mostSignatures - wrong;
  ledger.wrongSignatures.set(user.id, left ? wrong : 0);
  if (!wrong) return undefined;
  const REAUTH_TXN_DETAILS = { REAUTH_STATUS: 'FAILURE', SIGN_ATTEMPTS_LEFT: left };
  const refusal = { TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_PRODUCT_CODE: product, MESSAGE: refusals.SIGNATURE } } };
  return { RECORDS: [{ REAUTH_TXN_DETAILS, ...(left === 0 && refusal) }] };
}

/**
 * What has to be signed in the bank's own page before its approval, by function code: gives the text to sign, or nothing if this
 * transaction needs no signature.
 */
export const digitallySigned = new Map<string, (ledger: Ledger, transaction: Transaction) => Words | undefined>();
/** The text to sign, unless the request brings its signature. */
export function unsignedText({ params, ledger, user }: Call, transaction: Transaction): Words | undefined {
  const text = digitallySigned.get(transaction.functionCode)?.(ledger, transaction);
  return params.SIGNED_DATA && params.ORIGINAL_DATA === text?.in(user.language) ? undefined : text;
}
