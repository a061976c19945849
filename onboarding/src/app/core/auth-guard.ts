import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { catchError, map, of } from 'rxjs';
import { formChanged, Message, ScreenId } from './models';
import { AboutYouService } from './services/about-you-service';
import { ChangedForms } from './services/changed-forms';
import { DocumentSubmissionService } from './services/document-submission-service';
import { MessageService } from './services/message-service';
import { OtpService } from './services/otp-service';
import { SessionStorageService } from './services/session-storage-service';

/** Whether a code has opened an application here. One that was only looked up has a number, too, but no token. */
const hasApplication = () => !!inject(AboutYouService).getAppRefNumber() && !!inject(SessionStorageService).getItem('auth-token');
/** Whether an application was opened here and is closed again. It counts until the applicant asks for a new one. */
const hadApplication = () => !!inject(SessionStorageService).getItem('had-application');
const open = (screen: string) => inject(Router).parseUrl(`/${screen}`);

/** For routes that make sense only with an application. */
export const AuthGuard: CanActivateFn = () => hasApplication() || open(hadApplication() ? ScreenId.RESUME_BACK : ScreenId.BASIC_DETAILS);

/** For the first questions: answered again on the way back, they would begin a second application. */
export const FirstGuard: CanActivateFn = () => hasApplication() || !hadApplication() || open(ScreenId.RESUME_BACK);

/** Back in the browser first closes what lies over the screen, a document or the window for a code, and leaves the screen below it. */
export const OverlayGuard: CanActivateFn = () => {
  const [otp, documents] = [inject(OtpService), inject(DocumentSubmissionService)];
  const isOver = otp.getOtpModelStatus() || !!documents.openDocumentPreview();
  if (!isOver || inject(Router).currentNavigation()?.trigger === 'imperative') return true;
  otp.setOtpOpen(false);
  documents.setOpenDocumentPreview('');
  return false;
};

/** For screens after the signature: an applicant who has changed answers since, and maybe stopped midway, signs for them first. */
export const SignedGuard: CanActivateFn = () => {
  const [messages, router] = [inject(MessageService), inject(Router)];
  return inject(ChangedForms)
    .firstSinceSigned()
    .pipe(
      map((screen) => {
        if (!screen) return true;
        messages.showMessage(screen === 'DTC' ? Message.unsignedAnswers : formChanged(screen));
        return router.parseUrl(`/${ScreenId[screen]}`);
      }),
      catchError(() => of(true)), // the screen itself says what is wrong
    );
};
