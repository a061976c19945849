import { randomInt, randomUUID } from 'node:crypto';
import { HTTPException } from 'hono/http-exception';
import type { ApplicationContext } from '../../onboarding/src/app/core/models/constants';
import type { ApplicationRow, BasicDetails, CodeSent, DocumentRecord } from '../../onboarding/src/app/core/models/records';
import { sampleCard } from './readings';

export interface Application {
  reference: string;
  context: ApplicationContext;
  records: Record<string, unknown> & { corpcustbasicdtls: BasicDetails };
  documents: Map<string, DocumentRecord>;
  /** The applicant's ID among the company's persons. */
  applicantId: string;
  /** The phones on which a code was accepted. */
  devices: Set<string>;
  /** The e-mail address at which a code was accepted. */
  confirmedEmail?: string;
  /** A code was accepted. Until then, somebody may have begun the application with another person's number. */
  isConfirmed: boolean;
  /** Only the browser that began the application knows this key. With it, the application can be corrected until a code has opened it. */
  draftKey?: string;
  status: '' | 'CRMEX';
  token?: string;
  /** When the token was last used. */
  seen: number;
  /** For each member of a record, the order of the save that it comes from. */
  saves: Map<string, number>;
  code?: Code;
  attemptsLeft: number;
  lockedUntil: number;
}
export interface Code {
  value: string;
  to: string;
  sent: number;
}

const minute = 60_000;
const attempts = 3;
const codeLasts = 3 * minute;
const lockLasts = 15 * minute;
const sessionLasts = 15 * minute;

/** Companies that the bank knows, by the number of their trade licence. */
export const knownLicences: Record<string, ApplicationContext> = { 'CN-7007007': 'ETB', 'CN-8008008': 'REFERRAL' };

export const refuse = (status: 400 | 401 | 403 | 404 | 409 | 415 | 429, reason: object): never => {
  throw new HTTPException(status, { res: Response.json(reason, { status }) });
};

export class Applications {
  readonly all: Application[] = [];

  /** With its `draftKey`, an application that no code has opened yet is corrected. It then waits for a new code. */
  create(details: BasicDetails, draftKey?: string): Application {
    const begun = this.all.find((application) => draftKey && application.draftKey === draftKey);
    const application = begun ?? this.begin(draftKey);
    application.isConfirmed = false;
    application.token = undefined;
    application.context = Object.hasOwn(knownLicences, details.tradeLicenseNumber) ? knownLicences[details.tradeLicenseNumber] : 'NTB';
    application.records.corpcustbasicdtls = { ...details, context: application.context };
    application.code = undefined;
    return application;
  }

  private begin(draftKey?: string): Application {
    const application: Application = {
      reference: String(100001 + this.all.length),
      context: 'NTB',
      // Requests name the records that they mean: without a prototype, a name reaches nothing but records.
      records: Object.create(null) as Application['records'],
      documents: new Map(),
      applicantId: 'applicant',
      devices: new Set(),
      isConfirmed: false,
      draftKey,
      seen: 0,
      saves: new Map(),
      status: '',
      attemptsLeft: attempts,
      lockedUntil: 0,
    };
    this.all.push(application);
    return application;
  }

  find(reference: unknown): Application {
    return this.all.find((application) => application.reference === reference) ?? refuse(404, { message: 'No such application' });
  }

  /** A token that nobody uses for a while ends. */
  ofToken(token: string | undefined): Application {
    const isOpen = (application: Application) => application.token === token && Date.now() < application.seen + sessionLasts;
    const application = this.all.find((one) => token && isOpen(one)) ?? refuse(401, { message: 'Sign in with a code' });
    application.seen = Date.now();
    application.draftKey = undefined; // the answer to the code has arrived
    return application;
  }

  /** Finds an application by its account together with the signatory's ID card. */
  ofAccount(account: unknown, card: unknown): Application {
    const isHolder = String(card).replace(/-/g, '') === sampleCard.identityCardNumber;
    const found = this.all.find(({ records }) => {
      const customer = records['corpCustCif'] as { accountNumber?: string } | undefined;
      return isHolder && account && customer?.accountNumber === account;
    });
    return found ?? refuse(404, { message: 'No such account' });
  }

  /**
   * Anybody can ask this, so nothing personal comes back. The newest application stands first. A telephone number finds no application that
   * was never confirmed: somebody else may have begun it with that number.
   */
  lookUp({ app_ref_num, mobile, device_id }: Record<string, string>): ApplicationRow[] {
    return this.all
      .filter(({ reference, records, devices, isConfirmed }) => {
        if (app_ref_num) return reference === app_ref_num;
        return mobile ? isConfirmed && records.corpcustbasicdtls.mobile === mobile : devices.has(device_id);
      })
      .reverse()
      .map(({ reference, records, status, devices, confirmedEmail }) => ({
        appRefNo: reference,
        BIOMETRIC: devices.has(device_id) ? 'true' : 'false',
        STAGE_ID: (records['corpCustCif'] as { accountNumber?: string } | undefined)?.accountNumber ? 'RIM_ACC' : '',
        STATUS: status,
        EMAIL_CONFIRMED: records.corpcustbasicdtls.email === confirmedEmail ? '1' : '0',
      }));
  }

  /** A new code gives no new attempts: otherwise guessing would never end. */
  sendCode(application: Application, mode: unknown): CodeSent {
    this.checkLock(application);
    const { mobile, email } = application.records.corpcustbasicdtls;
    const value = String(randomInt(10_000)).padStart(4, '0');
    application.code = { value, to: mode === 'email' ? email : `+971 ${mobile}`, sent: Date.now() };
    return { mobile: masked(mobile, 0), email: masked(email, email.length - email.indexOf('@')), attemptsLeft: application.attemptsLeft };
  }

  signIn(application: Application, code: unknown, device: unknown): { token: string } {
    this.checkLock(application);
    const { code: sent } = application;
    if (!sent || Date.now() > sent.sent + codeLasts) refuse(403, { expired: true, attemptsLeft: application.attemptsLeft });
    if (code !== sent!.value) this.countAttempt(application);
    if (sent!.to === application.records.corpcustbasicdtls.email) application.confirmedEmail = sent!.to;
    application.code = undefined;
    application.isConfirmed = true;
    application.attemptsLeft = attempts;
    if (device) application.devices.add(String(device));
    application.seen = Date.now();
    application.saves.clear(); // another device has a clock of its own
    return { token: (application.token = randomUUID()) };
  }

  private countAttempt(application: Application): never {
    application.attemptsLeft--;
    if (!application.attemptsLeft) {
      application.code = undefined;
      application.lockedUntil = Date.now() + lockLasts;
    }
    return refuse(403, { attemptsLeft: application.attemptsLeft });
  }

  private checkLock(application: Application): void {
    if (application.attemptsLeft) return;
    if (Date.now() < application.lockedUntil) refuse(429, { attemptsLeft: 0 });
    application.attemptsLeft = attempts;
  }
}

/** Leaves the first letter, the last two before the tail, and the tail itself; of a short text less, or nothing would be hidden. */
const masked = (text: string, tail: number): string => {
  const length = text.length - tail;
  const [first, last] = [length > 2 ? 1 : 0, length > 5 ? 2 : 0];
  return [...text].map((letter, at) => (at < first || at >= length - last ? letter : '•')).join('');
};
