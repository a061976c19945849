import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { ScreenId } from './models';
import { AboutYouService } from './services/about-you-service';

/** For routes that make sense only with an application: without one, the applicant starts with the first questions. */
export const AuthGuard: CanActivateFn = () =>
  !!inject(AboutYouService).getAppRefNumber() || inject(Router).createUrlTree(['/', ...ScreenId.BASIC_DETAILS.split('/')]);
