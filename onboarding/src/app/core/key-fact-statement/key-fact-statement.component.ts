/*
 * Guards the step after the key facts: the applicant can leave only when three sections have been
 * opened and three boxes ticked. Both ways onward, with a code or without, go through agree, which
 * saves the consent first and only then runs what comes next. On creation the page asks for
 * earlier agreements and, if all three are there, sets the same signals that the applicant would
 * otherwise set by hand. The two PDF files follow the language in use.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatAccordion, MatExpansionPanel, MatExpansionPanelHeader, MatExpansionPanelTitle } from '@angular/material/expansion';
import { TranslatePipe } from '@ngx-translate/core';
import { TranslationService } from '../../language';
import { environment } from '../environment';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { Layout } from '../layout';
import { ApplicationContext, Message, PDFDownloadFIleName, ScreenId } from '../models';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import { changes, features, rights, terms, usage, warnings } from './key-facts';
import { KeyFactsStatementService } from './key-facts-statement-service';

const { SCHUDULE_OF_CHARGES, SCHUDULE_OF_CHARGES_AR, QOVA_ACCOUNTS_KFS, QOVA_ACCOUNTS_KFS_AR } = PDFDownloadFIleName;

/** The account's key facts. The applicant opens every section and accepts three statements before the journey goes on. */
@Component({
  selector: 'onb-key-fact-statement',
  imports: [
    MatAccordion,
    MatButton,
    MatCheckbox,
    MatExpansionPanel,
    MatExpansionPanelHeader,
    MatExpansionPanelTitle,
    NgTemplateOutlet,
    PageHeadingComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './key-fact-statement.component.html',
  styleUrls: ['../entry.scss', './key-fact-statement.component.scss'],
})
export class KeyFactStatementComponent {
  private readonly application = inject(AboutYouService);
  private readonly common = inject(CommonService);
  private readonly utils = inject(CommonUtilsService);
  private readonly messages = inject(MessageService);
  private readonly requests = inject(Requests);
  private readonly service = inject(KeyFactsStatementService);
  private readonly language = inject(TranslationService).getSelectedLanguage;
  private readonly layout = inject(Layout);
  /**
   * The journey's own signal and not a copy, so offersCode and nextScreen follow a change of
   * context.
   */
  private readonly currentContext = inject(Journey).context;

  protected readonly appMode = environment.appMode;
  protected readonly content = { changes, features, rights, terms, usage, warnings };

  /**
   * The names start at second; no flag here belongs to a first section, so completeness depends on
   * these three alone.
   */
  protected readonly secondAccordianExpanded = signal(false);
  protected readonly thirdAccordianExpanded = signal(false);
  protected readonly fourthAccordianExpanded = signal(false);
  protected readonly confirmchk1 = signal(false);
  protected readonly confirmchk2 = signal(false);
  protected readonly confirmchk3 = signal(false);
  protected readonly showUnreadNoteContent = signal(false);
  /**
   * One unopened section is enough to make this false, whatever boxes are ticked.
   */
  private readonly read = computed(() => this.secondAccordianExpanded() && this.thirdAccordianExpanded() && this.fourthAccordianExpanded());
  protected readonly complete = computed(() => this.read() && this.confirmchk1() && this.confirmchk2() && this.confirmchk3());

  /** Existing customers can prove themselves with a code: the bank holds their documents. */
  protected readonly offersCode = computed(() => this.currentContext() === ApplicationContext.ETB);
  /**
   * Computed, so that a switch of language on the open page changes the file that the next
   * download fetches.
   */
  protected readonly charges = computed(() => (this.language() === 'ar' ? SCHUDULE_OF_CHARGES_AR : SCHUDULE_OF_CHARGES));
  protected readonly accounts = computed(() => (this.language() === 'ar' ? QOVA_ACCOUNTS_KFS_AR : QOVA_ACCOUNTS_KFS));

  constructor() {
    // The request starts with the page. Until it is answered everything is closed and unticked,
    // and continuing shows the note.
    this.setOldDetails();
  }

  /** An applicant who accepted before finds everything open and ticked. */
  setOldDetails(): void {
    const reference = this.application.getAppRefNumber();
    // An application without a reference has nothing saved to ask for; the page simply stays
    // closed.
    if (!reference) return;
    this.requests.send(this.application.getAppInfoDetails(reference), ({ corpcustbasicdtls: saved }) => {
      const agreed = [saved?.keyFeaturesAgreement1, saved?.keyFeaturesAgreement2, saved?.keyFeaturesAgreement3];
      // All or nothing: '1', '1' and a missing third leave every section closed and every box
      // empty. The comparison is strict, so a number 1 would not count either.
      if (!agreed.every((agreement) => agreement === '1')) return;
      [this.secondAccordianExpanded, this.thirdAccordianExpanded, this.fourthAccordianExpanded].forEach((section) => section.set(true));
      [this.confirmchk1, this.confirmchk2, this.confirmchk3].forEach((box) => box.set(true));
    });
  }

  /**
   * The next screen is worked out when the callback runs and not at the press, so it goes by the
   * context and layout of that moment.
   */
  continue(): void {
    this.agree(() => this.utils.navigateToPage(this.nextScreen()));
  }

  /** A code proves who somebody is, not that they agree. */
  otpVerification(): void {
    this.agree(() => this.messages.showMessage(Message.ContinuOTPKeyfacts));
  }

  /**
   * The single gate for both ways onward. If something is unread or unticked, it shows the note
   * and sends nothing. Otherwise it saves all three agreements, also when they were saved before,
   * and passes then on as the callback for the reply.
   */
  private agree(then: () => void): void {
    if (!this.complete()) return this.showUnreadNote();
    const consent = { keyFeaturesAgreement1: '1', keyFeaturesAgreement2: '1', keyFeaturesAgreement3: '1' } as const;
    this.requests.send(this.service.save(this.application.getAppRefNumber(), { corpcustbasicdtls: consent }), then);
  }

  /**
   * Only switches the note on; nothing in this class takes it away again.
   */
  showUnreadNote(): void {
    this.showUnreadNoteContent.set(true);
  }

  /**
   * Despite its name this downloads: it fetches the schedule of charges in the present language.
   */
  uploadScheduleofCharges(): void {
    this.common.downloadPDF(this.charges());
  }

  uploadBusinessAccountKFS(): void {
    this.common.downloadPDF(this.accounts());
  }

  /**
   * Chosen here and not by Journey.next. An ETB applicant who continues without a code goes to
   * ISSUING_AUTHORITY, a step that the ETB road leaves out; from there Journey.next leads on to
   * AOCHKLIST. REFERRAL skips the licence steps and starts with the identity card.
   */
  private nextScreen(): string {
    if (this.currentContext() !== ApplicationContext.REFERRAL) return ScreenId.ISSUING_AUTHORITY;
    return this.layout.phone() ? ScreenId.EMIRATES_ID_MOBILE : ScreenId.EMIRATES_ID;
  }
}
