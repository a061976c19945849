import DOMPurify from 'dompurify';
import type { DirectiveResult } from 'lit/directive.js';
import { unsafeHTML } from 'lit/directives/unsafe-html.js';

const rules = {
  ALLOWED_TAGS: [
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
  ],
  ALLOWED_ATTR: ['colspan', 'dir', 'href', 'lang', 'rowspan', 'title'],
  // Anything not named here is tested as an address.
  ADD_URI_SAFE_ATTR: ['colspan', 'dir', 'lang', 'rowspan'],
  ALLOWED_URI_REGEXP: /^(?:https?|tel|mailto):/i,
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
};

// A link must not take the user out of the session.
DOMPurify.addHook('afterSanitizeAttributes', (element) => {
  if (element.tagName !== 'A') return;
  element.setAttribute('target', '_blank');
  element.setAttribute('rel', 'noopener noreferrer');
});

const isPlain = (markup: unknown): boolean => typeof markup === 'string' && !markup.includes('<');

/** Most texts are plain, and lists have many. */
export const cleanMarkup = (markup: string): string => (isPlain(markup) ? markup : DOMPurify.sanitize(markup, rules));

/** Markup from the server, for a lit template: texts, lists, tables and links, no styles and nothing that runs. */
export const safeHtml = (markup: string): DirectiveResult => unsafeHTML(cleanMarkup(markup));

const bare = rules.ALLOWED_TAGS.filter((tag) => tag !== 'a').join('|');
const notBare = new RegExp(`<(?!/?(?:${bare})\\s*/?>)`, 'gi');

/**
 * Markup of a text that may quote anybody. The bank's own texts break lines, list and stress with bare tags: these count, and anything
 * else, links above all, is shown as it was written.
 */
export const textMarkup = (text: string): string => text.replace(notBare, '&lt;');

/** What elements of a template are known by, beside the usual attributes. */
const marks = ['record_curr', 'sub_record_curr', 'column_id', 'item_id', 'menu-id', 'clmid', 'system_btn_ind', 'tree-level'];

/** The markup of one of the portal's templates, filled in: anything but what runs. */
export const cleanTemplate = (markup: string): DocumentFragment =>
  DOMPurify.sanitize(markup, { RETURN_DOM_FRAGMENT: true, ADD_ATTR: [...marks, 'popovertarget'], FORBID_TAGS: ['style', 'form'] })!;

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
const escapeText = (text: string): string => text.replace(/[&<>"']/g, (character) => escapes[character]);

/** Fills "{0}", "{1}" of a text that will be shown as markup: the values stay plain text. */
export const fillText = (text: string, ...values: unknown[]): string =>
  text.replace(/\{(\d+)\}/g, (placeholder, index: string) => (index in values ? escapeText(String(values[Number(index)])) : placeholder));
