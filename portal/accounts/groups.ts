// Groups of accounts: the list of groups, and the window in which a group is created or changed.
import { frameworkText, TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed, ask, save, text, told, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, isComplete, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { drawRows, type DrawnRows } from '../shell/rows';
import { defineWindow } from '../shell/window';
import { drawMoves } from './moves';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Every request for groups in this module goes out under these codes: the list, one group, and
 * both kinds of saving.
 */
const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'ACGRMT', page: 'ACCGRP_MAINTENANCE_VIEW', isUnlisted: true };
const [SUMMARY, GROUP] = ['ACC_GRP_SUMMARY_WIN', 'ACC_GRP_WIN'];
const say = (key: string): string => text(key, TRB.CUSER);

interface Group {
  mAccGrpId?: string;
  name: string;
  outside: Row[];
  inside: Row[];
  /** The existing groups: a new name must differ from theirs. */
  others: Row[];
  /** The group's state when it was opened. */
  before: string;
}
/**
 * What openGroup passes as `extra` is read back here. `inside` is the array that drawMoves gets
 * and that submit and leave read, so a move has to change that array itself: a copy would not be
 * saved.
 */
const groupIn = (fm: FormManager): Group => fm.additionalConfig;
/**
 * Puts a group into one string, so that two states can be compared with ===. The account numbers
 * are sorted because their order means nothing: members 2 and 1 give the same state as 1 and 2.
 * Callers that read the bank's reply turn a missing description into '', since JSON would write
 * undefined as null and the states would differ.
 */
const stateOf = (name: string, description: string, inside: Row[]): string =>
  JSON.stringify([name, description, inside.map(({ OD_PORTAL_ACC_NO }) => OD_PORTAL_ACC_NO).sort()]);

/**
 * The rows and the table of each open summary window. The GROUPS plugin below makes the entry, and
 * reload and openGroup count on finding it. Weak keys let an entry go together with its form.
 */
const summaries = new WeakMap<FormManager, { groups: Row[]; table: DrawnRows }>();

async function reload(fm: FormManager): Promise<void> {
  const { ACCGRP_SUMMARY = [] } = await ask<Row>(codes, 'INIT_ACTION');
  const { groups, table } = summaries.get(fm)!;
  // The array is refilled, not replaced: the table was drawn from this very array, and redraw is
  // given no rows. A reply without a summary empties the list.
  groups.splice(0, groups.length, ...ACCGRP_SUMMARY);
  table.redraw();
}

/**
 * Without a group this opens an empty window for a new one, with the accounts that are free to
 * join. With a group, its ID is enough for the request, and the reply fills both sides.
 */
async function openGroup(summary: FormManager, group?: Row): Promise<void> {
  const reply = await ask<Row>(codes, group ? 'LIB_VIEW' : 'LIB_ACCT_DETAIL', group ? { ACC_GRP_ID: group.mAccGrpId } : {});
  const { ACCOUNT_DETAILS = [], UNGROUPED_ACCOUNTS = [], ACC_GR_DESC = '' }: Row = reply;
  // Every account's row carries the group's name, and the fresh reply goes before the list's row.
  // A group without accounts has no such row, so the name that the caller passed is used.
  const name = group ? (ACCOUNT_DETAILS[0]?.ACC_GR_NAME ?? group.ACC_GR_NAME) : '';
  await openForm({
    form: GROUP,
    container: GROUP,
    exit: 'CUSTOM',
    set: { ACC_GRP_NM: name, ACC_GRP_DESC: ACC_GR_DESC },
    extra: {
      mAccGrpId: group?.mAccGrpId,
      name,
      outside: UNGROUPED_ACCOUNTS,
      inside: ACCOUNT_DETAILS,
      others: summaries.get(summary)!.groups,
      before: stateOf(name, ACC_GR_DESC, ACCOUNT_DETAILS),
      summary,
    },
  });
}

/** Refuses a name that another group has, and the one that the bank uses for accounts without a group. */
const checkName: Rule = (fm, name = '') => {
  // The list of others includes the group itself, so its own name at opening has to be let
  // through. Names are compared exactly here, while the reserved name below is found in any case
  // and with spaces around it: ' Not Grouped ' is refused.
  const { others, name: before } = groupIn(fm);
  const isTaken = name !== before && others.some(({ ACC_GR_NAME }) => ACC_GR_NAME === name);
  const problem = name.trim().toLowerCase() === 'not grouped' ? 'ERR_NOT_GROUPED_MSG_NAME' : isTaken && 'ERR_CREATE_MSG_NAME';
  change(fm, problem ? { mark: { ACC_GRP_NM: say(problem) } } : { unmark: ['ACC_GRP_NM'] });
};

/** Whether somebody else has changed the group since it was opened. The request has the whole group, and would undo their change. */
async function isOutdated(fm: FormManager): Promise<boolean> {
  const { mAccGrpId, inside, before } = groupIn(fm);
  // A new group has no ID yet, so nobody else can have changed it.
  if (!mAccGrpId) return false;
  const { ACCOUNT_DETAILS = [], ACC_GR_DESC = '' } = await ask<Row>(codes, 'LIB_VIEW', { ACC_GRP_ID: mAccGrpId });
  // Say the group was opened with accounts 1 and 2, and the user adds 3. If the bank now has 1 and
  // 4, the group is outdated. If it has 1, 2 and 3, with the same name and description, that is
  // the user's own change, and saving may go on.
  const now = stateOf(ACCOUNT_DETAILS[0]?.ACC_GR_NAME ?? groupIn(fm).name, ACC_GR_DESC, ACCOUNT_DETAILS);
  // The bank may already have this change, if its answer was lost.
  return now !== before && now !== stateOf(get(fm, 'ACC_GRP_NM'), get(fm, 'ACC_GRP_DESC'), inside);
}

