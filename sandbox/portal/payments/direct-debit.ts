/*
 * Offers a form to pay a creditor by SEPA direct debit, opened from the menu of an own account.
 * The creditor is picked from the list WGT_PAYEES, and the entries can be sent on, kept as a draft
 * or cleared.
 */
import { clear, container, form, goOn, inCurrency, needed, rowMenu, saveDraft, type Codes } from '../build';
import type { Share } from '../share';
import { from, section } from './sections';
import { lookup } from './to-others';

/**
 * Given to both the creditor's lookup and the container, so the two stay in step. The menu entry
 * needs the right SAVE_TXN.
 */
const codes: Codes = ['PAYMNT', 'SEPADD', 'CRSEPD', 'PMNT_INIT'];

/** A creditor of the euro area collects from the company's account. */
export const directDebit: Share[] = [
  form({
    id: 'FORM_PAYMNT_CRSEPD',
    title: ['SEPA direct debit', 'خصم مباشر (SEPA)'],
    items: [
      from,
      section(
        'PAY_TO',
        ['Who collects it', 'الدائن'],
        ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Creditor', 'الدائن'], needed(lookup('WGT_PAYEES', 'ACCO_NAME', codes))],
        ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
        ['STATIC', 'BENE_BANK', ['Bank', 'البنك']],
      ),
      ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Amount', 'المبلغ'], needed({ ...inCurrency('INPUT_DEBIT_CURRENCY'), integrallength: 13 })],
      ['TEXT', 'payRef', ['Mandate reference', 'مرجع التفويض'], needed({ maxLength: 35 })],
    ],
  }),
  container({
    id: 'CONTAINER_CRSEPD',
    form: 'FORM_PAYMNT_CRSEPD',
    codes,
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: saveDraft, CLEAR: clear },
  }),
  rowMenu('WGT_OWN_ACCOUNTS', { CNTX_SEPA_DEBIT: { label: ['SEPA direct debit', 'خصم مباشر (SEPA)'], needs: 'SAVE_TXN' } }),
];
