/*
 * Lets the user pick files, lists them with size, state and error, and passes the work on them to
 * a FileUploads object. That object holds the files and calls back to have the list drawn again,
 * so the panel keeps no copy of its own and reads the store for each drawing. Picking, removing
 * and the calls from the form all go through it, while the panel itself sets and clears the error
 * mark.
 */
import { html, render } from 'lit';
import type { UploadProgress } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { FileUploads, type PickedFile } from '../../forms/file-uploads';
import type { FileState, UploadPanel } from '../../forms/upload';
import { icon } from '../icons';
import { Field } from './field';
import type { DrawnConfig } from './item';

/**
 * A size that is missing, zero or no number gives no text. Kilobytes are rounded up, so 1 byte
 * shows as 1 KB and 1536 as 2 KB; from 1048576 bytes on it is megabytes, 1572864 being 1.5 MB.
 */
const sizeOf = ({ filesize }: PickedFile): string => {
  const bytes = Number(filesize);
  if (!bytes) return '';
  return bytes < 1024 * 1024 ? `${Math.ceil(bytes / 1024)} KB` : `${(bytes / 1024 / 1024).toFixed(1)} MB`;
};

/**
 * Other states have no words here. A file being sent shows a bar instead.
 */
const stateTexts: Partial<Record<FileState, () => string>> = {
  done: () => frameworkText('LBL_FILE_DONE', 'Sent'),
  stopped: () => frameworkText('LBL_FILE_STOPPED', 'Stopped'),
};

/** Collects files; the form sends them before itself. */
export class vyrFileUploadPanel extends Field implements UploadPanel {
  readonly name: string;
  readonly rendered = true;
  private readonly uploads: FileUploads;
  private readonly list = document.createElement('ul');
  private readonly dropAll = document.createElement('button');

  constructor(config: DrawnConfig) {
    super(config);
    this.name = this.itemId;
    this.element.classList.add('upload');
    // "pdf, jpg;png" becomes ".pdf,.jpg,.png" in accept. Without types accept is empty and the
    // file picker limits nothing.
    const types = String(config.fileTypes ?? '')
      .split(/[\s,;]+/)
      .filter(Boolean);
    render(
      html` <label class="add-row" ?hidden=${this.isReadOnly}>
          ${icon('attach')} <span class="field-label">${this.label}</span>
          <input type="file" multiple id="${this.itemId}_field" accept=${types.map((type) => `.${type}`).join(',')} />
        </label>
        <span class="field-label" ?hidden=${!this.isReadOnly}>${this.label}</span>`,
      this.element,
    );
    this.control = this.element.querySelector('input')!;
    this.list.className = 'files';
    Object.assign(this.dropAll, { type: 'button', className: 'drop-all', textContent: frameworkText('LBL_REMOVE_ALL', 'Remove all') });
    // The store is read at the click, so this covers files added after the panel was built.
    this.dropAll.addEventListener('click', () => this.drop(this.store));
    this.element.append(this.list, this.dropAll);
    this.uploads = new FileUploads(config, () => this.showFiles());
    this.control.addEventListener('click', () => this.raiseClick());
    this.control.addEventListener('change', () => this.take());
    // The first drawing also hides the button that removes all files, as the list may still be
    // empty.
    this.showFiles();
  }

  /**
   * uploads is set late in the constructor. Until then the panel counts as empty instead of
   * failing.
   */
  get store(): readonly PickedFile[] {
    return this.uploads?.store ?? [];
  }

  /**
   * With no files listed the answer is empty, whatever the model still holds under this name.
   */
  getValue(): unknown {
    return this.store.length ? this.config.model.getValue(this.itemId) : '';
  }

  setValue(value: unknown): void {
    this.uploads.show(value);
  }

  removeAll(): void {
    this.uploads.removeAll();
  }

  requeue(): void {
    this.clearInvalid();
    this.uploads.requeue();
  }

  stopUpload(): void {
    this.uploads.stopUpload();
  }

  onUpload(ended: () => void, fileNumber: number, total: number, progress?: UploadProgress): boolean {
    return this.uploads.onUpload(ended, fileNumber, total, progress);
  }

  override reset(): void {
    this.removeAll();
    this.clearInvalid();
  }

  private raiseClick(): void {
    const { fm } = this.config;
    fm.callHandler('uploadClick', this.name, fm, this.name, this.store.length, this.store);
  }

  private take(): void {
    const { files } = this.control as HTMLInputElement;
    // Each file is added by itself, and what add answers for those it refuses is joined into one
    // message. This has to happen before the control is emptied, which also empties its list of
    // files.
    const refusals = [...(files ?? [])].map((file) => this.uploads.add(file)).filter(Boolean);
    // The same file can be picked again.
    this.control.value = '';
    if (refusals.length) this.markInvalid(refusals.join(' '));
    else this.clearInvalid();
  }

  private drop(files: readonly PickedFile[]): void {
    for (const { id } of files) this.uploads.remove(id);
    this.clearInvalid();
  }

  private showFiles(): void {
    render(
      this.store.map(
        (file) =>
          html` <li class="file ${file.state}">
            ${icon('file')}
            <span
              ><bdi>${file.fileName}</bdi> <small><bdi>${sizeOf(file)}</bdi> ${stateTexts[file.state]?.() ?? ''}</small>
              ${file.error ? html`<small class="vq-error__mandatory">${file.error}</small>` : ''}
              ${file.state === 'uploading' ? html`<progress max="100" .value=${file.pctComplete}></progress>` : ''}
            </span>
            <button
              type="button"
              aria-label="${frameworkText('LBL_CANCEL')} ${file.fileName}"
              ?hidden=${this.isReadOnly || file.state === 'uploading'}
              @click=${() => this.drop([file])}
            >
              ${icon('close')}
            </button>
          </li>`,
      ),
      this.list,
    );
    // A single file has its own button, so this one appears from two files on, and not in a
    // read-only panel.
    this.dropAll.hidden = this.isReadOnly || this.store.length < 2;
  }
}
