// Actions on reports. The form keeps its values until the bank has them.
import { binding } from '../../framework/core/binding';
import { frameworkText } from '../../framework/core/bundles';
import { CommManager } from '../../framework/core/message-bus';
import { systemPreferences } from '../../framework/core/preferences';
import { fillText } from '../../framework/core/safe-html';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { jsonData } from '../../framework/forms/submission';
import { agreed, Refused, save, showFailure, told, Unanswered, type Codes } from '../shell/ask';
import { change, isComplete, type Row } from '../shell/form';
import { openForm } from '../shell/open';
import { addTypedFilter } from './definition';
import type { FormManager } from '../../framework/forms/manager';

type Receiver = 'refreshAvailableReports' | 'refreshGeneratedReports' | 'loadReportEmptyApp';
interface Action {
  code: string;
  done: string;
  failed: string;
  /** The events that are raised when it is done. */
  tells: Receiver[];
}

/**
 * Only `schedule` lists loadReportEmptyApp here. For the buttons of the report's form, `press`
 * raises that event itself once `perform` has returned a reply. `satisfies` checks the entries but
 * keeps their names, so `perform` accepts just these keys.
 */
const actions = {
  save: { code: 'SAVE_REPORT', done: 'MSG_REPORT_SAVE_SUCCESS', failed: 'MSG_REPORT_SAVE_FAILURE', tells: ['refreshAvailableReports'] },
  saveAndRun: {
    code: 'SAVE_RUN_REPORT',
    done: 'MSG_REPORT_SAVE_AND_RUN_SUCCESS',
    failed: 'MSG_REPORT_SAVE_AND_RUN_FAILURE',
    tells: ['refreshAvailableReports', 'refreshGeneratedReports'],
  },
  run: { code: 'RUN_REPORT', done: 'MSG_REPORT_RUN_SUCCESS', failed: 'MSG_REPORT_RUN_FAILURE', tells: ['refreshGeneratedReports'] },
  schedule: {
    code: 'SAVE_SCHEDULE_REPORT',
    done: 'MSG_REPORT_SCHEDULE_SUCCESS',
    failed: 'MSG_REPORT_SCHEDULE_FAILURE',
    tells: ['refreshAvailableReports', 'loadReportEmptyApp'],
  },
  delete: {
    code: 'DELETE_REPORT',
    done: 'MSG_REPORT_DELETE_SUCCESS',
    failed: 'MSG_REPORT_DELETE_FAILURE',
    tells: ['refreshAvailableReports'],
  },
} satisfies Record<string, Action>;

/**
 * The request goes out under the codes of the report itself, so whoever calls `perform` must
 * supply these three fields in `about`, even where `data` doesn't need them.
 */
const codesIn = ({ REPORT_PROD_CODE, REPORT_SUB_PROD_CODE, REPORT_FUNC_CODE }: Row): Codes => ({
  product: REPORT_PROD_CODE,
  subProduct: REPORT_SUB_PROD_CODE,
  function: REPORT_FUNC_CODE,
  page: 'RDF_CODE',
  isUnlisted: true,
});

const isSimulated = (reply?: object): boolean => Boolean((reply as Row | undefined)?.LBL_SIMULATION_MODE_SUCCESS_MESSAGE);
const inWords = (message: string, reply?: object): string =>
  isSimulated(reply) ? `${frameworkText('MSG_SIMULATION_MODE_MESSAGE')}<br/>${message}` : message;

