import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Journey } from '../journey';
import { ScreenId, type ScreenKey } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';

/** One way back for both headings: to the screen that opened this one (`?fromPage=`), else one step back on the road. */
@Injectable({ providedIn: 'root' })
export class GoBack {
  private readonly router = inject(Router);
  private readonly journey = inject(Journey);
  private readonly utils = inject(CommonUtilsService);

  backPressed(): void {
    const fromPage: string = this.router.routerState.snapshot.root.queryParams['fromPage'] ?? '';
    const opener = ScreenId[fromPage as ScreenKey] ?? Object.values(ScreenId).find((path) => path === fromPage.replace(/^\//, ''));
    if (opener) this.utils.navigateToPage(opener);
    else this.journey.back();
  }
}
