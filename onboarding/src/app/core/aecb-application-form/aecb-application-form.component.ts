/*
 * Takes a signatory's consent: two ticked statements, a name and a date. `opening` loads what was
 * saved and passes it to `restore`, which fills the form from a signed consent or a fresh proposal
 * and then lays the draft over it. The form is shown only once that is done. While it is being
 * filled in, `draft` stores changes through `putForm`; `submitAction` ends the draft with the
 * signed consent and moves the journey on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { Draft } from '../forms/draft';
import { DraftNoteComponent } from '../forms/draft-note.component';
import { groupOf } from '../forms/fields';
import { FieldsComponent } from '../forms/fields.component';
import { NotLoadedComponent } from '../not-loaded.component';
import { injectOpening } from '../forms/opening';
import { injectReveal } from '../forms/reveal';
import { signToday, today } from '../forms/show-date';
import { sentDate, shownDate } from '../forms/wire';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { AecbAppFormService, type SavedConsent } from './aecb-app-form-service';
import { aecbFields } from './aecb.fields';

/**
 * A signatory allows the bank to look the company up at the credit bureau. A consent that was given before stays while its signatory does.
 */
@Component({
  selector: 'onb-aecb-application-form',
  imports: [DraftNoteComponent, FieldsComponent, MatButton, NotLoadedComponent, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <page-heading title="AecbApplicationForm.TITLE" />
    @if (opening.state() === 'open') {
      <onb-draft-note [draft]="draft" />
    }
    <section class="statement">
      <p>{{ 'AecbApplicationForm.INTRO' | translate }}</p>
      <ul>
        @for (statement of authorizedSignatory; track statement.title) {
          <li>{{ statement.title | translate }}</li>
        }
      </ul>
    </section>
    <onb-not-loaded [opening]="opening" />
    @if (opening.state() === 'open') {
      <form (submit)="$event.preventDefault(); submitAction()" novalidate>
        <onb-fields family="AecbApplicationForm" [fields]="fields" [group]="frm_aecb_app_form" />
        <button matButton="filled">{{ 'AecbApplicationForm.CONTINUE' | translate }}</button>
      </form>
    }
  `,
  styleUrls: ['../entry.scss', '../forms/form-page.scss', '../statement.scss'],
})
export class AecbApplicationFormComponent {
  private readonly service = inject(AecbAppFormService);
  /**
   * Read once, when the component is created, and used for every request. AuthGuard on the route
   * lets the screen open only when there is a number.
   */
  private readonly reference = inject(AboutYouService).getAppRefNumber();
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly reveal = injectReveal();

  protected readonly authorizedSignatory = this.service.authorizedSignatory;
  protected readonly fields = aecbFields;
  protected readonly frm_aecb_app_form = groupOf(aecbFields);
  /**
   * The draft works on the same group that the template shows, so the group has to be created
   * above it. `opening` takes the draft in turn and has to stay below.
   */
  protected readonly draft = new Draft(
    'bureau',
    { frm_aecb_app_form: { form: this.frm_aecb_app_form, fields: aecbFields, family: 'AecbApplicationForm' } },
    (changed) => this.service.putForm(this.reference, changed),
  );

  protected readonly opening = injectOpening(
    () => this.service.getAecbAppFormData(this.reference),
    (saved) => this.restore(saved),
    this.draft,
  );

  protected submitAction(): void {
    if (this.frm_aecb_app_form.invalid) return this.reveal(this.frm_aecb_app_form);
    // `getRawValue` includes disabled controls, which `value` leaves out. `restore` may have
    // disabled the name and the date, and a consent that was kept would otherwise be sent without
    // them.
    const { name, dateOfSignature } = this.frm_aecb_app_form.getRawValue();
    const consent = { concentCheck: '1', warrantyCheck: '1', signDate: sentDate(dateOfSignature), authsignatoryName: name };
    // The request is wrapped by `draft.end`, so that signing and closing the draft belong
    // together. The journey moves on in the callback.
    this.requests.send(this.draft.end(this.service.putAecbAppFormData(this.reference, consent)), () => this.journey.next());
  }

  /**
   * The order matters: first the signed consent or a proposal, then the draft's answers, then the
   * date, and last the comparison of the resulting name with the present signatories. Say A has
   * signed but only B and C are present: A is filled in and locked, then found missing, and
   * `propose` starts again with B. If nothing was signed and the draft holds the name D, D stays
   * and both ticks are cleared.
   */
  private restore({ corpcustaecb: signed, corpcustaecbform: answers, persons = [] }: SavedConsent): void {
    const { name, dateOfSignature } = this.frm_aecb_app_form.controls;
    if (!signed) this.propose(persons);
    else {
      // `setValue` throws when a control gets no value, hence a fallback for whatever the record
      // may lack. A flag of 1 or '1' becomes true; a missing one becomes NaN and so false.
      this.frm_aecb_app_form.setValue({
        concentCheck: Number(signed.concentCheck) === 1,
        warrantyCheck: Number(signed.warrantyCheck) === 1,
        name: signed.authsignatoryName ?? '',
        dateOfSignature: shownDate(signed.signDate),
      });
      // A signed name or date is locked, but only if it is there; an empty one has to stay open
      // for the applicant to fill in.
      if (signed.authsignatoryName) name.disable();
      if (signed.signDate) dateOfSignature.disable();
    }
    this.draft.restore(answers ?? {});
    signToday(dateOfSignature, signed);
    // With no persons to compare with, the form stays as it is. The name is read from the control,
    // so it counts whether it was signed, proposed or typed.
    if (!persons.length || persons.some((person) => person?.NAME === name.value)) return;
    // The name is none of the present signatories'. A signed consent then has to be given anew. A name that was only typed stays, but the
    // statements have to be ticked again.
    if (signed) this.propose(persons);
    else this.frm_aecb_app_form.patchValue({ concentCheck: false, warrantyCheck: false });
  }

  /**
   * Proposes the first person and today's date. `reset` returns the controls it is not given to
   * their defaults, so the ticks go as well. Enabling is needed because `restore` may have locked
   * the name and the date of a former consent.
   */
  private propose(persons: readonly { NAME: string }[]): void {
    this.frm_aecb_app_form.reset({ name: persons[0]?.NAME, dateOfSignature: today() });
    this.frm_aecb_app_form.enable();
  }
}
