/*
 * Leads the applicant through one upload page, whose documents and texts come from the page input.
 * The records of the bank and the files still waiting are combined into one state, and the tabs,
 * the texts and the button follow from it. Uploads, deletions and corrections all end in a new
 * load, so what is shown is what the bank answered and not what was sent. After a failed change
 * the page counts as uncertain until records are shown again. The button first uploads, then
 * confirms, then leaves.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin, map, merge, type Observable, of, switchMap } from 'rxjs';
import { textOf } from '../../core/forms/wire';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { ScreenTitle } from '../../core/header/screen-title';
import { Layout } from '../../core/layout';
import { injectLoading } from '../../core/loading';
import { type EntityDocument, Message, ScreenId } from '../../core/models';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { Requests } from '../../core/requests';
import { CommonUtilsService } from '../../core/services/common-utils-service';
import { DocumentSubmissionService } from '../../core/services/document-submission-service';
import { MessageService } from '../../core/services/message-service';
import { OtherTabs } from '../../core/services/other-tabs';
import { SessionStorageService } from '../../core/services/session-storage-service';
import { type DocumentPage, pleaseUpload } from '../document-pages';
import { DocumentSectionComponent } from '../document-section/document-section.component';
import { DocumentTabsComponent } from '../document-section/document-tabs.component';
import { Picking } from '../picking';
import { isKept, type Records, Refused, StoredDocuments } from '../stored-documents';
import { UploadedDocInfoBoxComponent } from '../upload-document/uploaded-doc-info-box.component';
import { stateOf } from './page-state';

/** Every upload page: give the documents, check what the bank read from them, confirm, go on. */
@Component({
  selector: 'onb-document-page',
  imports: [
    DocumentSectionComponent,
    DocumentTabsComponent,
    MatButton,
    MatCheckbox,
    NotLoadedComponent,
    PageHeadingComponent,
    TranslatePipe,
    UploadedDocInfoBoxComponent,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './document-page.component.html',
  styleUrls: ['../../core/entry.scss', './document-page.component.scss'],
})
export class DocumentPageComponent {
  readonly page = input.required<DocumentPage>();

  private readonly bank = inject(StoredDocuments);
  private readonly picking = inject(Picking);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly session = inject(SessionStorageService);
  private readonly tabsOfBrowser = inject(OtherTabs);
  private readonly utils = inject(CommonUtilsService);
  private readonly layout = inject(Layout);
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  protected readonly title = inject(ScreenTitle).key;

  /**
   * Compared by content: a load that brings the same records changes nothing that depends on them,
   * so a correction being typed is not thrown away by it.
   */
  private readonly records = signal<Records>({}, { equal: (one, other) => textOf(one) === textOf(other) });
  private readonly demanded = signal<readonly EntityDocument[]>([]);
  private readonly isChanged = signal(false);
  /** A change got no answer: the bank may hold something else than stands here. */
  private readonly isUncertain = signal(false);
  /** What the bank has read, once it has been in sight. */
  private readonly seen = new Set<string>();
  protected readonly isAcknowledged = signal(false);
  protected readonly state = computed(() =>
    stateOf(this.page(), {
      records: this.records(),
      demanded: this.demanded(),
      isWaiting: (type) => this.picking.waiting(type).length > 0,
    }),
  );
  private readonly types = computed(() => this.page().documents.map(({ type }) => type));
  /** The tab in front: at first that of the document which the applicant chose from the list, or left for the camera. */
  protected readonly tabIndex = linkedSignal(() => {
    // The service's current document goes before the one in the address. With two types, the
    // second gives index 1; if neither is on this page, indexOf gives -1 and the first tab is
    // taken.
    const type = [this.documents.currentDocument, this.query['doctype']].find((one) => this.types().includes(one));
    return Math.max(0, this.types().indexOf(type));
  });
  protected readonly tabs = computed(() =>
    this.state().slots.map(({ label, files, isWaiting }, index) => ({
      label,
      isGiven: files.length > 0 || isWaiting,
      isDisabled: this.isCorrecting() && index !== this.tabIndex(),
    })),
  );
  /**
   * An index beyond the slots falls back to the first one.
   */
  protected readonly slot = computed(() => this.state().slots[this.tabIndex()] ?? this.state().slots[0]);
  /**
   * While files wait to be sent, confirming is put off: the upload may change what there is to
   * confirm.
   */
  protected readonly mustCheck = computed(() => !this.state().isSending && this.state().unconfirmed.length > 0);
  protected readonly intro = computed(() => {
    const { ask, check } = this.page();
    if (this.mustCheck()) return check ?? ['UploadDocumentInfoBox.PLEASE_CONFIRM_DETAILS_CORRECT', this.title()];
    return this.state().isSending ? (ask ?? pleaseUpload(this.title())) : [];
  });
  /**
   * The tick is asked for just when there is something to confirm; a page that sends files or has
   * all confirmed goes on without it.
   */
  protected readonly mustAcknowledge = computed(() => !!this.page().acknowledge && this.mustCheck());
  /** Nothing is confirmed while a correction is being typed, and no other document takes its place. */
  protected readonly isCorrecting = linkedSignal({ source: () => this.slot(), computation: () => false });
  protected readonly canContinue = computed(
    () => this.state().isEnough && !this.isCorrecting() && (!this.mustAcknowledge() || this.isAcknowledged()),
  );
  /**
   * Has to name the same step that onContinueBtnClicked() takes, in the same order: upload,
   * confirm, go on.
   */
  protected readonly action = computed(() => {
    if (this.state().isSending) return 'UploadDocumentInfoBox.UPLOAD_BTN_TEXT';
    return this.mustCheck() ? 'UploadDocumentInfoBox.CONFIRM_AND_CONTINUE' : 'UploadDocumentInfoBox.CONTINUE';
  });
  /** What the bank holds must be known first: another file would take its place. */
  protected readonly opening = injectLoading(
    () => {
      // The list is fetched when the page needs it and the service has none yet; otherwise what is
      // known is used, even if it is empty.
      const { documentSubmissionList: known } = this.documents;
      return forkJoin([this.page().needs && !known.length ? this.bank.list() : of(known), this.load()]);
    },
    ([list, records]) => {
      this.demanded.set(list);
      this.show(records);
    },
    'later',
  );

  constructor() {
    effect(() => {
      // Read just to make the effect depend on it: the first run opens the page, and another page
      // in the same component opens anew. What open() itself reads is untracked, or each change of
      // the records would start it again.
      this.types();
      untracked(() => this.open());
    });
    effect(() => this.documents.setCurrentDocument(this.slot().type));
    // Remembered by text and not by type, so readings that change after a correction or a new
    // upload count as unseen again.
    effect(() => void this.seen.add(textOf(this.slot().readings)));
    // Whoever takes such a change back must see whether the bank has it, or would confirm it unseen.
    effect(() => {
      // After a failed upload the picks still wait, so the load is held back until they are
      // dropped; after a failed deletion it usually starts at once. The mark is cleared before
      // loading, so one failure causes one load here.
      if (!this.isUncertain() || this.state().isSending || this.isCorrecting()) return;
      this.isUncertain.set(false);
      untracked(() => this.opening.load());
    });
    // Nobody confirms a document that another tab has replaced, nor sends the old side of a card back with a new one.
    effect((onCleanup) => {
      const told = merge(...this.types().map((type) => this.tabsOfBrowser.toldOf(type)));
      const following = told.subscribe(() => this.requests.send(this.load(), (records) => this.show(records)));
      // When the types change or the page closes, the old subscription ends; without this, news
      // about an earlier page's documents would still load records.
      onCleanup(() => following.unsubscribe());
    });
  }

  protected onContinueBtnClicked(): void {
    const { isSending, slots, unconfirmed } = this.state();
    if (isSending) return this.upload();
    // If two documents are unconfirmed and just the first has been in front, this press brings up
    // the second and confirms nothing. That marks it as seen, so the next press confirms both.
    const unseen = slots.findIndex(({ type, readings }) => unconfirmed.includes(type) && !this.seen.has(textOf(readings)));
    if (unseen >= 0) return this.check(unseen);
    // The flag tells leave() whether all was confirmed before this press: false when this press
    // did it, true when nothing was left to confirm.
    if (unconfirmed.length) this.requests.send(this.bank.confirm(unconfirmed), () => this.navigatetoNextScreen(false));
    else this.navigatetoNextScreen(true);
  }

  /** What the bank holds stays in sight until the bank has deleted it. */
  protected documentDeleted(type: string): void {
    // An unconfirmed document goes without a question. For a confirmed one, the first button of
    // the message gets the deletion and the other buttons stay as they are.
    if (!this.slot().isConfirmed) return this.remove(type);
    const { button, ...question } = Message.deleteDocument;
    this.messages.showMessage({ ...question, button: [{ ...button[0], press: () => this.remove(type) }, ...button.slice(1)] });
  }

  private remove(type: string): void {
    this.change(this.bank.remove(type));
  }

  protected correct(type: string, corrected: Readonly<Record<string, string>>): void {
    this.change(this.bank.correct(type, corrected));
  }

  private change(sent: Observable<unknown>): void {
    // The load starts after the change has been answered; side by side, it could bring back the
    // records from before the change.
    const changed = sent.pipe(switchMap(() => this.load()));
    this.requests.send(
      changed,
      (records) => this.show(records),
      (failure) => {
        // The failure may have come after the bank made the change, or from the load that
        // followed, so the records in sight can no longer be relied on.
        this.isUncertain.set(true);
        this.messages.showWarning(failure);
      },
    );
  }

  /** Keeps the stored file, and drops the pick that was to replace it. */
  protected keepStored(): void {
    this.picking.drop(this.slot().type);
  }

  protected retry(): void {
    this.documents.emiratesFlowPreviewClicked = true;
    // All types of the page are cleared before the scan screen opens, so that both sides of a card
    // are taken anew.
    for (const type of this.types()) {
      this.documents.removeDocumentOfTypeMobile(type);
      this.documents.removeDocumentOfType(type);
    }
    this.utils.navigateToPage(ScreenId[this.page().scan!]);
  }

  private open(): void {
    // Empties the page first, so that the documents of the page before do not stand here while the
    // new ones load.
    this.show({});
    this.isChanged.set(false);
    this.opening.load();
    // The card's own capture sends what it takes.
    if (!this.page().canRetry) this.types().forEach((captured) => void this.picking.takeCapture(captured));
  }

  private load(): Observable<Records> {
    return this.bank.load(this.types());
  }

  private show(records: Records): void {
    this.records.set(records);
    this.isUncertain.set(false);
    // The tick was given for what stood here before; new records need a new one.
    this.isAcknowledged.set(false);
    const { preview } = this.page();
    // The state is worked out anew from the records set above, so the note fits them. A page
    // without a preview leaves the session's note untouched.
    const note = this.state().slots[0].files.length ? preview?.there : preview?.missing;
    if (note) this.session.setItem('trade-preview', note);
  }

  /** The picks are kept until the bank shows them back: a connection that breaks at any point costs nothing but another try. */
  private upload(): void {
    // Types without a waiting file are left out, so they are neither sent nor checked afterwards.
    const waiting = this.types()
      .map((type) => [type, this.picking.waiting(type)] as const)
      .filter(([, files]) => files.length);
    // Taken before the upload, because isKept() below compares the new records with what was there
    // before; a later read could already give the new ones.
    const held = this.records();
    const sent = this.bank
      .upload(Object.fromEntries(waiting), held)
      .pipe(switchMap((said) => this.load().pipe(map((records) => ({ records, said })))));
    this.requests.send(
      sent,
      ({ records, said }) => {
        // Comes before the picks are dropped: if one type was not kept, the error leaves all picks
        // in place and they can be sent again.
        if (!waiting.every(([type]) => isKept(records[type], held[type], said))) throw new Error('The bank has not kept what it took.');
        // With the picks gone the page no longer counts as sending, and the button turns from
        // uploading to confirming.
        waiting.forEach(([type]) => this.picking.drop(type));
        this.isChanged.set(true);
        this.show(records);
        this.check(0);
      },
      (failure) => {
        // The upload may have arrived although its answer did not. The picks are still there, so
        // the button goes on offering the upload.
        this.isUncertain.set(true);
        if (failure instanceof Refused) this.messages.showMessage(Message.fileUploadBlockEventMessage);
        else this.messages.showWarning(failure);
      },
    );
  }

  /** What was read stands above the document. */
  private check(index: number): void {
    this.tabIndex.set(index);
    scrollTo({ top: 0 });
  }

  private navigatetoNextScreen(wasConfirmed: boolean): void {
    const fromList = this.query['fromPage'] === ScreenId.OTHER_DOCS;
    // A page may answer with a message, which is then shown instead of moving on. Without leave(),
    // or without a message from it, the list of documents opens.
    const popup = this.page().leave?.({ fromList, phone: this.layout.phone(), changed: this.isChanged(), wasConfirmed });
    if (popup) this.messages.showMessage(popup);
    else this.utils.navigateToPage(ScreenId.OTHER_DOCS);
  }
}
