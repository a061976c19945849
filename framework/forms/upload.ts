import type { FormItem, UploadBox, UploadProgress } from '../binding';
import { frameworkText } from '../core/bundles';
import { PLCR } from '../core/component-registry';
import { isArray } from '../core/vyr';
import { FieldOperations } from './field-operations';
import { allItems } from './item-tree';

/** The bank keeps a file once it is "done"; one that "failed" or was "stopped" is sent again with the next upload. */
export type FileState = 'queued' | 'uploading' | 'done' | 'failed' | 'stopped';

/** One file, as forms send it and read it. An empty panel reports one record with empty texts and the count "0". */
export interface UploadedFileState {
  state: FileState | '';
  filename: string;
  totalcount: number | string;
  /** The name under which the server keeps the file. */
  enryptedFileName?: string;
  attachmentRefNumber?: string;
  filesize?: string;
}

export interface FileRecord {
  readonly id: string;
  readonly fileName: string;
  state: FileState;
  enryptedFileName: string;
  attachmentRefNumber: string;
}

/** A field that collects files: `FileUploads` does the work of all of these but drawing. */
export interface UploadPanel extends FormItem {
  readonly store: readonly FileRecord[];
  /** False until the panel is drawn. */
  readonly rendered?: boolean;
  removeAll(): void;
  /** Files that didn't arrive wait again. */
  requeue(): void;
  /** Sends the next waiting file and calls back once when that has ended, well or not. False: the form's rules forbid it. */
  onUpload(ended: () => void, fileNumber: number, total: number, progress?: UploadProgress): boolean;
  /** Breaks off the file that is being sent; those that wait stay here too. */
  stopUpload(): void;
}

type Report = Record<string, UploadedFileState[]>;

const isPanel = (item: FormItem): item is UploadPanel => item.xtype === 'vyr-fileuploadpanel';
const isShown = (item?: FormItem): boolean => !item || (!item.hidden && isShown(item.owner));

function reportPanel({ store }: UploadPanel, withNames: boolean): UploadedFileState[] {
  const names = (file?: FileRecord) =>
    withNames && { enryptedFileName: file?.enryptedFileName ?? '', attachmentRefNumber: file?.attachmentRefNumber ?? '' };
  if (!store.length) return [{ state: '', filename: '', totalcount: '0', ...names() }];
  return store.map((file) => ({ state: file.state, filename: file.fileName, totalcount: store.length, ...names(file) }));
}

/** What a form does with all its upload panels. */
export abstract class UploadOperations extends FieldOperations {
  private isUploading = false;

  /** The files that wait to be sent. */
  uploadReady(): [{ id: string[]; count: number }] {
    const id = this.waitingFiles().map(([, file]) => file.id);
    return [{ id, count: id.length }];
  }

  updateFileStatus(fieldNames?: readonly string[]): Report {
    const isAsked = ({ itemId }: UploadPanel) => !isArray(fieldNames) || fieldNames.includes(itemId);
    return Object.fromEntries(
      this.uploadPanels()
        .filter(isAsked)
        .map((panel) => [panel.itemId, reportPanel(panel, false)]),
    );
  }

  /** Reports all panels, then empties them. */
  resetUploadPanel(): Report {
    return this.clearUploadPanel(this.uploadPanels().map(({ itemId }) => itemId));
  }

  /** The same for some panels. Anything but a list clears nothing. */
  clearUploadPanel(fieldNames?: readonly string[]): Report {
    const panels = this.uploadPanels().filter(({ itemId }) => isArray(fieldNames) && fieldNames.includes(itemId));
    const report = Object.fromEntries(panels.map((panel) => [panel.itemId, reportPanel(panel, true)]));
    for (const panel of panels) panel.removeAll();
    return report;
  }

  isUploadPanelValid(): boolean {
    const shown = this.uploadPanels().filter((panel) => panel.rendered !== false && isShown(panel));
    return shown.map((panel) => panel.validate?.()).every((valid) => valid !== false);
  }

  /**
   * Sends the waiting files of all panels one after another, then calls back once. It doesn't call back when the form's rules
   * forbid a file, or when the user stops one: the form must not go out without it.
   */
  uploadFile(_state: string, continuation: (state: string) => void): void {
    this.upload((isWhole) => isWhole && continuation('uploaded'));
  }

  /** The same for code that waits: true once the bank has every file. */
  async sendFiles(): Promise<boolean> {
    const isWhole = await new Promise<boolean>((ended) => this.upload(ended));
    return (
      isWhole &&
      Object.values(this.updateFileStatus())
        .flat()
        .every(({ state }) => !state || state === 'done')
    );
  }

  private upload(ended: (isWhole: boolean) => void): void {
    if (this.isUploading) return ended(false);
    for (const panel of this.uploadPanels()) panel.requeue();
    const waiting = this.waitingFiles();
    if (!waiting.length) return ended(true);

    this.isUploading = true;
    let isStopped = false;
    const progress = showProgress(() => {
      isStopped = true;
      for (const panel of this.uploadPanels()) panel.stopUpload();
    });
    const end = () => {
      this.isUploading = false;
      void Promise.resolve(progress?.hide()).then(() => this.showUnsent());
    };
    const sendFrom = (index: number): void => {
      if (index === waiting.length || isStopped) {
        end();
        return ended(!isStopped && waiting.every(([, { state }]) => state !== 'stopped'));
      }
      const [panel] = waiting[index];
      let isAllowed = false;
      try {
        isAllowed = panel.onUpload(() => sendFrom(index + 1), index + 1, waiting.length, progress);
      } finally {
        if (!isAllowed) {
          end();
          ended(false);
        }
      }
    };
    sendFrom(0);
  }

  /** Marks the fields whose files weren't sent: the form stays because of them, so the user must look there. */
  private showUnsent(): void {
    const panels = this.uploadPanels().filter(({ store }) => store.some(({ state }) => state === 'failed' || state === 'stopped'));
    for (const panel of panels)
      panel.markInvalid?.(frameworkText('ERR_FILE_NOT_SENT', 'The bank lacks a file. Send it again or take it out.'));
    if (panels[0]) this.bringIntoView(panels[0]);
  }

  private uploadPanels(): UploadPanel[] {
    return allItems(this.wrapperPanel?.items, true).filter(isPanel);
  }

  private waitingFiles(): [UploadPanel, FileRecord][] {
    return this.uploadPanels().flatMap((panel) =>
      panel.store.filter(({ state }) => state === 'queued').map((file): [UploadPanel, FileRecord] => [panel, file]),
    );
  }
}

function showProgress(stop: () => void): UploadProgress | undefined {
  const Box = PLCR.getCmp({ COMP_TYPE: 'UPLOAD_BOX' });
  const progress = Box && (new Box({ showConf: {} }) as UploadBox).getItem(0);
  progress?.show({
    msg: frameworkText('ProgressUploadingWaitMsg', 'Uploading File, please wait...'),
    progressText: 'Saving...',
    width: 300,
    wait: true,
    cls: 'custom',
    title: frameworkText('ProgressUploading', 'uploading Files'),
    waitConfig: { interval: 200 },
    icon: 'ext-mb-download',
    modal: true,
    stop,
  });
  return progress;
}
