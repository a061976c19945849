// Where the activity lists find the form of a transaction. Products register here, so that neither side imports the other.
import { HandlerRegistry } from '../../framework/core/registries';
import { openForm, type Opening } from './open';
import type { Codes } from './ask';
import type { Row } from './form';

type TransactionKind = [product: string, subProduct: string, functionCode: string];
/** An entry is called with the transaction's row; any other value is itself the answer. */
type Entry = ((row: Row) => unknown) | object;

/** What opens a transaction to change it. */
export const EARH = new HandlerRegistry<TransactionKind, Entry, object>(() => ({}));
/** What opens a transaction to look at it. */
export const VARH = new HandlerRegistry<TransactionKind, Entry, object>(() => ({}));

export interface TransactionForm {
  /** Opens the form in its own container. */
  edit?: Opening;
  /** What the list shows in its window of details, among its own buttons: VARH answers with it. */
  view?: Opening;
}

export function listInActivity({ product, subProduct, function: functionCode }: Codes, { edit, view }: TransactionForm): void {
  if (edit) EARH.registerHandler(product, subProduct, functionCode, (row: Row) => openForm(edit, row));
  if (view) VARH.registerHandler(product, subProduct, functionCode, view);
}

/** The list of transactions that was acted on last. Its product says how it loads again. */
export const activityLists = { reload: (): void => {} };
