/*
 * Runs the real services against a played server, so each test sees the exact requests that go out
 * and decides every reply. A test calls a service, takes the request from `server`, answers it
 * with `flush` or `error`, and then looks at what the service delivered, stored or showed. Session
 * storage and the service settings are set afresh before each test, because the services share
 * them. After each test the server is asked whether a request was left over, so several tests
 * prove that something was not sent merely by not expecting it.
 */
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, type Observable } from 'rxjs';
import { environment } from '../environment';
import { toOptions } from '../forms/options';
import { Message, OCRInfoModel, UploadFileMethod } from '../models';
import { AboutYouService } from './about-you-service';
import { format } from './api-url';
import { ChangedForms } from './changed-forms';
import { CommonService } from './common-service';
import { DocumentSubmissionService } from './document-submission-service';
import { DropDownInformationService } from './drop-down-information-service';
import { EnvironmentVariableService } from './environment-variable-service';
import { httpResponseInterceptor } from './http-response-interceptor';
import { MessageService } from './message-service';
import { type Failure, NetworkService } from './network-service';
import { OtpService } from './otp-service';
import { TradeLicenseService } from './trade-license-service';

let server: HttpTestingController;
/**
 * `inject` is a static method that needs TestBed as its `this`, hence the binding. Each call asks
 * the current test's injector, so repeated calls for a root service give the same instance.
 */
const use = TestBed.inject.bind(TestBed);

// Storage has to be emptied before the first service is created, or a token or number from the
// last test could be read. The base URL and the application number set here are the "/api" and the
// "100002" in the expected addresses below.
beforeEach(() => {
  sessionStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(withInterceptors([httpResponseInterceptor])), provideHttpClientTesting(), provideTranslateService()],
  });
  server = use(HttpTestingController);
  use(EnvironmentVariableService).env = { BASE_API_URL: '/api' };
  use(AboutYouService).setAppRefNumber('100002');
});
// Fails the test when a request went out that it did not take with `expectOne` or `match`.
afterEach(() => server.verify());

/**
 * Flattens a form to "name=value" lines in the order in which they were appended, with a file
 * shown by its name. Order and repeated names therefore count in the comparisons.
 */
const fieldsOf = (form: FormData) => [...form].map(([name, value]) => `${name}=${value instanceof File ? value.name : value}`);
const file = (name: string) => new File(['x'], name);

// Only a number in braces is a place to fill, and it may repeat or have two digits: {10} takes the
// eleventh value, not the second followed by a 0. A place without a value, like {1} with one value
// given, stays as it stands.
test.each([
  ['a{0}b{1}', ['x'], 'axb{1}'],
  ['{0}{0}', ['x'], 'xx'],
  ['{documentType}{}{10}', [...'0123456789', 'eleventh'], '{documentType}{}eleventh'],
])('the template %s is filled', (template, values, filled) => expect(format(template, ...values)).toBe(filled));

describe('every request', () => {
  test('carries the token to the service, and to nobody else', async () => {
    use(CommonService).setAuthToken('secret');
    use(AboutYouService).getSummary('100002').subscribe();
    const sent = server.expectOne('/api/applications/100002/summary');
    expect(sent.request.headers.get('Authorization')).toBe('Bearer secret');
    sent.flush({});

    // The token is still set at this point, so the missing header shows that the settings file is
    // left out on purpose, not for want of a token.
    const settings = use(EnvironmentVariableService).loadEnvironmentVariable();
    const read = server.expectOne('assets/appSettings.json');
    expect(read.request.headers.has('Authorization')).toBe(false);
    read.flush({ BASE_API_URL: 'https://bank.example' });
    await settings;
    expect(use(EnvironmentVariableService).getAppSettings()).toEqual({ BASE_API_URL: 'https://bank.example' });
  });

  // The clock is played because the second attempt waits before it goes out. A reply with a status
  // is an answer and is not asked for again; only a request without any reply is repeated.
  test('that fails says what the server said; over a line that broke it goes out once more', async () => {
    vi.useFakeTimers();
    const failures: Failure[] = [];
    const ask = () =>
      use(AboutYouService)
        .getSummary('1')
        .subscribe({ error: (failure) => failures.push(failure) });
    ask();
    server.expectOne('/api/applications/1/summary').flush({ attemptsLeft: 2 }, { status: 403, statusText: 'Forbidden' });
    ask();
    server.expectOne('/api/applications/1/summary').error(new ProgressEvent('offline'));
    // The broken line has not been reported yet: the list still holds the 403 alone, with the
    // server's body under `error`.
    expect(failures).toMatchObject([{ status: 403, error: { attemptsLeft: 2 } }]);
    await vi.advanceTimersByTimeAsync(1000);
    // The second break ends it. The caller now gets status 0, and a third request would be caught
    // after the test.
    server.expectOne('/api/applications/1/summary').error(new ProgressEvent('offline'));
    expect(failures[1]).toMatchObject({ status: 0 });
    vi.useRealTimers();
  });
});

