import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { DocumentCaptureComponent } from './document-capture.component';

@Component({
  selector: 'onb-passport-mobile',
  imports: [DocumentCaptureComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-capture [documentType]="type" request="Capture.PASSPORT_FIRST" screen="PASSPORT" />',
})
export class PassportMobileComponent {
  /** The applicant may have two. */
  protected readonly type = inject(DocumentSubmissionService).passportType;
}
