import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, map, type Observable, tap } from 'rxjs';
import type { ExistenceValidationRequest } from '../../core/models';
import { APIUrl, format } from '../../core/services/api-url';
import { NetworkService } from '../../core/services/network-service';

export type Registration = Readonly<Record<string, string | undefined>>;

/** The company's registration for online banking, as the bank keeps it. */
@Injectable({ providedIn: 'root' })
export class QovaDirectService {
  private readonly network = inject(NetworkService);
  /** True once the bank holds a registration that was signed; nobody can sign without the declaration. */
  readonly isCompletedFlow = new BehaviorSubject(false);

  load(reference: string): Observable<Registration> {
    return this.network.call(format(APIUrl.OnlineBanking.GET_REGISTRATION, reference), 'GET').pipe(
      map(({ corpcustibbasic }) => corpcustibbasic ?? {}),
      tap(({ SIGNATURE }) => this.isCompletedFlow.next(!!SIGNATURE)),
    );
  }

  save(reference: string, registration: object): Observable<unknown> {
    return this.network.call(format(APIUrl.OnlineBanking.REGISTRATION, reference), 'PUT', {}, { corpcustibbasic: registration });
  }

  /** A reply means that the user ID is free. */
  existenceValidation(request: ExistenceValidationRequest, reference: string): Observable<unknown> {
    return this.network.call(format(APIUrl.OnlineBanking.USER_ID_FREE, reference), 'POST', {}, request);
  }
}
