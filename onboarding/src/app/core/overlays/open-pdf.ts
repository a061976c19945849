import type { PDFDocumentLoadingTask } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { inTime } from '../in-time';

const workerSrc = 'assets/pdf/pdf.worker.min.mjs';

/** The reader of PDF files. It is heavy, so it comes when it is needed; fails when it does not arrive. */
export async function pdfReader(): Promise<(data: ArrayBuffer) => PDFDocumentLoadingTask> {
  // The reader's second file is fetched first: once the reader had to do without it, it would never ask for it again.
  const arrived = fetch(workerSrc).then((file) => (file.ok ? file.blob() : Promise.reject(new Error(`${workerSrc} is missing`))));
  const [{ getDocument, GlobalWorkerOptions }] = await inTime(Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), arrived]));
  GlobalWorkerOptions.workerSrc = workerSrc;
  return (data) => getDocument({ data, standardFontDataUrl: 'assets/pdf/fonts/', isEvalSupported: false });
}
