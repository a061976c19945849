import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { EntityDocument } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { APIUrl } from '../services/api-url';
import { TradeLicenseService } from '../services/trade-license-service';

@Injectable({ providedIn: 'root' })
export class AccountOpeningChecklistService {
  private readonly application = inject(AboutYouService);
  private readonly licences = inject(TradeLicenseService);

  /** The documents that the bank cannot do without. */
  getNeededDocuments(): Observable<readonly EntityDocument[]> {
    return this.licences
      .getChecklist(this.application.getAppRefNumber())
      .pipe(map((documents) => documents.filter(({ mandatory }) => mandatory === '1')));
  }

  /** The applicant has everything together: the next resume leads past this page. */
  confirm(): Observable<unknown> {
    return this.application.put(APIUrl.Common.CHECKLIST, { corpcustaochklist: { confirmed: '1' } });
  }
}
