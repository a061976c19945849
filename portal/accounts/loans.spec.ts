/*
 * Opens a loan's form against the test bank and checks which filter its payment list would send,
 * first for the preset period and then for typed dates.
 */
import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { logIn, shows } from '../test-bank';
import './loans';

/**
 * Fires the list's event before loading and returns the resulting parameters.
 */
const asked = (): object => screen.form.handlerEvent('vyrbeforeload', 'LOAN_TXN_SUM', {}) as object;

test('payments of a loan are filtered by a period or by dates, of which one can be empty', async () => {
  await logIn();
  await openForm({ form: 'FORM_LOANISS_DETAIL', container: 'CON_FORM_ISLAM_LOANSUM_DETAIL', mode: 'view', set: { RES_LEGACY_NO: 'L1' } });
  await shows('CON_FORM_ISLAM_LOANSUM_DETAIL');
  expect(asked()).toMatchObject({ LOAN_AC_NO_PORTAL: 'L1', FILTER1_CONSTRAINT: 'Current Month' });

  // With no second date, the range is expected to run to 31/12/2999.
  screen.type({ OWN_DATES: 'Y', DATE1: '01/10/2026' });
  const days = { FILTER1_FIELD: 'res_Txn_Dt', FILTER1_CONSTRAINT: 'range', FILTER1_VALUE_DATE: '01/10/2026' };
  expect(asked()).toMatchObject({ ...days, FILTER1_VALUE_DATE2: '31/12/2999' });
  screen.type({ DATE2: '30/09/2026' });
  expect(screen.field('DATE2')?.message).toBe('This day comes before the first.');
});
