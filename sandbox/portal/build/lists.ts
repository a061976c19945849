import type { Answer, MenuNode, Rows, Share, Widget } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';

type ColumnType = 'string' | 'date' | 'amount' | 'eqamt' | 'float' | 'number' | 'percentage';
/** A column is shown in the row, only in its details, or not at all. */
type ColumnPlace = 'row' | 'details' | 'never';
export type Column = [id: string, title: Pair, type?: ColumnType, more?: { place?: ColumnPlace; [field: string]: unknown }];

/** An amount with the currency that another column of the list holds. */
export const currencyFrom = (column: string) => ({ LINKED_SOURCE_CCY: column, FLD_APPEND_CURRENCY_MODE: 'SUFFIX' });

const column = ([id, , type = 'string', { place = 'row', ...more } = {}]: Column, index: number) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: `${id}_TITLE`,
  FLD_DATA_TYPE: type,
  FLD_CHANNEL_ID: 'A',
  FLD_VISIBLE_IND: place === 'never' ? 'N' : 'Y',
  FLD_HIDDEN_IND: place === 'row' ? 'N' : 'Y',
  FLD_SORTABLE_IND: 'Y',
  FLD_POSITION: String(index + 1),
  ...more,
});

interface Menu {
  /** Its label; or more: the form container that it opens, the action that the user must have the right to, a menu of its own. */
  [id: string]: Pair | (Omit<MenuNode, 'id' | 'entries'> & { label: Pair; entries?: Menu });
}

const nodesOf = (menu: Menu): MenuNode[] =>
  Object.entries(menu).map(([id, item]) => ('label' in item ? { ...item, id, entries: item.entries && nodesOf(item.entries) } : { id }));
const labelsOf = (menu: Menu): Record<string, Pair> =>
  Object.assign(
    {},
    ...Object.entries(menu).map(([id, item]) => ('label' in item ? { [id]: item.label, ...labelsOf(item.entries ?? {}) } : { [id]: item })),
  );

/** Items for the rows of a list, also of one that another product owns. */
export const rowMenu = (widget: string, menu: Menu): Share => ({
  rowMenus: { [widget]: nodesOf(menu) },
  texts: { PELMOR: labelsOf(menu) },
});

/** Entries of a workspace's menu on the desktop. */
export const workspaceMenu = (workspaceId: string, menu: Menu): Share => ({
  workspaceMenus: { [workspaceId]: nodesOf(menu) },
  texts: { [workspaceId]: labelsOf(menu) },
});

/** A button below a list, among `FLD_BBAR_BUTTONS`. */
export const barButton = (id: string, label = id) => ({ FLD_BBAR_BTN_ID: id, FLD_BTN_DISPLAY_NM: label, FLD_CHANNEL_ID: '1,5' });

interface ListData {
  widget: string;
  title: Pair;
  columns: Column[];
  rows: Rows;
  /** The list's own product; without one it belongs to the framework. */
  codes?: readonly [product: string, subProduct: string, functionCode: string];
  /** The ID of its system view. */
  view?: string;
  /** LIST, GROUP, CHART and the other kinds. */
  kind?: string;
  /** Items of a row's menu by menu ID. */
  menu?: Menu;
  /** At a desk, what can be done with the whole list beside the usual: by tool ID. */
  tools?: Record<string, Pair>;
  /** Further fields of the view record. */
  more?: Fields;
  additionalData?: Answer;
}

const frameworkCodes = ['CUSER', 'CUSER', 'VSBLTY'] as const;

