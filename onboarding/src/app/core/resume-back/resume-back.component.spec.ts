/*
 * Checks what the resume screen does with the rows that a search returns, with a fake HTTP backend
 * under the services. `Codes` is replaced by a stub, so a call of `start` is the sign that an
 * application was resumed. The table goes through the search by device, the last test through the
 * search by reference number.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Message } from '../models';
import { Codes } from '../overlays/codes';
import { AboutYouService } from '../services/about-you-service';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { MessageService } from '../services/message-service';
import { ResumeBackComponent } from './resume-back.component';

/**
 * The row that gets resumed. The other cases with a row change just the fields that lead
 * elsewhere.
 */
const open = { appRefNo: '100001', BIOMETRIC: 'true', STAGE_ID: '', STATUS: '' };

const start = vi.fn();
beforeEach(() => {
  start.mockClear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService(), { provide: Codes, useValue: { start } }],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
});
/**
 * `expectOne` throws unless exactly one open request matches, so each call also proves that the
 * search was sent once.
 */
const answer = (asked: string, rows: readonly object[]) =>
  TestBed.inject(HttpTestingController)
    .expectOne(({ url }) => url.includes(asked))
    .flush(rows);

it.each([
  ['no application', [], Message.bioinitialStageMessage, false],
  ['one that is complete', [{ ...open, STAGE_ID: 'RIM_ACC', STATUS: 'CRMEX' }], Message.resumebackSuccessJourneyMessage, false],
  ['one that the staff look at', [{ ...open, STATUS: 'CRMEX' }], Message.crmDialogMessage, false],
  ['one without biometrics', [{ ...open, BIOMETRIC: 'false' }], false, false],
  ['one whose number the bank keeps to itself', [{ ...open, appRefNo: undefined }], false, false],
  ['an open one', [open], false, true],
])('finds by the phone %s', async (_, rows, message, resumes) => {
  const screen = TestBed.createComponent(ResumeBackComponent).componentInstance;
  // The constructor sets `onPhone` when its promise settles. Without this wait, that late answer
  // could overwrite the `true` set below.
  await new Promise((done) => setTimeout(done)); // the browser has said what it is
  await screen.bio();
  TestBed.inject(HttpTestingController).expectNone(() => true);

  screen['onPhone'].set(true);
  await screen.bio();
  answer('device_id', rows);
  expect(TestBed.inject(MessageService).message()).toBe(message);
  expect(start.mock.calls).toEqual(resumes ? [['resume']] : []);
});

it('asks again for a number that was unknown, and goes on with it also where the bank does not repeat it', () => {
  const screen = TestBed.createComponent(ResumeBackComponent).componentInstance;
  screen.setSelectionType('app_ref_num');
  screen['frm_resumeback'].patchValue({ app_ref_num: '100001' });
  screen.submit();
  answer('app_ref_num', []);
  screen.submit();
  // This row has no number and no biometrics: the typed number fills the gap, and only the search
  // by device looks at `BIOMETRIC`.
  answer('app_ref_num', [{ BIOMETRIC: 'false', STAGE_ID: '', STATUS: '' }]);
  expect(start).toHaveBeenCalledWith('resume');
  expect(TestBed.inject(AboutYouService).getAppRefNumber()).toBe('100001');
});
