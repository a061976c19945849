/*
 * Looks an application up in one of three ways and, once a single row is settled on, makes it the
 * session's and starts the code. `submit()` searches by mobile or reference number, depending on
 * `selectedOption`; `bio()` searches by the device and puts the row through the stricter checks of
 * `goOnWith()`. Both lead to `resume()`, which writes what the session needs before the code
 * starts. Arriving on this screen clears the earlier session, apart from the mobile number that is
 * carried into the form.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { FieldsComponent } from '../forms/fields.component';
import { type Fields, groupOf, text } from '../forms/fields';
import { mobile } from '../forms/person.fields';
import { injectReveal } from '../forms/reveal';
import { PageHeadingComponent } from '../header/page-heading.component';
import { type ApplicationRow, Message, pattern } from '../models';
import { Codes } from '../overlays/codes';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { readDevice } from '../services/device-plugins';
import { MessageService } from '../services/message-service';
import type { Failure } from '../services/network-service';
import { SessionStorageService } from '../services/session-storage-service';
import { openStartPage } from '../start-page';

/** How the application is looked for; each way is the name of its field. */
type Way = 'mobile' | 'app_ref_num';
/**
 * `showUnknown()` sets `incorrect` by hand after a search without a result, so the key here has to
 * match the one there.
 */
const errors = (entered: string, unknown: string) => ({ required: `ResumeBack.${entered}`, incorrect: `ResumeBack.${unknown}` });

