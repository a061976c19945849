/*
 * Lets the applicant pick a picture for each side of the card, with one tab per side. CardCapture
 * knows which side is still missing; that decides the tab in front and keeps the continue button
 * disabled until nothing is missing.
 */
import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentTabsComponent } from '../../documents/document-section/document-tabs.component';
import { UploadDocumentComponent } from '../../documents/upload-document/upload-document.component';
import { CardCapture } from '../card-capture';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;

/** Picks the card's two sides only. They go to the bank from the card's own page, where they wait. */
@Component({
  selector: 'onb-emirates-id-upload',
  imports: [DocumentTabsComponent, MatButton, PageHeadingComponent, TranslatePipe, UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!previewMode()) {
      <page-heading title="DocumentSubmission.EMIRATES_ID" />
      <onb-document-tabs [tabs]="capture.tabs()" [(selectedIndex)]="tabIndex" />
      @for (type of [types[tabIndex()]]; track type) {
        <app-upload-document [documentType]="type" [uploadDocumentType]="tabIndex()" />
      }
      <div class="answers">
        <button matButton="filled" type="button" [disabled]="capture.missing()" (click)="continue()">
          {{ 'ButtonText.CONTINUE' | translate }}
        </button>
      </div>
    }
  `,
  styleUrl: '../../core/entry.scss',
})
export class EmiratesIdComponent {
  /** The page shows the card itself. */
  readonly previewMode = input(false);

  private readonly utils = inject(CommonUtilsService);
  protected readonly capture = inject(CardCapture);
  /**
   * The order matters: the tab index picks the type, so 0 is the front and 1 the back. The
   * template loops over a list of just that one type, tracked by type, so that a change of tab
   * builds a new upload component and does not reuse the old one.
   */
  protected readonly types = [EMIRATES_ID, EMIRATES_ID_BACK];
  /**
   * Follows the missing side but can also be set by the tabs. Once the front is there and the back
   * is not, it turns to 1; a tab chosen by hand stays until the missing side changes.
   */
  protected readonly tabIndex = linkedSignal(() => (this.capture.missing() === EMIRATES_ID_BACK ? 1 : 0));

  protected continue(): void {
    this.utils.navigateToPage(ScreenId.EMIRATES_ID);
  }
}