/**
 * The order matters: an incomplete form asks the bank nothing, and the check for other changes
 * comes right before saving. The window closes only after save has resolved, so a rejected request
 * leaves the user's entries in place.
 */
const submit: Step = async (fm) => {
  const { mAccGrpId, name, inside, summary } = groupIn(fm) as Group & { summary: FormManager };
  if (!(await isComplete(fm))) return;
  if (await isOutdated(fm)) {
    const message = frameworkText('MSG_CHANGED_MEANWHILE', 'Someone else has changed this meanwhile. Here it is as it is now.');
    await told({ dialogType: 'WARNING', title: text('LBL_MESSAGE'), message });
    VYRFORMCONTAINER.closeForm(fm);
    // The user's entries are dropped here, and the window opens again with the bank's state. These
    // two fields are all that openGroup reads of a row.
    return openGroup(summary, { mAccGrpId, ACC_GR_NAME: name });
  }
  await save(codes, mAccGrpId ? 'LIB_MODIFY' : 'LIB_CREATE', {
    ...(mAccGrpId && { ACC_GRP_ID: mAccGrpId }),
    ACC_GRP_NM: get(fm, 'ACC_GRP_NM'),
    ACC_GRP_DESC: get(fm, 'ACC_GRP_DESC'),
    ACCOUNT_LIST: inside.map(({ OD_PORTAL_ACC_NO }) => OD_PORTAL_ACC_NO).join(),
  });
  VYRFORMCONTAINER.closeForm(fm);
  await reload(summary);
};

/**
 * Compares the form with its state at opening, so moving an account in and out again counts as no
 * change and closes without a question.
 */
const leave: Step = async (fm) => {
  const { before, inside } = groupIn(fm);
  const isChanged = stateOf(get(fm, 'ACC_GRP_NM'), get(fm, 'ACC_GRP_DESC'), inside) !== before;
  if (isChanged && !(await agreed({ title: say('LBL_CONFIRMATION'), message: say('LBL_CONFIRMATION_CANCEL_ACCGRP') }))) return;
  VYRFORMCONTAINER.closeForm(fm);
};

defineWindow({
  formId: GROUP,
  title: say('TITLE_ACC_GROUP'),
  bundleKey: TRB.CUSER,
  items: [
    { itemId: 'ACC_GRP_NM', itemType: 'TEXT', requiredInd: 'Y', maxLength: 35, allowSpaces: true },
    { itemId: 'ACC_GRP_DESC', itemType: 'TEXT', maxLength: 70, allowSpaces: true },
    { itemId: 'ACCOUNTS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  bar: { SUBMIT: say('LBL_SAVE_GROUP'), CANCEL: say('LBL_CLOSE') },
  on: { vyrchange: { ACC_GRP_NM: checkName }, vyrexternalplugin: { ACCOUNTS: (fm) => moves(fm) } },
  buttons: { [GROUP]: { SUBMIT: [submit], CANCEL: [leave] } },
});

/**
 * Keeps the drawn element for each form, so that a repeated call of the plugin returns the same
 * one, with the moves made so far.
 */
const drawn = new WeakMap<FormManager, HTMLElement>();
function moves(fm: FormManager): HTMLElement {
  const group = groupIn(fm);
  if (!drawn.has(fm)) {
    drawn.set(
      fm,
      drawMoves({
        left: { title: say('LBL_NOT_IN_GROUP'), rows: group.outside },
        right: { title: say('LBL_IN_GROUP'), rows: group.inside },
        nameOf: ({ OD_ACC_NAME, OD_ACC_NO }) => `${OD_ACC_NAME} ${OD_ACC_NO}`,
        allLabel: say('LBL_MOVE_ALL'),
      }),
    );
  }
  return drawn.get(fm)!;
}

defineWindow({
  formId: SUMMARY,
  title: say('TITLE_ACC_GROUPS'),
  bundleKey: TRB.CUSER,
  items: [{ itemId: 'GROUPS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' }],
  bar: { CLOSE: say('LBL_CLOSE'), CREATE: say('LBL_NEW_GROUP') },
  on: {
    vyrexternalplugin: {
      GROUPS(fm) {
        // The entry must be stored before reload runs, because reload looks it up. The empty table
        // is returned at once and filled when the bank has answered.
        if (!summaries.has(fm)) {
          const groups: Row[] = [];
          const columns = [
            { id: 'ACC_GR_NAME', label: say('LBL_ACC_GRP_NM') },
            { id: 'ACC_GR_DESC', label: say('LBL_ACC_GRP_DESC') },
          ];
          const menu = (group: Row) => [{ label: say('LBL_CHANGE_GROUP'), run: () => void openGroup(fm, group) }];
          summaries.set(fm, { groups, table: drawRows({ columns, rows: groups, none: say('LBL_NO_GROUPS'), menu }) });
          void reload(fm);
        }
        return summaries.get(fm)!.table.element;
      },
    },
  },
  buttons: { [SUMMARY]: { CREATE: [(fm) => openGroup(fm)], CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)] } },
});

/**
 * The menu of accounts imports this function by exactly this name.
 */
export const getaccGrpDeatils = (): Promise<void> => openForm({ form: SUMMARY, container: SUMMARY, exit: 'CUSTOM' });
