// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { globalCurrency } from '../../core/client-metadata/global-currency';
import { preferences } from '../../core/preferences';
import { FormModel } from '../../forms/model';
import { vyrAmountField, vyrNumberField } from './amount';
import type { DrawnConfig } from './item';
import { useFieldRules } from './rules';

/**
 * Rules shared by the tests here; what cover returns does nothing.
 */
const usual = { sync: {}, cover: () => ({ update: () => {}, close: () => {} }) };

// Only the first case passes: it takes both the rule and a linked currency for the three places of
// KWD to count instead of the two in the field's config.
test.each([
  [true, { linkedCurrComp: 'CCY' }, true],
  [true, {}, false],
  [false, { linkedCurrComp: 'CCY' }, false],
])('at a desk (%s), 1.234 dinars fit into %j, where the bank allows two places: %s', (fillsAmount, more, fits) => {
  globalCurrency.setCurrDecimalPlaceList({ KWD: '3' });
  useFieldRules({ ...usual, fillsAmount });
  const model = new FormModel({ preData: { AMOUNT: '1.234', CCY: 'KWD' } });
  const fm = { handlerEvent: () => {}, clearInvalid: () => {}, markInvalid: () => {} };
  const config = { itemId: 'AMOUNT', xtype: 'vyr-amountfield', integrallength: 13, decimallength: 2, ...more, model, fm };
  expect(new vyrAmountField(config as unknown as DrawnConfig).validate()).toBe(fits);
});

test('an amount fits into a currency for which the bank counts less than no places', () => {
  // Minus one must not become a limit that no amount can meet: 500 has no decimal places and has
  // to pass.
  globalCurrency.setCurrDecimalPlaceList({ JPY: '-1' });
  useFieldRules({ ...usual, fillsAmount: true });
  const model = new FormModel({ preData: { AMOUNT: '500', CCY: 'JPY' } });
  const config = { itemId: 'AMOUNT', xtype: 'vyr-amountfield', linkedCurrComp: 'CCY', model, fm: { handlerEvent: () => {} } };
  expect(new vyrAmountField(config as unknown as DrawnConfig).validate()).toBe(true);
});

test("the form never holds an amount other than the one on the screen, and isn't sent while that one can't be read", () => {
  useFieldRules(usual);
  const model = new FormModel({ preData: { AMOUNT: '5' } });
  const fm = {
    // Plays a form whose rules refuse a single value, 13, and agree to everything else.
    handlerEvent: (event: string, _name: string, value: string) => event !== 'vyrvalidate' || value !== '13',
    clearInvalid: () => field.clearInvalid(),
  };
  // fm refers to this field before it exists, which works as long as clearInvalid isn't called
  // during construction. The type is written out because TypeScript can't infer it in such a
  // circle.
  const field: vyrAmountField = new vyrAmountField({ itemId: 'AMOUNT', xtype: 'vyr-amountfield', model, fm } as unknown as DrawnConfig);
  // Forms empty all amounts where one is missing.
  model.registerListener('vyrchange', (_event: string, _name: string, value: string) => value || field.reset());
  // Enters a text and leaves the field, then returns what the screen shows, what the model holds
  // and whether the field is valid.
  const type = (text: string) => {
    const control = field.getFormField();
    control.value = text;
    for (const event of ['input', 'change', 'blur']) control.dispatchEvent(new Event(event));
    return [control.value, model.getValue('AMOUNT'), field.validate()];
  };
  // Grouping and the second decimal place are for the screen; the model holds the bare number.
  expect(type('1,234.5')).toEqual(['1,234.50', '1234.5', true]);
  // Emptying the model makes the listener above reset the field, and still the typed text has to
  // stay there to be corrected.
  expect(type('12/50')).toEqual(['12/50', '', false]);
  // To the form's rules nothing was typed, but the user has to correct how it was typed.
  field.markInvalid('Above zero, please.');
  // The message about the unreadable text has to win over the one that the form has just set.
  expect(field.getFormField().getRootNode().textContent).toContain('ERR_INVALID_AMOUNT');
  expect(type('7.')).toEqual(['7.00', '7', true]);
  // Refused by a rule of the form, which says nothing about it.
  expect(type('13')).toEqual(['13.00', '7', false]);
  // The refused 13 left the 7 in the model; a valid amount brings screen and model together again.
  expect(type('14')).toEqual(['14.00', '14', true]);
});

test('in a format with a decimal comma, units keep it however often they are changed', () => {
  // In this format dots separate the groups and a comma the decimals.
  preferences.setPreferences({ AMOUNT: 'EURO' });
  const model = new FormModel({ preData: { UNITS: '1000.125' } });
  const fm = { handlerEvent: () => {}, clearInvalid: () => field.clearInvalid() };
  const field: vyrNumberField = new vyrNumberField({ itemId: 'UNITS', xtype: 'vyr-numberfield', model, fm } as unknown as DrawnConfig);
  const control = field.getFormField();
  expect(control.value).toBe('1.000,125');
  // Leaves 20,125 in the field, which has to be read as 20.125 and not as twenty thousand.
  control.value = control.value.replace('1.000', '20');
  control.dispatchEvent(new Event('change'));
  expect(model.getValue('UNITS')).toBe('20.125');
});
