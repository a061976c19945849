import { html } from 'lit';
import { unsafeHTML } from 'lit/directives/unsafe-html.js';
import type { DialogConfig, DialogWindow } from '../../binding';
import { binding } from '../../core/binding';
import { frameworkText } from '../../core/bundles';
import { textMarkup } from '../../core/safe-html';
import { isString } from '../../core/vyr';
import { openWindow, type OpenWindow } from './window';

type Handler = 'okHandler' | 'cancelHandler' | 'yesHandler' | 'noHandler' | 'close_Handler' | 'rePrintHandler' | 'printLglHandler';
type Button = [label: string, ...handlers: Handler[]];

// A question may bring its handlers under the names of either pair.
const ok: Button = ['LBL_OK', 'okHandler', 'yesHandler'];
const cancel: Button = ['LBL_CANCEL', 'cancelHandler', 'noHandler'];
const close: Button = ['TFD_CLOSE', 'close_Handler'];
const print: Button = ['LBL_TOOL_PRINT', 'printLglHandler'];

const buttonsOfStyle: Record<string, Button[]> = {
  OK: [ok],
  OK_CANCEL: [ok, cancel],
  YES_NO: [
    ['LBL_YES', 'yesHandler', 'okHandler'],
    ['LBL_NO', 'noHandler', 'cancelHandler'],
  ],
  CLOSE: [close],
  REPRINT_CLOSE: [['LBL_REPRINT', 'rePrintHandler'], close],
  PRINTLGL_CLOSE: [print, close],
  PRINTLGL_CLOSE_TYPE2: [print, close],
};
const styleOfType: Record<string, string> = { WARNING: 'OK_CANCEL', CONFIRMATION: 'YES_NO' };

/** What the bank's print page looks for in the page that opened it. */
const PRINTED = 'printConfirmMsg';
function printMessage(message: Element): void {
  // There may be several dialogs, and the page takes the first with that name.
  document.getElementById(PRINTED)?.removeAttribute('id');
  message.id = PRINTED;
  binding().openNewWindow?.(
    `/telvoriweb/telvori/jsps/ConfirmationMsgPrintWindow.jsp?elementIdForConfirmationMsg=${PRINTED}`,
    'print',
    'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=no,resizable=no,border=thin,top=60,left=120,width=700',
  );
}

/** A message or a question. A button only runs its handler, which closes the dialog when it is done. */
export class WindowDialog implements DialogWindow {
  private window?: OpenWindow;

  constructor(private readonly config: DialogConfig) {}

  show(): void {
    const { id, title, message, dialogType, dialogStyle = styleOfType[dialogType] ?? 'OK', closeHandler } = this.config;
    const bar = document.createElement('footer');
    const buttons = (buttonsOfStyle[dialogStyle] ?? [ok]).map((button, index) => this.makeButton(button, index));
    // The last button changes nothing, or is the only one: a key pressed too soon does no harm there.
    const last = buttons.at(-1)!;
    last.autofocus = true;
    bar.className = 'window-bar';
    bar.append(...buttons);
    this.window = openWindow({
      id,
      title,
      bar,
      isMessage: true,
      content: html`<div class="message">${isString(message) ? unsafeHTML(textMarkup(message)) : message}</div>`,
      leave: () => {
        if (!closeHandler) return last.click();
        this.close();
        closeHandler();
      },
    });
  }

  close(): void {
    this.window?.close();
  }

  setTitle(text: string): void {
    this.config.title = text;
    this.window?.setTitle(text);
  }

  private makeButton(button: Button, index: number): HTMLButtonElement {
    const { config } = this;
    const [label, ...handlers] = button;
    const textContent = [config.buttonText1, config.buttonText2][index] ?? frameworkText(label);
    const handler = handlers.find((name) => config[name]);
    const element = Object.assign(document.createElement('button'), { type: 'button', textContent });
    element.addEventListener('click', () => {
      if (handler) config[handler]!();
      else if (button === print) printMessage(this.window!.element.querySelector('.message')!);
      else this.close();
    });
    return element;
  }
}
