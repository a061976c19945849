// A payment abroad, perhaps through a bank in between.
import { join } from '../../shell/form';
import { get } from '../../shell/fields';
import { bankBetween } from '../core/payee/bank-between';
import { chargedAccount } from '../international/charges';
import { item, readOnly, section } from '../../shell/items';
import { toAbroad } from '.';
import { coded, purpose } from './items';
import { accountAtBank, cutOff } from './payees';
import { paymentWindow } from './window';

const { codes } = toAbroad;
const ofBankBetween = ['BENE_BNK_BRNH', 'BENE_COUNTRY', 'BENE_BANK_SWIFT_CODE'];

paymentWindow(toAbroad, {
  payees: ['WGT_PAYEES', 'ACCO_NAME'],
  fill: { ...accountAtBank, CUT_OFF_TIME: cutOff() },
  facts: ['BENE_ACC_NAME', 'BENE_BANK', 'BENE_BANK_BIC', 'BENE_CURRENCY'],
  eitherAmount: true,
  sections: [
    section('PAY_THROUGH', item('COMBO', 'BANK_NAME', { includeSelectInd: 'Y' }), ...readOnly(...ofBankBetween)),
    section('PAY_CHARGES', coded('CHARGES_TO', ['OUR', 'BEN', 'SHA']), ...readOnly('CHARGE_ACC_NUMBER')),
  ],
  references: [purpose],
  shown: {
    ...Object.fromEntries(ofBankBetween.map((field) => [field, (fm) => get(fm, field)])),
    CHARGE_ACC_NUMBER: (fm) => get(fm, 'CHARGES_TO') === 'OUR',
  },
  on: join(
    bankBetween({
      codes,
      fill: Object.fromEntries(ofBankBetween.map((field) => [field, field])),
      params: (fm) => ({ BENE_CURRENCY: get(fm, 'BENE_CURRENCY'), BENE_SWIFT_CODE: get(fm, 'BENE_BANK_BIC'), BENE_DEF_BNK_NAME: '' }),
    }),
    chargedAccount(['OUR']),
  ),
});
