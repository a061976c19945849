// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { getDefaultFilterParams } from '../../forms/lookup';
import { FormModel } from '../../forms/model';
import { TMM } from '../../views/model';
import { vyrEditableLookup, type LookupField } from './lookup';
import { LookupInWindow } from './lookup-in-window';
import type { DrawnConfig } from './item';
import { useFieldRules } from './rules';

// The test page has no ResizeObserver of its own, so a class whose observe does nothing stands in
// for it before a field is built.
vi.stubGlobal(
  'ResizeObserver',
  class {
    observe() {}
  },
);
// The shared rules are undefined until this call, so it runs before the tests draw their fields.
useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });

/**
 * Builds a field whose model already holds Payroll, so each test begins with that text as the
 * picked one. clearInvalid reads field only when it is called: during the constructor the constant
 * has no value yet, and the call would throw.
 */
function draw<Field extends LookupField>(Kind: new (config: DrawnConfig) => Field) {
  const model = new FormModel({ preData: { FROM: 'Payroll' } });
  const fm = { cardFields: [], newCardFields: [], handlerEvent: () => {}, clearInvalid: () => field.clearInvalid() };
  const field: Field = new Kind({
    itemId: 'FROM',
    xtype: 'vyr-editablelookup',
    editableInd: 'Y',
    dsKeyColumnId: 'NAME',
    model,
    fm,
  } as unknown as DrawnConfig);
  // While a test types, the field would ask a bank.
  vi.spyOn(field['lookup'], 'search').mockReturnValue();
  const control = field.getFormField() as HTMLInputElement;
  // Setting value from a script fires no events, so the three that a user's typing would cause are
  // sent by hand. The answer is a pair: whether the field is valid, and whether its text names no
  // chosen record.
  const type = (text: string) => {
    control.value = text;
    for (const event of ['input', 'change', 'blur']) control.dispatchEvent(new Event(event));
    return [field.validate(), field.isMisread];
  };
  return { field, control, type };
}

// Enter asks for Blue, then the text becomes Rosa Blum. The first answer arrives for a text that
// is gone, so find drops it and the box keeps Rosa Blum. The second Enter asks for the text that
// still stands, so its single record is taken.
test('the only match for a text is not taken once the box says something else', () => {
  const { field, control, type } = draw(LookupInWindow);
  const search = vi.spyOn(field['lookup'], 'search').mockReturnValue();
  // The bank may send a single record without a list around it, or a count.
  const answered = () => {
    field['lookup'].processResponse({ response: { value: { ALL_RECORDS: { NAME: 'Blue Harbour' } } } });
    // The second argument of the latest search is the callback that find wrapped in its check of
    // the box.
    search.mock.lastCall![1]();
    return control.value;
  };
  type('Blue');
  control.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  type('Rosa Blum');
  expect(answered()).toBe('Rosa Blum');
  control.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(answered()).toBe('Blue Harbour');
});

// The view is stored beforehand, so withCodes gets its metadata without a request and copies the
// three codes into the config, from which the default parameters are read.
test('a list is asked for with its own codes where the field has none', () => {
  TMM.setViews('PAYEES', { VIEW_MD: { VIEW_ID: 'PAYEES', PRODUCT_CODE: 'PAYMNT', SUB_PRODUCT_CODE: 'BENE', FUNCTION_CODE: 'VIEW' } });
  const { field, control } = draw(LookupInWindow);
  field.config.widgetId = 'PAYEES';
  const search = vi.spyOn(field['lookup'], 'search').mockReturnValue();
  control.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(search).toHaveBeenCalled();
  expect(getDefaultFilterParams(field.config)).toMatchObject({
    PRODUCT_NAME: 'PAYMNT',
    INPUT_SUB_PRODUCT: 'BENE',
    INPUT_FUNCTION_CODE: 'VIEW',
  });
});

test('when the bank refuses a search, the user reads why, and not that nothing matches', () => {
  for (const Kind of [LookupInWindow, vyrEditableLookup]) {
    const { field, control } = draw<LookupField>(Kind);
    control.value = 'Tax';
    // The list kind shows an answer only while its box is the active element, and a box must be in
    // the document to take the focus.
    document.body.replaceChildren(field['element']);
    control.focus();
    vi.spyOn(field['lookup'], 'search').mockImplementation((_, show) => {
      field['lookup'].processResponse({ success: 'false', ERR_MESS: 'Closed until 8.' });
      show();
    });
    // Enter starts the search of the window kind, the down arrow that of the list kind.
    control.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    control.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown' }));
    expect(field['element'].textContent).toContain('Closed until 8.');
  }
});

// Typing Main clears the picked text, so typing Payroll again is refused although the name is the
// same. The single record of the answer is then taken and counts. After a reset the name alone is
// refused once more, while an empty box is fine.
test('only a record that was chosen counts, not its name', () => {
  const { field, type } = draw(vyrEditableLookup);
  const taken = [true, false];
  const refused = [false, true];
  expect([field.validate(), field.isMisread]).toEqual(taken);
  expect(type('Main')).toEqual(refused);
  expect(type('Payroll')).toEqual(refused);
  field.processResponse({ response: { value: { TOTAL_COUNT: 1, ALL_RECORDS: [{ NAME: 'Payroll' }] } } });
  expect([field.validate(), field.isMisread]).toEqual(taken);
  field.reset();
  expect(type('Payroll')).toEqual(refused);
  expect(type('')).toEqual(taken);
});

test('a lookup of cards names the cards that it offers, and may take the number of a new one', () => {
  const { field, type } = draw(vyrEditableLookup);
  // The field looks into these lists at each use, so they may be filled after it was built.
  Object.assign(field.config.fm, { cardFields: ['FROM'], newCardFields: ['FROM'] });
  const rows = ['Omar', 'Fuel'].map((ALIAS_NAME) => ({ ALIAS_NAME, NAME: '5412750000001234' }));
  field.processResponse({ response: { value: { TOTAL_COUNT: 2, ALL_RECORDS: rows } } });
  expect(field['element'].textContent).toMatch(/Omar.*1234\s+Fuel.*1234/);
  expect(type('Omar')).toEqual([false, true]);
  // Arabic digits and spaces are read as a card number, and the model gets it in plain digits.
  expect(type('٥٤١٢ 7500 0000 7777')).toEqual([true, false]);
  expect(field.config.model.getValue('FROM')).toBe('5412750000007777');
});

test('a late answer replaces neither the text that the user is typing nor its record', () => {
  const { field, control } = draw(vyrEditableLookup);
  const told = vi.spyOn(field.config.fm, 'handlerEvent');
  document.body.replaceChildren(field['element']);
  control.focus();
  control.value = 'Tax';
  control.dispatchEvent(new Event('input'));
  // The box keeps Tax, but the picked text is now Main. On leaving the box the two differ, so the
  // pick is dropped, the form's rules are told, and Tax is written to the model without counting
  // as a choice.
  field.setValue('Main');
  expect(control.value).toBe('Tax');
  control.blur();
  expect([control.value, field.validate(), field.config.model.getValue('FROM')]).toEqual(['Tax', false, 'Tax']);
  expect(told).toHaveBeenCalledWith('vyrclearlookup', 'FROM', 'Tax');
});
