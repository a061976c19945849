// Windows that open at a desk in place of forms that the bank doesn't describe. They have requests of their own.
import { isOnPhone } from '../../../framework/core/binding';
import { VFLR } from '../../../framework/core/registries';
import { asRegistered } from '../core/payee/sent';
import type { Codes } from '../../shell/ask';
import type { Row } from '../../shell/form';
import type { Opening } from '../../shell/open';
import { identityOf, type TransactionForm } from '../../shell/transactions';

type Mode = 'VIEW' | 'EDIT';
interface Naming {
  id: string;
  /** The window opens in place of these forms, and has the codes of the first. */
  forms: readonly [TransactionForm, ...TransactionForm[]];
  /** Saved payments of these open in it, too. For a new one it asks too little. */
  listed?: readonly TransactionForm[];
  /** Key of the text that says that such a payment was deleted, if it isn't the usual one. */
  deleted?: string;
  /** How the request for a saved payment differs from the usual, if it does. */
  stored?: { PAGE_CODE_TYPE?: string; INPUT_ACTION?: string };
  modes?: Record<Mode, string>;
  /** Regular payments are neither made nor changed in this window. */
  isOnce?: true;
  /** Translates a payment from one of these forms, if that has other names for some values. */
  known?(payment: Row): Row;
}
export interface OwnWindow extends Naming {
  codes: Codes;
}
export const windows: OwnWindow[] = [];

/** Registers a window. Its file loads when it opens. */
export function ownWindow(naming: Naming, load: () => Promise<unknown>): OwnWindow {
  const window = { ...naming, codes: naming.forms[0].codes };
  windows.push(window);
  VFLR.registerFiles({ [window.id]: load });
  return window;
}
export const findWindow = (id: string): OwnWindow | undefined => windows.find((window) => window.id === id);

/** Forms that the bank has said it doesn't describe. */
const undescribed = new Set<string>();
/** Whether the bank describes this form. On phones there are no other forms. */
async function isDescribed(formId: string): Promise<boolean> {
  if (isOnPhone()) return true;
  const { VFR } = await import('../../../framework/forms/definitions');
  if (!undescribed.has(formId) && !(await VFR.isDescribed(formId))) undescribed.add(formId);
  return !undescribed.has(formId);
}

/** Replaces a form that the bank doesn't describe by its window. */
export async function asDescribed(opening: Opening): Promise<Opening> {
  const isListed = Boolean(opening.set?.Mode_Obj) || opening.mode === 'view';
  const own = windows.find(({ forms, listed = [] }) => [...forms, ...(isListed ? listed : [])].some(({ form }) => form === opening.form));
  if (!own || (await isDescribed(opening.form!))) return opening;
  // To be read or approved, it opens in the container for all transactions, with that one's buttons.
  const hasOwnBar = [...own.forms, ...(own.listed ?? [])].some(({ container }) => container === opening.container);
  // A new payment may begin with the values of an earlier one, or of a template.
  const set = { ...asKnown(own, opening.set ?? {}), ...(own.isOnce && { SI_OPTION: '' }) };
  return { ...opening, set, form: own.id, container: hasOwnBar ? own.id : opening.container, sets: [], exit: opening.exit ?? 'CANCEL' };
}

/** Whether a payment in a list opens in such a window. If the row names a form, the payment was made with that. */
export async function isInWindow({ FORM_ID, PRODUCT, SUB_PRODUCT, ACTION }: Row): Promise<boolean> {
  const isOf = ({ codes }: OwnWindow) => codes.product === PRODUCT && codes.subProduct === SUB_PRODUCT && codes.function === ACTION;
  const own = FORM_ID ? undefined : windows.find(isOf);
  return own !== undefined && !(await isDescribed(own.forms[0].form));
}

/** Banks also write dashes for nothing. In a field they would count as an answer, and be sent. */
const withoutDashes = (payment: Row): Row =>
  Object.fromEntries(Object.entries(payment).map(([field, value]) => [field, value === '--' ? '' : value]));

/** A saved payment as its window shows it, whatever it was made with. These windows have one field for all payees. */
export const asKnown = ({ known = (payment) => payment }: OwnWindow, payment: Row): Row => known(asRegistered(withoutDashes(payment)));

/** The request that loads a saved transaction: arguments for `ask` or `request`. */
export const storedIn = ({ codes, stored, modes }: OwnWindow, row: Row, mode: Mode): [Codes, string, Row] => {
  // A standing instruction has codes of its own.
  const { SUB_PRODUCT: subProduct = codes.subProduct, ACTION = codes.function } = row;
  const own = { ...codes, subProduct, function: ACTION };
  return [own, 'GET_TXN', { ...identityOf(row), MODE: mode, ...(modes && { INPUT_MODE: modes[mode] }), ...stored }];
};
