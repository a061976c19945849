import type { Routes } from '@angular/router';
import { OverlayGuard } from './core/auth-guard';

/**
 * Each folder lists its screens under their `ScreenId` paths; the first folder that knows a path has it.
 * A route's `title` is a text key: the header shows it, and the browser's tab.
 */
const screens: Routes = [
  { path: '', loadChildren: () => import('./core/core.routes') },
  { path: '', loadChildren: () => import('./documents/documents.routes') },
  { path: '', loadChildren: () => import('./id-capture/id-capture.routes') },
  { path: '', loadChildren: () => import('./account-opening/account-opening.routes') },
  { path: '', loadChildren: () => import('./kyc/kyc.routes') },
  { path: '', loadChildren: () => import('./tax/tax.routes') },
];

export const routes: Routes = [
  { path: '', canActivateChild: [OverlayGuard], children: screens },
  { path: '**', redirectTo: '' },
];
