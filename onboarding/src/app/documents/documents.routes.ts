/*
 * Maps addresses to the document screens, under one parent whose guard and resolvers serve all of
 * them. Routes made by `page` take their component from the shared screens module, while the
 * others import theirs directly; either way the code loads only when needed. Guards do two jobs
 * here: `hasType` turns away visitors without a usable `doctype`, and those made with `backTo`
 * settle where the way back leads.
 */
import { inject } from '@angular/core';
import { type CanActivateFn, type ResolveFn, type Route, Router, type Routes } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { AuthGuard } from '../core/auth-guard';
import { backTo } from '../core/header/back-to';
import { DocumentTypeConstant, ScreenId } from '../core/models';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { pickedFiles } from '../core/services/picked-files';
import { texts } from '../core/texts';
import type * as Screens from './document-screens';

const { EMIRATES_ID, TRADE_LICENSE } = DocumentTypeConstant;

/** The bank may ask for documents that we have no name for; the list gave us one. */
const nameOfDocument: ResolveFn<string> = ({ queryParams: { doctype } }) => {
  // With `?doctype=PP` this is `DocumentSubmission.PP`.
  const key = `DocumentSubmission.${doctype}`;
  // `instant` returns the key itself when there is no text for it, which is how an unnamed type
  // shows.
  if (inject(TranslateService).instant(key) !== key) return key;
  // A name from the list is used as it stands; with no document selected, the general title
  // serves.
  return inject(DocumentSubmissionService).getSelectedDocument()?.ELABORATED_VALUE ?? 'DocumentSubmission.TITLE';
};

/** The type becomes part of the addresses that we ask, so nothing but a plain code will do. */
const hasType: CanActivateFn = ({ queryParams }) =>
  /^\w+$/.test(queryParams['doctype'] ?? '') || inject(Router).createUrlTree(['/', ScreenId.OTHER_DOCS]);

/** These pages stand beside the road: the way back from them is the list, also after a visit to the camera. */
const fromList = backTo('OTHER_DOCS');

/** These stand on the road too, so the way back is the list only for those who came from there. */
const fromListIfChosen =
  (type: string): CanActivateFn =>
  (...screen) =>
    inject(DocumentSubmissionService).chosenFromList !== type || fromList(...screen);

/**
 * Arguments after `name` become the guards, in the order given; without them the list is empty and
 * only the parent's guard applies. `name` must be an export of the screens module, so a misspelt
 * one does not compile.
 */
const page = (path: string, title: Route['title'], name: keyof typeof Screens, ...canActivate: CanActivateFn[]): Route => ({
  path,
  title,
  canActivate,
  // The module is imported as a type at the top and as code only here, which keeps the screens out
  // of the bundle that holds the routes.
  loadComponent: async () => (await import('./document-screens'))[name],
});

export default [
  {
    path: '',
    canActivate: [AuthGuard],
    resolve: { texts: texts('documents'), files: pickedFiles },
    children: [
      page(ScreenId.TRADE_LICENSE, 'DocumentSubmission.TRADE_LICENSE', 'QovaTradeLicenseComponent', fromListIfChosen(TRADE_LICENSE)),
      page(ScreenId.EMIRATES_ID, 'DocumentSubmission.EMIRATES_ID', 'QovaEmiratesIdComponent', fromListIfChosen(EMIRATES_ID)),
      page(ScreenId.PHOTO, 'DocumentSubmission.PHOTO', 'QovaPhotoComponent'),
      page(ScreenId.PASSPORT, 'DocumentSubmission.PASSPORT', 'QovaPassportComponent', fromList),
      page(ScreenId.VISA, 'DocumentSubmission.RESIDENCE_VISA', 'QovaVisaComponent', fromList),
      page(ScreenId.ADDRESS_PROOF, 'DocumentSubmission.ADDRESS_PROOF', 'QovaAddressProofComponent', fromList),
      page(ScreenId.OTHER_DOC, nameOfDocument, 'DocumentUploadComponent', hasType, fromList),
      {
        path: ScreenId.SUPPORTING_DOCS,
        // Frames the three children below. The bare address goes to the child with the empty path,
        // the only one of them that asks for a type.
        loadComponent: async () => (await import('./supporting/supporting.component')).SupportingComponent,
        children: [
          page('', nameOfDocument, 'SupportingSubmitComponent', hasType, fromList),
          { path: 'upload', loadComponent: async () => (await import('./supporting/placeholders')).DocUploadSupportingComponent },
          { path: 'preview', loadComponent: async () => (await import('./supporting/placeholders')).PreviewSupportingComponent },
        ],
      },
      {
        path: ScreenId.OTHER_DOCS,
        title: 'DocumentSubmission.TITLE',
        // `hasType` redirects here, so this route must not demand a type itself, or the redirect
        // would go round in circles.
        loadComponent: async () => (await import('./document-submission/document-submission.component')).DocumentSubmissionComponent,
      },
      {
        path: ScreenId.PASSPORT_MOBILE,
        title: 'DocumentSubmission.PASSPORT',
        canActivate: [backTo('PASSPORT')],
        resolve: { capture: texts('id-capture') },
        // The way back is the passport page rather than the list. The resolver is keyed `capture`
        // because a child of an empty path inherits its parent's data, and a second `texts` would
        // hide the first.
        loadComponent: async () => (await import('./mobile/passport-mobile.component')).PassportMobileComponent,
      },
      {
        path: ScreenId.VISA_MOBILE,
        title: 'DocumentSubmission.VISA',
        canActivate: [backTo('VISA')],
        resolve: { capture: texts('id-capture') },
        // Works like the passport route above, with the visa page as its way back.
        loadComponent: async () => (await import('./mobile/visa-mobile.component')).VisaMobileComponent,
      },
      {
        path: 'photo/pick',
        title: 'DocumentSubmission.PHOTO',
        // This path is spelled out instead of coming from `ScreenId`, so whoever links here has to
        // use the same text.
        loadComponent: async () => (await import('./photo/photo.component')).PhotoComponent,
      },
      {
        path: 'trade-license/pick',
        title: 'DocumentSubmission.TRADE_LICENSE',
        // Like the photo route above, this one has no guard of its own and relies on the parent's
        // `AuthGuard`.
        loadComponent: async () =>
          (await import('./trade-upload-documents/trade-upload-documents.component')).TradeUploadDocumentsComponent,
      },
    ],
  },
] satisfies Routes;
