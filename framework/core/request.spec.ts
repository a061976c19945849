import { createCipheriv, createDecipheriv, constants, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { setBundles } from './bundles';
import { PLCR } from './component-registry';
import { VyrCryptProp, addEncryptionLayerToAjax, decryptResponseText } from './encryption';
import { initAjax, type RequestEnd, type RequestStart } from './load-mask';
import { systemPreferences } from './preferences';
import { ajax, type ControllerReply, type RawReply, type RequestOptions } from './request';
import { workspaceMetadata } from './workspaces';

let pinned = 'false';
vi.mock('./hybrid-config', async (original) => ({
  getLocation: (await original<typeof import('./hybrid-config')>()).getLocation,
  getDomainUrl: () => 'https://bank.test/vyr/',
  getControllerServlet: () => 'ControllerServlet',
  pelmorHybridUtil: {
    getHybridAjaxInd: () => pinned,
    getCertficateFingerprint: () => ['AA'],
    getServerIp: () => 'bank.test',
    getServerPath: () => '/vyr/',
  },
}));
const pinnedClient = vi.hoisted(() => vi.fn());
vi.mock('../../platform', () => ({
  PinnedHTTPS: class {
    constructor(private readonly fingerprints: string[]) {}

    async send({ method, host, path, body }: { method: string; host: string; path: string; body: string }) {
      pinnedClient(this.fingerprints, path);
      const reply = await fetch(`https://${host}${path}`, { method, body });
      return { status: reply.status, body: await reply.text() };
    }
  },
}));

type Answer = (body: string) => string | Promise<string>;
let servlets: Record<string, Answer>;
let asked: string[];

beforeEach(() => {
  asked = [];
  systemPreferences.setSystemPreferences({ HYBRID: 'true' });
  vi.stubGlobal('navigator', { userAgent: 'test' });
  vi.stubGlobal('fetch', async (url: string, { method, body }: RequestInit) => {
    const name = url.split('/').at(-1)!;
    asked.push(`${method} ${name}`);
    const answer = servlets[name];
    return answer ? new Response(await answer(String(body))) : new Response('{"ERR_MESS":"gone"}', { status: 404 });
  });
});

afterEach(() => {
  pinned = 'false';
  Object.assign(VyrCryptProp, { needEncryption: false, key: '' });
  vi.unstubAllGlobals();
});

interface Outcome {
  reply?: ControllerReply;
  failed?: RawReply;
  options: RequestOptions<ControllerReply>;
}
const send = (params: Record<string, unknown>) =>
  new Promise<Outcome>((resolve) => {
    ajax({ params, success: (reply, options) => resolve({ reply, options }), failure: (failed, options) => resolve({ failed, options }) });
  });

/** The bank's half of the handshake and of the envelope, with other people's ciphers. */
function encryptingServer(): { servlets: Record<string, Answer>; received: string[] } {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 1024 });
  const jwk = publicKey.export({ format: 'jwk' });
  const hex = (text = '') => Buffer.from(text, 'base64url').toString('hex');
  let key = Buffer.alloc(0);
  const encrypt = (text: string) => {
    const cipher = createCipheriv('aes-128-cbc', key, key);
    return cipher.update(text, 'utf8', 'base64') + cipher.final('base64');
  };
  const received: string[] = [];
  return {
    received,
    servlets: {
      GetPublicKey: () => JSON.stringify({ n: hex(jwk.n), e: hex(jwk.e) }),
      HandShakeServlet(body) {
        const sent = Buffer.from(new URLSearchParams(body).get('key')!, 'hex');
        const block = privateDecrypt({ key: privateKey, padding: constants.RSA_NO_PADDING }, sent);
        expect([...block.subarray(0, 2)]).toEqual([0, 2]);
        const text = block.subarray(block.indexOf(0, 2) + 1).toString();
        key = Buffer.from(text, 'hex');
        return JSON.stringify({ key: encrypt(text) });
      },
      ControllerServlet(body) {
        const decipher = createDecipheriv('aes-128-cbc', key, key);
        received.push(decipher.update(new URLSearchParams(body).get('data')!, 'hex', 'utf8') + decipher.final('utf8'));
        return JSON.stringify({ status: 'true', statuscode: '200', data: encrypt('{"response":{"value":"مرحبا"}}') });
      },
    },
  };
}