/** A widget with one view that shows rows: as a list, grouped, as a chart, through a template. */
export function list({
  widget,
  title,
  columns,
  rows,
  codes = frameworkCodes,
  view = `${widget}_VIEW`,
  kind = 'LIST',
  menu = {},
  tools,
  more,
  additionalData,
}: ListData): Share {
  const [PRODUCT_CODE, SUB_PRODUCT_CODE, FUNCTION_CODE] = codes;
  const VIEW_MD: Widget['VIEW_MD'] = {
    VIEW_ID: view,
    SYSTEM_VIEW_ID: view,
    VIEW_DISPLAY_NM: view,
    WIDGET_ID: widget,
    PRODUCT_CODE,
    SUB_PRODUCT_CODE,
    FUNCTION_CODE,
    FLD_VIEW_TYPE: kind,
    // Only lists with groups can be grouped in another way.
    FLD_GROUPED_IND: /^(ADV)?GROUP$/.test(kind) ? 'Y' : 'N',
    FLD_BUNDLE_KEY: widget,
    FLD_RECORDS_PER_PAGE: '10',
    FLD_TOTAL_RESULT_IND: 'Y',
    FLD_TOOLS_LIST: 'refresh,collapse',
    FLD_COLUMN_LIST: columns.map(column),
    ...(tools && { FLD_CUSTOM_TOOLS_LIST: JSON.stringify(Object.keys(tools).map((MENU_ID) => ({ MENU_ID }))) }),
    ...more,
  };
  const labels = Object.fromEntries(columns.map(([id, label]) => [`LBL_${id}_TITLE`, label]));
  return {
    widgets: { [widget]: { VIEW_MD } },
    rowMenus: { [widget]: nodesOf(menu) },
    rows: { [widget]: rows },
    additionalData: additionalData && { [widget]: additionalData },
    texts: { [widget]: { ...labels, ...tools, [view]: title, [widget]: title }, PELMOR: labelsOf(menu) },
  };
}

/** Several widgets in one frame. */
export const multiWidget = (widget: string, title: Pair, layout: string, children: Record<string, Pair>): Share => ({
  widgets: {
    [widget]: {
      MULTI_WIDGET_MD: { LAYOUT: layout, WIDGET_BUNDLE_KEY: widget, WGT_DISPLAY_NM: widget },
      CHILD_WIDGETS: Object.keys(children).map((WIDGET_ID, index) => ({
        WIDGET_ID,
        WIDGET_DISPLAY_NM: words(...children[WIDGET_ID]),
        NO_OF_ROWS: '10',
        POSITION: String(index + 1),
        IS_ENTITLED: 'Y',
        INIT_COLLAPSED: 'N',
      })),
    },
  },
  texts: { [widget]: { [widget]: title } },
});

/** A tab of a workspace and the widgets on it. */
export type Layout = [title: Pair, ...widgets: string[]];

/** `containers` names those of its widgets that hold several. */
export function workspace(id: string, title: Pair, layouts: Layout[], containers: string[] = []): Share {
  const widgetRecord = (WIDGET_ID: string, index: number) => ({
    WIDGET_ID,
    WI_CHANNEL_ID: 'A',
    WGT_TITLE: WIDGET_ID,
    WIDGET_BUNDLE_KEY: WIDGET_ID,
    WGT_HEADER_IND: 'Y',
    VER_NO: '1',
    BLOCK_POSITION: 'CENTER',
    POSITION: String(index + 1),
    RESIZE_IND: 'Y',
    WIDGET_PXL_HT: '',
    APPS_IN_A_ROW: '3',
    DEFAULT_WIDGET_IND: index ? 'N' : 'Y',
    CLOSED_IND: 'N',
    CONTAINER_FLAG: containers.includes(WIDGET_ID) ? 'Y' : 'N',
  });
  const layout = ([, ...widgets]: Layout, index: number) => ({
    LAYOUT_ID: `${id}_${index + 1}`,
    LAYOUT_DISPLAY_NM: `${id}_${index + 1}`,
    LD_CHANNEL_ID: 'A',
    LAYOUT_LAYOUT: 'STACK',
    LAYOUT_PROPORTION: '100',
    CHILD_WIDGETS: widgets.map(widgetRecord),
  });
  const record = {
    WORKSPACE_ID: id,
    WORKSPACE_DISPLAY_NM: id,
    BUNDLE_KEY: id,
    SYSTEM_WORKSPACE_IND: 'Y',
    SYSTEM_WORKSPACE_ID: '',
    CHILD_LAYOUTS: layouts.map(layout),
  };
  const layoutTitles = Object.fromEntries(layouts.map(([label], index) => [`${id}_${index + 1}`, label]));
  return { workspaces: { [id]: record }, texts: { [id]: { [id]: title, ...layoutTitles } } };
}

