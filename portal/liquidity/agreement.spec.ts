/*
 * Follows loan agreements between two accounts, from choosing the lender to a loan that is paid
 * out. The shorter tests each set up one bank answer, draft or chosen row and look at what the
 * form makes of it. The last one goes through agreement, amendment and drawdown in turn; each
 * needs the one before to be approved, so its steps can't be reordered.
 */
import { expect, test, vi } from 'vitest';
import { FormManager } from '../../framework/forms/manager';
import { jsonData } from '../../framework/forms/submission';
import { screen } from '../../framework/forms/test-binding';
import { codeParams } from '../shell/ask';
import { openForm } from '../shell/open';
import { openingSaved } from '../shell/transactions';
import { answers, holds, logIn, says, shows, signed, withoutForms } from '../test-bank';
import { agreement, amendment, drawdown } from '.';

test('another lender brings all that identifies its account, and nothing of the one before stays', async () => {
  await logIn();
  await openForm({ ...agreement, mode: 'edit' });
  await shows(agreement.container);
  // Raises the event of a chosen account directly, with whatever row the test wants the bank to
  // have given.
  const choose = (row: object) => screen.form.handlerEvent('vyrafterselect', 'AGRMNT_HEADER_ACC_NO', row);
  choose({ AGRMNT_PORTAL_ACC_ID: '1', AGRMNT_HOST_ACC_ID: 'H1', AGRMNT_ACC_NAME: 'Tax', ACC_CIF: 'C1' });
  await holds({ AGRMNT_PORTAL_HDR_ACC_ID: '1', AGRMNT_HOST_HDR_ACC_ID: 'H1', AGRMNT_HDR_ACC_NAME: 'Tax', HDR_ACC_CIF: 'C1' });
  // This row has only ACC_ID. The portal ID falls back to it and becomes '2', while the other
  // three have no source and must be emptied: 'H1' left behind would tie the new lender to the old
  // account.
  choose({ ACC_ID: '2' });
  await holds({ AGRMNT_PORTAL_HDR_ACC_ID: '2', AGRMNT_HOST_HDR_ACC_ID: '', AGRMNT_HDR_ACC_NAME: '', HDR_ACC_CIF: '' });
});

test('a user who may use no account reads that instead of an agreement that they couldn’t write', async () => {
  await logIn();
  // Only a list that is there and empty closes the form; a reply without ENTITLED_ACCOUNTS
  // doesn't. The rest of the usual reply is kept, so nothing else can be the reason.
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
  // Set before the form opens, or the call could be missed. It sits on the prototype because the
  // form's own manager doesn't exist yet.
  const offered = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
  await openForm(
    openingSaved(agreement, 'edit'),
    response.value.ALL_RECORDS.find(({ ACTION }: { ACTION: string }) => ACTION === 'BILOAN'),
  );
  await shows(agreement.container);
  // A saved agreement asks for the lists separately, so they may arrive after the form is shown.
  await vi.waitFor(() => expect(offered).toHaveBeenCalledWith('AGRMNT_HANDLING_TYPE', ['ROLLOVER', 'SETTLE'], expect.anything()));
  // Filling the list again must not lose the value saved in the draft.
  await holds({ AGRMNT_HANDLING_TYPE: 'SETTLE' });
});

