/*
 * Lets a company register, look up, change and delete the beneficiaries it pays, and approve or
 * correct the requests that wait. Field lists near the top are put together into four forms, and
 * `registration` gives each form an entry container and a second one for confirming. What the
 * forms ask goes through replies under CRBENE: one reply runs the checks by mode or loads a
 * record, the others answer create, modify and delete. Creating and modifying only answer with a
 * reference, while a deletion is saved as a transaction. Requests are told apart by status: RA
 * fills the list to approve, RO the rejected ones.
 */
import { clear, container, form, list, needed, rowMenu, startList, type Codes, type Item } from '../build';
import { bankRow, banks, countryNames } from '../data/banks';
import { effects } from '../effects';
import { refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import { moveTransaction, saveTransaction, transactionRow, visibleTo, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import { bankAnswers } from './banks';
import { findBeneficiary, keepBeneficiary, refuseChange } from './library';
import { maintenance, newOrChanged } from './maintenance';
import { atFirstHidden, hidden, panel, section } from './sections';

/**
 * The lists further down and the keys of `replies` spell PAYMNT, BENE and CRBENE out again, so a
 * code changed here must be changed there too. Code below reads single entries by position, which
 * makes the order matter as well.
 */
const codes: Codes = ['PAYMNT', 'BENE', 'CRBENE', 'BENE_FORM'];
// Runs once, as the module loads. Registrations and the deletion requests that `remove` saves both
// carry this function code, so both fall under the one entry set here.
effects.set(codes[2], keepBeneficiary);
/**
 * Choices for the currency of a beneficiary's account. The domestic transfer has a shorter list of
 * its own with three currencies, so an entry added here doesn't appear there.
 */
const currencies: Record<string, Pair> = {
  EUR: ['Euro', 'يورو'],
  USD: ['US dollar', 'دولار أمريكي'],
  GBP: ['Pound', 'جنيه إسترليني'],
  AED: ['Dirham', 'درهم إماراتي'],
  INR: ['Rupee', 'روبية'],
};
/**
 * `includeSelectInd` puts an empty entry first. Without it the first real choice would stand there
 * as if the user had picked it, and a field marked `needed` would have nothing left to ask for.
 */
const choice = (choices: Record<string, Pair>) => ({ choices, includeSelectInd: 'Y' });

/**
 * Three of the four forms begin with this section; the card form has its own fields for the
 * holder. Both names are compulsory, and `registration` shows them to approvers as the one who is
 * paid.
 */
const person = (name: Pair): Item =>
  section(
    'BENE_PERSON',
    name,
    ['TEXT', 'ACCOUNT_NAME', ['Name', 'الاسم'], needed({ maxLength: 35 })],
    ['TEXT', 'ALIAS_NAME', ['How we call them', 'الاسم لدينا'], needed({ maxLength: 35 })],
  );
/**
 * One object that stands in three forms, so a change here shows in all of them. Only the address
 * is compulsory. Its field names are repeated in `details`; a field added here without an entry
 * there would be missing from what approvers read.
 */
const contact = section(
  'BENE_CONTACT',
  ['Contact', 'بيانات الاتصال'],
  ['TEXT', 'ADD_LINE_1', ['Address', 'العنوان'], needed({ maxLength: 35 })],
  ['TEXT', 'ADD_LINE_2', ['Postcode and city', 'الرمز البريدي والمدينة'], { maxLength: 35 }],
  ['TEXT', 'TAX_ID', ['Tax number', 'الرقم الضريبي'], { maxLength: 20 }],
  ['TEXT', 'PNE_NO', ['Phone', 'الهاتف'], { maxLength: 20 }],
  ['TEXT', 'MAIL_ADD', ['E-mail', 'البريد الإلكتروني'], { maxLength: 60, vType: 'email' }],
);
/**
 * Spread into the bank sections of three forms. `registration` reads `ACCOUNT_NO` by name as the
 * account to show, so the name has to stay the same in each form.
 */
const account: Item[] = [
  ['TEXT', 'ACCOUNT_NO', ['Account number', 'رقم الحساب'], needed({ maxLength: 34 })],
  ['COMBO', 'LOOKUPCUR1', ['Currency', 'العملة'], needed(choice(currencies))],
];
/**
 * Users can't type into these: they show the bank that was found. The form for payments across a
 * border uses the same field names inside composites, next to fields for typing.
 */
const foundBank: Item[] = [
  ['STATIC', 'BANK_NAME', ['Bank', 'البنك']],
  ['STATIC', 'BRANCH_NAME', ['Branch', 'الفرع']],
  ['STATIC', 'CITY_NAME', ['City', 'المدينة']],
];
/**
 * The id is a parameter because two of the forms hold a second button, for the bank in between.
 * With the default id twice in one form, the two couldn't be told apart.
 */
const find = (id = 'SEARCH_BTN'): Item => ['BUTTON', id, ['Find the bank', 'البحث عن البنك']];

/** How beneficiaries can be paid, also those that were registered with a payment. */
const ways: Record<string, Pair> = {
  BKSRNT: ['Domestic transfer', 'تحويل محلي'],
  BKSIBT: ['Transfer within the bank', 'تحويل داخل البنك'],
  MESRNT: ['Transfer by BIC', 'تحويل برمز BIC'],
  UKSRNT: ['Transfer by sort code', 'تحويل برمز الفرز'],
  INDPAY: ['Transfer within India', 'تحويل داخل الهند'],
  SEPACR: ['Transfer in the euro area', 'تحويل في منطقة اليورو'],
  WISIBT: ['Wire within the country', 'حوالة محلية'],
  WISIFT: ['Wire abroad', 'حوالة خارجية'],
  UKCBFT: ['Transfer across a border', 'تحويل عبر الحدود'],
  FRCYDD: ['Draft in a foreign currency', 'شيك مصرفي بعملة أجنبية'],
  POPDMC: ['Manager’s cheque', 'شيك مصرفي مصدق'],
};
/**
 * This form serves more than registration: the container for transfers within the bank and the one
 * for deleting show it too. A field added or made compulsory here therefore reaches all of them.
 * The way of paying is chosen first, from `ways`.
 */
const atHome: Item[] = [
  ['COMBO', 'BENE_COMBO', ['Paid by', 'طريقة الدفع'], needed(choice(ways))],
  person(['Who', 'المستفيد']),
  section(
    'BENE_BANK',
    ['Account', 'الحساب'],
    ['COMBO', 'COUNTRY_NAME', ['Country of the bank', 'بلد البنك'], needed(choice(countryNames))],
    ['TEXT', 'BENE_IDEN_CODE', ['Code of the bank', 'رمز البنك'], needed({ maxLength: 11 })],
    find(),
    ...foundBank,
    ...account,
  ),
  contact,
];

/**
 * The keys are the values of the radio buttons, one for each of the two hidden groups of fields in
 * `abroad`. `BANK_NAME` is such a value here, although a field of the same form has that name too.
 */
const bankGiven: Record<string, Pair> = {
  BANK_CODE: ['I have its code', 'لدي رمز البنك'],
  BANK_NAME: ['I know where it is', 'أعرف مكان البنك'],
};
/**
 * Holds two ways to name the bank, both hidden until one is chosen: by its BIC with a search, or
 * step by step through country, state, city and bank. Both sit in one form, so the fields of the
 * second way end in `_BNL` or `_BNL_US` to keep their ids apart. State and city have no choices
 * here. The bank comes from the list WGT_BANKS_OF_CITY, whose only column, `BANK_DESCRIPTION`, is
 * also the key column of the lookup.
 */
const abroad: Item[] = [
  person(['Who', 'المستفيد']),
  section(
    'BENE_BANK',
    ['Bank', 'البنك'],
    ['RADIO_GROUP', 'BANK_DET', undefined, { choices: bankGiven }],
    ...atFirstHidden(['TEXT', 'BENE_IDEN_CODE', ['BIC', 'رمز BIC'], needed({ maxLength: 11 })], find(), ...foundBank, [
      'STATIC',
      'COUNTRY_NAME',
      ['Country', 'البلد'],
    ]),
    ...atFirstHidden(
      ['COMBO', 'COUNTRY_NAME_BNL', ['Country', 'البلد'], needed(choice(countryNames))],
      ['COMBO', 'STATE_NAME_BNL', ['State', 'الولاية'], needed({ ...hidden, includeSelectInd: 'Y' })],
      ['COMBO', 'CITY_NAME_BNL_US', ['City', 'المدينة'], needed({ ...hidden, includeSelectInd: 'Y' })],
      ['COMBO', 'CITY_NAME_BNL', ['City', 'المدينة'], needed({ includeSelectInd: 'Y' })],
      [
        'EDITABLE_LOOKUP',
        'BANK_NAME_BNL',
        ['Bank', 'البنك'],
        needed({
          widgetId: 'WGT_BANKS_OF_CITY',
          widgetProductCode: codes[0],
          widgetSubProductCode: codes[1],
          widgetFunctionCode: codes[2],
          dsKeyColumnId: 'BANK_DESCRIPTION',
          columnType: 'string',
        }),
      ],
      ['STATIC', 'BRANCH_NAME_BNL', ['Branch', 'الفرع']],
      ['STATIC', 'BENE_IDEN_CODE_BNL', ['BIC', 'رمز BIC']],
    ),
    ['TEXT', 'BENE_ADDNL_INFO', ['What this bank also needs', 'معلومات إضافية يطلبها البنك'], { ...hidden, maxLength: 70 }],
    ...account,
  ),
  section(
    'BENE_BETWEEN',
    ['Bank in between', 'البنك الوسيط'],
    ['STATIC', 'INTER_SWIFT_CODE', ['BIC', 'رمز BIC']],
    ['STATIC', 'INTER_BANK_NAME', ['Bank', 'البنك']],
    find('INTER_SEARCH_BTN'),
  ),
  contact,
];

/** A bank that is found by its code or typed in: the form shows one of the two fields. */
const foundOrTyped = (id: string, field: string, label: Pair, typed: Item = ['TEXT', `${field}_E`, undefined, { maxLength: 35 }]): Item => [
  'COMPOSITE',
  id,
  label,
  { items: [['STATIC', field, undefined], typed] },
];
/**
 * No field that describes the bank is compulsory here, because the bank may be found by its BIC or
 * typed in. Each typed field has the name of the found one with `_E` added, such as `BANK_NAME`
 * and `BANK_NAME_E`. For the country the second field is a list instead of free text, so that it
 * yields a code from `countryNames`.
 */
const acrossBorder: Item[] = [
  person(['Who', 'المستفيد']),
  section(
    'BENE_BANK',
    ['Bank', 'البنك'],
    ['COMPOSITE', 'BIC_CODE_COMP', ['BIC', 'رمز BIC'], { items: [['TEXT', 'BENE_IDEN_CODE', undefined, { maxLength: 11 }], find()] }],
    foundOrTyped('BANK_COMP_CBFT', 'BANK_NAME', ['Bank', 'البنك']),
    foundOrTyped('BRANCH_COMP_CBFT', 'BRANCH_NAME', ['Branch', 'الفرع']),
    foundOrTyped('CITY_COMP_CBFT', 'CITY_NAME', ['City', 'المدينة']),
    foundOrTyped('CNTRY_COMP_CBFT', 'COUNTRY_NAME', ['Country', 'البلد'], ['COMBO', 'COUNTRY_NAME_E', undefined, choice(countryNames)]),
    ['TEXT', 'BENE_ROUTING_NO', ['Routing number', 'رقم التوجيه'], { maxLength: 20 }],
    ...account,
  ),
  section(
    'BENE_BETWEEN',
    ['Bank in between', 'البنك الوسيط'],
    ['STATIC', 'INTER_SWIFT_CODE', ['BIC', 'رمز BIC']],
    ['STATIC', 'INTER_BANK_NAME', ['Bank', 'البنك']],
    find('INTER_SEARCH_BTN'),
  ),
  contact,
];

/**
 * The ids of the panels contain the value of the radio button they belong to: one panel for
 * TCRDPAY, two for ECRDPAY. All of them are in the same form, which is why the fields for the
 * other bank's card repeat the names with `_ECRDPAY` at the end. In the first panel holder, kind
 * and currency can't be typed; `cardDetails` answers under exactly these field names.
 */
const card: Item[] = [
  [
    'RADIO_GROUP',
    'PAY_TYPE',
    undefined,
    { choices: { TCRDPAY: ['A card of this bank', 'بطاقة من هذا البنك'], ECRDPAY: ['A card of another bank', 'بطاقة من بنك آخر'] } },
  ],
  panel(
    'FORM_CARD_TCRDPAY',
    ['TEXT', 'ACCOUNT_NO', ['Card number', 'رقم البطاقة'], needed({ maxLength: 19, vType: 'NUMERIC' })],
    ['STATIC', 'ACCOUNT_NAME', ['Holder', 'حامل البطاقة']],
    ['STATIC', 'CARD_TYPE', ['Kind', 'النوع']],
    ['STATIC', 'CURRENCY', ['Currency', 'العملة']],
    ['TEXT', 'ALIAS_NAME', ['How we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
  ),
  panel(
    'FORM_CARD_ECRDPAY',
    ['TEXT', 'ACCOUNT_NO_ECRDPAY', ['Card number', 'رقم البطاقة'], needed({ maxLength: 19, vType: 'NUMERIC' })],
    ['TEXT', 'ACCOUNT_NAME_ECRDPAY', ['Holder', 'حامل البطاقة'], needed({ maxLength: 35 })],
    ['TEXT', 'ALIAS_NAME_ECRDPAY', ['How we call it', 'الاسم لدينا'], needed({ maxLength: 35 })],
    ['COMBO', 'COUNTRY_NAME_ECRDPAY', ['Country of the bank', 'بلد البنك'], needed(choice(countryNames))],
  ),
  panel(
    'FORM_CARD_ECRDPAY_IDENCODE',
    [
      'COMPOSITE',
      'IDEN_CODE_CMP_ECRDPAY',
      ['Code of the bank', 'رمز البنك'],
      { items: [['TEXT', 'BENE_IDEN_CODE', undefined, { maxLength: 11 }], find()] },
    ],
    ['STATIC', 'BANK_NAME', ['Bank', 'البنك']],
  ),
];

/**
 * Each key is the id of an icon in the start list WGT_NEW_PAYEE. They are spelled in two ways and
 * have to stay as they are, since an id is matched letter by letter.
 */
const newPayees: Record<string, Pair> = {
  BENEFICIARY_REGISTRATION: ['Domestic', 'محلي'],
  BENIFICIARY_CRTTT: ['International', 'دولي'],
  BENIFICIARY_UKTTT: ['Across a border', 'عبر الحدود'],
  BENIFICIARY_TCRDINT: ['Card', 'بطاقة'],
};

/** All that can be changed, so that approvers read it. */
const details = [
  ...['BENE_ROUTING_NO', 'BENE_ADDNL_INFO', 'ALIAS_NAME', 'LOOKUPCUR1'],
  ...['ADD_LINE_1', 'ADD_LINE_2', 'TAX_ID', 'PNE_NO', 'MAIL_ADD'],
];

/** A form, and the container in which users read their entries once more. */
const registration = (id: string, containerId: string, title: Pair, items: Item[]): Share[] => [
  form({
    id,
    title,
    items,
    about: {
      ...newOrChanged(title),
      to: ['ACCOUNT_NAME', 'ALIAS_NAME'],
      account: 'ACCOUNT_NO',
      bank: 'BANK_NAME',
      bic: 'BENE_IDEN_CODE',
      also: details,
      // A bank that was typed in may have no code that tells where it is.
      note: ({ BENE_IDEN_CODE, COUNTRY_CODE, CITY_NAME }) => {
        // With a bank code there is no note. A missing country code becomes the text "undefined",
        // which is no key of `countryNames`, so that case ends without a note too.
        const country = BENE_IDEN_CODE ? undefined : countryNames[String(COUNTRY_CODE)];
        // City and country are joined when both are known, so Lyon with the names of France gives
        // "Lyon, France", and the Arabic text gets its own comma. Without a city the country's
        // pair is the note by itself. Without a country there is none, even if the city is known.
        return country && CITY_NAME ? [`${String(CITY_NAME)}, ${country[0]}`, `${String(CITY_NAME)}، ${country[1]}`] : country;
      },
    },
  }),
  container({ id: containerId, form: id, codes, buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear } }),
  container({
    id: `${containerId}_PRECONFIRM`,
    form: id,
    codes,
    exit: 'CUSTOM',
    bundle: `${containerId}_PRECONFIRM`,
    buttons: {
      CONFIRM: { label: ['Confirm', 'تأكيد'], action: 'SAVE_TXN', sign: true },
      BACK: { label: ['Change', 'تعديل'], negative: true },
    },
  }),
];

/**
 * Looks only at beneficiaries of the user's own company. `field` is the name in the stored record
 * and `sent` the request parameter, since the two often differ. Upper and lower case count as
 * equal and spaces around the sent value are dropped: " CEDAR LTD " matches a stored "Cedar Ltd".
 * If the parameter is absent, the comparison is with undefined and nothing matches.
 */
const isTaken = ({ params, ledger, user }: Call, field: string, sent: string): boolean =>
  ledger.beneficiaries.some(
    ({ gcif, data }) => gcif === user.gcif && String(data[field] ?? '').toLowerCase() === params[sent]?.trim().toLowerCase(),
  );

/** Checks by mode. For a short name the bank answers nothing unless another beneficiary has it, and for a name it says "AVAILABLE" then. */
const checks: Record<string, Answer> = {
  ...bankAnswers,
  // The short name arrives in `INPUT_REFERENCE_NO`, the parameter that holds a beneficiary's
  // reference when a record is loaded. The mode decides how it is read.
  VALIDATE_BENEID: (call) => (isTaken(call, 'BENE_ID', 'INPUT_REFERENCE_NO') ? { HOST_RESP: '' } : {}),
  VALIDATE_ALIAS_NAME: (call) => (isTaken(call, 'ALIAS_NAME', 'ALIAS_NAME') ? { HOST_RESP: 'AVAILABLE' } : {}),
  // Unlike the two checks above, this one answers in both cases, and its result is wrapped in an
  // array. The tax number also travels in `INPUT_REFERENCE_NO`.
  VALIDATE_TAXID: (call) => ({ HOST_RESP: [isTaken(call, 'TAX_ID', 'INPUT_REFERENCE_NO') ? 'FAILURE' : 'SUCCESS'] }),
};

/** Nothing needs to be kept before the user has confirmed it. */
const keep: Answer = ({ data, user }) =>
  user.rights.includes('make') ? { error: 'SUCCESS', OD_REF_NO: data.OD_REF_NO || 'P00001' } : refuse('NOT_ENTITLED');
/**
 * Differs from creating only by the question put first to `refuseChange`; after that `keep` checks
 * the right to make payments and answers with the reference.
 */
const modify: Answer = (call) => {
  // A result here is the code of a refusal, which goes to `refuse` as it is. Nothing returned
  // means that the change may go on.
  const refused = refuseChange(call.ledger, call.user.gcif, call.data);
  return refused ? refuse(refused) : keep(call);
};

/** A registered beneficiary is deleted once somebody else has approved that, a rejected one at once. */
const remove: Answer = ({ params, data, ledger, user }) => {
  // A rejected request never became a registered beneficiary, so there is nothing to approve: the
  // transaction itself is moved by DEL_TXN.
  if (params.INPUT_MODE === 'REJECT_DELETE') {
    // The reference is written after the spread so that it replaces a `TXN_REF_NUM` that the
    // form's data may already hold.
    const gone = moveTransaction(ledger, user, 'DEL_TXN', { ...data, TXN_REF_NUM: params.REFERENCE_NO });
    // `moveTransaction` returns either the moved transaction or a text with the code of the
    // refusal, so the type has to be tested before `reference` is read.
    if (typeof gone === 'string') return refuse(gone);
    // DE tells that the deletion is done, whereas the answer at the end of this method has RA for
    // one that still waits.
    return { OD_REF_NO: gone.reference, INPUT_FUNCTION_CODE: 'DELBENE', PAYMENT_VALUE: gone.data.PAYMENT_VALUE, INPUT_TXN_STATUS: 'DE' };
  }
  // Other modes are answered with success and change nothing. Only the two modes named in this
  // method touch the ledger.
  if (params.INPUT_MODE !== 'AUTH_DELETE') return { error: 'SUCCESS' };
  const found = findBeneficiary(ledger, user.gcif, params.REFERENCE_NO);
  // An unknown reference is reported as such even to a user without the right to make payments.
  // NOT_ENTITLED is the answer only if the beneficiary exists.
  if (!found || !user.rights.includes('make')) return refuse(found ? 'NOT_ENTITLED' : 'UNKNOWN_TXN');
  // Uses the codes of a registration, so that the request turns up in the same list to approve,
  // which filters by the sub-product BENE. The name is what differs for readers.
  const kind = { product: codes[0], subProduct: codes[1], functionCode: codes[2], name: words('Beneficiary to delete', 'حذف مستفيد') };
  // The whole record is copied into the request, so approvers see who would be deleted.
  // `INPUT_MODE` comes last to win over a mode kept from the registration; with the same codes as
  // a registration, it is what marks the data as a deletion.
  const asked = saveTransaction(ledger, user, 'SAVE_TXN', kind, { ...found, INPUT_MODE: 'AUTH_DELETE' });
  if (typeof asked === 'string') return refuse(asked);
  // The beneficiary is still in the ledger's list at this point as far as this method goes: it has
  // only saved a request, and RA says that it waits for approval.
  return { OD_REF_NO: asked.reference, INPUT_FUNCTION_CODE: 'DELBENE', PAYMENT_VALUE: found.PAYMENT_VALUE, INPUT_TXN_STATUS: 'RA' };
};

/**
 * The first group matches beginnings, the second whole names. `ADD_LINE_1` and `ACCOUNT_NAME`
 * belong to the person, while `ACCOUNT_NO` and `ACCOUNT_NAME_ECRDPAY` don't, as the `$` allows
 * nothing after a name of the second group. A new field goes to the part with the account unless
 * it is added here.
 */
const ofPerson = /^(OD_|INPUT_|ADD_LINE_)|^(BENE_ID|BENE_NME|ACCOUNT_NAME|ALIAS_NAME|TAX_ID|PNE_NO|FX_NO|MAIL_ADD)$/;
/** A beneficiary's own record has the person in one part, and in another the kind with the account and its bank. */
const inTwoParts = ({ PAYMENT_VALUE, ...known }: Fields): Fields => {
  // Called once with true and once with false, so each field lands in exactly one part and none is
  // lost or doubled. `PAYMENT_VALUE` was taken out before and is in neither.
  const part = (isPerson: boolean) => Object.fromEntries(Object.entries(known).filter(([name]) => ofPerson.test(name) === isPerson));
  // The kind is handed out under the name `SUB_PRODUCT`. Both parts are lists with one entry, the
  // same shape as the empty lists that answer an unknown reference.
  return { PARENT_VALUES: [part(true)], CHILD_VALUES: [{ SUB_PRODUCT: PAYMENT_VALUE, ...part(false) }] };
};

/**
 * Knows a card if its number is a 4 and exactly 15 more digits. The form accepts up to 19 digits,
 * so a longer number passes there and gets the error here, as does a missing one. Both outcomes
 * have `ERROR`, and only a known card brings the other fields.
 */
const cardDetails: Answer = ({ params: { ACCOUNT_NO } }) => ({
  CARD_DETAIL: /^4\d{15}$/.test(ACCOUNT_NO)
    ? {
        ERROR: '',
        ACCOUNT_NAME: 'Noor Saleh',
        CARD_TYPE: words('Credit card', 'بطاقة ائتمان'),
        CURRENCY: 'EUR',
        BANK_NAME: 'Corvexa',
        CARD_COUNTRY_CODE: 'DE',
      }
    : { ERROR: words('The bank knows no such card.', 'لا يعرف البنك هذه البطاقة.') },
});

/**
 * Holds new, changed and deleted beneficiaries alike. Whoever made a request still sees it, but
 * with the menu NONE, which matches no entry: nobody approves or rejects their own, even with the
 * right to approve.
 */
const waiting: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => each.subProduct === 'BENE' && each.status === 'RA' && visibleTo(user, each))
    .map((each) => ({
      ...transactionRow(each),
      MENUS_AVAILABLE: user.rights.includes('approve') && each.maker !== user.id ? ['CNTX_BENE_AUTH', 'CNTX_BENE_REJECT'] : ['NONE'],
    }));

/**
 * `OD_REF_NO` and `SUBPRODUCT_CODE` are set after the spread and so win over fields of the same
 * name. The second is the beneficiary's kind from the form, not the sub-product BENE that all
 * these rows share.
 */
const rejected: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => each.subProduct === 'BENE' && each.status === 'RO' && visibleTo(user, each))
    .map((each) => ({ ...transactionRow(each), OD_REF_NO: each.reference, SUBPRODUCT_CODE: each.data.PAYMENT_VALUE }));

/** The people and companies that a company has registered to pay. */
export const beneficiaries: Share[] = [
  ...registration('FORM_PAYMNT_BENE_CREATION', 'CONT_PAYMNT_BENE_CREATION', ['New beneficiary', 'مستفيد جديد'], atHome),
  // The same form, in the place of a menu entry of its own.
  container({
    id: 'CONT_PAYMNT_BENE_BKSIBT',
    form: 'FORM_PAYMNT_BENE_CREATION',
    codes,
    buttons: { SUBMIT: { label: ['Continue', 'متابعة'] }, CLEAR: clear },
  }),
  ...registration('FORM_PAYMNT_BENE_TELTRF', 'CONT_PAYMNT_BENE_TELTRF', ['New beneficiary abroad', 'مستفيد جديد في الخارج'], abroad),
  ...registration(
    'FORM_PAYMNT_BENE_UKCBFT',
    'CONT_PAYMNT_BENE_UKCBFT',
    ['New beneficiary across a border', 'مستفيد جديد عبر الحدود'],
    acrossBorder,
  ),
  ...registration('FORM_PAYMNT_BENE_TCRDPAY', 'CONT_PAYMNT_BENE_TCRDPAY', ['New card to pay', 'بطاقة جديدة للسداد'], card),
  ...maintenance,
  container({
    id: 'CONTAINER_PAYMNT_BENE_DEL',
    form: 'FORM_PAYMNT_BENE_CREATION',
    codes,
    exit: 'CLOSE',
    bundle: 'CONTAINER_PAYMNT_BENE_DEL',
    buttons: { DELETE: { label: ['Delete', 'حذف'], negative: true } },
  }),
  list({
    widget: 'WGT_BENE_WAITING',
    title: ['Beneficiaries to approve', 'مستفيدون بانتظار الاعتماد'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    rows: waiting,
    // Common columns, as each form has other names for these fields.
    columns: [
      ['TXN_TO', ['Name', 'الاسم']],
      ['ACTION_DISPVAL', ['What', 'الطلب']],
      ['TXN_TO_ACC', ['Account', 'الحساب'], 'string', { place: 'details' }],
    ],
    menu: { CNTX_BENE_AUTH: ['Approve', 'اعتماد'], CNTX_BENE_REJECT: ['Reject', 'رفض'] },
  }),
  list({
    widget: 'WGT_BENE_REJECTED',
    view: 'BENEREJECT_LIST_VIEW',
    title: ['Rejected beneficiaries', 'مستفيدون مرفوضون'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    rows: rejected,
    columns: [
      ['TXN_TO', ['Name', 'الاسم']],
      ['OD_REJECT_REASON', ['Reason', 'السبب']],
      ['ACCOUNT_NO', ['Account', 'الحساب'], 'string', { place: 'details' }],
    ],
    menu: {
      CNTX_BENE_EDIT: { label: ['Correct', 'تصحيح'], needs: 'SAVE_TXN' },
      CNTX_BENE_DELETE: { label: ['Delete', 'حذف'], needs: 'DEL_TXN' },
    },
  }),
  list({
    widget: 'WGT_BANKS_OF_CITY',
    title: ['Banks', 'البنوك'],
    codes: ['PAYMNT', 'BENE', 'CRBENE'],
    columns: [['BANK_DESCRIPTION', ['Bank', 'البنك']]],
    // Shows the banks of the city that the request names. The comparison is exact, so another
    // spelling of the city gives an empty list.
    rows: ({ params }) => banks.filter(({ city }) => city === params.CITY).map(bankRow),
  }),
  rowMenu('WGT_BENEFICIARIES', {
    BENE_CELL_CLICK: ['Details', 'التفاصيل'],
    CNTX_INIT_BENEFI_EDIT: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' },
    CNTX_INIT_BENEFI_DEL: { label: ['Delete', 'حذف'], needs: 'SAVE_TXN' },
  }),
  // For phones, which have no menu for this.
  startList({ widget: 'WGT_NEW_PAYEE', title: ['New beneficiary', 'مستفيد جديد'], codes: ['PAYMNT', 'BENE', 'CRBENE'], icons: newPayees }),
  {
    replies: {
      'VIEW_INIT_ACTION CRBENE': (call) => {
        const { params, ledger, user } = call;
        // One reply serves both the checks and the loading of a record. A mode without an entry in
        // `checks`, or no mode at all, falls through to the loading below.
        const check = checks[params.INPUT_MODE];
        if (check) return check(call);
        const found = findBeneficiary(ledger, user.gcif, params.INPUT_REFERENCE_NO);
        // An unknown reference isn't refused: the answer keeps its usual shape with both lists
        // empty.
        if (!found) return { PARENT_VALUES: [], CHILD_VALUES: [] };
        // Only opening a record for a change is tested. Other modes, such as viewing, still get a
        // record that can't be changed at the moment.
        const refused = params.INPUT_MODE === 'AUTH_EDIT' && refuseChange(ledger, user.gcif, found);
        return refused ? refuse(refused) : inTwoParts(found);
      },
      'LIB_CREATE CRBENE': keep,
      'LIB_MODIFY CRBENE': modify,
      'LIB_DELETE CRBENE': remove,
      'CARD_VALIDATION CRDPI': cardDetails,
    },
    texts: {
      CASH: {
        // For a desk whose list of beneficiaries has no menu of the bank's.
        CNTX_INIT_DOMESTIC_FT: ['Pay', 'الدفع'],
        CNTX_INIT_FERQ_FT_BENE: ['Pay within the bank', 'الدفع داخل البنك'],
        CNTX_INIT_ABROAD_FT: ['Pay abroad', 'الدفع إلى الخارج'],
        BENEFICIARY_CNTX_INIT_INDTXN_FT: ['Pay in India', 'الدفع في الهند'],
        CNTX_INIT_DRAFT_FT: ['Draft', 'شيك مصرفي'],
        BENEFICIARY_CNTX_INIT_MANAGERS_FT: ['Manager’s cheque', 'شيك مصرفي مصدق'],
        CNTX_INIT_BENEFI_EDIT: ['Change', 'تعديل'],
        ERR_MSG_BENEID_INVALID: ['Another beneficiary has this short name.', 'هذا الاسم المختصر مستخدم لمستفيد آخر.'],
        ERR_MSG_ALIASNAME_INVALID: ['Another beneficiary has this name.', 'هذا الاسم مستخدم لمستفيد آخر.'],
        ERR_MSG_TAXID_INVALID: ['Another beneficiary has this tax number.', 'هذا الرقم الضريبي مستخدم لمستفيد آخر.'],
        ERR_BANK_NOT_FOUND: ['Find the bank first.', 'ابحث عن البنك أولاً.'],
        ERR_COMMON: ['Please enter', 'يرجى إدخال'],
        LBL_BENE_BANK: ['Bank', 'البنك'],
        LBL_BRANCH_NAME: ['Branch', 'الفرع'],
        LBL_CITY_NAME: ['City', 'المدينة'],
        LBL_BENEFICIARY_BANK_COUNTRY: ['Country', 'البلد'],
        LBL_BANK_SORT_CODE: ['Sort code', 'رمز الفرز'],
        LBL_SWIFT_CODE_BUTON: ['BIC', 'رمز BIC'],
        LBL_ERROR: ['Please check', 'يرجى التحقق'],
        LBL_BENE_VIEW: ['Beneficiary', 'المستفيد'],
        LBL_BENE_EDIT: ['Change beneficiary', 'تعديل المستفيد'],
        LBL_BENE_DELETE_MSG: ['Delete this beneficiary?', 'هل تريد حذف هذا المستفيد؟'],
        TXN_DEL_BENE_REQ: ['will be deleted once somebody else has approved it.', 'سيُحذف بعد أن يعتمد شخص آخر ذلك.'],
      },
      COMMON: {
        LBL_IBAN_VALID_FAILURE: [
          'There is no such account in this country. Please check the number.',
          'لا يوجد حساب بهذا الرقم في هذا البلد. يرجى التحقق من الرقم.',
        ],
      },
      PRODFUN: Object.fromEntries(
        ['BKSRNT', 'BKSIBT', 'TELTRF', 'TCRDPAY', 'ECRDPAY', 'INDPAY', 'WISIBT', 'WISIFT', 'MESRNT', 'UKCBFT'].map((type) => [
          `LBL_${type}_RA`,
          ['The beneficiary', 'المستفيد'] as Pair,
        ]),
      ),
    },
  },
];
