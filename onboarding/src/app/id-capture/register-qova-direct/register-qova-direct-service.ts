/*
 * Sends an account number and an Emirates ID in one POST and hands back the reply, piped through
 * `having` for appRefNo. Failures are left to the subscriber, which tells them apart by status.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { APIUrl } from '../../core/services/api-url';
import { having, NetworkService } from '../../core/services/network-service';

@Injectable({ providedIn: 'root' })
export class RegisterQovaDirectService {
  private readonly network = inject(NetworkService);

  /** The application behind an account, if the card is its signatory's. */
  findApplication(accountNumber: string, emiratesId: string): Observable<{ appRefNo: string }> {
    return this.network.call(APIUrl.OnlineBanking.REGISTER, 'POST', {}, { accountNumber, emiratesId }).pipe(having('appRefNo'));
  }
}
