// Shows the payments of a batch, or those from which one can be made, with buttons for what can be done.
import { asList } from '../../../framework/core/lists';
import { CommManager } from '../../../framework/core/message-bus';
import { preferences } from '../../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { getBankCurrency } from '../../../framework/forms/formats';
import { isResponseGiven, isSignatureRefused, VYRREAUTHENTICATION } from '../../../framework/forms/signing';
import { saysMore } from '../../../framework/forms/submission';
import { agreed, ask, refuse, Refused, refusedSignature, save, text, told } from '../../shell/ask';
import { get } from '../../shell/fields';
import { defineForm, isComplete, type Row, type Step } from '../../shell/form';
import { inOurNames } from '../../shell/names';
import { openForm } from '../../shell/open';
import { showAccepted } from '../../shell/outcome';
import { amountWithCurrency } from '../../shell/payment-data';
import { drawRows, type RowColumn } from '../../shell/rows';
import { opened } from '../../shell/saved';
import { close } from '../../shell/steps';
import { codes } from '.';
import './windows';
import type { ActionButtonConfig } from '../../../framework/forms/action-button';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * Packs the data as text into one parameter; the flag carries the name of that parameter.
 */
const json = (data: Row): Row => ({ JSON_DATA: JSON.stringify(data), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
const common = (data: Row): Row => ({
  INPUT_VER_NO: '1',
  INPUT_CHANNEL_ID: '3',
  INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
  ...json(data),
});

/**
 * What a mode offers. The button names have to equal the ACTION_IDs of CONTAINER_VIEW_BATCH, or
 * openBatch filters them out.
 */
interface Mode {
  buttons: string[];
  /** The user ticks single payments. */
  isChosen?: boolean;
  /** The statuses in which a batch can have this done to it. In others there are no buttons. */
  statuses?: string[];
}
/**
 * For example, REL shows RELEASE for a batch in RR and no button for one in OP. Modes without
 * statuses, such as the two searches, skip that test.
 */
const modes: Record<string, Mode> = {
  SEARCH_MODE: { buttons: ['CREATE'], isChosen: true },
  ADD_MODE: { buttons: ['ADD'], isChosen: true },
  REMOVE: { buttons: ['REMOVE'], isChosen: true, statuses: ['OP', 'RO'] },
  DE: { buttons: ['DEBATCH'], statuses: ['OP', 'RO'] },
  CLOSE: { buttons: ['CLOSE_BATCH'], statuses: ['OP'] },
  REL: { buttons: ['RELEASE'], statuses: ['RR'] },
  AUTREJ: { buttons: ['BTN_AUTH', 'BTN_REJ'], statuses: ['CL', 'IO'] },
  VIEW: { buttons: [] },
};

/** Lists of batches and single ones may name the version differently. */
const otherNames = { OD_VERSION_NO: ['BATCH_VERNO'] };

/**
 * Opens a batch by its row, or searches payments by `data` as JSON text. A batch
 * comes with its version, so that the user decides on the payments that they see.
 */
export async function openBatch(mode: string, data: Row | string, title?: string, replaces?: FormManager): Promise<void> {
  // A batch is asked for by its reference alone, so what comes back doesn't depend on how old the
  // row is.
  const about =
    typeof data === 'string' ? { JSON_DATA: data, JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' } : { BATCH_REF_NO: data.BATCH_REF_NO };
  // Both requests run at once, and if either fails no form is opened. Metadata without ACTIONS
  // counts as having no buttons.
  const [{ ACTIONS = [] }, { BATCH, response }] = await Promise.all([
    VYRFORMCONTAINER.loadMetadata('CONTAINER_VIEW_BATCH'),
    ask<Row>(codes, 'BATCH_PAYMENTS', about),
  ]);
  // The order matters: what the bank says now about the batch overrides the row from the list.
  // With version 3 in the row and BATCH_VERNO 4 in the answer, the form holds 4. For a search,
  // spreading false adds nothing.
  const row: Row = { ...(typeof data !== 'string' && inOurNames(data, otherNames)), ...inOurNames(BATCH ?? {}, otherNames) };
  const { buttons, statuses } = modes[mode];
  // A missing status counts as possible. A row with only reference and version, as showAsItIs
  // passes, therefore depends on BATCH for its status.
  const isPossible = !statuses || !row.OD_BATCH_STATUS || statuses.includes(row.OD_BATCH_STATUS);
  // MODE, TITLE and PAYMENTS are kept with the form: drawPayments needs the first and last, and
  // showAsItIs opens the batch again with the first two.
  await openForm({
    form: 'FORM_VIEW_BATCH',
    container: 'CONTAINER_VIEW_BATCH',
    exit: 'CLOSE',
    title: title && text(title),
    extra: { MODE: mode, DATA: data, PAYMENTS: asList(response.value.ALL_RECORDS), TITLE: title },
    frame: { replaces, ACTIONS: ACTIONS.filter(({ ACTION_ID: id }) => isPossible && buttons.includes(id)) },
    set: {
      BATCH_REFNO_VIEW_BATCH: row.BATCH_REF_NO,
      BATCH_VER_NO: row.OD_VERSION_NO,
      BATCH_STATUS: row.BATCH_STATUS,
      BATCH_RULE: row.RULE_NAME,
      BATCH_MAKER: row.BATCH_MAKER,
      BATCH_REASON: row.OD_REJECT_REASON,
      BATCH_TOTAL: amountWithCurrency(row.DB_TOT_AMT, row.BASE_CCY),
    },
    // Such a batch needs no approver: the user who closes it signs.
    prepare: (fm) => void (mode === 'CLOSE' && row.ZERO_FLAG === 'Y' && VYRREAUTHENTICATION.addReauthForm(fm, { AUTH_TYPE: 'O' })),
  });
}

// ---- the lists in these forms

interface Listed {
  element: HTMLElement;
  /**
   * The very set that is handed to drawRows for its ticks, so it must not be replaced by a copy.
   */
  chosen: Set<Row>;
}
/**
 * Held by form, so that two open forms don't mix their ticks. Being weak, the map doesn't keep a
 * closed form in memory.
 */
const lists = new WeakMap<FormManager, Listed>();
const chosenIn = (fm: FormManager): Row[] => [...(lists.get(fm)?.chosen ?? [])];

/**
 * Draws once for each form. Later calls return the same element and ignore the rows they are
 * given, which keeps the user's ticks; other rows need a new form, as openBatch makes. Where
 * nothing can be ticked, the set stays empty.
 */
function drawn(fm: FormManager, columns: RowColumn[], rows: Row[], none: string, isChosen: boolean): HTMLElement {
  const known = lists.get(fm);
  if (known) return known.element;
  const chosen = new Set<Row>();
  const { element } = drawRows({ columns, rows, none, ...(isChosen && { ticks: { chosen } }) });
  lists.set(fm, { element, chosen });
  return element;
}
const label = (key: string): string => text(key, 'FORM_VIEW_BATCH');
const money =
  (amount: string, currency: string) =>
  (row: Row): string =>
    amountWithCurrency(row[amount], row[currency]);

/** What leaves the account. Some banks only say what that is in their own currency. */
const leaves = (row: Row): string => money('TXN_AMOUNT', 'OD_TXN_CY')(row) || amountWithCurrency(row.OD_LCY_AMOUNT, getBankCurrency());

/** What arrives, if that is in another currency than what leaves. */
const arrives = (row: Row): string =>
  row.TXN_CREDIT_CCY && row.TXN_CREDIT_CCY !== row.OD_TXN_CY ? money('TXN_CREDIT_AMOUNT', 'TXN_CREDIT_CCY')(row) : '';

/** Name and code in one column: at a desk there is no room for another. */
const bankOf = ({ TXN_TO_BANK, TXN_TO_BIC }: Row): string => [TXN_TO_BANK, TXN_TO_BIC].filter(Boolean).join(' ');

function drawPayments(fm: FormManager): HTMLElement {
  const { MODE, PAYMENTS } = opened(fm) as { MODE: string; PAYMENTS: Row[] };
  /** Leaves out a column that would be empty for all payments. */
  const given = (column: RowColumn): RowColumn[] => (PAYMENTS.some((row) => column.text?.(row) ?? row[column.id]) ? [column] : []);
  // A column in given() goes if no payment has a value for it. The fallback to the raw field
  // applies only to null and undefined, so the empty text from `arrives` counts as empty even if
  // the payment has a TXN_CREDIT_AMOUNT: a payment from EUR to EUR doesn't bring up that column.
  const columns: RowColumn[] = [
    { id: 'TXN_TO', label: label('LBL_TO') },
    { id: 'TXN_TO_ACC', label: label('LBL_ACCOUNT') },
    ...given({ id: 'TXN_TO_BANK', label: label('LBL_BANK'), text: bankOf }),
    { id: 'TXN_AMOUNT', label: label('LBL_AMOUNT'), isNumeric: true, text: leaves },
    ...given({ id: 'TXN_CREDIT_AMOUNT', label: label('LBL_ARRIVES'), isNumeric: true, text: arrives }),
    { id: 'OD_ACC_NO', label: label('LBL_FROM') },
    { id: 'OD_VALUE_DATE', label: label('LBL_ON'), isDate: true },
    ...given({ id: 'TXN_PURPOSE', label: label('LBL_PURPOSE') }),
    ...given({ id: 'TXN_MORE', label: label('LBL_MORE') }),
  ];
  return drawn(fm, columns, PAYMENTS, label('LBL_NONE'), Boolean(modes[MODE].isChosen));
}
function drawBatches(fm: FormManager): HTMLElement {
  const columns: RowColumn[] = [
    { id: 'BATCH_REF_NO', label: label('LBL_BATCH') },
    { id: 'NO_OF_TXN', label: label('LBL_PAYMENTS'), isNumeric: true },
    { id: 'DB_TOT_AMT', label: label('LBL_AMOUNT'), isNumeric: true, text: money('DB_TOT_AMT', 'BASE_CCY') },
  ];
  // Always with ticks, because `add` reads the batch from them.
  return drawn(fm, columns, opened(fm).SEARCH_RESULT, '', true);
}

// ---- what the buttons send

/** Changes a batch. The list is loaded again even without an answer, and shows what became of it. */
const change = (action: string, params: Row, how?: Parameters<typeof save>[3]): Promise<Row> =>
  save<Row>(codes, action, params, how).finally(() => CommManager.raiseEvent('refreshWidget'));

const references = (rows: Row[]): Row => ({ SELECTED_RECORDS: rows });
/**
 * Returns false as the result of the step, so callers can return it directly.
 */
const noneChosen = (): false => refuse('LBL_SELECT_ONE_TRANS', 'LBL_MESSAGE');

/**
 * Takes the payment type from the first row, so the array must not be empty; `create` and `add`
 * both check this before they send.
 */
function showBatch(reply: Row, [{ OD_SUBPRODUCT_CODE }]: Row[]): Promise<void> {
  const { BASE_CCY, BATCH_REF_NO, DB_TOT_AMT, NO_OF_TXN, MAX_BCCY_AMT } = reply;
  return openForm({
    form: 'FORM_BATCH_CONFIRM',
    container: 'CONTAINER_BATCH_CONFIRM',
    mode: 'view',
    extra: { SUB_PROD: OD_SUBPRODUCT_CODE, RESPONSE: reply },
    set: {
      BAS_CCY_CON: BASE_CCY,
      BATCH_REF_NO_CON: BATCH_REF_NO,
      NO_TXN_CON: NO_OF_TXN,
      TOT_BAS_CCY_EQ_CON: amountWithCurrency(DB_TOT_AMT, BASE_CCY),
      MAX_BAS_CCY_EQ_CON: amountWithCurrency(MAX_BCCY_AMT, BASE_CCY),
    },
  });
}

/**
 * The bank is asked before the form closes: if it refuses, the error leaves this step and the form
 * stays with its ticks.
 */
const create: Step = async (fm, button) => {
  const rows = chosenIn(fm);
  if (!rows.length) return noneChosen();
  const reply = await change('TXN_BATCH', common(references(rows)), { tells: saysMore });
  await close(fm, button);
  return showBatch(reply, rows);
};

const findOpen: Step = async (fm) => {
  const rows = chosenIn(fm);
  if (!rows.length) return noneChosen();
  // The rule comes from the first payment ticked. These two go beside the JSON text, not into it.
  const more = { BATCH_ACTION: 'AddToBatch', RULE_NAME: rows[0].OD_RULE_ID };
  // Only a search, so it uses `ask` and the list of batches isn't loaded again. asList lets a
  // single batch arrive without an array around it.
  const SEARCH_RESULT = asList<Row>((await ask<Row>(codes, 'BATCH_SEARCH', { ...common(references(rows)), ...more })).SEARCH_RESULT);
  if (!SEARCH_RESULT.length) {
    return refuse('Please create new batch for this fund transfer. There is no existing batch for this fund transfer', 'LBL_MESSAGE');
  }
  return openForm({
    form: 'FORM_ADD_TO_BATCH',
    container: 'CONTAINER_ADD_TO_BATCH',
    exit: 'CLOSE',
    // The ticked payments and their form go along, because `add` has to send the former and close
    // the latter.
    extra: () => ({ SEARCH_RESULT, rows, from: fm }),
  });
};
const add: Step = async (fm, button) => {
  // The ticks in this form are batches. The payments to be added were ticked in the form before
  // and come from opened(fm).
  const [batch] = chosenIn(fm);
  if (!batch) return refuse('LBL_SELECT_TRANS', 'LBL_MESSAGE');
  const { rows, from } = opened(fm) as { rows: Row[]; from: FormManager };
  const { BATCH_REF_NO, BATCH_VERNO, OD_RULE_ID: RULE_NAME } = batch;
  const reply = await change('ADDBATCH_TXN', {
    ...common(references(rows)),
    INPUT_MODE: 'SEARCH',
    SEARCH_TYPE: 'TXN_BATCH',
    BATCH_ACTION: 'AddToBatch',
    BATCH_REF_NO,
    BATCH_VERNO,
    RULE_NAME,
  });
  // Closes this form and then the one with the payments, which lies behind it and would otherwise
  // still offer payments that are now in a batch.
  await close(fm, button);
  VYRFORMCONTAINER.closeForm(from);
  return showBatch(reply, [batch]);
};

/**
 * One way of deciding on a batch, as `operate` carries it out.
 */
interface Operation {
  action: string;
  mode?: string;
  /** The batch's new status, and the text that tells the user. */
  status: string;
  /**
   * If left out, it is made from the status: DT gives TXN_CONF_BATTXN_DT.
   */
  message?: string;
  /**
   * Goes into the JSON text, after the reference and version.
   */
  data?(fm: FormManager): Row;
  /**
   * Goes beside the JSON text and comes last, so it can override the usual parameters.
   */
  more?(fm: FormManager): Row;
}
/**
 * Read from the form and not from the list, which may have been loaded again since. Any form that
 * uses `operate` must therefore have these two fields in its model.
 */
const viewed = (fm: FormManager): Row => ({
  BATCH_REF_NO: fm.model.getValue('BATCH_REFNO_VIEW_BATCH'),
  BATCH_VERNO: fm.model.getValue('BATCH_VER_NO'),
});

/** After a refusal, shows the batch as it is at the bank: most likely somebody has changed it. */
async function showAsItIs(fm: FormManager): Promise<void> {
  // The version passed here is soon overridden by the one in the bank's answer. The form that was
  // refused is replaced, so a second press sends the new version.
  const { MODE, TITLE } = opened(fm);
  await openBatch(MODE, viewed(fm), TITLE, fm);
}

/** Always sends the version that the user has seen: nobody decides on other payments. */
const operate =
  ({ action, mode = 'RELEASE', status, message = `TXN_CONF_BATTXN_${status}`, data, more }: Operation) =>
  async (fm: FormManager): Promise<void> => {
    // refusedSignature sees a failure first. What it returns goes on as the reply and is tested
    // below; what it throws reaches the second catch.
    const reply = await change(action, {
      ...common({ ...viewed(fm), ...data?.(fm) }),
      INPUT_MODE: mode,
      SEARCH_TYPE: 'TXN_BATCH',
      BATCH_ACTION: 'AddToBatch',
      ...more?.(fm),
    })
      .catch(refusedSignature)
      .catch(async (error) => {
        // Only a refusal by the bank opens the batch again; after other errors the form stays as
        // it is. The error is thrown on in both cases, so the caller still learns of it.
        if (error instanceof Refused) await showAsItIs(fm);
        throw error;
      });
    // Must come before the form is closed, so that the user can sign again in the same form.
    if (isSignatureRefused(reply)) return VYRREAUTHENTICATION.validateAttempts(reply);
    VYRFORMCONTAINER.closeForm(fm);
    // A reply that didn't fail can still carry a reason for rejection. The form is closed by then,
    // and the user gets an error instead of the confirmation.
    if (reply.REJECT_REASON)
      return void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message: text(reply.REJECT_REASON, 'COMMON') });
    showAccepted({ reference: reply.BATCH_REF_NO, status, functionCode: codes.function, message: text(message) });
  };

/**
 * Needs at least one ticked payment, since it reads the rule from the first; `remove` sees to
 * that. The reference and version go both into the JSON text and beside it.
 */
const takeOut = operate({
  action: 'REMOVEBATCH_TXN',
  mode: 'REMOVEBATCH',
  status: 'RT',
  data: (fm) => references(chosenIn(fm)),
  more: (fm) => ({ ...viewed(fm), RULE_NAME: chosenIn(fm)[0].OD_RULE_ID }),
});
/**
 * Checks the ticks before it asks the question. If the user doesn't agree, false is returned and
 * nothing is sent.
 */
const remove: Step = async (fm) => {
  if (!chosenIn(fm).length) return noneChosen();
  const question = text('Are you sure you want to remove the selected transaction from Batch');
  return (await agreed({ title: text('LBL_MESSAGE'), message: question })) ? takeOut(fm) : false;
};
/** The bank requires a token here, but doesn't read it. */
const decision = { RSA_TOKEN_VAL: '1' };
/**
 * Runs in FORM_REJ_BAT, where REJ_BAT holds the reason. The batch is known there only because
 * askReason copied its reference and version.
 */
const reject = operate({
  action: 'REJECT_TXN',
  status: 'RO',
  data: (fm) => ({ ...decision, REJECT_REASON: fm.model.getValue('REJ_BAT') }),
});
/**
 * CloseBatch goes into the JSON text, while the parameter of the same name beside it keeps the
 * value that `operate` gives it.
 */
const closing = { action: 'CLOSE_TXN', data: () => ({ BATCH_ACTION: 'CloseBatch' }) };
const closeBatch = operate({ ...closing, status: 'CL' });
/**
 * For a batch that its maker signs: PARAM2 goes beside the JSON text as the token, and the user is
 * told of AUT instead of CL.
 */
const closeSigned = operate({ ...closing, mode: 'ZEROAUTH', status: 'AUT', more: (fm) => ({ RSA_TOKEN_VAL: get(fm, 'PARAM2') }) });

const askReason: Step = async (fm, button: ActionButtonConfig) => {
  // Read before the form closes. The names must stay the same in the next form, because `viewed`
  // looks for them there.
  const { BATCH_REFNO_VIEW_BATCH, BATCH_VER_NO } = fm.getModelData();
  await close(fm, button);
  return openForm({
    form: 'FORM_REJ_BAT',
    container: 'CONTAINER_REJ_BAT',
    exit: 'CUSTOM',
    extra: { MODE: 'AUTREJ' },
    set: { BATCH_REFNO_VIEW_BATCH, BATCH_VER_NO },
  });
};

const filled =
  (field: string) =>
  (fm: FormManager): unknown =>
    fm.model.getValue(field);
// The fields in `shown` are tied to their own values, so an empty one, such as the reason of a
// batch that wasn't rejected, has nothing to show. For CLOSE_BATCH the signature is checked first;
// PARAM2 then decides between closeSigned and closeBatch, and it is empty where openBatch added no
// signature.
defineForm({
  formId: 'FORM_VIEW_BATCH',
  shown: Object.fromEntries(
    ['BATCH_REFNO_VIEW_BATCH', 'BATCH_STATUS', 'BATCH_RULE', 'BATCH_TOTAL', 'BATCH_MAKER', 'BATCH_REASON'].map((field) => [
      field,
      filled(field),
    ]),
  ),
  on: { vyrexternalplugin: { BATCH_PAYMENTS: drawPayments } },
  buttons: {
    CONTAINER_VIEW_BATCH: {
      CREATE: [create],
      ADD: [findOpen],
      REMOVE: [remove],
      BTN_REJ: [askReason],
      DEBATCH: [operate({ action: 'DEBATCH_TXN', mode: 'DEBATCH', status: 'DT' })],
      CLOSE_BATCH: [isResponseGiven, (fm) => (get(fm, 'PARAM2') ? closeSigned : closeBatch)(fm)],
      RELEASE: [operate({ action: 'RELEASE_TXN', status: 'RR_BAT', message: 'TXN_CONF_BATTXN_MSG_BATCH_AUTH_BY_OD' })],
      BTN_AUTH: [operate({ action: 'AUTHORIZE_TXN', status: 'AUT', data: () => ({ ...decision, REJECT_REASON: '' }) })],
    },
  },
});
defineForm({
  formId: 'FORM_ADD_TO_BATCH',
  on: { vyrexternalplugin: { OPEN_BATCHES: drawBatches } },
  buttons: { CONTAINER_ADD_TO_BATCH: { ADD: [add] } },
});
// isComplete comes first, so that `reject` isn't reached without a reason.
defineForm({ formId: 'FORM_REJ_BAT', buttons: { CONTAINER_REJ_BAT: { SUBMIT: [(fm) => isComplete(fm), reject], CLOSE: [close] } } });
defineForm({ formId: 'FORM_BATCH_CONFIRM', buttons: { CONTAINER_BATCH_CONFIRM: { CLOSE: [close] } } });
