import { frameworkText } from '../core/bundles';
import { isEmpty } from '../core/vyr';
import { REAUTH_RESPONSE } from './container-constants';
import { fillPlaceholders } from './fill-placeholders';
import { getPlainLabel } from './items';
import type { ItemConfig, ItemSettings } from './items';
import type { FieldValue } from './model';

/** How a kind of field, or a binding, differs. */
export interface SyncRules {
  /** Also a value that didn't change is written, so the "vyrchange" rules run again. */
  writeUnchanged?: boolean;
  /** The listener can't refuse the value. */
  unasked?: boolean;
  /** The field checks itself while the user types, and takes care of its mark. */
  keepMark?: boolean;
}

/** Writes what the user did to the model, unless the form's listener refuses it: the answer is then false. */
export function syncModelData(item: ItemConfig, value: FieldValue, rules: SyncRules = {}): boolean {
  const { fm, model, itemId, index, multiFormId } = item;
  const row: [index?: number, formId?: string] = item.multiInd && !isEmpty(index) ? [index, multiFormId] : [];
  if (!rules.unasked && fm.handlerEvent('vyrvalidate', itemId, value, ...row) === false) return false;
  // Before the write: the rules that it starts may mark the field anew.
  if (!rules.keepMark) fm.clearInvalid(itemId, ...row);
  // Neither makes another intention: the user doesn't fill hidden fields, and a new signature is for the same thing.
  if (item.xtype !== 'vyr-hidden' && itemId !== REAUTH_RESPONSE) fm.intention?.changed.add(row[1] ?? itemId);
  if (row.length || rules.writeUnchanged || model.getValue(itemId) !== value) model.updateValue(itemId, value, false, ...row);
  return true;
}

const isBlank = (value: unknown): boolean => isEmpty(value) || String(value).trim() === '';

/** What an invalid field says: the given message or, for a mandatory one left empty, its own. */
export function getInvalidMessage(item: ItemSettings, value: unknown, message?: string): string {
  if (message || item.requiredInd !== 'Y' || !isBlank(value)) return message ?? '';
  const label = getPlainLabel(item);
  // A box says what it is for beside it, and needs no label.
  return item.blankText || label
    ? fillPlaceholders(item.blankText || frameworkText('ERR_MANDATORY'), label)
    : frameworkText('LBL_MANDATORY_NOTE_SUFFIX');
}

/** By input type: the characters allowed, and the key of the message. */
const VTYPES: Record<string, [characters: string, messageKey: string]> = {
  ALPHANUMERIC: ['A-Za-z0-9', 'ERR_ONLY_ALPHANUMERIC'],
  NUMERIC: ['0-9', 'ERR_NUMERIC'],
  ALPHANUMERICTOUPPER: ['A-Z0-9', 'ERR_ONLY_ALPHANUMERIC'],
  ALPHANUMERICSPECIAL: ['A-Za-z0-9,\\-._', 'ERR_ALPHA_NUM_SPECIAL'],
};

const EMAIL = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/;

/** An input type that a form's listener brings along. */
interface ValueType {
  /** Found somewhere in every accepted value. */
  value: RegExp;
  /** Each single character matches it. */
  mask: RegExp;
  text: string;
  /** For values that must also fit as a whole. */
  globalRe?: RegExp;
}

/** What the bank's mail can't carry. */
const mailText: ValueType = {
  value: /^[^!"&;<=>{}]*$/,
  mask: /[^]/,
  get text() {
    return frameworkText('ERR_MAIL_CHARACTERS', 'These characters can’t be sent: ! " & ; < = > { }');
  },
};
const valueTypes = new Map<string, ValueType>([['specialCharactersCompMail', mailText]]);
/** Input types by the names that items give as their `vType`; the last registration of a name wins. */
export const vTypeRegistry = {
  setVtype: (name: string, value: RegExp, mask: RegExp, text: string, globalRe?: RegExp): void =>
    void valueTypes.set(name, { value, mask, text, globalRe }),
  getVtype: (name = ''): ValueType | undefined => valueTypes.get(name.trim()),
};
export const VFVR = vTypeRegistry;

/** Whether the bank gives the item this input type. */
export const isType = ({ vType = '' }: ItemSettings, name: string): boolean => vType.trim().toUpperCase() === name;

/** The text as the field takes it: with small letters made large where it wants that, and without what may not be typed. */
export function maskText(item: ItemSettings, text: string): string {
  const type = VFVR.getVtype(item.vType);
  if (isType(item, 'ALPHANUMERICTOUPPER')) return text.toUpperCase();
  return type ? [...text].filter((character) => type.mask.test(character)).join('') : text;
}

const fitsType = (item: ItemSettings, text: string, { value, globalRe }: ValueType): boolean =>
  value.test(text) && maskText(item, text) === text && (!globalRe || globalRe.test(text));

interface Check {
  accepts(text: string): boolean;
  message?: string;
}

function getVType(item: ItemSettings): Check | undefined {
  const { vType = '', allowSpaces, globalRe } = item;
  const own = VFVR.getVtype(vType);
  if (own) return { accepts: (text) => fitsType(item, text, own), message: own.text };
  const type = vType.trim().toUpperCase();
  if (type === 'PORTALSUPPORTED') return undefined;
  if (type === 'EMAIL')
    return {
      accepts: (text) => EMAIL.test(text),
      message: frameworkText('ERR_INVALID_EMAIL', 'Enter an e-mail address such as name@company.com.'),
    };
  const known = Object.hasOwn(VTYPES, type) ? VTYPES[type] : undefined;
  if (known) {
    const [characters, messageKey] = known;
    const pattern = new RegExp(`^[${characters}${allowSpaces ? ' ' : ''}]+$`);
    return { accepts: (text) => pattern.test(text), message: frameworkText(allowSpaces ? `${messageKey}_SPACES` : messageKey) };
  }
  if (!globalRe) return undefined;
  const pattern = new RegExp(`^(?:${globalRe instanceof RegExp ? globalRe.source : globalRe})$`);
  return { accepts: (text) => pattern.test(text) };
}

/** The message for a value with characters that the field doesn't take; nothing when it is fine. */
export function validateVType(item: ItemSettings, value: unknown): string | undefined {
  if (isEmpty(item.vType)) return undefined;
  const type = getVType(item);
  const text = String(value ?? '');
  const mayBeLeft = text === '' && item.requiredInd !== 'Y';
  return !type || mayBeLeft || type.accepts(text) ? undefined : item.invalidText || (type.message ?? '');
}

/** What keeps a value from being accepted, in words for the user; nothing when it is fine. */
export function checkValue(item: ItemSettings, value: unknown): string | undefined {
  if (item.requiredInd === 'Y' && isBlank(value)) return getInvalidMessage(item, value);
  const wrongCharacters = validateVType(item, value);
  if (wrongCharacters !== undefined) return wrongCharacters;
  // Line breaks take no room, unless the form says that they do.
  const text = String(value ?? '');
  const { length } = item.itemType === 'TEXTAREA' && isEmpty(item.respectNewLineChar) ? text.replace(/[\r\n]/g, '') : text;
  const longest = Number(item.maxLength);
  if (longest > 0 && length > longest) return fillPlaceholders(frameworkText('ERR_MAXLENGTH_EXCEED'), getPlainLabel(item), longest);
  return length > 0 && length < Number(item.minLength) ? frameworkText('ERR_INVALID_FIELD') : undefined;
}
