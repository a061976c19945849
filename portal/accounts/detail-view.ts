// Shows one account at a desk: its details, and its transactions between the opening and the closing balance.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VMHR } from '../../framework/core/registries';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { getCurrBasedFormattedAmount, toUsersDate } from '../../framework/forms/formats';
import { getLocaleTimeFromFormattedString } from '../../framework/forms/time-zones';
import { ask, text, told, type Codes } from '../shell/ask';
import { openFile } from '../shell/download';
import { pick, same, type Row } from '../shell/form';
import { openForm } from '../shell/open';
import { drawRows } from '../shell/rows';
import { barOf } from '../shell/bars';
import { defineWindow } from '../shell/window';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Used for the account's request in openAccount; its page also goes into the PDF request.
 */
const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'ACCOUNT_DETAIL_VIEW' };
const WINDOW = 'ACCOUNT_DETAIL_VIEW';
const say = (key: string): string => text(key, TRB.CUSER);
/**
 * The records that openAccount passed as extra when it opened the window. The table, the PDF and
 * the investment all read them from here, without asking the bank again.
 */
const recordsIn = (fm: FormManager): Row[] => fm.additionalConfig.records;

/** Writes an amount with its currency's places. Negative ones are in brackets. */
function bookAmount(amount = '', currency = ''): string {
  // No amount gives a dash, which keeps it apart from a real zero.
  if (!amount) return '–';
  const shown = getCurrBasedFormattedAmount(currency, amount);
  // For example, a formatted -250.00 becomes (250.00).
  return shown.startsWith('-') ? `(${shown.slice(1)})` : shown;
}

const columns = [
  { id: 'CURR_DT', label: 'LBL_BUS_DATE' },
  { id: 'VALUE_DT', label: 'LBL_VAL_DATE' },
  { id: 'TXN_NARRATION', label: 'LBL_DESC' },
  { id: 'CUST_REF_NO', label: 'LBL_CUST_REF' },
  { id: 'BNK_REF_NO', label: 'LBL_BNK_REF' },
  { id: 'CREDIT', label: 'LBL_CR_AMT', isNumeric: true },
  { id: 'DEBIT', label: 'LBL_DB_AMT', isNumeric: true },
  { id: 'BALANCE', label: 'LBL_BAL', isNumeric: true },
];

/** The table's rows: the transactions, with the balances before and after them. */
export function tableOf(records: Row[]): Row[] {
  // Needs at least one record, which openAccount checks before it opens the window. Balances,
  // totals and the currency are read from the first record; the last one only gives its date.
  const [first, last] = [records[0], records.at(-1)!];
  const amount = (units: string): string => bookAmount(units, first.CCY_CD);
  // Makes a row that is no transaction: a label in the description column and the date of the
  // first record, unless another is given.
  const sum = (label: string, more: Row, on = first): Row => ({ CURR_DT: on.CURR_DT, TXN_NARRATION: say(label), ...more });
  // One row before the transactions and four after them, so two transactions make seven rows. An
  // amount goes under credit or debit by its indicator, with a dash in the other column. The
  // numbers of items are counts and so skip the amount format.
  const rows = [
    sum('LBL_OPENING_LEDGER_BAL_AMT', { BALANCE: amount(first.OPENING_LGR) }),
    ...records.map((record) => ({
      ...record,
      CREDIT: record.DRCR_IND === 'CR' ? amount(record.TXN_AMT) : '–',
      DEBIT: record.DRCR_IND === 'DR' ? amount(record.TXN_AMT) : '–',
    })),
    sum('LBL_TOTALS', { CREDIT: amount(first.TOT_CR_AMT), DEBIT: amount(first.TOT_DR_AMT) }),
    sum('LBL_TEMPLATE_NO_OF_ITMS', { CREDIT: first.TOTAL_CREDITS_CNT, DEBIT: first.TOTAL_DEBITS_CNT }),
    sum('LBL_CURR_LEDG', { BALANCE: amount(first.CURR_LGR) }, last),
    sum('LBL_CLS_AVAIL', { BALANCE: amount(first.CLS_AVAIL) }, last),
  ];
  // Dates are converted last, in one place, so that the added rows get the user's format too.
  // Those rows have no value date, hence the empty string.
  return rows.map((row: Row) => ({ ...row, CURR_DT: toUsersDate(row.CURR_DT), VALUE_DT: toUsersDate(row.VALUE_DT ?? '') }));
}

/**
 * Keeps one table for each open form, so that a repeated call for the plugin returns the same
 * element and not a new one. Being weak, the map doesn't hold on to forms that are gone.
 */
const drawn = new WeakMap<FormManager, HTMLElement>();

const bar = { CLOSE: say('LBL_CLOSE'), PDF: say('LBL_SAV_PDF') };
/**
 * Serves as the key of the menu handler and as its menu id. The button depends on that handler
 * being registered and on the account's entitlements.
 */
const INVEST = 'CONTEXT_DEPOSIT_BOOKING';
/** Whether money from this account can be invested. */
const mayInvest = ({ ENTL_ACTIONS_LIST = '' }: Row): boolean => VMHR.has(INVEST) && /BOKING|CBKING/.test(ENTL_ACTIONS_LIST);
/** The account's values under the names that rows of lists have. */
const rowOf = ({ ACCT_NBR, ACC_NM, CCY_CD, CLS_AVAIL }: Row, accountId: string): Row => ({
  OD_ACC_NO: ACCT_NBR,
  OD_PORTAL_ACC_NO: accountId,
  OD_ACC_NAME: ACC_NM,
  OD_CCY_CODE: CCY_CD,
  CURR_AVAIL_BAL_AMT: CLS_AVAIL,
});

