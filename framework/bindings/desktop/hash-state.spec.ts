// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest';
import { CommManager } from '../../core/message-bus';
import { HashManager, type HashData } from './hash-state';

// A new HashManager reads the address at once, so what one test left there would show up in the
// next.
beforeEach(() => history.replaceState(null, '', '/'));
const go = (hash: string): void => CommManager.raiseEvent('hashchange', hash);

// Each row holds a name, the addresses in their order, and what is published after the last.
// `toEqual` takes a key that is undefined for a missing one, so the cleared `empty` mark needs no
// mention.
test.each<[string, string[], HashData]>([
  ['no address at the start says nothing', [], {}],
  ['names keep their values', ['#a=1&b=2', '#b=3'], { a: '1', b: '3' }],
  ['an empty address forgets them', ['#a=1', ''], { empty: true }],
  ['what follows is no longer empty', ['#a=1', '', '#b=2'], { b: '2' }],
  ['one that nobody can read says nothing, and the next counts', ['#a=%', '#b=2'], { b: '2' }],
  ['a value ends at the next sign', ['#a=1=2&c'], { a: '1', c: undefined }],
])('%s', async (_, hashes, published) => {
  const state = new HashManager();
  hashes.forEach(go);
  // Each address replaces `isRead` by a promise that waits for the one before, so it must be
  // looked up after the last address, not earlier.
  await state.isRead;
  expect(state.getHashData()).toEqual(published);
});

test('the address of a login is read only with its own password', async () => {
  const heard = vi.fn();
  const state = new HashManager({ password: 'one' });
  CommManager.registerHandler('hashupdated', 'test', undefined, heard);
  await state.setHash({ name: 'الحسابات & more=1' });
  expect(location.hash).toMatch(/^#[\w+/=]+$/);
  expect(location.hash).not.toContain('name');
  await vi.waitFor(() => expect(heard).toHaveBeenCalledWith({ name: 'الحسابات & more=1' }, 'hashupdated'));
  // The address still holds what the first password sealed. The second can't decrypt it, and a
  // failed reading counts as an empty address.
  const other = new HashManager({ password: 'two' });
  await other.isRead;
  expect(other.getHashData()).toEqual({ empty: true });
});
