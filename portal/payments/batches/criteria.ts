// The search for payments from which a batch is made, or which are added to one.
import { text } from '../../shell/ask';
import { change, defineForm, lookup, type Step } from '../../shell/form';
import { get } from '../../shell/fields';
import { clear, close } from '../../shell/steps';
import { openBatch } from './view';

const fields = [
  'ACC_NO_ADD_BATCH',
  'BATCH_DET_ADD_BATCH',
  'SUB_PRODUCT_ADD_BATCH',
  'TXN_CURR_ADD_BATCH',
  'TXN_REF_ADD_BATCH',
  'PYT_DATE_ADD_BATCH',
];

/**
 * Without a payment type the field is marked and false is returned before the bank is asked
 * anything.
 */
const search: Step = (fm) => {
  if (!get(fm, 'SUB_PRODUCT_ADD_BATCH')) {
    change(fm, { mark: { SUB_PRODUCT_ADD_BATCH: text('Please select the Payment Type') } });
    return false;
  }
  // It must stay text: openBatch takes a string for a search and an object for a batch.
  const criteria = JSON.stringify(fm.getModelData());
  // The value is the `extra` with which index.ts opened the form. Anything but CREATE, such as
  // ADD, gives ADD_MODE.
  const mode = (fm.additionalConfig as unknown) === 'CREATE' ? 'SEARCH_MODE' : 'ADD_MODE';
  return openBatch(mode, criteria, undefined, fm);
};

defineForm({
  formId: 'FORM_ADD_BATCH',
  on: lookup('ACC_NO_ADD_BATCH', { fill: { ACC_NO_ADD_BATCH: 'INPUT_ORG_ACC_NO' } }),
  buttons: { CONTAINER_ADD_BATCH: { SEARCH: [search], CLEAR: [clear({ reset: fields })], CLOSE: [close] } },
});
