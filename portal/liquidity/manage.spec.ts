/*
 * Drives the windows for sweep structures and their instructions from login to the message or data
 * that results, against a simulated bank. A test first logs in, then changes the bank's answers
 * where its case needs it, and only then opens a window, because the answer must be in place
 * before the request. The functions given to answers can build on the usual reply, so a test
 * states just what differs. The screen stands for the form now open, which is why tests wait for a
 * window before they type or press. Results are read from the fields, from the messages, or from
 * the data behind the form through managed and take.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { openInstruction } from './instruction';
import { amendInstruction, initiateSweep, manageStrHandler, mend, viewTransaction } from './manage';
import { managed, take, type Managed } from './managed';
import { showStructure } from './structure-window';
import type { Structure } from './structure';

/**
 * Gives the same answer for each of the four changes, so rights('N') refuses them all at once.
 */
const rights = (answer: string) =>
  Object.fromEntries(['CRSTAM', 'AMLOSR', 'CRSTSU', 'CRSTCN'].map((change) => [`ALL_ACC_ENTITLED_FOR_${change}`, answer]));

// The rows also fix which reason wins. A group rule is named even when the bank has its own
// message, and the bank's message is shown rather than the lack of rights. That lack is named when
// nothing else is said.
test.each<[why: string, structure: object | undefined, more: object, said: string]>([
  ['a rule for groups', { INSTR_LIST: [{ GROUPSWEEPRULE: 'G1' }] }, { MANAGE_STR_NA: 'It has ended.' }, 'together with others'],
  ['what the bank says', rights('N'), { MANAGE_STR_NA: 'It has ended.' }, 'It has ended.'],
  ['what the bank says, without the structure', undefined, { MANAGE_STR_NA: 'It has ended.' }, 'It has ended.'],
  ['no right to all its accounts', rights('N'), {}, 'You are not entitled'],
])('a structure can’t be changed because of %s', async (_, structure, more, said) => {
  await logIn();
  // Stays undefined in the row without a structure. Elsewhere the empty list is a default, which
  // the row with a group rule replaces.
  const STRUC_DATA = structure && { INSTR_LIST: [], ...structure };
  answers('STR_AMD_TI_DETAIL_ACTION', () => ({ success: 'true', STRUC_DATA, ...more }));
  await manageStrHandler('1', '1', 'Y');
  await says(said);
});

test('each kind of structure has its own times of day', async () => {
  await logIn();
  // ACROSS occurs in both maps, so its times are joined from "1" and "3". WITHIN has just "1,8",
  // which lacks the "3" chosen below.
  answers('INIT_TXN_ACTION', ({ INIT_DATA }) => ({
    INIT_DATA: {
      ...(INIT_DATA as object),
      SUB_PROD_INT_EXEC_MODE_MAP: { WITHIN: '1,8', ACROSS: '1' },
      SUB_PROD_EXT_EXEC_MODE_MAP: { ACROSS: '3' },
    },
  }));
  await initiateSweep();
  await shows('INITIATE_SWEEP_WINDOW');
  // Watched only once the window is open, so the calls made while it was built don't count.
  const offered = vi.spyOn(screen.form, 'updateComboRawStore');
  screen.type({ SUB_PROD_CODE: 'ACROSS' });
  expect(offered).toHaveBeenLastCalledWith('INSTR_EXEC_MODE', ['1', '3'], expect.anything());
  screen.type({ INSTR_EXEC_MODE: '3' });
  // The time "3" isn't offered for WITHIN, so it must be emptied rather than kept as a choice the
  // new kind doesn't have.
  screen.type({ SUB_PROD_CODE: 'WITHIN' });
  expect(screen.form.getModelData().INSTR_EXEC_MODE).toBe('');
});

test('a structure can be defined at a bank that names its kinds only with their times of day', async () => {
  await logIn();
  // The undefined values come after the spread and so remove both lists, while the times of day in
  // the usual reply remain.
  answers('INIT_TXN_ACTION', ({ INIT_DATA }) => ({
    INIT_DATA: { ...(INIT_DATA as object), SUB_PROD_LIST: undefined, CAL_LIST: undefined },
  }));
  await initiateSweep();
  await shows('INITIATE_SWEEP_WINDOW');
  // Nothing was typed: the kind and the time are what the window chose by itself.
  await holds({ SUB_PROD_CODE: 'WITHIN', INSTR_EXEC_MODE: '1' });
});

