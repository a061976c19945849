/*
 * Shows the indemnity statements and a form that starts from the saved record, with unsent answers
 * laid over it. Opening the page fetches the record and hands it to restore, which fills the
 * controls, locks what is settled, brings back the draft and deals with the date, in that order.
 * The draft is marked with the applicant it belongs to, so that answers given under another
 * applicant are dropped. A valid form is turned back into the record's member names and sent, and
 * the journey's next step is the callback of that request.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { Draft } from '../forms/draft';
import { DraftNoteComponent } from '../forms/draft-note.component';
import { groupOf, type Values } from '../forms/fields';
import { FieldsComponent } from '../forms/fields.component';
import { answersOf } from '../forms/fill';
import { NotLoadedComponent } from '../not-loaded.component';
import { injectOpening } from '../forms/opening';
import { injectReveal } from '../forms/reveal';
import { signToday } from '../forms/show-date';
import { flag, optimizeMobileNumber, sentDate, shownDate } from '../forms/wire';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { ID_TYPE_KYC_IND_DROPDOWN as idTypes } from '../models';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { type Indemnity, IndemnityService, type SavedIndemnity } from './indemnity-service';
import { indemnityFields } from './indemnity.fields';

/**
 * Each name becomes a text key: ACT gives IndemnityForm.STATEMENT.ACT.
 */
const statements = ['ACT', 'RISK', 'COVER'].map((name) => `IndemnityForm.STATEMENT.${name}`);

/** The members of the record that settle a field. */
const locks = {
  indemnityDate: 'indemnityDate',
  customerSignature: 'CUSTOMERSIGNATURE',
  authorizedPersonName: 'authorizedPersonName',
  authorizedPersonMobileNo: 'authorizedPersonMobileNo',
  authorizedPersonEmiratesID: 'AUTHORIZEDPERSONEMIRATESID',
} as const;

/** Only what concerns the present applicant: nobody signs with the name of a former one, or takes over their choices unread. */
const knownOfApplicant = ({ corpcustindemnity, corpcustbasicdtls, persons }: SavedIndemnity): Indemnity => ({
  accountTitle: corpcustindemnity?.accountTitle,
  applicantName: persons?.[0].NAME,
  pid: persons?.[0].DOCUMENTS?.[idTypes.EMIRATES_ID]?.IDNUMBER,
  mobileNumber: corpcustbasicdtls?.mobile,
});

