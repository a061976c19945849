/*
 * Reads the minimum balance that the account asks for and records the balance check of an
 * application, both through the shared network service.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { APIUrl, format } from '../services/api-url';
import { NetworkService } from '../services/network-service';

@Injectable({ providedIn: 'root' })
export class AccountBalanceCheckService {
  private readonly network = inject(NetworkService);

  /** The least average balance that the account asks for. */
  getAccountBalanceCheckData(): Observable<{ amount: number | string; currency: string }> {
    return this.network.call(APIUrl.Common.MINIMUM_BALANCE, 'GET');
  }

  /**
   * The reference number is used twice: `format` gets it for the address, and the body carries it
   * again inside `corpcustbalance`.
   */
  updateAccountBalanceCheck(request: { appRefNo: string; OTP: string }): Observable<unknown> {
    return this.network.call(format(APIUrl.Common.BALANCE_CHECK, request.appRefNo), 'PUT', {}, { corpcustbalance: request });
  }
}
