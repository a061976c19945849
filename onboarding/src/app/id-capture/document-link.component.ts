import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { environment } from '../core/environment';
import { PDFDownloadFIleName } from '../core/models';
import { CommonService } from '../core/services/common-service';
import { TranslationService } from '../language';

/** A link to one of the app's documents, in the language on screen. The phone app has no other window and opens them itself. */
@Component({
  selector: 'onb-document-link',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (appMode) {
      <button type="button" (click)="open()">{{ text() }}</button>
    } @else {
      <a target="_blank" rel="noopener" [href]="'assets/documents/' + file()">{{ text() }}</a>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
    }
    a,
    button {
      display: inline-flex;
      align-items: center;
      min-height: 44px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--color-brand);
      font: 600 15px/1.3 var(--font);
      text-align: start;
      text-decoration: underline;
      text-underline-offset: 3px;
      cursor: pointer;
    }
  `,
})
export class DocumentLinkComponent {
  readonly text = input.required<string>();
  /** The English document; its Arabic twin, if there is one, has the same name with "_AR". */
  readonly name = input.required<'DEFINITIONS' | 'QOVA_AGREEMENT' | 'SCHUDULE_OF_CHARGES'>();

  protected readonly appMode = environment.appMode;
  private readonly common = inject(CommonService);
  private readonly language = inject(TranslationService).getSelectedLanguage;
  protected readonly file = computed(() => {
    const files: Readonly<Partial<Record<string, PDFDownloadFIleName>>> = PDFDownloadFIleName;
    return (this.language() === 'ar' && files[`${this.name()}_AR`]) || PDFDownloadFIleName[this.name()];
  });

  open(): void {
    this.common.downloadPDF(this.file());
  }
}
