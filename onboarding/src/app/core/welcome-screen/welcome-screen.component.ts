/*
 * Greets for three seconds and then opens the screen that was asked for in local storage. The
 * constructor also clears what an earlier application left in the document service, before any
 * upload page can read it. The request works once: it is read, then overwritten.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenId } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';
import { DocumentSubmissionService } from '../services/document-submission-service';
import { SessionStorageService } from '../services/session-storage-service';

/** What the phone app's login page asked for. It shares this storage, so the key is read and written as it stands. */
const request = 'navigateToBBD';
/**
 * Looked up by the exact text: "1" resumes and "2" registers, while "01", an empty text or a
 * missing entry finds nothing and gives the landing page.
 */
const screens: Readonly<Record<string, string>> = { '1': ScreenId.RESUME_BACK, '2': ScreenId.REGISTER_QOVA_DIRECT };

@Component({
  selector: 'onb-welcome-screen',
  imports: [TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h1>{{ 'WELCOME_PAGE' | translate }}</h1>
    <img src="assets/img/welcome.svg" alt="" />
  `,
  styleUrl: './welcome-screen.component.scss',
})
export class WelcomeScreenComponent {
  private readonly utils = inject(CommonUtilsService);

  constructor() {
    inject(SessionStorageService).setItem('welcome-screen', 'true');
    const documents = inject(DocumentSubmissionService);
    documents.tlUploadFailedCount = 0;
    documents.eidUploadFailedCount = 0;
    documents.passportUploadFailedCount = 0;
    documents.secondPassportUploadFailedCount = 0;
    documents.visaUploadFailedCount = 0;
    documents.selfieTimeFailedCount = 0;
    documents.setNorBlocInfo({});

    const timer = setTimeout(() => this.goOn(), 3000);
    // Whoever leaves before the time is up must not be pulled to another screen afterwards.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }

  private goOn(): void {
    this.utils.navigateToPage(screens[localStorage.getItem(request) ?? ''] ?? ScreenId.LANDING_PAGE);
    localStorage.setItem(request, '0');
  }
}
