import { readFileSync } from 'node:fs';
import { heldBeside } from './audit';
import { seededPayees, type Payee } from './bills/library';
import { bookingOf } from './booking';
import { accounts, type Account } from './data/accounts';
import { seededBeneficiaries, type Beneficiary } from './data/beneficiaries';
import { demoSecrets, people, type Person } from './data/companies';
import { contactOf } from './data/contacts';
import { seededTransactions } from './data/transactions';
import type { OwnWorkspace } from './answers/app-store';
import type { OwnView } from './framework/views';
import type { Batch } from './payments/batch';
import type { OwnReport, WrittenReport } from './reports/books';
import type { Transaction } from './transactions';
import type { UserRequest } from './user/administration';

export interface User extends Person {
  password: string;
  /** Wrong passwords and answers in a row. */
  failures: number;
  lastLogin?: string;
  /** When the session began. */
  since?: Date;
  /** What the user has set, by the names of the settings' form. */
  settings: Record<string, string>;
  /** What holds again after the next login. */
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
  transactions: Transaction[];
  beneficiaries: Beneficiary[];
  payees: Payee[];
  batches: Batch[];
  /** Answers to submissions by their request ID: a submission that is sent again is not carried out again. */
  answered: Map<string, unknown>;
  /** Wrong one-time passwords by user ID. */
  wrongSignatures: Map<string, number>;
  /** By user ID. */
  pictures: Map<string, Blob>;
  uploads: number;
  /** Files that came with requests, by the name that the bank gave them, for the company that sent them. */
  files: Map<string, { gcif: string; file: File }>;
  /** Who shall be shut out or let in again. */
  userRequests: UserRequest[];
  /** What the accounts hold beside their payments, for whoever checks the books. */
  opening: ReadonlyMap<string, number>;
  /** Views that users have shaped. */
  views: OwnView[];
  /** Definitions that users have made, and what was written from them. */
  reports: { own: OwnReport[]; written: WrittenReport[] };
}

export function openLedger(): Ledger {
  const ledger: Ledger = {
    users: people.map((person) => ({
      ...person, password: demoSecrets.password, failures: 0, removedApps: [], workspaces: [], settings: {}, contact: contactOf(person),
    })),
    userRequests: [],
    accounts: accounts.map((account) => ({ ...account })),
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
    opening: new Map(),
  };
  // What was approved before today has moved its money already, and gives it back when it is rejected after all.
  for (const transaction of ledger.transactions) {
    if (['AO', 'AH'].includes(transaction.status)) transaction.booking = bookingOf(ledger, transaction.gcif, transaction.data);
  }
  return { ...ledger, opening: heldBeside(ledger) };
}
