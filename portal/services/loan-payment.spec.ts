import { expect, test, vi } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { VMHR } from '../../framework/core/registries';
import { holds, logIn, shows } from '../test-bank';
import '.';

test('the choice says what is paid, in the loan’s currency', async () => {
  const phone = await logIn();
  const rows = async (WIDGET_ID: string) => (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID, limit: '6000' })).response.value.ALL_RECORDS;
  const [loan] = await rows('WGT_LOAN_ACC_SUMMARY_D');
  await VMHR.executeHandler('INITIATE_PAYMENT', { menuId: 'INITIATE_PAYMENT', record: { data: loan } });
  await shows('CONTAINER_LOAN_AN');
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00', REQUEST_TYPE_RADIO: 'DUE' });
  screen.type({ INPUT_DEBIT_ORG_ACC_NO: 'Payroll' });
  const payroll = (await rows('WGT_OWN_ACCOUNTS')).find(({ ACCO_NAME }: { ACCO_NAME: string }) => ACCO_NAME === 'Payroll');
  screen.form.handlerEvent('vyrafterselect', 'INPUT_DEBIT_ORG_ACC_NO', payroll);
  await holds({ INPUT_CREDIT_AMOUNT: '4000.00', INPUT_DEBIT_AMOUNT: '4340.00' });
  screen.type({ REQUEST_TYPE_RADIO: 'OTHER' });
  await holds({ INPUT_CREDIT_AMOUNT: '0.0' });
  screen.press('SUBMIT');
  await vi.waitFor(() => expect(screen.field('INPUT_CREDIT_AMOUNT')?.message).toBeTruthy());
  screen.type({ INPUT_CREDIT_AMOUNT: '1,000.00' });
  await holds({ INPUT_DEBIT_AMOUNT: '1085.00' });
  screen.press('SUBMIT');
  await shows('PRE_CONFIRM_WIN');
});
