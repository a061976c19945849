import type { Params } from '../binding';
import { frameworkText } from '../core/bundles';
import { withoutGaps } from '../core/lists';
import { ajax, type ControllerReply } from '../core/request';
import { submitOnce } from '../forms/submission';
import { firstText, isOffered, MENU_COLUMN, toColumns, type Column } from './columns';
import type { Filter } from './filters';
import { addLevel, moveLevel } from './group-order';
import { groupingOf } from './groups';
import type { AccountGroup, ColumnRecord, ViewMetadata, ViewRecord } from './metadata';
import { TMM } from './model';

// A view that the user shapes: which columns, in which order, grouped, filtered and sorted how. The bank keeps it.

const framework = {
  PAGE_CODE_TYPE: 'VDF_CODE',
  PRODUCT_NAME: 'CUSER',
  INPUT_SUB_PRODUCT: 'CUSER',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  __LISTVIEW_REQUEST: 'Y',
};
export type PreferenceAction = 'PREF_SAVE_ACTION' | 'PREF_SAVE_NEW_ACTION' | 'PREF_DELETE_ACTION';

/** The column of the end-of-day balance's date. It shows only while the rows are grouped by the account's number, and always then. */
const endOfDay = 'PRIOR_DAY_EOD_DATE';
const accountNumber = 'ACCT_NBR';
export const accountGroup = 'ACC_GR_NAME';
const isYes = (flag: unknown): boolean => flag === 'Y';

export interface PreferenceColumn {
  key: string;
  /** Without an ending that only the bank's own columns have. */
  shortKey: string;
  label: string;
  isShown: boolean;
  isLocked: boolean;
  canMove: boolean;
}

const columnsOf = ({ FLD_COLUMN_LIST = [] }: ViewMetadata): ColumnRecord[] =>
  FLD_COLUMN_LIST.filter(({ FLD_COLUMN_DISPLAY_NAME_KEY: key }) => key !== MENU_COLUMN);
const keyOf = ({ FLD_COLUMN_DISPLAY_NAME_KEY: key = '' }: ColumnRecord): string => key;
const isEquivalent = ({ FLD_DATA_TYPE }: ColumnRecord): boolean => FLD_DATA_TYPE === 'eqccy';
export const sortKeyOf = (column: ColumnRecord): string => keyOf(column) + (isEquivalent(column) ? '_CCY' : '');

interface LastColumn {
  PREF_LST_COL_MTHD?: string;
  PREF_LST_COL_MTHD_IND?: string;
}

/** The settings of one view, as the dialog shows and changes them. */
export class ViewPreferences {
  readonly columns: PreferenceColumn[];
  /** Keys of the columns that the rows are grouped by. */
  levels: readonly string[];
  /** IDs of the account groups that the view shows. */
  accounts: string[];
  /** The filters that the view always applies. A place without a filter is a line that the user hasn't filled in. */
  filters: (Filter | undefined)[];
  private readonly positions: Record<string, string>;
  private readonly records: ColumnRecord[];

  /** `onShow`: the columns of the widget as it is drawn. They have the names of their values, which came with the rows. */
  constructor(
    readonly md: ViewMetadata,
    readonly groups: readonly AccountGroup[],
    private readonly onShow: readonly Column[] = [],
  ) {
    this.records = columnsOf(md);
    this.positions = Object.fromEntries(this.records.map((record) => [keyOf(record), String(record.FLD_REL_POS_IN_GROUP ?? '')]));
    const offered = this.records.filter((record) => record.FLD_HIDDEN_IND === 'N' || keyOf(record) === endOfDay);
    this.columns = offered.map((record) => {
      const shortKey = isEquivalent(record) ? keyOf(record) : keyOf(record).replace(/_PLUS$/, '');
      return {
        key: keyOf(record),
        shortKey,
        label: this.labelOf(isEquivalent(record) ? sortKeyOf(record) : shortKey),
        isShown: isYes(record.FLD_VISIBLE_IND) || isYes(record.FLD_MANDATORY_IND),
        isLocked: isYes(record.FLD_MANDATORY_IND),
        canMove: !isYes(record.FLD_POSITION_FIXED_IND),
      };
    });
    this.levels = groupingOf(md).flatMap((id) => this.records.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id).map(keyOf));
    const filters = (md.FILTERS ?? []) as Filter[];
    this.accounts = [...(filters.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === 'ACC_GR_ID')?.FLD_FILTER_VALUES ?? ['-1'])];
    this.filters = filters.filter(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID !== 'ACC_GR_ID');
    this.followGroups();
  }

  labelOf(key: string): string {
    return frameworkText(`LBL_${key}`, firstText(this.md.FLD_BUNDLE_KEY ?? '', `LBL_${key}`, key));
  }

  /** What the view can be filtered by. */
  get filterable(): Column[] {
    return toColumns(this.md.FLD_COLUMN_LIST ?? [], this.md.FLD_BUNDLE_KEY)
      .filter(isOffered)
      .map((column) => ({ ...column, labels: this.onShow.find(({ COL_ID }) => COL_ID === column.COL_ID)?.labels }));
  }

  get groupable(): string[] {
    return this.records.filter((record) => isYes(record.FLD_GROUPABLE_IND) && !this.levels.includes(keyOf(record))).map(keyOf);
  }

  group(key: string): void {
    this.levels = addLevel(this.levels, key, this.positions);
    this.followGroups();
  }

  ungroup(key: string): void {
    if (isYes(this.records.find((record) => keyOf(record) === key)?.FLD_MANDATORY_IND)) return;
    this.levels = this.levels.filter((level) => level !== key);
    this.followGroups();
  }

  moveGroup(key: string, step: -1 | 1): void {
    this.levels = moveLevel(this.levels, key, step, this.positions);
  }

  /** Where the last column stands, if the bank lets the user choose that. */
  get lastColumn(): string | undefined {
    const [{ PREF_LST_COL_MTHD: method, PREF_LST_COL_MTHD_IND: asks }] = [
      ...((this.md.ADDN_PREFS ?? []) as LastColumn[]),
      {} as LastColumn,
    ];
    return method && asks !== 'N' ? method : undefined;
  }

  groupsBy(columnId: string): boolean {
    return this.records.some((record) => record.FLD_COLUMN_ID === columnId && this.levels.includes(keyOf(record)));
  }

  /** The end-of-day date isn't offered without the grouping that it belongs to. */
  isOffered({ key, isLocked }: PreferenceColumn): boolean {
    return key !== endOfDay || isLocked;
  }

  private followGroups(): void {
    const column = this.columns.find(({ key }) => key === endOfDay);
    if (column) column.isShown = column.isLocked = this.groupsBy(accountNumber);
  }

  /** The settings as the bank stores them. */
  toRecord(fields: Params): Params {
    const shown = this.columns.filter(({ isShown }) => isShown);
    const movable = this.md.FLD_COL_ORDER_IND === 'N' ? [] : shown.filter(({ canMove }) => canMove);
    const order = movable.map(({ key }) => key).join();
    return {
      ...fields,
      ...Object.assign({}, ...this.filters.filter((filter) => filter !== undefined).map(filterFields)),
      GROUP_BY: this.levels.join(),
      ACCOUNT_GRP: this.accounts.join(),
      MULTI_SELECT: order,
      COLUMNS_ORDER_COMBO: order,
      COLUMNS_GROUP: shown.map(({ shortKey }) => shortKey).join(),
      VIEW_NAME: fields.VIEW_NAME ?? this.md.VIEW_DISPLAY_NM,
    };
  }
}

