/*
 * Declares four forms with their containers: two large ones that show many field types, and two
 * short ones that differ in how they submit. Field lists are built first, mostly wrapped into
 * sections, and assembled into forms; each container then ties a form to its codes and buttons.
 * The lists at the end are the ways in: menu entries open the containers, and one widget shows
 * FORM_GALLERY directly. The links are text ids, so a renamed form, container or field has to be
 * renamed wherever it is mentioned.
 */
import { clear, container, form, list, needed, saveDraft, workspace, type Codes, type Item } from '../build';
import { decimalPlaces } from '../money';
import { daysFromNow } from '../dates';
import type { Share } from '../share';
import type { Pair } from '../words';
import { words } from '../words';

const countries: Record<string, Pair> = {
  AE: ['United Arab Emirates', 'الإمارات العربية المتحدة'],
  DE: ['Germany', 'ألمانيا'],
  EG: ['Egypt', 'مصر'],
  JP: ['Japan', 'اليابان'],
  KW: ['Kuwait', 'الكويت'],
  LB: ['Lebanon', 'لبنان'],
  SA: ['Saudi Arabia', 'المملكة العربية السعودية'],
  GB: ['United Kingdom', 'المملكة المتحدة'],
};
/**
 * Each code in decimalPlaces becomes a choice labelled with itself in both languages, so a
 * currency added there turns up in GAL_CCY without a change here.
 */
const currencies: Record<string, Pair> = Object.fromEntries(Object.keys(decimalPlaces).map((code) => [code, [code, code]]));

/** The next two days on which the bank is closed. */
const closedDays = [daysFromNow(3), daysFromNow(9)];
/**
 * Worked out once, at load: from today to 90 days on, less the two closed days. DISABLED_DATES
 * occurs once for each closed day, so folding this list into an object by rawKey would lose one of
 * them.
 */
const dateLimits = [
  { rawKey: 'MIN_DATE', rawValue: daysFromNow(0) },
  { rawKey: 'MAX_DATE', rawValue: daysFromNow(90) },
  ...closedDays.map((rawValue) => ({ rawKey: 'DISABLED_DATES', rawValue })),
];

/**
 * GAL_NAME alone is wrapped in needed; GAL_REFERENCE has a minimum length of 3 without being so
 * marked. GAL_CHANNEL goes without title and options, which a HIDDEN item can leave out.
 */
const texts: Item[] = [
  ['TEXT', 'GAL_NAME', ['Name', 'الاسم'], needed({ maxLength: 35 })],
  ['TEXT', 'GAL_REFERENCE', ['Your reference', 'مرجعك'], { maxLength: 16, minLength: 3, vType: 'ALPHANUMERIC' }],
  ['PASSWORD', 'GAL_CODE', ['Code word', 'كلمة السر'], { maxLength: 12 }],
  ['TEXTAREA', 'GAL_NOTE', ['Note', 'ملاحظة'], { maxLength: 140, maxNumLines: 4 }],
  ['HTML_EDITOR', 'GAL_LETTER', ['Letter', 'رسالة']],
  ['HIDDEN', 'GAL_CHANNEL'],
];

/**
 * Shared by GAL_AMOUNT, GAL_CORRECTION and GAL_INVOICE_AMOUNT. linkedCurrComp holds the id of the
 * currency combo, so it must change together with GAL_CCY.
 */
const inGalleryCurrency = { linkedCurrComp: 'GAL_CCY', integrallength: 12, decimallength: 3 };

/**
 * GAL_CORRECTION spreads the shared settings into a new object before adding allowNegative, which
 * keeps that flag off the other amounts. The flag is the text 'true', not 'Y', and the spinner's
 * limits are text as well.
 */
const money: Item[] = [
  ['COMBO', 'GAL_CCY', ['Currency', 'العملة'], needed({ choices: currencies, includeSelectInd: 'Y' })],
  ['AMOUNT', 'GAL_AMOUNT', ['Amount', 'المبلغ'], needed(inGalleryCurrency)],
  ['AMOUNT', 'GAL_CORRECTION', ['Correction', 'تصحيح'], { ...inGalleryCurrency, allowNegative: 'true' }],
  ['DATE', 'GAL_DATE', ['Value date', 'تاريخ الاستحقاق'], needed({ addData: dateLimits })],
  ['SPINNER', 'GAL_COPIES', ['Copies', 'عدد النسخ'], { minValue: '0', maxValue: '5' }],
];

