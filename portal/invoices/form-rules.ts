// What the forms of orders and of invoices have in common. It loads with them, not with the page.
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { vTypeRegistry } from '../../framework/forms/field-sync';
import { get } from '../shell/fields';
import { isReopened } from '../shell/open';
import { isKept } from '../shell/saved';
import { isRead } from './items';
import { refuse, say } from './say';
import type { Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/** The bank's forms have one name for the numbers of orders and of invoices: whichever opens says what that means. */
export const numbered = (characters: RegExp, message: string): Rules => ({
  vyrpreinitialize: {
    form: () => {
      vTypeRegistry.setVtype('invoiceNo', characters, characters, say(message));
      // A comma that went by itself would make 25 of 2,5.
      vTypeRegistry.setVtype('discrate', /^\d*\.?\d*$/, /[\d.,٫٬]/, say('Please enter the valid Number.'));
    },
  },
});

/** A change that was sent before, or comes back from its summary, keeps what it holds. */
export const hasOwn = (fm: FormManager): boolean => Boolean(get(fm, 'Mode_Obj')) || isKept(fm) || isReopened(fm) || isRead(fm);

/** Somebody else was faster than the list that the form was opened from. */
export function leave(fm: FormManager, key: string): void {
  VYRFORMCONTAINER.closeForm(fm);
  refuse(say(key));
}
