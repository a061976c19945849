import type { MiddlewareHandler } from 'hono';
import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Params, PortalEnv } from './portal-env';

/** Stands at the end of every encrypted request: proof that both sides hold the same key. */
const marker = '&encrypted=true';

/** The key's first 16 bytes are also the initialisation vector. */
function cipherOf(keyText: string): [name: string, key: Buffer, vector: Buffer] {
  const key = Buffer.from(keyText, 'hex');
  return [`aes-${key.length * 8}-cbc`, key, key.subarray(0, 16)];
}

export function encrypt(text: string, key: string): string {
  const cipher = createCipheriv(...cipherOf(key));
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64');
}

function decrypt(data: string, key: string): Params | undefined {
  try {
    const decipher = createDecipheriv(...cipherOf(key));
    const text = decipher.update(data, 'hex', 'utf8') + decipher.final('utf8');
    return text.endsWith(marker) ? Object.fromEntries(new URLSearchParams(text.slice(0, -marker.length))) : undefined;
  } catch {
    return undefined;
  }
}

/** Reads a request's fields from its address and its body, and keeps the file of an upload apart. */
export const readFields: MiddlewareHandler<PortalEnv> = async (c, next) => {
  const body = c.req.method === 'POST' ? await c.req.parseBody() : {};
  const params: Params = { ...c.req.query() };
  for (const [name, value] of Object.entries(body)) {
    if (typeof value === 'string') params[name] = value;
    else c.set('file', value);
  }
  c.set('params', params);
  await next();
};

/** Only encrypted fields count, and every answer leaves encrypted. */
export const encryptedPayload: MiddlewareHandler<PortalEnv> = async (c, next) => {
  const { key } = c.var.session;
  const params = key && decrypt(c.var.params.data ?? '', key);
  if (!params) return c.json({ status: 'false', statuscode: 'DECRYPTION_ERROR', data: '' });
  c.set('params', params);
  await next();
  const { status } = c.res;
  const data = encrypt(await c.res.text(), key);
  c.res = new Response(JSON.stringify({ status: 'true', statuscode: String(status), data }), {
    status,
    headers: { 'content-type': 'application/json' },
  });
};
