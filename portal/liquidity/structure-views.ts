// Shows a sweep structure as a diagram or a list, with menus for its accounts and instructions.
import { binding } from '../../framework/core/binding';
import { toUsersDate } from '../../framework/forms/formats';
import { agreed, ask, showFailure, told } from '../shell/ask';
import { get } from '../shell/fields';
import { change as patch, type Row } from '../shell/form';
import { orgChart } from '../shell/org-chart';
import { drawRows } from '../shell/rows';
import { changeAtBank, codesFor, mayAmend, say } from './codes';
import { openInstruction, type Instructed } from './instruction';
import { amountsOf, briefAmountsOf, changesBetween, differences, showInstruction, timesOf } from './instruction-detail';
import { showLoans } from './loan-detail';
import { isChanging, isLive, isWhole, judgeDates, managed, take, type Managed } from './managed';
import { calendarsIn } from './schedule';
import { onSide } from './sides';
import { findInstruction, inOrder, isNew, putInstruction, removeAccount, removeInstruction, visibleIn, type Structure } from './structure';
import { hasOwnTerms, termsIn } from './terms';
import { catchUp, changeCopy } from './working-copy';
import type { MenuEntry } from '../../framework/binding';
import type { FormManager } from '../../framework/forms/manager';
import type { OrgInput } from '../../framework/views/org-tree';

/** The codes of the bank's working copy: changes to single instructions are sent with the codes of a new structure. */
const workingCopy = codesFor('CRSTRC');

/** With other instructions, sending the structure isn't the same request as before. */
function redraw(fm: FormManager): Promise<void> {
  fm.intention = undefined;
  judgeDates(fm);
  const isAmended = isLive(managed(fm)) && managed(fm).structure.INSTR_LIST.some(changeTo);
  patch(fm, { set: { IS_AMENDED: isAmended ? 'Y' : '' } });
  return draw(fm);
}

/**
 * Whether the window shows the structure as the bank has it. After a lost answer
 * it may not: then it is drawn again, and the user's action isn't carried out.
 */
export async function isCurrent(fm: FormManager): Promise<boolean> {
  if (!(await catchUp(managed(fm).structure))) return true;
  await redraw(fm);
  void told({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say('MSG_CAUGHT_UP') });
  return false;
}

const inMenu = (fm: FormManager, run: () => unknown) => (): void =>
  void isCurrent(fm)
    .then((isSo) => isSo && run())
    .catch(showFailure);

const remove = (fm: FormManager, question: string, action: string, what: Row, apply: (structure: Structure) => void) =>
  inMenu(fm, async () => {
    if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say(question) }))) return;
    await changeCopy(managed(fm).structure, () => changeAtBank(workingCopy, action, what), apply);
    await redraw(fm);
  });

export const instructed = (fm: FormManager): Instructed => ({
  ...managed(fm),
  isLive: isLive(managed(fm)),
  structure: take(fm),
  taken(instruction) {
    putInstruction(managed(fm).structure, instruction);
    return redraw(fm);
  },
});

/** Menu entries for an instruction. A live one is changed by an amendment; one that was just added can also be removed. */
function changesOf(fm: FormManager, instruction: Row): MenuEntry[] {
  const { structure } = managed(fm);
  const { INSTR_ID } = instruction;
  if (!isChanging(managed(fm)) || isWhole(managed(fm))) return [];
  const edit = (label: string): MenuEntry => ({ label: say(label), run: inMenu(fm, () => openInstruction(instructed(fm), instruction)) });
  if (isLive(managed(fm)) && !isNew(structure, INSTR_ID)) return mayAmend(structure, instruction) ? [edit('LBL_AMD_INSTRUCTION')] : [];
  return [
    edit('LBL_EDIT_INSTRUCTION'),
    {
      label: say('LBL_DELETE_INSTRUCTION'),
      run: remove(fm, 'LBL_WARNING_MSG', 'DELETE_INSTR_FROM_CACHE', { INSTR_ID }, (from) => removeInstruction(from, INSTR_ID)),
    },
  ];
}

