// Fields of forms that stand in the code. Their labels are the texts of their IDs.
import { text, type Codes } from './ask';
import type { ItemMetadata } from '../../framework/forms/items';

export const item = (itemType: string, itemId: string, more: Partial<ItemMetadata> = {}): ItemMetadata => ({ itemId, itemType, ...more });
export const needed = { requiredInd: 'Y' } as const;
/** What can only be read. */
export const readOnly = (...ids: string[]): ItemMetadata[] => ids.map((itemId) => item('STATIC_TEXTAREA', itemId));
export const readDays = (...ids: string[]): ItemMetadata[] => ids.map((itemId) => item('STATIC_DATE', itemId));
export const section = (itemId: string, ...children: ItemMetadata[]) => item('FIELD-SET', itemId, { children });
/** Fields that come and go together. */
export const panel = (itemId: string, ...children: ItemMetadata[]) => item('PANEL', itemId, { displayNmKey: '', children });

/** What the form only carries along. */
export const hidden = (...ids: string[]): ItemMetadata[] => ids.map((itemId) => item('HIDDEN', itemId, { displayNmKey: '' }));
/** One of the bank's lists within the form. */
export const embedded = (widgetId: string, more: Partial<ItemMetadata> = {}) =>
  item('WIDGETPANEL', widgetId, { displayNmKey: '', widgetId, ...more });

/** What the form draws itself: see `vyrexternalplugin`. */
export const drawn = (itemId: string) => item('EXTERNAL_PLUGIN', itemId, { displayNmKey: '' });
/** For amounts: the field that holds their currency, which shows behind them. */
export const inCurrency = (linkedCurrComp: string) => ({ linkedCurrComp, appendCurrencyMode: 'SUFFIX' });

/** What the bundle of a form calls its codes. */
export const wordsOf =
  (bundle: string) =>
  (code: string): string =>
    text(`LBL_${code}`, bundle);
/** A choice among codes, each with a text. */
export const combo = (itemId: string, codes: readonly string[], wordOf: (code: string) => string, more: Partial<ItemMetadata> = {}) =>
  item('COMBO', itemId, { includeSelectInd: 'Y', addData: codes.map((rawKey) => ({ rawKey, rawValue: wordOf(rawKey) })), ...more });

/** Takes a row of one of the bank's lists, which is searched by a column. */
export const listed = (itemId: string, widgetId: string, dsKeyColumnId: string, codes: Omit<Codes, 'page'>): ItemMetadata =>
  item('EDITABLE_LOOKUP', itemId, {
    ...needed,
    widgetId,
    widgetProductCode: codes.product,
    widgetSubProductCode: codes.subProduct,
    widgetFunctionCode: codes.function,
    dsKeyColumnId,
    columnType: 'string',
  });
