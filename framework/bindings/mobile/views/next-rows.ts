import type { Row } from '../../../binding';
import type { ListPage, ListSource } from '../../../views/list-data';
import { idOf, idsInOrder } from '../../../views/row-ids';

/**
 * The rows that follow those on show, of which the bank had `total`. Others may have come in or gone above since. So the last row on show
 * is read again, and the rows behind it follow: none is left out, and none stands there twice, where it would look like a second payment.
 */
export async function nextRows(
  source: ListSource,
  shown: readonly Row[],
  { total, next }: { total: number; next: number },
): Promise<ListPage> {
  const here = idsInOrder(shown);
  const [last] = shown.slice(-1).map(idOf);
  const page = await source.page(next - 1, {}, source.perPage + 1);
  const come = page.total - total;
  const ids = page.rows.map(idOf);
  // Of several equal rows, the last one on show is the one that has moved down as far as the list has grown.
  const rows = page.rows.slice((ids[come] === last ? come : ids.indexOf(last)) + 1);
  if (rows.length && rows.length < page.rows.length) return { ...page, rows };
  // The last row has gone: all are read anew.
  const fresh = await source.first(next + source.perPage + Math.max(0, come));
  const places = new Map(idsInOrder(fresh.rows).map((id, place) => [id, place]));
  const known = here.findLastIndex((id) => places.has(id));
  const place = places.get(here[known]) ?? -1;
  // The rows on show behind the last known one have gone, or say something else by now.
  return { ...fresh, rows: fresh.rows.slice(Math.max(place + 1, here.length + Math.min(place - known, come))) };
}
