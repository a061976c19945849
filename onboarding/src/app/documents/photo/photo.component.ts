/*
 * Lets an applicant pick a photo and then opens the page that takes it further. The button listens
 * to no event of the upload component: it follows the list that `Picking` reads, so it is enabled
 * while a photo waits there and disabled again once none does.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Layout } from '../../core/layout';
import { DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { Picking } from '../picking';
import { UploadDocumentComponent } from '../upload-document/upload-document.component';

/** Picks a photo only. It goes to the bank from the photo's own page, where it waits. */
@Component({
  selector: 'app-photo',
  imports: [MatButton, PageHeadingComponent, TranslatePipe, UploadDocumentComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading [title]="heading()" />
    <p class="intro">{{ hint() | translate }}</p>
    <app-upload-document
      [camera]="camera()"
      [documentType]="type"
      [placeHolder1]="layout.phone() ? 'UploadDocument.SELECT_DOCUMENT' : 'UploadDocument.DROP_YOUR_DOCUMENT'"
    />
    <div class="answers">
      <button matButton="filled" type="button" [disabled]="!isPicked()" (click)="continue()">
        {{ 'ButtonText.CONTINUE' | translate }}
      </button>
    </div>
  `,
  styleUrl: '../../core/entry.scss',
})
export class PhotoComponent {
  private readonly picking = inject(Picking);
  private readonly utils = inject(CommonUtilsService);
  protected readonly layout = inject(Layout);
  protected readonly type = DocumentTypeConstant.PHOTO;
  /**
   * A photo that already waits when this page opens counts as well.
   */
  protected readonly isPicked = computed(() => this.picking.waiting(this.type).length > 0);

  /**
   * Both defaults are text keys. The hint is translated in this template, the heading is handed on
   * as it stands.
   */
  readonly heading = input('DocumentSubmission.PHOTO');
  readonly hint = input('UploadDocument.PHOTO_HINT');
  /**
   * The bare attribute `camera` counts as true, and the upload component then offers no scan
   * screen.
   */
  readonly camera = input(false, { transform: booleanAttribute });

  protected continue(): void {
    this.utils.navigateToPage(ScreenId.PHOTO);
  }
}
