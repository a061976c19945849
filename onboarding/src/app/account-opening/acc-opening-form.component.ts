import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { DraftNoteComponent } from '../core/forms/draft-note.component';
import { FieldsComponent } from '../core/forms/fields.component';
import { RowsComponent } from '../core/forms/rows.component';
import { TabbedFormComponent } from '../core/forms/tabbed-form.component';
import { PageHeadingComponent } from '../core/header/page-heading.component';
import { Journey } from '../core/journey';
import { FormType, TABNumber } from '../core/models';
import { Requests } from '../core/requests';
import { AboutYouService } from '../core/services/about-you-service';
import { DropDownInformationService } from '../core/services/drop-down-information-service';
import { MessageService } from '../core/services/message-service';
import { CRSComponent } from '../tax/crs/crs.component';
import { DisclaimersComponent } from '../tax/declarations/disclaimers.component';
import { FatcaParticularsComponent } from '../tax/fatca/fatca-particulars.component';
import { AccOpeningForm } from './acc-opening-form';
import { AccountInformationOpenService } from './account-information-open-service';
import { signatureFields } from './personal-information.fields';

/** Asks for the account: which one, for whom, who signs, and where taxes are paid. The form opens where the applicant left it. */
@Component({
  selector: 'onb-acc-opening-form',
  imports: [
    CRSComponent,
    DisclaimersComponent,
    DraftNoteComponent,
    FatcaParticularsComponent,
    FieldsComponent,
    MatButton,
    PageHeadingComponent,
    RowsComponent,
    TabbedFormComponent,
    TranslatePipe,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [AccOpeningForm],
  templateUrl: './acc-opening-form.component.html',
  styleUrls: ['../core/entry.scss', '../core/forms/form-page.scss'],
})
export class AccOpeningFormComponent {
  protected readonly form = inject(AccOpeningForm);
  protected readonly tab = TABNumber;
  protected readonly signatureFields = signatureFields;
  protected readonly state = signal<'loading' | 'failed' | 'open'>('loading');
  private readonly service = inject(AccountInformationOpenService);
  private readonly application = inject(AboutYouService);
  private readonly requests = inject(Requests);
  private readonly messages = inject(MessageService);
  private readonly journey = inject(Journey);
  private readonly destroyed = inject(DestroyRef);

  constructor() {
    inject(DropDownInformationService).callForkJoinMethod(FormType.ACC_OPEN_FORM);
    this.load();
  }

  /** Nothing can be entered before the saved answers are here: an empty form would replace them. */
  protected load(): void {
    this.state.set('loading');
    const appRefNo = this.application.getAppRefNumber();
    this.requests.send(
      forkJoin([this.service.getAccountOpeningFormData({ appRefNo }), this.service.getCorpCustAccInfo()]),
      ([saved, { corpcustaccinfo }]) => {
        this.form.restore(saved, corpcustaccinfo as Record<string, unknown> | undefined);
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
