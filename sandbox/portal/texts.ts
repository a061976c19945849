/*
 * Builds the text bundles once, when the module loads, out of three sources: names derived from
 * forms and products, the bank's own texts, and what the shares bring. Later sources override
 * earlier ones key by key. After that bundleText looks up a single pair, and bundlesIn gives
 * everything in one language.
 */
import { productNames } from './approvals';
import { PELMOR } from './data/texts/framework';
import * as portalBundles from './data/texts/portal';
import { shares } from './shares';
import type { Container, FormDefinition } from './share';
import type { Language, Pair } from './words';

type Bundle = Record<string, Pair>;

const forms = new Map(shares.flatMap((share): [string, FormDefinition][] => Object.entries(share.forms ?? {})));

const containers = shares.flatMap((share) => Object.values(share.containers ?? {}));
/**
 * A container whose form is unknown gets an empty title, which isOfOneKind counts as a kind like
 * any other.
 */
const titleOf = ({ FORM_ID }: Container): string => forms.get(FORM_ID)?.formTitle.english ?? '';
const sent = ({ ACTIONS }: Container) => ACTIONS.filter(({ ACTION_CODE }) => ACTION_CODE === 'SAVE_TXN');
/** Several kinds of transactions may share a sub-product. The name of one would be wrong for the others. */
const isOfOneKind = (code: string): boolean =>
  new Set(containers.filter((each) => sent(each).some(({ SUBPRODUCT_CODE }) => SUBPRODUCT_CODE === code)).map(titleOf)).size < 2;

/** Transactions are called like their form, unless a share gives them another name. */
function namesIn(container: Container): Record<string, Bundle> {
  // Function codes are always named after the form, sub-products only if one title uses them. If
  // forms titled Transfer and Salary both save under the same sub-product, that set has two titles
  // and the label is left out.
  const { FORM_ID } = container;
  const { english = '', arabic = '' } = forms.get(FORM_ID)?.formTitle ?? {};
  const subProducts = sent(container).map(({ SUBPRODUCT_CODE }) => SUBPRODUCT_CODE);
  const functions = sent(container).map(({ FUNCTION_CODE }) => FUNCTION_CODE);
  return {
    CASH: {
      [`LBL_${FORM_ID}`]: [english, arabic],
      ...Object.fromEntries(
        [...subProducts, ...functions].map((code) => [`TXN_CONF_${code}_TEMPLATE`, ['The template is deleted.', 'حُذف النموذج.']]),
      ),
    },
    PRODFUN: Object.fromEntries([...subProducts.filter(isOfOneKind), ...functions].map((code) => [`LBL_${code}`, [english, arabic]])),
  };
}
const products: Bundle = Object.fromEntries(
  Object.entries(productNames).map(([code, { english, arabic }]) => [`LBL_${code}`, [english, arabic]]),
);
/**
 * Products come first, so a form's name replaces a product's if both have the same code.
 */
const names = [{ PRODFUN: products }, ...containers.map(namesIn)];

/** All bundles: the bank's own and what the shares add to them. */
const bundles: Record<string, Bundle> = {};
// The order decides who wins: the derived names yield to the bank's texts, and those to the
// shares. Bundle names are case-sensitive, so cash and CASH stay apart.
for (const texts of [...names, { PELMOR }, { ...portalBundles }, ...shares.map((share) => share.texts ?? {})]) {
  // Merges into what is there already; a plain assignment would drop the keys of earlier sources.
  for (const [name, bundle] of Object.entries(texts)) bundles[name] = { ...bundles[name], ...bundle };
}

/**
 * An unknown bundle or key gives the key itself in both languages, which is how a test can tell
 * that a text is missing.
 */
export const bundleText = (bundle: string, key: string): Pair => bundles[bundle]?.[key] ?? [key, key];

/**
 * Any language but ar_SA gets the English half of the pair.
 */
export const bundlesIn = (language: Language): Record<string, Record<string, string>> =>
  Object.fromEntries(
    Object.entries(bundles).map(([name, bundle]) => [
      name,
      Object.fromEntries(Object.entries(bundle).map(([key, pair]) => [key, pair[language === 'ar_SA' ? 1 : 0]])),
    ]),
  );
