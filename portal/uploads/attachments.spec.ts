/*
 * Takes a small window with an upload panel through its life at the sandbox bank: it opens with
 * three documents that the bank has, gets new files, loses them and is opened again for reading.
 * The window is defined here with the rules of `attachments` alone, so no other form's rules take
 * part. Opening a document is replaced by a mock that records the call.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm, reopen } from '../shell/open';
import { defineWindow } from '../shell/window';
import { holds, logIn, says, shows } from '../test-bank';
import { attachments } from './attachments';

const openWindow = vi.fn();
// Vitest moves this above the imports, before `openWindow` has a value. The arrow function reads
// it when a document is opened, which is late enough.
vi.mock('../shell/download', async (original) => ({
  ...(await original<object>()),
  openDocument: (...call: unknown[]) => openWindow(...call),
}));

defineWindow({
  formId: 'WITH_FILES',
  title: 'Files',
  bar: {},
  on: attachments(),
  items: [
    { itemId: 'FILE_ATTACHMENTS', itemType: 'UPLOADPANEL' },
    { itemId: 'FILE_ATTACHMENTS_DETAILS', itemType: 'TEXT' },
    { itemId: 'FILE_HYPERLINK', itemType: 'HYPERLINK' },
  ],
});
const known = ['contract', 'plan', 'map'].map((name) => ({
  FILE_NAME: `${name}.pdf`,
  FILE_DESC: `The ${name}`,
  ENCRYPT_FILENM: `stored-${name}.pdf`,
}));

test('the description stays as it was typed, as long as there is an attached file, and files at the bank can be opened', async () => {
  await logIn();
  await openForm({ form: 'WITH_FILES', container: 'WITH_FILES', extra: { fileDetail: known } });
  await shows('WITH_FILES');
  await holds({ FRM_MULTI_FILE_UPLOAD: { FILE_NM: known.map(({ FILE_NAME }) => FILE_NAME) }, FILE_ATTACHMENTS_DETAILS: 'The map' });
  // Rows count from 0, so 1 is the plan.
  screen.form.handlerEvent('vyrclick', 'FILE_HYPERLINK', 1, 'FRM_MULTI_FILE_UPLOAD');
  expect(openWindow).toHaveBeenLastCalledWith('stored-plan.pdf', undefined, undefined, 'attachment');

  const panel = screen.uploads('FILE_ATTACHMENTS');
  panel.add(new File(['a'], 'tool.exe'));
  await says('one of these kinds: pdf');
  for (const name of ['a.pdf', 'b.final.png']) panel.add(new File(['a'], name));
  expect(panel.store).toHaveLength(2);
  screen.type({ FILE_ATTACHMENTS_DETAILS: 'Two more' });
  // Taking out the first file leaves one, and the text stays. Taking out the second leaves none,
  // which empties and disables the field.
  for (const left of ['Two more', '']) {
    panel.takeOut(panel.store[0].id);
    expect(screen.form.getModelData().FILE_ATTACHMENTS_DETAILS).toBe(left);
  }
  expect(screen.field('FILE_ATTACHMENTS_DETAILS')?.enabled).toBe(false);

  panel.add(new File(['a'], 'c.pdf'));
  screen.type({ FILE_ATTACHMENTS_DETAILS: 'The third' });
  // The typed text comes back instead of "The map", because the rules fill in the last document's
  // description only where the field is empty.
  await reopen(screen.form, { mode: 'view' });
  await holds({ FRM_MULTI_FILE_UPLOAD: { FILE_NM: known.map(({ FILE_NAME }) => FILE_NAME) }, FILE_ATTACHMENTS_DETAILS: 'The third' });
});
