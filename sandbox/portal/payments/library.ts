import { keepTypedPayee } from '../bills/library';
import { bankFields, type Beneficiary } from '../data/beneficiaries';
import { banks, countries, thisBank, type Country } from '../data/banks';
import type { Ledger } from '../ledger';
import type { RefusalCode } from '../refusals';
import type { Fields, Transaction } from '../transactions';
import { words } from '../words';

// The companies' registered beneficiaries. A new one, a change or a deletion counts once it is approved.

export const isCardPayee = ({ data }: Pick<Beneficiary, 'data'>): boolean => ['TCRDPAY', 'ECRDPAY'].includes(String(data.PAYMENT_VALUE));

/** A beneficiary's own record. */
const beneficiaryRecord = ({ reference, data, changes = 0 }: Beneficiary): Fields => ({
  ...data,
  OD_REF_NO: reference,
  OD_VERSION_NO: String(changes),
  SUB_PRODUCT: data.PAYMENT_VALUE,
});

/** A beneficiary as lists have it. */
function beneficiaryRow({ reference, data, changes = 0 }: Beneficiary): Fields {
  const { PAYMENT_VALUE, ALIAS_NAME, LOOKUPCUR1, BANK_NAME, BENE_IDEN_CODE, BRANCH_NAME, CITY_NAME, COUNTRY_CODE } = data;
  // Some countries have other codes for their banks. A bank that was typed in has only its BIC.
  const typed = /^[A-Z]{6}\w{2}(\w{3})?$/.test(String(BENE_IDEN_CODE)) ? String(BENE_IDEN_CODE) : undefined;
  const bic = banks.find(({ bic, code }) => [bic, code].includes(String(BENE_IDEN_CODE)))?.bic ?? typed;
  return {
    OD_REF_NO: reference,
    OD_VERSION_NO: String(changes),
    PAYMENT_VALUE,
    SUBPRODUCT_CODE: PAYMENT_VALUE,
    SUB_PRODUCT: PAYMENT_VALUE,
    BENEID: data.BENE_ID,
    ACCO_NAME: data.ACCOUNT_NAME,
    BENE_ACC_NO: data.ACCOUNT_NO,
    ACC_TYPE_DESC: words('Account', 'حساب'),
    INPUT_DEBIT_CURRENCY: LOOKUPCUR1,
    BANK_NAME,
    SWIFTCODE: bic,
    ...(BENE_IDEN_CODE !== bic && { BENE_IDEN_CODE }),
    INPUT_DEBIT_BRANCH: BRANCH_NAME,
    INPUT_DEBIT_BANK_CITY: CITY_NAME,
    IFSC_CODE: banks.find((each) => each.bic === bic && each.country === 'IN')?.code,
    ABA_NUMBER: banks.find((each) => each.bic === bic && each.country === 'US')?.code,
    INPUT_BENE_COUNTRY: countries[String(COUNTRY_CODE) as Country] ?? COUNTRY_CODE,
    COUNTRY_CODE,
    ALIAS_NAME,
    ...Object.fromEntries(
      [1, 2, 3].flatMap((line) => [`ADDRESS_${line}`, `ADD_LINE${line}`].map((name) => [name, data[`ADD_LINE_${line}`]])),
    ),
    TAX_ID: data.TAX_ID,
    FX_NO: data.FX_NO,
    PNE_NO: data.PNE_NO,
    MAIL_ADD: data.MAIL_ADD,
  };
}
export const beneficiariesOf = ({ beneficiaries }: Ledger, gcif: string): Fields[] =>
  beneficiaries.filter((each) => each.gcif === gcif && !isCardPayee(each)).map(beneficiaryRow);
export const cardsOf = ({ beneficiaries }: Ledger, gcif: string): Fields[] =>
  beneficiaries.filter((each) => each.gcif === gcif && isCardPayee(each)).map(beneficiaryRow);
export const findBeneficiary = ({ beneficiaries }: Ledger, gcif: string, reference: unknown): Fields | undefined =>
  beneficiaries.filter((each) => each.gcif === gcif && each.reference === reference).map(beneficiaryRecord)[0];

/** Why this change can't be made: it would undo another one, which still waits or was approved since the user read the beneficiary. */
export function refuseChange(ledger: Ledger, gcif: string, { OD_REF_NO, OD_VERSION_NO }: Fields): RefusalCode | undefined {
  const isWaiting = ledger.transactions.some(
    ({ subProduct, status, data, ...each }) =>
      each.gcif === gcif && subProduct === 'BENE' && ['RA', 'IO'].includes(status) && data.OD_REF_NO === OD_REF_NO,
  );
  if (isWaiting) return 'BENEFICIARY_WAITS';
  return findBeneficiary(ledger, gcif, OD_REF_NO)?.OD_VERSION_NO === OD_VERSION_NO ? undefined : 'BENEFICIARY_CHANGED';
}

/**
 * Adds the facts about the bank, without which nobody can be paid. The forms don't ask for them: accounts and cards here are at this bank,
 * and other banks are found by their code.
 */
function withBank(data: Fields): Fields {
  const bank = bankFields(data.BENE_IDEN_CODE || (['BKSIBT', 'TCRDPAY'].includes(String(data.PAYMENT_VALUE)) && thisBank));
  return { ...data, ...Object.fromEntries(Object.entries(bank).filter(([field]) => !data[field])) };
}

