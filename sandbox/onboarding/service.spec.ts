/*
 * Tests the onboarding service from outside, by requests that run in process without a network
 * port. Each test gets a new service with its two sample applications. `start` creates an
 * application and signs in to it by `signIn`, which reads the code from the sandbox's page and
 * leaves the session's token in a shared variable. `send` puts that token into each request, so
 * the latest sign-in decides for whom a test speaks.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as UTIF from 'utif2';
import { onboardingService } from './service';

/**
 * The number has nine digits and no country code. The name is a single word, so tests about first
 * and last names pass a longer one to `start`.
 */
const details = { name: 'Lina', mobile: '509998877', email: 'lina@example.com', companyName: 'Lina Trading', tradeLicenseNumber: 'CN-1' };
let service: ReturnType<typeof onboardingService>;
let token: string;
/**
 * Shared by all tests, unlike the service, so an expectation on it looks at the last call.
 */
const welcome = vi.fn();

beforeEach(() => {
  service = onboardingService({ isTaken: (userId) => userId === 'demo', welcome });
  // Without this, the first requests of a test would carry the session of the test before.
  token = '';
});

/**
 * Sends an object as JSON and a `FormData` as it is. A form gets no content type here, because the
 * runtime must add the boundary between its parts. The own headers come after `more` and win over
 * it.
 */
async function send(method: string, path: string, body?: object, more: Record<string, string> = {}) {
  const form = body instanceof FormData;
  const headers: Record<string, string> = {
    ...more,
    authorization: `Bearer ${token}`,
    ...(body && !form && { 'content-type': 'application/json' }),
  };
  const reply = await service.request(`/api${path}`, { method, headers, body: form ? body : JSON.stringify(body) });
  const text = await reply.text();
  // A reply that doesn't look like a JSON object or list stays text, such as the base64 of a
  // picture.
  return { status: reply.status, body: text.startsWith('{') || text.startsWith('[') ? JSON.parse(text) : text };
}

/** The code that the tester reads on the sandbox's page. */
async function codeFor(reference: string): Promise<string> {
  const page = await (await service.request('/sandbox/codes')).text();
  // `[^]*?` also crosses line breaks and takes as little as it can, so the match ends at the first
  // code after this reference. Without a match the test fails here with a TypeError.
  return new RegExp(`data-reference="${reference}"[^]*?<code>(\\d{4})`).exec(page)![1];
}

/**
 * The code must be requested first, as the page shows it only then. This replaces the token, so an
 * application opened earlier in the test is no longer the current one.
 */
async function signIn(reference: string) {
  await send('POST', `/applications/${reference}/otp`, { mode: 'SMS' });
  token = (await send('POST', '/signin', { appRefNo: reference, otp: await codeFor(reference) })).body.token;
}

/**
 * Also switches the session to the new application: a test that calls it twice goes on as the
 * second applicant.
 */
async function start(more: Partial<typeof details> = {}): Promise<string> {
  const { body } = await send('POST', '/applications', { corpcustbasicdtls: { ...details, ...more } });
  await signIn(body.appRefNo);
  return body.appRefNo;
}

/**
 * Field names are kept to the letter, even a space at the end, which one of the uploads below
 * relies on.
 */
const form = (fields: Record<string, string | File>) => {
  const form = new FormData();
  Object.entries(fields).forEach(([name, value]) => form.append(name, value));
  return form;
};

