import { VMHR, VWEH } from '../../framework/core/registries';

/** What the menu of such a row offers, in a view whose name only the bank knows. */
export function offered(widget: string, data: object): string[] {
  const show = VWEH.getHandler(widget, 'viewchange') as (this: object, viewId: string, definition: object) => void;
  show.call({ itemId: widget }, 'THEIRS', { VIEW_MD: { VIEW_ID: 'THEIRS' } });
  return VMHR.getCondition('THEIRS')!({ data }) ?? [];
}
