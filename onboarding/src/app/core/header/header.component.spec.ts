import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { AboutYouService } from '../services/about-you-service';
import { EnvironmentVariableService } from '../services/environment-variable-service';
import { HeaderComponent } from './header.component';
import { ScreenTitle } from './screen-title';

test.each([
  ['45', '45%'],
  [45, '45%'],
  ['0', undefined],
  ['', undefined],
  ['soon', undefined],
])('a completion of "%s" shows %s', async (completionPercentage, ring) => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()] });
  TestBed.inject(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  TestBed.inject(AboutYouService).setAppRefNumber('100002');
  TestBed.inject(ScreenTitle).key.set('AboutYouPage.TITLE');
  const header = TestBed.createComponent(HeaderComponent);
  await header.whenStable();
  const corpcustsummary = { completionPercentage, pendingStages: '3', completionStageSl: '9', currentStageSl: '10' };
  TestBed.inject(HttpTestingController).expectOne('/api/applications/100002/summary').flush({ corpcustsummary });
  await header.whenStable();
  expect(header.nativeElement.querySelector('text')?.textContent).toBe(ring);
});
