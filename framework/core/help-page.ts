import { preferences } from './preferences';
import { workspaceMetadata } from './workspaces';

/** The address of a page of the bank's help, in the user's language. Where it isn't written yet, of one that says so. */
export async function helpPage(file = ''): Promise<string> {
  const folder = `${workspaceMetadata.getContextRoot()}/help_files/${preferences.getPrimaryLang()}/`;
  const isThere =
    file &&
    (await fetch(folder + file, { headers: { accept: 'text/html' } }).then(
      ({ ok }) => ok,
      () => false,
    ));
  return folder + (isThere ? file : 'UnderConstruction.html');
}
