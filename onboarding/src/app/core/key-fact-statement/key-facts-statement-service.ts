/*
 * Saves the three agreements as part of the applicant's basic details, under the application's
 * reference.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { BasicDetails } from '../models';
import { APIUrl, format } from '../services/api-url';
import { NetworkService } from '../services/network-service';

/**
 * Picked from BasicDetails, so a renamed member there fails to compile here.
 */
type Agreements = Pick<BasicDetails, 'keyFeaturesAgreement1' | 'keyFeaturesAgreement2' | 'keyFeaturesAgreement3'>;

@Injectable({ providedIn: 'root' })
export class KeyFactsStatementService {
  private readonly network = inject(NetworkService);

  /**
   * Sends only the agreements, wrapped in corpcustbasicdtls, the same group in which setOldDetails
   * later finds them.
   */
  save(reference: string, consent: { corpcustbasicdtls: Agreements }): Observable<unknown> {
    return this.network.call(format(APIUrl.Common.BASIC_DETAILS, reference), 'PUT', {}, consent);
  }
}
