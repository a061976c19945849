/*
 * Gathers the providers that the application starts with: HTTP, routing, page titles and
 * translation. Angular waits for the promise of `prepare` before it finishes starting, so a slow
 * load there delays the first screen, and a failed one stops the start.
 */
import { provideHttpClient, withFetch, withInterceptors } from '@angular/common/http';
import { type ApplicationConfig, inject, provideAppInitializer, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, TitleStrategy, withHashLocation, withInMemoryScrolling, withNavigationErrorHandler } from '@angular/router';
import { provideTranslateService } from '@ngx-translate/core';
import { routes } from './app.routes';
import { ScreenTitle } from './core/header/screen-title';
import { MissingScreens } from './core/missing-screens';
import type { ApplicationContext } from './core/models';
import { CommonService } from './core/services/common-service';
import { EnvironmentVariableService } from './core/services/environment-variable-service';
import { httpResponseInterceptor } from './core/services/http-response-interceptor';
import { SessionStorageService } from './core/services/session-storage-service';
import { TranslationService } from './language';

/** Screens find the settings, the texts and the session's context ready. */
async function prepare(): Promise<void> {
  const context = inject(SessionStorageService).getItem('currentContext');
  // Without a stored context the service keeps the one it began with.
  if (context) inject(CommonService).setCurrentContext(context as ApplicationContext);
  // Both `inject` calls run before the function first pauses. After an `await` the injection
  // context is gone, so one placed further up would make them throw. The two loads run side by
  // side, and the failure of either rejects the whole.
  await Promise.all([inject(EnvironmentVariableService).loadEnvironmentVariable(), inject(TranslationService).start()]);
}

/**
 * `useExisting` lets the router share one `ScreenTitle` with whoever else injects it, where
 * `useClass` would create a second.
 */
export const config: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideHttpClient(withFetch(), withInterceptors([httpResponseInterceptor])),
    provideRouter(
      routes,
      withHashLocation(), // inside the phone's shell no server answers for made-up paths
      withInMemoryScrolling({ scrollPositionRestoration: 'top' }),
      withNavigationErrorHandler(({ url }) => void inject(MissingScreens).offer(url)),
    ),
    { provide: TitleStrategy, useExisting: ScreenTitle },
    provideTranslateService(),
    provideAppInitializer(prepare),
  ],
};
