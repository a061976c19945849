/*
 * Lets a company upload a file of virtual accounts for one of its entities. The form starts with
 * empty choices; the replies below supply entities, companies, kinds of upload and templates,
 * limited to the user's own gcif where they come from `entities`. On SUBMIT, registerFile looks up
 * the stored file and reads it as a table before the answer from `unconfirmed` may keep the
 * request. The other steps of confirming come from `unconfirmed` as they are.
 */
import { confirmButtons, container, fileButtons, form, needed, type Button, type Codes } from '../build';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import { rowsOf, type Fields } from '../transactions';
import { unconfirmed } from '../unconfirmed';
import { inBoth, words, Words, type Pair } from '../words';
import { recordsIn, type FileRecord } from './read';

// Files of virtual accounts, each for one of the company's entities.

const codes: Codes = ['CORESVS', 'VASUPL', 'VAUPL', 'VIR_UPLD'];
const name: Pair = ['File of virtual accounts', 'ملف حسابات افتراضية'];

/**
 * Codes of entities, and those of companies, must be unique across the whole list, not just within
 * one gcif: the form turns each kind into one object keyed by code, where a repeated code would
 * overwrite the earlier name.
 */
interface Entity {
  /**
   * Not unique: CEDAR has two entities.
   */
  gcif: string;
  code: string;
  name: Words;
  corporates: [code: string, name: string][];
}
export const entities: Entity[] = [
  {
    gcif: 'CEDAR',
    code: 'CEDTRD',
    name: words('Cedar Trading', 'الأرز للتجارة'),
    corporates: [
      ['CT01', 'Cedar Retail'],
      ['CT02', 'Cedar Export'],
    ],
  },
  { gcif: 'CEDAR', code: 'CEDLOG', name: words('Cedar Logistics', 'الأرز للخدمات اللوجستية'), corporates: [['CL01', 'Cedar Ports']] },
  { gcif: 'HARBOUR', code: 'HARBFD', name: words('Harbour Foods', 'الميناء للأغذية'), corporates: [['HF01', 'Harbour Markets']] },
];

/**
 * Holds replies by action and code, such as 'SUBMIT VASUPL'. They are spread into the replies
 * below, where that one is wrapped by registerFile.
 */
const kept = unconfirmed({
  formId: 'FORM_VA_UPLOAD',
  codes,
  name: words(...name),
  // The name comes from the first row of the upload; without a row it stays undefined instead of
  // throwing.
  more: ({ data }) => ({ FILE_NAME: (data.UPLOAD_FILE as Fields[] | undefined)?.[0]?.filename }),
});
/** Accepts a file that holds a table; `problem` says what is wrong with its lines. */
export const registerFile =
  (keep: Answer, problem: (call: Parameters<Answer>[0], records: FileRecord[]) => Words | undefined = () => undefined): Answer =>
  (call) => {
    // Just the first row counts, even if several were sent.
    const [file] = rowsOf(call.data.UPLOAD_FILE);
    // The key is spelled `enryptedFileName`, and it must match what the upload sends. A missing
    // file becomes the text "undefined", which leads to the refusal below unless such a key
    // exists.
    const stored = call.ledger.files.get(String(file?.enryptedFileName));
    // An unknown file and one of another company get the same answer, so nobody learns from it
    // which files others have stored.
    if (stored?.gcif !== call.user.gcif) return refuse('FILE');
    // The ending of the stored name decides whether the content is read as XML or as a table.
    const records = recordsIn(stored.file.name, stored.content);
    // Words are the reader's own refusal, so `problem` is asked only about records that could be
    // read. A file without rows gives an empty list, not a refusal.
    const found = records instanceof Words ? records : problem(call, records);
    // `keep` runs last, so a file with a fault leaves nothing behind.
    return found ? refuse('INVALID_DATA', { ERR_MESS: [found] }) : keep(call);
  };

const frame = (id: string, buttons: Record<string, Button>): Share =>
  container({ id, form: 'FORM_VA_UPLOAD', codes, exit: 'CUSTOM', bundle: id, buttons });
/**
 * Pairs of position and content, which TEMP_DETAILS sends as the layout of the template. The
 * digits are written twice because `words` takes a text for each language.
 */
const columns: [Pair, Pair][] = [
  [
    ['1', '1'],
    ['Number of the virtual account', 'رقم الحساب الافتراضي'],
  ],
  [
    ['2', '2'],
    ['Name', 'الاسم'],
  ],
  [
    ['3', '3'],
    ['Customer', 'العميل'],
  ],
];

/**
 * Choices depend on one another: INIT_ACTION lists the user's entities, then GET_SELLER the
 * companies of the chosen one. A user of CEDAR who picks CEDTRD gets CT01 and CT02; one of HARBOUR
 * who sends the same code gets an empty list. In that reply ENTITY_CODE holds the code of the
 * company, not of the entity. The wrapped SUBMIT must stay after `...kept`, or the unwrapped one
 * would replace it. The file limit, 5242880 bytes, is 5 times 1024 times 1024.
 */