/**
 * GAL_COUNTRY and GAL_CITY_COUNTRY offer the same countries through two kinds of field.
 * GAL_BENEFICIARY has no choices of its own: it names the list WGT_GALLERY_BENEFICIARIES and its
 * column BENE_NAME, both declared further down, and has to follow if either is renamed.
 */
const choices: Item[] = [
  ['COMBO', 'GAL_COUNTRY', ['Country', 'البلد'], { choices: countries, includeSelectInd: 'Y' }],
  ['AUTO_SUGGEST', 'GAL_CITY_COUNTRY', ['Country, typed', 'البلد كتابةً'], { choices: countries }],
  [
    'EDITABLE_LOOKUP',
    'GAL_BENEFICIARY',
    ['Beneficiary', 'المستفيد'],
    {
      widgetId: 'WGT_GALLERY_BENEFICIARIES',
      widgetProductCode: 'CUSER',
      widgetSubProductCode: 'CUSER',
      widgetFunctionCode: 'VSBLTY',
      dsKeyColumnId: 'BENE_NAME',
      columnType: 'string',
    },
  ],
  [
    'RADIO_GROUP',
    'GAL_CHARGES',
    ['Charges', 'الرسوم'],
    needed({ choices: { OUR: ['We pay', 'ندفعها نحن'], SHA: ['Shared', 'مشتركة'], BEN: ['They pay', 'يدفعها المستفيد'] } }),
  ],
  [
    'CHECKBOX_GROUP',
    'GAL_ADVICE',
    ['Send an advice by', 'إرسال إشعار عبر'],
    { choices: { EMAIL: ['E-mail', 'البريد الإلكتروني'], SMS: ['Text message', 'رسالة نصية'], POST: ['Post', 'البريد'] } },
  ],
];

/**
 * Wraps the items in a nested FORM, the shape that both pages of GAL_TABS have; the rest parameter
 * lets a page take one field or several.
 */
const tab = (id: string, title: Pair, ...items: Item[]): Item => ['FORM', id, title, { formInd: 'Y', items }];

/**
 * Items that hold other items. The anchors in GAL_PHONE add up to the full width, 30% and 70%.
 * GAL_INVOICES begins with a multiplicity of 1, and its amount still points at GAL_CCY, which lies
 * outside the nested form.
 */
const holders: Item[] = [
  [
    'COMPOSITE',
    'GAL_PHONE',
    ['Telephone', 'الهاتف'],
    {
      items: [
        ['TEXT', 'GAL_PHONE_CODE', ['Code', 'الرمز'], { anchor: '30%', maxLength: 4, vType: 'NUMERIC' }],
        ['TEXT', 'GAL_PHONE_NUMBER', ['Number', 'الرقم'], { anchor: '70%', maxLength: 12, vType: 'NUMERIC' }],
      ],
    },
  ],
  [
    'FORM',
    'GAL_INVOICES',
    ['Invoices', 'الفواتير'],
    {
      formInd: 'Y',
      multiInd: true,
      initialMultiplicity: '1',
      items: [
        ['TEXT', 'GAL_INVOICE_NO', ['Invoice number', 'رقم الفاتورة'], needed({ maxLength: 20 })],
        ['AMOUNT', 'GAL_INVOICE_AMOUNT', ['Invoice amount', 'مبلغ الفاتورة'], inGalleryCurrency],
      ],
    },
  ],
  [
    'TABPANEL',
    'GAL_TABS',
    ['Addresses', 'العناوين'],
    {
      validOnSwitchInd: 'Y',
      items: [
        tab('GAL_TAB_OFFICE', ['Office', 'المكتب'], ['TEXT', 'GAL_OFFICE_STREET', ['Office street', 'شارع المكتب'], needed()]),
        tab('GAL_TAB_DELIVERY', ['Delivery', 'التسليم'], ['TEXT', 'GAL_DELIVERY_STREET', ['Delivery street', 'شارع التسليم']]),
      ],
    },
  ],
];

/**
 * Number 2 gives the key CARD_2 and the path /vyr/images/card-2.svg, so a picture is needed for
 * each number in the list.
 */
const images = [1, 2, 3, 4].map((number) => ({ rawKey: `CARD_${number}`, rawValue: `/vyr/images/card-${number}.svg` }));

