// Buys units of a fund, sells them, or exchanges them for units of another fund.
import { amountsOfAccount, chosenAccount } from '../shell/account';
import { ask, refuse, text, told } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { get, isEntered, isViewMode } from '../shell/fields';
import { change, defineForm, join, pick, type Fill, type Patch, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { byReference, firstValues, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { plainAmount } from '../payments/core/amounts/texts';
import { needsRate } from '../payments/core/amounts/conversion';
import { amountArriving, arriving } from '../payments/core/amounts/leaving';
import { getExchgRate, RateConversion } from '../payments/core/amounts/rate';
import { isAbove, isNothing, judge, times } from './amount';
import { acceptance, accepted } from './term';
import { exchange, sale, subscription } from '.';
import type { FormManager } from '../../framework/forms/manager';

/**
 * The exchange form asks for its lists with these codes too.
 */
const { codes } = subscription;
const [AMOUNT, ACCOUNT] = ['INPUT_DEBIT_AMOUNT', 'INPUT_DEBIT_ORG_ACC_NO'];
const readOnly = { TI_DISC: isEntered, TERMS_N_COND: isEntered };

/** The fields for a fund's kind and name. `known` are the facts that the form shows about it. */
function chosenFund(code: string, name: string, known: Fill): Rules {
  // The last list of names for each open form, so that two forms don't mix theirs. An entry can go
  // when its form does.
  const offered = new WeakMap<FormManager, Row[]>();
  const show = (fm: FormManager): void => {
    // Of two entries with the same name the later one counts: with 99.00 and then 102.00, the
    // price is 102.00. Without a list or a match, the facts in the form stay as they are.
    const fund = offered.get(fm)?.findLast(({ FUND_NAME }) => FUND_NAME === get(fm, name));
    if (fund) change(fm, { set: pick(fund, known) });
  };
  const offerNames = async (fm: FormManager): Promise<void> => {
    const kind = get(fm, code);
    // Without a kind there is nothing to ask the bank, and the empty list takes the old names
    // away.
    const { FUND_DETAILS }: Row = kind ? await ask<Row>(codes, 'LOAD_FUND_NAME', { FUND_CODE: kind }) : { FUND_DETAILS: [] };
    // The user may have chosen another kind during the wait, and then this reply would offer the
    // wrong names. A reply without a list leaves alone what the fund's row has filled in.
    if (get(fm, code) !== kind || !FUND_DETAILS) return;
    offered.set(fm, FUND_DETAILS);
    offer(fm, name, FUND_DETAILS, 'FUND_NAME');
    // The name can be in the form before its list arrives, as when it was opened from a row, so
    // its facts are looked up now.
    show(fm);
  };
  const offerKinds = (fm: FormManager, { FUND_CODE = [], INVEST_ACCOUNTS }: Row): void => {
    offer(fm, code, FUND_CODE, 'FUND_CODE');
    // Otherwise the form lists them itself.
    if (INVEST_ACCOUNTS) offer(fm, 'INVEST_ACCOUNT', INVEST_ACCOUNTS, 'INVEST_ACCOUNT');
  };
  return {
    vyrpostmodelload: {
      form: async (fm, reply: Row = {}) => {
        // The record of a saved order doesn't have the lists.
        if (reply.DETAIL && !isViewMode(fm)) return offerKinds(fm, await ask<Row>(codes, 'INIT_ACTION'));
        if (!Array.isArray(reply.FUND_CODE)) return;
        offerKinds(fm, reply);
        // The reply itself is changed: whoever reads it next no longer finds the lists. FUND_CODE
        // is also the name of a form field, which holds a single kind.
        for (const list of ['FUND_CODE', 'INVEST_ACCOUNTS']) delete reply[list];
      },
    },
    vyrafterinitialized: { form: (fm) => (isViewMode(fm) || !get(fm, code) ? undefined : offerNames(fm)) },
    vyrchange: { [code]: [{ empty: [name, ...Object.keys(known)] }, offerNames], [name]: [{ empty: Object.keys(known) }, show] },
  };
}

// ---- buying

/** Checks the amount. The fund's minimum is in its own currency, whatever the account's is. */
const check: Rule = async (fm) => {
  // Kept to notice, after the wait for the rate, whether the user has typed something else.
  const amount = get(fm, AMOUNT);
  if (!amount || isViewMode(fm)) return;
  if (!get(fm, ACCOUNT)) {
    change(fm, { empty: [AMOUNT] });
    return void told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text('ERR_DEBIT_FUND_MAND', 'INVST') });
  }
  if (judge(fm, AMOUNT, ['ERR_INVALID_INVST_AMT', isNothing(amount)]) === false) return;
  // Written before the conversion, which has to work with the fund's present currency.
  change(fm, { set: { BENE_ACC_NO: get(fm, 'INVEST_ACCOUNT'), BENE_CURRENCY: get(fm, 'FUND_CURR') } });
  await RateConversion(fm, AMOUNT);
  // A newer amount has its own check, so this one must not judge it by the older result.
  if (get(fm, AMOUNT) !== amount) return;
  const reaches = get(fm, 'INPUT_CREDIT_AMOUNT');
  // The two limits are in different currencies: the least amount is compared with what reaches the
  // fund, the balance with what leaves the account. If no converted amount is known, only the
  // balance is judged.
  judge(
    fm,
    AMOUNT,
    ['ERR_MIN_INVST_AMT', reaches !== '' && isAbove(get(fm, 'MIN_INV_AMT') || '0', reaches)],
    ['ERR_AVAIL_BAL_AMT', isAbove(amount, get(fm, 'AVAIL_BALANCE'))],
  );
};

