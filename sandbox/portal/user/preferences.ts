/*
 * Keeps a user's settings: language, formats, page size, first workspace, rate card and the
 * currency of totals. `currentOf` lays the stored settings over the defaults, and both the
 * settings read after a login and the settings form start from it. Changes go into
 * `user.settings`, except the language, which has its own field on the user. A temporary change
 * first puts the earlier state aside in `user.lasting`.
 */
import { container, form } from '../build';
import { defaultCurrency } from '../money';
import type { Ledger, User } from '../ledger';
import { approvedCards } from '../rates/own-cards';
import type { Answer, Share } from '../share';
import { words, type Language, type Pair } from '../words';

interface Card {
  name: Pair;
  /** The currencies that the card has rates for. */
  currencies: string[];
}
/**
 * `cardsFor` spreads the company's cards after these, so a company card with the same key would
 * take the place of a published one.
 */
const published: Record<string, Card> = {
  STANDARD: { name: ['Standard', 'القياسية'], currencies: ['EUR', 'USD', 'GBP', 'AED'] },
  GULF: { name: ['Gulf', 'الخليج'], currencies: ['AED', 'SAR', 'KWD', 'BHD', 'USD'] },
};

/** The bank's rate cards, and the company's own. */
const cardsFor = (ledger: Ledger, user: User): Record<string, Card> => ({
  ...published,
  ...Object.fromEntries(
    approvedCards(ledger, user).map(({ key, name, base, rates }) => [
      key,
      { name: [name, name], currencies: [base, ...rates.map(({ QUOTE_CCY }) => QUOTE_CCY)] },
    ]),
  ),
});

/**
 * The outer keys are setting types, the inner ones the codes that are stored. The formats are
 * described by a sample, which reads the same in both languages. RATECARD and WORKSPACE are
 * missing because their choices depend on the user or the request.
 */
const choices: Record<string, Record<string, Pair>> = {
  LANGUAGE: { en_US: ['English', 'English'], ar_SA: ['العربية', 'العربية'] },
  DATE_FORMAT: { 'd/m/Y': ['31/12/2027', '31/12/2027'], 'm/d/Y': ['12/31/2027', '12/31/2027'], 'Y-m-d': ['2027-12-31', '2027-12-31'] },
  AMOUNT: { US: ['1,234,567.89', '1,234,567.89'], EURO: ['1.234.567,89', '1.234.567,89'], INDIAN: ['12,34,567.89', '12,34,567.89'] },
  PAGE_SIZE: { 10: ['10', '10'], 25: ['25', '25'], 50: ['50', '50'] },
};

/**
 * Stored settings come last and win over the defaults. A user who has saved only AMOUNT as EURO
 * still gets d/m/Y dates and ten rows.
 */
const currentOf = ({ language, settings }: User): Record<string, string> => ({
  LANGUAGE: language,
  DATE_FORMAT: 'd/m/Y',
  AMOUNT: 'US',
  PAGE_SIZE: '10',
  WORKSPACE: '',
  RATECARD: 'STANDARD',
  EQUICURR: defaultCurrency,
  ...settings,
});

/** The settings that the app reads after a login. */
export function settingsOf(user: User, ledger: Ledger) {
  const { DATE_FORMAT, AMOUNT, RATECARD, EQUICURR } = currentOf(user);
  // A stored card that no longer exists gives an empty list of currencies instead of an error. The
  // fallback for EQUICURR is needed besides the default in `currentOf`, which an empty stored
  // value would override.
  return {
    DATE_FORMAT,
    AMOUNT,
    RATE_CARD: RATECARD,
    RATECARD_CURRENCIES: cardsFor(ledger, user)[RATECARD]?.currencies ?? [],
    EQUIVALENT_CURRENCY: EQUICURR || defaultCurrency,
  };
}

const describe = (texts: Record<string, Pair>) =>
  Object.fromEntries(Object.entries(texts).map(([key, text]) => [key, { DESCRIPTION: words(...text) }]));

/**
 * Answers with the current settings and with everything that can be chosen. The workspaces come
 * from the request itself, so their names are passed on as plain text, and a missing WSLIST counts
 * as none.
 */
