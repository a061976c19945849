import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { defer, of } from 'rxjs';
import { DropDownInformationService } from '../services/drop-down-information-service';
import { Draft, type DraftValues } from './draft';
import { type Fields, groupOf, text } from './fields';
import { Rows } from './rows';

const fields = { bank: text('error'), branch: text('error') } satisfies Fields;
const row = { name: text('error') } satisfies Fields;

function draft(kept: DraftValues, isOnline: () => boolean = () => true) {
  const partners = new Rows(row);
  const form = groupOf(fields, { partners });
  const send = (changed: DraftValues) =>
    defer(() => {
      if (!isOnline()) throw new Error('offline');
      return of(Object.assign(kept, changed));
    });
  return { form, partners, draft: TestBed.runInInjectionContext(() => new Draft({ other: { form, fields } }, send)) };
}

beforeEach(() => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideTranslateService(), { provide: DropDownInformationService, useValue: {} }] });
});
afterEach(() => void vi.useRealTimers());

it('keeps what was entered, rows too, and puts it back beside what the bank knows better', async () => {
  const kept: DraftValues = {};
  const first = draft(kept);
  first.draft.watch();
  first.partners.add();
  first.form.patchValue({ bank: 'My bank', branch: 'Marina', partners: [{ name: 'Ali' }, { name: 'Sara' }] });
  await vi.advanceTimersByTimeAsync(1000);

  const later = draft(kept);
  later.form.controls.bank.setValue('First Bank');
  later.form.controls.bank.disable();
  later.draft.restore(kept);
  expect(later.form.getRawValue()).toEqual({ bank: 'First Bank', branch: 'Marina', partners: [{ name: 'Ali' }, { name: 'Sara' }] });
});

it('says that an answer is not kept, and sends it once the phone is online', async () => {
  const kept: DraftValues = {};
  let online = false;
  const { form, draft: keeper } = draft(kept, () => online);
  keeper.watch();
  form.patchValue({ branch: 'Marina' });
  await vi.advanceTimersByTimeAsync(1000);
  expect(keeper.failed()).toBe(true);

  online = true;
  window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(0);
  expect([keeper.failed(), kept['other']?.['branch']]).toEqual([false, 'Marina']);
});
