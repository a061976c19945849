/*
 * Describes the screens on which a company registers, changes, lists and deletes its billers, and
 * answers the requests those screens send. What can be chosen comes from the fixed `services`,
 * while registered payees are read from the ledger for the user's own `gcif`. Deleting does not
 * touch the payee directly: it saves a transaction, and `keepPayee` is set as the effect for that
 * function code. Forms, lists, replies and texts are gathered in `payees`, and the field groups
 * and lookup settings that the payment forms need as well are exported one by one.
 */
import { clear, container, currencyFrom, form, goOn, list, needed, rowMenu, type Codes, type Item } from '../build';
import { countries } from '../data/banks';
import { effects } from '../effects';
import { hidden, panel, section } from '../payments/sections';
import { refuse } from '../refusals';
import type { About, Answer, Rows, Share } from '../share';
import { header, saveTransaction, transactionRow, visibleTo, type Fields } from '../transactions';
import { inBoth, words, type Pair } from '../words';
import { findPayee, isNameTaken, keepPayee, payeeForm, payeeRecord, payeesOf, payeesToChoose } from './library';
import { findService, services, type Service } from './providers';

/**
 * The order matters: `remove` takes product, subproduct and function code from the first three
 * places, and the effect below is set under the third.
 */
const codes: Codes = ['PAYMNT', 'BILLER', 'UPBECR', 'BILLREG'];
// Runs once, when this module is loaded. Registration, change and deletion share this one function
// code, so the code alone can't tell them apart; INPUT_MODE in the saved data does, for example
// AUTH_DELETE from `remove`.
effects.set(codes[2], keepPayee);
/**
 * The keys are the values of BILLPAY_TYPE, here and in the payment form for a biller that is typed
 * in. Changing a key changes the data of both forms, not just a label.
 */
export const kinds: Record<string, Pair> = {
  BILLPAY: ['A provider, such as for energy or phones', 'مزود خدمة مثل الطاقة أو الهاتف'],
  JOMPAY: ['A member of the billers’ network', 'عضو في شبكة المفوترين'],
};
/**
 * Built from `services`, so a country appears as soon as one service has it, and just once however
 * many do. Each country code used there needs an entry in `countries`, or `inBoth` is handed
 * undefined.
 */
export const countryChoice = {
  choices: Object.fromEntries([...new Set(services.map(({ country }) => country))].map((code) => [code, inBoth(countries[code])])),
  includeSelectInd: 'Y',
};

/** The fields that name the biller, for registering one and for typing one in. */
export const networkItems: Item[] = [
  ['TEXT', 'JOMPAY_BILLER_CODE', ['Biller code', 'رمز المفوتر'], needed({ maxLength: 6, vType: 'NUMERIC' })],
  ['STATIC', 'JOMPAY_BILLER_NAME', ['Biller', 'المفوتر']],
  ['TEXT', 'JOMPAY_REF1', ['First reference', 'المرجع الأول'], needed({ maxLength: 20 })],
  ['TEXT', 'JOMPAY_REF2', ['Second reference', 'المرجع الثاني'], { maxLength: 20 }],
];
/**
 * The five detail fields start hidden under a neutral label, because what they ask depends on the
 * service. `typeDetails` sends the real labels with a FIELD_ORDER that counts from 1, as these
 * names do, so a service with a sixth question would have no field for it here.
 */
export const providerItems: Item[] = [
  ['COMBO', 'BILLER_NAME', ['Provider', 'المزود'], needed({ includeSelectInd: 'Y' })],
  ['COMBO', 'BILLER_TYPE', ['Service', 'الخدمة'], needed({ includeSelectInd: 'Y' })],
  ...[1, 2, 3, 4, 5].map((position): Item => ['TEXT', `DATA_FLD${position}`, ['Detail', 'بيان'], needed({ ...hidden, maxLength: 32 })]),
];

/**
 * One form serves both kinds of biller, each with its own panel. A record therefore holds either
 * the JOMPAY fields or the provider's name, type and details, which is why the `about` of
 * FORM_BILLER_NEW names several fields for one fact.
 */
