import { inject, Injectable } from '@angular/core';
import { differenceInDays } from 'date-fns';
import { firstValueFrom, from, type Observable } from 'rxjs';
import { ButtonsType, type CardReading, DocumentTypeConstant, EventLog, PopupMessageImage } from '../models';
import { CommonService } from './common-service';
import { ChipReader, DocumentReader } from './device-plugins';
import { DocumentSubmissionService } from './document-submission-service';
import { fileOf } from './files';
import { MessageService } from './message-service';
import { isNFCDateTransform } from './nfc-date';
import { OcrServiceService } from './ocr-service-service';
import { SpinnerService } from './spinner-service';

const daysOfMinority = 6574;
const chipDates = ['dateOfBirth', 'dateOfIssue', 'dateOfExpiry'];

/** The phone's readers for documents and for the chip of an identity card. */
@Injectable({ providedIn: 'root' })
export class RegulaOcrService {
  private readonly common = inject(CommonService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly recognition = inject(OcrServiceService);
  private readonly messages = inject(MessageService);
  private readonly spinner = inject(SpinnerService);

  /** Starts the reader at once. A failed reading is delivered too, without the fields that were not read. */
  getOcr(type: string): Observable<CardReading> {
    return from(this.read(type));
  }

  /** Tells whether the chip was read; a failure has been shown by then. A phone whose reader is switched off may never answer. */
  async loadNfc(cardNumber: string, expiry: string, birthDate: string, cardType: string): Promise<boolean> {
    const image = PopupMessageImage.scanningNFC;
    const waiting = new AbortController();
    const givenUp = new Promise<false>((stop) => {
      waiting.signal.addEventListener('abort', () => stop(false));
      const button = [{ ...ButtonsType.Cancel, press: () => waiting.abort() }];
      this.messages.showMessage({ title: 'Please Wait...', message: 'Initializing GC SDK', button, image });
    });
    try {
      const card = { cardNumber, dateOfExpiry: expiry, dateOfBirth: birthDate, newCard: cardType };
      return await Promise.race([givenUp, this.readChip(card, waiting.signal)]);
    } catch (failure) {
      this.common.requestAuditLog(EventLog.NFC_FAILURE, failure);
      alert(failure instanceof NotStarted ? failure.message : `in error ${failure instanceof Error ? failure.message : ''}`);
      return false;
    } finally {
      this.messages.showMessage(false);
    }
  }

  isIssuingDateExpired(date: string): boolean {
    return utcDay(date) <= Date.now();
  }

  isInfant(birthDate: string): boolean {
    return !(differenceInDays(Date.now(), utcDay(birthDate)) > daysOfMinority);
  }

  private async read(type: string): Promise<CardReading> {
    const reading: CardReading = {};
    try {
      const { picture, fields } = await DocumentReader.read({ type });
      const back = type === DocumentTypeConstant.EMIRATES_ID_BACK;
      if (picture) reading[back ? 'documentImageBack' : 'documentImageFront'] = picture;
      // Other documents are read by the bank once it has them.
      Object.assign(reading, fields ?? (back || type === 'eid' ? await this.recognise(picture, type) : {}));
    } catch {
      this.common.requestAuditLog(EventLog.OCR_Failed, type);
    }
    this.spinner.hide();
    return reading;
  }

  private async recognise(picture: string, type: string): Promise<Record<string, string>> {
    if (!picture) return {};
    this.spinner.show();
    return firstValueFrom(this.recognition.getProcessOCR(await fileOf(picture, `${type}.png`)));
  }

  /** What is read after the applicant has `givenUp` stays here: they may have gone on with another card. */
  private async readChip(card: Parameters<ChipReader['read']>[0], givenUp: AbortSignal): Promise<boolean> {
    const { error, error_code } = (await ChipReader.init()) ?? {}; // some phones say nothing when all is well
    if (error) throw new NotStarted(`Error in Initializing SDK (${error_code})`, { cause: error });
    const chip = await ChipReader.read(card);
    if (givenUp.aborted) return false;
    for (const name of chipDates) if (chip[name]) chip[name] = isNFCDateTransform(chip[name]);
    await firstValueFrom(this.documents.updateNFCData(chip));
    return true;
  }
}

class NotStarted extends Error {}

/** Midnight of a day written as day, month and year, with "/", "-" or blanks between. */
function utcDay(text: string): number {
  const separator = ['/', '-'].find((mark) => text.includes(mark)) ?? ' ';
  const [day, month, year] = text.split(separator).map(Number);
  return Date.UTC(year, month - 1, day);
}
