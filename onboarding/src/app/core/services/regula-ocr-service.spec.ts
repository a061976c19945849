import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import type { PopupRecord } from '../models';
import { playReaders } from './device-plugins';
import { MessageService } from './message-service';
import { RegulaOcrService } from './regula-ocr-service';

beforeEach(() => void TestBed.configureTestingModule({ providers: [provideHttpClient()] }));

describe('dates on identity documents', () => {
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2031, 2, 15, 9) }));
  afterEach(() => vi.useRealTimers());

  test.each([
    ['15/03/2031', true],
    ['15-03-2031', true],
    ['15 03 2031', true],
    ['16/03/2031', false],
  ])('%s has passed: %s', (date, expired) => expect(TestBed.inject(RegulaOcrService).isIssuingDateExpired(date)).toBe(expired));

  test.each([
    ['15/03/2011', false],
    ['15/03/2014', true],
    ['16/03/2013', true], // 6573 days
    ['15/03/2013', true], // 6574 days
    ['14/03/2013', false],
  ])('a person born on %s is a minor: %s', (date, minor) => expect(TestBed.inject(RegulaOcrService).isInfant(date)).toBe(minor));
});

test('an applicant whose chip reader never answers can go on', async () => {
  playReaders('data:text/javascript,export const chipReader = { init: () => new Promise(() => {}) }');
  const isRead = TestBed.inject(RegulaOcrService).loadNfc('', '', '', '');
  const message = TestBed.inject(MessageService).message() as PopupRecord;
  message.button[0].press!();
  expect(await isRead).toBe(false);
});
