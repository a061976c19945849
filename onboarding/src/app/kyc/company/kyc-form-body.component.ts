import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { DraftNoteComponent } from '../../core/forms/draft-note.component';
import { FieldsComponent } from '../../core/forms/fields.component';
import { RowsComponent } from '../../core/forms/rows.component';
import { TabbedFormComponent } from '../../core/forms/tabbed-form.component';
import { PageHeadingComponent } from '../../core/header/page-heading.component';
import { Journey } from '../../core/journey';
import { FormType } from '../../core/models';
import { Requests } from '../../core/requests';
import { DropDownInformationService } from '../../core/services/drop-down-information-service';
import { MessageService } from '../../core/services/message-service';
import { ActivityGridComponent } from '../shared/activity-grid.component';
import { activityKinds, activityTotals, figureFields } from './activity.fields';
import { KycEntityForm } from './kyc-entity-form';
import { KycEntityService } from './kyc-entity-service';
import { marketFields, profileFields } from './section-b.fields';

/** What the bank must know of the company. The form opens where the applicant left it. */
@Component({
  selector: 'onb-kyc-form-body',
  imports: [
    ActivityGridComponent,
    DraftNoteComponent,
    FieldsComponent,
    MatButton,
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
  protected readonly parts = { activityKinds, activityTotals, figureFields, profileFields, marketFields };
  protected readonly state = signal<'loading' | 'failed' | 'open'>('loading');
  private readonly service = inject(KycEntityService);
  private readonly lists = inject(DropDownInformationService);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly journey = inject(Journey);
  private readonly destroyed = inject(DestroyRef);
  private readonly isPreview = inject(ActivatedRoute).snapshot.queryParams['mode'] === 'preview';

  constructor() {
    this.load();
  }

  /** Nothing can be entered before the saved answers are here: an empty form would replace them. Without its lists it has no end. */
  protected load(): void {
    this.state.set('loading');
    const saved = forkJoin([
      this.service.GetKYCEntityInfo(),
      this.service.getKycPowerOfAttorneyDetails(),
      this.lists.callForkJoinMethod(FormType.KYC_ENTITY_FORM),
    ]);
    this.requests.send(
      saved,
      ([info, persons]) => {
        this.form.restore(info, persons);
        if (this.isPreview) this.form.basicForm.controls.nature_of_business.disable();
        const watching = this.form.draft.watch();
        this.destroyed.onDestroy(() => watching.unsubscribe());
        this.state.set('open');
      },
      (failure) => {
        this.state.set('failed');
        this.messages.showWarning(failure);
      },
    );
  }

  protected finish(): void {
    this.journey.next();
  }
}
