import { ChangeDetectionStrategy, Component, inject, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant } from '../../core/models';
import { hasReaders } from '../../core/services/device-plugins';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { DocumentTabsComponent } from '../../documents/document-section/document-tabs.component';
import { UploadDocumentComponent } from '../../documents/upload-document/upload-document.component';
import { CardCapture } from '../card-capture';
import { CardPictureComponent } from '../emirates-id-frontpage/card-picture.component';
import { ActivateNfcComponent } from './activate-nfc.component';
import { EnableNFCComponentComponent } from './enable-nfc.component';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;

/** Where the card's capture begins: the phone scans both sides in one go, or the applicant gives a picture of each. */
@Component({
  selector: 'onb-emirates-id-mobile',
  imports: [
    ActivateNfcComponent,
    CardPictureComponent,
    DocumentTabsComponent,
    EnableNFCComponentComponent,
    MatButton,
    PageHeadingComponent,
    TranslatePipe,
    UploadDocumentComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './emirates-id-mobile.component.html',
  styleUrls: ['../../core/entry.scss', './emirates-id-mobile.component.scss'],
})
export class EmiratesIdMobileComponent {
  protected readonly capture = inject(CardCapture);
  private readonly documents = inject(DocumentSubmissionService);

  protected readonly steps = ['Capture.STEP_FRONT', 'Capture.STEP_BACK', 'Capture.STEP_CHIP'];
  protected readonly showGuide = signal(hasReaders());
  protected readonly isActiveNFe = signal(false);
  protected readonly types = [EMIRATES_ID, EMIRATES_ID_BACK];
  /** The tab in front: that of the side which is missing. */
  protected readonly tabIndex = linkedSignal(() => (this.capture.missing() === EMIRATES_ID_BACK ? 1 : 0));

  /** Both sides may be here already, from the card's own page. */
  protected scan(): void {
    if (this.capture.missing()) this.capture.next();
    else this.capture.review();
  }

  /** What was read belongs to the pictures before this one. */
  protected getSelectedFilesToUpload(): void {
    this.documents.emirateData = undefined;
  }

  protected openActivateNFC(): void {
    this.isActiveNFe.set(true);
  }

  protected onUpload(): void {
    this.capture.next();
  }
}
