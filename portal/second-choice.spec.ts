// Values of an earlier choice are neither sent nor shown to the approver: neither those of the account whose row has opened the form, nor the
// answer to a question that the form doesn't ask after another choice.
import { beforeEach, expect, test, vi } from 'vitest';
import { VMHR } from '../framework/core/registries';
import { sentData } from '../framework/forms/actions';
import { screen } from '../framework/forms/test-binding';
import { newBiller } from './bills';
import { chequeBook } from './cheques';
import './cards';
import { ownAccount } from './payments/forms';
import { answers } from './shell/answers';
import { openForm } from './shell/open';
import { logIn, shows } from './test-bank';
import type { TransactionForm } from './shell/transactions';
import type { Phone } from '../sandbox/portal/test-client';
import './payments';
import './payments/core/services';

type Row = Record<string, string>;
let phone: Phone;
// Every test logs in anew. `void` keeps the hook from returning a value, as vitest would call a
// returned function to clean up.
beforeEach(async () => void (phone = await logIn()));

/**
 * The name must match exactly. If no row has it, the result is undefined and the test fails when
 * it reads the row.
 */
const rowOf = async (WIDGET_ID: string, column: string, name: string): Promise<Row> => {
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, REFRESH_DATA: 'Y', limit: '99' });
  return response.value.ALL_RECORDS.find((row: Row) => row[column] === name);
};
/**
 * What the form would send now, without empty values: { A: '1', B: '' } becomes { A: '1' }. So a
 * field that was emptied counts as not sent.
 */
async function sent(): Promise<Row> {
  await answers(screen.form);
  return Object.fromEntries(Object.entries(sentData(screen.form)).filter(([, value]) => value)) as Row;
}

// Each case names the menu entry, the field that holds the account and, where needed, other values
// to type first.
test.each<[menuId: string, field: string, typed?: Row]>([
  ['CNTX_OWN_TRANSFER', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CNTX_DOMESTIC_TRANSFER', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CNTX_INBANK_TRANSFER', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CNTX_INDIA_TRANSFER', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CNTX_WIRE_INTER', 'INPUT_DEBIT_ORG_ACC_NO', { CHARGES_TO: 'Pay In Full' }],
  ['CNTX_SEPA_DEBIT', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CONTEXT_BRANCH_PAYMENT', 'INPUT_DEBIT_ORG_ACC_NO'],
  ['CONTEXT_UTIL_PAYMENT', 'DEBIT_ACC_NUM_CONFIRM'],
  ['CONTEXT_MAKE_CARD_PAYMENT', 'DEBIT_ACC_NUM'],
  ['CONTEXT_REQUEST_CHEQUE_BOOK', 'INPUT_DEBIT_VAL_M'],
])('%s on the row of an account, and then another one', async (menuId, field, typed = {}) => {
  const data = await rowOf('WGT_LIQPOS_SEC', 'OD_ACC_NAME', 'Payroll');
  VMHR.executeHandler(menuId, { menuId, record: { data, json: data } });
  // The form opens some time after the handler has returned, so this waits for it.
  await vi.waitFor(() => expect(screen.form?.initialized).toBe(true), 10_000);
  screen.type(typed);
  // Shows that the first account really is in the data. Without this, the check that it is gone
  // would pass for a form that never took it.
  expect(JSON.stringify(await sent())).toContain(data.OD_PORTAL_ACC_NO);
  const other = await rowOf('WGT_OWN_ACCOUNTS', 'ACCO_NAME', 'Operating account');
  // The lists don't name the account number after every field, hence the second column.
  screen.type({ [field]: other[field] ?? other.INPUT_ORG_ACC_NO });
  // Typing sets just the number. This event hands over the whole row, as choosing from the list
  // does.
  screen.form.handlerEvent('vyrafterselect', field, other);
  const said = JSON.stringify(await sent());
  expect(said).toContain(other.INPUT_DEBIT_ACC_NO);
  // One pattern that matches any of the four values of the first account. All four must be filled:
  // an empty one would match every text and fail the test.
  expect(said).not.toMatch(new RegExp([data.OD_PORTAL_ACC_NO, data.OD_ACC_NAME, data.OD_ACC_NO, data.CURR_AVAIL_BAL_AMT].join('|')));
});

// `first` is typed step by step: a choice that makes the form ask more, then the answers. `then`
// is the other choice, after which those answers must be gone.
test.each<[what: string, form: TransactionForm, first: Row[], then: Row]>([
  [
    'a collector of cheques that come by mail',
    chequeBook,
    [{ CHE_DEL: 'At Branch' }, { AUTH: 'Rosa Blum', AUTH_ID: 'L01X00T47' }],
    { CHE_DEL: 'By Mail' },
  ],
  [
    'references of a biller of another kind',
    newBiller,
    [{ BILLPAY_TYPE: 'JOMPAY' }, { JOMPAY_BILLER_CODE: '5454', JOMPAY_REF1: '77001' }],
    { BILLPAY_TYPE: 'BILLPAY' },
  ],
  [
    'the schedule of what is paid once',
    ownAccount,
    [{ SI_OPTION: 'Y' }, { SI_FIRST_PAY_DATE: '15/02/2028', EXEC_FREQ: 'M', FREQ_UNIT: '2', SI_NO_PAY: '3' }],
    { SI_OPTION: 'N' },
  ],
])('%s', async (_, form, first, then) => {
  await openForm(form);
  await shows(form.container);
  await answers(screen.form);
  for (const values of first) screen.type(values);
  // Just the last step is checked, since the choice before it is replaced, not dropped.
  const typed = first.at(-1)!;
  expect(await sent()).toMatchObject(typed);
  screen.type(then);
  const left = await sent();
  // Compares lists of names, so that a failure shows which fields were left.
  expect(Object.keys(typed).filter((field) => left[field])).toEqual([]);
});
