// The texts of invoices and orders stand in three bundles, for the three parts that the bank knows.
import { PRB, TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { vTypeRegistry } from '../../framework/forms/field-sync';
import { agreed, text, told } from '../shell/ask';
import type { Rules } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

export const say = (key: string): string =>
  [TRB.RCANDPY, TRB.EIP, TRB.EIPPRP].map((bundle) => PRB.getBundleValue(bundle, key)).find(Boolean) ?? text(key);

/** The bank's forms have one name for the numbers of orders and of invoices: whichever opens says what that means. */
export const numbered = (characters: RegExp, message: string): Rules => ({
  vyrpreinitialize: {
    form: () => {
      vTypeRegistry.setVtype('invoiceNo', characters, characters, say(message));
      vTypeRegistry.setVtype('discrate', /[0-9.]/, /[0-9.]/, say('Please enter the valid Number.'));
    },
  },
});

/** As the answer of a step it stops the button. */
export function refuse(message: string): false {
  void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message });
  return false;
}
/** Somebody else was faster than the list that the form was opened from. */
export function leave(fm: FormManager, key: string): void {
  VYRFORMCONTAINER.closeForm(fm);
  refuse(say(key));
}
export const agreedTo = (key: string): Promise<boolean> => agreed({ title: text('LBL_CONFIRMATION'), message: say(key) });
