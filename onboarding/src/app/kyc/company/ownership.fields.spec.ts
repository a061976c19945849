/*
 * Checks the rules by which the shareholders' fields depend on each other and on an answer outside
 * their list. The tests also change the other side of a rule, where a check of the edited control
 * alone would leave an outdated result.
 */
import { FormControl } from '@angular/forms';
import { mustAdmitUsOwners, shareholderRows } from './ownership.fields';

test('the shareholders own no more than the whole company, however their shares come about', () => {
  const rows = shareholderRows(3);
  // The list starts with one row, so this makes two.
  rows.add();
  const [first, second] = rows.controls.map(({ controls }) => controls.shareholder_1);
  const accepted = () => [first.valid, second.valid];
  first.setValue('66.67');
  second.setValue('33.33');
  expect(accepted()).toEqual([true, true]);
  // 66.67 and 80 make 146.67, and both rows are refused, not just the edited one.
  second.setValue('80');
  expect(accepted()).toEqual([false, false]);
  first.setValue('20');
  expect(accepted()).toEqual([true, true]);
  // Eighty in Arabic digits: without the second row's 80, the total cannot exceed the whole.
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

test('nobody denies a US shareholder whom they have listed, also with a second passport', () => {
  const rows = shareholderRows(2);
  const answer = new FormControl('No', { nonNullable: true });
  mustAdmitUsOwners(answer, rows);
  rows.at(0).patchValue({ nationality_2: 'LB', alternate_nationality: 'US' });
  expect(answer.hasError('listed')).toBe(true);
  rows.at(0).patchValue({ alternate_nationality: 'CA' });
  expect(answer.valid).toBe(true);
});
