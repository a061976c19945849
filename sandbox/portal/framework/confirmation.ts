import { container, form, type Item } from '../build';
import type { Share } from '../share';

const headerItems: Item[] = [
  ['STATIC', 'OD_REF_NO', ['Reference', 'المرجع']],
  ['STATIC', 'MESSAGE', ['Status', 'الحالة']],
  ['STATIC', 'OD_REJECT_REASON', ['Reason', 'السبب']],
];

const codes: Parameters<typeof container>[0]['codes'] = ['CUSER', 'CUSER', 'VSBLTY', 'CONFIRM'];

/** What stands above a saved transaction, and what the user reads once one was sent. */
const confirmation: Share[] = [
  form({ id: 'TXN_HEADER_FORM', title: ['Transaction', 'المعاملة'], items: headerItems }),
  form({ id: 'TXN_HEADER_FORM_LEFT_ALIGNED', title: ['Transaction', 'المعاملة'], items: headerItems }),
  form({ id: 'VYR_CONFIRM_FORM', title: ['Confirmation', 'تأكيد'], items: headerItems }),
  container({
    id: 'CONTAINER_VYR_CONFIRM', form: 'VYR_CONFIRM_FORM', codes, exit: 'CUSTOM',
    buttons: { CONF_CLOSE: { label: ['Done', 'تم'] } },
  }),
  // Its form and its buttons come from the transaction that is shown in it.
  container({ id: 'PRE_CONFIRM_WIN', form: 'VYR_CONFIRM_FORM', codes, exit: 'CUSTOM', buttons: {} }),
];
export default confirmation;
