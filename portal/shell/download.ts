import { binding } from '../../framework/core/binding';
import { getDomainUrl } from '../../framework/core/hybrid-config';

/** Opens a file of the bank's: beside the portal, or as a phone shows files. */
export function openFile(query: Record<string, string>, servlet = 'FileDownloadServlet'): void {
  const address = `${getDomainUrl()}${servlet}?${new URLSearchParams(query)}`;
  const { openFile: show, openNewWindow } = binding();
  if (show) show(address);
  else openNewWindow?.(address, '', '');
}

const shared = { PAGE_CODE_TYPE: 'DOWNLOAD_FILEFRM', SCREENCODE: 'FILE_ATTACH_DOWNLOAD', PRODUCT: 'CUSER', SUBPRODUCT: 'CUSER', FUNCTION: 'VSBLTY' };

/** A file that the bank has under a name of its own: a document, or what came with a request. */
export const openDocument = (name: string, shownAs = name, type = name.split('.').at(-1)!): void => openFile({
  ...shared, MODE: 'FILE_DOWNLOAD_SPCFI1', INPUT_ACTION: 'DOC_DOWNLOAD_ACTION', DOWNLOAD_FILENAME: name, CLIENT_DOWNLOAD_FILENAME: shownAs, FILE_TYPE: type,
});