const own: Answer = ({ ledger, params, user }) => {
  const workspaces = JSON.parse(params.WSLIST ?? '[]') as { WORKSPACE_ID: string; WORKSPACE_DISPLAY_NM: string }[];
  const ALL_PREFERENCES = {
    ...Object.fromEntries(Object.entries(choices).map(([type, texts]) => [type, describe(texts)])),
    WORKSPACE: Object.fromEntries(
      workspaces.map(({ WORKSPACE_ID, WORKSPACE_DISPLAY_NM }) => [WORKSPACE_ID, { DESCRIPTION: WORKSPACE_DISPLAY_NM }]),
    ),
    RATECARD: Object.fromEntries(
      Object.entries(cardsFor(ledger, user)).map(([key, { name, currencies }]) => [
        key,
        { DESCRIPTION: words(...name), RATECARD_CURRENCIES: currencies },
      ]),
    ),
  };
  // AMOUNT with the code EURO is described as "1.234.567,89". Types without an entry in `choices`,
  // such as EQUICURR, show the code itself. Taking the first text is enough, as both texts of each
  // choice are equal.
  const USER_PREF = Object.fromEntries(
    Object.entries(currentOf(user)).map(([type, CODE]) => [type, { CODE, DESCRIPTION: choices[type]?.[CODE]?.[0] ?? CODE }]),
  );
  return { success: 'true', USER_PREF, ALL_PREFERENCES };
};

const saved = () => ({
  success: 'true',
  SUBMIT_SUCCESS: 'Y',
  SUCCESS_MESSAGE: words('Saved. The portal now loads again with your settings.', 'تم الحفظ. سيُعاد تحميل البوابة بإعداداتك.'),
});

const change: Answer = ({ data, user }) => {
  const { PREFERENCES = {}, temporaryInd } = data as { PREFERENCES?: Record<string, string>; temporaryInd?: string };
  // The language is taken out here so that it doesn't land in `settings`, where it would override
  // `user.language` in `currentOf`.
  const { LANGUAGE, ...settings } = PREFERENCES;
  // Must run before the changes below, or it would put aside the new values. With `??=`, a second
  // temporary change keeps the state from before the first one.
  if (temporaryInd === 'Y') user.lasting ??= { language: user.language, settings: user.settings };
  else user.lasting = undefined;
  // An unknown language is ignored and the other settings are still saved. `hasOwn` also keeps out
  // inherited names such as "toString".
  if (LANGUAGE && Object.hasOwn(choices.LANGUAGE, LANGUAGE)) user.language = LANGUAGE as Language;
  // Builds a new object instead of changing the old one, because `user.lasting` may still hold the
  // old one.
  user.settings = { ...user.settings, ...settings };
  return saved();
};

const changeRates: Answer = ({ params: { RATECARD, EQUICURR }, user }) => {
  user.settings = { ...user.settings, RATECARD, EQUICURR };
  return saved();
};

/**
 * `as const` makes a readonly tuple with "COMBO" as a literal type. The form spreads it into a
 * fresh, writable array.
 */
const list = (id: string, label: Pair) => ['COMBO', id, label] as const;

export const preferences: Share[] = [
  form({
    id: 'UPDATE_PREF_FORM',
    title: ['Settings', 'الإعدادات'],
    items: [
      [...list('LANGUAGE', ['Language', 'اللغة'])],
      [...list('DATE_FORMAT', ['Dates', 'التواريخ'])],
      [...list('AMOUNT', ['Amounts', 'المبالغ'])],
      [...list('PAGE_SIZE', ['Rows of a list at a time', 'عدد الصفوف في كل مرة'])],
      ['COMBO', 'WORKSPACE', ['Begin with', 'البدء بـ'], { includeSelectInd: 'Y' }],
      ['COMBO', 'RATECARD', ['Exchange rates', 'أسعار الصرف'], { includeSelectInd: 'Y' }],
      ['COMBO', 'EQUICURR', ['Totals in', 'المجاميع بعملة'], { includeSelectInd: 'Y' }],
      ['CHECKBOX_GROUP', 'TEMPORARY', undefined, { choices: { Y: ['Only until I log out', 'حتى تسجيل الخروج فقط'] } }],
    ],
  }),
  container({
    id: 'UPDATE_PREF_FORM_CONTAINER',
    form: 'UPDATE_PREF_FORM',
    codes: ['CUSER', 'CUSER', 'VSBLTY', 'USER_PREF_CODE'],
    buttons: { SAVE: { label: ['Save', 'حفظ'] } },
  }),
  {
    replies: { 'GET_USER_PREF USER_PREF_CODE': own, 'UPDATE_USER_PREF USER_PREF_CODE': change, 'SAVE_TXN GLOBALPREF': changeRates },
    texts: {
      CUSER: {
        LBL_RATECARD: ['Exchange rates', 'أسعار الصرف'],
        LBL_EQUICURR: ['Totals in', 'المجاميع بعملة'],
        LBL_SAVE: ['Save', 'حفظ'],
        LBL_CANCEL: ['Cancel', 'إلغاء'],
        LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
        CANCEL_CONFIRMATION: ['Leave without saving?', 'هل تريد المغادرة دون حفظ؟'],
        SIMULATION_USER_GLBL_PREF_MSG: ['This is the demonstration: nothing was saved.', 'هذا عرض توضيحي: لم يُحفظ شيء.'],
      },
    },
  },
];
