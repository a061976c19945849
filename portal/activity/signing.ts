// Approvals with a digital signature. The user signs in a page of the bank in another window, which sends the signature back.
import { binding } from '../../framework/core/binding';
import { frameworkText, TRB } from '../../framework/core/bundles';
import { systemPreferences } from '../../framework/core/preferences';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { agreed, Refused, save, showFailure, text, told, type Codes } from '../shell/ask';
import type { Params } from '../../framework/binding';
import type { ControllerReply } from '../../framework/core/request';
import type { Row } from '../shell/form';

/** The page's answer. Without a signature, the user has cancelled ("CANCEL") or signing has failed. */
export interface Signature {
  SIGNED_DATA?: string;
  CANCEL?: string;
  SSOID_Header?: string;
  KEYS_CIPHER?: string;
  PASSCODE_CIPHER?: string;
  APP_NAME?: string;
}

export interface Signing {
  INPUT_PRODUCT: string;
  PRODUCT_NAME: string;
  INPUT_SUB_PRODUCT: string;
  INPUT_FUNCTION_CODE: string;
  PAGE_CODE_TYPE: string;
  INPUT_REFERENCE_NO: string;
  INPUT_VER_NO: string;
  SELECTED_RECORDS?: unknown;
  /** Continues the approval with the signature. */
  approveDelegate(signing: Signing, again: Signing, signature: Signature): unknown;
  /** Called when the user gives up, and nothing is approved. */
  givenUp?(): void;
}

const features =
  'height=201px,width=442px,toolbar=no,location=no,modal=true,directories=no,status=no,menubar=no,scrollbars=no,resizable=no,border=thin,top=200,left=200';

/** The transaction that is being signed, and its text. There is only one at a time. */
let current: { signing: Signing; data: string; page?: Window } | undefined;

/** Lets go of the transaction, which the bank holds for the user who signs it. */
function release(signing: Signing): Promise<unknown> {
  const { INPUT_PRODUCT: product, PRODUCT_NAME: name, INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE, PAGE_CODE_TYPE: page } = signing;
  const { INPUT_REFERENCE_NO, INPUT_VER_NO, SELECTED_RECORDS } = signing;
  return save({ product, name, subProduct, function: INPUT_FUNCTION_CODE, page }, 'CANCEL_TXN', {
    INPUT_REFERENCE_NO,
    INPUT_VER_NO,
    ...(SELECTED_RECORDS ? { SELECTED_RECORDS } : {}),
  });
}

export async function takeSignature(signature: Signature = {}): Promise<void> {
  dsaVO.resetFields();
  if (!current) return;
  const { signing } = current;
  current = undefined;
  try {
    if (signature.SIGNED_DATA) return void (await signing.approveDelegate(signing, signing, signature));
    if (!signature.CANCEL) void told({ dialogType: 'ERROR', title: 'Error', message: text('DSA_APPLET_FAIL', TRB.COMMON) });
    signing.givenUp?.();
    await release(signing);
  } catch (error) {
    showFailure(error);
  }
}

/** What the user had typed into the bank's page when the end of the login interrupted them. */
const dsaVO = {
  password: 'undefined',
  token: 'undefined',
  setPassword: (password: string) => void (dsaVO.password = password),
  getPassword: () => dsaVO.password,
  setToken: (token: string) => void (dsaVO.token = token),
  getToken: () => dsaVO.token,
  resetFields: () => void (dsaVO.password = dsaVO.token = 'undefined'),
};

/** The bank's page calls these: a browser lets only pages of the same address do so. */
const dsa = { component: { inParent: takeSignature, getDsaDataString: () => current?.data }, dsaVO };

/** Closing the page without an answer means that the user gives up. A last answer may still be on its way, so this waits for one more round. */
function watch(wasClosed = false): void {
  const watched = current;
  if (!watched?.page) return;
  setTimeout(() => {
    if (current !== watched) return;
    if (wasClosed && watched.page?.closed) void takeSignature({ CANCEL: 'Y' });
    else watch(watched.page?.closed);
  }, 500);
}

/** Opens the page. Browsers only allow that soon after a press: if the bank took longer, the user is asked to press again. */
async function openPage(): Promise<void> {
  const page = binding().openNewWindow?.(`${workspaceMetadata.getContextRoot()}/telvori/jsps/SORVDSASign.jsp`, 'ConfirmWindow', features);
  if (page === null) {
    const message = frameworkText('MSG_SIGN_NOW', 'This needs your digital signature. Open the page for it now?');
    return (await agreed({ title: text('LBL_MESSAGE'), message })) ? openPage() : takeSignature({ CANCEL: 'Y' });
  }
  if (!page || !current) return;
  current.page = page;
  watch();
}

export function sign(signing: Signing, data: string): void {
  // There is only one page. The signature before is cancelled: nobody could give it.
  void takeSignature({ CANCEL: 'Y' });
  current = { signing, data };
  Object.assign(globalThis, { telvori: { dsa } });
  void openPage();
}

/** The text that has to be signed before the approval; empty if no signature is needed. */
export const textToSign = ({ DSA_DATA_STRING: data }: ControllerReply = {}): string => String(data ?? '');

/** The parameters that a signature adds to an approval that is sent with these codes; nothing if the user gives up. */
export function signed(
  { TXN_REF_NUM, INPUT_VER_NO, SELECTED_RECORDS }: Row,
  data: string,
  { product, name = product, subProduct, function: functionCode, page }: Codes,
): Promise<Params | undefined> {
  return new Promise((done) => {
    sign(
      {
        INPUT_PRODUCT: product,
        PRODUCT_NAME: name,
        INPUT_SUB_PRODUCT: subProduct,
        INPUT_FUNCTION_CODE: functionCode,
        PAGE_CODE_TYPE: page,
        INPUT_REFERENCE_NO: TXN_REF_NUM,
        INPUT_VER_NO,
        SELECTED_RECORDS,
        approveDelegate: (_signing, _again, signature) => done({ ORIGINAL_DATA: data, ...signature, DSA_FLAG: 'TRUE' }),
        givenUp: () => done(undefined),
      },
      data,
    );
    if (systemPreferences.isAtDesk()) return;
    void told({
      title: text('LBL_MESSAGE'),
      message: frameworkText('MSG_SIGN_AT_DESK', 'This needs a digital signature: approve it at a computer.'),
    });
    void takeSignature({ CANCEL: 'Y' });
  });
}

/** Sends an approval, and sends it again with a signature if the bank wants one. Returns nothing if the user gives up. */
export async function withSignature<Reply extends ControllerReply>(
  row: Row,
  codes: Codes,
  send: (signature: Params) => Promise<Reply>,
): Promise<Reply | undefined> {
  const reply = await send({}).catch((error) => {
    if (error instanceof Refused && textToSign(error.reply)) return error.reply as Reply;
    throw error;
  });
  if (!textToSign(reply)) return reply;
  const signature = await signed(row, textToSign(reply), codes);
  return signature && send(signature);
}