/** If the form was opened from a fund's row, the fund can't be changed. */
const isFixed = (fm: FormManager): boolean => get(fm, 'MODE') === 'INIT';
/**
 * Looks at the mode only when the button is pressed, since it belongs to the open form and not to
 * the definition.
 */
const clearOrder: Step = (fm, button) =>
  clear({ unmark: ['INVEST_ACCOUNT'], kept: isFixed(fm) ? ['FUND_CODE', 'FUND_NAME'] : [] })(fm, button);

defineForm({
  formId: subscription.form,
  shown: {
    ...readOnly,
    AVAIL_BALANCE: isEntered,
    // Without an amount that arrives there is no rate to show, even between two currencies.
    RATE_CONV: (fm) => get(fm, 'INPUT_CREDIT_AMOUNT') && needsRate(get(fm, 'INPUT_DEBIT_CURRENCY'), get(fm, 'FUND_CURR')),
  },
  on: join(
    chosenFund('FUND_CODE', 'FUND_NAME', { FUND_CURR: 'FUND_CURR', NAV: 'NAV', MIN_INV_AMT: 'MIN_INVST_AMT' }),
    firstValues(codes),
    byReference(codes),
    acceptance,
    amountsOfAccount(ACCOUNT, [AMOUNT, 'INPUT_CREDIT_AMOUNT']),
    chosenAccount({
      shown: ACCOUNT,
      number: 'INPUT_DEBIT_ACC_NO',
      name: 'ACC_NAME',
      currency: ['INPUT_DEBIT_CURRENCY', 'DEBIT_CURRENCY'],
      type: 'ACC_TYPE',
      alias: 'ACC_ALIAS_NAME',
      available: 'AVAIL_BALANCE',
    }),
    {
      vyrpreinitialize: { form: (fm) => (isFixed(fm) ? { FUND_CODE: { disabled: true }, FUND_NAME: { disabled: true } } : undefined) },
      vyrafterinitialized: {
        // A form that is only viewed gets its rate rewritten and no lists. An order that isn't
        // tied to a row needs neither.
        form(fm) {
          // The rate is written again in the reader's own number format.
          if (isViewMode(fm)) getExchgRate(fm);
          // The fund shows also where the bank's lists don't have it.
          else if (isFixed(fm)) for (const field of ['FUND_CODE', 'FUND_NAME']) fillList(fm, field, [get(fm, field)]);
        },
      },
      vyrafterselect: { [ACCOUNT]: check },
      vyrchange: { [AMOUNT]: check, FUND_NAME: check },
    },
  ),
  buttons: { [subscription.container]: { SUBMIT: [check as Step, accepted, send], CLEAR: [clearOrder] } },
});

// ---- selling, for money or for units of another fund

interface Sale {
  /**
   * The field that holds PARTIAL_AMT or FULL_AMT. Any other value, also an empty one, counts as
   * all units.
   */
  choice: string;
  amount: string;
  /** The fields for the least that can be sold, and for its currency. */
  least: [field: string, currency: string];
  /** The field for the currency in which the money arrives. */
  into: string;
}

/** What the units are worth that can be sold: locked ones don't count. The bank's own figure counts, also where its `NAV` isn't that of one unit. */
const worth = (fm: FormManager): string =>
  plainAmount(
    get(fm, 'MV_CLEAR_HELD_UNIT') || times(get(fm, 'CLR_HELD_UNIT') || get(fm, 'UNIT_HELD'), get(fm, 'NAV')),
    get(fm, 'FUND_CURR'),
  );

/**
 * Gives the sale and the exchange their common rules and steps. The steps depend on their order:
 * the amount is judged and the terms are accepted before `asSent` fills the order's fields, and
 * the arriving amount is worked out before sending.
 */
