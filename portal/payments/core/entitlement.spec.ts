/*
 * Runs payEntitledCard against the test bank and checks that a card payment either goes on to the
 * cut-off check or stops with one dialog. One's own card passes without a question, which is why
 * the same kind of card is paid in the first case and refused in the third.
 */
import { expect, test, vi } from 'vitest';
import { FormManager } from '../../../framework/forms/manager';
import { screen } from '../../../framework/forms/test-binding';
import { logIn } from '../../test-bank';
import { validateCurrencyCutOff } from './common-actions';
import { payEntitledCard } from './entitlement';

vi.mock('./common-actions', () => ({ validateCurrencyCutOff: vi.fn() }));

test.each([
  ['SELF', 'AMX', true],
  ['OTHER', 'VSA', true],
  ['OTHER', 'AMX', false],
])('a card that is %s and of kind %s may be paid: %s', async (BENE_TYPE, CARD_PAY_TYPE, isPaid) => {
  await logIn();
  // The mock is shared by all cases, so calls from an earlier one would spoil the count.
  vi.mocked(validateCurrencyCutOff).mockClear();
  const formObj = new FormManager({ formId: 'CARD', modelData: { BENE_TYPE, CARD_PAY_TYPE } });
  await payEntitledCard(formObj, { formObj, buttonId: 'SUBMIT', containerId: 'CARD' });
  expect(validateCurrencyCutOff).toHaveBeenCalledTimes(isPaid ? 1 : 0);
  expect(screen.dialogs).toHaveLength(isPaid ? 0 : 1);
});
