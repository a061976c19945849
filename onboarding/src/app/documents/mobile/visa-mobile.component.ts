/*
 * Sets up the shared capture screen for a residence visa and passes it the links to other
 * documents as its content.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentTypeConstant } from '../../core/models';
import { DocumentCaptureComponent } from './document-capture.component';
import { OtherWaysComponent } from './other-ways.component';

@Component({
  selector: 'onb-visa-mobile',
  imports: [DocumentCaptureComponent, OtherWaysComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <onb-document-capture [documentType]="type" request="Capture.VISA_FIRST" screen="VISA">
      <onb-other-ways />
    </onb-document-capture>
  `,
})
export class VisaMobileComponent {
  /**
   * The scan waits under this type, which also becomes `doctype` in the next address.
   */
  protected readonly type = DocumentTypeConstant.RESIDENCE_VISA;
}
