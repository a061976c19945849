/*
 * Takes the digits of a one-time code, has them checked as soon as they are complete, and reacts
 * to a refusal. New OTP data from the service resets the popup through an effect. From there
 * `onOtpChangeNew` leads to `verifyNew`, and a failure to `refuse`, which lets the applicant try
 * again, asks for a new code or ends the attempts. The `checking` signal allows one check at a
 * time, and the countdown decides whether a code may still be checked.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '../controls/icon.component';
import { latinDigits } from '../../../../../platform/numbers';
import { CreateCrmReason, Message, VerificationChannel } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { DocumentSubmissionService } from '../services/document-submission-service';
import { MessageService } from '../services/message-service';
import type { Failure } from '../services/network-service';
import { OtpService } from '../services/otp-service';
import { SpinnerService } from '../services/spinner-service';
import { attemptsLeft, isUsedUp } from './attempts-left';
import { Countdown } from './countdown';
import { ShownDirective } from './shown.directive';

const codeLength = 4;
/**
 * Both lifetimes are in seconds: 120 for the code the popup opens with, 180 for one asked for
 * here.
 */
const firstCode = 120;
const newCode = 180;

/** Takes a one-time code. The bank's service checks it and counts the attempts; here they are only shown. */
@Component({
  selector: 'app-otp',
  imports: [IconComponent, ShownDirective, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './otp.component.html',
  styleUrl: './otp.component.scss',
})
export class OtpNewComponent {
  private readonly application = inject(AboutYouService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly messages = inject(MessageService);
  private readonly spinner = inject(SpinnerService);
  protected readonly otp = inject(OtpService);

  protected readonly boxes = [...Array(codeLength).keys()];
  protected readonly countdown = new Countdown();
  protected readonly otpValue = signal('');
  protected readonly checking = signal(false);
  protected readonly showIncorrectCode = signal(false);
  protected readonly showResendContent = signal(false);
  protected readonly attemptCounter = signal<number | undefined>(undefined);
  /**
   * Four digits are not enough once the time is over, so an expired code is not sent by typing.
   */
  protected readonly complete = computed(() => this.otpValue().length === codeLength && !this.countdown.over());
  private readonly byPhone = computed(() => this.otp.getOtpData()?.verificationChannel === VerificationChannel.MOBILE);
  protected readonly screenTitle = computed(() => (this.byPhone() ? 'OTPScreen.VERIFY_PHONE' : 'OTPScreen.VERIFY_EMAIL'));

  constructor() {
    effect(() => {
      // Untracked, so that only a change of the OTP data resets the popup and nothing read while
      // resetting can trigger it again.
      if (this.otp.getOtpData()) untracked(() => this.expectCode(firstCode));
      else this.countdown.stop();
    });
  }

  protected onOtpChangeNew(field: HTMLInputElement): void {
    // A fifth digit can arrive before the field is drawn as locked. It must not cost an attempt.
    if (this.checking()) {
      // Puts the digits under check back, so the field keeps showing what was sent.
      field.value = this.otpValue();
      return;
    }
    // Digits are made Latin before the filter, because \D would drop Arabic ones. A pasted
    // '12-345' becomes '12345' and is then cut to '1234'.
    field.value = latinDigits(field.value).replace(/\D/g, '').slice(0, codeLength);
    this.otpValue.set(field.value);
    if (this.complete()) this.verifyNew();
  }

  protected verifyNew(): void {
    if (this.checking()) return;
    this.checking.set(true);
    // The clock rests during the check, so a code cannot run out while its answer is awaited.
    this.countdown.stop();
    this.otp
      .verify(this.otpValue())
      .subscribe({ complete: () => this.checking.set(false), error: (failure: Failure) => this.refuse(failure) });
  }

  protected resendOtpNew(): void {
    this.showResendContent.set(true);
  }

  protected getBacktoOTPScreen(): void {
    this.spinner.show();
    this.otp.resendOtp(this.byPhone() ? 'SMS' : 'email', this.application.getAppRefNumber()).subscribe({
      next: () => {
        this.spinner.hide();
        this.expectCode(newCode);
      },
      // Any failure closes the popup, whichever message follows; only a count of 0 is reported as
      // the limit.
      error: (failure: Failure) => {
        this.spinner.hide();
        this.otp.setOtpOpen(false);
        this.messages.showMessage(attemptsLeft(failure) === 0 ? Message.OTPLimitExceed : Message.apiCallIssue);
      },
    });
  }

  private expectCode(seconds: number): void {
    this.otpValue.set('');
    this.checking.set(false);
    this.showIncorrectCode.set(false);
    this.showResendContent.set(false);
    this.attemptCounter.set(undefined);
    this.countdown.start(seconds);
  }

  /**
   * The order matters: no attempts left ends everything, even for a code that is used up. A
   * used-up code sets the countdown to 0, so `complete` stays false until a new code is expected.
   */
  private refuse(failure: Failure): void {
    const left = attemptsLeft(failure);
    this.checking.set(false);
    if (left === 0) return this.endAttempts();
    // The code may even have been right, and only the answer got lost: no other try can help, but a new code does.
    if (isUsedUp(failure)) return this.countdown.start(0);
    // Without an argument the countdown goes on from where the check stopped it: with 75 seconds
    // left before the check, 75 are left after it.
    this.countdown.start();
    if (left === undefined) return this.messages.showWarning(failure); // the digits stay, for another try
    // Only a refusal with a count is treated as a wrong code, so only then are the digits cleared
    // for a fresh entry.
    this.attemptCounter.set(left);
    this.showIncorrectCode.set(true);
    this.otpValue.set('');
  }

  private endAttempts(): void {
    // Called while the popup is still open, because the request takes its reason from the channel
    // in the OTP data.
    this.CreateCrmlead();
    this.otp.setOtpOpen(false);
    this.messages.showMessage(Message.OTPLimitExceed);
  }

  /** The bank's staff may call an applicant who got stuck here. */
  private CreateCrmlead(): void {
    const { WRONG_OTP_SMS, WRONG_OTP_MAIL } = CreateCrmReason;
    const request = { key1: this.application.getAppRefNumber(), key2: this.byPhone() ? WRONG_OTP_SMS : WRONG_OTP_MAIL };
    // A failure is swallowed on purpose: the applicant sees the limit message either way.
    this.documents.createCaseForUploadAttempts(request).subscribe({ error: () => undefined });
  }
}
