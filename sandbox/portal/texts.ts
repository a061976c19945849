import { PELMOR } from './data/texts/framework';
import * as portalBundles from './data/texts/portal';
import { shares } from './shares';
import type { Container, FormDefinition } from './share';
import type { Language, Pair } from './words';

type Bundle = Record<string, Pair>;

const forms = new Map(shares.flatMap((share): [string, FormDefinition][] => Object.entries(share.forms ?? {})));

/** Transactions are called like their form, unless a share gives them another name. */
function namesIn({ FORM_ID, ACTIONS }: Container): Record<string, Bundle> {
  const { english = '', arabic = '' } = forms.get(FORM_ID)?.formTitle ?? {};
  const codes = ACTIONS.filter(({ ACTION_CODE }) => ACTION_CODE === 'SAVE_TXN').flatMap((action) => [
    action.SUBPRODUCT_CODE,
    action.FUNCTION_CODE,
  ]);
  return {
    CASH: {
      [`LBL_${FORM_ID}`]: [english, arabic],
      ...Object.fromEntries(codes.map((code) => [`TXN_CONF_${code}_TEMPLATE`, ['The template is deleted.', 'حُذف النموذج.']])),
    },
    PRODFUN: Object.fromEntries(codes.map((code) => [`LBL_${code}`, [english, arabic]])),
  };
}
const names = shares.flatMap((share) => Object.values(share.containers ?? {})).map(namesIn);

/** All bundles: the bank's own and what the shares add to them. */
const bundles: Record<string, Bundle> = {};
for (const texts of [...names, { PELMOR }, { ...portalBundles }, ...shares.map((share) => share.texts ?? {})]) {
  for (const [name, bundle] of Object.entries(texts)) bundles[name] = { ...bundles[name], ...bundle };
}

export const bundleText = (bundle: string, key: string): Pair => bundles[bundle]?.[key] ?? [key, key];

export const bundlesIn = (language: Language): Record<string, Record<string, string>> =>
  Object.fromEntries(
    Object.entries(bundles).map(([name, bundle]) => [
      name,
      Object.fromEntries(Object.entries(bundle).map(([key, pair]) => [key, pair[language === 'ar_SA' ? 1 : 0]])),
    ]),
  );
