/*
 * Describes a complete transfer form directly with form and container, where the cross-border and
 * euro area forms go through toOthers. The beneficiary is typed in, and the bank is found by its
 * BIC or by its place. The container refers to the form by id and adds the buttons. The list of
 * banks feeds the BIC lookup, and the last share answers the check of the declaration limit and
 * words the errors about shared charges.
 */
import { clear, container, form, goOn, list, needed, saveDraft, type Codes, type Item } from '../../build';
import { bankRow, banks, countryNames } from '../../data/banks';
import type { Share } from '../../share';
import type { Pair } from '../../words';
import { atFirstHidden, bookedRates, costs, eitherAmount, from, hidden, panel, references, section, when } from '../sections';
import { chargesBorne, lookup } from '../to-others';
import { declarationOf, limitOfDeclaration } from './declaration';

// Transfers abroad to somebody who is typed in, with a declaration.

const codes: Codes = ['PAYMNT', 'LLDFT', 'CRLLD', 'PMNT_TRNFR', 'LLDT'];
/**
 * Makes a whole item, unlike the helper of the same name in cross-border, which makes only the
 * options. The extra options come last and so win over the default. State, city and currency are
 * created without choices of their own.
 */
const choice = (id: string, label: Pair, more = {}): Item => ['COMBO', id, label, needed({ includeSelectInd: 'Y', ...more })];
/**
 * One label for the bank that was found, the bank lookup and the column of the bank list. The bank
 * key under about is something else: it holds a field id.
 */
const bank: Pair = ['Bank', 'البنك'];
/**
 * Three digits before the point leave room for 100.00 but also for 999.99, so the limit of 100
 * percent needs a check of its own; its messages are the ERR_..._SHARE_MAX texts below. A share of
 * zero is not meant to be entered either: the ERR_..._SHARE_MIN texts send the user to the choice
 * where one side pays everything.
 */
const share = (id: string, label: Pair): Item => ['RATE', id, label, needed({ ...hidden, integrallength: 3, decimallength: 2 })];

/**
 * The ids under about must be those of the fields below. Its also entry is one flat list of ten
 * ids, written as two spread arrays. The bank lookup by place runs under the codes for
 * beneficiaries, not those of this form. The reply key at the end closes with CRLLD, the third of
 * the codes, which keeps it apart from the CRTTT reply to the same check in cross-border.
 */