test('at a desk, firms lend to each other also where the bank describes no forms for that', async () => {
  const phone = await logIn();
  withoutForms();
  // Waits for the signature, then lets a second user authorize the transaction. The reference is
  // read from the open form, so this has to run before the next form opens.
  const approve = async (): Promise<void> => {
    await signed();
    const karim = phone.another();
    await karim.login('KARIM');
    const { OD_REF_NO: TXN_REF_NUM } = screen.form.getModelData();
    const SELECTED_RECORDS = JSON.stringify({ SELECTED_RECORDS: [{ TXN_REF_NUM, INPUT_VER_NO: '1' }] });
    const { RECORDS } = await karim.ask('AUTH_TXN', {
      SELECTED_RECORDS,
      EVENT_ID: 'ASW_PRECON_AUTHORIZE_SIGN_AUTHORIZE',
      ...jsonData({ PARAM2: '123456' }),
    });
    expect(RECORDS[0]).toMatchObject({ TXN_HEADER_DATA: { TXN_HEADER_DATA: { OD_STATUS: 'AH' } } });
  };
  // Typing shows the account's text, but only the event brings the row with its ID and currency,
  // so both are needed.
  const choose = (field: string, row: object, shown: Record<string, string>) => {
    screen.type(shown);
    screen.form.handlerEvent('vyrafterselect', field, row);
  };
  // British format gives day/month/year, as in the end date '31/12/2099'.
  const today = new Date().toLocaleDateString('en-GB');
  const asked = vi.spyOn(globalThis, 'fetch');
  await openForm({ ...agreement, mode: 'edit' });
  await shows(agreement.container);
  choose('AGRMNT_HEADER_ACC_NO', { ACC_ID: '001204829077', INSTR_CCY_CODE: 'EUR' }, { AGRMNT_HEADER_ACC_NO: 'Tax reserve' });
  choose('AGRMNT_PRTCPNT_ACC_NO', { ACC_ID: '001204821901' }, { AGRMNT_PRTCPNT_ACC_NO: 'Operating account' });
  screen.type({ AGRMNT_START_DATE: today, AGRMNT_END_DATE: '31/12/2099', AGRMNT_NOT_PERIOD_DAYS: '5', AGRMNT_LIMIT_AMOUNT: '9000' });
  // With SETTLE no rollover period is required, and the choice about partial repayment stays
  // available.
  screen.type({ AGRMNT_LIMIT_BREACH_TYPE: 'REJECT', AGRMNT_HANDLING_TYPE: 'SETTLE', AGRMNT_PARTIAL_REPAY_TYPE: 'Y' });
  screen.press('SUBMIT');
  await approve();
  await openForm({ ...amendment, mode: 'edit' }, { AGREEMENT_ID: 'A1' });
  await shows(amendment.container);
  // Waits for the agreed terms, which are copied into the form on loading and could otherwise
  // overwrite the new limit.
  await holds({ AGRMNT_LIMIT_AMOUNT: '9000' });
  // The amendment needs a real difference, here 9000 to 8000, because an unchanged agreement isn't
  // sent.
  screen.type({ AGRMNT_LIMIT_AMOUNT: '8000' });
  screen.press('SUBMIT');
  await approve();
  await openForm({ ...drawdown, mode: 'edit' }, { AGREEMENT_ID: 'A1' });
  await shows(drawdown.container);
  screen.type({ LOAN_TR_CRITERIA_TEMP_COMBO_ID: 'LEND' });
  // LEND makes the agreement's lender, chosen at the start, the account that the money leaves.
  await holds({ LOAN_TR_PORTAL_FROM_ACC_ID: '001204829077' });
  // 7000 stays below the amended limit of 8000.
  screen.type({ LOAN_TR_AMOUNT: '7000', LOAN_TR_DAYS: '5', LOAN_TR_BASE_RATE_NR: 'EUR3M', LOAN_TR_TENOR_PRTL_REPAYMNT: 'N' });
  screen.press('SUBMIT');
  await approve();
  const [moved] = (await phone.ask('GET_LOAN_DTLS', { PAGE_CODE_TYPE: 'LOANS', LOAN_FOR: 'LOAN', AGREEMENT_ID: 'A1' })).LOANS_LIST;
  expect(moved.LOAN_AMOUNT).toContain('7,000.00');
  const requests = asked.mock.calls.map(([, init]) => new URLSearchParams(String(init?.body)));
  const names = requests.filter((each) => each.get('INPUT_PRODUCT') === 'LQDY').map((each) => each.get('PRODUCT_NAME'));
  // Comparing sets checks every LQDY request at once. It also fails if there were none, or if one
  // had no PRODUCT_NAME, since that would add null.
  expect(new Set(names)).toEqual(new Set(['lqdy']));
});
