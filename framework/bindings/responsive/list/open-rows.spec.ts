/*
 * Checks that reading on in an open group starts over when its total has changed between two
 * reads.
 */
import { expect, test } from 'vitest';
import type { GridRows } from '../../../views/grid-rows';
import { OpenRows } from './open-rows';

test('a group that changes while its next rows are read leaves out none of them', async () => {
  let list = 'abcdefgh';
  const under = async (_: unknown, start: number) => ({
    rows: list
      .slice(start, start + 3)
      .split('')
      .map((id) => ({ id })),
    total: list.length,
  });
  const nothing = () => {};
  const open = new OpenRows({ reader: { under } as unknown as GridRows, asks: nothing, changed: nothing, failed: nothing });
  const group = { GRP_HEADER: 'KIND::::x' };
  await open.readMore(group);
  list = 'adefgh';
  // Reading on from 3 now brings "fgh" and a total of 6 instead of 8; joined to "abc", that would
  // lack "d" and "e".
  await open.readMore(group);
  expect(open.rowsIn(group).map(({ id }) => id)).toEqual(list.split(''));
});
