export type Language = 'en_US' | 'ar_SA';

/** A text in both languages. A reply carries the one that its user reads. */
export class Words {
  constructor(
    readonly english: string,
    readonly arabic: string,
  ) {}

  in(language: Language): string {
    return language === 'ar_SA' ? this.arabic : this.english;
  }
}

/** The short way to write them in data files. */
export type Pair = readonly [english: string, arabic: string];
export const words = (...[english, arabic]: Pair): Words => new Words(english, arabic);
/** A text without a translation is the same in both languages. */
export const inBoth = (text: unknown): Pair => (text instanceof Words ? [text.english, text.arabic] : [String(text), String(text)]);

/** The same value with every text in one language. */
export function localised(value: unknown, language: Language): unknown {
  if (value instanceof Words) return value.in(language);
  if (Array.isArray(value)) return value.map((item) => localised(item, language));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, localised(item, language)]));
}
