// Payments whose fields stand in the app. At a desk such a window stands in for a form that the bank doesn't describe: nobody sees both.
import { binding } from '../../framework/core/binding';
import { VFLR } from '../../framework/core/registries';
import type { Row } from './form';
import type { Opening } from './open';
import type { TransactionForm } from './transactions';

export interface OwnWindow {
  id: string;
  form: TransactionForm;
  /** Key of the text that says that such a payment is deleted. */
  deleted: string;
  /** The bank has said that it has no such form. */
  isNeeded?: boolean;
}
const windows: OwnWindow[] = [];

/** Names a window by the form in whose place it stands. Its file comes when one opens. */
export function ownWindow(window: OwnWindow, load: () => Promise<unknown>): OwnWindow {
  windows.push(window);
  VFLR.registerFiles({ [window.id]: load });
  return window;
}
export const findWindow = (id: string): OwnWindow | undefined => windows.find((window) => window.id === id);

/** How a form really opens. */
export async function asDescribed<Any extends Opening>(opening: Any): Promise<Any> {
  const own = windows.find(({ form }) => form.form === opening.form);
  if (!own || binding().code === 'jqm') return opening;
  const { VFR } = await import('../../framework/forms/definitions');
  if (!(own.isNeeded ||= !(await VFR.isDescribed(own.form.form)))) return opening;
  const container = opening.container === own.form.container ? own.id : opening.container;
  return { ...opening, form: own.id, container, sets: [], exit: opening.exit ?? 'CANCEL' };
}

/** Whether a listed payment opens in such a window. A bank that has forms says with which it was made. */
export async function isInWindow({ FORM_ID, PRODUCT, SUB_PRODUCT, ACTION }: Row): Promise<boolean> {
  const isOf = ({ codes }: TransactionForm) => codes.product === PRODUCT && codes.subProduct === SUB_PRODUCT && codes.function === ACTION;
  const own = FORM_ID ? undefined : windows.find(({ form }) => isOf(form));
  return own !== undefined && (await asDescribed(own.form)) !== own.form;
}
