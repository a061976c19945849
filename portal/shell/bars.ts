// The bars of buttons that the portal describes itself, for where the bank doesn't.
import { usualContainers, type ContainerMetadata } from '../../framework/forms/containers';
import { getHostForSubProd } from '../payments/core/codes';
import type { Codes } from './ask';
import type { ActionButtonRecord } from '../../framework/forms/action-button';
import type { TransactionForm } from './transactions';

/** The buttons, from left to right, by action ID: their labels, or what else is special about them. The others have their labels in the window's bundle. */
export type Bar = readonly string[] | Record<string, string | Partial<ActionButtonRecord>>;

const asRecord = (button: string | Partial<ActionButtonRecord>) => (typeof button === 'string' ? { LABEL: button } : button);

/** Also for `frame` of an opening that has other buttons than usual. */
export const barOf = (CONTAINER_ID: string, bar: Bar): ActionButtonRecord[] =>
  (Array.isArray(bar) ? bar.map((id) => [id, {}]) : Object.entries(bar)).map(([ACTION_ID, button], index) => ({
    ACTION_ID,
    CONTAINER_ID,
    POSITION: String(index + 1),
    ACTION_TYPE: /(^|_)(CANCEL|CLOSE|BACK|CLEAR|LEAVE|REJECT)$/.test(ACTION_ID) ? 'NEGATIVE' : 'POSITIVE',
    ...asRecord(button),
  }));

/** A place for a form, which the bank need not describe. `more` is what differs there. */
export const usualPlace = (
  CONTAINER_ID: string,
  FORM_ID: string,
  bar: Bar,
  more: Partial<ContainerMetadata> = {},
  tellsOutcome?: boolean,
): void =>
  usualContainers.add(
    CONTAINER_ID,
    { CONTAINER_ID, FORM_ID, BUNDLE_KEY: FORM_ID, EXIT_ACTION: 'CUSTOM', ACTIONS: barOf(CONTAINER_ID, bar), ...more },
    tellsOutcome,
  );

/** Where a form is read once more before it is sent: only the portal knows this place. */
export const usualSummary = (container: string, form: string, bar: Bar): void =>
  usualPlace(container, form, bar, { BUNDLE_KEY: container });

/** What the bank is asked for by a button of `container`. The event tells it in which form: several may have the same codes. */
const asking = (
  container: string,
  button: string,
  { product, subProduct, function: functionCode, page }: Codes,
  ACTION_CODE: string,
): Partial<ActionButtonRecord> => ({
  EVENT_ID: `${container}_${button}`,
  PRODUCT_CODE: product,
  SUBPRODUCT_CODE: subProduct,
  FUNCTION_CODE: functionCode,
  PAGE_CODE: page,
  HOST_CODE: getHostForSubProd(subProduct) || undefined,
  ACTION_CODE,
});

/** The button that sends a transaction for approval, once its summary is confirmed and signed. */
export const sending = (container: string, codes: Codes, button = 'SUBMIT'): Partial<ActionButtonRecord> => ({
  ...asking(container, button, codes, 'SAVE_TXN'),
  AUTH_TYPE: 'O',
  EVENT_PREPROCESSORS: { PRECONFIRM: 'Y', REAUTH: 'Y' },
});

/** The same in the summary itself. */
export const sendingRead = (container: string, codes: Codes): Partial<ActionButtonRecord> => ({
  ...sending(container, codes, 'CONFIRM'),
  REQUEST_TYPE: 'VALIDATE',
  EVENT_PREPROCESSORS: { REAUTH: 'Y' },
});

/** Where a new transaction is typed in. The bank may describe the form, but not know what the portal calls this place. `steps` are the form's own. */
export const usualEntry = ({ container, form, codes }: Pick<TransactionForm, 'container' | 'form' | 'codes'>, steps: object): void => {
  const kept = (button: string, action: string) => button in steps && { [button]: asking(container, button, codes, action) };
  usualPlace(
    container,
    form,
    {
      ...('CLEAR' in steps && { CLEAR: {} }),
      SUBMIT: sending(container, codes),
      ...('READY_BATCH' in steps && { READY_BATCH: sending(container, codes, 'READY_BATCH') }),
      ...kept('SAVE_AS_DRAFT', 'DRAFT_TXN'),
      // Some forms know this button by both names.
      ...kept('TEMPLATE' in steps ? 'TEMPLATE' : 'SAVE_TEMP', 'SAVE_TEMP'),
    },
    { EXIT_ACTION: 'CANCEL' },
  );
};
