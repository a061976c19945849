// Registers whom the company pays at home or within the bank. The country says by which code their bank is found.
import { text } from '../../shell/ask';
import { change, defineForm, type Rule, type Step } from '../../shell/form';
import { savedTransaction } from '../../shell/saved';
import { findBank } from '../banks';
import { firstOf, get, isViewMode } from '../core/fields';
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

/** A code that is typed over no longer belongs to the bank that was found. */
const codeTyped: Rule = (fm) => change(fm, { empty: bankFields.filter((field) => field !== 'BENE_IDEN_CODE') });
const search: Rule = (fm) =>
  findBank(kindOfCode[get(fm, 'COUNTRY_CODE')] ?? 'BIC', fm, { code: get(fm, 'BENE_IDEN_CODE'), fill: { COUNTRY_NAME: 'COUNTRY_CODE' } });

/** A registered one keeps its bank; who gets drafts has none. */
export const bankFound: Step = (fm) => {
  if (isChange(fm) || firstOf(fm, 'BANK_NAME', 'BANK_NAME_BNL', 'BANK_NAME_E')) return undefined;
  change(fm, { mark: { BENE_IDEN_CODE: text('ERR_BANK_NOT_FOUND') }, focus: 'BENE_IDEN_CODE' });
  return false;
};

/** Nothing is searched for where the form is only read. */
export const isTyped = (fm: FormManager): boolean => !isViewMode(fm);

/** The bank's record says in its own fields what the user chooses here. */
const ofRecord = (fm: FormManager): void => {
  const { md } = fm.model;
  md.BENE_COMBO ||= md.PAYMENT_VALUE;
  md.COUNTRY_NAME ||= md.COUNTRY_CODE;
};

defineForm({
  formId: newBeneficiary.form,
  shown: { SEARCH_BTN: isTyped },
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
  buttons: registrationButtons(newBeneficiary.container, [bankFound, validateIBANonSubmit]),
});
