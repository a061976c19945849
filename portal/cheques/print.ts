// Orders the printing of a file's cheques, prints some of them again, or tells the bank what became of printed ones.
import { binding } from '../../framework/core/binding';
import { getDomainUrl } from '../../framework/core/hybrid-config';
import { preferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { answers, answerTo } from '../shell/answers';
import { ask, codeParams, text, told, type Codes } from '../shell/ask';
import { offer } from '../shell/choices';
import { firstOf, get, isEntered, isViewMode } from '../shell/fields';
import { change, defineForm, join, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { isKept, isNew, opened, savedTransaction } from '../shell/saved';
import { send } from '../shell/steps';
import { chequePrint, chequeUpdate } from '.';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The limit itself is allowed: 50 cheques can be sent, 51 can't.
 */
const MOST = 50;
const TO_PRINT = 'WGT_PRINT_DETAILS';
const TO_REPORT = 'WGT_CHQUPDATE_DETAILS';
/**
 * Lists the cheques that an order already has, while the two lists above offer cheques to choose
 * from.
 */
const REPORTED = 'WGT_CHQUPDATE_DETAILS_VM';

/**
 * One form serves both printing and reporting, and this decides which it is. ACTION of the opened
 * record goes first. Only if that is null or undefined does the code CQUPDT, in the form or in the
 * opened record, make it a report. Anything else is an order to print.
 */
const isUpdate = (fm: FormManager): boolean =>
  (opened(fm).ACTION ?? (get(fm, 'SUBPRODUCT_CODE') === 'CQUPDT' || opened(fm).SUB_PRODUCT === 'CQUPDT' ? 'UPDATE' : 'PRINT')) === 'UPDATE';
/**
 * Requests must go out under the codes of the product in use, so they take them from here.
 */
const codesOf = (fm: FormManager): Codes => (isUpdate(fm) ? chequeUpdate : chequePrint).codes;
const isAgain = (fm: FormManager): boolean => get(fm, 'PRINT_ACTION') === 'RP';
const isFromList = (fm: FormManager): boolean => opened(fm).MODE === 'CNTX';
/**
 * An empty total becomes 0 and one that isn't a number becomes NaN. Neither is above zero, so both
 * mean that nothing is chosen.
 */
const hasChosen = (fm: FormManager): boolean => Number(get(fm, 'TOTAL_RECORDS')) > 0;

/** The cheques were chosen from another list, so they are removed. */
const noRows: Patch = {
  empty: ['WGT_REC', 'TOTAL_RECORDS', 'WGT_REC_TO_UPDATE', 'CHQ_UPDATE_TOTALREC', 'AVAIL_SERIES_COUNT'],
  hide: [TO_PRINT, TO_REPORT],
  reset: ['INSTRUMENT_SERIES'],
};

// ---- bank, account, and what the account has

async function loadAccounts(fm: FormManager): Promise<void> {
  // Without a bank there is nothing to ask. If answerTo yields no reply, the choices stay as they
  // are.
  const bank = get(fm, 'INPUT_DEBIT_BANK');
  if (!bank) return;
  const reply = await answerTo(fm, ['INPUT_DEBIT_BANK'], () =>
    ask<{ ACCOUNT_LIST?: Row[] }>(codesOf(fm), 'GET_BANK_ACCOUNTS', { BANK_CODE: bank }),
  );
  if (!reply) return;
  offer(fm, 'INPUT_DEBIT_ACCOUNT', reply.ACCOUNT_LIST ?? [], 'ACCOUNT_NO', 'ACCOUNT_NAME');
  // Sets the account once more after its choices are there. A saved order has its account in the
  // model before the bank has sent the list.
  change(fm, { set: { INPUT_DEBIT_ACCOUNT: get(fm, 'INPUT_DEBIT_ACCOUNT') } });
}
/**
 * Fetches the locations, the series and the currency of the account. SERIES_DETAILS stays in the
 * model, because checkSeries later looks up there how many cheques a series has left.
 */
async function loadAccount(fm: FormManager): Promise<void> {
  const account = get(fm, 'INPUT_DEBIT_ACCOUNT');
  if (!account) return;
  const reply = await answerTo(fm, ['INPUT_DEBIT_ACCOUNT'], () => ask<Row>(codesOf(fm), 'GET_PRINT_DETAILS', { INPUT_ACCOUNT: account }));
  if (!reply) return;
  const { LOCATION_LIST = [], SERIES_DETAILS = [], CURRENCY } = reply;
  offer(fm, 'PRINT_LOCATION', LOCATION_LIST, 'LOCATION_CODE', 'LOCATION_NAME');
  offer(fm, 'INSTRUMENT_SERIES', SERIES_DETAILS, 'SERIES_FROM', 'SERIES_NAME');
  // Read after the reply, not before the request, so that a location or series entered in the
  // meantime is kept.
  const { PRINT_LOCATION, INSTRUMENT_SERIES } = fm.getModelData();
  change(fm, { set: { SERIES_DETAILS, CURRENCY, PRINT_LOCATION, INSTRUMENT_SERIES } });
}
/**
 * These values hold for one account only. A change of bank or account empties them, and so does
 * the reset button.
 */
const ofAccount = ['FILE_NAME', 'PRINT_LOCATION', 'SERIES_DETAILS', 'CURRENCY'];

/** A saved order has the same values under other names: those of its list, which has texts under ours, or those of a transaction. */
function takeStored(fm: FormManager): void {
  // Gives the other names under which the value of each field may be stored.
  const known = { INPUT_DEBIT_ACCOUNT: ['PORTAL_ACC_NO', 'PORTAL_ACCOUNT'], PRINT_LOCATION: ['PRINT_LOC_CODE'] };
  for (const [field, names] of Object.entries(known)) {
    const stored = firstOf(fm, ...names);
    // For a new order from the list, a stored value replaces what is there: PRINT_LOCATION goes
    // from "Our head office" to the code HQ. Otherwise only an empty field is filled, so a second
    // run after the model has loaded doesn't overwrite a value.
    if (isFromList(fm) && isNew(fm) ? stored : !get(fm, field)) fm.model.md[field] = stored;
  }
}
/** Whoever prints an order again chooses its cheques anew. Sent with what the order was, they would be paid twice. */
function beginAgain(fm: FormManager): void {
  // Holds only for a new order from the list. One that is already saved keeps its cheques and its
  // reference.
  if (!isFromList(fm) || !isNew(fm)) return;
  // The reference and the version go too, so that the copies don't pass for a correction of the
  // first order.
  for (const field of [...noRows.empty!, ...noRows.reset!, 'INPUT_REFERENCE_NO', 'INPUT_VER_NO']) delete fm.model.md[field];
  fm.model.md.PRINT_ACTION = 'RP';
}
/**
 * One after the other, because the second request needs the account that the first step leaves in
 * the form.
 */
async function fillLists(fm: FormManager): Promise<void> {
  await loadAccounts(fm);
  await loadAccount(fm);
}

// ---- the cheques

/** An order that was opened from its list is loaded as it was saved, until the user changes what is to be done with it. */
const isUnchanged = (fm: FormManager): boolean => isFromList(fm) && !get(fm, 'REC_CHANGED');
/**
 * The parameter is the name of the field with the account, not the account itself. An unchanged
 * order has its account under the name from the list.
 */
const cheques = (fm: FormManager, account = 'INPUT_DEBIT_ACCOUNT'): Row => ({
  INPUT_BANK: get(fm, 'INPUT_DEBIT_BANK'),
  INPUT_ACCOUNT: get(fm, account),
  FILE_NAME: get(fm, 'FILE_NAME'),
  SERIES_FROM: get(fm, 'SERIES_FROM'),
  SERIES_TO: get(fm, 'SERIES_TO'),
});
/**
 * For an unchanged order the request names its reference, account and location as they were
 * stored. As soon as REC_CHANGED is set, the fields of the form count instead, and the bank is
 * told of it in IS_CHANGED.
 */
const toPrint = (fm: FormManager): Row =>
  isUnchanged(fm)
    ? {
        ...cheques(fm, 'PORTAL_ACC_NO'),
        PRINT_ACTION: get(fm, 'PRINT_ACTION'),
        PRINT_LOCATION: get(fm, 'PRINT_LOC_CODE'),
        REF_NO: get(fm, 'REFERENCE_NO'),
        CNTX_ACTION: 'REPRINT_CHQ',
      }
    : {
        ...cheques(fm),
        PRINT_ACTION: get(fm, 'PRINT_ACTION'),
        PRINT_LOCATION: get(fm, 'PRINT_LOCATION'),
        IS_CHANGED: get(fm, 'REC_CHANGED'),
      };

/**
 * Pairs each field that a search needs with the key of the message for when it is empty. Printing
 * needs action and location besides, reporting needs the status.
 */
const needed = { INPUT_DEBIT_BANK: 'ERR_SELECT_BANK', INPUT_DEBIT_ACCOUNT: 'ERR_SELECT_ACCNO' };
const neededToPrint = { ...needed, PRINT_ACTION: 'ERR_SELECT_ACTION', PRINT_LOCATION: 'ERR_SELECT_LOCATION' };
const neededToReport = { ...needed, PRINT_STATUS: 'ERR_SELECT_PRINTSTATUS' };

const search: Rule = async (fm) => {
  await answers(fm);
  // The old rows go even if the search then stops at an empty field. Otherwise cheques from an
  // earlier search could still be sent.
  change(fm, noRows);
  // Collects the empty fields first, so the user sees them all marked at once. If only the
  // location is missing in an order to print, only PRINT_LOCATION is marked.
  const missing = Object.entries(isUpdate(fm) ? neededToReport : neededToPrint).filter(([field]) => !get(fm, field));
  if (missing.length) return change(fm, { mark: Object.fromEntries(missing.map(([field, message]) => [field, text(message)])) });
  const list = isUpdate(fm) ? TO_REPORT : TO_PRINT;
  // noRows has just hidden both lists, so the right one must be shown again before it loads.
  change(fm, { show: [list] });
  fm.reloadData(list);
};

const reset: Rule = (fm) => {
  const chosen = [
    'INPUT_DEBIT_BANK',
    'INPUT_DEBIT_ACCOUNT',
    'PRINT_LOCATION',
    'PRINT_ACTION',
    'PRINT_STATUS',
    'INSTRUMENT_SERIES',
    'STATIONARY_TYPE',
  ];
  change(fm, noRows);
  // The choices for account and location depend on the bank and the account, which are emptied as
  // well. An empty list takes them away.
  for (const field of ['INPUT_DEBIT_ACCOUNT', 'PRINT_LOCATION']) offer(fm, field, [], '');
  change(fm, { empty: [...chosen, ...ofAccount, 'SERIES_FROM', 'SERIES_TO', 'AVAIL_SERIES'], unmark: [...chosen, 'FILE_NAME'] });
};

/**
 * Returns false at once, without waiting for the user to close the message. A step can therefore
 * return the call itself to refuse.
 */
const warn = (message: string): false => {
  void told({ dialogType: 'WARNING', title: text('LBL_CONFIRMATION'), message: text(message) });
  return false;
};
/**
 * Some rows have their values in data, others hold them directly. This gives the bare values in
 * either case.
 */
const dataOf = (rows: Row[]): Row[] => rows.map((row) => row.data ?? row);

/** Checks whether the series has enough cheques for all that are to be printed. */
function checkSeries(fm: FormManager): void {
  // The form holds the series as text, so SERIES_FROM is converted before it is compared. Before
  // the bank has replied, the list is empty.
  const series = (fm.model.getValue<Row[]>('SERIES_DETAILS') || []).find(
    ({ SERIES_FROM }) => String(SERIES_FROM) === get(fm, 'INSTRUMENT_SERIES'),
  );
  // With no known series chosen, neither the count nor the mark changes.
  if (!series) return;
  // A series with 3 cheques left is short for 4 chosen ones, but not for 3, as an equal number is
  // enough.
  const isShort = Number(series.AVAIL_COUNT) < Number(get(fm, 'TOTAL_RECORDS'));
  change(fm, {
    set: { AVAIL_SERIES_COUNT: String(series.AVAIL_COUNT) },
    ...(isShort ? { mark: { INSTRUMENT_SERIES: text('Please select different series') } } : { unmark: ['INSTRUMENT_SERIES'] }),
  });
}
/**
 * The total has to be set before checkSeries, which compares it with the series. More than 50 rows
 * stay chosen after the warning; it is fewEnough that stops them at SUBMIT.
 */
const chooseToPrint: Rule = (fm, rows: Row[]) => {
  change(fm, { set: { WGT_REC: dataOf(rows), TOTAL_RECORDS: String(rows.length) } });
  checkSeries(fm);
  if (rows.length > MOST) warn('ERR_ON_MAXSELECT_RECORD');
};
/**
 * Keeps rows and total under names other than those of an order to print, and checks no series,
 * since these cheques have their numbers already.
 */
const chooseToReport: Rule = (fm, rows: Row[]) => {
  change(fm, { set: { WGT_REC_TO_UPDATE: dataOf(rows), CHQ_UPDATE_TOTALREC: rows.length } });
  if (rows.length > MOST) warn('ERR_ON_MAXSELECT_RECORD');
};
/**
 * Makes the step that checks the total in the given field, as printing and reporting count in
 * different ones.
 */
const fewEnough =
  (field: string): Step =>
  (fm) => {
    const chosen = Number(get(fm, field));
    // With 51 the user is told of the limit, with 0 or no number to choose something, and 1 to 50
    // gives true.
    return chosen > MOST ? warn('ERR_ON_MAXSELECT_RECORD') : chosen > 0 || warn('ERR_ON_SELECT_RECORD');
  };

/**
 * A first printing also loses the range of numbers: its two fields are disabled for that action,
 * so the user couldn't empty them.
 */
const chooseAction: Rule = (fm, action) => {
  change(fm, noRows);
  if (action === 'P') change(fm, { empty: ['SERIES_FROM', 'SERIES_TO'] });
};
/** From here on, the list holds the cheques that the form asks for, no longer those of the order. */
const noteChange: Rule = (fm) => (isFromList(fm) ? change(fm, { set: { REC_CHANGED: 'Y' } }) : undefined);

// ---- what else the form opens

const showSample: Rule = async (fm) => {
  if (!get(fm, 'STATIONARY_TYPE')) return;
  // The window opens only after this request has succeeded. Its reply isn't read here.
  await ask(codesOf(fm), 'GET_TEMPLATE', {
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    BANK_TYPE: 'CB',
    BANK_CODE: get(fm, 'INPUT_DEBIT_BANK'),
    CIF_NO: get(fm, 'INPUT_DEBIT_ACCOUNT'),
  });
  // Not every platform can open a window. Where the binding lacks the function, nothing happens,
  // and VW_TEMPLATE is hidden there anyway.
  binding().openNewWindow?.(getDomainUrl() + text('CHEQUE_SAMPLE'), '', 'height=500,width=800');
};

/**
 * The files belong to an account. Without one, the message appears at the file's field, where the
 * user has just pressed the button.
 */
const findFile: Rule = (fm) =>
  get(fm, 'INPUT_DEBIT_ACCOUNT')
    ? openForm({
        form: 'FORM_FILE_SEARCH_LKUP',
        container: 'CONTAINER_CHQ_FILE_SEARCH',
        mode: 'edit',
        exit: 'CANCEL',
        extra: { FORM_MODEL_DATA: fm },
        // Hands this form to the search window. The window reads the account from it, and takeFile
        // writes the chosen file back to it.
        prepare: (window) => void (window.parentFm = fm),
      })
    : change(fm, { mark: { FILE_NAME: text('ERR_SELECT_ACCNO') } });

/**
 * Puts the chosen file into the form that opened the window, then closes the window. A press that
 * brings no file name leaves everything as it is.
 */
function takeFile(fm: FormManager, row?: Row): void {
  const { FILE_NAME } = row?.data ?? row ?? {};
  if (!FILE_NAME || !fm.parentFm) return;
  // Cheques chosen before belong to the earlier choice of file, so they are removed in the same
  // change.
  change(fm.parentFm, { ...noRows, set: { FILE_NAME }, unmark: ['FILE_NAME'] });
  VYRFORMCONTAINER.closeForm(fm);
}

const hasAccount = (fm: FormManager): boolean => get(fm, 'INPUT_DEBIT_ACCOUNT') !== '';
/** A first printing has no series to choose from. */
const isNoRun = (fm: FormManager): boolean => get(fm, 'PRINT_ACTION') !== 'P';
const toPrintOnly = (fm: FormManager): boolean => !isUpdate(fm);
/** A corrected order still has its cheques until the user searches for others, so they show. */
const isAsOrdered = (fm: FormManager): boolean =>
  Number(get(fm, isUpdate(fm) ? 'CHQ_UPDATE_TOTALREC' : 'TOTAL_RECORDS')) > 0 &&
  [TO_PRINT, TO_REPORT].every((list) => fm.findField(list)?.hidden);
// Defines the one form that both containers use. A change of bank, account, action or location
// first notes that the order is no longer as saved and removes the chosen cheques, then loads what
// depends on the new value. Each container has its own SUBMIT, which checks its own total before
// it sends.
defineForm({
  formId: chequePrint.form,
  shown: {
    PRINT_ACTION: toPrintOnly,
    PRINT_LOCATION: toPrintOnly,
    PRINT_STATUS: isUpdate,
    CURRENCY: (fm) => toPrintOnly(fm) && get(fm, 'CURRENCY'),
    PRINT_INSTRUCTIONS: (fm) => toPrintOnly(fm) && hasChosen(fm),
    INSTRUMENT_SERIES: (fm) => !isAgain(fm),
    AVAIL_SERIES_COUNT: (fm) => !isAgain(fm),
    // The sample needs three things: a form open for entry, a chosen stationery and a platform
    // that can open windows.
    VW_TEMPLATE: (fm) => isEntered(fm) && get(fm, 'STATIONARY_TYPE') && binding().openNewWindow,
    // The bank lists only what it has: not what is about to be sent.
    [REPORTED]: (fm) => !isKept(fm) && (isViewMode(fm) || isAsOrdered(fm)),
    ...whileSo(isEntered, 'SEARCH_BTN', 'RESET_BTN', 'FILE_SEARCH_BTN'),
    // Someone who only views an order sees the range only if it has one.
    SERIES_FROM: (fm) => isEntered(fm) || get(fm, 'SERIES_FROM'),
    SERIES_TO: (fm) => isEntered(fm) || get(fm, 'SERIES_TO'),
  },
  // Each choice loads the list for the next.
  enabled: {
    INPUT_DEBIT_ACCOUNT: (fm) => get(fm, 'INPUT_DEBIT_BANK'),
    PRINT_ACTION: hasAccount,
    PRINT_STATUS: hasAccount,
    // The fields open up in turn: the bank enables the account, the account the action, and the
    // action the location.
    PRINT_LOCATION: (fm) => hasAccount(fm) && get(fm, 'PRINT_ACTION'),
    SERIES_FROM: isNoRun,
    SERIES_TO: isNoRun,
  },
  on: join(savedTransaction, {
    vyrpreinitialize: {
      // Runs before the form is built, so the stored values go straight into the model. Both lists
      // start hidden, which isAsOrdered relies on: it shows the cheques of a corrected order only
      // as long as neither list is open.
      form(fm) {
        takeStored(fm);
        beginAgain(fm);
        if (isUpdate(fm) && opened(fm).BACK_CONFIRM === 'Y') VYRFORMCONTAINER.setCustomTitle('LBL_CHEQUE_UPDATE');
        return Object.fromEntries([TO_PRINT, TO_REPORT].map((list) => [list, { hidden: true }]));
      },
    },
    vyrpostmodelload: { form: takeStored },
    vyrafterinitialized: { form: fillLists },
    vyrbeforeload: {
      [TO_PRINT]: toPrint,
      // Wrapped in a function, so that a further argument of the event can't be taken for the name
      // of the account's field.
      [TO_REPORT]: (fm) => cheques(fm),
      // INPUT_ACCOUNT comes after the spread and replaces the one from cheques. The reference
      // limits the request to this order.
      [REPORTED]: (fm) => ({
        ...cheques(fm),
        INPUT_ACCOUNT: firstOf(fm, 'PORTAL_ACCOUNT', 'INPUT_DEBIT_ACCOUNT'),
        ORG_REF_NO: get(fm, 'INPUT_REFERENCE_NO'),
      }),
    },
    vyrwidgetselected: { [TO_PRINT]: chooseToPrint, [TO_REPORT]: chooseToReport },
    vyrclick: { SEARCH_BTN: search, RESET_BTN: reset, VW_TEMPLATE: showSample, FILE_SEARCH_BTN: findFile },
    vyrchange: {
      INPUT_DEBIT_BANK: [noteChange, noRows, { empty: ['INPUT_DEBIT_ACCOUNT', ...ofAccount] }, loadAccounts],
      INPUT_DEBIT_ACCOUNT: [noteChange, noRows, { empty: ofAccount, unmark: ['FILE_NAME'] }, loadAccount],
      PRINT_ACTION: [noteChange, chooseAction],
      PRINT_LOCATION: [noteChange, noRows],
      PRINT_STATUS: { unmark: ['PRINT_STATUS'] },
      SERIES_FROM: noRows,
      SERIES_TO: noRows,
      INSTRUMENT_SERIES: checkSeries,
    },
  }),
  buttons: {
    [chequePrint.container]: { SUBMIT: [fewEnough('TOTAL_RECORDS'), send] },
    [chequeUpdate.container]: {
      SUBMIT: [(fm) => change(fm, { set: { INPUT_DEBIT_ACC_NO: get(fm, 'INPUT_DEBIT_ACCOUNT') } }), fewEnough('CHQ_UPDATE_TOTALREC'), send],
    },
  },
});

defineForm({
  formId: 'FORM_FILE_SEARCH_LKUP',
  on: {
    vyrbeforeload: {
      // The account is read from the opening form at the time of loading, as this window has no
      // account field of its own.
      WGT_CHEQUE_FILES: (fm) => ({
        ...codeParams(chequePrint.codes),
        INPUT_ACCOUNT: fm.parentFm && get(fm.parentFm, 'INPUT_DEBIT_ACCOUNT'),
      }),
    },
    // Depending on the list, the event has the cell or the row that was pressed.
    vyrwidgetcellclick: { WGT_CHEQUE_FILES: (fm, _value, _at, [, , row]) => takeFile(fm, row) },
    vyrwidgetsingleclick: { WGT_CHEQUE_FILES: (fm, [row]) => takeFile(fm, row) },
  },
});

// The values of the opened row are copied into the model first, because the request for the list
// reads the series reference and the account from there. The row may hold them in data or
// directly.
defineForm({
  formId: 'FORM_INSTRUMENT_DETAILS',
  on: {
    vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, opened(fm).RECORD?.data ?? opened(fm).RECORD) },
    vyrbeforeload: {
      WGT_INSTRUMENT_DETAILS: (fm) => ({ SERIES_REF_NO: get(fm, 'SERIES_REF_NO'), INPUT_DEBIT_ACCOUNT: get(fm, 'PORTAL_ACC_NO') }),
    },
  },
});
