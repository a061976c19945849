import { getDomainUrl } from '../../core/hybrid-config';
import { csrfPairs } from './requests';
import { startTimer } from './session';

/** Opens a page of the bank beside the portal. Its parameters are posted, so that they stand in no address and no log. */
export function openNewWindow(address: string): void {
  const url = new URL(address, document.baseURI);
  const form = Object.assign(document.createElement('form'), {
    method: 'post',
    target: '_blank',
    action: url.origin + url.pathname,
    hidden: true,
  });
  // The bank's own pages may look at the portal: one prints what stands there.
  if (url.origin === new URL(getDomainUrl(), document.baseURI).origin) form.setAttribute('rel', 'opener');
  for (const [name, value] of [...url.searchParams, ...Object.entries(csrfPairs())])
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  document.body.append(form);
  form.submit();
  form.remove();
  startTimer();
}
