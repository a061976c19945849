// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { PLCR } from '../../core/component-registry';
import { VFCR } from '../../core/registries';
import { VFR } from '../../forms/definitions';
import { FormManager } from '../../forms/manager';
import { formWrapper } from './form';
import { useFieldRules } from './rules';
import { vyrLazzyFormPanel } from './rows';
import { vyrTextField } from './text';

// The types must be registered before the form is built from its stored definition. DEAL comes as
// a plain text instead of a list, and still has to fill the one row.
test('a stored form with a single row shows it whole, also where the bank puts no list around its values', async () => {
  useFieldRules({ sync: {}, cover: () => ({ update: () => {}, close: () => {} }) });
  VFCR.registerFormCmp({ COMP_TYPE: 'vyr-textfield' }, vyrTextField);
  VFCR.registerFormCmp({ COMP_TYPE: 'vyr-lazzyformpanel' }, vyrLazzyFormPanel);
  PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, formWrapper);
  const children = [{ itemId: 'DEAL', itemType: 'TEXT' }];
  VFR.addFormDef('PAY', { children: [{ itemId: 'DEALS', itemType: 'FORM', multiInd: true, children }] });
  const fm = new FormManager({ formId: 'PAY', mode: 'edit', modelData: { DEALS: { DEAL: 'FX-100' } } });
  fm.getFormView();
  await fm.open();
  // The panel and its items are looked up at each call, because the list of rows is replaced when
  // rows change.
  const deals = () => (fm.findField('DEALS') as vyrLazzyFormPanel).items.map(({ items }) => items[0].getValue?.());
  expect(deals()).toEqual(['FX-100']);
  fm.model.applyModelData({ DEALS: { DEAL: 'FX-200' } });
  expect(deals()).toEqual(['FX-200']);
  // The new row has index 1 and gets FX-300. Removing row 0 takes FX-200 away, so FX-300 moves to
  // the first place.
  fm.addNext('DEALS');
  fm.model.setValue('DEAL', 'FX-300', false, 1, 'DEALS');
  fm.removeAt(0, 'DEALS');
  expect(fm.getModelData().DEALS).toEqual({ DEAL: ['FX-300'] });
});
