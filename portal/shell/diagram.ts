// Accounts, and the money that flows from one to the next. Plain elements, so that every binding can show them.
import { html, render, type TemplateResult } from 'lit';
import './diagram.css';

export interface DiagramNode {
  title: string;
  lines: readonly string[];
  /** What flows between this node and the one above it. */
  flow?: { label: string; open(): void };
  isSuspended?: boolean;
  children: readonly DiagramNode[];
  open(): void;
}

const draw = ({ title, lines, flow, isSuspended, children, open }: DiagramNode): TemplateResult => html`
  <li class=${isSuspended ? 'muted' : ''}>
    ${flow ? html`<button type="button" class="flow" @click=${flow.open}>${flow.label}</button>` : ''}
    <button type="button" @click=${open}><bdi>${title}</bdi>${lines.map((line) => html`<small><bdi>${line}</bdi></small>`)}</button>
    ${children.length ? html`<ul>${children.map(draw)}</ul>` : ''}
  </li>`;

export function drawDiagram(roots: readonly DiagramNode[], into = document.createElement('div')): HTMLElement {
  render(html`<ul class="diagram">${roots.map(draw)}</ul>`, into);
  return into;
}
