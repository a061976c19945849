import { render } from 'lit';
import type { DialogConfig, DialogWindow } from '../framework/binding';
import { PRB } from '../framework/core/bundles';
import { PLCR } from '../framework/core/component-registry';
import { textMarkup } from '../framework/core/safe-html';
import { NativeDialog } from '../platform';
import { readingTime } from '../platform/reading-time';
import { say } from './texts';

type Handler = 'okHandler' | 'cancelHandler' | 'yesHandler' | 'noHandler' | 'close_Handler';
const labels: [Handler, key: string, english: string][] = [
  ['okHandler', 'LBL_OK', 'OK'],
  ['yesHandler', 'LBL_YES', 'Yes'],
  ['noHandler', 'LBL_NO', 'No'],
  ['cancelHandler', 'LBL_CANCEL', 'Cancel'],
];

/** After the login the bank's texts are in the user's own language, which may not be that of the login. */
const labelOf = ([, key, english]: (typeof labels)[number]): string => PRB.getFWBundleValue(key) ?? say(english);

/** The phone's dialogs show text only: what stood on lines of its own still does. */
function asText(message: DialogConfig['message']): string {
  const { body } = new DOMParser().parseFromString(typeof message === 'string' ? textMarkup(message) : '', 'text/html');
  if (typeof message !== 'string') render(message, body);
  for (const end of body.querySelectorAll('br, li, p')) end.after('\n');
  return body.textContent?.trim() ?? '';
}

/** The framework's dialog, as a native dialog of the phone. Its buttons are those that have a handler. */
class VyrDialog implements DialogWindow {
  private isOpen = false;

  constructor(private readonly config: DialogConfig) {}

  setTitle(title: string): void {
    this.config.title = title;
  }

  show(): void {
    this.isOpen = true;
    void this.ask();
  }

  /** The phone closes its dialog itself when a button is pressed: only the answer is left to be dropped. */
  close(): void {
    this.isOpen = false;
  }

  private async ask(): Promise<void> {
    const { config } = this;
    const offered = labels.filter(([handler]) => config[handler]);
    const buttons = offered.length ? offered : labels.slice(0, 1);
    const question = {
      title: config.title,
      message: asText(config.message),
      buttons: buttons.map((button, at) => [config.buttonText1, config.buttonText2][at] ?? labelOf(button)),
    };
    const shownAt = performance.now();
    const { index } = await NativeDialog.confirm(question);
    if (!this.isOpen) return;
    // Nobody has read it: the press was meant for what stood there before.
    if (performance.now() - shownAt < readingTime.least) return this.ask();
    // Whoever leaves a message has read it, and whoever leaves a question changes nothing: the last button does both.
    const left = config.closeHandler ?? config.close_Handler ?? config[buttons.at(-1)![0]];
    const pressed = buttons[index - 1]?.[0];
    (pressed ? config[pressed] : left)?.call(config);
  }
}

PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'DIALOG' }, VyrDialog);
