/*
 * Wraps the upload control and acts on what it reports. A text means that the upload is done and
 * is passed on as `signed`. Files are handled only in app mode, where the first picture is cropped
 * and handed to Picking as the signature.
 */
import { Dialog } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject, output } from '@angular/core';
import { cropPicture } from '../../core/controls/crop-picture';
import { environment } from '../../core/environment';
import { DocumentTypeConstant } from '../../core/models';
import { DetUploadDocService } from '../../core/services/det-upload-doc-service';
import { fileOf } from '../../core/services/files';
import { MessageService } from '../../core/services/message-service';
import { Picking } from '../../documents/picking';
import { UploadDocumentComponent } from '../../documents/upload-document/upload-document.component';

/** Takes the applicant's signature for the terms. On a phone it is cut out of the sheet that was photographed. */
@Component({
  selector: 'onb-signature',
  imports: [UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-upload-document
      placeHolder1="DigitalTermsConditions.DROP_SIGNATURE"
      placeHolder2="DigitalTermsConditions.SELECT_SIGNATURE"
      (uploadedFiles)="take($event)"
    />
  `,
})
export class SignatureComponent {
  /** The bank has a new signature. */
  readonly signed = output<void>();
  private readonly dialog = inject(Dialog);
  private readonly messages = inject(MessageService);
  private readonly picking = inject(Picking);

  constructor() {
    const widget = inject(DetUploadDocService);
    widget.setTermsSignatureVisibleValue(true);
    // The flag lives in the service and would stay set after this component is gone.
    inject(DestroyRef).onDestroy(() => widget.setTermsSignatureVisibleValue(false));
  }

  protected async take(given: readonly File[] | string): Promise<void> {
    // The return also leaves only the list of files for the lines below.
    if (typeof given === 'string') return this.signed.emit();
    const [picture] = given;
    // An empty list ends here too, as `picture` is then undefined. An image/png goes on, an
    // application/pdf does not.
    if (!environment.appMode || !picture?.type.startsWith('image/')) return;
    // If cropping fails, the offer to try again runs `take` from the start with the same files.
    const cropped = await cropPicture(this.dialog, picture).catch(() => this.messages.offerAgain(() => void this.take(given)));
    if (!cropped) return;
    // A picture with an empty name is called 'Signature'.
    const file = await fileOf(cropped, picture.name || 'Signature');
    await this.picking.pick(DocumentTypeConstant.SIGNATURE, [file], environment.signatureSize);
  }
}