describe('with the certificate check on', () => {
  // `environment` is one object shared by the whole run, so the switch has to be turned back
  // afterwards, or later tests would go through the certificate check too.
  beforeEach(() => {
    environment.enableSSL = true;
    vi.stubGlobal('alert', vi.fn());
  });
  afterEach(() => {
    environment.enableSSL = false;
    vi.unstubAllGlobals();
  });
  const ask = () => firstValueFrom(use(AboutYouService).getSummary('1'));

  test('a request goes out to the server that was checked', async () => {
    use(EnvironmentVariableService).env = { BASE_API_URL: environment.baseUrl };
    const reply = ask();
    // The check runs asynchronously before the request is sent. `expectOne` throws until then, and
    // `waitFor` tries again.
    (await vi.waitFor(() => server.expectOne(`${environment.baseUrl}/applications/1/summary`))).flush({});
    expect(await reply).toEqual({});
  });

  // The "/api" of the common setup is not the checked address. The caller sees status 0, the same
  // as for a broken line, and the alert tells the applicant why.
  test('a request to any other server fails before it is sent', async () => {
    await expect(ask()).rejects.toMatchObject({ status: 0 });
    expect(alert).toHaveBeenCalledWith('CONNECTION_NOT_SECURE');
  });
});

describe('uploads', () => {
  // Each entry holds a call and the form lines it must produce. Lists of files are flattened in
  // order for storing, while reading takes one file per list, so "2" is missing there. The back of
  // a card, EIB, goes out under the document type EMIRATES_ID and differs by pageRef 2.
  const uploads: Record<string, [(network: NetworkService) => Observable<unknown>, string[]]> = {
    'all files of a document': [
      (network) =>
        network.uploadDocument(
          '/x',
          [
            [file('1'), file('2')],
            [file('3'), file('4')],
          ],
          'TL',
          'ref',
          '7',
        ),
      [
        'file=1',
        'file=2',
        'file=3',
        'file=4',
        'type=WEB',
        'base64string =',
        'docType=TL',
        'issuerAuth=7',
        'app_ref_no=ref',
        'mode=STORE',
        'pageRef=1',
      ],
    ],
    "a card's back as its second page": [
      (network) => network.uploadEmiratesId('/x', [file('back')], 'EIB', 'ref'),
      ['file=back', 'type=WEB', 'base64string =', 'docType=EMIRATES_ID', 'app_ref_no=ref', 'mode=STORE', 'pageRef=2'],
    ],
    'the first file of each list for reading': [
      (network) => network.uploadDocumentForOCR('/x', [[file('1'), file('2')], [file('3')]], 'ref'),
      ['file=1', 'file=3', 'docType=TL', 'app_ref_no=ref'],
    ],
  };
  test.each(Object.entries(uploads))('send %s', (_, [upload, fields]) => {
    upload(use(NetworkService)).subscribe();
    const { request } = server.expectOne('/api/x');
    expect(fieldsOf(request.body as FormData)).toEqual(fields);
    expect(request.headers.keys()).toEqual([]); // the browser writes the form's content type itself
  });
});

