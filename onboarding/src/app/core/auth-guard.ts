import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { ScreenId } from './models';
import { AboutYouService } from './services/about-you-service';
import { SessionStorageService } from './services/session-storage-service';

const hasApplication = () => !!inject(AboutYouService).getAppRefNumber();
/** One was opened here and is closed again. Only the landing page makes room for a new one. */
const hadApplication = () => !!inject(SessionStorageService).getItem('had-application');
const open = (screen: string) => inject(Router).parseUrl(`/${screen}`);

/** For routes that make sense only with an application. */
export const AuthGuard: CanActivateFn = () => hasApplication() || open(hadApplication() ? ScreenId.RESUME_BACK : ScreenId.BASIC_DETAILS);

/** For the first questions: answered again on the way back, they would begin a second application. */
export const FirstGuard: CanActivateFn = () => hasApplication() || !hadApplication() || open(ScreenId.RESUME_BACK);
