import { HttpErrorResponse, type HttpEvent, type HttpHandlerFn, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, from, map, type Observable, of, switchMap, throwError, timeout } from 'rxjs';
import { environment } from '../environment';
import { CommonService } from './common-service';
import { CertificateChecker } from './device-plugins';
import { EnvironmentVariableService } from './environment-variable-service';
import type { Failure } from './network-service';

const secure = 'CONNECTION_SECURE';

@Injectable({ providedIn: 'root' })
export class HttpResponseInterceptor {
  private readonly settings = inject(EnvironmentVariableService);
  private readonly common = inject(CommonService);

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
    const headers = request.headers.delete('skipContentType');
    return request.clone({ headers: token ? headers.set('Authorization', `Bearer ${token}`) : headers });
  }
}

/** Milliseconds. Pictures and scans take their time on a phone. */
const patience = { plain: 20_000, files: 180_000 };

/** A request without an answer fails as one that reached no server, so that whatever waits for it can go on. */
const inTime = (request: HttpRequest<unknown>, answer: Observable<HttpEvent<unknown>>): Observable<HttpEvent<unknown>> =>
  answer.pipe(
    timeout({
      each: request.body instanceof FormData ? patience.files : patience.plain,
      with: () => throwError(() => new HttpErrorResponse({ status: 0, statusText: 'No answer in time', url: request.url })),
    }),
  );

/** For `withInterceptors`. */
export const httpResponseInterceptor: HttpInterceptorFn = (request, next) =>
  inTime(request, inject(HttpResponseInterceptor).intercept(request, next));
