import type { PDFDocumentLoadingTask } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { inTime } from '../in-time';

const workerSrc = 'assets/pdf/pdf.worker.min.mjs';

/** The reader of PDF files. It is heavy, so it comes when it is needed; fails when it does not arrive. */
export async function pdfReader(): Promise<(data: ArrayBuffer) => PDFDocumentLoadingTask> {
  // Had it to do without its second file once, it would never ask for that again.
  const arrived = fetch(workerSrc).then((file) => (file.ok ? file.blob() : Promise.reject(new Error(`${workerSrc} is missing`))));
  const [{ getDocument, GlobalWorkerOptions }] = await inTime(Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), arrived]));
  GlobalWorkerOptions.workerSrc = workerSrc;
  return (data) => getDocument({ data, standardFontDataUrl: 'assets/pdf/fonts/', isEvalSupported: false });
}
