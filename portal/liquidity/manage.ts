// The window of a sweep structure, as a diagram or a list. Who makes it, changes it, or decides on it differ in what they may do there.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { toUsersDate } from '../../framework/forms/formats';
import { agreed, ask, showFailure } from '../shell/ask';
import { get } from '../shell/fields';
import { change as patch, isComplete, pick, same, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { orgChart } from '../shell/org-chart';
import { drawRows } from '../shell/rows';
import { defineWindow } from '../shell/window';
import { approve, reject, remove as deleteTransaction } from './approval';
import { change, choicesOf, codesFor, kindOf, mayManage, say, showSaved, submit, tellProblem, type LiquidityFunction } from './codes';
import { onSide, openInstruction, type Instructed } from './instruction';
import { amountsOf, briefAmountsOf, changesBetween, differences, showInstruction } from './instruction-detail';
import { showLoans } from './loan-detail';
import { askOrder, orderIn, tryOut } from './order';
import { sentence } from './schedule';
import { hasOwnTerms, termsIn } from './terms';
import { datesFit } from './two-accounts';
import {
  amendmentOf,
  dayOf,
  findInstruction,
  hasBegun,
  inOrder,
  isNew,
  isPause,
  putInstruction,
  removeAccount,
  removeInstruction,
  type Structure,
} from './structure';
import type { FormManager } from '../../framework/forms/manager';
import type { MenuEntry } from '../../framework/binding';
import type { OrgInput } from '../../framework/views/org-tree';

const WINDOW = 'MNG_STR_WIN';

/** It is made, or mended before its approval; a live one is changed; it is looked at; a transaction waits for a decision. */
type Mode = 'DEFINE' | 'AMEND' | 'VIEW' | 'DECIDE';

interface Managed {
  structure: Structure;
  init: Row;
  functionCode: LiquidityFunction;
  mode: Mode;
  /** The transaction in which it travels, and what the user may do about that. */
  transaction?: Row;
  /** The live structure, where a change of it waits. */
  before?: Structure;
}
const managed = (fm: FormManager): Managed => fm.additionalConfig;
const isChanging = ({ mode }: Managed): boolean => mode === 'DEFINE' || mode === 'AMEND';
/** What is changed runs already: its instructions are amended or ended, and not taken out. */
const isLive = ({ functionCode }: Managed): boolean => functionCode !== 'CRSTRC';
/** A pause or an end is about the whole structure. */
const isWhole = ({ functionCode }: Managed): boolean => ['CRSTSU', 'CRSTCN'].includes(functionCode);

/** What the bank keeps while the user works on it: all that touches single instructions goes there under the codes of a new structure. */
const workingCopy = codesFor('CRSTRC');

const details = ['STR_NAME', 'STR_START_DATE', 'STR_END_DATE', 'PORTAL_SUSPEND_FLG', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'];
const take = (fm: FormManager): Structure => Object.assign(managed(fm).structure, pick(fm.getModelData(), same(...details)));

/** With other instructions it is another structure than what was sent before. */
function redraw(fm: FormManager): Promise<void> {
  fm.intention = undefined;
  judgeStart(fm);
  return draw(fm);
}

async function remove(fm: FormManager, question: string, action: string, what: Row, apply: (structure: Structure) => void): Promise<void> {
  if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say(question) }))) return;
  try {
    await change(workingCopy, action, what);
    apply(managed(fm).structure);
    await redraw(fm);
  } catch (error) {
    showFailure(error);
  }
}

const instructed = (fm: FormManager): Instructed => ({
  ...managed(fm),
  isLive: isLive(managed(fm)),
  structure: take(fm),
  taken(instruction) {
    putInstruction(managed(fm).structure, instruction);
    return redraw(fm);
  },
});

