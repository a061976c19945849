import { addEncryptionLayerToExt, decryptResponseText } from '../core/encryption';
import { systemPreferences } from '../core/preferences';
import { toQueryString } from '../core/query-string';
import { getController, type ControllerReply } from '../core/request';
import { decode } from '../core/vyr';
import type { Params } from '../binding';

export interface FilePost {
  file: File;
  formId: string;
  itemId: string;
  /** From 0 to 1. */
  onProgress(share: number): void;
  signal: AbortSignal;
}

export interface StoredFile {
  success?: string | boolean;
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  filesize?: string;
}

/** The body holds nothing but the file, so the parameters stand in the address. */
function paramsOf({ formId, itemId }: FilePost): Params {
  const params: Params = {
    'Form-Id': formId,
    'Item-Id': itemId,
    'INPUT_ACTION': 'FILE_ATTACH_ACTION',
    'INPUT_FUNCTION_CODE': 'VSBLTY',
    'INPUT_SUB_PRODUCT': 'CUSER',
    'PAGE_CODE_TYPE': 'FILE_UPLOAD',
    'PRODUCT_NAME': 'CUSER',
    '__PIGGYBACKREQUEST': 'Y',
    [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId(),
    [systemPreferences.getCSRFKeyNameForRequest()]: systemPreferences.getCSRFUniqueIdForRequest(),
  };
  delete params[''];
  return params;
}

/** Sends one file. Nothing when no answer came that can be read. */
export async function postFile(post: FilePost): Promise<ControllerReply & { response?: StoredFile } | undefined> {
  const sent = { params: paramsOf(post) };
  await addEncryptionLayerToExt(sent);
  const text = await transfer(`${getController()}?${toQueryString(sent.params)}`, post);
  const plain = text ? await decryptResponseText(text, 'json') : undefined;
  return plain ? decode(plain) : undefined;
}

/** The only way to learn how much of a file has left. An empty text: no answer. */
function transfer(url: string, { file, onProgress, signal }: FilePost): Promise<string> {
  const body = new FormData();
  body.append('file', file);
  const request = new XMLHttpRequest();
  return new Promise((resolve) => {
    request.open('POST', url);
    // The pages lie in the app, the login cookie belongs to the server.
    request.withCredentials = true;
    request.upload.onprogress = ({ loaded, total }) => onProgress(total ? loaded / total : 0);
    request.onload = () => resolve(request.responseText);
    request.onerror = request.onabort = () => resolve('');
    signal.addEventListener('abort', () => request.abort());
    request.send(body);
  });
}
