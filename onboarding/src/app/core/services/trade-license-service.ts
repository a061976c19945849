import { inject, Injectable } from '@angular/core';
import { defaultIfEmpty, forkJoin, map, type Observable, of, switchMap, tap } from 'rxjs';
import type { DraftValues } from '../forms/draft';
import {
  type DocumentRecord,
  type EntityDocument,
  FormLovList,
  isStored,
  listOf,
  type OptionRow,
  type TradeLicenseDetails,
} from '../models';
import { AboutYouService } from './about-you-service';
import { APIUrl, format, record } from './api-url';
import { DocumentSubmissionService } from './document-submission-service';
import { having, NetworkService } from './network-service';
import { SessionStorageService } from './session-storage-service';

/** What was entered but not sent as complete yet. */
const formRecord = record<'corpcustlicenceform', DraftValues>('corpcustlicenceform');

@Injectable({ providedIn: 'root' })
export class TradeLicenseService {
  private readonly network = inject(NetworkService);
  private readonly session = inject(SessionStorageService);
  private readonly application = inject(AboutYouService);
  private readonly documents = inject(DocumentSubmissionService);

  getEntityList = (): Observable<readonly OptionRow[]> => this.list(FormLovList.ENTITY_TYPE);

  getIssuingAuthorityList = (): Observable<readonly OptionRow[]> => this.list(FormLovList.ISSUING_AUTHORITY);

  getForm(): Observable<DraftValues> {
    return this.network.call(this.application.urlOf(formRecord), 'GET').pipe(map((saved) => saved.corpcustlicenceform ?? {}));
  }

  putForm(answers: DraftValues): Observable<unknown> {
    return this.application.put(formRecord, { corpcustlicenceform: answers });
  }

  getTradeLicenseManual(reference: string): Observable<{ corpcustotherissuer?: TradeLicenseDetails }> {
    return this.network
      .call(format(APIUrl.TradeLicense.DETAILS, reference), 'GET')
      .pipe(tap(({ corpcustotherissuer }) => this.keepIssuer(corpcustotherissuer)));
  }

  /** Saves some or all of the licence's details, the issuing authority among them. */
  saveTradeLicense(details: TradeLicenseDetails): Observable<unknown> {
    return this.application.put(APIUrl.TradeLicense.DETAILS, { corpcustotherissuer: details }).pipe(tap(() => this.keepIssuer(details)));
  }

  /** The documents that the bank asks of this company, each with a note of whether it is there. */
  getEntityDocuments(reference: string): Observable<readonly EntityDocument[]> {
    const url = format(APIUrl.TradeLicense.ENTITY_DOCUMENTS, reference);
    return this.network.call(url, 'GET').pipe(map(({ corpentitydoclistresp: list }) => list.filter(Boolean)));
  }

  /** The same list, also with what the bank holds already. Where the list itself does not say so, each document is asked for. */
  getChecklist(reference: string): Observable<readonly EntityDocument[]> {
    const withState = (one: EntityDocument): Observable<EntityDocument> =>
      one.statusupload == null
        ? this.documents.getStored(reference, one.doctype).pipe(map((record) => ({ ...one, ...stateIn(record) })))
        : of(one);
    return this.getEntityDocuments(reference).pipe(switchMap((list) => forkJoin(list.map(withState)).pipe(defaultIfEmpty([]))));
  }

  /** The code of the authority that issued the licence; uploads carry it. */
  getSelectedIssuer(): string {
    return this.session.getItem('selectedTradeLicense') ?? '';
  }

  /** The same code, also after a break: then only the bank knows what was chosen. */
  loadIssuer(): Observable<string> {
    if (this.getSelectedIssuer()) return of(this.getSelectedIssuer());
    return this.getTradeLicenseManual(this.application.getAppRefNumber()).pipe(map(() => this.getSelectedIssuer()));
  }

  /** An answer without the list fails here: a question without options can't be answered. */
  private list(code: FormLovList): Observable<readonly OptionRow[]> {
    return this.network.call(format(APIUrl.Common.OPTION_LIST, code), 'GET').pipe(
      having('Data'),
      map(({ Data }) => listOf(Data as readonly OptionRow[]).filter(Boolean)),
    );
  }

  private keepIssuer(details: TradeLicenseDetails | undefined): void {
    if (details?.issuingAuthority) this.session.setItem('selectedTradeLicense', details.issuingAuthority);
  }
}

function stateIn(record: DocumentRecord | null): Pick<EntityDocument, 'statusupload' | 'checkBoxEnabled'> {
  if (!record) throw new Error('An empty answer'); // the document may be there
  return { statusupload: isStored(record) ? '1' : '0', checkBoxEnabled: record.corpcustdocdtls?.checkBoxEnabled === '1' ? '1' : '0' };
}
