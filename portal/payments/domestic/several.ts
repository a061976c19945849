// Pays several beneficiaries from one account in one transaction: the user ticks them, and types an amount for each.
import { frameworkText } from '../../../framework/core/bundles';
import { asList } from '../../../framework/core/lists';
import { fillPlaceholders } from '../../../framework/forms/fill-placeholders';
import { getBankCurrency, getDecimalPlaces, readAmount } from '../../../framework/forms/formats';
import { chosenAccount } from '../../shell/account';
import { askRows, codeParams, refuse, text, told } from '../../shell/ask';
import { get, isOn, isViewMode, isZero } from '../../shell/fields';
import { change, defineForm, join, type Row, type Rule, type Step } from '../../shell/form';
import { drawRows, type RowColumn } from '../../shell/rows';
import { firstValues, isPreconfirm } from '../../shell/saved';
import { needs, required, send } from '../../shell/steps';
import { formatAmt, isTooFine, plainAmount } from '../core/amounts/texts';
import { askSchedule } from '../core/schedule/asked';
import { dayOf } from '../core/schedule/days';
import { renewDays } from '../core/schedule/value-date';
import { templateForm } from '../core/templates/form';
import { payerOfSeveral, severalAbroad, severalAtHome } from '../forms';
import { whileSo } from '../../shell/shown';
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
  /** The currency in which the amounts were typed. */
  currency?: string;
}
const lists = new WeakMap<FormManager, Listed>();
export const listOf = (fm: FormManager): Listed => lists.get(fm) ?? { payees: [], chosen: new Set() };

const { codes } = severalAtHome;
/** The currency of the total: until an account is chosen, that of the bank's country. */
const currencyOf = (fm: FormManager): string => get(fm, 'INPUT_DEBIT_CURRENCY') || getBankCurrency();
/** A single payee may come back without a list around them. */
const saved = (fm: FormManager): Payee[] => asList(fm.model.getValue<Payee | Payee[]>('BENE_BATCH'));

/** Adds up whole units of the currency's last place, so that no cent is lost. */
export function totalOf(payees: readonly Payee[], currency: string): string {
  const places = Number(getDecimalPlaces(currency));
  const units = payees.reduce((sum, { TRAN_AMT }) => sum + BigInt(plainAmount(TRAN_AMT || '0', currency).replace('.', '')), 0n);
  const digits = String(units).padStart(places + 1, '0');
  return places ? `${digits.slice(0, -places)}.${digits.slice(-places)}` : digits;
}

/** Loads the company's beneficiaries. In a payment that was sent or kept before, its payees are ticked, with their amounts. */
const load: Rule = async (fm) => {
  const batch = saved(fm);
  if (isViewMode(fm) || isPreconfirm(fm)) {
    lists.set(fm, { payees: batch, chosen: new Set() });
    return void draw(fm);
  }
  const known = (await askRows(codes, 'GET_ACH_BENES', { KIND: get(fm, 'INPUT_SUB_PRODUCT') })) as Payee[];
  // A payee is recognised by account and name: an account may be registered under
  // two names. Payees of this payment who are not registered stay in the list.
  const others = known.filter(
    (payee) => !batch.some(({ ACCOUNT_NO, ACCOUNT_NAME }) => ACCOUNT_NO === payee.ACCOUNT_NO && ACCOUNT_NAME === payee.ACCOUNT_NAME),
  );
  const chosen = batch.map((payee) => ({ ...payee }));
  lists.set(fm, { payees: [...chosen, ...others], chosen: new Set(chosen), currency: currencyOf(fm) });
  draw(fm);
};

const places = new WeakMap<FormManager, HTMLElement>();
/** Typed texts that are no amounts: they stay in their cells, to be corrected. */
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
        // Typing an amount ticks the payee. If it can't be read, the form can't be sent, so that no earlier amount goes out in its place.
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
    // The chosen day may lie between two payments: the form shows the day of the last payment.
    return showLast(fm);
  }
  change(fm, { empty: [dates.last] });
  refuse('SI_PAYMNT_ERROR_1');
};
const isRepeated = (fm: FormManager): boolean => isOn(fm, 'SI');
/** A payment every second month, made again in this form, becomes one for every month, and so ends on another day. */
const renewEnd: Rule = (fm) => {
  if (isViewMode(fm) || !(Number(get(fm, 'FREQ_UNIT')) > 1)) return;
  change(fm, { empty: ['FREQ_UNIT'] });
  return showLast(fm);
};

// ---- buttons

/** After another account was chosen: amounts that were typed in another currency are emptied. */
function recount(fm: FormManager): void {
  const [list, currency] = [listOf(fm), currencyOf(fm)];
  const isMeant = (amount: string): boolean => (!list.currency || list.currency === currency) && !isTooFine(amount, currency);
  for (const payee of list.payees)
    if (payee.TRAN_AMT) payee.TRAN_AMT = isMeant(payee.TRAN_AMT) ? plainAmount(payee.TRAN_AMT, currency) : '';
  list.currency = currency;
  change(fm, { set: { INPUT_DEBIT_AMOUNT: totalOf([...list.chosen], currency) } });
  draw(fm);
}

/** Puts the ticked payees into the form, with the sum of their amounts. */
const collect: Step = (fm) => {
  const { payees, chosen } = listOf(fm);
  const batch = payees.filter((payee) => chosen.has(payee));
  change(fm, {
    set: {
      NOTE_ENTRY: ['', 'NO'].includes(get(fm, 'NOTE_ENTRY')) ? 'NO' : 'YES',
      BENE_BATCH: batch,
      INPUT_DEBIT_AMOUNT: totalOf(batch, currencyOf(fm)),
      // The form has no other field for the day. One that was set for a schedule before must not be sent.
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
    (fm: FormManager) => change(fm, { set: { CDFLAG: get(fm, 'DEB_AMT_RADIO') === 'DEBAMT' ? 'D' : 'P' } }),
    required({ DEBIT_ACC_NO: 'ERR_INPUT_DEBIT_ORG_ACC_NO' }),
    templateForm,
  ],
});

/** This form is for transfers at home and abroad. Whoever opens it says which. */
function begin({ model: { md } }: FormManager): void {
  md.SI ||= 'N';
  if (md.PAYMENT_MODE === severalAbroad.codes.subProduct) Object.assign(md, codeParams(severalAbroad.codes));
}

defineForm({
  formId: severalAtHome.form,
  shown: whileSo(isRepeated, ...Object.values(dates)),
  on: join(
    firstValues(codes),
    chosenAccount(payerOfSeveral, {
      params: () => ({ INPUT_FUNCTION_CODE: codes.function, INPUT_SUB_PRODUCT: codes.subProduct }),
      fill: { INPUT_DEBIT_ACC_TYPE: 'ACC_TYPE' },
    }),
    {
      vyrpreinitialize: { form: begin },
      vyrpostmodelload: { form: renewDays },
      // In every mode: new, sent before, back from its summary or only read.
      vyrafterinitialized: { form: [load, renewEnd] },
      vyrexternalplugin: { BatchInfo: drawn },
      vyrafterselect: { DEBIT_ACC_NO: (fm: FormManager) => recount(fm), [dates.first]: firstDate, [dates.last]: lastDate },
      vyrchange: { [dates.frequency]: { empty: end, unmark: end }, [dates.payments]: showLast },
    },
  ),
  buttons: { [severalAtHome.container]: buttonsOf(severalAtHome), [severalAbroad.container]: buttonsOf(severalAbroad) },
});
