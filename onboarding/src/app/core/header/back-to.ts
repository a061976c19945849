import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { ScreenId, type ScreenKey } from '../models';

/** For a screen beside the road: "back" opens `screen`, unless the link to it named another. */
export const backTo =
  (screen: ScreenKey): CanActivateFn =>
  ({ queryParams }, { url }) =>
    !!queryParams['fromPage'] ||
    inject(Router).createUrlTree([url.split('?')[0]], { queryParams: { ...queryParams, fromPage: ScreenId[screen] } });
