import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { answers, holds, logIn, says, shows } from '../test-bank';
import { agreement } from '.';

test('another lender brings all that identifies its account, and nothing of the one before stays', async () => {
  await logIn();
  await openForm({ ...agreement, mode: 'edit' });
  await shows(agreement.container);
  const choose = (row: object) => screen.form.handlerEvent('vyrafterselect', 'AGRMNT_HEADER_ACC_NO', row);
  choose({ AGRMNT_PORTAL_ACC_ID: '1', AGRMNT_HOST_ACC_ID: 'H1', AGRMNT_ACC_NAME: 'Tax', ACC_CIF: 'C1' });
  await holds({ AGRMNT_PORTAL_HDR_ACC_ID: '1', AGRMNT_HOST_HDR_ACC_ID: 'H1', AGRMNT_HDR_ACC_NAME: 'Tax', HDR_ACC_CIF: 'C1' });
  choose({ ACC_ID: '2' });
  await holds({ AGRMNT_PORTAL_HDR_ACC_ID: '2', AGRMNT_HOST_HDR_ACC_ID: '', AGRMNT_HDR_ACC_NAME: '', HDR_ACC_CIF: '' });
});

test('a user who may use no account reads that instead of an agreement that they couldn’t write', async () => {
  await logIn();
  answers('INIT_ACTION', (reply) => ({ ...reply, ENTITLED_ACCOUNTS: [] }));
  await openForm(agreement);
  await says('You may see none of the accounts.');
  expect(screen.container).toBeUndefined();
});
