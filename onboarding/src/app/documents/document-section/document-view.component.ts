/*
 * Turns a picked or stored file into a data URL and draws it by the kind that the URL names. Each
 * new input makes an effect clear the old content, read the file and keep the result, unless a
 * newer document came in the meantime. The template tells three states apart: undefined leaves an
 * empty box, a known kind gives the button, and anything else draws nothing. A click passes the
 * same URL on to the document service.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { IconComponent } from '../../core/controls/icon.component';
import { Layout } from '../../core/layout';
import type { DocumentRecord } from '../../core/models';
import { PdfComponent } from '../../core/overlays/pdf.component';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { dataUrlOf, fileOf } from '../../core/services/files';

/**
 * Taken from the record's own list, so a change to the model carries through to here.
 */
export type StoredFile = NonNullable<DocumentRecord['documentdownload']>[number];

/**
 * A small view of a document, which opens the large one. Only pictures and PDF files are drawn, as pictures: whatever else a file
 * holds never runs here.
 */
@Component({
  selector: 'onb-document-view',
  imports: [IconComponent, PdfComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (kind(); as kind) {
      <button type="button" [attr.aria-label]="'UploadDocument.ENLARGE' | translate" (click)="enlarge()">
        @if (kind === 'image') {
          <img class="room" alt="" [src]="content()" />
        } @else if (layout.phone()) {
          <span class="pdf"><onb-icon name="file" />{{ 'UploadDocument.OPEN_PDF' | translate }}</span>
        } @else {
          <onb-pdf [document]="content()!" />
        }
      </button>
    } @else if (content() === undefined) {
      <div class="room"></div>
    }
  `,
  styles: `
    button {
      display: block;
      width: 100%;
      max-height: 300px;
      padding: 0;
      border: 0;
      border-radius: var(--radius);
      overflow: hidden;
      background: var(--color-page);
      color: inherit;
      cursor: zoom-in;
    }
    button:focus-visible {
      outline: 3px solid var(--color-brand);
      outline-offset: 2px;
    }
    .room {
      display: block;
      width: 100%;
      height: clamp(160px, 34dvh, 300px);
      object-fit: contain;
    }
    .pdf {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 4px;
      height: 120px;
      color: var(--color-brand);
      font-weight: 600;
    }
  `,
})
export class DocumentViewComponent {
  private readonly documents = inject(DocumentSubmissionService);
  protected readonly layout = inject(Layout);
  readonly document = input.required<File | StoredFile>();
  /** Nothing while the file is being read. */
  protected readonly content = signal<string | undefined>(undefined);
  /**
   * The start of the data URL decides: `data:image/png` gives a picture, while `data:text/html`
   * gives undefined and so no button.
   */
  protected readonly kind = computed(() => {
    if (this.content()?.startsWith('data:image/')) return 'image';
    return this.content()?.startsWith('data:application/pdf') ? 'pdf' : undefined;
  });

  constructor() {
    effect((onCleanup) => {
      // Each run has a flag of its own, lowered when the next run starts or the component goes. If
      // file A is still being read when B arrives, A's late result finds its flag down and is
      // dropped.
      let isCurrent = true;
      onCleanup(() => (isCurrent = false));
      // Without this the former document would stay in view while the next one is read.
      this.content.set(undefined);
      // A failed read must not leave undefined behind, as that would keep the empty box standing
      // as though reading went on.
      this.read(this.document()).then(
        (content) => isCurrent && this.content.set(content),
        () => isCurrent && this.content.set(''), // its name is shown all the same
      );
    });
  }

  protected enlarge(): void {
    this.documents.setOpenDocumentPreview(this.content() ?? '');
  }

  private async read(document: File | StoredFile): Promise<string> {
    const file = document instanceof File ? document : await fileOf(document.fileContent, document.fileName);
    // Browsers in general cannot draw TIFF in an image element, so it is converted first. A
    // conversion that fails or ends without a value rejects, and lands in the effect's failure
    // branch.
    return dataUrlOf(file.type === 'image/tiff' ? await firstValueFrom(this.documents.convertTiffForPreview(file)) : file);
  }
}
