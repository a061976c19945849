// What a form asks the bank, and what it tells or asks the user.
import { TRB } from '../../framework/core/bundles';
import { Dialog, populateErrMsgWin, showErrorWin } from '../../framework/core/dialog';
import { LOGGER } from '../../framework/core/logger';
import { ajax, type ControllerReply } from '../../framework/core/request';
import type { DialogConfig, Params } from '../../framework/binding';

/** What a request is for. */
export interface Codes {
  product: string;
  subProduct: string;
  function: string;
  page: string;
  /** Where the bank knows the product by another name than by its code. */
  name?: string;
}

export const codeParams = ({ product, subProduct, function: functionCode, name = product }: Omit<Codes, 'page'>): Params => ({
  PRODUCT_NAME: name, INPUT_PRODUCT: product, INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE: functionCode,
});

/** The bank said no, or nothing at all. */
export class Refused extends Error {
  constructor(readonly reply?: ControllerReply) {
    super('The bank refused a request, or did not answer it.');
  }
}

/** Asks the bank. A refusal is an error, so that nobody takes it for an answer. */
export const ask = <Reply extends object = ControllerReply>(codes: Codes, action: string, more: Params = {}): Promise<Reply> =>
  new Promise((resolve, reject) => {
    ajax({
      params: { PAGE_CODE_TYPE: codes.page, INPUT_ACTION: action, ...codeParams(codes), ...more },
      success: (reply) => (reply && String(reply.success) !== 'false' ? resolve(reply as Reply) : reject(new Refused(reply))),
      failure: () => reject(new Refused()),
    });
  });

/** Tells why something that the user wanted did not happen: in the bank's words where it has any. */
export function showFailure(error: unknown): void {
  LOGGER.error('An action failed', error);
  const reply = error instanceof Refused ? error.reply : undefined;
  if (reply?.ERR_MESS) populateErrMsgWin({ result: reply });
  else showErrorWin();
}

/** A text of the portal; a missing one shows its key. */
export const text = (key: string, bundle: string = TRB.CASH): string => TRB.getBundle(bundle)[key];

type Message = Pick<DialogConfig, 'title' | 'message'> & Partial<DialogConfig>;

/** Calls back with the button that was pressed; going back without one is no agreement. */
const answered = (message: Message, agreeing: 'okHandler' | 'yesHandler', refusing?: 'noHandler'): Promise<boolean> =>
  new Promise((resolve) => {
    const answer = (isAgreed: boolean) => () => {
      dialog.close();
      resolve(isAgreed);
    };
    const dialog = new Dialog({
      ...message, dialogType: message.dialogType ?? 'MESSAGE',
      [agreeing]: answer(true), ...(refusing && { [refusing]: answer(false) }), close_Handler: answer(false),
    });
    dialog.show();
  });

/** Shows a message and waits. True when the user pressed OK, false when they went back instead. */
export const told = (message: Message): Promise<boolean> => answered({ dialogStyle: 'OK', ...message }, 'okHandler');

/** Asks a yes-or-no question. */
export const agreed = (question: Message): Promise<boolean> =>
  answered({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', ...question }, 'yesHandler', 'noHandler');

/** The same by the keys of its texts; as a step of a button, a "no" ends it. */
export const confirmed = (key: string, titleKey = 'LBL_CONFIRMATION'): Promise<boolean> =>
  agreed({ title: text(titleKey), message: text(key) });

/** Says why an action can't go on; as the answer of a step it stops the button. */
export function refuse(key: string, titleKey = 'LBL_ERROR_TITLE'): false {
  void told({ dialogType: 'ERROR', title: text(titleKey), message: text(key) });
  return false;
}
