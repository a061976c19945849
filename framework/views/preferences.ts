import type { Params } from '../binding';
import { frameworkText } from '../core/bundles';
import { ajax, type ControllerReply } from '../core/request';
import { addLevel, moveLevel } from './group-order';
import type { AccountGroup, ColumnRecord, ViewMetadata } from './metadata';
import { TMM } from './model';

// A view that the user shapes: which columns, in which order, grouped, filtered and sorted how. The bank keeps it.

const framework = {
  PAGE_CODE_TYPE: 'VDF_CODE', PRODUCT_NAME: 'CUSER', INPUT_SUB_PRODUCT: 'CUSER', INPUT_FUNCTION_CODE: 'VSBLTY', __LISTVIEW_REQUEST: 'Y',
};
type Action = 'PREF_SAVE_ACTION' | 'PREF_SAVE_NEW_ACTION' | 'PREF_DELETE_ACTION';

/** Shows only while the rows are grouped by the account's number, and can't be left out then. */
const endOfDay = 'PRIOR_DAY_EOD_DATE';
const accountNumber = 'ACCT_NBR';
export const accountGroup = 'ACC_GR_NAME';
const isYes = (flag: unknown): boolean => flag === 'Y';

export interface PreferenceColumn {
  key: string;
  label: string;
  isShown: boolean;
  isLocked: boolean;
  canMove: boolean;
}

const columnsOf = ({ FLD_COLUMN_LIST = [] }: ViewMetadata): ColumnRecord[] => FLD_COLUMN_LIST.filter(({ FLD_COLUMN_DISPLAY_NAME_KEY: key }) => key !== 'CONTEXT');
const keyOf = ({ FLD_COLUMN_DISPLAY_NAME_KEY: key = '' }: ColumnRecord): string => key;
const isEquivalent = ({ FLD_DATA_TYPE }: ColumnRecord): boolean => FLD_DATA_TYPE === 'eqccy';

/** The settings of one view, as the dialog shows and changes them. */
export class ViewPreferences {
  readonly columns: PreferenceColumn[];
  /** Keys of the columns that the rows are grouped by. */
  levels: readonly string[];
  /** IDs of the account groups that the view shows. */
  accounts: string[];
  private readonly positions: Record<string, string>;
  private readonly records: ColumnRecord[];

  constructor(readonly md: ViewMetadata, readonly groups: readonly AccountGroup[]) {
    this.records = columnsOf(md);
    this.positions = Object.fromEntries(this.records.map((record) => [keyOf(record), String(record.FLD_REL_POS_IN_GROUP ?? '')]));
    const offered = this.records.filter((record) => record.FLD_HIDDEN_IND === 'N' || keyOf(record) === endOfDay);
    this.columns = offered.map((record) => ({
      key: isEquivalent(record) ? keyOf(record) : keyOf(record).replace(/_PLUS$/, ''),
      label: frameworkText(`LBL_${keyOf(record)}${isEquivalent(record) ? '_CCY' : ''}`),
      isShown: isYes(record.FLD_VISIBLE_IND) || isYes(record.FLD_MANDATORY_IND),
      isLocked: isYes(record.FLD_MANDATORY_IND),
      canMove: !isYes(record.FLD_POSITION_FIXED_IND),
    }));
    this.levels = this.records.filter(({ FLD_GROUPED_IND }) => isYes(FLD_GROUPED_IND))
      .toSorted((one, other) => Number(one.FLD_POS_IN_GROUP) - Number(other.FLD_POS_IN_GROUP)).map(keyOf);
    const filters = (md.FILTERS ?? []) as { FLD_COLUMN_ID: string; FLD_FILTER_VALUES: string[] }[];
    this.accounts = filters.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === 'ACC_GR_ID')?.FLD_FILTER_VALUES ?? ['-1'];
    this.followGroups();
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

  private followGroups(): void {
    const column = this.columns.find(({ key }) => key === endOfDay);
    if (column) column.isShown = column.isLocked = this.levels.includes(accountNumber);
  }

  /** What the bank keeps of it. */
  toRecord(fields: Params): Params {
    const shown = this.columns.filter(({ isShown }) => isShown);
    return {
      ...fields,
      GROUP_BY: this.levels.join(),
      ACCOUNT_GRP: this.accounts.join(),
      MULTI_SELECT: this.md.FLD_COL_ORDER_IND === 'N' ? '' : shown.filter(({ canMove }) => canMove).map(({ key }) => key).join(),
      COLUMNS_GROUP: shown.map(({ key }) => key).join(),
      VIEW_NAME: fields.VIEW_NAME ?? this.md.VIEW_DISPLAY_NM,
    };
  }
}

export interface PreferenceReply extends ControllerReply {
  SUCCESS?: string;
  ERR_CODE?: string;
  PREF_ACTION?: string;
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
}

/** Saves or deletes a view. The page's memory of views follows once the user has read the answer: call `confirm` then. */
export function sendPreferences(action: Action, widgetId: string, md: ViewMetadata, record?: Params): Promise<{ title: string; message: string; confirm?(): void }> {
  const data = record && { PARENT_VIEW_ID: md.SYSTEM_VIEW_ID, JSON_DATA: JSON.stringify(record), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' };
  return new Promise((resolve) => {
    ajax<PreferenceReply>({
      params: { ...framework, INPUT_ACTION: action, WIDGET_ID: widgetId, VIEW_ID: md.VIEW_ID, ...data },
      success: (reply) => {
        const error = [reply?.ERR_MESS ?? reply?.response?.VALIDATION_ERROR ?? frameworkText('SYSERROR')].flat().join(' ');
        if (!reply?.SUCCESS) return resolve({ title: frameworkText('LBL_ERROR'), message: error });
        const message = frameworkText(`LBL_${reply.PREF_ACTION}`).replace('{0}', reply.VIEW_DISPLAY_NM ?? '');
        resolve({ title: frameworkText('LBL_CONFIRMATION'), message, confirm: () => TMM.widgetPrfChanged({ WIDGET_ID: widgetId, VIEW_ID: md.VIEW_ID, ...reply }) });
      },
      failure: () => resolve({ title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') }),
    });
  });
}