const instructionMenu = (fm: FormManager, instruction: Row): MenuEntry[] => {
  const changes = changesOf(fm, instruction);
  const { STR_ID, STR_GRPID: STR_GRP_ID } = managed(fm).structure;
  const { INSTR_ID, INSTR_ICL_ID: loan } = instruction;
  const loans = { label: say('LBL_LOANS_TITLE'), run: () => void showLoans('INST', { STR_ID, STR_GRP_ID, INSTR_ID }).catch(showFailure) };
  return [
    { label: say('LBL_VIEW_INSTRUCTION_DETAILS'), run: () => void showInstruction(instruction, changes) },
    ...changes,
    ...(loan ? [loans] : []),
  ];
};

/** Menu entries for an account. A new instruction that begins here already has this account on one side. */
function accountMenu(fm: FormManager, node: Row, feeding?: Row): MenuEntry[] {
  const { structure } = managed(fm);
  const number = String(node.accountno);
  const isInvestment = node.SUB_PROD === 'INVEST';
  // In a structure that makes loans, a further account needs an agreement first.
  if (!isChanging(managed(fm)) || isWhole(managed(fm)) || structure.PORTAL_SUBPROD === 'ETLOAN') return [];
  const add = (label: string, side: 'SUB' | 'MASTER'): MenuEntry => ({
    label: say(label),
    run: inMenu(fm, () => openInstruction(instructed(fm), onSide(side, node))),
  });
  // Removing an account removes its instructions, so none of them may be live.
  const isRemovable =
    feeding &&
    structure.INSTR_LIST.every(
      ({ INSTR_ID, INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }) =>
        ![INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO].includes(number) || isNew(structure, INSTR_ID),
    );
  return [
    ...(isInvestment && !feeding ? [] : [add('LBL_ADD_SUB_ACC', 'MASTER')]),
    ...(isInvestment || feeding ? [] : [add('LBL_ADD_MASTER_ACC', 'SUB')]),
    ...(isRemovable
      ? [
          {
            label: say('LBL_DELETE_ACC'),
            run: remove(fm, 'LBL_DEL_ACC_WARNING_MSG', 'DELETE_AN_ACC_FROM_CACHED_INSTRS', { ACCOUNT_NO: number }, (from) =>
              removeAccount(from, number),
            ),
          },
        ]
      : []),
  ];
}

/** The text for what an amendment does to an instruction; empty if it does nothing. */
export function changeTo({ INSTR_TRACKER: mark, OLD_INSTR_PRIORITY: before }: Row): string {
  if (!mark) return '';
  return say(`LBL_CHANGE_${mark === 'T' ? 'END' : before ? 'AMENDED' : 'NEW'}`);
}

const changedIn = (fm: FormManager, instruction: Row): string[] => {
  const { before } = managed(fm);
  const known = before && findInstruction(before, instruction.INSTR_ID);
  if (!known) return [];
  const [old, now] = [known, instruction].map(({ INSTR_PRIORITY }) => ({ PRIORITY: String(INSTR_PRIORITY) }));
  return [...changesBetween(old, now), ...(instruction.INSTR_TRACKER === 'N' ? differences(instruction, known) : [])];
};
/** The changes to the structure's own details. The days of a pause are only compared while it goes on: a beginning or an end says so itself. */
export function changedDetails({ structure, before }: Managed): string {
  const isStillPaused = before?.SUSPEND_FLG === 'Y' && structure.PORTAL_SUSPEND_FLG === 'Y';
  const dates = ['STR_START_DATE', 'STR_END_DATE', ...(isStillPaused ? ['STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'] : [])];
  const detailsOf = (row: Row) => ({
    STR_NAME: row.STR_NAME,
    ...Object.fromEntries(dates.map((name) => [name, toUsersDate(row[name] ?? '')])),
  });
  return before ? changesBetween(detailsOf(before), detailsOf(structure)).join(' · ') : '';
}