function add(ledger: Ledger, gcif: string, data: Fields): void {
  const last = Math.max(0, ...ledger.beneficiaries.map(({ reference }) => Number(reference.slice(1))));
  ledger.beneficiaries.push({ gcif, reference: `B${String(last + 1).padStart(5, '0')}`, data: withBank(data) });
}

/** The payee of these needs no account: the form's field for it holds a code of the bank. */
const withoutAccount = ['FORM_PAYMNT_FCYDD', 'FORM_PAYMNT_CRMCQ'];
/** In this form, the address is that of the bank which pays out. */
const withoutAddress = 'FORM_PAYMNT_FRCYDD';

/** A payee that was typed into a payment, to be kept for the next. */
const typedPayee = ({ data, formId = '' }: Transaction): Fields => ({
  ...(data.payee_type === 'Card'
    ? {
        PAYMENT_VALUE: 'TCRDPAY',
        ACCOUNT_NO: data.CARD_NUMBER1,
        ACCOUNT_NAME: data.CARD_NICK_NAME,
        ALIAS_NAME: data.CARD_NICK_NAME,
        ADD_LINE_1: data.Address1_CARD,
      }
    : {
        PAYMENT_VALUE: data.PAYMENT_MODE,
        ACCOUNT_NO: withoutAccount.includes(formId) ? '' : data.BENE_AC_NO,
        ACCOUNT_NAME: data.BENE_AC_NAME,
        ALIAS_NAME: data.BENE_ALIAS_NAME || data.BENE_AC_NAME,
        ...(formId !== withoutAddress && { ADD_LINE_1: data.Address1, ADD_LINE_2: data.Address2, ADD_LINE_3: data.Address3 }),
      }),
  BENE_ID: data.beneId,
  PNE_NO: data.phoneNo,
  MAIL_ADD: data.emailId,
  LOOKUPCUR1: data.INPUT_CREDIT_AMOUNT_CURR,
  ...bankFields(data.SWIFT_CODE || data.BENE_BANK_SWIFT_CODE || data.BRNCH_ADC_SORT_CODE || data.IFSC_CODE),
});

const typedCard = (data: Fields): Fields => ({
  PAYMENT_VALUE: data.CARD_PAY_TYPE,
  ACCOUNT_NO: data.BENE_ACC_NO_ADH,
  ACCOUNT_NAME: data.BENE_ACC_NAME_ADH,
  ALIAS_NAME: data.ADD_TO_REG_ALIAS_NAME,
  LOOKUPCUR1: data.PAYMENT_CURRENCY,
  BANK_NAME: data.BENE_BANK_ADH,
  BENE_IDEN_CODE: data.BENE_IDN_CODE_ADH,
  BENE_ID: data.ADD_TO_REG_BENE_ID,
  PNE_NO: data.MOBILE_NO,
  MAIL_ADD: data.EMAIL_ADDR,
});

/** The payee that is registered with a payment, if any. */
export function payeeToKeep(transaction: Transaction): Fields | undefined {
  const { data } = transaction;
  // The function code doesn't tell: a regular payment has another one.
  if (data.CARD_PAY_TYPE && data.ADD_TO_REG_FLAG === 'Y' && data.BENE_ACC_NO_ADH) return typedCard(data);
  const isKept = ['Y', 'Yes'].includes(String(data.pay_reg_flag)) && !['Registered', 'REGIS'].includes(String(data.payee_type));
  return isKept ? typedPayee(transaction) : undefined;
}

export function keepPaid(ledger: Ledger, transaction: Transaction): void {
  keepTypedPayee(ledger, transaction);
  const payee = payeeToKeep(transaction);
  if (payee) add(ledger, transaction.gcif, payee);
}

/** Carries out what was approved: a new beneficiary, a change, a deletion. */
export function keepBeneficiary(ledger: Ledger, { data, gcif }: Transaction): RefusalCode | void {
  // The form for all kinds of beneficiaries has other names for some fields.
  const known: Fields = {
    ...data,
    ACCOUNT_NO: data.ACCOUNT_NO || data.BENE_ACCT_NO,
    ACCOUNT_NAME: data.ACCOUNT_NAME || data.BENE_NME,
    ALIAS_NAME: data.ALIAS_NAME || data.BENE_NME,
    BENE_IDEN_CODE: data.BENE_IDEN_CODE || data.SWIFT_ADDR,
    // The next change of the beneficiary is a new transaction.
    INPUT_REFERENCE_NO: undefined,
    INPUT_VER_NO: undefined,
  };
  const place = ledger.beneficiaries.findIndex((each) => each.gcif === gcif && each.reference === data.OD_REF_NO);
  // Somebody else's request may have deleted it meanwhile.
  if (place < 0) return String(data.INPUT_MODE).startsWith('AUTH_') ? 'ERR_CONCR_ACCESS' : add(ledger, gcif, known);
  if (data.INPUT_MODE === 'AUTH_DELETE') return void ledger.beneficiaries.splice(place, 1);
  const { changes = 0, ...kept } = ledger.beneficiaries[place];
  if (data.OD_VERSION_NO !== String(changes)) return 'BENEFICIARY_CHANGED';
  ledger.beneficiaries[place] = { ...kept, data: known, changes: changes + 1 };
}
