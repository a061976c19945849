/*
 * Opens help pages and terms in a window beside the portal, and answers the help tool of a
 * widget's frame with the file that its view names.
 */
import { publishedPage } from '../../core/published';
import type { portlet } from '../../elements/widgets/frame';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { VWEC } from '../../views/multi-view';
import { openNewWindow } from './new-window';

export const openHelp = async (file?: string): Promise<unknown> => openNewWindow(await publishedPage('help_files', file));

/** The terms of what the function code stands for. */
export const openTerms = (functionCode: string): void =>
  void openNewWindow(`/telvoriweb/telvori/jsps/TermsConditions.jsp?INPUT_FUNCTION_CODE=${encodeURIComponent(functionCode)}`);

// Without a frame the file is undefined, and `publishedPage` has to cope with that.
widgetListener.registerListener('help', (frame?: portlet) => void openHelp(frame?.mvConf.describe(VWEC.HELP)));
