import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { finalize, forkJoin, type Observable, of, tap } from 'rxjs';
import { FieldsComponent } from '../forms/fields.component';
import { groupOf } from '../forms/fields';
import { injectReveal } from '../forms/reveal';
import { PageHeadingComponent } from '../header/page-heading.component';
import { Journey } from '../journey';
import { injectLoading } from '../loading';
import { ApplicationContext, type BasicDetails } from '../models';
import { NotLoadedComponent } from '../not-loaded.component';
import { Codes } from '../overlays/codes';
import { Requests } from '../requests';
import { AboutYouService } from '../services/about-you-service';
import { APIUrl, format } from '../services/api-url';
import { ChangedForms } from '../services/changed-forms';
import { CommonService } from '../services/common-service';
import { readDevice } from '../services/device-plugins';
import { NetworkService } from '../services/network-service';
import { OtherTabs } from '../services/other-tabs';
import { SessionStorageService } from '../services/session-storage-service';
import { aboutYouFields } from './about-you.fields';
import { CaptchaComponent } from './captcha.component';

const answersKey = 'about-you-answers';

/**
 * Who applies, and for which company. Going on starts the application and proves the e-mail address with a code. A company that the
 * bank knows already proves its mobile number too.
 */
@Component({
  selector: 'onb-about-you',
  imports: [CaptchaComponent, FieldsComponent, MatButton, NotLoadedComponent, PageHeadingComponent, ReactiveFormsModule, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './about-you.component.html',
  styleUrl: '../entry.scss',
})
export class AboutYouComponent {
  private readonly application = inject(AboutYouService);
  private readonly changedForms = inject(ChangedForms);
  private readonly common = inject(CommonService);
  private readonly journey = inject(Journey);
  private readonly network = inject(NetworkService);
  private readonly requests = inject(Requests);
  private readonly codes = inject(Codes);
  private readonly session = inject(SessionStorageService);
  private readonly tabs = inject(OtherTabs);
  private readonly reveal = injectReveal();

  protected readonly fields = aboutYouFields;
  protected readonly frm_aboutyou = groupOf(aboutYouFields, {
    captcha: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly formSubmitted = signal(false);
  /** The phone app vouches for its user, and so does a code that was accepted; a browser does not. */
  protected readonly hideCaptcha = signal(false);
  private readonly change = toSignal(this.frm_aboutyou.events);
  protected readonly showCaptchaMessage = computed(() => {
    this.change();
    return this.formSubmitted() && this.frm_aboutyou.controls.captcha.hasError('required');
  });
  /** What the service knows, so that going on twice neither starts a second application nor saves without need. */
  private known = '';
  /** The present details were confirmed with a code, which nobody has to enter again until they change. */
  private confirmed = false;
  /** An applicant who comes back from a later step finds what was entered. Without it, going on would begin a second application. */
  protected readonly opening = injectLoading(
    () => (this.opened() ? this.application.getAppInfoDetails(this.opened()) : of({ corpcustbasicdtls: undefined })),
    ({ corpcustbasicdtls: saved }) => saved && this.recall(saved),
    'later',
  );

  constructor() {
    void readDevice().then(({ platform }) => platform !== 'web' && this.dropCaptcha());
    this.keepAnswers();
    this.opening.load();
    // What was corrected in another tab must not go back with the next correction here.
    this.tabs
      .toldOf('about-you')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.opening.load());
  }

  continue(): void {
    this.formSubmitted.set(true);
    if (this.frm_aboutyou.invalid) return this.reveal(this.frm_aboutyou);
    const details = this.details();
    if (this.known === JSON.stringify(details)) return this.goOn();

    this.requests.send(this.save(details), () => {
      this.known = JSON.stringify(details);
      this.confirmed = false;
      if (this.opened()) this.letGo();
      this.goOn();
    });
  }

  private goOn(): void {
    if (this.confirmed) this.journey.next();
    else void this.codes.start(this.journey.context() === ApplicationContext.ETB ? 'existingCustomer' : 'eligibility');
  }

  private save(details: BasicDetails): Observable<unknown> {
    const known = JSON.parse(this.known || '{}') as Partial<BasicDetails>;
    // The rest may have been corrected in another tab, where the answer is still awaited.
    const isCorrected = ([field, value]: [string, unknown]) => value !== known[field as keyof BasicDetails];
    const corrected: Partial<BasicDetails> = Object.fromEntries(Object.entries(details).filter(isCorrected));
    // Until the answer comes, the bank may have either. So whoever takes a correction back sends that, too.
    this.known = JSON.stringify(Object.fromEntries(Object.entries(known).filter(([field]) => !(field in corrected))));
    const opened = this.opened();
    if (!opened) return this.application.createApplication(details).pipe(tap(({ context }) => this.common.setCurrentContext(context)));
    const saved = this.network.call(format(APIUrl.Common.BASIC_DETAILS, opened), 'PUT', {}, { corpcustbasicdtls: corrected });
    // Somebody else may apply now, who has not signed the account's form yet.
    const marked = corrected.name ? this.changedForms.add('account') : of(null);
    // Without an answer the bank may have acted all the same.
    return forkJoin([saved, marked]).pipe(finalize(() => this.tabs.tell()));
  }

  private details(): BasicDetails {
    const { name, mobile, email, company_name, trade_license_number } = this.frm_aboutyou.getRawValue();
    return { name: name.trim(), mobile, email, companyName: company_name.trim(), tradeLicenseNumber: trade_license_number };
  }

  /** Until a code opens the application, only this tab of the browser can hold what was entered, for a reload. */
  private keepAnswers(): void {
    const controls = Object.entries<FormControl<string>>(this.frm_aboutyou.controls).filter(([name]) => name !== 'captcha');
    const kept = JSON.parse(this.session.getItem(answersKey) ?? '{}') as Record<string, string | undefined>;
    for (const [name, control] of controls) {
      if (kept[name] === undefined) continue;
      control.setValue(kept[name]);
      control.markAsDirty();
    }
    this.frm_aboutyou.valueChanges.pipe(takeUntilDestroyed()).subscribe(() => {
      const entered = controls.filter(([, { dirty }]) => dirty).map(([name, { value }]) => [name, value]);
      this.session.setItem(answersKey, JSON.stringify(Object.fromEntries(entered)));
    });
    inject(DestroyRef).onDestroy(() => this.common.getAuthToken() && this.session.removeItem(answersKey));
  }

  /** The bank has what was entered, and gives it back after a reload. */
  private letGo(): void {
    this.frm_aboutyou.markAsPristine();
    this.session.removeItem(answersKey);
  }

  /** The application that a code has opened, maybe while this screen stands; before that only a new one can be started. */
  private opened = () => this.common.getAuthToken() && this.application.getAppRefNumber();

  private recall({ name, mobile, email, companyName, tradeLicenseNumber }: Partial<BasicDetails>): void {
    this.dropCaptcha(); // a robot would not have come past the code
    this.known = JSON.stringify({ name, mobile, email, companyName, tradeLicenseNumber });
    this.confirmed = true;
    const details = { name, mobile, email, company_name: companyName, trade_license_number: tradeLicenseNumber };
    const untouched = Object.entries(details).filter(([field]) => this.frm_aboutyou.get(field)!.pristine);
    this.frm_aboutyou.patchValue(Object.fromEntries(untouched));
  }

  private dropCaptcha(): void {
    this.hideCaptcha.set(true);
    this.frm_aboutyou.controls.captcha.disable();
  }
}
