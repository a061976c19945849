// An order for a deposit that waits for its approval, where the bank knows it only under the codes of deposits.
import { preferences } from '../../framework/core/preferences';
import { ask, Refused } from '../shell/ask';
import { inOurNames, type OtherNames } from '../shell/names';
import { depositCodes, type DepositFunction } from '.';
import type { Row } from '../shell/form';

/** Our names for facts about the deposit -> those in some of the bank's answers. */
export const detailNames: OtherNames = { CCY_CODE: ['CURRENCY_CODE'], BOOK_PRD_CD: ['PRODUCT_CODE'], UNIT_TENOR: ['TENOR_UNIT'] };

const requests: Record<DepositFunction, string> = {
  BOKING: 'BOOKING',
  CBKING: 'BOOKING',
  AMSTIR: 'AMEND_SSI',
  AMCDSI: 'AMEND_SSI',
  DECALL: 'CALL',
  WHDRWL: 'REDEEM',
  CDTPUP: 'TOPUP',
};

export async function askOrder({ TXN_REF_NUM, INPUT_VER_NO, ACTION }: Row): Promise<Row> {
  const code = ACTION as DepositFunction;
  // New instructions are asked for in the same way for all deposits.
  const { INVST_DETAILS, ...reply } = await ask<Row>(depositCodes(code === 'AMCDSI' ? 'AMSTIR' : code), 'INIT_TXN_DTLS', {
    REQUEST_TYPE: requests[code],
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    TRANSACTION_REFERENCE_NO: TXN_REF_NUM,
    INPUT_REFERENCE_NO: TXN_REF_NUM,
    INPUT_VER_NO,
  });
  if (!INVST_DETAILS) throw new Refused(reply);
  return { ...reply, DETAIL: inOurNames(INVST_DETAILS, detailNames) };
}
