/*
 * Checks which screen follows the greeting for each stored request, and that the request is used
 * up. The clock is faked before the component is created, since its constructor starts the timer.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { CommonUtilsService } from '../services/common-utils-service';
import { WelcomeScreenComponent } from './welcome-screen.component';

it.each([
  ['1', 'resume'],
  ['2', 'register'],
  ['3', 'landing'],
  ['01', 'landing'],
  ['', 'landing'],
])('greets for three seconds, then does what the login page asked for with "%s": %s', (request, screen) => {
  vi.useFakeTimers();
  const navigateToPage = vi.fn();
  localStorage.setItem('navigateToBBD', request);
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideTranslateService(), { provide: CommonUtilsService, useValue: { navigateToPage } }],
  });
  TestBed.createComponent(WelcomeScreenComponent);
  // 2999 and then 1 more make exactly 3000 milliseconds, so a shorter or longer wait fails.
  vi.advanceTimersByTime(2999);
  expect(navigateToPage).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(navigateToPage).toHaveBeenCalledWith(screen);
  // "0" stands for no screen, so the next greeting leads to the landing page.
  expect(localStorage.getItem('navigateToBBD')).toBe('0');
  vi.useRealTimers();
});
