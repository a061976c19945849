import { getDocument, GlobalWorkerOptions, type PDFDocumentLoadingTask } from 'pdfjs-dist/legacy/build/pdf.mjs';

GlobalWorkerOptions.workerSrc = 'assets/pdf/pdf.worker.min.mjs';

/** Load this module lazily, it is heavy. */
export const openPdf = (data: ArrayBuffer): PDFDocumentLoadingTask =>
  getDocument({ data, standardFontDataUrl: 'assets/pdf/fonts/', isEvalSupported: false });
