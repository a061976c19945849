/*
 * Checks where the key facts page leads and that neither way onward works without the agreements.
 * The HTTP calls are answered by hand, so a test decides what happens before and after the saved
 * agreements arrive. Navigation is replaced by a spy and the phone layout by a fixed signal.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Layout } from '../layout';
import { type ApplicationContext, Message } from '../models';
import { CommonUtilsService } from '../services/common-utils-service';
import { CommonService } from '../services/common-service';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { MessageService } from '../services/message-service';
import { KeyFactStatementComponent } from './key-fact-statement.component';

/**
 * What the bank returns for somebody who accepted all three statements; one value other than '1'
 * would leave the page closed.
 */
const agreed = { keyFeaturesAgreement1: '1', keyFeaturesAgreement2: '1', keyFeaturesAgreement3: '1' };

/**
 * Sets up the page for a context and a layout. The order matters, because the component asks for
 * the saved agreements in its constructor.
 */
function open(context: ApplicationContext, phone: boolean) {
  const navigateToPage = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: Layout, useValue: { phone: signal(phone) } },
      { provide: CommonUtilsService, useValue: { navigateToPage } },
    ],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  // Without a reference the constructor sends no request, and the GET that the tests wait for
  // would be missing.
  sessionStorage.setItem('app_ref_num', '100001');
  // Sets the context on the journey before the page reads it.
  TestBed.inject(CommonService).setCurrentContext(context);
  const statement = TestBed.createComponent(KeyFactStatementComponent).componentInstance;
  return { statement, navigateToPage, service: TestBed.inject(HttpTestingController) };
}

// The layout makes a difference only for REFERRAL, which goes straight to the identity card:
// phones to the scan, others to the plain page.
it.each([
  ['NTB', true, 'issuing-authority'],
  ['REFERRAL', true, 'id-card/scan'],
  ['REFERRAL', false, 'id-card'],
] as const)('takes a %s application (phone: %s) on to %s', (context, phone, screen) => {
  const { statement, navigateToPage, service } = open(context, phone);
  // Pressed before the GET is answered, so nothing is accepted yet and no PUT may go out. Had one
  // been sent, expectOne would find two of them below and fail.
  statement.continue();
  service.expectOne({ method: 'GET' }).flush({ corpcustbasicdtls: agreed });
  statement.continue(); // accepted before: nothing has to be opened or ticked again
  service.expectOne({ method: 'PUT' }).flush({});
  // The page moves on only after the PUT has been answered.
  expect(navigateToPage).toHaveBeenCalledWith(screen);
});

it('lets nobody past the statements with a code alone', () => {
  const { statement, service } = open('ETB', true);
  const { message } = TestBed.inject(MessageService);
  // Kept unanswered for now, so that the first attempt meets a page on which nothing is accepted.
  const stored = service.expectOne({ method: 'GET' });
  statement.otpVerification();
  service.expectNone({ method: 'PUT' });
  // False means that no message is shown: the dialog for the code must not have opened.
  expect(message()).toBe(false);

  // The answer opens the sections and ticks the boxes, and the same call that was refused above
  // now saves the consent and opens the dialog.
  stored.flush({ corpcustbasicdtls: agreed });
  statement.otpVerification();
  service.expectOne({ method: 'PUT' }).flush({});
  expect(message()).toBe(Message.ContinuOTPKeyfacts);
});