describe('documents', () => {
  type Call = (documents: DocumentSubmissionService) => Observable<unknown>;
  // The "&" in the name shows whether values are encoded: left bare, it would split the name into
  // two parameters.
  const corrected = { docType: 'PP', Name: 'A & B' };
  // The last two rows send the same record. For TRADE_LICENSE it is encoded once, giving
  // "A+%26+B"; for PP the finished query is encoded again as a whole, so "=" becomes %3D and the
  // %26 becomes %2526.
  test.each<[string, string, Call]>([
    ['GET', '/api/applications/r/documents/VISA', (documents) => documents.getDocumentsDetails('r', 'VISA')],
    ['GET', '/api/applications/r/documents/PP', (documents) => documents.getPassportDetails('r', 'PP')],
    ['GET', '/api/applications/r/documents/PP2', (documents) => documents.getPassportDetails('r', 'PP2')],
    ['GET', '/api/applications/r/documents/COMPANY_ADDRESS', (documents) => documents.getAddressPorrfDetails('r', 'COMPANY_ADDRESS')],
    ['DELETE', '/api/applications/r/documents/POA', (documents) => documents.deleteDocument('r', 'POA')],
    ['PUT', '/api/applications/r/documents/EIB', (documents) => documents.updateConfirmation('r', 'EIB', {})],
    ['GET', '/api/readings?docType=PP&Name=A+%26+B', (documents) => documents.sendOCRUpdatedDataforDB(corrected, 'TRADE_LICENSE')],
    ['GET', '/api/readings?docType%3DPP%26Name%3DA%2B%2526%2BB', (documents) => documents.sendOCRUpdatedDataforDB(corrected, 'PP')],
  ])('%s %s', (method, url, call) => {
    call(use(DocumentSubmissionService)).subscribe();
    expect(server.expectOne(url).request.method).toBe(method);
  });

  // The reply is flushed with bare objects where the screens expect lists, and with the number 1
  // where they compare with "1". `getStored` evens out both, so its callers handle one shape.
  test('are found where a list of one comes as its only record, and a "1" as a number', async () => {
    const file = { fileContent: 'data:image/png;base64,eA==', fileName: 'passport.png' };
    const stored = firstValueFrom(use(DocumentSubmissionService).getStored('r', 'PP'));
    server
      .expectOne('/api/applications/r/documents/PP')
      .flush({ corpcustdocdtls: { checkBoxEnabled: 1 }, ocrResp: { text: 'Name', value: 'Amira' }, documentdownload: file });
    expect(await stored).toEqual({
      corpcustdocdtls: { checkBoxEnabled: '1' },
      ocrResp: [{ text: 'Name', value: 'Amira' }],
      documentdownload: [file],
    });
  });

  test('that were scanned are corrected at once, whether or not a screen waits', () => {
    const documents = use(DocumentSubmissionService);
    documents.fileUploadMethod.set(UploadFileMethod.SCAN_METHOD);
    // Nobody subscribes here, unlike in the table above, so the request can only come from the
    // service itself. A text is taken as the query as it stands, with its blank escaped.
    documents.sendOCRUpdatedDataforDB('docType=PP&Name=Lina Haddad', 'PP');
    server.expectOne('/api/readings?docType=PP&Name=Lina%20Haddad');
  });

  test('in TIFF come back as a PNG file', async () => {
    // The promise subscribes at once, so the request is already waiting when the next statement
    // looks for it. The reply is base64 text: four characters, two of them padding, hold one byte,
    // hence the size 1.
    const converted = new Promise<File>((resolve) =>
      use(DocumentSubmissionService).convertTiffForPreview(file('scan.tiff')).subscribe(resolve),
    );
    server.expectOne('/api/pictures').flush('eA==');
    const { name, type, size } = await converted;
    expect({ name, type, size }).toEqual({ name: 'scan.png', type: 'image/png', size: 1 });
  });

  test('the licence reading takes its company from the reply’s own name for it', () => {
    // COMPANY_NAME in the reply is ignored and the field stays empty, while TLNO is taken over
    // under its own name. The cast lets the test pass a key that the model does not declare.
    expect(new OCRInfoModel({ COMPANY_NAME: 'x', TLNO: '7' } as object)).toMatchObject({ COMPANY_NAME: '', TLNO: '7' });
  });

  test('the registry’s record is empty until it arrives; a refusal of the registry is shown', () => {
    const documents = use(DocumentSubmissionService);
    // The record is handed out before the reply is there and filled later, so whoever holds it
    // sees "Cedar" without asking again.
    const record = documents.getNorBlocData('r');
    expect(record.value.Corp_Name).toBe('');
    server.expectOne('/api/applications/r/registry').flush({ ...record.value, Corp_Name: 'Cedar' });
    expect(record.value.Corp_Name).toBe('Cedar');

    // A 500 with a body that is not JSON leaves no message on show. The 409 after it carries a
    // StatusCode in its Response, and that one brings up the dialog.
    documents.getNorBlocData('r');
    server.expectOne('/api/applications/r/registry').flush('no JSON at all', { status: 500, statusText: 'Error' });
    expect(use(MessageService).message()).toBe(false);
    documents.getNorBlocData('r');
    server.expectOne('/api/applications/r/registry').flush({ Response: { StatusCode: '0900' } }, { status: 409, statusText: 'Conflict' });
    expect(use(MessageService).message()).toBe(Message.crmDialogMessage);
  });
});

