// What a form asks the bank, and what it tells or asks the user.
import { frameworkText, TRB } from '../../framework/core/bundles';
import { Dialog, populateErrMsgWin, showErrorWin } from '../../framework/core/dialog';
import { fetchPinned } from '../../framework/core/fetch-pinned';
import { getDomainUrl, pelmorHybridUtil } from '../../framework/core/hybrid-config';
import { entriesOf } from '../../framework/core/lists';
import { LOGGER } from '../../framework/core/logger';
import { systemPreferences } from '../../framework/core/preferences';
import { readRefusal } from '../../framework/core/refusal';
import { ajax, type ControllerReply } from '../../framework/core/request';
import { productService } from '../../framework/forms/product-services';
import { isSignatureRefused } from '../../framework/forms/signing-reply';
import './record-lists';
import type { DialogConfig, Params } from '../../framework/binding';
import type { SentForm } from '../../framework/forms/intention';
import type { Submission } from '../../framework/forms/submission';
import type { Row } from './form';

/** What a request is for. */
export interface Codes {
  product: string;
  subProduct: string;
  function: string;
  page: string;
  /** Where the bank knows the product by another name than by its code. */
  name?: string;
  /** A setting, a statement: no list of transactions would show whether the bank has it. */
  isUnlisted?: true;
}

export const codeParams = ({ product, subProduct, function: functionCode, name = product }: Omit<Codes, 'page'>): Params => ({
  PRODUCT_NAME: name,
  INPUT_PRODUCT: product,
  INPUT_SUB_PRODUCT: subProduct,
  INPUT_FUNCTION_CODE: functionCode,
});

/** What a request for a product says, whoever sends it: `ask`, a form that loads its values, a list inside a form. */
export const request = (codes: Codes, action: string, more: Params = {}): Params => ({
  PAGE_CODE_TYPE: codes.page,
  INPUT_ACTION: action,
  ...codeParams(codes),
  ...more,
});

/** The bank said no, or nothing at all. */
export class Refused extends Error {
  constructor(
    readonly reply?: ControllerReply,
    /** The answer has arrived, and is empty. */
    readonly isSilent = false,
  ) {
    super('The bank refused a request, or did not answer it.');
  }
}

const asked = <Reply extends object>(params: Params, url?: string): Promise<Reply> =>
  new Promise((resolve, reject) => {
    ajax({
      url,
      params,
      success: (reply) => (reply && String(reply.success) !== 'false' ? resolve(reply as Reply) : reject(new Refused(reply, !reply))),
      failure: (reply) => reject(new Refused(readRefusal(reply))),
    });
  });

/** Asks the bank, and changes nothing there: see `save`. A refusal is an error, so that nobody takes it for an answer. */
export const ask = <Reply extends object = ControllerReply>(codes: Codes, action: string, more: Params = {}): Promise<Reply> =>
  asked(request(codes, action, more));
/** For a check, whose verdict the bank may call an error. `member` holds it, and is an answer all the same. */
export const orVerdict = <Reply extends object>(answer: Promise<Reply>, ...members: string[]): Promise<Reply> =>
  answer.catch((error) => {
    if (error instanceof Refused && members.some((member) => error.reply?.[member] !== undefined)) return error.reply as Reply;
    throw error;
  });
/** The same as `ask` for what stands behind a row of a widget: a servlet of its own knows that. */
export const askWidget = <Reply extends object = ControllerReply>(codes: Codes, action: string, more: Params = {}): Promise<Reply> =>
  asked(request(codes, action, more), `${getDomainUrl()}WidgetControllerServlet`);
/** The same for the servlet of the bank's rates, which knows no codes. */
export const askRates = <Reply extends object>(params: Params): Promise<Reply> =>
  asked(params, systemPreferences.isHybrid() === 'true' ? `${getDomainUrl()}RateServlet` : '/telvoriweb/RateServlet');

/** The same for any other servlet beside the controller. */
export const postServlet = <Reply extends object>(path: string, params: Params): Promise<Reply> => asked(params, getDomainUrl() + path);

/** For forms that ask for a signature: where only that was refused, they tell how many attempts are left. */
export function refusedSignature(error: unknown): ControllerReply {
  if (error instanceof Refused && error.reply && isSignatureRefused(error.reply)) return error.reply;
  throw error;
}

/** Nobody knows whether the bank has carried out what was sent. */
export class Unanswered extends Error {
  constructor(readonly about: Partial<Codes> & { action?: string } = {}) {
    super('The bank did not answer.');
  }
}

/** Loaded after the page: nobody sends anything before they have seen it. */
const submission = () => import('../../framework/forms/submission');

async function saved<Reply extends object>(
  codes: Codes,
  what: Pick<Submission, 'params' | 'about' | 'intention' | 'tells'>,
): Promise<Reply> {
  const { submitOnce } = await submission();
  return new Promise((resolve, reject) =>
    submitOnce({
      ...what,
      answered(reply) {
        if (String(reply.success) === 'false' || isSignatureRefused(reply)) reject(new Refused(reply));
        else resolve(reply as Reply);
      },
      lost: () => reject(new Unanswered({ ...codes, action: String(what.params.INPUT_ACTION) })),
    }),
  );
}

