// All payments are shown in a summary, signed and sent together. The bank answers for each of them.
import { frameworkText } from '../../../framework/core/bundles';
import { maskCard } from '../../../framework/forms/card-numbers';
import { isKnown } from '../../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { fingerprint, type SentForm } from '../../../framework/forms/intention';
import { isResponseGiven, isSignatureRefused, VYRREAUTHENTICATION } from '../../../framework/forms/signing';
import { jsonData } from '../../../framework/forms/submission';
import { multiselectconfirm } from '../../activity/outcome';
import { outcomesIn, withReferences } from '../../activity/refusals';
import { codeParams, refuse, refusedSignature, saveNew, text, type Codes } from '../../shell/ask';
import { get, isTicked } from '../../shell/fields';
import { change, defineForm, type Step } from '../../shell/form';
import { drawn } from '../../shell/items';
import { openForm } from '../../shell/open';
import { amountWithCurrency } from '../../shell/payment-data';
import { drawRows } from '../../shell/rows';
import { opened } from '../../shell/saved';
import { usualWindow } from '../../shell/window';
import { askSignature } from '../../uploads/core';
import { added, addedOf, keepPayment, takeOut, type Added } from './added';
import { chosenKind, kindOf, TYPE } from './kinds';
import type { FormManager } from '../../../framework/forms/manager';

export const codes: Codes = { product: 'PAYMNT', subProduct: 'ONLBLK', function: 'BLKTXN', page: 'ONLINE_BULK' };

/**
 * What stands for the whole list when it is sent, for as long as the form is open. The
 * list may change between two attempts, so each payment also has an ID of its own.
 */
interface List extends SentForm {
  /** The IDs of payments that the bank has accepted. */
  accepted: unknown[];
}
const lists = new WeakMap<FormManager, List>();
const listOf = (fm: FormManager): List => {
  const list = lists.get(fm) ?? { getModelData: () => ({}), accepted: [] };
  lists.set(fm, list);
  return list;
};

/**
 * Gives each payment an ID that is made of what it is about. If it is typed anew after a lost answer, it gets the same ID: the bank says what
 * became of it, and pays nobody twice. If a list has the same payment twice, these are two. So is one that is added after the bank has accepted
 * the first.
 */
function nameEach(fm: FormManager, list: string): void {
  const named = new Set([...listOf(fm).accepted, ...added(fm).map(({ payment }) => payment.REQUEST_ID)]);
  for (const each of added(fm)) {
    if (each.payment.REQUEST_ID) continue;
    const { INPUT_DEBIT_ACC_NO, BENE_ACC_NO, PAYMENT_CURRENCY, PAYMENT_AMOUNT } = each.payment;
    const about = fingerprint(each.kind.type, INPUT_DEBIT_ACC_NO, BENE_ACC_NO, PAYMENT_CURRENCY, PAYMENT_AMOUNT);
    let REQUEST_ID = `${list}-${about}`;
    while (named.has(REQUEST_ID)) REQUEST_ID += '+';
    named.add(REQUEST_ID);
    keepPayment(fm, { ...each, payment: { ...each.payment, REQUEST_ID } });
  }
}

const summary = { form: 'ONLINE_BULK_PRECONFIRM', container: 'CONTAINER_BLKPYMT_PRECONFIRM' };

/** Whether a payment has been typed, but not added. */
export const isTyping = (fm: FormManager): boolean => {
  const kind = chosenKind(fm);
  return kind !== undefined && get(fm, `${kind.prefix}PAYMENT_AMOUNT`) !== '';
};
/** Closes the fields of a kind, so that another can be chosen. */
export const closeKind = (fm: FormManager): void => change(fm, { hide: ['FORM_EXCHNG_RATE'], empty: [TYPE], unmark: [TYPE] });

export const review: Step = async (fm) => {
  if (!added(fm).length) return refuse('ERR_BLK_TXN_NONE');
  if (isTyping(fm)) return refuse('ERR_BLK_TXN_NOT_ADDED');
  if (!isTicked(fm, 'TERMS_COND_CHK')) {
    change(fm, { mark: { TERMS_COND_CHK: text('ERR_BLK_TXN_TERMS') }, focus: 'TERMS_COND_CHK' });
    return false;
  }
  const signature = await askSignature(codeParams(codes));
  await openForm({
    ...summary,
    // "Close" asks no question: the payments are still in their form.
    exit: 'CLOSE',
    extra: () => ({ from: fm, payments: added(fm) }),
    prepare: (next) => void (signature && VYRREAUTHENTICATION.addReauthForm(next, signature)),
  });
};

