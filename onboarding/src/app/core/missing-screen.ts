import { inject } from '@angular/core';
import { type NavigationError, Router } from '@angular/router';
import { MessageService } from './services/message-service';

let missing = '';

/**
 * For the router: a screen whose files did not arrive can be asked for again. Some browsers remember for as long as the page stands
 * that a file failed, and a new release takes the old files away: where asking again is in vain, the next press loads a new page.
 */
export function offerScreen({ url }: NavigationError): void {
  const router = inject(Router);
  const inVain = url === missing && navigator.onLine;
  missing = url;
  inject(MessageService).offerAgain(() => {
    if (!inVain) return void router.navigateByUrl(url);
    location.hash = url;
    location.reload();
  });
}
