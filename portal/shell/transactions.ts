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

/** How a form opens for a transaction that the bank has. Its row becomes the form's additional configuration. */
export const openingSaved = (opening: Opening, mode: string): Opening => ({
  ...opening, mode: mode.toUpperCase() === 'VIEW' ? 'view' : opening.mode, set: { ...opening.set, Mode_Obj: mode }, extra: (row) => row,
});

/**
 * The lists open the form of such a transaction: in its own container to change it, and to look at it in their window of details,
 * for which VARH answers with the opening.
 */
export function listInActivity({ product, subProduct, function: functionCode }: Codes, opening: Opening): void {
  const kind: TransactionKind = [product, subProduct, functionCode];
  EARH.registerHandler(...kind, (row: Row) => openForm(openingSaved(opening, 'edit'), row));
  VARH.registerHandler(...kind, openingSaved(opening, 'view'));
}

/** The list of transactions that was acted on last. Its product says how it loads again. */
export const activityLists = { reload: (): void => {} };
