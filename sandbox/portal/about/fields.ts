import { abouts, forms } from '../registry';
import { itemsOf, type About } from '../share';

export type Part = Exclude<keyof About, 'name' | 'note' | 'before'>;

/** The usual field names of payment forms for these facts. */
const usual: Required<Pick<About, Part>> = {
  to: ['BENE_ACC_NAME', 'BENE_AC_NAME', 'BENE_ACC_NO'],
  account: ['BENE_AC_NO', 'BENE_ACC_NO'],
  bank: ['BENE_BANK_NAME', 'BENE_BANK'],
  provider: [],
  bic: ['BRNCH_ADC_SORT_CODE', 'IFSC_CODE', 'BENE_BANK_BIC', 'SWIFT_CODE', 'BENE_IDN_CODE_ADH'],
  from: ['INPUT_DEBIT_ORG_ACC_NO', 'DEBIT_ACC_NUM', 'INPUT_DEBIT_ACC_NO'],
  on: ['SI_FIRST_PAY_DATE', 'INPUT_VALUE_DATE'],
  amount: 'INPUT_DEBIT_AMOUNT',
  credit: 'INPUT_CREDIT_AMOUNT',
  purpose: ['payRef', 'PURPOSE'],
  also: [
    // By which way the money finds the payee's account.
    ...['ABA_NUMBER', 'BENE_ADDNL_INFO', 'BENE_ADDNL_INFO_ADH', 'SEL_PAYMENT_TYPE', 'TST_OPTION'],
    // The place of a bank that was typed in: it may have no code that tells.
    ...['CITY_NAME_E', 'COUNTRY_NAME_E'],
    // Which customer's bill it is, and which parts of it are paid.
    ...['JPV_REF2', 'JOMPAY_REF2', 'TAX_PERIOD', 'CHARGES_PLN', 'CHARGES_PHONE', 'ADMIN_FEE_TAX', 'PREPAID_FOR', 'PREPAID_SMS'],
    ...[2, 3, 4, 5].flatMap((position) => [`UPV_DATA_FLD${position}`, `DATA_FLD${position}`]),
    ...['RADIO_AMOUNT', 'REQUEST_TYPE_RADIO'],
    // If the payee bears the charges, less arrives.
    'CHARGES_TO',
    ...['EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_LAST_PAY_DATE', 'AMT_CAP'],
    'CUST_REF',
  ],
};

/** The form's fields for this fact, the one that counts most first. */
export const fieldsAbout = (formId: string, part: Part): string[] => {
  const names = [abouts.get(formId)?.[part] ?? usual[part]].flat() as string[];
  const form = forms.get(formId);
  return form && part === 'also' ? names.filter((name) => itemsOf(form.children).some(({ itemId }) => itemId === name)) : names;
};
