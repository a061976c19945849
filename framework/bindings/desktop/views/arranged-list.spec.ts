// @vitest-environment jsdom
import { expect, test } from 'vitest';
import type { Row, ViewConfig } from '../../../binding';
import { MultiView } from '../../../views/multi-view';
import { ArrangedList } from './arranged-list';

/**
 * The least that the abstract class demands. Nothing is drawn or fetched, so the tests see only
 * how the list keeps its arrangement.
 */
class List extends ArrangedList {
  rowAt = () => undefined;
  protected draw(): void {}
  protected restart(): void {}
  isDataAvailable = () => true;
}

test('clearing the filters leaves the one by which the bank makes the view, where users can’t have its column', () => {
  const filter = (FLD_COLUMN_ID: string) => ({ FLD_COLUMN_ID, FLD_FILTER_TYPE: 'in', FLD_FILTER_VALUES: ['A'] });
  const column = { FLD_COLUMN_ID: 'NAME', FLD_CHANNEL_ID: 'A', FLD_VISIBLE_IND: 'Y', FLD_HIDDEN_IND: 'N' };
  // KIND is missing from the columns, so its filter counts as lasting. One filter against one
  // lasting reads as unfiltered; NAME makes it two against one, and clearing goes back to the one.
  const md = { VIEW_ID: 'V', FLD_COLUMN_LIST: [column], FILTERS: [filter('KIND')] };
  const appEvents = new MultiView({ widgetId: 'W' });
  const list = new List({ md, widgetId: 'W', appEvents, extraParams: {} } as unknown as ViewConfig);
  expect(list.isFiltered).toBe(false);
  list.filterBy('NAME', [filter('NAME')]);
  expect(list.isFiltered).toBe(true);
  list.clearFilters();
  expect(list.source.filters.columns).toEqual([filter('KIND')]);
});

test('a property reads as the column that it names, also where the bank describes nothing else', () => {
  const column = { FLD_COLUMN_ID: 'BALANCE', FLD_COLUMN_DISPLAY_NAME_KEY: 'Balance', FLD_DATA_TYPE: 'amount', FLD_CHANNEL_ID: 'A' };
  const md = { VIEW_ID: 'V', FLD_VIEW_TYPE: 'PROPERTY', FLD_COLUMN_LIST: [column] };
  const appEvents = new MultiView({ widgetId: 'W' });
  const list = new List({ md, widgetId: 'W', appEvents, extraParams: {} } as unknown as ViewConfig);
  // Reads a row as the user sees it, cell by cell in the order of the columns on show.
  const read = (row: Row) => list.shownPlaces.map(({ id }) => list.cellOf(list.columnOf(id), row).text);
  // BALANCE is the ID of a described column, so its title replaces the name and its type "amount"
  // formats the value. "Opened by" matches no column, and both texts stay as they came.
  expect(read({ PARTICULARS: 'BALANCE', VALUE: '1200.5' })).toEqual(['Balance', '1,200.50']);
  expect(read({ PARTICULARS: 'Opened by', VALUE: 'post' })).toEqual(['Opened by', 'post']);
});
