/*
 * Drives whole payment forms against the test bank, to check the optional fields: standing
 * instructions, a further e-mail address, the payer's details and the economic activity. Each test
 * logs in and opens a form through `open`, which also sets the `phone` that `choose` uses for its
 * own questions. Answers arrive later, so a test waits with `holds`, `says` or `shows` before it
 * takes the next step.
 */
import { expect, test, vi } from 'vitest';
import { sentData } from '../../../framework/forms/actions';
import { screen } from '../../../framework/forms/test-binding';
import type { Phone } from '../../../sandbox/portal/test-client';
import { getEditTransaction } from '../../activity/dispatch';
import { openForm } from '../../shell/open';
import type { TransactionForm } from '../../shell/transactions';
import { otherCard } from '../../cards';
import { answers, holds, logIn, says, shows } from '../../test-bank';
import '..';
import { inBank } from '../forms';
import { telegraphic } from '../international';

type Row = Record<string, string>;
let phone: Phone;

async function open(user: string, form: TransactionForm): Promise<void> {
  phone = await logIn(user);
  await openForm(form);
  await shows(form.container);
}
/**
 * Stands in for picking a row in a lookup: it asks the bank for the rows of the field's widget,
 * finds one by its account name, types its value and then raises vyrafterselect itself, so that
 * the rules of the form run with the full row.
 */
async function choose(field: string, name: string): Promise<void> {
  const { widgetId } = screen.field(field)!.config as unknown as Row;
  const codes = { PRODUCT_NAME: 'PAYMNT', INPUT_SUB_PRODUCT: 'BKSIBT', INPUT_FUNCTION_CODE: 'CRIBT' };
  const { response } = await phone.ask('INIT_DATA_ACTION', { ...codes, WIDGET_ID: widgetId, limit: '100' });
  const row = response.value.ALL_RECORDS.find(({ ACCO_NAME }: Row) => ACCO_NAME === name);
  // A row may have no column named like the field; then its INPUT_ORG_ACC_NO is typed.
  screen.type({ [field]: row[field] ?? row.INPUT_ORG_ACC_NO });
  screen.form.handlerEvent('vyrafterselect', field, row);
}

test('an account that can’t have standing instructions is refused as soon as both are chosen, in either order', async () => {
  await open('AMIRA', telegraphic);
  const refusal = () => screen.field('SI_OPTION')?.message;
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Tax reserve');
  screen.type({ SI_OPTION: 'Yes' });
  await holds({ SI_ENTL_CHECK: 'NOT_VALID' });
  expect(refusal()).toMatch('Pay once, or choose another account.');
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Payroll');
  await holds({ SI_ENTL_CHECK: 'VALID' });
  expect(refusal()).toBeFalsy();
  // Now the option is already on and the account changes, so the check starts from vyrafterselect
  // and not from the change of SI_OPTION.
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Tax reserve');
  await holds({ SI_ENTL_CHECK: 'NOT_VALID' });
  screen.type({ SI_OPTION: 'No' });
  // Nothing is awaited here: turning the option off empties the verdict and removes the mark
  // without asking the bank.
  expect([refusal() || '', screen.form.getModelData().SI_ENTL_CHECK]).toEqual(['', '']);
});

test('somebody else can hear of a payment, but not at the payee’s own address', async () => {
  await open('AMIRA', otherCard);
  screen.type({ BENE_TYPE: 'ADHOC', ADD_TO_REG_FLAG: 'Y', EMAIL_ADDR: 'mona@farid.example' });
  // The second address is the tail of the payee's own. It must pass, because addresses are
  // compared whole, while phone numbers match on a part.
  for (const ADDL_EMAIL of ['accounts@farid.example', 'na@farid.example']) {
    screen.type({ ADDL_EMAIL });
    await holds({ ADDL_EMAIL });
  }
  screen.type({ ADDL_EMAIL: 'mona@farid.example' });
  await says('told anyway');
  await holds({ ADDL_EMAIL: '' });
});

test('“Clear” in a payment abroad keeps the name of the payer', async () => {
  await open('AMIRA', telegraphic);
  const payer = { CORPORATE_DETAILS: expect.stringContaining('Cedar Trading') };
  // The details must have arrived before "Clear" is pressed, as their arrival also puts them into
  // the form's first data, which "Clear" goes back to.
  await holds(payer);
  screen.type({ payRef: 'Hops' });
  screen.press('CLEAR');
  // The question may not be open yet, so the answer is tried until it succeeds.
  await vi.waitFor(() => screen.answer('yesHandler'));
  await holds({ payRef: '', ...payer });
});

test('a payment names its economic activity if the bank asks for it, also with a new payee', async () => {
  await open('BEN', inBank);
  // The activity is sent under two names, and both must agree at each stage.
  const business = () => {
    const { ECONOMIC_ACTIVITY, economicActivity } = sentData(screen.form);
    return [ECONOMIC_ACTIVITY, economicActivity];
  };
  await choose('INPUT_DEBIT_ORG_ACC_NO', 'Main account');
  await choose('BENE_ACC_NO', 'Cedar Trading');
  screen.type({ INPUT_DEBIT_AMOUNT: '20000' });
  await holds({ ptrFlag: 'Y' });
  screen.type({ ECONOMIC_ACTIVITY: 'FOOD' });
  expect(business()).toEqual(['FOOD', 'FOOD']);
  // The smaller amount turns ptrFlag to "N", and the activity typed before must not be sent any
  // more.
  screen.type({ INPUT_DEBIT_AMOUNT: '200' });
  await holds({ ptrFlag: 'N' });
  expect(business()).toEqual(['', '']);
  screen.type({ INPUT_DEBIT_AMOUNT: '20000' });
  await holds({ ptrFlag: 'Y' });
  screen.press('SAVE_AS_DRAFT');
  await shows('CONTAINER_VYR_CONFIRM');
  // Banks may not keep their own answers with the payment.
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL: { ...(reply.DETAIL as Row), ptrFlag: undefined } }));
  // Fetches the saved draft as the list of transactions would hand it over, now without ptrFlag.
  // The activity must come back all the same.
  const { DETAIL } = await phone.ask('GET_TXN', { INPUT_REFERENCE_NO: screen.form.getModelData().OD_REF_NO });
  screen.press('CONF_CLOSE');
  getEditTransaction({ ...DETAIL, TXN_REF_NUM: DETAIL.INPUT_REFERENCE_NO });
  await shows(inBank.container);
  await vi.waitFor(() => expect(business()).toEqual(['FOOD', 'FOOD']));
  screen.type({ payee_type: 'Adhoc', BENE_AC_NAME: 'Cedar', BENE_AC_NO: '001204827730' });
  // The currency of the new payee has to be there before the amount is typed.
  await holds({ INPUT_CREDIT_AMOUNT_CURR: 'USD' });
  screen.type({ INPUT_DEBIT_AMOUNT: '20000' });
  await holds({ ptrFlag: 'Y' });
  expect(business()).toEqual(['FOOD', 'FOOD']);
  screen.press('CLEAR');
  await vi.waitFor(() => screen.answer('yesHandler'));
  await vi.waitFor(() => expect(screen.field('ECONOMIC_ACTIVITY')?.hidden).toBe(true));
});
