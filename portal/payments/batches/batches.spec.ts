/*
 * Opens batches through openBatch and presses their buttons by ID, once to close a batch and once
 * to approve one. The first test saves a payment and makes a batch of it before it opens the view,
 * so each call feeds the next; the second replaces two of the bank's answers with fixed ones. Both
 * log in first and wait for CONTAINER_VIEW_BATCH before they press anything. Both end at
 * CONTAINER_VYR_CONFIRM, and the first then also reads the batch's status from the list.
 */
import { expect, test, vi } from 'vitest';
import { screen } from '../../../framework/forms/test-binding';
import { jsonData } from '../../../framework/forms/submission';
import { businessDay } from '../../../sandbox/portal/payments/days';
import { save } from '../../shell/ask';
import { answers, holds, logIn, says, shows } from '../../test-bank';
import '../core/services';
import { ownAccount } from '../forms';
import { openBatch } from './view';
import type { Row } from '../../shell/form';
import type { RowTable } from '../../shell/rows';

// Tests have no page: a list is only what it says.
vi.mock('../../shell/rows', () => ({
  // A cell is what the column's text function gives, or else the raw field, which is the order
  // that drawPayments uses to judge whether a column is empty.
  drawRows: ({ rows, columns }: RowTable) => ({ element: rows.map((row) => columns.map(({ id, text }) => text?.(row) ?? row[id])) }),
}));

test('closing a batch that needs no approver asks for a signature', async () => {
  const phone = await logIn();
  const payment = {
    INPUT_DEBIT_ORG_ACC_NO: 'Operating account •••• 1901',
    BENE_ACC_NO: 'Tax reserve •••• 9077',
    INPUT_DEBIT_CURRENCY: 'EUR',
    INPUT_DEBIT_AMOUNT: '10.00',
    INPUT_CREDIT_AMOUNT: '10.00',
    AMOUNT_TYPE: 'D',
    INPUT_VALUE_DATE: businessDay(),
    PARAM2: '123456',
    BATCH_MODE: 'yes',
  };
  const { TXN_HEADER_DATA } = await save<Row>(ownAccount.codes, 'SAVE_TXN', jsonData(payment));
  // The payment's reference lies two levels deep, under the same name twice.
  const rows = [{ TXN_REF_NUM: TXN_HEADER_DATA.TXN_HEADER_DATA.OD_REF_NO, INPUT_VER_NO: '1' }];
  const codes = { ...ownAccount.codes, subProduct: 'BATTXN', function: 'BATTXN' };
  await openBatch('CLOSE', await save<Row>(codes, 'TXN_BATCH', jsonData({ SELECTED_RECORDS: rows })));
  await shows('CONTAINER_VIEW_BATCH');

  screen.press('CLOSE_BATCH');
  // Pressing with nothing entered must leave a message on PARAM2, which shows that the signature
  // was added to the form.
  await vi.waitFor(() => expect(screen.field('PARAM2')?.message).toBeTruthy());
  screen.type({ PARAM2: '111111' });
  screen.press('CLOSE_BATCH');
  // A refused signature must leave the form open, or the next one could not be typed.
  await says('2');
  screen.type({ PARAM2: '123456' });
  screen.press('CLOSE_BATCH');
  await shows('CONTAINER_VYR_CONFIRM');
  // RR is the status in which the REL mode offers its button, so the signed close has gone past CL
  // and IO, where approval is offered.
  const batch = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_BATCH_SUMMARY' });
  expect(batch.response.value.ALL_RECORDS).toMatchObject([{ OD_BATCH_STATUS: 'RR' }]);
});

test('a batch can be approved as it is now where the bank writes it and its payments otherwise than its lists', async () => {
  await logIn();
  const payment = { OD_REF_NO: 'T000009', OD_ACC_NO: '1901', OD_TXN_CY: 'USD', OD_LCY_AMOUNT: '10.00' };
  // BATCH has version 4 under another name than the row's version 3, and ALL_RECORDS is a single
  // object instead of an array.
  answers('BATCH_PAYMENTS', () => ({
    BATCH: { BATCH_REF_NO: 'BT00007', BATCH_VERNO: '4' },
    response: { value: { ALL_RECORDS: payment } },
  }));
  answers('AUTHORIZE_TXN', () => ({ success: 'true', BATCH_REF_NO: 'BT00007' }));
  await openBatch('AUTREJ', { BATCH_REF_NO: 'BT00007', OD_VERSION_NO: '3', OD_BATCH_STATUS: 'CL' });
  await shows('CONTAINER_VIEW_BATCH');
  await holds({ BATCH_VER_NO: '4' });
  // The payment has no TXN_AMOUNT, so the amount is OD_LCY_AMOUNT in the bank's currency: EUR,
  // although OD_TXN_CY says USD.
  expect(screen.form.handlerEvent('vyrexternalplugin', 'BATCH_PAYMENTS')).toEqual([expect.arrayContaining(['10.00 EUR', '1901'])]);
  screen.press('BTN_AUTH');
  await shows('CONTAINER_VYR_CONFIRM');
});
