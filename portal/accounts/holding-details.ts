// Opens the details of deposits, loans and cards with the bank's current values: a list's row may be older, and has fewer.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { depositMenu } from '../activity/summary';
import { askWidget, text, told, type Codes } from '../shell/ask';
import { openForm, type Opener, type Opening, type Run } from '../shell/open';
import { same } from '../shell/fill';
import { cardDetails } from './menu';
import type { MenuEntry } from '../../framework/binding';
import type { ContainerConfig } from '../../framework/forms/containers';
import type { Row } from '../shell/form';

interface Holding {
  codes: Codes;
  /** The request's parameter for the account's ID, and the row's column with it. */
  id: [param: string, field: string];
  /** The name of the list's view in the request. */
  view: string;
  /**
   * Picks the holding's record from the reply. Undefined means that there is none, and then
   * `missing` supplies the message.
   */
  found(reply: Row): Row | undefined;
  /** Why there is nothing to show. */
  missing(reply: Row): string;
  opening: Opening;
  /** Menu entries in the window with the details. */
  offers?(row: Row): MenuEntry[];
}

const say = (key: string): string => text(key, TRB.CUSER);
/**
 * The title is a key, but the message is finished text. Nobody waits for the dialog to be closed.
 */
const tell = (title: string, message: string): void => void told({ title: say(title), message });
/**
 * An error can stand in the reply itself or in the first record of its list. ALL_RECORDS is only
 * looked at if the reply has no Deposit_Detail.
 */
const errorIn = ({ ERR_MESSAGE, Deposit_Detail, ALL_RECORDS }: Row): string | undefined =>
  ERR_MESSAGE || asList<Row>(Deposit_Detail ?? ALL_RECORDS)[0]?.ERR_MESSAGE;

/**
 * Turns menu entries into the window's action bar, as labels by entry ID. The code for bars is
 * loaded only for a holding that has offers.
 */
async function frameWith(container: string, entries: MenuEntry[]): Promise<ContainerConfig> {
  const { barOf } = await import('../shell/bars');
  return { ACTIONS: barOf(container, Object.fromEntries(entries.map(({ id = '', label }) => [id, label]))) };
}

/**
 * Makes the action that opens one kind of holding: ask the bank, stop with a message on an error
 * or an empty reply, and otherwise open the form with the merged row.
 */
const open =
  ({ codes, id: [param, field], view, found, missing, opening, offers }: Holding): Run =>
  async (call) => {
    const { data: row, that } = call.record!;
    const { WIDGET_ID, VIEW_ID, SYSTEM_VIEW_ID } = that?.vmd?.VIEW_MD ?? {};
    const { drillDownKey } = row;
    // The computed names fit the request to the kind. A deposit sends its INPUT_DEBIT_ACC_NO as
    // DEPOSIT_ID and the system view as SYSTEM_ID; a loan sends its OD_PORTAL_ACC_ID as
    // LOAN_AC_NO_PORTAL. A row with a drill-down key changes the action as well.
    const reply = await askWidget<Row>(codes, drillDownKey ? 'DRILL_DOWN_DETAILS' : 'GET_DETAILS', {
      WIDGET_ID,
      VIEW_ID,
      [view]: SYSTEM_VIEW_ID,
      [param]: row[field],
      ...(drillDownKey && { DRILL_DOWN_KEY: drillDownKey }),
    });
    // This has to come before `found`, which would take a record that only holds an error for a
    // holding.
    const error = errorIn(reply);
    if (error) return tell('LBL_ERROR_TITLE', say(error));
    const known = found(reply);
    if (!known) return tell('TITLE_LOAN_DTL', missing(reply));
    // The bank's values win, and columns that only the list has are kept. The menu entries are
    // chosen from this merged row, too.
    const holding = { ...row, ...known };
    await openForm({ ...opening, frame: offers && (await frameWith(opening.container, offers(holding))) }, holding, call);
  };

const depositForm: Opening = {
  form: 'FORM_DPACSVS_DETAIL',
  container: 'CON_FORM_DPACSVS_DETAIL',
  mode: 'view',
  exit: 'CLOSE',
  extra: (row) => row,
  fill: {
    ...same(
      'DEPOSIT_NAME',
      'Deposit_Ref_No',
      'DEPOSIT_CCY',
      'DEPOSIT_AMOUNT',
      'INTEREST_RATE',
      'INTEREST_EARNED',
      'START_DATE',
      'MATURITY_DATE',
      'STATUS_DESC',
    ),
    // The insurance cost appears only if both flags are 'Y'; otherwise the field stays empty.
    INS_CST: ({ INS_CST, INS_CST_APP_FLG: applies, INS_CST_DISP_FLG: isShown }) => (applies === 'Y' && isShown === 'Y' ? INS_CST : ''),
  },
};
const deposit: Holding = {
  codes: { product: 'INVST', subProduct: 'DPACSVS', function: 'VSBLTY', page: 'DEPOSIT_DETAIL_VIEW' },
  id: ['DEPOSIT_ID', 'INPUT_DEBIT_ACC_NO'],
  view: 'SYSTEM_ID',
  // Deposit_Detail is preferred, and INVST_DETAILS stands in if it is absent. If both are there,
  // INVST_DETAILS only adds fields that the deposit's record lacks.
  found({ Deposit_Detail, INVST_DETAILS }) {
    const [known] = asList<Row>(Deposit_Detail ?? INVST_DETAILS);
    // The reference for its changes, and what its insurance costs, may stand in a record of their own.
    return known && { ...INVST_DETAILS, ...known };
  },
  missing: () => say('NO_DATA_MSG'),
  opening: depositForm,
  offers: depositMenu,
};

