import { TestBed } from '@angular/core/testing';
import { provideHttpClient } from '@angular/common/http';
import { RegulaOcrService } from './regula-ocr-service';

describe('dates on identity documents', () => {
  beforeEach(() => {
    vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2031, 2, 15, 9) });
    TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  });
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
