/*
 * Opens the preferences form in a window, fetching what it needs on demand: the scripts first,
 * then the modules, then the form itself. The function returns before the window is there.
 */
import { VFLR } from '../core/registries';
import { VYRDOWNLOADMGR, downloadProvider } from '../core/script-sets';
import { workspaceMetadata } from '../core/workspaces';

/** The form in which users set their language, formats and first workspace. */
export function showPreferences(): void {
  VYRDOWNLOADMGR.requestScripts(
    downloadProvider.getMergedArray(['FORM_CONTAINER', 'WSPACE_PREF_FORMS', 'IMPL_UPDATE_PREFERENCES']),
    async () => {
      const [{ FormManager }, { VYRFORMCONTAINER }] = await Promise.all([import('../forms/manager'), import('../forms/containers')]);
      // Awaited first, because the form manager below is given only the form's ID.
      await VFLR.load('UPDATE_PREF_FORM');
      const form = new FormManager({ formId: 'UPDATE_PREF_FORM', extraParams: { WSLIST: workspaceMetadata.getWorkspacesDetail() } });
      VYRFORMCONTAINER.getWindowByFormObj(form, 'UPDATE_PREF_FORM_CONTAINER', { EXIT_ACTION: 'CANCEL' });
    },
  );
}
