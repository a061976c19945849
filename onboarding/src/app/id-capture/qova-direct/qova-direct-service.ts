import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, map, type Observable, tap } from 'rxjs';
import type { DraftValues } from '../../core/forms/draft';
import type { ExistenceValidationRequest } from '../../core/models';
import { APIUrl, format, record } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';

export type Registration = Readonly<Record<string, string | undefined>>;

/** What was entered but not sent as complete yet. */
const answersRecord = record<'corpcustibform', DraftValues>('corpcustibform');

export interface SavedRegistration {
  registration: Registration;
  answers: DraftValues;
}

/** The company's registration for online banking, as the bank keeps it. */
@Injectable({ providedIn: 'root' })
export class QovaDirectService {
  private readonly network = inject(NetworkService);
  /** True once the bank holds a registration that was signed; nobody can sign without the declaration. */
  readonly isCompletedFlow = new BehaviorSubject(false);

  load(reference: string): Observable<SavedRegistration> {
    return this.network.readForm(APIUrl.OnlineBanking.GET_REGISTRATION, reference).pipe(
      map(({ corpcustibbasic, corpcustibform }) => ({ registration: corpcustibbasic ?? {}, answers: corpcustibform ?? {} })),
      tap(({ registration }) => this.isCompletedFlow.next(!!registration['SIGNATURE'])),
    );
  }

  putForm(reference: string, changed: DraftValues): Observable<unknown> {
    return this.network.call(format(answersRecord, reference), 'PUT', {}, { corpcustibform: changed });
  }

  save(reference: string, registration: object): Observable<unknown> {
    return this.network.call(format(APIUrl.OnlineBanking.REGISTRATION, reference), 'PUT', {}, { corpcustibbasic: registration });
  }

  /** A reply means that the user ID is free. */
  existenceValidation(request: ExistenceValidationRequest, reference: string): Observable<unknown> {
    return this.network.call(format(APIUrl.OnlineBanking.USER_ID_FREE, reference), 'POST', {}, request);
  }
}
