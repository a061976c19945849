import { preferences } from '../../core/preferences';
import { workspaceMetadata } from '../../core/workspaces';
import type { portlet } from '../../elements/widgets/frame';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { VWEC } from '../../views/multi-view';
import { openNewWindow } from './new-window';

/** A page of the bank's help, in the user's language. Where it isn't written yet, one that says so. */
export async function openHelp(file = ''): Promise<void> {
  const folder = `${workspaceMetadata.getContextRoot()}/help_files/${preferences.getPrimaryLang()}/`;
  const isThere =
    file &&
    (await fetch(folder + file, { headers: { accept: 'text/html' } }).then(
      ({ ok }) => ok,
      () => false,
    ));
  openNewWindow(folder + (isThere ? file : 'UnderConstruction.html'));
}

/** The terms of what the function code stands for. */
export const openTerms = (functionCode: string): void =>
  openNewWindow(`/telvoriweb/telvori/jsps/TermsConditions.jsp?INPUT_FUNCTION_CODE=${encodeURIComponent(functionCode)}`);

widgetListener.registerListener('help', (frame?: portlet) => void openHelp(frame?.mvConf.describe(VWEC.HELP)));
