import { expect, test, vi } from 'vitest';
import * as dialogs from '../../forms/dialogs';
import { openFile } from './bank-file';

// The first row is decoded, so %20 becomes the space before "1.pdf"; the others fall to the second
// pattern, which leaves the quotes out.
test.each([
  [`attachment; filename*=UTF-8''%D9%81%D8%A7%D8%AA%D9%88%D8%B1%D8%A9%201.pdf`, 'فاتورة 1.pdf'],
  ['inline; filename="Charges.pdf"', 'Charges.pdf'],
  ['attachment; filename=Charges.pdf', 'Charges.pdf'],
])('a file goes on under the name that the bank gives it: %s', async (disposition, name) => {
  vi.stubGlobal('fetch', async () => new Response('', { headers: { 'content-disposition': disposition } }));
  vi.stubGlobal('localStorage', { getItem: () => 'https://bank.example/' });
  const share = vi.fn(async () => {});
  vi.stubGlobal('navigator', { canShare: () => true, share });
  await openFile('FileDownloadServlet');
  expect(share).toHaveBeenCalledWith({ files: [expect.objectContaining({ name })] });
});

test('a file that comes too long after the tap to be shared is saved', async () => {
  vi.stubGlobal('fetch', async () => new Response('', { headers: { 'content-disposition': 'attachment; filename="Charges.pdf"' } }));
  vi.stubGlobal('localStorage', { getItem: () => 'https://bank.example/' });
  // Only an AbortError counts as the user's own choice; this rejection lets show go on to the
  // link.
  vi.stubGlobal('navigator', { canShare: () => true, share: () => Promise.reject(new DOMException('', 'NotAllowedError')) });
  const link = { download: '', click: vi.fn() };
  vi.stubGlobal('document', { createElement: () => link });
  await openFile('FileDownloadServlet');
  expect(link.click).toHaveBeenCalled();
  expect(link.download).toBe('Charges.pdf');
});

test('where the bank refuses in place of sending a file, people read why', async () => {
  // JSON without a content-disposition counts as a refusal, even with status 200.
  const refusal = Response.json({ success: 'false', ERR_MESS: ['This statement is no longer kept.'] });
  vi.stubGlobal('fetch', async () => refusal);
  vi.stubGlobal('localStorage', { getItem: () => 'https://bank.example/' });
  const told = vi.spyOn(dialogs, 'tell').mockReturnValue();
  await openFile('FileDownloadServlet');
  expect(told).toHaveBeenCalledWith(expect.objectContaining({ message: 'This statement is no longer kept.' }));
});
