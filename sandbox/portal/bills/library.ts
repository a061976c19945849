import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { countries } from '../data/banks';
import { words } from '../words';
import { accountOf, billFacts, serviceOf } from './dues';
import { findService, type Service } from './providers';

/** A provider that a company has registered to pay, under a name of its own. */
export interface Payee {
  gcif: string;
  reference: string;
  /** The bank's other network of billers has a list of its own. */
  kind: 'BILLER' | 'SADLIBR';
  name: string;
  code: string;
  type: string;
  account: string;
  /** What else the provider asks for. */
  more: string;
  /** Registered with the older form. */
  isOlder?: boolean;
  changedOn?: Date;
}

type Seed = [gcif: string, name: string, code: string, type: string, account: string, more?: string, kind?: Payee['kind']];
const seeds: readonly Seed[] = [
  ['CEDAR', 'Head office power', 'CPW', 'Electricity', '440871200', 'M-20711'],
  ['CEDAR', 'Sales phones', 'NLT', 'Mobile', '17630221'],
  ['CEDAR', 'Waste collection', '20417', 'JOMPAY', '10045521', 'CEDAR-HQ'],
  ['CEDAR', 'Dubai office', 'DEWA', 'Utilities', '200456789'],
  ['CEDAR', 'Value added tax', 'TXN', 'VAT', '4801122334'],
  ['HARBOUR', 'Quay water', 'QSW', 'Water', '55120774'],
  ['HARBOUR', 'Harbour dues', '38102', 'JOMPAY', '88120034', 'BERTH-7'],
  ['CEDAR', 'Company visas', '090', 'SADAD', '7001234567', '', 'SADLIBR'],
  ['CEDAR', 'Office water', '012', 'SADAD', '3300451', '', 'SADLIBR'],
];
export const seededPayees = (): Payee[] =>
  seeds.map(([gcif, name, code, type, account, more = '', kind = 'BILLER'], index) => ({
    gcif,
    reference: `P${String(index + 1).padStart(5, '0')}`,
    kind,
    name,
    code,
    type,
    account,
    more,
    isOlder: name === 'Sales phones',
  }));

/** What both lists say of a payee: its questions with their answers, and the bill that is open now. */
function payeeFacts(ledger: Ledger, { gcif, reference, code, type, account, more, isOlder }: Payee, service: Service): Fields {
  const { provider, isNetwork, description, asks } = service;
  return {
    REFERENCE_NO: reference,
    FORM_ID: isOlder ? 'FORM_PAYMNT_INITBI' : 'FORM_BILLER_NEW',
    BILL_PAY_CATEGORY: kindOf(service),
    BILLPAY_TYPE_DESC: description,
    UTILITY_PROVIDER_NAME: provider,
    SERVICE_DESCRIPTION: description,
    SERVICE_TYPE_CODE: type,
    UTILITY_ACC_NUMBER: account,
    ...(isNetwork && { JOMPAY_REF1: account, JOMPAY_REF2: more, JOMPAY_BILLER_NAME: provider }),
    ...answersOf(isNetwork ? networkFields : asks.map((label) => words(...label)), [account, more]),
    ...billFacts(ledger, gcif, findService(code, type), account),
  };
}
const kindOf = ({ isNetwork }: Service): string => (isNetwork ? 'JOMPAY' : 'BILLPAY');
/** A member of the network has fields of its own for what it asks; of any other biller, the questions' own words are known. */
const networkFields = ['JOMPAY_REF1', 'JOMPAY_REF2'];
const answersOf = (names: unknown[], answers: string[]): Fields =>
  Object.fromEntries(
    names.flatMap((name, index) => [
      [`DATA_FLD_CODE${index + 1}`, name],
      [`DATA_FLD_VALUE${index + 1}`, answers[index]],
    ]),
  );

const rowsOf = (ledger: Ledger, gcif: string, row: (payee: Payee, service: Service) => Fields): Fields[] =>
  ledger.payees.flatMap((payee) => {
    const service = payee.gcif === gcif && payee.kind === 'BILLER' && findService(payee.code, payee.type);
    return service ? [{ ...payeeFacts(ledger, payee, service), ...row(payee, service) }] : [];
  });
/** Payees as their own list has them. */
export const payeesOf = (ledger: Ledger, gcif: string): Fields[] =>
  rowsOf(ledger, gcif, ({ name, code }, service) => ({
    PAYEE_NICKNAME: name,
    PAYEE_CATEGORY: kindOf(service),
    PAYEE_COUNTRY: service.country,
    PAYEE_COUNTRY_NAME: countries[service.country],
    PAYEE_BILLER_ID: code,
    UTILITY_TYPE: service.description,
  }));
