import { inject, Injectable } from '@angular/core';
import { type Observable, tap } from 'rxjs';
import { type EntityDocument, FormLovList, type ListReply, type TradeLicenseDetails } from '../models';
import { AboutYouService } from './about-you-service';
import { APIUrl, format } from './api-url';
import { NetworkService } from './network-service';
import { SessionStorageService } from './session-storage-service';

@Injectable({ providedIn: 'root' })
export class TradeLicenseService {
  private readonly network = inject(NetworkService);
  private readonly session = inject(SessionStorageService);
  private readonly application = inject(AboutYouService);

  getEntityList(): Observable<ListReply> {
    return this.network.call(format(APIUrl.Common.OPTION_LIST, FormLovList.ENTITY_TYPE), 'GET');
  }

  getIssuingAuthorityList(): Observable<ListReply> {
    return this.network.call(format(APIUrl.Common.OPTION_LIST, FormLovList.ISSUING_AUTHORITY), 'GET');
  }

  getTradeLicenseManual(reference: string): Observable<{ corpcustotherissuer?: TradeLicenseDetails }> {
    return this.network
      .call(format(APIUrl.TradeLicense.DETAILS, reference), 'GET')
      .pipe(tap(({ corpcustotherissuer }) => this.keepIssuer(corpcustotherissuer)));
  }

  /** Saves some or all of the licence's details, the issuing authority among them. */
  saveTradeLicense(details: TradeLicenseDetails): Observable<unknown> {
    const url = format(APIUrl.TradeLicense.DETAILS, this.application.getAppRefNumber());
    return this.network.call(url, 'PUT', {}, { corpcustotherissuer: details }).pipe(tap(() => this.keepIssuer(details)));
  }

  getEntityDocuments(reference: string): Observable<{ corpentitydoclistresp: readonly EntityDocument[] }> {
    return this.network.call(format(APIUrl.TradeLicense.ENTITY_DOCUMENTS, reference), 'GET');
  }

  /** The code of the authority that issued the licence; uploads carry it. */
  getSelectedIssuer(): string {
    return this.session.getItem('selectedTradeLicense') ?? '';
  }

  private keepIssuer(details: TradeLicenseDetails | undefined): void {
    if (details?.issuingAuthority) this.session.setItem('selectedTradeLicense', details.issuingAuthority);
  }
}
