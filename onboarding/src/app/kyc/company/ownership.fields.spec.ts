import { shareholderRows } from './ownership.fields';

test('the shareholders own no more than the whole company, however their shares come about', () => {
  const rows = shareholderRows(3);
  rows.add();
  const [first, second] = rows.controls.map(({ controls }) => controls.shareholder_1);
  const accepted = () => [first.valid, second.valid];
  first.setValue('66.67');
  second.setValue('33.33');
  expect(accepted()).toEqual([true, true]);
  second.setValue('80');
  expect(accepted()).toEqual([false, false]);
  first.setValue('20');
  expect(accepted()).toEqual([true, true]);
  first.setValue('٨٠');
  rows.remove(1);
  expect(first.hasError('total')).toBe(false);
});

test('a second nationality is another than the first, whichever was chosen last', () => {
  const { nationality_2: first, alternate_nationality: second } = shareholderRows(1).at(0).controls;
  second.setValue('LB');
  expect(second.valid).toBe(true);
  first.setValue('LB');
  expect(second.valid).toBe(false);
  first.setValue('AE');
  expect(second.valid).toBe(true);
});