/** A live instruction is changed by an amendment of its own; one that was added just now can still be taken back. */
function changesOf(fm: FormManager, instruction: Row): MenuEntry[] {
  const { structure } = managed(fm);
  const { INSTR_ID } = instruction;
  if (!isChanging(managed(fm)) || isWhole(managed(fm))) return [];
  const edit = (label: string): MenuEntry => ({ label: say(label), run: () => void openInstruction(instructed(fm), instruction) });
  if (isLive(managed(fm)) && !isNew(structure, INSTR_ID)) {
    const right = `BOTH_ACC_ENTITLED_FOR_${amendmentOf(structure)}`;
    return mayManage(`AMEND_${amendmentOf(structure)}`) && instruction[`IS_${right}`] !== 'N' ? [edit('LBL_AMD_INSTRUCTION')] : [];
  }
  return [
    edit('LBL_EDIT_INSTRUCTION'),
    {
      label: say('LBL_DELETE_INSTRUCTION'),
      run: () => void remove(fm, 'LBL_WARNING_MSG', 'DELETE_INSTR_FROM_CACHE', { INSTR_ID }, (from) => removeInstruction(from, INSTR_ID)),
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

/** From an account, the user adds the next one: the new instruction knows this side already. */
function accountMenu(fm: FormManager, node: Row, feeding?: Row): MenuEntry[] {
  const { structure } = managed(fm);
  const number = String(node.accountno);
  // Accounts join a structure that makes loans only with an agreement.
  if (!isChanging(managed(fm)) || isWhole(managed(fm)) || structure.PORTAL_SUBPROD === 'ETLOAN') return [];
  const add = (label: string, side: 'SUB' | 'MASTER'): MenuEntry => ({
    label: say(label),
    run: () => void openInstruction(instructed(fm), onSide(side, node)),
  });
  // Whatever goes through the account goes with it: nothing of that may run already.
  const isRemovable =
    feeding &&
    structure.INSTR_LIST.every(
      ({ INSTR_ID, INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO }) =>
        ![INSTR_SUB_ACC_NO, INSTR_MASTER_ACC_NO].includes(number) || isNew(structure, INSTR_ID),
    );
  return [
    add('LBL_ADD_SUB_ACC', 'MASTER'),
    ...(feeding ? [] : [add('LBL_ADD_MASTER_ACC', 'SUB')]),
    ...(isRemovable
      ? [
          {
            label: say('LBL_DELETE_ACC'),
            run: () =>
              void remove(fm, 'LBL_DEL_ACC_WARNING_MSG', 'DELETE_AN_ACC_FROM_CACHED_INSTRS', { ACCOUNT_NO: number }, (from) =>
                removeAccount(from, number),
              ),
          },
        ]
      : []),
  ];
}

/** What an amendment does to an instruction. */
function changeTo({ INSTR_TRACKER: mark, OLD_INSTR_PRIORITY: before }: Row): string {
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
/** What else an amendment changes. */
function changedDetails({ structure, before }: Managed): string {
  const detailsOf = ({ STR_NAME, STR_START_DATE = '', STR_END_DATE = '' }: Row) => ({
    STR_NAME,
    STR_START_DATE: toUsersDate(STR_START_DATE),
    STR_END_DATE: toUsersDate(STR_END_DATE),
  });
  return before ? changesBetween(detailsOf(before), detailsOf(structure)).join(' · ') : '';
}

const openMenu = (title: string, entries: MenuEntry[], event: MouseEvent): void =>
  void (entries.length && binding().openMenu?.(title, entries, event));

const chartOf = (fm: FormManager, inputs: OrgInput[]) =>
  orgChart({
    inputs,
    card: ({ name, accountno, currency }: Row) => [name, accountno, currency],
    flow: (instruction: Row) => [changeTo(instruction), briefAmountsOf(instruction)].filter(Boolean).join(' · '),
    onNode: ({ node, instDetail }, event) => node && openMenu(String(node.name), accountMenu(fm, node, instDetail || undefined), event),
    onFlow: ({ instDetail }, event) => instDetail && openMenu(amountsOf(instDetail), instructionMenu(fm, ownOf(fm, instDetail)), event),
  });
/** The chart has copies. */
const ownOf = (fm: FormManager, { INSTR_ID }: Row): Row =>
  managed(fm).structure.INSTR_LIST.find((each) => Number(each.INSTR_ID) === Number(INSTR_ID))!;

const places = new WeakMap<FormManager, HTMLElement>();

async function draw(fm: FormManager): Promise<void> {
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
      { id: 'WHEN', label: say('LBL_VIEW_EXEC_FREQ_VALUE'), text: sentence },
      ...(structure.INSTR_LIST.some(hasOwnTerms) ? [{ id: 'TERMS', label: say('LBL_TERMS'), text: termsIn }] : []),
      ...(structure.INSTR_LIST.some(changesIn) ? [{ id: 'INSTR_TRACKER', label: say('LBL_CHANGE'), text: changesIn }] : []),
    ];
    return place.replaceChildren(
      drawRows({ columns, rows: inOrder(structure), none: say('LBL_NO_INSTR'), menu: (row) => instructionMenu(fm, row) }).element,
    );
  }
  const data = { JSON_INSTR_DATA: JSON.stringify(structure), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_INSTR_DATA' };
  const { ORGVIEW_CHART_LIST = [] } = await ask<{ ORGVIEW_CHART_LIST?: OrgInput[] }>(workingCopy, 'FORMAT_STR_DATE_FOR_ORG_VIEW', data);
  place.replaceChildren((await chartOf(fm, ORGVIEW_CHART_LIST)).element);
}

const judgeDates = datesFit([
  ['STR_END_DATE', 'STR_START_DATE', 'follow', 'ERR_STR_DATES_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_START_DATE', 'follow', 'ERR_STRSTART_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_START_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPSTART_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_END_DATE', 'precede', 'ERR_STREND_SUSPEND_COMP_CHK'],
  ['STR_SUSP_END_DATE', 'STR_SUSP_START_DATE', 'follow', 'ERR_SUSPSTART_SUSPEND_COMP_CHK'],
]);

/** Nothing is swept before the structure's own first day. */
function judgeStart(fm: FormManager): void {
  const start = get(fm, 'STR_START_DATE');
  const early = managed(fm).structure.INSTR_LIST.find(
    ({ INSTR_START_DATE, INSTR_TRACKER }) => INSTR_TRACKER !== 'T' && dayOf(INSTR_START_DATE) < dayOf(start),
  );
  const problem = early && `${say('ERR_INSTRSTART_STRSTART_CHK')} ${early.INSTR_SUB_ACC_NAME}, ${toUsersDate(early.INSTR_START_DATE)}`;
  patch(fm, problem ? { mark: { STR_START_DATE: problem } } : { unmark: ['STR_START_DATE'] });
}

const send =
  (status: 'RA' | 'DR'): Step =>
  async (fm) => {
    // A change that is sent for the first time names the version of the structure that it was made to.
    const { functionCode, transaction } = managed(fm);
    const structure = take(fm);
    const version = transaction?.INPUT_VER_NO;
    const deliver = async (as: LiquidityFunction, action: string, more: Row = {}): Promise<void> => {
      const reply = await submit(
        fm,
        codesFor(as),
        action,
        status,
        { ...structure, ...(transaction && pick(transaction, same('INPUT_REFERENCE_NO', 'INPUT_VER_NO'))), ...more },
        as === 'CRSTRC' ? {} : { CASHCON_AMEND: 'N' },
      );
      VYRFORMCONTAINER.closeForm(fm);
      showSaved(codesFor(as), reply, version, structure);
    };
    const isPausing = isLive(managed(fm)) && isPause(structure, entitlement.getListOfEntitledActions('LQDY', 'MNG_STR_WIN'));
    // A pause is sent without the instructions: what was changed in them would be lost.
    if (isPausing && structure.INSTR_LIST.some(changeTo)) return tellProblem(say('ERR_PAUSE_ALONE'));
    if (isPausing || isWhole(managed(fm))) return deliver(functionCode === 'CRSTCN' ? functionCode : 'CRSTSU', 'SAVE_TXN');
    if (!structure.INSTR_LIST.length) return tellProblem(say('ERR_INSTR_MANDAT_CHK'));
    if (status === 'DR' || structure.INSTR_LIST.length === 1) return deliver(functionCode, 'MNG_STR_SAVE_TXN');
    return askOrder(structure, () => deliver(functionCode, 'MULTI_INSTR_SAVE_TXN', { INSTR_LIST: orderIn(structure) }));
  };

/** The bank keeps a structure for one user at a time. */
function release({ structure, transaction, functionCode }: Managed): void {
  const { STR_ID, STR_GRPID, INPUT_VER_NO } = structure;
  const key = transaction
    ? pick(transaction, same('INPUT_REFERENCE_NO', 'INPUT_VER_NO'))
    : { INPUT_REFERENCE_NO: `${STR_ID}_${STR_GRPID}`, INPUT_VER_NO };
  if (transaction || functionCode !== 'CRSTRC') void change(codesFor('CRSTAM'), 'CANCEL_TXN', key).catch(() => {});
}

const leave: Step = async (fm) => {
  if (isChanging(managed(fm))) {
    if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say('LBL_CANCEL_WARNING_MSG') }))) return;
    release(managed(fm));
  }
  VYRFORMCONTAINER.closeForm(fm);
};