export const virtualAccounts: Share[] = [
  form({
    id: 'FORM_VA_UPLOAD',
    title: ['Upload virtual accounts', 'تحميل حسابات افتراضية'],
    about: { to: 'FILE_NAME', from: [], amount: [], purpose: 'REMARKS', also: ['ENTITY_CODE_KEYVALUE', 'INPUT_CIF'] },
    items: [
      ['COMBO', 'ENTITY_CODE', ['Entity', 'الكيان'], needed({ includeSelectInd: 'Y', choices: {} })],
      ['COMBO', 'COORPORATE_NAME', ['Company', 'الشركة'], needed({ includeSelectInd: 'Y', choices: {} })],
      ['COMBO', 'TRANSACTION_TYPE', ['What the file does', 'غرض الملف'], needed({ includeSelectInd: 'Y', choices: {} })],
      ['COMBO', 'TEMP_NAME', ['Template', 'القالب'], needed({ includeSelectInd: 'Y', choices: {} })],
      ['BUTTON', 'VIEW_BUTTON', ['How it must look', 'الشكل المطلوب']],
      ['UPLOADPANEL', 'UPLOAD_FILE', ['File', 'الملف'], needed({ maxFileSize: 5242880 })],
      ['TEXT', 'REMARKS', ['Note', 'ملاحظة'], { maxLength: 60 }],
      ['STATIC', 'FILE_ENCRYPTION', ['Encrypted', 'مشفر']],
      ['HIDDEN', 'FILE_NAME'],
      [
        'HIDDEN',
        'ENTITY_CODE_KEYVALUE',
        ['Entity', 'الكيان'],
        { choices: Object.fromEntries(entities.map(({ code, name }) => [code, inBoth(name)])) },
      ],
      [
        'HIDDEN',
        'INPUT_CIF',
        ['Company', 'الشركة'],
        {
          choices: Object.fromEntries(
            entities.flatMap(({ corporates }) => corporates.map(([code, company]) => [code, [company, company]])),
          ),
        },
      ],
    ],
  }),
  container({ id: 'CONTAINER_VA_UPLOAD', form: 'FORM_VA_UPLOAD', codes, buttons: fileButtons }),
  frame('CONTAINER_VA_UPLOAD_CONF', confirmButtons),
  frame('CONTAINER_VA_UPLOAD_AUTH', { AUTHORIZE: { label: ['Approve', 'اعتماد'], action: 'AUTH_TXN' } }),
  {
    functions: {
      VAUPL: { PRODUCT: codes[0], SUBPROD: codes[1], FUNCTION: codes[2] },
      VA_FLAG: { PRODUCT: codes[0], SUBPROD: codes[1], FUNCTION: 'VSBLTY' },
    },
    replies: {
      ...kept,
      'SUBMIT VASUPL': registerFile(kept['SUBMIT VASUPL']),
      'INIT_ACTION VASUPL': ({ user }) => ({
        success: 'true',
        ENTITY_LIST: entities.filter(({ gcif }) => gcif === user.gcif).map((each) => ({ ENTITY_CODE: each.code, ENTITY_NAME: each.name })),
        TEMP_ID: { TEMPNAME_DETAILS: ['VA1'], TEMPID_DETAILS: [words('Number, name, customer', 'الرقم، الاسم، العميل')] },
      }),
      'GET_SELLER VASUPL': ({ params, user }) => ({
        success: 'true',
        CIF_DETAIL: {
          CIF_DET: entities
            .filter(({ gcif, code }) => gcif === user.gcif && code === params.ENTITY_CODE)
            .flatMap(({ corporates }) => corporates.map(([ENTITY_CODE, COORPORATE_NAME]) => ({ ENTITY_CODE, COORPORATE_NAME }))),
        },
      }),
      'GET_UPLOADTYPE VASUPL': () => ({
        success: 'true',
        ENTL_FUNC: { FUNC_CODE: ['VAUPL'], FUNC_DESC: [words('New virtual accounts', 'حسابات افتراضية جديدة')] },
      }),
      'GET_FILE_TYPE VASUPL': () => ({ success: 'true', FILE_TYPES_LIST: [{ INTERFACE_TYPE: 'TXT' }, { INTERFACE_TYPE: 'CSV' }] }),
      'TEMP_DETAILS VASUPL': () => ({
        success: 'true',
        TEMPLATE_DETAILS: columns.map(([position, holds]) => ({ POSITION: words(...position), CONTENT: words(...holds) })),
      }),
      'FILE_ENCRYPTION_FLAG VASUPL': () => ({ success: 'true', FILE_ENCRYPTION: words('Yes', 'نعم') }),
    },
    texts: {
      RCANDPY: {
        TXN_CONF_VAUPL_RA: ['The bank has the file. Somebody else has to approve it.', 'استلم البنك الملف. يجب أن يعتمده شخص آخر.'],
        LBL_MESSAGE: ['Please confirm', 'يرجى التأكيد'],
        ERR_MSG_CLEAR: ['Empty the whole form?', 'هل تريد مسح النموذج بالكامل؟'],
        LBL_TEMPLATE_LAYOUT: ['How the file must look', 'الشكل المطلوب للملف'],
        LBL_CLOSE: ['Close', 'إغلاق'],
        LBL_POSITION: ['Column', 'العمود'],
        LBL_CONTENT: ['Holds', 'يحتوي'],
      },
      CASH: { LBL_SEL_TMP: ['Choose a template first.', 'اختر القالب أولاً.'] },
    },
  },
];
