// Pays several beneficiaries from one account in one transaction: the user ticks them and types what each gets.
import { frameworkText } from '../../../framework/core/bundles';
import { fillPlaceholders } from '../../../framework/forms/fill-placeholders';
import { getBankCurrency, getDecimalPlaces, readAmount } from '../../../framework/forms/formats';
import { chosenAccount } from '../../shell/account';
import { askRows, codeParams, refuse, text, told } from '../../shell/ask';
import { get, isOn, isViewMode } from '../../shell/fields';
import { change, defineForm, join, type Row, type Rule, type Step } from '../../shell/form';
import { drawRows, type RowColumn } from '../../shell/rows';
import { firstValues, isPreconfirm } from '../../shell/saved';
import { needs, required, send } from '../../shell/steps';
import { formatAmt, isTooFine, plainAmount } from '../core/amounts/texts';
import { askSchedule } from '../core/schedule/asked';
import { isZero } from '../core/fields';
import { dayOf } from '../core/schedule/days';
import { renewDays } from '../core/schedule/value-date';
import { templateForm } from '../core/templates/form';
import { payerOfSeveral, severalAbroad, severalAtHome } from '../forms';
import type { FormManager } from '../../../framework/forms/manager';

/** A beneficiary, with the amount that the user has typed. */
export interface Payee {
  ACCOUNT_NAME: string;
  ACCOUNT_NO: string;
  TRAN_AMT?: string;
}
interface Listed {
  payees: Payee[];
  chosen: Set<Payee>;
  /** In which the amounts are typed. */
  currency?: string;
}
const lists = new WeakMap<FormManager, Listed>();
export const listOf = (fm: FormManager): Listed => lists.get(fm) ?? { payees: [], chosen: new Set() };

const { codes } = severalAtHome;
/** Before there is an account, the bank's own stands beside the total. */
const currencyOf = (fm: FormManager): string => get(fm, 'INPUT_DEBIT_CURRENCY') || getBankCurrency();
const saved = (fm: FormManager): Payee[] => fm.model.getValue<Payee[]>('BENE_BATCH') ?? [];

/** In the currency's own places, so that no cent is lost on the way. */
export function totalOf(payees: readonly Payee[], currency: string): string {
  const places = Number(getDecimalPlaces(currency));
  const units = payees.reduce((sum, { TRAN_AMT }) => sum + BigInt(plainAmount(TRAN_AMT || '0', currency).replace('.', '')), 0n);
  const digits = String(units).padStart(places + 1, '0');
  return places ? `${digits.slice(0, -places)}.${digits.slice(-places)}` : digits;
}

/** The company's beneficiaries. Those of a payment that is looked at again are ticked, with what they get. */
const load: Rule = async (fm) => {
  const batch = saved(fm);
  if (isViewMode(fm) || isPreconfirm(fm)) {
    lists.set(fm, { payees: batch, chosen: new Set() });
    return void draw(fm);
  }
  const known = (await askRows(codes, 'GET_ACH_BENES', { KIND: get(fm, 'INPUT_SUB_PRODUCT') })) as Payee[];
  // One account may be registered under two names, and one that was paid may not be registered any more: neither changes who is paid.
  const others = known.filter(
    (payee) => !batch.some(({ ACCOUNT_NO, ACCOUNT_NAME }) => ACCOUNT_NO === payee.ACCOUNT_NO && ACCOUNT_NAME === payee.ACCOUNT_NAME),
  );
  const chosen = batch.map((payee) => ({ ...payee }));
  lists.set(fm, { payees: [...chosen, ...others], chosen: new Set(chosen), currency: currencyOf(fm) });
  draw(fm);
};

const places = new WeakMap<FormManager, HTMLElement>();
/** What was typed as no amount can be: it stays in its cell, to be mended. */
const misread = new WeakMap<Row, string>();
function draw(fm: FormManager): HTMLElement | undefined {
  const place = places.get(fm);
  const { payees, chosen } = listOf(fm);
  const isRead = isViewMode(fm) || isPreconfirm(fm);
  const showTotal = () => change(fm, { set: { INPUT_DEBIT_AMOUNT: totalOf([...chosen], currencyOf(fm)) } });
  const amount: RowColumn = {
    id: 'TRAN_AMT',
    label: text('LBL_TRAN_AMT'),
    isNumeric: true,
    text: (row) => misread.get(row) ?? (row.TRAN_AMT ? formatAmt(row.TRAN_AMT, currencyOf(fm)) : ''),
    ...(!isRead && {
      problem: (row) =>
        misread.has(row) ? fillPlaceholders(frameworkText('ERR_INVALID_AMOUNT'), formatAmt('1234', currencyOf(fm))) : undefined,
      edit: (row, typed) => {
        const read = typed.trim() && readAmount(typed);
        const plain = read && isTooFine(read, currencyOf(fm)) ? undefined : read;
        row.TRAN_AMT = plain && plainAmount(plain, currencyOf(fm));
        // Whoever gets an amount is meant to be paid: one that can't be read holds the form back, and no earlier one goes in its place.
        if (plain !== '') chosen.add(row as Payee);
        if (plain === undefined) misread.set(row, typed);
        else misread.delete(row);
        showTotal();
      },
    }),
  };
  const columns = [{ id: 'ACCOUNT_NAME', label: text('LBL_ACCOUNT_NAME') }, { id: 'ACCOUNT_NO', label: text('LBL_ACCOUNT_NO') }, amount];
  place?.replaceChildren(
    drawRows({ columns, rows: payees, none: text('LBL_NO_BENES'), ...(!isRead && { ticks: { chosen, changed: showTotal } }) }).element,
  );
  return place;
}
const drawn = (fm: FormManager): HTMLElement | undefined => {
  if (places.has(fm)) return places.get(fm);
  places.set(fm, document.createElement('div'));
  return draw(fm);
};

