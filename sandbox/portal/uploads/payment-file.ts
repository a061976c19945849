/*
 * Declares the pages on which users upload files of payments, and the answers those pages ask for.
 * Two tables drive most of it: kinds, whose keys are the sub-products, and templates, which say
 * whether the account and the day stand in the file or are asked for on the form. From them come
 * the replies, function codes, texts and the description of how a file must look. Reading and
 * checking the files is left to paymentFiles, called once for each kind. Some parts are exported
 * so that other upload pages can build on the same form items, limits and answers.
 */
import { confirmButtons, container, fileButtons, form, list, needed, startMenu, workspaceMenu, type Codes, type Item } from '../build';
import { closedDays, dates, accountLookup } from '../payments/shared';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { badLines, paymentFiles, uploadLimits } from './files';

/**
 * One set for all containers here, since the kind of file is told by the sub-product and not by
 * the container.
 */
const codes: Codes = ['PAYMNT', 'BULKPAY', 'BULKUP', 'BLK_UPLOAD'];
/**
 * The keys are sub-products, and the names are spread into words() wherever a reply needs them. An
 * entry added here gets its answers, its three function codes and its texts by itself, but the
 * chooser lists its choices by hand.
 */
export const kinds: Record<string, Pair> = {
  BULKPAY: ['Bulk payment', 'دفعات مجمعة'],
  SALPAY: ['Salaries', 'الرواتب'],
  WPSUP: ['Salaries (WPS)', 'الرواتب (WPS)'],
  CHQUPL: ['Cheques', 'الشيكات'],
};

/**
 * A layout that users choose by its id. The form learns from holds which values it needn't ask
 * for, as INIT_UPLOAD sends those flags along.
 */
interface Template {
  id: string;
  name: Words;
  /** Which values stand in the file itself: "Y" or "N" for each. */
  holds: Fields;
}
/** The columns in the order of the file. */
const columns: Pair[] = [
  ['Account number', 'رقم الحساب'],
  ['Name', 'الاسم'],
  ['Amount', 'المبلغ'],
];
/**
 * With T100 the account and the day come from the form, with T200 from the first line of the file.
 * The order counts: wholeFile takes its name from the second entry.
 */
const templates: Template[] = [
  { id: 'T100', name: words('Accounts, names and amounts', 'الحسابات والأسماء والمبالغ'), holds: { DEBIT_ACC_NO: 'N', VALUE_DATE: 'N' } },
  { id: 'T200', name: words('Everything in the file', 'كل شيء في الملف'), holds: { DEBIT_ACC_NO: 'Y', VALUE_DATE: 'Y' } },
];
export const templateDetails = {
  // Looks at DEBIT_ACC_NO alone, which is enough as long as each template has the same flag for
  // VALUE_DATE. No template or an unknown one gives undefined, which isn't "Y", so such a file
  // counts as not whole.
  isWhole: ({ TEMP_NAME }: Fields): boolean => templates.find(({ id }) => id === TEMP_NAME)?.holds.DEBIT_ACC_NO === 'Y',
};
const { isWhole } = templateDetails;
/**
 * The same names as in kinds, but as Words, the form in which replies carry a text in both
 * languages.
 */
