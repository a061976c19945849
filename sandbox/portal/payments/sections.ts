import { clear, goOn, inCurrency, needed, saveDraft, type Button, type Item } from '../build';
import { codeName } from '../product-names';
import type { Pair } from '../words';
import { accountLookup, closedDays } from './shared';

// The parts that every payment form has.

export const section = (id: string, title: Pair, ...items: Item[]): Item => ['FIELD-SET', id, title, { items }];
export const hidden = { visibleInd: 'N' };
/** Single fields that a rule of the form shows, where no panel holds them together. */
export const atFirstHidden = (...items: Item[]): Item[] =>
  items.map(([type, id, label, settings]) => [type, id, label, { ...settings, ...hidden }] as Item);
/** A hidden panel, which a rule of the form shows. */
export const panel = (id: string, ...items: Item[]): Item => ['PANEL', id, undefined, { ...hidden, items }];

/** All frequencies, as a change may have given a payment any of them. */
export const frequencies: Record<string, Pair> = {
  W: ['Every week', 'كل أسبوع'],
  M: ['Every month', 'كل شهر'],
  E: ['At the end of each month', 'في نهاية كل شهر'],
  Q: ['Every three months', 'كل ثلاثة أشهر'],
  Y: ['Every year', 'كل سنة'],
  D: ['Every day', 'كل يوم'],
  H: ['Every six months', 'كل ستة أشهر'],
};
for (const [code, name] of Object.entries(frequencies)) codeName(code, ...name);

export const from = section(
  'PAY_FROM',
  ['From', 'من'],
  ['EDITABLE_LOOKUP', 'INPUT_DEBIT_ORG_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
  ['STATIC', 'INPUT_AVAILABLE_BAL', ['Available', 'المتاح']],
);

/** The costs, which users read before they sign the payment. */
export const costs: Item = section(
  'FORM_TXN_CHARGES',
  ['What it costs you', 'ما تتحمله من رسوم'],
  ['LABEL', 'NO_CHARGE', ['Nothing.', 'لا شيء.']],
  [
    'PANEL',
    'FS_TXN_CHARGES',
    undefined,
    { items: [1, 2, 3, 4, 5].map((row): Item => ['STATIC_AMOUNT', `CHARGE${row}`, ['Charge', 'رسم'], { appendCurrencyMode: 'SUFFIX' }]) },
  ],
);

/** The user chooses which of the two amounts is fixed. */
const fixed: Record<'credit' | 'debit', Item> = {
  credit: ['RADIO_GROUP', 'PYMNT_AMT_RADIO', undefined, { choices: { PYTAMT: ['The credit amount is fixed', 'المبلغ المودع ثابت'] } }],
  debit: ['RADIO_GROUP', 'DEB_AMT_RADIO', undefined, { choices: { DEBAMT: ['The debit amount is fixed', 'المبلغ المخصوم ثابت'] } }],
};
/** For forms that have the two amounts side by side: each choice stands above its amount. */
export const sides: Item[] = [fixed.credit, fixed.debit];
/** Rates that the company has booked: a payment may use several. */
export const bookedRates: Item[] = [
  [
    'CHECKBOX_GROUP',
    'CONTRACT_APPLICABLE',
    undefined,
    { ...hidden, choices: { Y: ['Use rates that we have booked', 'استخدام أسعار حجزناها'] } },
  ],
  section(
    'CONTRACT_DTLS_FLDST',
    ['Booked rates', 'الأسعار المحجوزة'],
    [
      'FORM',
      'CONTRACT_DTLS_MULTIFORM',
      ['Booked rate', 'سعر محجوز'],
      {
        formInd: 'Y',
        multiInd: true,
        initialMultiplicity: '1',
        items: [
          ['COMBO', 'CONTRACT_REF', ['Deal reference', 'مرجع الصفقة'], { includeSelectInd: 'Y', choices: {} }],
          ['STATIC', 'CONTRACT_RATE', ['Rate', 'السعر']],
        ],
      },
    ],
    ['BUTTON', 'CONTRACT_ADD', ['Add another', 'إضافة سعر آخر']],
  ),
];

/** For forms with one amount below the other: each choice stands beside its amount. */
export const eitherAmount = (currency: Item, ...more: Item[]): Item =>
  section(
    'PAY_AMOUNT',
    ['Amount', 'المبلغ'],
    // In a line of its own: then each choice stands beside its amount.
    ['PANEL', 'PAY_CURRENCY', undefined, { items: [currency] }],
    fixed.credit,
    [
      'AMOUNT',
      'INPUT_CREDIT_AMOUNT',
      ['Credit amount', 'المبلغ المودع'],
      needed({ ...inCurrency('INPUT_CREDIT_CCY'), integrallength: 13 }),
    ],
    fixed.debit,
    ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Debit amount', 'المبلغ المخصوم'], needed({ ...inCurrency('INPUT_DEBIT_CCY'), integrallength: 13 })],
    ...more,
    [
      'PANEL',
      'FORM_EXCHNG_RATE',
      undefined,
      { ...hidden, items: [['STATIC_TEXTAREA', 'EXCHNG_RATE_DTLS', ['Exchange rate', 'سعر الصرف']]] },
    ],
  );

/** Once or again and again. The forms have different values for the two choices. */
export const days = (once = 'No', again = 'Yes'): Item[] => [
  ['RADIO_GROUP', 'SI_OPTION', ['How often', 'التكرار'], { choices: { [once]: ['Once', 'مرة واحدة'], [again]: ['Recurring', 'متكررة'] } }],
  ['HIDDEN', 'SI_ENTL_CHECK'],
  ['DATE', 'INPUT_VALUE_DATE', ['Pay on', 'تاريخ الدفع'], needed({ addData: closedDays })],
  ['DATE', 'SI_FIRST_PAY_DATE', ['First payment', 'الدفعة الأولى'], needed(hidden)],
  ['COMBO', 'EXEC_FREQ', ['Repeat', 'التكرار كل'], needed({ ...hidden, choices: frequencies, includeSelectInd: 'Y' })],
  ['SPINNER', 'FREQ_UNIT', ['Every how many periods', 'عدد الفترات بين دفعتين'], { ...hidden, minValue: 1, maxValue: 99 }],
  ['TEXT', 'SI_NO_PAY', ['Number of payments', 'عدد الدفعات'], { ...hidden, maxLength: 3, vType: 'NUMERIC' }],
  ['DATE', 'SI_LAST_PAY_DATE', ['Last payment', 'الدفعة الأخيرة'], needed(hidden)],
];
export const when = (once?: string, again?: string): Item =>
  section(
    'PAY_WHEN',
    ['When', 'متى'],
    ...days(once, again),
    ['LABEL', 'CUT_OFF_TIME', undefined, hidden],
    ['STATIC', 'AVAIL_PAY_LIMIT', ['Left of today’s limit', 'المتبقي من حد اليوم'], hidden],
  );

export const references = section(
  'PAY_REFERENCES',
  ['References', 'المراجع'],
  ['TEXTAREA', 'payRef', ['Payment details', 'تفاصيل الدفع'], { maxLength: 35 }],
  ['TEXT', 'CUST_REF', ['Your reference', 'مرجعك'], { maxLength: 16 }],
);

/** Some forms know the button for templates by another name. */
export const transferButtons = (asTemplate = 'SAVE_TEMP'): Record<string, Button> => ({
  SUBMIT: goOn,
  READY_BATCH: { label: ['For a batch', 'لحزمة'], action: 'SAVE_TXN', preconfirm: true, sign: true },
  SAVE_AS_DRAFT: saveDraft,
  [asTemplate]: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' },
  CLEAR: clear,
});
