/*
 * Offers one order that pays many beneficiaries from a single account, with one form shared by a
 * home and an abroad variant. The variants differ in their container and codes, and are reached
 * from two entries in the row menu of the own accounts. The beneficiaries to choose from come from
 * a separate reply, which sorts the company's registered ones by country.
 */
import { container, form, goOn, inCurrency, needed, rowMenu, saveDraft, type Codes } from '../build';
import type { Share } from '../share';
import { beneficiariesOf } from './library';
import { frequencies, hidden } from './sections';
import { closedDays } from './shared';
import { lookup } from './to-others';

// One payment to several people, at home or abroad.

const codes: Codes = ['PAYMNT', 'ACHIBT', 'ACIBT', 'DOM_ACH'];

/**
 * Both variants get the same form and buttons, so a change here reaches both; only the id and the
 * codes may differ.
 */
const frame = (id: string, ofKind: Codes): Share =>
  container({
    id,
    form: 'FORM_TXN_ACH',
    codes: ofKind,
    buttons: { SUBMIT: goOn, SAVE_AS_DRAFT: saveDraft, SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' } },
  });

/**
 * The recurring fields have ids of their own here, such as EXEC_FRQ and NO_PAY, and SI takes N or
 * Y where the shared date fields use No and Yes, so the shared items can't simply be put in their
 * place. GET_ACH_BENES serves both variants, and KIND decides: for ACHIFT a beneficiary in DE
 * gives true === false and is dropped, while one in FR gives false === false and stays. Any other
 * KIND, even a missing one, counts as home. Beneficiaries with BKSIBT are left out either way.
 */
export const severalAtOnce: Share[] = [
  form({
    id: 'FORM_TXN_ACH',
    title: ['Pay several at once', 'الدفع لعدة مستفيدين'],
    about: {
      // The form has them in the first, and sends them as the second.
      to: ['BatchInfo', 'BENE_BATCH'],
      from: 'DEBIT_ACC_NO',
      on: ['INIT_DATE', 'INPUT_VALUE_DATE'],
      also: ['EXEC_FRQ', 'FREQ_UNIT', 'NO_PAY', 'LAST_DATE'],
    },
    items: [
      ['EDITABLE_LOOKUP', 'DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed(lookup('WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO'))],
      ['EXTERNAL_PLUGIN', 'BatchInfo'],
      ['HIDDEN', 'BENE_BATCH'],
      ['STATIC_AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Total', 'المجموع'], inCurrency('INPUT_DEBIT_CURRENCY')],
      [
        'CHECKBOX_GROUP',
        'NOTE_ENTRY',
        undefined,
        { choices: { YES: ['One entry for each in the statement', 'قيد منفصل لكل دفعة في الكشف'] } },
      ],
      ['RADIO_GROUP', 'SI', ['How often', 'التكرار'], { choices: { N: ['Once', 'مرة واحدة'], Y: ['Recurring', 'متكررة'] } }],
      ['DATE', 'INIT_DATE', ['First payment', 'الدفعة الأولى'], needed({ ...hidden, addData: closedDays })],
      ['COMBO', 'EXEC_FRQ', ['Repeat', 'التكرار كل'], needed({ ...hidden, choices: frequencies, includeSelectInd: 'Y' })],
      // Always 1 in new payments; a change may set it.
      ['STATIC', 'FREQ_UNIT', ['Every how many periods', 'عدد الفترات بين دفعتين'], hidden],
      ['TEXT', 'NO_PAY', ['Number of payments', 'عدد الدفعات'], { ...hidden, maxLength: 3, vType: 'NUMERIC' }],
      ['DATE', 'LAST_DATE', ['Last payment', 'الدفعة الأخيرة'], needed(hidden)],
    ],
  }),
  frame('CONTAINER_ACHIBT', codes),
  frame('CONTAINER_ACHIFT', ['PAYMNT', 'ACHIFT', 'ACIFT', 'DOM_ACH']),
  rowMenu('WGT_OWN_ACCOUNTS', {
    CNTX_ACH_HOME: { label: ['Pay several in Germany', 'الدفع لعدة مستفيدين في ألمانيا'], needs: 'SAVE_TXN' },
    CNTX_ACH_ABROAD: { label: ['Pay several abroad', 'الدفع لعدة مستفيدين في الخارج'], needs: 'SAVE_TXN' },
  }),
  {
    replies: {
      'GET_ACH_BENES ACIBT': ({ params: { KIND }, ledger, user }) => ({
        response: {
          value: {
            ALL_RECORDS: beneficiariesOf(ledger, user.gcif)
              .filter(({ COUNTRY_CODE, PAYMENT_VALUE }) => PAYMENT_VALUE !== 'BKSIBT' && (COUNTRY_CODE === 'DE') === (KIND !== 'ACHIFT'))
              .map(({ ACCO_NAME, BENE_ACC_NO }) => ({ ACCOUNT_NAME: ACCO_NAME, ACCOUNT_NO: BENE_ACC_NO })),
          },
        },
      }),
    },
    texts: {
      CASH: {
        LBL_TRAN_AMT: ['Amount', 'المبلغ'],
        LBL_ACCOUNT_NAME: ['Name', 'الاسم'],
        LBL_ACCOUNT_NO: ['Account', 'الحساب'],
        LBL_NO_BENES: ['You have registered nobody to pay so.', 'لم تسجل أي مستفيد لهذا النوع من الدفع.'],
        'Please Enter the Transfer Amount for ': ['Enter the amount for ', 'أدخل المبلغ للمستفيد '],
        'Please select atleast one Beneficiary': ['Choose at least one beneficiary.', 'اختر مستفيداً واحداً على الأقل.'],
      },
    },
  },
];
