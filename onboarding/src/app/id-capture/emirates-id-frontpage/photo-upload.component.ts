import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { Picking } from '../../documents/picking';
import { UploadDocumentComponent } from '../../documents/upload-document/upload-document.component';

/** For a face that the phone does not recognise: the bank's staff compare this photo with the card. It waits on the photo's own page. */
@Component({
  selector: 'app-photo-upload',
  imports: [MatButton, PageHeadingComponent, TranslatePipe, UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="Selfie.CHOOSE" />
    <p class="intro">{{ 'UploadDocument.PLEASE_UPLOAD_SELFIE' | translate }}</p>
    <app-upload-document camera [documentType]="type" />
    <div class="answers">
      <button matButton="filled" type="button" [disabled]="!isPicked()" (click)="continue()">
        {{ 'ButtonText.CONTINUE' | translate }}
      </button>
    </div>
  `,
  styleUrl: '../../core/entry.scss',
})
export class PhotoUploadComponent {
  private readonly picking = inject(Picking);
  private readonly utils = inject(CommonUtilsService);
  protected readonly type = DocumentTypeConstant.PHOTO;
  protected readonly isPicked = computed(() => this.picking.waiting(this.type).length > 0);

  protected continue(): void {
    this.utils.navigateToPage(ScreenId.PHOTO);
  }
}
