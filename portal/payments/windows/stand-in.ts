// Windows of the app's own, with requests of their own. At a desk such a window stands in for a form that the bank doesn't describe: nobody sees both.
import { isOnPhone } from '../../../framework/core/binding';
import { VFLR } from '../../../framework/core/registries';
import type { Codes } from '../../shell/ask';
import type { Row } from '../../shell/form';
import type { Opening } from '../../shell/open';
import type { TransactionForm } from '../../shell/transactions';

type Mode = 'VIEW' | 'EDIT';
interface Naming {
  id: string;
  /** In whose place it stands, with the codes of the first. */
  forms: readonly [TransactionForm, ...TransactionForm[]];
  /** With these a listed payment of its kind may have been made. Whoever makes one needs what the window doesn't ask. */
  listed?: readonly TransactionForm[];
  /** Key of the text that says that such a payment is deleted, where it has one of its own. */
  deleted?: string;
  /** Where the request for a stored one has another page or action than usual, and other words for what it is wanted for. */
  stored?: { PAGE_CODE_TYPE?: string; INPUT_ACTION?: string };
  modes?: Record<Mode, string>;
}
export interface OwnWindow extends Naming {
  codes: Codes;
}
export const windows: OwnWindow[] = [];

/** Its file comes when one opens. */
export function ownWindow(naming: Naming, load: () => Promise<unknown>): OwnWindow {
  const window = { ...naming, codes: naming.forms[0].codes };
  windows.push(window);
  VFLR.registerFiles({ [window.id]: load });
  return window;
}
export const findWindow = (id: string): OwnWindow | undefined => windows.find((window) => window.id === id);

/** What the bank has said that it hasn't. */
const undescribed = new Set<string>();
/** A phone has only the bank's forms. */
async function isDescribed(formId: string): Promise<boolean> {
  if (isOnPhone()) return true;
  const { VFR } = await import('../../../framework/forms/definitions');
  if (!undescribed.has(formId) && !(await VFR.isDescribed(formId))) undescribed.add(formId);
  return !undescribed.has(formId);
}

/** How a form really opens. */
export async function asDescribed(opening: Opening): Promise<Opening> {
  const isListed = Boolean(opening.set?.Mode_Obj) || opening.mode === 'view';
  const own = windows.find(({ forms, listed = [] }) => [...forms, ...(isListed ? listed : [])].some(({ form }) => form === opening.form));
  if (!own || (await isDescribed(opening.form!))) return opening;
  // Whoever reads or approves it does so in the container for all transactions.
  const hasOwnBar = [...own.forms, ...(own.listed ?? [])].some(({ container }) => container === opening.container);
  return { ...opening, form: own.id, container: hasOwnBar ? own.id : opening.container, sets: [], exit: opening.exit ?? 'CANCEL' };
}

/** Whether a listed payment opens in such a window. A bank that has forms says with which it was made. */
export async function isInWindow({ FORM_ID, PRODUCT, SUB_PRODUCT, ACTION }: Row): Promise<boolean> {
  const isOf = ({ codes }: OwnWindow) => codes.product === PRODUCT && codes.subProduct === SUB_PRODUCT && codes.function === ACTION;
  const own = FORM_ID ? undefined : windows.find(isOf);
  return own !== undefined && !(await isDescribed(own.forms[0].form));
}

/** Lists name a transaction in different ways. */
export const identityOf = ({ TXN_REF_NUM, REFERENCE_NO, INPUT_REFERENCE_NO, OD_REF_NO, INPUT_VER_NO, OD_VERSION_NO }: Row): Row => ({
  INPUT_REFERENCE_NO: TXN_REF_NUM ?? (REFERENCE_NO || INPUT_REFERENCE_NO || OD_REF_NO),
  INPUT_VER_NO: INPUT_VER_NO ?? OD_VERSION_NO,
});

/** What is asked for a transaction that the bank has: for `ask`, or for `request`. */
export const storedIn = ({ codes, stored, modes }: OwnWindow, row: Row, mode: Mode): [Codes, string, Row] => {
  // A standing instruction has codes of its own.
  const { SUB_PRODUCT: subProduct = codes.subProduct, ACTION = codes.function } = row;
  const own = { ...codes, subProduct, function: ACTION };
  return [own, 'GET_TXN', { ...identityOf(row), MODE: mode, ...(modes && { INPUT_MODE: modes[mode] }), ...stored }];
};
