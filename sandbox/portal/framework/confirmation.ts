import { container, form, inCurrency, type Item } from '../build';
import type { Share } from '../share';

const headerItems: Item[] = [
  ['STATIC', 'OD_REF_NO', ['Reference', 'المرجع']],
  ['STATIC', 'MESSAGE', ['Status', 'الحالة']],
  ['STATIC', 'OD_REJECT_REASON', ['Reason', 'السبب']],
];
/** The form below shows the new values. Approvers also need to know who asks for them, and what was there before. */
const savedItems: Item[] = [
  ...headerItems,
  ['STATIC', 'MAKER_NAME', ['Made by', 'أنشأها']],
  ['STATIC', 'TXN_CHANGES', ['What changes', 'ما يتغير']],
];

/** After an action: first what it was about, last what is to do. */
const outcomeItems: Item[] = [
  ['STATIC_AMOUNT', 'OD_AMOUNT', ['Amount', 'المبلغ'], inCurrency('OD_CURRENCY')],
  ['STATIC', 'OD_BENE_NAME', ['To', 'إلى']],
  ...headerItems,
  ['STATIC', 'OD_NEXT_STEP', ['What comes next', 'الخطوة التالية']],
];

const codes: Parameters<typeof container>[0]['codes'] = ['CUSER', 'CUSER', 'VSBLTY', 'CONFIRM'];

/** The form above a saved transaction, and the one that tells the user the outcome of a new one. */
const confirmation: Share[] = [
  form({ id: 'TXN_HEADER_FORM', title: ['Transaction', 'المعاملة'], items: savedItems }),
  form({ id: 'TXN_HEADER_FORM_LEFT_ALIGNED', title: ['Transaction', 'المعاملة'], items: savedItems }),
  form({ id: 'VYR_CONFIRM_FORM', title: ['Confirmation', 'تأكيد'], items: outcomeItems }),
  container({
    id: 'CONTAINER_VYR_CONFIRM',
    form: 'VYR_CONFIRM_FORM',
    codes,
    exit: 'CUSTOM',
    buttons: { CONF_CLOSE: { label: ['Done', 'تم'] } },
  }),
];
export default confirmation;