test('accounts can be chosen where a kind of structure has a single rule for them', async () => {
  await logIn();
  // The bank may send one kind as a bare object instead of a list, and one rule as plain text.
  // Code that expects lists would fail on either.
  const kind = { SUB_PROD_CODE: 'WITHIN', SUB_PROD_DESC: 'Within', MUST_SHARE: 'INSTR_CCY_CODE' };
  answers('INIT_TXN_ACTION', ({ INIT_DATA }) => ({ INIT_DATA: { ...(INIT_DATA as object), SUB_PROD_LIST: kind } }));
  await initiateSweep();
  await shows('INITIATE_SWEEP_WINDOW');
  // The rule asks for a shared currency. It is empty here since no account has been chosen yet,
  // but it is still part of the request.
  expect(await screen.form.handlerEvent('vyrbeforeload', 'INSTR_SUB_ACC_NO')).toMatchObject({ INSTR_CCY_CODE: '' });
});

test('where the bank names the accounts of a sweep by their numbers alone, people read these', async () => {
  await logIn();
  answers('STR_AMD_TI_DETAIL_ACTION', ({ STRUC_DATA, ...reply }) => {
    const structure = STRUC_DATA as Structure;
    // Without a name, the number is all that is left to show in the field.
    for (const row of structure.INSTR_LIST) delete row.INSTR_SUB_ACC_NAME;
    return { ...reply, STRUC_DATA: structure };
  });
  await amendInstruction('S1', 'G1', 2);
  await shows('AMEND_SWEEP_WINDOW');
  await holds({ INSTR_SUB_ACC_NO: '001204829077' });
});

test('a structure that runs again isn’t shown as paused, though its record still has the old request', async () => {
  await logIn();
  // Both old marks say "Y", and yet the field and the data to send must say "N".
  answers('STR_AMD_TI_DETAIL_ACTION', ({ STRUC_DATA, ...reply }) => ({
    ...reply,
    STRUC_DATA: { ...(STRUC_DATA as object), PORTAL_SUSPEND_FLG: 'Y', SUSPEND_ACTION: 'Y' },
  }));
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  await holds({ PORTAL_SUSPEND_FLG: 'N' });
  expect(take(screen.form)).toMatchObject({ SUSPEND_ACTION: 'N' });
});

test('without a pause, its days aren’t sent', async () => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  screen.type({ PORTAL_SUSPEND_FLG: 'Y' });
  screen.type({ STR_SUSP_START_DATE: '10/01/2030' });
  // Shows that the day was really taken while the pause was on. Without this, the empty day below
  // could just mean that typing had no effect.
  expect(take(screen.form)).toMatchObject({ STR_SUSP_START_DATE: '10/01/2030' });
  screen.type({ PORTAL_SUSPEND_FLG: 'N' });
  expect(take(screen.form)).toMatchObject({ STR_SUSP_START_DATE: '' });
});

test('choosing another account removes all that the bank knows of the one before', async () => {
  await logIn();
  answers('STR_AMD_TI_DETAIL_ACTION', ({ STRUC_DATA, ...reply }) => {
    const structure = STRUC_DATA as Structure;
    // Filled in first, since fields that were empty from the start couldn't show that they are
    // cleared.
    Object.assign(structure.INSTR_LIST[0], { INSTR_ICL_ID: 'A7', INSTR_ICL_TRACKING: 'Y' });
    return { ...reply, STRUC_DATA: structure };
  });
  await amendInstruction('S1', 'G1', 1);
  await shows('AMEND_SWEEP_WINDOW');
  // Remembered to check that a new sub account leaves the other side of the sweep as it was.
  const { MASTER_AC_SRNO } = screen.form.getModelData();
  // The chosen row carries just a number. Whatever it doesn't bring, such as SUB_AC_SRNO, must
  // become empty and not stay from the former account.
  screen.form.handlerEvent('vyrafterselect', 'INSTR_SUB_ACC_NO', { INSTR_ACC_NO: '001204829077' });
  await holds({ SUB_ACC_NO: '001204829077', SUB_AC_SRNO: '', INSTR_ICL_ID: '', INSTR_ICL_TRACKING: '', MASTER_AC_SRNO });
});

