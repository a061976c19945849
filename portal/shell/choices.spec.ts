/*
 * Runs a two-level `cascade` in a real form window over three fixed rows, and checks which keys
 * each list is offered as choices are made and changed.
 */
import { expect, test } from 'vitest';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { screen } from '../../framework/forms/test-binding';
import { cascade, type Level } from './choices';
import { defineWindow } from './window';

/**
 * B1 stands in two rows, so the first list shows that a repeated key is offered once.
 */
const rows = [
  { BRANCH: 'B1', BRANCH_NAME: 'Main', CCY: 'EUR' },
  { BRANCH: 'B1', BRANCH_NAME: 'Main', CCY: 'USD' },
  { BRANCH: 'B2', BRANCH_NAME: 'Port', CCY: 'GBP' },
];
const levels: Level[] = [
  ['BRANCH', 'BRANCH', 'BRANCH_NAME'],
  ['CURRENCY', 'CCY'],
];

test('a list offers what is left once those before it are chosen', async () => {
  const { start, on } = cascade(levels, () => rows);
  defineWindow({ formId: 'RATES', title: 'Rates', bar: {}, on, items: levels.map(([itemId]) => ({ itemId, itemType: 'COMBO' })) });
  VYRFORMCONTAINER.getWindow('RATES');
  const offered: Record<string, readonly string[]> = {};
  await expect.poll(() => screen.form.initialized).toBe(true);
  // Records the keys in place of filling the lists; this has to come before `start`, which already
  // offers both levels.
  for (const [field] of levels)
    Object.assign(screen.field(field)!, { updateComboRawStore: (keys: string[]) => void (offered[field] = keys) });
  start(screen.form);
  expect(offered).toEqual({ BRANCH: ['B1', 'B2'], CURRENCY: [] });
  screen.type({ BRANCH: 'B1' });
  expect(offered.CURRENCY).toEqual(['EUR', 'USD']);
  // USD exists only under B1: the change to B2 leaves GBP alone on offer and empties the chosen
  // currency.
  screen.type({ CURRENCY: 'USD', BRANCH: 'B2' });
  expect(offered.CURRENCY).toEqual(['GBP']);
  expect(screen.form.model.getValue('CURRENCY')).toBe('');
});
