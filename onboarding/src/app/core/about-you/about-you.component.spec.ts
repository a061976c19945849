/*
 * Checks that a correction whose request got no answer is not taken for settled: when the
 * applicant types the former mobile number again, it has to be sent. The case runs once with an
 * application just being started and once with one that a code has already opened.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Codes } from '../overlays/codes';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { AboutYouComponent } from './about-you.component';

const given = { name: 'Amira Haddad', mobile: '507654321', email: 'amira@cedar.example' };

it.each(['before the first code', 'later'])('takes a correction back of which nobody knows whether the bank has it, %s', (moment) => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      { provide: Codes, useValue: { start: () => undefined } },
    ],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  sessionStorage.clear();
  // Must be stored before the component is created, because its constructor already asks for the
  // saved details if an application is open.
  if (moment === 'later') Object.assign(sessionStorage, { app_ref_num: '100001', 'auth-token': 'token' });
  const screen = TestBed.createComponent(AboutYouComponent).componentInstance;
  const service = TestBed.inject(HttpTestingController);
  const form = screen['frm_aboutyou'];
  form.patchValue({ ...given, company_name: 'Cedar', trade_license_number: 'CN-1002003' });
  // The captcha is required and nobody solves it here; disabled, it no longer keeps the form
  // invalid.
  form.controls.captcha.disable();
  const send = (mobile: string) => {
    form.patchValue({ mobile });
    screen.continue();
    return service.expectOne(({ method }) => method !== 'GET');
  };
  if (moment === 'later') {
    const corpcustbasicdtls = { ...given, companyName: 'Cedar', tradeLicenseNumber: 'CN-1002003' };
    service.expectOne({ method: 'GET' }).flush({ corpcustbasicdtls });
  } else send(given.mobile).flush({ appRefNo: '100001', context: 'NTB' });

  // `save` dropped the mobile number from `known` before this failure, so 507654321 counts as a
  // change again. Had it stayed there, `continue` would find nothing new and send no request.
  send('551112222').error(new ProgressEvent('error'));
  expect(send(given.mobile).request.body).toMatchObject({ corpcustbasicdtls: { mobile: given.mobile } });
});
