/*
 * Runs the page on which a controlling person certifies. Opening it loads the saved application
 * and the option lists, and `restore` then fills the single form: first with the bank's record of
 * the person, then with the draft. If the two name different persons, the draft is not filled in
 * but offered through `former`, and `takeOver` copies it on request. Each draft is split by
 * `entered` into open answers and locked ones, and the locked part tells at the next visit whom
 * the draft is about. `submit` builds the record from the answers and moves the journey on.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { Draft, type DraftValues } from '../../core/forms/draft';
import { DraftNoteComponent } from '../../core/forms/draft-note.component';
import { groupOf, type Values } from '../../core/forms/fields';
import { FieldsComponent } from '../../core/forms/fields.component';
import { answersOf, fill, putBack } from '../../core/forms/fill';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { injectOpening } from '../../core/forms/opening';
import { OptionLists } from '../../core/forms/option-lists';
import { injectReveal } from '../../core/forms/reveal';
import { signToday } from '../../core/forms/show-date';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { FormType, legalNameOf } from '../../core/models';
import { Requests } from '../../core/requests';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { numbered, StatementsComponent } from '../statements.component';
import { ControlMatrixComponent } from './control-matrix.component';
import { crscontrolpersoninfo, isAnother, lockedFields, savedPerson } from './record';
import { crsFormFields, deligenceFields, entityFields, personFields, signatureFields } from './self-certification.fields';
import { type Saved, SelfCertificationService } from './self-certification-service';

/** The person who controls the company says who they are, what they control and how, and signs it. */
@Component({
  selector: 'onb-crs-self-certification',
  imports: [
    ControlMatrixComponent,
    DraftNoteComponent,
    FieldsComponent,
    MatButton,
    NotLoadedComponent,
    PageHeadingComponent,
    StatementsComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './crs-self-certification.component.html',
  styleUrls: ['../../core/entry.scss', '../../core/forms/form-page.scss', './crs-self-certification.component.scss'],
})
export class CrsSelfCertificationComponent {
  private readonly service = inject(SelfCertificationService);
  private readonly dropDowns = inject(DropDownInformationService);
  private readonly lists = inject(OptionLists);
  private readonly requests = inject(Requests);
  private readonly journey = inject(Journey);
  private readonly reveal = injectReveal();

  protected readonly parts = { personFields, deligenceFields, entityFields, signatureFields };
  protected readonly certifiesList = numbered('CRSControlPersonetails.CERTIFIES_', 3);
  protected readonly undertakesList = numbered('CRSControlPersonetails.UNDERTAKES_', 2);
  protected readonly crsFormGroup = groupOf(crsFormFields);
  /**
   * The key `crsFormGroup` is also the one that `entered` and `restore` read, and the one under
   * which saved drafts hold the answers, so renaming it would lose them.
   */
  protected readonly draft = new Draft(
    'controller',
    { crsFormGroup: { form: this.crsFormGroup, fields: crsFormFields, family: 'CRSControlPersonetails' } },
    (changed) => this.service.putForm(this.entered(changed)),
  );

  /** Answers under another name. Only the applicant knows whether the name was corrected, or somebody else controls the company by now. */
  protected readonly former = signal<{ name: string; answers: Values } | undefined>(undefined);

  /**
   * `forkJoin` emits once both calls have completed and fails if either does, so `restore` does
   * not run on half of the data.
   */
  protected readonly opening = injectOpening(
    // Without its lists the form cannot be finished.
    () => forkJoin([this.service.load(), this.dropDowns.callForkJoinMethod(FormType.ACC_OPEN_FORM)]),
    ([saved]) => this.restore(saved),
    this.draft,
  );

  protected submit(): void {
    if (this.crsFormGroup.invalid) return this.reveal(this.crsFormGroup);
    const person = crscontrolpersoninfo(answersOf(crsFormFields, this.crsFormGroup));
    this.requests.send(this.draft.end(this.service.putPerson(person)), () => this.journey.next());
  }

  /** The signature is given anew, under the corrected name. What was entered since stays. */
  protected takeOver({ answers }: { answers: Values }): void {
    const { controls } = this.crsFormGroup as FormGroup;
    // What the applicant has changed since is dirty and keeps its value. A former answer whose
    // name has no control is dropped.
    const isOpen = (name: string) => controls[name]?.pristine && !['declaration_full_name', 'declaration_date'].includes(name);
    putBack(this.crsFormGroup, crsFormFields, Object.fromEntries(Object.entries(answers).filter(([name]) => isOpen(name))), this.lists);
    this.former.set(undefined);
  }

  /**
   * The applicant can correct what was mistyped, also once the bank has it. Only what the bank knew by itself is locked, and says whom the
   * answers are about.
   */
  private entered({ crsFormGroup: answers = {} }: DraftValues): DraftValues {
    const { controls } = this.crsFormGroup as FormGroup;
    // A control that is disabled counts as locked. With `first_name` locked and `place_of_birth`
    // open, the first goes to `about` and the second to `crsFormGroup`. Each answer must have a
    // control, as its state is read unchecked.
    const those = (areOpen: boolean) => Object.fromEntries(Object.entries(answers).filter(([name]) => controls[name].enabled === areOpen));
    return { crsFormGroup: those(true), about: those(false) };
  }

  /** What the bank knows of the person counts; then comes what was entered before. */
  private restore(saved: Saved): void {
    const { crscontrolpersoninfo: person, crscontrolpersonform: kept } = saved;
    const { about, crsFormGroup: before } = kept ?? {};
    // The result is either `kept` itself or a new empty object, and the next condition tells the
    // two apart by identity. Without a draft it is empty too, but then `before` is missing and
    // nothing is offered.
    const answers = (!isAnother(person, about) && kept) || {};
    if (answers !== kept && before) {
      this.former.set({ name: `${about?.['first_name']} ${about?.['last_name'] ?? ''}`.trim(), answers: { ...about, ...before } });
    }
    // Has to run before `draft.about` is set anew below, as the old value tells whom the unsent
    // answers belong to.
    if (isAnother(person, this.draft.about)) this.draft.forgetUnsent();
    const { legal_name_of_entity_1: company, declaration_date: signed } = this.crsFormGroup.controls;
    company.setValue(legalNameOf(saved));
    const entered = answers['crsFormGroup'] ?? {};
    // A field found among the open answers of the draft was typed by the applicant, so it stays
    // open even if the bank's record has it by now. With `place_of_birth` in the draft, that name
    // leaves the list while `first_name` stays in it.
    const locks = lockedFields.filter((name) => !entered[name]);
    if (person) fill(this.crsFormGroup, personFields, savedPerson(person), this.lists, locks);
    // `getRawValue` includes disabled controls, which `value` would leave out, and those are the
    // ones `about` consists of. So this follows `fill`, which is given the locks.
    this.draft.about = this.entered({ crsFormGroup: this.crsFormGroup.getRawValue() })['about'];
    this.draft.restore(answers);
    signToday(signed, person?.declarationDate);
  }
}
