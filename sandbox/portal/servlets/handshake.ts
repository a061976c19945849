import { encrypt } from '../payload';
import type { Servlet } from '../portal-env';
import type { KeyPair } from './public-key';

const keyLengths = /^([0-9a-f]{32}|[0-9a-f]{48}|[0-9a-f]{64})$/;

/** Takes the page's session key and proves that it could be read: the key, encrypted under itself. */
export const handshakeServlet =
  (keyPair: KeyPair): Servlet =>
  (c) => {
    let key: string;
    try {
      key = keyPair.decrypt(c.var.params.key ?? '');
    } catch {
      return c.json({}, 400);
    }
    if (!keyLengths.test(key)) return c.json({}, 400);
    c.var.session.key = key;
    return c.json({ key: encrypt(key, key) });
  };
