import type { DialogConfig } from '../binding';
import { frameworkText, TRB } from '../core/bundles';
import { Dialog } from '../core/dialog';
import type { Observable } from '../core/events';

type Question = Pick<DialogConfig, 'dialogType' | 'dialogStyle' | 'title' | 'message'>;

/** Shows a message; OK closes it. */
export function tell(message: Question, read?: () => void): void {
  const dialog = new Dialog({
    ...message,
    okHandler() {
      dialog.close();
      read?.();
    },
  });
  dialog.show();
}

/** The same for one of the framework's own texts, by its key. */
export const tellText = (key: string): void =>
  tell({ dialogType: 'MESSAGE', title: frameworkText('LBL_MESSAGE'), message: frameworkText(key) });

/**
 * Asks before something is done. The answers are yes and no, or OK and cancel where no "YES_NO" is asked for. A question about a
 * `form` closes with the form: a late "yes" would be about whatever has taken its place.
 */
export function askUser(question: Question, agreed: () => void, form?: Observable): void {
  const isYesNo = question.dialogStyle === 'YES_NO';
  const [yes, no] = isYesNo ? (['yesHandler', 'noHandler'] as const) : (['okHandler', 'cancelHandler'] as const);
  let isOpen = true;
  const close = (): void => {
    if (isOpen) dialog.close();
    isOpen = false;
  };
  const dialog = new Dialog({
    ...question,
    [yes]() {
      close();
      agreed();
    },
    [no]: close,
  });
  form?.registerListener('destroyed', close);
  dialog.show();
}

/** The bank's description of a form's frame or action can't be had. */
export function tellMetadataFailure(): void {
  const texts = TRB.getBundle(TRB.CUSER);
  tell({ dialogType: 'ERROR', title: texts.ERR_ERROR_CODE, message: texts.ERR_SORRY_MSG_FOR_FAIL });
}
