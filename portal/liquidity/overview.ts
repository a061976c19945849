// The chart of all structures. Pressing an account opens a menu, pressing a sweep its details.
import { binding } from '../../framework/core/binding';
import { findWidget } from '../../framework/views/shown-widgets';
import { openAccount } from '../accounts/detail-view';
import { opener, openForm, type Run } from '../shell/open';
import { simulation } from '.';
import { mayAmend, mayManage, say, tellProblem } from './codes';
import { amountsOf, showInstruction } from './instruction-detail';
import { amendInstruction, fetchToRead, manageStrHandler } from './manage';
import { findInstruction } from './structure';
import type { MenuEntry } from '../../framework/binding';
import type { MultiView } from '../../framework/views/multi-view';
import type { OrgNode, OrgTree } from '../../framework/views/org-tree';
import type { Row } from '../shell/form';

const treeOf = (widget: MultiView): OrgTree | undefined => (widget.viewObj as unknown as { chart?: { tree: OrgTree } }).chart?.tree;
const nodeAt = (widget: MultiView, { id }: HTMLElement): OrgNode | undefined => treeOf(widget)?.find(id);

/** The sweep that feeds the account or the first one below it: it names the structure. */
const structureOf = ({ instDetail = '', children = [] }: Partial<OrgNode>): Row => instDetail || children[0]?.instDetail || {};

/** The buttons below the chart are for the structure that was pressed last, or for the only one. */
const pressedLast = new WeakMap<MultiView, Row>();
export function chosenStructure(widget: MultiView): Row | undefined {
  const flows = (treeOf(widget)?.all ?? []).flatMap(({ instDetail }): Row[] => (instDetail ? [instDetail] : []));
  const isOnlyOne = new Set(flows.map(({ STR_ID, STR_GROUP_ID }) => `${STR_ID}_${STR_GROUP_ID}`)).size === 1;
  const { STR_ID, STR_GROUP_ID: STR_GRPID }: Row = pressedLast.get(widget) ?? (isOnlyOne ? flows[0] : {});
  if (STR_ID) return { STR_ID, STR_GRPID };
  tellProblem(say('MSG_CHOOSE_STRUCTURE'));
  return undefined;
}

const entry = (label: string, run: Run): MenuEntry => ({ label: say(label), run: () => void opener(run)({}) });

export function openNode(widget: MultiView, pressed: HTMLElement): void {
  const found: Partial<OrgNode> = nodeAt(widget, pressed) ?? {};
  const { node = '', visibility = 0, instDetail } = found;
  if (!node) return;
  const isInvestment = node.SUB_PROD === 'INVEST';
  // There are no details of accounts that the user may not see, nor of an investment into which no money flows.
  if (visibility < 2 || (isInvestment && !instDetail)) return;
  const account = isInvestment
    ? { accountId: String(node.HOST_ACCT_ID) }
    : { accountId: String(node.accountno), branchId: String(node.BRANCH_IDENTIFIER ?? '') };
  const structure = structureOf(found);
  const { STR_ID: id, STR_GROUP_ID: group } = structure;
  pressedLast.set(widget, structure);
  const manage = (label: string, flag: 'Y' | 'N') => entry(label, () => manageStrHandler(id, group, flag));
  const trial = entry('LBL_TRY', () => openForm({ ...simulation, extra: { strid: id, strgpid: group, mode: 'amend' } }));
  binding().openMenu?.(
    String(node.UTD_PRODECT_DESC ?? node.name),
    [
      entry('LBL_VIEW_ACCOUNT', () => openAccount(account)),
      ...(id
        ? [
            manage('LBL_VIEW_HIERARCHY', 'N'),
            ...(mayManage(`AMEND_${structure.LOAN_TYPE === 'Y' ? 'AMLOSR' : 'CRSTAM'}`) ? [manage('LBL_EDIT', 'Y')] : []),
            trial,
          ]
        : []),
    ],
    pressed,
  );
}

/** Shows the details of a sweep beside the chart. Its owner can change it there. */
export async function openFlow(widget: MultiView, pressed: HTMLElement): Promise<void> {
  const flow: Row = nodeAt(widget, pressed)?.instDetail || {};
  const { STR_ID: id, STR_GROUP_ID: group, INSTR_ID: instruction } = flow;
  if (!id) return;
  pressedLast.set(widget, flow);
  findWidget('WGT_INSTR_PROPERTY')?.refresh({ NBR_STRCID: id, NBR_STRGRPID: group, NBR_INSTRID: instruction });
  const { structure } = await fetchToRead(id, group);
  const found = findInstruction(structure, instruction);
  if (!found) return;
  const changes = mayAmend(structure, found) ? [entry('LBL_AMD_INSTRUCTION', () => amendInstruction(id, group, instruction))] : [];
  binding().openMenu?.(
    amountsOf(found),
    [entry('LBL_VIEW_INSTRUCTION_DETAILS', () => showInstruction(found, changes)), ...changes],
    pressed,
  );
}
