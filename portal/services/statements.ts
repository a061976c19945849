// Statements of several accounts in one file, for a month or between two dates.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { dayNumber } from '../../framework/forms/formats';
import { openPaper } from '../accounts/paper';
import { codeParams, confirmed, refuse, save, text, type Codes } from '../shell/ask';
import { usualPlace } from '../shell/bars';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, join, lookup, pick, same, type Fill, type Patch, type Row, type Step } from '../shell/form';
import { showAccepted } from '../shell/outcome';
import { secError } from '../shell/saved';
import { drawRows, type DrawnRows } from '../shell/rows';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The account lookup below reuses these codes and replaces only `function`.
 */
const codes: Codes = { product: 'CORESVS', subProduct: 'CASASVS', function: 'MULSTMT', page: 'MULTI_ACC_STMT', isUnlisted: true };
const [FORM, container] = ['FORM_ACCSERV_MULISAT', 'CONTAIN_MULTISAT_SUB'];
const DATES = ['FROM_DATE', 'TO_DATE'];
const PERIOD = [...DATES, 'COMBO_MNTH'];

/**
 * Serves as the table's columns, with labels named LBL_ plus the id, and as the fields copied from
 * a chosen account. INPUT_DEBIT_ACC_NO isn't shown, but it tells accounts apart and is what gets
 * sent.
 */
const shownFields = ['INPUT_ORG_ACC_NO', 'ACCO_NAME', 'INPUT_DEBIT_BRANCH', 'ACC_TYPE_DESC', 'INPUT_DEBIT_CURRENCY'];
/** Rows of accounts have other names for these fields. */
const fromList: Fill = {
  INPUT_DEBIT_ACC_NO: 'OD_PORTAL_ACC_NO',
  INPUT_ORG_ACC_NO: 'OD_ACC_NO',
  ACCO_NAME: 'OD_ACC_NAME',
  INPUT_DEBIT_BRANCH: 'BRANCH_NAME',
  ACC_TYPE_DESC: 'OD_ACC_TYPE_2',
  INPUT_DEBIT_CURRENCY: 'OD_CCY_CODE',
};

/**
 * The table draws from this very array. Change it in place and call `redraw` afterwards; a new
 * array would leave the table with the old rows.
 */
interface Chosen {
  accounts: Row[];
  table: DrawnRows;
}
/**
 * Each open form has its own selection, which can be freed together with the form.
 */
const chosen = new WeakMap<FormManager, Chosen>();

/**
 * Creates the selection at the first call, whichever handler makes it, and returns the same one
 * from then on. A form opened from a list starts with the rows marked there, any other with none.
 */
function chosenIn(fm: FormManager): Chosen {
  const known = chosen.get(fm);
  if (known) return known;
  const rows = get(fm, 'exdata') === 'GridView' && Array.isArray(fm.additionalConfig) ? (fm.additionalConfig as Row[]) : [];
  // Rows that already have the form's field names stay as they are; the others are translated
  // through `fromList`.
  const accounts = rows.map((row) => (row.INPUT_DEBIT_ACC_NO ? row : pick(row, fromList)));
  const remove = (row: Row) => () => {
    accounts.splice(accounts.indexOf(row), 1);
    table.redraw();
  };
  const table = drawRows({
    columns: shownFields.map((id) => ({ id, label: text(`LBL_${id}`) })),
    rows: accounts,
    none: text('LBL_NO_ACCOUNTS'),
    menu: (row) => [{ label: text('LBL_REMOVE_ACCOUNT'), run: remove(row) }],
  });
  chosen.set(fm, { accounts, table });
  return { accounts, table };
}

/** Adds an account to the table, and empties the field for the next one. */
function add(fm: FormManager, row: Row): void {
  const { accounts, table } = chosenIn(fm);
  // An account that is already in the table isn't added twice, but the field is still emptied for
  // the next one.
  if (!accounts.some(({ INPUT_DEBIT_ACC_NO }) => INPUT_DEBIT_ACC_NO === row.INPUT_DEBIT_ACC_NO))
    accounts.push(pick(row, same('INPUT_DEBIT_ACC_NO', ...shownFields)));
  table.redraw();
  change(fm, { reset: ['INPUT_DEBIT_ACC_NO'] });
}

