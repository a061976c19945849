import { accountName } from '../account-label';
import { amountText } from '../money';
import { words, type Words } from '../words';

/** An account, with its balance in the currency's smallest unit. */
export interface Account {
  gcif: string;
  number: string;
  name: Words;
  type: Words;
  currency: string;
  balance: number;
  overdraft: number;
  /** The company's own name for it. */
  alias?: string;
  /** Interest that the bank has added to what was paid in. */
  earned?: number;
  /** Opened while this bank runs: nothing happened on it before. */
  isNew?: boolean;
}

export const current = words('Current account', 'حساب جار');
export const savings = words('Savings account', 'حساب توفير');

const account = (gcif: string, number: string, name: Words, type: Words, currency: string, balance: number, overdraft = 0): Account => ({
  gcif,
  number,
  name,
  type,
  currency,
  balance,
  overdraft,
});

export const accounts: readonly Account[] = [
  account('CEDAR', '001204821901', words('Operating account', 'حساب التشغيل'), current, 'EUR', 48_250_75, 25_000_00),
  account('CEDAR', '001204827730', words('Payroll', 'الرواتب'), current, 'USD', 12_900_00),
  account('CEDAR', '001204823318', words('Suppliers Gulf', 'موردو الخليج'), current, 'AED', 318_442_10),
  account('CEDAR', '001204825502', words('Suppliers Kuwait', 'موردو الكويت'), current, 'KWD', 9_870_415),
  account('CEDAR', '001204826149', words('Machinery imports', 'واردات الآلات'), current, 'JPY', 7_415_000),
  account('CEDAR', '001204829077', words('Tax reserve', 'احتياطي الضرائب'), savings, 'EUR', 215_600_00),
  account('CEDAR', '001204820466', words('Investment reserve', 'احتياطي الاستثمار'), savings, 'USD', 640_000_00),
  account('CEDAR', '001204824263', words('Project Alexandria', 'مشروع الإسكندرية'), current, 'EGP', -18_330_25, 500_000_00),
  account('HARBOUR', '002310450017', words('Main account', 'الحساب الرئيسي'), current, 'GBP', 91_004_18, 50_000_00),
  account('HARBOUR', '002310450280', words('Fish market', 'سوق السمك'), current, 'EUR', 27_318_40),
  account('HARBOUR', '002310450731', words('Reserve', 'الاحتياطي'), savings, 'GBP', 310_000_00),
];

/** An account number without its blanks: people type it in groups, as letters show it. */
export const unspaced = (number: unknown): string => String(number).replaceAll(' ', '').toUpperCase();

export const masked = (number: string) => `•••• ${number.slice(-4)}`;

/** Germany's form of the international number: its two check digits leave 1 when all is divided by 97. */
export function ibanOf(number: string): string {
  const local = `500604${number}`;
  const check = 98n - (BigInt(`${local}131400`) % 97n);
  return `DE${String(check).padStart(2, '0')}${local}`;
}

/** One row of an account list, with all that forms take from it. */
export const accountRow = ({ gcif, number, name, type, currency, balance, overdraft, alias }: Account): Record<string, unknown> => ({
  OD_ACC_NO: masked(number),
  INPUT_ORG_ACC_NO: accountName({ name, number }),
  OD_PORTAL_ACC_NO: number,
  OD_PORTAL_ACC_ID: number,
  UNMASKING_ACC_NO: number,
  OD_ACC_NAME: name,
  ALIAS_NAME: alias ?? '',
  ALIAS_REF_NO: alias ? `N${number.slice(-6)}` : '',
  OD_ACC_TYPE_2: type,
  OD_CCY_CODE: currency,
  CURR_AVAIL_BAL_AMT: amountText(balance + overdraft, currency),
  AVAIL_BALANCE_AMT: amountText(balance + overdraft, currency),
  LEDGER_BAL_AMT: amountText(balance, currency),
  OVERDRAFT_LIMIT: amountText(overdraft, currency),
  JOP_CREDIT_BAL_AMT: amountText(overdraft, currency),
  STATUS_AS_OF: new Date().toISOString().slice(11, 16),
  SUB_PRODUCT: 'CASASVS',
  OD_GCIF: gcif,
  CIF_NO: gcif,
  UNIT_ID: '001',
  BRANCH_ID: '001',
  BRANCH_NAME: words('Main branch', 'الفرع الرئيسي'),
  BANKNAME: 'Corvexa',
  BANK_CODE: 'CORVEXA',
  COD_BIC: 'CRVXDEFFXXX',
  OD_IBAN_ACC_NO: ibanOf(number),
  CLEARING_CODE: '50060400',
  COD_COUNTRY: 'DE',
  REQ_COUNTRY_CODE: 'DE',
  TXT_NAMCOUNTRY: words('Germany', 'ألمانيا'),
});
