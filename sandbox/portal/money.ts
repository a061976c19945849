/** ISO currencies of the sandbox and their decimal places, as the server sends them. */
export const decimalPlaces: Record<string, string> = {
  AED: '2',
  BHD: '3',
  CHF: '2',
  EGP: '2',
  EUR: '2',
  GBP: '2',
  INR: '2',
  JPY: '0',
  KWD: '3',
  SAR: '2',
  USD: '2',
};

export const defaultCurrency = 'EUR';

/** Decimal text of an amount in the currency's smallest unit: whole numbers lose no cents. */
export function amountText(units: number, currency: string): string {
  const places = Number(decimalPlaces[currency] ?? 2);
  const digits = String(Math.abs(units)).padStart(places + 1, '0');
  const whole = digits.slice(0, digits.length - places);
  return `${units < 0 ? '-' : ''}${whole}${places ? `.${digits.slice(-places)}` : ''}`;
}

/** The smallest units of a decimal text; digits beyond them are dropped. */
export function unitsOf(amount: string, currency: string): number {
  const places = Number(decimalPlaces[currency] ?? 2);
  const [whole, fraction = ''] = amount.replaceAll(',', '').trim().split('.');
  return Number(whole + fraction.slice(0, places).padEnd(places, '0')) || 0;
}

/** As people read it: "1,000.00 EUR". */
export const amountWithCurrency = (amount: string, currency: string): string =>
  `${amountText(unitsOf(amount, currency), currency).replace(/\B(?=(\d{3})+(?!\d))(?<!\.\d*)/g, ',')} ${currency}`;
