/*
 * Loads a view through a replaced ajax and checks that the ID in the answer wins over the
 * requested one.
 */
import { expect, test, vi } from 'vitest';
import type { RequestOptions } from '../core/request';
import { loadView } from './view-choice';

/**
 * vi.mock runs before the imports, so its ajax must be hoisted too.
 */
const { ajax } = vi.hoisted(() => ({ ajax: vi.fn() }));
vi.mock('../core/request', () => ({ ajax }));

test('the view that the bank answers with is shown, also in the place of another one', async () => {
  const value = { VIEW_MD: { VIEW_ID: 'BANK' } };
  ajax.mockImplementation((options: RequestOptions<object>) => options.success?.({ response: { value } }, options));
  expect((await loadView('W', 'OWN'))?.VIEW_MD?.VIEW_ID).toBe('BANK');
});
