import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '../core/environment';
import { DocumentTypeConstant, Message } from '../core/models';
import { AboutYouService } from '../core/services/about-you-service';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { fileOf } from '../core/services/files';
import { MessageService } from '../core/services/message-service';
import type { Failure } from '../core/services/network-service';
import { SpinnerService } from '../core/services/spinner-service';
import { isReadable, shrink } from './file-checks';
import { Refusal } from './refusals';

const acceptedTypes = ['application/json', 'text/plain', 'application/pdf', 'image/png', 'image/jpg', 'image/jpeg', 'image/tiff'];
const pictures = ['image/png', 'image/jpg', 'image/jpeg'];
const megabyte = 1024 * 1024;

/** Takes the files that an applicant gives for a document. They wait in `DocumentSubmissionService` until they are sent. */
@Injectable({ providedIn: 'root' })
export class Picking {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly messages = inject(MessageService);
  private readonly spinner = inject(SpinnerService);
  private readonly newest = new Map<string, readonly File[]>();

  /** What waits for a document; read inside a computed value it follows every change. */
  waiting(type: string): readonly File[] {
    return this.documents
      .getUploadedDocuments()
      .filter(({ documentType }) => documentType === type)
      .flatMap(({ document }) => document);
  }

  /**
   * Puts the files in the place of those picked before. Files that are of no use change nothing but for a message, and a slow
   * file never replaces one that was picked after it. True when the files were taken.
   */
  async pick(type: string, files: readonly File[], most = environment.fileSize): Promise<boolean> {
    if (!files.length) return false;
    if (!files.every((file) => acceptedTypes.includes(file.type))) {
      this.messages.showMessage(Message.fileValidationErrorFileType);
      return false;
    }
    this.newest.set(type, files);
    const isNewest = () => this.newest.get(type) === files;
    // The first PDF waits for a heavy reader: without a sign of it, people go on without their file.
    this.spinner.show();
    try {
      const document = await Promise.all(files.map((file) => this.prepare(type, file, most * megabyte)));
      if (!isNewest()) return false;
      this.drop(type);
      this.documents.addDocument({ documentType: type, documentTitle: type, document });
      return true;
    } catch (reason) {
      const refusal = Object.values(Refusal).find((known) => known === reason);
      if (isNewest()) this.messages.showMessage(refusal ?? Refusal.unreadable);
      return false;
    } finally {
      if (isNewest()) this.spinner.hide();
    }
  }

  /** A picture that the phone took on another screen waits like one that was picked here. */
  async takeCapture(type: string): Promise<void> {
    const capture = this.documents.getUploadedDocumentsMobile().findLast(({ documentType }) => documentType === type);
    if (!capture) return;
    this.documents.removeDocumentOfTypeMobile(type);
    await this.pick(type, [await fileOf(capture.document, `${type}.png`)]);
  }

  drop(type: string): void {
    this.documents.removeDocumentOfType(type);
  }

  private async prepare(type: string, picked: File, most: number): Promise<File> {
    if (type === DocumentTypeConstant.SIGNATURE && !picked.type.startsWith('image/')) throw Refusal.noPicture;
    const file = picked.type === 'image/tiff' ? await this.convert(type, picked) : picked;
    if (!(await isReadable(file))) throw Refusal.unreadable;
    // A scan of many pages stays as it is: the bank knows whether it is too large.
    return file.size > most && pictures.includes(file.type) ? shrink(file) : file;
  }

  /** The bank files the picture under its reference. Without it a TIFF can still be sent, unless the service cannot read it either. */
  private async convert(type: string, file: File): Promise<File> {
    try {
      const picture = await firstValueFrom(this.documents.convertTiffForPreview(file));
      return new File([picture], `${this.application.getAppRefNumber()}_${type}`, { type: picture.type });
    } catch (failure) {
      const { status } = failure as Failure;
      // Too large for this service. Whether the bank takes the document, its upload tells.
      if (status === 413) return file;
      if (status >= 400 && status < 500 && status !== 401) throw Refusal.unreadable;
      this.messages.showWarning(failure);
      return file;
    }
  }
}
