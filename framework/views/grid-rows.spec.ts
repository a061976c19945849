import { expect, test } from 'vitest';
import type { Row } from '../binding';
import { GridRows } from './grid-rows';
import type { ListSource } from './list-data';
import { idOf } from './row-ids';

test('two equal payments stay two when the page groups them', async () => {
  const rows = [{ TO: 'Rent' }, { TO: 'Rent' }];
  const source = { md: { FLD_GROUPING_COLUMNS: ['TO'] }, all: async () => ({ rows }) } as unknown as ListSource;
  const [group] = (await new GridRows(source, 'here').top(0)).rows;
  expect(new Set((group.CHILD as Row[]).map(idOf)).size).toBe(2);
});
