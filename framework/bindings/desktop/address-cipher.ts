const toBytes = (text: string): Uint8Array<ArrayBuffer> => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0));
const toText = (bytes: ArrayBuffer): string => btoa(String.fromCharCode(...new Uint8Array(bytes)));

const digest = (text: string): Promise<ArrayBuffer> => crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));

/** Seals what stands in the address. The same text gives the same result, so that one state has one address. */
export class AddressCipher {
  private readonly key: Promise<CryptoKey>;

  constructor(private readonly password: string) {
    this.key = digest(password).then((key) => crypto.subtle.importKey('raw', key, 'AES-GCM', false, ['encrypt', 'decrypt']));
  }

  async encrypt(text: string): Promise<string> {
    const iv = (await digest(`${text}#${this.password}`)).slice(0, 12);
    const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await this.key, new TextEncoder().encode(text));
    return toText(iv) + toText(sealed);
  }

  async decrypt(text: string): Promise<string> {
    // Twelve bytes are sixteen letters.
    const [iv, sealed] = [toBytes(text.slice(0, 16)), toBytes(text.slice(16))];
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await this.key, sealed));
  }
}
