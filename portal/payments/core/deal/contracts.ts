// Several deals for one payment between two currencies. The bank first converts at the rates of the deals, in the order of the rows and as far as
// each of them reaches, and the rest at its own rate.
import { asList } from '../../../../framework/core/lists';
import { fillPlaceholders } from '../../../../framework/forms/fill-placeholders';
import { answers, answerTo, ifAnswered } from '../../../shell/answers';
import { ask, refuse, text, told } from '../../../shell/ask';
import { change, type Row, type Rule, type Rules, type Sent, type Step } from '../../../shell/form';
import { currenciesOf } from '../amounts/conversion';
import { contractsIn, convertTyped } from '../amounts/rate';
import { get, isOn, isViewMode } from '../../../shell/fields';
import { crosses } from './booked-rate';
import type { FormManager } from '../../../../framework/forms/manager';
import type { States } from '../../../shell/shown';

const CHOICE = 'CONTRACT_APPLICABLE';
const ROWS = 'CONTRACT_DTLS_MULTIFORM';
const ADD = 'CONTRACT_ADD';
const GONE = 'This booked rate has ended or is used up: {0}. The amounts are worked out without it.';

interface Contracts {
  CONTRACTS?: { DEAL_REF: string; DEAL_RATE: string }[];
  /** How many deals a payment may use. */
  CONTRACT_MULTIFORM_COUNT?: string;
}
/** Asks for the company's deals for an account and two currencies. A single one may come without a list around it. */
export async function askContracts(payment: Row): Promise<Contracts> {
  const codes = { product: 'PAYMNT', subProduct: 'CNTRCT', function: 'VSBLTY', page: 'CONTRACT_DTLS' };
  const reply = await ask<Contracts>(codes, 'GET_CONTRACT_RATES', payment);
  return { ...reply, CONTRACTS: asList(reply.CONTRACTS) };
}

const rates = new WeakMap<FormManager, Map<string, string>>();
const offered = (fm: FormManager): string[] => fm.model.getValue('DEALREF') || [];
/** The chosen deal of each row, or an empty text. The first row is always there. */
const chosen = (fm: FormManager): string[] => Array.from(fm.model.getValue<Row>(ROWS)?.CONTRACT_REF ?? [''], (deal) => String(deal ?? ''));

const mayUse = (fm: FormManager): boolean => crosses(fm) && get(fm, 'SI_OPTION') === 'N';
const isUsed = (fm: FormManager): boolean => mayUse(fm) && isOn(fm, CHOICE);
const mayAdd = (fm: FormManager): boolean =>
  chosen(fm).length < Math.min(offered(fm).length, Number(get(fm, 'CONTRACT_MULTIFORM_COUNT') || Infinity));

/** Offers each row its own deal and those that no row has yet. */
function offerRest(fm: FormManager): void {
  const rest = offered(fm).filter((deal) => !chosen(fm).includes(deal));
  chosen(fm).forEach((own, row) => {
    const choices = own ? [...rest, own] : rest;
    fm.updateComboRawStore('CONTRACT_REF', choices, choices, row, ROWS);
  });
}

function choose(fm: FormManager, deal: string, row: number): void {
  change(fm, { set: { CONTRACT_REF: deal, CONTRACT_RATE: rates.get(fm)?.get(deal) ?? '' } }, row, ROWS);
}

