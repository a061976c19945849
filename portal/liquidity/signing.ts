// Some approvals are signed digitally: in a page of the bank beside the portal, which sends its answer back to the window that opened it.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { getDomainUrl } from '../../framework/core/hybrid-config';
import { workspaceMetadata } from '../../framework/core/workspaces';
import { save, showFailure, text, told } from '../shell/ask';

/** What the page answers: an empty signature means that the user gave up ("CANCEL") or that signing failed. */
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
  /** Goes on with the approval. */
  approveDelegate(signing: Signing, again: Signing, signature: Signature): unknown;
  /** Nothing is approved. */
  givenUp?(): void;
}

const features =
  'height=201px,width=442px,toolbar=no,location=no,modal=true,directories=no,status=no,menubar=no,scrollbars=no,resizable=no,border=thin,top=200,left=200';

/** One at a time: the transaction, and the text that is to be signed. */
let current: { signing: Signing; data: string } | undefined;

/** The bank holds the transaction for whoever is signing it. */
function release(signing: Signing): Promise<unknown> {
  const { INPUT_PRODUCT: product, PRODUCT_NAME: name, INPUT_SUB_PRODUCT: subProduct, INPUT_FUNCTION_CODE, PAGE_CODE_TYPE: page } = signing;
  const { INPUT_REFERENCE_NO, INPUT_VER_NO, SELECTED_RECORDS } = signing;
  return save({ product, name, subProduct, function: INPUT_FUNCTION_CODE, page }, 'CANCEL_TXN', {
    INPUT_REFERENCE_NO,
    INPUT_VER_NO,
    ...(SELECTED_RECORDS ? { SELECTED_RECORDS } : {}),
  });
}

export async function takeSignature(signature: Signature): Promise<void> {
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

/** Only the bank's own page learns what is signed, and only it is believed. */
function hear({ origin, source, data }: MessageEvent<{ dsa?: 'ready' | 'answer'; answer?: Signature }>): void {
  if (!current || origin !== new URL(getDomainUrl(), location.href).origin) return;
  if (data?.dsa === 'ready') source?.postMessage({ dsa: 'data', data: current.data }, { targetOrigin: origin });
  if (data?.dsa === 'answer') void takeSignature(data.answer ?? {});
}

export function sign(signing: Signing, data: string): void {
  current = { signing, data };
  // The same function is only ever registered once.
  globalThis.addEventListener?.('message', hear);
  binding().openNewWindow?.(`${workspaceMetadata.getContextRoot()}/telvori/jsps/SORVDSASign.jsp`, 'ConfirmWindow', features);
}
