import { addEncryptionLayerToExt, decryptResponseText } from '../core/encryption';
import { toQueryString } from '../core/query-string';
import { getController, type ControllerReply } from '../core/request';
import { requestEvents } from '../core/request-events';
import { decode, readReply } from '../core/vyr';
import type { Params } from '../binding';

interface SentFile {
  file: File;
  /** From 0 to 1. */
  onProgress?(share: number): void;
  signal?: AbortSignal;
}

export interface FilePost extends Required<SentFile> {
  formId: string;
  itemId: string;
}

export interface StoredFile {
  success?: string | boolean;
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  filesize?: string;
}

/** Sends one file to a servlet. Nothing when no answer came that can be read. */
export async function sendFile<Reply>(servlet: string, params: Params, sent: SentFile): Promise<Reply | undefined> {
  const request = { params };
  // It goes its own way, but needs what every request does.
  requestEvents.raise('beforerequest', request);
  await addEncryptionLayerToExt(request);
  // The body holds nothing but the file, so the parameters stand in the address.
  const text = await transfer(`${servlet}?${toQueryString(request.params)}`, sent);
  const plain = text ? await decryptResponseText(text, 'json') : undefined;
  return plain ? decode(plain, readReply) : undefined;
}

/** Leaves a form's file with the bank. */
export const postFile = ({ formId, itemId, ...sent }: FilePost): Promise<(ControllerReply & { response?: StoredFile }) | undefined> =>
  sendFile(
    getController(),
    {
      'Form-Id': formId,
      'Item-Id': itemId,
      INPUT_ACTION: 'FILE_ATTACH_ACTION',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_SUB_PRODUCT: 'CUSER',
      PAGE_CODE_TYPE: 'FILE_UPLOAD',
      PRODUCT_NAME: 'CUSER',
      __PIGGYBACKREQUEST: 'Y',
    },
    sent,
  );

/** The only way to learn how much of a file has left. An empty text: no answer. */
function transfer(url: string, { file, onProgress, signal }: SentFile): Promise<string> {
  const body = new FormData();
  body.append('file', file);
  const request = new XMLHttpRequest();
  return new Promise((resolve) => {
    request.open('POST', url);
    // The pages lie in the app, the login cookie belongs to the server.
    request.withCredentials = true;
    request.upload.onprogress = ({ loaded, total }) => onProgress?.(total ? loaded / total : 0);
    request.onload = () => resolve(request.responseText);
    request.onerror = request.onabort = () => resolve('');
    signal?.addEventListener('abort', () => request.abort());
    request.send(body);
  });
}
