/*
 * Checks with a fake server that a change of language fetches the files of the opened folders, and
 * that one failed file does not spoil a later try. Each request must be answered before the
 * promise that waits for it is awaited, or the test would hang.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { Texts } from './texts';

test('a change of language brings the texts of every folder that was opened, also after a failure', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()] });
  const texts = TestBed.inject(Texts);
  const server = TestBed.inject(HttpTestingController);
  const words = TestBed.inject(TranslateService);

  const opened = texts.open('kyc');
  server.expectOne('i18n/kyc.en.json').flush({ Shared: { KYC: 'Company' } });
  await opened;

  const failed = texts.translate('ar');
  server.expectOne('i18n/core.ar.json').flush({ Shared: { CORE: 'رجوع' } });
  server.expectOne('i18n/kyc.ar.json').error(new ProgressEvent('offline'));
  await expect(failed).rejects.toThrow();

  // The failed file was forgotten and is asked for again. The Arabic core file was kept from the
  // first try, so one answer is enough here.
  const again = texts.translate('ar');
  server.expectOne('i18n/kyc.ar.json').flush({ Shared: { KYC: 'الشركة' } });
  await again;
  words.use('ar').subscribe();
  expect([words.instant('Shared.CORE'), words.instant('Shared.KYC')]).toEqual(['رجوع', 'الشركة']);
});
