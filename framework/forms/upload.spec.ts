/*
 * Sends files from two upload panels of one form, with `postFile` replaced by a bank whose answer
 * each test can choose. Every test starts with two files in ONE and one in TWO, none of them sent.
 * Covered are the order of sending, stopping and sending again, refusal of unfit files, a file
 * that can't be read any more, and clearing.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { VFR } from './definitions';
import { FormManager } from './manager';
import { screen } from './test-binding';
import type { FilePost } from './file-post';
import type { UploadPanel } from './upload';

/**
 * `answer` has no value until `beforeEach` sets it, and is looked up at each post, so a test can
 * change it between two files.
 */
const bank = vi.hoisted(() => ({ sent: [] as string[], answer: undefined as unknown as (post: FilePost) => Promise<unknown> }));
vi.mock('./file-post', () => ({
  postFile(post: FilePost) {
    bank.sent.push(post.file.name);
    return bank.answer(post);
  },
}));
// The limit of 4 just admits the content "%PDF", four bytes long; "%PDF-1" with six is too large.
VFR.addFormDef('FORM', {
  children: ['ONE', 'TWO'].map((itemId) => ({ itemId, itemType: 'UPLOADPANEL', editableInd: 'Y', fileTypes: 'pdf, png', maxFileSize: 4 })),
});

let fm: FormManager;
/**
 * `add` returns the reason for a refusal, and `undefined` for a file that is taken.
 */
const panel = (name: string) => fm.findField(name) as UploadPanel & { add(file: File): string | undefined };
const stored = async () => ({ response: { success: 'true', enryptedFileName: 'x1.pdf', attachmentRefNumber: 'F1' } });

beforeEach(async () => {
  bank.sent = [];
  bank.answer = stored;
  fm = new FormManager({ formId: 'FORM' });
  fm.getFormView();
  await fm.open();
  for (const [name, file] of [
    ['ONE', 'a.pdf'],
    ['ONE', 'b.pdf'],
    ['TWO', 'c.png'],
  ])
    panel(name).add(new File(['%PDF'], file));
});

test('files of all panels leave one after another, counted through, and the form goes on once', async () => {
  const [asked, done] = [vi.fn(), vi.fn()];
  for (const name of ['ONE', 'TWO']) fm.registerHandler('beforeupload', name, (_, ...call) => asked(...call));
  fm.uploadFile('state', done);
  // A second call while files are under way must neither send them twice nor call `done` again.
  fm.uploadFile('state', done);
  expect(screen.upload).toMatchObject({ msg: 'Uploading File, please wait...', modal: true });
  // The first file leaves within the call itself; the next waits for its answer.
  expect(bank.sent).toEqual(['a.pdf']);
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  expect(done.mock.calls).toEqual([['uploaded']]);
  // The number and the total run over all panels, so the file in TWO is the third of three.
  expect(asked.mock.calls).toEqual([
    ['ONE', 1, 3],
    ['ONE', 2, 3],
    ['TWO', 3, 3],
  ]);
  expect(screen.upload).toBeUndefined();
  // Here `totalcount` is 1, as it counts the panel's own files, not the form's.
  expect(fm.getModelData().TWO).toEqual([
    { state: 'done', filename: 'c.png', totalcount: 1, enryptedFileName: 'x1.pdf', attachmentRefNumber: 'F1', filesize: '4' },
  ]);
});

test('one press stops all files and keeps the form back until they are sent after all', async () => {
  const done = vi.fn();
  // This post stays open until its signal is aborted, and then ends without an answer.
  bank.answer = ({ signal }) => new Promise((resolve) => signal.addEventListener('abort', () => resolve(undefined)));
  fm.uploadFile('state', done);
  // The first file is already waiting on the answer above, so this one serves only the second
  // attempt.
  bank.answer = stored;
  screen.upload!.stop();
  await vi.waitFor(() => expect(screen.upload).toBeUndefined());
  // Only a.pdf was under way, but the two files still waiting are stopped as well.
  expect(
    Object.values(fm.updateFileStatus())
      .flat()
      .map(({ state }) => state),
  ).toEqual(['stopped', 'stopped', 'stopped']);
  expect(done).not.toHaveBeenCalled();
  fm.uploadFile('state', done);
  await vi.waitFor(() => expect(done).toHaveBeenCalled());
  // a.pdf stands here twice because its first post was broken off; the others had not left before.
  expect(bank.sent).toEqual(['a.pdf', 'a.pdf', 'b.pdf', 'c.png']);
});

test.each([
  ['notes.txt', '%PDF', /notes\.txt.*pdf, png/],
  ['big.pdf', '%PDF-1', /big\.pdf.*too large/],
  ['empty.pdf', '', /empty\.pdf.*empty/],
])('%s is refused before anything is sent', (name, content, reason) => {
  expect(panel('TWO').add(new File([content], name))).toMatch(reason);
  // The one file left is c.png from `beforeEach`.
  expect(panel('TWO').store).toHaveLength(1);
});

test('a file that was saved anew since it was chosen has to be chosen again: the line isn’t to blame', async () => {
  bank.answer = async ({ file }) => {
    // Made unreadable only during the post, which itself ends without an answer as if the line had
    // failed. Reading the file afterwards is what tells the two causes apart.
    vi.spyOn(file, 'slice').mockReturnValue({ arrayBuffer: () => Promise.reject(new Error('NotReadableError')) } as never);
    return undefined;
  };
  expect(await fm.sendFiles()).toBe(false);
  expect(panel('TWO').store).toMatchObject([{ state: 'failed', error: 'c.png has changed since you chose it. Choose it again.' }]);
});

test('only a list of names clears panels', () => {
  // The cast gets a plain string past the type. It must clear nothing, not even the panel of that
  // name.
  expect(fm.clearUploadPanel('ONE' as never)).toEqual({});
  expect(Object.keys(fm.clearUploadPanel(['ONE']))).toEqual(['ONE']);
  expect(fm.getModelData()).toMatchObject({ ONE: '', TWO: [{ filename: 'c.png' }] });
  // A cleared panel still reports one entry, with empty fields and a count of "0", while its value
  // in the model is an empty text.
  const empty = { state: '', filename: '', totalcount: '0' };
  expect(fm.updateFileStatus()).toMatchObject({ ONE: [empty], TWO: [{ filename: 'c.png' }] });
});
