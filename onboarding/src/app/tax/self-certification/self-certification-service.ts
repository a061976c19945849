import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import type { BasicDetails, TradeLicenseDetails } from '../../core/models';
import { AboutYouService } from '../../core/services/about-you-service';
import { APIUrl, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';
import type { ControlPerson, crscontrolpersoninfo } from './record';

/** All answers, finished or not. */
const formRecord = record<'crscontrolpersonform', DraftValues>('crscontrolpersonform');
const personRecord = record('crscontrolpersoninfo');

/** What the bank has of the application when the page opens. */
export interface Saved {
  /** Nothing, where the bank does not know who it is. */
  crscontrolpersoninfo?: ControlPerson | null;
  crscontrolpersonform?: DraftValues;
  corpcustbasicdtls?: Partial<BasicDetails>;
  corpcustotherissuer?: TradeLicenseDetails;
}

/** What the bank keeps of the person who controls the company. */
@Injectable({ providedIn: 'root' })
export class SelfCertificationService {
  private readonly network = inject(NetworkService);
  private readonly application = inject(AboutYouService);

  load(): Observable<Saved> {
    return this.network.readForm(APIUrl.Common.GET_ACC_OPEN, this.application.getAppRefNumber()).pipe(map((saved) => saved as Saved));
  }

  putForm(answers: DraftValues): Observable<unknown> {
    return this.application.put(formRecord, { crscontrolpersonform: answers });
  }

  putPerson(person: ReturnType<typeof crscontrolpersoninfo>): Observable<unknown> {
    return this.application.put(personRecord, { crscontrolpersoninfo: { appRef: this.application.getAppRefNumber(), ...person } });
  }
}
