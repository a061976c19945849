// The road of a transaction whose window is the app's own: how it begins, what stops it, and how it is sent.
import { preferences } from '../../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { refuse } from '../../shell/ask';
import { get, isViewMode } from '../../shell/fields';
import { isReopened } from '../../shell/open';
import { isKept, isRefused } from '../../shell/saved';
import { saveFields } from '../../shell/window';
import { identityOf, type OwnWindow } from './stand-in';
import type { Params } from '../../../framework/binding';
import type { FormManager } from '../../../framework/forms/manager';
import type { Row, Rules, Step } from '../../shell/form';

/** Its values don't come from another form, or from whoever shows it. */
const isFresh = (fm: FormManager): boolean => !isKept(fm) && !isReopened(fm) && !isViewMode(fm);
const isStored = (fm: FormManager): boolean => get(fm, 'Mode_Obj') === 'edit';

interface Beginning {
  /** What is asked for a new one, if anything, and for one that the bank has. */
  first?(fm: FormManager): Params;
  stored(fm: FormManager): Params;
  /** Takes the answer, or says by the key of a text why nobody may go on. */
  takes(fm: FormManager, reply: Row, isStored: boolean): string | void;
}
/** Nobody types before the answer is there, and whoever may not go on has no window left. */
export const begins = ({ first, stored, takes }: Beginning): Rules => ({
  vyrpremodelload: { form: (fm) => isFresh(fm) && (isStored(fm) ? stored : first)?.(fm) },
  vyrpostmodelload: {
    form(fm, reply: Row) {
      if (isRefused(fm, reply)) return false;
      const refusal = takes(fm, reply, isStored(fm));
      if (!refusal) return undefined;
      VYRFORMCONTAINER.closeForm(fm);
      return refuse(refusal);
    },
  },
});

export type Status = 'RA' | 'RB' | 'DR' | 'TMP';
/** The status says what becomes of it. What goes on to be approved is read once more, and signed. */
export const sends =
  ({ id, codes, modes }: OwnWindow, status: Status): Step =>
  (fm, button) => {
    const INPUT_MODE = isStored(fm) ? (modes?.EDIT ?? 'EDIT') : 'ADD';
    Object.assign(button, {
      eventId: id,
      actionCode: status === 'TMP' ? 'SAVE_TEMP' : 'SAVE_TXN',
      productCode: codes.product,
      subProdCode: codes.subProduct,
      functionCode: codes.function,
      pageCode: codes.page,
      txnStatus: status,
      ...(status.startsWith('R') && { authType: 'O', eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' } }),
      ...saveFields(status, {}, { ...identityOf(fm.getModelData()), INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), INPUT_MODE }),
    });
  };
