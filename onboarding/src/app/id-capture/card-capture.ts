import { computed, type DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, from, switchMap } from 'rxjs';
import { type CardReading, DocumentTypeConstant, Message, ScreenId } from '../core/models';
import { Requests } from '../core/requests';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { fileOf } from '../core/services/files';
import { MessageService } from '../core/services/message-service';
import { OcrServiceService } from '../core/services/ocr-service-service';
import { RegulaOcrService } from '../core/services/regula-ocr-service';
import { Picking } from '../documents/picking';
import { Refused, StoredDocuments } from '../documents/stored-documents';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;
type CardSide = typeof EMIRATES_ID | typeof EMIRATES_ID_BACK;

/** The two sides of the identity card, on their way from the phone to the bank. */
@Injectable({ providedIn: 'root' })
export class CardCapture {
  private readonly reader = inject(RegulaOcrService);
  private readonly recognition = inject(OcrServiceService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly picking = inject(Picking);
  private readonly bank = inject(StoredDocuments);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);

  readonly sides = computed(() => ({
    [EMIRATES_ID]: this.picking.waiting(EMIRATES_ID)[0] as File | undefined,
    [EMIRATES_ID_BACK]: this.picking.waiting(EMIRATES_ID_BACK)[0] as File | undefined,
  }));
  readonly missing = computed(() => ([EMIRATES_ID, EMIRATES_ID_BACK] as const).find((side) => !this.sides()[side]));

  readonly tabs = computed(() => [
    { label: 'UploadDocumentInfoBox.EMIRATE_LABEL1', isGiven: !!this.sides()[EMIRATES_ID] },
    { label: 'UploadDocumentInfoBox.EMIRATE_LABEL2', isGiven: !!this.sides()[EMIRATES_ID_BACK] },
  ]);

  /** The last scan gave no usable picture. */
  readonly hasFailed = signal(false);

  /** False when no usable picture came, or only after the applicant had `left`: they may have given a file meanwhile. */
  async scan(side: CardSide, left?: DestroyRef): Promise<boolean> {
    // Whatever was read before may be another card's, unless this is the second side of the same one.
    const isSecond = !this.sides()[side] && Object.values(this.sides()).some(Boolean);
    if (!isSecond) this.documents.emirateData = undefined;
    const reading = await firstValueFrom(this.reader.getOcr(side === EMIRATES_ID ? 'eid' : side));
    if (left?.destroyed) return false;
    this.remember(reading);
    const picture = side === EMIRATES_ID ? reading.documentImageFront : reading.documentImageBack;
    const isTaken = !!picture && (await this.picking.pick(side, [await fileOf(picture, `${side}.png`)]));
    this.hasFailed.set(!isTaken);
    return isTaken;
  }

  /** Asks for the side that is missing. A whole card goes to the bank, and then its chip is read. */
  next(): void {
    const missing = this.missing();
    if (missing) return this.open(missing === EMIRATES_ID ? 'emirates-id/scan-front-side' : 'emirates-id/scan-back-side');
    this.requests.send(
      from(this.read()).pipe(switchMap((reading) => this.send(reading))),
      ({ identityCardNumber }) => {
        this.startAgain();
        this.open(identityCardNumber ? ScreenId.NFC_READINGINPROCESS : ScreenId.EMIRATES_ID);
      },
      (failure) => {
        if (failure instanceof Refused) this.messages.showMessage(Message.fileUploadBlockEventMessage);
        else this.messages.showWarning(failure);
        this.review();
      },
    );
  }

  /** Shows what there is of the card. */
  review(): void {
    this.open('emirates-id');
  }

  startAgain(): void {
    this.hasFailed.set(false);
    this.picking.drop(EMIRATES_ID);
    this.picking.drop(EMIRATES_ID_BACK);
  }

  /** Files that were chosen, not scanned, are still unread. A card that cannot be read is checked by the bank's staff. */
  private async read(): Promise<CardReading> {
    const known = this.documents.getEmirateData();
    if (known?.identityCardNumber && known.dateOfExpiry) return known;
    const reading = await firstValueFrom(this.recognition.getProcessOCR(this.sides()[EMIRATES_ID_BACK]!)).catch(() => ({}));
    return this.remember(reading);
  }

  /** A reader may name all fields for either side, empty where this side lacks them. */
  private remember(reading: CardReading): CardReading {
    const given = Object.entries({ ...reading }).filter(([, value]) => value);
    return (this.documents.emirateData = { ...this.documents.emirateData, ...Object.fromEntries(given) });
  }

  private async send(reading: CardReading): Promise<CardReading> {
    const { [EMIRATES_ID]: front, [EMIRATES_ID_BACK]: back } = this.sides();
    await firstValueFrom(this.bank.upload({ [EMIRATES_ID]: [front!], [EMIRATES_ID_BACK]: [back!] }, {}));
    const fields = { ...reading, documentImageFront: undefined, documentImageBack: undefined }; // the bank has the pictures by now
    await firstValueFrom(this.documents.sendImageAndOcrDetailsToDBMobile({ documentType: EMIRATES_ID, ...fields }));
    return reading;
  }

  /** The steps of the capture leave no trace: "back" on the phone must not start the reader again. */
  private open(path: string): void {
    void this.router.navigateByUrl(`/${path}`, { replaceUrl: true });
  }
}
