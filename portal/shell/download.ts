import { binding } from '../../framework/core/binding';
import { getDomainUrl } from '../../framework/core/hybrid-config';

/** Opens a file of the bank's: beside the portal, or as a phone shows files. */
export function openFile(query: Record<string, string>, servlet = 'FileDownloadServlet'): void {
  const address = `${getDomainUrl()}${servlet}?${new URLSearchParams(query)}`;
  const { openFile: show, openNewWindow } = binding();
  if (show) show(address);
  else openNewWindow?.(address, '', '');
}

const shared = {
  PAGE_CODE_TYPE: 'DOWNLOAD_FILEFRM',
  SCREENCODE: 'FILE_ATTACH_DOWNLOAD',
  PRODUCT: 'CUSER',
  SUBPRODUCT: 'CUSER',
  FUNCTION: 'VSBLTY',
};

/** How the bank is asked for its own documents, and for what came with a transaction. */
const kinds = {
  document: { MODE: 'FILE_DOWNLOAD_SPCFI1', INPUT_ACTION: 'DOC_DOWNLOAD_ACTION' },
  attachment: { MODE: 'FILE_DOWNLOAD', INPUT_ACTION: 'FILEATTACH_DOWNLOAD_ACTION' },
};

/** A file that the bank has under a name of its own: a document, or what came with a request. */
export const openDocument = (name: string, shownAs = name, type = name.split('.').at(-1)!, kind: keyof typeof kinds = 'document'): void =>
  openFile({ ...shared, ...kinds[kind], DOWNLOAD_FILENAME: name, CLIENT_DOWNLOAD_FILENAME: shownAs, FILE_TYPE: type });
