import { binding } from '../../framework/core/binding';
import { PRB } from '../../framework/core/bundles';
import { Dialog } from '../../framework/core/dialog';
import { ConfirmMsgWin, headerOf } from '../../framework/forms/confirmation';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { tell } from '../../framework/forms/dialogs';
import { FormManager } from '../../framework/forms/manager';
import { isSignatureRefused } from '../../framework/forms/signing';
import type { ControllerReply } from '../../framework/core/request';

const text = (key: string): string => PRB.getFWBundleValue(key) ?? key;

/** OK also closes the window that the message is about. */
export function processDialog(title: string, message: string, detailWindow?: { close(): void }): void {
  const dialog = new Dialog({
    dialogType: 'MESSAGE',
    title,
    message,
    okHandler() {
      dialog.close();
      detailWindow?.close();
    },
  });
  dialog.show();
}

const firstRecord = ({ RECORDS }: ControllerReply): { SIMULATION_SUCCESS_FLAG?: unknown } =>
  (Array.isArray(RECORDS) && (RECORDS[0] as object)) || {};

/** What became of an action on one transaction. A refused signature must not look like a confirmation. */
export const singleselectconfirm = {
  showConfirmationWindow(reply: ControllerReply): void {
    if (!isSignatureRefused(reply)) return ConfirmMsgWin(reply);
    const message = headerOf(firstRecord(reply))?.MESSAGE ?? text('SYSTEM_ERROR');
    tell({ dialogType: 'ERROR', title: text('LBL_ERROR'), message });
  },
};

/** What became of an action on several. */
export const multiselectconfirm = {
  getConfirmationWindow(reply: ControllerReply): void {
    if (binding().code === 'jqm') return ConfirmMsgWin(reply);
    if (String(firstRecord(reply).SIMULATION_SUCCESS_FLAG) === 'true') {
      return tell({ dialogType: 'ERROR', title: text('LBL_MESSAGE'), message: text('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT') });
    }
    const formObj = new FormManager({ formId: 'ASW_MULTI_CONFIRM_FORM', mode: 'view', additionalConfig: reply });
    VYRFORMCONTAINER.getWindowByFormObj(formObj, 'ACT_SUMRY_CONFCON_ID', { EXIT_ACTION: 'CUSTOM' });
  },
};
