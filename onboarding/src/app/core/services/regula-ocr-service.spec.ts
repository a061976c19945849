/*
 * Tests how RegulaOcrService reads dates and what it does when the chip reader stays silent. The
 * date tests set the clock, so their limits fall on known days. The chip test puts a played reader
 * in the phone's place and holds its answer back until the applicant has cancelled.
 */
import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { firstValueFrom, Subject } from 'rxjs';
import type { PopupRecord } from '../models';
import { playReaders } from './device-plugins';
import { DocumentSubmissionService } from './document-submission-service';
import { MessageService } from './message-service';
import { RegulaOcrService } from './regula-ocr-service';

beforeEach(() => void TestBed.configureTestingModule({ providers: [provideHttpClient()] }));

describe('dates on identity documents', () => {
  // The clock stands at 09:00 UTC on 15 March 2031. Timers stay real, as only Date is replaced.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2031, 2, 15, 9) }));
  afterEach(() => vi.useRealTimers());

  // A date counts as passed from its own midnight, so today's is true already.
  test.each([
    ['15/03/2031', true],
    ['15-03-2031', true],
    ['15 03 2031', true],
    ['16/03/2031', false],
  ])('%s has passed: %s', (date, expired) => expect(TestBed.inject(RegulaOcrService).isIssuingDateExpired(date)).toBe(expired));

  // Up to 6574 days is a minor; 14/03/2013 gives 6575.
  test.each([
    ['15/03/2011', false],
    ['15/03/2014', true],
    ['16/03/2013', true], // 6573 days
    ['15/03/2013', true], // 6574 days
    ['14/03/2013', false],
  ])('a person born on %s is a minor: %s', (date, minor) => expect(TestBed.inject(RegulaOcrService).isInfant(date)).toBe(minor));
});

test('an applicant whose chip reader is silent can go on, and what it reads later is not sent', async () => {
  const chip = new Subject<object>();
  const read = vi.fn(() => firstValueFrom(chip));
  // The reader's module comes from a data URL and can reach `read` only as a global.
  Object.assign(globalThis, { read });
  playReaders('data:text/javascript,export const chipReader = { init: async () => ({}), read }');
  const sent = vi.spyOn(TestBed.inject(DocumentSubmissionService), 'updateNFCData');
  const isRead = TestBed.inject(RegulaOcrService).loadNfc('', '', '', '');
  await vi.waitFor(() => expect(read).toHaveBeenCalled());
  const message = TestBed.inject(MessageService).message() as PopupRecord;
  message.button[0].press!();
  expect(await isRead).toBe(false);
  chip.next({});
  // Lets the late reading run to its end before the check.
  await new Promise((done) => setTimeout(done));
  expect(sent).not.toHaveBeenCalled();
});
