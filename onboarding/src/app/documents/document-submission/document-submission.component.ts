/*
 * Shows the bank's checklist, split into needed and optional documents, and leads to the upload
 * page of the one chosen. The loaded list feeds a chain of computed signals: first the rows, then
 * the groups and the count of what is missing. Opening a row leaves the choice in the document
 * service and also puts the type in the address, since guards, title and screens beyond read from
 * both.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';
import { environment } from '../../core/environment';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { injectLoading } from '../../core/loading';
import { type ChecklistItem, type EntityDocument, ScreenId, stateOfDocument } from '../../core/models';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { AboutYouService } from '../../core/services/about-you-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { TranslationService } from '../../language';
import { pageOf } from '../document-pages';
import { StoredDocuments } from '../stored-documents';
import { iconOf } from './icons';

/**
 * The flag is a text: whatever is not exactly '1' counts as optional.
 */
const isNeeded = ({ DOC_MANDATORY }: ChecklistItem) => DOC_MANDATORY === '1';

/** The list of documents that the bank asks for: what is there, what is missing, and the way to each. */
@Component({
  selector: 'onb-document-submission',
  imports: [IconComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-submission.component.html',
  styleUrls: ['../../core/entry.scss', './document-submission.component.scss'],
})
export class DocumentSubmissionComponent {
  private readonly documents = inject(DocumentSubmissionService);
  private readonly application = inject(AboutYouService);
  private readonly bank = inject(StoredDocuments);
  private readonly router = inject(Router);
  private readonly journey = inject(Journey);
  private readonly language = inject(TranslationService);

  /**
   * Empty until `opening` delivers. Rows, groups and count all derive from it, so setting it is
   * enough to refresh them.
   */
  private readonly list = signal<readonly EntityDocument[]>([]);
  protected readonly imagePath = environment.imagePath;
  protected readonly checklistData = computed(() =>
    this.list().map((document) => ({ ...this.item(document), state: stateOfDocument(document) })),
  );
  /**
   * A group without rows is left out: three needed documents and no optional ones give a single
   * group.
   */
  protected readonly groups = computed(() => {
    const items = this.checklistData();
    return [
      { title: 'DocumentSubmission.NEEDED', items: items.filter(isNeeded) },
      { title: 'DocumentSubmission.OPTIONAL', items: items.filter((item) => !isNeeded(item)) },
    ].filter(({ items }) => items.length);
  });
  /**
   * Counts by what is not `GIVEN`, so a needed document in whatever other state still counts as
   * missing.
   */
  protected readonly missing = computed(() => this.checklistData().filter((item) => isNeeded(item) && item.state !== 'GIVEN').length);
  protected readonly opening = injectLoading(
    () => this.bank.checklist(),
    (list) => this.list.set(list),
  );

  constructor() {
    // Forgets the former choice. The guards of the trade licence and ID card pages compare it with
    // their own type, and a leftover would make the list their way back for someone who did not
    // come from here.
    this.documents.chosenFromList = '';
    // The list does not wait for this call. The empty handler matters, as RxJS would otherwise
    // report a failure as an unhandled error.
    this.documents.sendUpdateStage().subscribe({ error: () => undefined }); // the next visit tells it again
  }

  protected open(item: ChecklistItem): void {
    // The choice must be stored before navigation starts: the guards read `chosenFromList`, and
    // the title falls back on the selected document's name.
    this.documents.selectedDocument.set(item);
    this.documents.chosenFromList = item.VALUE;
    this.documents.setCurrentDocument(item.VALUE);
    const queryParams = { fromPage: ScreenId.OTHER_DOCS, doctype: item.VALUE };
    // A type that no page takes opens `OTHER_DOC`, which learns from `doctype` what to ask for.
    void this.router.navigate([`/${ScreenId[pageOf(item.VALUE).screen]}`], { queryParams });
  }

  protected continue(): void {
    this.journey.next();
  }

  /**
   * Shapes a bank record into a row, which `open` later stores as the selected document. The
   * upload flag becomes a boolean here, but the mandatory flag stays a text because `isNeeded`
   * compares it as one.
   */
  private item(document: EntityDocument): ChecklistItem {
    const { doctype, mandatory, statusupload } = document;
    return {
      VALUE: doctype,
      ELABORATED_VALUE: this.language.nameOf(document),
      ICON: iconOf(doctype),
      IMAGEPATH: environment.imagePath,
      statusupload: statusupload === '1',
      DOC_MANDATORY: mandatory,
      ENTITY_TYPE: this.documents.entityType?.value ?? '',
      APPREFID: this.application.getAppRefNumber(),
      KEY_1: '',
      KEY_2: '',
    };
  }
}
