/*
 * Answers an app's requests about applications for an account, as one Hono app with two halves
 * under /api. The open half creates applications, sends codes and lets people sign in. The other
 * half first turns the bearer token into one application and puts it in the request's context,
 * where its handlers find it. Both halves work on the single Applications instance that
 * onboardingService creates, so a change made by one request is seen by the next.
 */
import { type Context, Hono } from 'hono';
import type { BasicDetails } from '../../onboarding/src/app/core/models/records';
import type { NewCustomer } from '../portal/new-customer';
import { type Application, Applications, refuse } from './applications';
import { codesPage } from './codes-page';
import { advance, customerOf, isStep, openAccount } from './customer-number';
import { correct, documentList, fromInventory, pngOf, store, storedDocument } from './documents';
import { carryOver, formOf, noteNewApplicant } from './forms';
import { Guesses } from './guesses';
import { listOf, textOf } from './lists';
import { readingsOf } from './readings';
import { seed } from './seeds';
import { summaryOf } from './stages';
import { standIns } from './stand-ins';

/**
 * The first middleware of openToApplicants sets this, so the handlers after it read
 * c.var.application without checking that it exists.
 */
type Env = { Variables: { application: Application } };
type Body = Record<string, unknown>;

/** What the onboarding service needs from the portal's servers. */
export interface OnlineBanking {
  isTaken(userId: string): boolean;
  /**
   * Called at the end of a save whenever customerOf yields a customer. Nothing here remembers
   * earlier calls.
   */
  welcome(customer: NewCustomer): void;
}

/** Stands in for the bank's onboarding service. Its applications live and die with it. */
export function onboardingService(banking: OnlineBanking): Hono {
  const applications = new Applications();
  seed(applications);
  const app = new Hono();
  app.get('/sandbox/codes', (c) => c.html(codesPage(applications)));
  app.get('/onboarding/assets/appSettings.json', (c) => c.json({ BASE_API_URL: '/api', READERS: 'stand-ins.js' }));
  // The first request waits for a Vite build; later ones share its promise, so changes to the
  // script show only after a restart.
  app.get('/onboarding/stand-ins.js', async (c) => c.body(await standIns(), 200, { 'content-type': 'text/javascript' }));
  // Must be mounted before the applicants' half: Hono runs handlers in the order of registration,
  // and that half's middleware asks for a token on every path under /api, sign-in included.
  app.route('/api', openToAll(applications));
  app.route('/api', openToApplicants(applications, banking));
  return app;
}

/** Requests that work before a code was accepted. None of them gives away who applies. */
function openToAll(applications: Applications): Hono {
  const api = new Hono();
  // One instance serves both /registrations and /signin, so whatever it keeps between attempts
  // counts for both.
  const guesses = new Guesses();
  api.get('/lists/:code', (c) => c.json(listOf(c.req.param('code'))));
  api.get('/minimum-balance', (c) => c.json({ amount: 25_000, currency: 'AED' }));
  api.get('/cases', (c) => c.json({})); // the bank's staff get a note
  api.get('/applications', (c) => c.json(applications.lookUp(c.req.query())));
  api.post('/applications', async (c) => {
    const { corpcustbasicdtls: details, draftKey } = await c.req.json<{ corpcustbasicdtls?: BasicDetails; draftKey?: string }>();
    // Empty strings are refused like missing ones. The next line relies on refuse not returning.
    if (!details?.mobile || !details.email) refuse(400, { message: 'Mobile number and e-mail address are needed' });
    const { reference, context } = applications.create(details!, draftKey);
    return c.json({ appRefNo: reference, context }, 201);
  });
  api.post('/applications/:reference/otp', async (c) => {
    const application = applications.find(c.req.param('reference'));
    const sent = applications.sendCode(application, (await c.req.json<Body>())['mode']);
    // Read only after sendCode, which has to leave a code on the application.
    const { value, to } = application.code!;
    // Printed only when the output is a terminal, so a log that is piped or written to a file
    // holds no codes.
    if (process.stdout.isTTY) console.log(`Code for application ${application.reference}, sent to ${to}: ${value}`);
    return c.json(sent);
  });
  api.post('/registrations', async (c) => {
    const { accountNumber, emiratesId } = await c.req.json<Body>();
    return c.json({ appRefNo: guesses.judge(c, () => applications.ofAccount(accountNumber, emiratesId)).reference });
  });
  api.post('/signin', async (c) => {
    const { appRefNo, otp, deviceId } = await c.req.json<Body>();
    // The lookup of the application is inside the callback, so an unknown reference passes through
    // judge just as a wrong code does.
    return c.json(guesses.judge(c, () => applications.signIn(applications.find(appRefNo), otp, deviceId)));
  });
  return api;
}

