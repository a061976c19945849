/*
 * Shows one signatory's form at a time and leads through them until the bank has all. Opening runs
 * in steps: the persons and option lists are loaded, a form is made for each person and its draft
 * opened, the bank's records are read, and then the forms are restored and shown. Finishing one
 * form selects the next that is not submitted. After the last, persons who no longer sign are
 * removed and the journey goes on.
 */
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, Injector, runInInjectionContext, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin, of, switchMap } from 'rxjs';
import { IconComponent } from '../../core/controls/icon.component';
import { DraftNoteComponent } from '../../core/forms/draft-note.component';
import { FieldsComponent } from '../../core/forms/fields.component';
import type { Person } from '../../core/forms/persons';
import { RowsComponent } from '../../core/forms/rows.component';
import { TabbedFormComponent } from '../../core/forms/tabbed-form.component';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { injectLoading } from '../../core/loading';
import { ButtonsType, FormType, PopupMessageImage, type PopupRecord } from '../../core/models';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { Requests } from '../../core/requests';
import { ChangedForms } from '../../core/services/changed-forms';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { MessageService } from '../../core/services/message-service';
import { ActivityGridComponent } from '../shared/activity-grid.component';
import { activityKinds, activityTotals } from './activity.fields';
import { type KycIndividualInfo, KycFormIndividualService } from './kyc-form-individual-service';
import { KycIndividualForm } from './kyc-individual-form';

const confirmation: PopupRecord = {
  title: 'KycFormIndividual.CONFIRMATION.TITLE',
  message: 'KycFormIndividual.CONFIRMATION.MESSAGE',
  button: [ButtonsType.OK],
  image: PopupMessageImage.confirmation,
};

/** What the bank must know of each signatory. The form opens where the applicant left it. */
@Component({
  selector: 'onb-kycform-individual',
  imports: [
    ActivityGridComponent,
    DraftNoteComponent,
    FieldsComponent,
    IconComponent,
    NotLoadedComponent,
    PageHeadingComponent,
    RowsComponent,
    TabbedFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './kycform-individual.component.html',
  styleUrls: ['../../core/entry.scss', '../../core/forms/form-page.scss', './kycform-individual.component.scss'],
})
export class KycformIndividualComponent {
  /** One for each signatory. */
  protected readonly forms = signal<readonly KycIndividualForm[]>([]);
  protected readonly selected = signal(0);
  /**
   * Undefined until the forms have been restored, because the list is empty before that.
   */
  protected readonly form = computed((): KycIndividualForm | undefined => this.forms()[this.selected()]);
  protected readonly parts = { activityKinds, activityTotals };

  private readonly service = inject(KycFormIndividualService);
  private readonly changedForms = inject(ChangedForms);
  private readonly lists = inject(DropDownInformationService);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly journey = inject(Journey);
  private readonly injector = inject(Injector);
  private readonly destroyed = inject(DestroyRef);
  /**
   * Read once from the snapshot, so a later change of the query does not switch the mode.
   */
  private readonly isPreview = inject(ActivatedRoute).snapshot.queryParams['mode'] === 'preview';

  protected readonly opening = injectLoading(
    // Saved codes mean nothing without their lists.
    () =>
      forkJoin([this.service.getKycPowerOfAttorneyDetails(), this.lists.callForkJoinMethod(FormType.KYC_INDIVIDUAL_FORM)]).pipe(
        switchMap(([persons]) => this.formsOf(persons)),
        switchMap((forms) => forkJoin([this.service.getKycEntityBankingFormDetails(), of(forms)])),
      ),
    ([info, forms]) => this.restore(info, forms),
  );

  protected finish(): void {
    // Set before the search below, which would otherwise find this same form again.
    this.form()!.submitted.set(true);
    this.messages.showMessage(confirmation);
    // Searches from the start, so an earlier form that was skipped comes up too: after finishing
    // the second of three with the first still open, `next` is 0.
    const next = this.forms().findIndex((form) => !form.submitted());
    if (next < 0) {
      // The local drafts go only after the bank's records have been cleared. If that fails, they
      // stay.
      const allSent = this.service.forgetGone().pipe(switchMap(() => this.changedForms.remove('person')));
      return this.requests.send(allSent, () => this.journey.next());
    }
    this.selected.set(next);
    window.scrollTo({ top: 0 });
  }

  private async formsOf(persons: readonly Person[]): Promise<readonly KycIndividualForm[]> {
    // The form's class fields call `inject`, which works only inside an injection context, and
    // this code runs after a request.
    const forms = runInInjectionContext(this.injector, () => persons.map((person) => new KycIndividualForm(person, persons)));
    await Promise.all(forms.map(({ draft }) => draft.open()));
    return forms;
  }

  private restore(info: KycIndividualInfo, forms: readonly KycIndividualForm[]): void {
    for (const form of forms) {
      // A signatory without saved answers gets undefined here, which `restore` accepts.
      form.restore(info.answers[form.person.ID], info);
      if (this.isPreview) form.activity.controls.iAmA.disable();
      // Watching starts after `restore`, so the filling is over before changes are followed.
      const watching = form.draft.watch();
      this.destroyed.onDestroy(() => watching.unsubscribe());
    }
    this.forms.set(forms);
    // With every form submitted, `findIndex` gives -1 and the first form is shown.
    this.selected.set(
      Math.max(
        0,
        forms.findIndex((form) => !form.submitted()),
      ),
    );
  }
}
