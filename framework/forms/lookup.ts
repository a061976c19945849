import { preferences, systemPreferences } from '../core/preferences';
import { ajax, type ControllerReply } from '../core/request';
import { decode, isString } from '../core/vyr';
import type { Params, Row } from '../binding';
import type { ItemConfig } from './items';

interface LookupValue {
  TOTAL_COUNT?: number | string;
  ALL_RECORDS?: Row[];
}
export type LookupReply = ControllerReply<LookupValue>;

export const getDefaultFilterParams = ({ widgetProductCode, widgetSubProductCode, widgetFunctionCode }: ItemConfig): Params => ({
  INPUT_PRODUCT: widgetProductCode,
  PRODUCT_NAME: widgetProductCode,
  INPUT_SUB_PRODUCT: widgetSubProductCode,
  INPUT_FUNCTION_CODE: widgetFunctionCode,
  IS_LOOK_UP: true,
});

/** The candidates of an editable lookup, as the server finds them for the typed text. */
export class Lookup {
  recordCount = 0;
  lookupdata: Row[] = [];
  private lastSearch = 0;

  constructor(private readonly item: ItemConfig) {}

  /** The column that the lookup shows, filters and writes. */
  get filterColId(): string {
    return String(this.item.dsKeyColumnId ?? '');
  }

  /** `show` runs when the candidates have arrived, but not for a search that a later one has overtaken. */
  search(typed: string, show: () => void): void {
    const search = ++this.lastSearch;
    const { fm, itemId, widgetId, columnType } = this.item;
    const params: Params = {
      __LISTVIEW_REQUEST: 'Y',
      PAGE_CODE_TYPE: 'VDF_CODE',
      INPUT_ACTION: 'INIT_DATA_ACTION',
      ...getDefaultFilterParams(this.item),
      WIDGET_ID: widgetId,
      start: 0,
      limit: systemPreferences.getDefaultPagesizeForMobile(),
      ...(typed && { query: typed, filterColId: this.filterColId, filterColType: columnType }),
    };
    const more = fm.handlerEvent('vyrbeforeload', itemId, params) as Params | undefined;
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
    const value = (isString(reply) ? decode<LookupReply>(reply) : reply)?.response?.value;
    this.lookupdata = value?.ALL_RECORDS ?? [];
    this.recordCount = Number(value?.TOTAL_COUNT ?? 0);
  }

  /** The only match, where the user wants it taken without seeing the list. */
  getSingleRecord(): Row | undefined {
    return this.recordCount === 1 && !preferences.getLaunchLookupWithOneRecord() ? this.lookupdata[0] : undefined;
  }
}