describe('an accepted code', () => {
  // A named stage is used as it is, a numbered one is translated, as "4" to AOCHKLIST, and an
  // application without a summary starts at BASIC_DETAILS.
  test.each([
    [{ currentStage: 'ELIG' }, 'ELIG'],
    [{ currentStageSl: '4' }, 'AOCHKLIST'],
    [null, 'BASIC_DETAILS'],
  ])('opens the application: token, contact data, context and, by %j, the open step', async (corpcustsummary, step) => {
    const accepted = vi.fn();
    const otp = use(OtpService);
    otp.openOTP(accepted, { verificationChannel: 'MOBILE', verificationChannelId: '5••••••66' });
    // Waits for completion, not for a first value, because the token, the contact data and the
    // step are gathered by several requests in a row.
    const verified = new Promise<void>((complete) => otp.verify('1234').subscribe({ complete }));
    const signIn = await vi.waitFor(() => server.expectOne('/api/signin'));
    expect(signIn.request.body).toMatchObject({ appRefNo: '100002', otp: '1234' });
    signIn.flush({ token: 'new' });
    const details = { name: 'Amira', mobile: '504445566', email: 'a@b.example', context: 'ETB' };
    // No waiting is needed from here on: flushing the sign-in reply sends what follows before
    // `flush` returns.
    server.expectOne('/api/applications/100002/records/corpcustbasicdtls').flush({ corpcustbasicdtls: details });
    server.expectOne('/api/applications/100002/summary').flush({ corpcustsummary });
    await verified;

    expect(accepted).toHaveBeenCalledOnce();
    expect(otp.getOtpModelStatus()).toBe(false);
    expect(use(CommonService).getResumeBackUrl()).toBe(step);
    expect(sessionStorage.getItem('auth-token')).toBe('new');
    expect(sessionStorage.getItem('currentContext')).toBe('ETB');
    // Only the telephone number and the email are kept as form data. The name is left out, and the
    // context has a key of its own.
    expect(sessionStorage.getItem('about_you_form_data')).toBe('{"mobile":"504445566","email":"a@b.example"}');
  });
});

describe('the session', () => {
  test('keeps the phone and the token when a new application starts, and no token once the applicant leaves', () => {
    const common = use(CommonService);
    for (const key of ['device_id', 'currentPage', 'about_you_form_data', 'selectedTradeLicense']) sessionStorage.setItem(key, '3');
    sessionStorage.setItem('auth-token', 'kept');
    common.clearSession();
    // Compares the whole storage, so a key that should have been cleared fails the test as much as
    // one that was lost.
    expect({ ...sessionStorage }).toEqual({ device_id: '3', currentPage: '3', 'auth-token': 'kept' });
    expect(common.getCurrentPage()).toBe(3);
    expect(common.getAuthToken()).toBe('kept');
    common.signOut();
    // The token has to be put on the request before it is dropped. It is gone at once, although
    // this request is never answered.
    expect(server.expectOne('/api/signout').request.headers.get('Authorization')).toBe('Bearer kept');
    expect(common.getAuthToken()).toBe('');
  });

  test('opens no application but its own', () => {
    use(CommonService).setAuthToken('of 100002');
    // The token was given for 100002, so changing to another number drops it; otherwise requests
    // for 100003 would carry it.
    use(AboutYouService).setAppRefNumber('100003');
    expect(use(CommonService).getAuthToken()).toBe('');
  });
});

test('a telephone number that the service does not know finds no application, however it says so', async () => {
  // `firstValueFrom` subscribes at once, so the request can be answered before the rows are
  // awaited. Nothing at all becomes an empty list, and a bare record a list of one.
  const found = (answer: object | null) => {
    const rows = firstValueFrom(use(CommonService).getAppInfoMobile({ mobile: '507654321' }));
    server.expectOne('/api/applications?mobile=507654321').flush(answer);
    return rows;
  };
  expect(await found(null)).toEqual([]);
  expect(await found({ appRefNo: '100002' })).toEqual([{ appRefNo: '100002' }]);
});

