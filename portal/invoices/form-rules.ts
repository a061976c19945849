// What the forms of orders and invoices share. It loads with the first of them, not with the page.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { vTypeRegistry } from '../../framework/forms/field-sync';
import { get } from '../shell/fields';
import { isReopened } from '../shell/open';
import { isKept } from '../shell/saved';
import { isRead } from './items';
import { refuse, say } from './say';
import type { Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Sets what a number of an order or invoice may look like. The bank's forms use one name for both checks, so each form sets its own when it opens.
 */
export const numbered = (characters: RegExp, message: string): Rules => ({
  vyrpreinitialize: {
    form: () => {
      vTypeRegistry.setVtype('invoiceNo', characters, characters, say(message));
      // A comma may be typed, so that the field can refuse it: if it just didn't appear, 2,5 would become 25.
      vTypeRegistry.setVtype('discrate', /^\d*\.?\d*$/, /[\d.,٫٬]/, say('Please enter the valid Number.'));
    },
  },
});

/**
 * Whether the form has values of its own, which the bank's record must not
 * overwrite: it was sent before, comes back from its summary, or is only read.
 */
export const hasOwn = (fm: FormManager): boolean => Boolean(get(fm, 'Mode_Obj')) || isKept(fm) || isReopened(fm) || isRead(fm);

/** Closes the form with a message: since its list was loaded, somebody else has changed the record. */
export function leave(fm: FormManager, key: string): void {
  VYRFORMCONTAINER.closeForm(fm);
  refuse(say(key));
}
