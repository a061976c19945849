import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { filter, finalize, type Observable, tap } from 'rxjs';
import { MessageService } from './services/message-service';
import { SpinnerService } from './services/spinner-service';

/**
 * How a screen talks to the service: the spinner lies over the screen until the reply, and a failure is shown in plain words. A reply
 * that comes after the applicant has gone back leads nowhere.
 */
@Injectable({ providedIn: 'root' })
export class Requests {
  private readonly messages = inject(MessageService);
  private readonly router = inject(Router);
  private readonly spinner = inject(SpinnerService);

  /**
   * A reply that `then` cannot use, since it came in part, counts as a failure. `failed` takes the place of the warning, for a failure that
   * the screen itself explains.
   */
  send<Reply>(
    request: Observable<Reply>,
    then: (reply: Reply) => void,
    failed: (failure: unknown) => void = (failure) => this.messages.showWarning(failure),
  ): void {
    const screen = this.router.url;
    this.spinner.show();
    request
      .pipe(
        filter(() => this.router.url === screen),
        tap(then),
        finalize(() => this.spinner.hide()),
      )
      .subscribe({ error: failed });
  }
}