/** Everything else needs the token of a code that was accepted, and reaches only that code's application. */
function openToApplicants(applications: Applications, banking: OnlineBanking): Hono<Env> {
  const api = new Hono<Env>();
  api.use(async (c, next) => {
    c.set('application', applications.ofToken(c.req.header('authorization')?.replace('Bearer ', '')));
    await next();
  });
  // The token alone decides which application is used; the reference in the path merely has to
  // agree. Routes outside this pattern that receive a reference, in the query or a form, call
  // checkReference themselves.
  api.use('/applications/:reference/*', async (c, next) => {
    checkReference(c, c.req.param('reference'));
    await next();
  });

  api.post('/signout', (c) => {
    c.var.application.token = undefined;
    return c.json({});
  });
  api.get('/applications/:reference/summary', (c) => c.json(summaryOf(c.var.application)));
  api.get('/applications/:reference/document-list', (c) => c.json(documentList(c.var.application)));
  api.get('/applications/:reference/registry', (c) => c.json(registryRecord(c.var.application)));
  api.get('/applications/:reference/forms/:form', (c) => c.json(formOf(c.var.application)));
  addRecords(api, banking);
  addDocuments(api);
  addReadings(api);

  api.get('/applications/:reference/customer-number', (c) => c.json({ corpCustCif: c.var.application.records['corpCustCif'] }));
  api.put('/applications/:reference/customer-number', (c) => c.json(openAccount(c.var.application)));
  // Without a step this does the same as the PUT above. A known step goes to advance, an unknown
  // one gets a 404.
  api.get('/customer-number/:step?', (c) => {
    checkReference(c, c.req.query('appRefNo'));
    const step = c.req.param('step');
    if (!step) return c.json(openAccount(c.var.application));
    return isStep(step) ? c.json(advance(c.var.application, step)) : c.notFound();
  });
  api.post('/applications/:reference/user-id', async (c) => {
    const { corpuseriddedupe: asked } = await c.req.json<{ corpuseriddedupe?: { validationValue?: string } }>();
    return banking.isTaken(String(asked?.validationValue)) ? refuse(409, { message: 'This user ID is taken' }) : c.json({});
  });
  return api;
}

/**
 * The comparison is strict, so a reference that was left out (undefined or null) is refused too.
 */
const checkReference = (c: Context<Env>, reference: unknown) => {
  if (reference !== c.var.application.reference) refuse(403, { message: 'This is another application' });
};

/**
 * Any record of the application, by its name: the fields of an object are merged, a list is replaced. Saves may arrive in another order
 * than they were sent: each field keeps the value that was sent last.
 */
function addRecords(api: Hono<Env>, banking: OnlineBanking): void {
  const keep = (application: Application, sent: Body, order: number) => {
    // Checked before anything is written, so a refused save leaves no part of itself behind.
    if ('corpCustCif' in sent) refuse(403, { message: 'Only the bank gives out customer and account numbers' });
    const { records, saves } = application;
    // Also notes the order when it says yes, so ask once per place and only when about to write.
    // After order 5, a save with 3 is dropped, while another 5 still wins.
    const isNewest = (place: string) => {
      if (order < (saves.get(place) ?? 0)) return false;
      saves.set(place, order);
      return true;
    };
    // Taken before the loop. A shallow copy is enough, because the loop puts new objects in place
    // of the old records and does not change them.
    const before = { records: { ...records }, applicantId: application.applicantId };
    for (const [name, value] of Object.entries(sent)) {
      // Objects keep an order per member, other values one for the whole record. Say {a: 1, b: 1}
      // came with order 10 and {a: 2} with 12: a late {a: 0, c: 3} with 11 then gives {a: 2, b: 1,
      // c: 3}.
      const isObject = value && typeof value === 'object' && !Array.isArray(value);
      if (!isObject) records[name] = isNewest(name) ? value : records[name];
      else
        records[name] = {
          ...(records[name] as object),
          ...Object.fromEntries(Object.entries(value).filter(([member]) => isNewest(`${name}.${member}`))),
        };
    }
    noteNewApplicant(application, before.records);
    carryOver(application, before, Object.keys(sent));
    // Comes after the merge and carryOver, so the customer is made from the records as they now
    // stand.
    const customer = customerOf(application);
    if (customer) banking.welcome(customer);
  };
  api.get('/applications/:reference/records/:name', (c) => {
    const name = c.req.param('name');
    return c.json({ [name]: c.var.application.records[name] });
  });
  api.put('/applications/:reference/records/:name?', async (c) => {
    const sent = await c.req.json<Body>();
    const name = c.req.param('name');
    // With a name in the path, the body may be the bare record or wrapped in its name: {a: 1} and
    // {corpcustcrs: {a: 1}} save the same. Without one, each key of the body is a record. A save
    // without the header takes its time of arrival in milliseconds, which is compared with the
    // orders from headers.
    keep(c.var.application, name ? { [name]: sent[name] ?? sent } : sent, Number(c.req.header('save-order') ?? Date.now()));
    return c.json({});
  });
}

