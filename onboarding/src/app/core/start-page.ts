import { environment } from './environment';

/** Of the phone app, which has the bank's online banking too. */
export const startPage = '../index.html';

/** The phone shows one page at a time; in a browser the application stays open beside it. */
export function openStartPage(): void {
  if (environment.appMode) window.location.assign(startPage);
  else window.open(startPage, '_blank', 'noopener');
}
