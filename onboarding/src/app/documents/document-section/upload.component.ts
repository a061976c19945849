import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';
import { environment } from '../../core/environment';
import { Layout } from '../../core/layout';
import { hasReaders } from '../../core/services/device-plugins';

/**
 * Where an applicant gives a file: chosen, taken with the phone, or dropped. It may fall anywhere on the page, since the browser
 * would open a file that nobody takes, and the page would be gone.
 */
@Component({
  selector: 'onb-upload',
  imports: [IconComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './upload.component.html',
  styleUrl: './upload.component.scss',
  host: {
    '[class.over]': 'isOver()',
    '[class.small]': 'replaces()',
    '(window:dragover)': '$event.preventDefault(); isOver.set(true)',
    '(window:dragleave)': 'isOver.set(false)',
    '(window:drop)': 'onFileDropped($event)',
  },
})
export class UploadComponent {
  /** Text keys: the invitation to drop a file, and the one to choose it. */
  readonly placeHolder1 = input('UploadDocument.DROP_YOUR_DOCUMENT');
  readonly placeHolder2 = input('UploadDocument.SELECT_DOCUMENT');
  readonly acceptFileFormat = input('');
  readonly fileSize = input(environment.fileSize);
  /** A file is there already: less room, other words. */
  readonly replaces = input(false);
  readonly uploadedFiles = output<readonly File[]>();
  readonly scan = output<void>();

  protected readonly layout = inject(Layout);
  protected readonly canScan = environment.appMode && hasReaders();
  protected readonly isOver = signal(false);

  protected onFileDropped(event: DragEvent): void {
    event.preventDefault();
    this.isOver.set(false);
    this.give(event.dataTransfer?.files);
  }

  protected fileBrowseHandler(field: HTMLInputElement): void {
    this.give(field.files);
    field.value = ''; // the same file can be chosen again
  }

  private give(files: FileList | null | undefined): void {
    if (files?.length) this.uploadedFiles.emit([...files]);
  }
}
