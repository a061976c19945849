/*
 * Loads the stored card, hands its picture and the device data to the face check, and keeps the
 * photo that comes back as the PHOTO document before the preview opens. Failed checks are counted
 * in the document service, and a new instance of this screen starts from that count. Once the
 * count reaches the configured limit, the screen marks itself as over and asks for a case to be
 * created.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { switchMap } from 'rxjs';
import { soon } from '../../../../../platform/soon';
import { IconComponent } from '../../core/controls/icon.component';
import { environment } from '../../core/environment';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { CreateCrmReason, DocumentTypeConstant } from '../../core/models';
import { Requests } from '../../core/requests';
import { AboutYouService } from '../../core/services/about-you-service';
import { FaceCheck, readDevice } from '../../core/services/device-plugins';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { StoredDocuments } from '../../documents/stored-documents';
import { getCorrectValue } from './display-name';

const { EMIRATES_ID, PHOTO } = DocumentTypeConstant;

/** The phone takes the applicant's photo and compares it with the one on the card. */
@Component({
  selector: 'onb-selfie-time',
  imports: [IconComponent, MatButton, PageHeadingComponent, RouterLink, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './selfie-time.component.html',
  styleUrls: ['../../core/entry.scss', './selfie-time.component.scss'],
})
export class SelfieTimeComponent {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly bank = inject(StoredDocuments);
  private readonly requests = inject(Requests);
  private readonly router = inject(Router);
  private readonly left = inject(DestroyRef);

  protected readonly tips = ['Selfie.LIGHT', 'Selfie.GLASSES', 'Selfie.HEIGHT'];
  protected readonly hasFailed = signal(false);
  /**
   * Worked out at creation, so an applicant who comes back with no try left finds the screen over
   * already. The initialiser calls a method that reads documents, so that field must stay above
   * this one.
   */
  protected readonly isOver = signal(this.hasNoTryLeft());
  /**
   * Asked for once, when the screen is created; each check awaits this same result.
   */
  private readonly deviceInform = readDevice();

  constructor() {
    this.documents.removeDocumentOfTypeMobile(PHOTO); // one that was not accepted
  }

  protected initiateEFR(): void {
    this.hasFailed.set(false);
    const begun = this.bank.load([EMIRATES_ID]).pipe(
      // Until the camera is there, another press would open a second one. No longer, as some phones never answer.
      switchMap(({ [EMIRATES_ID]: card }) => soon(this.check(card.documentdownload?.[0]?.fileContent ?? ''), undefined)),
    );
    // The callback has nothing to do, because check stores the photo, navigates and counts
    // failures itself.
    this.requests.send(begun, () => undefined);
  }

  protected CreateCrmlead(reason: string): void {
    const request = { key1: this.application.getAppRefNumber(), key2: reason };
    this.documents.createCaseForUploadAttempts(request).subscribe({ error: () => undefined }); // the applicant can do nothing about it
  }

  private async check(portrait: string): Promise<void> {
    // Awaited outside the try, so that trouble with reading the device is not counted as a failed
    // face check.
    const device = await this.deviceInform;
    try {
      const picture = (await FaceCheck.check({ portrait, device }))?.picture;
      // A check that ends without a picture and without an error is neither a success nor a
      // failure: the count and the screen stay as they are.
      if (!picture || this.left.destroyed) return;
      this.documents.selfieTimeFailedCount = 0;
      this.documents.addDocumentMobile({ documentType: PHOTO, documentTitle: PHOTO, document: picture });
      // The preview takes this screen's place in the browser's history.
      void this.router.navigateByUrl('/emirates-id/preview', { replaceUrl: true });
    } catch {
      if (!this.left.destroyed) this.countFailure();
    }
  }

  /**
   * With a limit of 3, for example, the first two failures only set hasFailed. The third makes 3
   * >= 3, so isOver is set and the case is created.
   */
  private countFailure(): void {
    this.documents.selfieTimeFailedCount++;
    this.hasFailed.set(true);
    if (!this.hasNoTryLeft()) return;
    this.isOver.set(true);
    this.CreateCrmlead(CreateCrmReason.EID_UPLOAD_EXCEED.replace('{0}', getCorrectValue(`DocumentSubmission.${EMIRATES_ID}`)));
  }

  private hasNoTryLeft(): boolean {
    return this.documents.selfieTimeFailedCount >= environment.documentFailedAttemptCount;
  }
}
