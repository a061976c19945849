// The texts of invoices and orders are in three bundles, one for each of the bank's products.
import { PRB, TRB } from '../../framework/core/bundles';
import { agreed, text, told } from '../shell/ask';

export const say = (key: string): string =>
  [TRB.RCANDPY, TRB.EIP, TRB.EIPPRP].map((bundle) => PRB.getBundleValue(bundle, key)).find(Boolean) ?? text(key);

/** Tells the user why something can't be done. A button's step that returns this stops the button. */
export function refuse(message: string): false {
  void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message });
  return false;
}
export const agreedTo = (key: string): Promise<boolean> => agreed({ title: text('LBL_CONFIRMATION'), message: say(key) });
