/*
 * Checks what the registration screen makes of a saved registration: which day of signature it
 * shows, and whether the request type can still be changed. A helper hands the saved data straight
 * to the screen's restore method, so no reply from the bank has to be faked.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { EnvironmentVariableService } from '../../core/services/environment-variable-service';
import { QovaDirectComponent } from './qova-direct.component';
import { QovaDirectService, type SavedRegistration } from './qova-direct-service';

function opened(saved: SavedRegistration) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([]), provideTranslateService()],
  });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  const screen = TestBed.createComponent(QovaDirectComponent).componentInstance;
  // The service sets this flag when it loads a registration. Here it must be set by hand before
  // restore, which reads it to choose the locks and the date.
  TestBed.inject(QovaDirectService).isCompletedFlow.next('SIGNATURE' in saved.registration);
  screen['restore'](saved);
  return screen;
}

// The draft's 04 Mar 2024 is filled in first; then the saved 05-03-2024 replaces it, because the
// registration is signed.
it('a signed registration that is opened again keeps the day of its signature', () => {
  const registration = { SIGNATURE: 'Amira Haddad', DATE_DT: '05-03-2024' };
  const screen = opened({ registration, answers: { othersForm: { directFormDate: '04 Mar 2024' } } });
  expect(screen['othersForm'].value.directFormDate).toBe('05 Mar 2024');
});

// Empty answers mean that nothing was begun, so a saved request type counts as the bank's and is
// locked. A lone accInfoForm key already means begun, and without an about part only the name
// stays locked. With about, its '1' decides.
it.each([
  ['what the applicant chose stays open, also where the record doesn’t say whose choice it was', { accInfoForm: {} }, true],
  ['what the bank chose is locked', {}, false],
  ['what the bank chose stays locked once the registration is begun', { about: { requestType: '1' } }, false],
])('%s', (_, answers, isOpen) => {
  const screen = opened({ registration: { FULLNAME: 'Cedar Trading', requestType: '1' }, answers });
  expect(screen['accInfoForm'].controls.requestType.enabled).toBe(isOpen);
});
