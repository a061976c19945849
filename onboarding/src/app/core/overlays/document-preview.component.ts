/*
 * Shows the document whose data address the submission service holds, in a dialog over the screen.
 * The address is the only state: the dialog is shown while there is one, and its prefix decides
 * between picture, PDF and a failure text. Closing clears the address in the service, which hides
 * the dialog and removes its content.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import { DocumentSubmissionService } from '../services/document-submission-service';
import { PdfComponent } from './pdf.component';
import { ShownDirective } from './shown.directive';

/** Lays a document over the screen. Only pictures and PDF files are drawn: nothing else that was uploaded may run here. */
@Component({
  selector: 'app-document-preview',
  imports: [IconComponent, PdfComponent, ShownDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <dialog class="popup page" [shown]="!!document()" [attr.aria-label]="'DocumentPreview.TITLE' | translate" (dismissed)="close()">
      @if (type(); as type) {
        <header>
          <h2>{{ 'DocumentPreview.TITLE' | translate }}</h2>
          <button type="button" class="plain" [attr.aria-label]="'Shell.CLOSE' | translate" (click)="close()">
            <onb-icon name="close" />
          </button>
        </header>
        @switch (type) {
          @case ('image') {
            <img [src]="document()" [alt]="'DocumentPreview.TITLE' | translate" />
          }
          @case ('pdf') {
            <onb-pdf [document]="document()" />
          }
          @case ('other') {
            <p>{{ 'DocumentPreview.FAILED' | translate }}</p>
          }
        }
      }
    </dialog>
  `,
  styles: `
    header {
      position: sticky;
      top: 0;
      display: flex;
      justify-content: space-between;
      align-items: center;
      background: inherit;
    }
    h2 {
      margin: 0;
      font-size: 20px;
    }
    @media (min-width: 768px) {
      dialog.popup.page {
        width: min(92vw, 840px);
      }
    }
    .plain {
      margin-inline-end: -10px;
    }
    img {
      display: block;
      max-width: 100%;
      margin: var(--space-m) auto 0;
    }
  `,
})
export class DocumentPreviewComponent {
  private readonly documents = inject(DocumentSubmissionService);
  /**
   * Read-only here, so changes go through the service's setter in `close`.
   */
  protected readonly document = this.documents.openDocumentPreview.asReadonly();
  /**
   * Goes by the media type at the start of the address: 'data:image/png;base64,…' is drawn as an
   * image, 'data:application/pdf;base64,…' goes to the PDF component, and 'data:text/html,…' is
   * 'other', which is never put into the page. The comparison is case-sensitive and does not look
   * at the content itself.
   */
  protected readonly type = computed(() => {
    if (!this.document()) return undefined;
    if (this.document().startsWith('data:image/')) return 'image';
    return this.document().startsWith('data:application/pdf') ? 'pdf' : 'other';
  });

  protected close(): void {
    this.documents.setOpenDocumentPreview('');
  }
}
