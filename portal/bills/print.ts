// The bank's own confirmation of a payment, as a page to keep or to print.
import { defineButtons, type Step } from '../shell/form';
import { openFile } from '../shell/download';

const print: Step = (fm) => {
  const { INPUT_PRODUCT, INPUT_SUB_PRODUCT, INPUT_FUNCTION_CODE, INPUT_REFERENCE_NO } = fm.getModelData();
  openFile(
    {
      PAGE_CODE_TYPE: 'PDF_EXPORT',
      PRODUCT_NAME: INPUT_PRODUCT,
      INPUT_SUB_PRODUCT,
      INPUT_FUNCTION_CODE,
      INPUT_ACTION: 'PRINT_CONFIRM',
      EXPORT_FORMAT: 'CONFIRMPDF',
      INPUT_REFERENCE_NO,
      OD_REF_NO: INPUT_REFERENCE_NO,
      INPUT_PRODUCT,
    },
    'ExportServiceServlet',
  );
};
defineButtons({ CONTAINER_BILLPYMNT: { PRINT_PDF: [print] } });
