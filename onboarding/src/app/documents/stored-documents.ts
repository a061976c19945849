import { inject, Injectable } from '@angular/core';
import { concatMap, finalize, forkJoin, from, map, type MonoTypeOperatorFunction, type Observable, reduce, switchMap, tap } from 'rxjs';
import {
  type DocumentRecord,
  DocumentTypeConstant,
  type EntityDocument,
  isStored,
  UploadFileMethod,
  type UploadReply,
} from '../core/models';
import { textOf } from '../core/forms/wire';
import { AboutYouService } from '../core/services/about-you-service';
import { ChangedForms } from '../core/services/changed-forms';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { dataUrlOf, fileOf } from '../core/services/files';
import { OtherTabs } from '../core/services/other-tabs';
import { TradeLicenseService } from '../core/services/trade-license-service';

const { TRADE_LICENSE, EMIRATES_ID, EMIRATES_ID_BACK, PASSPORT, SECOND_PASSPORT, RESIDENCE_VISA, MOAAOA, POWER_OF_ATTORNEY } =
  DocumentTypeConstant;

export type Records = Readonly<Record<string, DocumentRecord>>;

/** The service took the request, but not the document. */
export class Refused extends Error {}

/**
 * Whether the bank holds what it was just sent. Where it `said` nothing, the document from `before` may still stand there. A bank that
 * gives only the files' names may call the new one like the old.
 */
export const isKept = (record: DocumentRecord | undefined, before: DocumentRecord | undefined, said: boolean): boolean =>
  isStored(record) && (said || textOf(record) !== textOf(before) || !record.documentdownload?.[0].fileContent?.startsWith('data:'));

/** What the bank holds of the open application, type by type. */
@Injectable({ providedIn: 'root' })
export class StoredDocuments {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly licences = inject(TradeLicenseService);
  private readonly changedForms = inject(ChangedForms);
  private readonly tabs = inject(OtherTabs);

  list(): Observable<readonly EntityDocument[]> {
    return this.licences
      .getEntityDocuments(this.application.getAppRefNumber())
      .pipe(tap((list) => (this.documents.documentSubmissionList = list)));
  }

  checklist(): Observable<readonly EntityDocument[]> {
    return this.licences
      .getChecklist(this.application.getAppRefNumber())
      .pipe(tap((list) => (this.documents.documentSubmissionList = list)));
  }

  load(types: readonly string[]): Observable<Records> {
    if (types.includes(EMIRATES_ID)) return this.read(EMIRATES_ID).pipe(map(sidesOf));
    return forkJoin(Object.fromEntries(types.map((type) => [type, this.read(type)]))).pipe(tap(refuseSilence));
  }

  /**
   * One after another, for weak connections. A card's two sides go together or not at all. False where an answer came without a word: it
   * says nothing about what the bank has kept, unless it held the same files before.
   */
  upload(files: Readonly<Record<string, readonly File[]>>, held: Records): Observable<boolean> {
    const isCard = files[EMIRATES_ID] || files[EMIRATES_ID_BACK];
    const replies: Observable<UploadReply | null> = isCard
      ? this.uploadCard(files, held)
      : from(Object.entries(files)).pipe(concatMap(([type, document]) => this.send(type, document)));
    return replies.pipe(
      tap(refuse),
      reduce((said, reply) => said && !!reply?.message, true),
      switchMap(async (said) => said || (await areHeld(files, held))),
      this.tellTabs(Object.keys(files)),
    );
  }

  confirm(types: readonly string[]): Observable<unknown> {
    const record = { checkBoxEnabled: '1' };
    const reference = this.application.getAppRefNumber();
    const cards = types.filter((type) => type !== EMIRATES_ID_BACK); // the front stands for the card
    const confirmed = forkJoin(
      cards.map((type) => {
        if (isPassport(type)) return this.documents.updatePassportConfirmation(reference, type, record);
        return this.documents.updateConfirmation(reference, type, { corpcustdocdtls: record });
      }),
    );
    // The forms about signatories may hold what stood in another passport. Marked first: nobody confirms a document twice.
    const done = types.includes(PASSPORT) ? this.changedForms.outdate('account').pipe(switchMap(() => confirmed)) : confirmed;
    return done.pipe(this.tellTabs(types));
  }

