import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { loadMaskManager } from '../../core/load-mask';
import { LOGGER } from '../../core/logger';
import { readRefusal, reasonsOf } from '../../core/refusal';
import type { RequestOptions } from '../../core/request';
import { longestSilence } from '../../core/time-limit';
import { tell } from '../../forms/dialogs';
import { openPanel } from './dialog';

/** The file's name. People call files anything, so the bank writes it encoded. Without its ending no phone would open the file. */
function nameIn(headers: Headers): string {
  const text = headers.get('content-disposition') ?? '';
  const encoded = /filename\*=UTF-8''([^;]+)/i.exec(text)?.[1];
  return encoded ? decodeURIComponent(encoded) : (/filename="?([^";]+)/i.exec(text)?.[1] ?? 'document');
}

/** Pictures show over the workspace; for anything else the user chooses what takes it, or it lies among the downloads. */
async function show(file: File): Promise<void> {
  const address = URL.createObjectURL(file);
  const forget = () => URL.revokeObjectURL(address);
  if (file.type.startsWith('image/')) {
    openPanel({
      kind: 'page',
      label: frameworkText('LBL_DOCUMENT', 'Document'),
      content: html`<img class="bank-page" src=${address} alt=${file.name} style="object-fit: contain" />`,
      onClosed: forget,
    });
    return;
  }
  if (navigator.canShare?.({ files: [file] })) {
    // A user who closes the question has changed their mind. After a slow download the tap is too long ago for the phone to ask at all.
    const isOver = await navigator.share({ files: [file] }).then(
      () => true,
      ({ name }: Error) => name === 'AbortError',
    );
    if (isOver) return forget();
  }
  Object.assign(document.createElement('a'), { href: address, download: file.name }).click();
  setTimeout(forget, 60_000);
}

/** The bank has answered, but sent no file. The message holds its reasons. */
class Refused extends Error {}

/** The bank's reasons, where it refuses in place of sending a file. */
const refusalIn = async (reply: Response): Promise<string> =>
  [reasonsOf(readRefusal({ status: reply.status, responseText: await reply.text() }) ?? {})].flat().join(' ');

async function fetchFile(url: URL, timeout = longestSilence): Promise<File> {
  const signal = AbortSignal.timeout(timeout);
  const reply = await fetch(url.origin + url.pathname, { method: 'POST', body: url.searchParams, credentials: 'include', signal });
  const type = reply.headers.get('content-type') ?? '';
  const isFile = reply.ok && (reply.headers.has('content-disposition') || !/json/.test(type));
  if (!isFile) throw new Refused(await refusalIn(reply));
  return new File([await reply.blob()], nameIn(reply.headers), { type });
}

let asked = 0;

/** Fetches a file of the bank's. Its parameters are posted, so that they stand in no address and no log. */
export async function openFile(address: string): Promise<void> {
  const requestID = `file-${++asked}`;
  // Waits like a list that is read: the page stays usable, and the bank's own limit ends it.
  const reading: RequestOptions = { params: { __LISTVIEW_REQUEST: 'Y' } };
  loadMaskManager.showLoadMask({ requestID }, reading);
  try {
    const file = await fetchFile(new URL(address, getDomainUrl()), reading.timeout).finally(() =>
      loadMaskManager.hideLoadMask({ requestID }),
    );
    await show(file);
  } catch (error) {
    LOGGER.error('No file', error);
    const reason = error instanceof Refused && error.message;
    tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: reason || frameworkText('SYSERROR') });
  }
}
