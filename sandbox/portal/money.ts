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

/** With the decimal places of its currency; digits beyond them are dropped. Numbers would round the largest amounts. */
export function exactText(amount: string, currency: string): string {
  const places = Number(decimalPlaces[currency] ?? 2);
  const [whole, fraction = ''] = amount.replaceAll(',', '').trim().split('.');
  return `${whole || '0'}${places ? `.${fraction.slice(0, places).padEnd(places, '0')}` : ''}`;
}

/** The smallest units of a decimal text. */
export const unitsOf = (amount: string, currency: string): number => Number(exactText(amount, currency).replace('.', '')) || 0;

/** "1,000.00". */
export const inGroups = (amount: string): string => amount.replace(/\B(?=(\d{3})+(?!\d))(?<!\.\d*)/g, ',');
/** As people read it: "1,000.00 EUR". */
export const amountWithCurrency = (amount: string, currency: string): string => `${inGroups(exactText(amount, currency))} ${currency}`;