test.each([
  ['a structure that runs keeps its first day', true],
  ['a structure that was never approved can get another first day', false],
])('%s', async (_, isLive) => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  // The case without approval reuses the same structure under another function and mode, so the
  // first day differs for no other reason.
  const found: Managed = isLive ? managed(screen.form) : { ...managed(screen.form), functionCode: 'CRSTRC', mode: 'DEFINE' };
  await showStructure(found);
  await shows('MNG_STR_WIN');
  expect(screen.field('STR_START_DATE')?.config.mode).toBe(isLive ? 'view' : 'edit');
  // The instruction is told directly whether the structure is live, and this decides which of the
  // two windows opens.
  await openInstruction({ ...found, isLive, taken() {} }, found.structure.INSTR_LIST[0]);
  await shows(isLive ? 'AMEND_SWEEP_WINDOW' : 'INITIATE_SWEEP_WINDOW');
  expect(screen.field('INSTR_START_DATE')?.enabled).toBe(!isLive);
});

test('a structure that is corrected after a lost answer is sent without a question', async () => {
  await logIn();
  const sent: string[] = [];
  // The first sending fails after its reference is noted, as when an answer gets lost. The second
  // gets the usual reply.
  answers('MNG_STR_SAVE_TXN', (reply) => {
    sent.push(String(reply.INPUT_REFERENCE_NO));
    return sent.length > 1 ? reply : Promise.reject(new Error('It never comes.'));
  });
  await initiateSweep();
  await shows('INITIATE_SWEEP_WINDOW');
  // Selecting passes on the number and currency; the text that people see in the field is typed
  // separately below.
  const choose = (field: string, INSTR_ACC_NO: string) =>
    screen.form.handlerEvent('vyrafterselect', field, { INSTR_ACC_NO, INSTR_CCY_CODE: 'EUR' });
  choose('INSTR_SUB_ACC_NO', '001204829077');
  choose('INSTR_MASTER_ACC_NO', '001204821901');
  screen.type({ INSTR_SUB_ACC_NO: 'Tax reserve', INSTR_MASTER_ACC_NO: 'Operating account' });
  screen.press('SAVE');
  await shows('MNG_STR_WIN');
  screen.type({ STR_NAME: 'Evening' });
  screen.press('SUBMIT');
  await says('counts only once');
  // Uses the reference of the first sending, so this is the correction of that same request and
  // not a new structure.
  await mend({ ACTION: 'CRSTRC', INPUT_REFERENCE_NO: sent[0], INPUT_VER_NO: '1' });
  screen.type({ STR_NAME: 'Night' });
  screen.press('SUBMIT');
  // No dialog is answered in between, so a question would hold back the second sending and the
  // wait would fail.
  await vi.waitFor(() => expect(sent).toHaveLength(2));
});

test('when the request to end a structure is corrected, there is no day to enter, for which the bank wouldn’t wait', async () => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  const modeOf = (field: string) => screen.field(field)?.config.mode;
  // The same field can be edited in the ordinary window, which shows that the request to end is
  // what locks it.
  expect(modeOf('STR_END_DATE')).toBe('edit');
  await showStructure({ ...managed(screen.form), functionCode: 'CRSTCN', mode: 'DEFINE' });
  await shows('MNG_STR_WIN');
  expect(['STR_NAME', 'STR_END_DATE', 'PORTAL_SUSPEND_FLG'].map(modeOf)).toEqual(['view', 'view', 'view']);
});

test('whoever only looks at a structure reads its kind by its name', async () => {
  await logIn();
  // With "N" the structure is opened to look at, where the other tests pass "Y" to change it.
  await manageStrHandler('S1', 'G1', 'N');
  await shows('MNG_STR_WIN');
  await holds({ SUB_PROD_CODE: 'Across currencies' });
});

test('an instruction can pause again from another day than the first time', async () => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  const { structure, ...found } = managed(screen.form);
  const before = { INSTR_SUSP_START_DATE: '01/02/2020', INSTR_SUSP_END_DATE: '05/02/2020' };
  // Changed in place, so the structure and the instruction handed over below still are the same
  // object. The status "N" with days in the past stands for a pause that is over.
  Object.assign(structure.INSTR_LIST[0], { INSTR_SUSP_STATUS: 'N', ...before });
  await openInstruction({ ...found, structure, isLive: true, taken() {} }, structure.INSTR_LIST[0]);
  await shows('AMEND_SWEEP_WINDOW');
  screen.type({ INSTR_SUSP_STATUS: 'Y' });
  // The old days must go once a pause is chosen again, or it would start with days long past.
  await holds({ INSTR_SUSP_START_DATE: '', INSTR_SUSP_END_DATE: '' });
  expect(screen.field('INSTR_SUSP_START_DATE')?.enabled).toBe(true);
});