const kindNames = Object.fromEntries(Object.entries(kinds).map(([kind, name]) => [kind, words(...name)]));
/** The answers about templates, by action and the code of a function or sub-product. */
export const templateAnswers = (code: string): Record<string, Answer> => ({
  // Sends ids and names only. The flags follow with INIT_UPLOAD, once a template has been chosen.
  [`TEMPNAME_LOAD ${code}`]: () => ({
    success: 'true',
    TEMPLATE_DETAILS: templates.map(({ id, name }) => ({ TEMPLATE_ID: id, TEMPLATE_NAME: name })),
  }),
  // TEMPLATE_NAME holds the id of the template, in spite of what it is called, so it is compared
  // with id.
  [`INIT_UPLOAD ${code}`]: ({ params: { TEMPLATE_NAME, INPUT_SUB_PRODUCT } }) => {
    // For T200 and WPSUP the reply has "Y" for both flags and SIF as the kind of file; for T100
    // and BULKPAY it has "N" twice and "txt, xml". While no template is chosen the answer is the
    // one that starts an empty upload.
    const template = templates.find(({ id }) => id === TEMPLATE_NAME);
    // No workbooks: the form says so before users choose a file.
    return template
      ? { success: 'true', FIELD_DETAIL: { ...template.holds, FILE_TYPES: INPUT_SUB_PRODUCT === 'WPSUP' ? 'SIF' : 'txt, xml' } }
      : beginUpload();
  },
});

/**
 * Only the general form has this. Its choices are sub-products, the same keys by which kinds is
 * sorted. Cheques aren't among them, though the menu has an entry for them.
 */
const chooser: Item = [
  'COMBO',
  'FILE_UPLOAD_COMBO',
  ['Kind of file', 'نوع الملف'],
  { includeSelectInd: 'Y', choices: { BULKPAY: kinds.BULKPAY, SALPAY: kinds.SALPAY, WPSUP: kinds.WPSUP } },
];
/**
 * The choices are empty here because they depend on the kind of file: TXNTYPE_LOAD answers with
 * one type for WPSUP and with two for the others.
 */
const payments: Item = ['COMBO', 'TXN_TYPE', ['Payments', 'المدفوعات'], needed({ includeSelectInd: 'Y', choices: {} })];

/**
 * Builds the part that all payment upload forms share, with two places left open: first goes above
 * everything, payment to the top of the File set. The general form fills them with chooser and
 * payments. The forms in byCountry pass two empty lists and so begin with the template.
 */
