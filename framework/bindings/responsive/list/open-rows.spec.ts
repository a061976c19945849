import { expect, test } from 'vitest';
import type { GridRows } from '../../../views/grid-rows';
import { OpenRows } from './open-rows';

test('a group that others change while it is read on leaves out none of its rows', async () => {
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
  await open.readMore(group);
  expect(open.rowsIn(group).map(({ id }) => id)).toEqual(list.split(''));
});