test('ending an instruction sends it as it runs, not as it was typed', async () => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  const found = managed(screen.form);
  // Copied before the window opens, so that nothing done there can alter what is expected.
  const [runs] = structuredClone(found.structure.INSTR_LIST);
  const taken = vi.fn();
  await openInstruction({ ...found, isLive: true, taken }, found.structure.INSTR_LIST[0]);
  await shows('AMEND_SWEEP_WINDOW');
  // This change is left unsaved on purpose: it must not appear in what is handed over.
  screen.type({ INSTR_MAX_BALANCE: '900000' });
  screen.press('TERMINATE');
  await vi.waitFor(() => expect(screen.dialogs).toHaveLength(1));
  // Ending asks for confirmation, so nothing is handed over before this answer.
  screen.answer('yesHandler');
  await vi.waitFor(() => expect(taken).toHaveBeenCalledWith(expect.objectContaining({ ...runs, INSTR_TRACKER: 'T' })));
});

test('the approver of an instruction’s end sees it as it runs, without earlier changes', async () => {
  await logIn();
  // The amount and account differ from those of the instruction that runs, so it shows which of
  // them the approver gets.
  const ending = { INSTR_ID: '2', INSTR_PRIORITY: '2', INSTR_TRACKER: 'T', INSTR_TRANSFER_AMOUNT: '7', INSTR_SUB_ACC_NO: '001204827730' };
  const STRUC_DATA = { STR_ID: 'S1', STR_GRPID: 'G1', INSTR_LIST: [ending] };
  answers('VIEW_GET_TXN', () => ({ success: 'true', INIT_DATA: {}, STRUC_DATA }));
  await viewTransaction({ ACTION: 'CRSTAM', STATUS: 'RA', INPUT_REFERENCE_NO: 'T1', INPUT_VER_NO: '1' });
  await shows('MNG_STR_WIN');
  const runs = { INSTR_TRANSFER_AMOUNT: '200000.00', INSTR_SUB_ACC_NO: '001204829077' };
  // The running values replace the sent ones, so the amount "7" reads "200000.00". The tracker "T"
  // and the priority stay, since they carry the request itself.
  expect(managed(screen.form).structure.INSTR_LIST).toMatchObject([{ ...ending, ...runs }]);
});

test('the approver of a pause reads the kind of structure, and the instructions that run where the bank sends none with it', async () => {
  await logIn();
  // There is no INSTR_LIST here, so the instructions expected below have to come from the
  // structure that runs.
  const STRUC_DATA = { STR_ID: 'S1', STR_GRPID: 'G1', SUB_PROD_CODE_DESC: 'In one country', PORTAL_SUSPEND_FLG: 'Y' };
  answers('VIEW_GET_TXN', () => ({ STRUC_DATA }));
  await viewTransaction({ ACTION: 'CRSTSU', STATUS: 'RA', INPUT_REFERENCE_NO: 'T1', INPUT_VER_NO: '1' });
  await shows('MNG_STR_WIN');
  await holds({ SUB_PROD_CODE: 'In one country' });
  expect(managed(screen.form).structure.INSTR_LIST).toContainEqual(expect.objectContaining({ INSTR_SUB_ACC_NO: '001204829077' }));
});

test('a change can be read and decided on also where its approver may not see the structure that runs', async () => {
  await logIn();
  // A single instruction, sent as an object and not as a list; the form must still hold a list of
  // one.
  const changed = { INSTR_ID: '1', INSTR_PRIORITY: '1', OLD_INSTR_PRIORITY: '1', INSTR_TRACKER: 'N', INSTR_SUB_ACC_NO: '001204827730' };
  answers('VIEW_GET_TXN', () => ({ STRUC_DATA: { STR_ID: 'S1', STR_GRPID: 'G1', INSTR_LIST: changed } }));
  // The running structure is refused, so there is nothing to compare with. The window opens all
  // the same, with the change as sent.
  answers('STR_VIEW_HIERARCHY', () => ({ success: 'false' }));
  await viewTransaction({ ACTION: 'CRSTAM', STATUS: 'RA', INPUT_REFERENCE_NO: 'T1', INPUT_VER_NO: '1' });
  await shows('MNG_STR_WIN');
  expect(managed(screen.form).structure.INSTR_LIST).toMatchObject([changed]);
});