test('personal data stays hidden until a code was accepted, and then only its own application opens', async () => {
  const { body: found } = await send('GET', `/applications?mobile=504445566`);
  const [{ appRefNo }] = found;
  const { body: sent } = await send('POST', `/applications/${appRefNo}/otp`, { mode: 'email' });
  // Search result and reply to the code request are checked as one text, so neither may contain
  // the number, the address, the person or the company.
  expect(JSON.stringify([found, sent])).not.toMatch(/504445566|noura@|Noura|Palm/);
  // Nobody has signed in yet, hence 401. Below, a valid session that asks for another application
  // gets 403 instead.
  expect((await send('GET', `/applications/${appRefNo}/records/corpcustbasicdtls`)).status).toBe(401);

  await signIn(appRefNo);
  expect((await send('GET', `/applications/${appRefNo}/records/corpcustbasicdtls`)).body.corpcustbasicdtls.name).toBe('Noura Salem');
  expect((await send('GET', `/applications/${appRefNo}/summary`)).body.corpcustsummary.currentStage).toBe('ISSUING_AUTHORITY');
  expect((await send('GET', '/applications/100001/records/corpcustbasicdtls')).status).toBe(403);
});

// The draft key ties repeated submissions to one application. The same key returns the same
// reference and stores the corrected address, while another key makes a new application.
test('until a code has opened an application, its maker can correct it, and its mobile number doesn’t find it', async () => {
  const begin = async (more: object, draftKey?: string) =>
    (await send('POST', '/applications', { corpcustbasicdtls: { ...details, ...more }, draftKey })).body;
  const found = async () => (await send('GET', `/applications?mobile=${details.mobile}`)).body;
  const { appRefNo } = await begin({ email: 'lian@example.com' }, 'own');
  expect((await begin({}, 'own')).appRefNo).toBe(appRefNo);
  expect((await begin({ name: 'Stranger' }, 'guessed')).appRefNo).not.toBe(appRefNo);
  await signIn(appRefNo); // the answer gets lost
  expect((await begin({}, 'own')).appRefNo).toBe(appRefNo);
  // A code was accepted, but then the maker sent the details again, and the number finds nothing
  // until the next sign-in.
  expect(await found()).toEqual([]);

  await signIn(appRefNo);
  expect(await found()).toMatchObject([{ appRefNo }]);
  expect((await send('GET', `/applications/${appRefNo}/records/corpcustbasicdtls`)).body.corpcustbasicdtls.email).toBe(details.email);
  // By now the session has been used to read a record. From here on the key no longer reaches this
  // application and makes another one.
  expect((await begin({ name: 'Late' }, 'own')).appRefNo).not.toBe(appRefNo);
});

// The masked part keeps its length. Eleven characters show the first and the last two around eight
// dots, four show just the first, and two show none.
test.each([
  ['lina.haddad@example.com', 'l••••••••ad@example.com'],
  ['lina@example.com', 'l•••@example.com'],
  ['li@example.com', '••@example.com'],
])('a code for %s goes to %s', async (email, masked) => {
  const { appRefNo } = (await send('POST', '/applications', { corpcustbasicdtls: { ...details, email } })).body;
  expect((await send('POST', `/applications/${appRefNo}/otp`, { mode: 'email' })).body.email).toBe(masked);
});

// The limit is ten wrong codes. Nine go to nine different applications, so none of these comes
// near its own limit of three. The right code for `own` doesn't clear the count, the tenth wrong
// one is still judged with 403, and the next gets 429 before anything is compared. Requests
// without a socket have no remote address and so count as one client.
test('a client that guesses codes of many applications is stopped, also with a right code in between', async () => {
  // Codes are four digits, so this text can't be right by chance.
  const guess = async (appRefNo: string) => (await send('POST', '/signin', { appRefNo, otp: 'none' })).status;
  const own = await start();
  for (let tried = 0; tried < 9; tried++) expect(await guess(await start())).toBe(403);
  await signIn(own);
  expect([await guess(own), await guess(await start())]).toEqual([403, 429]);
});

