import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { countries } from '../data/banks';
import { words } from '../words';
import { accountOf, billFacts, serviceOf } from './dues';
import { findService } from './providers';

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

/** A payee as lists have it, with the bill that is open now. */
function payeeRow(ledger: Ledger, { gcif, reference, name, code, type, account, more, isOlder }: Payee): Fields {
  const service = findService(code, type);
  if (!service) return {};
  const { provider, category, country, description, isNetwork, asks } = service;
  const kind = isNetwork ? 'JOMPAY' : 'BILLPAY';
  const fields = isNetwork
    ? [
        ['JOMPAY_REF1', account],
        ['JOMPAY_REF2', more],
      ]
    : asks.map((label, index) => [words(...label), [account, more][index]] as const);
  return {
    OD_REF_NO: reference,
    REFERENCE_NO: reference,
    FORM_ID: isOlder ? 'FORM_PAYMNT_INITBI' : 'FORM_BILLER_NEW',
    UTILITY_NICK_NAME: name,
    PAYEE_NICKNAME: name,
    BILLER_ALIAS: name,
    BILL_PAY_CATEGORY: kind,
    PAYEE_CATEGORY: kind,
    BILLPAY_TYPE: kind,
    BILLPAY_TYPE_DESC: description,
    UTILITY_CATEGORY: category,
    BILL_PAY_COUNTRY: country,
    PAYEE_COUNTRY: country,
    BILLER_COUNTRY: country,
    BILL_COUNTRY_NAME: countries[country],
    PAYEE_COUNTRY_NAME: countries[country],
    UTILITY_BILLER_ID: code,
    PAYEE_BILLER_ID: code,
    PROVIDER_CODE: code,
    BILLER_CODE: code,
    UTILITY_PROVIDER_NAME: provider,
    BILLER_NAME: provider,
    UTILITY_TYPE: description,
    SERVICE_TYPE_CODE: type,
    BILLER_TYPE: type,
    UTILITY_ACC_TYPE: description,
    SERVICE_DESCRIPTION: description,
    UTILITY_ACC_NUMBER: account,
    ...(isNetwork && { JOMPAY_BILLER_CODE: code, JOMPAY_REF1: account, JOMPAY_REF2: more, JOMPAY_BILLER_NAME: provider }),
    ...Object.fromEntries(
      fields.flatMap(([label, value], index) => [
        [`DATA_FLD_CODE${index + 1}`, label],
        [`DATA_FLD_VALUE${index + 1}`, value],
      ]),
    ),
    ...billFacts(ledger, gcif, service, account),
  };
}
export const payeesOf = (ledger: Ledger, gcif: string): Fields[] =>
  ledger.payees.filter((each) => each.gcif === gcif && each.kind === 'BILLER').map((each) => payeeRow(ledger, each));
export const findPayee = ({ payees }: Ledger, gcif: string, reference: unknown): Payee | undefined =>
  payees.find((each) => each.gcif === gcif && each.reference === reference);

const ownFields = {
  newer: [
    'BILLER_COUNTRY',
    'BILLPAY_TYPE',
    'BILLER_NAME',
    'BILLER_TYPE',
    'BILLER_CODE',
    'BILLER_ALIAS',
    'JOMPAY_BILLER_CODE',
    'JOMPAY_REF1',
    'JOMPAY_REF2',
    'JOMPAY_BILLER_NAME',
  ],
  older: ['PAYEE_NICKNAME', 'UTILITY_PROVIDER_NAME', 'UTILITY_TYPE', 'SERVICE_DESCRIPTION', 'UTILITY_ACC_NUMBER'],
};
/** A payee's values in the fields of the form with which it was registered. */
export function payeeForm(ledger: Ledger, payee: Payee): Fields {
  const row = payeeRow(ledger, payee);
  const answers =
    payee.isOlder || row.JOMPAY_REF1
      ? []
      : [1, 2].flatMap((position) =>
          row[`DATA_FLD_CODE${position}`]
            ? [
                [`DATA_FLD${position}`, row[`DATA_FLD_VALUE${position}`]],
                [`DATA_FLD_CODE${position}`, row[`DATA_FLD_CODE${position}`]],
              ]
            : [],
        );
  const own = ownFields[payee.isOlder ? 'older' : 'newer'].map((name) => [name, row[name] ?? '']);
  return {
    REFERENCE_NO: payee.reference,
    ...Object.fromEntries([...own, ...answers]),
    ...(payee.isOlder && { UTILITY_TYPE: payee.type }),
    // A member of the network is named in a field of its own.
    ...(row.JOMPAY_REF1 ? { BILLER_NAME: '', BILLER_TYPE: '' } : {}),
  };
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
