/*
 * Checks how item metadata becomes the configs that fields are made with: which mode wins, when an
 * item starts hidden, which class draws it and where its label comes from. The tests of whole
 * items run a real `FormCreator` over one shared `metadata` object, with a manager cut down to the
 * listener's settings and a model. Binding, bundles and preferences are shared state, so they are
 * set before the calls that read them.
 */
import { beforeEach, expect, test } from 'vitest';
import { useBinding } from '../core/binding';
import { setBundles } from '../core/bundles';
import { systemPreferences } from '../core/preferences';
import { createItems, FormCreator, getDisplayNameKey, getMode, startsHidden } from './items';
import { FormModel } from './model';
import type { Choice } from './choices';
import type { Binding } from '../binding';
import type { FormManager } from './manager';

const modes = { global: 'view', ADDRESS: 'edit' };
// An entry for the form's own ID comes before `global`, and a map leaves `editableInd` without
// effect: for PAY, `modes` gives "view" despite the "Y". A map with neither entry falls back to
// the default mode.
test.each([
  ['edit', undefined, { editableInd: 'Y' }],
  ['view', undefined, {}],
  ['edit', 'edit', {}],
  ['view', 'edit', { mode: 'view' }],
  ['edit', modes, { formId: 'ADDRESS' }],
  ['view', modes, { formId: 'PAY', editableInd: 'Y' }],
  ['view', { ADDRESS: 'edit' }, { formId: 'PAY' }],
  ['edit', modes, { formId: 'PAY', mode: 'edit' }],
] as const)('%s: form mode %j, item %j', (expected, mode, item) => {
  expect(getMode(item, mode)).toBe(expected);
});

// `hidden: false` lifts `visibleInd: 'N'` only where the binding hides unmarked items.
test.each([
  [true, { visibleInd: 'N', hidden: false }, false],
  [false, { visibleInd: 'N', hidden: false }, true],
  [true, { hidden: true }, true],
] as const)('at a desk (%s), an item with %j is hidden: %s', (hidesUnmarkedItems, item, isHidden) => {
  useBinding({ hidesUnmarkedItems } as Binding);
  expect(startsHidden(item)).toBe(isHidden);
});

const create = (preInitConfig: object, mode?: string) => {
  // The model has to be there because the creator lists the rows of ROWS in it.
  const manager = { preInitConfig, model: new FormModel() } as unknown as FormManager;
  return new FormCreator({ formId: 'PAY', metadata, manager, mode });
};
const metadata = {
  children: [
    { itemId: 'DAY', itemType: 'DATE', labelAlignType: 'left', itemCls: 'wide' },
    { itemId: 'SET', itemType: 'FIELD-SET', mode: 'edit', children: [{ itemId: 'INNER', itemType: 'DATE' }] },
    { itemId: 'ROWS', itemType: 'FORM', multiInd: true, children: [{ itemId: 'CELL', itemType: 'COMBO' }] },
    { itemId: 'NOTE', itemType: 'vyr-textarea' },
  ],
  additionalData: { DAY: [{ rawKey: 'MIN_DATE', rawValue: '01/02/2027' }], CELL: [{ rawKey: 1, rawValue: 2027 }] as unknown as Choice[] },
};

test('a listener changes this form only, and never the class that draws an item', () => {
  const before = structuredClone(metadata);
  // The kind DATE decides the class, so the listener's `xtype` is dropped while its `hidden` gets
  // through.
  const [day] = create({ DAY: { hidden: true, xtype: 'vyr-evil' } }, 'edit').getFormFields();
  expect(day).toMatchObject({ hidden: true, xtype: 'vyr-datefield', itemCls: 'wide vyr-labelalign-left' });
  expect(day.addData).toEqual(metadata.additionalData.DAY);
  // The label class is appended to `itemCls` on a copy. Written into the metadata, it would pile
  // up with every form made from it.
  expect(metadata).toEqual(before);
});

test('items inside others get their mode, their list, their form and their row', () => {
  const [day, set, rows, note] = create({}, 'view').getFormFields();
  // SET's own "edit" beats the form's "view" and passes down to INNER. NOTE's type isn't in the
  // table and serves as the class name itself, which still has its counterpart for reading.
  expect([day, createItems(set)[0], note].map(({ xtype }) => xtype)).toEqual([
    'vyr-staticdatefield',
    'vyr-datefield',
    'vyr-statictextarea',
  ]);
  expect(rows.xtype).toBe('vyr-lazzyformpanel');
  // CELL's list stands at the form's top level and gets here through the `additionalData` that
  // ROWS hands on.
  const [cell] = createItems(rows, { multiInd: true, multiFormId: 'ROWS', index: 1 });
  expect(cell).toMatchObject({
    xtype: 'vyr-combobox',
    formId: 'ROWS',
    multiFormId: 'ROWS',
    index: 1,
    // The bank may write numbers as such. Fields compare and show texts.
    addData: [{ rawKey: '1', rawValue: '2027' }],
  });
});

beforeEach(() => setBundles({ PELMOR: { LBL_NAME: 'Name' }, PAY: { LBL_CITY: 'City' } }));
// NAME is missing from PAY's bundle and comes from the framework's. A key found nowhere gives no
// label, except under "jqtbs", where it is shown as it stands.
test.each([
  [{ plainLbl: 'As it is', displayNmKey: 'CITY' }, 'As it is'],
  [{ displayNmKey: 'CITY', bundleKey: 'PAY' }, 'City'],
  [{ displayNmKey: 'NAME', bundleKey: 'PAY' }, 'Name'],
  [{ displayNmKey: 'OTHER' }, ''],
  [{ displayNmKey: 'Pay to' }, 'Pay to', 'jqtbs'],
])('the label of %j is "%s"', (item, label, FRAMEWORK = 'jqm') => {
  systemPreferences.setSystemPreferences({ FRAMEWORK });
  expect(getDisplayNameKey(item)).toBe(label);
});
