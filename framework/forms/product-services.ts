import type { Row } from '../binding';
import type { ControllerReply } from '../core/request';
import type { ActionButtonConfig } from './action-button';
import type { FormManager } from './manager';

/** What the buttons of forms need of the portal's products. */
interface ProductServices {
  /** Shows a message. OK also closes the window that it is about. */
  processDialog(title: string, message: string, detailWindow?: { close(): void }): void;
  /** Shows what became of an action on one transaction, or on several. */
  showConfirmationWindow(reply: ControllerReply): void;
  getConfirmationWindow(reply: ControllerReply): void;
  /** Shows several outcomes, each on a line of its own. */
  showOutcomes(reply: ControllerReply): void;
  /** Tells that no answer has come, so that the bank may have what was sent, and offers the way to the list that would show it. */
  tellUnanswered(sent?: { action?: string; product?: string; subProduct?: string; function?: string; data?: Row }): void;
  /** Gives a registered beneficiary the fields of one that was typed in. */
  RegisterToAdhocConversion(formObj: FormManager): void;
  /** Asks for a template's name and saves the form under it. */
  templateForm(formObj: FormManager, config: ActionButtonConfig): void;
}

const provided: Partial<ProductServices> = {};

/** The products hand their services over when they load: the framework never imports them. */
export const provideServices = (services: Partial<ProductServices>): void => void Object.assign(provided, services);

export function productService<Name extends keyof ProductServices>(name: Name): ProductServices[Name] {
  const service = provided[name];
  if (!service) throw new Error(`Nobody provides "${name}". Import portal/activity and portal/payments/core in the page.`);
  return service;
}