const label = (name: string, otherwise: string): string => frameworkText(`LBL_BULK_${name}`, otherwise);
const drawPayments = (fm: FormManager): HTMLElement =>
  drawRows({
    rows: (opened(fm).payments as Added[]).map(({ payment }) => payment),
    none: '',
    columns: [
      { id: 'BENE_ACC_NAME', label: label('TO', 'To') },
      {
        id: 'BENE_ACC_NO',
        label: label('ACCOUNT', 'Account'),
        text: ({ BENE_ACC_NO, TXN_TYPE }) => (kindOf(TXN_TYPE)?.isCard ? maskCard(BENE_ACC_NO) : BENE_ACC_NO),
      },
      {
        id: 'PAYMENT_AMOUNT',
        label: label('AMOUNT', 'Amount'),
        isNumeric: true,
        text: ({ PAYMENT_AMOUNT, PAYMENT_CURRENCY }) => amountWithCurrency(PAYMENT_AMOUNT, PAYMENT_CURRENCY),
      },
      { id: 'INPUT_DEBIT_ORG_ACC_NO', label: label('FROM', 'From') },
      { id: 'INPUT_VALUE_DATE', label: label('ON', 'On'), isDate: true },
    ],
  }).element;

/** Payments that the bank has accepted leave the form. Those that it refused, or says nothing about, stay to be corrected or sent again. */
const send: Step = async (fm) => {
  if (!isResponseGiven(fm)) return false;
  const { from, payments } = opened(fm) as { from: FormManager; payments: Added[] };
  const { PARAM1, PARAM2, AUTH_TYPE } = fm.getModelData();
  closeKind(from);
  /** As it stands in the form, with the ID that it got. */
  const current = ({ kind, index }: Added): Added => addedOf(from, kind)[index];
  const reply = await saveNew(listOf(from), codes, 'SUBMIT_BULK', (list) => {
    if (list) nameEach(from, list);
    return {
      REQUEST_ID: `${list}-${Date.now()}`,
      REQUEST_TYPE: 'VALIDATE',
      ...jsonData({ PAYMENTS: payments.map((each) => current(each).payment), PARAM1, PARAM2, AUTH_TYPE }),
    };
  }).catch(refusedSignature);
  if (isSignatureRefused(reply)) {
    VYRREAUTHENTICATION.validateAttempts(reply);
    return false;
  }
  VYRFORMCONTAINER.closeForm(fm);
  const outcomes = payments.map((_, position) => outcomesIn(reply)[position]);
  // From the last to the first, because those behind a removed one move up.
  for (const [position, each] of [...payments.entries()].reverse()) {
    if (!isKnown(outcomes[position])) continue;
    if (outcomes[position].ERR_CODE) {
      keepPayment(from, { ...each, payment: { ...each.payment, REQUEST_ID: undefined } });
      continue;
    }
    listOf(from).accepted.push(current(each).payment.REQUEST_ID);
    takeOut(from, each);
  }
  if (!outcomes.every((outcome) => isKnown(outcome))) listOf(from).intention?.expectAnswer();
  if (!added(from).length) VYRFORMCONTAINER.closeForm(from);
  multiselectconfirm.getConfirmationWindow(
    withReferences(
      reply,
      payments.map(({ payment }) => ({ TXN_REF_NUM: '', row: { TXN_TO: payment.BENE_ACC_NAME } })),
    ),
  );
};

usualWindow({
  formId: summary.form,
  title: label('SUMMARY', 'Send these payments'),
  items: [drawn('PAYMENTS')],
  containers: { [summary.container]: ['CONFIRM'] },
});
defineForm({
  formId: summary.form,
  on: { vyrexternalplugin: { PAYMENTS: drawPayments } },
  buttons: { [summary.container]: { CONFIRM: [send] } },
});
