// All structures in one chart. An account opens what is known about it; a sweep shows beside the chart, or in a window where nothing stands there.
import { binding } from '../../framework/core/binding';
import { findWidget } from '../../framework/views/charts';
import { openAccount } from '../accounts/detail-view';
import { ask } from '../shell/ask';
import { opener, type Run } from '../shell/open';
import { codesFor, mayManage, say } from './codes';
import { showInstruction } from './instruction-detail';
import { manageStrHandler } from './manage';
import { amendmentOf, findInstruction, type Structure } from './structure';
import type { MenuEntry } from '../../framework/binding';
import type { MultiView } from '../../framework/views/multi-view';
import type { OrgNode, OrgTree } from '../../framework/views/org-tree';
import type { Row } from '../shell/form';

const nodeAt = (widget: MultiView, { id }: HTMLElement): OrgNode | undefined =>
  (widget.viewObj as unknown as { chart?: { tree: OrgTree } }).chart?.tree.find(id);

export function openNode(widget: MultiView, pressed: HTMLElement): void {
  const { node = '', instDetail = '', visibility = 0, children = [] } = nodeAt(widget, pressed) ?? {};
  // Accounts that the user may not see have no details.
  if (!node || visibility < 2) return;
  const { STR_ID: id, STR_GROUP_ID: group }: Row = instDetail || children[0]?.instDetail || {};
  const entry = (label: string, run: Run): MenuEntry => ({ label: say(label), run: () => void opener(run)({}) });
  const manage = (label: string, flag: 'Y' | 'N') => entry(label, () => manageStrHandler(id, group, flag));
  binding().openMenu?.(
    String(node.name),
    [
      entry('LBL_VIEW_ACCOUNT', () => openAccount({ accountId: String(node.accountno) })),
      ...(id ? [manage('LBL_VIEW_HIERARCHY', 'N'), ...(mayManage('AMEND_CRSTAM') ? [manage('LBL_EDIT', 'Y')] : [])] : []),
    ],
    pressed,
  );
}

export async function openFlow(widget: MultiView, pressed: HTMLElement): Promise<void> {
  const { STR_ID: id, STR_GROUP_ID: group, INSTR_ID: instruction }: Row = nodeAt(widget, pressed)?.instDetail || {};
  const properties = findWidget('WGT_INSTR_PROPERTY');
  if (properties) return properties.refresh({ NBR_STRCID: id, NBR_STRGRPID: group, NBR_INSTRID: instruction });
  const { STRUC_DATA: structure } = await ask<{ STRUC_DATA: Structure }>(codesFor('CRSTAM'), 'STR_VIEW_HIERARCHY', {
    SUMMARY_SELECTED_STR_ID: id,
    STR_GRPID: group,
    CASHCON_INSTR_ID: instruction,
  });
  const found = findInstruction(structure, instruction);
  const offers = mayManage(`AMEND_${amendmentOf(structure)}`)
    ? [{ label: say('LBL_AMD_INSTRUCTION'), run: () => void manageStrHandler(id, group, 'Y') }]
    : [];
  if (found) await showInstruction(found, offers);
}
