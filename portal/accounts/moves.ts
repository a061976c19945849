// Two lists side by side. A press moves an entry to the other list, and a button moves all of them.
import { html, render, type TemplateResult } from 'lit';
import { keepTogether } from '../../framework/forms/formats';
import './moves.css';
import type { Row } from '../shell/form';

interface Side {
  title: string;
  /** The list itself: entries are moved in it. */
  rows: Row[];
}
interface Moves {
  left: Side;
  right: Side;
  nameOf(row: Row): string;
  allLabel: string;
}

export function drawMoves({ left, right, nameOf, allLabel }: Moves): HTMLElement {
  const element = Object.assign(document.createElement('div'), { className: 'moves' });
  const take = (from: Side, to: Side, rows: Row[]) => () => {
    to.rows.push(...rows);
    from.rows.splice(0, from.rows.length, ...from.rows.filter((row) => !rows.includes(row)));
    draw();
  };
  /** Ignores the second half of a double click, which would move the next entry: it has moved up to the same place. */
  const takeOne = (from: Side, to: Side, row: Row) => (event: MouseEvent) => event.detail < 2 && take(from, to, [row])();
  const list = (from: Side, to: Side): TemplateResult =>
    html` <section aria-label=${from.title}>
      <header>
        <h3>${from.title}</h3>
        <button type="button" ?disabled=${!from.rows.length} @click=${take(from, to, [...from.rows])}>${allLabel}</button>
      </header>
      <ul>
        ${from.rows.map(
          (row) =>
            html`<li>
              <button type="button" aria-description=${to.title} @click=${takeOne(from, to, row)}>
                <bdi>${keepTogether(nameOf(row))}</bdi>
              </button>
            </li>`,
        )}
      </ul>
    </section>`;
  const draw = () => render(html`${list(left, right)}${list(right, left)}`, element);
  draw();
  return element;
}
