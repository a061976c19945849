// The fields of the payment windows, with their texts.
import { text } from '../../shell/ask';
import type { ItemMetadata } from '../../../framework/forms/items';

export const BUNDLE = 'PAYMNT_WINDOWS';
export const say = (key: string): string => text(`LBL_${key}`, BUNDLE);

export const item = (itemType: string, itemId: string, more: Partial<ItemMetadata> = {}): ItemMetadata => ({ itemId, itemType, ...more });
export const needed = { requiredInd: 'Y' } as const;
/** What can only be read. */
export const readOnly = (...ids: string[]): ItemMetadata[] => ids.map((itemId) => item('STATIC_TEXTAREA', itemId));
export const section = (itemId: string, ...children: ItemMetadata[]) => item('FIELD-SET', itemId, { children });
/** Fields that come and go together. */
export const panel = (itemId: string, ...children: ItemMetadata[]) => item('PANEL', itemId, { displayNmKey: '', children });
export const amount = (itemId: string, linkedCurrComp: string) =>
  item('AMOUNT', itemId, { ...needed, linkedCurrComp, integrallength: 13, appendCurrencyMode: 'SUFFIX' });

export const choices = (itemId: string, codes: readonly string[], more: Partial<ItemMetadata> = {}) =>
  item('COMBO', itemId, {
    includeSelectInd: 'Y',
    addData: codes.map((rawKey) => ({ rawKey, rawValue: say(`${itemId}_${rawKey}`) })),
    ...more,
  });
export const frequency = choices('EXEC_FREQ', ['D', 'W', 'M', 'E', 'Q', 'H', 'Y'], needed);
export const purpose = item('TEXTAREA', 'PURPOSE', { maxLength: 140 });
