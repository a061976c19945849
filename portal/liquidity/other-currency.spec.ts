/*
 * Opens three forms that pair an account with amounts, and checks that an amount survives a new
 * choice of account only if the currency stays the same. The steps share one open form, so each
 * begins with what the step before left.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { holds, logIn, shows } from '../test-bank';
import { initiateSweep } from './manage';
import { agreement, drawdown } from '.';

test.each<[string, string, () => Promise<void>, string, string[]]>([
  ['sweep', 'INITIATE_SWEEP_WINDOW', initiateSweep, 'INSTR_SUB_ACC_NO', ['INSTR_TRANSFER_AMOUNT', 'INSTR_SUB_MAX_DR_AMOUNT']],
  ['loan agreement', agreement.container, () => openForm(agreement), 'AGRMNT_HEADER_ACC_NO', ['AGRMNT_LIMIT_AMOUNT']],
  ['loan', drawdown.container, () => openForm(drawdown), 'LOAN_TR_FROM_ACC_NO', ['LOAN_TR_AMOUNT']],
])('an amount of a %s doesn’t stay when the currency changes', async (_, container, open, account, amounts) => {
  await logIn();
  await open();
  await shows(container);
  const filled = (amount: string) => Object.fromEntries(amounts.map((field) => [field, amount]));
  const choose = (INSTR_CCY_CODE: string) => screen.form.handlerEvent('vyrafterselect', account, { INSTR_CCY_CODE });
  choose('EUR');
  screen.type(filled('9000'));
  // The last amount is typed while no account is chosen: then the bank's own currency stands beside it.
  for (const [currency, amount, typed] of [
    ['EUR', '9000'],
    ['JPY', ''],
    ['JPY', '', '8000'],
  ]) {
    // The account is cleared before each choice. So 9000 has to outlast the gap from EUR to EUR,
    // while 8000, typed in the gap, has to go although JPY was also chosen before it.
    screen.form.handlerEvent('vyrclearlookup', account, '');
    if (typed) screen.type(filled(typed));
    choose(currency);
    await holds(filled(amount));
  }
  // Empty amounts alone would prove little: the new currency must have reached the form too.
  expect(Object.values(screen.form.getModelData())).toContain('JPY');
});
