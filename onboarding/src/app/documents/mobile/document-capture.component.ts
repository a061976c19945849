import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { IconComponent } from '../../core/controls/icon.component';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { ScreenTitle } from '../../core/header/screen-title';
import { ScreenId, type ScreenKey, UploadFileMethod } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { fileOf } from '../../core/services/files';
import { RegulaOcrService } from '../../core/services/regula-ocr-service';
import { Picking } from '../picking';

/** Takes a document of one page with the phone's reader. The picture then waits on the document's own page. */
@Component({
  selector: 'onb-document-capture',
  imports: [IconComponent, MatButton, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-capture.component.html',
  styleUrls: ['../../core/entry.scss', './document-capture.component.scss'],
})
export class DocumentCaptureComponent {
  readonly documentType = input.required<string>();
  /** Text key: what to do first, for an applicant who wants to go on without a picture. */
  readonly request = input.required<string>();
  /** The document's own page. */
  readonly screen = input.required<ScreenKey>();

  private readonly reader = inject(RegulaOcrService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly picking = inject(Picking);
  private readonly utils = inject(CommonUtilsService);
  private readonly words = inject(TranslateService);
  private readonly left = inject(DestroyRef);
  protected readonly title = inject(ScreenTitle).key;
  /** The accepted picture, as a data URL. */
  protected readonly frontImage = signal('');
  protected readonly hasFailed = signal(false);

  protected async scan(): Promise<void> {
    const type = this.documentType();
    this.hasFailed.set(false);
    const { documentImageFront: picture } = await firstValueFrom(this.reader.getOcr(type));
    if (this.left.destroyed) return; // another file may have been given meanwhile
    if (!picture) return this.hasFailed.set(true);
    if (!(await this.picking.pick(type, [await fileOf(picture, `${type}.png`)]))) return;
    this.documents.fileUploadMethod.set(UploadFileMethod.SCAN_METHOD);
    this.frontImage.set(picture);
  }

  protected onUpload(): void {
    if (this.frontImage()) this.utils.navigateToPage(`${ScreenId[this.screen()]}?doctype=${this.documentType()}`);
    else alert(this.words.instant(this.request()));
  }
}
