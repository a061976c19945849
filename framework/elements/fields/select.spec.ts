// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { PLCR } from '../../core/component-registry';
import { VFCR, VFLR } from '../../core/registries';
import { settle } from '../../forms/actions';
import { VFR } from '../../forms/definitions';
import { FormManager } from '../../forms/manager';
import { FormModel } from '../../forms/model';
import { formWrapper } from './form';
import type { DrawnConfig } from './item';
import { useFieldRules } from './rules';
import { vyrComboBox } from './select';

test('a choice that the list lacks is not sent behind its empty entry; lists that are still to come are waited for', async () => {
  useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });
  VFCR.registerFormCmp({ COMP_TYPE: 'vyr-combobox' }, vyrComboBox);
  PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, formWrapper);
  const list = { itemType: 'COMBO', editableInd: 'Y', includeSelectInd: 'Y' } as const;
  // Except for NONE, each field starts out holding RENT, so the outcomes differ by the state of
  // the list or the field alone.
  const names = ['OFFERED', 'GONE', 'LATE', 'NEVER', 'LOCKED', 'HIDDEN', 'NONE'];
  VFR.addFormDef('PAY', { children: names.map((itemId) => ({ ...list, itemId })) });
  const isAnswered = vi.fn(async () => true);
  VFLR.registerListener(
    'PAY',
    class {
      isAnswered = isAnswered;
    },
  );
  const form = new FormManager({
    formId: 'PAY',
    modelData: { ...Object.fromEntries(names.map((name) => [name, 'RENT'])), NONE: 'Select' },
  });
  const chosenAnew = vi.fn();
  form.registerHandler('vyrchange', 'GONE', chosenAnew);
  form.getFormView();
  await form.open();
  // After this line the lists offer GOODS but lack RENT, while NEVER keeps an empty list. The next
  // line gives OFFERED a list that has RENT again.
  for (const name of names) if (name !== 'NEVER') form.updateComboRawStore(name, ['GOODS'], ['Goods']);
  form.updateComboRawStore('OFFERED', ['RENT'], ['Rent']);
  form.setEnabledFields(['LOCKED'], false);
  form.setVisibleFields(['HIDDEN'], false);
  // The first list was provisional: the right one comes with the answers.
  isAnswered.mockImplementationOnce(async () => {
    // This runs while settle waits for the answers. If LATE were judged by its earlier list, its
    // RENT would be dropped too soon.
    form.updateComboRawStore('LATE', ['GOODS', 'RENT'], ['Goods', 'Rent']);
    return true;
  });
  expect(await settle(form)).toBe(true);
  const kept = Object.fromEntries(['OFFERED', 'LATE', 'NEVER', 'LOCKED', 'HIDDEN'].map((name) => [name, 'RENT']));
  // GONE alone is emptied: its list has entries, lacks RENT, and the user could choose. NEVER has
  // no entries to judge by, LOCKED and HIDDEN are out of the user's reach, and the "Select" in
  // NONE counts as no choice.
  expect(form.getModelData()).toEqual({ ...kept, GONE: '', NONE: 'Select' });
  expect(chosenAnew).toHaveBeenCalledOnce();
  expect(isAnswered).toHaveBeenCalledTimes(2);
});

test.each([{ readOnlyInd: 'Y' }, { disabled: true }, { requiredInd: 'Y' }])(
  'a list (%o) makes no other choice of the value from the bank that it lacks',
  (locked) => {
    const model = new FormModel({ preData: { EVERY: 'H' } });
    // The keys are the first letters, W and M, so the model's H matches neither entry.
    const addData = ['Week', 'Month'].map((rawValue) => ({ rawKey: rawValue[0], rawValue }));
    const config = { itemId: 'EVERY', xtype: 'vyr-combobox', ...locked, addData, model, fm: { handlerEvent: () => {} } };
    const field = new vyrComboBox(config as unknown as DrawnConfig);
    // The menu shows no entry while the model keeps H. Falling back to W would change a stored
    // value that nobody touched.
    expect([field.getValue(), model.getValue('EVERY')]).toEqual(['', 'H']);
  },
);
