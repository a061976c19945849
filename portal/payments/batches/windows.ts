// Batches at a desk where the bank describes no forms for them.
import { text } from '../../shell/ask';
import { listed } from '../../shell/window';
import { likeForm } from '../windows/like-form';
import { adding, batchWindow, confirmation, criteria, reason } from '../windows/others';
import './criteria';
import './view';
import type { ItemMetadata } from '../../../framework/forms/items';

const told = (...ids: string[]): ItemMetadata[] => ids.map((itemId) => ({ itemId, itemType: 'STATIC_TEXTAREA' }));
const drawn = (itemId: string): ItemMetadata => ({ itemId, itemType: 'EXTERNAL_PLUGIN', displayNmKey: '' });
const needed = { requiredInd: 'Y' } as const;

const { codes, forms } = criteria;
const kinds = ['CRIFT', 'CRRNTS', 'CRIBT', 'CRFCDD', 'CRMCQ'].map((rawKey) => ({ rawKey, rawValue: text(`LBL_${rawKey}`, forms[0].form) }));
likeForm(
  criteria,
  [
    { itemId: 'SUB_PRODUCT_ADD_BATCH', itemType: 'COMBO', ...needed, includeSelectInd: 'Y', addData: kinds },
    { ...listed('ACC_NO_ADD_BATCH', 'WGT_OWN_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes), requiredInd: 'N' },
    { itemId: 'TXN_CURR_ADD_BATCH', itemType: 'TEXT', maxLength: 3 },
    { itemId: 'TXN_REF_ADD_BATCH', itemType: 'TEXT', maxLength: 10 },
    { itemId: 'PYT_DATE_ADD_BATCH', itemType: 'DATE' },
  ],
  ['SEARCH', 'CLEAR'],
);
likeForm(
  batchWindow,
  [...told('BATCH_REFNO_VIEW_BATCH', 'BATCH_STATUS', 'BATCH_RULE', 'BATCH_TOTAL', 'BATCH_REASON'), drawn('BATCH_PAYMENTS')],
  ['CREATE', 'ADD', 'REMOVE', 'DEBATCH', 'CLOSE_BATCH', 'RELEASE', 'BTN_AUTH', 'BTN_REJ'],
);
likeForm(adding, [drawn('OPEN_BATCHES')], ['ADD']);
likeForm(reason, [{ itemId: 'REJ_BAT', itemType: 'TEXTAREA', ...needed, maxLength: 200 }], ['SUBMIT', 'CLOSE']);
likeForm(confirmation, told('BATCH_REF_NO_CON', 'NO_TXN_CON', 'TOT_BAS_CCY_EQ_CON', 'MAX_BAS_CCY_EQ_CON', 'BAS_CCY_CON'), ['CLOSE']);
