import { constants, generateKeyPairSync, privateDecrypt, type KeyObject } from 'node:crypto';
import type { Servlet } from '../portal-env';

const hex = (base64url: string) => Buffer.from(base64url, 'base64url').toString('hex');

/** The bank's pair of keys for session keys. Made when the first page asks: it takes a moment. */
export class KeyPair {
  private made?: { publicKey: KeyObject; privateKey: KeyObject };

  private get keys() {
    return (this.made ??= generateKeyPairSync('rsa', { modulusLength: 2048 }));
  }

  readonly servlet: Servlet = (c) => {
    const { n, e } = this.keys.publicKey.export({ format: 'jwk' });
    return c.json({ n: hex(n!), e: hex(e!) });
  };

  /** Undoes the padding itself: Node no longer does for this old scheme. */
  decrypt(hexadecimal: string): string {
    const { privateKey } = this.keys;
    const sealed = Buffer.from(hexadecimal.padStart(512, '0'), 'hex');
    const padded = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, sealed);
    return padded.subarray(padded.indexOf(0, 2) + 1).toString('utf8');
  }
}
