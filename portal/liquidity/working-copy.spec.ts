/*
 * Checks how a page keeps in step with the bank's single working copy. The first test loses the
 * answer to a change and lets catchUp send it again. The second lets another window take the copy
 * over, after which nothing may be sent until this window has opened its structure anew.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { Refused, Unanswered } from '../shell/ask';
import { logIn, says, shows } from '../test-bank';
import { manageStrHandler } from './manage';
import { removeInstruction, type Structure } from './structure';
import { catchUp, changeCopy, mustBeOpen } from './working-copy';

test.each([
  ['had made it', undefined, true, ['b', 'c']],
  ['refuses it', new Refused(), false, ['a', 'b', 'c']],
])('a removal without an answer is sent again, and the bank %s', async (_, answer, hasChanged, left) => {
  const structure: Structure = { INSTR_LIST: ['a', 'b', 'c'].map((name, index) => ({ name, INSTR_ID: index + 1 })) };
  // Used up in order: the first request goes unanswered, and the second, sent by catchUp, succeeds
  // (undefined) or is refused.
  const answers = [new Unanswered(), answer];
  const ask = async () => {
    const next = answers.shift();
    if (next) throw next;
  };
  await expect(changeCopy(structure, ask, (own) => removeInstruction(own, 1))).rejects.toThrow();
  // The second catchUp returns false in both cases, because success and refusal alike remove the
  // change from those waiting.
  expect([await catchUp(structure), await catchUp(structure)]).toEqual([hasChanged, false]);
  expect(structure.INSTR_LIST.map(({ name }) => name)).toEqual(left);
});

test('a structure that another window has opened since isn’t sent in place of this one', async () => {
  await logIn();
  const open = async () => {
    await manageStrHandler('S1', 'G1', 'Y');
    await shows('MNG_STR_WIN');
    screen.type({ STR_NAME: 'Evening' });
  };
  await open();
  // A channel doesn't hear its own messages but does hear those of another object with the same
  // name, so this one can play the other window.
  const other = new BroadcastChannel('structure');
  other.postMessage('');
  // The message arrives asynchronously, so the buttons must wait until it has taken effect.
  await vi.waitFor(() => expect(mustBeOpen).toThrow());
  for (const button of ['SUBMIT', 'ADD']) {
    screen.press(button);
    await says('another window');
    screen.dialogs.length = 0;
  }
  // The user may answer a question about a removal only now.
  const ask = vi.fn();
  await expect(changeCopy({ INSTR_LIST: [] }, ask, () => {})).rejects.toThrow();
  expect(ask).not.toHaveBeenCalled();
  await open();
  expect(mustBeOpen).not.toThrow();
  other.close();
});
