// From opening to sending, for transactions in windows that stand in for the bank's forms: first values, refusals, and the request.
import { preferences } from '../../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { refuse } from '../../shell/ask';
import { get, isViewMode } from '../../shell/fields';
import { isReopened } from '../../shell/open';
import { isKept, isRefused } from '../../shell/saved';
import { identityOf } from '../../shell/transactions';
import { saveFields } from '../../shell/window';
import type { OwnWindow } from './stand-in';
import type { Params } from '../../../framework/binding';
import type { FormManager } from '../../../framework/forms/manager';
import type { Row, Rules, Step } from '../../shell/form';

/** Whether the window has to load its values: it isn't only read, and doesn't come back from a summary. */
const isFresh = (fm: FormManager): boolean => !isKept(fm) && !isReopened(fm) && !isViewMode(fm);
const isStored = (fm: FormManager): boolean => get(fm, 'Mode_Obj') === 'edit';

interface Beginning {
  /** The request for a new transaction, if there is one, and for a saved one. */
  first?(fm: FormManager): Params;
  stored(fm: FormManager): Params;
  /** Fills in the answer, or returns the key of the text that says why the user can't go on. */
  takes(fm: FormManager, reply: Row, isStored: boolean): string | void;
}
/** The window can't be filled in before the answer is there. If the bank refuses, it closes. */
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
/**
 * Sends the transaction with a status: to be approved, for a batch, as a draft
 * or as a template. Only what is to be approved has a summary and a signature.
 */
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