export const declaredTransfer: Share[] = [
  form({
    id: 'FORM_LLDTRANSFER_FT',
    title: ['Declared transfer', 'تحويل مع إقرار'],
    about: {
      to: 'BENE_ACC_NAME_ADH',
      account: 'BENE_ACC_NO_ADH',
      bank: 'BENE_BANK_ADH',
      also: [
        ...['BENE_ADDNL_INFO_ADH', 'EXCHNG_RATE_DTLS', 'CHARGES_TO', 'SENDER_SHARE', 'BENE_SHARE'],
        ...['EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_LAST_PAY_DATE', 'CUST_REF'],
      ],
    },
    items: [
      from,
      section(
        'PAY_TO',
        ['To', 'إلى'],
        [
          'RADIO_GROUP',
          'BANK_DET',
          undefined,
          {
            choices: {
              BANK_CODE: ['I have the BIC of the bank', 'لدي رمز BIC للبنك'],
              BANK_NAME: ['I know where the bank is', 'أعرف مكان البنك'],
            },
          },
        ],
        ...atFirstHidden(
          // By its code
          ['EDITABLE_LOOKUP', 'BENE_IDN_CODE_ADH', ['BIC', 'رمز BIC'], needed(lookup('WGT_BANKS_BY_CODE', 'SWIFT_CODE', codes))],
          ['STATIC', 'BENE_BANK_ADH', bank],
          ['STATIC', 'BENE_CITY_ADH', ['City', 'المدينة']],
          ['STATIC', 'BENE_STATE_ADH', ['State', 'الولاية']],
          // or by its name.
          choice('BENE_COUNTRY_ADH_BNL', ['Country', 'البلد'], { choices: countryNames }),
          choice('BENE_STATE_ADH_BNL', ['State', 'الولاية']),
          choice('BENE_CITY_ADH_BNL_US', ['City', 'المدينة']),
          choice('BENE_CITY_ADH_BNL', ['City', 'المدينة']),
          [
            'EDITABLE_LOOKUP',
            'BENE_BANK_ADH_BNL',
            bank,
            needed(lookup('WGT_BANKS_OF_CITY', 'BANK_DESCRIPTION', ['PAYMNT', 'BENE', 'CRBENE', 'BENE_FORM'])),
          ],
          ['STATIC', 'BENE_IDN_CODE_ADH_BNL', ['BIC', 'رمز BIC']],
        ),
        ['TEXT', 'BENE_ACC_NAME_ADH', ['Name of the beneficiary', 'اسم المستفيد'], needed({ maxLength: 35 })],
        ['TEXT', 'BENE_ACC_NO_ADH', ['Account number', 'رقم الحساب'], needed({ maxLength: 34 })],
        ['TEXT', 'BENE_ADDNL_INFO_ADH', ['What this bank also needs', 'معلومات إضافية يطلبها البنك'], { ...hidden, maxLength: 70 }],
      ),
      eitherAmount(choice('PAYMENT_CURRENCY', ['Currency', 'العملة']), ...bookedRates),
      declarationOf('FOREIGN'),
      section(
        'PAY_HOW',
        ['Charges', 'الرسوم'],
        ...chargesBorne(['We share them', 'نتقاسمها']),
        panel(
          'FORM_CHARGES_SHARE',
          share('SENDER_SHARE', ['Our share', 'حصتنا']),
          share('BENE_SHARE', ['Share of the beneficiary', 'حصة المستفيد']),
        ),
      ),
      costs,
      when('N', 'Y'),
      references,
    ],
  }),
  container({
    id: 'CONTAINER_LLD_TRANSFER',
    form: 'FORM_LLDTRANSFER_FT',
    codes,
    buttons: {
      SUBMIT: goOn,
      SAVE_AS_DRAFT: saveDraft,
      TEMPLATE: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' },
      CLEAR: clear,
    },
  }),
  list({
    widget: 'WGT_BANKS_BY_CODE',
    title: ['Banks', 'البنوك'],
    codes: ['PAYMNT', 'LLDFT', 'CRLLD'],
    // The call is ignored, so the list holds all banks whatever was typed. Because bankRow is
    // passed straight to map, it also receives the index and the array; a second parameter added
    // to it would be filled with the index. Its rows must keep SWIFT_CODE, which is both a column
    // here and the value the BIC lookup takes.
    rows: () => banks.map(bankRow),
    columns: [
      ['SWIFT_CODE', ['BIC', 'رمز BIC']],
      ['BANK_DESCRIPTION', bank],
      ['CITY', ['City', 'المدينة']],
    ],
  }),
  {
    replies: { 'LLD_LIMIT_VALIDATION CRLLD': limitOfDeclaration },
    texts: {
      CASH: {
        ERR_SENDER_SHARE_MAX: ['A share is 100 percent at most.', 'لا تزيد الحصة على 100 بالمئة.'],
        ERR_SENDER_SHARE_MIN: ['For no share, choose that the beneficiary pays.', 'إن لم تكن لكم حصة فاختر أن الرسوم على المستفيد.'],
        ERR_BENE_SHARE_MAX: ['A share is 100 percent at most.', 'لا تزيد الحصة على 100 بالمئة.'],
        ERR_BENE_SHARE_MIN: ['For no share, choose that you pay.', 'إن لم تكن للمستفيد حصة فاختر أن الرسوم عليكم.'],
      },
    },
  },
];
