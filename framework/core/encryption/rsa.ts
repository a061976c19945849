import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js';

/** Both as hexadecimal text: modulus and public exponent. */
export interface PublicKey {
  n: string;
  e: string;
}

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (let left = exponent, square = base % modulus; left > 0n; left >>= 1n, square = (square * square) % modulus) {
    if (left & 1n) result = (result * square) % modulus;
  }
  return result;
}

/** The filling must not hold a zero byte: the first one ends it. */
function randomFilling(length: number): Uint8Array {
  const filling = new Uint8Array(length);
  for (let at = 0; at < length;) {
    crypto.getRandomValues(filling.subarray(at, at + 1));
    if (filling[at]) at++;
  }
  return filling;
}

/** PKCS #1 v1.5, the padding that the server expects and browsers don't offer. Hexadecimal ciphertext as long as the modulus. */
export function rsaEncrypt(text: string, { n, e }: PublicKey): string {
  const modulus = BigInt(`0x${n}`);
  const size = Math.ceil(modulus.toString(16).length / 2);
  const message = utf8ToBytes(text);
  const fillingSize = size - message.length - 3;
  if (fillingSize < 8) throw new Error('The public key is too short for this text.');

  const block = Uint8Array.from([0, 2, ...randomFilling(fillingSize), 0, ...message]);
  const encrypted = power(BigInt(`0x${bytesToHex(block)}`), BigInt(`0x${e}`), modulus);
  return encrypted.toString(16).padStart(size * 2, '0');
}
