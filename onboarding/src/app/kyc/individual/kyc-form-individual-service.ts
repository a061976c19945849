import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import { AboutYouService } from '../../core/services/about-you-service';
import { APIUrl, type Endpoint, format, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';
import { KycEntityService } from '../company/kyc-entity-service';

/** All answers by signatory and tab, finished or not. */
const formRecord = record<'corpcustkycindform', Readonly<Record<string, DraftValues>>>('corpcustkycindform');

export interface KycIndividualInfo {
  answers: Readonly<Record<string, DraftValues>>;
  /** The signatories whose form the bank has whole. */
  submitted: readonly string[];
}

/** What the bank keeps about the company's signatories. Every record holds an entry for each of them, under the name. */
@Injectable({ providedIn: 'root' })
export class KycFormIndividualService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);
  private readonly company = inject(KycEntityService);

  getKycEntityBankingFormDetails(): Observable<KycIndividualInfo> {
    return this.network.call(this.own(APIUrl.Common.GET_KYC_IND), 'GET').pipe(
      map(({ corpcustkycindform: answers, corpcustkycindotherinfo: last }) => ({
        answers: (answers ?? {}) as KycIndividualInfo['answers'],
        submitted: Object.keys(last ?? {}),
      })),
    );
  }

  /** The application's persons. */
  getKycPowerOfAttorneyDetails = () => this.company.getKycPowerOfAttorneyDetails();

  putForm(name: string, answers: DraftValues): Observable<unknown> {
    return this.put(formRecord, { corpcustkycindform: { [name]: answers } });
  }

  saveKYCBasicDetails(name: string, personal: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BASIC_DTLS, { corpcustkycindbasicdtls: { [name]: personal } });
  }

  saveKYCBankingdetails(name: string, banking: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BANK_DTLS, { corpcustkycindbankdtls: { [name]: banking } });
  }

  saveKYCAccActdetails(name: string, activity: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_Acc_Act_DTLS, { corpcustkycindaccactdtls: { [name]: activity } });
  }

  saveKYCAdditionaldetails(name: string, employment: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_ADDL_INFO, { corpcustkycindaddlinfo: { [name]: employment } });
  }

  saveKYCOtherInfos(name: string, other: object): Observable<unknown> {
    return this.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_OTHER_INFO, { corpcustkycindotherinfo: { [name]: other } });
  }

  private put<Reply, Body>(url: Endpoint<Reply, Body>, body: Body): Observable<Reply> {
    return this.network.call(this.own(url), 'PUT', {}, body);
  }

  private own = <E extends string>(url: E): E => format(url, this.application.getAppRefNumber());
}
