// Sends the advice of a payment to whoever should have it.
import { refuse, text } from '../../shell/ask';
import { change, defineForm, type Step } from '../../shell/form';
import { get } from '../../shell/fields';
import { openForm } from '../../shell/open';
import { opened } from '../../shell/saved';
import { required, send } from '../../shell/steps';
import { adviceChosen } from '../core/extras';
import type { FormManager } from '../../../framework/forms/manager';

function isEmail(fm: FormManager, field: string): boolean {
  if (/^[^\s@,;]+@[^\s@,;.]+(\.[^\s@,;.]+)+$/.test(get(fm, field).trim())) return true;
  change(fm, { mark: { [field]: text('ERR_INVALID_EMAIL') } });
  return false;
}

/** A phone number needs its country's code, and the code a number. */
const wholeNumber: Step = (fm) => {
  const [code, number] = ['MOBILENO_CODE', 'MOBILE_NO'].map((field) => get(fm, field));
  if (Boolean(code) === Boolean(number)) return undefined;
  const [field, message] = number ? ['MOBILENO_CODE', 'ERR_COUNTRY_CODE'] : ['MOBILE_NO', 'ERR_MOBILE_NO'];
  change(fm, { mark: { [field]: text(message) }, focus: field });
  return false;
};

/** Opens the advice from the details of a payment, with that payment's row. */
const openAdvice: Step = (fm) =>
  openForm({
    form: 'FORM_TXN_ADV',
    container: 'CONT_TXN_ADV',
    exit: 'CANCEL',
    set: { ...opened(fm).WGT_REC, REF_NO: get(fm, 'REFERENCE_NO'), TXN_TYPE: get(fm, 'TXN_TYPE_DESC') },
  });

defineForm({
  formId: 'FORM_TXN_ADV',
  on: { vyrchange: { SEND_ADV_FLAG: adviceChosen } },
  buttons: {
    CONT_TRAN_SUM_DETAILS_ADV: { VIEW_ADVICE: [openAdvice] },
    CONT_TXN_ADV: {
      SUBMIT: [
        (fm) => (get(fm, 'SEND_ADVICE') === 'Y' ? undefined : refuse('ERR_SEND_ADV')),
        { set: { SEND_ADV_FLAG: 'SEND_ADV' } },
        required({ EMAIL_ADDR: 'ERR_ADDL_EMAIL' }),
        (fm) => isEmail(fm, 'EMAIL_ADDR'),
        wholeNumber,
        send,
      ],
    },
  },
});
