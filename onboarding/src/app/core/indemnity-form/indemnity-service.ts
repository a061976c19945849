import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { DraftValues } from '../forms/draft';
import type { Person } from '../forms/persons';
import type { BasicDetails } from '../models';
import { APIUrl, format, record } from '../services/api-url';
import { NetworkService } from '../services/network-service';

/** Dates are DD-MM-YYYY. The second group says which fields the bank has settled. */
export interface Indemnity {
  acceptanceDate?: string;
  accountTitle?: string;
  applicantName?: string;
  /** Who may send instructions, when it is sent. */
  authorizedPerson?: string;
  pid?: string;
  mobileNumber?: string;
  insViaEmailCheck?: string | number;
  insViaSmsCheck?: string | number;

  indemnityDate?: string;
  CUSTOMERSIGNATURE?: string;
  authorizedPersonName?: string;
  authorizedPersonMobileNo?: string;
  AUTHORIZEDPERSONEMIRATESID?: string;
}
export interface SavedIndemnity {
  corpcustindemnity?: Indemnity;
  /** What was entered but not sent as complete yet. */
  corpcustindemnityform?: DraftValues;
  corpcustbasicdtls?: Partial<BasicDetails>;
  /** The applicant comes first. */
  persons?: readonly Person[];
}

const indemnity = record<'corpcustindemnity', Indemnity>('corpcustindemnity');
const answers = record<'corpcustindemnityform', DraftValues>('corpcustindemnityform');

/** Lets the bank act on instructions that reach it by e-mail or text message. */
@Injectable({ providedIn: 'root' })
export class IndemnityService {
  private readonly network = inject(NetworkService);

  getIndemnity(reference: string): Observable<SavedIndemnity> {
    return this.network.readForm(APIUrl.Common.GET_INDEMNITY, reference) as Observable<SavedIndemnity>;
  }

  putIndemnity(reference: string, given: Indemnity): Observable<unknown> {
    return this.network.call(format(indemnity, reference), 'PUT', {}, { corpcustindemnity: given });
  }

  putForm(reference: string, changed: DraftValues): Observable<unknown> {
    return this.network.call(format(answers, reference), 'PUT', {}, { corpcustindemnityform: changed });
  }
}
