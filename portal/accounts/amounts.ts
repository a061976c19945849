import { getCurrBasedFormattedAmount } from '../../framework/forms/formats';

/** As the user reads amounts. The bank may write the minus sign first or last; an empty amount stays empty. */
export function convertAmountToUserFormat(currency: string, amount = ''): string {
  if (!amount) return amount;
  const shown = getCurrBasedFormattedAmount(currency, amount.replaceAll('-', ''));
  if (amount.startsWith('-')) return `- ${shown}`;
  return amount.endsWith('-') ? `${shown} -` : shown;
}
