import { openFile } from '../shell/download';

/** Opens a file that the bank has prepared, by its reference. */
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