async function offer(fm: FormManager): Promise<void> {
  if (isViewMode(fm) || !fm.findField(CHOICE)) return;
  await answers(fm);
  if (!mayUse(fm)) return;
  // The deals of a saved payment show even if the bank doesn't answer.
  offerRest(fm);
  const about = (): Row => {
    const [DEBIT_CCY, PAYMENT_CCY] = currenciesOf(fm);
    const [DEBIT_ACC, INPUT_VALUE_DATE] = [get(fm, 'INPUT_DEBIT_ORG_ACC_NO'), get(fm, 'INPUT_VALUE_DATE')];
    return { DEBIT_ACC, DEBIT_CCY, PAYMENT_CCY, INPUT_VALUE_DATE, INPUT_REFERENCE_NO: get(fm, 'INPUT_REFERENCE_NO') };
  };
  const amounts = { PAYMENT_AMOUNT: get(fm, 'INPUT_CREDIT_AMOUNT'), DEBIT_AMOUNT: get(fm, 'INPUT_DEBIT_AMOUNT') };
  const reply = await ifAnswered(answerTo(fm, about, () => askContracts({ ...about(), ...amounts })));
  if (!reply) return;
  const { CONTRACTS = [], CONTRACT_MULTIFORM_COUNT = '' } = reply;
  rates.set(fm, new Map(CONTRACTS.map(({ DEAL_REF, DEAL_RATE }) => [DEAL_REF, DEAL_RATE])));
  change(fm, { set: { DEALREF: CONTRACTS.map(({ DEAL_REF }) => DEAL_REF), CONTRACT_MULTIFORM_COUNT } });
  // A saved payment may have a deal that has ended or is used up.
  const before = chosen(fm);
  before.forEach((deal, row) => choose(fm, offered(fm).includes(deal) ? deal : '', row));
  offerRest(fm);
  const gone = before.filter((deal) => deal && !chosen(fm).includes(deal));
  if (!gone.length) return;
  await convertTyped(fm);
  const message = fillPlaceholders(text(GONE), gone.join(', '));
  void told({ title: text('LBL_MESSAGE'), message });
}

/** Removes all deals, and the amounts that were converted at their rates. */
function drop(fm: FormManager): void | Promise<void> {
  const hadSome = chosen(fm).some(Boolean);
  for (let row = chosen(fm).length - 1; row > 0; row--) fm.removeAt(row, ROWS);
  choose(fm, '', 0);
  offerRest(fm);
  if (hadSome) return convertTyped(fm);
}
const switched: Rule = (fm) => Promise.all([drop(fm), isOn(fm, CHOICE) && offer(fm)]);
/** Another account, currency or day has other deals, which are loaded. */
const anew: Rule = (fm) => {
  if (!fm.findField(CHOICE)) return;
  change(fm, { reset: [CHOICE], empty: ['DEALREF'] });
  return Promise.all([drop(fm), offer(fm)]);
};

const dealChosen: Rule = (fm, deal: string, [row = 0]) => {
  choose(fm, deal, row);
  offerRest(fm);
  return convertTyped(fm);
};
const add: Rule = (fm) => {
  const row = chosen(fm).length;
  if (!chosen(fm)[row - 1]) return void refuse('LBL_ERR_RECORD_SELECT');
  if (!mayAdd(fm)) return void refuse('LBL_ERR_MAX_LIMIT');
  fm.addNext(ROWS);
  choose(fm, '', row);
  offerRest(fm);
};

/** The bank also saves the chosen deals under this name. If it stayed, a payment whose deals are removed would still have their rates. */
const onlyInRows: Rule = (fm) => (contractsIn(fm.getModelData()) ? change(fm, { empty: ['DEAL_REF_NO'] }) : undefined);

/** Removes rows without a deal, so that the summary doesn't show them. */
export const dropUnused: Step = (fm) => {
  for (let row = chosen(fm).length - 1; row >= 0; row--) if (chosen(fm).length > 1 && !chosen(fm)[row]) fm.removeAt(row, ROWS);
};

/** For forms with a field for the payment's currency. Where the bank's form has no CONTRACT_APPLICABLE, nothing happens. */
export const contracts = (currency: string): { shown: States; enabled: States; sent: Sent; on: Rules } => ({
  shown: {
    [CHOICE]: (fm) => isUsed(fm) || (mayUse(fm) && !isViewMode(fm) && offered(fm).length),
    CONTRACT_DTLS_FLDST: isUsed,
    [ROWS]: isUsed,
    [ADD]: (fm) => isUsed(fm) && !isViewMode(fm),
  },
  enabled: { [ADD]: mayAdd },
  sent: { DEAL_REF_NO: (deal, data) => contractsIn(data) || deal, DEALREF: () => undefined },
  on: {
    vyrpostmodelload: { form: onlyInRows },
    vyrafterinitialized: { form: offer },
    vyrafterselect: { INPUT_DEBIT_ORG_ACC_NO: anew },
    vyrclearlookup: { INPUT_DEBIT_ORG_ACC_NO: anew },
    vyrchange: { [currency]: anew, INPUT_VALUE_DATE: anew, SI_OPTION: anew, [CHOICE]: switched, CONTRACT_REF: dealChosen },
    vyrclick: { [ADD]: add },
  },
});
