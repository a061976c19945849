import { deflateSync, crc32 } from 'node:zlib';
import UTIF from 'utif2';
import type { DocumentRecord, EntityDocument, UploadReply } from '../../onboarding/src/app/core/models/records';
import { type Application, refuse } from './applications';
import { readingsOf } from './readings';

const accepted = ['application/json', 'text/plain', 'application/pdf', 'image/png', 'image/jpg', 'image/jpeg', 'image/tiff'];

type StoredFile = NonNullable<DocumentRecord['documentdownload']>[number] & { inventoryNumber: string };

const needed: readonly (readonly [type: string, mandatory: '0' | '1', text: string, textAr: string])[] = [
  ['TRADE_LICENSE', '1', 'Trade licence', 'الرخصة التجارية'],
  ['EMIRATES_ID', '1', 'Emirates ID card', 'بطاقة الهوية الإماراتية'],
  ['PHOTO', '1', 'Your photo', 'صورتك'],
  ['PP', '1', 'Passport', 'جواز السفر'],
  ['PP2', '0', 'Second passport', 'جواز السفر الثاني'],
  ['RESIDENCE_VISA', '1', 'Residence visa', 'تأشيرة الإقامة'],
  ['ADDRESS_PROOF', '1', 'Proof of your address', 'إثبات عنوانك'],
  ['COMPANY_ADDRESS', '1', "Proof of the company's address", 'إثبات عنوان الشركة'],
  ['MOAAOA', '1', 'Memorandum and articles of association', 'عقد التأسيس والنظام الأساسي'],
  ['POA', '0', 'Power of attorney', 'الوكالة'],
  ['COC', '0', 'Chamber of commerce certificate', 'شهادة غرفة التجارة'],
  ['SAC', '0', 'Service agency contract', 'عقد وكيل الخدمات'],
];

/** A referral needs no trade licence. Its list says nothing of what the bank holds, and leaves the documents' names to the app. */
export const documentList = ({ context, documents }: Application): { corpentitydoclistresp: EntityDocument[] } => ({
  corpentitydoclistresp: needed
    .filter(([type]) => type !== 'TRADE_LICENSE' || context !== 'REFERRAL')
    .map(([doctype, mandatory, text, textAr]) => {
      const stored = documents.get(doctype);
      if (context === 'REFERRAL') return { doctype, mandatory };
      return { doctype, mandatory, text, textAr, statusupload: stored ? '1' : '0', ...stored?.corpcustdocdtls };
    }),
});

/** The applicant has given the document, and confirmed what was read from it. */
export const isConfirmed = ({ documents }: Application, type: string): boolean =>
  documents.get(type)?.corpcustdocdtls?.checkBoxEnabled === '1';

/** The documents that are still missing before the bank opens an account. It has all those of existing customers. */
export const missingDocuments = (application: Application): string[] =>
  application.context === 'ETB'
    ? []
    : documentList(application)
        .corpentitydoclistresp.filter(({ mandatory, doctype }) => mandatory === '1' && !isConfirmed(application, doctype))
        .map(({ doctype }) => doctype);

const taken = 'Success';

/**
 * The screens send one document in four ways: as a document form, a file form, a picture taken on the phone, or a card's two sides. Only
 * to the middle two does the service say more than that it has taken them.
 */
export async function store(application: Application, form: FormData): Promise<UploadReply> {
  const text = (name: string) => String(form.get(name) ?? '');
  const files = (name: string) => form.getAll(name).filter((part) => part instanceof File);
  const front = files('frontImage');
  if (front.length) {
    await keep(application, 'EMIRATES_ID', front);
    return keep(application, 'EIB', files('backImage'));
  }
  const type = text('documentType') || (text('docType') === 'EMIRATES_ID' && text('pageRef') === '2' ? 'EIB' : text('docType'));
  const drawn = text('base64string ');
  const picture = drawn ? [new File([Buffer.from(drawn.replace(/^data:[^,]*,/, ''), 'base64')], `${type}.png`, { type: 'image/png' })] : [];
  const reply = await keep(application, type, [...files('document'), ...files('file'), ...picture]);
  return text('documentType') && reply.message === taken ? {} : reply;
}

