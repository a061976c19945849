/*
 * Lets an applicant pick a trade licence and shows the button to go on only while a file waits for
 * that type. The file itself is not handed over on the way; it stays in the shared list.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { Picking } from '../picking';
import { UploadDocumentComponent } from '../upload-document/upload-document.component';

/** Picks the trade licence only. It goes to the bank from the licence's own page, where it waits. */
@Component({
  selector: 'onb-trade-upload-documents',
  imports: [MatButton, UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-upload-document [documentType]="type" />
    @if (isPicked()) {
      <div class="answers"><button matButton="filled" type="button" (click)="onUpload()">CONTINUE</button></div>
    }
  `,
  styleUrl: '../../core/entry.scss',
})
export class TradeUploadDocumentsComponent {
  private readonly picking = inject(Picking);
  private readonly utils = inject(CommonUtilsService);
  /**
   * The upload component and `isPicked` must use the same type, or the button would watch the
   * wrong files.
   */
  protected readonly type = DocumentTypeConstant.TRADE_LICENSE;
  protected readonly isPicked = computed(() => this.picking.waiting(this.type).length > 0);

  /**
   * Needs no check for a file, since the button exists only while `isPicked` is true.
   */
  protected onUpload(): void {
    this.utils.navigateToPage(ScreenId.TRADE_LICENSE);
  }
}
