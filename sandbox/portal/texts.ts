import { PELMOR } from './data/texts/framework';
import * as portalBundles from './data/texts/portal';
import { shares } from './shares';
import type { Language, Pair } from './words';

type Bundle = Record<string, Pair>;

/** All bundles: the bank's own and what the shares add to them. */
const bundles: Record<string, Bundle> = {};
for (const texts of [{ PELMOR }, { ...portalBundles }, ...shares.map((share) => share.texts ?? {})]) {
  for (const [name, bundle] of Object.entries(texts)) bundles[name] = { ...bundles[name], ...bundle };
}

export const bundleText = (bundle: string, key: string): Pair => bundles[bundle]?.[key] ?? [key, key];

export const bundlesIn = (language: Language): Record<string, Record<string, string>> =>
  Object.fromEntries(Object.entries(bundles).map(([name, bundle]) => [
    name,
    Object.fromEntries(Object.entries(bundle).map(([key, pair]) => [key, pair[language === 'ar_SA' ? 1 : 0]])),
  ]));