async function keep(application: Application, type: string, files: readonly File[]): Promise<UploadReply> {
  if (!type || !files.length) return refuse(400, { message: 'A document needs its type and a file' });
  if (files.some((file) => !accepted.includes(file.type))) return refuse(415, { message: 'Files of this type are not accepted' });
  if (files.some((file) => /refused/i.test(file.name))) return { message: 'Cannot upload: business reason' };
  application.documents.set(type, read(application, type, '0', await Promise.all(files.map(stored))));
  return { message: taken };
}

const read = (
  { records }: Application,
  type: string,
  checkBoxEnabled: '0' | '1',
  documentdownload: readonly StoredFile[],
): DocumentRecord => ({
  corpcustdocdtls: { checkBoxEnabled },
  ocrResp: Object.entries(readingsOf(records.corpcustbasicdtls)[type]?.shown ?? {}).map(([text, value]) => ({ text, value })),
  documentdownload,
});

/** Gives blank sheets for all missing documents, so that a sample application can stand at a later step. */
export function giveSamples(application: Application): void {
  const sheet = png(new Uint8Array(60 * 80 * 4).fill(230), 60, 80).toString('base64');
  for (const type of missingDocuments(application)) {
    const file = { fileName: `${type}.png`, fileContent: `data:image/png;base64,${sheet}`, inventoryNumber: crypto.randomUUID() };
    application.documents.set(type, read(application, type, '1', [file]));
  }
}

async function stored(file: File): Promise<StoredFile> {
  const content = Buffer.from(await file.arrayBuffer());
  const fileContent = `data:${file.type};base64,${content.toString('base64')}`;
  return { fileName: file.name, fileContent, inventoryNumber: String(crc32(content)) };
}

/** A request for the card's front also gets its back. */
export function storedDocument({ documents }: Application, type: string): DocumentRecord {
  const document = documents.get(type);
  if (!document) return { ResponseMessage: 'No Data Found' };
  if (type !== 'EMIRATES_ID') return document;
  return { ...document, documentdownload: [...document.documentdownload!, ...(documents.get('EIB')?.documentdownload ?? [])] };
}

export function fromInventory({ documents }: Application, number: string): DocumentRecord {
  const files = [...documents.values()].flatMap((document) => document.documentdownload as StoredFile[]);
  const file = files.find(({ inventoryNumber }) => inventoryNumber === number);
  return file ? { documentdownload: [file] } : refuse(404, { message: 'No such document' });
}

/** The applicant's corrections replace the values that were read in the document. */
export function correct({ documents }: Application, type: string | undefined, corrected: Record<string, string>): void {
  const document = documents.get(type ?? '') ?? refuse(404, { message: 'No such document' });
  document.ocrResp = document.ocrResp?.map(({ text, value }) => ({ text, value: corrected[text] ?? value }));
}

/** The first page of a TIFF as a PNG, in base64. */
export async function pngOf(file: unknown): Promise<string> {
  if (!(file instanceof File)) return refuse(400, { message: 'No file' });
  const tiff = await file.arrayBuffer();
  try {
    const [page] = UTIF.decode(tiff);
    UTIF.decodeImage(tiff, page);
    if (!page.width) throw new Error('No picture');
    return png(UTIF.toRGBA8(page), page.width, page.height).toString('base64');
  } catch {
    return refuse(415, { message: 'This is no TIFF picture' });
  }
}

function png(pixels: Uint8Array, width: number, height: number): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 6], 8); // eight bits a channel, with transparency
  const rows = Array.from({ length: height }, (_, row) => [Buffer.of(0), pixels.subarray(row * width * 4, (row + 1) * width * 4)]);
  const image = deflateSync(Buffer.concat(rows.flat()));
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('IDAT', image),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(name: string, data: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length, 0);
  frame.writeUInt32BE(crc32(named), 4);
  return Buffer.concat([frame.subarray(0, 4), named, frame.subarray(4)]);
}
