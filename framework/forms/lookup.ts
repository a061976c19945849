import { digitsAsStored } from '../../platform/numbers';
import type { Params, Row } from '../binding';
import { frameworkText } from '../core/bundles';
import { entriesOf } from '../core/lists';
import { preferences, systemPreferences } from '../core/preferences';
import { ajax, type ControllerReply } from '../core/request';
import { decode, isString } from '../core/vyr';
import type { ItemConfig } from './items';

interface LookupValue {
  TOTAL_COUNT?: number | string;
  ALL_RECORDS?: Row | Row[];
}
export type LookupReply = ControllerReply<LookupValue>;

export const getDefaultFilterParams = ({ widgetProductCode, widgetSubProductCode, widgetFunctionCode }: ItemConfig): Params => ({
  INPUT_PRODUCT: widgetProductCode,
  PRODUCT_NAME: widgetProductCode,
  INPUT_SUB_PRODUCT: widgetSubProductCode,
  INPUT_FUNCTION_CODE: widgetFunctionCode,
  IS_LOOK_UP: true,
});

/** How the typed text reaches the server, beside what the request says already. */
export type TypedFilter = (params: Params, typed: string, item: ItemConfig) => Params;

const asQuery: TypedFilter = (_, query, { dsKeyColumnId, columnType }) => ({
  query: digitsAsStored(query),
  filterColId: String(dsKeyColumnId ?? ''),
  filterColType: columnType,
});

/** As one more row of the request's filters. */
export function asFilterRow(params: Params, typed: string, { dsKeyColumnId, columnType }: ItemConfig): Params {
  if (!typed.trim() || !dsKeyColumnId) return {};
  const row = Object.keys(params).filter((name) => name.includes('_FIELD')).length + 1;
  return {
    COLUMN_COUNT: row,
    [`FILTER${row}_CONSTRAINT`]: 'contains',
    [`FILTER${row}_VALUE_TXT`]: digitsAsStored(typed),
    [`FILTER${row}_FIELD`]: dsKeyColumnId,
    [`FILTER${row}_TYPE`]: columnType,
    IS_FILTER_FORM: true,
    LOOKUP_FLAG: 'true',
    IS_LOOK_UP: 'true',
  };
}

/** The candidates of an editable lookup, as the server finds them for the typed text. */
export class Lookup {
  recordCount = 0;
  lookupdata: Row[] = [];
  /** Why there are no candidates, where the bank didn't look for any. */
  refusal = '';
  private lastSearch = 0;

  /** `limit`: how many candidates are wanted. */
  constructor(
    private readonly item: ItemConfig,
    private readonly filterBy = asQuery,
    private readonly limit = systemPreferences.getDefaultPagesizeForMobile(),
  ) {}

  /** The column that the lookup shows, filters and writes. */
  get filterColId(): string {
    return String(this.item.dsKeyColumnId ?? '');
  }

  /** `show` runs when the candidates have arrived, but not for a search that a later one has overtaken. */
  search(typed: string, show: () => void): void {
    const search = ++this.lastSearch;
    const { fm, itemId, widgetId } = this.item;
    const params: Params = {
      __LISTVIEW_REQUEST: 'Y',
      PAGE_CODE_TYPE: 'VDF_CODE',
      INPUT_ACTION: 'INIT_DATA_ACTION',
      ...getDefaultFilterParams(this.item),
      WIDGET_ID: widgetId,
      start: 0,
      limit: this.limit,
    };
    if (typed) Object.assign(params, this.filterBy(params, typed, this.item));
    const more = fm.handlerEvent('vyrbeforeload', itemId, params) as Params | false | undefined;
    // Something else must be chosen first, and the form has said so.
    if (more === false) return;
    ajax<LookupReply>({
      params: { ...params, ...more },
      success: (reply) => {
        if (search !== this.lastSearch) return;
        this.processResponse(reply);
        show();
      },
    });
  }

  /** A reply without records gives an empty list. */
  processResponse(reply: LookupReply | string | undefined): void {
    const read = isString(reply) ? decode<LookupReply>(reply) : reply;
    const value = read?.response?.value;
    this.refusal = value ? '' : [read?.ERR_MESS ?? frameworkText('SYSERROR')].flat().join(' ');
    this.lookupdata = entriesOf<Row>(value?.ALL_RECORDS);
    this.recordCount = Number(value?.TOTAL_COUNT ?? this.lookupdata.length);
  }

  /** The only match, where the user wants it taken without seeing the list. */
  getSingleRecord(): Row | undefined {
    return this.recordCount === 1 && !preferences.getLaunchLookupWithOneRecord() ? this.lookupdata[0] : undefined;
  }
}
