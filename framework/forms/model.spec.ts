import { expect, test, vi } from 'vitest';
import { FormModel } from './model';

test('a change by the user raises another event than one by the program, and rows keep their place', () => {
  const vyrappchange = vi.fn();
  const vyrchange = vi.fn();
  const model = new FormModel({ listeners: { vyrappchange, vyrchange } });
  model.setValue('AMOUNT', '1.10', true);
  expect(model.dataChanged).toBe(false);
  model.updateValue('AMOUNT', '7', false, 2, 'ROWS');
  expect(model.md).toEqual({ AMOUNT: '1.10', ROWS: { AMOUNT: [undefined, undefined, '7'] } });
  expect(vyrappchange).toHaveBeenCalledExactlyOnceWith('vyrappchange', 'AMOUNT', '1.10', undefined, undefined);
  expect(vyrchange).toHaveBeenCalledExactlyOnceWith('vyrchange', 'AMOUNT', '7', 2, 'ROWS');
  expect(model.dataChanged).toBe(true);
});

test.each([
  ['merging leaves out empty values', 'applyModelData', false, { A: 'old', B: '2' }],
  ['merging can keep them', 'applyModelData', true, { A: '', B: '2' }],
  ['replacing leaves out empty values', 'setModelData', false, { B: '2' }],
] as const)('%s', (_name, operation, keepEmpty, expected) => {
  const model = new FormModel({ preData: { A: 'old' } });
  model[operation]({ A: '', B: '2' }, false, keepEmpty);
  expect(model.getModelData()).toEqual(expected);
});