/**
 * Month and dates exclude each other: choosing one way empties the fields and the radio button of
 * the other, so the order carries a single period.
 */
const byMonth: Patch = { reset: DATES, empty: ['RADIO_SECOND'], unmark: ['COMBO_DOWNLOAD_FORMAT'] };
const byDates: Patch = { reset: ['COMBO_MNTH'], empty: ['RADIO_FIRST'], unmark: ['COMBO_DOWNLOAD_FORMAT'] };
const isBetweenDates = (fm: FormManager): string => get(fm, 'RADIO_SECOND');

const clear: Step = async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return;
  const { accounts, table } = chosenIn(fm);
  // Empties the shared array itself, so that the table sees it too.
  accounts.length = 0;
  table.redraw();
  change(fm, { reset: [...PERIOD, 'COMBO_DOWNLOAD_FORMAT', 'RADIO_FIRST', 'RADIO_SECOND'] });
};

/**
 * Checks come first, and the first that fails ends the order with the form still open. It closes
 * only once the bank has accepted.
 */
const order: Step = async (fm) => {
  const { accounts } = chosenIn(fm);
  if (!accounts.length) return refuse('ERR_NO_ACCOUNTS');
  const { COMBO_MNTH: month, FROM_DATE: from, TO_DATE: to } = valuesOf(fm, PERIOD);
  // A month is enough by itself, but of the dates both are needed.
  if (!month && !(from && to)) return refuse('ERR_NO_PERIOD');
  // The same day twice passes, as a statement for one day.
  if (dayNumber(from) > dayNumber(to)) return change(fm, { mark: { TO_DATE: text('ERR_DATES_TURNED') }, focus: 'TO_DATE' });
  // The mark may be out of date: perhaps the first day was corrected.
  change(fm, { unmark: ['TO_DATE'] });
  if (!(await isComplete(fm))) return;
  // The account numbers go as one text with commas between them.
  const { ERR_SECURITY: fault, DataList } = await save<Row>(codes, 'MULTI_STMT_REQUEST', {
    ACCOUNT_LIST: accounts.map(({ INPUT_DEBIT_ACC_NO }) => INPUT_DEBIT_ACC_NO).join(),
    ...valuesOf(fm, [...PERIOD, 'COMBO_DOWNLOAD_FORMAT']),
  });
  if (fault) return secError(fault);
  // Only the first entry is looked at. An empty list is refused just like a different status.
  const [entry] = asList(DataList);
  if (entry?.res_Status !== '00000') return refuse('ERR_NO_STATEMENTS');
  VYRFORMCONTAINER.closeForm(fm);
  showAccepted({ reference: entry.REF_NO, status: entry.INPUT_TXN_STATUS, functionCode: entry.TXN_TYPE, bundle: TRB.CUSER });
  if (entry.FILE_URL) openPaper(entry.FILE_URL);
};

usualPlace(container, FORM, ['CLEAR', 'SUBMIT'], { EXIT_ACTION: 'CANCEL' });
defineForm({
  formId: FORM,
  enabled: { COMBO_MNTH: (fm) => get(fm, 'RADIO_FIRST'), FROM_DATE: isBetweenDates, TO_DATE: isBetweenDates },
  on: join(
    lookup('INPUT_DEBIT_ACC_NO', {
      // `fill` stays empty because the chosen row goes to the table through `add`, not into fields
      // of the form.
      params: () => ({ ...codeParams({ ...codes, function: 'VSBLTY' }), BALANCE_REQUIRED: false }),
      fill: {},
    }),
    {
      vyrexternalplugin: { STMT_GRID_VIEW: (fm) => chosenIn(fm).table.element },
      vyrafterselect: { INPUT_DEBIT_ACC_NO: (fm, row) => add(fm, row) },
      vyrchange: { RADIO_FIRST: byMonth, RADIO_SECOND: byDates },
    },
  ),
  buttons: { [container]: { SUBMIT: [order], CLEAR: [clear] } },
});
