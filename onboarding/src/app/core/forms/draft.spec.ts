/*
 * Tests Draft against a bank and a device that are plain variables, so both outlive the form and a
 * second call of draft() acts as the next visit. Each test sets status to let saves arrive or
 * fail, changes the form and moves fake time past the pauses of Draft. What counts afterwards is
 * what the bank has, what still waits on the device and which older answers are offered. The last
 * but one test checks settle and preferred directly, without a form.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of, throwError } from 'rxjs';
import { ChangedForms } from '../services/changed-forms';
import { DropDownInformationService } from '../services/drop-down-information-service';
import { MessageService } from '../services/message-service';
import { UnsentAnswers } from '../services/unsent-answers';
import { Draft, type DraftValues } from './draft';
import { amount, type Fields, groupOf, optional, phone, text, type Values } from './fields';
import { Rows } from './rows';
import { preferred, settle } from './waiting';

const fields = {
  bank: text('error'),
  branch: { ...text('error', () => null), when: (values) => values['bank'] !== 'None' },
  mobile: optional(phone('error')),
  deposit: amount('error', () => null),
} satisfies Fields;
const row = { name: text('error') } satisfies Fields;

/** What the bank has, what the device has, and how the bank answers at the moment. */
let bank: DraftValues;
/**
 * Undefined once nothing waits: Draft writes that after a save that leaves no answer unsent.
 */
let device: object | undefined;
/**
 * 200 lets a save succeed, 401 stands for a session that ended, and 0 for a connection that is
 * cut.
 */
let status: number;
/** A save may arrive although its answer doesn't. */
let arrives: boolean;

/**
 * Stops after open, so that a test can lock fields, set values or forget answers before it calls
 * restore and watch itself.
 */
async function draft() {
  const partners = new Rows(row);
  const form = groupOf(fields, { partners });
  // With defer the status is read when Draft subscribes, and the bank changes only then.
  const send = (changed: DraftValues) =>
    defer(() => {
      if (status === 200 || arrives) bank = { ...bank, ...structuredClone(changed) };
      return status === 200 ? of(bank) : throwError(() => ({ status }));
    });
  // Draft injects its services and calls takeUntilDestroyed while it is made, which works only in
  // an injection context.
  const keeper = TestBed.runInInjectionContext(() => new Draft('test', { other: { form, fields, family: 'Test' } }, send));
  await keeper.open();
  return { form, partners, keeper };
}

beforeEach(() => {
  vi.useFakeTimers();
  [bank, device, status, arrives] = [{}, undefined, 200, false];
  // Writing clones the answers, so a later change to Draft's own objects cannot alter what the
  // device holds.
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
  // The locked First Bank stays although My bank was kept. The proposed mobile number gives way,
  // because the record holds an empty answer for it.
  later.keeper.restore(bank);
  expect(later.form.getRawValue()).toEqual({
    ...{ bank: 'First Bank', branch: 'Marina', mobile: '', deposit: '1234.50' },
    partners: [{ name: 'Ali' }, { name: 'Sara' }],
  });

  // This is the first form again, which is still being watched.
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
  // The failed save set a retry after 5000 ms, so 6000 ms reach it without another change to the
  // form.
  await vi.advanceTimersByTimeAsync(6000);
  expect([keeper.state(), bank['other']?.['branch'], device]).toEqual(['kept', 'Marina', undefined]);
});

/** Types an answer, leaves while the connection is cut, and comes back after `meanwhile`. */
async function leaveAndResume(typed: object, meanwhile: Values) {
  const { form, keeper } = await draft();
  keeper.restore(bank);
  const watching = keeper.watch();
  form.patchValue(typed);
  await vi.advanceTimersByTimeAsync(1000);
  // Unsubscribing sends what is left once more, and no retry follows after that.
  watching.unsubscribe();
  // Lets that last save fail first. It starts only after the running code has finished, so without
  // this step it would find status 200 and arrive.
  await vi.advanceTimersByTimeAsync(0);
  status = 200;
  bank = { other: { ...bank['other'], ...meanwhile } };
  const later = await draft();
  later.keeper.restore(bank);
  // Answers that restore has settled go out at once from here. Outdated ones are left out and wait
  // for a choice.
  later.keeper.watch();
  await vi.advanceTimersByTimeAsync(1000);
  return later;
}

it('holds on the device what a session that ended could not send, and adds it to what the bank has by then', async () => {
  status = 401;
  await leaveAndResume({ branch: 'Marina' }, { bank: 'From another phone' });
  expect(TestBed.inject(MessageService).message()).toMatchObject({ title: 'PopupMessage.signedOut.TITLE' });
  expect(bank['other']).toMatchObject({ bank: 'From another phone', branch: 'Marina' });
  expect(device).toBeUndefined();
});

it('has a form sent again although its changed answer was emptied, and only arrives at the next visit', async () => {
  bank = { other: { branch: 'Marina' } };
  status = 0;
  let isMarked = false;
  // The flag is set inside defer, so it shows that the mark arrived and not merely that Draft
  // asked for it.
  const mark = () => defer(() => (status === 200 ? of((isMarked = true)) : throwError(() => ({ status }))));
  vi.spyOn(TestBed.inject(ChangedForms), 'add').mockImplementation(mark);
  await leaveAndResume({ branch: '' }, {});
  expect([bank['other']?.['branch'], isMarked]).toEqual(['', true]);
});

