import { HttpErrorResponse, type HttpEvent, type HttpHandlerFn, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, from, map, type Observable, of, retry, switchMap, throwError, timeout, timer } from 'rxjs';
import { environment } from '../environment';
import { patience } from '../in-time';
import { CommonService } from './common-service';
import { CertificateChecker } from './device-plugins';
import { EnvironmentVariableService } from './environment-variable-service';
import type { Failure } from './network-service';
import { SessionStorageService } from './session-storage-service';

const secure = 'CONNECTION_SECURE';

@Injectable({ providedIn: 'root' })
export class HttpResponseInterceptor {
  private readonly settings = inject(EnvironmentVariableService);
  private readonly common = inject(CommonService);
  private readonly session = inject(SessionStorageService);

  intercept(request: HttpRequest<unknown>, next: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    const service = this.settings.getAppSettings()?.BASE_API_URL;
    if (!service || !request.url.startsWith(service)) return next(request); // the app's own files
    return this.checkSecurity(request).pipe(switchMap(({ req }) => next(this.signed(req))));
  }

  /**
   * Lets a request out once the server has shown the certificate that we expect. A refused request fails, so that its screen
   * does not wait for ever.
   */
  checkSecurity(req: HttpRequest<unknown>): Observable<{ req: HttpRequest<unknown>; message: string }> {
    if (!environment.enableSSL) return of({ req, message: secure });
    return defer(() => from(this.checkCertificate(req))).pipe(map((message) => ({ req, message })));
  }

  private async checkCertificate({ url }: HttpRequest<unknown>): Promise<string> {
    try {
      // The checked server and the one that gets the data must be the same.
      if (new URL(url, location.href).origin !== new URL(environment.baseUrl).origin) throw new Error('CONNECTION_NOT_SECURE');
      return (await CertificateChecker.check({ url: environment.baseUrl, fingerprint: environment.FINGER_PRINT })).message;
    } catch (failure) {
      const text = failure instanceof Error ? failure.message : String(failure);
      alert(text);
      throw { status: 0, text } satisfies Failure;
    }
  }

  /** Forms bring their own content type; the mark that says so is for us, not for the server. */
  private signed(request: HttpRequest<unknown>): HttpRequest<unknown> {
    const token = this.common.getAuthToken();
    let headers = request.headers.delete('skipContentType');
    if (token) headers = headers.set('Authorization', `Bearer ${token}`);
    if (request.method === 'PUT') headers = headers.set('Save-Order', this.nextSave());
    return request.clone({ headers });
  }

  /** A save may be held up on its way, longer than the page lives. It must not take the place of a newer one then. */
  private nextSave(): string {
    const order = String(Math.max(Date.now(), Number(this.session.getItem('last-save')) + 1));
    this.session.setItem('last-save', order);
    return order;
  }
}

/** A request without an answer fails as one that reached no server, so that whatever waits for it can go on. */
const tooLate = 'No answer in time';
const answerInTime = (request: HttpRequest<unknown>, answer: Observable<HttpEvent<unknown>>): Observable<HttpEvent<unknown>> =>
  answer.pipe(
    timeout({
      each: request.body instanceof FormData ? patience.files : patience.plain,
      with: () => throwError(() => new HttpErrorResponse({ status: 0, statusText: tooLate, url: request.url })),
    }),
  );

/** A request that only reads goes out once more, so that a connection that broke for a moment disturbs nobody. */
const askAgain = retry<HttpEvent<unknown>>({
  count: 1,
  delay: (failure) => (navigator.onLine && isBrief(failure) ? timer(1000) : throwError(() => failure)),
});
const isBrief = (failure: unknown) =>
  failure instanceof HttpErrorResponse && failure.statusText !== tooLate && !(failure.status >= 400 && failure.status < 500);

/** For `withInterceptors`. */
export const httpResponseInterceptor: HttpInterceptorFn = (request, next) => {
  const answer = answerInTime(request, inject(HttpResponseInterceptor).intercept(request, next));
  return request.method === 'GET' ? answer.pipe(askAgain) : answer;
};
