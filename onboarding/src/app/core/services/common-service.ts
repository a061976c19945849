/*
 * Keeps track of how far an applicant has come and sends the requests that concern the application
 * as a whole. Page, context, token and device details go to the session storage, while the resume
 * step and its flag live only in signals. Screen keys, whether current or saved, leave here as
 * ScreenId paths. Lookups and follow-up calls turn their argument into address text and go out
 * through NetworkService. signOut builds on clearSession, which also empties the document service.
 */
import { HttpClient } from '@angular/common/http';
import { computed, inject, Injectable, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { catchError, forkJoin, map, type Observable, of } from 'rxjs';
import { Journey, screensOf } from '../journey';
import {
  ApplicationContext,
  type ApplicationRow,
  type AppRefNoRequest,
  type EventLog,
  listOf,
  type PDFDownloadFIleName,
  ScreenId,
  type ScreenKey,
} from '../models';
import { APIUrl, type Endpoint, format, type SignIn } from './api-url';
import { CommonUtilsService } from './common-utils-service';
import { readDevice } from './device-plugins';
import { DocumentSubmissionService } from './document-submission-service';
import { dataUrlOf } from './files';
import { MessageService } from './message-service';
import { having, NetworkService } from './network-service';
import { SessionStorageService } from './session-storage-service';
import { SpinnerService } from './spinner-service';

/**
 * Filled by getUpdateInfoRequestModel. Session values that were not stored are null, and the type
 * lets the address and browser fields be nothing but empty text.
 */
interface AuditRecord {
  appRefNumer: string | null;
  eventId: EventLog;
  ipAddress: '';
  timestamp: string;
  deviceModel: string | null;
  deviceId: string | null;
  os: string | null;
  browser: '';
  others: unknown;
}

const { NTB, ETB, REFERRAL } = ApplicationContext;

/** What the screens of one journey share, and the requests that belong to no single screen. */
@Injectable({ providedIn: 'root' })
export class CommonService {
  private readonly network = inject(NetworkService);
  private readonly session = inject(SessionStorageService);
  private readonly utils = inject(CommonUtilsService);
  private readonly documents = inject(DocumentSubmissionService);
  private readonly journey = inject(Journey);
  private readonly http = inject(HttpClient);
  private readonly spinner = inject(SpinnerService);
  private readonly messages = inject(MessageService);

  /**
   * 0 stands for not known yet, which makes getCurrentPage look in the session.
   */
  private page = 0;
  /**
   * Text, not a boolean: 'false' is truthy as a string, so callers must compare it.
   */
  private readonly resumeFlow = signal('false');
  private readonly resumeKey = signal<ScreenKey | undefined>(undefined);

  readonly screenOrderNTB = screensOf(NTB);
  readonly screenOrderETB = screensOf(ETB);
  readonly screenOrderRefferal = screensOf(REFERRAL);
  /**
   * toObservable needs an injection context, which a field initialiser has. It emits through an
   * effect, so two changes in quick succession reach subscribers as the last one only.
   */
  readonly loadContextObservable = toObservable(this.journey.context);
  readonly getCurrentScreenId = computed(() => this.pathOf(this.journey.current()));
  readonly getResumeScreenId = computed(() => this.pathOf(this.resumeKey()));

  getCurrentPage(): number | undefined {
    // Reads the session only while the field is 0, such as after a reload. A missing or
    // non-numeric entry parses to NaN, falls back to 0 and is returned as undefined; '3' gives 3
    // and is kept.
    this.page ||= Number.parseInt(this.session.getItem('currentPage') ?? '', 10) || 0;
    return this.page || undefined;
  }

  setCurrentPage(page: number): void {
    this.page = page;
    this.session.setItem('currentPage', String(page));
  }

  checkResumeBackFlow(): string {
    return this.resumeFlow();
  }

  setResumeBackFlow(flag: string): void {
    this.resumeFlow.set(flag);
  }

  setCurrentContext(context: ApplicationContext): void {
    this.journey.context.set(context);
    this.session.setItem('currentContext', context);
  }

  /** The `ScreenId` key of the application's open step; known once a code was accepted. */
  getResumeBackUrl(): ScreenKey | undefined {
    return this.resumeKey();
  }

  getETBBackUrl(): ScreenKey | undefined {
    return this.getResumeBackUrl();
  }

  setResumeBackUrl(key: string | undefined): void {
    // A key that ScreenId does not have counts as no resume step, so pathOf can look up whatever
    // is kept here.
    this.resumeKey.set(key && key in ScreenId ? (key as ScreenKey) : undefined);
  }

  getAuditScreenName(): string {
    return this.journey.current() ?? '';
  }

  /** Opens one of the app's own documents over the screen: phones have no other window for it. */
  downloadPDF(name: PDFDownloadFIleName): void {
    this.spinner.show();
    // Only the last part of the name counts: 'forms/terms.pdf' loads assets/documents/terms.pdf.
    this.http.get(`assets/documents/${name.split('/').at(-1)}`, { responseType: 'blob' }).subscribe({
      next: async (file) => {
        // Wrapped anew so that the data URL says application/pdf whatever type the response
        // carried. The spinner stays until the conversion is done.
        this.documents.setOpenDocumentPreview(await dataUrlOf(new Blob([file], { type: 'application/pdf' })));
        this.spinner.hide();
      },
      error: (failure) => {
        this.spinner.hide();
        this.messages.showWarning(failure);
      },
    });
  }

  /** Makes room for a new application. */
  clearSession(): void {
    this.documents.clearDocuments();
    this.setResumeBackFlow('false');
    this.setResumeBackUrl(undefined);
    for (const key of ['resume-back-flow', 'resume-back'] as const) this.session.removeItem(key);
    this.setCurrentContext(NTB);
    // Must come after setCurrentContext, which has just written NTB to the session. The running
    // app keeps that context, while the session holds none.
    this.session.removeItem('currentContext');
    const ofApplication = [
      'docData',
      'about_you_form_data',
      'about-you-answers',
      'app_ref_num',
      'draft-key',
      'key-facts-statement',
      'questionKeysObjflexRadioDefault',
      'selectedTradeLicense',
      'otp_flag',
    ] as const;
    ofApplication.forEach((key) => this.session.removeItem(key));
  }

  /** For an applicant who leaves or has been idle: nobody else may go on with the application. */
  signOut(): void {
    // Taken before the token is erased below, since the request has to carry it.
    const headers = { Authorization: `Bearer ${this.getAuthToken()}` };
    // The page may close at the same moment.
    const ended = this.network.call(APIUrl.Common.SIGN_OUT, 'POST', headers, undefined, { keepalive: true });
    // Without a token nothing is subscribed. A failure is swallowed, as the local clean-up below
    // does not wait for the reply.
    if (this.getAuthToken()) ended.subscribe({ error: () => undefined });
    this.clearSession();
    // clearSession leaves the token in place, so it is removed separately.
    this.setAuthToken('');
  }

  async setDeviceDetails(): Promise<void> {
    const { name: model, platform, osVersion, uuid } = await readDevice();
    this.session.setItem('device_model', model);
    this.session.setItem('device_id', uuid && `${model}_${uuid}`); // without its own part, others would have the same
    this.session.setItem('os', `${platform.toLowerCase() === 'android' ? 'Android' : 'iOS'}_${osVersion}`);
  }

  requestAuthToken(request: SignIn): Observable<{ token: string }> {
    return this.network.call(APIUrl.Common.AUTH_SIGNIN, 'POST', {}, request).pipe(having('token'));
  }

  getAuthToken(): string {
    return this.session.getItem('auth-token') ?? '';
  }

  /** The session keeps the token for a reload of the page. */
  setAuthToken(token: string): void {
    // Signing out ends here, so 'had-application' stays and still tells that a token was once set.
    if (!token) return this.session.removeItem('auth-token');
    this.session.setItem('auth-token', token);
    this.session.setItem('had-application', 'true');
  }

  getAppInfoDevice(request: { device_id: string }): Observable<readonly ApplicationRow[]> {
    return this.lookUp(APIUrl.Common.GETAPPINFODEVICE, request);
  }

  /**
   * Hands over the bare value, not a record as getAppInfoDevice does: 'A/1' becomes 'A%2F1' rather
   * than a name=value pair.
   */
  getAppInfoAppRef({ app_ref_num }: { app_ref_num: string }): Observable<readonly ApplicationRow[]> {
    return this.lookUp(APIUrl.Common.GETAPPINFOAPPREF, app_ref_num);
  }

  getAppInfoMobile({ mobile }: { mobile: string }): Observable<readonly ApplicationRow[]> {
    return this.lookUp(APIUrl.Common.GETAPPINFOMOBILE, mobile);
  }

  CreateRIMAccount(request: AppRefNoRequest): Observable<unknown> {
    return this.ask(APIUrl.Common.CREATERIM, request);
  }

  CreateRIMNameScreeningFirst(request: AppRefNoRequest): Observable<unknown> {
    return this.ask(APIUrl.Common.CREATERIM_NAME_SCREENING_FIRST, request);
  }

  CreateRIMAccountSecond(request: AppRefNoRequest): Observable<unknown> {
    return this.ask(APIUrl.Common.CREATERIM_ACCOUNT_SECOND, request);
  }

  CreateRIMCreateAccountThird(request: AppRefNoRequest): Observable<unknown> {
    return this.ask(APIUrl.Common.CREATERIM_CREATE_ACCOUNT_THIRD, request);
  }

  createCaseCRM(request: AppRefNoRequest): Observable<unknown> {
    return this.ask(APIUrl.Common.CREATECASECRM, request);
  }

  /**
   * Unlike the calls through ask, this one puts the bare reference into the address and sends an
   * empty object as its body.
   */
  generateRIMNumber({ appRefNo }: AppRefNoRequest): Observable<unknown> {
    return this.network.call(format(APIUrl.Common.GENERATE_RIM, appRefNo), 'PUT', {}, {});
  }

  getRIMNumberDetrails({ appRefNo }: AppRefNoRequest): Observable<{ corpCustCif?: { customerNumber?: string; accountNumber?: string } }> {
    return this.network.call(format(APIUrl.Common.GET_RIM_NUMBER, appRefNo), 'GET');
  }

  /** The company's registration for online banking. Once it is there, the bank adds the ID that the company logs in with. */
  getRegistration({ appRefNo }: AppRefNoRequest): Observable<{ corpcustibbasic?: Record<string, string> }> {
    return this.network.readForm(APIUrl.OnlineBanking.GET_REGISTRATION, appRefNo);
  }

  /** What follows the customer number: online banking, unless the company does without, or has registered before it signed anew. */
  getScreenAfterRIMNumber(request: AppRefNoRequest): Observable<'QOVA_DIR_FORM' | 'ACCOUNT_NUMBER'> {
    const account = this.network.call(format(APIUrl.AccountOpeningFormV2.ACCOUNT_INFORMATION, request.appRefNo), 'GET');
    // Waits for both replies. With internetBanking '0' the signature no longer matters; with '1'
    // or no account record, only an existing SIGNATURE leads to ACCOUNT_NUMBER. If either request
    // fails, or a reply is null and cannot be destructured, catchError below picks QOVA_DIR_FORM.
    return forkJoin([account, this.getRegistration(request)]).pipe(
      map(([{ corpcustaccinfo }, { corpcustibbasic }]) =>
        corpcustaccinfo?.['internetBanking'] === '0' || corpcustibbasic?.['SIGNATURE'] ? 'ACCOUNT_NUMBER' : 'QOVA_DIR_FORM',
      ),
      catchError(() => of('QOVA_DIR_FORM' as const)),
    );
  }

  /**
   * The three device fields come from what setDeviceDetails stored, so that has to finish first or
   * they may be null. The timestamp is in UTC.
   */
  getUpdateInfoRequestModel(eventId: EventLog, others: unknown): AuditRecord {
    return {
      appRefNumer: this.session.getItem('app_ref_num'),
      eventId,
      ipAddress: '',
      timestamp: new Date().toISOString(),
      deviceModel: this.session.getItem('device_model'),
      deviceId: this.session.getItem('device_id'),
      os: this.session.getItem('os'),
      browser: '',
      others,
    };
  }

  /** Audit logging is switched off: nothing is sent. */
  // eslint-disable-next-line @typescript-eslint/no-unused-vars
  requestAuditLog(eventId: EventLog, otherDetails: unknown): boolean {
    return false;
  }

  /**
   * Fills the address with the encoded value and passes the reply through listOf, since the
   * endpoint's type allows null instead of rows.
   */
  private lookUp(
    url: Endpoint<readonly ApplicationRow[] | null, undefined>,
    wanted: object | string,
  ): Observable<readonly ApplicationRow[]> {
    return this.network.call(format(url, this.utils.constructCSParam(wanted)), 'GET').pipe(map(listOf));
  }

  /**
   * The whole record becomes query text: a reference A1 gives 'appRefNo=A1'.
   */
  private ask(url: Endpoint<unknown, undefined>, request: AppRefNoRequest): Observable<unknown> {
    return this.network.call(format(url, this.utils.constructCSParam(request)), 'GET');
  }

  private pathOf(key: ScreenKey | undefined): string | undefined {
    return key && ScreenId[key];
  }
}
