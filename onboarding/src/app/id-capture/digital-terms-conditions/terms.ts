/* The agreement in short, as text keys in the order of the page. */
const paragraphs = (family: string, ...names: string[]) => names.map((name) => `DigitalTermsConditions.${family}.${name}`);

export const termsList = [
  ...paragraphs('Terms', 'AGREEMENT', 'ACCOUNT', 'INSTRUCTIONS', 'FEES', 'SECURITY'),
  ...paragraphs('Terms', 'DATA', 'LIABILITY', 'CHANGES', 'CLOSING', 'LAW'),
];
export const teleDescList = paragraphs('Calls', 'RECORDING', 'IDENTITY');

/** Near enough to the end, in pixels: nobody has to hit the last line. */
const nearEnough = 50;

type Scrolled = Pick<HTMLElement, 'offsetHeight' | 'scrollTop' | 'scrollHeight'>;

/** Whether the end of a scrolling text is in sight. */
export function isReadToEnd({ offsetHeight, scrollTop, scrollHeight }: Scrolled): boolean {
  const bound = window.innerWidth ? scrollHeight - nearEnough : scrollHeight;
  return offsetHeight + scrollTop >= bound;
}