/** The same payees, as a payment's form offers them. */
export const payeesToChoose = (ledger: Ledger, gcif: string): Fields[] =>
  rowsOf(ledger, gcif, ({ name, code }, service) => ({
    UTILITY_NICK_NAME: name,
    BILL_PAY_COUNTRY: service.country,
    BILL_COUNTRY_NAME: countries[service.country],
    UTILITY_BILLER_ID: code,
    PROVIDER_CODE: code,
    UTILITY_ACC_TYPE: service.description,
  }));

export const findPayee = ({ payees }: Ledger, gcif: string, reference: unknown): Payee | undefined =>
  payees.find((each) => each.gcif === gcif && each.reference === reference);

/** A payee as the form reads it with which it was registered. The answers to the biller's questions stand beside these. */
export function payeeRecord({ reference, name, code, type, account, more, isOlder }: Payee): Fields {
  const { provider, country, description, isNetwork, asks } = findService(code, type)!;
  if (isOlder)
    return {
      REFERENCE_NO: reference,
      PAYEE_NICKNAME: name,
      UTILITY_PROVIDER_NAME: provider,
      UTILITY_TYPE: type,
      SERVICE_DESCRIPTION: description,
      UTILITY_ACC_NUMBER: account,
    };
  return {
    REFERENCE_NO: reference,
    BILLER_COUNTRY: country,
    BILLPAY_TYPE: isNetwork ? 'JOMPAY' : 'BILLPAY',
    BILLER_ALIAS: name,
    ...(isNetwork
      ? { JOMPAY_BILLER_CODE: code, JOMPAY_BILLER_NAME: provider }
      : { BILLER_NAME: provider, BILLER_TYPE: type, BILLER_CODE: code }),
    ...answersOf(isNetwork ? networkFields : asks.map((label) => words(...label)), [account, more]),
  };
}
/** The same as the form sends it: with each answer in a field of its own. */
export function payeeForm(payee: Payee): Fields {
  const record = payeeRecord(payee);
  const fields = record.BILLPAY_TYPE === 'JOMPAY' ? networkFields : ['DATA_FLD1', 'DATA_FLD2'];
  return { ...record, ...Object.fromEntries(fields.map((field, index) => [field, record[`DATA_FLD_VALUE${index + 1}`] ?? ''])) };
}

export const isNameTaken = ({ payees }: Ledger, gcif: string, name: unknown, except?: unknown): boolean =>
  payees.some((each) => each.gcif === gcif && each.reference !== except && each.name.toLowerCase() === String(name).trim().toLowerCase());

const nameOf = ({ BILLER_ALIAS, PAYEE_NICKNAME, ALIAS_NAME }: Fields): string => String(BILLER_ALIAS || PAYEE_NICKNAME || ALIAS_NAME || '');

function add(ledger: Ledger, payee: Omit<Payee, 'reference'>): void {
  const last = Math.max(0, ...ledger.payees.map(({ reference }) => Number(reference.slice(1))));
  ledger.payees.push({ ...payee, reference: `P${String(last + 1).padStart(5, '0')}` });
}

/** Carries out what was approved: a new payee, a change, a deletion. */
export function keepPayee(ledger: Ledger, { gcif, data, subProduct, deeds = [] }: Transaction): RefusalCode | void {
  const service = serviceOf(data);
  const kind = subProduct === 'SADLIBR' ? 'SADLIBR' : 'BILLER';
  const known = findPayee(ledger, gcif, data.REFERENCE_NO);
  const said: Omit<Payee, 'reference'> = {
    gcif,
    kind,
    name: nameOf(data),
    code: service?.code ?? String(data.BILLER_CODE ?? ''),
    type: service?.type ?? 'SADAD',
    account: accountOf(data) || String(data.SUBSCRIBER_ID ?? ''),
    more: String(data.JOMPAY_REF2 || data.DATA_FLD2 || data.DATA_FLD_VALUE2 || ''),
    isOlder: !data.BILLER_ALIAS && kind === 'BILLER',
  };
  // Somebody else's request may have deleted it meanwhile.
  if (!known) return data.REFERENCE_NO ? 'ERR_CONCR_ACCESS' : add(ledger, said);
  if (data.INPUT_MODE === 'AUTH_DELETE') ledger.payees.splice(ledger.payees.indexOf(known), 1);
  else {
    const sent = deeds.findLast(({ action }) => action === 'SAVE_TXN')?.on;
    // A change that was filled in before the last one was approved would undo it.
    if (sent && known.changedOn && sent < known.changedOn) return 'BILLER_CHANGED';
    Object.assign(known, said, { changedOn: new Date() });
  }
}

/** Whether a payment also registers the biller that was typed into it. One that is paid regularly has other codes. */
export const keepsBiller = ({ data }: Transaction): boolean => data.ADD_TO_REG_FLAG === 'Y' && data.BILLER_CHOICE === 'ADHOC';

export function keepTypedPayee(ledger: Ledger, transaction: Transaction): void {
  if (keepsBiller(transaction)) keepPayee(ledger, { ...transaction, data: { ...transaction.data, REFERENCE_NO: '' } });
}
