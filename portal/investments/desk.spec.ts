import { expect, test } from 'vitest';
import { screen } from '../../framework/forms/test-binding';
import { openForm } from '../shell/open';
import { formOfFunction } from '../shell/transactions';
import { processHandler } from '../activity/requests';
import { holds, logIn, says, shows } from '../test-bank';
import { approve, balances, choose, rowsOf } from './test-investor';
import '.';

async function chooseDeposit(CCY_CODE: string): Promise<void> {
  await openForm(formOfFunction('BOKING')!);
  await shows('InvestmentFormPanelId');
  await holds({ BOOKING_DATE: expect.any(String) });
  for (const [field, value] of Object.entries({
    COUNTRY_ID: 'DE',
    BRN_ID: '001',
    PROD_ID: 'For a time',
    PROD_CCY: 'TDFIX',
    CCY_CODE,
    LEGAL_ENTITY: 'CRVX~1',
    BOOKING_TYPE: 'TOD',
  }))
    screen.type({ [field]: value });
}

test('a deposit is narrowed down step by step, and its rate is for just these values', async () => {
  const phone = await logIn();
  await chooseDeposit('KWD');
  expect(screen.form.getModelData()).toMatchObject({ BOOK_PRD_CD: 'TDFIX', SERVICE_CCY: 'KWD', PU_CODE: '001' });
  expect(screen.field('TENOR')?.hidden).toBe(false);
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Suppliers Kuwait');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '100' });
  await expect.poll(() => screen.field('INPUT_DEBIT_AMOUNT')?.message).toContain('The bank takes from 333.500 KWD');
  screen.type({ INPUT_DEBIT_AMOUNT: '1000.5' });
  await holds({ RATE: '4.00' });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Suppliers Kuwait');
  await choose(phone, 'INT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Operating');
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');
  expect(await approve(phone, 'KARIM')).toMatchObject({ TXN_TO: 'Fixed deposit', TXN_AMOUNT: '1000.5', TXN_CCY: 'KWD' });
  expect(await balances(phone)).toMatchObject({ 'Suppliers Kuwait': '8869.915' });
  expect((await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).at(-1)).toMatchObject({ DEPOSIT_AMOUNT: '1000.500', INTEREST_RATE: '4.00' });
});

test('whoever approves a deposit agrees to the rate that holds by now, and reads what it will hold', async () => {
  const phone = await logIn();
  await chooseDeposit('GBP');
  await choose(phone, 'INPUT_DEBIT_ORG_ACC_NO', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  screen.type({ TENOR: '3M', INPUT_DEBIT_AMOUNT: '5000' });
  await holds({ RATE: '4.30', EXCHNG_RATE_DTLS: expect.stringContaining('GBP') });
  await choose(phone, 'PPL_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  await choose(phone, 'INT_ACC_NUM', 'WGT_OWN_ACCOUNTS', 'Tax reserve');
  screen.press('SUBMIT');
  await shows('CONTAINER_VYR_CONFIRM');

  const [layla, karim] = [phone.another(), phone.another()];
  await layla.login('LAYLA');
  expect((await rowsOf(layla, 'WGT_ACTSUM_PENDAUTH')).map(({ TXN_TO }) => TXN_TO)).toContain('وديعة لأجل');
  await karim.login('KARIM');
  // He now sits before the screen.
  phone['cookie'] = karim['cookie'];
  const data = (await rowsOf(phone, 'WGT_ACTSUM_PENDAUTH')).find(({ TXN_TO }) => TXN_TO === 'Fixed deposit')!;
  expect(data.TXN_MORE).toContain('Currency of the deposit: GBP');
  await new processHandler().authTranAjaxRequest({}, { data });
  await says('The rate has changed from 4.30 to 4.35 percent.');
  screen.answer('yesHandler');
  await holds({ RATE: '4.35', SERVICE_CCY: 'GBP' });
  screen.press('AUTHORIZE');
  await expect
    .poll(async () => (await rowsOf(phone, 'WGT_DEPOSIT_SUMMARY_D')).at(-1))
    .toMatchObject({ DEPOSIT_CCY: 'GBP', INTEREST_RATE: '4.35' });
});
