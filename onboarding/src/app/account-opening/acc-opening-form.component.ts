/*
 * The page of the account-opening form. It provides its own `AccOpeningForm`, which holds the
 * groups, the tabs and the draft, and offers it to the template. `injectOpening` gets the way to
 * load, what to do with the loaded answers, and the draft; the loaded answers go into
 * `AccOpeningForm.restore`. The page sends no record itself: that is left to the tabs and the
 * draft of the form.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { DraftNoteComponent } from '../core/forms/draft-note.component';
import { FieldsComponent } from '../core/forms/fields.component';
import { NotLoadedComponent } from '../core/not-loaded.component';
import { injectOpening } from '../core/forms/opening';
import { RowsComponent } from '../core/forms/rows.component';
import { TabbedFormComponent } from '../core/forms/tabbed-form.component';
import { PageHeadingComponent } from '../core/header/page-heading.component';
import { Journey } from '../core/journey';
import { FormType, TABNumber } from '../core/models';
import { AboutYouService } from '../core/services/about-you-service';
import { DropDownInformationService } from '../core/services/drop-down-information-service';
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
    NotLoadedComponent,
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
  /**
   * A template reaches only members of its class, so the enum and the table of signature fields
   * are repeated here.
   */
  protected readonly tab = TABNumber;
  protected readonly signatureFields = signatureFields;
  private readonly service = inject(AccountInformationOpenService);
  private readonly application = inject(AboutYouService);
  private readonly lists = inject(DropDownInformationService);
  private readonly journey = inject(Journey);
  /**
   * The results stand in the order of the requests in `saved()`, so the two must change together.
   * The third one is not read here: it is only waited for.
   */
  protected readonly opening = injectOpening(
    () => this.saved(),
    ([saved, { corpcustaccinfo }]) => this.form.restore(saved, corpcustaccinfo),
    this.form.draft,
  );

  /**
   * Only moves the journey on. The tax answers have been sent by then if the last tab was saved,
   * since its `certify` sends them together with the declarations.
   */
  protected finish(): void {
    this.journey.next();
  }

  /** Loads the saved answers and the form's lists together: without the lists the form cannot be finished. */
  private saved() {
    // `forkJoin` emits once, when all three have completed. If one fails, the whole fails; if one
    // completes without a value, nothing is emitted and `restore` gets no call.
    return forkJoin([
      this.service.getAccountOpeningFormData({ appRefNo: this.application.getAppRefNumber() }),
      this.service.getCorpCustAccInfo(),
      this.lists.callForkJoinMethod(FormType.ACC_OPEN_FORM),
    ]);
  }
}