function filterFields(
  { FLD_COLUMN_ID, FLD_FILTER_TYPE, FLD_FILTER_VALUES: [text = '', from = '', to = ''] }: Filter,
  index: number,
): Params {
  const name = (part: string) => `FILTER${index + 1}_${part}_PREF_FILTER`;
  return {
    [name('COMBO')]: FLD_COLUMN_ID,
    [name('CONSTRAINT')]: FLD_FILTER_TYPE,
    [name('TEXT')]: text,
    [name('DATE')]: from,
    [name('DATE2')]: to,
  };
}

/** What the bank says about a widget now: the page's memory has the account groups of the widget that came last. */
const askHeader = (widgetId: string): Promise<ViewRecord | undefined> =>
  new Promise((resolve) =>
    ajax<ControllerReply<ViewRecord>>({
      params: { ...framework, INPUT_ACTION: 'INIT_HEADER_ACTION', WIDGET_ID: widgetId },
      success: (reply) => resolve(withoutGaps(reply?.response?.value)),
      failure: () => resolve(undefined),
    }),
  );

export const askAccountGroups = async (widgetId: string): Promise<readonly AccountGroup[]> =>
  (await askHeader(widgetId))?.ACC_GRP_LIST ?? [];

/** A new view's own ID. The bank may have confirmed only its name, which no other view of the widget has. */
async function idOfNew(widgetId: string, name: unknown): Promise<string> {
  const { VIEWS_LIST = [] } = (await askHeader(widgetId)) ?? {};
  return VIEWS_LIST.find((view) => view.VIEW_DISPLAY_NM === name && !TMM.isSystemView(view))?.VIEW_ID ?? '';
}

export interface PreferenceReply extends ControllerReply {
  SUCCESS?: string;
  ERR_CODE?: string;
  PREF_ACTION?: string;
  WIDGET_ID?: string;
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
}

interface PreferenceOutcome {
  title: string;
  message: string;
  /** Only there when the bank has made the change. Call it once the user has read the answer: it updates the page's memory of views. */
  confirm?(): PreferenceReply;
}

/** Saves or deletes a view. */
export function sendPreferences(action: PreferenceAction, widgetId: string, md: ViewMetadata, record?: Params): Promise<PreferenceOutcome> {
  const data = record && {
    PARENT_VIEW_ID: md.SYSTEM_VIEW_ID,
    JSON_DATA: JSON.stringify(record),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  };
  const read = async (reply: PreferenceReply): Promise<PreferenceOutcome> => {
    const error = [reply.ERR_MESS ?? reply.response?.VALIDATION_ERROR ?? frameworkText('SYSERROR')].flat().join(' ');
    if (!reply.SUCCESS) return { title: frameworkText('LBL_ERROR'), message: error };
    const message = frameworkText(`LBL_${reply.PREF_ACTION}`).replace('{0}', () => reply.VIEW_DISPLAY_NM ?? '');
    const isNew = action === 'PREF_SAVE_NEW_ACTION' && !reply.VIEW_ID;
    const result = {
      WIDGET_ID: widgetId,
      SYSTEM_VIEW_ID: md.SYSTEM_VIEW_ID,
      ...reply,
      VIEW_ID: isNew ? await idOfNew(widgetId, record?.VIEW_NAME) : reply.VIEW_ID || md.VIEW_ID,
      IS_DEFAULT_VIEW: String(record?.IS_DEFAULT_VIEW ?? ''),
    };
    const confirm = () => {
      TMM.widgetPrfChanged(result);
      return result;
    };
    return { title: frameworkText('LBL_CONFIRMATION'), message, confirm };
  };
  return new Promise((resolve) =>
    submitOnce({
      params: { ...framework, INPUT_ACTION: action, WIDGET_ID: widgetId, VIEW_ID: md.VIEW_ID, ...data },
      answered: (reply) => resolve(read(reply)),
      lost: () => resolve({ title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') }),
    }),
  );
}
