import type { DialogConfig, DialogWindow } from '../binding';
import { frameworkText, PRB, TRB } from './bundles';
import { PLCR } from './component-registry';
import { reasonsOf } from './refusal';
import { noteTold } from './told';
import type { ControllerReply } from './request';

/** A message or question in the loaded binding's own kind of window. */
export class Dialog implements DialogWindow {
  private readonly window?: DialogWindow;

  constructor(config: DialogConfig) {
    const BindingDialog = PLCR.getCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' });
    // Products name some titles in English: the bank's bundle has them in the user's language.
    this.window = BindingDialog && new BindingDialog({ ...config, title: config.title && frameworkText(config.title) });
  }

  show(): void {
    this.window?.show();
    noteTold();
  }

  close(): void {
    this.window?.close();
  }

  setTitle(text: string): void {
    this.window?.setTitle(text);
  }
}

/** OK closes the window, then `afterOk` runs. */
function showError(config: Pick<DialogConfig, 'title' | 'message' | 'cls'>, afterOk?: () => void): void {
  const dialog = new Dialog({
    ...config,
    dialogType: 'ERROR',
    okHandler() {
      dialog.close();
      afterOk?.();
    },
  });
  dialog.show();
}

/** Without a message: the system's own words for an unexpected error. */
export const showErrorWin = (message?: string): void =>
  showError({
    title: PRB.getFWBundleValue('LBL_ERROR') ?? 'LBL_ERROR',
    message: message || (PRB.getFWBundleValue('SYSERROR') ?? 'SYSERROR'),
  });

/** The text for a refusal without a reason. It must not say that the bank hasn't answered, because it has. */
export const unexplained = (): string => frameworkText('SYSTEM_ERROR', frameworkText('SYSERROR'));

/** A submit's outcome. */
interface RefusedAction {
  result?: ControllerReply;
}

/** Shows why the server refused a form, as far as it says so; OK then calls back with (form, action). */
export function populateErrMsgWin<Form, Action extends RefusedAction>(
  action: Action,
  failure?: (form: Form, action: Action) => void,
  form?: Form,
): void {
  const errors = reasonsOf(action.result ?? {});
  const reasons = Array.isArray(errors) ? errors.filter(Boolean) : errors;
  if (!reasons.length)
    return showError({ title: frameworkText('LBL_ERROR'), message: unexplained() }, () => failure?.(form as Form, action));
  const message = Array.isArray(reasons) ? `<ul>${reasons.map((reason) => `<li>${reason}</li>`).join('')}</ul>` : reasons;
  showError({ title: TRB.getBundle(TRB.COMMON).VALIDATION_ERRORS, message: `<b>${message}</b>`, cls: 'portal_neg_btn' }, () =>
    failure?.(form as Form, action),
  );
}
