// Registers a beneficiary in the country or at this bank. The country decides by which code their bank is found.
import { text } from '../../shell/ask';
import { change, defineForm, type Rule, type Step } from '../../shell/form';
import { savedTransaction } from '../../shell/saved';
import { findBank } from '../banks';
import { firstOf, get, isEntered } from '../../shell/fields';
import { aliasNameUniqueCheck, taxIDUniqueCheck, validateIBANonSubmit } from './checks';
import { bankFields, isChange, lockIdentity, resetBeneDetailsFields } from './fields';
import { registrationButtons } from './registration';
import './remove';
import { newBeneficiary } from '.';
import type { FormManager } from '../../../framework/forms/manager';

const kindOfCode: Record<string, Parameters<typeof findBank>[0]> = { GB: 'SORT', IN: 'IFSC' };

const typeChosen: Rule = (fm, type: string) => {
  resetBeneDetailsFields(fm);
  change(fm, { set: { PAYMENT_VALUE: type } });
};
const countryChosen: Rule = (fm, country: string) => change(fm, { reset: [...bankFields, 'ACCOUNT_NO'], set: { COUNTRY_CODE: country } });

/** When the code is changed, what belonged to the bank before goes. */
const codeTyped: Rule = (fm) => change(fm, { empty: bankFields.filter((field) => field !== 'BENE_IDEN_CODE') });
const search: Rule = (fm) =>
  findBank(kindOfCode[get(fm, 'COUNTRY_CODE')] ?? 'BIC', fm, { code: get(fm, 'BENE_IDEN_CODE'), fill: { COUNTRY_NAME: 'COUNTRY_CODE' } });

/** The beneficiary needs a bank. A registered one has it already. */
export const bankFound: Step = (fm) => {
  if (isChange(fm) || firstOf(fm, 'BANK_NAME', 'BANK_NAME_BNL', 'BANK_NAME_E')) return undefined;
  const field = get(fm, 'BANK_DET') === 'BANK_NAME' ? 'BANK_NAME_BNL' : 'BENE_IDEN_CODE';
  change(fm, { mark: { [field]: text('ERR_BANK_NOT_FOUND') }, focus: field });
  return false;
};

/** A card has neither a bank to find nor an account's number. */
const unlessCard =
  (step: Step): Step =>
  (fm, button) =>
    get(fm, 'PAYMENT_VALUE') === 'TCRDPAY' ? undefined : step(fm, button);

/** The bank's record has kind and country under other names than these fields. */
const ofRecord = (fm: FormManager): void => {
  const { md } = fm.model;
  md.BENE_COMBO ||= md.PAYMENT_VALUE;
  md.COUNTRY_NAME ||= md.COUNTRY_CODE;
};

defineForm({
  formId: newBeneficiary.form,
  shown: { SEARCH_BTN: isEntered },
  enabled: lockIdentity,
  on: {
    ...savedTransaction,
    vyrpreinitialize: { form: ofRecord },
    vyrclick: { SEARCH_BTN: search },
    vyrchange: {
      BENE_COMBO: typeChosen,
      COUNTRY_NAME: countryChosen,
      BENE_IDEN_CODE: codeTyped,
      ALIAS_NAME: (fm) => aliasNameUniqueCheck(fm),
      TAX_ID: taxIDUniqueCheck,
    },
  },
  buttons: registrationButtons(newBeneficiary.container, [bankFound, validateIBANonSubmit].map(unlessCard)),
});
