import { merge, type Buttons } from '../../shell/form';
import type { TransactionForm } from '../../shell/transactions';

/** In these forms, the button for templates has another name. */
export const withTemplate = ({ container }: TransactionForm, buttons: Buttons): Buttons =>
  merge(buttons, { [container]: { TEMPLATE: buttons[container].SAVE_TEMP } });
