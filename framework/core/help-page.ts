import { getDomainUrl } from './hybrid-config';
import { preferences } from './preferences';
import { workspaceMetadata } from './workspaces';

/** The address of a page of the bank's help, in the user's language. Where it isn't written yet, of one that says so. */
export async function helpPage(file = ''): Promise<string> {
  // The pages may lie in the phone, the help lies at the bank.
  const folder = new URL(`${workspaceMetadata.getContextRoot()}/help_files/${preferences.getPrimaryLang()}/`, getDomainUrl()).href;
  const isThere =
    file &&
    (await fetch(folder + file, { headers: { accept: 'text/html' } }).then(
      ({ ok }) => ok,
      () => false,
    ));
  return folder + (isThere ? file : 'UnderConstruction.html');
}
