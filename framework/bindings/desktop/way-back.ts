import { CommManager } from '../../core/message-bus';
import { leaveForms } from '../../elements/leaving';
import type { HashData, HashManager } from './hash-state';
import { leaveUppermost } from './uppermost';

/** So that the browser's Back leads to the workspace before, and a reload to this one. In the `first` one the address may say nothing. */
export function keepInAddress(hash: HashManager, first: string, open: (workspaceId: string) => void): void {
  let shown = String(hash.getHashData().WORKSPACE_ID || first);
  CommManager.registerHandler('onWorkspaceSwitch', 'vyr.HashManager', undefined, ({ CURRENT_WORKSPACE_ID }: Record<string, string>) => {
    shown = CURRENT_WORKSPACE_ID;
    if (shown !== (hash.getHashData().WORKSPACE_ID ?? first)) void hash.updateHash({ WORKSPACE_ID: shown });
  });
  CommManager.registerHandler('hashupdated', 'viewport', undefined, ({ WORKSPACE_ID = first }: HashData) => {
    if (!WORKSPACE_ID || WORKSPACE_ID === shown) return;
    // Whoever goes back from a window or a menu means that, not the workspace behind it.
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
