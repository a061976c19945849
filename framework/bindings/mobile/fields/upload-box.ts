import { html } from 'lit';
import { frameworkText } from '../../../core/bundles';
import type { UploadBox as Box, UploadProgress, UploadProgressSettings } from '../../../binding';
import { openPanel, type Panel } from '../dialog';

/** Covers the form while its files are sent, and says how far they are. */
class Progress implements UploadProgress {
  private settings?: UploadProgressSettings;
  private panel?: Panel;

  show(settings: UploadProgressSettings): void {
    this.settings = settings;
    // Only its own button ends it: the form must not go out before its files.
    this.panel = openPanel({ label: settings.title, kind: 'popup', isTitled: false, content: this.draw(), mayLeave: () => false });
  }

  updateProgress(share: number, fileName: string): void {
    this.panel?.update(this.draw(share, fileName));
  }

  hide(): void {
    this.panel?.close();
  }

  private draw(share?: number, fileName = '') {
    return html`
      <div class="upload-progress">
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
