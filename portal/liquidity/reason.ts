// Asks for the reason of a rejection, so that the maker knows what to correct.
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { get } from '../shell/fields';
import { isComplete } from '../shell/form';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { say } from './codes';
import type { FormManager } from '../../framework/forms/manager';

const WINDOW = 'STR_DETAIL_REJECT_REASON_WIN';

interface Rejection {
  /** Sends the reason. The window stays open until the bank has answered. */
  send(reason: string): Promise<unknown>;
  givenUp?(): void;
}
const rejection = (fm: FormManager): Rejection => fm.additionalConfig;

defineWindow({
  formId: WINDOW,
  title: say('LBL_REJECT_REASON'),
  bundleKey: TRB.LQDY,
  width: 420,
  items: [{ itemId: 'TEXT_REJ_REASON', itemType: 'TEXTAREA', requiredInd: 'Y', maxLength: 200 }],
  bar: { SUBMIT: say('LBL_REJECT'), CANCEL: say('LBL_CANCEL') },
  buttons: {
    [WINDOW]: {
      SUBMIT: [(fm) => isComplete(fm), (fm) => rejection(fm).send(get(fm, 'TEXT_REJ_REASON')), (fm) => VYRFORMCONTAINER.closeForm(fm)],
      CANCEL: [
        (fm) => {
          rejection(fm).givenUp?.();
          VYRFORMCONTAINER.closeForm(fm);
        },
      ],
    },
  },
});

export const askReason = (what: Rejection): Promise<void> => openForm({ form: WINDOW, container: WINDOW, exit: 'CUSTOM', extra: what });