test('three wrong codes close an application for a while, also for new codes', async () => {
  // Replaces just `Date`: real timers keep running, in case a request waits for one.
  vi.useFakeTimers({ toFake: ['Date'] });
  const guess = async () => (await send('POST', '/signin', { appRefNo: '100002', otp: 'none' })).body.attemptsLeft;
  await send('POST', '/applications/100002/otp', { mode: 'SMS' });
  expect([await guess(), await guess()]).toEqual([2, 1]);
  // A fresh code doesn't restore the attempts: the next wrong one brings the count from 1 to 0,
  // and then even the request for a code is refused.
  await send('POST', '/applications/100002/otp', { mode: 'SMS' });
  expect(await guess()).toBe(0);
  expect((await send('POST', '/applications/100002/otp', { mode: 'SMS' })).status).toBe(429);

  // Past the pause, a new code can be requested and opens the application again.
  vi.advanceTimersByTime(16 * 60_000);
  await signIn('100002');
  expect(token).toBeTruthy();
  vi.useRealTimers();
});

test('any record is kept: fields are merged, lists replaced, and the stage follows', async () => {
  const reference = await start();
  const record = `/applications/${reference}/records`;
  await send('PUT', `${record}/corpcustcontactdtls`, { corpcustcontactdtls: { city: '2', area: 'Deira' } });
  // Sends the area alone. The city from the first save must survive, whereas the list saved below
  // loses both A and B to C.
  await send('PUT', `${record}/corpcustcontactdtls`, { corpcustcontactdtls: { area: 'Marina' } });
  await send('PUT', `${record}/corpcustkycentmgmt`, { corpcustkycentmgmt: [{ name: 'A' }, { name: 'B' }] });
  await send('PUT', `${record}/corpcustkycentmgmt`, { corpcustkycentmgmt: [{ name: 'C' }] });

  const { body } = await send('GET', `/applications/${reference}/forms/SMF_CREATE_ACC_OPEN`);
  // The form gives contact details under the bank's column names, CITY and AREANAME, and passes
  // the list on as it was saved.
  expect(body).toMatchObject({ corpcustcontactdtls: { CITY: '2', AREANAME: 'Marina' }, corpcustkycentmgmt: [{ name: 'C' }] });
  await send('PUT', `${record}/updatestage`, { updatestage: { currentStage: 'OTHER_DOCS' } });
  expect((await send('GET', `/applications/${reference}/summary`)).body.corpcustsummary.currentStage).toBe('OTHER_DOCS');
});

// The order counts for each field, not for the whole record. Save 1 arrives after save 2, so its
// `banking` is dropped, but its `basic` is kept because no newer save has set that field.
test('a save that arrives late replaces no newer one', async () => {
  const record = `/applications/${await start()}/records/corpcustkycentform`;
  const save = (order: number, corpcustkycentform: object) => send('PUT', record, { corpcustkycentform }, { 'save-order': `${order}` });
  await save(2, { banking: 'new' });
  await save(1, { banking: 'old', basic: 'only here' });
  expect((await send('GET', record)).body.corpcustkycentform).toEqual({ banking: 'new', basic: 'only here' });
});

