/*
 * Routes the company form and the individual form, both behind `AuthGuard` and with the `kyc`
 * texts resolved on their shared parent. The parent's empty path adds no segment to the address.
 */
import type { Routes } from '@angular/router';
import { AuthGuard } from '../core/auth-guard';
import { ScreenId } from '../core/models';
import { texts } from '../core/texts';

export default [
  {
    path: '',
    resolve: { texts: texts('kyc') },
    canActivateChild: [AuthGuard],
    children: [
      {
        path: ScreenId.KYC_ENTITY,
        title: 'KycEntityForm.TITLE',
        // The import sits inside the function, so the form's code is fetched when the route is
        // first needed.
        loadComponent: async () => (await import('./company/kyc-form-body.component')).KycFormBodyComponent,
      },
      {
        path: ScreenId.KYC_INDIVIDUAL,
        title: 'KycFormIndividual.TITLE',
        loadComponent: async () => (await import('./individual/kycform-individual.component')).KycformIndividualComponent,
      },
    ],
  },
] satisfies Routes;
