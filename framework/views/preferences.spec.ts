/*
 * Takes a view's settings from the bank's metadata to the record that is saved, and a save from
 * the request to the page's memory of views. The second test plays the bank's answers through
 * mocks of the two request modules; its cases share these mocks and TMM, and each sets them anew
 * before it sends.
 */
import { expect, test, vi } from 'vitest';
import type { Submission } from '../forms/submission';
import { TMM } from './model';
import { sendPreferences, ViewPreferences } from './preferences';

/**
 * Vitest lifts vi.mock above the imports, so the mocks that its factories return must be lifted
 * too.
 */
const { ajax, submitOnce } = vi.hoisted(() => ({ ajax: vi.fn(), submitOnce: vi.fn() }));
vi.mock('../core/request', () => ({ ajax }));
vi.mock('../forms/submission', () => ({ submitOnce }));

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
  // The account groups leave the filters for ACCOUNT_GRP, so the STATUS filter, second in the
  // metadata, is numbered FILTER1. BALANCE is among the columns despite its FLD_VISIBLE_IND of N,
  // because it is mandatory.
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

test.each([{}, { VIEW_ID: null }, { VIEW_ID: '' }])(
  'a new view is offered at once where the bank answers %o in place of its ID',
  async (named) => {
    const PREF_ACTION = 'PREF_SAVE_NEW_ACTION';
    submitOnce.mockImplementation(({ answered }: Submission) => answered({ SUCCESS: 'Y', PREF_ACTION, VIEW_DISPLAY_NM: 'Mine', ...named }));
    const VIEWS_LIST = [{ VIEW_ID: 'U7', VIEW_DISPLAY_NM: 'Mine', OD_USER_NO: '7', OD_GCIF: '7' }];
    ajax.mockImplementation(({ success }) => success({ response: { value: { VIEWS_LIST } } }));
    TMM.setViews('W', { VIEW_MD: { VIEW_ID: 'V' } });
    // A missing, null or empty ID is falsy, so each case asks for the header, where the name Mine
    // leads to U7.
    const { confirm } = await sendPreferences(PREF_ACTION, 'W', { VIEW_ID: 'V', SYSTEM_VIEW_ID: 'V' }, { VIEW_NAME: 'Mine' });
    // The new view enters TMM only through confirm, so this call must come before the list is
    // read.
    expect(confirm!().VIEW_ID).toBe('U7');
    expect(TMM.getViewsList('W')).toMatchObject([{ VIEW_ID: 'U7' }]);
  },
);