// ---- a payment that is repeated

const dates = { first: 'INIT_DATE', frequency: 'EXEC_FRQ', last: 'LAST_DATE', payments: 'NO_PAY' };
const end = [dates.last, dates.payments];
const isReversed = (fm: FormManager): boolean => {
  const [first, last] = [dates.first, dates.last].map((field) => dayOf(get(fm, field)));
  return Boolean(first && last && last < first);
};
const firstDate: Rule = (fm) => {
  if (!isReversed(fm)) return change(fm, { empty: end, unmark: end });
  change(fm, { empty: [dates.first] });
  refuse('SI_PAYMNT_ERROR_2');
};
const countPayments = askSchedule(codes, 'payments', dates);
const showLast = askSchedule(codes, 'last', dates);
const lastDate: Rule = async (fm) => {
  if (!isReversed(fm)) {
    await countPayments(fm);
    // Between two payments nobody is paid: everybody reads the day on which the last one leaves.
    return showLast(fm);
  }
  change(fm, { empty: [dates.last] });
  refuse('SI_PAYMNT_ERROR_1');
};
const isRepeated = (fm: FormManager): boolean => isOn(fm, 'SI');
/** What is made again of a payment that was changed to every second month pays every month, as this form says: it ends on another day. */
const renewEnd: Rule = (fm) => {
  if (isViewMode(fm) || !(Number(get(fm, 'FREQ_UNIT')) > 1)) return;
  change(fm, { empty: ['FREQ_UNIT'] });
  return showLast(fm);
};

// ---- buttons

/** Another account may count in another currency, in which nobody has said yet what each gets. */
function recount(fm: FormManager): void {
  const [list, currency] = [listOf(fm), currencyOf(fm)];
  const isMeant = (amount: string): boolean => (!list.currency || list.currency === currency) && !isTooFine(amount, currency);
  for (const payee of list.payees)
    if (payee.TRAN_AMT) payee.TRAN_AMT = isMeant(payee.TRAN_AMT) ? plainAmount(payee.TRAN_AMT, currency) : '';
  list.currency = currency;
  change(fm, { set: { INPUT_DEBIT_AMOUNT: totalOf([...list.chosen], currency) } });
  draw(fm);
}

/** What is ticked is what is sent, with the sum of its amounts. */
const collect: Step = (fm) => {
  const { payees, chosen } = listOf(fm);
  const batch = payees.filter((payee) => chosen.has(payee));
  change(fm, {
    set: {
      NOTE_ENTRY: ['', 'NO'].includes(get(fm, 'NOTE_ENTRY')) ? 'NO' : 'YES',
      BENE_BATCH: batch,
      INPUT_DEBIT_AMOUNT: totalOf(batch, currencyOf(fm)),
      // The form shows no other day: one that was meant for a schedule, or is kept from then, leaves with it.
      INPUT_VALUE_DATE: get(fm, isRepeated(fm) ? dates.first : 'CURRENT_BUSINESS_DATE'),
    },
  });
};
const say = (message: string): false => {
  void told({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message });
  return false;
};
const everyoneGetsSomething: Step = (fm) => {
  const batch = saved(fm);
  const without = batch.find(({ TRAN_AMT = '' }) => isZero(TRAN_AMT));
  if (without) return say(`${text('Please Enter the Transfer Amount for ')}${without.ACCOUNT_NAME}`);
  return batch.length ? undefined : say(text('Please select atleast one Beneficiary'));
};

const buttonsOf = ({ codes: { subProduct, function: functionCode } }: typeof severalAtHome) => ({
  SUBMIT: [collect, everyoneGetsSomething, send],
  SAVE_AS_DRAFT: [collect, needs('DEBIT_ACC_DRAFT_ERROR', 'DEBIT_ACC_NO'), send],
  SAVE_TEMP: [
    collect,
    { set: { INPUT_PRODUCT: 'PAYMNT', INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE: functionCode, PAGE_CODE_TYPE: 'DOM_ACH' } },
    required({ DEBIT_ACC_NO: 'ERR_INPUT_DEBIT_ORG_ACC_NO' }),
    templateForm,
  ],
});

/** The form belongs to two kinds of transfers: whoever opens it says to which. */
function begin({ model: { md } }: FormManager): void {
  md.SI ||= 'N';
  if (md.PAYMENT_MODE === severalAbroad.codes.subProduct) Object.assign(md, codeParams(severalAbroad.codes));
}

defineForm({
  formId: severalAtHome.form,
  shown: Object.fromEntries(Object.values(dates).map((field) => [field, isRepeated])),
  on: join(
    firstValues(codes),
    chosenAccount(payerOfSeveral, {
      params: () => ({ INPUT_FUNCTION_CODE: codes.function, INPUT_SUB_PRODUCT: codes.subProduct }),
      fill: { INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE' },
    }),
    {
      vyrpreinitialize: { form: begin },
      vyrpostmodelload: { form: renewDays },
      // Whether it is new, stored, back from its summary or only read.
      vyrafterinitialized: { form: [load, renewEnd] },
      vyrexternalplugin: { BENE_BATCH: drawn },
      vyrafterselect: { DEBIT_ACC_NO: (fm: FormManager) => recount(fm), [dates.first]: firstDate, [dates.last]: lastDate },
      vyrchange: { [dates.frequency]: { empty: end, unmark: end }, [dates.payments]: showLast },
    },
  ),
  buttons: { [severalAtHome.container]: buttonsOf(severalAtHome), [severalAbroad.container]: buttonsOf(severalAbroad) },
});
