/*
 * Draws small line icons as inline SVG, each from a single path in a table. They are hidden from
 * screen readers, so a button that shows one needs its own label.
 */
import { html, svg, type TemplateResult } from 'lit';

/** Outlines on a field of 24 by 24. */
const outlines = {
  calendar: 'M5 6h14v14H5zM5 10.5h14M9 3.5V7M15 3.5V7',
  down: 'M6 9.5l6 6 6-6',
  minus: 'M6 12h12',
  plus: 'M6 12h12M12 6v12',
  remove: 'M6 6l12 12M18 6 6 18',
  file: 'M7 3.5h7l4 4v13H7zM14 3.5v4h4',
  attach: 'M12 16V5M7.5 9.5 12 5l4.5 4.5M5 19h14',
} as const;

/**
 * The path needs the `svg` tag: made with `html` it would not be an SVG element and would stay
 * invisible.
 */
export const symbol = (name: keyof typeof outlines): TemplateResult => html`
  <svg class="icon" viewBox="0 0 24 24" aria-hidden="true">${svg`<path d=${outlines[name]} />`}</svg>`;
