/*
 * Runs ReadAhead on a mocked list of 1000 rows, 100 a page, to see which pages it reads.
 */
import { expect, test, vi } from 'vitest';
import { ReadAhead } from './read-ahead';

const pageOf = (page: number) => ({ rows: [{ page }], total: 1000, additionalData: {} });

test('the next page is read ahead; a page that was only scrolled past is never read', async () => {
  const read = vi.fn(async (page: number) => pageOf(page));
  const pages = new ReadAhead(read, 100, (page) => page !== 7);
  await pages.begin();
  expect(pages.take(0)).toEqual(pageOf(0));
  await vi.waitFor(() => expect(read).toHaveBeenCalledWith(1));
  // The finished page replaces its promise in `held` only after the read resolves; before that,
  // take(1) would give the promise.
  await Promise.resolve();
  expect(pages.take(1)).toEqual(pageOf(1));
  expect(await pages.take(7)).toBeUndefined();
  expect(await pages.take(9)).toEqual(pageOf(9));
  expect(read).not.toHaveBeenCalledWith(7);
});

test('a page that failed is read again', async () => {
  // Only the first read fails; `ask` then forgets the page, so the second take reads it anew.
  const read = vi.fn(async (page: number) => pageOf(page)).mockRejectedValueOnce(new Error());
  const pages = new ReadAhead(read, 100, () => true);
  await expect(pages.take(3)).rejects.toThrow();
  expect(await pages.take(3)).toEqual(pageOf(3));
});
