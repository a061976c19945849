import { ChangeDetectionStrategy, Component, inject, input, linkedSignal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatTab, MatTabGroup } from '@angular/material/tabs';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { UploadDocumentComponent } from '../../documents/upload-document/upload-document.component';
import { CardCapture } from '../card-capture';

const { EMIRATES_ID, EMIRATES_ID_BACK } = DocumentTypeConstant;

/** Picks the card's two sides only. They go to the bank from the card's own page, where they wait. */
@Component({
  selector: 'onb-emirates-id-upload',
  imports: [MatButton, MatTab, MatTabGroup, PageHeadingComponent, TranslatePipe, UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (!previewMode()) {
      <page-heading title="DocumentSubmission.EMIRATES_ID" />
      <mat-tab-group mat-stretch-tabs animationDuration="0ms" [(selectedIndex)]="tabIndex">
        @for (tab of tabs; track tab.type) {
          <mat-tab [label]="tab.tabLabel | translate" />
        }
      </mat-tab-group>
      @for (tab of [tabs[tabIndex()]]; track tab.type) {
        <app-upload-document [documentType]="tab.type" [uploadDocumentType]="tabIndex()" />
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
  protected readonly tabs = [
    { type: EMIRATES_ID, tabLabel: 'UploadDocumentInfoBox.EMIRATE_LABEL1' },
    { type: EMIRATES_ID_BACK, tabLabel: 'UploadDocumentInfoBox.EMIRATE_LABEL2' },
  ] as const;
  protected readonly tabIndex = linkedSignal(() => (this.capture.missing() === EMIRATES_ID_BACK ? 1 : 0));

  protected continue(): void {
    this.utils.navigateToPage(ScreenId.EMIRATES_ID);
  }
}