/**
 * The answers to GAL_BUTTON and GAL_LINK are kept under these ids with MSG_ in front, in the texts
 * of FORM_GALLERY below.
 */
const display: Item[] = [
  ['LABEL', 'GAL_HINT', ['Payments before 14:00 leave the same day.', 'المدفوعات قبل الساعة 14:00 تُنفذ في اليوم نفسه.']],
  ['IMAGEPANEL', 'GAL_IMAGES', ['Pictures', 'صور'], { addData: images }],
  ['BUTTON', 'GAL_BUTTON', ['Check the rate', 'تحقق من السعر']],
  ['HYPERLINK', 'GAL_LINK', ['Read the conditions', 'اقرأ الشروط']],
];

/**
 * The size limit is 5 × 1024 × 1024. The text field has the panel's id with _DETAILS added, so the
 * two ids belong together.
 */
const files: Item[] = [
  ['UPLOADPANEL', 'FILE_ATTACHMENTS', ['Documents', 'المستندات'], { fileTypes: 'pdf,png,jpg,jpeg,csv', maxFileSize: 5242880 }],
  ['TEXT', 'FILE_ATTACHMENTS_DETAILS', ['What the documents show', 'وصف المستندات'], { maxLength: 60 }],
];

/** Two fields side by side where there is room. */
const section = (id: string, title: Pair, items: Item[]): Item => ['FIELD-SET', id, title, { items, totalColumns: '2' }];

/**
 * Field ids by the part they play in the order. Three forms share this object, though the two
 * short ones have just GAL_NAME and GAL_DATE among their fields, so the other ids match nothing
 * there.
 */
const about = { to: ['GAL_BENEFICIARY', 'GAL_NAME'], amount: 'GAL_AMOUNT', on: 'GAL_DATE', purpose: 'GAL_NOTE' };

/**
 * The holders are spread in as they are, while the other groups go through section: they are
 * containers already and so get no two-column frame.
 */
const everything = form({
  id: 'FORM_GALLERY',
  about,
  title: ['Form gallery', 'معرض النماذج'],
  items: [
    ['LOGO', 'GAL_LOGO', undefined, { defaultPath: '/vyr/images/logo.svg' }],
    ['TITLE', 'GAL_TITLE', ['Every kind of field', 'جميع أنواع الحقول']],
    section('GAL_TEXTS', ['Text', 'نص'], texts),
    section('GAL_MONEY', ['Money and dates', 'المبالغ والتواريخ'], money),
    section('GAL_CHOICES', ['Choices', 'خيارات'], choices),
    ...holders,
    section('GAL_DISPLAY', ['Things to see and press', 'عناصر للعرض والضغط'], display),
    section('GAL_FILES', ['Files', 'الملفات'], files),
  ],
});

/** The answers to the form's button and link. */
const pressed: Share = {
  texts: {
    FORM_GALLERY: {
      MSG_GAL_BUTTON: ['One euro buys 1.08 US dollars today.', 'اليورو الواحد يساوي اليوم 1.08 دولار أمريكي.'],
      MSG_GAL_LINK: [
        'The bank carries out what arrives before 14:00 on the same day.',
        'ينفذ البنك في اليوم نفسه ما يصله قبل الساعة 14:00.',
      ],
    },
  },
};

/**
 * FORM_GALLERY uses these ids too, which lets the same about object serve here. One array feeds
 * both the plain and the signed form, so an edit changes both.
 */
const shortItems: Item[] = [
  ['TEXT', 'GAL_NAME', ['Name', 'الاسم'], needed({ maxLength: 35 })],
  ['DATE', 'GAL_DATE', ['Date', 'التاريخ']],
];

