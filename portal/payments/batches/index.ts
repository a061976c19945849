// Batches: payments that are approved and released together. These entries open them; the rules load with the forms.
import { CommManager } from '../../../framework/core/message-bus';
import { VFLR } from '../../../framework/core/registries';
import { text, type Codes } from '../../shell/ask';
import { defineList } from '../../shell/list';
import { rowMenu, workspaceMenu, type Opening, type Run } from '../../shell/open';
import type { MultiView } from '../../../framework/views/multi-view';

/**
 * Loaded only when one of the forms or entries needs it. view.ts imports `codes` from this module,
 * so a plain import here would make the two wait for each other.
 */
const criteria = () => import('./criteria');
const view = () => import('./view');
VFLR.registerFiles({
  FORM_ADD_BATCH: criteria,
  FORM_VIEW_BATCH: view,
  FORM_REJ_BAT: view,
  FORM_ADD_TO_BATCH: view,
  FORM_BATCH_CONFIRM: view,
});

const search: Opening = { form: 'FORM_ADD_BATCH', container: 'CONTAINER_ADD_BATCH', exit: 'CLOSE' };
/**
 * Both entries open the same form. Only `extra` tells them apart, and the search turns it into the
 * mode of the list that follows.
 */
const newOnes: Record<string, Opening> = {
  CREATE_NEW_BATCH: { ...search, extra: 'CREATE' },
  ADD_TO_BATCH: { ...search, extra: 'ADD', title: () => text('Add To Batch') },
};
workspaceMenu(newOnes);
defineList('WGT_NEW_BATCH', { click: newOnes });

export const codes: Codes = { product: 'PAYMNT', subProduct: 'BATTXN', function: 'BATTXN', page: 'BATCH_TXN' };

/**
 * The list of batches that last asked for its parameters. Until there is one, a refresh does
 * nothing.
 */
let shown: MultiView | undefined;
defineList('WGT_BATCH_SUMMARY', {
  // Has to be a method and not an arrow function, because the view arrives as `this`. It adds no
  // parameters.
  params(this: unknown) {
    shown = this as MultiView;
  },
});
CommManager.registerHandler('refreshWidget', 'batches', undefined, () => shown?.refresh());

/**
 * The row's data is read at the click. Without a record an empty row is passed on.
 */
const open =
  (mode: string, title?: string): Run =>
  async ({ record }) =>
    (await view()).openBatch(mode, record?.data ?? {}, title);
/**
 * The first argument must be a key of `modes` in view.ts, since openBatch takes its buttons from
 * there.
 */
const [remove, dissolve, release, decide] = [open('REMOVE', 'Remove From Batch'), open('DE', 'De  Batch'), open('REL'), open('AUTREJ')];
rowMenu({
  BATCH_DETAILS: open('VIEW'),
  BATCH_OP_CLOSE: open('CLOSE'),
  BATCH_OP_REMOVE: remove,
  BATCH_OP_DE: dissolve,
  BATCH_RO_REMOVE: remove,
  BATCH_RO_DE: dissolve,
  BATCH_RR_RELEASE: release,
  BATCH_CL_IO_AUTHORIZE: decide,
  // Older lists have other names for the same entries.
  CONTEXT_REMOVE_BATCH: remove,
  CONTEXT_DE_BATCH: dissolve,
  CONTEXT_SEND_RELEASE: release,
  CONTEXT_AUTHORIZE: decide,
});
