import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin, map, switchMap } from 'rxjs';
import { environment } from '../../core/environment';
import { DocumentTypeConstant, Message } from '../../core/models';
import { Requests } from '../../core/requests';
import { AboutYouService } from '../../core/services/about-you-service';
import { DetUploadDocService } from '../../core/services/det-upload-doc-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { dataUrlOf } from '../../core/services/files';
import { MessageService } from '../../core/services/message-service';
import { TradeLicenseService } from '../../core/services/trade-license-service';
import { pageOf } from '../document-pages';
import { DocumentSectionComponent } from '../document-section/document-section.component';
import { Picking } from '../picking';
import { isRefused } from '../stored-documents';

const { EMIRATES_ID_BACK, SIGNATURE } = DocumentTypeConstant;
const pictures = 'image/png,image/jpeg,image/tiff';

/**
 * Takes one document anywhere in the app. What is given waits in `DocumentSubmissionService` until a page sends it; only a
 * signature for the terms goes to the bank from here.
 */
@Component({
  selector: 'app-upload-document',
  imports: [DocumentSectionComponent, MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <onb-document-section
      [documentType]="type()"
      [documentValue]="captured()"
      [scanScreen]="isSignature() ? undefined : scanScreen()"
      [placeHolder1]="placeHolder1()"
      [placeHolder2]="placeHolder2()"
      [acceptFileFormat]="acceptFileFormat()"
      [fileSize]="fileSize()"
      (uploadedFiles)="uploadedFiles.emit($event)"
      (documentDeleted)="deleteBase64()"
    />
    @if (isSignature() && signature()) {
      <button matButton="filled" type="button" (click)="uploadSignature()">
        {{ 'UploadDocument.SEND_SIGNATURE' | translate }}
      </button>
    }
  `,
  styles: ':host { display: grid; grid-template-columns: minmax(0, 1fr); gap: var(--space-m) }',
})
export class UploadDocumentComponent {
  readonly placeHolder1 = input('UploadDocument.DROP_YOUR_DOCUMENT');
  readonly placeHolder2 = input('UploadDocument.SELECT_DOCUMENT');
  /** Which side of a card: 0 for the front, or for any other document, 1 for the back. */
  readonly uploadDocumentType = input(0);
  /** The type of the document, where it is not the one that the applicant chose from the list. */
  readonly documentType = input('');
  /** The camera opens at once, not the screen on which the phone reads this document. */
  readonly camera = input(false, { transform: booleanAttribute });
  /** The picked files, none once they are removed; of a signature its content, once the bank has it. */
  readonly uploadedFiles = output<readonly File[] | string>();

  private readonly documents = inject(DocumentSubmissionService);
  private readonly picking = inject(Picking);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly application = inject(AboutYouService);
  private readonly licences = inject(TradeLicenseService);
  protected readonly isSignature = inject(DetUploadDocService).getTermsSignatureVisibleValue;

  protected readonly type = computed(() => {
    if (this.isSignature()) return SIGNATURE;
    if (this.uploadDocumentType() === 1) return EMIRATES_ID_BACK;
    return this.documentType() || this.documents.getSelectedDocument()?.VALUE || this.documents.currentDocument;
  });
  protected readonly scanScreen = computed(() => (this.camera() ? undefined : pageOf(this.type()).scan));
  protected readonly acceptFileFormat = computed(() => (this.isSignature() ? pictures : `${pictures},application/pdf`));
  protected readonly fileSize = computed(() => (this.isSignature() ? environment.signatureSize : environment.fileSize));
  protected readonly signature = computed(() => this.picking.waiting(SIGNATURE)[0]);
  /** A picture that the phone took on a screen of its own. */
  protected readonly captured = computed(() => {
    const capture = this.documents.getUploadedDocumentsMobile().findLast(({ documentType }) => documentType === this.type());
    return capture ? [{ fileName: 'Document.png', fileContent: capture.document }] : [];
  });

  protected deleteBase64(): void {
    this.documents.removeDocumentOfTypeMobile(this.type());
    this.uploadedFiles.emit([]);
  }

  protected uploadSignature(): void {
    const reference = this.application.getAppRefNumber();
    let content = '';
    const sent = forkJoin([dataUrlOf(this.signature()), this.licences.loadIssuer()]).pipe(
      switchMap(([signature, issuer]) => this.documents.uploadDocumentsMobile((content = signature), SIGNATURE, reference, issuer)),
      switchMap((reply) => this.documents.getDocumentsDetails(reference, SIGNATURE).pipe(map((record) => ({ reply, record })))),
    );
    this.requests.send(sent, ({ reply, record }) => {
      if (isRefused(reply)) return this.messages.showMessage(Message.fileUploadBlockEventMessage);
      if (!record?.documentdownload?.length) throw new Error('The bank has not kept the signature.');
      this.picking.drop(SIGNATURE);
      this.messages.showMessage(Message.signatureConfirmAck);
      this.uploadedFiles.emit(content);
    });
  }
}
