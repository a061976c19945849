import { html } from 'lit';
import { unsafeHTML } from 'lit/directives/unsafe-html.js';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { Dialog } from '../../framework/core/dialog';
import { textMarkup } from '../../framework/core/safe-html';
import { ConfirmMsgWin, headerOf, outcomeText } from '../../framework/forms/confirmation';
import { getLocaleTimeFromFormattedString } from '../../framework/forms/time-zones';
import type { ControllerReply } from '../../framework/core/request';

interface Accepted {
  reference: string;
  status: string;
  functionCode: string;
  /** Without one, the bundle has a text for the function and the status. */
  message?: string;
  bundle?: string;
  reason?: string;
  /** When the bank took it, by its own clock: "day/month/year hours:minutes:seconds". */
  at?: string;
  /** What kind of transaction it is, in words. */
  kind?: string;
}

/**
 * Tells the user that the bank has their request, where the reply doesn't say so itself by a transaction's header. With `at` or `kind` it is a
 * receipt to print. Pass the `reply` on for requests that may be sent twice: to the second the bank answers with a header, which says what has
 * become of the first.
 */
export function showAccepted({ bundle = TRB.CUSER, reason = '', ...accepted }: Accepted, reply?: ControllerReply): void {
  if (reply && headerOf(reply)) return ConfirmMsgWin(reply);
  const { reference, status, functionCode, at, kind } = accepted;
  const message = accepted.message ?? outcomeText(functionCode, status, bundle);
  if (at || kind) return showReceipt({ ...accepted, message });
  const header = { OD_REF_NO: reference, OD_STATUS: status, OD_FUNCTION_ID: functionCode, OD_REJECT_REASON: reason, MESSAGE: message };
  ConfirmMsgWin({ TXN_HEADER_DATA: { TXN_HEADER_DATA: header } });
}

function showReceipt({ reference, status, message = '', at = '', kind = '' }: Accepted): void {
  const line = (label: string, value = '') => (value ? html`<p>${frameworkText(label)}: <bdi>${value}</bdi></p>` : '');
  const lines = [
    line('LBL_STATUS', frameworkText(`ACTIVITY_STATUS_${status}`, '')),
    html`<p>${unsafeHTML(textMarkup(message))}</p>`,
    line('LBL_TXN_REF_NUM', reference),
    line('LBL_DATE_TIME', getLocaleTimeFromFormattedString(at)),
    line('LBL_TXN_TYPE', kind),
  ];
  const close = (): void => dialog.close();
  const title = frameworkText('LBL_RECEIPT', frameworkText('LBL_CONFIRMATION'));
  const dialog = new Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'PRINTLGL_CLOSE',
    title,
    close_Handler: close,
    message: html`${lines}`,
  });
  dialog.show();
}
