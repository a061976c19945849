// Registers a beneficiary abroad. Their bank is found by its code, or by country, city and name.
import { change, defineForm, join, readFrom, type Rule } from '../../shell/form';
import { savedTransaction } from '../../shell/saved';
import { whileSo } from '../../shell/shown';
import { bankByName, placesShown, type Places } from '../bank-by-name';
import { findBank } from '../banks';
import { get, isEntered } from '../../shell/fields';
import { aliasNameUniqueCheck, taxIDUniqueCheck, validateIBANonSubmit } from './checks';
import { bankFound } from './create';
import { bankFields, bankToIdentifierMappingKey, inverted, isChange, lockIdentity } from './fields';
import { registrationButtons } from './registration';
import { beneficiaryAbroad } from '.';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * Any value other than BANK_NAME, even an empty one, counts as a search by code.
 */
const isByName = (fm: FormManager): boolean => get(fm, 'BANK_DET') === 'BANK_NAME';
/**
 * All fields that belong to the search by name, so that otherWay can empty them together.
 */
const byName = [...Object.keys(bankToIdentifierMappingKey()), 'COUNTRY_NAME_BNL', 'STATE_NAME_BNL', 'CITY_NAME_BNL', 'CITY_NAME_BNL_US'];

/** When the user gives the bank in another way, the one before is removed, or the money would go there. */
const otherWay: Rule = {
  reset: [...bankFields, ...byName, 'COUNTRY_NAME', 'COUNTRY_CODE', 'BENE_ADDNL_INFO', 'ACCOUNT_NO'],
  hide: ['BENE_ADDNL_INFO'],
};

/**
 * What is found by name is kept in fields of its own, ending in _BNL, apart from those of the
 * search by code. The country, state and city also pass their values on to the fields without that
 * ending, and isSo ties all this to the choice in BANK_DET.
 */
const places: Places = {
  country: 'COUNTRY_NAME_BNL',
  state: 'STATE_NAME_BNL',
  city: 'CITY_NAME_BNL',
  stateCity: 'CITY_NAME_BNL_US',
  bank: 'BANK_NAME_BNL',
  more: 'BENE_ADDNL_INFO',
  clears: ['ACCOUNT_NO'],
  label: 'CITY_STATE_CBFT',
  copies: { country: ['COUNTRY_CODE'], state: ['STATE_NAME', 'STATE_CODE'], city: ['CITY_NAME', 'CITY_CODE'] },
  fill: {
    BANK_NAME_BNL: 'BANK_DESCRIPTION',
    BRANCH_NAME_BNL: 'BRANCH_NAME',
    BANK_ADDRESS_BNL: 'BANK_ADDRESS',
    BANK_IDEN_TYPE_BNL: 'BANK_IDENT_TYPE',
    BENE_IDEN_CODE_BNL: 'SWIFT_CODE',
    BANK_CODE: 'BANK_CODE',
  },
  isSo: isByName,
};

// Before sending, and only for a bank found by name, the _BNL values are read into the fields that
// the bank knows; the mapping is inverted because it runs the other way. At the start BANK_DET is
// BANK_CODE for a registered beneficiary, whatever was stored; a new one keeps a choice already
// made and otherwise gets BANK_CODE too. On submitting, bankFound comes before the check of the
// IBAN.
defineForm({
  formId: beneficiaryAbroad.form,
  sent: readFrom(inverted(bankToIdentifierMappingKey()), ({ BANK_DET }) => BANK_DET === 'BANK_NAME'),
  shown: {
    ...whileSo(
      (fm) => !isByName(fm),
      ...['BENE_IDEN_CODE', 'BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME', 'BANK_ADDRESS', 'BENE_ROUTING_NO'],
    ),
    ...whileSo(isByName, ...Object.keys(bankToIdentifierMappingKey())),
    ...placesShown(places),
    // The search by code has no place beside the search by name, but the one for the intermediary
    // bank is offered with both.
    SEARCH_BTN: (fm) => isEntered(fm) && !isByName(fm),
    INTER_SEARCH_BTN: isEntered,
  },
  enabled: lockIdentity,
  on: join(savedTransaction, bankByName(places), {
    vyrpreinitialize: {
      // A registered beneficiary's bank shows under its code, however it was found.
      form: (fm) =>
        void Object.assign(fm.model.md, { PAYMENT_VALUE: 'TELTRF', BANK_DET: (!isChange(fm) && get(fm, 'BANK_DET')) || 'BANK_CODE' }),
    },
    vyrclick: {
      // Starts from the code typed so far.
      SEARCH_BTN: (fm) => findBank('BIC', fm, { code: get(fm, 'BENE_IDEN_CODE') }),
      INTER_SEARCH_BTN: (fm) => findBank('INTER_BIC', fm),
    },
    vyrchange: {
      BANK_DET: otherWay,
      // Leaves out the code itself, or typing it would erase it. The other fields described the
      // previous bank and must not be sent with a new code.
      BENE_IDEN_CODE: (fm) => change(fm, { empty: bankFields.filter((field) => field !== 'BENE_IDEN_CODE') }),
      // Wrapped so that the check gets the form and no further arguments of the event.
      ALIAS_NAME: (fm) => aliasNameUniqueCheck(fm),
      TAX_ID: taxIDUniqueCheck,
    },
  }),
  buttons: registrationButtons(beneficiaryAbroad.container, [bankFound, validateIBANonSubmit], { BANK_DET: 'BANK_CODE' }),
});
