/*
 * Wraps the shared capture screen for passports and takes from the address which of the two the
 * picture is kept under.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { DocumentTypeConstant } from '../../core/models';
import { DocumentCaptureComponent } from './document-capture.component';

const { PASSPORT, SECOND_PASSPORT } = DocumentTypeConstant;

/**
 * Without `doctype`, or with a value other than SECOND_PASSPORT, the type is PASSPORT.
 */
@Component({
  selector: 'onb-passport-mobile',
  imports: [DocumentCaptureComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<onb-document-capture [documentType]="type" request="Capture.PASSPORT_FIRST" screen="PASSPORT" />',
})
export class PassportMobileComponent {
  /** The applicant may have two. */
  protected readonly type = inject(ActivatedRoute).snapshot.queryParams['doctype'] === SECOND_PASSPORT ? SECOND_PASSPORT : PASSPORT;
}