test('a corrected name or number reaches the records that have the old one', async () => {
  const records = `/applications/${await start({ name: 'Lina Hadad' })}/records`;
  // Holds the old values in several shapes: a company's name, a split name, a whole name inside a
  // list and a number. The empty city checks that an empty text isn't taken for an old value.
  await send('PUT', records, {
    corpcustcrs: { legalName: 'Lina Trading', city: '' },
    form: [{ firstName: 'Lina', lastName: 'Hadad' }, 'Lina Hadad'],
    corpcustcontactdtls: { mobile: details.mobile },
  });
  // The address stays the same. If name, number and address all changed at once, this would count
  // as a new applicant, and the old number would stay in the contact details.
  await send('PUT', `${records}/corpcustbasicdtls`, {
    corpcustbasicdtls: { name: 'Lina Haddad', companyName: 'Lina LLC', mobile: '551112222' },
  });
  expect((await send('GET', `${records}/corpcustcrs`)).body.corpcustcrs).toEqual({ legalName: 'Lina LLC', city: '' });
  expect((await send('GET', `${records}/corpcustcontactdtls`)).body.corpcustcontactdtls.mobile).toBe('551112222');
  expect((await send('GET', `${records}/form`)).body.form).toEqual([{ firstName: 'Lina', lastName: 'Haddad' }, 'Lina Haddad']);
  const signatory = (full_name: string) => ({ corpcustsignatories: { persons: [{ id: 'karim', full_name }] } });
  // The form holds the signatory's name in two parts, so the correction must compare both with the
  // old full name, split at its first space.
  await send('PUT', records, { ...signatory('Karim Asis'), corpcustkycindform: { karim: { firstName: 'Karim', lastName: 'Asis' } } });
  await send('PUT', records, signatory('Karim Aziz'));
  const { karim } = (await send('GET', `${records}/corpcustkycindform`)).body.corpcustkycindform;
  expect(karim).toEqual({ firstName: 'Karim', lastName: 'Aziz' });
  await send('PUT', records, { corpcustotherissuer: { entityName: 'Lina LLC' } });
  // Before this save, both the company's name and the licence's name are Lina LLC. Only the latter
  // changes, so the tax record must follow the licence and not stop at the equal but unchanged
  // company name.
  await send('PUT', records, { corpcustotherissuer: { entityName: 'Lina Trading LLC' } });
  expect((await send('GET', `${records}/corpcustcrs`)).body.corpcustcrs.legalName).toBe('Lina Trading LLC');
});

test('a new applicant doesn’t take over the earlier one’s signature and answers', async () => {
  const records = `/applications/${await start({ name: 'Lina Haddad' })}/records`;
  const given = {
    corpcustaecb: { authsignatoryName: 'Lina Haddad' },
    corpcustindemnity: { authorizedPerson: 'Lina Haddad', mobileNumber: details.mobile },
    corpcustkycindform: { applicant: { firstName: 'Lina' } },
  };
  await send('PUT', records, given);
  // All three differ from before, which makes this another person. The company isn't mentioned and
  // stays.
  const corpcustbasicdtls = { name: 'Karim Aziz', mobile: '551112222', email: 'karim@lina.example' };
  await send('PUT', records, { corpcustbasicdtls });
  const { body } = await send('GET', `${records.replace('records', 'forms')}/any`);
  expect(body).toMatchObject({ ...given, persons: [{ NAME: 'Karim Aziz' }] });
  // The earlier person's answers are stored under `applicant`, so the new one needs a different id
  // to be kept apart from them.
  expect(body.persons[0].ID).not.toBe('applicant');
});

// The old licence name is also the applicant's name, so a text equal to it is left alone wherever
// it stands. Otherwise the person would become Lina Haddad Trading.
test('renaming a company with its owner’s name doesn’t rename the owner', async () => {
  const records = `/applications/${await start({ name: 'Lina Haddad', companyName: 'Lina Haddad' })}/records`;
  await send('PUT', records, { corpcustotherissuer: { entityName: 'Lina Haddad' } });
  await send('PUT', records, { corpcustotherissuer: { entityName: 'Lina Haddad Trading' } });
  expect((await send('GET', `${records}/corpcustbasicdtls`)).body.corpcustbasicdtls.name).toBe('Lina Haddad');
});

test('a session ends when the applicant leaves, or asks nothing for a while', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const summary = `/applications/${await start()}/summary`;
  const isOpen = async () => (await send('GET', summary)).status === 200;
  vi.advanceTimersByTime(14 * 60_000);
  expect(await isOpen()).toBe(true);
  // The request after 14 minutes started the period anew, so 15 more without any are needed to end
  // the session.
  vi.advanceTimersByTime(15 * 60_000);
  expect(await isOpen()).toBe(false);
  // The earlier session has run out, so signing out needs a new one to end.
  await signIn('100003');
  await send('POST', '/signout');
  expect(await isOpen()).toBe(false);
  vi.useRealTimers();
});

