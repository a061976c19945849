import { addDays, getISODay, isSameDay, isSameMonth, startOfMonth } from 'date-fns';
import { html, nothing, render, type TemplateResult } from 'lit';
import { frameworkText } from '../core/bundles';
import type { DayMark } from '../forms/date-rules';
import { monthNames, shortDay, weekdayNames } from './date-names';
import './month.css';

export interface MonthConfig {
  /** What the days are for. */
  label: string;
  /** Its month is shown first. */
  value?: Date;
  /** The first and the last year on offer. */
  years?: readonly [number, number];
  /** What is special about a day. The days before and after the month are asked for as well. */
  markOf?(day: Date, isInMonth: boolean): DayMark | undefined;
  /** Without it, the days are only to be read. */
  choose?(day: Date): void;
  isChosen?(day: Date): boolean;
  /** The user turned to another month. */
  turned?(firstDay: Date): void;
}

export interface Month {
  readonly element: HTMLElement;
  /** Draws the days anew, perhaps of another month. */
  show(value?: Date): void;
}

/** Six weeks from the Sunday before the month's first day: at least one day of the month before is always there. */
export function daysOfMonth(value: Date): Date[] {
  const first = startOfMonth(value);
  const start = addDays(first, -getISODay(first));
  return Array.from({ length: 42 }, (_, index) => addDays(start, index));
}

const steps: Record<string, number> = { ArrowUp: -7, ArrowDown: 7, ArrowLeft: -1, ArrowRight: 1 };

/** One Tab leads to the days, the arrow keys lead through them. */
function dayKeys(event: KeyboardEvent): void {
  const days = [...(event.currentTarget as HTMLElement).querySelectorAll('button')];
  const at = days.indexOf(event.target as HTMLButtonElement);
  const isMirrored = getComputedStyle(days[0]).direction === 'rtl' && ['ArrowLeft', 'ArrowRight'].includes(event.key);
  const step = (steps[event.key] ?? 0) * (isMirrored ? -1 : 1);
  if (!step) return;
  event.preventDefault();
  days[at + step]?.focus();
}

const select = (
  label: string,
  options: readonly [number, string | number][],
  chosen: number,
  choose: (value: number) => void,
): TemplateResult =>
  html` <select aria-label=${frameworkText(label)} @change=${({ target }: Event) => choose(Number((target as HTMLSelectElement).value))}>
    ${options.map(([value, text]) => html`<option value=${value} .selected=${value === chosen}>${text}</option>`)}
  </select>`;

/** One month, with a select for the month and one for the year. */
export function makeMonth({ label, value = new Date(), years, markOf, choose, isChosen, turned }: MonthConfig): Month {
  const element = Object.assign(document.createElement('section'), { className: 'month', ariaLabel: label });
  const [firstYear, lastYear] = years ?? [value.getFullYear() - 5, value.getFullYear() + 5];
  let shown = startOfMonth(value);

  const turn = (year: number, month: number) => {
    show(new Date(year, month));
    turned?.(shown);
  };

  const cell = (day: Date): TemplateResult => {
    const isInMonth = isSameMonth(day, shown);
    const mark = markOf?.(day, isInMonth);
    const explained = [shortDay(day), mark?.text].filter(Boolean).join(', ');
    const text = String(day.getDate()).padStart(2, '0');
    const button = () =>
      html` <button
        type="button"
        tabindex=${isSameDay(day, shown) ? 0 : -1}
        aria-label=${explained}
        aria-pressed=${String(!!isChosen?.(day))}
        @click=${() => {
          choose!(day);
          show();
        }}
      >
        ${text}
      </button>`;
    return html` <td
      class=${isInMonth ? 'sameMonth' : 'otherMonth'}
      data-mark=${mark?.kind ?? nothing}
      title=${explained}
      aria-current=${isSameDay(day, new Date()) ? 'date' : nothing}
    >
      ${choose ? button() : html`${text}${mark ? html`<span class="for-readers">, ${mark.text}</span>` : ''}`}
    </td>`;
  };

  const show = (next = shown) => {
    shown = startOfMonth(next);
    const [year, month] = [shown.getFullYear(), shown.getMonth()];
    const names = monthNames();
    const days = daysOfMonth(shown);
    const yearsOffered = Array.from({ length: lastYear - firstYear + 1 }, (_, index) => firstYear + index);
    render(
      html` <header>
          ${select(
            'LBL_MONTH',
            names.map((name, index) => [index, name]),
            month,
            (chosen) => turn(year, chosen),
          )}
          ${select(
            'LBL_YEAR',
            yearsOffered.map((each) => [each, each]),
            year,
            (chosen) => turn(chosen, month),
          )}
        </header>
        <table @keydown=${choose ? dayKeys : nothing}>
          <caption class="for-readers" aria-live="polite">
            ${names[month]}, ${year}
          </caption>
          <thead>
            <tr>
              ${weekdayNames('short').map((name, index) => html`<th abbr=${weekdayNames()[index]}>${name}</th>`)}
            </tr>
          </thead>
          <tbody>
            ${[0, 7, 14, 21, 28, 35].map(
              (week) =>
                html`<tr>
                  ${days.slice(week, week + 7).map(cell)}
                </tr>`,
            )}
          </tbody>
        </table>`,
      element,
    );
  };

  show();
  return { element, show };
}
