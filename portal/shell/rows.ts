// Rows that a form works on itself, such as the items of an invoice: a table that any binding can show, for `vyrexternalplugin`.
import { html, render } from 'lit';
import { live } from 'lit/directives/live.js';
import { binding } from '../../framework/core/binding';
import { formatNumberIn, keepTogether, readsAsZero, toUsersDate } from '../../framework/forms/formats';
import './rows.css';
import type { MenuEntry } from '../../framework/binding';
import type { Row } from './form';

export interface RowColumn {
  id: string;
  label: string;
  isNumeric?: boolean;
  /** A day of the bank's, perhaps with the time. */
  isDate?: boolean;
  /** What a row shows; its value, where nothing else is said, as the user writes numbers and days. */
  text?(row: Row): string;
  /** What a click on it opens. */
  open?(row: Row): void;
  /** Takes what the user typed into the row. Whoever needs the bank for that draws the table again when it has answered. */
  edit?(row: Row, value: string): void;
  /** Why what shows there can't be taken. */
  problem?(row: Row): string | undefined;
}

export interface RowTable {
  columns: readonly RowColumn[];
  /** The live list: the table shows it as it is after each `redraw`. */
  rows: readonly Row[];
  /** Says that there is nothing yet. */
  none: string;
  menu?(row: Row): MenuEntry[];
  /** Where the user chooses among the rows: those that are chosen, and what follows from a choice. */
  ticks?: { chosen: Set<Row>; changed?(): void };
}

export interface DrawnRows {
  element: HTMLElement;
  redraw(): void;
}

const markZero = ({ target }: Event): void => {
  const input = target as HTMLInputElement;
  if (readsAsZero(input.value)) input.select();
};

/** Letters that would make a narrow column on a phone. */
const longText = 40;

export function drawRows({ columns, rows, none, menu, ticks }: RowTable): DrawnRows {
  const element = document.createElement('div');
  element.className = 'rows';
  /** What isn't taken yet stays, also where the bank answers meanwhile and the rows are drawn anew. */
  let typing: { row: Row; id: string; text: string } | undefined;

  const input = (row: Row, { id, label, isNumeric, edit, problem: judge }: RowColumn, shown: string) => {
    const problem = judge?.(row);
    const take = ({ target }: Event) => {
      typing = undefined;
      edit!(row, (target as HTMLInputElement).value);
      redraw();
    };
    return html`<input
        aria-label=${label}
        inputmode=${isNumeric ? 'decimal' : 'text'}
        .value=${live(typing?.row === row && typing.id === id ? typing.text : shown)}
        aria-invalid=${Boolean(problem)}
        @focus=${markZero}
        @click=${markZero}
        @input=${({ target }: Event) => (typing = { row, id, text: (target as HTMLInputElement).value })}
        @blur=${() => (typing = undefined)}
        @change=${take}
      />${problem ? html`<small>${problem}</small>` : ''}`;
  };
  const cell = (row: Row, column: RowColumn) => {
    const { id, label, isNumeric, isDate, edit, open, text } = column;
    const value = String(row[id] ?? '');
    const plain = text?.(row) ?? (isDate ? toUsersDate(value) : isNumeric ? formatNumberIn(value) : value);
    // What is typed over is sent: no mark may stand in it.
    const shown = edit ? plain : keepTogether(plain);
    const read = html`<bdi>${shown}</bdi>`;
    return html`<td class=${isNumeric ? 'numeric' : shown.length > longText ? 'long' : ''} data-label=${label}>
      ${edit ? input(row, column, shown) : open ? html`<button type="button" class="open" @click=${() => open(row)}>${read}</button>` : read}
    </td>`;
  };

  const tick = (row: Row) => (event: Event) => {
    if ((event.target as HTMLInputElement).checked) ticks!.chosen.add(row);
    else ticks!.chosen.delete(row);
    ticks!.changed?.();
  };
  /** As people read it, whatever the bank calls it. */
  const nameOf = (row: Row): string => columns[0].text?.(row) ?? String(row[columns[0].id] ?? '');
  const box = (row: Row) =>
    ticks
      ? html`<td class="tick">
          <input type="checkbox" aria-label=${nameOf(row)} .checked=${live(ticks.chosen.has(row))} @change=${tick(row)} />
        </td>`
      : '';

  const menuButton = (row: Row) => {
    const entries = menu?.(row) ?? [];
    const title = nameOf(row);
    return entries.length
      ? html`<button
          type="button"
          aria-label=${title}
          @click=${({ currentTarget }: Event) => binding().openMenu?.(title, entries, currentTarget as HTMLElement)}
        >
          ⋯
        </button>`
      : '';
  };

  function redraw(): void {
    const entered = document.activeElement as HTMLInputElement;
    const before = entered?.value;
    render(
      rows.length
        ? html` <table>
            <thead>
              <tr>
                ${ticks ? html`<th></th>` : ''}${columns.map(({ label, isNumeric }) => html`<th class=${isNumeric ? 'numeric' : ''}>${label}</th>`)}
                <th></th>
              </tr>
            </thead>
            <tbody>
              ${rows.map(
                (row) =>
                  html`<tr>
                    ${box(row)}${columns.map((column) => cell(row, column))}
                    <td>${menuButton(row)}</td>
                  </tr>`,
              )}
            </tbody>
          </table>`
        : html`<p class="nothing">${none}</p>`,
      element,
    );
    // Whoever was here before the amounts types in place of a zero, too.
    if (element.contains(entered) && entered.value !== before && readsAsZero(entered.value)) entered.select();
  }
  redraw();
  return { element, redraw };
}

export interface RowsButton {
  label: string;
  press(): void;
  /** Always, if it doesn't say. */
  isShown?(): boolean;
}
/** The buttons that belong to a table: the bank describes only the table's place. */
export function drawButtons(buttons: readonly RowsButton[]): DrawnRows {
  const element = document.createElement('div');
  element.className = 'rows-buttons';
  function redraw(): void {
    const isHere = element.contains(document.activeElement);
    render(
      buttons
        .filter(({ isShown }) => isShown?.() ?? true)
        .map(({ label, press }) => html`<button type="button" class="jqm-vyrButton" @click=${press}>${label}</button>`),
      element,
    );
    // The button that was pressed may have gone.
    if (isHere && !element.contains(document.activeElement)) element.querySelector('button')?.focus();
  }
  redraw();
  return { element, redraw };
}
