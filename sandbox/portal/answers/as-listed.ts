import { rows } from '../registry';
import { itemsOf, type Call, type FormDefinition } from '../share';
import type { Fields } from '../transactions';
import { localised } from '../words';

/** A form may send only the number of an entry that was looked up. It's replaced by the text that the list showed, which the user knows. */
export function asListed({ children }: FormDefinition, data: Fields, call: Call): Fields {
  const named = itemsOf(children).flatMap(({ itemId, itemType, widgetId, dsKeyColumnId }) => {
    if (itemType !== 'EDITABLE_LOOKUP' || !data[itemId]) return [];
    const listed = localised(rows.get(String(widgetId))?.(call) ?? [], call.user.language) as Fields[];
    const texts = listed.flatMap((row) => [row[itemId], row[String(dsKeyColumnId)]]);
    const found = texts.find((text) => String(text).startsWith(`${data[itemId]}-`));
    return found ? [[itemId, found]] : [];
  });
  return { ...data, ...Object.fromEntries(named) };
}
