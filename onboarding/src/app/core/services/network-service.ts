import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, map, type MonoTypeOperatorFunction, type Observable, of, tap, throwError } from 'rxjs';
import { DocumentTypeConstant, listOf, type UploadReply } from '../models';
import { type APIMethod, type Endpoint, format } from './api-url';
import { EnvironmentVariableService } from './environment-variable-service';

/** What a failed request leaves. Hand it to `showWarning` of `MessageService` as it is. */
export interface Failure {
  /** 0 when no server was reached. */
  status: number;
  /** The reply's body: what the service says about the refusal. */
  error?: unknown;
  /** The body of a reply that should have been JSON but was not. */
  text?: string;
}

/** The service heard the request and said no. Any other failure says nothing about what was asked. */
export const isRefusal = ({ status = 0 }: Partial<Failure>): boolean => status >= 400 && status < 500 && status !== 401;

/** For an answer without which nobody can go on: a success that lacks it is none. */
export const having = <Reply>(member: keyof Reply): MonoTypeOperatorFunction<Reply> =>
  tap((reply) => {
    if (!reply?.[member]) throw new Error(`An answer without "${String(member)}"`);
  });

const lists = ['corpentitydoclistresp', 'documentdownload', 'ocrResp', 'persons'];
/** A list that is missing stays so: it says something else than an empty one. */
function withLists<Reply>(reply: Reply): Reply {
  const given = Object.entries(reply ?? {}).filter(([name, value]) => lists.includes(name) && value);
  return given.length ? { ...reply, ...Object.fromEntries(given.map(([name, value]) => [name, listOf(value)])) } : reply;
}

/** What was sent as a text, such as a code or the "1" for yes, may come back as a number. */
function inTexts(value: unknown): unknown {
  if (typeof value === 'number') return String(value);
  if (!value || typeof value !== 'object') return value;
  if (Array.isArray(value)) return value.map(inTexts);
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, inTexts(member)]));
}

type Field = readonly [name: string, value: string | File];
const stored = (type: string) =>
  [
    ['type', type],
    ['base64string ', ''],
  ] as const;

/** Every request to the onboarding service goes through here. Nothing is sent before somebody subscribes. */
@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly http = inject(HttpClient);
  private readonly settings = inject(EnvironmentVariableService);

  call<Reply, Body>(
    url: Endpoint<Reply, Body>,
    method: APIMethod,
    headers: Record<string, string> = {},
    body?: Body,
    more: { keepalive?: boolean } = {},
  ): Observable<Reply> {
    // The browser's cache would be open to the next person at this computer.
    const options = { headers, body, cache: 'no-store', ...more } as const;
    return defer(() => this.http.request<Reply>(method, this.settings.address(url), options)).pipe(
      map((reply) => withLists(inTexts(reply) as Reply)),
      catchError((failure) => (method === 'GET' && isUnsaved(url, failure) ? of({} as Reply) : failed(failure))),
    );
  }

  /**
   * What the service has of an application, as one of its forms. It always has something: a form that opened without it would save its
   * empty fields over the answers given before.
   */
  readForm<Reply>(url: Endpoint<Reply, undefined>, reference: string): Observable<Reply> {
    const refuseSilence = (saved: Reply) => {
      if (!Object.keys(saved ?? {}).length) throw new Error('An empty answer');
    };
    return this.call(format(url, reference), 'GET').pipe(tap(refuseSilence));
  }

  /** Posts a form whose reply is a plain text, such as a converted picture. */
  text(url: Endpoint<string, FormData>, body: FormData): Observable<string> {
    return defer(() => this.http.post(this.settings.address(url), body, { responseType: 'text' })).pipe(catchError(failed));
  }

  uploadDocument<Reply = UploadReply>(
    url: Endpoint<Reply, FormData>,
    files: readonly (readonly File[])[],
    docType: string,
    appRefNum: string,
    issuerAuth: string,
  ): Observable<Reply> {
    return this.post(url, [
      ...files.flat().map((file) => ['file', file] as const),
      ...stored('WEB'),
      ['docType', docType],
      ['issuerAuth', issuerAuth],
      ...page(appRefNum, '1'),
    ]);
  }

  uploadEmiratesId<Reply>(url: Endpoint<Reply, FormData>, files: readonly File[], docType: string, appRefNum: string): Observable<Reply> {
    const side = docType === DocumentTypeConstant.EMIRATES_ID ? '1' : '2';
    return this.post(url, [['file', files[0]], ...stored('WEB'), ['docType', DocumentTypeConstant.EMIRATES_ID], ...page(appRefNum, side)]);
  }

  uploadPassport<Reply>(url: Endpoint<Reply, FormData>, files: readonly File[], docType: string, appRefNum: string): Observable<Reply> {
    return this.post(url, [['file', files[0]], ...stored('WEB'), ['docType', docType], ...page(appRefNum, '1')]);
  }

  uploadAddressProof<Reply>(url: Endpoint<Reply, FormData>, files: readonly File[], docType: string, appRefNum: string): Observable<Reply> {
    return this.uploadPassport(url, files, docType, appRefNum);
  }

  uploadDocumentForOCR<Reply>(url: Endpoint<Reply, FormData>, files: readonly (readonly File[])[], appRefNum: string): Observable<Reply> {
    return this.post(url, [...files.map(([file]) => ['file', file] as const), ['docType', 'TL'], ['app_ref_no', appRefNum]]);
  }

  uploadPDFForSinglePageConversion<Reply>(url: Endpoint<Reply, FormData>, file: readonly File[]): Observable<Reply> {
    return this.post(url, [['file', file[0]]]);
  }

  uploadDocumentForOCRTradeLic<Reply>(url: Endpoint<Reply, FormData>): Observable<Reply> {
    return this.post(url, [['docType', 'TL']]);
  }

  /** A picture drawn or taken on the phone, as base64 text. */
  uploadDocumentMobile<Reply = UploadReply>(
    url: Endpoint<Reply, FormData>,
    content: string,
    docType: string,
    appRefNum: string,
    issuerAuth: string,
  ): Observable<Reply> {
    return this.post(url, [
      ['type', 'MOBILE'],
      ['base64string ', content],
      ['docType', docType],
      ['issuerAuth', issuerAuth],
      ...page(appRefNum, '1'),
    ]);
  }

  private post<Reply>(url: Endpoint<Reply, FormData>, fields: readonly Field[]): Observable<Reply> {
    const form = new FormData();
    for (const [name, value] of fields) form.append(name, value); // a file goes out under its own name
    return this.call(url, 'POST', { skipContentType: 'skip' }, form);
  }
}

const page = (appRefNum: string, pageRef: string) =>
  [
    ['app_ref_no', appRefNum],
    ['mode', 'STORE'],
    ['pageRef', pageRef],
  ] as const;

/** The service may say "not found" of a record that the applicant has not saved yet. */
const isUnsaved = (url: string, { status }: Partial<Failure>) => status === 404 && url.includes('/records/');

function failed(failure: unknown): Observable<never> {
  if (!(failure instanceof HttpErrorResponse)) return throwError(() => failure);
  const { status, error } = failure;
  return throwError((): Failure => ({ status, error, text: typeof error === 'string' ? error : error?.text }));
}
