import { expect, test } from 'vitest';
import type { Row } from '../binding';
import { GridRows } from './grid-rows';
import type { ListSource } from './list-data';
import { idOf } from './row-ids';

test('two equal payments stay two when the page groups them', async () => {
  const rows = [{ TO: 'Rent' }, { TO: 'Rent' }];
  const source = { md: { FLD_GROUPING_COLUMNS: ['TO'] }, sort: {}, all: async () => ({ rows }) } as unknown as ListSource;
  const [group] = (await new GridRows(source, 'here').top(0)).rows;
  expect(new Set((group.CHILD as Row[]).map(idOf)).size).toBe(2);
});

test('groups that the bank sends inside others can be opened, and two equal payments in them stay two', async () => {
  // The inner rows come along in CHILD, so under() takes them from there and doesn't ask the
  // source again.
  const inner = { GRP_HEADER: 'KIND::::Rent', CHILD: [{ TO: 'Landlord' }, { TO: 'Landlord' }] };
  const page = async () => ({ rows: [{ GRP_HEADER: 'CCY::::EUR', CHILD: [inner] }], additionalData: {}, total: 1 });
  const reader = new GridRows({ md: {}, perPage: 10, page } as unknown as ListSource, 'bank');
  const [outer] = (await reader.top(0)).rows;
  const [group] = (await reader.under(outer, 0)).rows;
  expect(group).toMatchObject({ GRP_VALUES: ['EUR', 'Rent'], HAS_ROWS: true });
  expect(new Set((await reader.under(group, 0)).rows.map(idOf)).size).toBe(2);
});

test('a page is whole where the bank sends fewer rows at a time, and the list ends where it has no more, whatever it has counted', async () => {
  const held = ['A', 'B', 'C', 'D', 'E', 'F', 'G'].map((TO) => ({ TO }));
  // However many rows are asked for, at most two come. The first page therefore takes three calls:
  // AB, CD, then E with a limit of 1.
  const page = async (start: number, _: object, limit = 5) => {
    const rows = held.slice(start, start + Math.min(limit, 2));
    return { rows, total: 9, counted: 9, next: start + rows.length, additionalData: {} };
  };
  const reader = new GridRows({ md: {}, perPage: 5, page } as unknown as ListSource);
  const read = async (start: number) => {
    const { rows, total } = await reader.top(start);
    return [rows.map(({ TO }) => TO).join(''), total];
  };
  // The second page gets FG and asks again from 7. That answer's next is still 7, so the list ends
  // there and the total drops from 9 to 7.
  expect([await read(0), await read(5)]).toEqual([
    ['ABCDE', 9],
    ['FG', 7],
  ]);
});
