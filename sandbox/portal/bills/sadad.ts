/*
 * Describes how a customer registers SADAD billers: one form with a container for entry and one
 * for confirmation, two lists, and the replies these ask for. The lists and the details draw on
 * the customer's own payees in the ledger, and rowOf turns each payee into the form's fields. An
 * entry first goes to keep, which hands it back with the member's code and writes nothing to the
 * ledger. The signed SAVE_TXN follows from the confirmation, and keepPayee is set as the effect
 * for this kind of transaction.
 */
import { clear, container, form, list, needed, type Codes } from '../build';
import { effects } from '../effects';
import { productName } from '../product-names';
import { refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields } from '../transactions';
import { words, type Words } from '../words';
import { isNameTaken, keepPayee, type Payee } from './library';

// Members of the national bill network. Those of the ministry have a list of their own.

const codes: Codes = ['PAYMNT', 'SADLIBR', 'SADLB', 'SADADFRM'];
// The key is the third entry of codes, 'SADLB', so reordering that array would attach keepPayee to
// another code.
effects.set(codes[2], keepPayee);
/**
 * The keys must stay strings, because a number would lose the leading zeros and no lookup by a
 * payee's code would match.
 */
const members: Record<string, { name: Words; isMinistry?: boolean }> = {
  '012': { name: productName('National Water', 'المياه الوطنية') },
  '002': { name: productName('Saudi Electricity', 'الكهرباء السعودية') },
  '090': { name: productName('Passports', 'الجوازات'), isMinistry: true },
  '093': { name: productName('Traffic', 'المرور'), isMinistry: true },
};

/**
 * A code that members doesn't hold stands in for its own name: '002' gives the words for Saudi
 * Electricity, while '555' would give just '555'.
 */
const rowOf = ({ reference, name, code, account }: Payee): Fields => ({
  REFERENCE_NO: reference,
  ALIAS_NAME: name,
  PROVINCE: code,
  BILLER_CODE: code,
  BILLER_NAME: members[code]?.name ?? code,
  SUBSCRIBER_ID: account,
});
/**
 * The lists and the details both start from here, so the test on gcif is what keeps other
 * customers' billers out of them.
 */
const registered = ({ ledger, user }: Call): Payee[] => ledger.payees.filter(({ gcif, kind }) => gcif === user.gcif && kind === 'SADLIBR');
const rows =
  (isMinistry: boolean): Rows =>
  (call) =>
    registered(call)
      .filter(({ code }) => Boolean(members[code]?.isMinistry) === isMinistry)
      .map(rowOf);

/**
 * Code and name must both match, since one customer may have several billers with the same member.
 */
const details: Answer = (call) => {
  const found = registered(call).find(({ code, name }) => code === call.params.BILL_CODE && name === call.params.ALIAS_NAME);
  if (!found) return refuse('UNKNOWN_TXN');
  // The reference leaves under the name OD_REF_NO only; the other fields keep the names that rowOf
  // gives them.
  const { REFERENCE_NO: OD_REF_NO, ...known } = rowOf(found);
  return { success: 'true', ...known, OD_REF_NO };
};
/**
 * Accepts the name in either language, so 'Traffic' and 'المرور' both give '093'. A name that no
 * member has gives undefined.
 */
const codeOf = (name: unknown): string | undefined =>
  Object.keys(members).find((code) => [members[code].name.english, members[code].name.arabic].includes(String(name)));
/** Until it is confirmed, the bank only keeps it. Only now does the form learn the member's code. */
const keep: Answer = ({ data, user }) => {
  if (!user.rights.includes('make')) return refuse('NOT_ENTITLED');
  const { BILLER_NAME, SUBSCRIBER_ID, ALIAS_NAME, OD_REF_NO } = data;
  const BILLER_CODE = codeOf(BILLER_NAME);
  // A change keeps the reference it came with, and an entry without one gets 'S00001'.
  return { success: 'true', OD_REF_NO: OD_REF_NO || 'S00001', INPUT_STATUS: 'DR', BILLER_NAME, BILLER_CODE, SUBSCRIBER_ID, ALIAS_NAME };
};

