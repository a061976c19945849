import type { Values } from '../../core/forms/fields';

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
export const toldFields = (saved: Readonly<Record<string, Values | undefined>>): Readonly<Record<string, Values>> => ({
  basicForm: { incorporate_date: saved['corpcustotherissuer']?.['issueDate'] },
  bankingForm: {
    case_id: saved['corpcustkycent']?.['CASE_ID'],
    profit_centre: saved['corpcustkycent']?.['PROFIT_CENTRE'],
    sic_code: saved['corpcustkycent']?.['SIC_CODE'],
    preferred_lang: saved['corpcustaccinfo']?.['preferredLanguage'],
  },
});
