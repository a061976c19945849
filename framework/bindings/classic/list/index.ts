import type { Params } from '../../../binding';
import { conditionsOf, enteredFor, toFilter, type Condition } from '../../../views/filters';
import type { Column } from '../../../views/columns';
import { readInput, writeInput } from '../../desktop/views/filter-inputs';
import { listView } from '../../responsive/list/list-view';
import { registerLists } from '../../responsive/list/kinds';

/** What a text in the row of filters means; nothing for a column that has only a few values. */
const typed = (column: Column): Condition | undefined =>
  conditionsOf(column).find(({ type }) => ['contains', '=', 'dtEquals'].includes(type));

/** The same list with a box above each column that filters by it. */
class ClassicList extends listView {
  protected override readonly leansBack = true;

  protected override listen(): void {
    super.listen();
    // The focus is on its way to the next box, which must not be replaced before.
    const filter = ({ target }: Event) => void setTimeout(() => this.filterAs(target as HTMLInputElement));
    // When a typed text was carried over into a new box, the browser reports no change there.
    for (const event of ['change', 'focusout']) this.place.addEventListener(event, filter);
  }

  private filterAs(input: HTMLInputElement): void {
    if (input.dataset.action !== 'filter' || !input.isConnected || input.value === input.defaultValue) return;
    // A value that can't be read is refused only once: the user must be able to leave the box.
    input.defaultValue = input.value;
    const column = this.columnOf(input.getAttribute('clmid')!);
    const condition = typed(column)!;
    input.setCustomValidity('');
    const entered = readInput(input);
    if (entered !== undefined)
      this.filterBy(
        column.COL_ID,
        [toFilter(column.COL_ID, condition, [entered])].filter((filter) => filter !== undefined),
      );
  }

  protected override content(): Params {
    const content = super.content();
    const filterRow = (content.headerCols as { COL_ID: string; cssClass: string }[]).map(({ COL_ID, cssClass }) => {
      const column = this.columnOf(COL_ID);
      const condition = typed(column);
      const filter = this.filtersOf(COL_ID).find(({ FLD_FILTER_TYPE }) => FLD_FILTER_TYPE === condition?.type);
      const kind = condition?.operands[0];
      return {
        COL_ID,
        cssClass,
        label: column.LIST_DATA,
        condition: condition?.type,
        kind,
        value: filter && kind ? writeInput(kind, enteredFor(condition, filter)[0]) : '',
      };
    });
    return { ...content, filterRow };
  }
}

registerLists(ClassicList);
