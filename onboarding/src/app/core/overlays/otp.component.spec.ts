/*
 * Tests the code popup through its real template, with the HTTP layer replaced by Angular's
 * testing backend. Before each test a popup is opened for a phone code, so the first countdown of
 * two minutes is already running. Most steps go through the input field and the buttons, as an
 * applicant would, and `verify` is spied on to count and answer the checks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, throwError } from 'rxjs';
import { Message } from '../models';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { MessageService } from '../services/message-service';
import { OtpService } from '../services/otp-service';
import { OtpNewComponent } from './otp.component';

const use = TestBed.inject.bind(TestBed);
let popup: ComponentFixture<OtpNewComponent>;
const page = () => popup.nativeElement as HTMLElement;

/**
 * Sets the whole field and fires a single input event, as a paste would, then waits until the
 * popup is drawn again.
 */
async function type(code: string) {
  const field = page().querySelector('input')!;
  field.value = code;
  field.dispatchEvent(new Event('input'));
  await popup.whenStable();
}

beforeEach(async () => {
  // The simulated page has no modal dialogs.
  HTMLDialogElement.prototype.showModal ??= function () {
    this.open = true;
  };
  HTMLDialogElement.prototype.close ??= function () {
    this.open = false;
  };
  // Only the interval and the clock are faked, which is what the countdown uses. Timeouts stay
  // real, so waiting for the popup to settle does not hang on them.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()] });
  use(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  popup = TestBed.createComponent(OtpNewComponent);
  use(OtpService).openOTP(() => undefined, { verificationChannel: 'MOBILE', verificationChannelId: '•••4567' });
  await popup.whenStable();
});
afterEach(() => vi.useRealTimers());

test('the fourth digit is checked at once, and refusals end in the limit', async () => {
  let attemptsLeft = 1;
  // The counter drops with every refusal: the first one reports 1 attempt left, the second 0,
  // which is the limit.
  const verify = vi
    .spyOn(use(OtpService), 'verify')
    .mockImplementation(() => throwError(() => ({ status: 403, error: { attemptsLeft: attemptsLeft-- } })));

  // Arabic digits must count like Latin ones: three of them start no check, and with the fourth
  // the service gets '1234'.
  await type('١٢٣');
  expect(verify).not.toHaveBeenCalled();
  await type('١٢٣٤');
  expect(verify).toHaveBeenLastCalledWith('1234');
  expect(page().querySelector('input')!.value).toBe('');
  expect(page().textContent).toContain('OTPScreen.ATTEMPTS_LEFT');

  await type('5678');
  expect([use(OtpService).getOtpModelStatus(), use(MessageService).message()]).toEqual([false, Message.OTPLimitExceed]);
  // Reaching the limit must also report the case to the bank exactly once. The request is
  // recognised by its decoded address, where plus signs stand for spaces.
  expect(
    use(HttpTestingController).match(({ url }) => decodeURIComponent(url).replaceAll('+', ' ').includes('retry for OTP')),
  ).toHaveLength(1);
});

test('a code that was taken already, though its answer got lost, gives way to a new one at once', async () => {
  // Three attempts are still left here, so it must be the expired mark, not the count, that ends
  // the code.
  vi.spyOn(use(OtpService), 'verify').mockReturnValue(throwError(() => ({ status: 403, error: { expired: true, attemptsLeft: 3 } })));
  await type('1234');
  expect(page().textContent).toContain('OTPScreen.OTP_EXPIRED');
  expect(page().querySelector<HTMLButtonElement>('.buttons button')!.disabled).toBe(false);
});

test('a fifth digit and a press within the same moment cost no second attempt', async () => {
  // An answer that never comes keeps the first check open for the whole test.
  const verify = vi.spyOn(use(OtpService), 'verify').mockReturnValue(NEVER);
  const field = page().querySelector('input')!;
  // Both inputs arrive without a redraw in between, so the field is not yet locked for the second
  // one and only the component's own guard can stop it.
  for (const code of ['1234', '12345']) {
    field.value = code;
    field.dispatchEvent(new Event('input'));
  }
  page().querySelector<HTMLButtonElement>('.buttons button')!.click();
  await popup.whenStable();
  expect(verify).toHaveBeenCalledTimes(1);
});

test('an expired code is not checked; a new one lasts three minutes', async () => {
  const verify = vi.spyOn(use(OtpService), 'verify');
  // The first code lasts 120 seconds: after 119 the display reads 00:01, and one more second ends
  // it.
  vi.advanceTimersByTime(119_000);
  await popup.whenStable();
  expect(page().textContent).toContain('00:01');
  vi.advanceTimersByTime(1000);
  await type('1234');
  expect(verify).not.toHaveBeenCalled();

  const press = async () => {
    page().querySelector<HTMLButtonElement>('.buttons button:last-child')!.click();
    await popup.whenStable();
  };
  // The first press only opens the resend view; the second one asks for the code, hence a single
  // request.
  await press();
  await press();
  const request = use(HttpTestingController).expectOne(({ url }) => url.endsWith('/otp'));
  expect(request.request.body).toEqual({ mode: 'SMS' });
  request.flush({});
  await popup.whenStable();
  expect(page().textContent).toContain('03:00');
});
