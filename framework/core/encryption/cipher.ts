import { cbc } from '@noble/ciphers/aes.js';
import { bytesToHex, bytesToUtf8, hexToBytes, randomBytes, utf8ToBytes } from '@noble/ciphers/utils.js';

export { rsaEncrypt } from './rsa';

export const newKey = (bits: number): string => bytesToHex(randomBytes(bits / 8));

// The server starts every text from the key's own bytes, so both sides must.
function cipher(keyText: string) {
  const key = hexToBytes(keyText);
  return cbc(key, key.subarray(0, 16));
}

/** Hexadecimal ciphertext. */
export const clientEncrypt = (plainText: string, keyText: string): string => bytesToHex(cipher(keyText).encrypt(utf8ToBytes(plainText)));

export const clientDecrypt = (base64: string, keyText: string): string =>
  bytesToUtf8(cipher(keyText).decrypt(Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))));
