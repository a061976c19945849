import { createDecipheriv, pbkdf2Sync } from 'node:crypto';

const [randomLength, nonceLength, tagLength] = [16, 12, 16];

/**
 * Opens a password or an answer that the app encrypted under the login salt: Base64 text of random bytes, nonce, ciphertext, tag.
 * Nothing when it was encrypted under another salt.
 */
export function openSecret(sealed: string, salt: string): string | undefined {
  const bytes = Buffer.from(sealed, 'base64');
  const textStart = randomLength + nonceLength;
  if (bytes.length < textStart + tagLength) return undefined;
  const key = pbkdf2Sync(salt, bytes.subarray(0, randomLength), 1000, 32, 'sha256');
  const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(randomLength, textStart), { authTagLength: tagLength });
  decipher.setAuthTag(bytes.subarray(-tagLength));
  try {
    return decipher.update(bytes.subarray(textStart, -tagLength), undefined, 'utf8') + decipher.final('utf8');
  } catch {
    return undefined;
  }
}
