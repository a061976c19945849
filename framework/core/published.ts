import { getDomainUrl } from './hybrid-config';
import { preferences } from './preferences';
import { workspaceMetadata } from './workspaces';

/** The address of a page that the bank publishes in the user's language. If the bank hasn't written it yet, a page that says so. */
export async function publishedPage(folder: 'help_files' | 'TermsAndConditions', page?: string): Promise<string> {
  const place = `${workspaceMetadata.getContextRoot()}/${folder}/${preferences.getPrimaryLang()}/`;
  const addressOf = (name: string) => new URL(place + name, getDomainUrl() || location.href).href;
  const isThere =
    page &&
    (await fetch(addressOf(page), { headers: { accept: 'text/html' } }).then(
      ({ ok }) => ok,
      () => false,
    ));
  return addressOf(isThere ? page : 'UnderConstruction.html');
}