/**
 * The one way to change something that the bank has. The same request, sent again, is carried out only once. Where it also holds something that
 * may differ the next time, such as a signature or a reason, `about` names what it is done to. Without an answer the error is `Unanswered`:
 * the bank may have carried it out.
 */
export const save = <Reply extends object = ControllerReply>(
  codes: Codes,
  action: string,
  more: Params = {},
  how: Pick<Submission, 'about' | 'tells'> = {},
): Promise<Reply> => saved(codes, { params: request(codes, action, more), ...how });

/** Asked whether this was sent before, the user has gone back: nothing is sent. */
class Withdrawn extends Error {}

/**
 * As `save`, for a form that makes something new. After an attempt without an answer, the user is asked whether this is the same thing or a
 * further one. `more` may be a function of the request's ID: where one request makes several things, each needs an ID of its own.
 */
export async function saveNew<Reply extends object = ControllerReply>(
  fm: SentForm,
  codes: Codes,
  action: string,
  more: Params | ((id: string) => Params) = {},
): Promise<Reply> {
  const asked = (id = ''): Params => request(codes, action, typeof more === 'function' ? more(id) : more);
  const [{ intentionOf }, { saysMore }] = await Promise.all([import('../../framework/forms/intention'), submission()]);
  const intention = await intentionOf(fm, asked());
  if (!intention) throw new Withdrawn();
  const params = asked(intention.id);
  return saved(codes, { params, intention, tells: saysMore });
}

/** The same as `ask` for an answer that is a list. A single record, such as an alert's details, may come without one around it. */
export async function askRows(codes: Codes, action: string, more: Params = {}): Promise<Row[]> {
  const { response } = await ask<ControllerReply<{ ALL_RECORDS?: Row | Row[] }>>(codes, action, more);
  return entriesOf(response?.value?.ALL_RECORDS);
}

/** Asks a servlet beside the controller, which answers in plain. */
export async function askServlet<Reply extends object>(path: string): Promise<Partial<Reply>> {
  const address = getDomainUrl() + path;
  const isPinned = pelmorHybridUtil.getHybridAjaxInd() === 'true';
  return (await (isPinned ? fetchPinned(address, { method: 'GET' }) : fetch(address, { credentials: 'include' }))).json();
}

const tellUnlisted = (): void =>
  void told({
    dialogType: 'WARNING',
    title: frameworkText('LBL_UNANSWERED', 'No answer from the bank'),
    message: frameworkText(
      'MSG_UNANSWERED_UNLISTED',
      'The bank may have what you sent, or not. If you send the same again, it counts only once.',
    ),
  });

/** Tells why something that the user wanted did not happen: in the bank's words where it has any. */
export function showFailure(error: unknown): void {
  if (error instanceof Withdrawn) return;
  LOGGER.error('An action failed', error);
  if (error instanceof Unanswered) return error.about.isUnlisted ? tellUnlisted() : productService('tellUnanswered')(error.about);
  const reply = error instanceof Refused ? error.reply : undefined;
  if (reply) populateErrMsgWin({ result: reply });
  else showErrorWin();
}

/** A text of the portal; a missing one shows its key. */
export const text = (key: string, bundle: string = TRB.CASH): string => TRB.getBundle(bundle)[key];

type Message = Pick<DialogConfig, 'title' | 'message'> & Partial<DialogConfig>;

/** Some titles are English words of our own: they are keys, too. */
const inUsersLanguage = <Title>(title: Title): Title | string => (typeof title === 'string' ? frameworkText(title) : title);

/** Calls back with the button that was pressed; going back without one is no agreement. */
const answered = (message: Message, agreeing: 'okHandler' | 'yesHandler', refusing?: 'noHandler'): Promise<boolean> =>
  new Promise((resolve) => {
    const answer = (isAgreed: boolean) => () => {
      dialog.close();
      resolve(isAgreed);
    };
    const dialog = new Dialog({
      ...message,
      dialogType: message.dialogType ?? 'MESSAGE',
      title: inUsersLanguage(message.title),
      [agreeing]: answer(true),
      ...(refusing && { [refusing]: answer(false) }),
      close_Handler: answer(false),
    });
    dialog.show();
  });

/** Shows a message and waits. True when the user pressed OK, false when they went back instead. */
export const told = (message: Message): Promise<boolean> => answered({ dialogStyle: 'OK', ...message }, 'okHandler');

/** Asks a yes-or-no question. */
export const agreed = (question: Message): Promise<boolean> =>
  answered({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', ...question }, 'yesHandler', 'noHandler');

/** The same by the keys of its texts; as a step of a button, a "no" ends it. */
export const confirmed = (key: string, titleKey = 'LBL_CONFIRMATION', bundle?: string): Promise<boolean> =>
  agreed({ title: text(titleKey, bundle), message: text(key, bundle) });

/** Says why an action can't go on; as the answer of a step it stops the button. */
export function refuse(key: string, titleKey = 'LBL_ERROR_TITLE'): false {
  void told({ dialogType: 'ERROR', title: text(titleKey), message: text(key) });
  return false;
}
