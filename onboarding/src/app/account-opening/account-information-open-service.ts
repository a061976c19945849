/*
 * Reads and writes what is kept of an account opening. Opening the form takes two reads, one for
 * the saved form and one for the account record, which `AccOpeningForm.restore` brings together.
 * Each write wraps its answers under the name of their record and goes through
 * `AboutYouService.put`. The records of single tabs also get the application number from `keyed`;
 * the draft with all answers goes without it.
 */
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { DraftValues } from '../core/forms/draft';
import type { Values } from '../core/forms/fields';
import type { Person } from '../core/forms/persons';
import type { AppRefNoRequest, BasicDetails, TradeLicenseDetails } from '../core/models';
import { AboutYouService } from '../core/services/about-you-service';
import { APIUrl, record } from '../core/services/api-url';
import { NetworkService } from '../core/services/network-service';
import type { corpcustaccinfo, corpcustcontactdtls, corpcustcrs, corpcustfatca, corpcustsignatories } from './records';

/** All answers by tab, finished or not. */
const formRecord = record<'corpcustaccopenform', DraftValues>('corpcustaccopenform');
const signatories = record('corpcustsignatories');
const crs = record('corpcustcrs');

/** What the bank has of the application when the form opens. */
export interface SavedForm {
  corpcustbasicdtls?: Partial<BasicDetails>;
  corpcustotherissuer?: TradeLicenseDetails;
  corpcustcontactdtls?: Values;
  corpcustfatca?: Values;
  /**
   * Feeds two tabs: `restore` reads both the tax answers and the declarations from this one
   * record.
   */
  corpcustaddInfo?: { corpcustcrs?: Values };
  /**
   * The first one counts as the current applicant when the form proposes or adds a signatory.
   */
  persons?: readonly Person[];
  /**
   * Spread last in `restore`, so a tab that is present here wins over the same tab read from its
   * own record.
   */
  corpcustaccopenform?: DraftValues;
}

/** What the bank keeps of the account-opening form. Each save takes its record; see `records.ts`. */
@Injectable({ providedIn: 'root' })
export class AccountInformationOpenService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);

  getAccountOpeningFormData({ appRefNo }: Pick<AppRefNoRequest, 'appRefNo'>): Observable<SavedForm> {
    // The cast checks nothing at run time. All fields of `SavedForm` are optional, so readers have
    // to cope with a record that is absent.
    return this.network.readForm(APIUrl.Common.GET_ACC_OPEN, appRefNo).pipe(map((saved) => saved as SavedForm));
  }

  getCorpCustAccInfo(): Observable<{ corpcustaccinfo?: object }> {
    return this.network.call(this.application.urlOf(APIUrl.AccountOpeningFormV2.ACCOUNT_INFORMATION), 'GET');
  }

  putForm(answers: DraftValues): Observable<unknown> {
    return this.application.put(formRecord, { corpcustaccopenform: answers });
  }

  /**
   * The parameter type is taken from the function that builds the record, so the two cannot drift
   * apart unnoticed. The other saves of single records do the same.
   */
  putAccountInformation(account: ReturnType<typeof corpcustaccinfo>): Observable<unknown> {
    return this.application.put(APIUrl.AccountOpeningFormV2.ACCOUNT_INFORMATION, { corpcustaccinfo: this.keyed(account) });
  }

  putContactDetails(contact: ReturnType<typeof corpcustcontactdtls>): Observable<unknown> {
    return this.application.put(APIUrl.AccountOpeningFormV2.CONTACT_DETAILS, { corpcustcontactdtls: this.keyed(contact) });
  }

  putFATCA(fatca: ReturnType<typeof corpcustfatca>): Observable<unknown> {
    return this.application.put(APIUrl.AccountOpeningFormV2.FATCA, { corpcustfatca: this.keyed(fatca) });
  }

  putPersonalInformation(persons: ReturnType<typeof corpcustsignatories>): Observable<unknown> {
    return this.application.put(signatories, { corpcustsignatories: this.keyed(persons) });
  }

  putCRS(certified: ReturnType<typeof corpcustcrs>): Observable<unknown> {
    return this.application.put(crs, { corpcustcrs: this.keyed(certified) });
  }

  /**
   * The number is read at each save, not when this service is created, since the service lives as
   * long as the app. `fields` is spread last: an `appRef` among them would replace the number.
   */
  private keyed = (fields: object) => ({ appRef: this.application.getAppRefNumber(), ...fields });
}
