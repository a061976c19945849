/*
 * Plays the code flows through with a fake server and fake timers. A flow is started, its request
 * for a code answered, and the callback given to the code popup called by hand, as if the right
 * code had been entered. Where the applicant then ends is compared with the table. Two more tests
 * cover a refused request and an answer without a body.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { type CodeFlow, formChanged, Message, ScreenId, verifyConfirmation } from '../models';
import { AboutYouService } from '../services/about-you-service';
import { CommonService } from '../services/common-service';
import { CommonUtilsService } from '../services/common-utils-service';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { MessageService } from '../services/message-service';
import { OtpService } from '../services/otp-service';
import { Codes } from './codes';

/**
 * `inject` needs its `this`, which a bare reference to the method would lose.
 */
const use = TestBed.inject.bind(TestBed);
const sent = { mobile: '•••4567', email: 'a•••@cedar.example', attemptsLeft: 3 };
let server: HttpTestingController;

beforeEach(() => {
  vi.useFakeTimers();
  sessionStorage.clear();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()] });
  server = use(HttpTestingController);
  use(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  use(AboutYouService).setAppRefNumber('100002');
  // The open step, and so the end of the rows that lead back into an application.
  use(CommonService).setResumeBackUrl('PHOTO');
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const { OTPverification, OTPverificationKfs, Emailverification } = verifyConfirmation;

// `end` is a path where a screen opens and a record where a popup does. `known` stands for what
// the bank already holds; left out, it is an empty record.
test.each<[CodeFlow, emailToo: string, mode: string, confirmation: object, end: string | object, known?: object]>([
  ['eligibility', '', 'email', Emailverification, ScreenId.ELIG],
  ['resume', '1', 'SMS', OTPverification, ScreenId.PHOTO],
  ['resume', '0', 'SMS', OTPverification, Message.otpConfirmMessageSentSucessMessageResumeBack],
  ['resumeEmail', '0', 'email', Emailverification, ScreenId.PHOTO],
  ['register', '', 'email', Emailverification, ScreenId.QOVA_DIR_FORM],
  ['existingCustomer', '', 'SMS', OTPverification, Message.otpConfirmMessageSentSucessMessageETB],
  ['existingCustomerEmail', '', 'email', Emailverification, ScreenId.PHOTO],
  ['keyFacts', '', 'SMS', OTPverificationKfs, ScreenId.AOCHKLIST],
  ['customerNumber', '', 'email', Emailverification, Message.DTCotpEmailNTBToQOVADirect],
  ['customerNumber', '', 'email', Emailverification, Message.accountReady, { internetBanking: '0' }],
  ['customerNumber', '', 'email', Emailverification, Message.accountReady, { SIGNATURE: 'Amira Haddad' }],
  ['customerNumber', '', 'email', Emailverification, formChanged('ACC_OPEN'), { account: '1' }],
])('the code of %s (e-mail too: "%s") goes out by %s and leads on', async (flow, emailToo, mode, confirmation, end, known = {}) => {
  const messages = use(MessageService);
  const ends: unknown[] = [];
  // Paths are collected instead of opened. A flow that ends in a popup leaves the list empty.
  vi.spyOn(use(CommonUtilsService), 'navigateToPage').mockImplementation((path) => ends.push(path));
  const opened = vi.spyOn(use(OtpService), 'openOTP');
  sessionStorage.setItem('resume-back-email', emailToo);

  const started = use(Codes).start(flow);
  const request = server.expectOne('/api/applications/100002/otp');
  expect(request.request.body).toEqual({ mode });
  request.flush(sent);
  await started;
  // The first "resume" row still has to skip the e-mail code, which shows that the flow read this
  // entry before the code was accepted.
  sessionStorage.removeItem('resume-back-email'); // too late to change anything
  const [accepted, { verificationChannelId }] = opened.mock.lastCall!;
  expect(verificationChannelId).toBe(mode === 'SMS' ? sent.mobile : sent.email);

  accepted();
  // The confirmation stands for three seconds: at 2999 ms nothing has opened yet, and one more
  // millisecond leads on.
  await vi.advanceTimersByTimeAsync(2999);
  expect([messages.verification(), ends]).toEqual([confirmation, []]);
  await vi.advanceTimersByTimeAsync(1);
  // `match` returns an empty list for flows that do not ask for this, where `expectOne` would
  // throw.
  server.match(({ url }) => url.endsWith('/corpcustchangedforms')).forEach((forms) => forms.flush({ corpcustchangedforms: known }));
  await vi.advanceTimersByTimeAsync(0);
  // One record at a time: a request that is sent only after the first answer would not exist yet
  // if both were matched together.
  for (const record of ['/corpcustchangedforms', '/customer-number']) {
    server.match(({ method, url }) => method === 'PUT' && url.endsWith(record)).forEach((sent) => sent.flush({}));
    // Advancing by nothing still lets settled promises run on, and with them the flow's next
    // request.
    await vi.advanceTimersByTimeAsync(0);
  }
  // Both names carry the same record, so a row need not say which of them its value belongs to.
  server
    .match(({ url }) => /corpcustaccinfo|forms/.test(url))
    .forEach((record) => record.flush({ corpcustaccinfo: known, corpcustibbasic: known }));
  await vi.advanceTimersByTimeAsync(0);
  // The confirmation must be gone. A collected path counts first; without one, the open popup is
  // the end.
  expect([messages.verification(), ends[0] ?? messages.message()]).toEqual([false, end]);
});

test('a code that cannot be sent opens no popup for it, and says why', async () => {
  const started = use(Codes).start('resume');
  // Status 429 with no attempts left has to lead to the popup about the limit, not to a general
  // one.
  server.expectOne('/api/applications/100002/otp').flush({ attemptsLeft: 0 }, { status: 429, statusText: 'Too many' });
  await started;
  expect([use(OtpService).getOtpModelStatus(), use(MessageService).message()]).toEqual([false, Message.OTPLimitExceed]);
});

test('a code that the bank has sent is asked for, though the bank does not say where it went', async () => {
  const started = use(Codes).start('resume');
  // With a null body there is no `mobile` or `email` to read, and the code popup has to open all
  // the same.
  server.expectOne('/api/applications/100002/otp').flush(null);
  await started;
  expect([use(OtpService).getOtpModelStatus(), use(MessageService).message()]).toEqual([true, false]);
});