function addDocuments(api: Hono<Env>): void {
  const document = '/applications/:reference/documents/:type';
  api.get(document, (c) => c.json(storedDocument(c.var.application, c.req.param('type'))));
  api.put(document, async (c) => {
    const { corpcustdocdtls: details, ...plain } = await c.req.json<Body>();
    // Only changes the details of a document that is already stored; it never creates one.
    const stored = c.var.application.documents.get(c.req.param('type')) ?? refuse(404, { message: 'No such document' });
    // Details may come wrapped or bare. They are laid over the old ones, so members that were not
    // sent stay. Unlike records, the last to arrive wins.
    stored.corpcustdocdtls = { ...stored.corpcustdocdtls, ...(details ?? plain) };
    return c.json({});
  });
  api.delete(document, (c) => {
    const type = c.req.param('type');
    c.var.application.documents.delete(type);
    // EIB goes along with EMIRATES_ID, but deleting EIB leaves EMIRATES_ID in place.
    if (type === 'EMIRATES_ID') c.var.application.documents.delete('EIB');
    return c.json({});
  });
  api.post('/documents', async (c) => {
    const form = await c.req.formData();
    // The reference comes under either of two names, and is checked before store runs.
    checkReference(c, form.get('appRef') ?? form.get('app_ref_no'));
    return c.json(await store(c.var.application, form));
  });
  api.get('/inventory/:number', (c) => c.json(fromInventory(c.var.application, c.req.param('number'))));
  api.post('/pictures', async (c) => c.text(await pngOf((await c.req.formData()).get('file'))));
}

function addReadings(api: Hono<Env>): void {
  api.on(['GET', 'POST'], '/readings/trade-license', (c) =>
    c.json(readingsOf(c.var.application.records.corpcustbasicdtls)['TRADE_LICENSE']?.fields),
  );
  /** The phone names a picture after what it shows. */
  api.post('/readings', async (c) => {
    const file = (await c.req.formData()).get('file');
    // Drops just the last extension: PHOTO.jpg gives PHOTO. A type without readings falls back to
    // those of EMIRATES_ID below.
    const type = file instanceof File ? file.name.replace(/\.\w+$/, '') : '';
    const readings = readingsOf(c.var.application.records.corpcustbasicdtls);
    return c.json((readings[type] ?? readings['EMIRATES_ID'])?.fields ?? {});
  });
  /** Corrections come as parameters of the address. Those of identity documents are encoded twice. */
  api.get('/readings', (c) => {
    // Works on the raw query, since one encoded twice has no plain "=" left: docType%3DPP%26a%3D1
    // is first decoded to docType=PP&a=1, then parsed, which undoes the second encoding of the
    // values.
    const query = new URL(c.req.url).search.slice(1);
    const { docType, ...corrected } = Object.fromEntries(new URLSearchParams(query.includes('=') ? query : decodeURIComponent(query)));
    correct(c.var.application, docType, corrected);
    return c.json({});
  });
}

function registryRecord({ reference, records }: Application) {
  // The basic details must exist here. The licence record may be missing, or lack members: each
  // gap is filled with a fixed value, such as code 1 for the entity type, which textOf then turns
  // into text.
  const { companyName, tradeLicenseNumber } = records.corpcustbasicdtls;
  const licence = (records['corpcustotherissuer'] ?? {}) as Record<string, string | undefined>;
  return {
    referenceNum: reference,
    Corp_Name: companyName,
    Entity_Type: textOf('ENTITY_TYPE', licence['entityType'] ?? '1'),
    Incorporation_date: licence['issueDate'] ?? '12 Jan 2021',
    Expiry_Date: licence['expiryDate'] ?? '31 Dec 2030',
    Issuing_Authority: textOf('ISSUING_AUTHORITY', licence['issuingAuthority'] ?? '1'),
    TL: tradeLicenseNumber,
    ...{ MOAAOA: '', POA: '', BR: '', CR: '', LC: '', ID: '', TC: '', TD: '', NBCall: '1' },
  };
}
