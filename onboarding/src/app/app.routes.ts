import type { Routes } from '@angular/router';
import { closedSteps, JOURNEY } from './core/journey';
import { ScreenId, type ScreenKey } from './core/models';

/** Whoever resumes at a step that is still closed goes on with the next one. */
const openStep = (closed: ScreenKey): ScreenKey => {
  const ahead = JOURNEY.slice(JOURNEY.findIndex(({ screen }) => screen === closed));
  return ahead.find(({ screen }) => !closedSteps.includes(screen))!.screen;
};

/**
 * Each folder lists its screens under their `ScreenId` paths; the first folder that knows a path has it.
 * A route's `title` is a text key: the header shows it, and the browser's tab.
 */
export const routes: Routes = [
  { path: '', loadChildren: () => import('./core/core.routes') },
  { path: '', loadChildren: () => import('./documents/documents.routes') },
  { path: '', loadChildren: () => import('./id-capture/id-capture.routes') },
  { path: '', loadChildren: () => import('./account-opening/account-opening.routes') },
  { path: '', loadChildren: () => import('./kyc/kyc.routes') },
  { path: '', loadChildren: () => import('./tax/tax.routes') },
  ...closedSteps.map((screen) => ({ path: ScreenId[screen], redirectTo: `/${ScreenId[openStep(screen)]}` })),
  { path: '**', redirectTo: '' },
];
