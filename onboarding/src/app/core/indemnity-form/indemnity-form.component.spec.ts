/*
 * Checks that the date of signing follows the applicant's time zone and not UTC. Fake timers and a
 * stubbed TZ are set before the form is created, and afterEach undoes both so that no other test
 * inherits them.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { IndemnityFormComponent } from './indemnity-form.component';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

it('is signed on the day that it is for the applicant: in Dubai from midnight on, four hours before the bank’s clock', () => {
  vi.stubEnv('TZ', 'Asia/Dubai');
  // 21:30 UTC on 4 March is 01:30 on 5 March in Dubai, at UTC+4, so a date taken in UTC would give
  // 04 Mar.
  vi.useFakeTimers({ now: new Date('2024-03-04T21:30:00Z') });
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([]), provideTranslateService()],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  const screen = TestBed.createComponent(IndemnityFormComponent).componentInstance;
  // An empty reply holds no saved acceptance date, so the day has to come from the clock. The
  // brackets reach private and protected members.
  screen['restore']({});
  expect(screen['IndemnityFormGroup'].getRawValue().indemnityDate).toBe('05 Mar 2024');
});