/** The desktop shows all layouts, with their names where the arrangement has them; the phone only the first ones. */
export function atDesk(share: Share, WORKSPACE_LAYOUT: string, onPhone: number): Share {
  const [[id, record]] = Object.entries(share.workspaces!);
  const { CHILD_LAYOUTS } = record as { CHILD_LAYOUTS: object[] };
  const layouts = CHILD_LAYOUTS.map((layout, index) => (index < onPhone ? layout : { ...layout, LD_CHANNEL_ID: '1' }));
  return { ...share, workspaces: { [id]: { ...record, WORKSPACE_LAYOUT, CHILD_LAYOUTS: layouts } } };
}

/** Phones show such a list in groups, one for each day. */
export const groupedByDay = { TEMPLATE_ID: 'GROUPED', TEMPLATE_CONFIG: 'telvori/UITemplates/{FRAMEWORK}/customGroupingGrid.vqtpl' };

/** Leaves these widgets of a workspace to phones: a desk has menus for the same. */
export function forPhones(share: Share, ...widgets: string[]): Share {
  const [[id, record]] = Object.entries(share.workspaces!);
  const { CHILD_LAYOUTS } = record as { CHILD_LAYOUTS: { CHILD_WIDGETS: { WIDGET_ID: string }[] }[] };
  const placed = CHILD_LAYOUTS.map((layout) => ({
    ...layout,
    CHILD_WIDGETS: layout.CHILD_WIDGETS.map((widget) => (widgets.includes(widget.WIDGET_ID) ? { ...widget, WI_CHANNEL_ID: '5' } : widget)),
  }));
  return { ...share, workspaces: { [id]: { ...record, CHILD_LAYOUTS: placed } } };
}

interface Overview {
  title: Pair;
  left: string[];
  right: string[];
  /** Closed until the user opens them. */
  closed?: string[];
  /** The widgets of the layout that hold several others. */
  containers?: string[];
  /** How wide the columns are, in percent. */
  proportion?: string;
}

/** Puts a layout before the others of a workspace that only the desktop shows: widgets in two columns. */
export function withOverview(share: Share, { title, left, right, closed = [], containers = [], proportion = '60,40' }: Overview): Share {
  const [[id, record]] = Object.entries(share.workspaces!);
  const placed =
    (BLOCK_POSITION: string, CLOSED_IND = 'N') =>
    (WIDGET_ID: string, index: number) => ({
      WIDGET_ID,
      WI_CHANNEL_ID: '1',
      WGT_TITLE: WIDGET_ID,
      WIDGET_BUNDLE_KEY: WIDGET_ID,
      WGT_HEADER_IND: 'Y',
      VER_NO: '1',
      BLOCK_POSITION,
      POSITION: String(index),
      CLOSED_IND,
      CONTAINER_FLAG: containers.includes(WIDGET_ID) ? 'Y' : 'N',
    });
  const overview = {
    LAYOUT_ID: `${id}_OVERVIEW`,
    LAYOUT_DISPLAY_NM: `${id}_OVERVIEW`,
    LD_CHANNEL_ID: '1',
    LAYOUT_PROPORTION: proportion,
    CHILD_WIDGETS: [...left.map(placed('LEFT')), ...right.map(placed('RIGHT')), ...closed.map(placed('', 'Y'))],
  };
  const { CHILD_LAYOUTS } = record as { CHILD_LAYOUTS: object[] };
  return {
    workspaces: { [id]: { ...record, WORKSPACE_LAYOUT: 'TAB', CHILD_LAYOUTS: [overview, ...CHILD_LAYOUTS] } },
    texts: { [id]: { ...share.texts![id], [`${id}_OVERVIEW`]: title } },
  };
}

/** Sets these workspaces apart in the phone's menu. */
export function underHeading(heading: Pair, group: Share[]): Share[] {
  const first = group.findIndex(({ workspaces }) => workspaces);
  return group.map((share, index) => {
    if (!share.workspaces) return share;
    const [[id, record], ...others] = Object.entries(share.workspaces);
    // Each workspace has the heading's text: when the user begins with the one that stands first, another takes its place.
    const texts = Object.keys(share.workspaces).map((name) => [name, { ...share.texts![name], MENU_HEADING: heading }]);
    return {
      ...share,
      workspaces: index === first ? { [id]: { ...record, MENU_HEADING: 'MENU_HEADING' }, ...Object.fromEntries(others) } : share.workspaces,
      texts: { ...share.texts, ...Object.fromEntries(texts) },
    };
  });
}
