import { environment } from './environment';

/** The start page of the phone app, which has the bank's online banking too. */
export const startPage = '../index.html';

/** The phone shows one page at a time, and no way back to this one; in a browser the application stays open beside it. */
export function openStartPage(): void {
  if (environment.appMode) window.location.replace(startPage);
  else window.open(startPage, '_blank', 'noopener');
}
