// A number that is read digit by digit has to be seen whole.

/** How many letters the style sheet has to find room for, where the text is such a number and nothing else. */
export const numberLength = (text: string): number | undefined => (/^(?=.*\d{4})[\dA-Z•*-]{9,34}$/.test(text) ? text.length : undefined);

/** Whether the text is the number of an account, or ends with the digits that are left of one. */
export const namesAccount = (text: string): boolean => Boolean(numberLength(text)) || /[•*] *\d{3,}$/.test(text);

const leastLetters = 12;

/** What a user has chosen ends with the account's number: a narrow box shows all of it in smaller letters. */
export function fitText(box: HTMLInputElement): void {
  box.style.fontSize = '';
  const { paddingLeft, paddingRight, fontSize } = getComputedStyle(box);
  const padding = parseFloat(paddingLeft) + parseFloat(paddingRight);
  const share = (box.clientWidth - padding) / (box.scrollWidth - padding);
  if (share > 0 && share < 1) box.style.fontSize = `${Math.max(leastLetters, Math.floor(parseFloat(fontSize) * share * 10) / 10)}px`;
}
