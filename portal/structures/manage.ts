// The window in which a sweep structure is looked at and changed: its dates, and its accounts as a diagram or a list.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed, ask, refuse, save, saveNew, text, told } from '../shell/ask';
import { orgChart } from '../shell/org-chart';
import { change, isComplete, pick, same, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { showAccepted } from '../shell/outcome';
import { drawRows } from '../shell/rows';
import { defineWindow, saveFields } from '../shell/window';
import { structureCodes, type StructureFunction } from './codes';
import { isNew, removeAccount, removeInstruction, type Structure } from './structure';
import type { FormManager } from '../../framework/forms/manager';
import type { MenuEntry } from '../../framework/binding';
import type { OrgInput } from '../../framework/views/org-tree';

/**
 * Form and container share this ID, and the buttons are registered under it. `index.ts` repeats it
 * as a literal to load this file, so the two must change together.
 */
const WINDOW = 'MNG_STR_WIN';
const say = (key: string): string => text(key, TRB.LQDY);

/**
 * What `manageStrHandler` hands over as `extra`. Removing and saving change `structure` in place,
 * so the next drawing or request starts from the changed one.
 */
interface Managed {
  structure: Structure;
  functionCode: StructureFunction;
}
const managed = (fm: FormManager): Managed => fm.additionalConfig;

/** The bank's working copy first; what it has accepted changes here, too. */
async function remove(fm: FormManager, question: string, action: string, what: Row, apply: (structure: Structure) => void): Promise<void> {
  // Without the user's consent neither the bank's copy nor this one is touched.
  if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say(question) }))) return;
  // If this rejects, the function ends before `apply`, and the structure shown here doesn't run
  // ahead of the bank's.
  await save(structureCodes('CRSTRC'), action, what);
  apply(managed(fm).structure);
  await draw(fm);
}

/**
 * Serves the rows of the list and the flows of the diagram alike. An instruction that isn't new
 * gets an empty menu.
 */
const instructionMenu = (fm: FormManager, { INSTR_ID }: Row): MenuEntry[] => (isNew(managed(fm).structure, INSTR_ID) ? [{
  label: say('LBL_DELETE_INSTRUCTION'),
  run: () => void remove(fm, 'LBL_WARNING_MSG', 'DELETE_INSTR_FROM_CACHE', { INSTR_ID }, (structure) => removeInstruction(structure, INSTR_ID)),
}] : []);

/**
 * Unlike an instruction, an account can be deleted whether it is new or not. Only the diagram
 * offers this, since the list has a row per instruction.
 */
const accountMenu = (fm: FormManager, ACCOUNT_NO: string): MenuEntry[] => [{
  label: say('LBL_DELETE_ACC'),
  run: () => void remove(fm, 'LBL_DEL_ACC_WARNING_MSG', 'DELETE_AN_ACC_FROM_CACHED_INSTRS', { ACCOUNT_NO }, (structure) => removeAccount(structure, ACCOUNT_NO)),
}];

/** Accounts, and the instructions that feed them. */
const chartOf = (fm: FormManager, inputs: OrgInput[]) => orgChart({
  inputs,
  card: ({ name, accountno, city }: Row) => [name, accountno, city],
  flow: ({ SWP_TYPE_DESC }: Row) => SWP_TYPE_DESC,
  // A binding without `openMenu` simply shows no menu.
  onNode: ({ node }) => node && binding().openMenu?.(String(node.name), accountMenu(fm, String(node.accountno))),
  onFlow: ({ instDetail }) => instDetail && binding().openMenu?.(String(instDetail.SWP_TYPE_DESC), instructionMenu(fm, instDetail)),
});

/**
 * One element per form, which `draw` refills rather than replaces. The weak keys let it go
 * together with its form.
 */
const places = new WeakMap<FormManager, HTMLElement>();

/**
 * Needs the form's entry in `places`, so it can't run before the plugin below has made one. The
 * list is drawn from the local structure, while the diagram needs an answer from the bank first.
 */
