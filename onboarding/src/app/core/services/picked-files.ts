import { effect, inject, Injectable, untracked } from '@angular/core';
import type { ResolveFn } from '@angular/router';
import type { PickedDocument } from '../models';
import { AboutYouService } from './about-you-service';
import { DocumentSubmissionService } from './document-submission-service';
import { dataUrlOf, fileOf } from './files';
import { UnsentAnswers, type UnsentPlace } from './unsent-answers';

type Kept = PickedDocument<readonly { name: string; content: string }[]>;

const keptIn = async (place: UnsentPlace) => ((await place.read()) as { documents?: readonly Kept[] } | undefined)?.documents ?? [];

/** Files that wait to be sent are still there after a reload, or once a new code has opened the application again. */
@Injectable({ providedIn: 'root' })
class PickedFiles {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly device = inject(UnsentAnswers);
  /** The documents for which this tab has had files. Those of the others belong to another tab, and stay. */
  private readonly own = new Set<string>();
  private place?: UnsentPlace;
  private reference = '';

  constructor() {
    effect(() => {
      const picked = this.documents.getUploadedDocuments();
      untracked(() => void this.keep(picked));
    });
  }

  async restore(): Promise<void> {
    const picked = this.documents.getUploadedDocuments();
    if (picked.length) return;
    await this.keep(picked); // what was sent or dropped a moment ago must not come back
    this.place = undefined;
    this.reference = this.application.getAppRefNumber();
    const place = await this.device.open('files');
    this.own.clear();
    const kept = await keptIn(place);
    for (const { document, ...names } of kept) {
      const files = await Promise.all(document.map(({ name, content }) => fileOf(content, name)));
      const isPickedAnew = this.documents.getUploadedDocuments().some(({ documentType }) => documentType === names.documentType);
      if (!isPickedAnew) this.documents.addDocument({ ...names, document: files });
    }
    this.place = place;
    await this.keep(this.documents.getUploadedDocuments());
  }

  /** When the session ends, its files leave the page, but not the device. */
  private async keep(picked: readonly PickedDocument[]): Promise<void> {
    if (this.reference !== this.application.getAppRefNumber()) this.place = undefined;
    const { place } = this;
    if (!place) return;
    picked.forEach(({ documentType }) => this.own.add(documentType));
    const content = async (file: File) => ({ name: file.name, content: await dataUrlOf(file) });
    const documents = await Promise.all(
      picked.map(async ({ document, ...names }): Promise<Kept> => ({ ...names, document: await Promise.all(document.map(content)) })),
    );
    const all = [...(await keptIn(place)).filter(({ documentType }) => !this.own.has(documentType)), ...documents];
    if (picked === this.documents.getUploadedDocuments()) await place.write(all.length ? { documents: all } : undefined);
  }
}

/** For the routes of screens that take files. The screen opens at once; what was picked before joins it. */
export const pickedFiles: ResolveFn<void> = () =>
  void inject(PickedFiles)
    .restore()
    .catch(() => undefined);