/** A second form, for the fields that the first has no room for. */
const more = form({
  id: 'FORM_GALLERY_MORE',
  about: { to: 'GAL_MAIL', amount: 'GAL_AMOUNT' },
  totalColumns: '2',
  title: ['More kinds of field', 'أنواع أخرى من الحقول'],
  items: [
    ['TEXT', 'GAL_MAIL', ['E-mail', 'البريد الإلكتروني'], needed({ vType: 'email' })],
    ['TEXT', 'GAL_TICKET', ['Ticket', 'رقم التذكرة'], { vType: 'alphaNumericToUpper', maxLength: 12, conditionalInd: 'Y' }],
    [
      'COMBO',
      'GAL_ACCOUNT',
      ['Pay from', 'الدفع من'],
      needed({ choices: { ACC_1: ['Main account', 'الحساب الرئيسي'], ACC_2: ['Wages', 'الأجور'] } }),
    ],
    ['COMBO', 'GAL_PURPOSE', ['Purpose', 'الغرض'], needed({ choices: { RENT: ['Rent', 'إيجار'] } })],
    ['AMOUNT', 'GAL_AMOUNT', ['Amount', 'المبلغ'], { integrallength: 12, decimallength: 2 }],
    ['RATE', 'GAL_RATE', ['Interest', 'الفائدة'], { integrallength: 3, decimallength: 5 }],
    ['CHECKBOX', 'GAL_AGREED', ['Agreement', 'الموافقة'], { choices: { AGREED: ['We have read the terms', 'قرأنا الشروط'] } }],
    [
      'CHECKBOX_GROUP',
      'GAL_COPY_TO',
      ['Copies for', 'نسخ إلى'],
      {
        choices: { BANK: ['The bank', 'البنك'], PAYEE: ['The payee', 'المستفيد'], TAX: ['The tax office', 'مصلحة الضرائب'] },
        preConfig: [{ BANK: { checked: true, disabled: true } }],
      },
    ],
    [
      'ITEM_SELECTOR',
      'GAL_STEPS',
      ['Who approves, in order', 'من يوافق، بالترتيب'],
      {
        leftTitle: words('May approve', 'يمكنه الموافقة'),
        rightTitle: words('Approves', 'يوافق'),
        maxNumLines: 5,
        showCountInd: 'N',
        choices: { A: ['Accounts', 'الحسابات'], B: ['Board', 'مجلس الإدارة'], C: ['Controlling', 'الرقابة'], D: ['Director', 'المدير'] },
      },
    ],
    [
      'INFOPANEL',
      'GAL_INFO',
      ['The order', 'الطلب'],
      {
        items: [
          ['DISPLAY', 'GAL_SHOWN', ['Goods', 'البضاعة']],
          ['STATIC_AMOUNT', 'GAL_SUM', ['Total', 'المجموع']],
          ['STATIC_DATE', 'GAL_DAY', ['Delivery', 'التسليم']],
        ],
      },
    ],
    ['LINE', 'GAL_LINE'],
    ['BUTTON', 'GAL_LOCKED', ['Not for you', 'غير متاح لك'], { editableInd: 'N', startsRow: true }],
    ['HYPERLINK', 'GAL_TERMS', ['Read the terms', 'اقرأ الشروط']],
    [
      'WIDGETPANEL',
      'GAL_LIST',
      ['Beneficiaries', 'المستفيدون'],
      { widgetId: 'WGT_GALLERY_BENEFICIARIES', maxNumLines: 4, resizableInd: 'Y', startsRow: true },
    ],
    ['MANDATORY_TEXT', 'GAL_NOTE_NEEDED', undefined, { startsRow: true }],
    ['COND_MANDATORY_TEXT', 'GAL_NOTE_MAY'],
  ],
});

/**
 * The third code is what tells the four containers apart: GALLERY, MORE, PLAIN or SIGNED. The
 * other three are the same for all of them.
 */
const codesOf = (functionCode: string): Codes => ['GALLERY', 'GALLERY', functionCode, 'GALLERY_FORM'];
const submit: Pair = ['Submit', 'إرسال'];

/**
 * Read by position in the list below: English name, Arabic name, IBAN, country. The country
 * repeats the first two letters of the IBAN, so a new row has to keep them equal.
 */
const beneficiaries = [
  ['Anatolia Packaging', 'الأناضول للتغليف', 'TR330006100519786457841326', 'TR'],
  ['Blue Harbour Hotels', 'فنادق الميناء الأزرق', 'CY17002001280000001200527600', 'CY'],
  ['City Power', 'كهرباء المدينة', 'DE89370400440532013000', 'DE'],
  ['Gulf Freight', 'الخليج للشحن', 'KW81CBKU0000000000001234560101', 'KW'],
  ['Nile Textiles', 'النيل للمنسوجات', 'EG380019000500000000263180002', 'EG'],
  ['North Sea Fisheries', 'مصايد بحر الشمال', 'GB29NWBK60161331926819', 'GB'],
] as const;

