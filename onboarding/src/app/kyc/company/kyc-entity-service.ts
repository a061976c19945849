/*
 * Reads and writes the bank's records of the company that applies, and keeps no answers itself.
 * One read brings all saved records, which are split by source for `KycEntityForm` to rank. Each
 * write wraps one record under its own name and passes it to `AboutYouService`. The parameter
 * types are derived from the builders in `records.ts`, so a builder and its request cannot drift
 * apart unnoticed by the type checker.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import type { Values } from '../../core/forms/fields';
import type { Person } from '../../core/forms/persons';
import { AboutYouService } from '../../core/services/about-you-service';
import { APIUrl, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';
import { toldFields } from './known-fields';
import type {
  corpcustkycentauthsign,
  corpcustkycentbasic,
  corpcustkycentmgmt,
  corpcustkycentotherinfo,
  corpcustkycentsectionb,
  corpcustkycentshhld,
} from './records';

/** All answers by tab, also those that no other record has a place for. */
const formRecord = record<'corpcustkycentform', DraftValues>('corpcustkycentform');
/**
 * Described here by `record`, as is the form's own record, while the other writes take their entry
 * from `APIUrl`.
 */
const sectionB = record('corpcustkycentsectionb');

/**
 * The sources stay apart because they differ in rank: what was told elsewhere only fills gaps that
 * the other two leave.
 */
export interface KycEntityInfo {
  /** What the bank itself knows of the company. */
  known: Values;
  /** What was told elsewhere, by tab. */
  told: Readonly<Record<string, Values>>;
  answers: DraftValues;
}

/** What the bank keeps about the company that applies. Each save takes its record; see `records.ts`. */
@Injectable({ providedIn: 'root' })
export class KycEntityService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);

  /**
   * A record that is not there yet becomes an empty object, so a first visit opens an empty form.
   * The casts check nothing at run time.
   */
  GetKYCEntityInfo(): Observable<KycEntityInfo> {
    return this.network
      .readForm(APIUrl.KycEntityForm.GET_KYC_ENITY_FORM, this.application.getAppRefNumber())
      .pipe(
        map((saved) => ({
          known: (saved['corpcustkycent'] ?? {}) as Values,
          told: toldFields(saved as Readonly<Record<string, Values | undefined>>),
          answers: (saved['corpcustkycentform'] ?? {}) as DraftValues,
        })),
      );
  }

  /**
   * Gives the persons from whom the holder of the power of attorney is chosen, or an empty list if
   * the reply names none.
   */
  getKycPowerOfAttorneyDetails(): Observable<readonly Person[]> {
    const reply = this.network.readForm(APIUrl.Common.GET_AO_1_PERS, this.application.getAppRefNumber());
    return reply.pipe(map(({ persons }) => (persons ?? []) as readonly Person[]));
  }

  /**
   * The key must match the one that `GetKYCEntityInfo` reads as `answers`, or a draft would be
   * stored but not found again.
   */
  putForm(answers: DraftValues): Observable<unknown> {
    return this.application.put(formRecord, { corpcustkycentform: answers });
  }

  putBasicDetailsInfo(basic: ReturnType<typeof corpcustkycentbasic>): Observable<unknown> {
    return this.application.put(APIUrl.KycEntityForm.PUT_KYC_ENTITY_BASIC, { corpcustkycentbasic: basic });
  }

  /**
   * Takes the complete list each time, numbered afresh from 1.
   */
  putManagementInfo(managers: ReturnType<typeof corpcustkycentmgmt>): Observable<unknown> {
    return this.application.put(APIUrl.KycEntityForm.PUT_KYC_ENTITY_MGMT, { corpcustkycentmgmt: managers });
  }

  putShareholdersInfo(shareholders: ReturnType<typeof corpcustkycentshhld>): Observable<unknown> {
    return this.application.put(APIUrl.KycEntityForm.PUT_KYC_ENTITY_SHHID, { corpcustkycentshhld: shareholders });
  }

  putAuthSignInfo(signatory: ReturnType<typeof corpcustkycentauthsign>): Observable<unknown> {
    return this.application.put(APIUrl.KycEntityForm.PUT_AUTH_SIGNATORY, { corpcustkycentauthsign: signatory });
  }

  putOtherInfo(other: ReturnType<typeof corpcustkycentotherinfo>): Observable<unknown> {
    return this.application.put(APIUrl.KycEntityForm.PUT_KYC_ENTITY_OTHER_INFO, { corpcustkycentotherinfo: other });
  }

  putSectionB(profile: ReturnType<typeof corpcustkycentsectionb>): Observable<unknown> {
    return this.application.put(sectionB, { corpcustkycentsectionb: profile });
  }
}
