/*
 * Assembles the bank's server as a Hono app. Hono runs handlers in the order of their
 * registration, so that order decides what a request must pass: public files come first, then the
 * session and its fields, then the login check, then papers and downloads, and last the servlets
 * behind the optional encryption and the updating of the books. The handlers that need the books
 * are given the same ledger, so what one servlet changes the next one sees.
 */
import { Hono, type MiddlewareHandler } from 'hono';
import { describeTransactions } from './about';
import { loanReport } from './activity/inquiry';
import { settleDeposits } from './investments/deposits';
import { keepOrdersTrue } from './investments/orders-now';
import { openLedger, type Ledger } from './ledger';
import { runSweeps } from './liquidity/sweeps';
import { meddling, type Meddle } from './meddle';
import { alertReport } from './messages/report';
import { sentMessages } from './messages/sent';
import { encryptedPayload, readFields } from './payload';
import { reply, type PortalEnv } from './portal-env';
import { refuse } from './refusals';
import { helpServlet, printScript, signScript, windowServlet } from './servlets/bank-pages';
import { controllerServlet } from './servlets/controller';
import { documentServlet, paperTemplates } from './servlets/documents';
import { exportServlet } from './servlets/export';
import { handshakeServlet } from './servlets/handshake';
import { imageServlet } from './servlets/images';
import { loginServlet, openServlet } from './servlets/login';
import { metadataServlet } from './servlets/metadata';
import { KeyPair } from './servlets/public-key';
import { downloadServlet, paymentPage, transactionPage } from './servlets/papers';
import { reportServlet } from './servlets/report';
import { accountPage, listedStatements } from './servlets/statements';
import { termsServlet } from './servlets/terms';
import { storePicture, userPicture } from './servlets/user-picture';
import { watchServlet } from './servlets/watch';
import { Sessions } from './sessions';
import { rateServlet } from './tools';
import { sampleFiles } from './uploads/samples';

export interface PortalOptions {
  /** Parameters and answers travel encrypted, and nothing else is accepted. */
  payloadEncryption?: boolean;
  /** Lets a test come between the bank and its answers. */
  meddle?: Meddle;
  /** The books of a test, which looks into them afterwards. */
  ledger?: Ledger;
}

/** Refuses without encryption: when a session has ended, its key may be gone, too. */
const needsLogin: MiddlewareHandler<PortalEnv> = async (c, next) => {
  const { session } = c.var;
  // A user who was disabled since the login is logged out, also on the watch. The session stays: another user may log in with it.
  for (const login of ['user', 'watchUser'] as const) if (session[login]?.isDisabled) session[login] = undefined;
  // Read after the loop, so a disabled user is already undefined here.
  const { user, watchUser } = session;
  // The login passes without a user, and the watch with either kind of user. Other paths have no
  // entry and need `user` itself.
  const mayPass = new Map([
    ['PortalLoginServlet', true],
    ['PushNotificationServlet', Boolean(user ?? watchUser)],
  ]);
  // The last part of the path is looked up. With just a watchUser, PushNotificationServlet passes,
  // while RateServlet finds no entry, falls back to the missing user and gets the 403.
  if (mayPass.get(c.req.path.split('/').at(-1)!) ?? user) return next();
  c.status(403);
  return reply(c, refuse('SESSION_ENDED'));
};

/** The servlets that the portal talks to. */
export function portal({ payloadEncryption = false, meddle, ledger = openLedger() }: PortalOptions = {}): Hono<PortalEnv> {
  const app = new Hono<PortalEnv>();
  const sessions = new Sessions();
  const keyPair = new KeyPair();

  // From here to the sign script, routes answer before sessions.find has run, so they can't rely
  // on a session.
  app.get('/images/:name', imageServlet);
  app.get('/sandbox/files', sampleFiles);
  app.get('/sandbox/messages', sentMessages(ledger));
  app.get('/TermsAndConditions/:language/:page', termsServlet);
  app.all('/help_files/:language/*', helpServlet);
  app.get('/telvori/jsps/print-window.js', printScript);
  app.get('/telvori/jsps/sign-window.js', signScript);
  // needsLogin reads the session from c.var, so this has to run before it.
  app.use(sessions.find, readFields);
  app.post('/GetPublicKey', keyPair.servlet);
  app.post('/HandShakeServlet', handshakeServlet(keyPair));
  // The GET form stands before the login check; the POST form below gets through by its entry in
  // mayPass.
  app.get('/PortalLoginServlet', openServlet);

  // Whatever is registered below this line needs a login, apart from the exceptions in mayPass.
  app.use(needsLogin);
  app.post('/FileDownloadServlet', documentServlet(ledger));
  app.get('/UserPictureServlet', userPicture(ledger));
  app.get('/PictureUploadServlet', userPicture(ledger));
  app.post('/telvori/jsps/:name', windowServlet);
  app.post('/PdfGenerateServlet', accountPage(ledger));
  app.post('/DownloadFile', downloadServlet(ledger));
  // Several handlers share this path: Hono goes on to the next one when a handler calls next, so
  // exportServlet gets what the earlier ones leave.
  app.post(
    '/ExportServiceServlet',
    paperTemplates(ledger),
    transactionPage(ledger),
    paymentPage(ledger),
    listedStatements(ledger),
    exportServlet(ledger),
  );
  app.post('/ReportDownloadServlet', alertReport(ledger), loanReport(ledger));
  app.post('/FileAttachDownloadServlet', reportServlet(ledger));
  // A request that a route above has answered never gets here, so the papers and downloads travel
  // outside this encryption.
  if (payloadEncryption) app.use(encryptedPayload);
  // Registered after the encryption, it sits closer to the servlets and meets an answer before
  // encryptedPayload does.
  if (meddle) app.use(meddling(meddle));
  // The books are brought up to date before the servlets below read them. The descriptions come
  // last, so they see what sweeps, deposits and orders have just changed.
  app.use((_, next) => {
    runSweeps(ledger);
    settleDeposits(ledger);
    keepOrdersTrue(ledger);
    describeTransactions(ledger);
    return next();
  });
  app.post('/PortalLoginServlet', loginServlet(ledger, sessions));
  app.post('/RateServlet', rateServlet);
  app.post('/MetadataServlet', metadataServlet(ledger));
  app.post('/ControllerServlet', controllerServlet(ledger));
  app.post('/WidgetControllerServlet', controllerServlet(ledger));
  app.post('/PictureUploadServlet', storePicture(ledger));
  app.get('/PushNotificationServlet', watchServlet(ledger));
  return app;
}