describe('option lists', () => {
  const row = (lov: string, id: string) => ({ lov, id, text: id, textAr: 'نص', VALUE: id, ELABORATED_VALUE: id });

  test('come together, each to the list that its rows name', () => {
    const lists = use(DropDownInformationService);
    lists.callForkJoinMethod('QOVA_DIRECT_FORM');
    const requests = server.match(({ url }) => url.startsWith('/api/lists/'));
    // All replies but the first are in, yet the lists stay empty: they are published together once
    // the last has arrived. The last part of each address names the list, and the row repeats it
    // as `lov`.
    requests.slice(1).forEach((request) => request.flush({ Data: [row(request.request.url.split('/').at(-1)!, '1')] }));
    expect(lists.salutationLovList.value).toEqual([]);
    // The last reply fills the other lists. Its own row names a list that nobody keeps, so it is
    // left out and does no harm.
    requests[0].flush({ Data: [row('UNKNOWN', '1')] });
    expect(lists.salutationLovList.value).toMatchObject([{ id: '1' }]);
    expect(lists.getServiceTypeList.value).toEqual([]);
  });

  test('of countries may come under a name of their own', () => {
    const lists = use(DropDownInformationService);
    // Loads the form anew for each reply and gives the ids that result. The other lists get an
    // empty object, which counts as an arrived list without rows.
    const reply = (body: object) => {
      lists.callForkJoinMethod('ACC_OPEN_FORM');
      server.match(() => true).forEach((request) => request.flush(request.request.url.endsWith('COUNTRY') ? body : {}));
      return lists.countryLovList.value.map(({ id }) => id);
    };
    expect(reply({ country: null })).toEqual([]);
    // With `country` null the rows are looked for under Data, even one level deeper, and a null
    // among them is skipped. The empty list after it replaces AE, so nothing stays from an earlier
    // load.
    expect(reply({ country: null, Data: { Data: [null, row('COUNTRY', 'AE')] } })).toEqual(['AE']);
    expect(reply({ country: [] })).toEqual([]);
  });

  test('keep the bank’s own words where it has none in Arabic', () => {
    use(TranslateService).use('ar');
    const lists = use(DropDownInformationService);
    // These rows have no Arabic text and use other field names: countryCode becomes the value and
    // description the name.
    const countries = [{ lov: 'COUNTRY', countryCode: 'AE', description: 'Emirates' }];
    lists.callForkJoinMethod('ACC_OPEN_FORM');
    server.match(() => true).forEach((request) => request.flush({ Data: request.request.url.endsWith('COUNTRY') ? countries : [] }));
    expect(toOptions(lists.countryLovList.value)).toEqual([{ value: 'AE', name: 'Emirates' }]);
  });

  test('tell of a form whose lists did not all arrive', () => {
    const lists = use(DropDownInformationService);
    lists.callForkJoinMethod('KYC_INDIVIDUAL_FORM');
    // `match` takes all requests off the server's list, so those left unanswered do not fail the
    // check after the test. One failed list is enough to mark the form.
    server.match(() => true)[0].flush(null, { status: 404, statusText: 'Not found' });
    expect([lists.kycIndividualGetCall(), lists.kycIndividualLovError()]).toEqual([false, true]);
  });
});

test('after a break, files still go out under the authority that issued the licence', () => {
  const issuers: string[] = [];
  const load = () =>
    use(TradeLicenseService)
      .loadIssuer()
      .subscribe((issuer) => issuers.push(issuer));
  load();
  server.expectOne('/api/applications/100002/records/corpcustotherissuer').flush({ corpcustotherissuer: { issuingAuthority: '7' } });
  // The second load is answered from what the first one kept. A second request would be left over
  // and fail the test.
  load();
  expect(issuers).toEqual(['7', '7']);
});

// A missing record on reading just means that nothing was saved yet, so it comes as {}. On saving,
// the same 404 must reach the caller, or lost data would look saved.
test('a record that was not found is empty, but one that cannot be saved is not saved', () => {
  const replies: unknown[] = [];
  const url = '/applications/100002/records/corpcustaecb';
  for (const method of ['GET', 'PUT'] as const) {
    use(NetworkService)
      .call(url, method)
      .subscribe({ next: (reply) => replies.push(reply), error: ({ status }: Failure) => replies.push(status) });
    server.expectOne(`/api${url}`).flush(null, { status: 404, statusText: 'Not found' });
  }
  expect(replies).toEqual([{}, 404]);
});

test('when a corrected form is sent, those that follow from it have to be sent again, and only then', () => {
  const url = '/api/applications/100002/records/corpcustchangedforms';
  // The stored marks are read first and written after, as what is written depends on them. Both
  // requests share one address, so the method tells them apart.
  const send = (account: string) => {
    use(ChangedForms).remove('account').subscribe();
    server.expectOne({ url, method: 'GET' }).flush({ corpcustchangedforms: { account } });
    const marks = server.expectOne({ url, method: 'PUT' });
    marks.flush({});
    return marks.request.body.corpcustchangedforms;
  };
  // With the account marked "1", its mark goes to "0" and the forms that follow from it to "1".
  // Already at "0", it was not being corrected, and the others are left alone.
  expect(send('1')).toEqual({ account: '0', controller: '1', company: '1', person: '1', bureau: '1', indemnity: '1' });
  expect(send('0')).toEqual({ account: '0' });
});
