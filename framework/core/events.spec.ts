/*
 * Pins down where `Observable` and `Event` part ways: in what a listener's error does to the
 * raiser, and in what purging an unheard event removes.
 */
import { expect, test, vi } from 'vitest';
import { Event, Observable } from './events';
import { LOGGER } from './logger';

const fail = () => {
  throw new Error('no');
};

test('an error ends the raise: an observable logs it, a strict event hands it on', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  const never = vi.fn();
  const answers = [Observable, Event].map((Source) => {
    const source = new Source();
    source.registerListener('save', (amount: number) => amount + 1);
    source.registerListener('save', fail);
    source.registerListener('save', never);
    // Wrapped in a function, so that the strict source throws inside `expect` and not while the
    // list is built.
    return () => source.raiseEvent('save', 1);
  });
  // The first listener's 1 + 1 is kept although the second one fails; the third isn't reached.
  expect(answers[0]()).toEqual([2]);
  expect(answers[1]).toThrow('no');
  expect(never).not.toHaveBeenCalled();
  expect(error).toHaveBeenCalledTimes(1);
});

// Each case starts with three listeners for "a" and one for "b"; `left` counts those that still
// answer.
test.each([
  ['one of a receiver twice registered', Observable, ['a', 'me'], { a: 2, b: 1 }],
  ['a whole event', Observable, ['a'], { a: 0, b: 1 }],
  ['everything', Observable, [], { a: 0, b: 0 }],
  ['an event nobody listens to', Observable, ['c'], { a: 3, b: 1 }],
  ['an event nobody listens to, strictly', Event, ['c'], { a: 0, b: 0 }],
])('purges %s', (_, Source, args, left) => {
  const source = new Source();
  for (const scope of ['me', 'me', 'you']) source.registerListener('a', () => scope, scope);
  source.registerListener('b', () => 1);
  source.purgeListeners(...args);
  expect({ a: source.raiseEvent('a').length, b: source.raiseEvent('b').length }).toEqual(left);
});
