import { getDomainUrl } from '../../core/hybrid-config';
import { csrfPairs } from './requests';
import { startTimer } from './session';

/**
 * Opens a page of the bank beside the portal. Its parameters are posted, so that they stand in no address and no log.
 * A window with a name is returned, or `null` when the browser opens it only after a press of the user's.
 */
export function openNewWindow(address: string, name = '', features = ''): Window | null | undefined {
  const url = new URL(address, document.baseURI);
  const isOfBank = url.origin === new URL(getDomainUrl(), document.baseURI).origin;
  const page = isOfBank && name ? window.open('', name, features) : undefined;
  if (page === null) return page;
  const form = Object.assign(document.createElement('form'), {
    method: 'post',
    target: page ? name : '_blank',
    action: url.origin + url.pathname,
    hidden: true,
  });
  // The bank's own pages may look at the portal: one prints what stands there.
  if (isOfBank) form.setAttribute('rel', 'opener');
  for (const [name, value] of [...url.searchParams, ...Object.entries(csrfPairs())])
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  document.body.append(form);
  form.submit();
  form.remove();
  page?.focus();
  startTimer();
  return page;
}
