// Small registries that products share. They live as long as the page.

const menuRenderers = new Map<string, unknown>();
/** What draws the menu of a workspace. */
export const MCR = {
  register: (workspaceId: string, renderer: unknown): void => void menuRenderers.set(workspaceId, renderer),
  getWsRenderer: (workspaceId: string): unknown => menuRenderers.get(workspaceId) || null,
};

const forms = new Map<string, string>();
/** Forms that are only known while the portal runs. */
export const VDFR = {
  registerDynamicForm: (key: string, formId: string): void => void forms.set(key, formId),
  getDynamicForm: (key: string): string | undefined => forms.get(key),
  removeDynamicForm: (key: string): void => void forms.delete(key),
};
