import { CommManager } from '../../core/message-bus';
import { leaveForms } from '../../elements/leaving';
import type { HashData, HashManager } from './hash-state';
import { leaveUppermost } from './uppermost';

/**
 * Keeps the workspace in the page's address, so that the browser's Back leads to the one before, and a reload to this one. An address
 * without a workspace means the `first`.
 */
export function keepInAddress(hash: HashManager, first: string, open: (workspaceId: string) => void): void {
  let shown = String(hash.getHashData().WORKSPACE_ID || first);
  CommManager.registerHandler('onWorkspaceSwitch', 'vyr.HashManager', undefined, ({ CURRENT_WORKSPACE_ID }: Record<string, string>) => {
    shown = CURRENT_WORKSPACE_ID;
    if (shown !== (hash.getHashData().WORKSPACE_ID ?? first)) void hash.updateHash({ WORKSPACE_ID: shown });
  });
  CommManager.registerHandler('hashupdated', 'viewport', undefined, ({ WORKSPACE_ID = first }: HashData) => {
    if (!WORKSPACE_ID || WORKSPACE_ID === shown) return;
    // With a window or a menu open, Back closes that, and the workspace stays.
    let stays = true;
    const leave = (): void => {
      stays = false;
      open(String(WORKSPACE_ID));
    };
    if (!leaveUppermost()) leaveForms(document.body, leave);
    // Also while the user is asked whether a form may go.
    if (stays) void hash.updateHash({ WORKSPACE_ID: shown });
  });
}