function selling({ choice, amount, least: [least, currency], into }: Sale): { on: Rules; steps: Step[]; all: Patch } {
  const isPart = (fm: FormManager): boolean => get(fm, choice) === 'PARTIAL_AMT';
  const all: Patch = { set: { [choice]: 'FULL_AMT' }, empty: [amount], unmark: [amount] };
  const within: Step = (fm) => {
    if (!isPart(fm)) return undefined;
    const value = get(fm, amount);
    // Amounts in two currencies can't be compared, so an exchange from dollars into a fund in
    // euros skips the minimum here. An empty minimum counts as 0.
    const isTooLittle = get(fm, currency) === get(fm, 'FUND_CURR') && isAbove(get(fm, least) || '0', value);
    // The upper limit comes from `worth`. Clear units of 0.0000 are still a filled field there, so
    // it doesn't fall back on all held units.
    return judge(
      fm,
      amount,
      ['ERR_INVALID_INVST_AMT', isNothing(value)],
      ['ERR_MIN_INVST_AMT', isTooLittle],
      ['ERR_AVAIL_BAL_AMT', isAbove(value, worth(fm))],
    );
  };
  // Brings either choice into the same fields: a part sends the typed amount, such as 1000.01, and
  // all units send their worth, such as 12000.00 for 12,000.00.
  const asSent: Step = (fm) =>
    change(fm, {
      set: {
        AMT_TYPE: isPart(fm) ? 'PARTIAL_AMT' : 'FULL_AMT',
        [AMOUNT]: isPart(fm) ? get(fm, amount) : worth(fm),
        INPUT_DEBIT_CURRENCY: get(fm, 'FUND_CURR'),
      },
    });
  return {
    all,
    steps: [within, accepted, asSent, (fm) => amountArriving(fm, get(fm, into)), send],
    on: {
      vyrafterinitialized: { form: (fm) => (isPart(fm) || isViewMode(fm) ? undefined : change(fm, all)) },
      vyrchange: {
        [choice]: (fm, kind) => change(fm, kind === 'PARTIAL_AMT' ? { unmark: [amount] } : all),
        // An emptied amount isn't judged, or the change to all units could mark the field again.
        // `within` doesn't use its second argument, so an empty object will do.
        [amount]: (fm, value) => void (value && within(fm, {} as never)),
      },
    },
  };
}

/**
 * The minimum is in the fund's own currency, so for a sale it is compared each time.
 */
const sold = selling({ choice: 'REDEEM', amount: 'REDEEM_AMOUNT', least: ['MIN_REDEEM_AMOUNT', 'FUND_CURR'], into: 'SETTLEMENT_CURRENCY' });
defineForm({
  formId: sale.form,
  numbers: ['UNIT_HELD', 'LOCKED_UNIT'],
  shown: { ...readOnly, ...arriving.shown, REDEEM_AMOUNT: (fm) => get(fm, 'REDEEM') === 'PARTIAL_AMT' },
  carried: arriving.carried,
  on: join(savedTransaction, acceptance, sold.on),
  buttons: { [sale.container]: { SUBMIT: sold.steps, CLEAR: [clear(sold.all)] } },
});

const changed = selling({ choice: 'SWITCH', amount: 'SWITCH_AMOUNT', least: ['ST_MIN_SWITCH_AMT', 'ST_FUND_CURR'], into: 'ST_FUND_CURR' });
/**
 * Kind and name must both be equal to be refused: another fund of the same kind is allowed.
 */
const another: Step = (fm) =>
  get(fm, 'ST_FUND_CODE') === get(fm, 'FUND_CODE') && get(fm, 'ST_FUND_NAME') === get(fm, 'FUND_NAME')
    ? refuse('ERR_SAME_FUND')
    : undefined;
// Whether the two funds differ is asked first, before the amount or the terms are looked at.
defineForm({
  formId: exchange.form,
  numbers: ['UNIT_HELD', 'LOCKED_UNIT'],
  carried: arriving.carried,
  shown: { ...readOnly, ...arriving.shown, MIN_SWITCH_AMT: () => false, SWITCH_AMOUNT: (fm) => get(fm, 'SWITCH') === 'PARTIAL_AMT' },
  on: join(
    chosenFund('ST_FUND_CODE', 'ST_FUND_NAME', { ST_FUND_CURR: 'FUND_CURR', ST_NAV: 'NAV', ST_MIN_SWITCH_AMT: 'MIN_INVST_AMT' }),
    firstValues(codes),
    acceptance,
    changed.on,
  ),
  buttons: { [exchange.container]: { SUBMIT: [another, ...changed.steps], CLEAR: [clear(changed.all)] } },
});
