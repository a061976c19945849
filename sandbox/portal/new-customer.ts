import { current, savings } from './data/accounts';
import { addresses, companies, type Person } from './data/companies';
import { userOf, type Ledger } from './ledger';
import { words, type Language } from './words';

/** A company that has opened an account and registered for online banking. */
export interface NewCustomer {
  corporateId: string;
  loginId: string;
  company: string;
  /** The user's. */
  name: string;
  email: string;
  mobile: string;
  address: string;
  accountNumber: string;
  currency: string;
  /** The account is a savings account, not a current one. */
  saves: boolean;
  language: Language;
  rights: Person['rights'];
}

/**
 * Lets a new customer into the portal: with one user and one account, still empty. Until that user has logged in, the registration can be
 * corrected: its last page tells which ID and address count.
 */
export function welcome(ledger: Ledger, customer: NewCustomer): void {
  const { corporateId: gcif, company, address, accountNumber, currency, saves, email, mobile } = customer;
  const before = ledger.users.find((user) => user.gcif === gcif);
  if (before?.lastLogin) return;
  companies[gcif] = words(company, company);
  addresses[gcif] = `${address}\nUnited Arab Emirates`;
  const person: Person = { ...customer, id: customer.loginId.toUpperCase(), gcif, name: words(customer.name, customer.name) };
  const user = userOf(person, { CUST_REF: gcif, ADDR1: address, COUNTRY: 'AE', EMAILID: email, MOBILE: mobile });
  if (before) return void Object.assign(before, user);
  ledger.users.push(user);
  ledger.accounts.push({
    ...{ gcif, number: accountNumber, name: words('Business account', 'حساب الأعمال'), type: saves ? savings : current },
    ...{ currency, balance: 0, overdraft: 0, isNew: true },
  });
}