/**
 * A payee with a code outside members counts as not of the ministry, so it appears in the ordinary
 * list instead of vanishing from both.
 */
const view = (widget: string, id: string, title: readonly [string, string], isMinistry: boolean): Share =>
  list({
    widget,
    view: id,
    title,
    codes: ['PAYMNT', 'SADLIBR', 'SADLB'],
    rows: rows(isMinistry),
    columns: [
      ['ALIAS_NAME', ['Biller', 'المفوتر']],
      ['BILLER_NAME', ['Member', 'الجهة']],
      ['SUBSCRIBER_ID', ['Subscriber number', 'رقم المشترك'], 'string', { place: 'details' }],
    ],
    menu: { CNTX_SADAD_CHANGE: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' } },
  });

export const sadad: Share[] = [
  form({
    id: 'FORM_SADAD_BILL_REG',
    title: ['SADAD biller', 'مفوتر سداد'],
    about: {
      // Approvers of a change read what it changes.
      name: ({ REFERENCE_NO }) =>
        REFERENCE_NO ? words('Change of a SADAD biller', 'تعديل مفوتر سداد') : words('SADAD biller', 'مفوتر سداد'),
      // The later spread wins: with an equal code the form's own spelling replaces the registered
      // name, so a mere difference of language doesn't read as a change. With another code the
      // registered name stays. A new biller matches no reference and gives undefined.
      before: ({ payees }, { REFERENCE_NO, BILLER_CODE, BILLER_NAME }) => {
        const known = payees.find(({ reference }) => reference === REFERENCE_NO);
        // The form holds the biller's name in its maker's language: only the code tells whether it is still the same biller.
        return known && { ...rowOf(known), ...(known.code === BILLER_CODE && { BILLER_NAME }) };
      },
      to: 'ALIAS_NAME',
      account: 'SUBSCRIBER_ID',
      provider: 'BILLER_NAME',
    },
    items: [
      ['COMBO', 'BILLER_NAME', ['Biller', 'المفوتر'], needed({ includeSelectInd: 'Y' })],
      ['STATIC', 'BILLER_CODE', ['Biller code', 'رمز المفوتر']],
      ['TEXT', 'SUBSCRIBER_ID', ['Subscriber number', 'رقم المشترك'], needed({ maxLength: 20 })],
      ['TEXT', 'ALIAS_NAME', ['What we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
    ],
  }),
  container({
    id: 'CONT_SADAD_BIL_REG',
    form: 'FORM_SADAD_BILL_REG',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  container({
    id: 'CONT_SADADBILRG_PC',
    form: 'FORM_SADAD_BILL_REG',
    codes,
    bundle: 'CONT_SADADBILRG_PC',
    buttons: {
      CONFIRM: { label: ['Confirm', 'تأكيد'], action: 'SAVE_TXN', sign: true },
      BACK: { label: ['Change', 'تعديل'], negative: true },
    },
  }),
  view('WGT_SADAD_BILLERS', 'SADAD_BILLER_VIEW', ['SADAD billers', 'مفوترو سداد'], false),
  view('WGT_SADADMOI_BILLERS', 'SADADMOI_BILLER_VW', ['Ministry of Interior', 'وزارة الداخلية'], true),
  {
    replies: {
      'GET_BILLER_DETAIL SADLB': () => ({ success: 'true', RES_LIST: Object.values(members).map(({ name }) => ({ BANKNAME: name })) }),
      'ALIAS_NAME_CHECK SADLB': ({ params, ledger, user }) => ({
        success: 'true',
        ALIAS_NAME_CHECK: String(isNameTaken(ledger, user.gcif, params.ALIAS_NM, params.REFERENCE_NO)),
      }),
      'VIEW_INIT_ACTION SADLB': details,
      'LIB_CREATE SADLB': keep,
      'LIB_MODIFY SADLB': keep,
    },
    texts: { CASH: { 'Alias Name should be unique': ['Another biller has this name.', 'هذا الاسم مستخدم لمفوتر آخر.'] } },
  },
];