/** Carries out an action, and tells the user the outcome. Returns nothing if the bank has refused or hasn't answered. */
export async function perform(name: keyof typeof actions, about: Row, data: Row): Promise<Row | undefined> {
  // Callers tell the outcome from the result alone: a reply means done, and undefined means that
  // the form must stay open. Failures of the request are shown here and not thrown on.
  const { code, done, failed, tells }: Action = actions[name];
  const title = frameworkText('LBL_REPORT_STATUS');
  try {
    const reply = await save<Row>(codesIn(about), code, jsonData(data));
    await told({ title, message: inWords(frameworkText(done), reply) });
    for (const event of tells) CommManager.raiseEvent(event);
    return reply;
  } catch (error) {
    // The bank may have carried it out, so the lists are loaded again.
    if (error instanceof Unanswered) {
      showFailure(error);
      // The event that would close the form is left out: the outcome is unknown, and the user may
      // need the values to try again.
      for (const event of tells) if (event !== 'loadReportEmptyApp') CommManager.raiseEvent(event);
      return undefined;
    }
    // Only a refusal carries a reply from the bank. Any other error falls back to the action's own
    // text for failure.
    const reply = error instanceof Refused ? error.reply : undefined;
    // ERR_MESS may be one text or a list, and flat() makes both a list: 'A' stays 'A', while ['A',
    // 'B'] becomes 'A<br/>B'.
    const reason = [reply?.ERR_MESS ?? frameworkText(failed)].flat().join('<br/>');
    void told({ dialogType: 'ERROR', title, message: inWords(reason, reply) });
    return undefined;
  }
}

/** The form's values, without the readable texts of its filters. */
function definitionIn(fm: FormManager): Row {
  const { REPORT_FILTER_LIST: filters = [], ...data } = fm.getModelData();
  // Copies just the three fields of each filter into new objects, so the form's own list keeps its
  // readable texts for display.
  const sent = (filters as Row[]).map(({ FILTERCOLUMN, FILTERCRITERIA, DATA }) => ({ FILTERCOLUMN, FILTERCRITERIA, DATA }));
  return { reportDetails: [{ ...data, REPORT_FILTER_LIST: sent }] };
}

/**
 * The order matters: addTypedFilter runs first, so that a filter still being typed is in the
 * form's data before that is checked and read. If either step says no, nothing is sent and the
 * result is undefined, as after a refusal.
 */
const send =
  (name: 'save' | 'saveAndRun' | 'run') =>
  async (fm: FormManager): Promise<Row | undefined> =>
    addTypedFilter(fm) && (await isComplete(fm)) ? perform(name, fm.getModelData(), definitionIn(fm)) : undefined;

export async function remove({
  REPORT_ID,
  REPORT_PROD_CODE,
  REPORT_SUB_PROD_CODE,
  REPORT_FUNC_CODE,
  IS_SCHEDULED,
  leaf,
}: Row): Promise<Row | undefined> {
  // Compared as text, so that false and 'false' both stop the deletion. A report without `leaf`,
  // which gives 'undefined', goes on to the question.
  if (String(leaf) === 'false')
    return void told({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('MSG_CANNOT_DEL_SYSTEM_RPT') });
  const message = frameworkText(IS_SCHEDULED === 'Y' ? 'CONFIRM_MSG_SCHEDULE_REPORT_DELETE' : 'CONFIRM_MSG_REPORT_DELETE');
  if (!(await agreed({ dialogType: 'WARNING', title: frameworkText('LBL_CONFIRMATION'), message }))) return undefined;
  // A row may hold more fields than these. The same short object supplies the codes for the
  // request and the data to be sent.
  const report = { REPORT_ID, REPORT_PROD_CODE, REPORT_SUB_PROD_CODE, REPORT_FUNC_CODE, IS_SCHEDULED };
  return perform('delete', report, report);
}

/** Opens the schedule. The report is saved first, because the bank runs the saved one. */
async function schedule(fm: FormManager): Promise<void> {
  const reply = await send('save')(fm);
  // Covers an incomplete form, a refusal and a lost answer alike: without a reply there is no
  // reportId to schedule.
  if (!reply) return;
  const { REPORT_PROD_CODE, REPORT_SUB_PROD_CODE, REPORT_FUNC_CODE, IS_SCHEDULED } = fm.getModelData();
  // With its ID, saving again changes the same report.
  change(fm, { set: { REPORT_ID: reply.reportId } });
  await openForm({
    form: 'RPT_SCHEDULE_FORM',
    container: 'RPT_SCHEDULE_FORM',
    set: { REPORT_ID: reply.reportId, REPORT_PROD_CODE, REPORT_SUB_PROD_CODE, REPORT_FUNC_CODE },
    extra: { IS_SCHEDULED },
  });
}

/**
 * `press` closes the form only if one of these resolves to something truthy, so a new entry must
 * return the bank's reply and not swallow it.
 */