const terminate: Step = async (fm) => {
  if (!(await agreed({ title: say('WIN_TTILE_CANCEL_STR'), message: say('WARN_MSG_CACNCEL_STR') }))) return;
  const reply = await submit(fm, codesFor('CRSTCN'), 'SAVE_TXN', 'RA', managed(fm).structure);
  VYRFORMCONTAINER.closeForm(fm);
  showSaved(codesFor('CRSTCN'), reply);
};

const edit: Step = (fm) => mend(managed(fm).transaction!, fm);
const decide =
  (run: (transaction: Row) => Promise<boolean>): Step =>
  async (fm) => {
    if (await run(managed(fm).transaction!)) VYRFORMCONTAINER.closeForm(fm);
  };

const isPausable = (fm: FormManager): boolean => isLive(managed(fm));
const isPaused = (fm: FormManager): boolean => isPausable(fm) && get(fm, 'PORTAL_SUSPEND_FLG') === 'Y';

/** What has begun can't begin on another day. */
const settings = (fm: FormManager): Row => {
  const { structure, init, mode } = managed(fm);
  const isRenamed = mode === 'DEFINE' || mayManage(`AMEND_${amendmentOf(structure)}`);
  const read = { mode: 'view' };
  return {
    VIEW: { mode: 'edit' },
    ...(hasBegun(structure.STR_START_DATE, init.NEXT_BUSINESS_DATE) && { STR_START_DATE: read }),
    ...(!isRenamed && { STR_NAME: read, STR_END_DATE: read }),
  };
};

