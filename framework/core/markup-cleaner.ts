// Takes out of markup whatever runs. It is large, and most texts are plain: it loads when the first one isn't.
import DOMPurify from 'dompurify';
import { tags } from './safe-html';

const rules = {
  ALLOWED_TAGS: [...tags],
  ALLOWED_ATTR: ['colspan', 'dir', 'href', 'lang', 'rowspan', 'title'],
  // An attribute that isn't named here is tested as an address.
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

/** Texts, lists, tables and links: no styles and nothing that runs. */
export const cleanMarkup = (markup: string): string => DOMPurify.sanitize(markup, rules);

/** Attributes by which our code finds the elements of a template, beside the usual ones. */
const marks = ['record_curr', 'sub_record_curr', 'column_id', 'item_id', 'menu-id', 'clmid', 'system_btn_ind', 'tree-level'];

/** The markup of one of the portal's templates, filled in: anything but what runs. */
export const cleanTemplate = (markup: string): DocumentFragment =>
  DOMPurify.sanitize(markup, { RETURN_DOM_FRAGMENT: true, ADD_ATTR: [...marks, 'popovertarget'], FORBID_TAGS: ['style', 'form'] })!;
