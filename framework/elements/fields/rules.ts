import type { TemplateResult } from 'lit';
import type { SyncRules } from '../../forms/field-sync';

/** A small window that the user can't leave: its content has the only way out. */
export interface Cover {
  update(content: TemplateResult): void;
  /** It may need a moment to go, and then gives the focus back. */
  close(): void | Promise<void>;
}

/** How the fields of one binding differ from those of another. */
export interface FieldRules {
  /** By type name. A kind that isn't named asks the form's rules first, and writes only what changed. */
  sync: Record<string, SyncRules>;
  /** The integer part of an amount may be as long as its limit; otherwise it stays below. */
  fillsAmount?: boolean;
  /** A needed list of several entries waits for the user's choice; otherwise it begins with its first entry. */
  waitsForChoice?: boolean;
  /** A button can be pressed only where the form says that it may be. */
  locksButtons?: boolean;
  /** A link can't be pressed where its form is only read. */
  locksLinks?: boolean;
  /** Covers the page while files are sent. */
  cover(title: string, content: TemplateResult): Cover;
  /** A calendar opens over the page. The answer runs when it has closed. */
  calendarOpened?(calendar: HTMLElement, close: () => void): () => void;
  /** The same for a list under a text box. */
  listOpened?(close: () => void): () => void;
}

/** The rules of the page's binding. */
export let rules: FieldRules;
export const useFieldRules = (own: FieldRules): void => void (rules = own);
