/*
 * Runs the one-time code step for each flow: it sends a code, opens the entry popup, confirms, and
 * then does what the flow asks for. `start` takes a channel, a confirmation and a follow-up from
 * `steps`, and goes no further when `send` yields nothing. The follow-up travels as a callback
 * through the OTP service, so it runs after `confirm` has finished. Follow-ups either open a
 * screen, show a message or, for a new customer number, make a chain of service calls in a fixed
 * order.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  AppRefNoRequest,
  type CodeFlow,
  type CodeSent,
  EventLog,
  formChanged,
  Message,
  type PopupRecord,
  ScreenId,
  type ScreenKey,
  VerificationChannel,
  verifyConfirmation,
} from '../models';
import { AboutYouService } from '../services/about-you-service';
import { ChangedForms } from '../services/changed-forms';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import type { Failure } from '../services/network-service';
import { OtpService } from '../services/otp-service';
import { SessionStorageService } from '../services/session-storage-service';
import { SpinnerService } from '../services/spinner-service';
import { attemptsLeft } from './attempts-left';

interface Steps {
  channel: VerificationChannel;
  confirmation: PopupRecord;
  then: () => void | Promise<void>;
}

const { MOBILE, EMAIL } = VerificationChannel;
const { OTPverification, OTPverificationKfs, Emailverification } = verifyConfirmation;

/** Screens and popups that need a one-time code only name what should follow it. */
@Injectable({ providedIn: 'root' })
export class Codes {
  private readonly application = inject(AboutYouService);
  private readonly changedForms = inject(ChangedForms);
  private readonly common = inject(CommonService);
  private readonly utils = inject(CommonUtilsService);
  private readonly messages = inject(MessageService);
  private readonly otp = inject(OtpService);
  private readonly session = inject(SessionStorageService);
  private readonly spinner = inject(SpinnerService);

  /** Has a code sent, lets the applicant enter it, says that it was right, and goes on. */
  async start(flow: CodeFlow): Promise<void> {
    const { channel, confirmation, then } = this.steps(flow);
    const sent = await this.send(channel);
    if (!sent) return;
    // The follow-up waits for the promise of `confirm`, so no screen or message of the next step
    // appears while the confirmation is still on show.
    this.otp.openOTP(() => void this.confirm(confirmation).then(then), {
      verificationChannel: channel,
      verificationChannelId: (channel === EMAIL ? sent.email : sent.mobile) ?? '',
    });
  }

  private steps(flow: CodeFlow): Steps {
    const phone = (then: Steps['then'], confirmation: PopupRecord = OTPverification) => ({ channel: MOBILE, confirmation, then });
    const email = (then: Steps['then']) => ({ channel: EMAIL, confirmation: Emailverification, then });
    const open = (screen: ScreenKey | undefined) => () => this.open(screen);
    const show = (message: PopupRecord) => () => this.messages.showMessage(message);
    // Each entry is a function, so only the chosen flow is built. For `resume`, `needsEmailToo` is
    // therefore read when the flow starts, whereas the back URLs are read only once the code has
    // been confirmed.
    const steps: Record<CodeFlow, () => Steps> = {
      eligibility: () => email(open('ELIG')),
      resume: () => phone(this.needsEmailToo() ? show(Message.otpConfirmMessageSentSucessMessageResumeBack) : () => this.resume()),
      resumeEmail: () => email(() => this.resume()),
      customerNumber: () => email(() => this.createCustomerNumber()),
      register: () => email(open('QOVA_DIR_FORM')),
      existingCustomer: () => phone(show(Message.otpConfirmMessageSentSucessMessageETB)),
      existingCustomerEmail: () => email(() => this.open(this.common.getETBBackUrl())),
      keyFacts: () => phone(open('AOCHKLIST'), OTPverificationKfs),
    };
    return steps[flow]();
  }

  private needsEmailToo(): boolean {
    // Only the stored text '0' asks for the email step too; a missing item or any other text
    // resumes directly.
    return this.session.getItem('resume-back-email') === '0';
  }

  private async send(channel: VerificationChannel): Promise<Partial<CodeSent> | undefined> {
    this.spinner.show();
    try {
      if (channel === EMAIL) this.common.requestAuditLog(EventLog.Email_Otp_Requested, this.common.getAuditScreenName());
      const sent = await firstValueFrom(this.otp.resendOtp(channel === EMAIL ? 'email' : 'SMS', this.application.getAppRefNumber()));
      // An empty answer becomes an object, because `start` takes undefined for a failure and would
      // not open the popup. Without an address in the answer, the popup simply gets none to show.
      return sent ?? {}; // it is on its way, wherever it went
    } catch (failure) {
      // Only a count of exactly 0 means the limit. When the failure tells no count, it is shown as
      // an ordinary warning.
      if (attemptsLeft(failure as Failure) === 0) this.messages.showMessage(Message.OTPLimitExceed);
      else this.messages.showWarning(failure);
      return undefined;
    } finally {
      this.spinner.hide();
    }
  }

  /**
   * Shows the confirmation for three seconds (3000 ms) and resolves after hiding it, which is what
   * holds back the follow-up in `start`.
   */
  private async confirm(confirmation: PopupRecord): Promise<void> {
    this.messages.showVerifyConfirmation(confirmation);
    await new Promise((done) => setTimeout(done, 3000));
    this.messages.showVerifyConfirmation(false);
  }

  private resume(): void {
    this.open(this.common.getResumeBackUrl());
  }

  private open(screen: ScreenKey | undefined): void {
    if (screen) this.utils.navigateToPage(ScreenId[screen]);
  }

  private async createCustomerNumber(): Promise<void> {
    const request = new AppRefNoRequest();
    request.appRefNo = this.application.getAppRefNumber();
    // Leaves before the spinner is shown, so without a reference number nothing is asked and
    // nothing appears.
    if (!request.appRefNo) return;
    this.spinner.show();
    try {
      // Another window may have corrected a form since the code was asked for.
      const changed = await firstValueFrom(this.changedForms.first());
      // Returning here skips the signing and the number, so neither is done on forms that have
      // changed; the spinner is still hidden by `finally`.
      if (changed) return this.messages.showMessage(formChanged(changed));
      // Signing, creating the number and asking for the next screen are awaited one by one. A
      // failure in one keeps the later ones from being sent and ends in the warning below.
      await firstValueFrom(this.changedForms.sign());
      await firstValueFrom(this.common.generateRIMNumber(request));
      const next = await firstValueFrom(this.common.getScreenAfterRIMNumber(request));
      this.messages.showMessage(next === 'ACCOUNT_NUMBER' ? Message.accountReady : Message.DTCotpEmailNTBToQOVADirect);
    } catch (failure) {
      this.messages.showWarning(failure);
    } finally {
      this.spinner.hide();
    }
  }
}