/** Finds an application that was started earlier. A code to the applicant's phone then opens it at the step where it stopped. */
@Component({
  selector: 'onb-resume-back',
  imports: [FieldsComponent, MatButton, MatButtonToggle, MatButtonToggleGroup, PageHeadingComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './resume-back.component.html',
  styleUrls: ['../entry.scss', './resume-back.component.scss'],
})
export class ResumeBackComponent {
  private readonly application = inject(AboutYouService);
  private readonly common = inject(CommonService);
  private readonly messages = inject(MessageService);
  private readonly requests = inject(Requests);
  private readonly session = inject(SessionStorageService);
  private readonly codes = inject(Codes);
  private readonly reveal = injectReveal();

  protected readonly selectedOption = signal<Way>('mobile');
  protected readonly fields = {
    mobile: {
      ...mobile(errors('ENTER_VALID_UAE_NUMBER', 'NUMBER_NOT_FOUND')),
      // A function rather than a value, so that the way selected at that moment counts, not the
      // one from when the fields were built.
      when: () => this.selectedOption() === 'mobile',
      fills: 'tel-national',
    },
    app_ref_num: {
      ...text(errors('ENTER_VALID_APPREF_NUMBER', 'APPREF_NUMBER_NOT_FOUND'), Validators.pattern(pattern.applicationReferenceNumberRegex)),
      when: () => this.selectedOption() === 'app_ref_num',
      hint: 'ResumeBack.REFERENCE_HINT',
      only: /\d/,
      most: 8,
    },
  } satisfies Fields;
  protected readonly frm_resumeback = groupOf(this.fields);
  /** Several companies may have begun with one number. */
  protected readonly found = signal<readonly ApplicationRow[]>([]);
  /** Only a phone can be known to the bank. */
  protected readonly onPhone = signal(false);

  constructor() {
    // Has to come before `clearSession()`, so that the number stored by `AboutYouService.keep` can
    // still fill the form. With nothing stored, the empty object yields no mobile number and the
    // field is left alone.
    const { mobile } = JSON.parse(this.session.getItem('about_you_form_data') ?? '{}') as { mobile?: string };
    if (mobile) this.frm_resumeback.patchValue({ mobile });
    this.common.clearSession();
    // The answer comes later; until then `onPhone` is false and `bio()` does nothing. Case does
    // not matter: "iOS" passes, "web" does not.
    void readDevice().then(({ platform }) => this.onPhone.set(/^(android|ios)$/i.test(platform)));
  }

  /** The field of the other way is emptied, so that the form always asks for one thing. */
  setSelectionType(way: Way): void {
    // Set first, so that whatever asks a field's `when` during the reset and the validation below
    // already gets the new way. The rows found so far belong to the old search and go too.
    this.selectedOption.set(way);
    this.found.set([]);
    this.frm_resumeback.controls[way === 'mobile' ? 'app_ref_num' : 'mobile'].reset();
    this.frm_resumeback.updateValueAndValidity();
  }

  /**
   * An error set with `setErrors` stays until its control is validated again. Without the first
   * line, a number once marked as unknown would keep the form invalid and could not be sent a
   * second time unchanged.
   */
  submit(): void {
    this.frm_resumeback.controls[this.selectedOption()].updateValueAndValidity(); // the bank may know it by now
    if (this.frm_resumeback.invalid) return this.reveal(this.frm_resumeback);
    const { mobile, app_ref_num } = this.frm_resumeback.getRawValue();
    const byMobile = this.selectedOption() === 'mobile';
    const found = byMobile ? this.common.getAppInfoMobile({ mobile }) : this.common.getAppInfoAppRef({ app_ref_num });
    // For a search by reference, a row without a number takes the typed one: "100001" entered
    // gives a row with "100001". For a search by mobile the reference field is empty, so such a
    // row stays without a number and is dropped, as `resume()` could not open it.
    this.requests.send(
      found,
      (all) => {
        // Whoever looks by the number knows it, whether the bank repeats it or not.
        const rows = all.map((row) => ({ ...row, appRefNo: row.appRefNo || app_ref_num })).filter(({ appRefNo }) => appRefNo);
        // The list is only for a real choice: two rows fill it, while one goes straight to
        // `resume()` and none to `showUnknown()`. In these last two cases it is emptied, so that
        // no rows of an earlier search remain.
        this.found.set(rows.length > 1 ? rows : []);
        if (!rows.length) this.showUnknown();
        else if (rows.length === 1) this.resume(rows[0]);
      },
      (failure) => ((failure as Failure).status === 404 ? this.showUnknown() : this.messages.showWarning(failure)),
    );
  }

  /** Looks the application up by the phone in the applicant's hand. */
  async bio(): Promise<void> {
    if (!this.onPhone()) return;
    // Awaited, because the device's id is read from the session right after it.
    await this.common.setDeviceDetails();
    const device_id = this.session.getItem('device_id') ?? '';
    this.requests.send(this.common.getAppInfoDevice({ device_id }), (rows) => this.goOnWith(rows[0]));
  }

  redirectToWelcomeScreen(): void {
    this.common.signOut();
    openStartPage();
  }

  /**
   * Takes the first row only, and the order of the checks matters: a row with both `RIM_ACC` and
   * `CRMEX` gets the success message, since the stage is looked at before the status. A row whose
   * `BIOMETRIC` is not exactly 'true', or an open one without a number, ends here without a
   * message.
   */
  private goOnWith(row: ApplicationRow | undefined): void {
    if (!row) {
      this.session.removeItem('had-application'); // the message offers a new one
      return this.messages.showMessage(Message.bioinitialStageMessage);
    }
    if (row.BIOMETRIC !== 'true') return;
    if (row.STAGE_ID === 'RIM_ACC') return this.messages.showMessage(Message.resumebackSuccessJourneyMessage);
    if (row.STATUS === 'CRMEX') return this.messages.showMessage(Message.crmDialogMessage);
    if (row.appRefNo) this.resume(row);
  }

  /**
   * The default '1' applies only where the row lacks the field; a '0' or an empty text is stored
   * as it came. All three entries are written before the code starts.
   */
  protected resume({ appRefNo, EMAIL_CONFIRMED = '1' }: ApplicationRow): void {
    this.application.setAppRefNumber(appRefNo);
    this.session.setItem('resume-back-email', EMAIL_CONFIRMED);
    this.common.setResumeBackFlow('true');
    void this.codes.start('resume');
  }

  /**
   * Reached both by a reply without usable rows and by a 404, so the applicant sees the same error
   * at the field either way.
   */
  private showUnknown(): void {
    this.frm_resumeback.controls[this.selectedOption()].setErrors({ incorrect: true });
    this.reveal(this.frm_resumeback);
  }
}
