// Pays a provider that is chosen from the bank's list, from an account or with a card.
import { ask, askRows, refuse, text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { fromCard, ofCard } from '../cards/row';
import { AMOUNTS, get, isViewMode, isZero } from '../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Form, type Row, type Rule, type Step, type Steps } from '../shell/form';
import { ownedBy } from '../shell/owned';
import { firstValues } from '../shell/saved';
import { aboveZero, required, send } from '../shell/steps';
import { leavesConverted } from '../payments/core/amounts/conversion';
import { balanceText } from '../payments/core/amounts/texts';
import { todaysFields } from '../payments/core/amounts/limits';
import { markNoRecords } from '../payments/core/choices';
import { clearPayment, schedule, scheduleRules, SI_FIELDS } from '../payments/core/schedule/rules';
import { clearSubForms, fetchSubFormMap, hideSubForms, showSameSubForm, showSubForm } from './sub-forms';
import { withinLimits } from './limits';
import { asBill, dated, nextBill, payingAccount, rateFields, showDue, takeAmount } from './payer';
import { utilityPayment } from '.';
import './print';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Pays a provider from an account, a debit card or a credit card. Loading the form fetches the
 * provider list and the map of extra fields; choosing a provider unpacks its key into fields,
 * which the amount checks, the extra fields and the amount due then read. Changing the payer
 * clears what the previous one brought along. The rules and button steps are exported, because the
 * window for banks without this form builds on the same ones. Submitting runs the checks first and
 * sends last.
 */
const { codes, container, form: formId } = utilityPayment;
const PROVIDER = 'UTILITY_SERVICE_PROVIDER_NAME';
const AMOUNT = 'INPUT_CREDIT_AMOUNT';

// ---- the provider: what the bank knows of it is part of the chosen key

const keyFields = [
  'UTILITY_PROVIDER_NAME',
  'UTILITY_CATEGORY',
  'SERVICE_TYPE_CODE',
  'ADDL_FIELD',
  'ALLOW_PARTIALPAY',
  'INFO_PANEL',
  'MAX_AMOUNT',
  'MIN_AMOUNT',
  'MULTIPLE_OF',
  'ONLINE_FLAG',
  'PROVIDER_CODE',
  'SERVICE_DESCRIPTION',
  'SERVICE_TYPE_CODE',
  'UTILITY_NICK_NAME',
  'UTILITY_TYPE',
];
/**
 * A missing column becomes an empty value, never a gap, because the key is read back by position.
 */
const joined = (row: Row, fields: string[], mark: string): string => fields.map((field) => row[field] ?? '').join(mark);

/**
 * The key carries all the fields, while the user reads the first three, such as City
 * Power-Energy-Electricity.
 */
export function offerProviders(fm: FormManager, rows: Row[]): void {
  if (!rows.length) markNoRecords(fm, PROVIDER);
  fillList(
    fm,
    PROVIDER,
    rows.map((row) => joined(row, keyFields, '~')),
    rows.map((row) => joined(row, keyFields.slice(0, 3), '-')),
  );
}
/**
 * Includes what the user typed for the provider, such as the customer's number and the amounts,
 * since it would be wrong for another one.
 */
const ofProvider = [
  'SERVICE_TYPE_VALUE',
  'SERVICE_TYPE_CODE',
  'SERVICE_DESCRIPTION',
  'UTILITY_PROVIDER_NAME',
  'UTILITY_CATEGORY',
  'UTILITY_TYPE',
  'UTILITY_NICK_NAME',
  'PROVIDER_CODE',
  'MULTIPLE_OF',
  'ONLINEFLAG',
  'UTILITY_MINIMUMAMOUNT',
  'UTILITY_MAXIMUMAMOUNT',
  'UTILITY_AMOUNTCCY',
  'UTILITY_ACC_NUMBER',
  'UTILITY_BILL_NO',
  AMOUNT,
  'INPUT_DEBIT_AMOUNT',
  'AMT_CAP',
];
/**
 * The extra fields are emptied before they are hidden, because hiding forgets which part was
 * showing. The provider's own field is just unmarked: it already holds the new choice.
 */
function forgetProvider(fm: FormManager): void {
  clearSubForms(fm);
  hideSubForms(fm);
  change(fm, {
    empty: ofProvider,
    unmark: [...ofProvider, PROVIDER],
    set: { UTILITY_AMOUNTDUE: '--', PARTIAL_PAY: 'No' },
    hide: rateFields,
  });
}

/**
 * Clearing comes first, so an empty key leaves the form without any values of the provider before.
 */
const providerChosen: Rule = async (fm, key = '') => {
  forgetProvider(fm);
  if (!key) return;
  // Must follow the order of keyFields. SERVICE_TYPE_CODE stands there twice, third and
  // thirteenth, and the later value wins.
  const values = key.split('~');
  const known: Row = Object.fromEntries(keyFields.map((field, position) => [field, values[position] ?? '']));
  change(fm, {
    set: {
      ...known,
      SERVICE_TYPE_VALUE: known.SERVICE_TYPE_CODE,
      PARTIAL_PAY: known.ALLOW_PARTIALPAY === 'Y' ? 'Yes' : 'No',
      ONLINEFLAG: known.ONLINE_FLAG,
      UTILITY_MINIMUMAMOUNT: known.MIN_AMOUNT,
      UTILITY_MAXIMUMAMOUNT: known.MAX_AMOUNT,
    },
  });
  // Finds the extra fields by category, provider name and type, so it has to run after these are
  // set.
  showSubForm(fm);
  await showDue(fm);
};

// ---- the amount

/** Checks the amount against the provider's steps: credit for phones, for instance, is sold in multiples of ten. */
export async function CheckMultipleOf(fm: FormManager, amount: string, multiple: string): Promise<void> {
  const { RES_FLAG } = await ask<Row>(codes, 'CHECK_NUMBER', { CREDIT_AMOUNT: amount, MULTIPLE_OF: multiple });
  // The user may have typed another amount while the bank was answering. The answer is then about
  // the old one and is dropped.
  if (RES_FLAG === 'SUCESSES' || get(fm, AMOUNT) !== amount) return;
  change(fm, { empty: [AMOUNT, 'INPUT_DEBIT_AMOUNT'], hide: rateFields });
  fm.markInvalid(AMOUNT, `${text('Please enter the amount as multiples of')} ${multiple}`);
}
/**
 * Reads the field again after takeAmount instead of using the typed value. A provider without a
 * multiple, or an amount of zero, causes no request.
 */
const amount: Rule = async (fm, value: string) => {
  await takeAmount(fm, AMOUNT, value);
  const [typed, multiple] = [get(fm, AMOUNT), get(fm, 'MULTIPLE_OF')];
  if (multiple && !isZero(typed)) await CheckMultipleOf(fm, typed, multiple);
};
/**
 * Where the provider takes partial payments, a cap of 0 or -5 is emptied and refused, and 500
 * stays.
 */
const capTyped: Rule = (fm, cap = '') => {
  if (get(fm, 'PARTIAL_PAY') !== 'Yes' || !(Number(cap) <= 0)) return;
  change(fm, { empty: ['AMT_CAP'] });
  refuse('Amount Cap should be greater than zero', 'MESSAGE');
};

// ---- what is debited

const debitCard: Fill = {
  DEBITCARDACCTNO: 'DEBIT_CARD_NUMBER',
  DEBIT_CARD_NUMBER: 'DEBIT_CARD_NUMBER',
  INPUT_DEBIT_CRD_NO: 'OD_CARD_NO',
  ACCOUNT_NUMBER: 'ACCOUNT_NUMBER',
  DEBIT_CARD_CURRENCY: 'CURRENCY',
  INPUT_DEBIT_CURRENCY: 'CURRENCY',
  DEBIT_CARD_HOLDER_NAME: 'CARD_HOLDER_NAME',
  AVAILABLE_BALANCE: (row) => balanceText(row.AVAILABLE_WITHDRAWL_LIMIT),
  REQ_COUNTRY_CODE: 'COUNTRY_CODE',
  CIF_NO: 'CIF_NO',
  UNIT_ID: 'UNIT_ID',
};
/**
 * The card's currency fills two fields, one of them the debit currency that accounts use as well.
 */
const creditCard: Fill = {
  ...fromCard('CARDACCTNO', 'CARD_TYPE', 'CARD_HOLDER_NAME', 'CARD_EXP_DATE', 'CARD_COUNTRY'),
  ...fromCard('CREDIT_LIMIT', 'AVL_CREDIT_LMT', 'PAY_DUE_DATE'),
  CrdAccNo: ofCard('CARDACCTNO'),
  CREDIT_CCY: ofCard('CURRENCY'),
  INPUT_DEBIT_CURRENCY: ofCard('CURRENCY'),
};
/**
 * An empty type counts as an account, so a payment without one still shows the account's fields
 * and is checked for an account.
 */
const paysWith =
  (type: string) =>
  (fm: FormManager): boolean =>
    (get(fm, 'PAYMNT_TYPE') || 'DebitAccount') === type;
/** Empties all that came with the card or account before, with its limits. */
const payerChanged: Rule = (fm) => {
  // Takes the three possible payers together with the fields that each owns, so it doesn't matter
  // which one was chosen before. The credited amount stays, as it belongs to the provider.
  const payers = ['DEBIT_ACC_NUM_CONFIRM', 'DEBITCARDACCTNO', 'CARDACCTNO'].flatMap((field) => [field, ...ownedBy(fm, field)]);
  change(fm, { reset: [...payers, 'INPUT_DEBIT_AMOUNT'], unmark: payers, hide: [...rateFields, ...todaysFields] });
};
/**
 * Chosen at the time of the click, because the type can change until then. Requiring all three
 * payers would block every payment, as one pays.
 */
const payerGiven: Step = (fm, button) =>
  required(
    paysWith('CreditCard')(fm)
      ? { CARDACCTNO: 'COVERED_CARD_ACC_ERROR' }
      : paysWith('Debit Card')(fm)
        ? { DEBITCARDACCTNO: 'COVERED_CARD_ACC_ERROR' }
        : { DEBIT_ACC_NUM_CONFIRM: 'DEBIT_ACC_ERROR' },
  )(fm, button);
/** The bank may keep the card that pays where other payments have their account. */
const cardLoaded: Rule = (fm) => {
  // Empty for an account, which needs no copying. A card number that is already loaded is kept.
  const field = paysWith('CreditCard')(fm) ? 'CARDACCTNO' : paysWith('Debit Card')(fm) ? 'DEBITCARDACCTNO' : '';
  return field && !get(fm, field) ? change(fm, { set: { [field]: get(fm, 'INPUT_DEBIT_ACC_NO') } }) : undefined;
};
/**
 * A newly chosen card may have another currency, so the credited amount is taken again as if it
 * had just been typed. Without an amount there is nothing to do.
 */
const again: Rule = (fm) => (get(fm, AMOUNT) ? takeAmount(fm, AMOUNT, get(fm, AMOUNT)) : undefined);

// ---- the form

const identity = {
  INPUT_PRODUCT: 'PAYMNT',
  INPUT_SUB_PRODUCT: 'UTILPAY',
  INPUT_FUNCTION_CODE: 'CRUTIL',
  PAGE_CODE_TYPE: 'UTIL_PAY',
  PAYMENT_MODE: 'UTIL_INITIATE',
};
const repetition = scheduleRules({ off: 'N', limitBox: 'DAILY_PAYMNT_LIMIT' });

/**
 * Runs after loading and again after clearing, so both end with a fresh provider list.
 */
async function begin(fm: FormManager): Promise<void> {
  // Read before the list is filled, and set again afterwards so that a saved payment keeps its
  // provider.
  const chosen = get(fm, PROVIDER);
  // A payment that is only read needs no list, just the provider's name.
  if (isViewMode(fm)) return fillList(fm, PROVIDER, [chosen], [chosen.split('~').slice(0, 3).join('-')]);
  // Defaults apply to empty fields alone; a loaded payment keeps its type and its amount due.
  change(fm, { set: { PAYMNT_TYPE: get(fm, 'PAYMNT_TYPE') || 'DebitAccount', UTILITY_AMOUNTDUE: get(fm, 'UTILITY_AMOUNTDUE') || '--' } });
  // The two requests run side by side. Both are awaited before the list is offered, because
  // choosing a provider looks in the map of extra fields.
  const [rows] = await Promise.all([askRows(codes, 'GET_PROVIDER_LIST'), fetchSubFormMap()]);
  offerProviders(fm, rows);
  if (chosen) change(fm, { set: { [PROVIDER]: chosen } });
}

/** The rules for paying a provider. The window for banks that don't describe this form has them, too. */
export const toProvider: Omit<Form, 'formId' | 'buttons'> = {
  masked: ['CARDACCTNO', 'DEBITCARDACCTNO'],
  numbers: ['AMT_CAP'],
  sent: { CARDACCTNO: (card: string) => String(card ?? '').split('-')[0] },
  enabled: { ...repetition.enabled, INPUT_DEBIT_AMOUNT: () => false },
  shown: {
    UTIL_RATE_CONV: leavesConverted('CURRENCY'),
    DEBIT_INFO_UTIL: paysWith('DebitAccount'),
    DEBIT_CARD_UTIL: paysWith('Debit Card'),
    CREDIT_FIELD_SET: paysWith('CreditCard'),
    // A cap makes sense for a repeated payment whose amount may vary, so both conditions are
    // needed.
    AMT_CAP: (fm) => get(fm, 'PARTIAL_PAY') === 'Yes' && get(fm, 'SI_OPTION') === 'Y',
  },
  on: join(
    firstValues(codes, () => ({ INPUT_MODE: 'UTIL_INITIATE' })),
    repetition.on,
    payingAccount(AMOUNT),
    lookup('DEBITCARDACCTNO', { fill: debitCard }),
    lookup('CARDACCTNO', { fill: creditCard }),
    {
      vyrpreinitialize: { form: (fm) => void Object.assign(fm.model.md, identity) },
      vyrpostmodelload: { form: [cardLoaded, repetition.show, begin, nextBill(AMOUNTS, showDue)] },
      vyrafterinitialized: { form: [repetition.show, showSameSubForm] },
      vyrafterselect: { DEBITCARDACCTNO: [again, dated], CARDACCTNO: again },
      vyrchange: {
        PAYMNT_TYPE: payerChanged,
        [PROVIDER]: providerChosen,
        // The code comes from the chosen key. Without a provider there is nobody to ask for the
        // amount due.
        UTILITY_ACC_NUMBER: (fm) => (get(fm, 'PROVIDER_CODE') ? showDue(fm) : undefined),
        [AMOUNT]: amount,
        AMT_CAP: capTyped,
        INPUT_VALUE_DATE: dated,
      },
      vyrprevalidate: { form: withinLimits({ amount: AMOUNT, provider: PROVIDER, online: ['Y'] }) },
    },
  ),
};
/**
 * Order matters in both. SUBMIT checks payer and amount before the payment is prepared, and sends
 * last. CLEAR restores the identity and the defaults before begin runs, which would otherwise pick
 * up the old provider and type.
 */
export const steps: Record<'SUBMIT' | 'CLEAR', Steps> = {
  SUBMIT: [payerGiven, aboveZero({ [AMOUNT]: 'ERR_INVAL_CRDT_AMT' }), asBill, schedule, send],
  CLEAR: [
    clearPayment({
      set: { ...identity, PAYMNT_TYPE: 'DebitAccount', UTILITY_AMOUNTDUE: '--', PARTIAL_PAY: 'No', SI_OPTION: 'N' },
      hide: [...SI_FIELDS, ...rateFields],
    }),
    begin,
  ],
};
// The window reuses the same rules and steps but puts a step of its own before SUBMIT, so a change
// to either shows in both places.
defineForm({ formId, ...toProvider, buttons: { [container]: steps } });
