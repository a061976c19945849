import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Message } from '../models';
import { Codes } from '../overlays/codes';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { MessageService } from '../services/message-service';
import { ResumeBackComponent } from './resume-back.component';

const open = { appRefNo: '100001', BIOMETRIC: 'true', STAGE_ID: '', STATUS: '' };

it.each([
  ['no application', [], Message.bioinitialStageMessage, false],
  ['one that is complete', [{ ...open, STAGE_ID: 'RIM_ACC', STATUS: 'CRMEX' }], Message.resumebackSuccessJourneyMessage, false],
  ['one that the staff look at', [{ ...open, STATUS: 'CRMEX' }], Message.crmDialogMessage, false],
  ['one without biometrics', [{ ...open, BIOMETRIC: 'false' }], false, false],
  ['an open one', [open], false, true],
])('finds by the phone %s', async (_, rows, message, resumes) => {
  const start = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService(), { provide: Codes, useValue: { start } }],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  const screen = TestBed.createComponent(ResumeBackComponent).componentInstance;
  await new Promise((done) => setTimeout(done)); // the browser has said what it is
  const service = TestBed.inject(HttpTestingController);
  await screen.bio();
  service.expectNone(() => true);

  screen['onPhone'].set(true);
  await screen.bio();
  service.expectOne(({ url }) => url.includes('device_id')).flush(rows);
  expect(TestBed.inject(MessageService).message()).toBe(message);
  expect(start.mock.calls).toEqual(resumes ? [['resume']] : []);
});
