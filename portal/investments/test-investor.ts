// Steps that tests of investments share: choose from lists, approve as other users, look at balances.
import { expect } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { says } from '../test-bank';
import type { Row } from '../shell/form';
import type { Phone } from '../../sandbox/portal/test-client';

export const rowsOf = async (phone: Phone, WIDGET_ID: string, more = {}): Promise<Row[]> =>
  (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, limit: '6000', ...more })).response.value.ALL_RECORDS;

export async function choose(phone: Phone, field: string, widget: string, text: string, more = {}): Promise<void> {
  const row = (await rowsOf(phone, widget, more)).find((each: object) => JSON.stringify(each).includes(text));
  screen.form.handlerEvent('vyrafterselect', field, row);
}

/** Waits until the user can read what has become of the order, and closes that. */
export async function isTaken(outcome = 'sent for approval'): Promise<void> {
  await says(outcome);
  screen.answer('close_Handler');
}

/** These users approve the last order, one after another. */
export const approve = (phone: Phone, ...approvers: string[]): Promise<Row> => decide(phone, 'AUTH_TXN', ...approvers);
export async function decide(phone: Phone, decision: 'AUTH_TXN' | 'REJECT_TXN', ...approvers: string[]): Promise<Row> {
  let row: Row = {};
  for (const name of approvers) {
    const approver = phone.another();
    await approver.login(name);
    row = (await rowsOf(approver, 'WGT_ACTSUM_PENDAUTH'))
      .toSorted((one: Row, other: Row) => one.TXN_REF_NUM.localeCompare(other.TXN_REF_NUM))
      .at(-1)!;
    const {
      RECORDS: [outcome],
    } = await approver.ask(decision, { SELECTED_RECORDS: JSON.stringify({ SELECTED_RECORDS: [row] }), OD_REJECT_REASON: 'Too much' });
    expect(outcome.ERR_CODE).toBeUndefined();
  }
  return row;
}
export const balances = async (phone: Phone): Promise<Record<string, string>> =>
  Object.fromEntries((await rowsOf(phone, 'WGT_LIQPOS_SEC')).map((row: Row) => [row.OD_ACC_NAME, row.LEDGER_BAL_AMT]));
