// A transfer to a registered customer of the bank, in the manner of the newer payment forms.
import { change, defineForm, join, type Step } from '../../shell/form';
import { commonPayment } from '../core/common-form';
import { get } from '../core/fields';
import { inBank } from '../forms';

const container = 'CONTAINER_INTRABANK_FT';
const { on, buttons } = commonPayment({ ...inBank, container });
const { TEMPLATE, CLEAR, ...sending } = buttons[container];

/** The bank reads in another place which amount is fixed. */
const fixedAmount: Step = (fm) => change(fm, { set: { AMOUNT_TYPE: get(fm, 'CDFLAG'), PAYMENT_MODE: inBank.codes.subProduct } });
const steps = { ...sending, SAVE_TEMP: TEMPLATE };

defineForm({
  formId: 'FORM_INTRABANK_FT', shown: { FORM_EXCHNG_RATE: (fm) => get(fm, 'EXCHNG_RATE_DTLS') !== '' },
  on: join(on, {
    // Within the bank the money arrives in the currency of the account.
    vyrafterselect: { BENE_ACC_NO: (fm) => change(fm, { choose: { PAYMENT_CURRENCY: get(fm, 'BENE_CURRENCY') } }) },
    vyrchange: { PAYMENT_CURRENCY: (fm, currency) => change(fm, { set: { INPUT_CREDIT_AMOUNT_CURR: currency } }) },
  }),
  buttons: { [container]: { CLEAR, ...Object.fromEntries(Object.entries(steps).map(([action, own]) => [action, [fixedAmount, ...own]])) } },
});
