// A payment across a border, to a registered payee or to one who is typed in.
import { change, defineButtons, defineForm, join, type Rule } from '../../shell/form';
import { get } from '../../shell/fields';
import { showCutOff } from '../core/amounts/currency';
import { toOthers } from '../core/to-others';
import { checkAccount } from '../core/payee/beneficiary';
import { templateDelete } from '../core/templates/stored';
import { withTemplate } from './buttons';
import { chargedAccount } from './charges';
import { amountNeeds } from './needs';
import { foundBank, payeeBank } from './payee-bank';
import { crossPayment } from '.';

const { codes, form: formId } = crossPayment;
const pattern = toOthers({
  form: crossPayment,
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  charged: ['OUR'],
  bank: foundBank,
});
/** Another bank removes the account, but not the payee's name. */
const bank = payeeBank(['BENE_BIC_TYPE_ADHOC', 'BENE_AC_NO'], (fm) => get(fm, 'payee_type') !== 'REGIS');
/**
 * Only an emptied SWIFT_CODE resets BENE_AC_NAME. Going from one code straight to another returns
 * undefined here, so the name stays.
 */
const noBank: Rule = (fm, code: string) => (code ? undefined : change(fm, { reset: ['BENE_AC_NAME'] }));
const cutOff = showCutOff(codes);

// Later keys replace those spread from pattern, so shown has to spread pattern.shown again and on
// has to join pattern.on, or the common rules would be lost. Where both define the same field in
// shown, the one from bank wins.
defineForm({
  ...pattern,
  formId,
  buttons: withTemplate(crossPayment, pattern.buttons),
  shown: { ...pattern.shown, ...bank.shown },
  on: join(
    pattern.on,
    bank.on,
    chargedAccount(['OUR']),
    amountNeeds,
    { vyrafterselect: { BENE_ACC_NO: cutOff }, vyrchange: { SWIFT_CODE: noBank, PAYMENT_CURRENCY: cutOff } },
    checkAccount('BENE_AC_NO', 'COUNTRY_CODE', { chosenBy: 'COUNTRY_NAME_E' }),
  ),
});
// This container name has to equal the one given as deletes for crossPayment in index.ts.
defineButtons({ CONTAIN_CROSSTEMP_DEL: { DELETE: [(_fm, button) => templateDelete(button)] } });
