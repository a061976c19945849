import { latinDigits } from '../../platform/numbers';
import { frameworkText } from '../core/bundles';
import { isEmpty } from '../core/vyr';

/** One entry of a list: what the model stores, and what the user reads. */
export interface Choice {
  rawKey: string;
  rawValue: string;
}

const isBlank = (value: unknown): boolean => isEmpty(value) || value === ' ';

/** Forms also store the word of the entry that stands for none. */
export const isNoChoice = (value: unknown): boolean => ['', 'Select'].includes(String(value ?? '').trim());

/** The bank's entries as fields compare and show them: it may send numbers, and leave out a text that would repeat the key. */
export const toChoices = (entries: readonly Partial<Choice>[]): Choice[] =>
  entries.map(({ rawKey = '', rawValue }) => ({ rawKey: String(rawKey), rawValue: String(rawValue ?? rawKey) }));

/** Parallel lists, as form listeners hand them over, made into entries. */
export const updateComboRawStore = (keys: readonly string[], values: readonly string[]): Choice[] =>
  toChoices(keys.map((rawKey, position) => ({ rawKey, rawValue: values[position] })));

/** The entry that stands for no choice. Its key differs between bindings. */
export const selectEntry = (rawKey = ''): Choice => ({ rawKey, rawValue: frameworkText('LBL_SELECT') });

/** By key first: a text may equal another entry's key. Numbers match their text. */
export function findChoice(choices: readonly Choice[], value: unknown): Choice | undefined {
  const text = String(value ?? '');
  return choices.find(({ rawKey }) => String(rawKey) === text) ?? choices.find(({ rawValue }) => String(rawValue) === text);
}

export const getDisplayValue = (choices: readonly Choice[], key: string): string | undefined =>
  choices.find(({ rawKey }) => String(rawKey) === String(key))?.rawValue;

export interface Selection {
  key: string;
  /** The list holds no such value: what stays selected must reach the model, or the form would send what nobody sees. */
  sync: boolean;
}

/**
 * What a list shows for a model value; `selected` is the key chosen until now. Unless it may stay empty, a list without a value starts with
 * its first choice. A value that was emptied on purpose shows nothing, nor does one that the list lacks.
 */
export function selectValue(choices: readonly Choice[], value: unknown, selected: string, mayStayEmpty: boolean): Selection {
  const match = isBlank(value) ? choices.find(({ rawKey }) => rawKey === value) : findChoice(choices, value);
  if (match) return { key: String(match.rawKey), sync: false };
  if (value === '' || value === ' ') return { key: '', sync: false };
  const kept = isBlank(value) || isBlank(selected) ? '' : selected;
  const key = kept || mayStayEmpty || !isBlank(value) ? kept : String(choices[0]?.rawKey ?? '');
  return { key, sync: choices.length > 0 && !isBlank(key) };
}

/** What an auto-suggest box offers while the user types. */
export function suggestChoices(choices: readonly Choice[], typed: string): Choice[] {
  const plain = (text: string) => latinDigits(text).toLocaleLowerCase();
  return choices.filter(({ rawValue }) => plain(String(rawValue)).includes(plain(typed.trim())));
}
