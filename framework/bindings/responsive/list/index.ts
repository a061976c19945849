import { registerLists } from './kinds';
import { listView } from './list-view';

/** The order turns with each press on a heading, whichever it is, and the user stays on his page. */
class ResponsiveList extends listView {
  override sortBy(columnId: string, dir = this.source.sort.dir === 'ASC' ? 'DESC' : 'ASC'): void {
    this.source.singleSort(columnId, dir);
    this.beginAnew(true, true);
  }
}

registerLists(ResponsiveList);