/** A form with every field type, and short ones for each way to submit. */
export const formGallery: Share[] = [
  everything,
  pressed,
  container({
    id: 'CONT_GALLERY',
    form: 'FORM_GALLERY',
    codes: codesOf('GALLERY'),
    buttons: {
      SUBMIT: { label: submit, action: 'SAVE_TXN', preconfirm: true, sign: true },
      SAVE_AS_DRAFT: saveDraft,
      SAVE_AS_TEMPLATE: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' },
      CLEAR: clear,
    },
  }),
  more,
  container({
    id: 'CONT_GALLERY_MORE',
    form: 'FORM_GALLERY_MORE',
    codes: codesOf('MORE'),
    buttons: { SUBMIT: { label: submit, action: 'SAVE_TXN', preconfirm: true } },
  }),
  form({ id: 'FORM_GALLERY_PLAIN', about, title: ['Submit at once', 'إرسال مباشر'], items: shortItems }),
  container({
    id: 'CONT_GALLERY_PLAIN',
    form: 'FORM_GALLERY_PLAIN',
    codes: codesOf('PLAIN'),
    buttons: { SUBMIT: { label: submit, action: 'SAVE_TXN' } },
  }),
  form({ id: 'FORM_GALLERY_SIGNED', about, title: ['Sign and submit', 'توقيع وإرسال'], items: shortItems }),
  container({
    id: 'CONT_GALLERY_SIGNED',
    form: 'FORM_GALLERY_SIGNED',
    codes: codesOf('SIGNED'),
    buttons: { SUBMIT: { label: submit, action: 'SAVE_TXN', sign: true } },
  }),
  list({
    widget: 'WGT_GALLERY_BENEFICIARIES',
    title: ['Beneficiaries', 'المستفيدون'],
    columns: [
      ['BENE_NAME', ['Name', 'الاسم']],
      ['BENE_IBAN', ['IBAN', 'الآيبان']],
      ['BENE_COUNTRY', ['Country', 'البلد']],
    ],
    rows: () =>
      beneficiaries.map(([english, arabic, BENE_IBAN, BENE_COUNTRY]) => {
        return { BENE_NAME: words(english, arabic), BENE_IBAN, BENE_COUNTRY };
      }),
  }),
  list({
    widget: 'WGT_GALLERY_FORMS',
    title: ['Forms', 'النماذج'],
    columns: [
      ['FORM_TITLE', ['Form', 'النموذج']],
      ['FORM_HINT', ['Opens by', 'يُفتح عبر']],
    ],
    // One row is enough, since the menu belongs to the list and has an entry for each of the four
    // containers.
    rows: () => [{ FORM_TITLE: words('Form gallery', 'معرض النماذج'), FORM_HINT: words('its menu', 'القائمة') }],
    menu: {
      GALLERY_OPEN: { label: ['Every kind of field', 'جميع أنواع الحقول'], container: 'CONT_GALLERY' },
      GALLERY_OPEN_MORE: { label: ['More kinds of field', 'أنواع أخرى من الحقول'], container: 'CONT_GALLERY_MORE' },
      GALLERY_OPEN_PLAIN: { label: ['Submit at once', 'إرسال مباشر'], container: 'CONT_GALLERY_PLAIN' },
      GALLERY_OPEN_SIGNED: { label: ['Sign and submit', 'توقيع وإرسال'], container: 'CONT_GALLERY_SIGNED' },
    },
  }),
  list({
    widget: 'WGT_GALLERY_FORM',
    title: ['Form gallery', 'معرض النماذج'],
    columns: [],
    // Rows and columns stay empty because this widget of kind FORM names its content in
    // FLD_DATA_SRC_ID, the same FORM_GALLERY that CONT_GALLERY opens.
    rows: () => [],
    kind: 'FORM',
    more: { FLD_DATA_SRC_ID: 'FORM_GALLERY', FLD_TOOLS_LIST: 'pdf,print' },
  }),
  workspace(
    'FORM_GALLERY_WS',
    ['Form gallery', 'معرض النماذج'],
    [
      [['Forms', 'النماذج'], 'WGT_GALLERY_FORMS'],
      [['In a widget', 'داخل أداة'], 'WGT_GALLERY_FORM'],
    ],
  ),
];