test.each(['false', 'true'])('the first requests share one handshake and travel encrypted (pinned: %s)', async (indicator) => {
  pinned = indicator;
  VyrCryptProp.needEncryption = true;
  const server = encryptingServer();
  servlets = server.servlets;

  const params = { INPUT_ACTION: 'SAVE_TXN', NOTE: 'a&b=c é' };
  const [first, second] = await Promise.all([send(params), send({ INPUT_ACTION: 'INIT' })]);

  expect(asked).toEqual(['POST GetPublicKey', 'POST HandShakeServlet', 'POST ControllerServlet', 'POST ControllerServlet']);
  expect(server.received).toEqual(['INPUT_ACTION=SAVE_TXN&NOTE=a%26b%3Dc+%C3%A9&encrypted=true', 'INPUT_ACTION=INIT&encrypted=true']);
  expect(first.reply).toEqual({ response: { value: 'مرحبا' } });
  expect(first.options.params).toBe(params);
  expect(second.reply).toEqual(first.reply);
  expect(pinnedClient.mock.calls).toEqual(
    pinned === 'true'
      ? [
          [['AA'], '/vyr/GetPublicKey'],
          [['AA'], '/vyr/HandShakeServlet'],
        ]
      : [],
  );
});

test.each([
  ['false', 'DECRYPTION_ERROR'],
  ['DECRYPTION_ERROR', '500'],
])('a request that the server could not read (%s, %s) is sent again under another key', async (status, statuscode) => {
  Object.assign(VyrCryptProp, { needEncryption: true, key: 'ab'.repeat(16) });
  const { ControllerServlet, ...handshake } = encryptingServer().servlets;
  servlets = {
    ...handshake,
    ControllerServlet: (body) =>
      VyrCryptProp.key === 'ab'.repeat(16) ? JSON.stringify({ status, statuscode, data: '' }) : ControllerServlet(body),
  };
  expect((await send({ INPUT_ACTION: 'SAVE_TXN' })).reply).toEqual({ response: { value: 'مرحبا' } });
});

test.each<[string, Record<string, Answer>]>([
  ['the server is gone', {}],
  ['the reply is no key', { GetPublicKey: () => 'busy' }],
  ['the server cannot prove that it has the key', { ...encryptingServer().servlets, HandShakeServlet: () => '{"key":"AAAA"}' }],
])('when %s, the request fails without leaving, and the next one tries again', async (_case, broken) => {
  VyrCryptProp.needEncryption = true;
  servlets = broken;
  const { reply, failed } = await send({ SECRET: '1' });
  expect([reply, failed?.status, failed?.responseText]).toEqual([undefined, 0, '']);
  expect(asked).not.toContain('POST ControllerServlet');

  servlets = encryptingServer().servlets;
  expect((await send({ SECRET: '1' })).reply).toBeDefined();
});

test('one indicator serves requests that overlap', async () => {
  const log: unknown[] = [];
  PLCR.registerCmp(
    { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'INIT' },
    class {
      constructor({ text, updateFlag = false }: RequestStart) {
        log.push([text, updateFlag]);
      }
    },
  );
  PLCR.registerCmp(
    { COMP_TYPE: 'GLOBAL_AJAX_LISTENERS', SEQUENCE: 'COMPLETE' },
    class {
      constructor({ params, forceHide }: RequestEnd) {
        log.push([params?.NAME, forceHide]);
      }
    },
  );
  const release: (() => void)[] = [];
  servlets = { ControllerServlet: () => new Promise((resolve) => release.push(() => resolve('no JSON'))) };

  const request = (NAME: string) => new Promise((resolve) => ajax({ params: { NAME }, text: `${NAME}…`, type: 'html', success: resolve }));
  const a = request('A');
  const b = request('B');
  expect(log).toEqual([
    ['A…', false],
    ['B…', false],
  ]);

  await vi.waitFor(() => expect(release).toHaveLength(2));
  release[0]();
  expect(await a).toMatchObject({ status: 200, responseText: 'no JSON' });
  release[1]();
  await b;
  await vi.waitFor(() =>
    expect(log.slice(2)).toEqual([
      ['B…', true],
      ['B', true],
    ]),
  );
});

