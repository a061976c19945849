/*
 * Plays the app's part in tests, from the key exchange and the login to requests, uploads and
 * forms. Each Phone holds the state of one session: cookie, salt and session key. All traffic runs
 * through send, which keeps the cookie up to date, while pack and unpack encrypt and decrypt as
 * soon as a key is set. A test may therefore call exchangeKeys first and use the other methods
 * unchanged, or leave it out and talk in plain text.
 */
import { constants, createCipheriv, createDecipheriv, createPublicKey, pbkdf2Sync, publicEncrypt, randomBytes } from 'node:crypto';
import { portal } from '.';
import { demoSecrets } from './data/companies';
import type { Params } from './portal-env';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- tests look into replies of every shape
type Reply = any;

/** The last two cookies: a login brings new ones. */
const cookiesOf = (response: Response) =>
  response.headers
    .getSetCookie()
    .slice(-2)
    .map((cookie) => cookie.split(';')[0])
    .join('; ');

/**
 * Defaults for ask and upload. In ask the caller's parameters are spread after them and win.
 */
const frameworkCodes = { PRODUCT_NAME: 'CUSER', INPUT_SUB_PRODUCT: 'CUSER', INPUT_FUNCTION_CODE: 'VSBLTY' };

/** A phone, as the bank sees it. Several may talk to one bank. */
export class Phone {
  /**
   * HTTP status of the latest reply, for tests to look at; 0 until something was sent.
   */
  status = 0;
  private cookie = '';
  private salt = '';
  /**
   * The session key as 32 hex digits. While it is empty, requests and replies stay plain.
   */
  private key = '';

  /**
   * Without an argument each phone gets a bank of its own, so tests don't see each other's
   * changes.
   */
  constructor(private readonly bank = portal()) {}

  /**
   * Shares the bank but starts without cookie, salt or key, so it is a separate session.
   */
  another = (): Phone => new Phone(this.bank);

  private async send(path: string, init: RequestInit = {}): Promise<string> {
    const response = await this.bank.request(path, { ...init, headers: { cookie: this.cookie } });
    // A reply that sets no cookies must not end the session, so the old ones stay.
    this.cookie = cookiesOf(response) || this.cookie;
    this.status = response.status;
    return response.text();
  }

  async post(servlet: string, params: Params): Promise<Reply> {
    const text = await this.send(`/${servlet}`, { method: 'POST', body: this.pack(params) });
    return this.unpack(text);
  }

  async watch(params: Params): Promise<Reply> {
    return this.unpack(await this.send(`/PushNotificationServlet?${this.pack(params)}`));
  }

  /** Sends a file with its parameters in the address. */
  async upload(name: string, content: string | Uint8Array<ArrayBuffer>): Promise<Reply> {
    // Only the parameters go through pack; the file itself travels as it is.
    const body = new FormData();
    body.append('file', new File([content], name));
    const params = { ...frameworkCodes, PAGE_CODE_TYPE: 'FILE_UPLOAD', INPUT_ACTION: 'FILE_ATTACH_ACTION' };
    return this.unpack(await this.send(`/ControllerServlet?${this.pack(params)}`, { method: 'POST', body }));
  }

  private pack(params: Params): URLSearchParams {
    const plain = new URLSearchParams(params);
    if (!this.key) return plain;
    const key = Buffer.from(this.key, 'hex');
    const cipher = createCipheriv('aes-128-cbc', key, key);
    // The whole query becomes one hex field with the marker inside it. For example, a=1 grows to
    // 18 bytes, is padded to 32 and sent as 64 digits.
    return new URLSearchParams({ data: cipher.update(`${plain}&encrypted=true`, 'utf8', 'hex') + cipher.final('hex') });
  }

  private unpack(text: string): Reply {
    // Not every reply is JSON. A plain string has no data member, so the next line returns it
    // untouched, as it does any reply that came unencrypted.
    const reply = text.startsWith('{') ? JSON.parse(text) : text;
    if (!this.key || !reply.data) return reply;
    const key = Buffer.from(this.key, 'hex');
    const decipher = createDecipheriv('aes-128-cbc', key, key);
    const plain = decipher.update(reply.data, 'base64', 'utf8') + decipher.final('utf8');
    return plain.startsWith('{') ? JSON.parse(plain) : plain;
  }

