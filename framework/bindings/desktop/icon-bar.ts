import { html, type TemplateResult } from 'lit';
import { initialOf } from '../../elements/icons';

/** A bar of icons stands on an arch, or on one straight line. */
export type Bar = 'arch' | 'line';

const height = 20;
/** Up to this many icons always stand on a straight line. */
const few = 3;

/** How many pixels an icon stands above the ends of the arch. */
export function rise(index: number, count: number): number {
  if (count <= few) return 0;
  return Math.min(index, count - 1 - index) * Math.round(height / (count / 2));
}

/** A tile with the first letter, and the name below it. */
export const barIcon = (label: string): TemplateResult =>
  html`<i class="tile" aria-hidden="true">${initialOf(label)}</i><span title=${label}>${label}</span>`;
