// The forms of batches where the bank doesn't describe them.
import { text } from '../../shell/ask';
import { combo, drawn, item, listed, needed, readOnly, wordsOf } from '../../shell/items';
import { usualWindow } from '../../shell/window';
import { codes } from '.';

const SEARCH = 'FORM_ADD_BATCH';
// The IDs are those that criteria.ts reads and clears. The payment type is needed here and tested
// again by the search; the account is explicitly optional.
usualWindow({
  formId: SEARCH,
  title: text('LBL_BATCH_SEARCH', SEARCH),
  items: [
    combo('SUB_PRODUCT_ADD_BATCH', ['BKSIFT', 'BKSRNT', 'BKSIBT', 'TELTRF', 'FRCYDD', 'POPDMC'], wordsOf(SEARCH), needed),
    { ...listed('ACC_NO_ADD_BATCH', 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes), requiredInd: 'N' },
    item('TEXT', 'TXN_CURR_ADD_BATCH', { maxLength: 3, vType: 'ALPHANUMERICTOUPPER' }),
    item('TEXT', 'TXN_REF_ADD_BATCH', { maxLength: 10 }),
    item('DATE', 'PYT_DATE_ADD_BATCH'),
  ],
  containers: { CONTAINER_ADD_BATCH: ['SEARCH', 'CLEAR'] },
});
// Names the buttons of all modes together, and openBatch leaves those that fit the mode and
// status. A new button has to be added here, in `modes` and in the form's buttons.
usualWindow({
  formId: 'FORM_VIEW_BATCH',
  title: text('LBL_BATCH_DETAILS', 'FORM_VIEW_BATCH'),
  items: [
    ...readOnly('BATCH_REFNO_VIEW_BATCH', 'BATCH_STATUS', 'BATCH_RULE', 'BATCH_TOTAL', 'BATCH_MAKER', 'BATCH_REASON'),
    drawn('BATCH_PAYMENTS'),
  ],
  containers: { CONTAINER_VIEW_BATCH: ['CREATE', 'ADD', 'REMOVE', 'DEBATCH', 'CLOSE_BATCH', 'RELEASE', 'BTN_AUTH', 'BTN_REJ'] },
});
// OPEN_BATCHES is only a place for the list; drawBatches fills it under the same ID.
usualWindow({
  formId: 'FORM_ADD_TO_BATCH',
  title: text('LBL_AddToBatch', 'FORM_ADD_TO_BATCH'),
  items: [drawn('OPEN_BATCHES')],
  containers: { CONTAINER_ADD_TO_BATCH: ['ADD'] },
});
// The batch's reference and version have no item here: askReason sets them and `reject` reads them
// from the model.
usualWindow({
  formId: 'FORM_REJ_BAT',
  title: text('LBL_BATCH_REJECT_REASON', 'FORM_REJ_BAT'),
  items: [item('TEXTAREA', 'REJ_BAT', { ...needed, maxLength: 200 })],
  containers: { CONTAINER_REJ_BAT: ['SUBMIT', 'CLOSE'] },
});
// The IDs must match the keys that showBatch sets.
usualWindow({
  formId: 'FORM_BATCH_CONFIRM',
  title: text('LBL_BATCH', 'FORM_VIEW_BATCH'),
  items: ['BATCH_REF_NO_CON', 'NO_TXN_CON', 'TOT_BAS_CCY_EQ_CON', 'MAX_BAS_CCY_EQ_CON', 'BAS_CCY_CON'].map((itemId) =>
    item('TEXT', itemId),
  ),
  containers: { CONTAINER_BATCH_CONFIRM: { CLOSE: text('LBL_DONE', 'CUSER') } },
  tellsOutcome: true,
});
