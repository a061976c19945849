/*
 * Maps the paths of the onboarding screens to their components, each loaded on demand. For a visit
 * Angular runs the guards, then the resolvers, and then shows the component. The guards decide by
 * the state of the application: screens that work on one need AuthGuard, and the two that show
 * numbers after the signature need SignedGuard as well. The titles are text keys, not finished
 * texts.
 */
import type { Routes } from '@angular/router';
import { AuthGuard, FirstGuard, SignedGuard } from './auth-guard';
import { ScreenId } from './models';
import { texts } from './texts';

/**
 * A default export lets a parent route load this list with a bare `import()`, as Angular unwraps
 * it.
 */
export default [
  {
    path: '',
    pathMatch: 'full',
    // An empty path is a prefix of every address, so `pathMatch: 'full'` is needed to keep this
    // route to the bare one. The `import()` inside the function puts the screen into a chunk of
    // its own, fetched when it is first needed.
    loadComponent: async () => (await import('./welcome-screen/welcome-screen.component')).WelcomeScreenComponent,
  },
  { path: ScreenId.LANDING_PAGE, loadComponent: async () => (await import('./landing-page/landing-page.component')).LandingPageComponent },
  {
    path: ScreenId.BASIC_DETAILS,
    title: 'AboutYouPage.TITLE',
    canActivate: [FirstGuard],
    // FirstGuard admits a new applicant and one with an open application. Only someone whose
    // application was closed is sent to RESUME_BACK.
    loadComponent: async () => (await import('./about-you/about-you.component')).AboutYouComponent,
  },
  {
    path: ScreenId.ELIG,
    title: 'EligibilityCheck.TITLE',
    canActivate: [AuthGuard],
    // Without an open application AuthGuard redirects to RESUME_BACK or BASIC_DETAILS. Neither of
    // them carries AuthGuard, so the redirect cannot go round in circles.
    loadComponent: async () => (await import('./eligibility-check/eligibility-check.component')).EligibilityCheckComponent,
  },
  {
    path: ScreenId.KEY_FACTS,
    title: 'keyFactsStatement.KEY_FACTS',
    canActivate: [AuthGuard],
    loadComponent: async () => (await import('./key-fact-statement/key-fact-statement.component')).KeyFactStatementComponent,
  },
  {
    path: ScreenId.ISSUING_AUTHORITY,
    title: 'TradeLicense.AUTHORITY',
    canActivate: [AuthGuard],
    loadComponent: async () => (await import('./issuing-authority/issuing-authority.component')).IssuingAuthorityComponent,
  },
  {
    path: ScreenId.TRADE_FORM,
    title: 'TradeForm.TITLE',
    canActivate: [AuthGuard],
    resolve: { texts: texts('documents') },
    // The resolver holds the navigation until the 'documents' texts are dealt with, before the
    // component is created. The checklist below needs the same ones.
    loadComponent: async () => (await import('./trade-form/trade-form.component')).TradeFormComponent,
  },
  {
    path: ScreenId.AOCHKLIST,
    title: 'AccOpeningChecklist.TITLE',
    canActivate: [AuthGuard],
    resolve: { texts: texts('documents') },
    loadComponent: async () => (await import('./acc-opening-checklist/acc-opening-checklist.component')).AccOpeningChecklistComponent,
  },
  {
    path: ScreenId.AECB,
    title: 'AecbApplicationForm.TITLE',
    canActivate: [AuthGuard],
    // This component reads the reference number once, on creation, and so depends on the guard
    // having run before.
    loadComponent: async () => (await import('./aecb-application-form/aecb-application-form.component')).AecbApplicationFormComponent,
  },
  {
    path: ScreenId.INDEMNITY,
    title: 'IndemnityForm.TITLE',
    canActivate: [AuthGuard],
    loadComponent: async () => (await import('./indemnity-form/indemnity-form.component')).IndemnityFormComponent,
  },
  {
    path: ScreenId.BALANCE_CHECK,
    title: 'AccountBalanceCheck.TITLE',
    canActivate: [AuthGuard],
    loadComponent: async () => (await import('./account-balance-check/account-balance-check.component')).AccountBalanceCheckComponent,
  },
  {
    path: ScreenId.CUSTOMER_NUMBER,
    title: 'RimNumber.TITLE',
    canActivate: [AuthGuard, SignedGuard],
    // Angular starts both guards together. If both redirect, the one that stands first in the list
    // wins, so a visitor without an application is not sent off to sign.
    loadComponent: async () => (await import('./rim-number/rim-number.component')).RimNumberComponent,
  },
  {
    path: ScreenId.ACCOUNT_NUMBER,
    title: 'RimAccountNumber.TITLE',
    canActivate: [AuthGuard, SignedGuard],
    loadComponent: async () => (await import('./rim-account-number/rim-account-number.component')).RimAccountNumberComponent,
  },
  {
    path: ScreenId.RESUME_BACK,
    title: 'ResumeBack.TITLE',
    // The guards above redirect here, so this route has to stay open to someone without an
    // application.
    loadComponent: async () => (await import('./resume-back/resume-back.component')).ResumeBackComponent,
  },
  {
    path: ScreenId.RESTRICT_ACCESS,
    title: 'RestrictAccess.TITLE',
    loadComponent: async () => (await import('./restrict-access/restrict-access.component')).RestrictAccessComponent,
  },
] satisfies Routes;
