// Several payments of up to six kinds, typed into one form and sent together. The bank answers for each of them.
import { maskCard } from '../../framework/forms/card-numbers';
import { isKnown } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { fingerprint, type SentForm } from '../../framework/forms/intention';
import { stands } from '../../framework/forms/standing';
import { isResponseGiven, isSignatureRefused, VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { jsonData } from '../../framework/forms/submission';
import { multiselectconfirm } from '../activity/outcome';
import { outcomesIn, withReferences } from '../activity/refusals';
import { ifAnswered } from '../shell/answers';
import { codeParams, confirmed, refuse, request, saveNew, text, type Codes } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { change, defineForm, isComplete, join, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { amountWithCurrency } from '../shell/payment-data';
import { drawRows } from '../shell/rows';
import { opened } from '../shell/saved';
import { launchTermsAndConditions } from '../shell/terms';
import { askAuthType } from '../uploads/core';
import { balanceOf, plainAmount } from './core/amounts/texts';
import { getFuncForSubProd } from './core/codes';
import { askContracts } from './core/deal/contracts';
import { AMOUNTS, codesOf, get, isOn, isZero, valuesOf, withoutCommas } from '../shell/fields';
import {
  amtChange as convertAmount,
  beneAccAfterSelect,
  beneAccBeforeLoad,
  beneAccClearLookup,
  clearFormFields,
  debitAccAfterSelect,
  debitAccBeforeLoad,
  debitAccClearLookup,
  paymentCcyChange,
  validateDomesticPayLimit,
} from './online-bulk-accounts';
import type { States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

export const codes: Codes = { product: 'PAYMNT', subProduct: 'ONLBLK', function: 'BLKTXN', page: 'ONLINE_BULK' };
const FORM = 'ONLINE_BULK_PAYMENT_FORM';
const TYPE = 'ONLINE_BULK_TXN_TYPE';

interface Kind {
  /** What the names of its fields begin with. */
  prefix: string;
  subProduct: string;
  /** Fields that not every kind has. */
  more?: string[];
  /** The payment can be in the currency of either account. */
  isWithinBank?: boolean;
  /** Cards are paid at the bank's own rate. */
  isCard?: boolean;
}
const kinds: Record<string, Kind> = {
  CBFT: { prefix: '', subProduct: 'UKCBFT', more: ['CHARGE_ACC_NO', 'PURPOSE_CODE', 'CHARGES_TO'] },
  BKSIBT: { prefix: 'INTRA_', subProduct: 'BKSIBT', isWithinBank: true },
  BKSIFT: { prefix: 'BOOK_', subProduct: 'BKSIFT', isWithinBank: true },
  MESRNT: { prefix: 'UAEFTS_', subProduct: 'MESRNT', more: ['CHARGE_ACC_NO'] },
  INDPAY: { prefix: 'NRI_', subProduct: 'INDPAY', more: ['CHARGE_ACC_NO', 'PAYMENT_TYPE', 'PURPOSE_CODE'] },
  CARDPAY: { prefix: 'CRDPY_', subProduct: 'CARDPAY', more: ['CHARGE_ACC_NO'], isCard: true },
};
const types = Object.keys(kinds);
const asked = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'PAYMENT_CURRENCY', 'PAYMENT_AMOUNT', 'INPUT_VALUE_DATE', 'USER_REF'];
const fieldsOf = ({ more = [], isCard }: Kind): string[] => [...asked, ...(isCard ? [] : ['CONTRACTS']), ...more];
const inputs = (kind: Kind): string[] => fieldsOf(kind).map((field) => kind.prefix + field);
const rowsOf = (type: string): string => `BLK_TXN_${type}_ADDED_MULTIFORM`;
const frozen = (type: string): string => `FREEZED_BLK_TXN_${type}_MULTIFORM`;

/** The values that the lookups for accounts and payees fill, the same for every kind. */
const account = [
  'INPUT_DEBIT_ACC_NO',
  'INPUT_DEBIT_ACC_NAME',
  'INPUT_DEBIT_CURRENCY',
  'INPUT_DEBIT_CCY',
  'INPUT_DEBIT_COUNTRY_COD',
  'UNIT_ID',
];
const payee = [
  'BENE_ACC_NO',
  'BENE_CURRENCY',
  'BENE_BANK',
  'BENE_BANK_BIC',
  'BENE_BANK_COUNTRY',
  'INPUT_BENE_COUNTRY_COD',
  'beneId',
  'alias_name',
  'BENE_SUBPROD',
];
const ends = ['TERMS_COND_CHK', 'TERMS_COND_LBL', 'TERMS_COND_HYP'];

// ---- the payments that have been added

interface Added {
  type: string;
  index: number;
  payment: Row;
}
const addedOf = (fm: FormManager, type: string): Added[] =>
  ((fm.model.getValue<Row>(rowsOf(type))?.CURRENT_FORM_DATA as Row[] | undefined) ?? []).map((payment, index) => ({
    type,
    index,
    payment,
  }));
const added = (fm: FormManager): Added[] => types.flatMap((type) => addedOf(fm, type));

/**
 * What stands for the whole list when it is sent, for as long as the form is open. The
 * list may change between two attempts, so each payment also has an ID of its own.
 */
interface List extends SentForm {
  /** The IDs of payments that the bank has accepted. */
  accepted: unknown[];
}
const lists = new WeakMap<FormManager, List>();
const listOf = (fm: FormManager): List => {
  const list = lists.get(fm) ?? { getModelData: () => ({}), accepted: [] };
  lists.set(fm, list);
  return list;
};

/**
 * Gives each payment an ID that is made of what it is about. If it is typed anew after a lost answer, it gets the same ID: the bank says what
 * became of it, and pays nobody twice. If a list has the same payment twice, these are two. So is one that is added after the bank has accepted
 * the first.
 */
function nameEach(fm: FormManager, list: string): void {
  const named = new Set([...listOf(fm).accepted, ...added(fm).map(({ payment }) => payment.REQUEST_ID)]);
  for (const { type, index, payment } of added(fm)) {
    if (payment.REQUEST_ID) continue;
    const { INPUT_DEBIT_ACC_NO, BENE_ACC_NO, PAYMENT_CURRENCY, PAYMENT_AMOUNT } = payment;
    const about = fingerprint(type, INPUT_DEBIT_ACC_NO, BENE_ACC_NO, PAYMENT_CURRENCY, PAYMENT_AMOUNT);
    let REQUEST_ID = `${list}-${about}`;
    while (named.has(REQUEST_ID)) REQUEST_ID += '+';
    named.add(REQUEST_ID);
    keepPayment(fm, type, index, { ...payment, REQUEST_ID });
  }
}
const keepPayment = (fm: FormManager, type: string, index: number, payment: Row): void =>
  change(fm, { set: { CURRENT_FORM_DATA: payment } }, index, rowsOf(type));

/** Whether the form has as many payments as the bank allows, of this kind or altogether. */
function isFull(fm: FormManager, type: string): boolean {
  const isBeyond = (limit: string, count: number) => Boolean(get(fm, limit)) && count >= Number(get(fm, limit));
  return isBeyond(`${type}_FORM_LIMIT`, addedOf(fm, type).length) || isBeyond('TOTAL_FORM_LIMIT', added(fm).length);
}

const paymentIn = (fm: FormManager, type: string): Row => {
  const kind = kinds[type];
  const own = Object.fromEntries(fieldsOf(kind).map((field) => [field, get(fm, kind.prefix + field)]));
  const deal = own.CONTRACTS ? dealsOf.get(fm)?.rates.get(own.CONTRACTS) : undefined;
  return {
    ...valuesOf(fm, [...account, ...payee, ...AMOUNTS]),
    ...own,
    TXN_TYPE: type,
    INPUT_CREDIT_CCY: own.PAYMENT_CURRENCY,
    PAYMENT_AMOUNT: withoutCommas(own.PAYMENT_AMOUNT),
    CONTRACT_DTLS_MULTIFORM: { CONTRACT_REF: [own.CONTRACTS], CONTRACT_RATE: [deal] },
  };
};

/** The fields that are emptied after each payment. The account stays: the next payment is often from the same one. */
const ofOnePayment = ['BENE_ACC_NAME', 'PAYMENT_AMOUNT', 'CONTRACTS', 'USER_REF'];
const emptyInputs = (fm: FormManager, type: string): void =>
  clearFormFields(fm, [...ofOnePayment.map((field) => kinds[type].prefix + field), ...payee, 'LOCAL_CCY', ...AMOUNTS]);

/** What decides from where money goes, to whom, and how much. The bank's answers fill the payment's other fields, some of them late. */
const meant = ['INPUT_DEBIT_ORG_ACC_NO', 'BENE_ACC_NAME', 'PAYMENT_CURRENCY', 'PAYMENT_AMOUNT', 'CONTRACTS'];

const add: Rule = async (fm) => {
  const type = get(fm, TYPE);
  if (!kinds[type]) return;
  // While the form waits for the bank, the user may change the payment, or a booked rate may go. What was meant then has to be added anew.
  const isStill = stands(() => [get(fm, TYPE), ...meant.map((field) => get(fm, kinds[type].prefix + field))]);
  if (!(await isComplete(fm)) || !isStill()) return;
  if (isFull(fm, type)) return void refuse('ERR_BLK_TXN_LIMIT');
  if (isZero(get(fm, AMOUNTS[0]))) return change(fm, { mark: { [`${kinds[type].prefix}PAYMENT_AMOUNT`]: text('ERR_INVALID_PYMNT_AMT') } });
  const payment = paymentIn(fm, type);
  if (payment.BENE_ACC_NO === payment.INPUT_DEBIT_ACC_NO) return void refuse('DEBIT_BENE_SAME_ERROR');
  const index = addedOf(fm, type).length;
  fm.addNext(rowsOf(type));
  const shown = {
    ADDED_TO: payment.BENE_ACC_NAME,
    ADDED_AMOUNT: amountWithCurrency(payment.PAYMENT_AMOUNT, payment.PAYMENT_CURRENCY),
    ADDED_FROM: payment.INPUT_DEBIT_ORG_ACC_NO,
  };
  change(fm, { set: { CURRENT_FORM_DATA: payment, ...shown } }, index, rowsOf(type));
  emptyInputs(fm, type);
  change(fm, { hide: ['FORM_EXCHNG_RATE'] });
};

/** Closes the fields of a kind, so that another can be chosen. */
const closeKind = (fm: FormManager): void => {
  change(fm, { hide: ['DEBIT_BENE_INFO', 'CUT_OFF_TIME', 'FORM_EXCHNG_RATE'], empty: [TYPE], unmark: [TYPE] });
};
const finish: Rule = (fm) => {
  const type = get(fm, TYPE);
  if (addedOf(fm, type).length) fm.model.md[frozen(type)] = addedOf(fm, type).map(({ payment }) => payment);
  closeKind(fm);
};

/** Removes a payment. When the last one of a finished kind goes, that kind can be chosen again. */
function takeOut(fm: FormManager, type: string, index: number): void {
  fm.removeAt(index, rowsOf(type));
  if (!addedOf(fm, type).length) change(fm, { empty: [frozen(type)] });
}
const remove =
  (type: string): Rule =>
  async (fm, _value, [index = 0]) => {
    const isSent = addedOf(fm, type)[index]?.payment.REQUEST_ID;
    if (await confirmed(isSent ? 'ERR_BLK_TXN_UNANSWERED' : 'ERR_BLK_TXN_REMOVE', 'ERR_ERROR_CODE')) takeOut(fm, type, index);
  };

// ---- one payment

/** The rates of the deals that a field offers, and the currencies that they are for. */
const dealsOf = new WeakMap<FormManager, { field: string; currencies: string; rates: Map<string, string> }>();

/** The currencies of the account and of the payment, as far as they are known. */
const currenciesOf = (fm: FormManager, { prefix }: Kind): string[] =>
  [get(fm, 'INPUT_DEBIT_CURRENCY'), get(fm, `${prefix}PAYMENT_CURRENCY`) || get(fm, 'BENE_CURRENCY')].filter(Boolean);

/** Removes deals for other currencies at once: the bank's list for the new ones may come late, or never. */
function dropOtherDeals(fm: FormManager, kind: Kind): void {
  const field = `${kind.prefix}CONTRACTS`;
  const offered = dealsOf.get(fm);
  if (offered?.field === field && offered.currencies === String(currenciesOf(fm, kind))) return;
  dealsOf.delete(fm);
  offer(fm, field, [], 'DEAL_REF');
}

/** Offers the deals that the company has booked for these two currencies. */
async function offerDeals(fm: FormManager, kind: Kind): Promise<void> {
  const field = `${kind.prefix}CONTRACTS`;
  const [debit, credit] = currenciesOf(fm, kind);
  if (kind.isCard) return;
  dropOtherDeals(fm, kind);
  if (!credit) return;
  if (debit === credit) return change(fm, { empty: [field] });
  const currency = `${kind.prefix}PAYMENT_CURRENCY`;
  const isStill = stands(() => [...currenciesOf(fm, kind), get(fm, currency)]);
  const reply = await ifAnswered(
    askContracts({
      DEBIT_ACC: get(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
      DEBIT_CCY: get(fm, 'INPUT_DEBIT_CCY'),
      PAYMENT_CCY: get(fm, currency),
      PAYMENT_AMOUNT: get(fm, 'INPUT_CREDIT_AMOUNT'),
      DEBIT_AMOUNT: get(fm, `${kind.prefix}PAYMENT_AMOUNT`),
    }),
  );
  // Meanwhile the user may have chosen other currencies, for which these deals don't count. Before any is chosen, the bank has none to list.
  if (!reply || !isStill()) return;
  const { CONTRACTS = [] } = reply;
  const rates = new Map(CONTRACTS.map(({ DEAL_REF, DEAL_RATE }) => [DEAL_REF, DEAL_RATE]));
  dealsOf.set(fm, { field, currencies: String([debit, credit]), rates });
  const chosen = get(fm, field);
  offer(fm, field, CONTRACTS, 'DEAL_REF');
  // The list may have had this deal before, and the user may have chosen it while the bank was being asked.
  if (CONTRACTS.some(({ DEAL_REF }) => DEAL_REF === chosen)) return change(fm, { set: { [field]: chosen } });
  change(fm, { empty: [field] });
  // An amount may have been typed meanwhile, and converted at a deal that is gone now.
  if (get(fm, 'DEAL_REF_NO')) await convertAgain(fm, kind);
}

const possibleCurrencies = (fm: FormManager): string[] => [
  ...new Set(['LOCAL_CCY', 'INPUT_DEBIT_CURRENCY'].map((field) => get(fm, field)).filter(Boolean)),
];
/** The payment's currency, if only one is possible. */
const onlyCurrency = (fm: FormManager, { prefix }: Kind, known = possibleCurrencies(fm)): string | undefined =>
  get(fm, `${prefix}INPUT_DEBIT_ORG_ACC_NO`) && get(fm, `${prefix}BENE_ACC_NAME`) && known.length === 1 ? known[0] : undefined;

function offerCurrencies(fm: FormManager, kind: Kind, known = possibleCurrencies(fm)): void {
  const field = `${kind.prefix}PAYMENT_CURRENCY`;
  fillList(fm, field, known, known);
  const only = onlyCurrency(fm, kind, known);
  change(fm, {
    unmark: [field],
    ...(only ? { choose: { [field]: only } } : { empty: [field] }),
    hide: known.length ? [] : ['CUT_OFF_TIME'],
  });
}
/** Chooses the currency if only one is possible. The list itself has been filled by the lookups. */
function chooseOnlyCurrency(fm: FormManager, kind: Kind): void {
  const only = onlyCurrency(fm, kind);
  if (only) change(fm, { choose: { [`${kind.prefix}PAYMENT_CURRENCY`]: only } });
}

const amountTyped =
  (kind: Kind) =>
  (fm: FormManager, amount = ''): void | Promise<void> => {
    const currency = `${kind.prefix}PAYMENT_CURRENCY`;
    if (!get(fm, currency)) {
      if (amount) change(fm, { empty: [`${kind.prefix}PAYMENT_AMOUNT`], mark: { [currency]: text('ERR_BLK_VLD_SELECT') } });
      return;
    }
    const typed = AMOUNTS[get(fm, currency) === get(fm, 'INPUT_DEBIT_CURRENCY') ? 0 : 1];
    // The payment before may have had a deal, and this one has none.
    const DEAL_REF_NO = get(fm, `${kind.prefix}CONTRACTS`);
    change(fm, { set: { [typed]: withoutCommas(amount), DEAL_REF_NO } });
    return convertAmount(fm, typed, currency);
  };
/** Converts again for another account or rate. What the payee gets stays the same. */
function convertAgain(fm: FormManager, kind: Kind): void | Promise<void> {
  const amount = get(fm, `${kind.prefix}PAYMENT_AMOUNT`);
  if (amount) return amountTyped(kind)(fm, amount);
}

/** What goes when the accounts or the currency change: the amounts, and the deal at which they were converted. */
const amountsOf = ({ prefix }: Kind): string[] => [`${prefix}PAYMENT_AMOUNT`, `${prefix}CONTRACTS`, ...AMOUNTS];

const takeAccount =
  (kind: Kind): Rule =>
  async (fm, row: Row) => {
    // The payment leaves on the bank's next day, until the user chooses another.
    if (!get(fm, 'INPUT_VALUE_DATE')) change(fm, { set: { INPUT_VALUE_DATE: get(fm, 'CURRENT_BUSINESS_DATE') } });
    const [own, currency] = [`${kind.prefix}INPUT_DEBIT_ORG_ACC_NO`, `${kind.prefix}PAYMENT_CURRENCY`];
    const done = debitAccAfterSelect(
      fm,
      row,
      `${kind.prefix}INPUT_VALUE_DATE`,
      `${kind.prefix}CHARGE_ACC_NO`,
      kind.isCard ? undefined : currency,
    );
    change(fm, {
      set: {
        [own]: get(fm, 'INPUT_DEBIT_ORG_ACC_NO'),
        AVAILABLE_BAL: balanceOf(row, 'INPUT_AVAILABLE_BAL'),
        AVAILABLE_CRED: balanceOf(row, 'AVAILABLE_CREDIT'),
      },
      show: ['DEBIT_BENE_INFO', 'AVAILABLE_BAL'],
      hide: get(fm, `${kind.prefix}BENE_ACC_NAME`) ? [] : ['BENE_ACC_NO'],
    });
    if (!kind.isCard || !['', 'SELF'].includes(get(fm, 'BENE_SUBPROD'))) clearFormFields(fm, amountsOf(kind));
    if (kind.isWithinBank) offerCurrencies(fm, kind);
    else if (!kind.isCard) chooseOnlyCurrency(fm, kind);
    if (!kind.isCard) dropOtherDeals(fm, kind);
    await Promise.all([done, convertAgain(fm, kind)]);
    change(fm, { set: { [`${kind.prefix}INPUT_VALUE_DATE`]: get(fm, 'INPUT_VALUE_DATE') } });
    await offerDeals(fm, kind);
  };
const dropAccount =
  (kind: Kind): Rule =>
  (fm) => {
    const done = debitAccClearLookup(fm, `${kind.prefix}PAYMENT_CURRENCY`);
    // Emptied before the bank has answered, for the user may choose another account meanwhile.
    clearFormFields(
      fm,
      ['INPUT_DEBIT_ORG_ACC_NO', 'PAYMENT_AMOUNT', 'CONTRACTS', 'CHARGE_ACC_NO', 'INPUT_VALUE_DATE'].map((field) => kind.prefix + field),
    );
    change(fm, {
      hide: ['AVAILABLE_BAL', 'DAILY_PAYMNT_LIMIT', ...(get(fm, `${kind.prefix}BENE_ACC_NAME`) ? [] : ['DEBIT_BENE_INFO', 'CUT_OFF_TIME'])],
    });
    if (kind.isWithinBank) offerCurrencies(fm, kind);
    return done;
  };

const takePayee =
  (kind: Kind): Rule =>
  async (fm, row: Row) => {
    // Rows of own accounts have their number under another name.
    beneAccAfterSelect(fm, { ...row, BENE_ACC_NO: row.BENE_ACC_NO ?? row.INPUT_DEBIT_ACC_NO }, `${kind.prefix}PAYMENT_CURRENCY`);
    const { BENE_SUBPROD, MINIMUM_AMOUNT } = row;
    change(fm, {
      set: { [`${kind.prefix}BENE_ACC_NAME`]: get(fm, 'BENE_ACC_NAME'), BENE_SUBPROD, MINIMUM_AMOUNT },
      show: ['DEBIT_BENE_INFO', ...(kind.isCard ? [] : ['BENE_ACC_NO'])],
      hide: get(fm, `${kind.prefix}INPUT_DEBIT_ORG_ACC_NO`) ? [] : ['AVAILABLE_BAL'],
    });
    clearFormFields(fm, amountsOf(kind));
    // A card is paid in its own currency.
    if (kind.isCard) offerCurrencies(fm, kind, [get(fm, 'LOCAL_CCY')]);
    else if (kind.isWithinBank) offerCurrencies(fm, kind);
    else chooseOnlyCurrency(fm, kind);
    await offerDeals(fm, kind);
  };
const dropPayee =
  (kind: Kind): Rule =>
  (fm) => {
    beneAccClearLookup(fm, `${kind.prefix}PAYMENT_CURRENCY`);
    clearFormFields(fm, [...['BENE_ACC_NAME', 'PAYMENT_AMOUNT', 'CONTRACTS'].map((field) => kind.prefix + field), ...payee]);
    change(fm, { hide: ['BENE_ACC_NO', ...(get(fm, `${kind.prefix}INPUT_DEBIT_ORG_ACC_NO`) ? [] : ['DEBIT_BENE_INFO', 'CUT_OFF_TIME'])] });
    if (kind.isWithinBank) offerCurrencies(fm, kind);
  };

const currencyChosen =
  (kind: Kind): Rule =>
  async (fm, currency = '') => {
    const amount = `${kind.prefix}PAYMENT_AMOUNT`;
    change(fm, { set: { CLEAR_AMTS: 'Y' }, unmark: [`${kind.prefix}PAYMENT_CURRENCY`] });
    // Without the cut-off time the payment goes on. If it were asked for again, this rule would empty the amount that was typed meanwhile.
    const done = ifAnswered(paymentCcyChange(fm, currency));
    clearFormFields(fm, amountsOf(kind));
    change(fm, { set: { CLEAR_AMTS: 'N', [`${kind.prefix}INPUT_CREDIT_CCY`]: currency } });
    const least = kind.isCard && currency && get(fm, 'BENE_SUBPROD') === 'SELF' && get(fm, 'MINIMUM_AMOUNT');
    if (least) change(fm, { choose: { [amount]: plainAmount(least, currency) } });
    await Promise.all([done, offerDeals(fm, kind)]);
  };

/** The day stays when the bank answers late, or another account pays. A booked rate may have ended by then. */
const dayChosen =
  (kind: Kind): Rule =>
  (fm, day) => {
    change(fm, { set: { INPUT_VALUE_DATE: day } });
    return convertAgain(fm, kind);
  };

const withinLimit = (fm: FormManager): Promise<void> => validateDomesticPayLimit(fm, 'NRI_PAYMENT_AMOUNT', 'NRI_PAYMENT_TYPE');
const schemeChosen: Rule = (fm, scheme) => {
  const purpose = 'NRI_PURPOSE_CODE';
  change(fm, { empty: scheme === 'IMPS' ? [purpose] : [], unmark: [purpose] });
  fm.setAllowBlank(purpose, ['', 'NEFT', 'IMPS'].includes(scheme));
  if (scheme !== 'IMPS') fm.setLabel(purpose, text('LBL_TRAN_REASON'));
  return withinLimit(fm);
};

const rulesOf = (type: string): Rules => {
  const kind = kinds[type];
  const own = (field: string) => kind.prefix + field;
  return {
    vyrbeforeload: {
      [own('INPUT_DEBIT_ORG_ACC_NO')]: (fm) => debitAccBeforeLoad(fm),
      [own('BENE_ACC_NAME')]: (fm) => beneAccBeforeLoad(fm),
    },
    vyrafterselect: { [own('INPUT_DEBIT_ORG_ACC_NO')]: takeAccount(kind), [own('BENE_ACC_NAME')]: takePayee(kind) },
    vyrclearlookup: { [own('INPUT_DEBIT_ORG_ACC_NO')]: dropAccount(kind), [own('BENE_ACC_NAME')]: dropPayee(kind) },
    vyrchange: {
      [own('PAYMENT_CURRENCY')]: currencyChosen(kind),
      [own('PAYMENT_AMOUNT')]: amountTyped(kind),
      [own('CONTRACTS')]: (fm) => convertAgain(fm, kind),
      [own('INPUT_VALUE_DATE')]: dayChosen(kind),
      ...(type === 'INDPAY' && { NRI_PAYMENT_AMOUNT: [amountTyped(kind), withinLimit], NRI_PAYMENT_TYPE: schemeChosen }),
    },
    vyrclick: { [`REMOVE_${type}`]: remove(type) },
  };
};

// ---- the form

const chooseType: Rule = (fm, type = '') => {
  const kind = kinds[type];
  change(fm, { unmark: [TYPE] });
  if (!kind) return;
  if (fm.model.getValue(frozen(type))) return change(fm, { mark: { [TYPE]: text('ERR_BLK_TXN_TYPE_VLD') } });
  // Nothing that was typed for the kind before counts for this one. Its account must not come back either, when a lost answer is asked for again.
  clearFormFields(fm, [
    ...Object.values(kinds).flatMap(inputs),
    ...account,
    ...payee,
    ...AMOUNTS,
    'DEAL_REF_NO',
    'LOCAL_CCY',
    'MINIMUM_AMOUNT',
  ]);
  // Lists without an empty entry would show their first one: the user has to choose who bears the charges.
  for (const field of inputs(kind).map((name) => fm.findField(name))) if (field?.xtype === 'vyr-combobox') field.setValue?.(undefined);
  const ofKind: Codes = {
    product: 'PAYMNT',
    subProduct: kind.subProduct,
    function: getFuncForSubProd(kind.subProduct),
    page: 'PMNT_TRNFR',
  };
  Object.assign(fm.model.md, codeParams(ofKind), { PAYMENT_MODE: kind.subProduct, SI_OPTION: 'N' });
};

const limits = {
  UKCBFT_FORM_LIMIT: 'CBFT_FORM_LIMIT',
  ...Object.fromEntries([...types.slice(1), 'TOTAL'].map((type) => [`${type}_FORM_LIMIT`, `${type}_FORM_LIMIT`])),
};
const takeLimits: Rule = (fm, { RESPONSE = {} }: Row = {}) => {
  for (const [from, to] of Object.entries(limits)) fm.model.md[to] = RESPONSE[from];
  fm.model.md.CURRENT_BUSINESS_DATE = RESPONSE.CURRENT_BUSINESS_DATE;
};

const isTyping = (fm: FormManager): boolean => Boolean(kinds[get(fm, TYPE)] && get(fm, `${kinds[get(fm, TYPE)].prefix}PAYMENT_AMOUNT`));

/** Shows all payments in a summary, where they are signed together. */
const review: Step = async (fm) => {
  if (!added(fm).length) return refuse('ERR_BLK_TXN_NONE');
  if (isTyping(fm)) return refuse('ERR_BLK_TXN_NOT_ADDED');
  if (!isOn(fm, 'TERMS_COND_CHK')) {
    change(fm, { mark: { TERMS_COND_CHK: text('ERR_BLK_TXN_TERMS') }, focus: 'TERMS_COND_CHK' });
    return false;
  }
  const AUTH_TYPE = await askAuthType(codeParams(codes));
  await openForm({
    form: 'ONLINE_BULK_PRECONFIRM',
    container: 'CONTAINER_BLKPYMT_PRECONFIRM',
    // "Close" asks no question: the payments are still in their form.
    exit: 'CLOSE',
    extra: () => ({ from: fm, payments: added(fm) }),
    prepare: (next) => void (AUTH_TYPE && VYRREAUTHENTICATION.addReauthForm(next, { AUTH_TYPE })),
  });
};

const label = (key: string): string => text(key, 'ONLINE_BULK_PRECONFIRM');
const drawPayments = (fm: FormManager): HTMLElement =>
  drawRows({
    rows: (opened(fm).payments as Added[]).map(({ payment }) => payment),
    none: '',
    columns: [
      { id: 'BENE_ACC_NAME', label: label('LBL_TO') },
      {
        id: 'BENE_ACC_NO',
        label: label('LBL_ACCOUNT'),
        text: ({ BENE_ACC_NO, TXN_TYPE }) => (kinds[TXN_TYPE].isCard ? maskCard(BENE_ACC_NO) : BENE_ACC_NO),
      },
      {
        id: 'PAYMENT_AMOUNT',
        label: label('LBL_AMOUNT'),
        isNumeric: true,
        text: ({ PAYMENT_AMOUNT, PAYMENT_CURRENCY }) => amountWithCurrency(PAYMENT_AMOUNT, PAYMENT_CURRENCY),
      },
      { id: 'INPUT_DEBIT_ORG_ACC_NO', label: label('LBL_FROM') },
      { id: 'INPUT_VALUE_DATE', label: label('LBL_ON'), isDate: true },
    ],
  }).element;

/** Payments that the bank has accepted leave the form. Those that it refused, or says nothing about, stay to be corrected or sent again. */
const send: Step = async (fm) => {
  if (!isResponseGiven(fm)) return false;
  const { from, payments } = opened(fm) as { from: FormManager; payments: Added[] };
  const { PARAM1, PARAM2, AUTH_TYPE } = fm.getModelData();
  closeKind(from);
  const reply = await saveNew(listOf(from), codes, 'SUBMIT_BULK', (list) => {
    if (list) nameEach(from, list);
    return {
      REQUEST_ID: `${list}-${Date.now()}`,
      REQUEST_TYPE: 'VALIDATE',
      ...jsonData({ PAYMENTS: added(from).map(({ payment }) => payment), PARAM1, PARAM2, AUTH_TYPE }),
    };
  });
  if (isSignatureRefused(reply)) {
    VYRREAUTHENTICATION.validateAttempts(reply);
    return false;
  }
  VYRFORMCONTAINER.closeForm(fm);
  const outcomes = payments.map((_, position) => outcomesIn(reply)[position]);
  for (const [position, { type, index, payment }] of [...payments.entries()].reverse()) {
    if (!isKnown(outcomes[position])) continue;
    if (outcomes[position].ERR_CODE) {
      keepPayment(from, type, index, { ...payment, REQUEST_ID: undefined });
      continue;
    }
    listOf(from).accepted.push(addedOf(from, type)[index].payment.REQUEST_ID);
    takeOut(from, type, index);
  }
  if (!outcomes.every((outcome) => isKnown(outcome))) listOf(from).intention?.expectAnswer();
  if (!added(from).length) VYRFORMCONTAINER.closeForm(from);
  multiselectconfirm.getConfirmationWindow(
    withReferences(
      reply,
      payments.map(({ payment }) => ({ TXN_REF_NUM: '', row: { TXN_TO: payment.BENE_ACC_NAME } })),
    ),
  );
};

/** The kind for which payments are being typed; none if that kind is finished. */
const openKind = (fm: FormManager): string => (kinds[get(fm, TYPE)] && !fm.model.getValue(frozen(get(fm, TYPE))) ? get(fm, TYPE) : '');
const each = (state: (type: string) => States): States => Object.assign({}, ...types.map(state));

defineForm({
  formId: FORM,
  shown: {
    ...each((type) => Object.fromEntries(inputs(kinds[type]).map((field) => [field, (fm) => openKind(fm) === type]))),
    ...each((type) => ({ [rowsOf(type)]: (fm) => addedOf(fm, type).length })),
    ...Object.fromEntries(ends.map((field) => [field, (fm) => added(fm).length])),
    ADD_BLK_TXN: openKind,
    FINISH: (fm) => openKind(fm) && addedOf(fm, openKind(fm)).length,
  },
  enabled: {
    [TYPE]: (fm) => !openKind(fm) || !addedOf(fm, openKind(fm)).length,
    ...each((type) => ({ [`${kinds[type].prefix}CONTRACTS`]: (fm) => new Set(currenciesOf(fm, kinds[type])).size > 1 })),
    NRI_PURPOSE_CODE: (fm) => get(fm, 'NRI_PAYMENT_TYPE') !== 'IMPS',
  },
  on: join(
    {
      vyrpreinitialize: {
        form: [
          (fm) =>
            change(fm, {
              set: { IS_ONLINE_BULK_PAYMNT: 'Y' },
              hide: [
                ...types.map((type) => `${kinds[type].prefix}PAYMENT_AMT_COMP`),
                'CUT_OFF_TIME',
                'DEBIT_BENE_INFO',
                'FORM_EXCHNG_RATE',
                'DAILY_PAYMNT_LIMIT',
              ],
              disable: types.map((type) => `${kinds[type].prefix}INPUT_VALUE_DATE`),
              // Payments that were added can only be read or removed.
            }),
          () => Object.fromEntries(types.map((type) => [rowsOf(type), { readOnly: true }])),
        ],
      },
      vyrpremodelload: { form: () => request(codes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: 'en_US' }) },
      vyrpostmodelload: { form: takeLimits },
      vyrchange: { [TYPE]: chooseType },
      vyrclick: {
        ADD_BLK_TXN: add,
        FINISH: finish,
        TERMS_COND_HYP: (fm) => launchTermsAndConditions(...(Object.values(codesOf(fm)) as [string, string, string])),
      },
    },
    ...types.map(rulesOf),
  ),
  buttons: { CONTAINER_BLKPYMT: { SUBMIT: [review] } },
});
defineForm({
  formId: 'ONLINE_BULK_PRECONFIRM',
  on: { vyrexternalplugin: { PAYMENTS: drawPayments } },
  buttons: { CONTAINER_BLKPYMT_PRECONFIRM: { CONFIRM: [send] } },
});
