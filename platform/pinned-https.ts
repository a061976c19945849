import { registerPlugin } from '@capacitor/core';

export interface SecureRequest {
  method: 'GET' | 'POST';
  /** Host with its port. */
  host: string;
  path: string;
  headers?: Record<string, string>;
  body?: string;
  /** Milliseconds until the request is given up. */
  timeout?: number;
}
export interface SecureReply {
  status: number;
  body: string;
}

interface SecureRequests {
  /** Rejects when no reply arrives; with the code "UNTRUSTED" when the server's certificate has none of the fingerprints. */
  send(request: SecureRequest & { fingerprints: string[] }): Promise<SecureReply>;
}

/** A browser shows no certificates to pages: here its own check of them has to do. */
const browser: SecureRequests = {
  async send({ method, host, path, headers, body, timeout }) {
    const signal = AbortSignal.timeout(timeout!);
    const reply = await fetch(`${location.protocol}//${host}${path}`, { method, headers, body, signal, credentials: 'include' });
    return { status: reply.status, body: await reply.text() };
  },
};
const secureRequests = registerPlugin<SecureRequests>('PinnedHttps', { web: browser });

/** Talks only to a server whose certificate has one of the given fingerprints. */
export class PinnedHTTPS {
  constructor(private readonly fingerprints: string[]) {}

  /** Also gives up by itself: a client that never answers must not hold the page for good. */
  send({ timeout = 20_000, ...request }: SecureRequest): Promise<SecureReply> {
    const late = new Promise<never>((_, reject) => setTimeout(reject, timeout, new Error('No reply in time')));
    return Promise.race([secureRequests.send({ ...request, timeout, fingerprints: this.fingerprints }), late]);
  }
}
