// Payments at a rate from a deal that the customer has made with the bank's dealers.
import { fillPlaceholders } from '../../../../framework/forms/fill-placeholders';
import { convertDateValueToUserPreferedFmt } from '../../../../framework/forms/formats';
import { answerTo } from '../../../shell/answers';
import { ask, orVerdict, text, told } from '../../../shell/ask';
import { change, pick, same, type Row } from '../../../shell/form';
import { postLoads } from '../../../shell/payment-data';
import { AMOUNTS, get, isOn, isViewMode, valuesOf } from '../../../shell/fields';
import { currenciesOf } from '../amounts/conversion';
import { convertTyped } from '../amounts/rate';
import type { FormManager } from '../../../../framework/forms/manager';
import type { ItemSettings } from '../../../../framework/forms/items';

/** The bank's facts about a deal. */
export const ofDeal = ['DEAL_RATE', 'EXP_DATE', 'DEALER_NAME', 'DEAL_BOOKED_DATE', 'DEAL_AVAILABLE_LIMITS'];
/** What the user enters about a deal. */
export const dealFields = ['DEAL_REF_NO', 'DEAL_RATE', 'BROKER_NAME', 'DEAL_TYPE'];

/** Adds the settings of the deal fields to the form's first ones. */
export function initializeDealFields(fm: FormManager, settings: Record<string, ItemSettings>): Record<string, ItemSettings> {
  const own: Record<string, ItemSettings> = isViewMode(fm)
    ? { DEAL_FLAG: { hideLabel: false } }
    : { BROKER_NAME: { allowSpaces: true }, DEAL_FLAG: { hideLabel: true } };
  // The form's own button adds a row, as long as there are deals.
  return Object.assign(settings, own, { CONTRACT_DTLS_MULTIFORM: { readOnly: true }, CONTRACT_RATE: { readOnly: true } });
}

/** Texts that only hold for the bank's own rate. */
export const ownRateTexts = ['RATE_CONV_13', 'RATE_CONV_14', 'RATE_CONV_15'];
const rateBoxes = ['RATE_CONV', 'CARD_RATE_CONV', 'OWN_RATE_CONV', 'DEFAULT_RATE_CONV', 'DEBIT_RATE_CONV'];

/** When the deal goes, the amounts go, too, and the user again types the one that leaves, in the currency of the account, which stays. */
export function clearDealRateFields(fm: FormManager): void {
  const cleared = [...AMOUNTS, ...dealFields, ...ofDeal, 'DEAL_FLAG', 'RATE_CONV_11', 'RATE_CONV_12', 'CREDIT_CURR'];
  change(fm, {
    reset: cleared,
    unmark: cleared,
    hide: rateBoxes,
    set: { DEB_AMT_RADIO: 'DEBAMT', PYMNT_AMT_RADIO: '', AMOUNT_TYPE: 'D', DEAL_AVAILABLE_LIMITS: '', DAILY_LIMIT: '', DEAL_FLAG: '' },
    show: ownRateTexts,
  });
}

/** For a payment that was loaded. */
export const checkDealData = (fm: FormManager): void => change(fm, { [isOn(fm, 'DEAL_FLAG') ? 'hide' : 'show']: ownRateTexts });

interface Deal {
  DEAL_RATE?: string;
  EXP_DATE?: string;
  DEALER_NAME?: string;
  DEAL_BOOKED_DATE?: string;
  DEAL_AVAILABLE_LIMITS?: string;
  /** Why the payment can't use the deal. */
  ERR_MSG?: string;
}

/** Checks the deal at the bank, and converts the amounts at its rate. Without a valid deal they are converted at the bank's own rate. */
export async function validateDealReferenceNoAtHostSystem(fm: FormManager): Promise<void> {
  const reference = get(fm, 'DEAL_REF_NO');
  // When the user removes the deal, the bank's own rate shows again.
  if (!reference) return convertTyped(fm);
  const [debit, credit] = currenciesOf(fm);
  if (!credit) return change(fm, { mark: { INPUT_CREDIT_AMOUNT_CURR: text('LBL_PLS_SELECT_PAYMENT_CCY') } });
  const more: Row = {
    DEAL_REF_NO: reference,
    INPUT_DEBIT_CURRENCY: debit,
    INPUT_CREDIT_AMOUNT_CURR: credit,
    // When a payment is changed, what it has already used of a deal is available to it again.
    ...valuesOf(fm, ['INPUT_REFERENCE_NO', 'INPUT_VALUE_DATE']),
  };
  const deal = await answerTo(fm, ['DEAL_REF_NO'], () => orVerdict(ask<Deal>(postLoads, 'VALIDATE_DEAL_REF', more), 'ERR_MSG'));
  if (!deal) return;
  const { ERR_MSG } = deal;
  change(fm, {
    set: pick(deal, same(...ofDeal)),
    ...(ERR_MSG ? { mark: { DEAL_REF_NO: ERR_MSG }, show: ownRateTexts } : { unmark: ['DEAL_REF_NO'], hide: ownRateTexts }),
  });
  await convertTyped(fm);
}

/** Converts the amounts again for other accounts, and asks whether a deal also holds for these. */
export const convertAgain = (fm: FormManager): void | Promise<void> =>
  isOn(fm, 'DEAL_FLAG') && get(fm, 'DEAL_REF_NO') ? validateDealReferenceNoAtHostSystem(fm) : convertTyped(fm);

/** Removes a deal that ends before the payment leaves, and asks for another. The typed amount stays, at the bank's own rate. */
export async function checkValueDateExceedsExpiryDate(fm: FormManager): Promise<void> {
  const [reference, valueDate, expiry] = ['DEAL_REF_NO', 'INPUT_VALUE_DATE', 'EXP_DATE'].map((id) => get(fm, id));
  if (!reference || !valueDate) return;
  // A deal that was refused for another day may be valid for this one.
  if (!expiry) return validateDealReferenceNoAtHostSystem(fm);
  const { dealExpiryFlag } = await ask<{ dealExpiryFlag?: string }>(postLoads, 'DEAL_EXPIRY_DATE_CHECK', {
    INPUT_VALUE_DATE: valueDate,
    EXP_DEAL_DATE: expiry,
  });
  if (dealExpiryFlag !== 'true') return;
  const message = fillPlaceholders(
    text('Your Deal is Expiring on {0}. Please provide a valid Deal Reference.'),
    convertDateValueToUserPreferedFmt(expiry),
  );
  await told({ dialogType: 'ERROR', title: 'Message', message });
  change(fm, { empty: ['DEAL_REF_NO', ...ofDeal], mark: { DEAL_REF_NO: message }, show: ownRateTexts });
  await convertTyped(fm);
}
