// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { fillChoices, readModel, writeField } from './form-fields';

test('fields are written and read by their item IDs', () => {
  const form = document.createElement('div');
  form.innerHTML = `
    <input item_id="NAME" data-input="true">
    <input type="radio" item_id="SIDE" value="L" data-input="true"><input type="radio" item_id="SIDE" value="R" data-input="true">
    <input type="checkbox" item_id="URGENT" data-input="true"><input type="checkbox" item_id="KIND" value="K" data-input="true">
    <select item_id="CCY" data-input="true"><option selected>EUR</option></select>`;
  // NOBODY matches no control and is passed over without an error. KIND has a value attribute and
  // is ticked because "K" equals it; URGENT has none, so only "Y" would tick it.
  for (const [id, value] of Object.entries({ NAME: 'x', SIDE: 'R', URGENT: 'N', KIND: 'K', NOBODY: '1' })) writeField(form, id, value);
  expect(readModel(form)).toEqual({ NAME: 'x', SIDE: 'R', KIND: 'K', CCY: 'EUR' });
  fillChoices(form, 'CCY', ['Dollar', 'Dirham'], ['USD', 'AED']);
  // No option has an empty value, so the refilled list has nothing selected and reads as an empty
  // string.
  expect(readModel(form).CCY).toBe('');
  writeField(form, 'CCY', 'AED');
  // Ticking also gives the box the value "Y"; without that attribute a browser would report "on".
  writeField(form, 'URGENT', 'Y');
  writeField(form, 'SIDE', 'L');
  expect(readModel(form)).toEqual({ NAME: 'x', SIDE: 'L', URGENT: 'Y', KIND: 'K', CCY: 'AED' });
});
