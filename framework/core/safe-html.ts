import { unsafeHTML } from 'lit/directives/unsafe-html.js';
import { until } from 'lit/directives/until.js';
import type { DirectiveResult } from 'lit/directive.js';
import { keepOrder } from './reading-order';

/** What a text of the server may hold. */
export const tags = [
  'a',
  'b',
  'bdi',
  'br',
  'div',
  'em',
  'h1',
  'h2',
  'h3',
  'h4',
  'hr',
  'i',
  'li',
  'ol',
  'p',
  'small',
  'span',
  'strong',
  'sub',
  'sup',
  'table',
  'tbody',
  'td',
  'th',
  'thead',
  'tr',
  'u',
  'ul',
];

let clean: ((markup: string) => string) | undefined;

/** Markup from the server, for a lit template: texts, lists, tables and links, no styles and nothing that runs. */
export function safeHtml(markup: string): DirectiveResult {
  const text = String(markup ?? '').replace(/<[^>]*>|[^<]+/g, (piece) => (piece.startsWith('<') ? piece : keepOrder(piece)));
  // Most texts are plain, and lists have many.
  if (!text.includes('<')) return unsafeHTML(text);
  if (clean) return unsafeHTML(clean(text));
  const cleaned = import('./markup-cleaner').then(({ cleanMarkup }) => unsafeHTML((clean = cleanMarkup)(text)));
  return until(cleaned, '');
}

const bare = tags.filter((tag) => tag !== 'a').join('|');
const notBare = new RegExp(`<(?!/?(?:${bare})\\s*/?>)`, 'gi');

/**
 * The markup of a text that may quote what people typed. Bare tags for line breaks, lists and stress count, because the bank's own texts
 * use them. Anything else, links above all, is shown as it was written.
 */
export const textMarkup = (text: string): string => keepOrder(text.replace(notBare, '&lt;'));

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
const escapeText = (text: string): string => text.replace(/[&<>"']/g, (character) => escapes[character]);

/** Fills "{0}", "{1}" of a text that will be shown as markup: the values stay plain text. */
export const fillText = (text: string, ...values: unknown[]): string =>
  text.replace(/\{(\d+)\}/g, (placeholder, index: string) => (index in values ? escapeText(String(values[Number(index)])) : placeholder));
