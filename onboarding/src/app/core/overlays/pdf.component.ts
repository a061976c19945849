/*
 * Turns a PDF data address into canvases, one for each page, appended to the component's own
 * element. An effect starts a drawing run whenever the address or the shared retry counter
 * changes, and its cleanup aborts the run before and removes its pages. Drawing is asynchronous,
 * so each run has its own page list and abort signal, which keep a late result of an old run out
 * of the new one.
 */
import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, input, signal } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import type { PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { fileOf } from '../services/files';
import { MessageService } from '../services/message-service';
import { pdfReader } from './open-pdf';

/** When the reader did not arrive, all documents on show wait for the next try. */
const tries = signal(0);

/** Draws a PDF file page by page: some phone web views show none by themselves. */
@Component({
  selector: 'onb-pdf',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (note(); as note) {
      <p class="muted">{{ note | translate }}</p>
    }
  `,
  styles: ':host { display: block; min-height: 40dvh }',
})
export class PdfComponent {
  /** The file as a data address. */
  readonly document = input.required<string>();
  protected readonly note = signal('');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly messages = inject(MessageService);
  private readonly words = inject(TranslateService);

  constructor() {
    effect((onCleanup) => {
      // Read only to make the effect depend on it: raising the counter draws again in every
      // component on show.
      tries();
      const pages: HTMLCanvasElement[] = [];
      const replaced = new AbortController();
      onCleanup(() => {
        replaced.abort();
        pages.forEach((page) => page.remove());
      });
      this.note.set('Shell.LOADING');
      this.draw(this.document(), pages, replaced.signal).catch(() => {
        // Aborting destroys the loading task, which can make the old run fail. Its failure must
        // not overwrite the note of the run that replaced it.
        if (!replaced.signal.aborted) this.note.set('DocumentPreview.FAILED');
      });
    });
  }

  private async draw(document: string, pages: HTMLCanvasElement[], replaced: AbortSignal): Promise<void> {
    const data = await (await fileOf(document, '')).arrayBuffer();
    // The retry offered here raises the shared counter, which starts a new run through the effect
    // instead of continuing this one.
    const open = await pdfReader().catch(() => this.messages.offerAgain(() => tries.update((count) => count + 1)));
    if (!open) return this.note.set('DocumentPreview.FAILED');
    const loading = open(data);
    replaced.addEventListener('abort', () => void loading.destroy());
    const file = await loading.promise;
    for (let number = 1; number <= file.numPages && !replaced.aborted; number++) {
      const page = await this.sheet(await file.getPage(number));
      // The run may have been replaced while the page was being rendered. Its cleanup is over by
      // then, so a page added now would never be removed.
      if (replaced.aborted) return;
      pages.push(page);
      this.host.append(page);
      // The loading note goes with the first page, so reading can start while the others are still
      // being drawn.
      this.note.set('');
    }
  }

  /** As wide as the screen and as sharp as it can show. */
  private async sheet(page: PDFPageProxy): Promise<HTMLCanvasElement> {
    const canvas = document.createElement('canvas');
    canvas.dir = 'ltr'; // the file places every letter itself, Arabic ones too
    const width = this.host.clientWidth * devicePixelRatio;
    // With a host 400 CSS pixels wide and a pixel ratio of 2, the canvas needs 800 pixels. A page
    // 600 wide at scale 1 is then drawn at 800 / 600, about 1.33, and the style fits it back to
    // the host's width.
    const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width });
    Object.assign(canvas, { width: viewport.width, height: viewport.height });
    canvas.style.cssText = 'display: block; width: 100%; margin-block: 8px; border-radius: 4px';
    canvas.setAttribute('role', 'img');
    canvas.setAttribute('aria-label', this.words.instant('DocumentPreview.PAGE', { number: page.pageNumber }));
    // Awaited before returning, so `draw` appends only finished pages and keeps them in order.
    await page.render({ canvas, viewport }).promise;
    return canvas;
  }
}
