import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, throwError } from 'rxjs';
import { DropDownInformationService } from '../services/drop-down-information-service';
import { MessageService } from '../services/message-service';
import { UnsentAnswers } from '../services/unsent-answers';
import { Draft, type DraftValues } from './draft';
import { amount, type Fields, groupOf, optional, phone, text } from './fields';
import { Rows } from './rows';

const fields = {
  bank: text('error'),
  branch: { ...text('error', () => null), when: (values) => values['bank'] !== 'None' },
  mobile: optional(phone('error')),
  deposit: amount('error', () => null),
} satisfies Fields;
const row = { name: text('error') } satisfies Fields;

/** What the bank has, what the device has, and how the bank answers at the moment. */
let bank: DraftValues;
let device: object | undefined;
let status: number;

async function draft() {
  const partners = new Rows(row);
  const form = groupOf(fields, { partners });
  const send = (changed: DraftValues) =>
    defer(() => (status === 200 ? of((bank = { ...bank, ...structuredClone(changed) })) : throwError(() => ({ status }))));
  const keeper = TestBed.runInInjectionContext(() => new Draft('test', { other: { form, fields } }, send));
  await keeper.open();
  return { form, partners, keeper };
}

beforeEach(() => {
  vi.useFakeTimers();
  [bank, device, status] = [{}, undefined, 200];
  const place = { read: async () => device, write: async (answers: object | undefined) => (device = structuredClone(answers)) };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: DropDownInformationService, useValue: {} },
      { provide: UnsentAnswers, useValue: { open: async () => place } },
    ],
  });
});
afterEach(() => void vi.useRealTimers());

it('keeps what applies, rows too, and puts it back beside what the bank knows better', async () => {
  const { form, partners, keeper } = await draft();
  keeper.watch();
  partners.add();
  form.patchValue({ bank: 'My bank', branch: 'Marina', deposit: '1,234.50', partners: [{ name: 'Ali' }, { name: 'Sara' }] });
  await vi.advanceTimersByTimeAsync(1000);

  const later = await draft();
  later.form.controls.bank.setValue('First Bank');
  later.form.controls.bank.disable();
  later.form.controls.mobile.setValue('501234567'); // proposed, and emptied by the applicant before
  later.keeper.restore(bank);
  expect(later.form.getRawValue()).toEqual({
    ...{ bank: 'First Bank', branch: 'Marina', mobile: '', deposit: '1234.50' },
    partners: [{ name: 'Ali' }, { name: 'Sara' }],
  });

  form.patchValue({ bank: 'None', deposit: '1,2' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(bank['other'], 'no longer asked, and no number yet').toMatchObject({ branch: '', deposit: '' });
});

it('says that an answer is not kept, and sends it again by itself', async () => {
  const { form, keeper } = await draft();
  keeper.watch();
  status = 0;
  form.patchValue({ branch: 'Marina' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(keeper.state()).toBe('late');
  status = 200;
  await vi.advanceTimersByTimeAsync(6000);
  expect([keeper.state(), bank['other']?.['branch'], device]).toEqual(['kept', 'Marina', undefined]);
});

it('holds on the device what a session that ended could not send, and adds it to what the bank has by then', async () => {
  const { form, keeper } = await draft();
  const watching = keeper.watch();
  status = 401;
  form.patchValue({ branch: 'Marina' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(TestBed.inject(MessageService).message()).toMatchObject({ title: 'PopupMessage.signedOut.TITLE' });
  watching.unsubscribe();
  await vi.advanceTimersByTimeAsync(0);

  status = 200;
  bank = { other: { bank: 'From another phone', branch: 'Deira' } };
  const later = await draft();
  later.keeper.restore(bank);
  later.keeper.watch();
  await vi.advanceTimersByTimeAsync(0);
  expect(bank['other']).toMatchObject({ bank: 'From another phone', branch: 'Marina' });
  expect(device).toBeUndefined();
});

it('sends nothing to another application that was opened meanwhile', async () => {
  sessionStorage.setItem('app_ref_num', '1');
  const { form, keeper } = await draft();
  const watching = keeper.watch();
  form.patchValue({ branch: 'Marina' });
  sessionStorage.setItem('app_ref_num', '2');
  watching.unsubscribe();
  await vi.advanceTimersByTimeAsync(1000);
  sessionStorage.clear();
  expect(bank).toEqual({});
  expect(device).toEqual({ other: { branch: 'Marina' } });
});
