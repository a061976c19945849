// Deals that settle a payment between two currencies: one in each row, and none in two.
import { ask, type Codes } from '../../shell/ask';
import { change, type Row } from '../../shell/form';
import { get, valuesOf } from './fields';
import type { FormManager } from '../../../framework/forms/manager';

const ROWS = 'CONTRACT_DTLS_MULTIFORM';
const inRow = ['CONTRACT_RATE', 'CONTRACT_REF'];
const section = ['CONTRACT_DTLS_FLDST', ROWS, ...inRow, 'CONTRACT_ADD'];

const rowCount = (fm: FormManager): number => fm.getNumberOfSubForms(ROWS) ?? 0;
const rowsOf = (fm: FormManager): number[] => Array.from({ length: rowCount(fm) }, (_, row) => row);
const deals = (fm: FormManager): string[] => fm.model.getValue<string[]>('DEALREF') ?? [];
const chosenIn = (fm: FormManager, row: number): string => fm.model.getValue<Row>(ROWS)?.CONTRACT_REF?.[row] ?? '';

/** Only values: the fields keep their state. */
function emptyRows(fm: FormManager, rows = rowsOf(fm)): void {
  for (const row of rows) fm.clearValues(inRow, false, row, ROWS);
}

const rates = new WeakMap<FormManager, Map<string, string>>();

/** Fetches the deals for the account and the two currencies. */
export async function getContractDetails(fm: FormManager): Promise<void> {
  const codes: Codes = { product: 'PAYMNT', subProduct: 'CNTRCT', function: 'VSBLTY', page: 'CONTRACT_DTLS' };
  const fields = ['INPUT_DEBIT_ACC_NO', 'INPUT_DEBIT_CCY', 'INPUT_CREDIT_CCY', 'INPUT_VALUE_DATE'];
  const { CONTRACTS = [], CONTRACT_MULTIFORM_COUNT } = await ask<{
    CONTRACTS?: { DEAL_REF: string; DEAL_RATE: string }[];
    CONTRACT_MULTIFORM_COUNT?: string;
  }>(codes, 'GET_CONTRACT_RATES', valuesOf(fm, fields));
  rates.set(fm, new Map(CONTRACTS.map(({ DEAL_REF, DEAL_RATE }) => [DEAL_REF, DEAL_RATE])));
  fm.model.md.DEALREF = CONTRACTS.map(({ DEAL_REF }) => DEAL_REF);
  fm.model.md.CONTRACT_MULTIFORM_COUNT = CONTRACT_MULTIFORM_COUNT ?? String(CONTRACTS.length);
  change(fm, { [CONTRACTS.length ? 'show' : 'hide']: ['CONTRACT_APPLICABLE'] });
  loadContractRefCombo(fm, true);
}

/** Offers each row the deals that no row has, and its own. Without `reload` only the last row is new. */
export function loadContractRefCombo(fm: FormManager, reload = false): void {
  const rows = rowsOf(fm);
  const taken = rows.map((row) => chosenIn(fm, row));
  const free = deals(fm).filter((deal) => !taken.includes(deal));
  const offer = (row: number, choices: string[]) => fm.updateComboRawStore('CONTRACT_REF', choices, choices, row, ROWS);
  if (!reload) return rows.length ? offer(rows.length - 1, free) : undefined;
  for (const row of rows) {
    offer(row, taken[row] ? [...free, taken[row]] : free);
    if (taken[row]) fm.model.setValue('CONTRACT_REF', taken[row], true, row, ROWS);
  }
}

/** Empties and hides the section. */
export function clearContracts(fm: FormManager): void {
  emptyRows(fm);
  change(fm, { reset: ['CONTRACT_APPLICABLE'], hide: ['CONTRACT_APPLICABLE', ...section] });
}

/** Deals count for single payments between two currencies. */
export function offerContracts(fm: FormManager): void | Promise<void> {
  const [debit, credit] = [get(fm, 'INPUT_DEBIT_CCY'), get(fm, 'INPUT_CREDIT_CCY')];
  // Not every bank settles a payment by deals.
  if (!debit || !credit || !fm.findField('CONTRACT_APPLICABLE')) return;
  if (debit === credit || get(fm, 'SI_OPTION') !== 'N') return clearContracts(fm);
  change(fm, { reset: ['CONTRACT_APPLICABLE'], hide: section });
  return getContractDetails(fm);
}