test('a transaction that is taken back covers the workspace until the reply', async () => {
  const seen: string[] = [];
  workspaceMetadata.setWorkspaceComponent({ mask: (text: string) => seen.push(text), unmask: () => seen.push('free') });
  setBundles({ PELMOR: { LBL_TRAN_MGR_ROLLBACK: 'Undoing {0}', LBL_TRAN_MGR_TRANSACTION: 'the transaction' } });
  servlets = { ControllerServlet: () => '{}' };
  for (const params of [{ MESSAGE: '$& 5' }, {}]) {
    await new Promise<void>((resolve) => ajax({ ...initAjax, params, success: () => resolve() }));
  }
  expect(seen).toEqual(['Undoing $& 5', 'free', 'Undoing the transaction', 'free']);
});

test('a pinned request goes through the client that checks the certificate', async () => {
  servlets = { MetadataServlet: (body) => `got ${body}` };
  const url = 'https://bank.test/vyr/MetadataServlet';
  const reply = await new Promise((resolve) => ajax({ url, params: { A: 1 }, type: 'html', isPinned: true, success: resolve }));
  expect(reply).toMatchObject({ status: 200, responseText: 'got A=1' });
  expect(pinnedClient).toHaveBeenLastCalledWith(['AA'], '/vyr/MetadataServlet');
});

test('a bank may write amounts and references as numbers, and null where it has nothing: they are read as texts, and as missing', async () => {
  const account = '{"ACCOUNT": 12345678901234567891, "RATE": 0.1234567890123456, "NOTE": "\\"of: 12345678901234567891"}';
  servlets = {
    ControllerServlet: () => `{"ALL_RECORDS":[{"BALANCE":1250.5,"REFERENCE":7001,"IS_OWN":true,"ALIAS":null},null,${account}]}`,
  };
  const { reply } = await send({});
  expect(reply).toStrictEqual({
    ALL_RECORDS: [
      { BALANCE: '1250.5', REFERENCE: '7001', IS_OWN: true, ALIAS: undefined },
      null,
      { ACCOUNT: '12345678901234567891', RATE: '0.1234567890123456', NOTE: '"of: 12345678901234567891' },
    ],
  });
});

test('a refused request hands the error reply to the caller', async () => {
  servlets = {};
  const { failed } = await send({});
  expect(failed).toMatchObject({ status: 404, responseText: '{"ERR_MESS":"gone"}' });
});

const rows = '{"ROWS":[{"status":"RA","data":"x","statuscode":"1"}]}';
test.each([
  ['an object', { a: 1 }, '{"a":1}'],
  ['a reply that only mentions the words', rows, rows],
  ['a request that the server could not read', '{"status":"false","statuscode":"DECRYPTION_ERROR","data":""}', undefined],
  ['an answer under another key', '{"status":"true","statuscode":"200","data":"AAAA"}', undefined],
])('reads %s', async (_case, reply, text) => {
  Object.assign(VyrCryptProp, { needEncryption: true, key: '00'.repeat(16) });
  expect(await decryptResponseText(reply)).toBe(text);
});

test.each([
  ['in params.data', { params: { data: { A: 1 } } }, { params: { data: expect.any(String) } }],
  ['in params', { params: { A: 1 }, url: 'x' }, { url: 'x', data: { data: expect.any(String) } }],
  ['in the record itself', { A: 1 }, { data: { data: expect.any(String) } }],
])('a page-kit request with its parameters %s keeps none of them in the clear', async (_case, record, sent) => {
  Object.assign(VyrCryptProp, { needEncryption: true, key: '00'.repeat(16) });
  await addEncryptionLayerToAjax(record);
  expect(record).toEqual(sent);
});
