/*
 * Puts the company's form on the page and links it to loading and to the journey. On opening,
 * `saved` fetches everything at once and `restore` passes the result to `KycEntityForm`, which
 * holds the state and does the saving. The component provides that form itself, so each page
 * instance gets a fresh one. `finish` therefore has nothing to save and just moves the journey on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { DraftNoteComponent } from '../../core/forms/draft-note.component';
import { FieldsComponent } from '../../core/forms/fields.component';
import { NotLoadedComponent } from '../../core/not-loaded.component';
import { injectOpening } from '../../core/forms/opening';
import type { Person } from '../../core/forms/persons';
import { RowsComponent } from '../../core/forms/rows.component';
import { TabbedFormComponent } from '../../core/forms/tabbed-form.component';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { FormType } from '../../core/models';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { ActivityGridComponent } from '../shared/activity-grid.component';
import { activityKinds, activityTotals, figureFields } from './activity.fields';
import { KycEntityForm } from './kyc-entity-form';
import { type KycEntityInfo, KycEntityService } from './kyc-entity-service';
import { marketFields, profileFields } from './section-b.fields';

/** What the bank must know of the company. The form opens where the applicant left it. */
@Component({
  selector: 'onb-kyc-form-body',
  imports: [
    ActivityGridComponent,
    DraftNoteComponent,
    FieldsComponent,
    NotLoadedComponent,
    PageHeadingComponent,
    RowsComponent,
    TabbedFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [KycEntityForm],
  templateUrl: './kyc-form-body.component.html',
  styleUrls: ['../../core/entry.scss', '../../core/forms/form-page.scss', './kyc-form-body.component.scss'],
})
export class KycFormBodyComponent {
  protected readonly form = inject(KycEntityForm);
  /**
   * A template reaches only members of its class, so the imported tables are passed on through
   * this one.
   */
  protected readonly parts = { activityKinds, activityTotals, figureFields, profileFields, marketFields };
  private readonly service = inject(KycEntityService);
  private readonly lists = inject(DropDownInformationService);
  private readonly journey = inject(Journey);
  /**
   * Taken once from the snapshot: a later change of `mode` on the open page has no effect.
   */
  private readonly isPreview = inject(ActivatedRoute).snapshot.queryParams['mode'] === 'preview';
  protected readonly opening = injectOpening(
    () => this.saved(),
    ([info, persons]) => this.restore(info, persons),
    this.form.draft,
  );

  protected finish(): void {
    this.journey.next();
  }

  /** Loads the saved answers and the form's lists together: without the lists the form cannot be finished. */
  private saved() {
    // `forkJoin` emits once, after all three have completed, and fails as soon as one fails. So
    // `restore` never works on half of the data; it takes the first two results, and the lists
    // merely have to have arrived.
    return forkJoin([
      this.service.GetKYCEntityInfo(),
      this.service.getKycPowerOfAttorneyDetails(),
      this.lists.callForkJoinMethod(FormType.KYC_ENTITY_FORM),
    ]);
  }

  private restore(info: KycEntityInfo, persons: readonly Person[]): void {
    this.form.restore(info, persons);
    // Comes after the filling, so that the control is disabled with its value in it. Angular
    // leaves a disabled control out of validation.
    if (this.isPreview) this.form.basicForm.controls.nature_of_business.disable();
  }
}
