import type { TemplateResult } from 'lit';
import type { Params, Row } from '../binding';
import { PRB } from '../core/bundles';
import { preferences } from '../core/preferences';
import { formatCell, type Cell, type Column } from './columns';
import type { ViewMetadata } from './metadata';

export interface TemplateData {
  md: ViewMetadata;
  columns: readonly Column[];
  rows: readonly Row[];
  /** The first row's place in the whole list. */
  first: number;
  /** Opens the row's menu; nothing for a row without one. */
  menuOf(row: Row): TemplateResult | '';
}

/**
 * What a view's `TEMPLATE_CONFIG` may name. It draws one page of rows. A row's element has `data-item-id="vq-tpl-record"` and its place
 * in the list as `data-row-index`. Inside it, `data-action="true"` reports taps and `data-input="true"` changes as cell clicks,
 * `data-single-click="true"` taps to the widget's own hook; `data-column-id` says which column they are about.
 */
export type ViewTemplate = (data: TemplateData) => TemplateResult;
/**
 * Templates by the name in `TEMPLATE_CONFIG`. One under a widget's ID draws that widget's list on phones, also when its view names none.
 */
export const viewTemplates = new Map<string, ViewTemplate>();

/** The server sends a path, such as "templates&bsol;cards.vqtpl": its file name is the template's name, never an address. */
export const templateName = ({ TEMPLATE_CONFIG: path = '' }: ViewMetadata): string =>
  path
    .replaceAll('&bsol;', '\\')
    .split(/[\\/]/)
    .at(-1)!
    .replace(/\.vqtpl$/, '');

export const usesTemplate = ({ TEMPLATE_ID: id, TEMPLATE_CONFIG: path }: ViewMetadata): boolean => Boolean(id && path) && id !== 'NONE';

/** Why a list is empty: nothing matches the filter, or there is nothing. The view may say it in words of its own, as markup. */
export function noDataMessage(
  { SYSTEM_VIEW_ID = '', FLD_BUNDLE_KEY = '' }: ViewMetadata,
  extraParams: Params = {},
  bundle = FLD_BUNDLE_KEY,
): string {
  const isFiltered = extraParams.IS_FILTER_FORM === true;
  const endings = isFiltered ? ['FILTER_NO_DATA_MSG', 'NO_DATA_MSG'] : ['NO_DATA_MSG'];
  const texts = endings.flatMap((ending) => [PRB.getBundleValue(bundle, `${SYSTEM_VIEW_ID}_${ending}`), PRB.getFWBundleValue(ending)]);
  return texts.find(Boolean) ?? 'NO_DATA_MSG';
}

/** What the bank wants said below a view: in words of the view's own, or those for all. Without a text there is nothing to say. */
export function noteBelow({ SYSTEM_VIEW_ID = '', FLD_BUNDLE_KEY = '', FLD_DETAIL_MSG_IND, FLD_CONTEXT_COLUMN }: ViewMetadata): string {
  const isWanted = FLD_DETAIL_MSG_IND === 'Y' || FLD_CONTEXT_COLUMN === 'Y' || preferences.getStandardNoteReq();
  const note = PRB.getBundleValue(FLD_BUNDLE_KEY, `${SYSTEM_VIEW_ID}_DETAIL_MSG`) ?? PRB.getFWBundleValue('STANDARD_NOTE');
  return (isWanted && note) || '';
}

type FilledColumn = Column & { VALUE: Cell };

/** A row's visible values, without those that the template shows already. */
export const getRowData = (columns: readonly Column[], row: Row, shown: readonly Pick<Column, 'COL_ID'>[] = []): FilledColumn[] =>
  columns
    .filter(({ VISIBLE_IND, COL_ID }) => VISIBLE_IND === 'Y' && !shown.some((column) => column.COL_ID === COL_ID))
    .map((column) => ({ ...column, VALUE: formatCell(column, row) }));

type Nth<Item> = Item & { isModZero: boolean; isModZeroNotFirst: boolean; isLast: boolean };

/** Renders each item; the block learns where in a line of `n` it stands. */
export const everyNth = <Item extends object, Block>(
  items: readonly Item[] | undefined,
  n: number,
  block: (item: Nth<Item>) => Block,
): Block[] =>
  (items ?? []).map((item, index, { length }) => {
    const isModZero = index % n === 0;
    return block({ ...item, isModZero, isModZeroNotFirst: isModZero && index > 0, isLast: index === length - 1 });
  });
