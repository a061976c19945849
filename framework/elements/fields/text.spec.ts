// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { VFVR } from '../../forms/field-sync';
import { FormModel } from '../../forms/model';
import type { DrawnConfig } from './item';
import { useFieldRules } from './rules';
import { vyrPassword, vyrTextField } from './text';

test('a text that a rule writes while the user clicks into the field is replaced by what they type', async () => {
  const field = new vyrTextField({ itemId: 'TO', model: new FormModel({ preData: { TO: '7' } }), fm: {} } as unknown as DrawnConfig);
  document.body.append(field['element']);
  const control = field.getFormField() as HTMLInputElement;
  // Marked means that the selection spans the whole text, so this only tells something while the
  // field isn't empty: there 0 - 0 === 0 would pass as well.
  const isMarked = () => control.selectionEnd! - control.selectionStart! === control.value.length;
  control.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  // The write comes after the press but before the focus, so the 7 that the user pressed on has
  // gone once the field is entered.
  field.setValue('100021');
  control.focus();
  control.dispatchEvent(new MouseEvent('mouseup', { bubbles: true }));
  await vi.waitFor(() => expect(isMarked()).toBe(true));
  // An answer that comes later must not take what they type.
  field.setValue('100022');
  expect(isMarked()).toBe(false);
});

test('a late answer neither replaces what is being typed nor mixes with it, and the form learns what stood there in the end', () => {
  useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });
  const model = new FormModel({ preData: { TO: '7' } });
  const field = new vyrTextField({ itemId: 'TO', model, fm: { handlerEvent: () => {}, clearInvalid: () => {} } } as unknown as DrawnConfig);
  // Plays the form's part by handing each change in the model back to the field. Without it the
  // 900 below would never reach setValue, and the check for 12 would prove nothing.
  model.registerListener('vyrappchange', (_event: string, _name: string, value: string) => field.setValue(value));
  document.body.append(field['element']);
  const control = field.getFormField() as HTMLInputElement;
  const type = (text: string) => {
    control.focus();
    control.value = text;
    control.dispatchEvent(new Event('input'));
  };
  type('12');
  model.setValue('TO', '900');
  expect(control.value).toBe('12');
  // As it was before: no browser reports a change.
  type('7');
  // The control shows 7 here while the model holds 900. Leaving the field has to settle it, and
  // what the user typed wins.
  control.blur();
  expect([control.value, model.getValue('TO')]).toEqual(['7', '7']);
  // A field that is hidden or disabled during typing ends the other way round: the 12 is given up,
  // and control and model both show 900.
  for (const close of ['hideItem', 'disable'] as const) {
    type('12');
    model.setValue('TO', '900');
    field[close]();
    control.blur();
    expect([control.value, model.getValue('TO')]).toEqual(['900', '900']);
    // Puts both back to 7, so the second round starts from the same state as the first.
    model.setValue('TO', '7');
  }
});

// Each row holds what is typed, what must arrive and, if needed, a vType. Digits become Latin and
// marks of direction go, but the digit in the Arabic street name stays.
test.each([
  ['٠١٥١ ٥٥٥-٠١٠٠', '0151 555-0100'],
  ['DE۴۴۵', 'DE445'],
  ['\u200e5010 0234', '5010 0234'],
  ['فاتورة \u200e2027-0012', 'فاتورة 2027-0012'],
  ['شارع النيل ٥', 'شارع النيل ٥'],
  ['4111 1111 1111 ١١١١', '4111111111111111', 'NUMERIC'],
  ['AR-٢٠٢٧!', 'AR-2027', 'SIMPLE'],
])('%s reaches the bank as %s', (typed, sent, vType = '') => {
  useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });
  // The first pattern fits every text, so what matters here is the second, which lists the
  // characters that may be typed.
  VFVR.setVtype('SIMPLE', /^/, /[A-Z0-9-]/, '');
  const model = new FormModel({ preData: { TO: '' } });
  const field = new vyrTextField({
    itemId: 'TO',
    vType,
    model,
    fm: { handlerEvent: () => {}, clearInvalid: () => {} },
  } as unknown as DrawnConfig);
  const control = field.getFormField() as HTMLInputElement;
  control.value = typed;
  // A plain Event has no inputType and so counts as typing, not pasting. For the SIMPLE row the
  // digits turn Latin first and then the mask drops the "!", which leaves AR-2027.
  control.dispatchEvent(new Event('input'));
  control.dispatchEvent(new Event('change'));
  expect([control.value, model.getValue('TO')]).toEqual([sent, sent]);
});

// The steps build on each other, because the field remembers between them whether it holds a
// pasted text.
test('a pasted number keeps the characters that can’t be typed, also while the user edits it, until it has none', () => {
  VFVR.setVtype('SIMPLE', /^/, /[A-Z0-9-]/, '');
  const field = new vyrTextField({ itemId: 'TO', vType: 'SIMPLE', model: new FormModel() } as unknown as DrawnConfig);
  const control = field.getFormField() as HTMLInputElement;
  const enter = (text: string, inputType: string) => {
    control.value = text;
    control.dispatchEvent(new InputEvent('input', { inputType }));
    return control.value;
  };
  // Only blanks and a mark of direction would be lost, which isn't a different number, so the
  // masked text is taken.
  expect(enter(' A-٢٧\u200F ', 'insertFromPaste')).toBe('A-27');
  expect(enter('A#٢٧', 'insertFromPaste')).toBe('A#27');
  // This is typed, yet the "#" stays because the paste before it is still held.
  expect(enter('A#271', 'insertText')).toBe('A#271');
  // Masking takes nothing away any more, which ends the exception: the "#" typed next is refused.
  expect(enter('A271', 'deleteContentBackward')).toBe('A271');
  expect(enter('A271#', 'insertText')).toBe('A271');
});

test('a one-time password may be typed in Arabic digits: the bank counts what is wrong', () => {
  const field = new vyrPassword({
    itemId: 'CODE',
    autocomplete: 'one-time-code',
    model: new FormModel(),
    fm: {},
  } as unknown as DrawnConfig);
  const control = field.getFormField() as HTMLInputElement;
  control.value = '١٢٣٤٥٦';
  // No change event follows, so the digits must already be Latin after input alone.
  control.dispatchEvent(new Event('input'));
  expect(field.getValue()).toBe('123456');
});
