import { LOGGER } from './logger';

type Members = Record<string, unknown>;

export const emptyFn = (): void => {};

export const isArray = (value: unknown): value is unknown[] => Array.isArray(value);
export const isDate = (value: unknown): value is Date => value instanceof Date;
export const isObject = (value: unknown): value is Members => Object.prototype.toString.call(value) === '[object Object]';
export const isFunction = (value: unknown): value is (...args: never[]) => unknown => typeof value === 'function';
export const isString = (value: unknown): value is string => typeof value === 'string';
export const isNumber = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value);
export const isBoolean = (value: unknown): value is boolean => typeof value === 'boolean';
export const isPrimitive = (value: unknown): value is string | number | boolean =>
  isString(value) || typeof value === 'number' || isBoolean(value);
export const isDefined = <T>(value: T | undefined): value is T => value !== undefined;

/** No value, an empty list or, unless blanks are allowed, an empty text. Zero, false and {} are values. */
export function isEmpty(value: unknown, allowBlank = false): value is null | undefined | '' | [] {
  return value === null || value === undefined || (isArray(value) && !value.length) || (value === '' && !allowBlank);
}

/** Whether there is any value in it, however deep: a record of empty members says nothing. */
export const saysAnything = (value: unknown): boolean =>
  typeof value === 'object' && value ? Object.values(value).some(saysAnything) : Boolean(value);

/** Lists, argument lists and the page's own collections. */
export function isIterable(value: object): value is ArrayLike<unknown> {
  if (isArray(value) || 'callee' in value) return true;
  if (/NodeList|HTMLCollection/.test(Object.prototype.toString.call(value))) return true;
  return ('nextNode' in value || 'item' in value) && 'length' in value && isNumber(value.length);
}

/** A single value counts as a list of one. A result of exactly false stops the loop and gives the index reached. */
export function each<T>(
  values: ArrayLike<T> | T | null | undefined,
  visit: (item: T, index: number, list: ArrayLike<T>) => unknown,
  scope?: unknown,
): number | undefined {
  if (isEmpty(values, true)) return undefined;
  const list = (!isPrimitive(values) && isIterable(values as object) ? values : [values]) as ArrayLike<T>;
  for (let index = 0, { length } = list; index < length; index++) {
    if (visit.call(scope ?? list[index], list[index], index, list) === false) return index;
  }
  return undefined;
}

export const apply = <T extends object, S extends object>(target: T, source?: S | null): T & S => Object.assign(target, source);

/** Copies only what the target lacks. */
export function applyIf<T extends object, S extends object>(target: T, source?: S | null): T & S {
  const missing = Object.entries(source ?? {}).filter(([name]) => (target as Members)[name] === undefined);
  return Object.assign(target, Object.fromEntries(missing)) as T & S;
}

/** A deep copy. Functions are shared; an object that can clone itself does so. */
export function clone<T>(value: T): T;
export function clone(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if ('clone' in value && isFunction(value.clone)) return value.clone();
  if (isDate(value)) return new Date(value);
  if (isArray(value)) return value.map((item) => clone(item));
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, clone(member)]));
}

/** JSON text, or nothing (and a line in the log) for what has none. */
export function encode(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch (error) {
    LOGGER.error('While vyr.encode', error);
    return undefined;
  }
}

/** The value of a JSON text, or nothing (and a line in the log) for any other text: test the result. */
export function decode<T = unknown>(text: string, read: (text: string) => unknown = JSON.parse): T | undefined {
  try {
    return read(text) as T;
  } catch (error) {
    LOGGER.error('While vyr.decode', error);
    return undefined;
  }
}

const hasLongNumber = /[:[,]\s*-?\d{16}/;
const textOrNumber = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?/g;

/** What is a list of records in the bank's replies, though a single record may come without one around it. Products add their names. */
export const recordLists = new Set<string>();

/**
 * For `decode`, with what the bank sends. It may write amounts, references and codes as numbers. They become texts: our code compares and
 * cuts texts. A null means the same as a missing value, and becomes one.
 */
export function readReply(text: string): unknown {
  // An account's number may be longer than a number can hold, and would become that of another account. Not every browser tells the reviver
  // which digits stood in the text.
  const exact = hasLongNumber.test(text)
    ? text.replace(textOrNumber, (found) => (/^-?\d{16,}(\.\d+)?$/.test(found) ? `"${found}"` : found))
    : text;
  return JSON.parse(exact, readValue);
}

function readValue(name: string, value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  // One record that the bank couldn't read must not cost the user the others. In a list of plain values, places count.
  if (isArray(value) && recordLists.has(name) && !value.some(isPrimitive)) return value.filter((record) => record !== null);
  if (!isObject(value)) return value;
  for (const member in value) if (value[member] === null) value[member] = undefined;
  return recordLists.has(name) ? [value] : value;
}

/** A record's own member: a key from the server such as "constructor" finds nothing. */
export const own = <T>(record: Readonly<Record<string, T>>, key: string): T | undefined =>
  Object.hasOwn(record, key) ? record[key] : undefined;

let lastId = 0;
/** An identifier that no other component of the page has. */
export const id = (): string => `vyr-${++lastId}`;

/** Keeps the element IDs of two copies of one view apart. */
export const getRandomNumber = (): number => Math.floor(Math.random() * 1e12);