defineWindow({
  formId: WINDOW,
  title: say('MNG_STR_WIN_TITLE'),
  bundleKey: TRB.LQDY,
  width: 900,
  items: [
    {
      itemId: 'STR_DETAILS',
      itemType: 'PANEL',
      displayNmKey: '',
      totalColumns: '3',
      children: [
        { itemId: 'OD_REJECT_REASON', itemType: 'TEXT', mode: 'view' },
        { itemId: 'CHANGE', itemType: 'TEXT', mode: 'view' },
        {
          itemId: 'STR_NAME',
          itemType: 'TEXT',
          startsRow: true,
          requiredInd: 'Y',
          maxLength: 100,
          vType: 'ALPHANUMERIC',
          allowSpaces: true,
        },
        { itemId: 'STR_START_DATE', itemType: 'DATE', requiredInd: 'Y' },
        { itemId: 'STR_END_DATE', itemType: 'DATE' },
        { itemId: 'PORTAL_SUSPEND_FLG', itemType: 'COMBO', startsRow: true, addData: choicesOf('LBL_SUSP_FLAG_', ['N', 'Y']) },
        { itemId: 'STR_SUSP_START_DATE', itemType: 'DATE', requiredInd: 'Y' },
        { itemId: 'STR_SUSP_END_DATE', itemType: 'DATE' },
        { itemId: 'VIEW', itemType: 'COMBO', startsRow: true, addData: choicesOf('MNG_STR_WIN_VIEW_', ['DIAG_VIEW', 'LIST_VIEW']) },
        { itemId: 'LBL_STR_STATUS', itemType: 'TEXT', mode: 'view' },
      ],
    },
    { itemId: 'STRUCTURE', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  tools: { print: (fm) => binding().printForm?.(fm, say('MNG_STR_WIN_TITLE')) },
  bar: {
    SUBMIT: say('LBL_SUBMIT'),
    DRAFT: say('LBL_SAVE_AS_DRAFT'),
    ADD: say('LBL_ADD_INSTRUCTION'),
    TRY: say('LBL_TRY'),
    TERMINATE: say('LBL_STR_TERMI'),
    AUTHORIZE: say('LBL_AUTHORIZE'),
    REJECT: say('LBL_REJECT'),
    EDIT: say('LBL_EDIT'),
    DELETE: say('LBL_DELETE'),
    CANCEL: say('LBL_CANCEL'),
    CLOSE: say('LBL_CLOSE'),
  },
  shown: {
    OD_REJECT_REASON: (fm) => get(fm, 'OD_REJECT_REASON'),
    CHANGE: (fm) => get(fm, 'CHANGE'),
    LBL_STR_STATUS: isPausable,
    PORTAL_SUSPEND_FLG: isPausable,
    STR_SUSP_START_DATE: isPaused,
    STR_SUSP_END_DATE: isPaused,
  },
  on: {
    vyrpreinitialize: { form: settings },
    vyrafterinitialized: {
      form: (fm) =>
        isChanging(managed(fm)) &&
        patch(fm, { least: { STR_START_DATE: managed(fm).init.NEXT_BUSINESS_DATE, STR_END_DATE: managed(fm).init.NEXT_BUSINESS_DATE } }),
    },
    vyrexternalplugin: {
      STRUCTURE: (fm) => {
        if (!places.has(fm)) {
          places.set(fm, document.createElement('div'));
          draw(fm).catch(showFailure);
        }
        return places.get(fm);
      },
    },
    vyrchange: {
      VIEW: (fm) => draw(fm),
      ...Object.fromEntries(['STR_END_DATE', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'].map((field) => [field, judgeDates])),
      STR_START_DATE: [judgeDates, judgeStart],
    },
  },
  buttons: {
    [WINDOW]: {
      SUBMIT: [(fm) => isComplete(fm), send('RA')],
      DRAFT: [send('DR')],
      ADD: [(fm) => openInstruction(instructed(fm))],
      TRY: [(fm) => tryOut(managed(fm).structure)],
      TERMINATE: [terminate],
      AUTHORIZE: [decide(approve)],
      REJECT: [decide(reject)],
      EDIT: [edit],
      DELETE: [decide(deleteTransaction)],
      CANCEL: [leave],
      CLOSE: [leave],
    },
  },
});

function buttonsOf(what: Managed): string[] {
  const { mode, structure, init, transaction = {} } = what;
  const mayAmend = mayManage(`AMEND_${amendmentOf(structure)}`);
  if (mode === 'VIEW') return ['CLOSE'];
  if (mode === 'DECIDE') return [...String(transaction.ENTITLED_ACTIONS ?? '').split(','), 'CLOSE'];
  if (mode === 'DEFINE') return ['SUBMIT', 'DRAFT', ...(isWhole(what) ? [] : ['ADD', 'TRY']), 'CANCEL'];
  return [
    'SUBMIT',
    ...(mayAmend ? ['ADD', 'TRY'] : []),
    ...(mayManage('TERMINATE') && hasBegun(structure.STR_START_DATE, init.NEXT_BUSINESS_DATE) ? ['TERMINATE'] : []),
    'CANCEL',
  ];
}

/** `replaces` is the window that led here. */
async function show(what: Managed, title = say('MNG_STR_WIN_TITLE'), replaces?: FormManager): Promise<void> {
  const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(WINDOW);
  const { structure } = what;
  const offered = buttonsOf(what);
  await openForm({
    form: WINDOW,
    container: WINDOW,
    mode: isChanging(what) ? 'edit' : 'view',
    exit: 'CUSTOM',
    title,
    extra: what,
    frame: { replaces, ACTIONS: ACTIONS.filter(({ ACTION_ID }) => offered.includes(ACTION_ID)) },
    set: {
      ...pick(structure, same(...details, 'OD_REJECT_REASON')),
      CHANGE: changedDetails(what),
      PORTAL_SUSPEND_FLG: structure.PORTAL_SUSPEND_FLG || structure.SUSPEND_FLG || 'N',
      // Whoever decides reads every instruction; others see how the accounts hang together.
      VIEW: what.mode === 'DECIDE' ? 'LIST_VIEW' : 'DIAG_VIEW',
      LBL_STR_STATUS: say(`LBL_STR_STATUS_${structure.SUSPEND_FLG === 'Y' ? 'S' : structure.STR_STATUS || 'A'}`),
    },
  });
}

/** A new structure begins with its first instruction; its name and days come when it can be seen. */
export async function initiateSweep(): Promise<void> {
  const { INIT_DATA: init } = await ask<Row>(codesFor('CRSTRC'), 'INIT_TXN_ACTION');
  if (!init.ENTL_ACC_LIST?.length) return tellProblem(say('ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL'));
  await openInstruction({
    init,
    functionCode: 'CRSTRC',
    taken: ({ SUB_PROD_CODE, ...instruction }) =>
      show({
        init,
        functionCode: 'CRSTRC',
        mode: 'DEFINE',
        structure: {
          SUB_PROD_CODE,
          STR_START_DATE: instruction.INSTR_START_DATE,
          STR_END_DATE: '',
          INSTR_LIST: [{ ...instruction, INSTR_PRIORITY: 1 }],
        },
      }),
  });
}

/** Fetches a structure and shows it: to change it, or only to see how its accounts hang together. */
export async function manageStrHandler(id: string, group: string, editFlag: 'Y' | 'N'): Promise<void> {
  const isEdited = editFlag === 'Y';
  if (isEdited && !entitlement.getListOfEntitledActions('LQDY', 'MNG_STR_WIN').length) return tellProblem(say('ERR_NOT_ENTITLED'));
  const reply = await ask<Row>(codesFor('CRSTAM'), isEdited ? 'STR_AMD_TI_DETAIL_ACTION' : 'STR_VIEW_HIERARCHY', {
    SUMMARY_SELECTED_STR_ID: id,
    STR_GRPID: group,
    MODE_SELECTED: editFlag,
  });
  const { STRUC_DATA: structure, INIT_DATA: init = {} } = reply;
  if (isEdited && structure.INSTR_LIST.some(({ GROUPSWEEPRULE }: Row) => GROUPSWEEPRULE)) return tellProblem(say('ERR_GROUP_SWEEP'));
  if (isEdited && reply.MANAGE_STR_NA) return tellProblem(reply.MANAGE_STR_NA);
  if (isEdited && !structure.ENTITLED_HOST_ACC_IDS_LIST?.length) return tellProblem(say('ERR_ATLEAST_ONE_ACC_ENTL_CHK_FAIL'));
  await show({ structure, init, functionCode: amendmentOf(structure), mode: isEdited ? 'AMEND' : 'VIEW' });
}

/** A transaction as the bank has it. Where loans are amended or a pause is mended, it is read as any other amendment. */
async function fetchTransaction(
  { TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM, INPUT_VER_NO, ACTION }: Row,
  action: string,
  more: Row,
): Promise<Managed> {
  const isAmendment = ACTION === 'AMLOSR' || (ACTION === 'CRSTSU' && more.INPUT_MODE === 'EDIT');
  const codes = codesFor(isAmendment ? 'CRSTAM' : ACTION);
  const { STRUC_DATA: structure, INIT_DATA: init } = await ask<Row>(codes, action, {
    ...more,
    INPUT_REFERENCE_NO,
    INPUT_VER_NO,
    ORIGINAL_FUNCTION_CODE: ACTION,
  });
  return {
    structure,
    init,
    functionCode: ACTION,
    mode: 'DECIDE',
    transaction: {
      INPUT_REFERENCE_NO,
      INPUT_VER_NO: structure.INPUT_VER_NO,
      ACTION,
      ENTITLED_ACTIONS: structure.ENTITLED_ACTIONS,
      KIND: kindOf(ACTION, structure),
    },
  };
}

/** Whoever decides on a change reads what it was before. */
export async function viewTransaction(row: Row): Promise<void> {
  const found = await fetchTransaction(row, 'VIEW_GET_TXN', { INPUT_MODE: 'VIEW', REQ_INIT_FROM: 'ACTIVITY_LIST_VIEW' });
  const {
    structure: { STR_ID, STR_GRPID },
    transaction,
  } = found;
  const isChange = STR_ID && /AUTHORIZE/.test(transaction?.ENTITLED_ACTIONS);
  const live = isChange
    ? await ask<Row>(codesFor('CRSTAM'), 'STR_VIEW_HIERARCHY', { SUMMARY_SELECTED_STR_ID: STR_ID, STR_GRPID, MODE_SELECTED: 'N' })
    : {};
  await show({ ...found, before: live.STRUC_DATA }, transaction?.KIND);
}

/** Takes the transaction for this user first: nobody else decides on what is being mended. */
export async function mend(row: Row, replaces?: FormManager): Promise<void> {
  const { ACTION, INPUT_VER_NO, TXN_REF_NUM, INPUT_REFERENCE_NO = TXN_REF_NUM } = row;
  await change(codesFor('CRSTAM'), 'PRE_EDIT_TXN', { INPUT_REFERENCE_NO, INPUT_VER_NO });
  const transaction = await fetchTransaction(row, 'EDIT_GET_TXN', { INPUT_MODE: 'EDIT', GENUINE_INPUT_FUNCTION_CODE: ACTION });
  await show({ ...transaction, mode: 'DEFINE' }, transaction.transaction?.KIND, replaces);
}
