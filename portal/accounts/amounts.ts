import { getCurrBasedFormattedAmount } from '../../framework/forms/formats';

/** An amount in the user's format. The bank writes the minus sign first or last. An empty amount stays empty. */
export function convertAmountToUserFormat(currency: string, amount = ''): string {
  if (!amount) return amount;
  const shown = getCurrBasedFormattedAmount(currency, amount.replaceAll('-', ''));
  if (amount.startsWith('-')) return `- ${shown}`;
  return amount.endsWith('-') ? `${shown} -` : shown;
}
