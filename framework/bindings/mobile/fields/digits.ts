/** Arabic keyboards type digits of their own; the bank reads Latin ones. */
export const toLatinDigits = (text: string): string => text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660));
