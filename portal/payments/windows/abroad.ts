// A payment abroad, perhaps through a bank in between.
import { change, join } from '../../shell/form';
import { get } from '../../shell/fields';
import { bankBetween } from '../core/payee/bank-between';
import { chargedAccount } from '../international/charges';
import { item, readOnly, section } from '../../shell/items';
import { toAbroad } from '.';
import { coded, purpose } from './items';
import { accountAtBank, cutOff } from './payees';
import { paymentWindow } from './window';
import { ifGiven } from '../../shell/shown';

const { codes } = toAbroad;
const ofBankBetween = ['BENE_BNK_BRNH', 'BENE_COUNTRY', 'BENE_BANK_SWIFT_CODE'];
/** In the form for phones, a bank in between can also be typed. */
const typedBetween = ['BANK_NAME', ...ofBankBetween].map((field) => `${field}_MAN`);

const asTyped = (field: string) => item('STATIC_TEXTAREA', field, { displayNmKey: field.replace('_MAN', '') });

paymentWindow(toAbroad, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...accountAtBank, CUT_OFF_TIME: cutOff() },
  facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_BANK_BIC', 'BENE_CURRENCY'],
  eitherAmount: true,
  sections: [
    section(
      'PAY_THROUGH',
      item('COMBO', 'BANK_NAME', { includeSelectInd: 'Y' }),
      ...readOnly(...ofBankBetween),
      ...typedBetween.map(asTyped),
    ),
    section('PAY_CHARGES', coded('CHARGES_TO', ['OUR', 'BEN', 'SHA']), ...readOnly('CHARGE_ACC_NUMBER')),
  ],
  references: [purpose],
  shown: {
    ...ifGiven(...ofBankBetween, ...typedBetween),
    // Where both sides bear charges, the form for phones asks for an account, too.
    CHARGE_ACC_NUMBER: (fm) => get(fm, 'CHARGES_TO') === 'OUR' || get(fm, 'CHARGE_ACC_NUMBER'),
  },
  // The form for phones only shows, and sends, the bank that this names.
  sent: { SELECT_INTER_BANK: (choice, { BANK_NAME }) => (BANK_NAME ? 'Lookup' : choice === 'Lookup' ? '' : choice) },
  on: join(
    bankBetween({
      codes,
      fill: Object.fromEntries(ofBankBetween.map((field) => [field, field])),
      params: (fm) => ({ BENE_CURRENCY: get(fm, 'BENE_CURRENCY'), BENE_SWIFT_CODE: get(fm, 'BENE_BANK_BIC'), BENE_DEF_BNK_NAME: '' }),
    }),
    {
      vyrchange: {
        BANK_NAME: (fm, name) => (name ? change(fm, { empty: typedBetween }) : undefined),
        // A form for phones has other names for the purpose: an approver would read the one before.
        PURPOSE: { empty: ['OTHER_PURPOSE', 'TRANS_PURPOSE'] },
      },
    },
    chargedAccount(['OUR']),
  ),
});
