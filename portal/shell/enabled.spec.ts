/*
 * Checks that a field's `enabled` condition is applied when a form opens and again after later
 * changes. One small form is defined for all tests, with STREET open only while BY_POST is 'Y';
 * the tests then read STREET's state from the screen.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { get } from './fields';
import { change, isComplete } from './form';
import { openForm, reopen, type Opening } from './open';
import { defineWindow } from './window';

const container = 'PARCEL';
defineWindow({
  formId: container,
  title: 'Parcel',
  bar: {},
  items: ['BY_POST', 'STREET'].map((itemId) => ({ itemId, itemType: 'TEXT' })),
  enabled: { STREET: (fm) => get(fm, 'BY_POST') === 'Y' },
  // Values come without an event here, as those of a stored form may.
  on: { vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, fm.additionalConfig) } },
});
const isOpen = (): boolean => screen.field('STREET')!.enabled;
const show = async (opening: Partial<Opening>): Promise<void> => {
  await openForm({ container, form: container, ...opening });
  await expect.poll(() => screen.form.initialized).toBe(true);
};

test.each<[string, Partial<Opening>, boolean]>([
  ['new', {}, false],
  ['from a row', { set: { BY_POST: 'Y' } }, true],
  ['stored', { extra: { BY_POST: 'Y' } }, true],
])('a form that is %s has its field enabled: %s', async (_, opening, expected) => {
  await show(opening);
  expect(isOpen()).toBe(expected);
});

test('a field is enabled while its condition holds, whoever changes what it depends on, also after "Change"', async () => {
  await show({});
  screen.type({ BY_POST: 'Y' });
  expect(isOpen()).toBe(true);
  // View mode doesn't install the `enabled` rule, so going back to entry must apply it anew to the
  // 'Y' typed before.
  await reopen(screen.form, { mode: 'view' });
  await reopen(screen.form, { mode: undefined });
  await expect.poll(() => screen.form.initialized).toBe(true);
  expect(isOpen()).toBe(true);

  change(screen.form, { set: { STREET: 'Nowhere' }, mark: { STREET: 'There is no such street.' } });
  expect(await isComplete(screen.form)).toBe(false);
  // Disabling STREET also drops its refusal: 'Nowhere' stays in the field, yet the form counts as
  // complete, since nothing wrong in a disabled field holds it back.
  change(screen.form, { set: { BY_POST: 'N' } });
  expect(isOpen()).toBe(false);
  expect(await isComplete(screen.form)).toBe(true);
});
