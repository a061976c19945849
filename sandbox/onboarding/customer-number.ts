/*
 * Takes an application through name screening and customer number to an account, and turns the
 * finished one into a customer of the portal. `advance` runs the steps on a copy of the
 * `corpCustCif` record and stores it once all have passed. A step refuses by throwing, which
 * leaves the stored record as it was. `customerOf` reads that record later, together with the
 * online banking and account forms.
 */
import type { NewCustomer } from '../portal/new-customer';
import { type Application, refuse } from './applications';
import { missingDocuments } from './documents';
import { legalName } from './forms';
import { missingForm } from './stages';

/**
 * A member that is missing means that its step has not been passed yet.
 */
interface Customer {
  screened?: boolean;
  customerNumber?: string;
  accountNumber?: string;
}

/**
 * Derived from the reference alone, so a repeated step gives the same numbers: 100001 becomes
 * customer 7100001 and account 101000010001.
 */
export const numbersOf = ({ reference }: Application): Customer => ({
  customerNumber: `7${reference}`,
  accountNumber: `10${reference}0001`,
});

/** A company is screened, then gets its customer number, then its account. Asking again for a step changes nothing. */
const steps = {
  'name-screening': (application: Application, customer: Customer) => {
    // Matches anywhere in the name and in any case. The status is set on the application itself,
    // before `refuse` throws, so it outlasts the discarded copy.
    if (/blocked/i.test(application.records.corpcustbasicdtls.companyName)) {
      application.status = 'CRMEX'; // the bank's staff decide
      refuse(403, { Response: { StatusCode: '0900' } });
    }
    customer.screened = true;
  },
  customer: (application: Application, customer: Customer) => {
    if (!customer.screened) refuse(409, { message: 'The name was not screened yet' });
    // Documents come before forms, so an applicant who lacks both hears of the documents first.
    const missing = missingDocuments(application);
    if (missing.length) refuse(409, { message: 'Documents are missing', missingDocuments: missing });
    const form = missingForm(application);
    if (form) refuse(409, { message: 'A form is missing', missingForm: form });
    customer.customerNumber = numbersOf(application).customerNumber;
  },
  account: (application: Application, customer: Customer) => {
    if (!customer.customerNumber) refuse(409, { message: 'There is no customer number yet' });
    customer.accountNumber = numbersOf(application).accountNumber;
  },
};
type Step = keyof typeof steps;
/**
 * Looks at own members only, so a name such as `toString` is not taken for a step.
 */
export const isStep = (name: string): name is Step => Object.hasOwn(steps, name);

export function advance(application: Application, ...names: Step[]): { corpCustCif: Customer } {
  const customer: Customer = { ...(application.records['corpCustCif'] as Customer | undefined) };
  // Runs in the order given. If `customer` refuses after `name-screening` in the same call, the
  // screening isn't stored either.
  names.forEach((name) => steps[name](application, customer));
  application.records['corpCustCif'] = customer;
  return { corpCustCif: customer };
}

export const openAccount = (application: Application) => advance(application, 'name-screening', 'customer', 'account');

const profiles: Readonly<Record<string, NewCustomer['rights']>> = { 1: ['make'], 2: ['approve'], 4: ['make', 'approve'] };

/** The company as a customer of the portal, once it has an account and has signed the registration for online banking. */
export function customerOf({ records }: Application): NewCustomer | undefined {
  const { customerNumber, accountNumber } = (records['corpCustCif'] ?? {}) as Customer;
  const user = (records['corpcustibbasic'] ?? {}) as Record<string, string | undefined>;
  // An unfinished registration is no error here: the caller gets `undefined`.
  if (!customerNumber || !accountNumber || !user['SIGNATURE'] || !user['USERID']) return undefined;
  const { mobile, email } = records.corpcustbasicdtls;
  // Without this form the defaults below apply: AED, no savings account, English.
  const { accountCurrency, accountType, preferredLanguage } = (records['corpcustaccinfo'] ?? {}) as Record<string, string | undefined>;
  return {
    ...{ corporateId: customerNumber, accountNumber, company: legalName(records), mobile: `+971 ${mobile}` },
    ...{ currency: accountCurrency || 'AED', saves: accountType === 'SAV' },
    loginId: user['USERID'],
    name: `${user['FIRSTNAME']} ${user['LASTNAME']}`,
    email: user['EMAILADDRESS'] ?? email,
    address: user['COMPLETEMAILINGADDRESS'] ?? '',
    language: preferredLanguage === 'AR' ? 'ar_SA' : 'en_US',
    rights: [...new Set((user['USERPROFILE'] ?? '').split(',').flatMap((profile) => profiles[profile] ?? []))],
  };
}
