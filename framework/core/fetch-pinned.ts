/*
 * Splits an address into host and path, sends the request through the pinned client and wraps
 * status and body in a `Response`, so that callers can read it like the result of `fetch`.
 */
import { PinnedHTTPS, type SecureRequest } from '../../platform';
import { getLocation, pelmorHybridUtil } from './hybrid-config';

type Post = Pick<SecureRequest, 'headers' | 'body' | 'timeout'> & { method: string };

/** Like `fetch`, through the client that checks the server's certificate. */
export async function fetchPinned(url: string, post: Post): Promise<Response> {
  const { host = '', pathname = '', search = '' } = getLocation(url) ?? {};
  const https = new PinnedHTTPS(pelmorHybridUtil.getCertficateFingerprint());
  const { status, body } = await https.send({ ...post, method: post.method as SecureRequest['method'], host, path: pathname + search });
  return new Response(body, { status });
}
