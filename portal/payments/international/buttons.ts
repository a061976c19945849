import { merge, type Buttons } from '../../shell/form';
import type { TransactionForm } from '../../shell/transactions';

/** The bank calls the button for templates otherwise in these forms. */
export const withTemplate = ({ container }: TransactionForm, buttons: Buttons): Buttons =>
  merge(buttons, { [container]: { TEMPLATE: buttons[container].SAVE_TEMP } });
