// Registers a card that the company pays: one of this bank, or one of another bank, which also needs that bank's code.
import { text } from '../../shell/ask';
import { change, defineForm, join, readFrom, type Rule, type Step } from '../../shell/form';
import { savedTransaction } from '../../shell/saved';
import { bankCodeIn, codeColumn, findBank, type Kind } from '../banks';
import { mandatoryLabel } from '../core/codes';
import { get, isEntered, isViewMode } from '../../shell/fields';
import { aliasNameUniqueCheck, CardNoValidation } from './checks';
import { bankFields, copyBack, details, ecrdpayCardMappingKey, identity, inverted, isChange, lockIdentity } from './fields';
import { registrationButtons } from './registration';
import { cardBeneficiary } from '.';
import type { FormManager } from '../../../framework/forms/manager';

/**
 * Any other PAY_TYPE, even an empty one, counts as a card of this bank.
 */
const isForeign = (fm: FormManager): boolean => get(fm, 'PAY_TYPE') === 'ECRDPAY';

const codeOf = (fm: FormManager) => bankCodeIn(get(fm, 'COUNTRY_CODE'));

/**
 * Runs once the form is initialized and after each change of country. Without a country the label
 * stays as it was. The mark for a mandatory field is left out when the form is only viewed.
 */
export function idenCodeLabelChange(fm: FormManager): void {
  if (!get(fm, 'COUNTRY_CODE')) return;
  const label = text(codeOf(fm).label);
  fm.setLabel('IDEN_CODE_CMP_ECRDPAY', isViewMode(fm) ? label : mandatoryLabel(label));
}

/** Opens the search for a bank whose code goes into `field`. */
export const idenCodeFormOpen = (fm: FormManager, _asker: string, field: string, kind: Kind): Promise<void> =>
  findBank(kind, fm, { code: get(fm, field), fill: { [field]: codeColumn(kind) } });

const typeChosen: Rule = (fm, type: string) => {
  // Both sets of fields go, the plain ones and those ending in _ECRDPAY, so that nothing typed for
  // one kind of card is left behind for the other.
  const before = [
    ...identity,
    ...details,
    ...bankFields,
    ...Object.keys(ecrdpayCardMappingKey()),
    'CURRENCY',
    'CARD_TYPE',
    'COUNTRY_NAME',
    'COUNTRY_CODE',
  ];
  change(fm, { reset: before, set: { BENE_COMBO: type, PAYMENT_VALUE: type } });
};
const countryChosen: Rule = (fm, country: string) => {
  change(fm, { reset: bankFields, set: { COUNTRY_CODE: country } });
  // Must follow the change above: the label is chosen by the COUNTRY_CODE set there.
  idenCodeLabelChange(fm);
};

const codeGiven: Step = (fm) => {
  // A registered card passes without a code, since lockIdentity keeps the user from entering one.
  if (!isForeign(fm) || isChange(fm) || get(fm, 'BENE_IDEN_CODE')) return undefined;
  // The country decides which code it is, and brings its field.
  const [field, label] = get(fm, 'COUNTRY_CODE')
    ? ['BENE_IDEN_CODE', codeOf(fm).label]
    : ['COUNTRY_NAME_ECRDPAY', 'LBL_BENEFICIARY_BANK_COUNTRY'];
  change(fm, { mark: { [field]: `${text('ERR_COMMON')} ${text(label)}` }, focus: field });
  return false;
};

defineForm({
  formId: cardBeneficiary.form,
  masked: ['ACCOUNT_NO', 'ACCOUNT_NO_ECRDPAY'],
  sent: readFrom(inverted(ecrdpayCardMappingKey()), ({ PAY_TYPE }) => PAY_TYPE === 'ECRDPAY'),
  shown: {
    SEARCH_BTN: isEntered,
    FORM_CARD_TCRDPAY: (fm) => !isForeign(fm),
    FORM_CARD_ECRDPAY: isForeign,
    FORM_CARD_ECRDPAY_IDENCODE: (fm) => isForeign(fm) && get(fm, 'COUNTRY_CODE'),
  },
  enabled: lockIdentity,
  on: join(savedTransaction, {
    vyrpreinitialize: {
      form(fm) {
        // A record with only PAYMENT_VALUE 'ECRDPAY' gets ECRDPAY in all three fields; with
        // neither value, all become TCRDPAY.
        const type = get(fm, 'PAY_TYPE') || get(fm, 'PAYMENT_VALUE') || 'TCRDPAY';
        Object.assign(fm.model.md, { PAY_TYPE: type, BENE_COMBO: type, PAYMENT_VALUE: type });
        // An ACCOUNT_NO at this point comes with a record, under the bank's names. The visible
        // fields have their own, so ACCOUNT_NO is copied to ACCOUNT_NO_ECRDPAY, and so on.
        if (type === 'ECRDPAY' && get(fm, 'ACCOUNT_NO')) copyBack(fm, ecrdpayCardMappingKey());
      },
    },
    vyrafterinitialized: { form: idenCodeLabelChange },
    vyrclick: { SEARCH_BTN: (fm) => idenCodeFormOpen(fm, 'BENE', 'BENE_IDEN_CODE', codeOf(fm).kind) },
    vyrchange: {
      PAY_TYPE: typeChosen,
      ACCOUNT_NO: CardNoValidation,
      COUNTRY_NAME_ECRDPAY: countryChosen,
      // Wrapped because a rule also receives the new value, which would otherwise be taken for the
      // `field` argument.
      ALIAS_NAME: (fm) => aliasNameUniqueCheck(fm),
      ALIAS_NAME_ECRDPAY: (fm) => aliasNameUniqueCheck(fm, 'ALIAS_NAME_ECRDPAY'),
    },
  }),
  buttons: registrationButtons(cardBeneficiary.container, [codeGiven], {
    PAY_TYPE: 'TCRDPAY',
    BENE_COMBO: 'TCRDPAY',
    PAYMENT_VALUE: 'TCRDPAY',
  }),
});
