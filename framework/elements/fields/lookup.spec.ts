// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { FormModel } from '../../forms/model';
import { vyrEditableLookup } from './lookup';
import type { DrawnConfig } from './item';
import { useFieldRules } from './rules';

test('only a record that was chosen counts, not its name', () => {
  vi.stubGlobal('ResizeObserver', class { observe() {} });
  useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });
  const model = new FormModel({ preData: { FROM: 'Payroll' } });
  const fm = { cardFields: [], handlerEvent: () => {}, clearInvalid: () => field.clearInvalid() };
  const field: vyrEditableLookup = new vyrEditableLookup({
    itemId: 'FROM', xtype: 'vyr-editablelookup', editableInd: 'Y', dsKeyColumnId: 'NAME', model, fm,
  } as unknown as DrawnConfig);
  const type = (text: string) => {
    const control = field.getFormField() as HTMLInputElement;
    control.value = text;
    for (const event of ['input', 'change', 'blur']) control.dispatchEvent(new Event(event));
    return [field.validate(), field.isMisread];
  };
  const taken = [true, false];
  const refused = [false, true];
  expect([field.validate(), field.isMisread]).toEqual(taken);
  expect(type('Main')).toEqual(refused);
  expect(type('Payroll')).toEqual(refused);
  field.processResponse({ response: { value: { TOTAL_COUNT: 1, ALL_RECORDS: [{ NAME: 'Payroll' }] } } } as never);
  expect([field.validate(), field.isMisread]).toEqual(taken);
  field.reset();
  expect(type('Payroll')).toEqual(refused);
  expect(type('')).toEqual(taken);
});
