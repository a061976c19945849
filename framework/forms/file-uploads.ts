import { frameworkText } from '../core/bundles';
import { id, isArray, isEmpty } from '../core/vyr';
import { postFile } from './file-post';
import { fillPlaceholders } from './fill-placeholders';
import type { UploadProgress } from '../binding';
import type { ItemConfig } from './items';
import type { FileRecord, UploadedFileState, UploadPanel } from './upload';

export interface PickedFile extends FileRecord {
  /** None for a file that the server already has. */
  readonly file?: File;
  filesize: string;
  /** From 0 to 100. */
  pctComplete: number;
  /** Why it didn't arrive. */
  error?: string;
}

/** What to tell the user about a file that has changed since it was chosen: the browser can't read it, however often it is sent. */
export const changeOf = (file: File): Promise<string | undefined> =>
  file
    .slice(0, 1)
    .arrayBuffer()
    .then(
      () => undefined,
      () => fillPlaceholders(frameworkText('ERR_FILE_CHANGED', '{0} has changed since you chose it. Choose it again.'), file.name),
    );

const megabytes = (bytes: number): string => String(Math.round((bytes / 1024 / 1024) * 10) / 10);

/**
 * The files of one upload field: which are accepted, how they are sent, and what the form's model says of them. The field draws
 * `store`, again whenever `changed` is called.
 */
export class FileUploads implements Pick<UploadPanel, 'store' | 'removeAll' | 'requeue' | 'onUpload' | 'stopUpload'> {
  store: PickedFile[] = [];
  private reported?: UploadedFileState[];
  private stopping?: AbortController;

  constructor(
    private readonly item: ItemConfig,
    private readonly changed: () => void,
  ) {
    this.show(item.model.getValue(item.itemId));
  }

  /** Shows what the model holds: files that the server has already, or none. */
  show(value: unknown): void {
    if (value === this.reported || (!isArray(value) && !isEmpty(value))) return;
    const files = isArray(value) ? (value as UploadedFileState[]) : [];
    this.store = files
      .filter(({ state }) => state === 'done')
      .map((file) => ({
        id: id(),
        fileName: file.filename,
        state: 'done',
        enryptedFileName: file.enryptedFileName ?? '',
        attachmentRefNumber: file.attachmentRefNumber ?? '',
        filesize: file.filesize ?? '',
        pctComplete: 100,
      }));
    this.changed();
  }

  /** The user is about to choose a file. */
  uploadClick(): void {
    const { fm, itemId } = this.item;
    fm.callHandler('uploadClick', itemId, fm, itemId, this.store.length, this.store);
  }

  /** Takes a file into the list, or says why not. Where the form's rules refuse it, they also tell the user. */
  add(file: File): string | undefined {
    const refusal = this.refusalOf(file);
    if (refusal) return refusal;
    const { fm, itemId } = this.item;
    if (fm.callHandler('beforefileadd', itemId, fm, itemId, file.name, this.store.length, this.store) === false) return undefined;
    this.store.push({
      id: id(),
      fileName: file.name,
      file,
      state: 'queued',
      enryptedFileName: '',
      attachmentRefNumber: '',
      filesize: String(file.size),
      pctComplete: 0,
    });
    this.report();
    return undefined;
  }

  /** A file that is being sent must be stopped first. */
  remove(fileId: string): void {
    const removed = this.store.find((file) => file.id === fileId && file.state !== 'uploading');
    if (!removed) return;
    this.store = this.store.filter((file) => file !== removed);
    this.report();
    const { fm, itemId } = this.item;
    fm.callHandler('fileremove', itemId, fm, itemId, removed.fileName, this.store.length, this.store);
  }

  removeAll(): void {
    this.stopping?.abort();
    this.store = [];
    this.report();
  }

  requeue(): void {
    for (const file of this.store) {
      if (file.state === 'failed' || file.state === 'stopped') Object.assign(file, { state: 'queued', error: undefined });
    }
  }

  stopUpload(): void {
    this.stopping?.abort();
    const waiting = this.store.filter(({ state }) => state === 'queued');
    for (const file of waiting) file.state = 'stopped';
    if (waiting.length) this.report();
  }

  onUpload(ended: () => void, fileNumber: number, total: number, progress?: UploadProgress): boolean {
    const { fm, itemId } = this.item;
    if (fm.callHandler('beforeupload', itemId, fm, itemId, fileNumber, total) === false) return false;
    const file = this.store.find(({ state }) => state === 'queued');
    const showShare = (share: number) => progress?.updateProgress?.((fileNumber - 1 + share) / total, file?.fileName ?? '');
    if (file) void this.send(file, showShare).finally(ended);
    else ended();
    return true;
  }

  private async send(record: PickedFile, showShare: (share: number) => void): Promise<void> {
    const stopping = (this.stopping = new AbortController());
    const onProgress = (share: number) => {
      record.pctComplete = Math.round(share * 1000) / 10;
      showShare(share);
      this.changed();
    };
    Object.assign(record, { state: 'uploading', error: undefined });
    onProgress(0);
    const { formId, itemId } = this.item;
    const post = { file: record.file!, formId, itemId, onProgress, signal: stopping.signal };
    const reply = await postFile(post).catch(() => undefined);
    const { success, ...names } = reply?.response ?? {};
    if (String(success) === 'true') Object.assign(record, { state: 'done', pctComplete: 100, ...names });
    else if (stopping.signal.aborted) Object.assign(record, { state: 'stopped', pctComplete: 0 });
    else Object.assign(record, { state: 'failed', pctComplete: 0, error: (await changeOf(record.file!)) ?? reasonOf(reply?.ERR_MESS) });
    this.report();
  }

  private refusalOf({ name, size }: File): string | undefined {
    const types = String(this.item.fileTypes ?? '')
      .toLowerCase()
      .split(/[\s,;]+/)
      .filter(Boolean);
    const limit = Number(this.item.maxFileSize) || Infinity;
    const type = name.slice(name.lastIndexOf('.') + 1).toLowerCase();
    if (types.length && !types.includes(type)) {
      const reason = frameworkText('ERR_FILE_TYPE', '{0} can’t be sent. Choose one of these kinds: {1}.');
      return fillPlaceholders(reason, name, types.join(', '));
    }
    if (!size) return fillPlaceholders(frameworkText('ERR_FILE_EMPTY', '{0} is empty.'), name);
    if (size > limit) {
      return fillPlaceholders(frameworkText('ERR_FILE_SIZE', '{0} is too large. It can have at most {1} MB.'), name, megabytes(limit));
    }
    return undefined;
  }

  /** Keeps the model as the user sees the list. A form may have put the name of a stored file there instead: that stays. */
  private report(): void {
    const { model, itemId } = this.item;
    const totalcount = this.store.length;
    const known: unknown = model.getValue(itemId);
    if (totalcount || isArray(known)) {
      this.reported = this.store.map(({ state, fileName, enryptedFileName, attachmentRefNumber, filesize }) => ({
        state,
        filename: fileName,
        totalcount,
        enryptedFileName,
        attachmentRefNumber,
        filesize,
      }));
      model.updateValue(itemId, totalcount ? this.reported : '');
    }
    this.changed();
  }
}

const reasonOf = (reasons?: string | string[]): string =>
  isEmpty(reasons) ? frameworkText('REQUEST_EXCEPTION_MESSAGE', 'The bank could not be reached.') : [reasons].flat().join(' ');