const registration: Item[] = [
  section(
    'BILLER_WHO',
    ['Biller', 'المفوتر'],
    ['COMBO', 'BILLER_COUNTRY', ['Country', 'البلد'], needed(countryChoice)],
    ['COMBO', 'BILLPAY_TYPE', ['Kind of biller', 'نوع المفوتر'], needed({ choices: kinds, includeSelectInd: 'Y' })],
    panel('FORM_BILLREG_JOMPAY', ...networkItems),
    panel('FORM_BILLREG_UTILPAY', ...providerItems),
  ),
  section(
    'BILLER_OURS',
    ['For your company', 'لشركتك'],
    ['TEXT', 'BILLER_ALIAS', ['What we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
    [
      'LABEL',
      'BILLER_DISCLAIMER',
      [
        'The bank pays whoever is entered here. Please check the numbers against a bill.',
        'يدفع البنك لمن أُدخل هنا. يرجى مطابقة الأرقام مع إحدى الفواتير.',
      ],
      hidden,
    ],
  ),
];
/**
 * These fields carry the same facts as the newer form under other names: the name is
 * PAYEE_NICKNAME here and BILLER_ALIAS there. Code that reads both sorts of record, such as
 * `waiting`, has to try each name.
 */
const older: Item[] = [
  ['TEXT', 'PAYEE_NICKNAME', ['What we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
  ['COMBO', 'UTILITY_PROVIDER_NAME', ['Provider', 'المزود'], needed({ includeSelectInd: 'Y' })],
  ['COMBO', 'UTILITY_TYPE', ['Service', 'الخدمة'], needed({ includeSelectInd: 'Y' })],
  ['STATIC', 'SERVICE_DESCRIPTION', ['What it is', 'الوصف']],
  ['TEXT', 'UTILITY_ACC_NUMBER', ['Consumer number', 'رقم المستهلك'], needed({ maxLength: 32 })],
];

const buttons = { SUBMIT: goOn, CLEAR: clear };
/** Approvers of a change read what it changes. */
const changeable = (title: Pair): About => ({
  // Just AUTH_EDIT changes the title; other modes keep the one passed in. `as const` keeps the
  // pair a tuple, which the spread into `words` needs to type-check.
  name: ({ INPUT_MODE }) => words(...(INPUT_MODE === 'AUTH_EDIT' ? (['Change of a biller', 'تعديل مفوتر'] as const) : title)),
  before: (ledger, { INPUT_MODE, REFERENCE_NO }) => {
    // `known` is false when this is no change and undefined when no payee has the reference. Both
    // give no earlier state to show.
    const known = INPUT_MODE === 'AUTH_EDIT' && ledger.payees.find(({ reference }) => reference === REFERENCE_NO);
    // `payeeForm` puts the stored payee into form fields, as `remove` does too, so old and new
    // values can be compared name by name.
    return known ? payeeForm(known) : undefined;
  },
});
/**
 * The same payee form is offered under two pairs of ids, so it is built here once and a change to
 * its fields reaches both. `changeable` supplies the title and the earlier state, and the other
 * entries say which field holds which fact.
 */
const olderForm = (id: string, containerId: string): Share[] => [
  form({
    id,
    title: ['Payee', 'المستفيد من الفواتير'],
    items: older,
    about: {
      ...changeable(['Payee', 'المستفيد من الفواتير']),
      to: 'PAYEE_NICKNAME',
      account: 'UTILITY_ACC_NUMBER',
      provider: 'UTILITY_PROVIDER_NAME',
      also: ['UTILITY_TYPE'],
    },
  }),
  container({ id: containerId, form: id, codes, buttons }),
];

// ---- what the bank answers

const once = (names: string[]): string[] => [...new Set(names)];
/**
 * Network members are left out even when the name matches. An unknown name gives an empty list, so
 * `typeDetails` and `typesOf` then answer with success and nothing to choose.
 */
const ofProvider = (name: string): Service[] => services.filter(({ provider, isNetwork }) => provider === name && !isNetwork);

/**
 * BILLER_TYPE_CODE and BILLER_TYPE are parallel lists: the same position means the same service,
 * so both must come from `found` in one order. BILLER_DTLS is flat instead, and each question
 * carries its service's type. Two services asking two questions and one give three entries, with
 * FIELD_ORDER 1, 2 and 1.
 */
const typeDetails: Answer = ({ params }) => {
  const found = ofProvider(params.BILLER_NAME);
  return {
    success: 'true',
    BILLER_TYPE_DTLS: {
      BILLER_TYPE_CODE: found.map(({ type }) => type),
      BILLER_TYPE: found.map(({ description }) => description),
      BILLER_DTLS: found.flatMap(({ asks, type, code }) =>
        asks.map((label, index) => ({
          FIELD_ORDER: String(index + 1),
          FIELD_LABEL: words(...label),
          BILLER_TYPE_CODE: type,
          BILLER_CODE: code,
        })),
      ),
    },
  };
};

/**
 * The code counts only together with `isNetwork`, so a provider outside the network that has the
 * same code is not taken for a member.
 */
const member = (code: string): Service | undefined => services.find((each) => each.isNetwork && each.code === code);
/** The network's first references are numbers of eight digits. */
const checkReference: Answer = ({ params: { BILLER_CODE, JOMPAY_REF1 } }) => {
  // Success is 'true' either way; the other field tells the outcome. A known code with 12345678
  // returns the biller's name, while 1234567, or an unknown code, returns JOMPAY_REF_CHECK
  // instead.
  const found = member(BILLER_CODE);
  return { success: 'true', ...(found && /^\d{8}$/.test(JOMPAY_REF1) ? { BILLER_NAME: found.provider } : { JOMPAY_REF_CHECK: 'dynamic' }) };
};

/**
 * `own` is spread last so that a service's own entries replace the defaults above it. The list is
 * built once at load and the same array goes into each reply, so nothing should alter it.
 */
const ownParts = services.map(({ category, provider, type, own }) => ({
  CATEGORY: category,
  SERVICE_PROVIDER: provider,
  SERVICE_TYPE: type,
  SUBFORM_ID: '',
  FIELD_ID: '',
  ...own,
}));

/**
 * FETCH_SUBFORM is answered before the lookup because its answer is the same for each payee; it
 * does not depend on REFERENCE_NO naming one.
 */
const details: Answer = ({ params, ledger, user }) => {
  if (params.INPUT_MODE === 'FETCH_SUBFORM') return { success: 'true', SUBFORM_MAP: ownParts };
  const payee = findPayee(ledger, user.gcif, params.REFERENCE_NO);
  if (!payee) return refuse('UNKNOWN_TXN');
  return { success: 'true', DETAIL: payeeRecord(payee) };
};

/** A registered payee is deleted once somebody else has approved that. */
const remove: Answer = ({ params, ledger, user }) => {
  const payee = findPayee(ledger, user.gcif, params.REFERENCE_NO);
  // A payee that can't be found is refused as unknown even if the user also lacks the right to
  // make requests; NOT_ENTITLED is kept for a payee that exists.
  if (!payee || !user.rights.includes('make')) return refuse(payee ? 'NOT_ENTITLED' : 'UNKNOWN_TXN');
  // `formId` has to suit the payee's age, since older and newer records fill differently named
  // fields.
  const kind = {
    product: codes[0],
    subProduct: codes[1],
    functionCode: codes[2],
    name: words('Biller to delete', 'حذف مفوتر'),
    formId: payee.isOlder ? 'FORM_PAYMNT_INITBI' : 'FORM_BILLER_NEW',
  };
  // INPUT_MODE comes after the spread so that it wins over a value from the payee's own fields. A
  // string result is a refusal code; otherwise it is the saved transaction.
  const asked = saveTransaction(ledger, user, 'SAVE_TXN', kind, { ...payeeForm(payee), INPUT_MODE: 'AUTH_DELETE' });
  return typeof asked === 'string' ? refuse(asked) : { success: 'true', ...header(asked) };
};

const nicknameExists: Answer = ({ params, ledger, user }) => ({
  success: 'true',
  RECORD_EXIST: String(isNameTaken(ledger, user.gcif, params.PAYEE_NICKNAME)),
});
/**
 * Ids follow position: the first provider gets 101, the second 102. Duplicates go before
 * numbering, so a provider with several services has one id. Putting a new provider earlier in
 * `services` shifts the ids after it.
 */
const known = once(services.filter((each) => !each.isNetwork).map(({ provider }) => provider)).map((UTILITY_SERVICE_PROVIDER, index) => ({
  UTILITY_SERVICE_PROVIDER,
  UTILITY_PROVIDER_ID: String(101 + index),
}));
const providers: Answer = () => ({ success: 'true', PROVIDERS: known });
const typesOf: Answer = ({ params }) => ({
  success: 'true',
  TYPES: ofProvider(params.UTILITY_PROVIDER_NAME).map(({ type, description }) => ({
    UTILITY_TYPE: type,
    UTILITY_SERVICE_TYPE: description,
  })),
});
const description: Answer = ({ params }) => {
  // The id is matched as text, so 102 finds the second entry. An unknown id passes undefined on as
  // the provider's name, and if no service is found the reply still succeeds, with no records.
  const provider = known.find(({ UTILITY_PROVIDER_ID }) => UTILITY_PROVIDER_ID === params.PROVIDER_ID);
  const found = findService(provider?.UTILITY_SERVICE_PROVIDER, params.UTILITY_TYPE);
  return { success: 'true', RECORDS: found ? [{ UTILITY_SERVICE_TYPE: found.description, SERVICE_TYPE: found.type }] : [] };
};

/**
 * The name is taken from the first filled field of three, since the requests come from different
 * forms. Approving and rejecting are offered only to a user with that right who did not make the
 * request; others get NONE as the menu.
 */
const waiting: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => ['BILLER', 'SADLIBR'].includes(each.subProduct) && each.status === 'RA' && visibleTo(user, each))
    .map((each) => ({
      ...transactionRow(each),
      PAYEE_NICKNAME: each.data.BILLER_ALIAS || each.data.PAYEE_NICKNAME || each.data.ALIAS_NAME,
      MENUS_AVAILABLE: user.rights.includes('approve') && each.maker !== user.id ? ['CNTX_PAYEE_AUTH', 'CNTX_PAYEE_REJECT'] : ['NONE'],
    }));

/**
 * Typed as a pair so that it can be spread into a longer column entry in the list of registered
 * billers.
 */
const account: [string, Pair] = ['UTILITY_ACC_NUMBER', ['Consumer number', 'رقم المستهلك']];
const listed = ['PAYMNT', 'BILLER', 'UPBECR'] as const;
/** The list of payees belongs to the product for payments. */
const paying = ['PAYMNT', 'UTILPAY', 'CRUTIL'] as const;
/**
 * The widget and its three codes must agree with the WGT_PAYEEM_LKUP list below. The payment forms
 * spread this into their lookups and add the key column themselves.
 */
export const payeeList: Fields = {
  widgetId: 'WGT_PAYEEM_LKUP',
  widgetProductCode: paying[0],
  widgetSubProductCode: paying[1],
  widgetFunctionCode: paying[2],
  columnType: 'string',
};

/**
 * Ids tie these entries together: a container names the form it shows. CONT_BILLER_VIEW shows the
 * registration form again without buttons, for reading. DATA_FLD1 already counts as the account,
 * so the further details start from the second.
 */
export const payees: Share[] = [
  form({
    id: 'FORM_BILLER_NEW',
    title: ['Biller', 'مفوتر'],
    items: registration,
    about: {
      ...changeable(['Biller', 'مفوتر']),
      to: 'BILLER_ALIAS',
      account: ['JOMPAY_REF1', 'DATA_FLD1', 'UTILITY_ACC_NUMBER'],
      provider: ['JOMPAY_BILLER_NAME', 'BILLER_NAME'],
      also: [
        'BILLER_COUNTRY',
        'JOMPAY_BILLER_CODE',
        'JOMPAY_REF2',
        'BILLER_TYPE',
        ...[2, 3, 4, 5].map((position) => `DATA_FLD${position}`),
      ],
    },
  }),
  container({ id: 'CONT_BILLER_REG', form: 'FORM_BILLER_NEW', codes, buttons }),
  container({ id: 'CONT_BILLER_VIEW', form: 'FORM_BILLER_NEW', codes, exit: 'CLOSE', buttons: {} }),
  ...olderForm('FORM_PAYMNT_INITBI', 'CONTAINER_INITBI'),
  ...olderForm('BILLER_INITIATE', 'BILLER_INITIATE'),
  list({
    widget: 'WGT_BILLERS',
    view: 'PAYEE_VIEW',
    title: ['Registered billers', 'المفوترون المسجلون'],
    codes: listed,
    rows: ({ ledger, user }) => payeesOf(ledger, user.gcif),
    columns: [
      ['PAYEE_NICKNAME', ['Biller', 'المفوتر']],
      ['UTIL_BILL_AMOUNT', ['Due', 'المستحق'], 'amount', currencyFrom('BILL_CCY')],
      ['UTILITY_PROVIDER_NAME', ['Provider', 'المزود'], 'string', { place: 'details' }],
      [...account, 'string', { place: 'details' }],
      ['BILL_DUE_DATE', ['Due on', 'تاريخ الاستحقاق'], 'date', { place: 'details' }],
    ],
    menu: {
      CELLCLICK_PAYEE: ['Details', 'التفاصيل'],
      CNTX_INIT_UTIL_PAY: { label: ['Pay', 'سداد'], needs: 'SAVE_TXN' },
      CNTX_INIT_PAYEE_EDIT: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' },
      CNTX_INIT_PAYEE_DEL: { label: ['Delete', 'حذف'], needs: 'SAVE_TXN' },
    },
  }),
  list({
    widget: 'WGT_PAYEEM_LKUP',
    title: ['Registered billers', 'المفوترون المسجلون'],
    codes: paying,
    // The payment forms use either of these two columns as their lookup key, so renaming one here
    // means changing `dsKeyColumnId` there as well.
    rows: ({ ledger, user }) => payeesToChoose(ledger, user.gcif),
    columns: [
      ['UTILITY_NICK_NAME', ['Biller', 'المفوتر']],
      ['UTILITY_PROVIDER_NAME', ['Provider', 'المزود']],
    ],
  }),
  list({
    widget: 'WGT_PAYEE_WAITING',
    title: ['Billers to approve', 'مفوترون بانتظار الاعتماد'],
    codes: listed,
    rows: waiting,
    columns: [
      ['PAYEE_NICKNAME', ['Biller', 'المفوتر']],
      ['ACTION_DISPVAL', ['What', 'الطلب']],
    ],
    menu: { CNTX_PAYEE_AUTH: ['Approve', 'اعتماد'], CNTX_PAYEE_REJECT: ['Reject', 'رفض'] },
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_UTIL_PAYMENT: { label: ['Pay a registered biller', 'سداد لمفوتر مسجل'], needs: 'SAVE_TXN' } }),
  {
    functions: { SUBFORMS: { PRODUCT: 'PAYMNT', SUBPROD: 'BENE', FUNCTION: 'UPBECR' } },
    replies: {
      'GET_BILLER_DTLS UPBECR': ({ params }) => ({
        success: 'true',
        GET_BILLER_DTLS: once(
          services.filter(({ country, isNetwork }) => country === params.BILLER_COUNTRY && !isNetwork).map(({ provider }) => provider),
        ).map((BILLER_NAME) => ({ BILLER_NAME })),
      }),
      'BILLER_TYPE_DTLS UPBECR': typeDetails,
      'ALIAS_NAME_CHECK UPBECR': ({ params, ledger, user }) => ({
        success: 'true',
        ALIAS_NAME_CHECK: String(isNameTaken(ledger, user.gcif, params.ALIAS_NM, params.REFERENCE_NO)),
      }),
      'JOMPAY_REF_CHECK UPBECR': checkReference,
      'GET_JOMPAY_BILLERNM UPBECR': ({ params }) => ({ success: 'true', BILLER_NAME: member(params.BILLER_CODE)?.provider ?? '' }),
      'VIEW_INIT_ACTION UPBECR': details,
      'LIB_DELETE UPBECR': remove,
      'LIB_INIT_ACTION UPBECR': nicknameExists,
      'INIT_ACTION UPBECR': providers,
      'LOAD_COMBO_TYPE UPBECR': typesOf,
      'LOAD_COMBO_DESC UPBECR': description,
    },
    texts: {
      CASH: {
        LBL_ALIAS_NM_ERR: ['Another biller has this name.', 'هذا الاسم مستخدم لمفوتر آخر.'],
        'Payee Nick Name should be unique': ['Another payee has this name.', 'هذا الاسم مستخدم لمستفيد آخر.'],
        ERR_JOMPAY_REF: [
          'The biller does not know this reference. Please check it against the bill.',
          'لا يعرف المفوتر هذا المرجع. يرجى مطابقته مع الفاتورة.',
        ],
        PAYEELKUP_TITLE: ['Registered billers', 'المفوترون المسجلون'],
        LBL_PAYEEDELETEMSG: ['Delete this biller?', 'هل تريد حذف هذا المفوتر؟'],
      },
    },
  },
];
