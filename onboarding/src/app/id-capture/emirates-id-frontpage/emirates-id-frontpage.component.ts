/*
 * Presents the two sides of the card as tabs and offers the next step. The pictures live in the
 * shared CardCapture, so they outlast the trip to a scan page and back; this component derives the
 * tab, the picture and the button text from it through computed signals. Going back either returns
 * to the other documents, for a card the bank holds, or clears the capture and selects the trade
 * license.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { type ChecklistItem, DocumentTypeConstant, ScreenId } from '../../core/models';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { DocumentTabsComponent } from '../../documents/document-section/document-tabs.component';
import { DocumentViewComponent } from '../../documents/document-section/document-view.component';
import { CardCapture } from '../card-capture';
import { CardPictureComponent } from './card-picture.component';

const { EMIRATES_ID, EMIRATES_ID_BACK, TRADE_LICENSE } = DocumentTypeConstant;
/**
 * A hand-made checklist entry, so that backPressed() can select the trade license without looking
 * it up in a loaded checklist.
 */
const tradeLicense: ChecklistItem = {
  ICON: 'tl-icon.svg',
  ELABORATED_VALUE: 'Trade License',
  VALUE: TRADE_LICENSE,
  statusupload: false,
  DOC_MANDATORY: 'No',
  ENTITY_TYPE: '',
  APPREFID: '',
  KEY_1: '',
  KEY_2: '',
  IMAGEPATH: 'NA',
};

/** What there is of the card so far. Either side can be scanned again; a scan that was broken off ends here too. */
@Component({
  selector: 'onb-emirates-id-frontpage',
  imports: [
    CardPictureComponent,
    DocumentTabsComponent,
    DocumentViewComponent,
    IconComponent,
    MatButton,
    PageHeadingComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './emirates-id-frontpage.component.html',
  styleUrls: ['../../core/entry.scss', './emirates-id-frontpage.component.scss'],
})
export class EmiratesIdFrontpageComponent {
  protected readonly capture = inject(CardCapture);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly utils = inject(CommonUtilsService);
  private readonly router = inject(Router);

  /** The applicant came from a card that the bank has already. */
  protected readonly isHeld = this.documents.getEmiratesFlowPreviewClicked();
  /**
   * The order gives the tab index: 0 is the front, 1 the back. The literal types let an entry's
   * type serve as a key of capture.sides().
   */
  protected readonly dualTabs = [
    { side: 'front', type: EMIRATES_ID, scan: 'Capture.SCAN_FRONT' },
    { side: 'back', type: EMIRATES_ID_BACK, scan: 'Capture.SCAN_BACK' },
  ] as const;
  /** The tab in front: at first that of the side which is missing. */
  protected readonly tabIndex = linkedSignal(() => (this.capture.missing() === EMIRATES_ID_BACK ? 1 : 0));
  /**
   * Follows the index, which the applicant may change freely. It is reset only when the missing
   * side changes: a front that arrives first moves it from 0 to 1, and a complete card moves it
   * back to 0.
   */
  protected readonly tab = computed(() => this.dualTabs[this.tabIndex()]);
  protected readonly picture = computed(() => this.capture.sides()[this.tab().type]);
  protected readonly hasAny = computed(() => this.dualTabs.some(({ type }) => this.capture.sides()[type]));
  /**
   * Names the step by the missing side, not by the open tab. With both sides missing it is the
   * front scan, with just the back missing the back scan, and with neither the text to continue.
   */
  protected readonly action = computed(() => {
    const missing = this.capture.missing();
    return this.dualTabs.find(({ type }) => type === missing)?.scan ?? 'Capture.CONTINUE';
  });

  protected scanAgain(): void {
    // Goes by the open tab, so a side that is already given can be scanned anew. The side's name
    // is part of the route: 'back' leads to scan-back-side.
    void this.router.navigateByUrl(`/emirates-id/scan-${this.tab().side}-side`, { replaceUrl: true });
  }

  /** The card's pictures are dropped, unless the bank has the card already. */
  protected backPressed(): void {
    // Leaves before anything is dropped, so pictures on hand stay untouched.
    if (this.isHeld) return this.utils.navigateToPage(ScreenId.OTHER_DOCS);
    // Clears both sides and the failure mark, as CardCapture would otherwise still hold them at
    // the next visit.
    this.capture.startAgain();
    this.documents.selectedDocument.set(tradeLicense);
  }
}