  /** Agrees on a session key. Answers whether the bank proved that it has it. */
  async exchangeKeys(): Promise<boolean> {
    const { n, e } = await this.post('GetPublicKey', { generateKeyPair: 'true' });
    const base64url = (hex: string) => Buffer.from(hex, 'hex').toString('base64url');
    // A JWK wants base64url, the bank sends hex. The hex needs an even number of digits, as
    // Buffer.from drops an odd last one: 010001 is right, 10001 would lose its final 1.
    const publicKey = createPublicKey({ key: { kty: 'RSA', n: base64url(n), e: base64url(e) }, format: 'jwk' });
    const key = randomBytes(16).toString('hex');
    // Seals the 32 hex characters as text, not the 16 bytes they stand for, so that the proof can
    // be compared with the same string.
    const sealed = publicEncrypt({ key: publicKey, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(key));
    const proof = await this.post('HandShakeServlet', { key: sealed.toString('hex') });
    // Set only after the handshake was sent; earlier, post would have encrypted it with a key the
    // bank doesn't have yet.
    this.key = key;
    // Wraps the proof like an encrypted reply so that unpack can open it. A reply without a key
    // gives false.
    return this.unpack(JSON.stringify({ data: proof.key })) === key;
  }

  async seal(secret: string): Promise<string> {
    // Fetched once per phone and then reused. A page without the salt makes the match null, and
    // the call throws.
    this.salt ||= /saltKey = "(\w+)"/.exec(await this.send('/PortalLoginServlet?transactionCode=generatesalt'))![1];
    const [random, nonce] = [randomBytes(16), randomBytes(12)];
    const cipher = createCipheriv('aes-256-gcm', pbkdf2Sync(this.salt, random, 1000, 32, 'sha256'), nonce);
    const sealed = Buffer.concat([cipher.update(secret, 'utf8'), cipher.final()]);
    // The receiver splits this by length: 16 bytes random, 12 nonce, the sealed text, 16 tag. A
    // secret of 8 bytes gives 52 in all.
    return Buffer.concat([random, nonce, sealed, cipher.getAuthTag()]).toString('base64url');
  }

  async login(userNo: string, password = demoSecrets.password): Promise<Reply> {
    // The second seal waits for the first and so finds the salt already there instead of asking
    // for another.
    const [authVal, securityQusAns0] = [await this.seal(password), await this.seal(demoSecrets.answer)];
    // The first step names only the user, since the reply brings the key of the question to
    // answer. If it fails, the caller gets that reply and no password is sent.
    const first = await this.post('PortalLoginServlet', { transactionCode: 'newlogn', userNo });
    if (first.success !== 'true') return first;
    const securityQus0 = first.SECURITY_QUESTIONS[0].rawKey;
    return this.post('PortalLoginServlet', { transactionCode: 'newlogn', authVal, securityQus0, securityQusAns0 });
  }

  /** A request to the controller, for the framework's own functions when nothing else is said. */
  ask = (INPUT_ACTION: string, params: Params = {}): Promise<Reply> =>
    this.post('ControllerServlet', { ...frameworkCodes, PAGE_CODE_TYPE: 'VDF_CODE', INPUT_ACTION, ...params });

  /** What the bank keeps of a listed transaction, under the names of its form. */
  detailsOf = async ({ TXN_REF_NUM }: Record<string, unknown>): Promise<Reply> =>
    (await this.ask('GET_TXN', { INPUT_REFERENCE_NO: String(TXN_REF_NUM) })).DETAIL;

  /** Sends one of the gallery's forms. */
  submit = (INPUT_FUNCTION_CODE: string, data: object, more: Params = {}): Promise<Reply> =>
    this.ask('SAVE_TXN', {
      PRODUCT_NAME: 'GALLERY',
      INPUT_PRODUCT: 'GALLERY',
      INPUT_SUB_PRODUCT: 'GALLERY',
      INPUT_FUNCTION_CODE,
      JSON_DATA: JSON.stringify(data),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
      ...more,
    });
}
