/*
 * Describes the questions of the banking tab as one constant, with choices that name their list of
 * options and texts that carry a hint and a length. Only the registration number depends on
 * another answer.
 */
import { Validators } from '@angular/forms';
import { code, type Fields, optional, select, text, type Values, yesNo } from '../../core/forms/fields';
import { pattern } from '../../core/models';

/**
 * error('PEP') is the translation key 'BankingInformation.Validation.ENTER_VALID_PEP'.
 */
const error = (name: string) => `BankingInformation.Validation.ENTER_VALID_${name}`;

/** The bank's own codes mean nothing to a customer, unless the field says where they are found. */
const hint = (name: string) => `BankingInformation.${name}_hint`;

/**
 * reg_no is asked only once hawala_trading is exactly 'Yes', so not while that question is open.
 * Where yesNo gets an object instead of one key, it has separate messages for separate errors.
 * known-fields.ts fills several of these fields by key, such as rim_codes and chequebook, so a key
 * that is renamed here has to be renamed there too.
 */
export const bankingFields = {
  rim_codes: { ...select(error('RIM_CLASS_CODE'), 'rimClassLovList'), hint: hint('rim_codes') },
  applicant_type: select(error('APPLICANT_TYPE'), 'applicantTypeLovList'),
  preferred_lang: select(error('PREFERRED_LANG'), 'languageLovList'),
  id_of_introducer: { ...code(error('ID_OF_INTRODUCER')), hint: hint('id_of_introducer'), most: 30 },
  case_id: { ...code(error('APPROVAL_CASE_ID')), hint: hint('case_id'), most: 30 },
  introduced_by: select(error('INTRODUCED_BY'), 'introducerLovList'),
  remarks: { ...text(error('REMARKS')), hint: hint('remarks'), most: 200 },
  relationship_manager: { ...text(error('RELATIONSHIP_MANAGER')), hint: hint('relationship_manager'), most: 80 },
  indicator: select(error('INDICATOR'), 'indicatorLovList'),
  sic_code: { ...code(error('SIC_CODE')), hint: hint('sic_code'), most: 20 },
  profit_centre: {
    ...text(error('PROFIT_CENTRE'), Validators.pattern(pattern.numberOnlyRegex)),
    hint: hint('profit_centre'),
    only: /\d/,
    most: 20,
  },
  prefCurrency: optional(select('KycFormIndividual.ValidationMessages.selectAnOption', 'accountCurrencyLovList')),
  chequebook: yesNo({ required: error('ALLOW_CHEQUEBOOK'), disagrees: 'BankingInformation.Validation.OTHER_CHEQUEBOOK' }),
  pep: select(error('PEP'), 'pepStatusLovList'),
  shareholder: yesNo({
    required: error('OWNER_SHAREHOLDER'),
    listed: 'BankingInformation.Validation.US_SHAREHOLDER',
    disagrees: 'BankingInformation.Validation.OTHER_OWNER',
  }),
  hawala_trading: yesNo(error('HAWALA_TRADING')),
  reg_no: { ...optional(code(error('REG_NO'))), when: (values: Values) => values['hawala_trading'] === 'Yes', most: 30 },
} satisfies Fields;