/** The company covers the bank for acting on what it is told by e-mail or text message. */
@Component({
  selector: 'onb-indemnity-form',
  imports: [DraftNoteComponent, FieldsComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="IndemnityForm.TITLE" />
    @if (opening.state() === 'open') {
      <onb-draft-note [draft]="draft" />
    }
    <section class="statement">
      <p>{{ 'IndemnityForm.INTRO' | translate }}</p>
      <ul>
        @for (statement of statements; track statement) {
          <li>{{ statement | translate }}</li>
        }
      </ul>
    </section>
    <onb-not-loaded [opening]="opening" />
    @if (opening.state() === 'open') {
      <form (submit)="$event.preventDefault(); confirmAndContinue()" novalidate>
        <onb-fields family="IndemnityForm" [fields]="fields" [group]="IndemnityFormGroup" />
        <button matButton="filled">{{ 'IndemnityForm.CONTINUE' | translate }}</button>
      </form>
    }
  `,
  styleUrls: ['../entry.scss', '../forms/form-page.scss', '../statement.scss'],
})
export class IndemnityFormComponent {
  private readonly service = inject(IndemnityService);
  /**
   * Read once when the component is created; loading, draft saves and the final submit all use
   * this same reference.
   */
  private readonly reference = inject(AboutYouService).getAppRefNumber();
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly reveal = injectReveal();

  protected readonly statements = statements;
  protected readonly fields = indemnityFields;
  protected readonly IndemnityFormGroup = groupOf(indemnityFields);
  /**
   * The callback reads about at the moment of saving, not when the draft is built, because restore
   * sets it only after the reply has come. It is stored with the answers, and a later restore
   * compares it with the applicant of that time.
   */
  protected readonly draft: Draft = new Draft(
    'indemnity',
    { IndemnityFormGroup: { form: this.IndemnityFormGroup, fields: indemnityFields, family: 'IndemnityForm' } },
    (changed) => this.service.putForm(this.reference, { ...changed, about: this.draft.about }),
  );

  /**
   * Has to stand below draft: field initialisers run from top to bottom, and this.draft is handed
   * over here as a value.
   */
  protected readonly opening = injectOpening(
    () => this.service.getIndemnity(this.reference),
    (saved) => this.restore(saved),
    this.draft,
  );

  /**
   * Angular leaves disabled controls out of a group's validity, so a locked field can't hold the
   * applicant back here.
   */
  protected confirmAndContinue(): void {
    if (this.IndemnityFormGroup.invalid) this.reveal(this.IndemnityFormGroup);
    else this.submit();
  }

  /**
   * Fills the form from a reply. The steps depend on each other: the applicant is compared before
   * the draft gets its new mark, and the values are set before the locks look at them.
   */
  private restore(reply: SavedIndemnity): void {
    // Stays undefined when the reply has no persons. isAnother is then false for whatever it is
    // given, so a reply without persons discards nothing.
    const about = reply.persons?.[0] && { applicant: reply.persons[0].ID };
    // Another applicant is recognised only if both sides are known: a mark of 7 against a present
    // ID of 9 is another one, while a missing mark counts as the same.
    const isAnother = (before?: Values) => !!about && !!before && before['applicant'] !== about.applicant;
    // Must come before the next line, which overwrites the old mark; after it the comparison would
    // find no difference.
    if (isAnother(this.draft.about)) this.draft.forgetUnsent();
    this.draft.about = about;
    const kept = reply.corpcustindemnityform ?? {};
    // This looks at the mark inside the draft that came with the reply, while the check above
    // looked at the one this page's draft held. Either can belong to a former applicant without
    // the other.
    const isTakenOver = isAnother(kept['about']);
    // After a change of applicant the old record is reduced to knownOfApplicant, which carries no
    // acceptance date, no choices and none of the members that lock a field.
    const saved = (isTakenOver ? knownOfApplicant(reply) : reply.corpcustindemnity) ?? {};
    // setValue throws if a control of the group is missing here, so a new entry in indemnityFields
    // needs a line in this object too. The checkboxes accept 1 as well as '1'; an absent value
    // becomes the text 'undefined' and leaves the box empty.
    this.IndemnityFormGroup.setValue({
      indemnityDate: shownDate(saved.acceptanceDate),
      accountTitle: saved.accountTitle ?? '',
      customerSignature: saved.applicantName ?? '',
      authorizedPersonName: saved.authorizedPerson ?? saved.applicantName ?? '',
      authorizedPersonEmiratesID: saved.pid ?? '',
      authorizedPersonMobileNo: optimizeMobileNumber(saved.mobileNumber),
      insViaEmailCheck: String(saved.insViaEmailCheck) === '1',
      insViaSmsCheck: String(saved.insViaSmsCheck) === '1',
    });
    // Needs the values set above, since a field is locked only if it holds something.
    this.updatIndemnityFormGroupEditale(saved);
    // A draft of another applicant is replaced by an empty one, so that none of its answers reach
    // the form.
    this.draft.restore(isTakenOver ? {} : kept);
    // Gets the date from the record again and not from the control, which the draft may have
    // changed in the step before.
    signToday(this.IndemnityFormGroup.controls.indemnityDate, shownDate(saved.acceptanceDate));
  }

  /**
   * Disables each field whose lock member is set in the record. It only disables and doesn't
   * enable anything again. If CUSTOMERSIGNATURE is set but the applicant's name came empty,
   * customerSignature stays open.
   */
  private updatIndemnityFormGroupEditale(saved: Indemnity): void {
    for (const [field, lock] of Object.entries(locks)) {
      // Object.entries gives its keys as plain strings; the cast brings back the field names,
      // which are known from locks.
      const control = this.IndemnityFormGroup.controls[field as keyof typeof locks];
      if (saved[lock] && control.value) control.disable(); // nobody could fill in an empty one
    }
  }

  /**
   * Translates from the form's names to the record's: customerSignature goes out as applicantName
   * and authorizedPersonEmiratesID as pid, the reverse of what restore does. The members that lock
   * fields are not sent back.
   */
  private submit(): void {
    const form = answersOf(indemnityFields, this.IndemnityFormGroup);
    const given: Indemnity = {
      acceptanceDate: sentDate(form.indemnityDate),
      accountTitle: form.accountTitle,
      applicantName: form.customerSignature,
      authorizedPerson: form.authorizedPersonName,
      pid: form.authorizedPersonEmiratesID,
      mobileNumber: form.authorizedPersonMobileNo,
      insViaEmailCheck: flag(form.insViaEmailCheck),
      insViaSmsCheck: flag(form.insViaSmsCheck),
    };
    // The request passes through the draft's end before it is sent, so the draft is involved in
    // the final submit as well as in the saves before it.
    this.requests.send(this.draft.end(this.service.putIndemnity(this.reference, given)), () => this.journey.next());
  }
}
