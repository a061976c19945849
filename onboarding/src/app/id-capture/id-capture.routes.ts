/*
 * Maps the screens of the capture and the forms after it to components that load only when their
 * route is opened. Two groups share the empty path, so the router tries the first and goes on to
 * the second when no child there matches. The first puts every capture behind AuthGuard and
 * resolves texts and picked files before a screen shows. The second resolves the capture texts for
 * all its children and leaves the guards to each route.
 */
import type { Routes } from '@angular/router';
import { AuthGuard, SignedGuard } from '../core/auth-guard';
import { backTo } from '../core/header/back-to';
import { ScreenId } from '../core/models';
import { pickedFiles } from '../core/services/picked-files';
import { texts } from '../core/texts';

/** What the phone takes itself. */
const captures: Routes = [
  {
    path: ScreenId.TRADE_LICENSE_MOBILE,
    title: 'DocumentSubmission.TRADE_LICENSE',
    canActivate: [backTo('TRADE_LICENSE')],
    loadComponent: async () => (await import('./trade-licence/trade-license-mobile.component')).TradeLicenseMobileComponent,
  },
  {
    path: ScreenId.EMIRATES_ID_MOBILE,
    title: 'DocumentSubmission.EMIRATES_ID',
    canActivate: [backTo('EMIRATES_ID')],
    loadComponent: async () => (await import('./mobile-doc-emirate/emirates-id-mobile.component')).EmiratesIdMobileComponent,
  },
  {
    path: ScreenId.NFC_READINGINPROCESS,
    title: 'Chip.SCREEN',
    canActivate: [backTo('EMIRATES_ID')],
    loadComponent: async () => (await import('./emirates-id-frontpage/chip-reading.component')).ChipReadingComponent,
  },
  {
    path: 'id-card/pick',
    title: 'DocumentSubmission.EMIRATES_ID',
    canActivate: [backTo('EMIRATES_ID')],
    // A class of the same name is loaded for 'emirates-id' below, and only the import path tells
    // them apart: this one picks files for both sides, the other is a bare frame around a router
    // outlet.
    loadComponent: async () => (await import('./id-card-upload/emirates-id.component')).EmiratesIdComponent,
  },
  {
    path: 'emirates-id',
    loadComponent: async () => (await import('./emirates-id-frontpage/emirates-id.component')).EmiratesIdComponent,
    // The children show inside the outlet of the frame above. Their list is a default export,
    // hence the .default.
    loadChildren: async () => (await import('./emirates-id-frontpage/emirates-id-frontpage.routes')).default,
  },
];

export default [
  {
    path: '',
    canActivate: [AuthGuard],
    // A phone that is short of memory closes the app while its camera is open.
    resolve: { texts: texts('id-capture'), documents: texts('documents'), files: pickedFiles },
    children: captures,
  },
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
        canActivate: [AuthGuard, SignedGuard],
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
