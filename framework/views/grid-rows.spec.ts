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
  const inner = { GRP_HEADER: 'KIND::::Rent', CHILD: [{ TO: 'Landlord' }, { TO: 'Landlord' }] };
  const page = async () => ({ rows: [{ GRP_HEADER: 'CCY::::EUR', CHILD: [inner] }], additionalData: {}, total: 1 });
  const reader = new GridRows({ md: {}, perPage: 10, page } as unknown as ListSource, 'bank');
  const [outer] = (await reader.top(0)).rows;
  const [group] = (await reader.under(outer, 0)).rows;
  expect(group).toMatchObject({ GRP_VALUES: ['EUR', 'Rent'], HAS_ROWS: true });
  expect(new Set((await reader.under(group, 0)).rows.map(idOf)).size).toBe(2);
});
