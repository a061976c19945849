import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';
import { environment } from '../../core/environment';
import { ScreenId, type ScreenKey, UploadFileMethod } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { ScannerService } from '../../core/services/scanner-service';
import { MessageService } from '../../core/services/message-service';
import { Picking } from '../picking';
import { DocumentViewComponent, type StoredFile } from './document-view.component';
import { formatBytes } from './format-bytes';
import { UploadComponent } from './upload.component';

/** One document: what was just picked, else what the bank holds, and the ways to give another. */
@Component({
  selector: 'onb-document-section',
  imports: [DocumentViewComponent, IconComponent, TranslatePipe, UploadComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-section.component.html',
  styleUrl: './document-section.component.scss',
  host: { '[class.card]': 'shown().length > 0' },
})
export class DocumentSectionComponent {
  readonly documentType = input.required<string>();
  /** What is there already, file by file: at the bank, or taken by the phone. */
  readonly documentValue = input<readonly StoredFile[]>([]);
  /** The file can no longer be replaced or deleted. */
  readonly isFinal = input(false);
  /** The screen on which the phone reads this document. Without one its camera takes a picture. */
  readonly scanScreen = input<ScreenKey>();
  readonly placeHolder1 = input('UploadDocument.DROP_YOUR_DOCUMENT');
  readonly placeHolder2 = input('UploadDocument.SELECT_DOCUMENT');
  readonly acceptFileFormat = input('image/png,image/jpeg,image/tiff,application/pdf');
  readonly fileSize = input(environment.fileSize);
  /** A pick was taken. */
  readonly uploadedFiles = output<readonly File[]>();
  /** The applicant no longer wants what is there already. */
  readonly documentDeleted = output<string>();

  private readonly picking = inject(Picking);
  private readonly scanner = inject(ScannerService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly messages = inject(MessageService);
  private readonly utils = inject(CommonUtilsService);
  protected readonly files = computed(() => this.picking.waiting(this.documentType()));
  protected readonly shown = computed(() => (this.files().length ? this.files() : this.documentValue()));
  /** What another service holds for the bank cannot be deleted here. */
  protected readonly canDelete = computed(() => this.files().length > 0 || !this.documents.getNorBlocInfo().corpcustdocdtls);
  protected readonly formatBytes = formatBytes;

  protected async take(files: readonly File[], method: UploadFileMethod = UploadFileMethod.SELECT_METHOD): Promise<void> {
    const type = this.documentType();
    if (!(await this.picking.pick(type, files, this.fileSize()))) return;
    this.documents.fileUploadMethod.set(method);
    this.uploadedFiles.emit(this.picking.waiting(type));
  }

  protected scan(): void {
    const type = this.documentType();
    const screen = this.scanScreen();
    this.documents.emiratesFlowPreviewClicked = this.documentValue().length > 0;
    // The address says for which document: a phone may close the app while its camera is open.
    if (screen) return this.utils.navigateToPage(`${ScreenId[screen]}?doctype=${type}`);
    this.scanner
      .scanDoc(type)
      .subscribe({
        next: (file) => void this.take([file], UploadFileMethod.SCAN_METHOD),
        error: (failure) => this.messages.showWarning(failure),
      });
  }

  protected removeFile(): void {
    if (!this.files().length) return this.documentDeleted.emit(this.documentType());
    this.picking.drop(this.documentType());
    this.uploadedFiles.emit([]);
  }
}