const loanForm: Opening = {
  form: 'FORM_LOANISS_DETAIL',
  container: 'CON_FORM_ISLAM_LOANSUM_DETAIL',
  sets: ['IMPL_LOAN_SUMM_DETAIL'],
  mode: 'view',
  exit: 'CLOSE',
  extra: (row) => row,
  fill: {
    RES_LEGACY_NO: 'LOAN_OD_ACC_NO',
    RES_BRANCH: 'LOAN_BRANCH',
    RES_FIRST_NAME: 'LOAN_AC_NAME',
    RES_LOAN_TYPE: 'LOAN_TYPE',
    RES_ACC_OPEN_DT: 'res_Start_Date',
    RES_CCY_CD: 'LOAN_CCY',
    RES_LIMIT: 'LOAN_APPROVED_LIMIT',
    RES_OUTSTAND_LOAN_AMT: 'LOAN_OS',
    RES_DRAWING_LIMIT: 'DUE_AMOUNT',
    RES_FRQ: 'res_Pmt_Freq',
    RES_OVERDUE_AMT: 'res_Past_Due_Amt',
    RES_LST_PAYMENT_AMT: 'res_Last_Pmt_Amount',
    RES_TERM: 'res_Tot_No_Install',
    RES_NO_INST_PAID: 'res_Install_Paid',
    RES_CLOSE_DT: 'MATURITY_DATE',
    RES_INT_RATE: 'LOAN_RATE_INTEREST',
    RES_NXT_PAYMENT_DT: 'DUE_DATE',
    RES_NXT_PAYMENT_AMT: 'res_Nxt_Pmt_Amount',
    RES_LOAN_BAL: 'res_Payoff_Amt',
    RES_PRIN_CL_BAL: 'res_Princi_Closing_Amt',
    RES_DISB_ACC_NO: 'res_Disb_Acc',
    RES_LINKED_ACC: 'res_Int_Repay_Acc',
    OD_PORTAL_ACC_ID: 'OD_PORTAL_ACC_ID',
  },
};
const loan: Holding = {
  codes: { product: 'LOANS', subProduct: 'LOANINQ', function: 'VSBLTY', page: 'LOAN_DETAIL_VIEW' },
  id: ['LOAN_AC_NO_PORTAL', 'OD_PORTAL_ACC_ID'],
  view: 'SYSTEM_VIEW_ID',
  found: ({ DataList }) => asList(DataList)[0],
  // The bank's own message is shown as it is, not looked up as a key. An empty one falls back to
  // the general text.
  missing: ({ DataList1 }) => asList<Row>(DataList1)[0]?.errormsg || say('NO_DATA_MSG'),
  opening: loanForm,
};

const card: Holding = {
  codes: { product: 'CORESVS', subProduct: 'CARDSVS', function: 'VSBLTY', page: 'CREDIT_DETAIL_VIEW' },
  id: ['CARD_NO_PORTAL', 'OD_PORTAL_ACC_ID'],
  view: 'SYSTEM_VIEW_ID',
  found: ({ ALL_RECORDS }) => asList(ALL_RECORDS)[0],
  missing: () => say('NO_DATA_MSG'),
  opening: cardDetails,
};

/** What the bank knows of a card at the moment, with the names that lists of cards have. */
export async function askCard(id: string): Promise<Row | undefined> {
  const view = 'CARD_SUMMARY_VIEW';
  // Parameter names come from `card`, so this request and the one that opens a card's details stay
  // alike.
  const reply = await askWidget<Row>(card.codes, 'GET_DETAILS', {
    WIDGET_ID: 'WGT_CARD_SUMMARY_D',
    VIEW_ID: view,
    [card.view]: view,
    [card.id[0]]: id,
  });
  // An error and an unknown card both give undefined, without a dialog, so the caller can't tell
  // them apart.
  return errorIn(reply) ? undefined : card.found(reply);
}

/**
 * Entries made with `open` ask the bank first. The two plain openings, islamicDeposit and
 * listedLoan, make no request here. holdings.ts derives its allowed kinds from these keys, which
 * `satisfies` keeps exact.
 */
export const details = {
  deposit: open(deposit),
  islamicDeposit: { ...depositForm, form: 'FORM_ISL_DPACSVS_DETAIL', container: 'CON_FORM_ISL_DPACSVS_DETAIL' },
  loan: open(loan),
  /** As its row has it. */
  listedLoan: loanForm,
  card: open(card),
} satisfies Record<string, Opener>;
