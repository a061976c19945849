import { inject, Injectable } from '@angular/core';
import { concat, forkJoin, last, map, type Observable, switchMap, tap } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import type { Values } from '../../core/forms/fields';
import type { Person } from '../../core/forms/persons';
import { answerOf } from '../../core/forms/wire';
import { listOf } from '../../core/models';
import { AboutYouService } from '../../core/services/about-you-service';
import { APIUrl, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';
import { KycEntityService } from '../company/kyc-entity-service';

/** All answers by signatory and tab, finished or not. */
const formName = 'corpcustkycindform';
const formRecord = record<typeof formName, Readonly<Record<string, DraftValues>>>(formName);

const idsIn = (entries: unknown): readonly string[] =>
  Object.entries(entries ?? {}).flatMap(([id, entry]) => (entry && typeof entry === 'object' && Object.keys(entry).length ? id : []));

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
  /** What the company has said about a cheque book. */
  chequeBook: string;
  /** Whether the account's form gives this signatory a US passport or a green card. */
  hasUsPapers: (id: string) => boolean;
  /** Everybody about whom the bank has something, also those who no longer sign for the company. */
  ids: readonly string[];
}

/** What the bank keeps about the company's signatories. Every record holds an entry for each of them, under the person's ID. */
@Injectable({ providedIn: 'root' })
export class KycFormIndividualService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);
  private readonly company = inject(KycEntityService);

  getKycEntityBankingFormDetails(): Observable<KycIndividualInfo> {
    return this.network.readForm(APIUrl.Common.GET_KYC_IND, this.application.getAppRefNumber()).pipe(
      map(({ corpcustkycindform: answers, ...records }) => ({
        answers: (answers ?? {}) as KycIndividualInfo['answers'],
        recordsOf: (id) => tabRecords.map((name) => (records[name] as Readonly<Record<string, unknown>> | undefined)?.[id]),
        chequeBook: answerOf((records['corpcustaccinfo'] as Values | undefined)?.['chequeBook']),
        hasUsPapers: (id) => {
          const { persons } = (records['corpcustsignatories'] ?? {}) as { persons?: readonly Values[] };
          const signatory = listOf(persons).find((person) => person['id'] === id);
          return ['is_us_passport_holder', 'is_green_card_holder'].some((name) => answerOf(signatory?.[name]) === 'Yes');
        },
        ids: [answers, ...tabRecords.map((name) => records[name])].flatMap(idsIn),
      })),
    );
  }

  /** Takes persons who have stopped signing for the company out of the application, with all their answers. */
  forgetGone(): Observable<unknown> {
    return forkJoin([this.getKycEntityBankingFormDetails(), this.getKycPowerOfAttorneyDetails()]).pipe(
      switchMap(([{ ids }, persons]) => this.forget([...new Set(ids)].filter((id) => !persons.some(({ ID }) => ID === id)))),
    );
  }

  /** The bank adds to its records, so an empty entry takes the place of what it has about a person. */
  private forget(ids: readonly string[]): Observable<unknown> {
    const nothing = Object.fromEntries(ids.map((id) => [id, {}]));
    const names = ids.length ? [formName, ...tabRecords] : [];
    return concat(...names.map((name) => this.application.put(record(name), { [name]: nothing }))).pipe(last(null, null));
  }

  /** The application's persons. One who is missing in the reply would count as gone, and lose all answers. */
  getKycPowerOfAttorneyDetails(): Observable<readonly Person[]> {
    const refuseParts = (persons: readonly Person[]) => {
      if (!persons.length || !persons.every(Boolean)) throw new Error('Who signs for the company came in part.');
    };
    return this.company.getKycPowerOfAttorneyDetails().pipe(tap(refuseParts));
  }

  putForm(id: string, answers: DraftValues): Observable<unknown> {
    return this.application.put(formRecord, { corpcustkycindform: { [id]: answers } });
  }

  saveKYCBasicDetails(id: string, personal: object): Observable<unknown> {
    return this.application.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BASIC_DTLS, { corpcustkycindbasicdtls: { [id]: personal } });
  }

  saveKYCBankingdetails(id: string, banking: object): Observable<unknown> {
    return this.application.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_BANK_DTLS, { corpcustkycindbankdtls: { [id]: banking } });
  }

  saveKYCAccActdetails(id: string, activity: object): Observable<unknown> {
    return this.application.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_Acc_Act_DTLS, { corpcustkycindaccactdtls: { [id]: activity } });
  }

  saveKYCAdditionaldetails(id: string, employment: object): Observable<unknown> {
    return this.application.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_ADDL_INFO, { corpcustkycindaddlinfo: { [id]: employment } });
  }

  saveKYCOtherInfos(id: string, other: object): Observable<unknown> {
    return this.application.put(APIUrl.KycIndividual.SAVE_CORPCUST_KYCIND_OTHER_INFO, { corpcustkycindotherinfo: { [id]: other } });
  }
}
