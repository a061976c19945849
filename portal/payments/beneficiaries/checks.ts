// What the bank checks while the user types a beneficiary. Values that it refuses are removed.
import { answerTo } from '../../shell/answers';
import { ask, text, told, type Codes } from '../../shell/ask';
import { change, type Patch } from '../../shell/form';
import { get } from '../../shell/fields';
import { plainAccount } from '../core/payee/beneficiary';
import { askLibrary, isAccountRight, verdictIn } from '../core/payee/library';
import { isChange } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

async function refuse(fm: FormManager, message: string, patch: Patch): Promise<void> {
  await told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message });
  change(fm, patch);
}

/** Refuses a name that another beneficiary of the company has. The bank's answer "available" means that there is one. */
export async function aliasNameUniqueCheck(fm: FormManager, field = 'ALIAS_NAME'): Promise<void> {
  const alias = get(fm, field);
  if (!alias.trim()) return;
  const reply = await answerTo(fm, [field], () => askLibrary('VALIDATE_ALIAS_NAME', { ALIAS_NAME: alias }));
  if (!reply) return;
  const isTaken = verdictIn(reply) === 'AVAILABLE';
  change(fm, { set: { ALIAS_NAME_VALID: isTaken ? 'N' : 'Y' } });
  if (isTaken) await refuse(fm, text('ERR_MSG_ALIASNAME_INVALID'), { reset: ['ALIAS_NAME', 'ALIAS_NAME_ECRDPAY'] });
}

export async function taxIDUniqueCheck(fm: FormManager): Promise<void> {
  const id = get(fm, 'TAX_ID');
  // A registered beneficiary may keep its own number.
  if (!id.trim() || id === fm.firstData.TAX_ID) return;
  const reply = await answerTo(fm, ['TAX_ID'], () => askLibrary('VALIDATE_TAXID', { INPUT_REFERENCE_NO: id }));
  if (!reply || /^(success)?$/i.test(verdictIn(reply))) return;
  await refuse(fm, text('ERR_MSG_TAXID_INVALID'), { reset: ['TAX_ID'] });
}

const cards: Codes = { product: 'PAYMNT', subProduct: 'CARDPAY', function: 'CRDPI', page: 'PMNT_TRNFR' };
const ofCard = ['CURRENCY', 'CARD_CATEGORY', 'CARD_TYPE', 'ACCOUNT_NAME', 'BANK_NAME', 'COUNTRY_NAME', 'COUNTRY_CODE'];

/** Fills the form with what the bank knows of the card. */
export async function CardNoValidation(fm: FormManager): Promise<void> {
  const number = get(fm, 'ACCOUNT_NO');
  // What belonged to the card before goes.
  change(fm, { reset: ofCard });
  if (!number) return;
  const reply = await answerTo(fm, ['ACCOUNT_NO'], () =>
    ask<{ CARD_DETAIL?: Record<string, string> }>(cards, 'CARD_VALIDATION', { ACCOUNT_NO: number }),
  );
  const { ERROR, CARD_COUNTRY_CODE = '', ...known } = reply?.CARD_DETAIL ?? {};
  if (ERROR) return refuse(fm, ERROR, { reset: ['ACCOUNT_NO', ...ofCard] });
  const found = Object.fromEntries(Object.entries(known).filter(([, value]) => value));
  if (Object.keys(found).length) change(fm, { set: { ...found, COUNTRY_CODE: CARD_COUNTRY_CODE } });
}

/** The last check before a beneficiary is sent: can the account's number be right in that country? */
export async function validateIBANonSubmit(fm: FormManager): Promise<false | void> {
  if (isChange(fm)) return;
  const country = get(fm, 'COUNTRY_CODE') || get(fm, 'COUNTRY_NAME_E');
  if (await isAccountRight(plainAccount(fm, 'ACCOUNT_NO'), country.toUpperCase())) return;
  await told({ dialogType: 'ERROR', title: text('LBL_ERROR'), message: text('LBL_IBAN_VALID_FAILURE', 'COMMON') });
  change(fm, { empty: ['ACCOUNT_NO'] });
  return false;
}
