/*
 * Draws the window that covers a form during an upload, with title, message, bar and cancel
 * button. show has to come first: it keeps the settings that each later drawing reads and the
 * cover that updateProgress and hide work on. Without a cover those two do nothing.
 */
import { html } from 'lit';
import type { UploadBox as Box, UploadProgress, UploadProgressSettings } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { rules, type Cover } from './rules';

/** Covers the form while its files are sent, and says how far they are. */
class Progress implements UploadProgress {
  private settings?: UploadProgressSettings;
  private cover?: Cover;

  show(settings: UploadProgressSettings): void {
    this.settings = settings;
    this.cover = rules.cover(settings.title, this.draw());
  }

  /**
   * The bar has no max, so share runs from 0 to 1: 0.5 fills half of it.
   */
  updateProgress(share: number, fileName: string): void {
    this.cover?.update(this.draw(share, fileName));
  }

  hide(): void | Promise<void> {
    return this.cover?.close();
  }

  private draw(share?: number, fileName = '') {
    return html` <div class="upload-progress">
      <h2>${this.settings?.title}</h2>
      <p>${this.settings?.msg}</p>
      <progress .value=${share ?? 0} aria-label=${this.settings?.title}></progress>
      <bdi>${fileName}</bdi>
      <button type="button" class="quiet" @click=${() => this.settings?.stop()}>${frameworkText('LBL_CANCEL')}</button>
    </div>`;
  }
}

export class UploadBox implements Box {
  private readonly progress = new Progress();

  getItem(): UploadProgress {
    return this.progress;
  }
}
