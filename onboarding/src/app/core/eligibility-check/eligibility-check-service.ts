/*
 * Reads and writes the eligibility answers as one record, at an address built from the reference.
 * Both methods share that address and the key corpcusteligibility, so a save sends the same shape
 * that a load is typed to return.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Flag } from '../models';
import { format, record } from '../services/api-url';
import { NetworkService } from '../services/network-service';

/** One answer for each question, by the question's name. */
export type Eligibility = Readonly<Record<string, Flag>>;
const url = record<'corpcusteligibility', Eligibility>('corpcusteligibility');

@Injectable({ providedIn: 'root' })
export class EligibilityCheckService {
  private readonly network = inject(NetworkService);

  load(reference: string): Observable<{ corpcusteligibility?: Eligibility }> {
    return this.network.call(format(url, reference), 'GET');
  }

  save(reference: string, answers: Eligibility): Observable<unknown> {
    return this.network.call(format(url, reference), 'PUT', {}, { corpcusteligibility: answers });
  }
}
