import { VYRDOWNLOADMGR, downloadProvider } from '../../../core/script-sets';
import { firstChoice, formId, type DateFilterConfig, type Filtered } from '../../../views/date-filter';
import './shaping.css';

/** Shows the form that restricts a list to a period. It ends when the returned function is called. */
export function showDateForm(place: HTMLElement, config: DateFilterConfig, list: Filtered): () => void {
  let end: (() => void) | undefined = () => (end = undefined);
  VYRDOWNLOADMGR.requestScripts(downloadProvider.getMergedArray(['FORM_CONTAINER', 'FORM_VIEW']), async () => {
    const { FormManager } = await import('../../../forms/manager');
    if (!end) return;
    const form = new FormManager({ formId, modelData: firstChoice(config), additionalConfig: { ...config, MULTI_VIEW: list } });
    place.append(form.getFormView());
    end = () => form.destroy();
  });
  return () => end?.();
}
