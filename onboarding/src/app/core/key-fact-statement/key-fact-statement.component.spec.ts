import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Layout } from '../layout';
import { CommonUtilsService } from '../services/common-utils-service';
import { CommonService } from '../services/common-service';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { KeyFactStatementComponent } from './key-fact-statement.component';

const agreed = { keyFeaturesAgreement1: '1', keyFeaturesAgreement2: '1', keyFeaturesAgreement3: '1' };

it.each([
  ['NTB', true, 'issuing-authority'],
  ['REFERRAL', true, 'id-card/scan'],
  ['REFERRAL', false, 'id-card'],
] as const)('takes a %s application (phone: %s) on to %s', (context, phone, screen) => {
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
  sessionStorage.setItem('app_ref_num', '100001');
  TestBed.inject(CommonService).setCurrentContext(context);
  const statement = TestBed.createComponent(KeyFactStatementComponent).componentInstance;
  const service = TestBed.inject(HttpTestingController);

  statement.continue();
  service.expectOne({ method: 'GET' }).flush({ corpcustbasicdtls: agreed });
  statement.continue(); // accepted before: nothing has to be opened or ticked again
  service.expectOne({ method: 'PUT' }).flush({});
  expect(navigateToPage).toHaveBeenCalledWith(screen);
});
