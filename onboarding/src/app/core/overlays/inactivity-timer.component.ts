import { ChangeDetectionStrategy, Component, DestroyRef, DOCUMENT, inject } from '@angular/core';
import { environment } from '../environment';
import { Journey } from '../journey';
import { ScreenId, verifyConfirmation } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { MessageService } from '../services/message-service';
import { OtpService } from '../services/otp-service';

const signs = ['keyup', 'click', 'wheel', 'mousemove'] as const;
/** Milliseconds. */
const pause = { service: 300_000, tabs: 1000 };
/** When this browser was last used for an application, and for which. */
const lastUse = 'last-use';

/** Ends the session of an applicant who has walked away, wherever in the app that was. */
@Component({ selector: 'inactivity-timer', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
export class InactivityTimerComponent {
  private readonly application = inject(AboutYouService);
  private readonly common = inject(CommonService);
  private readonly journey = inject(Journey);
  private readonly messages = inject(MessageService);
  private readonly otp = inject(OtpService);
  private readonly utils = inject(CommonUtilsService);
  private last = Date.now();
  private told = Date.now();
  private noted = 0;

  constructor() {
    const page = inject(DOCUMENT);
    const reset = () => this.resetTimerfn();
    signs.forEach((sign) => page.addEventListener(sign, reset, { capture: true, passive: true }));
    const timer = setInterval(() => this.check(), 1000);
    inject(DestroyRef).onDestroy(() => {
      clearInterval(timer);
      signs.forEach((sign) => page.removeEventListener(sign, reset, { capture: true }));
    });
  }

  /** A phone that slept has run no timer: its first touch must not revive a session that is long over. */
  private resetTimerfn(): void {
    this.check();
    this.last = Date.now();
    if (this.last - this.told > pause.service && this.common.getAuthToken()) this.tellService();
    if (this.last - this.noted > pause.tabs) this.tellTabs();
  }

  /** The service ends a session in which nothing is asked, but somebody may read or type for long. */
  private tellService(): void {
    this.told = this.last;
    this.application.getSummary(this.application.getAppRefNumber()).subscribe({ error: () => undefined });
  }

  private tellTabs(): void {
    this.noted = this.last;
    localStorage.setItem(lastUse, `${this.last} ${this.application.getAppRefNumber()}`);
  }

  /** Tabs with one application share its session: one that was left open must not end it for the one in use. */
  private lastInAnyTab(): number {
    const [time, application] = (localStorage.getItem(lastUse) ?? '').split(' ');
    return application === this.application.getAppRefNumber() ? Math.max(this.last, Number(time)) : this.last;
  }

  private check(): void {
    if (Date.now() - this.lastInAnyTab() < environment.inActiveSessionTime * 1000) return;
    this.last = Date.now();
    this.common.signOut();
    const screen = this.journey.current();
    if (screen && screen !== 'LANDING_PAGE') this.leave();
  }

  private leave(): void {
    this.otp.setOtpOpen(false);
    this.messages.showMessage(false);
    this.messages.showVerifyConfirmation(verifyConfirmation.SessionTimeout);
    this.utils.navigateToPage(ScreenId.LANDING_PAGE);
  }
}
