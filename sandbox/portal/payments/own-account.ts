/*
 * Builds the form and the container for a transfer between two accounts of the same company. The
 * payer, date and reference sections come from the shared sections, and only the payee and amount
 * sections are made here. The container finds its form by id, so both must name FORM_PAYMNT_CRIFT.
 */
import { container, form, inCurrency, needed, type Codes } from '../build';
import type { Share } from '../share';
import { from, hidden, panel, references, section, transferButtons, when } from './sections';
import { accountLookup } from './shared';

const codes: Codes = ['PAYMNT', 'BKSIFT', 'CRIFT', 'PMNT_TRNFR', 'IFIS'];
const to = section('OWN_TO', ['To', 'إلى'], ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(accountLookup)]);

/**
 * Unlike the shared amount section, this one puts the debit side first, and the credit amount
 * starts disabled. Each choice is a radio group of its own with a single value, so nothing in
 * these items links the two. The rate panel and the deal's reference, dealer and date start
 * hidden, while the checkbox for a booked rate is visible from the start.
 */
const amount = section(
  'OWN_AMOUNT',
  ['Amount', 'المبلغ'],
  ['RADIO_GROUP', 'DEB_AMT_RADIO', undefined, { choices: { DEBAMT: ['Debit amount is fixed', 'المبلغ المخصوم ثابت'] } }],
  [
    'AMOUNT',
    'INPUT_DEBIT_AMOUNT',
    ['Debit amount', 'المبلغ المخصوم'],
    needed({ ...inCurrency('INPUT_DEBIT_CURRENCY'), integrallength: 13 }),
  ],
  ['RADIO_GROUP', 'PYMNT_AMT_RADIO', undefined, { choices: { PYTAMT: ['Credit amount is fixed', 'المبلغ المودع ثابت'] } }],
  [
    'AMOUNT',
    'INPUT_CREDIT_AMOUNT',
    ['Credit amount', 'المبلغ المودع'],
    needed({ ...inCurrency('INPUT_CREDIT_AMOUNT_CURR'), integrallength: 13, disabled: true }),
  ],
  panel('OWN_RATE_CONV', [
    'PANEL',
    'RATE_CONV',
    undefined,
    {
      items: [
        ['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']],
        ['LABEL', 'RATE_CONV_13', ['The rate may still change a little.', 'قد يتغير السعر قليلاً.']],
      ],
    },
  ]),
  ['CHECKBOX_GROUP', 'DEAL_FLAG', undefined, { choices: { Y: ['I have booked a rate with the bank', 'لدي سعر محجوز مع البنك'] } }],
  ['TEXT', 'DEAL_REF_NO', ['Deal reference', 'مرجع الصفقة'], needed({ ...hidden, maxLength: 10, vType: 'dealNo' })],
  ['STATIC', 'DEALER_NAME', ['Dealer', 'المتعامل'], hidden],
  ['STATIC_DATE', 'DEAL_BOOKED_DATE', ['Booked on', 'تاريخ الحجز'], hidden],
);

/** A transfer between two of the company's own accounts. */
export const ownAccountTransfer: Share[] = [
  form({
    id: 'FORM_PAYMNT_CRIFT',
    title: ['Transfer between accounts', 'تحويل بين الحسابات'],
    items: [from, to, amount, when(), references, ['HYPERLINK', 'TI_DISC_ONE', ['Terms', 'الشروط']]],
  }),
  container({ id: 'CONTAINER_CRIFT', form: 'FORM_PAYMNT_CRIFT', codes, buttons: transferButtons() }),
];
