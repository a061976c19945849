/*
 * Builds the child routes of the card's capture: its entry, the scan of either side, the selfie,
 * the preview and the photo upload. One helper gives each route its path, component, title key and
 * a guard made by backTo from the screen to go back to.
 */
import type { Route, Routes } from '@angular/router';
import { backTo } from '../../core/header/back-to';
import type { ScreenKey } from '../../core/models';
import { EfrPreviewComponent } from './efr-preview.component';
import { EmiratesIdFrontpageComponent } from './emirates-id-frontpage.component';
import { PhotoUploadComponent } from './photo-upload.component';
import { ScanBackSideComponent, ScanFrontSideComponent } from './scan-sides';
import { SelfieTimeComponent } from './selfie-time.component';

const step = (path: string, component: Route['component'], title: string, back: ScreenKey): Route => ({
  path,
  component,
  title,
  canActivate: [backTo(back)],
});

/**
 * The parent route loads this list lazily through the default export; satisfies checks it against
 * Routes.
 */
export default [
  step('', EmiratesIdFrontpageComponent, 'DocumentSubmission.EMIRATES_ID', 'EMIRATES_ID_MOBILE'),
  step('scan-front-side', ScanFrontSideComponent, 'DocumentSubmission.EMIRATES_ID', 'EMIRATES_ID_MOBILE'),
  step('scan-back-side', ScanBackSideComponent, 'DocumentSubmission.EMIRATES_ID', 'EMIRATES_ID_MOBILE'),
  step('selfie', SelfieTimeComponent, 'Selfie.TITLE', 'PHOTO'),
  step('preview', EfrPreviewComponent, 'Selfie.PREVIEW', 'SELFIE'),
  step('photo', PhotoUploadComponent, 'Selfie.CHOOSE', 'PHOTO'),
] satisfies Routes;