const buttons: Record<string, (fm: FormManager) => Promise<unknown>> = {
  BTN_SAVE_EDIT: send('save'),
  BTN_RUN: send('run'),
  BTN_SAVE_AND_RUN_EDIT: send('saveAndRun'),
  BTN_DELETE: (fm) => remove(fm.getModelData()),
};

/**
 * Forms with an action under way. Until it ends, further presses on the same form are ignored, so
 * a double click doesn't send a report twice.
 */
const busy = new WeakSet<FormManager>();

/** Handles the buttons below the form, which closes when the bank has carried out the action. */
export async function press(button: string, fm: FormManager): Promise<void> {
  if (busy.has(fm)) return;
  busy.add(fm);
  try {
    // Three ways out: a reset reloads the form without asking the bank, scheduling leaves it open
    // behind the schedule, and a button that isn't in `buttons` closes it at once.
    if (button === 'BTN_RESET') CommManager.raiseEvent('loadReportFormApp');
    else if (button === 'BTN_SCHEDULE_REPORT') await schedule(fm);
    else if (!buttons[button] || (await buttons[button](fm))) CommManager.raiseEvent('loadReportEmptyApp');
  } finally {
    // Runs after a thrown error too; otherwise the form's buttons would stay dead.
    busy.delete(fm);
  }
}

/**
 * A generated report names its codes with OD_, so they are renamed to the fields that codesIn
 * reads. The instance's number is sent in place of a definition.
 */
export const runAgain = ({ REPORT_INSTANCE_ID, OD_PRODUCT, OD_SUB_PRODUCT, OD_FUNC_CODE }: Row): Promise<unknown> =>
  perform(
    'run',
    { REPORT_PROD_CODE: OD_PRODUCT, REPORT_SUB_PROD_CODE: OD_SUB_PRODUCT, REPORT_FUNC_CODE: OD_FUNC_CODE },
    { REPORT_INSTANCE_ID },
  );

export function showStatus({ REPORT_NAME, REPORT_INSTANCE_ID, STATUS, ERROR_MSG }: Row): void {
  // The order of the keys is the order on the screen. An empty ERROR_MSG spreads nothing, so its
  // line is missing and not blank.
  const lines = {
    LBL_RPT_NAME: REPORT_NAME,
    LBL_REF_NO: REPORT_INSTANCE_ID,
    LBL_STATUS: STATUS,
    ...(ERROR_MSG && { LBL_STATUS_MSG: ERROR_MSG }),
  };
  const message = Object.entries(lines)
    .map(([key, value]) => fillText('<b>{0}</b> : {1}', frameworkText(key), value))
    .join('<br/><br/>');
  void told({ title: frameworkText('LBL_RPT_STATUS'), message });
}

/** Downloads a finished report, whose name at the bank and for the user differ. */
export function download({ REPORT_NAME: name, REPORT_INSTANCE_ID: id, FORMAT_NAME }: Row): void {
  const type = String(FORMAT_NAME).toLowerCase();
  // For the name Cash, the number 7 and the format PDF, DOWNLOAD_FILENAME is Cash_7.pdf and
  // CLIENT_DOWNLOAD_FILENAME is Cash7.pdf. URLSearchParams encodes the values, so a space or an
  // ampersand in a name doesn't break the query.
  const query = new URLSearchParams({
    PAGE_CODE_TYPE: 'RDF_CODE',
    PRODUCT_NAME: 'PELMOR',
    INPUT_SUB_PRODUCT: 'PELMOR',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_ACTION: 'FILEATTACH_DOWNLOAD_ACTION',
    DOWNLOAD_FILENAME: `${name}_${id}.${type}`,
    TRANS_REF_NO_DOWNLOAD: id,
    CLIENT_DOWNLOAD_FILENAME: `${name}${id}.${type}`,
    PUBLISHED_REP_ARCHIEVED_PATH: systemPreferences.getInfoRepFWArchivedPath(),
    FILE_TYPE: type,
  });
  binding().openNewWindow?.(`${workspaceMetadata.getContextRoot()}/FileAttachDownloadServlet?${query}`, '', '');
}
