import { computed, inject, Injectable, signal } from '@angular/core';
import { catchError, forkJoin, from, map, type Observable, of, switchMap, tap } from 'rxjs';
import { screensOf } from '../journey';
import { ApplicationContext, type CodeSent, type ScreenKey, type Summary, type VerificationChannel } from '../models';
import { AboutYouService } from './about-you-service';
import { APIUrl, format } from './api-url';
import { CommonService } from './common-service';
import { MessageService } from './message-service';
import { NetworkService } from './network-service';
import { SessionStorageService } from './session-storage-service';

interface OtpChannel {
  /** The phone number or e-mail address that the code went to. */
  verificationChannelId: string;
  verificationChannel: VerificationChannel;
}

/** One-time codes: the popup takes them, the bank's service checks them and counts the attempts. */
@Injectable({ providedIn: 'root' })
export class OtpService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);
  private readonly common = inject(CommonService);
  private readonly session = inject(SessionStorageService);
  private readonly messages = inject(MessageService);
  private readonly opening = signal<{ accepted: () => void; channel: OtpChannel } | undefined>(undefined);

  /** True while the popup is open. */
  readonly getOtpModelStatus = computed(() => !!this.opening());
  readonly getOtpData = computed(() => this.opening()?.channel);

  /** Opens the popup for a code that is on its way; `accepted` runs once, after the right code. */
  openOTP(accepted: () => void, channel: OtpChannel): void {
    this.opening.set({ accepted, channel });
  }

  setOtpOpen(open: boolean): void {
    this.opening.update((opening) => (open ? opening : undefined));
  }

  /** Has the service send a code, the first or a new one. */
  resendOtp(mode: 'SMS' | 'email', reference: string): Observable<CodeSent> {
    return this.network.call(format(APIUrl.Common.SEND_OTP, reference), 'POST', {}, { mode });
  }

  /** A refused code fails with the attempts that are left: `error.attemptsLeft`. */
  verify(code: string): Observable<void> {
    const appRefNo = this.application.getAppRefNumber();
    return from(this.common.setDeviceDetails()).pipe(
      switchMap(() => {
        const deviceId = this.session.getItem('device_id') ?? '';
        return this.common.requestAuthToken({ appRefNo, otp: code, deviceId });
      }),
      tap(({ token }) => this.common.setAuthToken(token)),
      switchMap(() => this.load(appRefNo)),
      tap(() => this.finish()),
    );
  }

  /** With the code accepted, the service tells whose application this is and where it stands. */
  private load(reference: string): Observable<void> {
    return forkJoin([this.application.getAppInfoDetails(reference), this.application.getSummary(reference)]).pipe(
      map(([{ corpcustbasicdtls: details = {} }, { corpcustsummary: summary }]) => {
        this.application.keep(reference, details);
        const context = details.context ?? ApplicationContext.NTB;
        this.common.setCurrentContext(context);
        this.common.setResumeBackUrl(summary?.currentStage ?? stepOf(context, summary?.currentStageSl));
      }),
      catchError((failure) => of(this.messages.showWarning(failure))),
    );
  }

  private finish(): void {
    const opening = this.opening();
    this.setOtpOpen(false);
    opening?.accepted();
  }
}

/** Where the service only counts the steps, from 1. Whoever has proved who they are can always go on, if need be from the start. */
function stepOf(context: ApplicationContext, place?: Summary['currentStageSl']): ScreenKey {
  const steps = screensOf(context);
  return steps[Number.parseInt(`${place}`, 10) - 1] ?? steps[0];
}
