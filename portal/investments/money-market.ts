// Money-market funds: the details of a holding, buying more units, and selling some. An order is in units, an amount or a share, only one of them.
import { frameworkText } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { usFormatter } from '../../framework/forms/formats';
import { text } from '../shell/ask';
import { usualSummary } from '../shell/bars';
import { get, isEntered, isViewMode, isZero, withoutCommas } from '../shell/fields';
import { change, defineForm, join, lookup, pick, same, type Fill, type Patch, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { isNew, opened, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { plainAmount } from '../payments/core/amounts/texts';
import { amountArriving, amountLeaving, arriving } from '../payments/core/amounts/leaving';
import { isAbove, isNothing, times } from './amount';
import { moneyMarketDetails, ofPurchase, ofWithdrawal, purchase, withdrawal } from '.';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

/** One way to give the order: a box, its value when it is on, and its field. `wrong` says what is wrong with the field's value. */
interface Way {
  radio: string;
  on: string;
  field: string;
  wrong(fm: FormManager, value: string): string | undefined;
}

/** `first` is the way that a new order begins with. */
function oneWay(ways: readonly Way[], first = ways[0]): { on: Rules; enabled: States; begin: Patch; check: Step } {
  const choose = (way: Way, ...kept: string[]): Patch => ({
    set: { [way.radio]: way.on },
    unmark: ways.map(({ field }) => field),
    empty: ways.flatMap(({ radio, field }) => [...(radio === way.radio ? [] : [radio]), field]).filter((field) => !kept.includes(field)),
  });
  const judge = (fm: FormManager, { field, wrong }: Way): false | undefined => {
    const problem = wrong(fm, get(fm, field));
    change(fm, problem ? { mark: { [field]: text(problem, 'investment') } } : { unmark: [field] });
    return problem ? false : undefined;
  };
  const typed =
    (way: Way): Rule =>
    (fm, value) => {
      if (!value || isViewMode(fm)) return;
      change(fm, choose(way, way.field));
      judge(fm, way);
    };
  return {
    begin: choose(first),
    enabled: Object.fromEntries(ways.map(({ radio, on, field }) => [field, (fm: FormManager) => get(fm, radio) === on])),
    check: (fm) => judge(fm, ways.find(({ radio, on }) => get(fm, radio) === on) ?? first),
    on: {
      vyrafterinitialized: {
        form: (fm) => {
          // The bank may fill the other ways of a stored order: with zeros, or with what this one comes to.
          const way = ways.find(({ field }) => !isZero(get(fm, field))) ?? first;
          return isViewMode(fm) ? undefined : change(fm, choose(way, way.field));
        },
      },
      vyrchange: Object.fromEntries(
        ways.flatMap((way) => [
          [way.radio, (fm: FormManager, value: string) => (value === way.on ? change(fm, choose(way)) : undefined)],
          [way.field, typed(way)],
        ]),
      ),
    },
  };
}

const isNumber = (value: string): boolean => /^\d+(\.\d+)?$/.test(value);
/** Nothing where the bank doesn't say how many units there are, or what one costs: it judges the order itself. */
const worthOf = (fm: FormManager, units: string): string =>
  [units, get(fm, 'NAV')].some(isZero) ? '' : plainAmount(times(units, get(fm, 'NAV')), get(fm, 'FUND_CURRENCY'));
/** The order's amount in money, for the approver, even if the order is in units or a share. */
const asMoney =
  (amount: (fm: FormManager) => string): Step =>
  (fm) =>
    change(fm, { set: { INPUT_DEBIT_AMOUNT: amount(fm), INPUT_DEBIT_CURRENCY: get(fm, 'FUND_CURRENCY') } });

// ---- a holding

usualSummary(moneyMarketDetails.container, moneyMarketDetails.form!, {
  SUBSCRIBE: frameworkText('LBL_BUY_MORE', 'Buy more'),
  REDEEM: frameworkText('LBL_SELL', 'Sell'),
});
defineForm({
  formId: moneyMarketDetails.form!,
  numbers: ['UNITS'],
  buttons: {
    [moneyMarketDetails.container]: {
      SUBSCRIBE: [
        (fm) => {
          const row = opened(fm).TXN_DTLS;
          VYRFORMCONTAINER.closeForm(fm);
          return openForm(
            {
              ...purchase,
              title: () => text('FUND_EXISTING_SUBSCRIPTION', 'investment'),
              extra: { openedFrom: 'Portfolio', recordData: row },
              fill: same(...ofPurchase),
            },
            row,
          );
        },
      ],
      REDEEM: [
        (fm) => {
          const row = opened(fm).TXN_DTLS;
          VYRFORMCONTAINER.closeForm(fm);
          return openForm({ ...withdrawal, extra: { mode: 'edit', REDEEM_DTLS: row }, fill: same(...ofWithdrawal) }, row);
        },
      ],
    },
  },
});

// ---- buying

const byAmount: Way = {
  radio: 'INVST_AMOUNT_RADIO',
  on: 'IA',
  field: 'INVST_AMOUNT_TXT',
  wrong: (fm, value) =>
    isNothing(value)
      ? 'LBL_ZERO_AMNT_ERROR'
      : isAbove(get(fm, 'MIN_SUBSCRIPTION') || '0', value) || isAbove(value, get(fm, 'MAX_SUBSCRIPTION'))
        ? 'LBL_MIN_MAX_SUBSCR_ERROR'
        : undefined,
};
const byUnits: Way = {
  radio: 'INVST_UNITS_RADIO',
  on: 'IU',
  field: 'INVST_UNITS_TXT',
  wrong: (fm, value) =>
    !isNumber(value) || isNothing(value)
      ? 'LBL_ZERO_UNITS_ERROR'
      : isAbove(get(fm, 'MIN_SUBSCRIPTION') || '0', worthOf(fm, value))
        ? 'LBL_MIN_MAX_SUBSCR_ERROR'
        : undefined,
};
const bought = oneWay([byUnits, byAmount], byAmount);

const [PAYER, SETTLES, SAME] = ['INPUT_DEBIT_ORG_ACC_NO', 'INPUT_SETTL_ACC_NO', 'DEFAULT_TO_DEBIT'];
const payer: Fill = {
  [PAYER]: 'ORG_ACC_NO',
  INPUT_DEBIT_ACC_NO: 'PORTAL_ACC_ID',
  DEBIT_ACC_NAME: 'NAME',
  DEBIT_ACC_ALIAS_NAME: 'ALIAS_NAME',
  DEBIT_ACC_TYPE: 'ACC_TYPE',
  DEBIT_BRANCH: 'BRANCH_NAME',
  DEBIT_CCY: 'CCY_CODE',
  DEBIT_HOST_ID: 'HOST_ACC_ID',
  AVAIL_CREDIT: 'CREDIT_LIMIT',
  AVAIL_BAL: 'INPUT_AVAILABLE_BAL',
  BAL_AS_OF: 'STATUS_AS_OF',
};
const settles: Fill = {
  [SETTLES]: 'ORG_ACC_NO',
  SETTL_PORTAL_ACC_ID: 'PORTAL_ACC_ID',
  SETTL_ACC_NAME: 'NAME',
  SETTL_ACC_ALIAS_NAME: 'ALIAS_NAME',
  SETTL_ACC_TYPE: 'ACC_TYPE',
  SETTL_BRANCH: 'BRANCH_NAME',
  SETTL_CCY: 'CCY_CODE',
  SETTL_HOST_ID: 'HOST_ACC_ID',
};
const fromPayer: Fill = {
  [SETTLES]: PAYER,
  SETTL_PORTAL_ACC_ID: 'INPUT_DEBIT_ACC_NO',
  SETTL_BRANCH: 'DEBIT_BRANCH',
  SETTL_CCY: 'DEBIT_CCY',
  SETTL_ACC_NAME: 'DEBIT_ACC_NAME',
  SETTL_ACC_ALIAS_NAME: 'DEBIT_ACC_ALIAS_NAME',
  SETTL_ACC_TYPE: 'DEBIT_ACC_TYPE',
  SETTL_HOST_ID: 'DEBIT_HOST_ID',
};
const isSame = (fm: FormManager): boolean => get(fm, SAME) === 'D';
/** As long as the box is ticked, the money is paid out to the account that pays. */
const follow = (fm: FormManager): void => (isSame(fm) ? change(fm, { set: pick(fm.getModelData(), fromPayer) }) : undefined);

/** The first choices: one account for both, and dividends buy more units. */
const agreed = { [SAME]: 'D', DIVIDEND_OPTION: 'DR' };

/** Works out what leaves the account, in its own currency, so that the user sees it before they sign. */
const pay: Rule = (fm) => {
  if (isViewMode(fm)) return undefined;
  const [amount, units] = [get(fm, 'INVST_AMOUNT_TXT'), get(fm, 'INVST_UNITS_TXT')];
  return amountLeaving(fm, amount || (isNumber(units) ? worthOf(fm, units) : ''), get(fm, 'FUND_CURRENCY'), get(fm, 'DEBIT_CCY'));
};

const codesFrom: Record<string, string> = { MMFSearch: 'INVSACOP', Portfolio: 'SUBSCR' };
const listed = (fm: FormManager) => ({
  PRODUCT_NAME: 'INVST',
  INPUT_PRODUCT: 'INVST',
  INPUT_SUB_PRODUCT: 'MMF',
  INPUT_FUNCTION_CODE: codesFrom[opened(fm).openedFrom] ?? purchase.codes.function,
});

/** A summary only shows the way that was chosen for the order. */
const shownWith = (ways: Record<string, string>) =>
  Object.fromEntries(Object.entries(ways).map(([box, field]) => [box, (fm: FormManager) => isEntered(fm) || !isZero(get(fm, field))]));

defineForm({
  formId: purchase.form,
  numbers: ['INVST_UNITS_TXT'],
  shown: {
    ...whileSo(
      (fm) => !isSame(fm) && get(fm, PAYER),
      SETTLES,
      'SETTL_BRANCH',
      'SETTL_CCY',
      'SETTL_ACC_NAME',
      'SETTL_ACC_ALIAS_NAME',
      'SETTL_ACC_TYPE',
    ),
    ...shownWith({ SUBSR_TYPE_COMP1: 'INVST_UNITS_TXT', SUBSR_TYPE_COMP2: 'INVST_AMOUNT_TXT' }),
    ...whileSo((fm) => get(fm, 'DIVIDEND_OPTION'), 'DIVIDEND_OPTION_FLDSET', 'DIVIDEND_OPTION'),
    TRMSCONDITIONS_CHECKBOX: isEntered,
    INVST_UNITS_RADIO: isEntered,
    INVST_AMOUNT_RADIO: isEntered,
    AVAIL_BAL: isEntered,
    INPUT_DEBIT_AMOUNT: (fm) => get(fm, 'INPUT_DEBIT_AMOUNT'),
    // A first purchase has no folio yet.
    FOLIO_ID: (fm) => get(fm, 'FOLIO_ID'),
  },
  enabled: bought.enabled,
  // The bank reads this account even if it is the one that pays.
  carried: Object.keys(settles),
  on: join(
    savedTransaction,
    bought.on,
    lookup(PAYER, { params: listed, fill: payer }),
    lookup(SETTLES, { params: listed, fill: settles }),
    {
      vyrafterinitialized: { form: (fm) => (isNew(fm) ? change(fm, { set: agreed }) : undefined) },
      vyrafterselect: {
        [PAYER]: [follow, pay],
        [SETTLES]: (fm) => (get(fm, SETTLES) === get(fm, PAYER) ? change(fm, { set: { [SAME]: 'D' } }) : undefined),
      },
      vyrclearlookup: { [PAYER]: pay },
      vyrchange: {
        ...Object.fromEntries(
          ['INVST_AMOUNT_RADIO', 'INVST_AMOUNT_TXT', 'INVST_UNITS_RADIO', 'INVST_UNITS_TXT'].map((field) => [field, pay]),
        ),
        [SAME]: (fm) => (isSame(fm) ? follow(fm) : change(fm, { empty: Object.keys(settles), unmark: [SETTLES] })),
      },
    },
  ),
  buttons: {
    [purchase.container]: {
      SUBMIT: [bought.check, pay as Step, send],
      CLEAR: [clear({ ...bought.begin, set: { ...bought.begin.set, ...agreed } }), pay as Step],
    },
  },
});

// ---- selling

/** The limit is what the units are worth at the moment, not what was paid for them. */
const sold = oneWay([
  {
    radio: 'REDEEM_UNITS_RADIO',
    on: 'Y',
    field: 'REDEEM_UNITS_TXT',
    wrong: (fm, value) =>
      !isNumber(value) || isNothing(value)
        ? 'ERR_REDEEM_UNIT_ZERO_CHK'
        : isAbove(value, get(fm, 'UNITS'))
          ? 'ERR_REDEEM_UNITS_TXT_RANGE'
          : undefined,
  },
  {
    radio: 'REDEEM_PERCENTAGE_RADIO',
    on: 'Y',
    field: 'REDEEM_PERCENTAGE_TXT',
    wrong: (_fm, value) => (isNumber(value) && Number(value) >= 1 && Number(value) <= 100 ? undefined : 'ERR_REDEEM_PERCENTAGE_TXT_RANGE'),
  },
  {
    radio: 'REDEEM_AMOUNT_RADIO',
    on: 'Y',
    field: 'REDEEM_AMOUNT_TXT',
    wrong: (fm, value) =>
      isNothing(value)
        ? 'ERR_REDEEM_AMOUNT_ZERO_CHK'
        : isAbove(value, get(fm, 'MAX_REDEMPTION')) ||
            isAbove(get(fm, 'MIN_REDEMPTION') || '0', value) ||
            isAbove(value, worthOf(fm, get(fm, 'UNITS')))
          ? 'ERR_REDEEM_AMOUNT_TXT_RANGE'
          : undefined,
  },
]);
/** A share of the units, with no more places than the holding has. The rest stays. */
const shareOf = (units: string, percent: string): string =>
  withoutCommas(usFormatter(times(times(units, percent), '0.01'), units.split('.')[1]?.length ?? 0));
const soldFor = (fm: FormManager): string => {
  const [amount, share, units] = ['REDEEM_AMOUNT_TXT', 'REDEEM_PERCENTAGE_TXT', 'REDEEM_UNITS_TXT'].map((field) => get(fm, field));
  return amount || worthOf(fm, units || shareOf(get(fm, 'UNITS'), share));
};

defineForm({
  formId: withdrawal.form,
  numbers: ['UNITS', 'REDEEM_UNITS_TXT', 'REDEEM_PERCENTAGE_TXT'],
  shown: {
    ...shownWith({
      REDEEM_TYPE_COMP1: 'REDEEM_UNITS_TXT',
      REDEEM_TYPE_COMP2: 'REDEEM_PERCENTAGE_TXT',
      REDEEM_TYPE_COMP3: 'REDEEM_AMOUNT_TXT',
    }),
    ...whileSo(isEntered, 'ACCEPTANCE_BOX', 'REDEEM_UNITS_RADIO', 'REDEEM_PERCENTAGE_RADIO', 'REDEEM_AMOUNT_RADIO'),
    REMARKS: (fm) => isEntered(fm) || get(fm, 'REMARKS'),
    // For an order in units or a share, the summary shows what they are worth.
    INPUT_DEBIT_AMOUNT: (fm) => isViewMode(fm) && isZero(get(fm, 'REDEEM_AMOUNT_TXT')) && get(fm, 'INPUT_DEBIT_AMOUNT'),
    ...arriving.shown,
  },
  enabled: sold.enabled,
  carried: ['INPUT_DEBIT_AMOUNT', ...arriving.carried],
  on: join(
    savedTransaction,
    sold.on,
    lookup('SETTLEMENT_ACC_NO', {
      fill: {
        SETTLEMENT_ACC_NO: 'ORG_ACC_NO',
        SETTLEMENT_BRANCH: 'BRANCH_NAME',
        SETTLEMENT_CURRENCY: 'CCY_CODE',
        SETTLEMENT_ACC_NAME: 'CUST_NAME',
        SETTLEMENT_ACC_ALIAS_NAME: 'ALIAS_NAME',
        SETTLEMENT_ACC_TYPE: 'ACC_TYPE',
        SETTLEMENT_ACC_PORTAL_ID: 'PORTAL_ACC_ID',
        SETTL_HOST_ID: 'HOST_ACC_ID',
      },
    }),
  ),
  buttons: {
    [withdrawal.container]: {
      SUBMIT: [sold.check, asMoney(soldFor), (fm) => amountArriving(fm, get(fm, 'SETTLEMENT_CURRENCY')), send],
      CLEAR: [clear(sold.begin)],
    },
  },
});
