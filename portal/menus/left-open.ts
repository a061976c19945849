// At a desk, these windows open again when the page is reloaded.
import { isOnPhone } from '../../framework/core/binding';
import { CommManager } from '../../framework/core/message-bus';
import { windowState } from '../../framework/core/saved-state';
import { opener } from '../shell/open';
import { isBuilt } from './waiting';

const KEY = 'OPEN_WIN';
const windows = ['productRateCardWinId', 'AUDIT_LIST_VIEW_WINDOW'];

/**
 * Keeps a repeated workspaceready from opening the window twice or adding a second pagehide
 * listener.
 */
let isWatched = false;

CommManager.registerHandler('workspaceready', 'left-open', undefined, () => {
  if (isWatched || isOnPhone()) return;
  isWatched = true;
  const left = windowState.get<{ id: string }>(KEY)?.id ?? '';
  const opening = { form: left, container: left };
  // A stored ID counts only if it is in the list above, so the empty default opens nothing.
  if (windows.includes(left) && isBuilt(opening)) void opener(opening)({});
  addEventListener('pagehide', () => {
    // Takes the first window found in the page: if both are open, productRateCardWinId is kept.
    const id = windows.find((each) => document.getElementById(`wrapper-owner_${each}`));
    if (id) windowState.set(KEY, { id });
    else windowState.clear(KEY);
  });
});
