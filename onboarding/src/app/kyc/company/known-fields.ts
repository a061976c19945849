import type { Values } from '../../core/forms/fields';
import { renamed } from '../../core/forms/fill';
import { answerOf } from '../../core/forms/wire';
import { legalNameOf } from '../../core/models';

/** What the bank may know of the company already, by tab: each field with its name in the bank's record. */
export const knownFields: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  basicForm: { nature_of_business: 'NATURE_OF_BUSINESS_TEXT' },
  bankingForm: { relationship_manager: 'RELATIONSHIP_MANAGER' },
  accActivityForm: {
    total_trans_credit: 'TOTAL_TRANS_CREDIT',
    total_trans_debit: 'TOTAL_TRANS_DEBIT',
    total_trans_credit_1: 'TOTAL_TRANS_CREDIT_1',
    total_trans_debit_1: 'TOTAL_TRANS_DEBIT_1',
    annual_turnover: 'ANNUAL_TURNOVER',
  },
  otherInfoForm: { bank_name: 'BANK_NAME' },
  sectionbForm: { primary_locations: 'primary_locations', cust_website: 'cust_website', staff_strength: 'staff_strength' },
};

/** What the bank, the licence or an earlier form told already, by tab. It fills what is still empty, and stays open to correction. */
export function toldFields(saved: Readonly<Record<string, Values | undefined>>): Readonly<Record<string, Values>> {
  const of = (name: string) => saved[name] ?? {};
  const [licence, account] = [of('corpcustotherissuer'), of('corpcustaccinfo')];
  const company = legalNameOf(saved as object);
  return {
    basicForm: { incorporate_date: licence['issueDate'] ?? account['tradeLicenseIssueDate'] },
    bankingForm: {
      ...renamed(of('corpcustkycent'), bankingNames),
      preferred_lang: account['preferredLanguage'],
      prefCurrency: account['accountCurrency'],
      chequebook: answerOf(account['chequeBook']),
      shareholder: answerOf(of('corpcustfatca')['ISENTITYOWNDERBYOTHER']),
    },
    sectionbForm: { Name: company, file_name: company, location: of('corpcustcontactdtls')['AREANAME'] },
  };
}

/** The bank's own words, which no customer knows. */
const bankingNames = {
  rim_codes: 'RIM_CLASS',
  applicant_type: 'APPLICANT_TYPE',
  introduced_by: 'INTRODUCED_BY',
  indicator: 'INDICATOR',
  case_id: 'CASE_ID',
  profit_centre: 'PROFIT_CENTRE',
  sic_code: 'SIC_CODE',
} as const;
