import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { LOGGER } from '../../core/logger';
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

/** Fetches a file of the bank's. Its parameters are posted, so that they stand in no address and no log. */
export async function openFile(address: string): Promise<void> {
  const url = new URL(address, getDomainUrl());
  try {
    const reply = await fetch(url.origin + url.pathname, { method: 'POST', body: url.searchParams, credentials: 'include' });
    if (!reply.ok) throw new Error(`The bank answered ${reply.status}.`);
    await show(new File([await reply.blob()], nameIn(reply.headers), { type: reply.headers.get('content-type') ?? '' }));
  } catch (error) {
    LOGGER.error('No file', error);
    tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') });
  }
}
