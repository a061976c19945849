import type { Routes } from '@angular/router';
import { AuthGuard } from '../core/auth-guard';
import { ScreenId } from '../core/models';
import { texts } from '../core/texts';

export default [
  {
    path: '',
    resolve: { texts: texts('id-capture') },
    children: [
      {
        path: ScreenId.DTC,
        title: 'DigitalTermsConditions.TITLE',
        canActivate: [AuthGuard],
        resolve: { documents: texts('documents') }, // the signature is given like a document
        loadComponent: async () =>
          (await import('./digital-terms-conditions/digital-terms-conditions.component')).DigitalTermsConditionsComponent,
      },
      {
        path: ScreenId.QOVA_DIR_FORM,
        title: 'DirectForm.TITLE',
        canActivate: [AuthGuard],
        loadComponent: async () => (await import('./qova-direct/qova-direct.component')).QovaDirectComponent,
      },
      {
        path: ScreenId.REGISTER_QOVA_DIRECT,
        title: 'RegisterQovaDirect.TITLE',
        loadComponent: async () => (await import('./register-qova-direct/register-qova-direct.component')).RegisterQovaDirectComponent,
      },
    ],
  },
] satisfies Routes;
