/*
 * Describes the form on which a company chooses open invoices and the account that pays them, with
 * the container, reply and texts that it needs. The reply reads the open invoices from the ledger
 * for the signed-in user's company, so the request can't name another one. What is sent from here
 * is checked in refuseBill, which hands ARAMCO payments to the module that also lists the
 * invoices.
 */
import { clear, container, form, goOn, inCurrency, needed, type Codes } from '../build';
import { section } from '../payments/sections';
import { accountLookup } from '../payments/shared';
import type { Share } from '../share';
import { openInvoices } from './open-invoices';

/**
 * ARAMCO is the code on which refuseBill branches, and ARAMPAY returns in the key of the reply
 * below, so these must change together.
 */
const codes: Codes = ['PAYMNT', 'ARAMCO', 'ARAMPAY', 'ARAMCO_PAY'];

/** Invoices that a supplier has sent to the bank. */
export const invoices: Share[] = [
  form({
    id: 'FORM_ARAMCO_PAYMENT',
    title: ['Supplier invoices', 'فواتير الموردين'],
    about: { to: 'INVOICES' },
    items: [
      section(
        'INV_OPEN',
        ['Open invoices', 'الفواتير المستحقة'],
        ['EXTERNAL_PLUGIN', 'paymentgrid'],
        ['STATIC', 'INVOICES', ['Chosen', 'المختارة']],
      ),
      section(
        'INV_FROM',
        ['From', 'من'],
        ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
        ['STATIC_AMOUNT', 'INPUT_AVAILABLE_BAL', ['Available', 'المتاح'], inCurrency('INPUT_DEBIT_CURRENCY')],
        ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Total', 'الإجمالي'], inCurrency('INPUT_DEBIT_CURRENCY')],
      ),
    ],
  }),
  container({ id: 'CONTAINER_ARAMCO', form: 'FORM_ARAMCO_PAYMENT', codes, buttons: { SUBMIT: goOn, CLEAR: clear } }),
  {
    replies: { 'INIT_ACTION ARAMPAY': ({ ledger, user }) => ({ success: 'true', DETAIL: openInvoices(ledger, user.gcif) }) },
    texts: {
      CASH: {
        LBL_INVOICE_NUMBER: ['Invoice', 'الفاتورة'],
        LBL_DUE_DATE: ['Due on', 'تاريخ الاستحقاق'],
        LBL_AMOUNT_IN_SAR: ['In SAR', 'بالريال'],
        LBL_AMOUNT_IN_USD: ['In USD', 'بالدولار'],
        LBL_NO_INVOICES: ['No invoice is open.', 'لا توجد فواتير مستحقة.'],
        ERR_NO_INVOICE: ['Choose the invoices to pay.', 'اختر الفواتير المراد سدادها.'],
        ERR_INVOICE_CURRENCY: ['These invoices are paid from an account in SAR or USD.', 'تُسدد هذه الفواتير من حساب بالريال أو الدولار.'],
      },
    },
  },
];