  /** Takes the rows of `ocrResp` that the applicant corrected, by their names. */
  correct(type: string, corrected: Readonly<Record<string, string>>): Observable<unknown> {
    const docType = type === EMIRATES_ID_BACK ? EMIRATES_ID : type; // what was read belongs to the whole card
    // Typed text may hold any sign, and only the way of picked files sends each of them as it is.
    this.documents.fileUploadMethod.set(UploadFileMethod.SELECT_METHOD);
    return this.documents.sendOCRUpdatedDataforDB({ docType, ...corrected }, docType).pipe(this.tellTabs([type]));
  }

  remove(type: string): Observable<unknown> {
    return this.documents.deleteDocument(this.application.getAppRefNumber(), type).pipe(this.tellTabs([type]));
  }

  /** Whatever came of it: without an answer the bank may have acted all the same. */
  private tellTabs = <Reply>(types: readonly string[]): MonoTypeOperatorFunction<Reply> =>
    finalize(() => types.forEach((type) => this.tabs.tell(type)));

  private read(type: string): Observable<DocumentRecord> {
    return this.documents.getStored(this.application.getAppRefNumber(), type);
  }

  private send(type: string, files: readonly File[]): Observable<UploadReply> {
    const reference = this.application.getAppRefNumber();
    if (type === MOAAOA || type === POWER_OF_ATTORNEY) {
      return this.licences.loadIssuer().pipe(switchMap((issuer) => this.documents.uploadDocuments([files], type, reference, issuer)));
    }
    const form = new FormData();
    form.append('documentExtension', extensionOf(files[0]));
    form.append('appRef', reference);
    form.append('documentType', type);
    files.forEach((file) => form.append('document', file, file.name));
    if (type === TRADE_LICENSE) return this.documents.tradeLicenseUpload(form);
    if (isPassport(type)) return this.documents.passportUpload(form);
    if (type === RESIDENCE_VISA) return this.documents.uploadVisaDocument(form);
    return this.documents.uploadOtherDocument(form);
  }

  private uploadCard(picked: Readonly<Record<string, readonly File[]>>, held: Records): Observable<UploadReply | null> {
    const side = async (type: string) => {
      if (picked[type]?.[0]) return picked[type][0];
      const stored = held[type]!.documentdownload![0];
      const file = await fileOf(stored.fileContent, stored.fileName);
      if (!file.size) throw new Error('The other side came without its picture, and would be replaced by nothing.');
      return file;
    };
    return from(Promise.all([side(EMIRATES_ID), side(EMIRATES_ID_BACK)])).pipe(
      switchMap(([front, back]) => {
        const form = new FormData();
        form.append('frontImage', front);
        form.append('frontImageExtension', extensionOf(front));
        form.append('documentType', EMIRATES_ID);
        form.append('backImage', back);
        form.append('backImageExtension', extensionOf(back));
        form.append('appRef', this.application.getAppRefNumber());
        return this.documents.emiratesIdUpload(form);
      }),
    );
  }
}

/** The bank keeps a card's two files under its front; what it read belongs to both. */
const sidesOf = (card: DocumentRecord): Records => ({
  [EMIRATES_ID]: { ...card, documentdownload: card.documentdownload?.slice(0, 1) },
  [EMIRATES_ID_BACK]: { ...card, documentdownload: card.documentdownload?.slice(1) },
});

async function areHeld(files: Readonly<Record<string, readonly File[]>>, held: Records): Promise<boolean> {
  for (const [type, picked] of Object.entries(files)) {
    const stored = held[type]?.documentdownload?.map(({ fileContent }) => fileContent);
    if (textOf(await Promise.all(picked.map(dataUrlOf))) !== textOf(stored)) return false;
  }
  return true;
}

const isPassport = (type: string) => type === PASSPORT || type === SECOND_PASSPORT;

const extensionOf = (file: File) => file.type.split('/')[1] ?? '';

export const isRefused = (reply: UploadReply | null) => reply?.message?.toLowerCase() === 'cannot upload: business reason';

/** "No Data Found" says that there is no document. An answer without a word says nothing. */
function refuseSilence(records: Records): void {
  if (Object.values(records).includes(null!)) throw new Error('An empty answer');
}

function refuse(reply: UploadReply | null): void {
  if (isRefused(reply)) throw new Refused();
}
