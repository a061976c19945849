import { expect, test, vi } from 'vitest';
import { FormManager } from '../../framework/forms/manager';
import { jsonData } from '../../framework/forms/submission';
import { screen } from '../../framework/forms/test-binding';
import { codeParams } from '../shell/ask';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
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

test('a draft opens with the lists that the bank gives to new agreements', async () => {
  const phone = await logIn();
  await phone.ask('DRAFT_TXN', {
    ...codeParams(agreement.codes),
    PAGE_CODE_TYPE: 'LOAN_AGR',
    ...jsonData({ AGRMNT_HANDLING_TYPE: 'SETTLE' }),
  });
  const { response } = await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_ACTSUM_SAVEDRAFT', limit: '99' });
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  await openForm(
    openingSaved(agreement, 'edit'),
    response.value.ALL_RECORDS.find(({ ACTION }: { ACTION: string }) => ACTION === 'BILOAN'),
  );
  await shows(agreement.container);
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('AGRMNT_HANDLING_TYPE', ['ROLLOVER', 'SETTLE'], expect.anything()));
  await holds({ AGRMNT_HANDLING_TYPE: 'SETTLE' });
});
