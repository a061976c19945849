import { readFileSync } from 'node:fs';
import { heldBeside } from './audit';
import { seededPayees, type Payee } from './bills/library';
import { bookingOf } from './booking';
import { accounts, type Account } from './data/accounts';
import { seededBeneficiaries, type Beneficiary } from './data/beneficiaries';
import { demoSecrets, people, type Person } from './data/companies';
import { contactOf } from './data/contacts';
import { seededElsewhere, type ExternalAccount } from './data/holdings';
import { seededTransactions } from './data/transactions';
import type { OwnWorkspace } from './answers/app-store';
import type { Effect } from './effects';
import type { OwnView } from './framework/views';
import { seededLiquidity, type LiquidityBook } from './liquidity/records';
import { noteLastNight } from './liquidity/sweeps';
import { seededDeposits, type Deposit } from './investments/deposits';
import { seededHoldings, type Holding } from './investments/funds';
import { noMessages, type Messages } from './messages/store';
import type { Batch } from './payments/batch';
import { seededCards, type RateCard } from './rates/own-cards';
import type { OwnReport, WrittenReport } from './reports/books';
import type { Transaction } from './transactions';
import type { UserDeed, UserRequest } from './user/administration';

/** Wrong passwords and answers in a row that lock a user. */
export const mostFailures = 3;

export interface User extends Person {
  password: string;
  /** Wrong passwords and answers in a row. */
  failures: number;
  lastLogin?: string;
  /** The login before this one: users see whether it was theirs. */
  previousLogin?: string;
  /** When the session began. */
  since?: Date;
  /** The user's settings, by the names of the form for them. */
  settings: Record<string, string>;
  /** The lasting settings, which return with the next login, while temporary ones hold. */
  lasting?: Pick<User, 'language' | 'settings'>;
  contact: Record<string, string>;
  /** Shut out by an administrator of the company. */
  isDisabled?: boolean;
  /** Apps that the user has taken out of their strip. */
  removedApps: string[];
  /** Workspaces that the user has put together. */
  workspaces: OwnWorkspace[];
}

/** All that one bank remembers. It starts anew with every bank object, so that no test sees what another did. */
export interface Ledger {
  users: User[];
  accounts: Account[];
  /** At other banks. */
  elsewhere: ExternalAccount[];
  deposits: Deposit[];
  funds: Holding[];
  rateCards: RateCard[];
  /** Transactions that are approved for a day to come. */
  later: { day: string; transaction: Transaction; act: Effect }[];
  transactions: Transaction[];
  beneficiaries: Beneficiary[];
  payees: Payee[];
  batches: Batch[];
  /** The answers to requests that were carried out, by the request's ID: none is carried out twice. */
  answered: Map<string, { reply: object; on: Date }>;
  /** Wrong one-time passwords by user ID. */
  wrongSignatures: Map<string, number>;
  /** By user ID. */
  pictures: Map<string, Blob>;
  uploads: number;
  /** Files that came with requests, by the name that the bank gave them, for the company that sent them. */
  files: Map<string, { gcif: string; file: File; /** The same as text. */ content: string }>;
  /** Requests to disable or enable users. */
  userRequests: UserRequest[];
  /** What was done to these requests, for the company's records. */
  userDeeds: UserDeed[];
  /** What the accounts hold beside their payments, to check the books. */
  opening: ReadonlyMap<string, number>;
  /** Views that users have shaped. */
  views: OwnView[];
  /** Definitions that users have made, and what was written from them. */
  reports: { own: OwnReport[]; written: WrittenReport[] };
  liquidity: LiquidityBook;
  messages: Messages;
}

export const userOf = (person: Person, contact: User['contact']): User => ({
  ...person,
  password: demoSecrets.password,
  failures: 0,
  removedApps: [],
  workspaces: [],
  settings: {},
  contact,
});

export function openLedger(): Ledger {
  const ledger: Ledger = {
    users: people.map((person) => userOf(person, contactOf(person))),
    userRequests: [],
    userDeeds: [],
    accounts: accounts.map((account) => ({ ...account })),
    elsewhere: seededElsewhere(),
    deposits: seededDeposits(),
    funds: seededHoldings(),
    rateCards: seededCards(),
    later: [],
    transactions: seededTransactions(),
    beneficiaries: seededBeneficiaries(),
    payees: seededPayees(),
    batches: [],
    answered: new Map(),
    wrongSignatures: new Map(),
    pictures: new Map([['AMIRA', new Blob([readFileSync(new URL('data/amira.png', import.meta.url))])]]),
    uploads: 0,
    files: new Map(),
    views: [],
    reports: { own: [], written: [] },
    liquidity: seededLiquidity(),
    messages: noMessages(),
    opening: new Map(),
  };
  // Payments that were approved before today have moved their money already, and give it back when they are rejected after all.
  for (const transaction of ledger.transactions) {
    if (['AO', 'AH'].includes(transaction.status)) transaction.booking = bookingOf(ledger, transaction.gcif, transaction.data);
  }
  noteLastNight(ledger);
  return { ...ledger, opening: heldBeside(ledger) };
}
