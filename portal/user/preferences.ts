// The user's own settings: language, formats, first workspace, currency of totals. They take effect when the page is loaded again.
import { binding } from '../../framework/core/binding';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { isTrial, type ControllerReply } from '../../framework/core/request';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { ask, confirmed, request, save, text, told, type Codes } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, isOn } from '../shell/fields';
import { change, defineForm, isComplete, type Row, type Rules, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { takeNewer } from './newer-values';
import type { Params } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';

const own: Codes = { product: 'PELMOR', subProduct: 'PELMOR', function: 'VSBLTY', page: 'USER_PREF_CODE', isUnlisted: true };
const portalWide: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'GLOBALPREF', isUnlisted: true };
const asMap = (content: Row): Row => ({ PREFERENCE: JSON.stringify(content), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'PREFERENCE' });

interface Choice {
  DESCRIPTION?: string;
  RATECARD_CURRENCIES?: string[];
}
interface Known {
  USER_PREF?: Record<string, { CODE?: string; DESCRIPTION?: string }>;
  ALL_PREFERENCES?: Record<string, Record<string, Choice>>;
}
const known = (fm: FormManager): Known => opened(fm);

/** Offers the currencies of the chosen card of rates. If the bank sends no list for the card, the current one stays. */
function offerCurrencies(fm: FormManager): void {
  const offered = known(fm).ALL_PREFERENCES?.RATECARD?.[get(fm, 'RATECARD')]?.RATECARD_CURRENCIES;
  if (!offered) return;
  const currencies = asList(offered);
  fillList(fm, 'EQUICURR', currencies);
  if (!currencies.includes(get(fm, 'EQUICURR'))) change(fm, { empty: ['EQUICURR'] });
}

function offerAll(fm: FormManager): void {
  for (const [field, choices] of Object.entries(known(fm).ALL_PREFERENCES ?? {})) {
    fillList(
      fm,
      field,
      Object.keys(choices),
      Object.entries(choices).map(([key, { DESCRIPTION = key }]) => DESCRIPTION),
    );
  }
}

const wanted = (types: readonly string[]): Params => ({
  ...asMap({ PREFERENCE_TYPES: Object.fromEntries(types.map((type) => [type, 'Y'])) }),
  WSLIST: workspaceMetadata.getWorkspacesDetail(),
});

/** What the page has gone by since the login. */
const inUse: Record<string, (() => string) | undefined> = {
  LANGUAGE: preferences.getPrimaryLang,
  DATE_FORMAT: preferences.getDateFormat,
  AMOUNT: preferences.getAmountFormat,
  RATECARD: preferences.getRateCard,
  EQUICURR: preferences.getEquivalentCurrency,
};
/** What holds now. A bank may only describe it, or leave it out: saved as nothing, the user's setting would be gone. */
function codeOf({ USER_PREF = {}, ALL_PREFERENCES = {} }: Known, type: string): string {
  const { CODE, DESCRIPTION } = USER_PREF[type] ?? {};
  const described = Object.entries(ALL_PREFERENCES[type] ?? {}).find(([key, choice]) => (choice.DESCRIPTION ?? key) === DESCRIPTION);
  return CODE ?? described?.[0] ?? inUse[type]?.() ?? '';
}
const codesIn = (reply: Known, types: readonly string[]): Row => Object.fromEntries(types.map((type) => [type, codeOf(reply, type)]));

/** Loads the settings again, because another window may have changed some. */
const catchUp =
  (...types: string[]): Step =>
  async (fm) =>
    takeNewer(fm, types, codesIn(known(fm), types), codesIn(await ask<Known>(own, 'GET_USER_PREF', wanted(types)), types));

const rules = (...types: string[]): Rules => ({
  vyrpremodelload: { form: () => request(own, 'GET_USER_PREF', wanted(types)) },
  vyrpostmodelload: {
    form(fm, reply: Known = {}) {
      fm.additionalConfig = reply;
      offerAll(fm);
      change(fm, { set: codesIn(reply, types) });
      offerCurrencies(fm);
    },
  },
  vyrchange: { RATECARD: offerCurrencies },
});

/** Offers to load the page again. If the user closes the message, the change takes effect later. */
async function showSaved(fm: FormManager, reply: ControllerReply): Promise<void> {
  const message = isTrial(reply) ? text('SIMULATION_USER_GLBL_PREF_MSG', TRB.CUSER) : String(reply.SUCCESS_MESSAGE ?? '');
  if (!(await told({ dialogType: 'USERDEFINED', title: frameworkText('LBL_CONFIRMATION'), message }))) return;
  VYRFORMCONTAINER.closeForm(fm);
  location.reload();
}

/** With `temporaryInd` "Y" the settings only hold until the user logs out. */
const updatePreferences = (PREFERENCES: Row, isTemporary: boolean): Promise<ControllerReply> =>
  save(own, 'UPDATE_USER_PREF', asMap({ PREFERENCES, ...(isTemporary && { temporaryInd: 'Y' }) }));

const settings = ['LANGUAGE', 'DATE_FORMAT', 'AMOUNT', 'PAGE_SIZE', 'WORKSPACE', 'RATECARD', 'EQUICURR'];
const saveSettings: Step = async (fm) => {
  // The bank's form may have only some of them. Saved as nothing, the others would be gone.
  const chosen = Object.fromEntries(settings.filter((field) => fm.findField(field)).map((field) => [field, get(fm, field).trim()]));
  await showSaved(fm, await updatePreferences(chosen, isOn(fm, 'TEMPORARY')));
};
defineForm({
  formId: 'UPDATE_PREF_FORM',
  on: rules(...settings),
  buttons: { UPDATE_PREF_FORM_CONTAINER: { SAVE: [(fm) => isComplete(fm), catchUp(...settings), saveSettings] } },
});

// ---- the desktop's window for rates and currency

const WINDOW = 'windowGlobalPreferences';
const say = (key: string): string => text(key, TRB.CUSER);

const saveWindow: Step = async (fm) => {
  // The empty choice of these lists is a blank.
  const chosen = Object.fromEntries(['RATECARD', 'EQUICURR'].map((field) => [field, get(fm, field).trim()]));
  const SLANGUAGE = known(fm).USER_PREF?.LANGUAGE?.DESCRIPTION ?? '';
  await showSaved(fm, await save(portalWide, 'SAVE_TXN', { ...fm.getModelData(), ...chosen, ENASECLANG: 'no', SLANGUAGE }));
};

defineWindow({
  formId: WINDOW,
  title: say('LBL_UPD_PREFERENCES'),
  bundleKey: TRB.CUSER,
  width: 420,
  bar: { CANCEL: say('LBL_CANCEL'), SAVE: say('LBL_SAVE') },
  items: ['RATECARD', 'EQUICURR'].map((itemId) => ({ itemId, itemType: 'COMBO', includeSelectInd: 'Y' as const })),
  tools: { print: (fm) => binding().printForm?.(fm, say('LBL_UPD_PREFERENCES')) },
  on: rules('LANGUAGE', 'RATECARD', 'EQUICURR'),
  buttons: {
    [WINDOW]: {
      SAVE: [(fm) => isComplete(fm), catchUp('RATECARD', 'EQUICURR'), saveWindow],
      CANCEL: [() => confirmed('CANCEL_CONFIRMATION', 'LBL_CONFIRMATION', TRB.CUSER), close],
    },
  },
});
