/*
 * Defines two forms for transfers within the bank, their containers, and the menu entries that
 * open new payments. CONTAINER_CRIBT serves two forms: with CDFLAG set it shows FORM_INTRABANK_FT,
 * otherwise FORM_PAYMNT_CRIBT_T, which is defined among the transfers to others. The menu also
 * leads to containers that this module only names, so their IDs must stay the same in both places.
 */
import { container, form, formMenu, goOn, needed, workspaceMenu, type Codes } from '../build';
import type { Params } from '../portal-env';
import type { Share } from '../share';
import { amountText, unitsOf } from '../money';
import { paid, received } from './rates';
import { days, eitherAmount, from, references, section, sides, transferButtons, when } from './sections';
import { amounts, lookup } from './to-others';

/**
 * Shared by both containers and both payee lookups. The lookups use just the first three codes,
 * the containers receive all five.
 */
const codes: Codes = ['PAYMNT', 'BKSIBT', 'CRIBT', 'PMNT_TRNFR', 'INBT'];

/** Converts one amount of a payment into the currency of the other. */
export function otherAmount({ amount = '', debitCurrency: own = '', pymntCurrency: wanted = '', debitorcredit }: Params): string {
  // The amount is in debitCurrency whichever side it stands for, and the result is in
  // pymntCurrency. For CREDIT, the amount is what arrives, so the currencies change places: 100.00
  // with USD and EUR asks how many euros must be paid for 100.00 USD to arrive. In any other case
  // 100.00 USD is what leaves, and the result is the euros received for it. The text is then
  // written in the wanted currency, as the units belong to that one.
  const units = debitorcredit === 'CREDIT' ? paid(unitsOf(amount, own), wanted, own) : received(unitsOf(amount, own), own, wanted);
  return amountText(units, wanted);
}

/** Only the essentials of a transfer within the bank. */
export const shortTransfer: Share[] = [
  form({
    id: 'FORM_PAYMNT_CRIBT',
    title: ['Short transfer within the bank', 'تحويل سريع داخل البنك'],
    items: [
      from,
      section(
        'PAY_TO',
        ['To', 'إلى'],
        ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_PAYEES', 'ACCO_NAME', codes))],
        ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
      ),
      amounts(...sides),
      section('PAY_WHEN', ['When', 'متى'], ...days()),
      ['STATIC', 'DLY_PYMNT_LT', ['Paid today / left of the limit', 'المدفوع اليوم / المتبقي من الحد']],
    ],
  }),
  container({ id: 'CONTAINER_PAYMNT_CRIBT', form: 'FORM_PAYMNT_CRIBT', codes, buttons: { SUBMIT: goOn } }),
  form({
    id: 'FORM_INTRABANK_FT',
    title: ['Transfer to a customer of the bank', 'تحويل إلى عميل لدى المصرف'],
    items: [
      from,
      section(
        'PAY_TO',
        ['To', 'إلى'],
        ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_PAYEES', 'ACCO_NAME', codes))],
        ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
      ),
      eitherAmount(['STATIC', 'PAYMENT_CURRENCY', ['Currency of the account', 'عملة الحساب']]),
      when('N', 'Y'),
      references,
    ],
  }),
  container({ id: 'CONTAINER_CRIBT', form: 'FORM_INTRABANK_FT', codes, buttons: transferButtons() }),
  { sentBy: { CONTAINER_CRIBT: ({ CDFLAG }) => (CDFLAG ? 'FORM_INTRABANK_FT' : 'FORM_PAYMNT_CRIBT_T') } },
  workspaceMenu('PAYMENTS', {
    NEW_PAYMENT: {
      label: ['New', 'جديد'],
      entries: {
        PAYMNT_BKSIBT: { label: ['Transfer within the bank', 'تحويل داخل البنك'], needs: 'SAVE_TXN' },
        PAYMNT_CRIBT: { label: ['Short transfer within the bank', 'تحويل سريع داخل البنك'], needs: 'SAVE_TXN' },
        PAYMNT_CUSTOMER: {
          label: ['Transfer to a customer of the bank', 'تحويل إلى عميل لدى المصرف'],
          container: 'CONTAINER_CRIBT',
          needs: 'SAVE_TXN',
        },
        ...formMenu({
          CONTAINER_MESRNT: ['Transfer by BIC (within the country)', 'تحويل برمز BIC (داخل البلد)'],
          CONTAINER_NEFTRTGS: ['Transfer in India', 'تحويل داخل الهند'],
          CONTAINER_WIRE_DOMES: ['Wire in the United States', 'حوالة داخل الولايات المتحدة'],
          CONTAINER_WIRE_INTER: ['Wire abroad (to registered beneficiaries)', 'حوالة إلى الخارج (لمستفيد مسجل)'],
        }),
      },
    },
  }),
  {
    texts: {
      CASH: {
        'Please select one of Debit and Beneficiary Account number should be displayed': [
          'Choose both accounts first.',
          'اختر الحسابين أولاً.',
        ],
      },
    },
  },
];
