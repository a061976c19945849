// The window of a sweep structure, for those who define it, change it or decide on it. What can be done there depends on that.
import { TRB } from '../../framework/core/bundles';
import { entitlement } from '../../framework/core/client-metadata';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed } from '../shell/ask';
import { get } from '../shell/fields';
import { change as patch, isComplete, pick, same, type Row, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { approve, reject, remove as deleteTransaction } from './approval';
import {
  choicesOf,
  codesFor,
  help,
  mayManage,
  say,
  sentAs,
  showSaved,
  stopHolding,
  submit,
  tellProblem,
  tools,
  type LiquidityFunction,
} from './codes';
import { openInstruction } from './instruction';
import { mend } from './manage';
import { details, isChanging, isLive, isWhole, judgeDates, managed, take, type Managed } from './managed';
import { askOrder, orderIn, tryOut } from './order';
import { changedDetails, changeTo, draw, instructed, isCurrent, placeOf } from './structure-views';
import { amendmentOf, hasBegun, isPause } from './structure';
import type { FormManager } from '../../framework/forms/manager';

const WINDOW = 'MNG_STR_WIN';

/** Whether nothing has changed: then nothing is sent to be approved. */
const isAsBefore = (fm: FormManager): boolean =>
  managed(fm).mode === 'AMEND' &&
  details.every((field) => get(fm, field) === (fm.firstData[field] ?? '')) &&
  managed(fm).structure.INSTR_LIST.every((row) => !changeTo(row) && Number(row.INSTR_PRIORITY) === Number(row.OLD_INSTR_PRIORITY));

const send =
  (status: 'RA' | 'DR'): Step =>
  async (fm) => {
    // The first time a change is sent, it names the version of the structure that it was made to.
    const { functionCode, transaction } = managed(fm);
    const structure = take(fm);
    const version = transaction?.INPUT_VER_NO;
    const deliver = async (as: LiquidityFunction, action: string, more: Row = {}): Promise<void> => {
      if (isAsBefore(fm)) return tellProblem(say('ERR_NOTHING_CHANGED'));
      const reply = await submit(
        fm,
        sentAs(as),
        action,
        status,
        { ...structure, ...(transaction && pick(transaction, same('INPUT_REFERENCE_NO', 'INPUT_VER_NO'))), ...more },
        as === 'CRSTRC' ? {} : { CASHCON_AMEND: 'N' },
      );
      VYRFORMCONTAINER.closeForm(fm);
      showSaved(codesFor(as), reply, version, structure);
    };
    const isPausing = isLive(managed(fm)) && isPause(structure, entitlement.getListOfEntitledActions('LQDY', 'MNG_STR_WIN'));
    // A pause is sent without the instructions, so changes to them would be lost.
    if (isPausing && structure.INSTR_LIST.some(changeTo)) return tellProblem(say('ERR_PAUSE_ALONE'));
    if (isPausing || isWhole(managed(fm))) return deliver(functionCode === 'CRSTCN' ? functionCode : 'CRSTSU', 'SAVE_TXN');
    if (!structure.INSTR_LIST.length) return tellProblem(say('ERR_INSTR_MANDAT_CHK'));
    if (status === 'DR' || structure.INSTR_LIST.length === 1) return deliver(functionCode, 'MNG_STR_SAVE_TXN');
    return askOrder({
      structure,
      agreed: () => deliver(functionCode, 'MULTI_INSTR_SAVE_TXN', { INSTR_LIST: orderIn(structure) }),
      // With another order it isn't the same request as before.
      moved: () => void (fm.intention = undefined),
    });
  };

/** Lets go of the structure, which the bank holds for one user at a time. */
export function release({ structure, transaction, functionCode }: Managed): void {
  const { STR_ID, STR_GRPID, INPUT_VER_NO } = structure;
  const key = transaction
    ? pick(transaction, same('INPUT_REFERENCE_NO', 'INPUT_VER_NO'))
    : { INPUT_REFERENCE_NO: `${STR_ID}_${STR_GRPID}`, INPUT_VER_NO };
  if (transaction || functionCode !== 'CRSTRC') void stopHolding('CRSTAM', key);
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
  // The request to end it has the name and days that the structure has, not those that were typed.
  const asItRuns = { ...managed(fm).structure, ...pick(fm.firstData, same(...details)) };
  const reply = await submit(fm, codesFor('CRSTCN'), 'SAVE_TXN', 'RA', asItRuns);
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

/** Which fields are only read. A structure that runs can't begin on another day. To end one, nothing is entered: it ends once that is approved. */
const settings = (fm: FormManager): Row => {
  const { structure, init, mode, functionCode } = managed(fm);
  const isEnding = functionCode === 'CRSTCN';
  const isRunning = isLive(managed(fm)) && hasBegun(structure.STR_START_DATE, init.NEXT_BUSINESS_DATE);
  const isRenamed = !isEnding && (mode === 'DEFINE' || mayManage(`AMEND_${amendmentOf(structure)}`));
  const read = { mode: 'view' };
  return {
    VIEW: { mode: 'edit' },
    ...((isRunning || isEnding) && { STR_START_DATE: read }),
    ...(!isRenamed && { STR_NAME: read, STR_END_DATE: read }),
    ...(isEnding && { PORTAL_SUSPEND_FLG: read }),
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
        { itemId: 'SUB_PROD_CODE', itemType: 'TEXT', mode: 'view' },
        { itemId: 'LBL_STR_STATUS', itemType: 'TEXT', mode: 'view' },
      ],
    },
    { itemId: 'INFO_MSG_OF_AMEND_INSTR', itemType: 'LABEL' },
    { itemId: 'STRUCTURE', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  tools,
  help: help.sweeps,
  bar: {
    SUBMIT: say('LBL_SUBMIT'),
    DRAFT: say('LBL_SAVE_AS_DRAFT'),
    ADD: say('LBL_ADD_INSTRUCTION'),
    TRY: say('LBL_TRY'),
    TERMINATE: say('LBL_STR_TERMI'),
    AUTHORIZE: say('LBL_AUTHORIZE'),
    REJECT: say('LBL_REJECT'),
    EDIT_TXN: say('LBL_EDIT'),
    DELETE_TXN: say('LBL_DELETE'),
    CANCEL: say('LBL_CANCEL'),
    CLOSE: say('LBL_CLOSE'),
  },
  shown: {
    OD_REJECT_REASON: (fm) => get(fm, 'OD_REJECT_REASON'),
    CHANGE: (fm) => get(fm, 'CHANGE'),
    SUB_PROD_CODE: (fm) => get(fm, 'SUB_PROD_CODE'),
    INFO_MSG_OF_AMEND_INSTR: (fm) => get(fm, 'IS_AMENDED'),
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
    vyrexternalplugin: { STRUCTURE: placeOf },
    vyrchange: {
      VIEW: (fm) => draw(fm),
      ...Object.fromEntries(
        ['STR_START_DATE', 'STR_END_DATE', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'].map((field) => [field, judgeDates]),
      ),
    },
  },
  buttons: {
    [WINDOW]: {
      SUBMIT: [(fm) => isComplete(fm), isCurrent, send('RA')],
      DRAFT: [isCurrent, send('DR')],
      ADD: [isCurrent, (fm) => openInstruction(instructed(fm))],
      TRY: [isCurrent, (fm) => tryOut(managed(fm).structure)],
      TERMINATE: [terminate],
      AUTHORIZE: [decide(approve)],
      REJECT: [decide(reject)],
      EDIT_TXN: [edit],
      DELETE_TXN: [decide(deleteTransaction)],
      CANCEL: [leave],
      CLOSE: [leave],
    },
  },
});

function buttonsOf(what: Managed): string[] {
  const { mode, structure, init, transaction = {} } = what;
  const mayAmend = mayManage(`AMEND_${amendmentOf(structure)}`);
  if (mode === 'VIEW') return ['CLOSE'];
  if (mode === 'DECIDE') return [...transaction.allowed, 'CLOSE'];
  if (mode === 'DEFINE') return ['SUBMIT', 'DRAFT', ...(isWhole(what) ? [] : ['ADD', 'TRY']), 'CANCEL'];
  return [
    'SUBMIT',
    ...(mayAmend ? ['ADD', 'TRY'] : []),
    ...(structure.ALL_ACC_ENTITLED_FOR_CRSTCN === 'Y' && hasBegun(structure.STR_START_DATE, init.NEXT_BUSINESS_DATE) ? ['TERMINATE'] : []),
    'CANCEL',
  ];
}

/** `replaces` is the window that has opened this one. */
export async function showStructure(what: Managed, title = say('MNG_STR_WIN_TITLE'), replaces?: FormManager): Promise<void> {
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
      // The days of a pause that is over don't count for the next one.
      ...(what.mode === 'AMEND' && structure.SUSPEND_FLG !== 'Y' && { STR_SUSP_START_DATE: '', STR_SUSP_END_DATE: '' }),
      CHANGE: changedDetails(what),
      // The approver must see the structure's kind: its sweeps may be loans, or change the currency.
      SUB_PROD_CODE:
        structure.SUB_PROD_CODE_DESC ||
        what.init.SUB_PROD_LIST?.find(({ SUB_PROD_CODE: kind }: Row) => kind === structure.SUB_PROD_CODE)?.SUB_PROD_DESC ||
        structure.SUB_PROD_CODE,
      // PORTAL_SUSPEND_FLG is what a transaction asks for. On a live structure it is left from an earlier one, and SUSPEND_FLG counts.
      PORTAL_SUSPEND_FLG: (what.transaction && structure.PORTAL_SUSPEND_FLG) || structure.SUSPEND_FLG || 'N',
      // An approver begins with the list of all instructions, others with the diagram of the accounts.
      VIEW: what.mode === 'DECIDE' ? 'LIST_VIEW' : 'DIAG_VIEW',
      LBL_STR_STATUS: say(`LBL_STR_STATUS_${structure.SUSPEND_FLG === 'Y' ? 'S' : structure.STR_STATUS || 'A'}`),
    },
  });
}
