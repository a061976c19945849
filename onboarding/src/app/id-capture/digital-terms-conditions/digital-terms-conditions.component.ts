/*
 * Keeps the state of the terms page: whether the text was read to its end, whether a signature is
 * on hand, and what happens on acceptance. Creation requests the stored signature and, after the
 * first render, measures the terms; scrolling and resizing measure them again. Acceptance first
 * looks for changed forms, and only when there are none sets the stage and shows the code message.
 * Server calls go through Requests, which hands each reply to a callback here.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../../core/controls/icon.component';
import { GoBack } from '../../core/header/go-back';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { DocumentTypeConstant, formChanged, Message, StageId } from '../../core/models';
import { Requests } from '../../core/requests';
import { AboutYouService } from '../../core/services/about-you-service';
import { ChangedForms } from '../../core/services/changed-forms';
import { DetUploadDocService } from '../../core/services/det-upload-doc-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { MessageService } from '../../core/services/message-service';
import { DocumentLinkComponent } from '../document-link.component';
import { SignatureComponent } from '../signature/signature.component';
import { isReadToEnd, teleDescList, termsList } from './terms';

/** The applicant reads the terms to their end, gives a signature, accepts, and proves with a code who it was. */
@Component({
  selector: 'onb-digital-terms-conditions',
  imports: [DocumentLinkComponent, IconComponent, MatButton, MatCheckbox, PageHeadingComponent, SignatureComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './digital-terms-conditions.component.html',
  styleUrls: ['../../core/entry.scss', './digital-terms-conditions.component.scss'],
  host: { '(window:resize)': 'onScroll()' },
})
export class DigitalTermsConditionsComponent {
  private readonly application = inject(AboutYouService);
  private readonly changedForms = inject(ChangedForms);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly messages = inject(MessageService);
  private readonly requests = inject(Requests);
  private readonly widget = inject(DetUploadDocService);
  protected readonly way = inject(GoBack);
  /**
   * Can be read only once the view exists; a required query throws before that.
   */
  private readonly terms = viewChild.required<ElementRef<HTMLElement>>('terms');

  protected readonly termsList = termsList;
  protected readonly teleDescList = teleDescList;
  private readonly currentDocument = DocumentTypeConstant.SIGNATURE;

  /** False once the end of the terms was in sight, whatever is read again afterwards. */
  protected readonly disableAcceptButton = signal(true);
  protected readonly termsAccepted = signal(false);
  protected readonly signatureDoc = signal('');
  /** The applicant wants to give another signature than the one that the bank holds. */
  protected readonly replaces = signal(false);
  /**
   * An empty signatureDoc means that no signature has arrived, and that blocks the final step.
   */
  protected readonly disableSuccessfulDigitalTerms = computed(() => !this.signatureDoc());

  constructor() {
    this.getDocumentDetails();
    // The constructor runs before the terms element is there, so the first measurement has to wait
    // for the render.
    afterNextRender(() => this.onScroll()); // a short text may not scroll at all
  }

  getDocumentDetails(): void {
    const stored = this.documents.getDocumentsDetails(this.application.getAppRefNumber(), this.currentDocument);
    this.requests.send(stored, (reply) => {
      // A missing reply or an empty list leaves signatureDoc and replaces as they were. Of several
      // entries the first counts.
      const [signature] = reply?.documentdownload ?? [];
      if (!signature) return;
      this.signatureDoc.set(signature.fileContent);
      // A signature has come from the bank, so the wish to replace one is over.
      this.replaces.set(false);
    });
  }

  protected onScroll(): void {
    // Goes one way: scrolling back up, or a resize that hides the end again, doesn't disable the
    // button. The resize matters because a taller window can bring the end into sight without any
    // scrolling.
    if (isReadToEnd(this.terms().nativeElement)) this.disableAcceptButton.set(false);
  }

  readAgain(): void {
    this.terms().nativeElement.scrollTo({ top: 0, behavior: 'smooth' });
    // Focus moves along with the scroll position, so that keyboard users continue in the terms and
    // not at the button they pressed.
    this.terms().nativeElement.focus();
  }

  openSignatureDialog(): void {
    // The dialog is handed the current signature, which is an empty string if there is none yet.
    this.documents.setOpenDocumentPreview(this.signatureDoc());
    this.widget.setTermsSignatureVisibleValue(false);
  }

  onSuccessfulDigitalTerms(): void {
    this.requests.send(this.changedForms.first(), (changed) => {
      // A changed form ends the acceptance here: its message is shown, and the stage stays as it
      // was.
      if (changed) return this.messages.showMessage(formChanged(changed));
      this.application.setStageId(StageId.DTC);
      this.messages.showMessage(Message.otpConfirmMessageSentSucessMessagePhnDTC);
    });
  }
}