export const itemsWith = (first: Item[], payment: Item[]): Item[] => [
  ...first,
  [
    'FIELD-SET',
    'FILE_UPLOAD_TYPE_BULK',
    ['File', 'الملف'],
    {
      items: [
        ...payment,
        ['COMBO', 'TEMP_NAME', ['What it holds', 'محتوى الملف'], needed({ includeSelectInd: 'Y', choices: {} })],
        ['HYPERLINK', 'TEMPLATES', ['How it must look', 'الشكل المطلوب']],
        ['STATIC', 'FILE_TYPES', ['Save the file as', 'احفظ الملف بصيغة'], { visibleInd: 'N' }],
        ['UPLOADPANEL', 'FILEUPLOAD_NAME', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
        ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
      ],
    },
  ],
  [
    'FIELD-SET',
    'PRL_UPL_DEBIT_INFO_BULK',
    ['Account', 'الحساب'],
    {
      items: [
        ['HIDDEN', 'DEBIT_TYPE'],
        ['EDITABLE_LOOKUP', 'DEBIT_ACC_NO', ['Pay from', 'الدفع من'], needed(accountLookup)],
        ['STATIC', 'DEBIT_AVAIL_BAL', ['Available', 'المتاح']],
      ],
    },
  ],
  [
    'FIELD-SET',
    'PAYROLL_TXT_PYMNT_BULK',
    ['Payment', 'الدفع'],
    {
      items: [
        ['DATE', 'PAY_ROLL_DATE', ['Pay on', 'تاريخ الدفع'], needed({ addData: closedDays })],
        ['TEXT', 'PAY_NARRATION', ['Note', 'ملاحظة'], { maxLength: 35 }],
      ],
    },
  ],
  // A panel around the label: the label's own value is a key, which would show in place of the text.
  [
    'PANEL',
    'TI_DISC',
    undefined,
    {
      items: [
        [
          'LABEL',
          'DISCLAIMER',
          [
            'The bank checks the file before you send it. Nobody is paid before others have checked and approved it.',
            'يتحقق البنك من الملف قبل إرساله. لن يُدفع لأحد قبل أن يتحقق منه آخرون ويعتمدوه.',
          ],
        ],
      ],
    },
  ],
];

/** Approvers read how much leaves, for how many people, whether some get nothing, and what the bank charges for it. */
export const about = {
  to: 'FILE_NAME',
  from: 'INPUT_DEBIT_ACC_NO',
  on: 'INPUT_VALUE_DATE',
  purpose: 'PAY_NARRATION',
  also: ['FILE_PAYMENTS', 'FILE_LEFT_OUT', 'FILE_CHARGES'],
};
/**
 * Hidden while the form is filled in. about names these same fields, so a key has to be changed in
 * both places, and the labels here are what the figures are called.
 */
export const counted: Item[] = [
  ['HIDDEN', 'FILE_NAME'],
  ['HIDDEN', 'FILE_PAYMENTS', ['Payments', 'عدد المدفوعات']],
  ['HIDDEN', 'FILE_LEFT_OUT', ['Lines that are not paid', 'أسطر لن تُدفع']],
  ['HIDDEN', 'FILE_CHARGES', ['Charges', 'الرسوم']],
];

/** A form that sends a file of payments, and the container in which it is confirmed. */
export const uploadForm = (formId: string, containerId: string, confirmation: string, title: Pair, items: Item[]): Share[] => [
  form({ id: formId, title, about, items: [...items, ...counted] }),
  container({ id: containerId, form: formId, codes, buttons: fileButtons }),
  container({ id: confirmation, form: formId, codes, exit: 'CUSTOM', bundle: confirmation, buttons: confirmButtons }),
];

/** Of the portal's own summary, which shows above the form that has sent the file. */
const found: Record<string, Pair> = {
  LBL_FOUND_UPLOAD_COUNTS: ['What the bank takes', 'ما يقبله البنك'],
  LBL_FOUND_NO_OF_SUCCESS_TXN: ['Lines', 'عدد الأسطر'],
  LBL_FOUND_AMOUNT: ['Together', 'المجموع'],
  LBL_FOUND_DAILY_PAYMNT_LIMIT: ['Limit for files in a day', 'الحد اليومي للملفات'],
  LBL_FOUND_USED_PAY_LIMIT: ['Used today', 'المستخدم اليوم'],
  LBL_FOUND_AVAIL_PAY_LIMIT: ['Left of today’s limit', 'المتبقي من حد اليوم'],
  LBL_FOUND_UPLOAD_FAULTS: ['Lines that the bank leaves out', 'أسطر يستبعدها البنك'],
  LBL_FOUND_NO_OF_FAILD_TXN: ['Lines', 'عدد الأسطر'],
  LBL_FOUND_FORM_TXN_CHARGES: ['Charges', 'الرسوم'],
  LBL_FOUND_NO_CHARGE: ['This costs nothing.', 'لا توجد رسوم.'],
  LBL_FOUND_ALL_CHARGES: ['All charges', 'إجمالي الرسوم'],
};
/**
 * The lines come from badLines, so this list holds no state and shows what the check of the file
 * has found. The reason gets twice the width of the name.
 */
const summary: Share[] = [
  list({
    widget: 'WGT_FILE_FAULTS',
    title: ['Lines that the bank leaves out', 'أسطر يستبعدها البنك'],
    rows: badLines,
    more: { FLD_TOOLS_LIST: '' },
    columns: [
      ['LINE_NO', ['Line', 'السطر'], 'number'],
      ['FAULT', ['Why', 'السبب'], 'string', { FLD_WIDTH_SHARE: '4' }],
      ['NAME', ['Name', 'الاسم'], 'string', { FLD_WIDTH_SHARE: '2' }],
    ],
  }),
];

/**
 * A new object on each call, because dates() has to be worked out at the time of the request. It
 * opens an upload, is the fallback of INIT_UPLOAD, and starts the lists of bills too.
 */
export const beginUpload = (): Fields => ({ success: 'true', UNIT_VALUE: '001', ...dates() });

const firstLine: Pair = ['The account to pay from; the day as 31/12/2027', 'حساب الدفع؛ التاريخ مثل 31/12/2027'];
/**
 * The request calls the template TEMPLATE_NAME while isWhole expects TEMP_NAME, hence the
 * renaming. T200 gives one extra first line to describe, T100 gives none.
 */
const firstLines = ({ params }: Call): Pair[] => (isWhole({ TEMP_NAME: params.TEMPLATE_NAME }) ? [firstLine] : []);
/**
 * Makes one row for each first line, one for the repeated line, and one for each last line. The
 * cells are joined once per language, with 0 for English and 1 for Arabic, so three columns become
 * "Account number; Name; Amount" and its Arabic counterpart. The casts are needed because
 * TypeScript sees these nested literals as plain arrays and not as pairs.
 */
const layout = (first: Pair[], cells: Pair[], last: Pair[] = []): Fields[] =>
  [
    ...first.map((holds) => [['First', 'الأول'], holds]),
    [['Each', 'كل سطر'], [0, 1].map((language) => cells.map((cell) => cell[language]).join('; '))],
    ...last.map((holds) => [['Last', 'الأخير'], holds]),
  ].map(([line, holds]) => ({ POSITION: words(...(line as unknown as Pair)), CONTENT: words(...(holds as unknown as Pair)) }));
/**
 * The keys matter to linesOfWhole, which picks WPSUP by the sub-product's own name and takes
 * "usual" for every other.
 */
const layouts = {
  usual: (first: Pair[]) => layout(first, columns),
  // Each line has "EDR" in front of the usual columns, and a closing line bears the sum. With T200
  // that makes three rows: the account and day, "“EDR”; Account number; Name; Amount", and the
  // “SCR” line.
  WPSUP: (first: Pair[]) => layout(first, [['“EDR”', '«EDR»'], ...columns], [['“SCR”, then the sum of all', '«SCR» ثم المجموع']]),
};
/**
 * Both template lists have the same look and differ in their rows. POSITION and CONTENT are the
 * two fields that layout returns.
 */
const templateList = (widget: string, rows: Rows): Share =>
  list({
    widget,
    title: ['Lines', 'الأسطر'],
    more: { FLD_TOOLS_LIST: '' },
    columns: [
      ['POSITION', ['Line', 'السطر']],
      ['CONTENT', ['Holds', 'يحتوي']],
    ],
    rows,
  });

/** What the bank does with a file of each kind. */
export const kindAnswers: Record<string, Answer> = Object.assign(
  {},
  ...Object.entries(kinds).map(([subProduct, name]) => paymentFiles({ formId: 'FORM_PAYMNT_FILE_UPLOAD', subProduct, name, isWhole })),
);
/**
 * The id is written out but the name is taken by its place in templates, so the two only match
 * while T200 stays second.
 */
export const wholeFile = { TEMPLATE_ID: 'T200', TEMPLATE_NAME: templates[1].name };
/** How such a file must look. */
export const linesOfWhole = (subProduct: string): Fields[] => layouts[subProduct === 'WPSUP' ? subProduct : 'usual']([firstLine]);

/** Upload forms for the separate ways to pay. */
const byCountry: [form: string, container: string, title: Pair][] = [
  ['FORM_DOMESTIC_UPLOAD', 'DOMESTIC_UPLOAD', ['Upload domestic payments', 'تحميل مدفوعات محلية']],
  ['FORM_INTERNATIONAL_UPLOAD', 'INTERNATIONAL_UPLOAD', ['Upload international payments', 'تحميل مدفوعات دولية']],
  ['FORM_PAYROLL_SARIE', 'PAYROLL_SARIE_UPLOAD', ['Upload domestic salaries', 'تحميل رواتب محلية']],
  ['FORM_PAYROLL_SWIFT', 'PAYROLL_SWIFT_UPLOAD', ['Upload international salaries', 'تحميل رواتب دولية']],
];

/**
 * The forms come before the answers they call. The ids in byCountry serve three times: as
 * container, as menu entry, and with "_CONF" as the container for confirmation. In the replies
 * kindAnswers is spread first, so an entry below with the same key would replace one of its
 * answers.
 */
export const paymentFile: Share[] = [
  workspaceMenu('FILES', {
    UPLOADS: {
      label: ['Uploads', 'تحميل الملفات'],
      entries: {
        BULK_PAYMENT: { label: ['Upload payments', 'تحميل مدفوعات'], needs: 'SAVE_TXN' },
        SAL_UPLOAD: { label: ['Upload salaries', 'تحميل رواتب'], needs: 'SAVE_TXN' },
        WPS_FILE_UPLOAD: { label: ['Upload salaries (WPS)', 'تحميل رواتب (WPS)'], needs: 'SAVE_TXN' },
        CHEQUE_UPLOAD: { label: ['Upload cheques', 'تحميل شيكات'], needs: 'SAVE_TXN' },
        FILE_UPLOAD: { label: ['Upload a file', 'تحميل ملف'], needs: 'SAVE_TXN' },
        BY_COUNTRY: {
          label: ['At home and abroad', 'محلي ودولي'],
          entries: startMenu(Object.fromEntries(byCountry.map(([, id, label]) => [id, label]))),
        },
      },
    },
  }),
  ...byCountry.flatMap(([formId, id, title]) => uploadForm(formId, id, `${id}_CONF`, title, itemsWith([], []))),
  ...uploadForm(
    'FORM_PAYMNT_FILE_UPLOAD',
    'PAYMNT_UPLOAD_CONTAINER',
    'PAYMNT_UPLOAD_CONF_CONTAINER',
    ['Upload', 'تحميل'],
    itemsWith([chooser], [payments]),
  ),
  ...summary,
  form({
    id: 'FRM_PAYROLL_SARIETEMP',
    title: ['How the file must look', 'الشكل المطلوب للملف'],
    items: [
      ['WIDGETPANEL', 'TEMP_WIDGET', undefined, { widgetId: 'WGT_TEMPLATE_COLUMNS' }],
      ['WIDGETPANEL', 'TEMP_WIDGET_WPS', undefined, { widgetId: 'WGT_TEMPLATE_COLUMNS_WPS' }],
    ],
  }),
  ...['CONTAINER_TEMPLATE', 'CONTAINER_SARIETEMP'].map((id) =>
    container({ id, form: 'FRM_PAYROLL_SARIETEMP', codes, exit: 'CLOSE', buttons: {} }),
  ),
  templateList('WGT_TEMPLATE_COLUMNS', (call) => layouts.usual(firstLines(call))),
  templateList('WGT_TEMPLATE_COLUMNS_WPS', (call) => layouts.WPSUP(firstLines(call))),
  {
    functions: Object.fromEntries(
      Object.keys(kinds).flatMap((SUBPROD) => [
        [`${SUBPROD}_UP`, { PRODUCT: 'PAYMNT', SUBPROD, FUNCTION: 'BULKUP' }],
        [`${SUBPROD}_FLAG`, { PRODUCT: 'PAYMNT', SUBPROD, FUNCTION: 'VSBLTY' }],
        // Lists of all products verify a file under these codes.
        [`${SUBPROD}_CHECK`, { PRODUCT: 'COLREC', SUBPROD, FUNCTION: 'BULKUP' }],
      ]),
    ),
    replies: {
      ...kindAnswers,
      'INIT_ACTION BULKUP': beginUpload,
      'INIT_FILE BULKUP': (call) => ({ success: 'true', ...dates(), ...uploadLimits(call) }),
      'TXNTYPE_LOAD BULKUP': ({ params }) => ({
        success: 'true',
        TXN_TYPES:
          params.INPUT_SUB_PRODUCT === 'WPSUP'
            ? [{ TXN_TYPE: 'WPS', TXN_TYPE_DESC: kindNames.WPSUP }]
            : [
                { TXN_TYPE: 'DOM', TXN_TYPE_DESC: words('In this country', 'داخل البلد') },
                { TXN_TYPE: 'INT', TXN_TYPE_DESC: words('Abroad', 'إلى الخارج') },
              ],
      }),
      ...templateAnswers('BULKUP'),
      'FILE_ENCRYPTION_FLAG VSBLTY': () => ({ success: 'true', FILE_ENCRYPTION: words('Yes', 'نعم') }),
      // Users who only check a file, or only make drafts of it, need not sign.
      'REAUTHENTICATE_TXN REAUTHENTICATE_REQ': ({ data }) => {
        // A request may come without REQ_DATA. The record is then undefined, the test below fails,
        // and the user is asked to sign.
        const [record] = (data.REQ_DATA as Fields[] | undefined) ?? [];
        // Two ways to be free: the status RV, whatever the sub-product, or one of the two
        // sub-products listed, whatever the status. String() turns a missing sub-product into
        // "undefined", which isn't in the list.
        const isFree = record?.TXN_STATUS === 'RV' || ['FILEIMP', 'BENEUP'].includes(String(record?.INPUT_SUB_PRODUCT));
        // A BENEUP record gets a blank AUTH_TYPE, while a BULKPAY record with status RA gets "O".
        // The nesting is the shape of the reply and isn't used for anything else here.
        return { success: 'true', response: { value: { REAUTH_DETAILS: { AUTH_TYPE: isFree ? '' : 'O' } } } };
      },
    },
    texts: {
      CASH: {
        LBL_BULK_UPLOAD: ['Upload payments', 'تحميل مدفوعات'],
        LBL_FORM_PAYROLL_SARIE: ['Upload salaries', 'تحميل رواتب'],
        LBL_WPS_UPLOAD: ['Upload salaries (WPS)', 'تحميل رواتب (WPS)'],
        LBL_CHEQUE_UPLOAD: ['Upload cheques', 'تحميل شيكات'],
        LBL_FILE_UPLOAD: ['Upload a file', 'تحميل ملف'],
        LBL_ATTACHMENT_LABEL: ['Attach a file of one of these kinds: {0}.', 'أرفق ملفاً من أحد هذه الأنواع: {0}.'],
        MAND_TEMP_NAME: ['Choose first what the file holds.', 'اختر أولاً محتوى الملف.'],
        ...Object.fromEntries(Object.entries(kinds).map(([kind, name]) => [`TXT_MSG_${kind}`, name])),
        ...Object.fromEntries(
          Object.entries(kinds).map(([kind, [english, arabic]]) => [
            `TXN_EDIT_MSG_${kind}`,
            [
              `${english}: the bank has the file. Someone else must check it, then it has to be approved.`,
              `${arabic}: استلم البنك الملف. يجب أن يتحقق منه شخص آخر ثم يُعتمد.`,
            ] as Pair,
          ]),
        ),
      },
      COMMON: {
        PROPER_FILE_TYPE: ['Choose a file of one of these kinds: {0}.', 'اختر ملفاً من أحد هذه الأنواع: {0}.'],
        WPS_FORMAT_ERR: ['Choose a SIF file.', 'اختر ملفاً من نوع SIF.'],
      },
      CUSER: {
        LBL_MESSAGE: ['Please confirm', 'يرجى التأكيد'],
        LBL_CONFIRM_CLEAR: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
        LBL_CANCEL_CONFIRM: ['Drop this upload?', 'هل تريد إلغاء هذا التحميل؟'],
      },
      PELMOR: { ACTIVITY_STATUS_RV: ['To be checked', 'بانتظار التحقق'], ...found },
    },
  },
];
