// Batches at a desk where the bank describes no forms for them.
import { text } from '../../shell/ask';
import { listed } from '../../shell/window';
import { item, needed, readOnly } from '../windows/items';
import { likeForm } from '../windows/like-form';
import { adding, batchWindow, criteria, reason } from '../windows/others';
import './criteria';
import './view';

const drawn = (itemId: string) => item('EXTERNAL_PLUGIN', itemId, { displayNmKey: '' });

const { codes, forms } = criteria;
const kinds = ['CRIFT', 'CRRNTS', 'CRIBT', 'CRFCDD', 'CRMCQ'].map((rawKey) => ({ rawKey, rawValue: text(`LBL_${rawKey}`, forms[0].form) }));
likeForm(
  criteria,
  [
    item('COMBO', 'SUB_PRODUCT_ADD_BATCH', { ...needed, includeSelectInd: 'Y', addData: kinds }),
    { ...listed('ACC_NO_ADD_BATCH', 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes), requiredInd: 'N' },
    item('TEXT', 'TXN_CURR_ADD_BATCH', { maxLength: 3 }),
    item('TEXT', 'TXN_REF_ADD_BATCH', { maxLength: 10 }),
    item('DATE', 'PYT_DATE_ADD_BATCH'),
  ],
  ['SEARCH', 'CLEAR'],
);
likeForm(
  batchWindow,
  [...readOnly('BATCH_REFNO_VIEW_BATCH', 'BATCH_STATUS', 'BATCH_RULE', 'BATCH_TOTAL', 'BATCH_REASON'), drawn('BATCH_PAYMENTS')],
  ['CREATE', 'ADD', 'REMOVE', 'DEBATCH', 'CLOSE_BATCH', 'RELEASE', 'BTN_AUTH', 'BTN_REJ'],
);
likeForm(adding, [drawn('OPEN_BATCHES')], ['ADD']);
likeForm(reason, [item('TEXTAREA', 'REJ_BAT', { ...needed, maxLength: 200 })], ['SUBMIT', 'CLOSE']);
