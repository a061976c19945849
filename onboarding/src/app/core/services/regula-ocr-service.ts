import { inject, Injectable } from '@angular/core';
import { differenceInDays } from 'date-fns';
import { firstValueFrom, from, type Observable } from 'rxjs';
import { type CardReading, DocumentTypeConstant, EventLog, PopupMessageImage } from '../models';
import { CommonService } from './common-service';
import { ChipReader, DocumentReader } from './device-plugins';
import { DocumentSubmissionService } from './document-submission-service';
import { fileOf } from './files';
import { MessageService } from './message-service';
import { OcrServiceService } from './ocr-service-service';
import { SpinnerService } from './spinner-service';

const daysOfMinority = 6574;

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

  loadNfc(cardNumber: string, expiry: string, birthDate: string, cardType: string): void {
    const image = PopupMessageImage.scanningNFC;
    this.messages.showMessage({ title: 'Please Wait...', message: 'Initializing GC SDK', button: [], image });
    void this.readChip({ cardNumber, dateOfExpiry: expiry, dateOfBirth: birthDate, newCard: cardType })
      .catch((failure) => this.chipFailed(failure, `in error ${failure}`))
      .finally(() => this.messages.showMessage(false));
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
      Object.assign(reading, fields ?? (await this.recognise(picture, type)));
      this.documents.emirateData = { ...this.documents.emirateData, ...reading };
    } catch {
      this.common.requestAuditLog(EventLog.OCR_Failed, type);
    }
    this.spinner.hide();
    return reading;
  }

  private async recognise(picture: string, type: string): Promise<Record<string, string>> {
    if (!picture) return {};
    return firstValueFrom(this.recognition.getProcessOCR(await fileOf(picture, `${type}.png`)));
  }

  private async readChip(card: Parameters<ChipReader['read']>[0]): Promise<void> {
    const { error, error_code } = await ChipReader.init();
    if (error) return this.chipFailed(error, `Error in Initializing SDK (${error_code})`);
    await firstValueFrom(this.documents.updateNFCData(await ChipReader.read(card)));
  }

  private chipFailed(failure: unknown, text: string): void {
    this.common.requestAuditLog(EventLog.NFC_FAILURE, failure);
    alert(text);
  }
}

/** Midnight of a day written as day, month and year, with "/", "-" or blanks between. */
function utcDay(text: string): number {
  const separator = ['/', '-'].find((mark) => text.includes(mark)) ?? ' ';
  const [day, month, year] = text.split(separator).map(Number);
  return Date.UTC(year, month - 1, day);
}
