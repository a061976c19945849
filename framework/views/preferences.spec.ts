import { expect, test } from 'vitest';
import { ViewPreferences } from './preferences';

const column = (id: string, more = {}) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_HIDDEN_IND: 'N',
  FLD_VISIBLE_IND: 'Y',
  FLD_GROUPED_IND: 'N',
  ...more,
});

test('the end-of-day date is offered only in groups by account; a saved view keeps its filters', () => {
  const forBank = { FLD_COLUMN_ID: 'STATUS', FLD_FILTER_TYPE: 'notIn', FLD_FILTER_VALUES: ['CLOSED'] };
  const view = new ViewPreferences(
    {
      VIEW_DISPLAY_NM: 'Mine',
      FILTERS: [{ FLD_COLUMN_ID: 'ACC_GR_ID', FLD_FILTER_TYPE: 'in', FLD_FILTER_VALUES: ['7', '9'] }, forBank],
      FLD_COLUMN_LIST: [
        column('CONTEXT'),
        column('ACCT_NBR', { FLD_COLUMN_DISPLAY_NAME_KEY: 'ACCOUNT', FLD_GROUPABLE_IND: 'Y' }),
        column('BALANCE_PLUS', { FLD_MANDATORY_IND: 'Y', FLD_VISIBLE_IND: 'N' }),
        column('PRIOR_DAY_EOD_DATE', { FLD_HIDDEN_IND: 'Y' }),
      ],
    },
    [],
  );
  const offered = () => view.columns.filter((each) => view.isOffered(each)).map(({ shortKey }) => shortKey);
  expect(offered()).toEqual(['ACCOUNT', 'BALANCE']);
  view.group('ACCOUNT');
  expect(offered()).toContain('PRIOR_DAY_EOD_DATE');
  expect(view.toRecord({})).toMatchObject({
    VIEW_NAME: 'Mine',
    GROUP_BY: 'ACCOUNT',
    ACCOUNT_GRP: '7,9',
    COLUMNS_GROUP: 'ACCOUNT,BALANCE,PRIOR_DAY_EOD_DATE',
    FILTER1_CONSTRAINT_PREF_FILTER: 'notIn',
    FILTER1_TEXT_PREF_FILTER: 'CLOSED',
  });
  view.ungroup('ACCOUNT');
  expect(view.toRecord({}).COLUMNS_GROUP).toBe('ACCOUNT,BALANCE');
});
