import { html, type TemplateResult } from 'lit';
import { frameworkText } from '../../../core/bundles';
import { toDateText } from '../../../forms/formats';
import { isNumeric, type Column } from '../../../views/columns';
import { conditions, type Condition, type Filter, type Operand } from '../../../views/filters';
import { openPopover } from '../menu';

/** What the menu of a column's header shows and changes. */
export interface ColumnMenu {
  column: Column;
  filters: readonly Filter[];
  /** The columns that may be hidden, in their order. */
  columns: readonly { id: string; title: string; isHidden: boolean }[];
  sort(dir: 'ASC' | 'DESC'): void;
  filter(filters: readonly Filter[]): void;
  hide(id: string, isHidden: boolean): void;
}

const conditionsOf = (column: Column): readonly Condition[] => {
  if (column.choices) return conditions.list;
  if (column.DATA_TYPE === 'date') return conditions.date;
  return isNumeric(column) ? conditions.number : conditions.text;
};

/** Dates travel as day/month/year; the page's own fields write them the other way round. */
const turned = (date = ''): string => date.split('/').reverse().join('-');

function field({ column }: ColumnMenu, { type }: Condition, operand: Operand, value = ''): TemplateResult {
  if (operand === 'list') {
    const chosen = value.split(',');
    return html`${column.choices!.map((choice) => html`<label><input type="checkbox" name=${type} value=${choice} ?checked=${chosen.includes(choice)}>${choice}</label>`)}`;
  }
  if (operand === 'yes') return html`<input type="checkbox" name=${type} value="Y" ?checked=${value === 'Y'}>`;
  const kind = { text: 'search', number: 'number', date: 'date' }[operand];
  return html`<input type=${kind} name=${type} step="any" .value=${operand === 'date' ? turned(value) : value}>`;
}

/** Text and number stand first among a filter's values, dates behind. */
const valuesOf = ({ operands }: Condition, values: string[]): string[] =>
  operands[0] === 'date' ? ['', ...values.map((value) => toDateText(new Date(`${value}T00:00`)))] : [values.join()];

function readFilters({ column }: ColumnMenu, form: HTMLFormElement): Filter[] {
  const data = new FormData(form);
  return conditionsOf(column).flatMap((condition) => {
    const values = data.getAll(condition.type).map(String).filter(Boolean);
    const isComplete = values.length >= condition.operands.length;
    return isComplete ? [{ FLD_COLUMN_ID: column.COL_ID, FLD_FILTER_TYPE: condition.type, FLD_FILTER_VALUES: valuesOf(condition, values) }] : [];
  });
}

export function openColumnMenu(menu: ColumnMenu, at: HTMLElement): void {
  const { column, columns, filters } = menu;
  const row = (condition: Condition) => {
    const values = filters.find(({ FLD_FILTER_TYPE }) => FLD_FILTER_TYPE === condition.type)?.FLD_FILTER_VALUES ?? [];
    const first = condition.operands[0] === 'date' ? 1 : 0;
    return html`
      <fieldset><legend>${frameworkText(condition.label)}</legend>
        ${condition.operands.map((operand, index) => field(menu, condition, operand, values[first + index]))}
      </fieldset>`;
  };
  const done = (run: () => void) => () => {
    panel.hidePopover();
    run();
  };
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    const form = event.target as HTMLFormElement;
    done(() => menu.filter(readFilters(menu, form)))();
  };
  const sort = (dir: 'ASC' | 'DESC') => html`
    <button type="button" ?disabled=${column.SORTABLE_IND === 'N'} @click=${done(() => menu.sort(dir))}>${frameworkText(`LBL_SORT_${dir}`)}</button>`;
  const content = html`
    <div popover class="menu column-menu" aria-label=${column.LIST_DATA}>
      ${sort('ASC')}${sort('DESC')}
      <form @submit=${submit}>
        ${conditionsOf(column).map(row)}
        <p>
          <button type="button" ?disabled=${!filters.length} @click=${done(() => menu.filter([]))}>${frameworkText('LBL_CLEAR')}</button>
          <button>${frameworkText('LBL_APPLY')}</button>
        </p>
      </form>
      <details><summary>${frameworkText('LBL_COLUMNS')}</summary>
        ${columns.map(({ id, title, isHidden }) => html`
          <label><input type="checkbox" .checked=${!isHidden} @change=${({ target }: Event) => hide(target as HTMLInputElement, id)}>${title}</label>`)}
      </details>
    </div>`;
  /** One column always stays: nobody could open this menu again. */
  const hide = (box: HTMLInputElement, id: string) => {
    const isLast = !box.closest('details')!.querySelector(':checked');
    if (isLast) box.checked = true;
    else menu.hide(id, !box.checked);
  };
  const panel = openPopover(content, at);
}