test('a document is stored, read, confirmed and deleted, in whichever form it arrives', async () => {
  const appRef = await start();
  // The content is the single byte `x`, which is `eA==` in base64, as expected in the download
  // below.
  const file = (name: string, type = 'image/png') => new File(['x'], name, { type });
  const document = (type: string) => send('GET', `/applications/${appRef}/documents/${type}`);
  expect((await document('PP')).body.ResponseMessage).toBe('No Data Found');

  await send('POST', '/documents', form({ appRef, documentType: 'PP', documentExtension: 'png', document: file('pass.png') }));
  await send('PUT', `/applications/${appRef}/documents/PP`, { corpcustdocdtls: { checkBoxEnabled: '1' } });
  // The query is encoded as a whole, so `=` and `&` arrive escaped and the server has to take the
  // pairs out of one text. The name given here then shows up among the rows read from the
  // passport.
  await send('GET', `/readings?${encodeURIComponent('docType=PP&Name=Lina')}`);
  const { body } = await document('PP');
  expect(body.documentdownload[0]).toMatchObject({ fileName: 'pass.png', fileContent: 'data:image/png;base64,eA==' });
  expect(body.corpcustdocdtls.checkBoxEnabled).toBe('1');
  expect(body.ocrResp).toContainEqual({ text: 'Name', value: 'Lina' });

  await send(
    'POST',
    '/documents',
    form({ appRef, documentType: 'EMIRATES_ID', frontImage: file('front.png'), backImage: file('back.png') }),
  );
  expect((await document('EMIRATES_ID')).body.documentdownload.map((side: { fileName: string }) => side.fileName)).toEqual([
    'front.png',
    'back.png',
  ]);
  // This upload names its fields differently, one with a space at its end, and brings the picture
  // as base64 text instead of a file.
  await send('POST', '/documents', form({ app_ref_no: appRef, docType: 'SIGNATURE', 'base64string ': 'eA==' }));
  expect((await document('SIGNATURE')).body.documentdownload).toHaveLength(1);

  const refused = await send('POST', '/documents', form({ appRef, documentType: 'POA', document: file('refused.pdf', 'application/pdf') }));
  expect(refused.body.message.toLowerCase()).toBe('cannot upload: business reason');
  await send('DELETE', `/applications/${appRef}/documents/PP`);
  expect((await document('PP')).body.ResponseMessage).toBe('No Data Found');
});