test('an instruction is taken where the bank’s answer is no refusal, and says nothing else', async () => {
  await logIn();
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  const found = managed(screen.form);
  // An empty answer has no success mark, but it doesn't refuse either, so it counts as accepted.
  answers('INSTR_SUBMIT', () => ({}));
  const taken = vi.fn();
  await openInstruction({ ...found, isLive: true, taken }, found.structure.INSTR_LIST[0]);
  await shows('AMEND_SWEEP_WINDOW');
  screen.type({ INSTR_MAX_BALANCE: '900000' });
  screen.press('SAVE');
  await vi.waitFor(() => expect(taken).toHaveBeenCalled());
});

test('whoever sends a structure reads that it awaits approval, where the bank answers its reference alone', async () => {
  await logIn();
  // The reply has a reference but no message, so the portal has to supply the words itself.
  answers('MNG_STR_SAVE_TXN', () => ({ INPUT_REFERENCE_NO: 'L1' }));
  await amendInstruction('S1', 'G1', 1);
  await shows('AMEND_SWEEP_WINDOW');
  screen.type({ INSTR_MAX_BALANCE: '900000' });
  screen.press('SAVE');
  await says('has to approve it');
});

test('another amount changes nothing else, also where the bank doesn’t repeat what the accounts allow', async () => {
  await logIn();
  const terms = { INSTR_SUB_BAL_TYPE: 'A', INSTR_FORCE_DEBIT: 'Y' };
  // Left out of the reply to see whether the window takes their absence for a change.
  const unsaid = ['INSTR_EXE_FREQ', 'INSTR_EXE_FREQ_OPTION', 'EXE_FREQ_DAILY_UNIT1', 'SUB_BAL_TYPES'];
  answers('STR_AMD_TI_DETAIL_ACTION', ({ STRUC_DATA, ...reply }) => {
    const [first, ...others] = (STRUC_DATA as Structure).INSTR_LIST;
    const said = Object.fromEntries(
      Object.entries({ ...first, ...terms, INSTR_EXEC_MODE: '8' }).filter(([name]) => !unsaid.includes(name)),
    );
    return { ...reply, STRUC_DATA: { ...(STRUC_DATA as Structure), INSTR_LIST: [said, ...others] } };
  });
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  const { structure, ...found } = managed(screen.form);
  const taken = vi.fn();
  await openInstruction({ ...found, structure, isLive: true, taken }, structure.INSTR_LIST[0]);
  await shows('AMEND_SWEEP_WINDOW');
  // Saved untouched at first: values that the window fills in or finds missing must not count as a
  // change.
  screen.press('SAVE');
  await says('changed nothing');
  screen.type({ INSTR_MAX_BALANCE: '900000' });
  screen.press('SAVE');
  // The frequency is handed over empty, as the bank left it, and not as a default of the form. The
  // other terms come back unchanged.
  await vi.waitFor(() => expect(taken).toHaveBeenCalledWith(expect.objectContaining({ ...terms, INSTR_EXE_FREQ: '' })));
});

test('a change that changes nothing isn’t sent', async () => {
  await logIn();
  await amendInstruction('S1', 'G1', 1);
  await shows('AMEND_SWEEP_WINDOW');
  screen.press('SAVE');
  await says('changed nothing');
  // The message of the first half would otherwise satisfy the same check at the end.
  screen.dialogs.length = 0;
  await manageStrHandler('S1', 'G1', 'Y');
  await shows('MNG_STR_WIN');
  screen.press('SUBMIT');
  // A structure passes through the window for priorities first, so the lack of changes is reported
  // after the second SUBMIT.
  await shows('CRSTRC_INSTR_PRIORITY_WIN');
  screen.press('SUBMIT');
  await says('changed nothing');
});

// A daily sweep is limited by its last day, a single one by the day it runs, so each is checked on
// its own field.
test.each([
  ['daily', 'D', 'INSTR_END_DATE'],
  ['single', 'O', 'INSTR_EXEC_DATE'],
])('a %s sweep can’t run after its structure has ended', async (_, INSTR_EXE_FREQ, field) => {
  await logIn();
  const structure = { INSTR_LIST: [], STR_END_DATE: '31/01/2028' };
  // No instruction is passed, so the window opens for a new one.
  await openInstruction({ init: {}, functionCode: 'CRSTRC', structure, taken() {} });
  await shows('INITIATE_SWEEP_WINDOW');
  screen.type({ INSTR_EXE_FREQ });
  // One day too late, across the end of a month. As text "01/02/2028" sorts before "31/01/2028",
  // so the check has to compare them as dates.
  screen.type({ [field]: '01/02/2028' });
  expect(screen.field(field)?.message).toBe('The structure ends before that.');
});
