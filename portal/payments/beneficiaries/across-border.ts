// Registers a beneficiary in another country. Their bank is found by its BIC or, if the user doesn't know that, typed in.
import { preferences } from '../../../framework/core/preferences';
import { codeParams, text } from '../../shell/ask';
import { change, defineForm, join, readFrom, type Rule, type Step } from '../../shell/form';
import { isNew, savedTransaction } from '../../shell/saved';
import { findBank } from '../banks';
import { beneficiaries } from '../core/codes';
import { get, isEntered } from '../../shell/fields';
import { labelBank, labelRouting } from '../core/payee/bank-labels';
import { aliasNameUniqueCheck, taxIDUniqueCheck, validateIBANonSubmit } from './checks';
import { bankFound } from './create';
import { bankFields, isChange, lockIdentity } from './fields';
import { registrationButtons } from './registration';
import { beneficiaryAcrossBorder } from '.';
import { whileSo } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

/** Field that the bank reads <- field in which the user types. */
const typedBank = {
  BANK_NAME: 'BANK_NAME_E',
  BRANCH_NAME: 'BRANCH_NAME_E',
  CITY_NAME: 'CITY_NAME_E',
  COUNTRY_NAME: 'COUNTRY_NAME_E',
  COUNTRY_CODE: 'COUNTRY_NAME_E',
};
const typedFields = [...new Set(Object.values(typedBank))];

/** The answer also has the names that each country has for its banks' numbers. */
const firstValues = (fm: FormManager) =>
  isNew(fm)
    ? {
        ...codeParams({ ...beneficiaries, function: 'INITBENE' }),
        PAGE_CODE_TYPE: beneficiaries.page,
        INPUT_ACTION: 'INIT_ACTION',
        INPUT_MODE: 'INITIATE',
        INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
      }
    : undefined;

function label(fm: FormManager): void {
  labelBank(fm);
  for (const [field, country] of [
    ['BENE_ROUTING_NO', 'COUNTRY_CODE'],
    ['BENE_BANK_BIC_INTER', 'INTER_COUNTRY_CODE'],
  ])
    if (get(fm, country)) labelRouting(fm, field, get(fm, country));
}

/** When the code is changed, what belonged to the bank before goes. */
const codeTyped: Rule = (fm) => {
  change(fm, { reset: [...bankFields.filter((field) => field !== 'BENE_IDEN_CODE'), ...typedFields, 'COUNTRY_NAME', 'COUNTRY_CODE'] });
  label(fm);
};

/** Without the country, the account's number can't be checked. */
const countryGiven: Step = (fm) => {
  if (isChange(fm) || get(fm, 'COUNTRY_CODE') || get(fm, 'COUNTRY_NAME_E')) return undefined;
  change(fm, { mark: { COUNTRY_NAME_E: `${text('ERR_COMMON')} ${text('LBL_BENEFICIARY_BANK_COUNTRY')}` }, focus: 'COUNTRY_NAME_E' });
  return false;
};

defineForm({
  formId: beneficiaryAcrossBorder.form,
  sent: readFrom(typedBank, ({ BENE_IDEN_CODE, INPUT_MODE }) => !BENE_IDEN_CODE && INPUT_MODE !== 'AUTH_EDIT'),
  shown: { SEARCH_BTN: isEntered, INTER_SEARCH_BTN: isEntered },
  enabled: { ...lockIdentity, ...whileSo((fm) => !isChange(fm), ...typedFields) },
  on: join(savedTransaction, {
    vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, { BENE_COMBO: 'UKCBFT', PAYMENT_VALUE: 'UKCBFT' }) },
    vyrpremodelload: { form: firstValues },
    vyrafterinitialized: { form: label },
    vyrclick: {
      SEARCH_BTN: (fm) => findBank('BIC', fm, { code: get(fm, 'BENE_IDEN_CODE') }),
      INTER_SEARCH_BTN: (fm) => findBank('INTER_BIC', fm),
    },
    vyrchange: { BENE_IDEN_CODE: codeTyped, ALIAS_NAME: (fm) => aliasNameUniqueCheck(fm), TAX_ID: taxIDUniqueCheck },
  }),
  buttons: registrationButtons(beneficiaryAcrossBorder.container, [bankFound, countryGiven, validateIBANonSubmit]),
});
