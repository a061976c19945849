import { inject, Injectable } from '@angular/core';
import { type Observable, tap } from 'rxjs';
import type { ApplicationContext, BasicDetails, StageId, Summary } from '../models';
import { APIUrl, type Endpoint, format } from './api-url';
import { having, NetworkService } from './network-service';
import { SessionStorageService } from './session-storage-service';

/** The application of the session. Its reference number keys every request; a one-time code opens it. */
@Injectable({ providedIn: 'root' })
export class AboutYouService {
  private readonly network = inject(NetworkService);
  private readonly session = inject(SessionStorageService);

  /** Empty while no application is open. */
  getAppRefNumber(): string {
    return this.session.getItem('app_ref_num') ?? '';
  }

  /** A token opens one application only. */
  setAppRefNumber(reference: string): void {
    if (reference !== this.getAppRefNumber()) this.session.removeItem('auth-token');
    this.session.setItem('app_ref_num', reference);
  }

  /** The address at which the service has something of this application. */
  urlOf<Template extends string>(template: Template): Template {
    return format(template, this.getAppRefNumber());
  }

  /** Hands the service one of this application's records. */
  put<Reply, Body>(url: Endpoint<Reply, Body>, body: Body): Observable<Reply> {
    return this.network.call(this.urlOf(url), 'PUT', {}, body);
  }

  /**
   * Starts an application and makes it the session's. The service gives nothing of it away until a code was accepted. An applicant who
   * corrects the details before that, such as a mistyped address, corrects the same application.
   */
  createApplication(details: BasicDetails): Observable<{ appRefNo: string; context: ApplicationContext }> {
    const draftKey = this.session.getItem('draft-key') || crypto.randomUUID();
    this.session.setItem('draft-key', draftKey); // the answer may get lost
    return this.network.call(APIUrl.Common.CREATE_APPLICATION, 'POST', {}, { corpcustbasicdtls: details, draftKey }).pipe(
      having('appRefNo'),
      tap(({ appRefNo }) => this.keep(appRefNo, details)),
    );
  }

  getAppInfoDetails(reference: string): Observable<{ corpcustbasicdtls?: Partial<BasicDetails> }> {
    return this.network.call(format(APIUrl.Common.BASIC_DETAILS, reference), 'GET');
  }

  getSummary(reference: string): Observable<{ corpcustsummary?: Summary }> {
    return this.network.call(format(APIUrl.Common.SUMMARY, reference), 'GET');
  }

  setStageId(stage: StageId): void {
    this.put(APIUrl.Common.UPDATESTAGE, { updatestage: { currentStage: stage } }).subscribe({ error: () => undefined });
  }

  /** Later screens need the contact data; nothing more of the person stays in the browser. */
  keep(reference: string, { mobile, email }: Partial<BasicDetails>): void {
    this.setAppRefNumber(reference);
    this.session.setItem('about_you_form_data', JSON.stringify({ mobile, email }));
  }
}
