// Works out what a deposit would earn. The bank does this as for a real one.
import { frameworkText, PRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { answerTo } from '../shell/answers';
import { ask, showFailure, told, type Codes } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, type Row, type Rule } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'DPCLC', page: 'DPTCAL' };
const [TYPE, CURRENCY, TENOR, AMOUNT, RATES] = [
  'UDC1_DEPT_TYPE',
  'UDC_DEPT_CURRNCY',
  'UDC4_TEDNOR_DD',
  'UDC2_AMOUNT',
  'UDC12_DEP_RATES_WGT',
];
const results = ['UDC3_RATE', 'UDC6_PRINC_AMOUNT', 'UDC7_INTRST_AMNT', 'UDC8_MATRTY_VALUE'];

interface Offer {
  OD_CODE1?: string[];
  OD_DESCRIPTION1?: string[];
  TENOR_CODE?: string[];
  TENOR_DESCRIPTION?: string[];
}

/**
 * Empties both lists before it asks the bank, so the terms of the former type can't be chosen
 * while the answer is on its way. With no type, or no reply, they stay empty. The rates and
 * results go too, because they depended on the type.
 */
const offerTerms: Rule = async (fm, type = '') => {
  change(fm, { reset: [CURRENCY, TENOR, AMOUNT], hide: [...results, RATES] });
  fillList(fm, CURRENCY, [], []);
  fillList(fm, TENOR, [], []);
  if (!type) return;
  const reply = await answerTo(fm, [TYPE], () =>
    ask<Offer>(codes, 'GET_CURR_DET', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), DEPT_TYP: type, DEPOSIT_TYPE: type }),
  );
  if (!reply) return;
  fillList(fm, CURRENCY, reply.OD_CODE1 ?? [], reply.OD_DESCRIPTION1 ?? []);
  fillList(fm, TENOR, reply.TENOR_CODE ?? [], reply.TENOR_DESCRIPTION ?? []);
};

/**
 * Rates need a type and a currency, but no tenor or amount. That is why this checks just those two
 * instead of calling `isComplete`, as the calculation does.
 */
const showRates: Rule = (fm) => {
  if (!get(fm, TYPE) || !get(fm, CURRENCY)) {
    return void told({
      dialogType: 'ERROR',
      title: frameworkText('LBL_MESSAGE'),
      message: PRB.getBundleValue('cash', 'MANDATORY_DCAL') ?? '',
    });
  }
  // The type and currency aren't passed here: the rule under `vyrbeforeload` reads them from the
  // form for this list.
  change(fm, { show: [RATES] });
  fm.reloadData(RATES);
};

/**
 * Serves twice in `calculate`: these fields are sent as parameters, and `answerTo` is told that
 * the answer belongs to them.
 */
const asked = [TYPE, CURRENCY, TENOR, AMOUNT];

async function calculate(fm: FormManager): Promise<void> {
  if (!(await isComplete(fm))) return;
  try {
    const reply = await answerTo(fm, asked, () => ask<Row>(codes, 'CALCULATE_DEPOSIT', valuesOf(fm, asked)));
    // The reply names its values like the form's fields, so they are copied under the same names.
    if (reply) change(fm, { set: Object.fromEntries(results.map((field) => [field, reply[field]])), show: results });
  } catch (error) {
    showFailure(error);
  }
}

/** Hides the results when a value changes: they were for other values. */
const outdated = { hide: results };

// A new currency also hides the rates, since they were loaded for a type and a currency. Tenor and
// amount have no part in them, so changing those hides just the results.
defineForm({
  formId: 'FORM_DEPT_CALC',
  numbers: ['UDC3_RATE'],
  on: {
    vyrpreinitialize: { form: () => Object.fromEntries([RATES, ...results].map((field) => [field, { hidden: true }])) },
    vyrchange: { [TYPE]: offerTerms, [CURRENCY]: [outdated, { hide: [RATES] }], [TENOR]: outdated, [AMOUNT]: outdated },
    vyrclick: { RATE_CARD_BTN: showRates, CALCULATE_BTN: (fm) => void calculate(fm) },
    vyrbeforeload: { [RATES]: (fm) => ({ DEP_TYPE: get(fm, TYPE), DEP_CURR: get(fm, CURRENCY) }) },
  },
});
