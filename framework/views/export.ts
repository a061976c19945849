import type { Params } from '../binding';
import type { GridState } from './grid-state';
import type { ListSource } from './list-data';
import type { ViewMetadata } from './metadata';

export type ExportFormat = 'XLS' | 'PDF' | 'CSV' | 'RTF' | 'MT940' | 'VARPT';

/** Parameters that say where the list stands, or how its rows travel. The file doesn't depend on them. */
const isAboutPage = /^(__LISTVIEW_REQUEST|INPUT_PRODUCT|LAYOUT_ID|WORKSPACE_ID|forceCallbacks|REFRESH_DATA)$/;

/** What the export asks a view about its rows and columns. */
export interface Exportable {
  source?: ListSource;
  getState?(): GridState;
}

/** What the bank needs to write the view into a file as the user sees it: in this order, in a form that a new window posts. */
export function exportFields(format: ExportFormat, widgetId: string, md: ViewMetadata, { source, getState }: Exportable = {}): Params {
  const asked = source?.params() ?? {};
  const columns = getState?.()._colProperties;
  const fixed: Params = {
    PAGE_CODE_TYPE: 'VDF_CODE',
    PRODUCT_NAME: asked.PRODUCT_NAME ?? md.PRODUCT_CODE ?? 'CUSER',
    INPUT_SUB_PRODUCT: asked.INPUT_SUB_PRODUCT ?? md.SUB_PRODUCT_CODE ?? 'CUSER',
    INPUT_FUNCTION_CODE: asked.INPUT_FUNCTION_CODE ?? md.FUNCTION_CODE ?? 'VSBLTY',
    INPUT_ACTION: 'EXPORT_ACTION',
    GROUP_HEADER_REQD: (!source && md.FLD_GROUP_HEADER_REQD) || 'N',
    EXPORT_FORMAT: format,
    WIDGET_ID: widgetId,
    VIEW_ID: md.VIEW_ID,
    CURRENCY_CD: asked.CURRENCY_CD ?? '',
  };
  return {
    ...fixed,
    // Filters and order, and what the form around the list asks for, such as a period or an account.
    ...Object.fromEntries(Object.entries(asked).filter(([name]) => !Object.hasOwn(fixed, name) && !isAboutPage.test(name))),
    ...(columns && { COLUMN_PROPERTIES: JSON.stringify(columns) }),
    WID_BUNDLE_KEY: md.FLD_BUNDLE_KEY,
  };
}
