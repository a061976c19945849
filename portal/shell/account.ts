// An account in a form: the one whose row opened it, or one that the user chooses. Rows and lookups say the same under different names.
import { asList } from '../../framework/core/lists';
import { getBankCurrency } from '../../framework/forms/formats';
import { asRecord, fillFrom, type AccountFields } from './account-row';
import { get, isZero, valuesOf, withoutCommas } from './fields';
import { change, join, lookup, pick, take, type Fill, type Ids, type Row, type Rule, type Rules } from './form';
import { inOurNames, type OtherNames } from './names';
import { opened } from './saved';
import type { FormManager } from '../../framework/forms/manager';

interface Choice {
  /** What the list of accounts is asked with. */
  params?(fm: FormManager): Row;
  /** Further fields that the chosen account fills. */
  fill?: Fill;
  /** The field with an amount in the account's currency. */
  amount?: string;
  /** What else is done when the account is taken out again. */
  clear?: Rule;
  /** The form also opens from an account's row: the account then comes with the bank's first values. */
  orOpened?: boolean;
}

/** The bank's first values call some of it otherwise than the records of lookups do. */
const inRecords: OtherNames = {
  INPUT_ORG_ACC_NO: ['INPUT_DEBIT_ORG_ACC_NO'],
  ACCO_NAME: ['INPUT_DEBIT_ACC_NAME'],
  ALIAS_NAME: ['deb_alias_name'],
  ACC_TYPE: ['INPUT_DEBIT_ACC_TYPE', 'DEBIT_ACC_TYPE_DEBIT'],
  BANK_NAME: ['INPUT_DEBIT_BANK'],
  COUNTRY_CODE: ['REQ_COUNTRY_CODE'],
};
const ofAccount =
  /^(INPUT_DEBIT_(?!AMOUNT$)|DEBIT_A|deb_alias_name$|(OD_PORTAL|INPUT_ORG)_ACC_NO$|ALIAS_|ACCO_NAME$|ACC_TYPE|(INPUT_)?AVAIL(ABLE)?_BAL|CURR_AVAIL|INPUT_OVERDRAFT|BANK_NAME$|(REQ_)?COUNTRY_CODE$|UNIT_ID$|CIF_NO$)/;

/** The account whose row has opened the form. */
function rowOpened(fm: FormManager): Row {
  const row = asRecord(opened(fm));
  return row.OD_PORTAL_ACC_NO && row.INPUT_ORG_ACC_NO ? row : {};
}
/**
 * For `vyrpostmodelload`: takes an account that the form was opened for, as if the user had chosen it in `field`. The bank's first values say
 * more of it than that. The rest is emptied: it would stay when the user chooses another account.
 */
export const takeOpened =
  (field: string, fill: Fill) =>
  (fm: FormManager, reply: Row = {}): void => {
    // Some banks answer all forms as they do the windows: with the account in a list of its own. They need not repeat it.
    const account: Row = reply.INPUT_DEBIT_ACC_NO ? reply : (asList(reply.DEBIT_DETAILS)[0] ?? rowOpened(fm));
    // The list isn't part of what is sent: after another choice it would still name this account.
    delete fm.model.md.DEBIT_DETAILS;
    if (reply.DETAIL || !account.INPUT_DEBIT_ACC_NO) return;
    const known = pick(inOurNames(account, inRecords), fill);
    change(fm, { empty: Object.keys(account).filter((name) => ofAccount.test(name)) });
    take(fm, field, Object.fromEntries(Object.entries(known).map(([to, value]) => [to, value || (account[to] ?? '')])));
  };

/** The amounts and their currency when the user took an account out: if the next one has the same currency, they stay. */
const left = new WeakMap<FormManager, Record<string, { currency: string; typed: Record<string, string> }>>();
const numberIn = (amount = ''): number => Number(withoutCommas(amount));

/** Empties the amounts that were typed in another currency than `next`, which the account is about to have. */
export function emptyOtherCurrency(fm: FormManager, amounts: Ids, currency: string, next = ''): void {
  const earlier = left.get(fm)?.[currency];
  // While no account is chosen, the bank's own currency stands beside whatever is typed.
  const currencyOf = (amount: string): string => {
    const isLeft = earlier && numberIn(earlier.typed[amount]) === numberIn(get(fm, amount));
    return get(fm, currency) || (isLeft ? earlier.currency : getBankCurrency());
  };
  // A zero is the same in any currency.
  change(fm, { empty: amounts.filter((amount) => !isZero(get(fm, amount)) && !['', next].includes(currencyOf(amount))) });
}

/**
 * The same for an account that the user chooses. It stands before the rules that take the account; `currency` is the form's field for it, `column`
 * that of the chosen row.
 */
export function amountsOfAccount(field: string, amounts: Ids, currency = 'INPUT_DEBIT_CURRENCY', column = currency): Rules {
  /** An amount that is typed again, even with the same figure, is in the currency that now stands beside it. */
  const typedAnew =
    (amount: string): Rule =>
    (fm) =>
      void delete left.get(fm)?.[currency]?.typed[amount];
  return {
    vyrchange: Object.fromEntries(amounts.map((amount) => [amount, typedAnew(amount)])),
    vyrafterselect: { [field]: (fm, row: Row) => emptyOtherCurrency(fm, amounts, currency, row[column]) },
    vyrclearlookup: {
      [field]: (fm) => {
        if (get(fm, currency)) left.set(fm, { ...left.get(fm), [currency]: { currency: get(fm, currency), typed: valuesOf(fm, amounts) } });
      },
    },
  };
}

/** For a form's rules: the user chooses the account, with its balance, in the (first) field that shows it. */
export function chosenAccount(
  fields: AccountFields & { shown: string | readonly string[] },
  { params, fill, amount, clear, orOpened }: Choice = {},
): Rules {
  const [field] = [fields.shown].flat();
  const brought: Fill = { ...fillFrom(fields, 1), ...fill };
  return join(
    amount ? amountsOfAccount(field, [amount], asList(fields.currency)[0], 'INPUT_DEBIT_CURRENCY') : {},
    lookup(field, { params: (fm) => ({ BALANCE_REQUIRED: true, ...params?.(fm) }), fill: brought, clear }),
    orOpened ? { vyrpostmodelload: { form: takeOpened(field, brought) } } : {},
  );
}
