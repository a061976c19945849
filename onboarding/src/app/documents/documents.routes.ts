import { inject } from '@angular/core';
import { type ActivatedRouteSnapshot, type CanActivateFn, type ResolveFn, Router, type Routes } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { AuthGuard } from '../core/auth-guard';
import { ScreenId } from '../core/models';
import { DocumentSubmissionService } from '../core/services/document-submission-service';
import { texts } from '../core/texts';

const screens = () => import('./document-screens');

/** The bank may ask for documents that we have no name for; the list gave us one. */
const nameOfDocument: ResolveFn<string> = ({ queryParams: { doctype } }) => {
  const key = `DocumentSubmission.${doctype}`;
  const isKnown = inject(TranslateService).instant(key) !== key;
  return isKnown ? key : (inject(DocumentSubmissionService).getSelectedDocument()?.ELABORATED_VALUE ?? 'DocumentSubmission.TITLE');
};

/** The type becomes part of the addresses that we ask, so nothing but a plain code will do. */
const hasType: CanActivateFn = ({ queryParams }: ActivatedRouteSnapshot) =>
  /^\w+$/.test(queryParams['doctype'] ?? '') || inject(Router).createUrlTree(['/', ScreenId.OTHER_DOCS]);

export default [
  {
    path: '',
    canActivate: [AuthGuard],
    resolve: { texts: texts('documents') },
    children: [
      {
        path: ScreenId.TRADE_LICENSE,
        title: 'DocumentSubmission.TRADE_LICENSE',
        loadComponent: async () => (await screens()).QovaTradeLicenseComponent,
      },
      {
        path: ScreenId.EMIRATES_ID,
        title: 'DocumentSubmission.EMIRATES_ID',
        loadComponent: async () => (await screens()).QovaEmiratesIdComponent,
      },
      { path: ScreenId.PHOTO, title: 'DocumentSubmission.PHOTO', loadComponent: async () => (await screens()).QovaPhotoComponent },
      {
        path: ScreenId.PASSPORT,
        title: 'DocumentSubmission.PASSPORT',
        loadComponent: async () => (await screens()).QovaPassportComponent,
      },
      {
        path: ScreenId.VISA,
        title: 'DocumentSubmission.RESIDENCE_VISA',
        loadComponent: async () => (await screens()).QovaVisaComponent,
      },
      {
        path: ScreenId.ADDRESS_PROOF,
        title: 'DocumentSubmission.ADDRESS_PROOF',
        loadComponent: async () => (await screens()).QovaAddressProofComponent,
      },
      {
        path: ScreenId.SUPPORTING_DOCS,
        loadComponent: async () => (await import('./supporting/supporting.component')).SupportingComponent,
        children: [
          {
            path: '',
            title: nameOfDocument,
            canActivate: [hasType],
            loadComponent: async () => (await screens()).SupportingSubmitComponent,
          },
        ],
      },
      {
        path: ScreenId.OTHER_DOC,
        title: nameOfDocument,
        canActivate: [hasType],
        loadComponent: async () => (await screens()).DocumentUploadComponent,
      },
      {
        path: ScreenId.OTHER_DOCS,
        pathMatch: 'full',
        title: 'DocumentSubmission.TITLE',
        loadComponent: async () => (await import('./document-submission/document-submission.component')).DocumentSubmissionComponent,
      },
      {
        path: 'photo/pick',
        title: 'DocumentSubmission.PHOTO',
        loadComponent: async () => (await import('./photo/photo.component')).PhotoComponent,
      },
      {
        path: 'trade-license/pick',
        title: 'DocumentSubmission.TRADE_LICENSE',
        loadComponent: async () => (await import('./trade-upload-documents/trade-upload-documents.component')).TradeUploadDocumentsComponent,
      },
    ],
  },
] satisfies Routes;
