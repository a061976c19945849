import { expect, test, vi } from 'vitest';
import { LOGGER } from './logger';
import { applyIf, clone, decode, each, encode, isEmpty, isIterable, readReply, recordLists } from './vyr';

test('each stops only at exactly false and says where', () => {
  const visit = vi.fn((item: number) => (item === 3 ? false : 0));
  expect(each([1, 2, 3, 4], visit)).toBe(2);
  expect(visit).toHaveBeenCalledTimes(3);
  expect(each([1, 2], () => null)).toBeUndefined();
});

test.each([
  ['a number', 7, [[7, 0, [7]]]],
  ['the empty text', '', [['', 0, ['']]]],
  ['an empty list', [], []],
  ['no value', null, []],
])('each over %s', (_, values: unknown, calls) => {
  const visit = vi.fn();
  each(values, visit);
  expect(visit.mock.calls).toEqual(calls);
});

test.each([
  [{ length: 2 }, false],
  [{ length: 2, item: () => null }, true],
  [{ length: 1, callee: null }, true],
])('%o is iterable: %s', (value, expected) => {
  expect(isIterable(value)).toBe(expected);
});

test.each([
  [undefined, true],
  [[], true],
  ['', true],
  [0, false],
  [false, false],
  [{}, false],
])('%o is empty: %s', (value, expected) => {
  expect(isEmpty(value)).toBe(expected);
});

test('a clone shares nothing but functions', () => {
  const original = { list: [1, { b: 2 }], due: new Date(0), run: () => 1 };
  const copy = clone(original);
  expect(copy).toEqual(original);
  expect(copy.list[1]).not.toBe(original.list[1]);
  expect(copy.due).not.toBe(original.due);
  expect(copy.run).toBe(original.run);
});

test('JSON that fails is logged and yields nothing', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const circle: Record<string, unknown> = {};
  circle.self = circle;
  expect([decode('{broken'), encode(circle)]).toEqual([undefined, undefined]);
  expect(error.mock.calls.map(([text]) => text)).toEqual(['While vyr.decode', 'While vyr.encode']);
});

test.each(['[null,{"RATE":1.5}]', '{"RATE":1.5}'])('of the records %s, people see all that the bank could read', (rates) => {
  recordLists.add('FX_RATES');
  expect(readReply(`{"FX_RATES":${rates}}`)).toEqual({ FX_RATES: [{ RATE: '1.5' }] });
});

test('applyIf keeps what the target has', () => {
  expect(applyIf({ a: 1 }, { a: 2, b: 3 })).toEqual({ a: 1, b: 3 });
});
