import { openFile } from '../shell/download';

/** Opens what the bank has laid ready, by the reference that it gave. */
export const openPaper = (FILE_URL: string): void =>
  openFile(
    {
      PAGE_CODE_TYPE: 'DOWNLD_PDFFROM_CORE',
      INPUT_PRODUCT: 'CORESVS',
      PRODUCT_NAME: 'CORESVS',
      INPUT_SUB_PRODUCT: 'CASAISS',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: 'IMAGE_DOWNLOAD',
      TYPE: 'Download',
      FILE_URL,
      EXPORT_FORMAT: 'DOWNIMG',
    },
    'DownloadFile',
  );
