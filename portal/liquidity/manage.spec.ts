import { test } from 'vitest';
import { answers, logIn, says } from '../test-bank';
import { manageStrHandler } from './manage';

const rights = (answer: string) =>
  Object.fromEntries(['CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'].map((change) => [`ALL_ACC_ENTITLED_FOR_${change}`, answer]));

test.each<[why: string, structure: object, more: object, said: string]>([
  ['a rule for groups', { INSTR_LIST: [{ GROUPSWEEPRULE: 'G1' }] }, { MANAGE_STR_NA: 'It has ended.' }, 'together with others'],
  ['what the bank says', rights('N'), { MANAGE_STR_NA: 'It has ended.' }, 'It has ended.'],
  ['no right to all its accounts', rights('N'), {}, 'You are not entitled'],
])('a structure isn’t changed against %s', async (_, structure, more, said) => {
  await logIn();
  answers('STR_AMD_TI_DETAIL_ACTION', () => ({ success: 'true', STRUC_DATA: { INSTR_LIST: [], ...structure }, ...more }));
  await manageStrHandler('1', '1', 'Y');
  await says(said);
});
