// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { drawRows } from './rows';

test('an amount is typed in place of a zero, and stays while the rows are drawn anew', () => {
  const row = { AMOUNT: '0.00' };
  const { element, redraw } = drawRows({
    rows: [row],
    none: '',
    columns: [{ id: 'AMOUNT', label: 'You pay', isNumeric: true, edit: (_row, value) => void (row.AMOUNT = value) }],
  });
  document.body.append(element);
  const input = element.querySelector('input')!;
  input.focus();
  // A press into the field sets the caret.
  input.setSelectionRange(0, 0);
  // With the caret at 0, only the click handler can select the text again: "0.00" reads as zero,
  // so all four characters are marked, from 0 to 4.
  input.click();
  expect([input.selectionStart, input.selectionEnd]).toEqual([0, 4]);

  input.value = '10';
  input.dispatchEvent(new Event('input'));
  // The row still holds "0.00", as edit runs only on change; the typed text survives separately
  // until then.
  redraw();
  expect(input.value).toBe('10');
  input.dispatchEvent(new Event('change'));
  input.blur();
  row.AMOUNT = '7.00';
  redraw();
  expect(input.value).toBe('7.00');
});