async function draw(fm: FormManager): Promise<void> {
  const place = places.get(fm)!;
  const { structure } = managed(fm);
  if (fm.model.getValue('VIEW') === 'LIST_VIEW') {
    const columns = [
      { id: 'INSTR_PRIORITY', label: say('LBL_PRIORITY'), isNumeric: true }, { id: 'SWP_TYPE_DESC', label: say('LBL_SWP_TYPE') },
      { id: 'INSTR_SUB_ACC_NO', label: say('LBL_SUB_ACC') }, { id: 'INSTR_MASTER_ACC_NO', label: say('LBL_MASTER_ACC') },
    ];
    return place.replaceChildren(drawRows({ columns, rows: structure.INSTR_LIST, none: say('LBL_NO_INSTR'), menu: (row) => instructionMenu(fm, row) }).element);
  }
  // The whole structure travels with the question, so the diagram also reflects what was removed
  // here and isn't submitted yet.
  const data = { JSON_INSTR_DATA: JSON.stringify(structure), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_INSTR_DATA' };
  const { ORGVIEW_CHART_LIST = [] } = await ask<{ ORGVIEW_CHART_LIST?: OrgInput[] }>(structureCodes('CRSTRC'), 'FORMAT_STR_DATE_FOR_ORG_VIEW', data);
  place.replaceChildren((await chartOf(fm, ORGVIEW_CHART_LIST)).element);
}

/**
 * Turns a date into a number that sorts by time: "05/03/2021" becomes 20210305. Day and month need
 * both digits for that. A missing date gives 0, which `notBefore` takes as nothing to compare.
 */
const day = (date = ''): number => Number(date.split('/').reverse().join(''));
/** Refuses a date that lies before another; where one of the two is missing, nothing is wrong. */
const notBefore = (field: string, other: string, message: string): Rule => (fm) => {
  const [date, first] = [day(fm.model.getValue(field)), day(fm.model.getValue(other))];
  // Equal dates pass. The mark also goes when either date has been emptied, so an earlier refusal
  // doesn't linger.
  change(fm, date && first && date < first ? { mark: { [field]: say(message) } } : { unmark: [field] });
};

/**
 * Copied into the form when it opens and back into the structure when it is saved. A new field of
 * the structure has to be named here to make both trips; VIEW is left out, as it only chooses the
 * drawing.
 */
const DETAILS = ['STR_NAME', 'STR_START_DATE', 'STR_END_DATE', 'PORTAL_SUSPEND_FLG', 'STR_SUSP_START_DATE', 'STR_SUSP_END_DATE'];

const saveAs = (status: string): Step => async (fm) => {
  const { structure, functionCode } = managed(fm);
  // A draft needs at least one instruction, too, though it skips the check for completeness that
  // SUBMIT makes first.
  if (!structure.INSTR_LIST.length) return refuse('ERR_INSTR_MANDAT_CHK');
  // Has to come before the request, because `saveFields` turns the structure into JSON at once and
  // would otherwise send the old details.
  Object.assign(structure, pick(fm.getModelData(), same(...DETAILS)));
  const reply = await saveNew<Row>(structureCodes(functionCode), 'MNG_STR_SAVE_TXN', saveFields(status, structure, { odTxnType: 'T' }));
  // Reached only once the bank has replied: if saving rejects, the window stays open with what was
  // typed.
  VYRFORMCONTAINER.closeForm(fm);
  showAccepted({ reference: reply.INPUT_REFERENCE_NO, status, functionCode, bundle: TRB.LQDY });
};

/** The bank keeps a structure for one user at a time. */
const leave: Step = async (fm) => {
  if (!(await agreed({ dialogType: 'WARNING', title: say('LBL_WARNING'), message: say('LBL_CANCEL_WARNING_MSG') }))) return;
  const { STR_ID, STR_GRPID, INPUT_VER_NO } = managed(fm).structure;
  // Nobody waits for this, and a failure is swallowed, so the window closes even if the bank can't
  // be reached. The reference joins both IDs: structure "S1" in group "G1" is released as "S1_G1".
  void ask(structureCodes('CRSTAM'), 'RELEASE_LOCK', { INPUT_REFERENCE_NO: `${STR_ID}_${STR_GRPID}`, INPUT_VER_NO }).catch(() => {});
  VYRFORMCONTAINER.closeForm(fm);
};

const isSuspended = (fm: FormManager): boolean => fm.model.getValue('PORTAL_SUSPEND_FLG') === 'Y';

defineWindow({
  formId: WINDOW, title: say('MNG_STR_WIN_TITLE'), bundleKey: TRB.LQDY,
  items: [
    { itemId: 'STR_NAME', itemType: 'TEXT', requiredInd: 'Y', maxLength: 100, vType: 'ALPHANUMERIC', allowSpaces: true },
    { itemId: 'STR_START_DATE', itemType: 'DATE', requiredInd: 'Y' }, { itemId: 'STR_END_DATE', itemType: 'DATE' },
    { itemId: 'PORTAL_SUSPEND_FLG', itemType: 'COMBO', addData: ['N', 'Y'].map((rawKey) => ({ rawKey, rawValue: say(`LBL_SUSP_FLAG_${rawKey}`) })) },
    { itemId: 'STR_SUSP_START_DATE', itemType: 'DATE', requiredInd: 'Y' }, { itemId: 'STR_SUSP_END_DATE', itemType: 'DATE' },
    { itemId: 'VIEW', itemType: 'COMBO', addData: ['DIAG_VIEW', 'LIST_VIEW'].map((rawKey) => ({ rawKey, rawValue: say(`MNG_STR_WIN_VIEW_${rawKey}`) })) },
    { itemId: 'STRUCTURE', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
  ],
  bar: { SUBMIT: say('LBL_SUBMIT'), DRAFT: say('LBL_SAVE_AS_DRAFT'), CANCEL: say('LBL_CANCEL') },
  shown: { STR_SUSP_START_DATE: isSuspended, STR_SUSP_END_DATE: isSuspended },
  on: {
    vyrexternalplugin: {
      // Returns the element at once, still empty; the drawing fills it when it is ready. It is
      // stored before `draw` is called, because `draw` looks it up there, and later calls get the
      // same one without drawing again.
      STRUCTURE: (fm) => {
        if (!places.has(fm)) {
          places.set(fm, document.createElement('div'));
          void draw(fm);
        }
        return places.get(fm);
      },
    },
    vyrchange: {
      // Picks up the new choice from the model and swaps the content of the same element.
      VIEW: (fm) => draw(fm),
      STR_END_DATE: notBefore('STR_END_DATE', 'STR_START_DATE', 'ERR_STR_DATES_COMP_CHK'),
      STR_SUSP_START_DATE: notBefore('STR_SUSP_START_DATE', 'STR_START_DATE', 'ERR_STRSTART_SUSPSTART_COMP_CHK'),
      STR_SUSP_END_DATE: notBefore('STR_SUSP_END_DATE', 'STR_SUSP_START_DATE', 'ERR_SUSPSTART_SUSPEND_COMP_CHK'),
    },
  },
  buttons: { [WINDOW]: { SUBMIT: [(fm) => isComplete(fm), saveAs('RA')], DRAFT: [saveAs('DR')], CANCEL: [leave] } },
});

/** Fetches a structure and shows it: to change it, or only to see how its accounts hang together. */
export async function manageStrHandler(id: string, group: string, editFlag: 'Y' | 'N'): Promise<void> {
  // "Y" asks for the structure to change it and opens the form in edit mode; "N" asks for the
  // hierarchy and opens it in view mode.
  const action = editFlag === 'Y' ? 'STR_AMD_TI_DETAIL_ACTION' : 'STR_VIEW_HIERARCHY';
  const reply = await ask<Row>(structureCodes('CRSTAM'), action, { SUMMARY_SELECTED_STR_ID: id, STR_GRPID: group, MODE_SELECTED: editFlag });
  // The bank's own message is shown as it came, and no window opens.
  if (reply.MANAGE_STR_NA) return void told({ dialogType: 'ERROR', title: say('ERR_ERROR_CODE'), message: reply.MANAGE_STR_NA });
  const structure: Structure = reply.STRUC_DATA;
  // The function code given here decides under which codes `saveAs` later sends the structure.
  // VIEW starts with the diagram, so the first drawing asks the bank once more.
  await openForm({
    form: WINDOW, container: WINDOW, mode: editFlag === 'Y' ? 'edit' : 'view', exit: 'CUSTOM',
    set: { ...pick(structure, same(...DETAILS)), VIEW: 'DIAG_VIEW' }, extra: { structure, functionCode: 'CRSTAM' } satisfies Managed,
  });
}
