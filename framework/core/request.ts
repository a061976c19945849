import type { Params } from '../binding';
import { addEncryptionLayerToExt, decryptResponseText, isUnread, VyrCryptProp } from './encryption';
import { fetchPinned } from './fetch-pinned';
import { getControllerServlet, getDomainUrl } from './hybrid-config';
import { loadMaskManager } from './load-mask';
import { toQueryString } from './query-string';
import { requestEvents } from './request-events';
import { decode, readReply } from './vyr';

type ReplyKind = 'json' | 'html';

/** What the controller servlet answers; product functions add members of their own. */
export interface ControllerReply<Value = unknown> {
  response?: { value?: Value; VALIDATION_ERROR?: unknown };
  SUBMIT_SUCCESS?: string;
  SIMULATION_SUCCESS_FLAG?: unknown;
  /** "false" when the server refused the request. */
  success?: string;
  ERR_MESS?: string | string[];
  ERR_MSG?: string;
  ERR_MESSAGE?: string;
  [member: string]: unknown;
}

/** Whether the bank has only tried it out, and carried out nothing. Told so of what it has carried out, people would send it again. */
export const isTrial = ({ SIMULATION_SUCCESS_FLAG: flag }: Record<string, unknown>): boolean =>
  Boolean(flag) && !['false', 'N', '0'].includes(String(flag));

/** A reply as it came, also that of a request that never reached the server (status 0). */
export interface RawReply {
  requestID: string;
  params?: Params;
  status: number;
  statusText: string;
  responseText: string;
  forceHide?: boolean;
}

export interface RequestOptions<Reply = never> {
  /** Flat: nested data travels as JSON text in one parameter. */
  params?: Params;
  /** Without one the request goes to the controller servlet. */
  url?: string;
  method?: string;
  /** "html" hands the raw reply to `success`. */
  type?: ReplyKind;
  /** A reply that is no JSON text arrives as undefined. */
  success?(reply: Reply | undefined, options: RequestOptions<Reply>): void;
  failure?(reply: RawReply, options: RequestOptions<Reply>): void;
  /** Another name for `failure`. */
  error?(reply: RawReply, options: RequestOptions<Reply>): void;
  scope?: unknown;
  beforeLoad?(): void;
  afterLoad?(): void;
  /** Milliseconds; the binding's start hook sets it. */
  timeout?: number;
  /** Text of the loading indicator while the request is pending. */
  text?: string;
  clientValidation?: boolean;
  /** Only a server whose certificate this installation knows may answer. */
  isPinned?: boolean;
}

interface RequestHandle {
  tId: string;
}

export const getController = (): string => getDomainUrl() + getControllerServlet();

let lastRequest = 0;

/** Every business request goes through here. Returns at once; the sending may still wait for the session key. */
export function ajax<Reply = ControllerReply>(options: RequestOptions<Reply>): RequestHandle {
  const request = { ...options, url: options.url ?? getController() };
  const tId = `request-${++lastRequest}`;
  loadMaskManager.showLoadMask({ requestID: tId, text: request.text }, request);
  void run(request, tId);
  return { tId };
}

async function run<Reply>(request: RequestOptions<Reply> & { url: string }, requestID: string): Promise<void> {
  const record = { requestID, params: request.params };
  let reply: RawReply = { ...record, status: 0, statusText: '', responseText: '' };
  // An error in a callback still reaches the console, but never leaves the indicator up.
  try {
    request.beforeLoad?.();
    requestEvents.raise('beforerequest', request);
    const answer = await send(request);
    reply = { ...record, ...answer, responseText: answer.responseText ?? '' };
    handOver(request, reply, answer);
  } finally {
    try {
      request.afterLoad?.();
    } finally {
      loadMaskManager.hideLoadMask(reply);
    }
  }
}

interface Answer {
  ok: boolean;
  status: number;
  statusText: string;
  responseText?: string;
}

/** Sends again when the server couldn't read the request. Two windows that look for a new key at the same time may need a third try. */
async function send<Reply>(request: RequestOptions<Reply> & { url: string }, tries = 3): Promise<Answer> {
  const { url, method = 'POST', type, params = {}, timeout, isPinned } = request;
  try {
    const signal = timeout === undefined ? undefined : AbortSignal.timeout(timeout);
    const sent = { params };
    await addEncryptionLayerToExt(sent);
    const { key } = VyrCryptProp;
    const post = {
      method,
      headers: { 'Content-Type': 'application/x-www-form-urlencoded; charset=UTF-8' },
      body: toQueryString(sent.params),
    };
    // The pages lie in the app, the login cookie belongs to the server.
    const response = await (isPinned ? fetchPinned(url, { ...post, timeout }) : fetch(url, { ...post, credentials: 'include', signal }));
    const { ok, status, statusText } = response;
    const text = await response.text();
    if (tries > 1 && isUnread(text, key)) return await send(request, tries - 1);
    return { ok, status, statusText, responseText: await decryptResponseText(text, type, undefined, key) };
  } catch (error) {
    return { ok: false, status: 0, statusText: error instanceof Error ? error.message : String(error) };
  }
}

function handOver<Reply>(request: RequestOptions<Reply>, reply: RawReply, { ok, responseText }: Answer): void {
  requestEvents.raise(ok ? 'requestcomplete' : 'requestexception', request, reply);
  if (!ok) return (request.failure ?? request.error)?.call(request.scope, reply, request);
  const result = request.type === 'html' ? reply : decodeReply(responseText);
  request.success?.call(request.scope, result as Reply | undefined, request);
}

/** A reply that could not be decrypted stays undefined, and isn't logged as faulty JSON text. */
const decodeReply = (text?: string): unknown => (text === undefined ? undefined : decode(text, readReply));
