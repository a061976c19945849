// A list of short lines with marks: what happened, who has approved, what became of each transaction.
import { html, render, svg } from 'lit';
import { keepTogether } from '../../framework/forms/formats';
import './activity.css';

/**
 * Also the key into signs and the class of the list item, so a new mark needs a path there as
 * well.
 */
type Mark = 'done' | 'waiting' | 'refused';

export interface Step {
  mark: Mark;
  title: string;
  /** Smaller lines below the title. */
  lines?: (string | undefined)[];
}

/**
 * Paths for a 24 by 24 box. "waiting" draws a clock's hands: from (12, 6) down to (12, 12.5), then
 * across to (16, 15).
 */
const signs: Record<Mark, string> = { done: 'M5 12.5l4.5 4.5L19 7.5', waiting: 'M12 6v6.5l4 2.5', refused: 'M7 7l10 10M17 7L7 17' };

/**
 * Returns a detached section that the caller has to place. Without a title there is no heading,
 * and empty or undefined lines are left out.
 */
export function drawSteps(steps: readonly Step[], title?: string): HTMLElement {
  const section = document.createElement('section');
  section.className = 'steps';
  render(
    html`${title ? html`<h3>${title}</h3>` : ''}
      <ol>
        ${steps.map(
          ({ mark, title: name, lines = [] }) =>
            html` <li class=${mark}>
              <svg viewBox="0 0 24 24" aria-hidden="true">${svg`<path d=${signs[mark]} />`}</svg>
              <div>
                <strong><bdi>${name}</bdi></strong
                >${lines.filter(Boolean).map((line) => html`<p><bdi>${keepTogether(line!)}</bdi></p>`)}
              </div>
            </li>`,
        )}
      </ol>`,
    section,
  );
  return section;
}
