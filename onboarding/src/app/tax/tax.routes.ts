/*
 * Declares the route to the self-certification page: `AuthGuard` decides on entry, the tax texts
 * are resolved first, and the component is loaded on demand.
 */
import type { Routes } from '@angular/router';
import { AuthGuard } from '../core/auth-guard';
import { ScreenId } from '../core/models';
import { texts } from '../core/texts';

export default [
  {
    path: ScreenId.CRS_PERSON,
    title: 'CRSControlPersonetails.PAGE',
    resolve: { texts: texts('tax') },
    canActivate: [AuthGuard],
    loadComponent: async () => (await import('./self-certification/crs-self-certification.component')).CrsSelfCertificationComponent,
  },
] satisfies Routes;
