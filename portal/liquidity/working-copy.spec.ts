import { expect, test } from 'vitest';
import { Refused, Unanswered } from '../shell/ask';
import { removeInstruction, type Structure } from './structure';
import { catchUp, changeCopy } from './working-copy';

test.each([
  ['had made it', undefined, true, ['b', 'c']],
  ['refuses it', new Refused(), false, ['a', 'b', 'c']],
])('a removal without an answer is asked for once more, and the bank %s', async (_, answer, hasChanged, left) => {
  const structure: Structure = { INSTR_LIST: ['a', 'b', 'c'].map((name, index) => ({ name, INSTR_ID: index + 1 })) };
  const answers = [new Unanswered(), answer];
  const ask = async () => {
    const next = answers.shift();
    if (next) throw next;
  };
  await expect(changeCopy(structure, ask, (own) => removeInstruction(own, 1))).rejects.toThrow();
  expect([await catchUp(structure), await catchUp(structure)]).toEqual([hasChanged, false]);
  expect(structure.INSTR_LIST.map(({ name }) => name)).toEqual(left);
});
