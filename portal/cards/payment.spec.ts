import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { holds, logIn, shows } from '../test-bank';
import { cardPayment } from '.';
import { payFromAccount, payOntoCard } from './payment';

const card = { DEBIT_ACC_NUM: '001204821901-Operating account', CARDACCTNO: '5412750000001234-Travel card' };
const shown = { INPUT_DEBIT_ACC_NO: '001204821901', INPUT_DEBIT_CURRENCY: 'EUR', CREDIT_CCY: 'EUR', CURRENCY: 'EUR' };

test.each([
  [payFromAccount, { CARDACCTNO: card.CARDACCTNO, INPUT_DEBIT_AMOUNT: '5' }, 'DEBIT_ACC_NUM', 'Choose the account to pay from.'],
  [payOntoCard, { DEBIT_ACC_NUM: card.DEBIT_ACC_NUM }, 'CARDACCTNO', 'Choose the card to pay.'],
  [payFromAccount, { ...card, INPUT_DEBIT_AMOUNT: '0.00' }, 'INPUT_DEBIT_AMOUNT', 'Enter an amount above zero.'],
] as const)('%o with %o: "%s" says "%s"', async (define, set, field, message) => {
  await logIn();
  define();
  await openForm({ ...cardPayment, sets: [], set });
  await shows('CONTAINER_CRDPI');
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field(field)?.message).toBe(message));
});

test('the bank gets bare numbers, and gives back what the user knows', async () => {
  const phone = await logIn();
  payFromAccount();
  await openForm({ ...cardPayment, sets: [], set: { ...card, ...shown, INPUT_DEBIT_AMOUNT: '5.00' } });
  await shows('CONTAINER_CRDPI');
  await holds({ INPUT_VALUE_DATE: expect.any(String) });
  const asked = vi.spyOn(globalThis, 'fetch');
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
  screen.type({ PARAM2: '123456' });
  screen.press('CONFIRM_PRECONFIRM');
  await shows('CONTAINER_VYR_CONFIRM');
  const sent = asked.mock.calls.map(([, init]) => decodeURIComponent(String(init?.body))).find((body) => body.includes('SAVE_TXN'));
  expect(sent).toMatch(/"DEBIT_ACC_NUM":"001204821901","CARDACCTNO":"5412750000001234"/);
  const [row] = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_PENDAUTH' })).response.value.ALL_RECORDS;
  expect(row).toMatchObject({ TXN_TO: 'Travel card •••• 1234', TXN_AMOUNT: '5.00', TXN_CCY: 'EUR' });
});
