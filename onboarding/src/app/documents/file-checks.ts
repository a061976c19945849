import { inTime } from '../core/in-time';
import { pdfReader } from '../core/overlays/open-pdf';

/** Sharp enough to read the small print of a page. */
const longestSide = 2800;

/** What the reader of PDF files says of a file that is broken, or locked with a password. */
const damages = ['InvalidPDFException', 'PasswordException', 'FormatError', 'UnknownErrorException'];

/** Tells a damaged picture or PDF file from a good one. Of other files nothing is known. */
export async function isReadable(file: File): Promise<boolean> {
  if (file.type === 'application/pdf') return isReadablePdf(file);
  if (!/^image\/(png|jpe?g)$/.test(file.type)) return file.size > 0;
  try {
    (await createImageBitmap(file)).close();
    return true;
  } catch {
    return false;
  }
}

/** Only a reader of PDF files can tell. Without a network there may be none, and then the bank tells. */
async function isReadablePdf(file: File): Promise<boolean> {
  if (!(await file.slice(0, 1024).text()).includes('%PDF-')) return false;
  const open = await pdfReader().catch(() => undefined);
  const loading = open?.(await file.arrayBuffer());
  try {
    if (loading) await inTime(loading.promise.then((pdf) => pdf.getPage(1)));
    return true;
  } catch (reason) {
    return !damages.includes((reason as Error).name);
  } finally {
    void loading?.destroy();
  }
}

/** Today's phones take larger pictures than the bank does. */
export async function shrink(picture: File): Promise<File> {
  const drawn = await createImageBitmap(picture);
  const scale = Math.min(1, longestSide / Math.max(drawn.width, drawn.height));
  const canvas = Object.assign(document.createElement('canvas'), { width: drawn.width * scale, height: drawn.height * scale });
  const page = canvas.getContext('2d')!;
  page.fillStyle = '#fff'; // what was clear in a PNG would turn black
  page.fillRect(0, 0, canvas.width, canvas.height);
  page.drawImage(drawn, 0, 0, canvas.width, canvas.height);
  drawn.close();
  const content = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', 0.85));
  return content ? new File([content], picture.name.replace(/(\.\w+)?$/, '.jpg'), { type: 'image/jpeg' }) : picture;
}