it('knows whom the waiting answers are about, and brings none back once the form is about another person', async () => {
  status = 0;
  const { form, keeper } = await draft();
  keeper.about = { name: 'Khalid' };
  keeper.watch();
  form.patchValue({ branch: 'Marina' });
  await vi.advanceTimersByTimeAsync(1000);

  // forgetUnsent clears only what this keeper has in memory, and without watch it writes nothing.
  // So the second turn still finds Marina on the device.
  for (const [isSomebodyElse, branch] of [
    [true, ''],
    [false, 'Marina'],
  ]) {
    const later = await draft();
    expect(later.keeper.about).toEqual({ name: 'Khalid' });
    if (isSomebodyElse) later.keeper.forgetUnsent();
    later.keeper.restore({});
    expect(later.form.getRawValue().branch).toBe(branch);
  }
});

it('lets a newer answer from another device stand, and keeps the older one until the applicant has chosen', async () => {
  status = 0;
  // The bank had no branch when Marina was typed, so Deira can only come from elsewhere, and
  // settle leaves the choice open.
  await leaveAndResume({ branch: 'Marina' }, { branch: 'Deira' });
  expect(bank['other']).toMatchObject({ branch: 'Deira' });

  // A visit in which nobody chooses: its save succeeds, yet Marina must stay on the device for the
  // visit after it.
  const { form, keeper } = await leaveAndResume({}, {}); // also when the page is closed before
  expect(keeper.outdated()).toMatchObject([{ question: 'branch', now: 'Deira', answer: 'Marina' }]);
  keeper.takeBack(keeper.outdated()[0]);
  await vi.advanceTimersByTimeAsync(1000);
  expect([form.getRawValue().branch, bank['other']?.['branch'], keeper.outdated(), device]).toEqual(['Marina', 'Marina', [], undefined]);
});

it('stops offering the older answer once a third one was typed', async () => {
  status = 0;
  const { form, keeper } = await leaveAndResume({ branch: 'Marina', bank: 'Old' }, { branch: 'Deira', bank: 'New' });
  // patchValue leaves a control pristine, and Draft drops the older answer only for a control that
  // is dirty, as typing makes it.
  form.controls.branch.markAsDirty();
  form.patchValue({ branch: 'Jumeirah' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(bank['other']).toMatchObject({ branch: 'Jumeirah', bank: 'New' });
  expect(keeper.outdated()).toMatchObject([{ question: 'bank', answer: 'Old' }]);
});

it('recognises its own save when only the bank’s answer to it was lost', async () => {
  // The save of Marina reaches the bank but fails here, so Draft must count Marina among the
  // answers that the bank may have.
  arrives = true;
  status = 0;
  const { form, keeper } = await draft();
  const watching = keeper.watch();
  form.patchValue({ branch: 'Marina' });
  await vi.advanceTimersByTimeAsync(1000);
  arrives = false;
  form.patchValue({ branch: 'Jumeirah' });
  await vi.advanceTimersByTimeAsync(1000);
  watching.unsubscribe();
  await vi.advanceTimersByTimeAsync(0);
  expect(bank['other']?.['branch']).toBe('Marina');

  status = 200;
  const later = await draft();
  later.keeper.restore(bank);
  later.keeper.watch();
  // No pause is needed, as watch sends waiting answers directly. Marina is one of those that the
  // bank may have had from this device, so Jumeirah replaces it and nothing is offered as
  // outdated.
  await vi.advanceTimersByTimeAsync(0);
  expect([bank['other']?.['branch'], later.keeper.outdated()]).toEqual(['Jumeirah', []]);
});

it('joins changes that two devices made to different persons, and leaves the choice where both changed the same one', () => {
  const persons = (...names: string[]) => names.map((name, index) => ({ id: index + 1, name }));
  // Here only person 2 was changed, from Sara to Sara B.; `had` lists what the bank may have had
  // before.
  const waiting = { answer: persons('Ali', 'Sara B.'), had: [persons('Ali', 'Sara')] };
  expect(settle(waiting, persons('Ali A.', 'Sara', 'Omar'))).toEqual({ answer: persons('Ali A.', 'Sara B.', 'Omar') });
  expect(settle(waiting, persons('Ali', 'Sara C.'))).toBeUndefined();
  expect(preferred(waiting, persons('Ali A.', 'Sara C.')), 'the other person keeps the newer answer').toEqual(persons('Ali A.', 'Sara B.'));
  const [sara] = persons('Sara');
  // Name and city of the same person changed on different devices. settle still leaves that to the
  // applicant, while preferred joins the two field by field.
  const renamed = { answer: [{ ...sara, name: 'Sara B.', city: 'Dubai' }], had: [[{ ...sara, city: 'Dubai' }]] };
  const moved = [{ ...sara, city: 'Ajman' }];
  expect([settle(renamed, moved), preferred(renamed, moved)]).toEqual([undefined, [{ ...sara, name: 'Sara B.', city: 'Ajman' }]]);
});

it('sends nothing to another application that was opened meanwhile', async () => {
  // Must be set before draft(), because open remembers the number that later saves are compared
  // with.
  sessionStorage.setItem('app_ref_num', '1');
  const { form, keeper } = await draft();
  const watching = keeper.watch();
  form.patchValue({ branch: 'Marina' });
  sessionStorage.setItem('app_ref_num', '2');
  // Leaving tries to save, finds number 2 instead of 1, and writes Marina to the device instead of
  // sending it.
  watching.unsubscribe();
  await vi.advanceTimersByTimeAsync(1000);
  sessionStorage.clear();
  expect(bank).toEqual({});
  expect(device).toMatchObject({ answers: { other: { branch: { answer: 'Marina' } } } });
});
