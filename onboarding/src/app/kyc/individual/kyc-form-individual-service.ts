import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import { AboutYouService } from '../../core/services/about-you-service';
import { APIUrl, type Endpoint, format, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';
import { KycEntityService } from '../company/kyc-entity-service';

/** All answers by signatory and tab, finished or not. */
const formRecord = record<'corpcustkycindform', Readonly<Record<string, DraftValues>>>('corpcustkycindform');

/** The records of the form's tabs, in their order. */
const tabRecords = [
  'corpcustkycindbasicdtls',
  'corpcustkycindbankdtls',
  'corpcustkycindaccactdtls',
  'corpcustkycindaddlinfo',
  'corpcustkycindotherinfo',
] as const;

export interface KycIndividualInfo {
  answers: Readonly<Record<string, DraftValues>>;
  /** What the bank has of one signatory, by tab. */
  recordsOf: (id: string) => readonly unknown[];
}

/** What the bank keeps about the company's signatories. Every record holds an entry for each of them, under the person's ID. */
@Injectable({ providedIn: 'root' })
export class KycFormIndividualService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);
  private readonly company = inject(KycEntityService);

  getKycEntityBankingFormDetails(): Observable<KycIndividualInfo> {
    return this.network.call(this.own(APIUrl.Common.GET_KYC_IND), 'GET').pipe(
      map(({ corpcustkycindform: answers, ...records }) => ({
        answers: (answers ?? {}) as KycIndividualInfo['answers'],
        recordsOf: (id) => tabRecords.map((name) => (records[name] as Readonly<Record<string, unknown>> | undefined)?.[id]),
      })),
    );
  }

  /** The application's persons. */
  getKycPowerOfAttorneyDetails = () => this.company.getKycPowerOfAttorneyDetails();

  putForm(id: string, answers: DraftValues): Observable<unknown> {
    return this.put(formRecord, { corpcustkycindform: { [id]: answers } });
  }

  saveKYCBasicDetails(id: string, personal: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BASIC_DTLS, { corpcustkycindbasicdtls: { [id]: personal } });
  }

  saveKYCBankingdetails(id: string, banking: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BANK_DTLS, { corpcustkycindbankdtls: { [id]: banking } });
  }

  saveKYCAccActdetails(id: string, activity: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_Acc_Act_DTLS, { corpcustkycindaccactdtls: { [id]: activity } });
  }

  saveKYCAdditionaldetails(id: string, employment: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_ADDL_INFO, { corpcustkycindaddlinfo: { [id]: employment } });
  }

  saveKYCOtherInfos(id: string, other: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_OTHER_INFO, { corpcustkycindotherinfo: { [id]: other } });
  }

  private put<Reply, Body>(url: Endpoint<Reply, Body>, body: Body): Observable<Reply> {
    return this.network.call(this.own(url), 'PUT', {}, body);
  }

  private own = <E extends string>(url: E): E => format(url, this.application.getAppRefNumber());
}
