/*
 * Offers the account-opening form as one guarded route, with its own texts and the tax texts
 * resolved before the lazily loaded screen appears.
 */
import type { Routes } from '@angular/router';
import { AuthGuard } from '../core/auth-guard';
import { ScreenId } from '../core/models';
import { texts } from '../core/texts';

export default [
  {
    path: ScreenId.ACC_OPEN,
    title: 'AccountInformation.PAGE',
    canActivate: [AuthGuard],
    resolve: { texts: texts('account-opening'), tax: texts('tax') },
    loadComponent: async () => (await import('./acc-opening-form.component')).AccOpeningFormComponent,
  },
] satisfies Routes;
