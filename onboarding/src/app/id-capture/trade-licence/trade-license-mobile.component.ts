/*
 * Gives the general document capture the type, request and screen of the trade licence, and places
 * the other ways inside it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DocumentTypeConstant } from '../../core/models';
import { DocumentCaptureComponent } from '../../documents/mobile/document-capture.component';
import { OtherWaysComponent } from '../../documents/mobile/other-ways.component';

@Component({
  selector: 'onb-trade-license-mobile',
  imports: [DocumentCaptureComponent, OtherWaysComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <onb-document-capture [documentType]="type" request="Capture.LICENCE_FIRST" screen="TRADE_LICENSE">
      <onb-other-ways />
    </onb-document-capture>
  `,
})
export class TradeLicenseMobileComponent {
  /**
   * A template reads members of its class, not imported constants, hence this field.
   */
  protected readonly type = DocumentTypeConstant.TRADE_LICENSE;
}
