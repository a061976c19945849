// A transfer to a registered customer of the bank, in the manner of the newer payment forms.
import { change, defineForm, join } from '../../shell/form';
import { commonPayment } from '../core/common-form';
import { get } from '../core/fields';
import { inBank } from '../forms';

const container = 'CONTAINER_INTRABANK_FT';
const { on, buttons } = commonPayment({ ...inBank, container });
const { TEMPLATE, ...others } = buttons[container];

defineForm({
  formId: 'FORM_INTRABANK_FT',
  // The bank reads in another place which amount is fixed.
  sent: { AMOUNT_TYPE: (_, { CDFLAG }) => CDFLAG, PAYMENT_MODE: () => inBank.codes.subProduct },
  shown: { FORM_EXCHNG_RATE: (fm) => get(fm, 'EXCHNG_RATE_DTLS') !== '' },
  on: join(on, {
    // Within the bank the money arrives in the currency of the account.
    vyrafterselect: { BENE_ACC_NO: (fm) => change(fm, { choose: { PAYMENT_CURRENCY: get(fm, 'BENE_CURRENCY') } }) },
    vyrchange: { PAYMENT_CURRENCY: (fm, currency) => change(fm, { set: { INPUT_CREDIT_AMOUNT_CURR: currency } }) },
  }),
  buttons: { [container]: { ...others, SAVE_TEMP: TEMPLATE } },
});