// Describes the window once, while openAccount supplies the values and records at each opening.
// The INVEST steps are always defined here, but its button is only added to the bar for accounts
// that may invest.
defineWindow({
  formId: WINDOW,
  title: say('TITLE_ACC_DTL'),
  bundleKey: TRB.CUSER,
  width: 880,
  items: [
    ...['ACC_NM', 'ACCT_NBR', 'CNTRY_NAM', 'BANK_NM', 'CCY_CD'].map((itemId) => ({ itemId, itemType: 'TEXT' })),
    { itemId: 'TRANSACTIONS', itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' },
    { itemId: 'LST_INFO_UPD_DTT', itemType: 'TEXT' },
  ],
  bar,
  tools: { print: (fm) => binding().printForm?.(fm, say('TITLE_ACC_DTL')) },
  help: 'Account_Details_Help.htm',
  on: {
    vyrexternalplugin: {
      TRANSACTIONS(fm) {
        if (!drawn.has(fm))
          drawn.set(
            fm,
            drawRows({
              columns: columns.map(({ id, label, isNumeric }) => ({
                id,
                label: say(label),
                isNumeric,
                // Null or undefined gives an empty cell, while a zero is still written.
                text: (row) => String(row[id] ?? ''),
              })),
              rows: tableOf(recordsIn(fm)),
              none: '',
            }).element,
          );
        return drawn.get(fm);
      },
    },
  },
  buttons: {
    [WINDOW]: {
      CLOSE: [(fm) => VYRFORMCONTAINER.closeForm(fm)],
      INVEST: [
        (fm) => {
          // Built before the form is closed, because the values come from the form's own
          // configuration.
          const data = rowOf(recordsIn(fm)[0], fm.additionalConfig.accountId);
          VYRFORMCONTAINER.closeForm(fm);
          // The handler expects a record as lists have it, so the same object serves as both data
          // and json.
          return VMHR.executeHandler(INVEST, { menuId: INVEST, record: { data, json: data } });
        },
      ],
      PDF: [
        (fm) =>
          openFile(
            {
              PAGE_CODE_TYPE: codes.page,
              INPUT_PRODUCT: 'CUSER',
              INPUT_ACTION: 'PDF_DOWNLOAD',
              INPUT_FUNCTION_CODE: 'VSBLTY',
              INPUT_SUB_PRODUCT: 'CUSER',
              PRODUCT_NAME: 'CUSER',
              ...pick(recordsIn(fm)[0], same('ACCT_NBR', 'BRANCH_ID')),
            },
            'PdfGenerateServlet',
          ),
      ],
    },
  },
});

interface Wanted {
  accountId: string;
  branchId?: string;
  widgetId?: string;
  viewId?: string;
  drillDownKey?: string;
}

/**
 * Loads the account first and opens the window only when there are transactions to show.
 */
export async function openAccount({
  accountId,
  branchId = '',
  widgetId = 'WGT_LIQPOS_SEC',
  viewId = 'ACCT_LIST_VIEW',
  drillDownKey,
}: Wanted): Promise<void> {
  // A drill-down key changes the action and is itself sent only then; otherwise the request has no
  // such field.
  const reply = await ask<Row>(codes, drillDownKey ? 'DRILL_DOWN_DETAILS' : 'GET_DETAILS', {
    ...(drillDownKey && { DRILL_DOWN_KEY: drillDownKey }),
    SYSTEM_VIEW_ID: viewId,
    WIDGET_ID: widgetId,
    VIEW_ID: viewId,
    ACCT_NBR: accountId,
    BRANCH_ID: branchId,
  });
  // The bank may put its error at the top of the reply or inside ALL_RECORDS, so both places are
  // looked at.
  const error = reply.ERR_MESSAGE || reply.ALL_RECORDS?.ERR_MESSAGE;
  // The name occurs twice: the first outer entry has the list of transactions under the same name.
  // If either is absent, the result counts as no data.
  const records: Row[] = asList(asList(reply.ALL_RECORDS)[0]?.ALL_RECORDS);
  // The error goes through the same lookup as a text key. With neither an error nor records, the
  // message is NO_DATA_MSG.
  if (error || !records.length) return void told({ title: say('TITLE_ACC_DTL'), message: say(error || 'NO_DATA_MSG') });
  await openForm({
    form: WINDOW,
    container: WINDOW,
    mode: 'view',
    exit: 'CUSTOM',
    extra: { records, accountId },
    frame: mayInvest(records[0]) ? { ACTIONS: barOf(WINDOW, { ...bar, INVEST: say('LBL_INI_INVST') }) } : undefined,
    set: {
      ...pick(records[0], same('ACC_NM', 'ACCT_NBR', 'CNTRY_NAM', 'BANK_NM', 'CCY_CD')),
      LST_INFO_UPD_DTT: getLocaleTimeFromFormattedString(records[0].LST_INFO_UPD_DTT ?? ''),
    },
  });
}
