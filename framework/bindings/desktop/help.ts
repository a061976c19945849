import { helpPage } from '../../core/help-page';
import { widgetListener } from '../../elements/widgets/widget-listener';
import { openNewWindow } from './new-window';

export const openHelp = async (file?: string): Promise<void> => openNewWindow(await helpPage(file));

/** The terms of what the function code stands for. */
export const openTerms = (functionCode: string): void =>
  openNewWindow(`/telvoriweb/telvori/jsps/TermsConditions.jsp?INPUT_FUNCTION_CODE=${encodeURIComponent(functionCode)}`);

widgetListener.registerListener('help', () => void openHelp());