const openMenu = (title: string, entries: MenuEntry[], event: MouseEvent): void =>
  void (entries.length && binding().openMenu?.(title, entries, event));

const chartOf = (fm: FormManager, inputs: OrgInput[]) =>
  orgChart({
    inputs,
    card: ({ name, accountno, currency, UTD_PRODECT_DESC: investment }: Row) => (investment ? [investment] : [name, accountno, currency]),
    flow: (instruction: Row) => [changeTo(instruction), briefAmountsOf(instruction)].filter(Boolean).join(' · '),
    onNode: ({ node, instDetail }, event) => node && openMenu(String(node.name), accountMenu(fm, node, instDetail || undefined), event),
    onFlow: ({ instDetail }, event) => instDetail && openMenu(amountsOf(instDetail), instructionMenu(fm, ownOf(fm, instDetail)), event),
  });
/** The structure's own instruction, of which the chart has a copy. */
const ownOf = (fm: FormManager, { INSTR_ID }: Row): Row =>
  managed(fm).structure.INSTR_LIST.find((each) => Number(each.INSTR_ID) === Number(INSTR_ID))!;

const places = new WeakMap<FormManager, HTMLElement>();
/** The element in which the structure is drawn, as long as its window is open. */
export function placeOf(fm: FormManager): HTMLElement {
  const place = places.get(fm) ?? document.createElement('div');
  if (!places.has(fm)) {
    places.set(fm, place);
    draw(fm).catch(showFailure);
  }
  return place;
}

export async function draw(fm: FormManager): Promise<void> {
  const place = places.get(fm);
  const { structure } = managed(fm);
  if (!place) return;
  if (get(fm, 'VIEW') === 'LIST_VIEW') {
    const changesIn = (row: Row) => [changeTo(row), ...changedIn(fm, row)].filter(Boolean).join(' · ');
    const columns = [
      { id: 'INSTR_PRIORITY', label: say('LBL_PRIORITY'), isNumeric: true },
      { id: 'INSTR_SUB_ACC_NAME', label: say('LBL_SUB_ACC') },
      { id: 'INSTR_MASTER_ACC_NAME', label: say('LBL_MASTER_ACC') },
      { id: 'SWEEP', label: say('LBL_SWEEP'), text: amountsOf },
      { id: 'WHEN', label: say('LBL_VIEW_EXEC_FREQ_VALUE'), text: (row: Row) => timesOf(row, structure) },
      ...(structure.INSTR_LIST.some(hasOwnTerms) ? [{ id: 'TERMS', label: say('LBL_TERMS'), text: termsIn }] : []),
      ...(structure.INSTR_LIST.some(changesIn) ? [{ id: 'INSTR_TRACKER', label: say('LBL_CHANGE'), text: changesIn }] : []),
    ];
    const rows = managed(fm).mode === 'DECIDE' ? inOrder(structure) : visibleIn(structure);
    const calendars = calendarsIn(rows, managed(fm).init.CAL_LIST).map((text) => {
      const line = document.createElement('p');
      line.textContent = text;
      return line;
    });
    return place.replaceChildren(
      drawRows({ columns, rows, none: say('LBL_NO_INSTR'), menu: (row) => instructionMenu(fm, row) }).element,
      ...calendars,
    );
  }
  const data = { JSON_INSTR_DATA: JSON.stringify(structure), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_INSTR_DATA' };
  const { ORGVIEW_CHART_LIST = [] } = await ask<{ ORGVIEW_CHART_LIST?: OrgInput[] }>(workingCopy, 'FORMAT_STR_DATE_FOR_ORG_VIEW', data);
  place.replaceChildren((await chartOf(fm, ORGVIEW_CHART_LIST)).element);
}
