import { gcm } from '@noble/ciphers/aes.js';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';
import { pbkdf2 } from '@noble/hashes/pbkdf2.js';
import { sha256 } from '@noble/hashes/sha2.js';

/** Rounds of the key derivation. The salt is fresh for every page, so this need not slow down a weak phone. */
const rounds = 1000;

/**
 * Encrypts a secret for the bank under the login salt. The result is Base64 text in the URL alphabet without padding, so it goes into
 * a form field or an address as it is. It holds:
 * 16 random bytes | 12 bytes nonce | AES-GCM ciphertext | 16 bytes tag.
 * The key is PBKDF2-HMAC-SHA-256 with the salt's text (UTF-8) as password, the 16 random bytes as its salt and 1000 rounds.
 */
export function encryptJS(text: string, salt: string, keySize = '256'): string {
  if (!salt) throw new Error('No salt yet: await generateSalt() before encrypting.');
  const random = randomBytes(16);
  const nonce = randomBytes(12);
  const key = pbkdf2(sha256, utf8ToBytes(salt), random, { c: rounds, dkLen: Number(keySize) / 8 });
  const sealed = gcm(key, nonce).encrypt(utf8ToBytes(text));
  const text64 = btoa(String.fromCharCode(...concatBytes(random, nonce, sealed)));
  return text64.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}
