/*
 * Loads the mandatory documents with their state and decides from them where the applicant goes
 * next. `opening` fills the `documents` signal, and `isComplete` is derived from it. `continue`
 * then either leads to the page for the other documents or confirms the checklist and moves the
 * journey on.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { of } from 'rxjs';
import { TranslationService } from '../../language';
import { IconComponent } from '../controls/icon.component';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { injectLoading } from '../loading';
import { type EntityDocument, ScreenId, stateOfDocument } from '../models';
import { NotLoadedComponent } from '../not-loaded.component';
import { Requests } from '../requests';
import { CommonUtilsService } from '../services/common-utils-service';
import { AccountOpeningChecklistService } from './account-opening-checklist-service';

/** Between the documents and the forms: what the bank has, and what to have at hand for what follows. */
@Component({
  selector: 'onb-acc-opening-checklist',
  imports: [IconComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './acc-opening-checklist.component.html',
  styleUrls: ['../entry.scss', './acc-opening-checklist.component.scss'],
})
export class AccOpeningChecklistComponent {
  private readonly service = inject(AccountOpeningChecklistService);
  private readonly journey = inject(Journey);
  private readonly requests = inject(Requests);
  private readonly utils = inject(CommonUtilsService);
  protected readonly language = inject(TranslationService);

  /**
   * The items become text keys, such as 'AccOpeningChecklist.TAX', for the template to translate.
   */
  protected readonly atHand = ['ACTIVITY', 'OWNERS', 'TAX', 'TURNOVER'].map((item) => `AccOpeningChecklist.${item}`);
  /** Of existing customers the bank holds all documents. */
  protected readonly givesDocuments = computed(() => this.journey.screens().includes('OTHER_DOCS'));
  protected readonly documents = signal<readonly EntityDocument[]>([]);
  /**
   * `every` is true for an empty list, so an applicant whose journey has no OTHER_DOCS screen
   * counts as complete and can go on.
   */
  protected readonly isComplete = computed(() => this.documents().every((document) => stateOfDocument(document) === 'GIVEN'));
  protected readonly stateOf = stateOfDocument;
  /**
   * Without OTHER_DOCS in the journey, `of([])` supplies an empty list without a request, so both
   * cases take the same loading path.
   */
  protected readonly opening = injectLoading(
    () => (this.givesDocuments() ? this.service.getNeededDocuments() : of([])),
    (documents) => this.documents.set(documents),
  );

  continue(): void {
    // One document in another state than 'GIVEN' is enough to end here, before anything is
    // confirmed.
    if (!this.isComplete()) return this.utils.navigateToPage(ScreenId.OTHER_DOCS);
    // The step forward is handed to `send` as a callback and not called right after it, because
    // the confirmation is still under way at that point.
    this.requests.send(this.service.confirm(), () => this.journey.next());
  }
}