test('a TIFF comes back as the same picture in PNG', async () => {
  await start();
  // Two opaque pixels, red and green, in a picture 2 wide and 1 high.
  const tiff = UTIF.encodeImage(new Uint8Array([255, 0, 0, 255, 0, 255, 0, 255]), 2, 1);
  const { body } = await send('POST', '/pictures', form({ file: new File([tiff], 'scan.tiff', { type: 'image/tiff' }) }));
  const png = Buffer.from(body, 'base64');
  expect(png.subarray(1, 4).toString()).toBe('PNG');
  // In a PNG the width starts at byte 16 and the height at byte 20, both as big-endian numbers of
  // four bytes.
  expect([png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([2, 1]);
  // The file name alone doesn't make it a picture: content that can't be decoded gets 415.
  expect((await send('POST', '/pictures', form({ file: new File(['no picture'], 'scan.tiff') }))).status).toBe(415);
});

// Goes through the steps in order and checks before each what is still missing: first the
// documents, then their confirmation, then the forms. Only after that do all three steps succeed.
test('an account needs a customer number, which needs checked documents, forms and the name screening', async () => {
  const reference = await start();
  const step = (name: string) => send('GET', `/customer-number/${name}?appRefNo=${reference}`);
  expect((await step('account')).status).toBe(409);
  await step('name-screening');
  const { missingDocuments } = (await step('customer')).body;
  expect(missingDocuments).toContain('PP');
  for (const documentType of missingDocuments) {
    await send('POST', '/documents', form({ appRef: reference, documentType, document: new File(['x'], 'x.png', { type: 'image/png' }) }));
  }
  expect((await step('customer')).body.missingDocuments, 'nobody has checked them').toEqual(missingDocuments);
  for (const type of missingDocuments) await send('PUT', `/applications/${reference}/documents/${type}`, { checkBoxEnabled: '1' });
  expect((await step('customer')).body.missingForm).toBe('TRADE_FORM');
  const forms = { corpcustotherissuer: { pidNumber: 'CN-1' }, corpcustkycindotherinfo: { applicant: {} } };
  const others = ['corpcustcrs', 'crscontrolpersoninfo', 'corpcustkycentsectionb', 'corpcustaecb', 'corpcustindemnity'];
  // Empty records are enough here, since the step asks whether a form was saved.
  await send('PUT', `/applications/${reference}/records`, { ...forms, ...Object.fromEntries(others.map((name) => [name, {}])) });
  const attorney = (authSignName: string) =>
    send('PUT', `/applications/${reference}/records`, { corpcustkycentauthsign: { authSignName } });
  // A name that belongs to no person of the application leaves the entity's form incomplete, while
  // an empty name means that nobody was appointed.
  await attorney('Somebody who left');
  expect((await step('customer')).body.missingForm).toBe('KYC_ENTITY');
  await attorney('');
  for (const name of ['name-screening', 'customer', 'account']) expect((await step(name)).status).toBe(200);
  const number = `/applications/${reference}/customer-number`;
  expect((await send('GET', number)).body.corpCustCif.accountNumber).toMatch(/^\d{12}$/);
  const chosen = { accountCurrency: 'USD', accountType: 'SAV' };
  await send('PUT', `/applications/${reference}/records`, {
    corpcustaccinfo: chosen,
    corpcustibbasic: { USERID: 'lina', SIGNATURE: 'Lina' },
  });
  // The currency is passed on as chosen, and `saves` is true for the account type SAV.
  expect(welcome, 'the portal shows the account that was asked for').toHaveBeenLastCalledWith(
    expect.objectContaining({ currency: 'USD', saves: true }),
  );
  // An applicant who could claim somebody else's account would be found by it in place of its owner.
  const claimed = { corpCustCif: { accountNumber: '101000010001' } };
  expect((await send('PUT', `/applications/${reference}/records`, claimed)).status).toBe(403);
  const another = await start();
  // `JSON.parse` makes `__proto__` an ordinary property, which an object literal would take as the
  // prototype. The number must not come in by inheritance either.
  await send('PUT', `/applications/${another}/records/__proto__`, JSON.parse(`{ "__proto__": ${JSON.stringify(claimed)} }`));
  expect((await send('GET', `/applications/${another}/customer-number`)).body.corpCustCif).toBeUndefined();

  const blocked = await start({ companyName: 'Blocked Ltd' });
  expect((await send('PUT', `/applications/${blocked}/customer-number`, {})).status).toBe(403);
  // After the refusal, the search shows the application with a status of its own and no stage to
  // resume.
  expect((await send('GET', `/applications?app_ref_num=${blocked}`)).body[0]).toMatchObject({ STATUS: 'CRMEX', STAGE_ID: '' });
});

test('the controlling person is the one in the tax answers, without what another person has certified', async () => {
  const reference = await start({ name: 'Lina Aziz' });
  const tell = (records: object) => send('PUT', `/applications/${reference}/records`, records);
  const controller = async () => (await send('GET', `/applications/${reference}/forms/any`)).body.crscontrolpersoninfo;
  // The same name as the applicant's, so what was certified is added to the controlling person.
  await tell({ crscontrolpersoninfo: { firstName: 'Lina', lastName: 'Aziz', placeOfBirth: 'Beirut' } });
  expect(await controller()).toMatchObject({ placeOfBirth: 'Beirut' });
  await tell({ corpcustcrs: { controlPersonName: 'Khalid Omar' } });
  // `toEqual` allows no further fields: the applicant's birth date and home are gone, and so is
  // the place of birth that Lina Aziz certified.
  expect(await controller()).toEqual({ firstName: 'Khalid', lastName: 'Omar' });
});
