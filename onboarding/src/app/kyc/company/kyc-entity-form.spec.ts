/*
 * Checks that a known turnover of '0' gives way to one worked out from the known monthly credit
 * total.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { KycEntityForm } from './kyc-entity-form';

test('a turnover that the bank knows as 0 follows from the monthly amount that it knows', () => {
  TestBed.configureTestingModule({ providers: [KycEntityForm, provideHttpClient(), provideTranslateService()] });
  const form = TestBed.inject(KycEntityForm);
  form.restore({ known: { TOTAL_TRANS_CREDIT_1: '500,000.00', ANNUAL_TURNOVER: '0' }, told: {}, answers: {} }, []);
  // 500,000.00 a month over twelve months is 6000000, which lies within the band of 5 to 15
  // million.
  const expected = { annual_turnover: '6000000', average_transaction_value: 'AED 5 to AED 15 million' };
  expect(form.accActivityForm.getRawValue()).toMatchObject(expected);
});
