/** Display texts by key. */
export type Texts = Readonly<Record<string, string | undefined>>;

/** Names of the bundles that code asks for; metadata may name others. */
const names = {
  CASH: 'CASH',
  COMMON: 'COMMON',
  CUSER: 'CUSER',
  CUST: 'CUST',
  EIP: 'EIP',
  EIPPRP: 'EIPPRP',
  ERR: 'ERR',
  INVST: 'INVST',
  LQDY: 'LQDY',
  PRODFUN: 'PRODFUN',
  RCANDPY: 'RCANDPY',
  SCF: 'SCF',
  TRADE: 'TRADE',
} as const;

const framework = 'PELMOR';
const bundles = new Map<string, Texts>();
const textsOf = (bundle: string): Texts => bundles.get(bundle) ?? Object.create(null);

/**
 * Takes the server's texts, by bundle name. Texts of a known bundle join those it has. Without a prototype, a key such as "constructor"
 * finds nothing.
 */
export function setBundles(received: Record<string, Record<string, string>>): void {
  for (const [name, texts] of Object.entries(received)) {
    const known = bundles.get(name);
    bundles.set(name, Object.setPrototypeOf(known ? { ...known, ...texts } : texts, null) as Texts);
  }
}

/** The framework's bundles: a missing text is undefined. */
export const PRB = {
  ...names,
  getFWBundleKey: (): string => framework,
  getFWBundle: (): Texts => textsOf(framework),
  getFWBundleValue: (key: string): string | undefined => textsOf(framework)[key],
  getBundle: textsOf,
  getBundleValue: (bundle: string, key: string): string | undefined => textsOf(bundle)[key],
};

/** The portal's bundles: a missing text shows its key. */
export const TRB = {
  ...names,
  getBundle: (bundle: string): Readonly<Record<string, string>> =>
    new Proxy(textsOf(bundle) as Record<string, string>, { get: (texts, key: string) => texts[key] ?? key }),
};

/** The text, or the key itself when the bundle lacks it. */
export const getTextFromBundle = (bundle: string, key: string): string => textsOf(bundle)[key] ?? key;

/** A text of the framework's own bundle; where it lacks one, the other text or the key. */
export const frameworkText = (key: string, otherwise = key): string => PRB.getFWBundleValue(key) ?? otherwise;
