// The texts of invoices and orders stand in three bundles, for the three parts that the bank knows.
import { PRB, TRB } from '../../framework/core/bundles';
import { agreed, text, told } from '../shell/ask';

export const say = (key: string): string =>
  [TRB.RCANDPY, TRB.EIP, TRB.EIPPRP].map((bundle) => PRB.getBundleValue(bundle, key)).find(Boolean) ?? text(key);

/** As the answer of a step it stops the button. */
export function refuse(message: string): false {
  void told({ dialogType: 'ERROR', title: text('LBL_ERROR_TITLE'), message });
  return false;
}
export const agreedTo = (key: string): Promise<boolean> => agreed({ title: text('LBL_CONFIRMATION'), message: say(key) });
