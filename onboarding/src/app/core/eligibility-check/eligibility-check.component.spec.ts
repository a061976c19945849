/*
 * Answers the questions twice: first as a company that may apply, with a save that fails, then
 * with No for SIGNATORY. The second save must still go out, since the failed one may have left a
 * record at the bank. The opening GET is answered before or after the first save, and its empty
 * record must not change that.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { EligibilityCheckComponent } from './eligibility-check.component';

it.each(['before', 'after'])(
  'a company does not stay one that may apply: the bank says %s its first, lost save that it has none',
  (when) => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()] });
    TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
    sessionStorage.clear();
    const screen = TestBed.createComponent(EligibilityCheckComponent).componentInstance;
    const service = TestBed.inject(HttpTestingController);
    const opening = service.expectOne({ method: 'GET' });
    if (when === 'before') opening.flush({});
    const save = (SIGNATORY: string) => {
      screen['group'].setValue({ REGISTERED_IN_UAE: 'Yes', LICENSE_VALID: 'Yes', SIGNATORY, EMIRATES_ID: 'Yes', OWNED_BY_COMPANY: 'No' });
      screen['continue']();
      return service.expectOne(({ url, method }) => method === 'PUT' && url.endsWith('corpcusteligibility'));
    };
    save('Yes').error(new ProgressEvent('error'));
    // In the "after" case the first save has cancelled the GET, and a cancelled request cannot be
    // flushed. Were it still open, the empty record would set hasRecord to false, and the second
    // save would send no PUT.
    if (!opening.cancelled) opening.flush({});
    expect(save('No').request.body).toMatchObject({ corpcusteligibility: { SIGNATORY: '0' } });
  },
);
